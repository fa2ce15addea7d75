#include "social/account/WGEmailCollectManager.h"

#include "app/App.h"
#include "app/SceneManagers.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/econ/GameEcon.h"
#include "app/player/CKeystash.h"
#include "app/player/Player.h"
#include "app/support/DateTimeCheat.h"
#include "app/support/KVQDateTime.h"
#include "net/NetworkConnectivityPinger.h"
#include "social/account/WGEmailCollectPopup.h"
#include "ui/windows/StartPopups.h"
#include "ui/windows/WGWindowManager.h"

using This = WGEmailCollectManager;
static const auto described = Describe<This, Component>("WGEmailCollectManager");
static const GameManager<This> manager(kAllGames, "EmailCollect", 61);

static constexpr std::string_view kLastRequest = "wg_last_email_request",
                                  kOwed = "wg_email_reward_owed";

static const StartPopup due(kAllGames, StartPopups::EmailCollect, [](Arrival&) {
  if (This::Instance() && (This::RewardOwed() || This::Instance()->CheckAvailable()))
    WGWindowManager::Instance()->ShowPanelryMonolith<WGEmailCollectPopup>();
});

bool This::IsAvailable() {
  return GameEcon::IsEnabledAndLevelMet(MetaGame().PlayerLevel(),
                                        App::getGameEcon()->emailCollectPopupLevel);
}

bool This::CanCollect() {
  return Trim(App::Player()->email).empty() &&
         DateTimeCheat::UtcNow() >
             LastRequestedTime().AddDays(App::getGameEcon()->emailCollectTimeoutDays);
}

bool This::CheckAvailable() {
  return IsAvailable() && CanCollect() && NetworkConnectivityPinger::Connected() &&
         MetaGame().supportsEmailCollectPopup();
}

void This::HandleResponded() {
  SetLastRequestedTime(DateTimeCheat::UtcNow());
  CKeystash::Save();
}

DateTime This::LastRequestedTime() {
  if (_LastRequestedTime == DateTime::Earliest())
    _LastRequestedTime =
        KVQDateTime::Parse(CKeystash::GetString(kLastRequest), DateTime::Earliest());
  return _LastRequestedTime;
}

void This::SetLastRequestedTime(DateTime time) {
  _LastRequestedTime = time;
  CKeystash::SetString(kLastRequest, ToText(time));
}

bool This::RewardOwed() {
  return CKeystash::GetBool(kOwed);
}

void This::SetRewardOwed(bool owed) {
  CKeystash::SetBool(kOwed, owed);
}
