/*
 * Builds the tiles of a level, turns taps into matches and plays back what a match has changed.
 * LoadLevel makes the tiles hidden; LoadTiles places them, lets them appear and then opens the
 * board for taps and timers. SelectTile gathers two tiles and ValidatePairPath changes the level's
 * data at once. The screen follows in routines: StartRemovingTiles, then MoveTiles if a slide is
 * due, then SetTilesPositions if a reshuffle is due. The flags needsMovementUpdate and
 * shuffleUpdate stay set until the screen has caught up with the data.
 */
#include "games/pairs/board/PSQBoardController.h"

#include "app/timing/FrameSkipper.h"
#include "common/Localization.h"
#include "common/Prices.h"
#include "engine/data/Log.h"
#include "engine/scene/Type.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/FadeGroup.h"
#include "engine/ui/graphics/Image.h"
#include "games/pairs/board/PSQLineDrawer.h"
#include "games/pairs/play/PSQGameplayController.h"
#include "games/pairs/play/PSQPointsCollectAnimation.h"
#include "games/pairs/play/PSQUIController.h"
#include "ui/audio/Play.h"

namespace KVQ::Pairsnap {

DESCRIBE(PSQBoardController, Component) {
  REQUIRED(tileMoldkit, gameBoardRoot, boardSize, tray, sockets, slideMark, lineDrawer);
  FIELDS(ftuxIndicator, tileSize, turningArrow);
}

void PSQBoardController::InitKestrelSingleton() {
  frameSkipper = GetOrAdd<FrameSkipper>();
}

// Null for an empty cell. Otherwise the grid holds an index into tiles, so no tile may leave that
// list or change its place in it.
PSQGridTile* PSQBoardController::TileAt(GridPos cell) const {
  return tilesIndex[cell] == EMPTY_TILE ? nullptr : tiles[tilesIndex[cell]].get();
}

// ---- opening ----

void PSQBoardController::LoadLevel(PSQLevel& level) {
  LayOut(level);
  // By reference, because Setup keeps the address: the level's list must not grow or move while
  // the tiles live.
  for (PSQTileData& data : level.LevelTiles) {
    SceneObject* const tile = SceneObject::Copy(tileMoldkit, gameBoardRoot);
    tile->SetName(Concat("Tile", tiles.size()));
    tile->SetActive(false);
    tiles.emplace_back(tile->Get<PSQGridTile>())->Setup(data);
  }
  if (PSQLevel::IsNew()) PlaceTimedObjects();
  Log::Info(Format("movementMechanic:{0} Bombs:{1} Chests:{2}", NameOf(movementMechanic),
                   NameOf(level.BombMechanic), level.ChestReward));
  Log::Info(TilesToString());
  StartRoutine(LoadTiles());
}

// Collection items come after the snapshot, or every restart would bring them again.
void PSQBoardController::PlaceTimedObjects() {
  SetTimedObject(int(CurrentLevel->BombMechanic), false, PSQTileData::Type::Bomb);
  SetTimedObject(CurrentLevel->ChestReward, true, PSQTileData::Type::ChestReward);
  CurrentLevel->SaveStartToJSON();
  SetupCollections(CurrentLevel->collectionItems);
  CurrentLevel->SaveToJSON();
}

// The order counts: the tiles need the places of the cells, and the timers are hooked up last, so
// that no bomb goes off while the tiles still appear.
Routine PSQBoardController::LoadTiles() {
  co_await EndOfFrame();
  CalculateNodesPositions();
  co_await SetTilesPositions(false, false);
  co_await InitialBoardAnimation();

  opened_ = true;
  auto* const game = PSQGameplayController::Instance();
  // Seconds already played, so a resumed level goes on with partly used timers: of 300 in total
  // with 240 remaining, the tiles start at 60.
  for (const auto& tile : tiles)
    tile->InitTimeTiles(CurrentLevel->totalTime - CurrentLevel->timeRemaining);
  frameSkipper->updateLogic = {this, &PSQBoardController::UpdateTilesTimer};
  game->OnBoardWasLoaded();
}

// Lists the cells row by row, as NodePosition reads them, with the middle of the board at zero and
// row 0 on top. With 4 by 4 cells of 140, cell (0,0) lies at (-210, 210).
void PSQBoardController::CalculateNodesPositions() {
  nodesPositions.clear();
  for (int y = 0; y < Height; ++y)
    for (int x = 0; x < Width; ++x)
      nodesPositions.push_back(tileSize * Vec2{x - (Width - 1) / 2.f, (Height - 1) / 2.f - y});
  sockets->SetSize(tileSize * Vec2{Width - 2.f, Height - 2.f});
  tray->SetSize(tileSize * Vec2{Width - 0.9f, Height - 0.9f});  // a line just passes the tiles
  tray->SetActive(true);
  if (movementMechanic == PSQMovementMechanic::FOUR_DIRECTIONS)
    for (SceneObject* const arrow : slideMark->children())
      arrow->Get<Image>()->SetSprite(turningArrow);
  FitBoard();
  MarkSlide();
}

// Takes the tighter of the two ratios, but 1.4 at most. With 10 by 10 cells of 140 the board needs
// 1316 each way, so an area of 658 by 1000 gives a scale of 0.5. A result of zero or less, as from
// an area without size, keeps the former scale.
void PSQBoardController::FitBoard() {
  const Vec2 room = tileSize * Vec2{Width - 0.6f, Height - 0.6f};
  const float scale = std::min({boardSize->width() / room.x, boardSize->height() / room.y, 1.4f});
  if (scale > 0) gameBoardRoot->SetScale(scale);
}

// At the side to which the tiles will slide after the next match.
void PSQBoardController::MarkSlide() {
  slideMark->SetActive(movementMechanic != PSQMovementMechanic::NO_MOVEMENT);
  // Here y points up, while rows count downward: y = -1 turns the arrows by 180 degrees, and
  // PerformMovement then sends the tiles to the highest row.
  const auto [x, y] = movDirections[NextDirection()];
  slideMark->SetRotation(x ? -90.f * float(x) : y < 0 ? 180.f : 0.f);
  slideMark->SetPosition(tileSize * Vec2{float(x) * (Width - 1.44f), float(y) * (Height - 1.44f)} /
                         2);
}

Routine PSQBoardController::InitialBoardAnimation() {
  co_await Seconds(InitialAnimDuration);
  float last = 0;
  for (const auto& tile : tiles) {
    if (tile->tileData->IsRemoved) continue;
    // HCost is a squared distance, so the root gives the straight way from cell (0,0): a tile at
    // (3,4) waits 5 * 0.05 = 0.25 seconds. The tiles thus appear in a wave from the top left.
    const float delay = DelayDelta * std::sqrt(PSQNode::HCost({}, tile->Location()));
    tile->object()->SetActive(true);
    tile->object()->SetScale(0.01f);
    Tween::Scale(tile->object(), 1, InitialAnimDuration).SetDelay(delay).SetEase(Ease::kOutBack);
    last = std::max(last, delay);
  }
  co_await Seconds(last + InitialAnimDuration);
}

Routine PSQBoardController::SetTilesPositions(bool shuffle, bool setActive) {
  if (shuffle) {
    ResetTiles();
    for (const auto& tile : tiles) tile->ShuffleAnimation();
    // ShuffleAnimation shrinks the tiles for the same 0.4 seconds, so they jump to their new
    // places while they are smallest.
    co_await Seconds(SHUFFLE_DELAY);
    PlaySound(GeneralClip::ShuffleWords);
  }
  for (const auto& tile : tiles) {
    tile->object()->SetPosition(NodePosition(tile->Location()));
    tile->object()->SetActive(setActive && !tile->tileData->IsRemoved);
  }
  shuffleUpdate = false;
  if (shuffle) MoveHint();
}

// ---- taps ----

void PSQBoardController::SelectTile(PSQGridTile* tile) {
  if (!opened_ || tile->tileData->IsRemoved) return;
  if (!PSQGameplayController::Instance()->IsPlaying()) return;
  if (IsLocked()) {
    // While a slide is due, taps are kept for TakeEarlyTaps. With a reshuffle due they are
    // dropped, since the pictures are about to change places.
    if (needsMovementUpdate && !shuffleUpdate) early_.emplace_back(tile)->HighLight();
    return;
  }
  tile->HighLight();
  // Emptied at once, so the second tap ends the choice whatever comes of it: a match, a refusal,
  // or the same tile again, which just loses its mark.
  PSQGridTile* const first = std::exchange(tile_a, nullptr);
  if (!first) {
    tile_a = tile;
    Log::Info("Tile A: ", tile->Location());
    return PlaySound("PairsSelect");
  }
  if (first == tile) return tile->Reset();
  Log::Info("Tile B: ", tile->Location());
  first->IsAMatch(*tile) ? ValidatePairPath(first, tile) : Refuse(first, tile, 0.25f);
}

void PSQBoardController::Refuse(PSQGridTile* tile1, PSQGridTile* tile2, float volume) {
  tile1->ShakeAndReset();
  tile2->ShakeAndReset();
  PlaySound(GeneralClip::WordIncorrect, volume);
}

void PSQBoardController::ValidatePairPath(PSQGridTile* tile1, PSQGridTile* tile2) {
  const std::vector<GridPos> path = LineBetween(IndexOf(tile1), IndexOf(tile2));
  if (path.empty()) {
    Log::Info("Fail Path ");
    PSQGameplayController::Instance()->uiController->TellWhyRefused();
    return Refuse(tile1, tile2, 1);
  }
  Log::Info("Success!! Path: [\"", Join(path, "\",\""), "\"]");
  PSQGameplayController::Instance()->EarnPoints(int(path.size()));
  const std::vector<Vec2> places = GetPathPositions(path);
  lineDrawer->DrawPath(places);
  if (auto* const points = PSQPointsCollectAnimation::Instance()) points->Play(places);
  StartRoutine(StartRemovingTiles(tile1, tile2));

  // hintShown must be off before ResetTiles, which then clears the hint from the remaining tiles.
  // If a hinted tile was matched with a third one, its partner loses the mark too.
  if (tile1->IsAHint() || tile2->IsAHint()) {
    CurrentLevel->hintShown = false;
    Prices::changed();
  }
  RemovePair(IndexOf(tile1), IndexOf(tile2));
  // Before the save, because this clears the timed object in the level's data; a collected one
  // must not come back on resuming.
  tile1->OnTileRemoved();
  tile2->OnTileRemoved();
  ResetTiles();
  if (!isLevelCompleted) return CurrentLevel->SaveToJSON();
  frameSkipper->updateLogic = nullptr;
  PSQGameplayController::Instance()->GetOrAdd<FadeGroup>()->SetTakesInput(false);
  PSQGameplayController::Instance()->OnLevelCompleted();
}

void PSQBoardController::ResetTiles() {
  tile_a = nullptr;
  early_.clear();
  for (const auto& tile : tiles) {
    // Skipping removed tiles leaves a matched pair its outline while it shrinks away.
    if (tile->tileData->IsRemoved) continue;
    if (!CurrentLevel->hintShown) tile->ResetHint();
    tile->Reset();
  }
}

void PSQBoardController::Hack_GrantMatch() {
  if (IsReady() && validPair) ValidatePairPath(TileAt(validPair->first), TileAt(validPair->second));
}

// ---- after a match ----

void PSQBoardController::ProgressiveMatchSound() {
  PlayAnySound("match", 0.25f);
}

// What follows a match is left to the newest one, whose tiles are the last to go.
Routine PSQBoardController::StartRemovingTiles(Ref<PSQGridTile> tileA, Ref<PSQGridTile> tileB) {
  // Say match 2 starts 0.3 seconds after match 1. When match 1 gets to its checks, matches_ is 2,
  // so it leaves the line alone and just tells the listeners; match 2 clears the line and goes on
  // to the slide or reshuffle.
  const int match = ++matches_;
  ProgressiveMatchSound();
  co_await Seconds(0.4);
  tileA->Hide();
  tileB->Hide();
  if (match == matches_) lineDrawer->ClearPath();
  // Hide takes 0.4 seconds, so both tiles are gone before others slide into their cells.
  co_await Seconds(0.5);
  match == matches_ ? OnRemoveTilesFinish() : OnValidMatchSubmitted();
}

// Takes one stage at a time: a slide goes first and calls this again at its end, then comes a
// reshuffle, and the listeners are told if neither is due. A reshuffle still running is not
// started twice.
void PSQBoardController::OnRemoveTilesFinish() {
  if (needsMovementUpdate) {
    StartRoutine(MoveTiles());
    return;
  }
  MarkSlide();
  if (shuffleUpdate) {
    if (shuffling_.running()) return;
    PSQGameplayController::Instance()->uiController->Tell(
        Localization::Localize("psq_no_pairs", "No more pairs: the pictures change places"));
    shuffling_ = StartRoutine(SetTilesPositions(true, true));
  } else {
    OnValidMatchSubmitted();
  }
}

void PSQBoardController::addOnValidMatchSubmittedAction(const Action& callback) {
  // Removed first, so that a callback added twice is still called once.
  OnValidMatchSubmitted.Remove(callback);
  OnValidMatchSubmitted.Add(callback);
}

Routine PSQBoardController::MoveTiles() {
  co_await EndOfFrame();
  Tween::Scale(slideMark, 1, 0.5f).From(1.6f);
  float longest = 0;
  std::vector<SceneObject*> moved;
  for (const auto& tile : tiles) {
    const Vec2 target = NodePosition(tile->Location());
    const float cells = tile->object()->position().DistanceTo(target) / tileSize.x;
    if (!tile->IsActive() || cells < 0.01f) continue;
    // By the root of the distance, so that long ways do not drag: 1 cell takes 0.2 seconds, 4
    // cells take 0.4.
    const float seconds = std::sqrt(cells) / TILES_SPEED;
    Tween::Move(tile->object(), target, seconds).SetEase(Ease::kInExpo);
    longest = std::max(longest, seconds);
    moved.push_back(tile->object());
  }
  co_await Seconds(longest);
  for (SceneObject* const tile : moved)  // seen to arrive
    Tween::Scale(tile, 1, 0.3f).From(0.85f).SetEase(Ease::kOutBack);
  PlaySound("PairsSlide");
  // Must be cleared before OnRemoveTilesFinish, which would otherwise start another slide.
  needsMovementUpdate = false;
  LoadPathdFindingAndValidateBoard();
  // With a reshuffle due the hint can wait: SetTilesPositions moves it at the end.
  shuffleUpdate ? CurrentLevel->SaveToJSON() : MoveHint();
  OnRemoveTilesFinish();
  TakeEarlyTaps();
}

// A match among them may set the board in motion again; the rest then waits once more.
void PSQBoardController::TakeEarlyTaps() {
  // SelectTile may add to early_ and a match clears it, so the loop runs over a list that has been
  // taken out.
  for (const auto& tile : std::exchange(early_, {})) SelectTile(tile);
}

// ---- power-ups and timed objects ----

void PSQBoardController::ShufflePowerUp() {
  shuffleUpdate = true;
  ShuffleBoard();
  LoadPathdFindingAndValidateBoard();
  shuffling_ = StartRoutine(SetTilesPositions(true, true));
  // Saves the new order while the tiles are still moving, so leaving the game now does not bring
  // the old one back.
  CurrentLevel->SaveToJSON();
}

void PSQBoardController::ShowHint(bool isFtux) {
  if (isLevelCompleted) return;
  if (!validPair) return Log::Error("PSQBoardController :: No hint available on current level");
  TileAt(validPair->first)->HighLightHint(isFtux);
  TileAt(validPair->second)->HighLightHint(isFtux);
}

void PSQBoardController::RemindOfHint() {
  for (const auto& tile : tiles)
    if (tile->IsAHint()) tile->PlayHintAnimation();
}

// The board has changed: the pair that was lit may have been parted.
void PSQBoardController::MoveHint() {
  if (!CurrentLevel->hintShown) return;
  for (const auto& tile : tiles) tile->ResetHint();
  ShowHint(false);
}

void PSQBoardController::UpdateTilesTimer() {
  const int elapsed = PSQGameplayController::Instance()->TimeElapsed();
  for (const auto& tile : tiles) tile->UpdateTimer(elapsed);
}

void PSQBoardController::NoBombs() {
  CurrentLevel->BombMechanic = PSQBombMechanic::NO_BOMB;
  for (const auto& tile : tiles) tile->DisableBomb();
  CurrentLevel->SaveToJSON();
}

void PSQBoardController::UpdateImageSet() {
  GroupTiles();
  for (const auto& tile : tiles) tile->UpdateImageSet();
  // Saved after the tiles were updated, because one with a collection item may have given it up.
  CurrentLevel->SaveToJSON();
}

// ---- places ----

std::vector<Vec2> PSQBoardController::GetPathPositions(const std::vector<GridPos>& path) const {
  std::vector<Vec2> places;
  for (const GridPos cell : path) places.push_back(gameBoardRoot->ToWorld(NodePosition(cell)));
  return places;
}

Vec2 PSQBoardController::GetWordPosition(const PSQGridTile* tile) const {
  return tile->object()->worldPosition();
}

// A matched tile is not found, because OnTileRemoved has set its type to None.
PSQGridTile* PSQBoardController::FirstTileFor(PSQFTUXWindow::Type type) const {
  const auto wanted = type == PSQFTUXWindow::Type::CHEST_OBJECT ? PSQTileData::Type::ChestReward
                                                                : PSQTileData::Type::Collection;
  for (const auto& tile : tiles)
    if (tile->tileData->type == wanted) return tile;
  return nullptr;
}

bool PSQBoardController::SetBoardMask(SceneObject* transform, PSQFTUXWindow::Type type) const {
  if (type == PSQFTUXWindow::Type::NEW_PLAYER) {
    transform->SetSize({tileSize.x * (Width - 1.6f), tileSize.y * (Height - 1.6f) + 100});
    transform->SetScale(gameBoardRoot->scale());
    transform->SetWorldPosition(gameBoardRoot->worldPosition() + Vec2{0, 33});
    return true;
  }
  const PSQGridTile* const tile = FirstTileFor(type);
  if (!tile) return false;
  transform->SetSize(tileSize * gameBoardRoot->scale());
  transform->SetWorldPosition(GetWordPosition(tile));
  return true;
}

}  // namespace KVQ::Pairsnap
