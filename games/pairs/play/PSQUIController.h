#pragma once
// The screen around the picture-pair board: title, clock, the level's collection, the reminder that
// power-ups bring time, and the steps of the tutorials.

#include "engine/scene/Component.h"
#include "games/pairs/play/PSQFTUXWindow.h"

class CurrencyStatView;

namespace KVQ::Pairsnap {

class PSQCollectionUI;

class PSQUIController : public Component {
 public:
  Ref<SceneObject> uiParent;
  Ref<SceneObject> ftuxGroup;  // names the power-ups, in the early levels
  Ref<SceneObject> powerUpsGroup, powerupsTooltip;
  Ref<Label> ruleText;  // its parent is the bar that shows it
  Ref<Button> pauseButton;
  Ref<CurrencyStatView> coinStatView;
  Ref<Label> levelText, timer, powerupsTooltipText, extraTimeText;
  Ref<PSQCollectionUI> collectionUI;

  void Init();
  void SetupCollections();
  void SetActiveUI(bool value);

  static std::string TimeFormat(int seconds);
  void UpdateTimer(int remainingTime);
  void AddExtraTime(int remainingTime, int extraTime);  // which is in it already

  void TellWhyRefused();  // two equal pictures
  void Tell(const std::string& sentence);

  Routine SetupFTUX();  // whichever is due, once he is back from the store
  void EndFTUX();       // that of the first level, if it runs

  void OnStart() override;

 private:
  void ShowTime(int seconds);
  void TooltipReminder(bool active);
  void SetInteractableButtons(bool active);
  void OpenFTUX(PSQFTUXWindow::Type type);
  void OnValidMatchSubmited();

  Ref<PSQFTUXWindow> ftuxWindow;
  int currentStep = 1;
  int pUpReminderTime = -1;
  bool inFTUX = false, animExtraTime = false;
};

}  // namespace KVQ::Pairsnap
