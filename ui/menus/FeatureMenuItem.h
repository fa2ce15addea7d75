#pragma once
// An entry of the feature menu: an icon, a name, a lock with a level while the feature is still to
// come, and small badges when something waits behind it.

#include "engine/scene/Component.h"

#include <string>
#include <vector>

struct FeatureMenuItemConfig {
  Action onClickAction;
  bool enabled = false;  // this player may use it
  std::string itemSprite;
  std::string featureNameText = "NULL";
  int featureUnlockLevel = 0;                      // below 0: no level shows
  bool featureActionable = false;                  // the badges show
  std::vector<std::string> customActionableIcons;  // for the badges; none: the usual one
};

class FeatureMenuItem : public Component {
 public:
  std::vector<Ref<Image>> actionableIcons;  // the badges
  Ref<Image> featureIcon;
  Ref<Label> featureNameText;
  Ref<SceneObject> lockImage;     // shown while the feature is locked
  Ref<Label> featureUnlockLevel;  // in an object of its own on the lock
  std::string ownName;            // not in capitals, if the language has it so
  bool itemInteractable = false;
  Action myClickAction;

  virtual void Setup(const FeatureMenuItemConfig& config);
  void OnPressed();

 private:
  void ShowBadges(const FeatureMenuItemConfig& config);
};
