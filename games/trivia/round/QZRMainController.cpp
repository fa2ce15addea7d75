// From the offer through the questions. The end of a quiz and what gems buy have files beside it.

#include "games/trivia/round/QZRMainController.h"

#include "app/App.h"
#include "app/NotificationCenter.h"
#include "app/SceneManagers.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/player/CKeystash.h"
#include "app/player/Player.h"
#include "app/support/CompanyDevices.h"
#include "app/support/DateTimeCheat.h"
#include "common/Localization.h"
#include "engine/data/Log.h"
#include "engine/scene/World.h"
#include "engine/ui/touch/SecondsOrTouch.h"
#include "events/frame/WordGameEventsController.h"
#include "games/trivia/Quizline.h"
#include "games/trivia/bank/QZRDataParser.h"
#include "games/trivia/categories/QZRCategoryRankController.h"
#include "games/trivia/categories/QZRCategorySelection.h"
#include "games/trivia/daily/QZRQuestionOfTheDayManager.h"
#include "games/trivia/events/crazy/QZRCrazyCategoriesEventHandler.h"
#include "games/trivia/events/special/QZRSpecialCategoriesEventHandler.h"
#include "games/trivia/powerups/QZRExtraLifePopup.h"
#include "games/trivia/round/KeptQuiz.h"
#include "games/trivia/round/QZRCategorySelectionInfo.h"
#include "games/trivia/screen/QZRGameplayUI.h"
#include "games/trivia/screen/QZRScreenBlocker.h"
#include "ui/audio/Play.h"
#include "ui/saves/SaveNotice.h"
#include "ui/stage/StageScenes.h"
#include "ui/windows/WGFlyoutManager.h"
#include "ui/windows/WGWindowManager.h"

#include <algorithm>
#include <cmath>

using enum QZRMainControllerEntry;

DESCRIBE(QZRMainController, Component) {
  Function(Localization::ON_LOCALIZE, &QZRMainController::OnLocalize);
}
static const SceneManager<QZRMainController> mainManager(kTrivia, "QZRMainController",
                                                         SceneType::Game, 50);
static const GameScene scene(kTrivia, "Game", [] { BuildStage(SceneType::Game, "Quiz"); });

QZRMainControllerEntry& QZRMainController::_entryType = PerWorld(normal);
bool& QZRMainController::QAHACK_HURRY = PerWorld(false);
bool& QZRMainController::QAHACK_CORRECT = PerWorld(false);

QZRQuizProgress* QZRMainController::getCurrentGame() {
  return Instance() ? Instance()->currentGame.get() : nullptr;
}

bool QZRMainController::IsPlayingQotd() {
  const auto* const daily = QZRQuestionOfTheDayManager::Instance();
  return daily && daily->IsPlaying();
}

// None in the question of the day, which counts for no event.
static WordGameEventsController* LiveEvents() {
  return QZRMainController::IsPlayingQotd() ? nullptr : WordGameEventsController::Instance();
}

void QZRMainController::OnStart() {
  NotificationCenter::DefaultCenter()->AddObserver(this, Localization::ON_LOCALIZE);
  if (_entryType == specialCategories) return InitSpecialCategories();
  if (_entryType == normal) return Init();
  SetCurrentMultiplier(0);
  InitQOTD();
}

// What was begun waits in its language. The new one has quizzes of its own, and no challenge.
void QZRMainController::OnLocalize() {
  if (IsPlayingChallenge() || !KeptQuiz::Waits(eventEntryType()))
    MetaGame().LoadScene(SceneType::Lobby, false);
}

// ---- the offer ----

void QZRMainController::Init(const Names* currentlySelectedCategories, bool fromReroll) {
  if (asking_) return;  // some window has closed over a question
  backFromMenu_ = {};
  QZRPlayerPersistenceManager& progress = QZRDataParser::Progress();
  if (!fromReroll) CheckLowGems();
  if (!currentlySelectedCategories && progress.getCurrentAvailableCategories().empty() &&
      progress.getOmittedCateogries().empty())
    CKeystash::SetBool(rerollUsedKey, false);
  if (_entryType == normal) {
    try {
      WGWindowManager::Instance()->ShowAvailablePopups(false, "");
    } catch (...) {
      Log::Error("QZRMainController.Init(). Crashed trying to display a popup but game recovered.");
    }
  }
  KeptQuiz::ChooseItsMultiplier();
  if (StartFeatureQuiz() || GoOnWithKeptQuiz()) return;
  if (currentlySelectedCategories) NoteReroll(*currentlySelectedCategories);

  std::optional<Names> offer = progress.getCurrentAvailableCategories();
  const bool isNew = offer->empty() || CheckDataIsOld(*offer);
  if (isNew) offer = GetNewCategories(currentlySelectedCategories);
  if (offer) QZRCrazyCategoriesEventHandler::OnOfferShown(*offer, isNew);
  offer ? ShowOffer(*offer, currentlySelectedCategories, isNew) : ShowOutOfQuestionsPopup(false);
}

void QZRMainController::NoteReroll(const Names& replaced) {
  QZRPlayerPersistenceManager& progress = QZRDataParser::Progress();
  const int level = App::Player()->level();
  Names omitted =
      progress.getLastRerollLevel() == level ? progress.getOmittedCateogries() : Names();
  omitted.insert(omitted.end(), replaced.begin(), replaced.end());
  progress.SetCurrentAvailableCategories({});
  progress.SetOmittedCateogries(std::move(omitted));
  progress.SetLastRerollLevel(level);
  CKeystash::SetBool(rerollUsedKey, true);
}

std::optional<QZRMainController::Names> QZRMainController::GetNewCategories(
    const Names* currentlySelectedCategories) {
  return QZRDataParser::Instance()->GetNewCategories(currentlySelectedCategories);
}

bool QZRMainController::CheckDataIsOld(const Names& offer) {
  const QZRCategoryLists& available = QZRDataParser::Instance()->getAvailableSubCategories();
  return std::ranges::any_of(offer, [&](const std::string& name) {
    return std::ranges::none_of(available, [&](const auto& primary) { return primary.Has(name); });
  });
}

bool QZRMainController::StartFeatureQuiz() {
  currentGame = nullptr;
  currentGame = GetNewQuizFromFeature();
  if (!currentGame) return false;
  if (currentGame->currentQuestionData.questionID.empty()) SetupQuestionFromLevelData(*currentGame);
  ShowWhereItStands();
  return true;
}

bool QZRMainController::GoOnWithKeptQuiz() {
  currentGame = KeptQuiz::Resume(eventEntryType());
  if (!currentGame) return false;
  if (WordGameEventsController* const events = LiveEvents()) events->OnGameSceneBegan();
  ShowWhereItStands();
  return true;
}

// At the offer of a question, or after a wrong answer.
void QZRMainController::ShowWhereItStands() {
  rerolled = false;
  TrackLevelStart();
  OnQuizBegin();
  const std::vector<QZRQuestionHistory>& answered = currentGame->previousQuestions;
  const bool lifeIsDue = currentGame->currentGameplayState.hasSelectedAnswer() &&
                         !answered.back().answeredCorrectly() && !currentGame->lastWasRescued();
  lifeIsDue ? OnWrongAnswer() : (void)MetaGame().ShowWindow("QZRQuestionComplete");
}

static QuizListener::Categories Unmarked(const QZRMainController::Names& offer) {
  QuizListener::Categories list;
  for (const std::string& name : offer)
    list.push_back(std::make_shared<QZRCategorySelectionInfo>(QZRCategorySelectionInfo{name}));
  return list;
}

void QZRMainController::ShowOffer(Names offer, const Names* replaced, bool isNew) {
  const auto& forced = QZRDataParser::Instance()->HackCategories;
  for (size_t i = 0; i < std::min(offer.size(), forced.size()); ++i)
    if (CompanyDevices::CompanyDevice() && !forced[i].empty()) offer[i] = forced[i];

  QuizListener::Categories list = Unmarked(offer);
  if (auto* const events = WordGameEventsController::Instance())
    list = events->GetEventsRegisteredCategories(list);
  if (std::ranges::any_of(list,
                          [](const auto& cat) { return !cat || cat->categoryName.empty(); })) {
    Log::Error(
        "GETTING AN EMPTY NAME FOR A CATOGORY THAT USED TO RESULT IN A CRASH. OVERRIDING WITH NEW "
        "CATEGORIES, CHECK ACTIVE EVENTS WHEN THIS OCCURS");
    list = Unmarked(GetNewCategories(replaced).value_or(offer));
  }
  if (auto* const picker = MetaGame().ShowPanelryMonolith<QZRCategorySelection>())
    picker->Init(list, isNew, true);
}

// ---- the start of a quiz ----

void QZRMainController::InitQOTD() {
  CheckLowGems();
  currentGame = KeptQuiz::ResumeDaily();
  if (!currentGame)
    return OnCategorySelected(QZRQuestionOfTheDayManager::GetRandomSubCategory(),
                              QZRQuestionOfTheDayManager::QOTD_QUESTION_SET_CATEGORY);
  TrackLevelStart();
  OnQuizBegin();
  ShowQuestion();
}

void QZRMainController::InitSpecialCategories() {
  using Special = QZRSpecialCategoriesEventHandler;
  const std::string subCategory =
      Special::HasNextLevel() ? Special::Instance->GetEventSubCategory().categoryName : "";
  if (subCategory.empty()) {  // the event has just ended: the entry buys an ordinary quiz
    _entryType = normal;
    KeptQuiz::UseEntryFor(false);
    return Init();
  }
  SaveNotice::BeforeLevel();
  KeptQuiz::UseEntryFor(true);
  CheckLowGems();
  if (GoOnWithKeptQuiz()) return;
  OnCategorySelected({subCategory}, QZRDataParser::kSpecialCategories);
}

void QZRMainController::OnCategorySelected(QZRCategorySelectionInfo selectedSubCat,
                                           std::string_view selectedPrimaryCat) {
  currentGame = nullptr;
  asking_ = false;
  backFromMenu_ = {};
  QZRDataParser::Progress().SetCurrentAvailableCategories({});
  const auto data = QZRDataParser::Instance()->LoadSubCategoryData(selectedSubCat.categoryName,
                                                                   selectedPrimaryCat);
  if (!data || data->questionCount() == 0) return ShowOutOfQuestionsPopup(false);

  WordGameEventsController* const events = LiveEvents();
  if (events && eventEntryType()) currentGame = events->GetEventQuiz(*data);
  if (!currentGame) currentGame = std::make_shared<QZRQuizProgress>(data);
  currentGame->quizCategory = selectedSubCat.categoryName;
  if (const WGEventHandler* const event = selectedSubCat.firstEvent())
    currentGame->associatedEventID = event->EventType();
  if (events) events->OnGameSceneBegan();
  rerolled = CKeystash::GetBool(rerollUsedKey);
  if (rerolled) CKeystash::SetBool(rerollUsedKey, false);

  if (IsPlayingQotd()) {
    StartNextQOTDQuestion();
  } else {
    if (events) events->OnEventCategorySelected(selectedSubCat);
    SetupAndAnimateNewQuiz();
  }
  TrackLevelStart();
  OnQuizBegin();
}

void QZRMainController::SetupAndAnimateNewQuiz() {
  SetupQuestionFromLevelData(*currentGame);
  MetaGame().ShowWindow("QZRQuestionComplete");
}

// ---- a question ----

void QZRMainController::StartNextQOTDQuestion() {
  CheckQOTDQuestionSet();
  StartNextQuestion();
}

void QZRMainController::CheckQOTDQuestionSet() {
  QZRPlayerPersistenceManager& progress = QZRDataParser::Progress();
  QZRSubCategoryProgress& daily = progress.GetSubCatProgress(std::string(kQotdSubCategory));
  if (daily.totalQuestionsSeen() < currentGame->myData->questionCount()) return;
  daily.seenQuestions.clear();
  progress.SaveProgress();
}

void QZRMainController::StartNextQuestion() {
  SetupQuestionFromLevelData(*currentGame);
  OfferQuestion();
}

// An event may speak first, as long as he has not seen the question.
void QZRMainController::OfferQuestion() {
  asking_ = true;
  WordGameEventsController* const events = _entryType == normal ? LiveEvents() : nullptr;
  WGWindow* const before = events ? events->OnQZRQuestionStart(*currentGame) : nullptr;
  if (!before) return ShowQuestion();
  before->WhenClosed({this, &QZRMainController::ShowQuestion});
}

void QZRMainController::ShowQuestion() {
  asking_ = true;
  if (auto* const screen = QZRGameplayUI::Instance()) screen->StartGameplay(currentGame);
}

bool QZRMainController::SetupQuestionFromLevelData(QZRQuizProgress& quiz) {
  const bool extraLifeQuestion = quiz.lastWasRescued();
  QuestionData& question = quiz.currentQuestionData;
  if (std::optional<QuestionData> given = GetExternalFeatureQuestion()) {
    if (!extraLifeQuestion) ++quiz.quizProgressIndex;
    quiz.currentGameplayState = {};
    question = std::move(*given);
    question.imageSp =
        QZRDataParser::Instance()->GetQuestionImageFromID(question.category, question.questionID);
  } else {
    quiz.AdvanceQuiz(extraLifeQuestion);
    if (!IsPlayingQotd()) IsOutOfQuestions();  // retires it now, however this quiz is left
  }
  QZRGameplayState& state = quiz.currentGameplayState;
  state.activeButtons = question.incorrectAnswers;
  state.activeButtons.push_back(question.answer);
  state.quizDuration = QZREcon::Get().quizDuration;
  KeptQuiz::Store(quiz);
  return true;
}

void QZRMainController::StartQuiz() {
  QZRGameplayState& state = currentGame->currentGameplayState;
  const DateTime before = std::exchange(state.startedBefore, DateTime());
  state.quizStartTime = before == DateTime() ? DateTimeCheat::UtcNow() : before;
  KeptQuiz::Store(*currentGame);
  QZRGameplayUI::Instance()->UpdateGameState(*currentGame);
  OnQuestionBegin(*currentGame);
  if (QAHACK_CORRECT) OnAnswerClicked(currentGame->currentQuestionData.answer);
}

// ---- its answer ----

static void CloseExperts(WindowQueue* windows) {
  const SceneObject* const shown = windows ? windows->CurrentWindow() : nullptr;
  if (shown && (shown->name() == "QZRAskExpertPopup" || shown->name() == "QZRExpertAdvicePopup"))
    windows->CloseCurrentWindow();
}

void QZRMainController::OnAnswerClicked(const std::string& selectedAnswer) {
  if (!currentGame || !currentGame->currentGameplayState.awaitsAnswer()) return;
  QZRGameplayState& state = currentGame->currentGameplayState;
  state.selectedAnswer = selectedAnswer;
  state.activeButtons.clear();
  const double elapsed = QZRGameplayUI::Instance()->getTimer()->Elapsed();
  state.quizStartTime = DateTimeCheat::UtcNow() - TimeSpan::FromSeconds(elapsed);
  CloseExperts(WGFlyoutManager::Instance());
  CloseExperts(WGWindowManager::Instance());

  const bool correct = state.selectedAnswer == currentGame->currentQuestionData.answer;
  if (correct)
    ScoreRightAnswer(elapsed);
  else if (state.selectedAnswer != noAnswerSelectedCharacter)
    PlaySound("QZRQuestionIncorrect");
  QZRGameplayUI::Instance()->UpdateGameState(*currentGame);
  RecordAnswer(correct);
  OnQuestionAnswered(correct);  // first: the chest of a won quiz pays for the streak, too
  StartRoutine(AnswerSequence(correct));
}

void QZRMainController::ScoreRightAnswer(double elapsed) {
  QZRGameplayState& state = currentGame->currentGameplayState;
  state.pointsEarned = QZRTimerDisplay::PointsLeft(state.quizDuration, elapsed);
  QZRPlayerPersistenceManager& progress = QZRDataParser::Progress();
  if (!IsPlayingQotd()) {
    using Ranks = QZRCategoryRankController;
    const std::string& name = currentGame->quizCategory;
    QZRSubCategoryProgress& category = progress.GetSubCatProgress(name);
    QZRCategoryRankProgress& moved = currentGame->categoryRankProgress;
    moved = {name, category.rank, Ranks::GetCategoryProcess(category)};
    Ranks::ProcessCategoryRank(name, category);
    moved.currentRankProgress = Ranks::GetCategoryProcess(category);
  }
  PlaySound("QZRQuestionCorrect");
  ++progress.totalCorrectQuestions;
}

void QZRMainController::RecordAnswer(bool correct) {
  std::vector<QZRQuestionHistory>& history = currentGame->previousQuestions;
  // A second try counts in neither lifetime total.
  if (currentGame->lastWasRescued() && !history.back().answeredCorrectly()) {
    Log::Info(Format("This WAS an extra life question and was answered: {0}", correct));
    QZRPlayerPersistenceManager& progress = QZRDataParser::Progress();
    progress.totalCorrectQuestions -= correct;
    --progress.totalSeenQuestions;
  }
  history.emplace_back(currentGame->currentGameplayState, currentGame->currentQuestionData);
  KeptQuiz::Store(*currentGame);
}

Routine QZRMainController::AnswerSequence(bool correct) {
  constexpr int kQuestionsADay = 2;
  const Quiz quiz = currentGame;
  QZRScreenBlocker::SetActive(true);
  WordGameEventsController* const events = LiveEvents();
  if (events) events->OnLevelComplete(correct ? 1 : 0);
  if (correct && IsPlayingQotd()) QZRQuestionOfTheDayManager::Owe(quiz->quizProgressIndex > 0);
  if (quiz->successfullyCompletedQuiz() ||
      (IsPlayingQotd() && quiz->countedAnswers() == kQuestionsADay)) {
    ProcessQuizComplete(true);
    if (events && correct) events->OnCategoryComplete();
  }
  co_await SecondsOrTouch(Pace(1.5f));
  QZRGameplayUI::Instance()->FadeOutGameplay();
  QZRScreenBlocker::SetActive(false);
  if (correct) co_await NextFrame();
  asking_ = false;
  if (quiz != currentGame) co_return;

  if (!correct)
    ++QZRDataParser::Progress().GetSubCatProgress(quiz->quizCategory).incorrectQuestions;
  if (IsPlayingQotd())
    QZRQuestionOfTheDayManager::Instance()->OnAnswered(correct, quiz->quizProgressIndex > 0);
  else if (correct)
    MetaGame().ShowWindow("QZRQuestionComplete");
  else
    OnWrongAnswer();
}

void QZRMainController::OnWrongAnswer() {
  if (!freeLifeAvailable()) {
    MetaGame().ShowWindow("QZRLossAversionPopup");
    return;
  }
  OnExtraLifeClicked();
  if (auto* const popup = MetaGame().ShowPanelryMonolith<QZRExtraLifePopup>())
    popup->Init(false, HeyZapAdTag::ad_seen_rewarded_video_extra_life_button_incorrect_answer);
}

// ---- what follows ----

void QZRMainController::ConcludeQuestionComplete() {
  if (!currentGame || asking_) return;
  const QZRGameplayState& question = currentGame->currentGameplayState;
  if (!question.hasSelectedAnswer()) {  // it is drawn already
    const bool wasSeen = question.startedBefore != DateTime();
    wasSeen || currentGame->previousQuestions.empty() ? ShowQuestion() : OfferQuestion();
    return PlayMusic(MusicType::Gameplay);
  }
  if (currentGame->won()) {
    if (!ShowLevelComplete()) ShowEndScreen();
    return;
  }
  currentGame->hasNextQuestion() ? StartNextQuestion() : LoseQuiz();
}

void QZRMainController::LoseQuiz() {
  if (ShowLevelFailed()) return;
  ProcessQuizComplete(false);
  ShowEndScreen();
}

void QZRMainController::ShowEndScreen() {
  QZRDataParser::Progress().SetCurrentAvailableCategories({});
  MetaGame().ShowWindow("QZRLevelComplete");
  FadeOutMusic();
}

bool QZRMainController::IsOutOfQuestions() {
  if (!currentGame || currentGame->isEventQuiz()) return false;
  QZRPlayerPersistenceManager& progress = QZRDataParser::Progress();
  QZRSubCategoryProgress& category = progress.GetSubCatProgress(currentGame->quizCategory);
  if (category.totalQuestionsSeen() < currentGame->myData->questionCount()) return false;
  category.isFinished = true;
  progress.SaveProgress();
  QZRDataParser::Instance()->ForceUpdateSubCategories = true;
  return true;
}

void QZRMainController::ShowOutOfQuestionsPopup(bool showFlyout) {
  constexpr std::string_view kPopup = "QZROutOfQuestionsPopup";
  showFlyout ? MetaGame().ShowFlyout(kPopup) : MetaGame().ShowWindow(kPopup);
}

// ---- the menu ----

Action QZRMainController::AfterMenu(Action back) {
  return {this, [this, back] {
            backFromMenu_ = back;
            StartRoutine(ComeBackFromMenu());
          }};
}

// Were it queued at once, an event chosen from the menu's list would have to wait behind it.
Routine QZRMainController::ComeBackFromMenu() {
  Ref<SceneObject> last;  // it may open another one when it has faded out
  while (QZRGameplayUI::IsCovered() || (last && last->activeInTree())) {
    if (SceneObject* const shown = WGWindowManager::Instance()->CurrentWindow()) last = shown;
    co_await NextFrame();
  }
  std::exchange(backFromMenu_, {})();
}
