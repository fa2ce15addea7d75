/*
 * Lets the player change name and picture. Each accepted change goes into ProfileChanges at once
 * and shows here, while saveChanges remembers that something is still to be sent. SaveChanges
 * sends it all together, when the flyout is closed or disabled.
 */
#include "social/clubscreens/profile/EditProfileFlyout.h"

#include "common/ForeignText.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/TextField.h"
#include "engine/ui/graphics/Label.h"
#include "social/clubs/LeaguesManager.h"
#include "social/clubscreens/ScreenHelpers.h"
#include "social/clubscreens/profile/AvatarSlotPanelry.h"
#include "social/clubscreens/profile/EditProfileAvatarSelectionItem.h"
#include "social/clubscreens/profile/ProfileChanges.h"
#include "social/identity/AvatarConfig.h"
#include "ui/windows/KVQWindow.h"

using namespace KVQ::Social::Leagues;

DESCRIBE(EditProfileFlyout, Component) {
  REQUIRED(avatarButtonMoldkit, gridTransform, nameChangeInputField, button_close, preview,
           extraData);
  FUNCTIONS(Close);
}

void EditProfileFlyout::OnCreated() {
  button_close->clicked.Add(this, &EditProfileFlyout::Close);
  nameChangeInputField->ended.Add(this, &EditProfileFlyout::OnInputUpdated);
  ShowName();
  extraData->Setup(ProfileChanges::Mine());
  // A picture's id is its index, from 0 to the count less one.
  for (int id = 0; id < LeaguesManager::memberAvatarHandler().AvatarSpritesCount(); ++id) {
    auto* const cell = SceneObject::Copy(avatarButtonMoldkit, gridTransform)
                           ->Get<EditProfileAvatarSelectionItem>();
    cell->Setup(id);
    cell->OnAvatarSelection = {this, &EditProfileFlyout::OnAvatarClicked};
    avatarSelectionItems.push_back(cell);
  }
  RefreshAvatars();
}

void EditProfileFlyout::ShowName() const {
  // The current name is only the placeholder, so an empty field means that no new name was typed.
  nameChangeInputField->SetText("");
  nameChangeInputField->placeholder->Get<Label>()->SetText(
      ForeignText(ProfileChanges::Mine().Name));
}

void EditProfileFlyout::OnInputUpdated(const std::string& text) {
  if (!text.empty() && Clubs()) ConfirmNameChange();
}

void EditProfileFlyout::ConfirmNameChange() {
  // If the name is refused, nothing is marked for sending and ShowName brings the current one
  // back.
  if (ProfileChanges::Rename(nameChangeInputField->text())) saveChanges = true;
  ShowName();
}

void EditProfileFlyout::OnAvatarClicked(EditProfileAvatarSelectionItem& cell) {
  // A choice that is not taken up neither marks a change nor moves the preview.
  if (!ProfileChanges::ChoosePicture(cell.AvatarId())) return;
  saveChanges = true;
  RefreshAvatars();
  // A quick second click would otherwise start its punch from a half-scaled picture.
  Tween::CompleteAll(preview->object());
  Tween::PunchScale(preview->object(), {0.15f, 0.15f}, 0.3f, 1);
}

void EditProfileFlyout::RefreshAvatars() {
  for (const auto& cell : avatarSelectionItems) cell->Refresh();
  preview->Setup(ProfileChanges::Mine());
}

// A name still in the field is taken up first, as the player may close without ending the input.
void EditProfileFlyout::SaveChanges() {
  // It goes before its window when their scene does.
  if (nameChangeInputField) OnInputUpdated(nameChangeInputField->text());
  // Clearing the flag while reading it keeps Close and the OnDisabled after it from sending the
  // same changes twice.
  if (std::exchange(saveChanges, false)) ProfileChanges::Send();
}

void EditProfileFlyout::Close() {
  SaveChanges();
  KVQWindow::CloseWindow(object());
}

// The back key closes it, too.
void EditProfileFlyout::OnDisabled() {
  // Nothing is sent while the app quits or once the clubs' controller is gone.
  if (Clubs() && !World::quitting()) SaveChanges();
}
