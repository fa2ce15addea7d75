/*
 * Offers the maker's other games in the feature menu and along with the daily bonus, and works out
 * the reward for those installed. Refresh counts the installed games in the plugin's list, and
 * GetTotalBonus multiplies that count by the amount for each. Two stored dates control the timing:
 * one for the next collection, one for the next showing in the bonus flow. HandlePopupClosed moves
 * the second when the popup has been closed several times without any game installed.
 */
#include "features/moregames/WGMoreGamesManager.h"

#include "app/App.h"
#include "app/NotificationCenter.h"
#include "app/SceneManagers.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/econ/FeatureEcon.h"
#include "app/econ/GameEcon.h"
#include "app/player/CKeystash.h"
#include "app/player/JoinedSetting.h"
#include "app/player/Player.h"
#include "app/player/Prefs.h"
#include "app/scenes/SceneDictator.h"
#include "app/support/DateTimeCheat.h"
#include "app/timing/TrueTime.h"
#include "common/Localization.h"
#include "device/apps/InstalledAppsPlugin.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "features/moregames/WGMoreGamesPopup.h"
#include "ui/menus/FeatureMenuItem.h"
#include "ui/menus/WGFeatureMenu.h"

#include <algorithm>

DESCRIBE(WGMoreGamesManager, Component) {
  // InitKestrelSingleton observes the same name, so the two must stay alike.
  Function(InstalledAppsPlugin::ON_INSTALLEDAPPS_RESPONDED,
           &WGMoreGamesManager::OnInstalledAppsResponded);
}
static const GameManager<WGMoreGamesManager> manager(kAllGames, "MoreGames", 70);

namespace {
// These values hold until the server sends its own, and DigestMoreGamesKnobs returns to them
// before it reads new ones.
struct Econ {
  int _unlockLevel = 20;
  int amountPerInstall = 5;
  int consecutiveDaysPauseThreshold = 7;
  int nonPurchaserDelay = 14, purchaserDelay = 21;  // days
};
struct State {
  Econ econ;
  int gamesInstalled = 0;
  // Tells a popup opened by the bonus flow from one opened in the menu, since only the former
  // counts towards the pause.
  bool popupShowingFromBonusCollect = false;
  Json DebugData;
  Event<> RefreshUI;
};
}  // namespace
static State& state = PerWorld();

static const JoinedSetting collectedOnEither(WGMoreGamesManager::pref_next_collect_time);

static const FeatureKnobs moreGamesKnobs([]() -> KnobTable {
  return {{"mo_ga", state.econ, WGMoreGamesManager::DigestMoreGamesKnobs}};
});

static int PlayerLevel() {
  return MetaGame().PlayerLevel();
}
static WGMoreGamesPopup* ShowPopup() {
  return MetaGame().ShowPanelryMonolith<WGMoreGamesPopup>();
}
// An empty list counts as not fetched, so there is neither a menu entry nor a popup with nothing
// in it.
static bool ListFetched() {
  return InstalledAppsPlugin::Fetched() && !InstalledAppsPlugin::PackagesToCheck().empty();
}

static const FeatureMenuEntry entry(
    kAllGames, FeatureMenuEntry::MoreGames, [](WGFeatureMenu& menu) {
      if (!ListFetched()) return;
      const bool enabled = WGMoreGamesManager::IsAvailable();
      const auto open = [&menu] {
        menu.Close();
        // Asked again at the tap, as the answer may have changed since the entry was built.
        if (WGMoreGamesManager::CanShowMoreGames()) ShowPopup();
      };
      // The entry calls for attention only when there is something to collect and the time for it
      // has come.
      menu.getNewItem()->Setup(
          {.onClickAction = {&menu, open},
           .enabled = enabled,
           .itemSprite = "pictures/video-game",
           .featureNameText = Localization::Localize("more_games_upper", "More Games"),
           .featureUnlockLevel = WGMoreGamesManager::unlockLevel(),
           .featureActionable = enabled && WGMoreGamesManager::GetTotalBonus() > 0 &&
                                WGMoreGamesManager::CanCollect()});
    });

// ---- who sees it ----

int WGMoreGamesManager::unlockLevel() {
  return state.econ._unlockLevel;
}
int WGMoreGamesManager::AmountPerInstall() {
  return state.econ.amountPerInstall;
}
// As of the last Refresh: 3 installed games at 5 each make 15.
int WGMoreGamesManager::GetTotalBonus() {
  return state.econ.amountPerInstall * state.gamesInstalled;
}

bool WGMoreGamesManager::IsAvailable() {
  return GameEcon::IsEnabledAndLevelMet(PlayerLevel(), state.econ._unlockLevel);
}

bool WGMoreGamesManager::CanShowMoreGames() {
  // More than a question: the answer also goes to the debug page.
  const bool can = IsAvailable() && ListFetched();
  UpdateDebugData("Can Show", can);
  return can;
}

bool WGMoreGamesManager::CanCollect() {
  return DateTimeCheat::UtcNow() > NextMoreGamesCollectTime();
}

// ---- with the daily bonus ----

bool WGMoreGamesManager::ReadyToShowInBonusFlow() {
  // The date for showing matters to this flow alone. During a pause the player can still open the
  // popup from the menu.
  return CanShowMoreGames() && CanCollect() &&
         DateTimeCheat::UtcNow() > NextMoreGamesBonusShowTime();
}

void WGMoreGamesManager::ShowPopupDuringBonusCollectFlow() {
  // If no popup comes up the flag stays down, and no later closing is counted by mistake.
  if (ReadyToShowInBonusFlow()) state.popupShowingFromBonusCollect = ShowPopup() != nullptr;
}

// Who has none of the games is asked some times in a row, then left alone for a while.
void WGMoreGamesManager::HandlePopupClosed() {
  // Reads and clears the flag in one step, so each showing is counted once.
  if (!std::exchange(state.popupShowingFromBonusCollect, false)) return;
  if (state.gamesInstalled > 0) {
    // One installed game is enough to end both the count and a pause that is still running.
    SetConsecutiveNoInstallDays(0);
    CKeystash::DeleteKey(pref_next_show_time);
    return;
  }
  const int days = ConsecutiveNoInstallDays() + 1;
  // With a threshold of 7 and 6 closings stored, this one is the seventh: the popup rests for 14
  // days, or 21 for a player who has purchased something, and the count starts again from 0.
  const bool pause = days == state.econ.consecutiveDaysPauseThreshold;
  if (pause) {
    const bool buys = App::Player()->total_purchased > 0;
    SetNextMoreGamesBonusShowTime(DateTimeCheat::UtcNow().AddDays(
        buys ? state.econ.purchaserDelay : state.econ.nonPurchaserDelay));
  }
  SetConsecutiveNoInstallDays(pause ? 0 : days);
}

void WGMoreGamesManager::HandlePopupCollected() {
  // Reckoned from the moment of collecting, not from midnight: after 18:00 today it is 18:00
  // tomorrow.
  SetNextMoreGamesCollectTime(DateTimeCheat::UtcNow().AddDays(1));
}

// ---- the games ----

void WGMoreGamesManager::InitKestrelSingleton() {
  // The plugin's answer can come at a later time, and the games have to be counted again then.
  NotificationCenter::DefaultCenter()->AddObserver(this,
                                                   InstalledAppsPlugin::ON_INSTALLEDAPPS_RESPONDED);
  if (SceneDictator* const scenes = SceneDictator::Instance())
    scenes->OnSceneLoaded.Add(this, [](SceneType) {
      // Each scene that loads counts afresh, provided the player may see the games at all.
      if (CanShowMoreGames()) Refresh();
    });
}

void WGMoreGamesManager::LookAgain() {
  InstalledAppsPlugin::UpdateInstalledApps();
  // Counts right after asking, with whatever list the plugin holds at that moment.
  if (CanShowMoreGames()) Refresh();
}

void WGMoreGamesManager::Refresh() {
  // Starts from zero, so that a game removed since the last count no longer earns anything.
  state.gamesInstalled = 0;
  for (const GameApp& game : InstalledAppsPlugin::PackagesToCheck())
    state.gamesInstalled += game.isInstalled;
  UpdateDebugData("games installed", state.gamesInstalled);
  // Comes last, so that listeners who ask for the bonus get the new one.
  state.RefreshUI();
}

Event<>& WGMoreGamesManager::RefreshUI() {
  return state.RefreshUI;
}

// ---- stored ----

static DateTime ReadTime(std::string_view key, int mostDaysAhead) {
  DateTime time = CKeystash::GetTime(key);
  // The limit is the farthest ahead that this class itself would put the date. A mended date is
  // written back, so that later reads start from it.
  if (TrueTime::MendKept(time, DateTimeCheat::UtcNow().AddDays(mostDaysAhead)))
    CKeystash::SetTime(key, time);
  return time;
}

DateTime WGMoreGamesManager::NextMoreGamesBonusShowTime() {
  // The stored date does not tell which of the two delays was used, so the longer one is the
  // limit.
  return ReadTime(pref_next_show_time,
                  std::max(state.econ.purchaserDelay, state.econ.nonPurchaserDelay));
}
void WGMoreGamesManager::SetNextMoreGamesBonusShowTime(DateTime time) {
  CKeystash::SetTime(pref_next_show_time, time);
}
DateTime WGMoreGamesManager::NextMoreGamesCollectTime() {
  // One day, to match HandlePopupCollected. Whoever lengthens the wait there has to raise this
  // too.
  return ReadTime(pref_next_collect_time, 1);
}
void WGMoreGamesManager::SetNextMoreGamesCollectTime(DateTime time) {
  CKeystash::SetTime(pref_next_collect_time, time);
}

int WGMoreGamesManager::ConsecutiveNoInstallDays() {
  return Prefs::GetInt(pref_no_install_consecutive_days);
}
void WGMoreGamesManager::SetConsecutiveNoInstallDays(int days) {
  Prefs::SetInt(pref_no_install_consecutive_days, days);
}

// ---- settings of the server, and the debug page ----

bool WGMoreGamesManager::DigestMoreGamesKnobs(const Json& knobs) {
  // Back to the defaults first, so that a knob the server no longer sends does not keep its former
  // value. After a reward of 10 alone, the level is 20 again.
  state.econ = {};
  FollowKnobs(knobs, {{"lvl", state.econ._unlockLevel},
                      {"rew", state.econ.amountPerInstall},
                      {"c_days", state.econ.consecutiveDaysPauseThreshold},
                      {"np_del", state.econ.nonPurchaserDelay},
                      {"p_del", state.econ.purchaserDelay}});
  UpdateDebugData("knobs", knobs);
  return knobs.IsObject();
}

void WGMoreGamesManager::UpdateDebugData(std::string_view key, Json value) {
  state.DebugData.Set(key, std::move(value));
}

std::string WGMoreGamesManager::GetDebugData() {
  // A copy, so that the values added below are taken fresh each time and do not stay in the shared
  // data. Reading the two dates may mend and store them, even from here.
  Json now = state.DebugData;
  now.Set("Next Show Time", ToText(NextMoreGamesBonusShowTime()))
      .Set("Next Collect Time", ToText(NextMoreGamesCollectTime()))
      .Set("Consecutive No Install Days", ConsecutiveNoInstallDays())
      .Set("parsed knobs", Json()
                               .Set("lvl", state.econ._unlockLevel)
                               .Set("rew", state.econ.amountPerInstall)
                               .Set("c_days", state.econ.consecutiveDaysPauseThreshold)
                               .Set("np_del", state.econ.nonPurchaserDelay)
                               .Set("p_del", state.econ.purchaserDelay));
  return now.WritePretty();
}
