#pragma once
// Mystery chests on the word board. Each sits on a hidden letter, steps on with every other word
// that is found and is lost at the end of its line; finding its own word collects it. The level
// ends only after the collected ones are opened.

#include "app/KestrelSingleton.h"
#include "app/SceneType.h"
#include "engine/scene/tweens/Ease.h"

#include <memory>

class Cell;
class GameLevel;
class LineWord;
class WordRegion;

namespace Groveline {

class GVQMysteryChestManager;

// The chest on its letter. It flies in by itself.
class GVQMysteryChestMovingObject : public Component {
 public:
  Ref<SceneObject> sunBurst, chestIcon;
  void OnStart() override;
};

struct MysteryChest {
  Ref<GVQMysteryChestMovingObject> ChestTile;
  int LineWord = -1, CellIndex = -1;  // -1: off the board
  bool collected = false;
};

class GVQMysteryChestUI : public KestrelSingleton<GVQMysteryChestUI> {
 public:
  static inline bool isMysteryChestFlowActive = false;  // until the opened chests are closed

  SceneObject* moldkitMysteryChestTile = nullptr;
  Ease easeX = Ease::kInOutQuad;
  std::vector<Curve> curveY{Curve({{0, 0}, {0.35f, -0.25f}, {1, 1}}),
                            Curve({{0, 0}, {0.6f, 1.12f}, {1, 1}})};
  std::vector<MysteryChest> mysteryChestTiles;

  void OnSceneLoaded(SceneType sceneType);
  void OnBeforeLevelStart() { OnWordRegionLoaded(); }
  void OnWordRegionLoaded();

  bool IsChestTileAvailable(int chestIndex) const;
  bool IsTileCurrentlyInPlay() const;
  void ShiftMysteryChest(int chestIndex);
  void ClearMysteryChest(int chestIndex);
  void CollectMysteryChestIcon(int chestIndex);

  void CollectMysteryChest();
  void ShowChest();
  void OnMysteryChestOpenAnimComplete() { isMysteryChestFlowActive = false; }

  void Hack_CollectMysteryChest();

  void OnDestroyed() override { isMysteryChestFlowActive = false; }

 private:
  void InitKestrelSingleton() override;
  void OnWordRegionPreprocessPlayerTurn(bool hintUsage, const std::string& wordEntered,
                                        LineWord* lineWord, Cell* cell);
  void OnWordRegionWordFound(const std::string& wordCompleted);
  void OnWordRegionHintUsed(Vec2 location);
  void CheckShowChestOnComplete(const std::shared_ptr<GameLevel>& level);
  void CollectFromShownLines();

  void PlaceChests();
  std::vector<int> OnBoard() const;  // indices of chests
  LineWord& LineOf(int chestIndex) const;
  SceneObject* CellOf(int chestIndex) const;
  void Store(int chestIndex) const;
  void TakeOffBoard(int chestIndex);
  Routine FlyToCounter(int chestIndex, Vec2 target);

  Ref<GVQMysteryChestManager> mysteryChestManager;
  Ref<WordRegion> wordRegion;
  int currentAssociatedLevel = -1;
};

}  // namespace Groveline
