#pragma once
// One node of the board on the screen, with its block, dot and piece of loop path. Filling and
// clearing change the level's layout at once; the animations only show it.

#include "engine/draw/Sprite.h"
#include "engine/scene/Component.h"
#include "engine/scene/tweens/Tween.h"
#include "games/blocks/board/Block.h"

namespace Tessarock {

class GridCell : public Component {
 public:
  int rowId = 0, columnId = 0, cellId = 0;
  bool isOn = false;  // no hole
  bool isInteractable = true;
  Ref<Block> ChildBlock;
  // Both lie in the level that the board was built from.
  const GridCellData* cellData = nullptr;
  BlockData* blockData = nullptr;

  Ref<FadeGroup> cellCanvasGroup;
  Ref<Image> backgroundImage, overlayImage, highlightImage;
  Ref<SceneObject> blockContainer, cellOverlayContainer;
  Ref<SceneObject> halo;  // around the highlight
  SpriteRef dotSprite;
  Color dotUnfilledColor, dotFilledPlainColor, dotFilledSpecialColor;
  SceneObject *loopMoldkitStraight = nullptr, *loopMoldkitCorner = nullptr;
  Color bgColor;

  void Initialize(int cell, int row, int column, bool on, Color background,
                  const GridCellData* extra, BlockData* block);

  bool isFilled() const { return static_cast<bool>(ChildBlock); }
  bool CanBeFilled() const { return isOn && !isFilled() && isInteractable; }
  bool hasDot() const;
  bool hasLoop() const;

  void AddBlockStone();
  void AddBlockColorFill(BlockColorType blockColor);
  void LinkCellWithBlock(Block* someblock, bool recenterBlock);
  // Takes the dot, and the block unless it is a whole stone, which cracks.
  void ClearCell(bool doAnimation, float animationDelay, bool ignoreBreaksRequired);
  void EmptyCell();  // lets go of the block, but does not destroy it
  void RemoveAttributeDot();

  void RefreshVisualState();
  void RefreshLoopPathDisplay();
  void SetHighlight(const BlockColor& colorData);
  void StopHighlighting();
  void PlayInitialAnimation(float delay);
  void PlayLevelClearAnimation(float delay);

 private:
  void Crack(bool doAnimation, float animationDelay);
  void AnimateClear(Block* gone, float delay);
  void RefreshDot();

  Tween highlightSeq, blockSeq;
  Ref<SceneObject> loopPathObject;
};

using Cells = std::vector<GridCell*>;

}  // namespace Tessarock
