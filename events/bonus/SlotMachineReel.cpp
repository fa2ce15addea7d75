/*
 * Moves a ring of symbols downwards and stops it with the target in the middle. OnEnabled works
 * out the ends of the strip and lays the symbols out round firstIndex. SpinToIndex starts one
 * routine for each symbol; they run side by side and meet again in moving_, which counts down to
 * the single call of stopped.
 */
#include "events/bonus/SlotMachineReel.h"

#include "engine/scene/Type.h"
#include "engine/scene/tweens/Tween.h"

#include <algorithm>

DESCRIBE(SlotMachineReel, Component) {
  REQUIRED(reelObjects);
  FIELDS(objectHeight, spinSpeed, firstIndex);
}

static void Lift(SceneObject* symbol, float height) {
  symbol->SetPosition({symbol->position().x, height});
}

// It knows its start beforehand, so that legs of a sequence can begin with a jump.
static Tween Slide(SceneObject* symbol, float from, float to, float seconds, Ease ease) {
  return Tween::Number(symbol, from, to, seconds, [symbol](float height) { Lift(symbol, height); })
      .SetEase(ease);
}

void SlotMachineReel::OnEnabled() {
  if (objectHeight <= 0) objectHeight = reelObjects.front()->height();
  const float height = objectHeight * static_cast<float>(reelObjects.size());
  topEndHeight = height / 2;
  bottomEndHeight = -height / 2;
  fullReelDuration = height / spinSpeed;
  for (int symbol = 0; symbol < std::ssize(reelObjects); ++symbol)
    Lift(reelObjects[symbol], GetTargetHeight(symbol, firstIndex));
}

float SlotMachineReel::GetTargetHeight(int symbol, int target) const {
  const int count = static_cast<int>(reelObjects.size());
  // Takes the shorter way round: of 9 symbols, symbol 8 for target 0 is at -8, which becomes 1,
  // one place above the middle.
  int above = target - symbol;
  if (above > count / 2)
    above -= count;
  else if (above < -(count / 2))
    above += count;
  return static_cast<float>(above) * objectHeight;
}

float SlotMachineReel::GetTravelDuration(const SceneObject* symbol, float height) const {
  return (symbol->position().y - height) / spinSpeed;
}

void SlotMachineReel::SpinToIndex(int target, int extraRounds, Action stopped) {
  stopped_ = std::move(stopped);
  moving_ = reelObjects.size();
  for (int symbol = 0; symbol < std::ssize(reelObjects); ++symbol)
    StartRoutine(
        TweenObjectToHeight(reelObjects[symbol], GetTargetHeight(symbol, target), extraRounds));
}

Routine SlotMachineReel::TweenObjectToHeight(SceneObject* symbol, float height, int extraRounds) {
  const float rest = symbol->position().y, half = objectHeight / 2;
  // Even without rounds, a symbol that ends below its start covers more than the full strip, and
  // the others at most that; one round less keeps the distances equal. extraRounds must therefore
  // be at least 1.
  if (height < rest) --extraRounds;
  co_await Slide(symbol, rest, rest + half, 0.4f, Ease::kInQuint);

  // One sequence, and no wait for a frame between its legs: the symbols keep their distances.
  Sequence run(this);
  // The travel time reads the symbol's present position, so this has to follow the rise above.
  run.Append(Slide(symbol, rest + half, bottomEndHeight, GetTravelDuration(symbol, bottomEndHeight),
                   Ease::kLinear));
  for (int round = 0; round < extraRounds; ++round)
    run.Append(Slide(symbol, topEndHeight, bottomEndHeight, fullReelDuration, Ease::kLinear));
  // It comes in a little slower than it ran, and so begins to settle a little higher.
  const float approach = std::max(topEndHeight - (height + half), 0.f);
  // With symbols 100 high, the top end at 450 and a target height of 0, approach is 400 and brake
  // about 66 instead of 50. For a topmost symbol approach is 0, and it settles straight from the
  // top end.
  const float brake = topEndHeight - approach * approach / (approach + objectHeight / 6);
  run.Append(Slide(symbol, topEndHeight, brake, approach / spinSpeed, Ease::kLinear));
  run.Append(Slide(symbol, brake, height, 6 * (brake - height) / spinSpeed, Ease::kOutBack));
  co_await run;
  // The symbols need not end together, so the last one reports. stopped_ is emptied before it is
  // called, so the callback may start another spin.
  if (--moving_ == 0) std::exchange(stopped_, {})();
}
