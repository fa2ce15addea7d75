/*
 * Shows currency amounts and animates them. Set, CountUp and Tween end in the private Show, which
 * remembers the value and hands it to CounterText with its full wording. Whatever starts anew
 * calls HaltImmediate first, so that one count at most writes to the label.
 */
#include "common/meters/TweenCoinsText.h"

#include "app/App.h"
#include "app/econ/GameEcon.h"
#include "common/AmountText.h"
#include "common/meters/CounterText.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/graphics/Label.h"

DESCRIBE(TweenCoinsText, Component) {
  REQUIRED(coinText);
  FIELDS(disableAfterTween);
}

static constexpr std::string_view kLeave = "leave";

void TweenCoinsText::OnStart() {
  if (GameEcon::CountsInCents()) usingDecimal_ = true;
}

std::string TweenCoinsText::GetFormattedText(const Decimal& value) const {
  const GameEcon& econ = *App::getGameEcon();
  return AmountText(value, usingDecimal_ ? econ.numberFormatDecimal : econ.numberFormatInt);
}

void TweenCoinsText::Show(const Decimal& value) {
  currentTextValue_ = value;
  if (coinText) CounterText::Show(*coinText, value, GetFormattedText(value));
}

void TweenCoinsText::Set(const Decimal& instantValue) {
  HaltImmediate();
  // From here on amounts are written and rounded as whole numbers.
  usingDecimal_ = false;
  Show(instantValue);
}

void TweenCoinsText::CountUp(const Decimal& endValue, float seconds) {
  Tween(currentTextValue_, endValue, seconds);
}

void TweenCoinsText::Tween(const Decimal& startValue, const Decimal& endValue, float seconds) {
  // Compares with the amount shown, not with startValue: if the end is already on the label,
  // nothing starts.
  if (endValue == currentTextValue_) return;
  HaltImmediate();
  const auto step = [this, startValue, endValue](float part) {
    // A quarter of the way from 0 to 1001 is 250.25, which shows as 250, or unchanged with two
    // decimals.
    Show((startValue + (endValue - startValue) * Decimal(part)).Round(usingDecimal_ ? 2 : 0));
  };
  const auto finish = [this, endValue] {
    Show(endValue);
    if (disableAfterTween && coinText)
      After(0.5f, kLeave, [this] { coinText->object()->SetActive(false); });
  };
  ::Tween::Number(this, 0, 1, seconds, {this, step})
      .SetEase(Ease::kLinear)
      .OnComplete(this, finish);
}

void TweenCoinsText::HaltImmediate() {
  ::Tween::KillAll(this);
  // Otherwise a label that was just given a new amount could still be hidden by the count before.
  CancelTimer(kLeave);
}

bool TweenCoinsText::IsTweening() const {
  return ::Tween::IsTweening(this) || HasTimer(kLeave);
}
