#pragma once
// Runs quizzes in the game scene: offers three subcategories, feeds the questions of the chosen one
// to the screen, scores the answers, and ends and pays the quiz. The question of the day, event
// quizzes and challenges go through the same loop. It is made anew with each game scene and starts
// after everything else in it, so features set their callbacks in their own OnStart.

#include "app/KestrelSingleton.h"
#include "games/trivia/round/QZRQuizProgress.h"

class QZRCategorySelectionInfo;

enum class QZRMainControllerEntry { normal, questionOfTheDay, specialCategories };

class QZRMainController : public KestrelSingleton<QZRMainController> {
 public:
  using Names = std::vector<std::string>;
  using Quiz = std::shared_ptr<QZRQuizProgress>;

  static constexpr int REROLL_FTUX_LEVEL = 10;  // from here on a new offer costs gems
  static constexpr std::string_view rerollUsedKey = "rerollUsed";
  static constexpr std::string_view lastLowGemKey = "lastLowGem";
  static constexpr std::string_view noAnswerSelectedCharacter = QZRGameplayState::kNoAnswer;
  static constexpr std::string_view kQotdSubCategory = "QOTD_AllQuestions";
  static constexpr int numCategoriesSelection = 3;

  static QZRMainControllerEntry& _entryType;  // whoever sends the player to a quiz sets it
  static QZRMainControllerEntry entryType() { return _entryType; }
  static bool eventEntryType() { return _entryType == QZRMainControllerEntry::specialCategories; }
  static int getRerollFTUXLEVEL() { return REROLL_FTUX_LEVEL; }
  static int currentMultiplier();  // index of the entry that the player chose
  static void SetCurrentMultiplier(int index);

  Quiz currentGame;                          // none while the offer is shown
  bool rerolled = false;                     // the offer that it came from
  static QZRQuizProgress* getCurrentGame();  // none outside the game scene, too
  // Nothing calls this yet.
  int getQuizLength() const { return currentGame ? currentGame->quizLength : 0; }

  // ---- for features ----
  Event<> OnQuizBegin;
  Event<QZRQuizProgress&> OnQuestionBegin;  // its clock starts
  Event<bool> OnQuestionAnswered;           // right
  // Whether it was won: before ShowLevelComplete, and not for the question of the day. A quiz whose
  // loss ShowLevelFailed takes over is not completed.
  Event<bool, QZRQuizProgress&> OnQuizComplete;
  Callback<Quiz()> GetNewQuizFromFeature;  // in the place of the offer
  Callback<std::optional<QuestionData>()> GetExternalFeatureQuestion;
  Callback<bool()> ShowLevelComplete, ShowLevelFailed;  // true: the feature has shown its own end
  Callback<bool()> PlayingChallenge;
  static bool IsPlayingQotd();
  bool IsPlayingChallenge() const { return IsPlayingQotd() || PlayingChallenge(); }

  // ---- before a quiz ----
  // Shows the offer; a reroll names the one that it replaces.
  void Init(const Names* currentlySelectedCategories = nullptr, bool fromReroll = false);
  void InitQOTD();
  void InitSpecialCategories();
  void OnCategorySelected(QZRCategorySelectionInfo selectedSubCat,
                          std::string_view selectedPrimaryCat = {});

  // ---- its questions ----
  void SetupAndAnimateNewQuiz();
  void StartNextQuestion();
  void StartNextQOTDQuestion();
  bool SetupQuestionFromLevelData(QZRQuizProgress& quiz);
  void StartQuiz();  // starts the clock of the question, or starts it again
  void OnAnswerClicked(const std::string& selectedAnswer);
  void ConcludeQuestionComplete();  // goes on to the next question, or to the end
  bool IsOutOfQuestions();
  void ShowOutOfQuestionsPopup(bool showFlyout);

  // ---- its end ----
  void ProcessQuizComplete(bool success);
  void RewardMultiPicked(int multi);  // pays once
  void AbortQuiz();
  void AbortChallenge() { ShowLevelFailed(); }
  void TrackLevelStart();
  Json TrackLevelEnd(const QZRQuizProgress* quiz, bool abortedQuiz);

  // ---- for gems; a cost of 0 is a free use, times are whole seconds ----
  void RemoveTwo(int cost, float remainingTime);
  void RerollQuestion(int cost, float remainingTime);
  void RerollCategory(const Action& onRerollSuccess, const Action& onRerollFailed);
  bool PurchaseExtraLife(bool addExtraLife);  // false: too few gems
  void OnExtraLifeClicked();                  // uses one
  static bool freeLifeAvailable();
  static DateTime freeLifeAvailableAt();

  // ---- the menu ----
  // For a window that gives way to it: runs `back` once all that the menu led to has closed, unless
  // the round has moved on by then.
  Action AfterMenu(Action back);

  // ---- a video for who ran low on gems in the last quiz ----
  void CheckLowGems();
  void CheckShouldShowLowGems();
  static bool spentGemsLastQuiz();
  static void SetSpentGemsLastQuiz(bool spent);

  // ---- for the debug panel ----
  static bool &QAHACK_HURRY, &QAHACK_CORRECT;
  static float Pace(float seconds) { return QAHACK_HURRY ? 0.1f : seconds; }

  void OnStart() override;
  void OnLocalize();

 protected:
  int startOrder() const override { return 100; }

 private:
  void NoteReroll(const Names& replaced);
  std::optional<Names> GetNewCategories(const Names* currentlySelectedCategories);
  static bool CheckDataIsOld(const Names& offer);
  bool StartFeatureQuiz();
  bool GoOnWithKeptQuiz();
  void ShowWhereItStands();
  void ShowOffer(Names offer, const Names* replaced, bool isNew);

  void OfferQuestion();
  void ShowQuestion();
  void ScoreRightAnswer(double elapsed);
  void RecordAnswer(bool correct);
  Routine AnswerSequence(bool correct);
  void OnWrongAnswer();
  void LoseQuiz();
  void ShowEndScreen();
  void CheckQOTDQuestionSet();

  void CountWonQuiz();
  Routine EventLevelComplete();
  Routine ComeBackFromMenu();
  std::string GemSource(std::string_view usual) const;

  Action backFromMenu_;
  bool asking_ = false;  // from a question's coming until its answer has been shown
};
