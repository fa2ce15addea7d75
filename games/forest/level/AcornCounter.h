#pragma once
// The counter of a level's own acorns, which is not the balance, and what flies to it.

#include "economy/counters/CurrencyParticles.h"
#include "economy/golden/GoldenApplesStatView.h"

namespace Groveline {

class GVQGameAcornStatView : public GoldenApplesStatView {
 public:
  void OnAcornLevelBalanceUpdated(Notification& notice);  // counts up, unless told not to

 protected:
  void OnTouchAreaClicked() override;
  std::string_view GetBalanceUpdateNotificationName() const override;
  Decimal GetCountUpBalance() const override;
};

class GVQAcornGameBalanceParticle : public CurrencyParticles {
 public:
  GVQAcornGameBalanceParticle();
};

// From a chest's multiplier to the acorns that it multiplies.
class GVQAcornMultiplierTrailParticle : public CurrencyParticles {
 public:
  GVQAcornMultiplierTrailParticle();
};

}  // namespace Groveline
