/*
 * Puts the player's balance of lives and the time to the next one into two labels. Each update
 * refreshes the lives before reading them, so both labels show the same state.
 */
#include "games/blocks/player/LivesDisplayUI.h"

#include "common/GenericStringExtentions.h"
#include "common/Localization.h"
#include "engine/scene/Type.h"
#include "engine/ui/graphics/Label.h"
#include "games/blocks/player/SlabwisePlayer.h"

namespace Tessarock {

DESCRIBE(LivesDisplayUI, FrameSkipper) {
  REQUIRED(livesCounter, livesCooldownTimer);
}

std::string LivesDisplayUI::CooldownText() {
  const SlabwisePlayer& player = *SlabwisePlayer::Instance();
  return player.IsLivesMaxed() ? Localization::Localize("max_upper", "MAX")
                               : GenericStringExtentions::ToString(player.NextLifeTimeLeft(), true);
}

void LivesDisplayUI::SetupUpdateLogic() {
  // The direct call below fills the labels at the start instead of leaving them until the first
  // periodic update.
  framesToSkip = 10;
  UpdateLogic();
}

void LivesDisplayUI::UpdateLogic() {
  SlabwisePlayer& player = *SlabwisePlayer::Instance();
  player.RefreshPlayerLives();
  livesCounter->SetText(ToText(player.livesBalance));
  livesCooldownTimer->SetText(CooldownText());
}

}  // namespace Tessarock
