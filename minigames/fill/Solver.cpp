// How the driver's `solve` plays Word Fill: a move is a word.

#include "engine/play/Driver.h"
#include "minigames/fill/WordFillFTUXManager.h"
#include "minigames/fill/WordFillManager.h"
#include "minigames/fill/WordFillUIController.h"
#include "minigames/frame/Hands.h"

namespace KVQ::Minigames::WordFill {

// The word that the hand shows, or else the first answer that is still open.
static std::vector<Vec2> NextWord(const WordFillUIController& screen) {
  const WordFillFTUXManager& tutorial = *WordFillFTUXManager::Instance();
  std::vector<Vec2> places;
  if (tutorial.RequiredFtuxAnswer())
    for (const SceneObject* cell : tutorial.HandCells()) places.push_back(cell->worldPosition());
  for (size_t i = 0; places.empty() && i < screen.currentLevel.answers.size(); ++i)
    for (const int index : screen.currentLevel.Trace(i))
      if (const WFLetter* const cell = screen.allLetters[index]; !cell->IsUsed)
        places.push_back(cell->object()->worldPosition());
  return places;
}

DriverAnswer WordFillManager::Solve(Hands& hands, int moves) {
  const WordFillUIController& screen = Screen();
  for (; moves > 0 && !decided(); --moves) {
    if (!hands.Await([this] { return TakesMoves(); }))
      return DriverAnswer::Error("no word can be traced now");
    hands.Wait(0.4);  // for the cells to settle
    const size_t before = screen.usedPaths.size();
    hands.Touch(NextWord(screen));
    if (screen.usedPaths.size() <= before) return DriverAnswer::Error("the word was not taken");
  }
  return DriverAnswer::Ok();
}

}  // namespace KVQ::Minigames::WordFill
