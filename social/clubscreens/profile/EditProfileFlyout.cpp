#include "social/clubscreens/profile/EditProfileFlyout.h"

#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/TextField.h"
#include "engine/ui/graphics/Label.h"
#include "social/clubs/LeaguesManager.h"
#include "social/clubscreens/ForeignText.h"
#include "social/clubscreens/ScreenHelpers.h"
#include "social/clubscreens/profile/AvatarSlotPanelry.h"
#include "social/clubscreens/profile/EditProfileAvatarSelectionItem.h"
#include "social/clubscreens/profile/ProfileChanges.h"
#include "social/identity/AvatarConfig.h"
#include "ui/windows/KVQWindow.h"

using namespace KVQ::Social::Leagues;
using This = EditProfileFlyout;

static const auto described = Describe<This, Component>("EditProfileFlyout")
                                  .Required("avatarButtonMoldkit", &This::avatarButtonMoldkit)
                                  .Required("gridTransform", &This::gridTransform)
                                  .Required("nameChangeInputField", &This::nameChangeInputField)
                                  .Required("button_close", &This::button_close)
                                  .Required("preview", &This::preview)
                                  .Required("extraData", &This::extraData)
                                  .Function("Close", &This::Close);

void This::OnCreated() {
  button_close->clicked.Add(this, &This::Close);
  nameChangeInputField->ended.Add(this, &This::OnInputUpdated);
  name_ = ProfileChanges::Mine().Name;
  avatarId_ = ProfileChanges::Mine().AvatarId;
  ShowName();
  extraData->Setup(ProfileChanges::Mine());
  for (int id = 0; id < LeaguesManager::memberAvatarHandler().AvatarSpritesCount(); ++id) {
    auto* const cell = SceneObject::Copy(avatarButtonMoldkit, gridTransform)
                           ->Get<EditProfileAvatarSelectionItem>();
    cell->Setup(id);
    cell->OnAvatarSelection = {this, &This::OnAvatarClicked};
    avatarSelectionItems.push_back(cell);
  }
  RefreshAvatars();
}

void This::ShowName() const {
  nameChangeInputField->SetText("");
  nameChangeInputField->placeholder->Get<Label>()->SetText(ForeignText(name_));
}

// Any answer of the server puts its own copy into the profile, also while this is open.
void This::KeepChoices() const {
  ProfileChanges::Mine().Name = name_;
  ProfileChanges::Mine().AvatarId = avatarId_;
}

void This::OnInputUpdated(const std::string& text) {
  if (!text.empty() && Clubs()) ConfirmNameChange();
}

void This::ConfirmNameChange() {
  KeepChoices();
  if (ProfileChanges::Rename(nameChangeInputField->text())) saveChanges = true;
  name_ = ProfileChanges::Mine().Name;
  ShowName();
}

void This::OnAvatarClicked(EditProfileAvatarSelectionItem& cell) {
  KeepChoices();
  if (!ProfileChanges::ChoosePicture(cell.AvatarId())) return;
  avatarId_ = cell.AvatarId();
  saveChanges = true;
  RefreshAvatars();
  Tween::CompleteAll(preview->object());
  Tween::PunchScale(preview->object(), {0.15f, 0.15f}, 0.3f, 1);
}

void This::RefreshAvatars() {
  for (const auto& cell : avatarSelectionItems) cell->Refresh();
  preview->Setup(ProfileChanges::Mine());
}

void This::SaveChanges() {
  OnInputUpdated(nameChangeInputField->text());
  if (!std::exchange(saveChanges, false)) return;
  KeepChoices();
  ProfileChanges::Send();
}

void This::Close() {
  SaveChanges();
  KVQWindow::CloseWindow(object());
}

// The back key closes it, too.
void This::OnDisabled() {
  if (Clubs() && !World::quitting()) SaveChanges();
}
