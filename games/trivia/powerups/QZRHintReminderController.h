#pragma once
// Reminds a player who has not paid for a power-up for some levels: a question stops at its start,
// and whichever power-up is tapped then is free. It happens a few times in a player's life.

#include "app/KestrelSingleton.h"

class QZRPowerupButton;
class QZRQuizProgress;

// The words above the buttons.
class QZRHintReminderPopup : public Component {
 public:
  Ref<SceneObject> toolTipParent;

  void PlaceAt(Vec2 place) { toolTipParent->SetWorldPosition(place); }
  void Dismiss();

  void OnEnabled() override;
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
