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

using This = EmojiMatchController;
static const auto described =
    Describe<This, Component>("EmojiMatchController").Field("pairData", &This::pairData);

static const Minigame emojiMatch(115, {.id = "EmojiMatch",
                                       .name = "Emoji Match",
                                       .scene = "minigame_emojimatch",
                                       .sprite = "Icon_EmojiMatch",
                                       .unlockLevel = 20,
                                       .dlcPack = "emojimatch",
                                       .deeplinkIndex = 13});

static constexpr size_t kHistory = 100;

static EmojiMatchUIController& Ui() {
  return *EmojiMatchUIController::Instance();
}

void This::OnStart() {
  ParseData();
  EmojiManagerMinigames::Instance()->BuildEmojiLookup();
  if (auto* const session = MinigameManager::Instance()) {
    session->livesOfAContinue = kLives;
    session->OnRestartMinigame.Add(this, &This::OnRestartMinigame);
    session->OnContinueMinigame.Add(this, &This::OnRestartMinigame);
    session->OnCheckpointRankUpContinue.Add(this, &This::OnRestartMinigame);
  }
  MinigameAudioController::Instance()->StartMusic(0);
  Ui().GetAndDisplayLevel();
}

void This::ParseData() {
  levelData.clear();
  const Json file = Json::Parse(Resources::Text(pairData).value_or("")).value_or(Json());
  for (const Json& level : file) levelData.push_back(level);
  if (levelData.empty()) Log::Error("Emoji Match has no levels");
}

Json This::getLevel() {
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

float This::getLevelDuration() {
  const MinigameManager* const session = MinigameManager::Instance();
  const int level = session ? session->currentPlayerLevel : Random().Below(400);
  return session && level < 1 ? kUntimed : 5 * std::pow(0.9981618f, float(level - 2));
}

bool This::ShouldReset() {
  if (--lives > 0) return true;
  MinigameManager* const session = MinigameManager::Instance();
  if (session)
    session->HandleLevelFailed();
  else
    lives = kLives;
  return !session;
}

void This::OnRestartMinigame() {
  lives = kLives;
  Ui().UnpauseForRestart();
  Ui().GetAndDisplayLevel();
}

void This::PauseHack() {
  Ui().SetTimerSpeedForHack(0.1f);
}

void This::StopTimerHack() {
  Ui().SetTimerSpeedForHack(0);
}

void This::ResumeTimerHack() {
  Ui().SetTimerSpeedForHack(1);
}

}  // namespace KVQ::Minigames::EmojiMatch
