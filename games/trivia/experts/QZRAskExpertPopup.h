#pragma once
// The experts who know the subject of a question, and the advice of the one who was asked. The
// question's clock runs on meanwhile, so both windows show it.

#include "app/timing/FrameSkipper.h"
#include "games/trivia/experts/QZRExpert.h"

class DynamicToolTip;
class QZRExpertProficiencyDisplay;
class QZRExpertProgressData;

// One row of the list.
class QZRAskExpertDisplay : public FrameSkipper {
 public:
  Ref<Image> portrait;
  Ref<SceneObject> lockImage, cooldownOverlay;
  Ref<Label> nameText, timerText;
  Ref<Label> speedUpCostText;  // with the advice, as both are paid at once
  Ref<QZRExpertProficiencyDisplay> proficiencyDisplay;
  Ref<Button> speedUpButton, askButton;
  Ref<SceneObject> timerGroup;
  Action onClickAction, onClickSpeedUp;

  // Without progress the expert is shown locked.
  void Init(const QZRExpert& expert, const QZRExpertProgressData* progData,
            const std::string& profToDisplay);
  void UpdateTimeRemaining();
  void PressAskExpert() { onClickAction(); }
  void PressSpeedUp() { onClickSpeedUp(); }

 protected:
  void UpdateLogic() override;

 private:
  const QZRExpert* _expert = nullptr;
  const QZRExpertProgressData* myProgressData = nullptr;
  std::string displayingProf;
};

class QZRAskExpertPopup : public Component {
 public:
  SceneObject* expertMoldkit = nullptr;
  Ref<Button> closeButton;
  Ref<SceneObject> expertsParent;
  Ref<SceneObject> nobodyNote;  // for a subject that no expert knows
  Ref<Label> timerText;
  Ref<Label> priceText;  // of the advice itself, which a woken expert takes as well
  Action onCloseContinueAction;
  Action onRefundAction;  // when the player leaves without asking
  bool forceFree = false;

  void OnClickExpert(const QZRExpert& exp) { Ask(exp, 0); }
  void OnClickSpeedUp(const QZRExpert& exp);
  void Close(bool resumeGame);
  void RefundAndClose();

  void OnEnabled() override;
  void OnFixedStep() override;

 private:
  void SetupPopup();
  void AddRow(const QZRExpert& expert, const QZRExpertProgressData* progress);
  int AdvicePrice() const;
  void ShowPrice();
  void Ask(const QZRExpert& exp, int speedUpCost);
  void ShowNotEnoughGems();

  Ref<DynamicToolTip> notEnoughGemsTooltip;
};

class QZRExpertAdvicePopup : public Component {
 public:
  Ref<Image> portrait;
  Ref<Label> adviceText;
  Ref<Button> continueButton;
  Action onCloseAction;
  Ref<Label> timerText;

  // Words the advice, which is always true, and marks the answers that it leaves.
  void Init(const QZRExpert& exp, QZRExpertOutcomes outcome, bool wasFree);
  void OnContinuePress();

  void OnFixedStep() override;
};
