#include "minigames/blocksnake/BlockSnakeManager.h"

#include "engine/scene/Resources.h"
#include "engine/scene/World.h"
#include "minigames/blocksnake/BlockSnakeController.h"
#include "minigames/blocksnake/BlockSnakeLevelStreamer.h"
#include "minigames/blocksnake/BlockSnakeUIController.h"
#include "minigames/frame/Minigame.h"
#include "minigames/frame/MinigameManager.h"
#include "minigames/frame/hud/MinigameHud.h"
#include "minigames/frame/services/MinigameAudioController.h"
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

static MinigameManager& Session() {
  return *MinigameManager::Instance();
}

void BlockSnakeManager::OnStart() {
  Time::SetFixedStep(0.01f);
  ReadWords();
  JoinFramework();
  MinigameAudioController::Instance()->StartMusic();
  if (!parsedWordData.empty()) return StartGame(true);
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
    if (words.size() <= kColumns) continue;
    randomSet.add(int(parsedWordData.size()), 1);
    std::vector<std::string>& entry = parsedWordData.emplace_back();
    for (const Json& word : words) entry.push_back(word.Text());
  }
}

void BlockSnakeManager::JoinFramework() {
  if (!MinigameManager::Instance()) return Log::Error("Snake: No Minigame Manager");
  if (MinigameManager::CurrentMinigameId() != MINIGAME_NAME)
    return Log::Error("Snake: Minigame Mismatch");
  inMinigameFramework = true;
  Session().OnRestartMinigame.Add(this, &BlockSnakeManager::OnRestartFromCheckpoint);
  Session().OnContinueMinigame.Add(this, &BlockSnakeManager::OnContinue);
  Session().OnCheckpointRankUpContinue.Add(this, &BlockSnakeManager::OnRankUpContinue);
  Session().TogglePopupWindow.Add(this, &BlockSnakeManager::TogglePopupWindow);
  Session().OnInjectTracking.Add(this, &BlockSnakeManager::Instance_OnInjectTracking);
}

BlockSnakeUIController* BlockSnakeManager::GetUIController() const {
  return uiCont;
}

bool BlockSnakeManager::IsPaused() const {
  const MinigameManager* const session = MinigameManager::Instance();
  return isPaused || pausedByPlayer_ || uiCont->showingFtux ||
         (session && session->IsInterrupted());
}

bool BlockSnakeManager::IsFirstPlay() const {
  return inMinigameFramework && Session().currentPlayerLevel == 0;
}

float BlockSnakeManager::getSpeedForLevel() const {
  return 0.425f * std::pow(0.99849f, inMinigameFramework ? float(Session().currentPlayerLevel) : 1);
}

void BlockSnakeManager::UpdateSlider() const {
  if (auto* const bar = MinigamesCheckpointSlider::Instance()) bar->UpdateUI();
}

// ---- a track ----

void BlockSnakeManager::StartGame(bool reset) {
  GenerateLevelData();
  streamer->Spawnlevel();
  mySnake->Init(reset);
  isPaused = pausedByPlayer_ = hasFTUXCollided = false;
  if (IsFirstPlay()) uiCont->ShowFTUX();
  UpdateSlider();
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
  if (randomSet.remainingCount() == 0) randomSet.reset();
  currentWordRowIndexDict[row] = randomSet.roll();
}

const std::string& BlockSnakeManager::GetWordForRowColumnIndex(int row, int column) const {
  return parsedWordData[currentWordRowIndexDict.at(row)][column];
}

// Beyond the last checkpoint no window ends a track.
void BlockSnakeManager::OnUpdate() {
  if (!IsPaused() && mySnake->place().y > float(myLevelData.size() + 1)) StartGame(false);
}

// ---- what happens ----

void BlockSnakeManager::HandleComplete() {
  if (isPaused) return;
  isPaused = inMinigameFramework && Session().HandleLevelComplete();
  if (!isPaused) streamer->SpawnNextSections();
  UpdateSlider();
}

void BlockSnakeManager::HandleFailed() {
  if (std::exchange(isPaused, true)) return;
  if (!inMinigameFramework) return StartGame(true);
  Session().HandleLevelFailed();
}

void BlockSnakeManager::OnContinue() {
  mySnake->BeginContinue();
  isPaused = false;
}

void BlockSnakeManager::TogglePopupWindow(bool showing) {
  uiCont->HideUIForPopup(showing);
}

void BlockSnakeManager::OnPauseInput(bool paused) {
  pausedByPlayer_ = paused;
  UpdateSlider();
}

void BlockSnakeManager::DisableAvoidText() {
  if (avoidText) avoidText->SetActive(false);
  hasFTUXCollided = true;
}

void BlockSnakeManager::Instance_OnInjectTracking(Json& facts) {
  facts.Set("Total Lives Used", mySnake->LivesUsed());
}

}  // namespace KVQ::Minigames::SnackBlock
