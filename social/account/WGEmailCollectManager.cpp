/*
 * Offers the e-mail window at the start of a game when level, earlier answers, connection and the
 * game itself allow it. The start request asks CheckAvailable; when the window closes it calls
 * HandleResponded, and CanCollect measures the pause from that moment. The time lives in
 * CKeystash, with a copy in the manager.
 */
#include "social/account/WGEmailCollectManager.h"

#include "app/App.h"
#include "app/SceneManagers.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/due/Winnings.h"
#include "app/econ/GameEcon.h"
#include "app/player/CKeystash.h"
#include "app/player/Player.h"
#include "app/support/DateTimeCheat.h"
#include "app/timing/TrueTime.h"
#include "net/NetworkConnectivityPinger.h"
#include "social/account/WGEmailCollectPopup.h"
#include "ui/windows/StartPopups.h"

DESCRIBE(WGEmailCollectManager, Component) {}
static const GameManager<WGEmailCollectManager> emailCollectManager(kAllGames, "EmailCollect", 61);

static constexpr std::string_view kLastRequest = "wg_last_email_request";

static const StartRequest emailCollectDue(kAllGames, 190, [](Arrival&) {
  if (WGEmailCollectManager::Instance() && WGEmailCollectManager::Instance()->CheckAvailable())
    MetaGame().ShowPanelryMonolith<WGEmailCollectPopup>();
});

bool WGEmailCollectManager::IsAvailable() {
  return GameEcon::IsEnabledAndLevelMet(MetaGame().PlayerLevel(),
                                        App::getGameEcon()->emailCollectPopupLevel);
}

bool WGEmailCollectManager::CanCollect() {
  // A time that MendKept has changed is stored first, because the comparison below reads it again.
  if (DateTime last = LastRequestedTime(); TrueTime::MendKept(last)) SetLastRequestedTime(last);
  // With a timeout of 3 days, a window closed on the 1st at noon can return after noon on the 4th.
  // A prize already known to Winnings rules the offer out even if the address is empty.
  return Trim(App::Player()->email).empty() && !Winnings::Knows(kPrize) &&
         DateTimeCheat::UtcNow() >
             LastRequestedTime().AddDays(App::getGameEcon()->emailCollectTimeoutDays);
}

bool WGEmailCollectManager::CheckAvailable() {
  return IsAvailable() && CanCollect() && NetworkConnectivityPinger::Connected() &&
         MetaGame().supportsEmailCollectPopup();
}

void WGEmailCollectManager::HandleResponded() {
  SetLastRequestedTime(DateTimeCheat::UtcNow());
}

DateTime WGEmailCollectManager::LastRequestedTime() {
  // The earliest time stands for "not read yet", so while the store gives that too, it is asked at
  // each call.
  if (_LastRequestedTime == DateTime::Earliest())
    _LastRequestedTime = CKeystash::GetTime(kLastRequest);
  return _LastRequestedTime;
}

void WGEmailCollectManager::SetLastRequestedTime(DateTime time) {
  _LastRequestedTime = time;
  CKeystash::SetTime(kLastRequest, time);
}
