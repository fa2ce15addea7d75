#pragma once
// Pays a level of the forest game: an acorn for each letter of an answer that comes to light, once,
// and at the end all of them times the word streak.

#include "app/KestrelSingleton.h"

#include <deque>
#include <map>
#include <memory>

class GameLevel;
class WordRegion;

namespace Groveline {

class GVQManagerGameplay : public KestrelSingleton<GVQManagerGameplay> {
 public:
  static constexpr std::string_view PLAYER_MOVE_UPDATED = "OnPlayerMoveUpdated";
  static constexpr std::string_view ACORN_LEVEL_BALANCE_UPDATED = "OnAcornLevelBalanceUpdated";
  static constexpr std::string_view ACORN_MULTIPLIER_TRAIL_PARTICLE_COMPLETED =
      "OnAcornMultiplierTrailParticleCompleted";
  static constexpr std::string_view SHIELD_BALANCE_UPDATED = "OnShieldBalanceUpdated";

  static int TotalAdditionalMultipliers();  // of a golden ticket, on top of the streak
  bool CheckAndShowForestPopup();
  void UpdateAcornBalance(int amountToAdd);
  // The level pays them, times its streak. Where another device's save takes its place, a notice
  // does.
  static void WinFromRival(int acorns);

  void OnStart() override;

  // Letters whose acorns are still to fly, a move each: positions by line, -1 for no line.
  using Letters = std::map<int, std::vector<int>>;
  std::deque<Letters> acornAwardedAnimQueue;

  int lastCompletedAcornsBase = 0;
  int lastCompletedWordStreak = 0;
  int lastCompletedOtherMultipliers = 0;
  int lastCompletedAcornsTotal = 0;

 private:
  void OnLevelLoaded(const std::shared_ptr<GameLevel>& level);
  void OnValidWordSubmitted(const std::string& word);
  void CheckLettersFilledForAward();
  void OnLevelComplete(const std::shared_ptr<GameLevel>& gameLevel);
  bool Resolve(const std::string& word, int position);  // true the first time
  void Award(Letters letters);
  void SaveLetters() const;
  void TrackGoldenCurrencyEvents(int streak);

  // The positions that are paid, by mode and word.
  std::map<std::string, std::map<std::string, std::vector<int>>> levelLettersResolved;
  std::string currentGameplayMode;
  Ref<WordRegion> wordRegion;
};

}  // namespace Groveline
