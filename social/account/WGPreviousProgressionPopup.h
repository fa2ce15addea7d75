#pragma once
// Shows how far an earlier player got, and asks whether to go on from there. A part of the sign-in
// window.

#include "engine/scene/Component.h"
#include "social/account/RestoreProgressManager.h"

class Button;
class Label;

class WGPreviousProgressionPopup : public Component {
 public:
  enum class Result { OkButton = 0, NoButton = 1, CancelButton = 2 };

  Ref<Label> progressionText;
  Ref<Button> okButton, noButton, cancelButton;
  Event<Result> OnClickButton;

  void LoadProgression(const RestoreProgressManager::Progression& progression);

  void OnCreated() override;
};
