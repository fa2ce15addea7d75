#pragma once
// The goals: six standing tasks that each pay the same coins and then ask for a little more. It
// counts what the player does, keeps the tasks in the player's record, pays, and decides when the
// flyout shows. English only, and from a level on; the knob is `word_gameplay.ags`.

#include "app/KestrelSingleton.h"
#include "features/goals/ChallengeTask.h"

#include <map>

class WGChallengeController : public KestrelSingletonSelfGenerating<WGChallengeController> {
 public:
  bool featureEnabled() const;
  bool Unlocked() const;  // enabled, and the player has the level
  bool Initialized() const { return initialized; }
  int unlockLevel() const { return _unlockLevel; }
  int challengeReward() const { return _challengeReward; }

  // ---- the tasks, in the order in which they show ----
  const std::vector<ChallengeTask>& getAllTasks() const { return taskList; }
  ChallengeTask* getChallenge(int id);
  float getChallengePercent(int id);  // Nothing calls this yet.
  bool isChallengeComplete(int id);
  // A social goal is open for some days, then closed for some; asking may open it again.
  bool CheckChallengeAvailable(ChallengeType type);
  static std::string getChallengeTrackingID(ChallengeType type);

  // ---- progress ----
  Event<bool, ChallengeType> onAnyChallengeProgress;  // true: the target was hit exactly
  void gainProgress(ChallengeType type, const Decimal& amount);
  void OnExtraWordFound() { gainProgress(ChallengeType::ExtraWords, 1); }
  void OnSecondaryCurrencyGained(int amount);
  void OnAnyHintUsed() { gainProgress(ChallengeType::UseAnyHint, 1); }
  void OnDailyChallengeComplete() { gainProgress(ChallengeType::DailyChallenge, 1); }
  void OnInviteSent() { OnShared(ChallengeType::FriendInvite); }
  void OnTweetSent() { OnShared(ChallengeType::TwitterPost); }

  // Pays once, however many targets the progress reaches.
  bool TryCompleteChallenge(ChallengeType type);

  // ---- the flyout ----
  void CheckSceneLoading();
  bool shouldShowProgressPopup();  // a yes is remembered

  // ---- the player's record ----
  void init();
  void storeData();
  void resetData();  // reads the tasks anew
  void OnServerDataReceived();
  void OnServerSync();
  void OnLocalize();

  // ---- for the debug page; none of them stores ----
  void CompleteChallenge(int id);
  // Nothing calls these yet.
  void debugMakeComplete(int id);
  void debugMakeComplete(const ChallengeTask& task) { debugMakeComplete(task.id); }
  void removeChallenge(int id);
  void removeChallenge(const ChallengeTask& task) { removeChallenge(task.id); }
  void clearProgress(ChallengeType type);

  void OnCreated() override;
  void OnPause(bool) override { storeData(); }

 private:
  struct GoalEntry {
    int init, inc, max;       // first target, its step, its ceiling
    Json openDays, restDays;  // of a social goal; without both it stays closed
  };

  void ParseKnobs();
  void CheckAndSetKnobDictionary(const Json& entry, ChallengeType type);
  void CreateOrUpdatePlayer();
  int addChallenge(ChallengeType type, int firstTarget);
  void Advance(ChallengeTask& task, const Decimal& amount) const;
  void CountCollected(ChallengeType type);
  bool friendInviteAvailable();
  bool twitterPostAvailable() { return SocialGoalOpen(ChallengeType::TwitterPost); }
  bool SocialGoalOpen(ChallengeType type);
  void OnShared(ChallengeType type);
  void OnProgress(bool completed, ChallengeType type);
  bool MayShowFlyout() const;

  bool initialized = false, gotKnobs = false;
  int _unlockLevel = 25;  // below 0: no goals
  int _challengeReward = 25;
  int _flyoutFrequency = 7;  // levels between two reminders
  std::vector<ChallengeTask> taskList;
  std::map<ChallengeType, GoalEntry> goalKnobData;
  std::string known_;  // the record's text as it was last read or written here
};
