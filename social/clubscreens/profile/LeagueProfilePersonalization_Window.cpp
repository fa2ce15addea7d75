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
using This = LeagueProfilePersonalization_Window;

static const auto described = Describe<This, Component>("LeagueProfilePersonalization_Window")
                                  .Required("changeNameWindow", &This::changeNameWindow)
                                  .Required("changeImageWindow", &This::changeImageWindow)
                                  .Required("avatarButtonMoldkit", &This::avatarButtonMoldkit)
                                  .Required("nameChangeInputField", &This::nameChangeInputField)
                                  .Required("gridTransform", &This::gridTransform)
                                  .Required("confirmNameButton", &This::confirmNameButton)
                                  .Required("randomNameButton", &This::randomNameButton)
                                  .Required("nameCloseButton", &This::nameCloseButton)
                                  .Required("avatarCloseButton", &This::avatarCloseButton)
                                  .Function("ShowNameWindow", &This::ShowNameWindow)
                                  .Function("ShowAvatarWindow", &This::ShowAvatarWindow);

void This::OnCreated() {
  nameChangeInputField->changed.Add(this, &This::OnInputUpdated);
  confirmNameButton->clicked.Add(this, &This::ConfirmNameChange);
  randomNameButton->clicked.Add(this, &This::RollRandomName);
  nameCloseButton->clicked.Add(this, &This::Close);
  avatarCloseButton->clicked.Add(this, &This::Close);
  if (!changeImageWindow->active()) ShowNameWindow();
}

// ---- the name ----

void This::ShowNameWindow() {
  changeNameWindow->SetActive(true);
  changeImageWindow->SetActive(false);
  nameChangeInputField->SetText("");
  OnInputUpdated("");
}

void This::OnInputUpdated(const std::string& text) {
  confirmNameButton->SetInteractable(!text.empty());
  randomName = false;
}

void This::RollRandomName() {
  nameChangeInputField->SetText(SocialManager::GetRandomProfileName());
  confirmNameButton->SetInteractable(true);
  randomName = true;
}

void This::ConfirmNameChange() {
  if (ProfileChanges::Rename(nameChangeInputField->text(), !randomName)) SaveChanges();
  Close();
}

// ---- the picture ----

void This::ShowAvatarWindow() {
  changeImageWindow->SetActive(true);
  changeNameWindow->SetActive(false);
  if (!gridTransform->children().empty()) return;
  const AvatarConfig& pictures = LeaguesManager::memberAvatarHandler();
  for (int id = 0; id < pictures.AvatarSpritesCount(); ++id) {
    if (id == App::Player()->properties->profile_avatar_id) continue;
    SceneObject* const cell = SceneObject::Copy(avatarButtonMoldkit, gridTransform);
    cell->SetName(Concat("Avatar_", id));
    auto* const button = cell->Get<Button>();
    button->target->Get<Image>()->SetSprite(pictures.GetAvatarSpriteByID(id));
    button->clicked.Add(this, [this, id] { OnAvatarClicked(id); });
  }
}

void This::OnAvatarClicked(int index) {
  if (ProfileChanges::ChoosePicture(index)) SaveChanges();
  Close();
}

void This::SaveChanges() {
  ProfileChanges::Send();
}

void This::Close() {
  std::exchange(onCloseAction, {})();
  KVQWindow::CloseWindow(object());
}
