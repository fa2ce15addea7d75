#include "minigames/emojimatch/EmojiMatchController.h"

#include "engine/data/Random.h"
#include "engine/scene/Resources.h"
#include "minigames/emojimatch/EmojiMatchUIController.h"
#include "minigames/frame/Minigame.h"
#include "minigames/frame/MinigameManager.h"
#include "minigames/frame/emoji/EmojiManagerMinigames.h"
#include "minigames/frame/services/MinigameAudioController.h"

#include <cmath>

namespace KVQ::Minigames::EmojiMatch {

DESCRIBE(EmojiMatchController, Component) {
  FIELDS(pairData);
}

static const Minigame emojiMatch(115, {.id = "EmojiMatch",
                                       .name = "Emoji Match",
                                       .scene = "minigame_emojimatch",
                                       .sprite = "Icon_EmojiMatch",
                                       .unlockLevel = 20,
                                       .dlcPack = "emojimatch",
                                       .deeplinkIndex = 13});

static constexpr size_t kHistory = 100;

void EmojiMatchController::OnStart() {
  ParseData();
  EmojiManagerMinigames::Instance()->BuildEmojiLookup();
  if (auto* const session = MinigameManager::Instance()) {
    session->livesOfAContinue = kLives;
    session->OnRestartMinigame.Add(this, &EmojiMatchController::OnRestartMinigame);
    session->OnContinueMinigame.Add(this, &EmojiMatchController::OnRestartMinigame);
    session->OnCheckpointRankUpContinue.Add(this, &EmojiMatchController::OnRestartMinigame);
  }
  MinigameAudioController::Instance()->StartMusic(0);
  Ui().GetAndDisplayLevel();
}

void EmojiMatchController::ParseData() {
  levelData.clear();
  const Json file = Json::Parse(Resources::Text(pairData).value_or("")).value_or(Json());
  for (const Json& level : file) levelData.push_back(level);
  if (levelData.empty()) Log::Error("Emoji Match has no levels");
}

Json EmojiMatchController::getLevel() {
  if (levelData.empty()) return {};
  std::swap(Random().Pick(levelData), levelData.back());
  const Json level = usedData.emplace_back(std::move(levelData.back()));
  levelData.pop_back();
  if (usedData.size() >= kHistory || levelData.empty()) {
    levelData.push_back(std::move(usedData.front()));
    usedData.pop_front();
  }
  return level;
}

float EmojiMatchController::getLevelDuration() {
  const MinigameManager* const session = MinigameManager::Instance();
  const int level = session ? session->currentPlayerLevel : Random().Below(400);
  return session && level < 1 ? kUntimed : 5 * std::pow(0.9981618f, float(level - 2));
}

bool EmojiMatchController::ShouldReset() {
  if (--lives > 0) return true;
  MinigameManager* const session = MinigameManager::Instance();
  if (session)
    session->HandleLevelFailed();
  else
    lives = kLives;
  return !session;
}

void EmojiMatchController::OnRestartMinigame() {
  lives = kLives;
  Ui().UnpauseForRestart();
  Ui().GetAndDisplayLevel();
}

void EmojiMatchController::PauseHack() {
  Ui().SetTimerSpeedForHack(0.1f);
}

void EmojiMatchController::StopTimerHack() {
  Ui().SetTimerSpeedForHack(0);
}

void EmojiMatchController::ResumeTimerHack() {
  Ui().SetTimerSpeedForHack(1);
}

}  // namespace KVQ::Minigames::EmojiMatch
