#include "ui/menus/FeatureMenuItem.h"

#include "common/Localization.h"
#include "engine/data/Log.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"

DESCRIBE(FeatureMenuItem, Component) {
  REQUIRED(featureIcon, featureNameText, featureUnlockLevel, lockImage);
  FIELDS(actionableIcons);
}

void FeatureMenuItem::Setup(const FeatureMenuItemConfig& config) {
  featureIcon->SetSprite(config.itemSprite);
  itemInteractable = config.enabled;
  myClickAction = config.onClickAction;
  if (actionableIcons.size() < config.customActionableIcons.size())
    return Log::Error("Actionable icons setup needed in the Feature Menu Item.");
  ShowBadges(config);
  lockImage->SetActive(!config.enabled);
  ownName = config.featureNameText;
  featureNameText->SetText(ToUpper(ownName));
  if (!config.enabled)
    featureUnlockLevel->SetText(
        Format(Localization::Localize("lvl_x_upper", "LVL {0}"), config.featureUnlockLevel));
  featureUnlockLevel->object()->parent()->SetActive(config.featureUnlockLevel >= 0);
  Get<Button>()->clicked.AddOnce(this, &FeatureMenuItem::OnPressed);
}

void FeatureMenuItem::ShowBadges(const FeatureMenuItemConfig& config) {
  const std::vector<std::string>& own = config.customActionableIcons;
  const size_t wanted = own.empty() ? 1 : own.size();
  for (size_t i = 0; i < actionableIcons.size(); ++i) {
    if (i < own.size()) actionableIcons[i]->SetSprite(own[i]);
    for (SceneObject* const sign : actionableIcons[i]->object()->children())
      sign->SetActive(own.empty());
    actionableIcons[i]->object()->SetActive(i < wanted && config.enabled &&
                                            config.featureActionable);
  }
}

void FeatureMenuItem::OnPressed() {
  if (itemInteractable) myClickAction();
}
