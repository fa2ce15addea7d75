#pragma once
// The pets in the game scene: it pays the golden apples of one at the end of the level, and follows
// the letter tiles of another.

#include "app/KestrelSingleton.h"

#include <memory>

class GameLevel;

class LXQPetsManager_Gameplay : public KestrelSingleton<LXQPetsManager_Gameplay> {
 public:
  static void TrackFreeHints();  // Nothing calls this yet.

  void OnStart() override;

 private:
  void OnLevelComplete(const std::shared_ptr<GameLevel>& level);
  void OnPetAlphabetTileSpawned();
  void OnAlphabetTileCollected();
};
