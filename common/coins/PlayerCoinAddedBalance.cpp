/*
 * Adds up coins that come in quick succession and shows the running sum, with one countdown that
 * each Add winds up again. The first Add of a series calls Show; OnUpdate counts down, punches the
 * sum once and at the end calls Hide, which zeroes the sum for the next series. OnStart takes the
 * two places that Show and Hide move between, so it has to run before either.
 */
#include "common/coins/PlayerCoinAddedBalance.h"

#include "common/AmountText.h"
#include "engine/data/Decimal.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/FadeGroup.h"
#include "engine/ui/graphics/Label.h"

DESCRIBE(PlayerCoinAddedBalance, Component) {
  REQUIRED(text);
  FIELDS(canvasGroup, slideOut, opposingPartners, showDuration);
}

static constexpr std::string_view kPartnersReturn = "partners";

void PlayerCoinAddedBalance::OnStart() {
  if (canvasGroup) canvasGroup->GetOrAdd<FadeGroup>()->SetAlpha(0);
  if (!slideOut) return;
  slideOutPosition_ = slideOut->anchored();
  slideInPosition_ = {0, slideOutPosition_.y};
  slideOut->SetAnchored(slideInPosition_);
}

void PlayerCoinAddedBalance::Add(int addAmount) {
  showingValue_ += addAmount;
  text->SetText(Concat("+", AmountText(showingValue_, "#,##0")));
  Punch(0.08f, 0.08f);
  if (!isShowing_) Show();
  remainingTime_ = showDuration;
}

void PlayerCoinAddedBalance::Add(int addAmount, float delay) {
  After(delay, "", [this, addAmount] { Add(addAmount); });
}

void PlayerCoinAddedBalance::Show() {
  // A coin within half a second of Hide would otherwise see the partners come back beside the open
  // panel.
  CancelTimer(kPartnersReturn);
  isShowing_ = true;
  bumped_ = false;
  MoveTo(slideOutPosition_, 1);
  ShowOpposingPartners(false);
}

void PlayerCoinAddedBalance::Hide() {
  isShowing_ = false;
  showingValue_ = 0;
  MoveTo(slideInPosition_, 0);
  After(0.5f, kPartnersReturn, [this] { ShowOpposingPartners(true); });
}

void PlayerCoinAddedBalance::ShowOpposingPartners(bool showThem) {
  for (const Ref<SceneObject>& partner : opposingPartners)
    if (partner) partner->SetActive(showThem);
}

void PlayerCoinAddedBalance::OnUpdate() {
  if (!isShowing_) return;
  remainingTime_ -= Time::delta();
  if (remainingTime_ <= 0) return Hide();
  // No coin for a moment: this is the sum.
  if (remainingTime_ < showDuration * 0.8f && !std::exchange(bumped_, true)) Punch(0.2f, 0.15f);
}

void PlayerCoinAddedBalance::MoveTo(Vec2 place, float alpha) {
  // Show may come in the middle of a Hide; two tweens must not pull at one panel.
  Tween::KillAll(this);
  if (slideOut) Tween::MoveAnchored(slideOut, place, 0.25f).SetOwner(this);
  if (canvasGroup) Tween::Alpha(canvasGroup, alpha, 0.5f).SetOwner(this);
}

void PlayerCoinAddedBalance::Punch(float strength, float seconds) {
  constexpr std::string_view kPunch = "punch";
  SceneObject* const label = text->object();
  Tween::KillAll(label, kPunch);
  // A punch cut short leaves the label at an odd size, and the next would swing around that.
  label->SetScale(1);
  Tween::PunchScale(label, {strength, strength}, seconds, 5).SetName(kPunch);
}
