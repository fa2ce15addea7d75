// What the floors below ask about the daily challenge, and its entry in the menu.

#include "app/behavior/MetaGameBehavior.h"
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

using Manager = WGDailyChallengeManager;
using Helper = WGDailyChallengeManagerHelper;

static const Answer playing(kWordGames, PlayerHooks::Get().playingDailyChallenge,
                            &Manager::PlayingChallenge);

// ---- ways out of a level ----

static void Leave() {
  if (Manager* const manager = Manager::Instance()) manager->LeaveChallenge();
}
static const Step home(kWordGames, FlowHooks::Get().homeClicked, 0, Leave);
static const Step button(kWordGames, ButtonGotoScene::DailyChallengeAborted(), 0, Leave);
static const Step event(kWordGames, EventHooks::Get().lobbyButtonPressed, 0, Leave);

// ---- tracking ----

static const Step levelName(kWordGames, FlowHooks::Get().levelName, 10, [](std::string& name) {
  if (name.empty() && Manager::PlayingChallenge())
    name = Manager::Instance()->GetLevelForTracking();
});

static const Step stage(kWordGames, FlowHooks::Get().levelNumber, 10, [](std::string& number) {
  if (number.empty() && Manager::PlayingChallenge()) number = Manager::GetStageForTracking();
});

static const Step tiles(kAllGames, AmplitudePluginHelper::PlayerFacts(), 0, [](Json& facts) {
  const Manager* const manager = Manager::Instance();
  facts.Set("Lifetime Daily Challenge Monthly Tiles Earned",
            manager ? manager->GetLifetimeMonthlyZootiles().size() : 0);
});

// ---- menus ----

static DailyChallengeNow Now() {
  Manager* const manager = Manager::Instance();
  if (!manager) return {};
  return {.open = Helper::MorningChallengeAvailableNow() ? DailyChallengeNow::Morning
                                                         : DailyChallengeNow::Evening,
          .due = Manager::FeatureAvailable() && Manager::CurrentLanguageSupported() &&
                 !manager->OpenChallenge().done,
          .dataReady = manager->IsDataReady};
}
static const Answer now(kWordGames, DailyChallengeHooks::Get().now, Now);

static const Answer refresh(kWordGames, DailyChallengeHooks::Get().refresh,
                            [](Callback<void(bool)> then) {
                              Manager* const manager = Manager::Instance();
                              manager ? manager->RequestServerUpdate(then) : then(false);
                            });

static void OnClickDailyChallenge(WGFeatureMenu& menu) {
  if (menu.HasNoInternet()) return;
  WGDailyChallengeV2Popup::Open();
  menu.Close();
}

static const FeatureMenuEntry entry(
    kWordGames, FeatureMenuEntry::DailyChallenge, [](WGFeatureMenu& menu) {
      Manager* const manager = Manager::Instance();
      if (!manager || !Manager::CurrentLanguageSupported()) return;
      FeatureMenuItem* const item = menu.getNewItem();
      if (!item) return;
      const auto show = [item, &menu](bool) {
        item->Setup({
            .onClickAction = {&menu, [&menu] { OnClickDailyChallenge(menu); }},
            .enabled = Manager::FeatureAvailable(),  // without its data, a tap tells why
            .itemSprite = "features/daily/sun",
            .featureNameText = Localization::Localize("daily_challenge", "Daily Challenge"),
            .featureUnlockLevel = Manager::DAILY_CHALLENGE_UNLOCK_LEVEL,
            .featureActionable = Now().due && Now().dataReady,
        });
      };
      show(false);
      if (!manager->IsDataReady && Manager::FeatureAvailable())
        manager->RequestServerUpdate({item, show});
    });
