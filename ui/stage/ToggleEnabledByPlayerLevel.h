#pragma once
// Switches an object on or off by the player's level, and keeps it out of the way of tutorials and
// daily challenges.

#include "engine/scene/Component.h"

#include <string_view>
#include <vector>

class ToggleEnabledByPlayerLevel : public Component {
 public:
  static constexpr std::string_view ON_REFRESH_NOTIFICATION = "OnRefreshNotification";

  Ref<SceneObject> target;  // none: this object
  int unlockLevel = 1;
  bool enableAtLevel = true;                         // off: it is there until that level
  bool awake = false, start = true, enable = false;  // when it looks, besides at the notice
  bool ToggleInDailyChallenge = true;                // off: never there during one
  bool hideInFTUX = true;

  int getLevelReq() const { return unlockLevel; }  // Nothing calls this yet.
  void SetLevelRequirement(int level);
  void DoUnlockLogic();
  std::vector<Button*> GetChildButtons() const;
  void MakeChildButtonsInteractable(bool interactable);

  void OnCreated() override;
  void OnEnabled() override {
    if (enable) DoUnlockLogic();
  }
  void OnStart() override;

 protected:
  int startOrder() const override { return 1; }  // after whoever sets its level

 private:
  SceneObject* Target() const { return target ? target.get() : object(); }
  bool AwayForChallenge() const;
};
