#pragma once
// The board: the clue, and the phrase as rows of tiles, all of one size. Tile k shows slot k.

#include "engine/scene/Component.h"

class SWQAnswerTile;
class SWQGameplayState;

class SWQAnswerDisplay : public Component {
 public:
  int maxSlotsPerRow = 10;  // a longer word has a row of its own
  float maxWidthPerSlot = 108;
  SceneObject* tileMoldkit = nullptr;
  SceneObject* wordRowMoldkit = nullptr;
  Ref<SceneObject> wordRowParent;  // has a Column
  Ref<Label> labelClue;

  std::vector<Ref<SWQAnswerTile>> spawnedTiles;
  std::vector<Ref<SceneObject>> spawnedWordRows;

  void Setup(const SWQGameplayState& state);
  void UpdateState(const SWQGameplayState& state);
  void HighlightTile(int index);  // none for an index outside the phrase
  void RemoveAllHighlights() { HighlightTile(-1); }

  void DoStartAnimation();
  void DoLevelCompleteAnimation();
  void DoLevelFailAnimation();

  void OnStart() override;
  void OnResized() override { Resize(); }

 private:
  void CreateAnswerDisplay(const SWQGameplayState& state);
  SWQAnswerTile* AddTile(char32_t letter, bool revealed);
  void Resize();
  void OnSolveModeToggled(bool isOn);

  std::vector<Ref<SWQAnswerTile>> spawnedSpacingTiles;
  int widestRowSlotCount = 0;
};
