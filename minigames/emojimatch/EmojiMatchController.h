#pragma once
// The levels, lives and time limit of Emoji Match: tie each card of pictures to its phrase before
// the time is up.

#include "engine/data/Json.h"
#include "minigames/frame/Round.h"

#include <deque>

namespace KVQ::Minigames::EmojiMatch {

class EmojiMatchController : public MinigameRules<EmojiMatchController> {
 public:
  static constexpr std::string_view NUM_PAIRS = "Pairs";
  static constexpr std::string_view PHRASE_KEY_PREFIX = "Phrase", EMOJI_KEY_PREFIX = "Emoji";
  static constexpr int kLives = 3;
  static constexpr float kUntimed = -1;

  std::string pairData;  // path of the level file

  void ParseData();
  Json getLevel();  // none comes again within 99 draws, while the file has enough
  float getLevelDuration() const;
  int CurrentLives() const { return lives; }

  // ---- for the debug panel ----
  void PauseHack();
  void StopTimerHack();
  void ResumeTimerHack();

  void OnStart() override;

 private:
  void Begin(int) override;
  void OnContinue() override;
  bool TakeLife() override { return --lives > 0; }
  void GiveWay(Window window) override;
  bool IsFrozen() const override;
  DriverAnswer Solve(Hands& hands, int moves) override;

  std::vector<Json> levelData;
  std::deque<Json> usedData;  // oldest first
  int lives = kLives;
};

}  // namespace KVQ::Minigames::EmojiMatch
