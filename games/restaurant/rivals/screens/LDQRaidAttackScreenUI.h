#pragma once
// The host of the raid and the attack screen, in a scene that lies above the slot. It opens them
// behind the curtain and, when the last one is left, unloads itself and lets the spin go on.

#include "app/KestrelSingleton.h"
#include "games/restaurant/rivals/LDQRaidAttackManager.h"

class MoldkitsFromFolder;

namespace Larderlux {

class LDQRaidAttackScreenTransition;

class LDQRaidAttackScreenUI : public KestrelSingleton<LDQRaidAttackScreenUI> {
 public:
  Ref<MoldkitsFromFolder> moldkitsFolder;
  Ref<LDQRaidAttackScreenTransition> screenTransition;

  // False when the scene cannot be had: then the spin is the caller's to finish.
  static bool ShowRaidScreen();
  static bool ShowAttackScreen();
  template <class T>
  static bool ShowScreen(RaidAttackActionType type) {
    return ShowScreen(TypeName<T>(), type);
  }
  static void Exit();

  void BackButtonPressed();
  void ShowConnectionRequired();

  void OnStart() override;
  void OnDisabled() override;

 private:
  static bool ShowScreen(std::string_view screen, RaidAttackActionType type);
  void OnCurtainsClosed(const std::string& screen, RaidAttackActionType type);
  bool Push(std::string_view screen);
  void Pop();
  void DelayPlayAttackBGM();
  void DelayPlayRaidBGM();

  std::vector<Ref<SceneObject>> screenStack;
};

}  // namespace Larderlux
