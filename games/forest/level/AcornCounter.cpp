#include "games/forest/level/AcornCounter.h"

#include "app/NotificationCenter.h"
#include "app/behavior/MetaGameBehavior.h"
#include "games/forest/level/GVQManagerGameplay.h"
#include "games/forest/model/GVQPlayer.h"
#include "games/forest/screen/ForestPopups.h"

namespace Groveline {

using Counter = GVQGameAcornStatView;
static const auto counter =
    Describe<Counter, GoldenApplesStatView>("GVQGameAcornStatView")
        .Function("OnAcornLevelBalanceUpdated", &Counter::OnAcornLevelBalanceUpdated);
static const auto acorns =
    Describe<GVQAcornGameBalanceParticle, CurrencyParticles>("GVQAcornGameBalanceParticle");
static const auto trail =
    Describe<GVQAcornMultiplierTrailParticle, CurrencyParticles>("GVQAcornMultiplierTrailParticle");

void Counter::OnAcornLevelBalanceUpdated(Notification& notice) {
  UpdateBalance(!notice.data["animate"].Bool(true));
}

void Counter::OnTouchAreaClicked() {
  MetaGame().ShowPanelryMonolith<GVQAcornInfoPopup>(false);
}

std::string_view Counter::GetBalanceUpdateNotificationName() const {
  return GVQManagerGameplay::ACORN_LEVEL_BALANCE_UPDATED;
}

Decimal Counter::GetCountUpBalance() const {
  if (artificalTargetBalance > 0) return artificalTargetBalance;
  return GVQPlayer::Instance()->starsLevelBalance();
}

std::string_view GVQAcornGameBalanceParticle::GetBalanceUpdateNotifiicationName() const {
  return GVQManagerGameplay::ACORN_LEVEL_BALANCE_UPDATED;
}

std::string_view GVQAcornMultiplierTrailParticle::GetBalanceUpdateNotifiicationName() const {
  return GVQManagerGameplay::ACORN_MULTIPLIER_TRAIL_PARTICLE_COMPLETED;
}

}  // namespace Groveline
