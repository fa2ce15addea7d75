#include "minigames/riddles/TwoEmojisManager.h"

#include "engine/data/Random.h"
#include "engine/scene/Resources.h"
#include "minigames/frame/Minigame.h"
#include "minigames/frame/MinigameManager.h"
#include "minigames/frame/hud/MinigamePause.h"
#include "minigames/riddles/TwoEmojisFTUXManager.h"
#include "minigames/riddles/TwoEmojisTiles.h"
#include "minigames/riddles/TwoEmojisUIController.h"

#include <algorithm>

namespace KVQ::Minigames::TwoEmojis {

DESCRIBE(TwoEmojisManager, Component) {}

static const Minigame twoEmojis(40, {.id = "TwoEmojis",
                                     .name = "Two Emojis",
                                     .scene = "minigame_twoemojis",
                                     .sprite = "Icon_TwoEmojis",
                                     .unlockLevel = 20,
                                     .dlcPack = "riddles",
                                     .deeplinkIndex = 7});

static constexpr int kTutorialLetters = 9;
static constexpr size_t kRefillAt = 9;

void TwoEmojisManager::Initialize() {
  LoadData();
  MinigameManager* const session = MinigameManager::Instance();
  if (!session) return;
  session->OnRestartMinigame.Add(this, &TwoEmojisManager::ResetLevel);
  session->OnContinueMinigame.Add(this, &TwoEmojisManager::ContinueLevels);
  session->OnCheckpointRankUpContinue.Add(this, &TwoEmojisManager::ContinueToggleUI);
  session->TogglePopupWindow.Add(this, &TwoEmojisManager::TogglePopupWindow);
  session->OnInjectTracking.Add(this, &TwoEmojisManager::Instance_OnInjectTracking);
}

void TwoEmojisManager::OnStart() {
  ResetLevel();
  hasAdded = true;
}

int TwoEmojisManager::GetPlayerCurrentLevel() {
  const MinigameManager* const session = MinigameManager::Instance();
  return session ? session->currentPlayerLevel : 0;
}

// ---- levels ----

void TwoEmojisManager::LoadData() {
  levels.clear();
  const Json file = Json::Parse(Resources::Text("minigames/TwoEmojis/emojis_levels").value_or(""))
                        .value_or(Json());
  for (const Json& row : file)
    levels.emplace_back(int(levels.size()), row["emojis"], row["answer"].Text());
}

// When the draws find none that is short enough, the last one stands; in the tutorial the shortest.
int TwoEmojisManager::DrawLevel() const {
  const int pool = int(levels.size());
  const int most = Tutorial().ftux ? kTutorialLetters
                                   : J2ELevel::GetNumberOfLettersForIndex(GetPlayerCurrentLevel());
  int drawn = Random().Below(pool);
  for (int i = 0; i < pool && levels[drawn].LetterCount() > most; ++i) drawn = Random().Below(pool);
  if (!Tutorial().ftux || levels[drawn].LetterCount() <= most) return drawn;
  return int(std::ranges::min_element(levels, {}, &J2ELevel::LetterCount) - levels.begin());
}

void TwoEmojisManager::LoadLevel() {
  if (levels.empty()) return Log::Error("Two Emojis has no levels");
  const int drawn = DrawLevel();
  currentLevel = levels[drawn];
  if (hasAdded) TrackRemovedLevel(currentLevel);
  levels.erase(levels.begin() + drawn);
  currentAnswerCharacters.assign(currentLevel.LetterCount(), kEmpty);
  ftuxIndex = 0;
  judged_ = false;
  Ui().StartLevel(currentLevel);
  if (levels.size() <= kRefillAt) LoadData();
}

void TwoEmojisManager::ResetLevel() {
  _continuesUsed = 0;
  ContinueLevels();
}

void TwoEmojisManager::ContinueLevels() {
  StopAllRoutines();
  Ui().ToggleUI(true);
  LoadLevel();
}

// ---- the answer ----

bool TwoEmojisManager::TakesInput() const {
  return !judged_ && !Ui().ShouldDisable() && !currentAnswerCharacters.empty();
}

std::optional<char> TwoEmojisManager::GetAnswerNextLetter() const {
  if (ftuxIndex >= currentLevel.LetterCount()) return std::nullopt;
  return currentLevel.StrippedAnswer()[ftuxIndex];
}

void TwoEmojisManager::LetterClick(TwoEmojisItem* tile) {
  if (!TakesInput() || (Tutorial().ftux && tile->letter != GetAnswerNextLetter())) return;
  const size_t cell = currentAnswerCharacters.find(kEmpty);
  currentAnswerCharacters[cell] = tile->letter;
  Ui().OnLetterBlockClicked(tile->letter, int(cell), tile);
  CheckForAnswer();
}

void TwoEmojisManager::AnswerClick(const TwoEmojisAnswer* block,
                                   const std::vector<Ref<TwoEmojisAnswer>>& blocks) {
  if (!TakesInput() || currentAnswerCharacters[block->index] == kEmpty) return;
  for (int i = block->index; i < std::ssize(blocks); ++i)
    if (!blocks[i]->isHinted) ClearCurrentAnswerChar(i);
  Ui().OnAnswerBlockClicked(block->index);
}

void TwoEmojisManager::Hint() {
  std::vector<int> open;
  for (int i = 0; i < std::ssize(currentAnswerCharacters); ++i)
    if (currentAnswerCharacters[i] == kEmpty) open.push_back(i);
  if (open.empty()) return;
  const int cell = Random().Pick(open);
  currentAnswerCharacters[cell] = currentLevel.StrippedAnswer()[cell];
  Ui().Hinted(cell);
  if (!Ui().ShouldDisable()) CheckForAnswer();  // else typed letters are on their way back
}

void TwoEmojisManager::CheckForAnswer() {
  if (judged_ || currentAnswerCharacters.find(kEmpty) != std::string::npos) return;
  judged_ = true;
  const bool correct = currentAnswerCharacters == currentLevel.StrippedAnswer();
  StartRoutine(AnswerFeedback(correct));
  if (correct && Tutorial().ftux) Tutorial().EndFTUX();
}

Routine TwoEmojisManager::AnswerFeedback(bool correct) {
  correct ? Ui().MarkCorrectAnswer() : Ui().MarkWrongAnswer();
  co_await Seconds(kMarkSeconds);
  if (!correct) {
    Ui().DisplayAnswer();
    co_await Seconds(1);
  }
  while (IsHeld()) co_await NextFrame();
  MinigameManager* const session = MinigameManager::Instance();
  _continuesUsed = correct ? 0 : _continuesUsed + 1;
  if (session && !correct) {
    session->HandleLevelFailed();
    Ui().ToggleUI(false);
    co_return;
  }
  if (session) session->HandleLevelComplete();
  LoadLevel();
}

// ---- for the frame ----

void TwoEmojisManager::ContinueToggleUI() {
  Ui().ToggleUI(true);
  Ui().SetLettersInteractable(true);
}

void TwoEmojisManager::TogglePopupWindow(bool showUI) {
  Ui().ToggleUI(!showUI);
}

void TwoEmojisManager::Instance_OnInjectTracking(Json& dictionary) {
  dictionary.Set("Total Continues Used", _continuesUsed);
}

std::string TwoEmojisManager::ReturnWordPool() const {
  std::string text = "CURRENT J2E LEVEL POOL\n";
  for (const J2ELevel& level : levels) text += Format("Level: {0}\n", level.Answer());
  text += "\nJ2E LEVEL GRAVEYARD\n";
  for (const J2ELevel& level : removedLevels) text += Format("Used level: {0}\n", level.Answer());
  return text;
}

}  // namespace KVQ::Minigames::TwoEmojis
