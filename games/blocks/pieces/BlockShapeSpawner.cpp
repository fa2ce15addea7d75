/*
 * Fills the three slots of the tray and judges whether their pieces can still be laid. Init clears
 * the tray, builds the random pools and starts Open, which at the end of the frame restores saved
 * pieces or lets FillShapeContainer deal new ones. The check that follows marks each piece, shows
 * the turn icons and reports to GamePlay. Ids and colours come from pools that shrink with the
 * draws and are refilled when empty. The shape pool is built from activeShapeBlockModule, so Init
 * has to run before anything is dealt.
 */
#include "games/blocks/pieces/BlockShapeSpawner.h"

#include "economy/ads/AdsUIController.h"
#include "engine/data/Random.h"
#include "engine/ui/graphics/Image.h"
#include "games/blocks/board/GamePlay.h"
#include "games/blocks/board/GameReferenceData.h"
#include "games/blocks/econ/SlabwiseGameEcon.h"
#include "games/blocks/player/SlabwisePlayer.h"
#include "games/blocks/powerups/PowerupShapes.h"
#include "games/blocks/save/GameProgressManager.h"
#include "ui/audio/Play.h"

namespace Tessarock {

DESCRIBE(BlockSpawnerNode, Component) {
  FIELDS(spawnerId);
}

DESCRIBE(BlockShapeSpawner, Component) {
  REQUIRED(ShapeContainers, rotateShapeIcon);
}

static constexpr int kBomb = PowerupBombShapeInfo::SHAPE_ID,
                     kRainbow = PowerupFillShapeInfo::SHAPE_ID;

ShapeInfo* BlockSpawnerNode::GetShape() const {
  return BlockShapeSpawner::Instance()->spawnedShapes.at(size_t(spawnerId));
}

// Hiding returns before ToggleRotationIcon asks for the player or the game, so neither has to
// exist this early.
void BlockShapeSpawner::InitKestrelSingleton() {
  for (int slot = 0; slot < kSlots; ++slot) ToggleRotationIcon(slot, false);
}

void BlockShapeSpawner::OnStart() {
  if (auto* const ads = AdsUIController::Instance())
    ads->onAdToggled.Add(this, [this] {
      After(0.2f, "banner", {this, &BlockShapeSpawner::FollowSlots});
    });
}

// The pieces are children of this object and not of the containers, so they stay behind when a
// slot moves. A dragged piece is left under the finger and only gets its new home, to which
// SnapBackAndReset will take it.
void BlockShapeSpawner::FollowSlots() {
  for (size_t slot = 0; slot < kSlots; ++slot) {
    ShapeInfo* const piece = spawnedShapes[slot];
    if (!piece) continue;
    piece->neutralWorldPosition = ShapeContainers[slot]->worldPosition();
    if (!piece->IsDragged()) piece->object()->SetWorldPosition(piece->neutralWorldPosition);
  }
}

// ---- the start of a level ----

void BlockShapeSpawner::Init(std::vector<ShapeInfoData> shapesData) {
  DestroyShapes();
  activeShapeBlockModule = &GameReferenceData::Instance()->shapeBlockList();
  ResetShapeBlockRandomPool();
  ResetShapeColorRandomPool();
  ResetGifts();
  check_.Kill();
  opening_.Stop();
  opening_ = StartRoutine(Open(std::move(shapesData)));
}

// The vector is taken by value because the routine goes on after Init has returned; a reference
// could dangle after the wait.
Routine BlockShapeSpawner::Open(std::vector<ShapeInfoData> shapesData) {
  co_await EndOfFrame();
  if (CanRestore(shapesData)) Restore(shapesData);
  if (IsEmpty()) {
    FillShapeContainer();
  } else {
    CheckIfAvailableShapesArePlaceable();
  }
}

// All or nothing: one id that is neither empty, a gift nor in the shape list drops the whole saved
// tray, and Open deals new pieces. An empty list passes, restores nothing and so ends in a deal
// too.
bool BlockShapeSpawner::CanRestore(const std::vector<ShapeInfoData>& shapesData) const {
  return std::ranges::all_of(shapesData, [this](const ShapeInfoData& slot) {
    const int id = slot.shapeId;
    return id == ShapeInfo::NULL_SHAPE_ID || id == kBomb || id == kRainbow || DoesShapeIdExists(id);
  });
}

void BlockShapeSpawner::Restore(const std::vector<ShapeInfoData>& shapesData) {
  const GameReferenceData& data = *GameReferenceData::Instance();
  for (size_t slot = 0; slot < std::min<size_t>(kSlots, shapesData.size()); ++slot) {
    std::optional<BlockColor> color = data.GetBlockColor(shapesData[slot].shapeColor);
    // Blocks without a colour would be missing from the next saved board.
    if (shapesData[slot].shapeId >= 0 && (!color || color->blockColor == BlockColorType::None))
      color = data.GetBlockColor(Random().Pick(BlockColor::STANDARD_REGULAR_COLORS));
    spawnedShapes[slot] = CreateShapeWithID(ShapeContainers[slot], shapesData[slot].shapeId,
                                            color.value_or(BlockColor{}));
  }
}

// Weights are hundredths of a percent out of 10000. Chances of 2.5 for the bomb and 1.5 for the
// rainbow give 250 and 150, which leaves 9600 for 0, no gift. A gift whose tutorial level is not
// reached yet weighs nothing.
void BlockShapeSpawner::ResetGifts() {
  const SlabwiseGameEcon& econ = *SlabwiseGameEcon::Instance();
  const auto weight = [&](PowerUpType gift, float percent) {
    const bool known = Game().currentLevel->levelId >= econ.GetPowerupTutorialLevel(gift);
    return known ? std::trunc(percent * 100) : 0.f;
  };
  const float bomb = weight(PowerUpType::Bomb, econ.bombBlockAPChance);
  const float rainbow = weight(PowerUpType::Fill, econ.rainbowBlockAPChance);
  powerupAPChanceRandomSet.clear();
  powerupAPChanceRandomSet.replacement = true;
  powerupAPChanceRandomSet.add(0, std::max(0.f, 10000 - bomb - rainbow));
  powerupAPChanceRandomSet.add(int(PowerUpType::Bomb), bomb);
  powerupAPChanceRandomSet.add(int(PowerUpType::Fill), rainbow);
}

// ---- dealing ----

bool BlockShapeSpawner::IsEmpty() const {
  return std::ranges::none_of(spawnedShapes, [](const ShapeInfo* piece) { return piece; });
}

// Deals only into a wholly empty tray, but tells the level about the slots and plans a check on
// every call, so it is also of use after a single piece has gone.
void BlockShapeSpawner::FillShapeContainer(bool skipAutosave) {
  const bool deals = IsEmpty();
  if (deals) Deal();
  for (int slot = 0; slot < kSlots; ++slot) {
    const ShapeInfo* const piece = spawnedShapes[size_t(slot)];
    Game().currentLevel->SetUsableShapeData(
        slot, piece ? piece->shapeId : ShapeInfo::NULL_SHAPE_ID,
        piece ? piece->colorData.blockColor : BlockColorType::None);
  }
  // Saved after the loop, so that the level already holds the new pieces.
  if (deals && !skipAutosave) GameProgressManager::SaveGame();
  check_.Kill();
  check_ = Tween::Delay(this, 0.2f, {this, &BlockShapeSpawner::CheckIfAvailableShapesArePlaceable})
               .InRealTime();
}

// The promise outlasts this call and is used up by the next Deal, so it also holds when a piece
// here still fits and the tray is played out first.
void BlockShapeSpawner::MakeTrashHelp() {
  promised_ = true;
  if (IsStuck()) DestroyShapes();
}

void BlockShapeSpawner::Deal() {
  const bool easy = SlabwiseGameEcon::Instance()->IsEasyMode();
  // The exchange stands first in the condition, so the promise is used up in easy mode too.
  const std::vector<int> ids = GetRandomShapeIds(std::exchange(promised_, false) || easy, kSlots);
  const std::vector<BlockColorType> colors = GetRandomColorTypes(kSlots);
  for (size_t slot = 0; slot < kSlots; ++slot)
    spawnedShapes[slot] =
        CreateShapeWithID(ShapeContainers[slot], ids[slot],
                          GameReferenceData::Instance()->GetBlockColor(colors[slot]).value());
  PlaySound("BlocksDeal");
}

// A free cell that no piece of two or more blocks can reach.
static bool IsSealedHole(const GridCell* cell) {
  using enum GridLayout::Direction;
  const auto& grid = Game().cellGrid;
  return cell->CanBeFilled() &&
         std::ranges::none_of(std::array{Up, Down, Left, Right}, [&](auto way) {
           // A negative id becomes a huge size_t and fails the range test, so it counts as no
           // neighbour.
           const auto next = size_t(GridLayout::GetCellIdTowardsDirection(cell->cellId, way));
           return next < grid.size() && grid[next]->CanBeFilled();
         });
}

// Gives the shared template itself, not a copy, with its blocks collected on first use. The id has
// to be in the list, as the result of Find is not tested.
ShapeInfo* BlockShapeSpawner::Pattern(int id) const {
  auto* const shape = activeShapeBlockModule->Find(id)->Get<ShapeInfo>();
  if (shape->ShapeBlocks.empty()) shape->InitBlockList();
  return shape;
}

// Each shape is there in all its headings.
bool BlockShapeSpawner::AnyPieceWouldFit() const {
  Cells cells;
  return std::ranges::any_of(
      SlabwiseGameEcon::Instance()->GetAllowedShapeIdsForMode(Game().CurrentGameMode()),
      [&](int id) { return DoesShapeIdExists(id) && Game().CanPlaceShape(Pattern(id), cells); });
}

// In easy mode a shape is taken only if it fits beside the ones reserved before it; otherwise the
// draw is taken as it comes. Gifts are on offer only outside easy mode and while the board has a
// sealed hole, and each piece rolls for one on its own. With no free cell left, draw gives id 0
// instead of searching.
std::vector<int> BlockShapeSpawner::GetRandomShapeIds(bool isEasyMode, int qty) {
  constexpr int kMostTries = 100;  // the last is taken whether it fits or not
  const auto& grid = Game().cellGrid;
  const auto isFree = [](const GridCell* cell) { return cell->CanBeFilled(); };
  const bool offersGifts = !isEasyMode && std::ranges::any_of(grid, IsSealedHole);
  Random().Shuffle(shapeBlockRandomPool);

  Cells reserved;  // for the pieces before, so that all fit at once
  const auto reserve = [&](int id) {
    Cells cells;
    if (!Game().CanPlaceShape(Pattern(id), cells)) return false;
    // Closed cells are meant to count as taken for the next pieces; all of them are opened again
    // before the ids are returned.
    for (GridCell* const cell : cells) cell->isInteractable = false;
    reserved.insert(reserved.end(), cells.begin(), cells.end());
    return true;
  };
  const auto draw = [&] {
    const int gift = offersGifts ? powerupAPChanceRandomSet.roll() : 0;
    if (gift != 0) return gift == int(PowerUpType::Bomb) ? kBomb : kRainbow;
    if (std::ranges::none_of(grid, isFree)) return 0;
    for (int tries = 1;; ++tries) {
      const int id = DrawShape();
      // The hundredth try ends easy mode for the rest of this call, so this piece and those after
      // it are taken without a test or a reservation.
      isEasyMode &= tries < kMostTries;
      if (!isEasyMode || reserve(id)) return id;
    }
  };

  std::vector<int> ids;
  for (int piece = 0; piece < qty; ++piece) ids.push_back(draw());
  for (GridCell* const cell : reserved) cell->isInteractable = true;
  return ids;
}

// An item leaves the pool when its draws reach the limit. With 5 items and a limit of 3 the pool
// lasts for 15 draws, and then the caller refills it.
template <class Item>
static Item DrawFrom(std::vector<Item>& pool, std::map<Item, int>& draws, int limit) {
  const Item item = Random().Pick(pool);
  if (++draws[item] >= limit) std::erase(pool, item);
  return item;
}

int BlockShapeSpawner::DrawShape() {
  if (shapeBlockRandomPool.empty()) ResetShapeBlockRandomPool();
  return DrawFrom(shapeBlockRandomPool, shapeBlockPickCounter, RANDOM_PICKLIMIT_PER_SHAPE);
}

std::vector<BlockColorType> BlockShapeSpawner::GetRandomColorTypes(int qty) {
  std::vector<BlockColorType> colors;
  for (int piece = 0; piece < qty; ++piece) {
    if (shapeColorRandomPool.empty()) ResetShapeColorRandomPool();
    colors.push_back(
        DrawFrom(shapeColorRandomPool, shapeColorPickCounter, RANDOM_PICKLIMIT_PER_COLOR));
  }
  return colors;
}

// Takes the listed shapes that the mode allows. The counters are cleared along with the pool, or
// old counts would drop shapes from the new one too early. Without a match the pool holds id 0, so
// that a draw has something to pick.
void BlockShapeSpawner::ResetShapeBlockRandomPool() {
  const std::vector<int>& allowed =
      SlabwiseGameEcon::Instance()->GetAllowedShapeIdsForMode(Game().CurrentGameMode());
  shapeBlockPickCounter.clear();
  shapeBlockRandomPool.clear();
  for (const ShapeBlockSpawn& shape : activeShapeBlockModule->ShapeBlocks)
    if (std::ranges::count(allowed, shape.BlockID) > 0)
      shapeBlockRandomPool.push_back(shape.BlockID);
  if (shapeBlockRandomPool.empty()) shapeBlockRandomPool = {0};
  Random().Shuffle(shapeBlockRandomPool);
}

void BlockShapeSpawner::ResetShapeColorRandomPool() {
  const Level* const level = Game().CurrentLevel();
  shapeColorPickCounter.clear();
  shapeColorRandomPool.clear();
  for (const BlockColorType color : BlockColor::STANDARD_REGULAR_COLORS)
    if (!level || std::ranges::count(level->colorsRemoved, color) == 0)
      shapeColorRandomPool.push_back(color);
  if (shapeColorRandomPool.empty()) shapeColorRandomPool = {BlockColorType::Color1};
  Random().Shuffle(shapeColorRandomPool);
}

bool BlockShapeSpawner::DoesShapeIdExists(int shapeId) const {
  return activeShapeBlockModule && activeShapeBlockModule->Find(shapeId);
}

// Null for an id without a template, which leaves the slot empty. A negative id that has a
// template counts as a gift: it gets no colour and rests at scale 2 instead of 0.6.
ShapeInfo* BlockShapeSpawner::CreateShapeWithID(SceneObject* shapeContainer, int shapeID,
                                                const BlockColor& shapeColor) {
  const GameReferenceData& data = *GameReferenceData::Instance();
  const SceneObject* const original = shapeID == kBomb      ? data.powerupBombShapeInfoMoldkit
                                      : shapeID == kRainbow ? data.powerupFillShapeInfoMoldkit
                                                            : activeShapeBlockModule->Find(shapeID);
  if (!original) return nullptr;
  const bool gift = shapeID < 0;
  auto* const piece = SceneObject::Copy(original, object())->Get<ShapeInfo>();
  piece->object()->SetName(Concat("Piece", shapeContainer->Get<BlockSpawnerNode>()->spawnerId + 1));
  piece->Init(gift ? BlockColor{} : shapeColor, object(), shapeContainer->worldPosition(),
              gift ? 2 : 0.6f, 1, ShapeInfo::SHAPE_SRC_SHAPE_SPAWNER);
  return piece;
}

// ---- what fits ----

// The first in which it fits, from its own on; -1 when there is none.
static int FittingHeading(ShapeInfo& piece) {
  // Held at 1 and fitting at 3, a piece is tried at 1, 2 and 3; the loop has then turned it on to
  // 0, so the old heading must be put back.
  const int held = piece.RotationHeading();
  int fitting = -1;
  Cells cells;
  for (int turns = 0; turns < 4 && fitting < 0; ++turns) {
    if (Game().CanPlaceShape(&piece, cells)) fitting = piece.RotationHeading();
    piece.RotateShape(true, true);
  }
  piece.SetRotation(held);
  return fitting;
}

// A heading of -1 never equals the piece's own, so a piece that fits nowhere is marked
// unplaceable. The icon shows only on pieces that fit after a turn.
void BlockShapeSpawner::CheckIfAvailableShapesArePlaceable() {
  if (!Game().IsRunning()) return;
  for (int slot = 0; slot < kSlots; ++slot) {
    ShapeInfo* const piece = spawnedShapes[size_t(slot)];
    if (piece) {
      const int heading = FittingHeading(*piece);
      piece->SetPlaceableStatus(heading == piece->RotationHeading(), heading);
    }
    ToggleRotationIcon(slot, piece && !piece->Placeable && piece->PlaceableWithRotation());
  }
  Game().OnShapesChecked(!IsAllPiecesUnplaceable());
}

void BlockShapeSpawner::ToggleRotationIcon(int iconIndex, bool isVisible) {
  Image& icon = *rotateShapeIcon.at(size_t(iconIndex));
  Tween& pulse = rotationIconSeq.at(size_t(iconIndex));
  pulse.Kill();
  icon.SetAlpha(0);
  if (!isVisible) return;
  SlabwisePlayer::Instance()->rotationPrompted[Game().CurrentGameMode()] = true;
  pulse = Tween::Alpha(icon.object(), 1, 1.25f)
              .SetEase(Ease::kInOutQuad)
              .SetLoops(-1, Loop::kBackAndForth);
}

static bool Fits(const ShapeInfo* piece) {
  return piece && (piece->Placeable || piece->PlaceableWithRotation());
}

SceneObject* BlockShapeSpawner::AnyUnplaceablePieces() const {
  for (const ShapeInfo* const piece : spawnedShapes)
    if (piece && !Fits(piece)) return piece->object();
  return nullptr;
}

// Empty slots count as not fitting, so this is also true of an empty tray, unlike IsStuck.
bool BlockShapeSpawner::IsAllPiecesUnplaceable() const {
  return std::ranges::none_of(spawnedShapes, Fits);
}

// Tests the board anew instead of reading the flags of the last check, which may be out of date
// once the board has changed.
bool BlockShapeSpawner::IsStuck() const {
  return !IsEmpty() && std::ranges::none_of(spawnedShapes, [](ShapeInfo* piece) {
    return piece && FittingHeading(*piece) >= 0;
  });
}

bool BlockShapeSpawner::IsChecking() const {
  return opening_.running() || check_.active();
}

// ---- the slots ----

void BlockShapeSpawner::DestroyShape(int containerIndex) {
  if (const ShapeInfo* const piece = spawnedShapes.at(size_t(containerIndex)))
    piece->object()->Destroy();
  ToggleRotationIcon(containerIndex, false);
}

void BlockShapeSpawner::DestroyShapes() {
  for (int slot = 0; slot < kSlots; ++slot) DestroyShape(slot);
}

// Uses check_ for the wait too, so IsChecking covers the time until the new pieces are dealt.
void BlockShapeSpawner::RegenerateNewShapes() {
  DestroyShapes();
  check_.Kill();
  check_ = Tween::Delay(this, 0.1f, {this, [this] { FillShapeContainer(); }}).InRealTime();
}

void BlockShapeSpawner::SetInteractable(bool interactable) {
  for (ShapeInfo* const piece : spawnedShapes)
    if (piece) piece->SetInteractable(interactable);
}

}  // namespace Tessarock
