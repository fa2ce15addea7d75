// How the driver's `solve` plays Word Ladder: a move is a rung, by the shortest way.

#include "engine/play/Driver.h"
#include "minigames/frame/hud/MinigamePause.h"
#include "minigames/ladder/WordLadderController.h"
#include "minigames/ladder/WordLadderUIController.h"

#include <algorithm>

namespace KVQ::Minigames::Ladder {

static void Tap(Driver& driver, const WordLadderLetter* letter) {
  driver.Touch({letter->object()->worldPosition()});
  driver.Wait(0.1);
}

static DriverAnswer Solve(Driver& driver, int moves) {
  WordLadderController& game = *WordLadderController::Instance();
  const WordLadderUIController& screen = *WordLadderUIController::Instance();
  for (int step = 0; step < 20 && !game.takesTaps() && !IsHeld(); ++step) driver.Wait(0.1);
  if (!game.takesTaps()) return DriverAnswer::Error("no letter can be changed");
  driver.Wait(0.3);  // a new word bounces

  std::string word = game.currentLevel.chosenWord;
  WordSet words = game.validWords[int(word.size())];
  for (const std::string& used : game.currentLevel.ladder) words.erase(used);
  const auto ladder = ShortestLadder(words, word, game.currentLevel.requiredWord);
  if (ladder.empty()) return DriverAnswer::Error("no way leads on from " + word);
  for (const std::string& next : ladder) {
    if (moves-- <= 0) break;
    const size_t index = std::ranges::mismatch(word, next).in1 - word.begin();
    Tap(driver, screen.chosenLetters[index]);
    Tap(driver, screen.keyboardLetters[next[index] - MIN_LETTER_UNICODE]);
    word = next;
  }
  return DriverAnswer::Ok();
}

static const DriverSolver solver({.name = "WordLadder",
                                  .present =
                                      [] { return WordLadderController::Instance() != nullptr; },
                                  .solve = Solve});

}  // namespace KVQ::Minigames::Ladder
