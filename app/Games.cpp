/*
 * Settles whether a game belongs to a set of games; the running game is asked for in the same way.
 */
#include "app/Games.h"

#include "app/GameTypes.h"
#include "app/ThisRun.h"

#include <algorithm>

bool Games::Has(GameId game) const {
  // An exception is checked first, so it beats a name, a family and all games alike.
  if (excepted_ & Bit(game)) return false;
  if (width_ != kFamily) return width_ == kAll || (named_ & Bit(game));
  return std::ranges::any_of(GameTypes::Of(game).families,
                             [&](const Games& family) { return family.family_ == family_; });
}

bool Games::HasRunning() const {
  return Has(ThisRun::game);
}
