#pragma once
// Shows the game that an account leads to beside the one that is here, the further one first, and
// asks which one to go on with. A part of the sign-in window.

#include "engine/scene/Component.h"
#include "social/account/RestoreProgressManager.h"

class WGPreviousProgressionPopup : public Component {
 public:
  enum class Result { OkButton = 0, NoButton = 1, CancelButton = 2 };

  Ref<SceneObject> foundGame, ownGame, boughtText;
  Ref<Label> foundTitle, progressionText, ownText;
  Ref<Button> okButton, noButton, cancelButton;
  Event<Result> OnClickButton;

  void LoadProgression(const RestoreProgressManager::Progression& progression);

  void OnCreated() override;
};
