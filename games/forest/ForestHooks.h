#pragma once
// Where chests, raids, clubs and forest events take part in the forest game. Each plugs itself in
// from its own folder; the game is whole without them.
//
//   static const Step push(kForestGame, ForestHooks::Get().flushPlayerData, 10, [] { ... });

#include "app/Steps.h"

class Json;
class SceneObject;
class WGFeatureMenu;

namespace Groveline {

inline constexpr Games kForestGame{GameId::Groveline};

struct ForestHooks {
  static inline Lasting<ForestHooks> Get;

  // ---- the raid server ----
  Steps<> flushPlayerData;  // a level has ended, or a new forest begun
  Steps<> playerReset;      // from the debug page; the record is that of a beginner again

  // ---- screens ----
  // A place for the shield counter: on the forest screen, in a level, after a level.
  Steps<SceneObject&> shieldPlace;
  Steps<SceneObject&> newsPlace;          // of the forest screen
  Steps<SceneObject&> eventButtonsPlace;  // of the forest screen
  Steps<WGFeatureMenu&> newsItem;         // right after the forests
  // The chest of a new forest is collected. Who has more to give returns true and runs `then` after
  // showing it.
  Question<bool, Action> forestChestCollected{"ForestHooks.forestChestCollected"};

  // ---- tracking ----
  Steps<Json&> levelStartFacts;
};

}  // namespace Groveline
