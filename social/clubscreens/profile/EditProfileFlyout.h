#pragma once
// The profile editor: a name and a grid of pictures. What has changed is sent once, when it closes.

#include "engine/scene/Component.h"
#include "social/clubscreens/profile/LeaguesUIProfileExtraData.h"

#include <string>
#include <vector>

class AvatarSlotPanelry;
class EditProfileAvatarSelectionItem;

class EditProfileFlyout : public Component {
 public:
  SceneObject* avatarButtonMoldkit = nullptr;
  Ref<SceneObject> gridTransform;
  Ref<TextField> nameChangeInputField;
  Ref<Button> button_close;
  Ref<AvatarSlotPanelry> preview;
  Ref<KVQ::Social::Leagues::LeaguesUIProfileExtraData> extraData;

  void OnInputUpdated(const std::string& text);  // the player has finished typing
  void ConfirmNameChange();
  void OnAvatarClicked(EditProfileAvatarSelectionItem& cell);
  void RefreshAvatars();
  void SaveChanges();
  void Close();

  void OnCreated() override;
  void OnDisabled() override;

 private:
  void ShowName() const;

  bool saveChanges = false;
  std::vector<Ref<EditProfileAvatarSelectionItem>> avatarSelectionItems;
};
