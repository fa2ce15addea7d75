/*
 * Ties the flying golden apples to the balance notice named by VazezeZudozaZuvivir, and describes
 * the class to the engine as a kind of CurrencyParticles.
 */
#include "words/rewards/GoldenApplesParticles.h"

#include "engine/scene/Type.h"
#include "words/rewards/VazezeZudozaZuvivir.h"

static const auto described =
    Describe<GoldenApplesParticles, CurrencyParticles>("GoldenApplesParticles");

std::string_view GoldenApplesParticles::GetBalanceUpdateNotifiicationName() const {
  return VazezeZudozaZuvivir::ON_BALANCE_UPDATE;
}
