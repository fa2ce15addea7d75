// How the driver's `solve` plays Word Ladder: a move is a rung, by the shortest way.

#include "engine/play/Driver.h"
#include "minigames/frame/Hands.h"
#include "minigames/ladder/WordLadderController.h"
#include "minigames/ladder/WordLadderUIController.h"

#include <algorithm>

namespace KVQ::Minigames::Ladder {

static void Tap(Hands& hands, const WordLadderLetter* letter) {
  hands.Touch({letter->object()->worldPosition()});
  hands.Wait(0.1);
}

DriverAnswer WordLadderController::Solve(Hands& hands, int moves) {
  hands.Wait(0.3);  // a new word bounces
  std::string word = currentLevel.chosenWord;
  WordSet words = validWords[int(word.size())];
  // SubmitWord refuses words on the ladder, so the way must avoid them. A shortest way does not
  // repeat a word, so the rungs added while playing cannot block it.
  for (const std::string& used : currentLevel.ladder) words.erase(used);
  const auto steps = ShortestLadder(words, word, currentLevel.requiredWord);
  if (steps.empty()) return DriverAnswer::Error("no way leads on from " + word);
  const WordLadderUIController& screen = *WordLadderUIController::Instance();
  for (const std::string& next : steps) {
    if (moves-- <= 0) break;
    // Neighbours differ in one place: CAT and COT at index 1, so tile 1 is tapped and then key 79
    // - 65 = 14, the O.
    const size_t index = std::ranges::mismatch(word, next).in1 - word.begin();
    Tap(hands, screen.chosenLetters[index]);
    Tap(hands, screen.keyboardLetters[next[index] - MIN_LETTER_UNICODE]);
    word = next;
  }
  return DriverAnswer::Ok();
}

}  // namespace KVQ::Minigames::Ladder
