/*
 * Shows the player's shields as a row of slots, each with a shield image and a frame that is
 * enabled while the slot is empty. OnEnabled paints the whole row at once; later balance notices
 * go through UpdateUI, which touches just the slots between the count on screen and the new one.
 * Both get the new count from TakeTarget, where a target set beforehand wins once over the
 * player's own count. The count on screen is kept in visualShieldCount, and a slot's running
 * animation is killed before the slot changes again.
 */
#include "games/forest/raids/GVQShieldStatView.h"

#include "app/App.h"
#include "app/NotificationCenter.h"
#include "engine/scene/Resources.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Image.h"
#include "games/forest/ForestHooks.h"
#include "games/forest/model/GVQGameEcon.h"
#include "games/forest/model/GVQPlayer.h"
#include "ui/windows/Doors.h"
#include "words/completion/LevelCompletePopup.h"

#include <algorithm>

namespace Groveline {

DESCRIBE(GVQShieldStatView, Component) {
  REQUIRED(button);
  FIELDS(shieldList, frameBgList);
  FUNCTIONS(OnShieldBalanceUpdated);
}
// Shields come from mystery chests: before those there is nothing to count.
static const Step place(kForestGame, ForestHooks::Get().shieldPlace, 10, [](SceneObject& place) {
  const GVQPlayer& player = *GVQPlayer::Instance();
  if (player.shields > 0 ||
      player.currentForestID >= GVQGameEcon::Instance()->mysteryChestUnlockLevel)
    Resources::Make("games/forest/raids/ShieldCounter", &place);
});

static constexpr float kLarge = 1.35f;

void GVQShieldStatView::OnCreated() {
  // Sized before the observer is added, since a notice leads to UpdateUI, which indexes this list
  // and takes its size as the limit.
  shieldAnimSeq.resize(shieldList.size());
  NotificationCenter::DefaultCenter()->AddObserver(this, "OnShieldBalanceUpdated");
}

void GVQShieldStatView::OnEnabled() {
  visualShieldCount = TakeTarget();
  for (int slot = 0; slot < std::ssize(shieldList); ++slot) SetSlot(slot, slot < visualShieldCount);
}

void GVQShieldStatView::OnStart() {
  button->clicked.Add(this, &GVQShieldStatView::ShowInfo);
}

// The window at the end of a level gives way, and comes back afterwards.
void GVQShieldStatView::ShowInfo() {
  auto* const levelEnd = object()->GetAbove<LevelCompletePopup>();
  if (levelEnd) levelEnd->HideSelfAndDontDestroy();
  const Action back = levelEnd ? Action(levelEnd, &LevelCompletePopup::RestoreHiddenSelf) : nullptr;
  if (!Visit{.showNext = true, .back = back}.Show("GVQRaidAttackInfoPopup")) back();
}

bool GVQShieldStatView::Interactable() const {
  return button->interactable();
}

void GVQShieldStatView::SetInteractable(bool interactable) {
  button->SetInteractable(interactable);
}

int GVQShieldStatView::TakeTarget() {
  // Putting -1 back makes a target count for a single refresh. Zero is a valid target, so the test
  // is for 0 and above.
  const int pending = std::exchange(artificalTargetBalance, -1);
  if (pending >= 0) return pending;
  const auto* const player = dynamic_cast<const GVQPlayer*>(App::Player());
  return player ? std::max(player->shields, 0) : 0;
}

void GVQShieldStatView::UpdateUI(bool instantly) {
  const int target = TakeTarget();
  // From 1 shown to a target of 3, slots 1 and 2 pop in; from 3 to 1 the same two fade out. The
  // size limit matters when the balance exceeds the number of slots.
  const int end = std::min<int>(std::max(target, visualShieldCount), shieldAnimSeq.size());
  for (int slot = std::min(target, visualShieldCount); slot < end; ++slot) {
    if (instantly)
      SetSlot(slot, slot < target);
    else if (slot < target)
      PopIn(slot);
    else
      FadeOut(slot);
  }
  visualShieldCount = target;
}

void GVQShieldStatView::SetSlot(int slot, bool held) {
  // Killed first, or a fade still running would go on changing the slot. Scale and alpha are set
  // again because a finished fade leaves them at 1.35 and 0.
  shieldAnimSeq[slot].Kill();
  shieldList[slot]->object()->SetScale(1);
  shieldList[slot]->SetAlpha(1);
  shieldList[slot]->object()->SetActive(held);
  frameBgList[slot]->SetEnabled(!held);
}

void GVQShieldStatView::PopIn(int slot) {
  shieldAnimSeq[slot].Kill();
  SceneObject* const shield = shieldList[slot]->object();
  shield->SetScale(kLarge);
  shieldList[slot]->SetAlpha(0);
  shield->SetActive(true);
  shieldAnimSeq[slot] = Sequence(this)
                            .Append(Tween::Scale(shield, 1, 0.15f).SetEase(Ease::kOutBack))
                            .Join(Tween::Alpha(shield, 1, 0.05f).SetEase(Ease::kLinear))
                            .Call([this, slot] { frameBgList[slot]->SetEnabled(false); });
}

void GVQShieldStatView::FadeOut(int slot) {
  shieldAnimSeq[slot].Kill();
  // The frame returns before the shield has gone, so the slot is not blank meanwhile. PopIn does
  // the reverse and drops the frame once the shield is in place.
  frameBgList[slot]->SetEnabled(true);
  SceneObject* const shield = shieldList[slot]->object();
  shieldAnimSeq[slot] = Sequence(this)
                            .Append(Tween::Scale(shield, kLarge, 0.15f).SetEase(Ease::kOutBack))
                            .Join(Tween::Alpha(shield, 0, 0.15f).SetEase(Ease::kLinear))
                            .Call([shield] { shield->SetActive(false); });
}

}  // namespace Groveline
