/*
 * Pays the bonus at a login that follows a look at the account when it was still due. wasDue_
 * holds that earlier look, taken at the start and at each update while logged out, because Due()
 * may already be false when the login is reported.
 */
#include "ui/menus/settings/ConnectBonus.h"

#include "app/App.h"
#include "app/NotificationCenter.h"
#include "app/Rewards.h"
#include "app/SceneManagers.h"
#include "app/econ/GameEcon.h"
#include "app/player/JoinedSetting.h"
#include "app/player/Ledger.h"
#include "app/player/Player.h"
#include "app/player/Prefs.h"
#include "ui/menus/settings/SettingsHooks.h"

static constexpr std::string_view kPaid = "fb_connect_bonus_paid";
static const JoinedSetting paidOnEither(kPaid);

DESCRIBE(ConnectBonus, Component) {
  Function(ConnectBonus::kLoginChanged, &ConnectBonus::OnFacebookPluginUpdate);
}
static const GameManager<ConnectBonus> connectBonusManager(kAllGames, "ConnectBonus", 100);

void ConnectBonus::InitKestrelSingleton() {
  wasDue_ = Due();
  NotificationCenter::DefaultCenter()->AddObserver(this, kLoginChanged);
}

bool ConnectBonus::Due() {
  return App::Player()->properties->online_fb_id.empty() && Prefs::GetInt(kPaid) == 0;
}

void ConnectBonus::OnFacebookPluginUpdate() {
  if (!SettingsHooks::Get().loggedIn()) {
    wasDue_ = Due();
    return;
  }
  // Also clears the mark, so a repeated report of the same login pays nothing.
  if (!std::exchange(wasDue_, false)) return;
  const Decimal bonus = App::getGameEcon()->fbConnectBonus;
  // Set before the coins are given, so Due() is already false for whoever hears of the payment.
  Prefs::SetInt(kPaid, 1);
  const Ledger::Once once("connect bonus");
  Rewards::Give("credits", bonus, {"FB Connect Bonus"});
  Paid(bonus);
}
