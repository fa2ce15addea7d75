/*
 * Shows the acorns of the level in play on a counter and names the notices that its flying
 * particles answer to. The counter's number comes from the player's level balance and, once the
 * level is won, from what GVQManagerGameplay kept of it.
 */
#include "games/forest/level/AcornCounter.h"

#include "app/NotificationCenter.h"
#include "app/behavior/MetaGameBehavior.h"
#include "games/forest/level/GVQManagerGameplay.h"
#include "games/forest/model/GVQPlayer.h"
#include "games/forest/screen/ForestPopups.h"

namespace Groveline {

DESCRIBE(GVQGameAcornStatView, GoldenApplesStatView) {
  FUNCTIONS(OnAcornLevelBalanceUpdated);
}
DESCRIBE(GVQAcornGameBalanceParticle, CurrencyParticles) {}
DESCRIBE(GVQAcornMultiplierTrailParticle, CurrencyParticles) {}

void GVQGameAcornStatView::OnAcornLevelBalanceUpdated(Notification& notice) {
  // The flag is turned round for UpdateBalance. A notice without "animate" counts as true and so
  // passes false.
  UpdateBalance(!notice.data["animate"].Bool(true));
}

void GVQGameAcornStatView::OnTouchAreaClicked() {
  MetaGame().ShowPanelryMonolith<GVQAcornInfoPopup>();
}

std::string_view GVQGameAcornStatView::GetBalanceUpdateNotificationName() const {
  return GVQManagerGameplay::ACORN_LEVEL_BALANCE_UPDATED;
}

Decimal GVQGameAcornStatView::GetCountUpBalance() const {
  // A positive artificial target overrides the real balance.
  if (artificalTargetBalance > 0) return artificalTargetBalance;
  // A daily level is won while its last acorns still fly here.
  const auto* const level = GVQManagerGameplay::Instance();
  // On completion the amount moves from the first term to the second: 12 + 0 becomes 0 + 12, and
  // the counter does not drop. Without a manager the second term is 0.
  return GVQPlayer::Instance()->starsLevelBalance() + (level ? level->lastCompletedAcornsBase : 0);
}

GVQAcornGameBalanceParticle::GVQAcornGameBalanceParticle()
    : CurrencyParticles(GVQManagerGameplay::ACORN_LEVEL_BALANCE_UPDATED) {}

GVQAcornMultiplierTrailParticle::GVQAcornMultiplierTrailParticle()
    : CurrencyParticles(GVQManagerGameplay::ACORN_MULTIPLIER_TRAIL_PARTICLE_COMPLETED) {}

}  // namespace Groveline
