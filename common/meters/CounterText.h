#pragma once
// The text of a counter such as "ui/counter". All that stand side by side on the screen have one
// size, the largest at which each has room, and an amount that is too long for the smallest is
// shortened: 1.23M.

#include "engine/data/Decimal.h"
#include "engine/scene/Component.h"

#include <string>

class CounterText : public Component {
 public:
  // `inFull`: as the game writes the amount. A label without this component always shows that.
  static void Show(Label& label, const Decimal& amount, const std::string& inFull);

  void OnEnabled() override;
  void OnStart() override { Write(); }
  void OnResized() override { Write(); }
  void OnDisabled() override;
  void OnLateUpdate() override;

 private:
  void Write();
  float SizeFor(const std::string& text);
  bool IsBeside(const CounterText& other) const;

  Decimal amount_;
  std::string inFull_;  // empty: others write the text
  std::string measured_;
  float width_ = 0;  // of that, in parts of its size
};
