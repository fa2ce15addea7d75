/*
 * Adds earned stars straight to the player's count, ignoring the subscription bonus flag. Tracking
 * needs a named source and skipTrack off, but OnAppleAwarded runs either way, after the new count
 * is set.
 */
#include "games/phrases/store/SWQStarsManager.h"

#include "app/App.h"
#include "app/InPlaceOf.h"
#include "app/player/Player.h"
#include "games/phrases/level/Phrases.h"

static const InPlaceOf<VazezeZudozaZuvivir, SWQStarsManager> stars(kPhrases);

void SWQStarsManager::CreditBalance(int earnedAmount, std::string_view source, bool,
                                    std::string_view subSource, bool skipTrack,
                                    const Json& additionalParam) {
  Player& player = *App::Player();
  player.SetStars(player.stars() + earnedAmount);
  if (!source.empty() && !skipTrack)
    player.TrackNonCoinReward(source, subSource, "Stars", ToText(earnedAmount), additionalParam);
  OnAppleAwarded(earnedAmount);
}
