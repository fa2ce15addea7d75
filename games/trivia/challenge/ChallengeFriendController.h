#pragma once
// Every few levels the quiz just played becomes a link. A friend who opens it gets the same
// questions in the same order, and wins by answering all of them faster. The friend learns the
// result at once, the challenger from the server in the lobby; the winner gets coins.

#include "app/KestrelSingleton.h"
#include "engine/data/DateTime.h"
#include "engine/data/Decimal.h"
#include "engine/data/Json.h"

#include <memory>
#include <optional>

class ChallengeFriendResultPopup;
class PanelryNetworkedButton;
class QZRMainController;
class QZRQuizProgress;
struct QuestionData;

class ChallengeFriendController : public KestrelSingleton<ChallengeFriendController> {
 public:
  struct ChallengeFriendPacket {
    ChallengeFriendPacket() = default;
    explicit ChallengeFriendPacket(std::string_view text);
    std::string Serialize() const;

    std::string category, subcategory;
    TimeSpan timespan;  // the challenger's, for all questions
    int difficultyLevel = 0;
    std::vector<std::string> questionIDs;  // of those answered right
    std::string challengerSupportId;
  };
  using Packet = ChallengeFriendPacket;

  static constexpr std::string_view pref_results_key = "f_c_results";
  static constexpr std::string_view pref_settled_key = "f_c_settled";

  static int unlockLevel();
  static int levelsBetweenChallengeGen();
  static Decimal challengeVictoryReward();
  static float GenerateScoreFromTimestamp(TimeSpan time);  // the faster, the higher

  // ---- the challenger ----
  const std::optional<Packet>& ChallengeToShare() const { return challengeToShare; }
  std::string GenerateShareChallengeUrl(std::string_view uniqueId) const;
  // As soon as the server has given the link its id, for which the button waits.
  void ShareChallenge(PanelryNetworkedButton& button);
  void CheckForChallengeResults();
  void ShowResults();  // the first that waits

  // ---- the friend ----
  void HandleLinkerAppDeeplink(std::string_view linkerUrlDataSerialized);
  void HandleNewChallengeData(std::string data);
  bool PlayingChallenge() const { return challengeToBeat.has_value(); }
  TimeSpan GetChallengeToBeatTimeSpan() const;  // Nothing calls this yet.
  // Nothing calls this yet.
  TimeSpan GetMyTimeTakenOnChallenge() const { return challenge_time_taken; }

  void DoChallengeChecks();
  void LevelCompleteClosed() { DumpCachedData(); }  // Nothing calls this yet.
  void DumpCachedData();  // forgets both the challenge to share and the one to beat

  void OnPause(bool paused) override {
    if (!paused) DoChallengeChecks();
  }

 private:
  void InitKestrelSingleton() override;
  Routine RunChecks();

  // ---- what the round asks ----
  void Init();
  void OnQuizComplete(bool success, QZRQuizProgress& completedQuizData);
  std::shared_ptr<QZRQuizProgress> GetChallengeFriendQuiz();
  std::optional<QuestionData> GetNextQuestion();
  bool HandleShowingLevelComplete() { return EndChallenge(false); }
  bool HandleShowingLevelFailed() { return EndChallenge(true); }
  bool CheckPlayingChallenge() { return PlayingChallenge(); }

  void NotifyServerChallengeGenerated();
  void OpenShareSheet() const;
  void OnChallengeRegistered(const Json& answer);
  void TrackChallengeIssued() const;

  void LoadGameScene();
  std::string WhyNotPlayable() const;  // empty: it is
  void SettleChallenge(bool failedToComplete);
  bool EndChallenge(bool failedToComplete);
  void NotifyServerChallengeCompleted(bool failedToComplete) const;
  void OnResultsConclusion();

  void OnResults(const Json& answer);
  static void PayVictory(std::string_view challenge);
  void ShowResult(bool won, const Packet& challenge, Action windowConclusionCallback);
  void TrackChallengeConcluded(bool won, std::string_view otherPlayerSupportId) const;
  static Json LoadChallengeResults();
  static void SaveChallengeResults(const Json& results);

  std::string deeplinkData;  // of a challenge that waits to be played
  std::string challengeToBeatUniqueId;
  std::optional<Packet> challengeToBeat;
  TimeSpan challenge_time_taken;
  bool wonChallenge_ = false, resultShown_ = false;
  size_t questionIndex = 0;
  bool waitingForLobby = false;
  std::optional<Packet> challengeToShare;
  std::string sharableLinkerAppUrl;  // of challengeToShare; empty until the server has answered
  int registration_ = 0;             // counts them, to tell a late answer
  bool registering_ = false;
  Ref<PanelryNetworkedButton> sharesFrom_;      // waits for the id
  Ref<QZRMainController> initializedGameScene;  // the round that has our callbacks
  Ref<ChallengeFriendResultPopup> resultPopup_;
  RoutineHandle checks_;
};
