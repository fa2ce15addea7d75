/*
 * Makes blocks from a shared template and animates how they break. The block itself knows just its
 * type; colour and remaining breaks are read through ParentCell from the level's data, so a block
 * has to be attached to its cell before its looks are refreshed. ClearBlock hands back the running
 * animation, and Chip adds sound and particles from inside it.
 */
#include "games/blocks/board/Block.h"

#include "engine/data/Random.h"
#include "engine/scene/Type.h"
#include "engine/ui/FadeGroup.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Particles.h"
#include "games/blocks/board/GameBoardGenerator.h"
#include "games/blocks/board/GameReferenceData.h"
#include "games/blocks/board/GridCell.h"
#include "ui/audio/Play.h"

namespace Tessarock {

DESCRIBE_AS("Blocks.Block", Block, Component) {
  REQUIRED(blockCanvasGroup, blockImage, particleStoneChipped);
  FIELDS(normalBlockSprite, stoneBlockSprite, crackedStoneBlockSprite, rainbowBlockSprite);
}

Block* Block::CreateBlock(NodeType blockType) {
  auto* const block =
      SceneObject::Copy(GameReferenceData::Instance()->emptyBlockTemplate)->Get<Block>();
  block->blockType = blockType;
  block->object()->SetName(Concat("Block-", blockType));
  return block;
}

Block* Block::CreateColorFillBlock(BlockColorType colorType) {
  // The type merely has to differ from Stone here, since hasStone tests nothing else. The colour
  // itself comes from the cell's data.
  Block* const block = CreateBlock(NodeType::BlankSpace);
  block->blockImage->SetSprite(colorType == BlockColorType::ColorRainbow
                                   ? block->rainbowBlockSprite
                                   : block->normalBlockSprite);
  GameReferenceData::Instance()->Paint(*block->blockImage, colorType);
  return block;
}

Block* Block::CreateStoneBlock() {
  Block* const block = CreateBlock(NodeType::Stone);
  block->blockImage->SetSprite(block->stoneBlockSprite);
  // Stones alone get this copy, and Chip tells them from coloured blocks by it.
  block->particleStoneChippedInstance =
      SceneObject::Copy(block->particleStoneChipped, block->object())->Get<Particles>();
  return block;
}

bool Block::IsNodeTypeValidAsBlock(NodeType flag) {
  return std::ranges::find(BLOCK_TYPES, flag) != BLOCK_TYPES.end();
}

BlockColorType Block::fillColorType() const {
  return ParentCell ? ParentCell->blockData->fillColorType : BlockColorType::None;
}

int Block::breaksRequired() const {
  return ParentCell ? ParentCell->blockData->breaksRequired : 0;
}

void Block::RefreshVisualState() {
  // Undoes the shrinking of an earlier ClearBlock.
  blockImage->object()->SetScale(1);
  // With a limit of 2, a stone that needs 2 breaks stays whole and one that needs 1 gets a crack.
  // The crack is picked once and kept, so later refreshes do not swap it. A stone without a cell
  // reports 0 breaks and would look cracked.
  if (!hasStone() || breaksRequired() >= STONE_BLOCK_BREAK_LIMIT || activeCrackedStoneSprite)
    return;
  activeCrackedStoneSprite = Random().Pick(crackedStoneBlockSprite);
  blockImage->SetSprite(activeCrackedStoneSprite);
}

Tween Block::ClearBlock(bool isLastBlockBreak, float animationDelay) {
  SceneObject* const face = blockImage->object();
  blockSeq.Kill();
  // A shake that was killed halfway may have left the face off its place.
  face->SetAnchored({});
  Sequence breaking(this);
  breaking.Wait(animationDelay).Call(this, &Block::Chip);
  if (isLastBlockBreak) {
    // Fading and shrinking run together: with a delay of 0.1 the chip comes at 0.1, the fade ends
    // at 0.4 and the shrinking at 0.45.
    breaking.Append(Tween::Alpha(face, 0, 0.3f).SetEase(Ease::kInQuad))
        .Join(Tween::Scale(face, 0, 0.35f).SetEase(Ease::kInBack));
  } else {
    breaking.Append(Tween::Shake(face, 5, 0.3f, 9));
  }
  return blockSeq = breaking;
}

void Block::Chip() {
  if (particleStoneChippedInstance) {
    particleStoneChippedInstance->Play();
    PlaySound("BlocksCrack");
  } else if (const auto* const cell = object()->GetAbove<GridCell>()) {
    GameBoardGenerator::Instance()->Sparkle(*cell);
  }
}

}  // namespace Tessarock
