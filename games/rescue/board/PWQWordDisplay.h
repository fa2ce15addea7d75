#pragma once
// The strip above the pet-rescue board that spells the selection, filled up with blanks to the
// length of the shortest word. A tap on one of its letters takes the word back to there.

#include "engine/scene/Component.h"

namespace Pawlexa {

class PWQGameTile;

class PWQWordDisplayTile : public Component {
 public:
  Ref<Label> myText;
  Ref<Button> myButton;
  Ref<PWQGameTile> myTile;  // on the board

  void SetLetter(PWQGameTile* tile);
  void OnClick();
  void OnStart() override;
};

class PWQWordDisplay : public Component {
 public:
  static constexpr int minWordLength = 3;

  Ref<SceneObject> content;  // fades as a whole, and holds letters and fillers in a row
  Ref<SceneObject> minWordText;
  std::vector<Ref<SceneObject>> fillerTiles;
  SceneObject* pwqWordDisplayTileMoldkit = nullptr;

  void AddingTile(PWQGameTile* tile, bool skipAnimation);
  void RemovingTile(const PWQGameTile* tile, bool skipAnimation);
  void DeselectAllTiles();

  void OnEnabled() override { RefreshContentAlpha(); }

 private:
  PWQWordDisplayTile* GetTile(bool skipAnimation);
  void ReturnTile(PWQWordDisplayTile* tile, bool skipAnimation);
  void SetFillerTiles();
  void RefreshContentAlpha();

  // One that is fading out is in neither.
  std::vector<PWQWordDisplayTile*> currentDisplayTiles, currentHiddenTiles;
};

}  // namespace Pawlexa
