// What the floors below ask about the daily challenge, and its entry in the menu.

#include "app/Features.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/due/Orders.h"
#include "app/scenes/ButtonGotoScene.h"
#include "common/Localization.h"
#include "events/frame/EventHooks.h"
#include "features/daily/WGDailyChallengeManager.h"
#include "features/daily/WGDailyChallengeManagerHelper.h"
#include "features/daily/screens/WGDailyChallengeV2Popup.h"
#include "net/tracking/plugins/AmplitudePluginHelper.h"
#include "ui/menus/DailyChallengeShortcut.h"
#include "ui/menus/FeatureMenuItem.h"
#include "ui/menus/WGFeatureMenu.h"
#include "words/flow/FlowHooks.h"

// Like the other static objects here, it is never used by name: constructing it at start-up is
// what hooks it in.
static const Answer playing(kWordGames, PlayerHooks::Get().playingDailyChallenge,
                            &WGDailyChallengeManager::PlayingChallenge);

static const Feature dailyChallenge(
    kWordGames, "dailyChallenge",
    [] {
      // Worked out at each call, so a change of language counts. Without support for the feature
      // or the language, the answer is -1 in place of the unlock level.
      const bool has = MetaGame().DailyChallengeSupported() &&
                       WGDailyChallengeManager::CurrentLanguageSupported();
      return has ? WGDailyChallengeManager::DAILY_CHALLENGE_UNLOCK_LEVEL : -1;
    },
    {.invitation = {
         "daily_ch_pnl",
         LocalizedText("notif_daily_challenge",
                       "Looking for a bigger challenge? Take on the Daily Challenge twice a day to "
                       "earn EXCLUSIVE PRIZES!")}});

static const Step toldLate(kWordGames, Orders::SettledLate(), 0,
                           [](const Orders::Order& order, const Json& answer) {
                             WGDailyChallengeManager* const manager =
                                 WGDailyChallengeManager::Instance();
                             // The path picks out the manager's own orders; an answer that finds
                             // no manager is dropped.
                             if (manager && order.path == WGDailyChallengeManager::kPath)
                               manager->OnPutResponse(answer);
                           });

// ---- ways out of a level ----

static void Leave() {
  // Shared by the three steps below. A new way out of a level needs a step of its own here, or the
  // manager is not told that the challenge was left.
  if (WGDailyChallengeManager* const manager = WGDailyChallengeManager::Instance())
    manager->LeaveChallenge();
}
static const Step home(kWordGames, FlowHooks::Get().homeClicked, 0, Leave);
static const Step button(kWordGames, ButtonGotoScene::DailyChallengeAborted(), 0, Leave);
static const Step event(kWordGames, EventHooks::Get().lobbyButtonPressed, 0, Leave);

// ---- tracking ----

static const Step levelName(kWordGames, FlowHooks::Get().levelName, 10, [](std::string& name) {
  // Fills in only an empty name, so one that is already set stands. Using Instance() unchecked
  // relies on PlayingChallenge being true only while there is a manager.
  if (name.empty() && WGDailyChallengeManager::PlayingChallenge())
    name = WGDailyChallengeManager::Instance()->GetLevelForTracking();
});

static const Step stage(kWordGames, FlowHooks::Get().levelNumber, 10, [](std::string& number) {
  if (number.empty() && WGDailyChallengeManager::PlayingChallenge())
    number = WGDailyChallengeManager::GetStageForTracking();
});

// Registered for all games, unlike the other entries here, so a game without a manager reports 0
// rather than leaving the fact out.
static const Step tiles(kAllGames, AmplitudePluginHelper::PlayerFacts(), 0, [](Json& facts) {
  const WGDailyChallengeManager* const manager = WGDailyChallengeManager::Instance();
  facts.Set("Lifetime Daily Challenge Monthly Tiles Earned",
            manager ? manager->GetLifetimeMonthlyZootiles().size() : 0);
});

// ---- menus ----

static DailyChallengeNow Now() {
  WGDailyChallengeManager* const manager = WGDailyChallengeManager::Instance();
  if (!manager) return {};
  // `due` looks only at the window open now: in the evening, a finished evening challenge makes it
  // false even if the morning's was missed. It can be true before the data is there, so whoever
  // needs both has to check dataReady too, as the menu entry does.
  return {.open = WGDailyChallengeManagerHelper::MorningChallengeAvailableNow()
                      ? DailyChallengeNow::Morning
                      : DailyChallengeNow::Evening,
          .due = WGDailyChallengeManager::FeatureAvailable() &&
                 WGDailyChallengeManager::CurrentLanguageSupported() &&
                 !manager->OpenChallenge().done,
          .dataReady = manager->IsDataReady};
}
static const Answer now(kWordGames, DailyChallengeHooks::Get().now, Now);

static const Answer refresh(kWordGames, DailyChallengeHooks::Get().refresh,
                            [](Callback<void(bool)> then) {
                              WGDailyChallengeManager* const manager =
                                  WGDailyChallengeManager::Instance();
                              // Without a manager the caller gets its false at once and is not
                              // left waiting.
                              manager ? manager->RequestServerUpdate(then) : then(false);
                            });

static void OnClickDailyChallenge(WGFeatureMenu& menu) {
  // Without a connection the menu stays open and no popup appears.
  if (menu.HasNoInternet()) return;
  WGDailyChallengeV2Popup::Open();
  menu.Close();
}

static const FeatureMenuEntry entry(
    kWordGames, FeatureMenuEntry::DailyChallenge, [](WGFeatureMenu& menu) {
      WGDailyChallengeManager* const manager = WGDailyChallengeManager::Instance();
      // Checked before an item is taken from the menu, so that no blank entry is left behind.
      if (!manager || !WGDailyChallengeManager::CurrentLanguageSupported()) return;
      FeatureMenuItem* const item = menu.getNewItem();
      if (!item) return;
      // The flag is ignored on purpose of both calls: whether an update worked or not, the item is
      // set up from what the manager knows at that moment.
      const auto show = [item, &menu](bool) {
        item->Setup({
            .onClickAction = {&menu, [&menu] { OnClickDailyChallenge(menu); }},
            .enabled =
                WGDailyChallengeManager::FeatureAvailable(),  // without its data, a tap tells why
            .itemSprite = "features/daily/sun",
            .featureNameText = Localization::Localize("daily_challenge", "Daily Challenge"),
            .featureUnlockLevel = WGDailyChallengeManager::DAILY_CHALLENGE_UNLOCK_LEVEL,
            .featureActionable = Now().due && Now().dataReady,
        });
      };
      // Shows the item at once with what is known. While the data is missing it is not actionable;
      // when the reply arrives, `show` runs again and can make it so. A feature that is not
      // available yet sends no request.
      show(false);
      if (!manager->IsDataReady && WGDailyChallengeManager::FeatureAvailable())
        manager->RequestServerUpdate({item, show});
    });
