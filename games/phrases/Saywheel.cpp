// The phrase game: buy letters with tokens, guess the phrase, open a chest.

#include "app/GameTypes.h"
#include "games/phrases/SWQGameplayBehavior.h"
#include "games/phrases/SWQMetaGameBehavior.h"
#include "games/phrases/level/Phrases.h"
#include "games/phrases/level/SWQEcon.h"
#include "games/phrases/level/SWQPlayer.h"
#include "social/clubscreens/ClubStyle.h"

// Building this static object registers the game: the entry ties its id to the makers of its
// player, economy and behaviors, each made as the base type that shared code works with.
static const GameTypes::Entry saywheel({
    .id = GameId::Saywheel,
    .player = GameTypes::Make<Player, SWQPlayer>,
    .econ = GameTypes::Make<GameEcon, SWQEcon>,
    .gameplayBehavior = GameTypes::Make<GameplayBehavior, SWQGameplayBehavior>,
    .metaGameBehavior = GameTypes::Make<MetaGameBehavior, SWQMetaGameBehavior>,
    .hackBehavior = GameTypes::Make<HackBehavior, SWQHackBehavior>,
});

// Sets one field only; the others of ClubStyle keep their defaults.
static const Answer clubs(kPhrases, ClubStyle::OfThisGame(),
                          [] { return ClubStyle{.benefitsInside = true}; });
