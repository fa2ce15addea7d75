#include "events/bonus/BonusGameWheelPopup.h"

#include "app/App.h"
#include "app/econ/GameEcon.h"
#include "app/support/CompanyDevices.h"
#include "economy/counters/CurrencyCollectAnimationInstantiator.h"
#include "economy/golden/GoldenCurrencyIcon.h"
#include "engine/scene/World.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "events/bonus/BonusGameWheelWedge.h"
#include "events/frame/kit/EventSound.h"
#include "net/tracking/Events.h"
#include "ui/windows/KVQWindow.h"

#include <algorithm>
#include <cmath>

using This = BonusGameWheelPopup;
using enum This::AwardType;

static const auto described =
    Describe<This, BonusGamePopup>("BonusGameWheelPopup")
        .Field("descriptionLabel", &This::descriptionLabel)
        .Required("buttonSpin", &This::buttonSpin)
        .Required("buttonCollect", &This::buttonCollect)
        .Required("buttonClose", &This::buttonClose)
        .Required("spinContainer", &This::spinContainer)
        .Required("pointer", &This::pointer)
        .Required("wedges", &This::wedges)
        .Required("goldenCurrencyAnimControl", &This::goldenCurrencyAnimControl)
        .Field("spriteIconGoldenCurrency", &This::spriteIconGoldenCurrency)
        .Required("spriteIconCoin", &This::spriteIconCoin)
        .Field("minSpinCount", &This::minSpinCount)
        .Field("maxSpinCount", &This::maxSpinCount)
        .Field("spinDuration", &This::spinDuration)
        .Field("pullbackDegree", &This::pullbackDegree);

static This::AwardType qaHackFlagAwardType = None;
static const ResetWith reset([] { qaHackFlagAwardType = None; });

This::AwardType This::QAHACK_ForceAwardType() {
  return CompanyDevices::CompanyDevice() ? qaHackFlagAwardType : None;
}

void This::SetQAHACK_ForceAwardType(AwardType type) {
  if (CompanyDevices::CompanyDevice()) qaHackFlagAwardType = type;
}

static void Offer(Button& button, bool offered) {
  button.object()->SetActive(offered);
  button.SetInteractable(offered);
}

This::BonusGameWheelPopup() : BonusGamePopup(Events::WG_BONUSGAME_WHEEL) {}

const SpriteRef& This::GetAwardIcon(AwardType type) const {
  return type == Coin ? spriteIconCoin : spriteIconGoldenCurrency;
}

void This::Init() {
  constexpr float kFromWedgeToWedge = 0.4f;
  const GameEcon& econ = *App::getGameEcon();
  const std::vector<int> coins = ShuffleAwardArray(econ.bonusGameWheelAwardCoins),
                         golden = ShuffleAwardArray(econ.bonusGameWheelAwardGoldenCurrency);
  if (!spriteIconGoldenCurrency) spriteIconGoldenCurrency = GoldenCurrencyIcon::OfThisGame();
  prizeList.clear();
  for (size_t i = 0; i < wedges.size(); ++i) {
    const AwardType type = i % 2 == 0 ? Coin : GoldenCurrency;
    const std::vector<int>& amounts = type == Coin ? coins : golden;
    const int amount = std::max(amounts[i / 2 % amounts.size()], 0);  // a short list begins again
    prizeList.push_back({type, amount});
    wedges[i]->Init(ToText(amount), GetAwardIcon(type));
    wedges[i]->Flash({1, 1, 1, 0.3f}, 0.45f, static_cast<float>(i) * kFromWedgeToWedge,
                     static_cast<float>(wedges.size() - 1 - i) * kFromWedgeToWedge);
  }
  buttonSpin->clicked.AddOnce(this, &This::Spin);
  buttonCollect->clicked.AddOnce(this, &This::Collect);
  buttonClose->clicked.AddOnce(this, &This::CloseProperly);
  Offer(*buttonSpin, true);
  Offer(*buttonCollect, false);
  Offer(*buttonClose, false);
}

void This::Spin() {
  if (!buttonSpin->interactable()) return;
  buttonSpin->SetInteractable(false);
  for (BonusGameWheelWedge* const wedge : wedges) wedge->StopFlash();

  const int prizes = static_cast<int>(prizeList.size());
  prizeIndex = Random().Below(prizes);
  if (const AwardType forced = QAHACK_ForceAwardType();
      forced != None && prizeList[prizeIndex].prizeType != forced)
    prizeIndex = (prizeIndex + 1) % prizes;

  const auto [type, amount] = prizeList[prizeIndex];
  if (type == Coin)
    PayCoins(amount);
  else
    PayGoldenCurrency(amount);
  Turn();
}

void This::Turn() {
  const float step = 360.f / static_cast<float>(prizeList.size());
  const int turns = Random().FromTo(minSpinCount, maxSpinCount) + 1;
  const float way = step * static_cast<float>(prizeIndex - wheelOffset) -
                    360.f * static_cast<float>(turns) - pullbackDegree;
  SceneObject* const frame = spinContainer->parent();
  Sequence(this)
      .Append(Tween::RotateBy(spinContainer, pullbackDegree, 0.85f))
      .Join(Tween::Scale(frame, 0.96f, 0.35f))
      .Append(Tween::RotateBy(spinContainer, way, spinDuration).SetEase(Ease::kOutCirc))
      .Join(Tween::Scale(frame, 1, 0.2f).SetEase(Ease::kOutCirc))
      .OnStep(this, &This::FlickPointer)
      .OnComplete(this, &This::OnSpinComplete);
  wheelOffset = prizeIndex;
}

void This::FlickPointer() {
  const float step = 360.f / static_cast<float>(wedges.size());
  const int passed = static_cast<int>(std::lround(spinContainer->rotation() / step));
  if (std::exchange(wedgesPassed_, passed) == passed || Tween::IsTweening(pointer)) return;
  Tween::PunchRotation(pointer, 18, 0.1f, 1);
  PlayEventSound("BonusWheelTick");
}

void This::OnSpinComplete() {
  wedges[prizeIndex]->Flash({1, 1, 1, 1}, 0.5f, 0, 0);
  PlayEventSound("BonusGameWon");
  AnnouncePrize(prizeList[prizeIndex].prizeAmount, prizeList[prizeIndex].prizeType == Coin);
  Offer(*buttonCollect, true);
  Offer(*buttonSpin, false);
}

void This::Collect() {
  if (!buttonCollect->interactable()) return;
  buttonCollect->SetInteractable(false);
  wedges[prizeIndex]->StopFlash();
  const Action close(this, &This::CloseProperly);
  const auto [type, amount] = prizeList[prizeIndex];
  if (type == Coin)
    ShowCoins(amount, close);
  else
    ShowGoldenCurrency(*goldenCurrencyAnimControl, amount, close);
}

void This::CloseProperly() {
  KVQWindow::CloseWindow(object());
}
