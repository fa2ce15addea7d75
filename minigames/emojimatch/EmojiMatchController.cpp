/*
 * Supplies the levels of Emoji Match and keeps its lives, while the UI controller runs the board
 * and the clock. OnStart reads the level file and prepares the emoji lookup before it calls Play.
 * Each Begin then resets the screen and has it fetch a level through getLevel and a time through
 * getLevelDuration. Levels move between levelData, which can be drawn, and usedData, which rests
 * them.
 */
#include "minigames/emojimatch/EmojiMatchController.h"

#include "engine/data/Random.h"
#include "engine/play/Driver.h"
#include "engine/scene/Resources.h"
#include "minigames/emojimatch/EmojiMatchUIController.h"
#include "minigames/frame/Hands.h"
#include "minigames/frame/Minigame.h"
#include "minigames/frame/MinigameManager.h"
#include "minigames/frame/emoji/EmojiManagerMinigames.h"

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
  // The same number that OnContinue gives back; without a session there is nobody to tell.
  if (auto* const session = MinigameManager::Instance()) session->livesOfAContinue = kLives;
  Play();
}

void EmojiMatchController::ParseData() {
  levelData.clear();
  // A file that can't be read or parsed becomes an empty Json, and so ends in the error below.
  const Json file = Json::Parse(Resources::Text(pairData).value_or("")).value_or(Json());
  for (const Json& level : file) levelData.push_back(level);
  if (levelData.empty()) Log::Error("Emoji Match has no levels");
}

Json EmojiMatchController::getLevel() {
  if (levelData.empty()) return {};
  // Swapping the pick to the end lets it be removed without shifting the others.
  std::swap(Random().Pick(levelData), levelData.back());
  // A copy, since with a one-level file the entry is moved out of usedData again just below.
  const Json level = usedData.emplace_back(std::move(levelData.back()));
  levelData.pop_back();
  // Returning the oldest level also when the pool runs dry keeps the next draw possible: with
  // three levels, the fourth draw gives the first again.
  if (usedData.size() >= kHistory || levelData.empty()) {
    levelData.push_back(std::move(usedData.front()));
    usedData.pop_front();
  }
  return level;
}

float EmojiMatchController::getLevelDuration() const {
  const int level = inMinigameFramework ? PlayerLevel() : Random().Below(400);
  // Level 2 gets 5 seconds and each level after it about 0.18% less, so level 379 has some 2.5.
  // Outside the frame a random level sets the time, and even level 0 is timed.
  return inMinigameFramework && level < 1 ? kUntimed : 5 * std::pow(0.9981618f, float(level - 2));
}

// ---- for the frame ----

void EmojiMatchController::Begin(int) {
  Ui().UnpauseForRestart();
  Ui().GetAndDisplayLevel();
}

void EmojiMatchController::OnContinue() {
  // Set before Begin, because clearing the board also redraws the lives.
  lives = kLives;
  Begin(PlayerLevel());
}

// A checkpoint brings the lives back, too.
void EmojiMatchController::GiveWay(Window window) {
  if (window == Window::kEnd) return;
  Ui().ClearLevel();
  if (window == Window::kCheckpoint) lives = kLives;
}

bool EmojiMatchController::IsFrozen() const {
  return Ui().blockInput;
}

DriverAnswer EmojiMatchController::Solve(Hands& hands, int moves) {
  // Loops over a copy, as a touch may change the list. Only open cards use up a move: with two
  // moves and four open cards, two are tied.
  for (const Ref<EmojiMatchDisplay>& card : std::vector(Ui().spawnedCards))
    if (card && !card->completed && moves-- > 0)
      hands.Touch(
          {card->object()->worldPosition(), Ui().PhraseOf(*card)->object()->worldPosition()});
  return DriverAnswer::Ok();
}

// ---- for the debug panel ----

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
