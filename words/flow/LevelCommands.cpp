// Commands of the driver for a word level. They swipe as a player would, with a finger on the real
// wheel; only the answers are known to them.

#include "engine/data/Text.h"
#include "engine/play/Driver.h"
#include "engine/play/Sight.h"
#include "engine/scene/SceneObject.h"
#include "words/board/WordRegion.h"
#include "words/input/LetterTile.h"
#include "words/input/Pan.h"
#include "words/levels/Lists.h"

// The slots of the word's letters, each used once; too few when the wheel cannot spell it.
static std::vector<int> SlotsOf(const std::string& word, const Pan& wheel) {
  std::vector<int> slots;
  for (const std::string& letter : Letters(word)) {
    for (int slot = 0; slot < wheel.numberOfLetters(); ++slot) {
      if (Holds(slots, slot) || ToUpper(wheel.GetLetter(slot)) != letter) continue;
      slots.push_back(slot);
      break;
    }
  }
  return slots;
}

static DriverAnswer Swipe(Driver& driver, const std::string& typed) {
  const Pan* const wheel = Pan::instance();
  if (!wheel || !wheel->centerPoint) return DriverAnswer::Error("there is no wheel");
  const std::string word = ToUpper(typed);
  const std::vector<int> slots = SlotsOf(word, *wheel);
  if (slots.empty() || slots.size() < LetterCount(word))
    return DriverAnswer::Error("the wheel cannot spell " + typed);
  // Else the finger would come down on a window's button.
  const std::string obstacle = Sight().Touch(wheel->TileAt(slots.front())->object()).obstacle;
  if (!obstacle.empty()) return DriverAnswer::Error(obstacle);
  // Through the middle, where no other letter lies on the way.
  std::vector<Vec2> places;
  for (const int slot : slots) {
    if (!places.empty()) places.push_back(wheel->centerPoint->worldPosition());
    places.push_back(wheel->LetterPosition(slot));
  }
  driver.Touch(places);
  return DriverAnswer::Ok();
}

// Swipes answers until `count` more are found, or all.
static DriverAnswer Solve(Driver& driver, int count) {
  for (int found = 0; found < count; ++found) {
    const WordRegion* const board = WordRegion::instance();
    const std::string word = board ? board->GetFirstIncompleteWord() : "";
    if (word.empty() && found == 0) return DriverAnswer::Error("no word is left to find");
    if (word.empty()) break;
    if (const DriverAnswer answer = Swipe(driver, word); !answer.ok) return answer;
    driver.Wait(0.3);
    if (WordRegion::instance() == board && board->GetFirstIncompleteWord() == word)
      return DriverAnswer::Error(word + " was not taken");
  }
  return DriverAnswer::Ok();
}

static const DriverCommand swipe("swipe", "WORD", "swipes the word on the wheel of letters", Swipe);
static const DriverSolver solver({.name = "word board",
                                  .present = [] { return WordRegion::instance() != nullptr; },
                                  .solve = Solve,
                                  .help = [](Driver& driver) { return driver.Run("tap Hint"); }});
