#pragma once
// Reminds a player who has not paid for a power-up for some levels: a question stops at its start,
// and whichever power-up is tapped then is free. It happens a few times in a player's life.

#include "app/KestrelSingleton.h"
#include "ui/windows/Popup.h"

class QZRPowerupButton;
class QZRQuizProgress;

// The words above the buttons.
class QZRHintReminderPopup : public Popup {
 public:
  Ref<SceneObject> toolTipParent;

  void StandAt(SceneObject* place);  // and stays there when that moves
  void Dismiss() { Close(); }

  void OnEnabled() override;
  void OnUpdate() override;

 private:
  Ref<SceneObject> place_;
};

class QZRHintReminderController : public KestrelSingleton<QZRHintReminderController> {
 public:
  static constexpr std::string_view numShownLookupKey = "hintReminderNum";
  static int numTimesSeen();
  static int lastLevelSeen();
  static bool CheckValid();

  void OnQuestionBegin(QZRQuizProgress& prog);
  void ShowPopup();

  void OnStart() override;

 private:
  void OnReminderHintUsed(QZRPowerupButton* pressedButton);

  Ref<QZRHintReminderPopup> popup_;
};
