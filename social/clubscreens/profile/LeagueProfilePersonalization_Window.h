#pragma once
// Changes the player's name or picture, each on a page of its own, and sends the change at once.

#include "engine/scene/Component.h"

#include <string>

class LeagueProfilePersonalization_Window : public Component {
 public:
  Action onCloseAction;
  Ref<SceneObject> changeNameWindow, changeImageWindow;
  SceneObject* avatarButtonMoldkit = nullptr;  // the target of its button is the picture
  Ref<TextField> nameChangeInputField;
  Ref<SceneObject> gridTransform;
  Ref<Button> confirmNameButton, randomNameButton, nameCloseButton, avatarCloseButton;

  void ShowNameWindow();
  void ShowAvatarWindow();
  void OnInputUpdated(const std::string& text);
  void RollRandomName();
  void ConfirmNameChange();
  void OnAvatarClicked(int index);
  void SaveChanges();
  void Close();

  void OnCreated() override;

 private:
  bool randomName = false;  // the field holds a rolled one, which needs no filter
};
