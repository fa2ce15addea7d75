/*
 * Lets the player change the name or the picture, one page at a time, and closes after the choice.
 * OnCreated wires the field and the buttons; ShowNameWindow and ShowAvatarWindow switch the page.
 * A confirmed choice goes to ProfileChanges, which answers whether anything changed, and
 * SaveChanges sends it if so. The window closes in either case. randomName carries the origin of
 * the name from the roll to the confirmation, where it decides on the filter.
 */
#include "social/clubscreens/profile/LeagueProfilePersonalization_Window.h"

#include "app/App.h"
#include "app/player/Player.h"
#include "engine/data/Text.h"
#include "engine/scene/Type.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/TextField.h"
#include "engine/ui/graphics/Image.h"
#include "social/clubs/LeaguesManager.h"
#include "social/clubscreens/profile/ProfileChanges.h"
#include "social/identity/AvatarConfig.h"
#include "social/identity/SocialManager.h"
#include "ui/windows/KVQWindow.h"

using namespace KVQ::Social;
using namespace KVQ::Social::Leagues;

DESCRIBE(LeagueProfilePersonalization_Window, Component) {
  REQUIRED(changeNameWindow, changeImageWindow, avatarButtonMoldkit, nameChangeInputField,
           gridTransform, confirmNameButton, randomNameButton, nameCloseButton, avatarCloseButton);
  FUNCTIONS(ShowNameWindow, ShowAvatarWindow);
}

void LeagueProfilePersonalization_Window::OnCreated() {
  nameChangeInputField->changed.Add(this, &LeagueProfilePersonalization_Window::OnInputUpdated);
  confirmNameButton->clicked.Add(this, &LeagueProfilePersonalization_Window::ConfirmNameChange);
  randomNameButton->clicked.Add(this, &LeagueProfilePersonalization_Window::RollRandomName);
  nameCloseButton->clicked.Add(this, &LeagueProfilePersonalization_Window::Close);
  avatarCloseButton->clicked.Add(this, &LeagueProfilePersonalization_Window::Close);
  // The picture page may already be open by now; showing the name page would replace it.
  if (!changeImageWindow->active()) ShowNameWindow();
}

// ---- the name ----

void LeagueProfilePersonalization_Window::ShowNameWindow() {
  changeNameWindow->SetActive(true);
  changeImageWindow->SetActive(false);
  nameChangeInputField->SetText("");
  // Called directly, so that the button is off and randomName is cleared even if SetText reports
  // no change.
  OnInputUpdated("");
}

void LeagueProfilePersonalization_Window::OnInputUpdated(const std::string& text) {
  confirmNameButton->SetInteractable(!text.empty());
  // Once edited, the text is no longer the rolled name and has to pass the filter.
  randomName = false;
}

void LeagueProfilePersonalization_Window::RollRandomName() {
  nameChangeInputField->Suggest(SocialManager::GetRandomProfileName());
  confirmNameButton->SetInteractable(true);
  // Set last: should Suggest report a change, OnInputUpdated clears the flag, and this sets it
  // again.
  randomName = true;
}

void LeagueProfilePersonalization_Window::ConfirmNameChange() {
  if (ProfileChanges::Rename(nameChangeInputField->text(), !randomName)) SaveChanges();
  Close();
}

// ---- the picture ----

void LeagueProfilePersonalization_Window::ShowAvatarWindow() {
  changeImageWindow->SetActive(true);
  changeNameWindow->SetActive(false);
  // The cells are made once; showing the page again keeps them.
  if (!gridTransform->children().empty()) return;
  const AvatarConfig& pictures = LeaguesManager::memberAvatarHandler();
  for (int id = 0; id < pictures.AvatarSpritesCount(); ++id) {
    // The picture in use is not offered: of 5 pictures with number 2 in use, the cells are
    // Avatar_0, Avatar_1, Avatar_3 and Avatar_4.
    if (id == App::Player()->properties->profile_avatar_id) continue;
    SceneObject* const cell = SceneObject::Copy(avatarButtonMoldkit, gridTransform);
    cell->SetName(Concat("Avatar_", id));
    auto* const button = cell->Get<Button>();
    button->target->Get<Image>()->SetSprite(pictures.GetAvatarSpriteByID(id));
    button->clicked.Add(this, [this, id] { OnAvatarClicked(id); });
  }
}

void LeagueProfilePersonalization_Window::OnAvatarClicked(int index) {
  if (ProfileChanges::ChoosePicture(index)) SaveChanges();
  Close();
}

void LeagueProfilePersonalization_Window::SaveChanges() {
  ProfileChanges::Send();
}

void LeagueProfilePersonalization_Window::Close() {
  // Emptied before it is called, so an action that leads back to Close does not run twice.
  std::exchange(onCloseAction, {})();
  KVQWindow::CloseWindow(object());
}
