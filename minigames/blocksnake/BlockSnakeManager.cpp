/*
 * Runs a round from the word list to the finished track. StartGame makes the rows and gives each
 * row of words a random entry, lets the streamer build them, then puts the snake at the start.
 * That order matters, as the streamer looks up rows and words while it builds. Later calls from
 * the frame go on to the streamer or the snake.
 */
#include "minigames/blocksnake/BlockSnakeManager.h"

#include "engine/scene/Resources.h"
#include "engine/scene/World.h"
#include "minigames/blocksnake/BlockSnakeController.h"
#include "minigames/blocksnake/BlockSnakeLevelStreamer.h"
#include "minigames/blocksnake/BlockSnakeUIController.h"
#include "minigames/frame/Minigame.h"
#include "minigames/frame/MinigameManager.h"
#include "minigames/frame/windows/MinigamesUIController.h"

namespace KVQ::Minigames::SnackBlock {

DESCRIBE(BlockSnakeManager, Component) {
  REQUIRED(streamer, uiCont, mySnake);
}

static const Minigame blockSnake(70, {.id = "BlockSnake",
                                      .name = "Word Snake",
                                      .scene = "minigame_blocksnake",
                                      .sprite = "Icon_BlockSnake",
                                      .unlockLevel = 30,
                                      .dlcPack = "blocksnake",
                                      .deeplinkIndex = 4});

void BlockSnakeManager::OnStart() {
  // The step applies beyond this game, so OnDestroyed sets it to 0.02 again.
  Time::SetFixedStep(0.01f);
  ReadWords();
  if (!parsedWordData.empty()) return Play(MINIGAME_NAME, "Snake");
  Log::Error("Word Snake has no words");
  if (auto* const windows = MinigamesUIController::Instance()) windows->ShowLevelLoadError();
}

void BlockSnakeManager::OnDestroyed() {
  Time::SetFixedStep(0.02f);
  KestrelSingleton::OnDestroyed();
}

void BlockSnakeManager::ReadWords() {
  const std::string file = Resources::Text("minigames/blocksnake/word_data").value_or("");
  for (const Json& words : Json::Parse(file).value_or(Json())) {
    // An entry needs one correct word and a wrong one for each column, so kColumns + 1 at least.
    // Shorter ones are skipped.
    if (words.size() <= kColumns) continue;
    // Added before the entry itself, so the size is the index it is about to get.
    randomSet.add(int(parsedWordData.size()), 1);
    std::vector<std::string>& entry = parsedWordData.emplace_back();
    for (const Json& word : words) entry.push_back(word.Text());
  }
}

BlockSnakeUIController* BlockSnakeManager::GetUIController() const {
  return uiCont;
}

bool BlockSnakeManager::IsFrozen() const {
  return uiCont->showingFtux;
}

bool BlockSnakeManager::IsFirstPlay() const {
  return inMinigameFramework && PlayerLevel() == 0;
}

float BlockSnakeManager::getSpeedForLevel() const {
  // The result is seconds a row, so smaller is faster: 0.425 at level 0, about 0.365 at level 100.
  // Outside the framework it counts as level 1.
  return 0.425f * std::pow(0.99849f, inMinigameFramework ? float(PlayerLevel()) : 1);
}

// ---- a track ----

void BlockSnakeManager::StartGame(bool reset) {
  GenerateLevelData();
  streamer->Spawnlevel();
  mySnake->Init(reset);
  hasFTUXCollided = false;
  if (IsFirstPlay()) uiCont->ShowFTUX();
}

void BlockSnakeManager::GenerateLevelData() {
  constexpr int kSectionsAlone = 5;
  myLevelData = MakeTrack(
      inMinigameFramework ? Session().GetLevelsToNextCheckpoint() : kSectionsAlone, IsFirstPlay());
  currentWordRowIndexDict.clear();
  for (int row = 0; row < std::ssize(myLevelData); ++row)
    if (IsWordRow(myLevelData[row])) AddToRandomWordRowIndexes(row);
}

void BlockSnakeManager::AddToRandomWordRowIndexes(int row) {
  // Refilled once every entry is drawn, so a track may have more rows of words than there are
  // entries.
  if (randomSet.remainingCount() == 0) randomSet.reset();
  currentWordRowIndexDict[row] = randomSet.roll();
}

const std::string& BlockSnakeManager::GetWordForRowColumnIndex(int row, int column) const {
  // The row must be one that GenerateLevelData registered; at() throws for others.
  return parsedWordData[currentWordRowIndexDict.at(row)][column];
}

// Beyond the last checkpoint no window ends a track.
void BlockSnakeManager::OnUpdate() {
  // A track of 40 rows is replaced once the snake is past row 41. The false lets it keep its
  // segments.
  if (!IsPaused() && mySnake->place().y > float(myLevelData.size() + 1)) StartGame(false);
}

// ---- what happens ----

void BlockSnakeManager::Begin(int) {
  // The track is already standing from StartGame, so a new level only extends it.
  streamer->SpawnNextSections();
}

void BlockSnakeManager::OnContinue() {
  mySnake->BeginContinue();
}

void BlockSnakeManager::DisableAvoidText() {
  if (avoidText) avoidText->SetActive(false);
  // Set even when there is no text, so that OnTouched stops calling until the next StartGame.
  hasFTUXCollided = true;
}

void BlockSnakeManager::Instance_OnInjectTracking(Json& facts) {
  facts.Set("Total Lives Used", mySnake->LivesUsed());
}

}  // namespace KVQ::Minigames::SnackBlock
