#include "games/blocks/player/LivesDisplayUI.h"

#include "common/GenericStringExtentions.h"
#include "common/Localization.h"
#include "engine/scene/Type.h"
#include "engine/ui/graphics/Label.h"
#include "games/blocks/player/SlabwisePlayer.h"

namespace Tessarock {

using This = LivesDisplayUI;

static const auto described = Describe<This, FrameSkipper>("LivesDisplayUI")
                                  .Required("livesCounter", &This::livesCounter)
                                  .Required("livesCooldownTimer", &This::livesCooldownTimer);

std::string This::CooldownText() {
  const SlabwisePlayer& player = *SlabwisePlayer::Instance();
  return player.IsLivesMaxed() ? Localization::Localize("max_upper", "MAX")
                               : GenericStringExtentions::ToString(player.NextLifeTimeLeft(), true);
}

void This::SetupUpdateLogic() {
  framesToSkip = 10;
  UpdateLogic();
}

void This::UpdateLogic() {
  SlabwisePlayer& player = *SlabwisePlayer::Instance();
  player.RefreshPlayerLives();
  livesCounter->SetText(ToText(player.livesBalance));
  livesCooldownTimer->SetText(CooldownText());
}

}  // namespace Tessarock
