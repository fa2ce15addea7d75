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

using This = BlockSnakeManager;
static const auto described = Describe<This, Component>("BlockSnakeManager")
                                  .Required("streamer", &This::streamer)
                                  .Required("uiCont", &This::uiCont)
                                  .Required("mySnake", &This::mySnake);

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

void This::OnStart() {
  Time::SetFixedStep(0.01f);
  ReadWords();
  JoinFramework();
  MinigameAudioController::Instance()->StartMusic();
  if (!parsedWordData.empty()) return StartGame(true);
  Log::Error("Word Snake has no words");
  if (auto* const windows = MinigamesUIController::Instance()) windows->ShowLevelLoadError();
}

void This::OnDestroyed() {
  Time::SetFixedStep(0.02f);
  KestrelSingleton::OnDestroyed();
}

void This::ReadWords() {
  const std::string file = Resources::Text("minigames/blocksnake/word_data").value_or("");
  for (const Json& words : Json::Parse(file).value_or(Json())) {
    if (words.size() <= kColumns) continue;
    randomSet.add(int(parsedWordData.size()), 1);
    std::vector<std::string>& entry = parsedWordData.emplace_back();
    for (const Json& word : words) entry.push_back(word.Text());
  }
}

void This::JoinFramework() {
  if (!MinigameManager::Instance()) return Log::Error("Snake: No Minigame Manager");
  if (MinigameManager::CurrentMinigameId() != MINIGAME_NAME)
    return Log::Error("Snake: Minigame Mismatch");
  inMinigameFramework = true;
  Session().OnRestartMinigame.Add(this, &This::OnRestartFromCheckpoint);
  Session().OnContinueMinigame.Add(this, &This::OnContinue);
  Session().OnCheckpointRankUpContinue.Add(this, &This::OnRankUpContinue);
  Session().TogglePopupWindow.Add(this, &This::TogglePopupWindow);
  Session().OnInjectTracking.Add(this, &This::Instance_OnInjectTracking);
}

BlockSnakeUIController* This::GetUIController() const {
  return uiCont;
}

bool This::IsPaused() const {
  const MinigameManager* const session = MinigameManager::Instance();
  return isPaused || pausedByPlayer_ || uiCont->showingFtux ||
         (session && session->IsInterrupted());
}

bool This::IsFirstPlay() const {
  return inMinigameFramework && Session().currentPlayerLevel == 0;
}

float This::getSpeedForLevel() const {
  return 0.425f * std::pow(0.99849f, inMinigameFramework ? float(Session().currentPlayerLevel) : 1);
}

void This::UpdateSlider() const {
  if (auto* const bar = MinigamesCheckpointSlider::Instance()) bar->UpdateUI();
}

// ---- a track ----

void This::StartGame(bool reset) {
  GenerateLevelData();
  streamer->Spawnlevel();
  mySnake->Init(reset);
  isPaused = pausedByPlayer_ = hasFTUXCollided = false;
  if (IsFirstPlay()) uiCont->ShowFTUX();
  UpdateSlider();
}

void This::GenerateLevelData() {
  constexpr int kSectionsAlone = 5;
  myLevelData = MakeTrack(
      inMinigameFramework ? Session().GetLevelsToNextCheckpoint() : kSectionsAlone, IsFirstPlay());
  currentWordRowIndexDict.clear();
  for (int row = 0; row < std::ssize(myLevelData); ++row)
    if (IsWordRow(myLevelData[row])) AddToRandomWordRowIndexes(row);
}

void This::AddToRandomWordRowIndexes(int row) {
  if (randomSet.remainingCount() == 0) randomSet.reset();
  currentWordRowIndexDict[row] = randomSet.roll();
}

const std::string& This::GetWordForRowColumnIndex(int row, int column) const {
  return parsedWordData[currentWordRowIndexDict.at(row)][column];
}

// Beyond the last checkpoint no window ends a track.
void This::OnUpdate() {
  if (!IsPaused() && mySnake->place().y > float(myLevelData.size() + 1)) StartGame(false);
}

// ---- what happens ----

void This::HandleComplete() {
  if (isPaused) return;
  isPaused = inMinigameFramework && Session().HandleLevelComplete();
  if (!isPaused) streamer->SpawnNextSections();
  UpdateSlider();
}

void This::HandleFailed() {
  if (std::exchange(isPaused, true)) return;
  if (!inMinigameFramework) return StartGame(true);
  Session().HandleLevelFailed();
}

void This::OnContinue() {
  mySnake->BeginContinue();
  isPaused = false;
}

void This::TogglePopupWindow(bool showing) {
  uiCont->HideUIForPopup(showing);
}

void This::OnPauseInput(bool paused) {
  pausedByPlayer_ = paused;
  UpdateSlider();
}

void This::DisableAvoidText() {
  if (avoidText) avoidText->SetActive(false);
  hasFTUXCollided = true;
}

void This::Instance_OnInjectTracking(Json& facts) {
  facts.Set("Total Lives Used", mySnake->LivesUsed());
}

}  // namespace KVQ::Minigames::SnackBlock
