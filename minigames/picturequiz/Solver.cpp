// How the driver's `solve` plays the picture quiz: a move is a letter.

#include "engine/play/Driver.h"
#include "minigames/frame/Hands.h"
#include "minigames/picturequiz/ImageQuizDisplayWord.h"
#include "minigames/picturequiz/ImageQuizLetterButtons.h"
#include "minigames/picturequiz/ImageQuizMinigameManager.h"
#include "minigames/picturequiz/ImageQuizUIController.h"

namespace KVQ::Minigames::ImageQuiz {

DriverAnswer ImageQuizMinigameManager::Solve(Hands& hands, int moves) {
  const ImageQuizUIController& screen = *ImageQuizUIController::Instance();
  for (int step = 0; step < 20 && !screen.IsGameInputAllowed; ++step) {
    hands.Idle();  // a picture may be on its way
    hands.Wait(0.1);
  }
  if (!TakesMoves() || !screen.IsGameInputAllowed)
    return DriverAnswer::Error("no word can be spelled now");
  const ImageQuizDisplayWord& answer = *screen.wordInputDisplay;
  const std::string word = GetCurrentQuizLevel().word;
  hands.Wait(0.5);
  for (int i = 0; i < std::ssize(word); ++i) {
    if (!answer.IsLetterOccupied(i) || answer.IsLetterGiven(i)) continue;
    if (answer.GetCurrentInput() == word.substr(0, answer.CaretPosition())) break;
    hands.Tap(Concat("Place", i));
    hands.Wait(0.3);
    break;
  }
  for (; moves > 0 && answer.TakesLetters(); --moves) {
    const auto* const key = screen.letterButtonGrid->GetButton(word[answer.CaretPosition()], true);
    if (!key || !hands.Tap(key->name())) return DriverAnswer::Error("the letter was not taken");
  }
  // The last letter comes to rest before the word is judged.
  if (!answer.TakesLetters()) hands.Await([this] { return decided(); });
  return DriverAnswer::Ok();
}

}  // namespace KVQ::Minigames::ImageQuiz
