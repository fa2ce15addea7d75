#pragma once
// The square that fills a cell: a coloured block or a stone. What it is stands in the level's
// layout; this shows it, and how it breaks.

#include "engine/draw/Sprite.h"
#include "engine/scene/Component.h"
#include "engine/scene/tweens/Tween.h"
#include "games/blocks/board/GridLayout.h"

namespace Tessarock {

class GridCell;

class Block : public Component {
 public:
  using NodeType = GridLayout::NodeType;
  static constexpr int STONE_BLOCK_BREAK_LIMIT = 2;
  // The flags that describe a node's block, and go with it.
  static constexpr std::array BLOCK_TYPES = {NodeType::ColorFill, NodeType::Stone,
                                             NodeType::CoinReward, NodeType::LifeReward};

  Ref<FadeGroup> blockCanvasGroup;
  Ref<Image> blockImage;
  SceneObject* particleStoneChipped = nullptr;
  SpriteRef normalBlockSprite, stoneBlockSprite, rainbowBlockSprite;
  std::vector<SpriteRef> crackedStoneBlockSprite;

  NodeType blockType = NodeType::BlankSpace;
  Ref<GridCell> ParentCell;

  static Block* CreateBlock(NodeType blockType);
  static Block* CreateColorFillBlock(BlockColorType colorType);
  static Block* CreateStoneBlock();
  static bool IsNodeTypeValidAsBlock(NodeType flag);  // Nothing calls this yet.

  BlockColorType fillColorType() const;
  int breaksRequired() const;
  bool hasStone() const { return blockType == NodeType::Stone; }

  void RefreshVisualState();
  Tween ClearBlock(bool isLastBlockBreak, float animationDelay);

 private:
  void Chip();

  Tween blockSeq;
  SpriteRef activeCrackedStoneSprite;
  Ref<Particles> particleStoneChippedInstance;
};

}  // namespace Tessarock
