/*
 * Writes the lives and the wait for the next one into two labels at each update. TimerText is
 * static so that the popup for lost lives can show the same text.
 */
#include "games/rescue/player/PWQLivesDisplayUI.h"

#include "common/GenericStringExtentions.h"
#include "common/Localization.h"
#include "engine/scene/Type.h"
#include "engine/ui/graphics/Label.h"
#include "games/rescue/player/PWQPlayer.h"

namespace Pawlexa {

DESCRIBE(PWQLivesDisplayUI, FixedIntervalUpdater) {
  REQUIRED(livesCounter, livesCooldownTimer);
}

std::string PWQLivesDisplayUI::TimerText() {
  const PWQPlayer& player = *PWQPlayer::Instance();
  if (player.IsLivesMaxed()) return Localization::Localize("max_upper", "MAX");
  return GenericStringExtentions::ToString(player.NextLifeTimeLeft());
}

void PWQLivesDisplayUI::UpdateLogic() {
  PWQPlayer& player = *PWQPlayer::Instance();
  // Comes first, so that the count and the timer below both include lives just returned.
  player.RefreshPlayerLives();
  livesCounter->SetText(ToText(player.livesBalance));
  livesCooldownTimer->SetText(TimerText());
}

}  // namespace Pawlexa
