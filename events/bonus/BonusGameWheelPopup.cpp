/*
 * Lays out a wheel of prizes, picks the winner in advance and turns the wheel to it. Init fills
 * prizeList in step with wedges and draws prizeIndex; Spin pays that prize, and Turn plays the
 * motion, whose end offers Collect. Collect sends the amount to its counter and then closes the
 * window. The steps after the payment read prizeIndex again, so it must not change once Spin has
 * paid. Whether a button is interactable decides if a press counts, which also stops a second one.
 */
#include "events/bonus/BonusGameWheelPopup.h"

#include "app/due/SameDraw.h"
#include "app/econ/GameEcon.h"
#include "app/support/CompanyDevices.h"
#include "common/AmountText.h"
#include "economy/counters/CurrencyCollectAnimationInstantiator.h"
#include "economy/golden/GoldenCurrencyIcon.h"
#include "engine/scene/World.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "events/bonus/BonusGameWheelWedge.h"
#include "events/frame/kit/BonusGameEcon.h"
#include "net/tracking/Events.h"
#include "ui/audio/Play.h"
#include "ui/windows/KVQWindow.h"

#include <algorithm>
#include <cmath>

using enum BonusGameWheelPopup::AwardType;

DESCRIBE(BonusGameWheelPopup, BonusGamePopup) {
  REQUIRED(buttonSpin, buttonCollect, buttonClose, spinContainer, pointer, wedges,
           goldenCurrencyAnimControl, spriteIconCoin);
  FIELDS(descriptionLabel, spriteIconGoldenCurrency, minSpinCount, maxSpinCount, spinDuration,
         pullbackDegree);
}

BonusGameWheelPopup::AwardType& BonusGameWheelPopup::qaHackFlagAwardType = PerWorld(None);

BonusGameWheelPopup::AwardType BonusGameWheelPopup::QAHACK_ForceAwardType() {
  return CompanyDevices::CompanyDevice() ? qaHackFlagAwardType : None;
}

void BonusGameWheelPopup::SetQAHACK_ForceAwardType(AwardType type) {
  if (CompanyDevices::CompanyDevice()) qaHackFlagAwardType = type;
}

static void Offer(Button& button, bool offered) {
  button.object()->SetActive(offered);
  button.SetInteractable(offered);
}

BonusGameWheelPopup::BonusGameWheelPopup() : BonusGamePopup(Events::WG_BONUSGAME_WHEEL) {}

const SpriteRef& BonusGameWheelPopup::GetAwardIcon(AwardType type) const {
  return type == Coin ? spriteIconCoin : spriteIconGoldenCurrency;
}

void BonusGameWheelPopup::Init() {
  constexpr float kFromWedgeToWedge = 0.4f;
  // Covers both shuffles and the pick of the winner; their order is part of the draw, so changing
  // it could give another prize for the same name.
  const SameDraw draw(name);
  const BonusGameEcon& econ = BonusGameEcon::Get();
  const std::vector<int> coins = ShuffleAwardArray(econ.bonusGameWheelAwardCoins),
                         golden = ShuffleAwardArray(econ.bonusGameWheelAwardGoldenCurrency);
  if (!spriteIconGoldenCurrency) spriteIconGoldenCurrency = GoldenCurrencyIcon::OfThisGame();
  prizeList.clear();
  for (size_t i = 0; i < wedges.size(); ++i) {
    const AwardType type = i % 2 == 0 ? Coin : GoldenCurrency;
    const std::vector<int>& amounts = type == Coin ? coins : golden;
    // Wedges of one type are two apart, so i / 2 counts within the type: with three amounts, wedge
    // 6 takes 3 % 3, the first again. An amount below zero counts as zero.
    const int amount = std::max(amounts[i / 2 % amounts.size()], 0);  // a short list begins again
    prizeList.push_back({type, amount});
    wedges[i]->Init(AmountText(amount), GetAwardIcon(type));
    // The waits before and after add up to the same for each wedge, so the loops stay in step and
    // the light runs round: of 8 wedges, wedge 2 waits 0.8 s and then 2 s.
    wedges[i]->Flash({1, 1, 1, 0.3f}, 0.45f, static_cast<float>(i) * kFromWedgeToWedge,
                     static_cast<float>(wedges.size() - 1 - i) * kFromWedgeToWedge);
  }
  prizeIndex = Random().Below(static_cast<int>(prizeList.size()));
  buttonSpin->clicked.AddOnce(this, &BonusGameWheelPopup::Spin);
  buttonCollect->clicked.AddOnce(this, &BonusGameWheelPopup::Collect);
  buttonClose->clicked.AddOnce(this, &BonusGameWheelPopup::CloseProperly);
  Offer(*buttonSpin, true);
  Offer(*buttonCollect, false);
  Offer(*buttonClose, false);
}

void BonusGameWheelPopup::Spin() {
  if (!buttonSpin->interactable()) return;
  buttonSpin->SetInteractable(false);
  for (BonusGameWheelWedge* const wedge : wedges) wedge->StopFlash();

  // One step is enough, as the types alternate from wedge to wedge when their number is even.
  if (const AwardType forced = QAHACK_ForceAwardType();
      forced != None && prizeList[prizeIndex].prizeType != forced)
    prizeIndex = (prizeIndex + 1) % static_cast<int>(prizeList.size());

  const auto [type, amount] = prizeList[prizeIndex];
  if (type == Coin)
    PayCoins(amount);
  else
    PayGoldenCurrency(amount);
  Turn();
}

void BonusGameWheelPopup::Turn() {
  const float step = 360.f / static_cast<float>(prizeList.size());
  const int turns = Random().FromTo(minSpinCount, maxSpinCount) + 1;
  // Takes the pullback off again, so the net motion is whole turns plus the steps between the two
  // wedges. With 8 wedges, from 0 to 3 in 4 turns: 45 * 3 - 1440 - 15 = -1320, or -1305 with the
  // pullback. The extra turn above keeps the steps from cutting the run below minSpinCount turns.
  const float way = step * static_cast<float>(prizeIndex - wheelOffset) -
                    360.f * static_cast<float>(turns) - pullbackDegree;
  SceneObject* const frame = spinContainer->parent();
  Sequence(this)
      .Append(Tween::RotateBy(spinContainer, pullbackDegree, 0.85f))
      .Join(Tween::Scale(frame, 0.96f, 0.35f))
      .Append(Tween::RotateBy(spinContainer, way, spinDuration).SetEase(Ease::kOutCirc))
      .Join(Tween::Scale(frame, 1, 0.2f).SetEase(Ease::kOutCirc))
      .OnStep(this, &BonusGameWheelPopup::FlickPointer)
      .OnComplete(this, &BonusGameWheelPopup::OnSpinComplete);
  wheelOffset = prizeIndex;
}

void BonusGameWheelPopup::FlickPointer() {
  const float step = 360.f / static_cast<float>(wedges.size());
  const int passed = static_cast<int>(std::lround(spinContainer->rotation() / step));
  // The count is stored before the tween is asked about, so wedges that pass while the pointer
  // still shakes are dropped, not made up later.
  if (std::exchange(wedgesPassed_, passed) == passed || Tween::IsTweening(pointer)) return;
  Tween::PunchRotation(pointer, 18, 0.1f, 1);
  PlaySound("BonusWheelTick");
}

void BonusGameWheelPopup::OnSpinComplete() {
  wedges[prizeIndex]->Flash({1, 1, 1, 1}, 0.5f, 0, 0);
  PlaySound("BonusGameWon");
  AnnouncePrize(prizeList[prizeIndex].prizeAmount, prizeList[prizeIndex].prizeType == Coin);
  Offer(*buttonCollect, true);
  Offer(*buttonSpin, false);
}

void BonusGameWheelPopup::Collect() {
  if (!buttonCollect->interactable()) return;
  buttonCollect->SetInteractable(false);
  wedges[prizeIndex]->StopFlash();
  const Action close(this, &BonusGameWheelPopup::CloseProperly);
  const auto [type, amount] = prizeList[prizeIndex];
  if (type == Coin)
    ShowCoins(amount, close);
  else
    ShowGoldenCurrency(*goldenCurrencyAnimControl, amount, close);
}

void BonusGameWheelPopup::CloseProperly() {
  KVQWindow::CloseWindow(object());
}
