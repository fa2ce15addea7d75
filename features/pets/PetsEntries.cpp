// The ways to the pets: the lobby's dock and the feature menu.

#include "common/Localization.h"
#include "features/pets/LXQPetsManager.h"
#include "features/pets/screens/LXQPetsScreenUI.h"
#include "net/tracking/plugins/AmplitudePluginHelper.h"
#include "ui/menus/FeatureMenuItem.h"
#include "ui/menus/WGFeatureMenu.h"
#include "ui/stage/StagePart.h"
#include "ui/stage/WGUnlockableUIElement.h"

namespace {

// The access point is stored before the screen opens, so it already names this way in while the
// pets' scene starts up.
void Visit(AmplitudePluginHelper::FeatureAccessPoints from) {
  AmplitudePluginHelper::lastFeatureAccessPoint = from;
  LXQPetsScreenUI::ShowMainScreen();
}

// No level unlocks it, but the first card.
class UnlockableUIPets : public WGUnlockableUIElement {
  bool FeatureLocked() const override { return !LXQPetsManager::IsFeatureUnlocked(); }
  // A tap on the locked button is swallowed: no message appears and no access point is recorded.
  void OnClickLocked() override {}
  void OnClickUnlocked() override {
    Visit(AmplitudePluginHelper::FeatureAccessPoints::pets_lobby_pets_button);
  }

  EntryState State() const override {
    // The base class decides the state and only the badge is replaced, so a badge set there stays
    // while no upgrade is available.
    EntryState state = WGUnlockableUIElement::State();
    if (LXQPetsManager::IsAnyUpgradeAvailable()) state.badge = "!";
    return state;
  }
};

DESCRIBE(UnlockableUIPets, WGUnlockableUIElement) {}
const StagePart entry(kPetGames, StagePart::Dock, 40, "features/pets/Entry");

const FeatureMenuEntry menuEntry(kPetGames, FeatureMenuEntry::Pets, [](WGFeatureMenu& menu) {
  // Without a manager the menu is not even asked for an item, so no blank one is left behind.
  FeatureMenuItem* const item = LXQPetsManager::Instance() ? menu.getNewItem() : nullptr;
  if (!item) return;
  // The upgrade icon goes before the food icon, and an empty list also makes the item not
  // actionable. With an upgrade ready and a hungry pet it holds both.
  std::vector<std::string> badges;
  if (LXQPetsManager::IsAnyUpgradeAvailable()) badges.push_back("features/pets/upgrade");
  if (LXQPetsManager::IsAnyPetHungry()) badges.push_back("ui/currencies/food");
  // The menu is captured by reference, so this action must not outlive it.
  const auto open = [&menu] {
    Visit(AmplitudePluginHelper::FeatureAccessPoints::pets_featuremenu_pets_button);
    menu.Close();
  };
  item->Setup({.onClickAction = {&menu, open},
               .enabled = LXQPetsManager::IsFeatureUnlocked(),
               .itemSprite = "features/pets/entry",
               .featureNameText = Localization::Localize("pets_upper", "PETS"),
               .featureUnlockLevel = -1,
               .featureActionable = !badges.empty(),
               .customActionableIcons = badges});
});

}  // namespace
