/*
 * Puts the chests of a level on hidden letters, moves them during play and has the collected ones
 * opened before the level ends. During a level no entry leaves mysteryChestTiles; one off the
 * board is marked with -1, so an index means the same chest here and in the manager's stored copy.
 * A scene load hooks this object to the word region, and a level's start resumes stored chests or
 * draws new ones. Found words and hints then collect or shift them, storing each change at once.
 * At the end the stored copy is read again, cleared and paid out.
 */
#include "games/forest/chests/GVQMysteryChestUI.h"

#include "app/NotificationCenter.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/player/Ledger.h"
#include "app/player/PlayerHooks.h"
#include "app/scenes/SceneDictator.h"
#include "engine/data/Random.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/Canvas.h"
#include "games/forest/ForestHooks.h"
#include "games/forest/chests/GVQMysteryChestDisplay.h"
#include "games/forest/chests/GVQMysteryChestFTUXPopup.h"
#include "games/forest/chests/MysteryChestStatView.h"
#include "ui/audio/Play.h"
#include "ui/stage/StagePart.h"
#include "words/board/Cell.h"
#include "words/board/LineWord.h"
#include "words/board/WordRegion.h"
#include "words/levels/GameLevel.h"
#include "words/levels/PlayingLevel.h"

#include <cmath>

namespace Groveline {

// Held twice in turn: by this object during the wait before opening, then by the display.
static constexpr auto kBlocker = LevelCompleteBlockerType::MYSTERY_CHEST;

DESCRIBE(GVQMysteryChestUI, Component) {
  REQUIRED(moldkitMysteryChestTile);
  FIELDS(easeX);
  // InitKestrelSingleton passes this name as text, so the two must be renamed together.
  FUNCTIONS(OnBeforeLevelStart);
}
DESCRIBE(GVQMysteryChestMovingObject, Component) {
  REQUIRED(sunBurst, chestIcon);
}
static const StagePart part(kForestGame, StagePart::Board, 50, "games/forest/chests/OnBoard");

void GVQMysteryChestMovingObject::OnStart() {
  // The angle covers a full turn, so the icon starts anywhere on a circle of radius 300 around its
  // letter; an angle of 0 gives {300, 0}.
  const float angle = Random().FloatFromTo(0.f, 6.2832f);
  sunBurst->SetScale(0);
  Tween::Move(chestIcon, {}, 0.5f).From(Vec2{std::cos(angle), std::sin(angle)} * 300);
  Tween::Alpha(chestIcon, 1, 0.5f).From(0.f);
  Sequence(this)
      .Insert(1, Tween::Scale(chestIcon, 1.3f, 0.4f))
      .Insert(1, Tween::Scale(sunBurst, 2.3f, 0.5f))
      .Insert(1.5f, Tween::Scale(chestIcon, 1, 0.2f))
      .Insert(2, Tween::Alpha(sunBurst, 0, 0.5f));
}

static void UpdateCounter() {
  NotificationCenter::DefaultCenter()->PostNotification(nullptr, MysteryChestStatView::kUpdate);
}

// The first that is hidden to the right of that one; -1: none.
static int NextHiddenCell(const LineWord& line, int after) {
  // With -1 the search begins at the first letter. If letters 0, 2 and 3 are hidden, a chest on 0
  // goes to 2, one on 2 to 3, and one on 3 gets -1.
  for (int cell = after + 1; cell < std::ssize(line.cells); ++cell)
    if (!line.cells[cell]->isShown) return cell;
  return -1;
}

// ---- the start of the level ----

void GVQMysteryChestUI::InitKestrelSingleton() {
  NotificationCenter::DefaultCenter()->AddObserver(this, "OnBeforeLevelStart");
  SceneDictator::Instance()->OnSceneLoaded.Add(this, &GVQMysteryChestUI::OnSceneLoaded);
}

void GVQMysteryChestUI::OnSceneLoaded(SceneType sceneType) {
  // Until a game scene passes these checks both references stay null, and OnWordRegionLoaded
  // returns on that.
  if (sceneType != SceneType::Game || !GVQMysteryChestManager::IsFeatureUnlocked() ||
      PlayerHooks::Get().playingDailyChallenge())
    return;
  mysteryChestManager = GVQMysteryChestManager::Instance();
  wordRegion = WordRegion::instance();
  if (!wordRegion) return;
  wordRegion->addOnPreprocessPlayerTurnAction(this,
                                              &GVQMysteryChestUI::OnWordRegionPreprocessPlayerTurn);
  wordRegion->addOnWordFoundAction(this, &GVQMysteryChestUI::OnWordRegionWordFound);
  wordRegion->addOnHintUsedAtLocation(this, &GVQMysteryChestUI::OnWordRegionHintUsed);
  wordRegion->addOnBeforeLevelCompleteAction(this, &GVQMysteryChestUI::CheckShowChestOnComplete);
}

void GVQMysteryChestUI::OnWordRegionLoaded() {
  if (!wordRegion || !mysteryChestManager || PlayerHooks::Get().playingDailyChallenge()) return;
  mysteryChestTiles.clear();
  const int level = PlayingLevel::GetCurrentPlayerLevelNumber();
  // Before the first level the former value is -1, which counts as new. The same level loaded
  // again without a stored placement, as after its chests were paid, gets no second set.
  const bool isNew = std::exchange(currentAssociatedLevel, level) != level;
  // Collected and lost chests come back too, with -1 as their place, so the counter keeps its
  // total and the indices still match the stored ones.
  if (const ChestLocData* const resumed = mysteryChestManager->PlacementInPlay()) {
    for (const ChestData& chest : resumed->ChestsData)
      mysteryChestTiles.push_back({nullptr, chest.WordIndex, chest.CellIndex, chest.Collected()});
  } else if (isNew) {
    PlaceChests();
  }

  for (const int index : OnBoard())
    mysteryChestTiles[index].ChestTile = SceneObject::Copy(moldkitMysteryChestTile, CellOf(index))
                                             ->Get<GVQMysteryChestMovingObject>();
  // Waits for a level that has a chest on the board, so that the introduction has something to
  // point at.
  if (!OnBoard().empty() && !mysteryChestManager->IsFTUXCompleted()) {
    MetaGame().ShowPanelryMonolith<GVQMysteryChestFTUXPopup>();
    mysteryChestManager->CompleteFTUX();
  }
  UpdateCounter();
}

void GVQMysteryChestUI::PlaceChests() {
  // Cleared before the check below, so an old placement is gone even if no chest is placed now.
  mysteryChestManager->ClearChestLocData(PlayingLevel::CurrentGameplayMode());
  if (!wordRegion->GetCompletedWords().empty()) return;
  const auto& lines = wordRegion->lines;
  const int count = mysteryChestManager->GetRandomChestCount();
  // The first chest may take any available word. For later ones, take a board of 5 words: on the
  // first letter of a 5-letter word, a chest stands on the last letter after the 4 other words and
  // is still there, so that word is left out. In a 4-letter word the fourth step loses it, so that
  // one may be picked.
  for (int chest = 0; chest < count; ++chest) {
    std::vector<int> words = wordRegion->getAvailableLineIndices();
    // A word as long as the board has words could be left for last without losing its chest.
    if (chest > 0)
      std::erase_if(words, [&](int word) { return lines[word]->numLetters >= std::ssize(lines); });
    // Leaves the loop rather than skipping one chest, so the entry added below has the index that
    // Store is given.
    if (words.empty()) break;
    const int word = Random().Pick(words);
    mysteryChestTiles.push_back({nullptr, word, NextHiddenCell(*lines[word], -1)});
    Store(chest);
  }
}

// ---- where they are ----

bool GVQMysteryChestUI::IsChestTileAvailable(int chestIndex) const {
  // The line is checked before LineOf uses it as an index. The upper bounds also keep out a stored
  // place that does not fit this board.
  const MysteryChest& chest = mysteryChestTiles[chestIndex];
  return chest.LineWord >= 0 && chest.LineWord < std::ssize(wordRegion->lines) &&
         chest.CellIndex >= 0 && chest.CellIndex < std::ssize(LineOf(chestIndex).cells);
}

bool GVQMysteryChestUI::IsTileCurrentlyInPlay() const {
  // Also false when the current level is no longer the one the chests were set up for; found words
  // and hints then leave them alone.
  return !OnBoard().empty() &&
         currentAssociatedLevel == PlayingLevel::GetCurrentPlayerLevelNumber();
}

// A fresh list of indices, so callers may take chests off the board while they loop over it. With
// chest 1 of three collected it holds 0 and 2.
std::vector<int> GVQMysteryChestUI::OnBoard() const {
  std::vector<int> chests;
  for (int index = 0; index < std::ssize(mysteryChestTiles); ++index)
    if (IsChestTileAvailable(index)) chests.push_back(index);
  return chests;
}

LineWord& GVQMysteryChestUI::LineOf(int chestIndex) const {
  return *wordRegion->lines[mysteryChestTiles[chestIndex].LineWord];
}

SceneObject* GVQMysteryChestUI::CellOf(int chestIndex) const {
  return LineOf(chestIndex).cells[mysteryChestTiles[chestIndex].CellIndex]->object();
}

// Writes the entry as it stands, so it must be called after the change it is to keep.
void GVQMysteryChestUI::Store(int chestIndex) const {
  const MysteryChest& chest = mysteryChestTiles[chestIndex];
  mysteryChestManager->SetCurrentChestLocData(PlayingLevel::CurrentGameplayMode(),
                                              currentAssociatedLevel, chest.LineWord,
                                              chest.CellIndex, chest.collected, chestIndex);
}

// ---- play ----

void GVQMysteryChestUI::OnWordRegionPreprocessPlayerTurn(bool, const std::string& wordEntered,
                                                         LineWord*, Cell*) {
  // While this flag is set, ShiftMysteryChest returns at once, so no chest steps on.
  if (IsTileCurrentlyInPlay() && LineOf(OnBoard().front()).answer == wordEntered)
    wordRegion->isMovingObjectCollected = true;
}

void GVQMysteryChestUI::OnWordRegionWordFound(const std::string& wordCompleted) {
  if (!IsTileCurrentlyInPlay()) return;
  for (const int index : OnBoard())
    if (LineOf(index).answer == wordCompleted) return CollectMysteryChestIcon(index);
  // Has to come before the shift: a line that is fully shown has no hidden letter left, so
  // shifting its chest would lose it instead of collecting it. The list is then asked for anew,
  // without those just collected.
  CollectFromShownLines();
  for (const int index : OnBoard()) ShiftMysteryChest(index);
}

// Some hints complete a word without telling that it was found.
void GVQMysteryChestUI::CollectFromShownLines() {
  for (const int index : OnBoard())
    if (LineOf(index).isShown) CollectMysteryChestIcon(index);
}

void GVQMysteryChestUI::OnWordRegionHintUsed(Vec2 location) {
  if (!IsTileCurrentlyInPlay()) return;
  // A chest whose line has no hidden letter left stays where it is, to be picked up by
  // CollectFromShownLines.
  for (const int index : OnBoard())
    if (CellOf(index)->worldRect().Contains(location) && LineOf(index).HiddenCellsCount() > 0)
      ShiftMysteryChest(index);
}

void GVQMysteryChestUI::ShiftMysteryChest(int chestIndex) {
  if (wordRegion->isMovingObjectCollected) return;
  MysteryChest& chest = mysteryChestTiles[chestIndex];
  chest.CellIndex = NextHiddenCell(LineOf(chestIndex), chest.CellIndex);
  if (chest.CellIndex < 0) {
    ClearMysteryChest(chestIndex);
  } else {
    // Stored before the tile moves, so a level resumed in between has the chest on its new letter.
    Store(chestIndex);
    SceneObject* const moving = chest.ChestTile->object();
    moving->SetParent(CellOf(chestIndex));
    Tween::Move(moving, {}, 0.2f);
  }
}

void GVQMysteryChestUI::TakeOffBoard(int chestIndex) {
  MysteryChest& chest = mysteryChestTiles[chestIndex];
  // The entry keeps its slot and its collected flag; just its place is wiped.
  chest.LineWord = chest.CellIndex = -1;
  Store(chestIndex);
}

void GVQMysteryChestUI::ClearMysteryChest(int chestIndex) {
  TakeOffBoard(chestIndex);
  if (const Ref<GVQMysteryChestMovingObject> gone =
          std::exchange(mysteryChestTiles[chestIndex].ChestTile, nullptr))
    gone->object()->Destroy();
  UpdateCounter();
}

// It is stored as collected together with its word; the flight is only for the eye.
void GVQMysteryChestUI::CollectMysteryChestIcon(int chestIndex) {
  if (!GVQMysteryChestManager::IsFeatureUnlocked()) return;
  // Set before TakeOffBoard, which stores the entry: flag and empty place are written together.
  mysteryChestTiles[chestIndex].collected = true;
  TakeOffBoard(chestIndex);
  // The target is taken after the flag is set, so it counts this chest. Two collected in one go
  // fly to icons 0 and 1, not both to the same.
  StartRoutine(FlyToCounter(chestIndex, MysteryChestStatView::Instance->GetNextTileIconPosition()));
}

Routine GVQMysteryChestUI::FlyToCounter(int chestIndex, Vec2 target) {
  constexpr int kAboveTheBoard = 4;  // but below windows
  const Ref<SceneObject> flying = mysteryChestTiles[chestIndex].ChestTile->object();
  flying->Add<Canvas>()->SetOrder(kAboveTheBoard);
  co_await Tween::ShakeRotation(flying, 30, 0.5f, 20);
  // The object can be destroyed during the wait, for example with its scene.
  if (!flying) co_return;
  // Height and width run on different curves, which bends the path. One curve for the height first
  // goes a little the wrong way, the other overshoots and comes back.
  Tween::WorldY(flying, target.y, 0.8f).SetEase(Random().Pick(curveY));
  Tween::Rotate(flying, 0, 0.55f);
  Tween::Scale(flying, 0.6f, 0.8f).SetEase(Ease::kInQuad);
  co_await Tween::WorldX(flying, target.x, 0.8f).SetEase(easeX);
  flying->Destroy();
  PlaySound("ChestClick");
  UpdateCounter();
}

void GVQMysteryChestUI::Hack_CollectMysteryChest() {
  if (!OnBoard().empty()) CollectMysteryChestIcon(OnBoard().front());
}

// ---- the end of the level ----

void GVQMysteryChestUI::CheckShowChestOnComplete(const std::shared_ptr<GameLevel>&) {
  // Must run before the placement is read, as it may raise the collected count.
  CollectFromShownLines();
  const ChestLocData* const placement = mysteryChestManager->PlacementInPlay();
  if ((placement && placement->CollectedCount() > 0) ||
      !GVQMysteryChestManager::CardsLeft().empty())
    CollectMysteryChest();
}

void GVQMysteryChestUI::CollectMysteryChest() {
  // The flag stays set until the opened chests are closed, so a second call in between starts
  // nothing.
  if (!GVQMysteryChestManager::IsFeatureUnlocked() || isMysteryChestFlowActive) return;
  isMysteryChestFlowActive = true;
  wordRegion->AddLevelCompleteBlocker(kBlocker, this);
  After(1, "open", {this, &GVQMysteryChestUI::ShowChest});
}

// The chests are paid and forgotten in one frame, so a kill leaves either all or none of that.
// Their raids and attacks come again until they are played.
void GVQMysteryChestUI::ShowChest() {
  wordRegion->RemoveLevelCompleteBlocker(kBlocker);
  // Read again, since a second has passed. The counts are copied out before ClearChestLocData,
  // after which this pointer must not be used.
  const ChestLocData* const placement = mysteryChestManager->PlacementInPlay();
  const int collected = placement ? placement->CollectedCount() : 0;
  // With 3 chests placed and 2 collected, the display gets 2 of 3. Without a placement there are
  // just cards left over, shown as if from one chest.
  const int total = placement ? static_cast<int>(placement->ChestsData.size()) : 1;
  const ChestRewards left = GVQMysteryChestManager::CardsLeft();
  if (collected == 0 && left.empty()) return OnMysteryChestOpenAnimComplete();
  mysteryChestManager->ClearChestLocData(PlayingLevel::CurrentGameplayMode());

  // Lives to the end of the function and so covers both ways of paying below.
  const Ledger::Once prizes(wordRegion->gameLevel->IdOfPrizes());
  if (auto* const display = MetaGame().ShowPanelryMonolith<GVQMysteryChestDisplay>()) {
    wordRegion->AddLevelCompleteBlocker(kBlocker, display);
    return display->Setup(collected > 0 ? GVQWordChestType::None : GVQWordChestType::Gold, left,
                          collected, total,
                          {this, &GVQMysteryChestUI::OnMysteryChestOpenAnimComplete});
  }
  // Without a window the chests are still paid; the drawn types go unused.
  std::vector<GVQWordChestType> unseen;
  mysteryChestManager->OpenMysteryChest(collected, unseen);
  OnMysteryChestOpenAnimComplete();
}

}  // namespace Groveline
