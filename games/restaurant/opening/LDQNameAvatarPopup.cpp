/*
 * Fills the form with the player's present name and face, lets the arrows step through the faces,
 * and stores the choice. Until SavePlayerInfo runs, the choice lives only in the index and the
 * text field. Saving writes the player first, then informs the server and the tracker, moves the
 * tutorial on, and notifies listeners last.
 */
#include "games/restaurant/opening/LDQNameAvatarPopup.h"

#include "app/App.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/TextField.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "features/raids/RaidAvatars.h"
#include "games/restaurant/model/LDQPlayer.h"
#include "games/restaurant/opening/LDQFTUXManager.h"
#include "games/restaurant/rivals/LDQRaidAttackManager.h"
#include "games/restaurant/rivals/LDQRaidAttackServerController.h"
#include "net/tracking/TrackerManager.h"

namespace Larderlux {

DESCRIBE(LDQNameAvatarPopup, Component) {
  REQUIRED(checfIcon, leftArrowBtn, rightArrowBtn, nameInput, closeBtn, saveBtn);
}

void LDQNameAvatarPopup::OnCreated() {
  closeBtn->clicked.Add(this, &LDQNameAvatarPopup::SavePlayerInfo);
  saveBtn->clicked.Add(this, &LDQNameAvatarPopup::SavePlayerInfo);
  leftArrowBtn->clicked.Add(this, [this] { Turn(-1); });
  rightArrowBtn->clicked.Add(this, [this] { Turn(1); });
  // The first change turns the pale suggestion into a name of full strength.
  nameInput->changed.Add(this, [this](const std::string&) { SetNameOpacity(1); });
}

void LDQNameAvatarPopup::OnStart() {
  const LDQPlayer& me = *LDQPlayer::Instance();
  // A negative id falls back to the first face.
  avatarSpriteIndes = std::max(me.avatarId, 0);
  UpdateAvatarSprite();
  nameInput->Suggest(me.playerName);
  SetNameOpacity(0.5f);
}

void LDQNameAvatarPopup::SetNameOpacity(float alpha) {
  Color color = nameInput->label->color();
  color.a = alpha;
  nameInput->label->SetColor(color);
}

void LDQNameAvatarPopup::Turn(int by) {
  const int count = RaidAvatars::Config().AvatarSpritesCount();
  // Adding count keeps the sum from going negative: with 5 faces, -1 from 0 gives 4 % 5 = 4, the
  // last one. There must be at least one face.
  avatarSpriteIndes = (avatarSpriteIndes + by + count) % count;
  UpdateAvatarSprite();
  // Stops a running bounce, so quick clicks do not leave two tweens pulling at the scale.
  Tween::KillAll(checfIcon->object());
  checfIcon->object()->SetScale(0.8f);
  Tween::Scale(checfIcon->object(), 1, 0.25f).SetEase(Ease::kOutBack);
}

void LDQNameAvatarPopup::UpdateAvatarSprite() {
  checfIcon->SetSprite(RaidAvatars::Config().GetAvatarSpriteByID(avatarSpriteIndes));
}

void LDQNameAvatarPopup::SavePlayerInfo() {
  LDQPlayer& me = *LDQPlayer::Instance();
  me.avatarId = avatarSpriteIndes;
  me.playerName = nameInput->text();
  me.FillInGuestProfile();
  me.SaveState();
  LDQRaidAttackManager& rivals = *LDQRaidAttackManager::Instance();
  rivals.ServerAPI->SetMapProfile({.name = me.playerName, .avatarId = me.avatarId});
  App::Tracker()->track("Name", Json().Set("Name", me.playerName));

  LDQFTUXManager& tutorial = *LDQFTUXManager::Instance();
  // Saving while another step shows, or none, leaves the tutorial as it is.
  if (tutorial.CurrentSlotPlayFTUXType == LDQFTUXType::NameAvatar_3) {
    tutorial.EndStep(true);
    tutorial.ShowMessageByName(LDQFTUXType::FinalRestaurantStep_4);
  }
  // Comes last, so listeners already find the new name and face in the player.
  rivals.NotifyAPI->Notify(RaidAttackNotifyType::OnPlayerDataUpdated);
}

}  // namespace Larderlux
