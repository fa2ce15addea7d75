#pragma once
// Opens the raid and the attack screen behind the curtains, in a scene that lies above the level,
// and unloads that scene when the last screen is left. Whoever asked goes on when SceneDictator
// tells that SceneType::RaidAttack is unloaded; that also follows when a screen cannot be made.

#include "app/KestrelSingleton.h"
#include "features/raids/RaidAttackNotifyController.h"
#include "features/raids/RaidAttackWindowManager.h"

class Canvas;
struct KeyPress;

namespace Groveline {

class RaidAttackScreenTransition;

class RaidAttackScreenUI : public KestrelSingleton<RaidAttackScreenUI> {
 public:
  Ref<MoldkitsFromFolder> moldkitsFolder;
  Ref<RaidAttackScreenTransition> screenTransition;

  // False when there is no scene for them, so that nothing will be unloaded either.
  static bool ShowRaidScreen();
  static bool ShowAttackScreen();
  template <class T>
  static bool ShowScreen(RaidAttackActionType actionType) {
    return ShowScreen(TypeName<T>(), actionType);
  }
  static void Exit();

  void BackButtonPressed();
  void ShowConnectionRequired();

  void OnStart() override;
  void OnDisabled() override;

 private:
  static bool ShowScreen(std::string_view screen, RaidAttackActionType actionType);
  void Push(std::string_view screen);
  void Pop();
  void ShowGame(bool shown);
  bool OnKey(const KeyPress& press);

  std::vector<Ref<SceneObject>> screenStack;
  std::vector<Ref<Canvas>> hidden_;  // what lies below a screen
};

}  // namespace Groveline
