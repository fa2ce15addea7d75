/*
 * Keeps one node's flags, block data and block object in step, and draws the node from them.
 * Filling writes the block data, links a new block and refreshes; clearing either cracks a stone
 * or empties the cell, and then lets an animation end in RefreshVisualState. That method reads the
 * look afresh from the state, so it may be called at any time once Initialize has run. Two tween
 * slots are shared: highlightSeq by the highlight effects, blockSeq by the clearing ones, and a
 * new effect kills the one before it.
 */
#include "games/blocks/board/GridCell.h"

#include "engine/scene/Type.h"
#include "engine/ui/FadeGroup.h"
#include "engine/ui/graphics/Image.h"
#include "games/blocks/board/GamePlay.h"

namespace Tessarock {

using NodeType = GridLayout::NodeType;
using Direction = GridLayout::Direction;

DESCRIBE_AS("Blocks.GridCell", GridCell, Component) {
  REQUIRED(cellCanvasGroup, backgroundImage, blockContainer, cellOverlayContainer, overlayImage,
           highlightImage, halo, loopMoldkitStraight, loopMoldkitCorner);
  FIELDS(dotSprite, dotUnfilledColor, dotFilledPlainColor, dotFilledSpecialColor);
}

static GridLayout& Layout() {
  // Needs a current level, so no cell may be asked for its flags before the first start.
  return GamePlay::Instance()->currentLevel->gridLayout;
}

// Must come before any other call: cellId picks the node in the layout, and filling and clearing
// write through blockData. The refresh stands last because it reads what is set above it.
void GridCell::Initialize(int cell, int row, int column, bool on, Color background,
                          const GridCellData* extra, BlockData* block) {
  cellId = cell;
  rowId = row;
  columnId = column;
  isOn = on;
  bgColor = background;
  cellData = extra;
  blockData = block;
  RefreshVisualState();
}

bool GridCell::hasDot() const {
  return Layout().IsFlagSetOnGridDataNode(cellId, NodeType::Dot);
}

bool GridCell::hasLoop() const {
  return Layout().IsFlagSetOnGridDataNode(cellId, NodeType::Loop);
}

// ---- filling ----

void GridCell::AddBlockStone() {
  // A count of 1 or more is kept, so a stone that was already cracked comes back cracked. Only a
  // lower count becomes that of a whole stone.
  if (blockData->breaksRequired < 1) blockData->breaksRequired = Block::STONE_BLOCK_BREAK_LIMIT;
  blockData->fillColorType = BlockColorType::None;
  LinkCellWithBlock(Block::CreateStoneBlock(), true);
  RefreshVisualState();
  StopHighlighting();
}

void GridCell::AddBlockColorFill(BlockColorType blockColor) {
  blockData->fillColorType = blockColor;
  LinkCellWithBlock(Block::CreateColorFillBlock(blockColor), true);
  RefreshVisualState();
  StopHighlighting();
}

// Sets the link both ways. A block that was here before is neither destroyed nor unlinked, so the
// cell should be empty. Without recenterBlock the block's scale and stretch are left as they are.
void GridCell::LinkCellWithBlock(Block* someblock, bool recenterBlock) {
  ChildBlock = someblock;
  someblock->ParentCell = this;
  someblock->object()->SetParent(blockContainer, !recenterBlock);
  if (!recenterBlock) return;
  someblock->object()->SetScale(1);
  someblock->object()->Stretch();
}

// ---- clearing ----

void GridCell::ClearCell(bool doAnimation, float animationDelay, bool ignoreBreaksRequired) {
  // The dot goes before the stone is looked at, so a stone that only cracks still gives up its
  // dot.
  RemoveAttributeDot();
  StopHighlighting();
  // A whole stone has 2 breaks: the first clear cracks it to 1 and returns, and the second finds
  // 1, below the limit, and takes the block. ignoreBreaksRequired takes it at the first go.
  if (!ignoreBreaksRequired && isFilled() &&
      blockData->breaksRequired >= Block::STONE_BLOCK_BREAK_LIMIT)
    return Crack(doAnimation, animationDelay);

  // EmptyCell drops the link to the block, so the pointer has to be kept first or nothing could
  // animate or destroy it.
  Block* const gone = ChildBlock;
  EmptyCell();
  if (doAnimation) return AnimateClear(gone, animationDelay);
  if (gone) gone->object()->Destroy();
  RefreshVisualState();
}

// Needs a block in the cell, which ClearCell has checked. The count drops at once, while the
// cracked look waits for the end of the animation.
void GridCell::Crack(bool doAnimation, float animationDelay) {
  --blockData->breaksRequired;
  if (!doAnimation) return RefreshVisualState();
  ChildBlock->ClearBlock(false, animationDelay).OnComplete(this, &GridCell::RefreshVisualState);
}

// Where two lines cross, the second clear cuts the cell's animation short. So the block has one of
// its own, and always goes.
void GridCell::AnimateClear(Block* gone, float delay) {
  if (gone) gone->ClearBlock(true, delay).OnComplete(gone, [gone] { gone->object()->Destroy(); });
  SceneObject* const dot = overlayImage->object();
  blockSeq.Kill();
  // With a delay of 0.1 the background vanishes at 0.1, the dot has faded by 0.4 and shrunk by
  // 0.45, and the background is back from 0.4 to 0.75.
  blockSeq = Sequence(this)
                 .Wait(delay)
                 .Call([this] { backgroundImage->SetAlpha(0); })
                 .Append(Tween::Alpha(dot, 0, 0.3f))
                 .Join(Tween::Scale(dot, 0, 0.35f))
                 .Insert(delay + 0.3f, Tween::Alpha(backgroundImage->object(), 1, 0.35f))
                 .OnComplete(this, &GridCell::RefreshVisualState);
}

void GridCell::EmptyCell() {
  for (const NodeType flag : Block::BLOCK_TYPES) Layout().RemoveFlagFromGridDataNode(cellId, flag);
  RemoveAttributeDot();
  *blockData = {};
  // The block's link back must go while ChildBlock still points to it.
  if (ChildBlock) ChildBlock->ParentCell = nullptr;
  ChildBlock = nullptr;
}

void GridCell::RemoveAttributeDot() {
  // Changes only the flag. The picture of the dot stays until the next refresh, which leaves
  // AnimateClear something to fade.
  Layout().RemoveFlagFromGridDataNode(cellId, NodeType::Dot);
}

// ---- the look ----

void GridCell::RefreshVisualState() {
  object()->SetActive(isOn);
  // Also puts back the background's own alpha, which the clearing animations change.
  backgroundImage->SetColor(bgColor);
  if (!isOn) return;
  if (hasLoop()) RefreshLoopPathDisplay();
  RefreshDot();
  if (isFilled()) ChildBlock->RefreshVisualState();
}

void GridCell::RefreshDot() {
  overlayImage->object()->SetActive(hasDot());
  if (!hasDot()) return;
  overlayImage->SetSprite(dotSprite);
  // The test for an empty cell comes first, since only a filled one has a ChildBlock to ask.
  overlayImage->SetColor(!isFilled()              ? dotUnfilledColor
                         : ChildBlock->hasStone() ? dotFilledSpecialColor
                                                  : dotFilledPlainColor);
}

// Unturned, the corner joins the left edge with the top.
static float TurnOfCorner(Direction in, Direction out) {
  using enum Direction;
  // Both directions are those of travel, so each corner can be run two ways. Going down and then
  // right joins the top edge with the right one, and so does going left and then up.
  const auto joins = [=](Direction one, Direction other, Direction backIn, Direction backOut) {
    return (in == one && out == other) || (in == backIn && out == backOut);
  };
  if (joins(Down, Right, Left, Up)) return -90;
  if (joins(Up, Right, Left, Down)) return -180;
  if (joins(Right, Down, Up, Left)) return 90;
  return 0;
}

void GridCell::RefreshLoopPathDisplay() {
  constexpr float kThickness = 8;
  // The path is built once and then kept, however often the cell is refreshed.
  if (!cellData || loopPathObject) return;
  const auto& cells = GamePlay::Instance()->cellGrid;
  // Cells know only their successor, so the one before is found by searching the whole grid. If it
  // is not there yet, nothing is built and a later refresh tries again.
  const auto previous = std::ranges::find_if(cells, [this](const GridCell* cell) {
    return cell->hasLoop() && cell->cellData && cell->cellData->loopNextCell == cellId;
  });
  if (previous == cells.end()) return;

  // On nine columns, a path 10, 11, 20 enters cell 11 going right and leaves it going down, which
  // gives a corner turned by 90.
  const Direction in = GridLayout::GetDirectionBetweenCells((*previous)->cellId, cellId);
  const Direction out = GridLayout::GetDirectionBetweenCells(cellId, cellData->loopNextCell);
  loopPathObject =
      SceneObject::Copy(in == out ? loopMoldkitStraight : loopMoldkitCorner, cellOverlayContainer);
  if (in != out) {
    loopPathObject->SetRotation(TurnOfCorner(in, out));
  } else if (in == Direction::Left || in == Direction::Right) {
    // The anchors span the cell from edge to edge, so the size adds nothing along the path and
    // sets only the thickness across it.
    loopPathObject->SetAnchors({0, 0.5f}, {1, 0.5f});
    loopPathObject->SetSizeDelta({0, kThickness});
  } else {
    loopPathObject->SetAnchors({0.5f, 0}, {0.5f, 1});
    loopPathObject->SetSizeDelta({kThickness, 0});
  }
}

void GridCell::SetHighlight(const BlockColor& colorData) {
  // A fade begun by StopHighlighting would otherwise go on and take the new colour away.
  highlightSeq.Kill();
  highlightImage->SetColor(colorData.colorValue.WithAlpha(0.6f));
  halo->SetActive(true);
}

void GridCell::StopHighlighting() {
  halo->SetActive(false);
  highlightSeq.Kill();
  // A highlight that is already transparent needs no tween.
  if (highlightImage->color().a > 0)
    highlightSeq = Tween::Alpha(highlightImage->object(), 0, 0.2f).SetEase(Ease::kLinear);
}

void GridCell::PlayInitialAnimation(float delay) {
  SceneObject* const light = highlightImage->object();
  highlightSeq.Kill();
  highlightSeq = Sequence(this)
                     .Wait(delay)
                     .Append(Tween::Tint(light, Color().WithAlpha(0.65f), 0.15f))
                     .Append(Tween::Tint(light, Color().WithAlpha(0), 0.15f))
                     .OnComplete(this, &GridCell::RefreshVisualState);
}

// Unlike ClearCell, this leaves the cell filled until the sweep has ended. Killing blockSeq before
// then means that EmptyCell does not run.
void GridCell::PlayLevelClearAnimation(float delay) {
  SceneObject* const ground = backgroundImage->object();
  Sequence sweep(this);
  sweep.Wait(delay).Append(Tween::Alpha(ground, 0, 0.3f));
  for (SceneObject* const thing :
       {isFilled() ? ChildBlock->object() : nullptr, overlayImage->object()})
    if (thing) sweep.Join(Tween::Alpha(thing, 0, 0.3f)).Join(Tween::Scale(thing, 0, 0.35f));
  sweep.Wait(0.3f).Append(Tween::Alpha(ground, 1, 0.3f)).Call([this] {
    EmptyCell();
    RefreshVisualState();
  });
  blockSeq.Kill();
  blockSeq = sweep;
}

}  // namespace Tessarock
