/*
 * Names the notice for golden apples, the same one that GoldenApplesStatView returns.
 */
#include "economy/golden/GoldenApplesParticles.h"

#include "economy/golden/VazezeZudozaZuvivir.h"
#include "engine/scene/Type.h"

DESCRIBE(GoldenApplesParticles, CurrencyParticles) {}

std::string_view GoldenApplesParticles::GetBalanceUpdateNotifiicationName() const {
  return VazezeZudozaZuvivir::ON_BALANCE_UPDATE;
}
