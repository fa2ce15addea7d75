#pragma once
// The rules of Two Emojis: spell the phrase that two pictures stand for. A full answer is judged at
// once, and a wrong one ends the run.

#include "minigames/frame/Round.h"
#include "minigames/riddles/J2ELevel.h"

#include <optional>

namespace KVQ::Minigames::TwoEmojis {

class TwoEmojisAnswer;
class TwoEmojisItem;

class TwoEmojisManager : public MinigameRules<TwoEmojisManager> {
 public:
  static constexpr char kEmpty = '-';
  static constexpr float kMarkSeconds = 0.5f;

  std::vector<J2ELevel> levels;  // not yet played in this pass
  J2ELevel currentLevel;
  std::string currentAnswerCharacters;  // a cell for each letter
  int ftuxIndex = 0;                    // the letter that the tutorial asks for

  void LoadData();
  void LoadLevel();

  int GetPlayerCurrentLevel() const { return PlayerLevel(); }
  std::optional<char> GetAnswerNextLetter() const;
  bool TakesInput() const;

  void LetterClick(TwoEmojisItem* tile);
  void AnswerClick(const TwoEmojisAnswer* block, const std::vector<Ref<TwoEmojisAnswer>>& blocks);
  void ClearCurrentAnswerChar(int index) { currentAnswerCharacters[index] = kEmpty; }
  void Hint();
  void CheckForAnswer();

  // ---- for the debug panel ----
  std::string CurrentLevelInfo() const { return currentLevel.ToString(); }
  std::string ReturnWordPool() const;

  void OnStart() override;

 protected:
  void InitKestrelSingleton() override { LoadData(); }

 private:
  int DrawLevel() const;
  void TrackRemovedLevel(const J2ELevel& level) { removedLevels.push_back(level); }
  void Begin(int) override { LoadLevel(); }
  void OnRestartFromCheckpoint() override;
  void GiveWay(Window window) override;
  void Instance_OnInjectTracking(Json& dictionary) override;
  DriverAnswer Solve(Hands& hands, int moves) override;

  std::vector<J2ELevel> removedLevels;
  bool hasAdded = false;
  int _continuesUsed = 0;
};

}  // namespace KVQ::Minigames::TwoEmojis
