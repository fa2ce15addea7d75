// The driver's `solve` for a phrase. It taps as a player would; only the answer is known to it.

#include "engine/play/Driver.h"
#include "games/phrases/level/SWQEcon.h"
#include "games/phrases/play/SWQGameplayController.h"

#include <algorithm>

using enum SWQLetterSlotState;

static DriverAnswer Press(Driver& driver, const std::string& name) {
  const DriverAnswer answer = driver.Run("tap " + name);
  driver.Wait(0.05);
  return answer;
}

// The key for the first blank slot.
static char32_t NextKey(const SWQGameplayState& game) {
  return game.phraseSlotCorrectValueNormalized()[game.First(Blank)];
}

static DriverAnswer PressNextKey(Driver& driver, const SWQGameplayState& game) {
  return Press(driver, "Key" + Phrases::Text(NextKey(game)));
}

static bool CanBuyNext(const SWQGameplayState& game) {
  return game.First(Blank) >= 0 && game.tokensRemaining >= SWQEcon::Get().CostOf(NextKey(game));
}

// With two thirds of the letters before him, anybody knows the phrase and saves his tokens.
static bool IsPlain(const SWQGameplayState& game) {
  const auto blanks = std::ranges::count(game.phraseSlotState, Blank);
  return 3 * blanks <= std::ssize(game.phraseSlotState);
}

// Buys so many letters of the phrase, or as many as the tokens allow.
static DriverAnswer Buy(Driver& driver, const SWQGameplayController& level, int letters) {
  const SWQGameplayState& game = level.currentGame;
  for (; letters > 0 && CanBuyNext(game); --letters) {
    const size_t bought = game.lettersPurchased.size();
    if (const DriverAnswer answer = PressNextKey(driver, game); !answer.ok) return answer;
    if (game.lettersPurchased.size() == bought) return DriverAnswer::Error("the key was not taken");
  }
  return DriverAnswer::Ok();
}

static bool Mistyped(const SWQGameplayState& game) {
  for (size_t slot = 0; slot < game.phraseSlotState.size(); ++slot)
    if (game.phraseSlotState[slot] == Unconfirmed &&
        game.phraseSlotDisplayValue[slot] != game.phraseSlotCorrectValueNormalized()[slot])
      return true;
  return false;
}

static DriverAnswer TypeAndSubmit(Driver& driver, const SWQGameplayController& level) {
  const SWQGameplayState& game = level.currentGame;
  if (const DriverAnswer answer = Press(driver, "Solve"); !answer.ok) return answer;
  driver.Wait(0.5);
  // Every slot may have to be emptied first.
  for (size_t keys = 2 * game.phraseSlotState.size() + 1; keys > 0; --keys) {
    if (game.IsCurrentDisplayCorrectAnswer()) return Press(driver, "Solve");
    const DriverAnswer answer =
        Mistyped(game) ? Press(driver, "Backspace") : PressNextKey(driver, game);
    if (!answer.ok) return answer;
  }
  return DriverAnswer::Error("the keys were not taken");
}

static DriverAnswer Solve(Driver& driver, int moves) {
  const Ref<SWQGameplayController> level = SWQGameplayController::Instance();
  if (!level->IsOpen()) return DriverAnswer::Error("no phrase is left to guess");
  if (level->IsSolveModeOn())
    if (const DriverAnswer answer = Press(driver, "ExitSolve"); !answer.ok) return answer;
  if (moves != DriverSolver::kAll) {
    const bool wondering = level->IsKeyboardTutorial() || !IsPlain(level->currentGame);
    return wondering && CanBuyNext(level->currentGame) ? Buy(driver, *level, moves)
                                                       : TypeAndSubmit(driver, *level);
  }

  // The first tutorial has no solve button, and the second shows it after one right letter.
  const int letters = level->IsKeyboardTutorial() ? moves : level->IsTokenFeatureTutorial() ? 1 : 0;
  const DriverAnswer bought = Buy(driver, *level, letters);
  return bought.ok && level->IsOpen() ? TypeAndSubmit(driver, *level) : bought;
}

static const DriverSolver solver({.name = "phrase",
                                  .present =
                                      [] { return SWQGameplayController::Instance() != nullptr; },
                                  .solve = Solve,
                                  .help = [](Driver& driver) { return driver.Run("tap Hint"); }});
