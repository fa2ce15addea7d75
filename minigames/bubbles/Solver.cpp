// How the driver's `solve` plays Word Bubbles: a move is a word.

#include "engine/play/Driver.h"
#include "minigames/bubbles/WordBubblesController.h"
#include "minigames/bubbles/WordBubblesUIController.h"
#include "minigames/frame/Hands.h"

namespace KVQ::Minigames::Bubbles {

static std::vector<std::string> FragmentsOnField(const WordBubblesUIController& screen) {
  std::vector<std::string> fragments;
  for (const WordBubblesBubble* const bubble : screen.BubbleElements)
    if (bubble->object()->active()) fragments.push_back(bubble->Text);
  return fragments;
}

static void TapFragment(Hands& hands, const WordBubblesUIController& screen,
                        const std::string& text) {
  for (const WordBubblesBubble* const bubble : screen.BubbleElements)
    if (bubble->object()->active() && bubble->Text == text)
      return hands.Touch({bubble->object()->worldPosition()});
}

// In the tutorial the hand's word. Else the first that is open: of two words that begin alike that
// is the shorter one, which the row would take anyway.
static std::vector<std::string> NextFragments(const WordBubblesController& game,
                                              const WordBubblesUIController& screen) {
  const WordBubblesLevel& level = game.CurrentLevel;
  if (game.toturalLevel) {
    const int pointed = game.FirstLevelCurrentIndex;
    return {level.Elements.begin() + pointed, level.Elements.begin() + pointed / 2 * 2 + 2};
  }
  const auto spellings = Spellings(*level.RequiredWords.begin(), FragmentsOnField(screen));
  return spellings.empty() ? std::vector<std::string>() : spellings.front();
}

DriverAnswer WordBubblesController::Solve(Hands& hands, int moves) {
  const WordBubblesUIController& screen = *WordBubblesUIController::Instance();
  const std::set<std::string>& open = CurrentLevel.RequiredWords;
  for (size_t i = screen.chosenBubbleQueue.size(); i > 0; --i)
    hands.Touch({screen.chosenBubbleElements[i - 1]->object()->worldPosition()});
  for (; moves > 0 && !open.empty(); --moves) {
    const size_t before = open.size();
    for (const std::string& fragment : NextFragments(*this, screen))
      TapFragment(hands, screen, fragment);
    if (open.size() == before) return DriverAnswer::Error("the word was not taken");
  }
  return DriverAnswer::Ok();
}

}  // namespace KVQ::Minigames::Bubbles
