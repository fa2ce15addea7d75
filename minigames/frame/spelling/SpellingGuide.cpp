/*
 * Finds the next right key, disables the others, and has the screen show its hand on that key
 * after kWaitSeconds.
 */
#include "minigames/frame/spelling/SpellingGuide.h"

#include "minigames/frame/spelling/SpellingScreen.h"

namespace KVQ::Minigames {

bool SpellingGuide::LeadToNextLetter(SpellingScreen& screen) {
  // Otherwise a hand still waiting for the previous key could appear.
  Stop();
  currentLetter = screen.GetNextLetterInFTUX(screen.rules().answerProgress);
  if (!currentLetter) return false;
  screen.DisableOtherLetterTiles(currentLetter);
  ShowHand(screen);
  return true;
}

void SpellingGuide::ShowHand(SpellingScreen& screen) {
  screen.HideFTUXHand();
  SpellingTile* const key = currentLetter;
  // The key is captured as it is now, since currentLetter moves on with the next letter.
  waiting_ = Tween::Delay(key, kWaitSeconds, [&screen, key] { screen.ShowFTUXHand(key); });
}

}  // namespace KVQ::Minigames
