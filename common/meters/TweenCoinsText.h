#pragma once
// The label of every currency counter: it shows an amount as the game writes it, and counts from
// one to another. The count ends on the exact amount.

#include "engine/data/Decimal.h"
#include "engine/scene/Component.h"

#include <string>

class TweenCoinsText : public Component {
 public:
  Ref<Label> coinText;
  bool disableAfterTween = true;  // the label leaves half a second after a count

  const Decimal& CurrentTextValue() const { return currentTextValue_; }
  bool IsTweening() const;  // counting, or about to leave

  void Set(const Decimal& instantValue);
  void Tween(const Decimal& startValue, const Decimal& endValue, float seconds);
  void CountUp(const Decimal& endValue, float seconds);  // from what it shows
  void HaltImmediate();                                  // stays at what it shows
  std::string GetFormattedText(const Decimal& value) const;

  void OnStart() override;

 private:
  void Show(const Decimal& value);

  Decimal currentTextValue_;
  bool usingDecimal_ = false;
};
