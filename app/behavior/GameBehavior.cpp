/*
 * Picks the three behaviour objects of a game and gives short access to two of them for the
 * running game.
 */
#include "app/behavior/GameBehavior.h"

#include "app/App.h"
#include "app/GameTypes.h"
#include "app/behavior/GameplayBehavior.h"
#include "app/behavior/HackBehavior.h"
#include "app/behavior/MetaGameBehavior.h"

template <class T>
static std::shared_ptr<T> Make(WordGames::GameNames game, GameType::Maker<T> GameType::*maker) {
  // Each part is looked up by itself, so a game may register only its puzzle class and still get
  // the usual ones for the rest.
  if (const auto own = GameTypes::Of(game).*maker) return own();
  const auto usual = GameTypes::Of(GameId::Lexomire).*maker;
  const bool unclaimed = GameTypes::Of(game).id == GameId::None;
  // The last case makes a plain T, so the base classes must not have pure virtual functions.
  return usual && (unclaimed || kWordGames.Has(game)) ? usual() : std::make_shared<T>();
}

GameBehavior::GameBehavior(WordGames::GameNames game)
    : gameplayBehavior(Make(game, &GameType::gameplayBehavior)),
      metaGameBehavior(Make(game, &GameType::metaGameBehavior)),
      hackBehavior(Make(game, &GameType::hackBehavior)) {}

GameplayBehavior& Gameplay() {
  return *App::getBehavior()->gameplayBehavior;
}

MetaGameBehavior& MetaGame() {
  return *App::getBehavior()->metaGameBehavior;
}
