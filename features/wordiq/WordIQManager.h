#pragma once
// The rules of the Word IQ: one score that rises with words never found before and with levels
// cleared accurately. It also keeps every word that the player has found. WordIQManagerGameplay
// feeds it; the screens read it.
//
// Words may come in any case and are kept in upper case. Their length is counted in letters. Each
// language has its own.

#include "app/KestrelSingleton.h"
#include "engine/scene/World.h"
#include "features/wordiq/IQGains.h"

#include <map>
#include <optional>

class WordIQManager : public KestrelSingleton<WordIQManager> {
 public:
  using Words = std::vector<std::string>;
  using History = std::map<int, Words>;  // by length, each list in the order of finding

  // ---- the score; it lives in the player's record ----
  static float BaseIQ();
  float PlayerIQ() const;
  void SetPlayerIQ(float score);  // saved with this frame
  int PlayerMilestone() const { return GetMilestone(PlayerIQ()); }
  int GetMilestone(float iqPoints) const;  // -1 below the first
  float GetMilestoneAmount(int milestoneIndex) const;
  // For who stands on that level and has played all before it without the feature.
  float CalculateCompensatedIQ(int playerLevel) const;

  // ---- a completed level: first its points, then its words ----
  IQGains CalculateCompletedLevelPoints(const Words& allValidWords, const Words& requiredWords,
                                        int numLetters, int totalInput,
                                        int highestConsecutiveValidInput);
  void HandleLevelCompleted(const Words& allValidWords);

  // ---- the words ----
  const History& WordHistory();
  bool IsNewWord(std::string_view word);
  Words NewWordsAmong(const Words& words);  // order and repeats stay
  int GetTotalFoundWordsCount();
  Words GetFoundWords(int numLetters);
  int GetTotalPossibleFoundWordsCount() const;
  int GetPossibleWordsCount(int numLetters) const;  // above 10, cut down to whole tens

  bool IsFtuxSeen() const;
  void SetFtuxSeen(bool seen);

  // ---- the words on the game server; no game switches this on ----
  void SendWordHistoryToServer();    // Nothing calls this yet.
  void SyncWordHistoryWithServer();  // Nothing calls this yet.

  // ---- for the debug page ----
  static void DebugLog(std::string_view logString);  // kept on test devices only
  const std::string& DebugLogic() const { return _debugLogHistory; }
  const std::string& Debug_PopulatedHistoryFromLevel() const {
    return debug_populatedHistoryFromLevel;
  }
  const std::string& Debug_ActualWordHistory() const { return debug_actualWordHistory; }
  void Hack_AddIQ(float points);
  void Hack_SetIQ(float points);
  static inline std::string& _debugLogHistory = PerWorld();

  void OnServerDataReceived() { ManagePlayerData(); }  // it may be another player's record now

 private:
  void InitKestrelSingleton() override;
  void OnLevelsInitialized() { ManagePlayerData(); }
  void ManagePlayerData();
  void PopulateWordHistoryFromLevel(int playerLevel);
  void AddWordsToHistory(const Words& words);
  void AddWordToHistory(std::string_view word);
  void SaveWordHistory();
  Words AllFoundWords();
  void SendWordsToServer(const Words& newWords);
  void OnWordsSent(const Json& answer);
  void OnHistoryReceived(const Json& answer);

  std::optional<History> _WordHistory;  // read when first needed, in that language
  std::string language_;
  Words cachedWordsToSend;  // until the server has confirmed them
  Words wordsBeingSent;
  bool sendingWords = false;
  std::string debug_populatedHistoryFromLevel, debug_actualWordHistory;
};
