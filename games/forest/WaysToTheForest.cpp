// The ways into the forest: its entries in lobby and menu, its button in a level.

#include "app/Features.h"
#include "app/InPlaceOf.h"
#include "app/behavior/MetaGameBehavior.h"
#include "common/Localization.h"
#include "engine/ui/controls/Button.h"
#include "events/frame/WordGameEventsController.h"
#include "events/frame/list/WGEventsListPopup.h"
#include "games/forest/ForestHooks.h"
#include "games/forest/model/GVQForestManager.h"
#include "ui/menus/FeatureMenuItem.h"
#include "ui/menus/WGFeatureMenu.h"
#include "ui/stage/StagePart.h"
#include "ui/stage/WGUnlockableUIElement.h"

namespace Groveline {

// Shared by the lobby entry and the menu. It needs no lock test, since LoadScene turns a request
// for a locked forest into one for a level.
static void GoToForest() {
  MetaGame().LoadScene(SceneType::Special, false);
}

// Its badge counts the trees that the player's acorns pay for, or says that the next forest waits.
class UnlockableUIForest : public WGUnlockableUIElement {
 public:
  EntryState State() const override {
    EntryState state = WGUnlockableUIElement::State();
    const GVQForestManager* const forest = GVQForestManager::Instance();
    // Locked or without a manager, the entry stays as the base class describes it, with no badge
    // of the forest's.
    if (!forest || FeatureLocked()) return state;
    const int trees = forest->AffordableGrowthStages();
    // Trees come before the call for a visit: 3 affordable stages show "3" even if a visit is
    // wanted too. With 0 stages it is "!" or nothing.
    state.badge = trees > 0 ? ToText(trees) : forest->WantsAVisit() ? "!" : "";
    return state;
  }

 protected:
  int UnlockLevel() const override { return GVQGameEcon::Instance()->grovelineUnlockLevel; }
  // Whether it is locked is the manager's decision and is not worked out from UnlockLevel, so the
  // two answers can change independently.
  bool FeatureLocked() const override { return !GVQForestManager::IsFeatureUnlocked(); }
  void OnClickUnlocked() override { GoToForest(); }
};

// The game's menu: the forests come first, then whatever newsItem adds, then four of the shared
// entries. The order of the calls in SetupMenuItems is the order in which items are taken.
class GVQFeatureMenu : public WGFeatureMenu {
 protected:
  void SetupMenuItems() override {
    SetupForestsItem();
    ForestHooks::Get().newsItem.Run(*this);
    using enum FeatureMenuEntry::Place;
    for (const auto place : {DailyChallenge, Leagues, AdControl, MoreGames}) SetupItem(place);
  }
  void SetupItem(FeatureMenuEntry::Place place) override {
    // Only the events entry is built differently here; other places go to the base class.
    place == FeatureMenuEntry::Events ? SetupEventsItem() : WGFeatureMenu::SetupItem(place);
  }

 private:
  // Events open with a forest, so there is no level to name. The list above leaves them out: they
  // have their buttons on the forest screen.
  void SetupEventsItem() {
    const auto* const events = WordGameEventsController::Instance();
    // This also stands for the test of events: the count below is read only when shown is true, so
    // a missing controller is never used. With 3 events the text is "EVENTS (3)", otherwise the
    // bare name on a disabled item.
    const bool shown = events && MetaGame().isEventsDisplayable();
    const std::string name = Localization::Localize("events_upper", "EVENTS");
    const auto open = [this] {
      MetaGame().ShowPanelryMonolith<WGEventsListPopup>();
      Close();
    };
    getNewItem()->Setup({
        .onClickAction = {this, open},
        .enabled = shown,
        .itemSprite = "pictures/party-popper",
        .featureNameText =
            shown ? Format("{0} ({1})", name, events->GetCurrentEventsCount()) : name,
        .featureUnlockLevel = -1,
    });
  }
  void SetupForestsItem() {
    // Tested first in featureActionable as well, so the manager is asked about a visit only once
    // the forest is open.
    const bool unlocked = GVQForestManager::IsFeatureUnlocked();
    getNewItem()->Setup({
        .onClickAction = {this, &GVQFeatureMenu::OnClickForestsItem},
        .enabled = unlocked,
        .itemSprite = "games/forest/grove",
        .featureNameText = Localization::Localize("forests_upper", "Forests"),
        .featureUnlockLevel = GVQGameEcon::Instance()->grovelineUnlockLevel,
        .featureActionable = unlocked && GVQForestManager::Instance()->WantsAVisit(),
    });
  }
  // The menu closes before the scene changes, so it is not left open during the loading.
  void OnClickForestsItem() {
    Close();
    GoToForest();
  }
};

// In a level it takes the place of the menu's button as soon as the forest is open.
class GVQForestMenuButton : public Component {
 public:
  void OnCreated() override {
    Button* const forestButton = Get<Button>();
    // Without a Button on the same object there is nothing to click, and the component turns
    // itself off.
    if (!forestButton) return SetEnabled(false);
    forestButton->clicked.Add(this, [] {
      // Clicks count only in a level. There OpenPauseMenu leads to the forest, as the button is
      // visible only when that is unlocked.
      if (MetaGame().getActiveSceneType() == SceneType::Game) MetaGame().OpenPauseMenu();
    });
    // The lock is read once, at creation. A locked button is switched off with its whole object,
    // which leaves the menu's own button in place.
    if (GVQForestManager::IsFeatureUnlocked()) return;
    forestButton->SetInteractable(false);
    object()->SetActive(false);
  }
  void OnStart() override {
    // Looks for the menu's button by name among the objects beside this one; a bar without it is
    // left as it is.
    if (SceneObject* const menu = object()->parent()->Find("Menu")) menu->SetActive(false);
  }
};

DESCRIBE(UnlockableUIForest, WGUnlockableUIElement) {}
DESCRIBE(GVQForestMenuButton, Component) {}
DESCRIBE(GVQFeatureMenu, WGFeatureMenu) {}
// For this game alone, the menu above stands in for the shared one.
static const InPlaceOf<WGFeatureMenu, GVQFeatureMenu> menu(kForestGame);
// The level is given as a function, so the economy is read when somebody asks and not while
// statics are being built.
static const Feature forest(kForestGame, "forest",
                            [] { return GVQGameEcon::Instance()->grovelineUnlockLevel; },
                            {.order = 5, .name = LocalizedText("gvq_forest", "Forest")});
static const StagePart inLobby(kForestGame, StagePart::Dock, 15, "games/forest/Entry");
static const StagePart inLevel(kForestGame, StagePart::TopBar, 5,
                               "games/forest/level/ForestButton");

}  // namespace Groveline
