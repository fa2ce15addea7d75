#pragma once
// The piggy bank of the phrase game: stars fall into it, and gems come out.

#include "events/piggy/PiggyBankPopup.h"

class SWQPiggyBankPopup : public PiggyBankPopup {
 protected:
  void AnimateParticleAttraction() override;
};
