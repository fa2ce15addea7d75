/*
 * Keeps the state of a round and the words still to be found, and decides when input counts.
 * InitializeGame loads a level in Preparation, BeginGame makes it Active after a pause, and
 * CompleteLevel or EndGame takes it out of play again. Finding words shortens RemainingWords
 * alone; CurrentLevelData stays whole, so OnContinue can offer the same level once more.
 */
#include "minigames/balloons/WordBalloonManager.h"

#include "engine/play/Driver.h"
#include "engine/ui/FadeGroup.h"
#include "minigames/balloons/WordBalloonDataManager.h"
#include "minigames/balloons/WordBalloonGrid.h"
#include "minigames/balloons/WordBalloonGridGenerator.h"
#include "minigames/balloons/WordBalloonUIController.h"
#include "minigames/frame/Hands.h"
#include "minigames/frame/Minigame.h"
#include "minigames/frame/hud/MinigamePause.h"

#include <algorithm>

namespace KVQ::Minigames::WordBalloon {

DESCRIBE(WordBalloonManager, Component) {}

static const Minigame balloons(20, {.id = std::string(WordBalloonManager::MINIGAME_NAME),
                                    .name = "Word Balloon",
                                    .scene = "minigame_balloons",
                                    .sprite = "Icon_WordBalloons",
                                    .unlockLevel = 20,
                                    .dlcPack = "balloons",
                                    .deeplinkIndex = 17});

WordBalloonLevelData WordBalloonManager::GetFTUXLevelData() {
  // The ids are those of the full block, even for words that line up later. GREEN is the whole of
  // column 2; once that closes, R, E and D at 1, 3 and 4 are neighbours. When they pop, 8, 10 and
  // 11 rise between O and G to make ORANGE.
  WordBalloonLevelData level{
      .gridData = {},
      .columnLimit = 7,
      .category = "Colors",
      .requiredWords = {"GREEN", "RED", "ORANGE"},
      .gridSolutionData = {
          {"GREEN", {2, 9, 16, 23, 30}}, {"RED", {1, 3, 4}}, {"ORANGE", {0, 8, 10, 11, 5, 6}}}};
  // The spaces hold the columns in place and are trimmed to empty cells, 5 * 7 = 35 in all.
  for (const char* row : {"ORGEDGE", " RRAN  ", "  E    ", "  E    ", "  N    "})
    for (const std::string& letter : Letters(row)) level.gridData.push_back(Trim(letter));
  return level;
}

WordBalloonLevelData WordBalloonManager::NewLevel() const {
  if (IsFTUX()) return GetFTUXLevelData();
  const WordBalloonWordData words =
      WordBalloonDataManager::GetWords(WordBalloonEcon::GetAmountOfWords(CurrentPlayerLevel), true);
  WordBalloonLevelData level = WordBalloonGridGenerator::Instance().Generate(words.requiredWords);
  level.category = words.category;
  return level;
}

void WordBalloonManager::InitializeGame(const WordBalloonLevelData* existingData) {
  MinigameState = GameState::Preparation;
  // Has to precede NewLevel, which takes the number of words from it.
  CurrentPlayerLevel = PlayerLevel();
  CurrentLevelData = existingData ? *existingData : NewLevel();
  RemainingWords = CurrentLevelData.requiredWords;
}

void WordBalloonManager::BeginGame() {
  After(1, "StartGame", {this, &WordBalloonManager::StartGame});
}

void WordBalloonManager::StartGame() {
  MinigameState = GameState::Active;
  OnMinigameBegin();
}

void WordBalloonManager::CompleteLevel() {
  // Set before the callback, so that TakesInput is already false while it runs.
  MinigameState = GameState::Preparation;
  OnLevelComplete();
}

void WordBalloonManager::EndGame() {
  MinigameState = GameState::GameOver;
  OnMinigameEnd();
}

bool WordBalloonManager::TakesInput() const {
  return MinigameState == GameState::Active && !IsHeld();
}

bool WordBalloonManager::IsWordRequired(std::string_view submittedWord) const {
  return std::ranges::count(CurrentLevelData.requiredWords, submittedWord) > 0;
}

// Also true for a word the level never had, as it only looks for absence from RemainingWords. Once
// RED has popped, this and IsWordRequired are both true for it; for BLUE only this one is.
bool WordBalloonManager::HasWordBeenSubmitted(std::string_view submittedWord) const {
  return std::ranges::count(RemainingWords, submittedWord) == 0;
}

void WordBalloonManager::MarkWordAsFound(const std::string& submittedWord) {
  std::erase(RemainingWords, submittedWord);
}

// ---- for the frame ----

void WordBalloonManager::Begin(int) {
  WordBalloonUIController::Instance()->ProceedToNewLevel();
}

// The same block again.
void WordBalloonManager::OnContinue() {
  WordBalloonUIController::Instance()->StartOver(&CurrentLevelData);
}

void WordBalloonManager::GiveWay(Window) {
  WordBalloonUIController::Instance()->levelCompleteOverlay->object()->SetActive(false);
}

// A move is a word.
DriverAnswer WordBalloonManager::Solve(Hands& hands, int moves) {
  const WordBalloonGrid& grid = *WordBalloonGrid::Instance();
  hands.Await([this] { return TakesInput(); });
  for (; moves > 0 && !RemainingWords.empty(); --moves) {
    // Lets the balloons come to rest in their slots first: 0.55 + 0.15 = 0.7 seconds.
    hands.Wait(WordBalloonLetterTile::kRiseSeconds + 0.15);
    const std::vector<int> ids = grid.GetSolvableSlotSequence();
    // Input is checked again because the round may have stopped during the wait.
    if (!TakesInput() || ids.empty()) return DriverAnswer::Error("no word can be popped now");
    const size_t before = RemainingWords.size();
    // The two ends are enough, since a swipe selects the straight run between them.
    hands.Touch({grid.GetSlotFromUid(ids.front())->object()->worldPosition(),
                 grid.GetSlotFromUid(ids.back())->object()->worldPosition()});
    // A popped word leaves RemainingWords, so an unchanged size means the swipe had no effect.
    if (RemainingWords.size() == before) return DriverAnswer::Error("the word did not pop");
  }
  // Reached as well with moves to spare, when the words run out first.
  return DriverAnswer::Ok();
}

}  // namespace KVQ::Minigames::WordBalloon
