/*
 * Carries a friend challenge from the quiz that makes it to the coins it pays. After a won quiz
 * OnQuizComplete may pack the questions and time into a Packet, register it with the server and,
 * once an id comes back, build the link. On the other side a followed link is held in deeplinkData
 * until a scene stands; then the game scene is loaded and the callbacks that Init puts on the
 * round serve the quiz, its questions and its end. In the lobby, RunChecks fetches the results of
 * challenges sent earlier. Marks in settled keep a challenge from being played or shown again.
 */
#include "games/trivia/challenge/ChallengeFriendController.h"

#include "app/App.h"
#include "app/AppConfigs.h"
#include "app/Rewards.h"
#include "app/SceneManagers.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/due/Orders.h"
#include "app/due/SettledIds.h"
#include "app/player/CKeystash.h"
#include "app/player/JoinedSetting.h"
#include "app/player/Ledger.h"
#include "app/player/Player.h"
#include "app/player/Prefs.h"
#include "app/scenes/ButtonGotoScene.h"
#include "app/scenes/SceneDictator.h"
#include "common/Localization.h"
#include "device/apps/SharePlugin.h"
#include "engine/data/Log.h"
#include "games/trivia/Quizline.h"
#include "games/trivia/bank/QZRDataParser.h"
#include "games/trivia/challenge/ChallengeFriendResultPopup.h"
#include "games/trivia/daily/QZRQuestionOfTheDayManager.h"
#include "games/trivia/round/KeptQuiz.h"
#include "games/trivia/round/QZRMainController.h"
#include "net/JsonApiRequester.h"
#include "net/PanelryNetworkedButton.h"
#include "net/tracking/Events.h"
#include "net/tracking/TrackerManager.h"
#include "net/tracking/TrackingComponent.h"
#include "net/tracking/plugins/AmplitudePluginHelper.h"
#include "social/links/DeeplinkAction.h"
#include "social/links/DeeplinkDelegate.h"
#include "ui/popups/WGMessagePopup.h"
#include "ui/windows/StartPopups.h"
#include "ui/windows/WGWindowManager.h"

#include <algorithm>
#include <cmath>

using Packet = ChallengeFriendController::Packet;

// A POST here registers a challenge, a GET asks for results, and with an id behind it the path
// stands for one challenge.
static constexpr std::string_view kChallenges = "/api/challenges";

DESCRIBE(ChallengeFriendController, Component) {}
static const SceneManager<ChallengeFriendController> challengeFriendManager(
    kTrivia, "ChallengeFriendController", SceneType::Bootstrap, 20);
// A link without a challenge code, or one that comes while there is no controller, is passed over.
static const Step opened(kTrivia, DeeplinkDelegate::Followed(), 0, [](const DeeplinkFields& link) {
  if (link.HasChallengeFriendCode() && ChallengeFriendController::Instance())
    ChallengeFriendController::Instance()->HandleLinkerAppDeeplink(link.ChallengeFriendCode);
});

// ---- a challenge ----

Packet::ChallengeFriendPacket(std::string_view text) {
  // Text that does not parse gives a packet with empty fields instead of an error, so whoever
  // plays it has to check for missing questions and category.
  const Json read = Json::Parse(text).value_or(Json());
  category = read["ct"].Text();
  subcategory = read["sc"].Text();
  // An unreadable time becomes zero, which nobody can beat, since a win needs a smaller time.
  if (!FromText(read["ts"].Text(), timespan)) timespan = {};
  difficultyLevel = read["dl"].Int();
  for (const Json& id : read["qids"]) questionIDs.push_back(id.Text());
  challengerSupportId = read["cr"].Text();
}

std::string Packet::Serialize() const {
  std::string time = ToText(timespan);  // a fraction has all seven digits
  // The search starts at the last colon, so that a point further left is not taken for the
  // fraction. "00:01:23.4" has its point at index 8 and is filled up to 16 characters,
  // "00:01:23.4000000". Whole seconds have no point and stay as they are.
  if (const size_t point = time.find('.', time.rfind(':')); point != time.npos)
    time.resize(point + 8, '0');
  return Json()
      .Set("ct", category)
      .Set("sc", subcategory)
      .Set("ts", time)
      .Set("dl", difficultyLevel)
      .Set("qids", JsonList(questionIDs))
      .Set("cr", challengerSupportId)
      .Write();
}

int ChallengeFriendController::unlockLevel() {
  return QZREcon::Get().caf_unlockLevel;
}

int ChallengeFriendController::levelsBetweenChallengeGen() {
  // OnQuizComplete takes a remainder by this number, so a configured zero must not get through.
  return std::max(1, QZREcon::Get().caf_frequencyShown);
}

Decimal ChallengeFriendController::challengeVictoryReward() {
  return QZREcon::Get().caf_reward_coins;
}

float ChallengeFriendController::GenerateScoreFromTimestamp(TimeSpan time) {
  // 50 seconds give 2 and 100 seconds give 1. Times below a millisecond count as one, which avoids
  // a division by zero.
  return 1 / std::max(0.001f, static_cast<float>(time.totalSeconds())) * 100;
}

static TimeSpan TimeTaken(const QZRQuizProgress& quiz) {
  float seconds = 0;
  for (const QZRQuestionHistory& question : quiz.previousQuestions)
    seconds += question.questionTimeTaken();
  // Rounded to whole milliseconds before it becomes ticks: 12.3456 seconds are 12346 ms. Both
  // players' times go through here, so they are compared at the same grain.
  return TimeSpan::FromTicks(std::llround(seconds * 1000.0) * (TimeSpan::kTicksPerSecond / 1000));
}

// What has been shown and paid. A link can be opened again, and the server is never told what was
// shown; it repeats far fewer results than are remembered here.
static const JoinedSetting settledOnBoth(ChallengeFriendController::pref_settled_key,
                                         JoinedSetting::AllOfBoth);
static const SettledIds<CKeystash> settled(ChallengeFriendController::pref_settled_key, 1000);

// One prefix for challenges taken from a link, one for those issued, so the two roles never share
// a mark. The prefixed id also goes into the key under which the victory is paid.
static constexpr std::string_view kTaken = "t:", kIssued = "i:";

static Json Caller() {
  return Json().Set("user_id", App::Player()->id);
}

// ---- scenes ----

static bool InLobby() {
  return MetaGame().getActiveSceneType() == SceneType::Lobby;
}

void ChallengeFriendController::InitKestrelSingleton() {
  object()->Survive();
  SceneDictator::Instance()->OnSceneLoaded.Add(this, [this](SceneType scene) {
    // A challenge still set in the lobby did not end through OnResultsConclusion. It is dropped
    // before the checks, because DumpCachedData also clears waitingForLobby, and the checks then
    // turn to the results.
    if (scene == SceneType::Lobby && challengeToBeat) DumpCachedData();  // left some other way
    DoChallengeChecks();
  });
}

void ChallengeFriendController::DoChallengeChecks() {
  Init();
  // Scene loads and returns from a pause both lead here, so an earlier run may still be waiting.
  // It is stopped, or two would act on the same challenge.
  StopRoutine(checks_);
  if (InLobby() || waitingForLobby) checks_ = StartRoutine(RunChecks());
}

static bool SceneStands() {
  // LoadGameScene may have to show a message and look up a subcategory, which takes the window
  // manager and the question data as well as a finished scene.
  return !MetaGame().IsLoadingScene() && WGWindowManager::Instance() && QZRDataParser::Instance();
}

Routine ChallengeFriendController::RunChecks() {
  co_await NextFrame();
  co_await Until(&SceneStands);
  // Decided after the wait, since a link may have come or gone meanwhile. A challenge waiting to
  // be played goes before any results.
  if (waitingForLobby)
    LoadGameScene();
  else if (InLobby())
    CheckForChallengeResults();
}

void ChallengeFriendController::Init() {
  QZRMainController* const round = QZRMainController::Instance();
  // The same round is not hooked a second time, which would add OnQuizComplete to it again. A new
  // round object gets its own set.
  if (!round || round == initializedGameScene) return;
  initializedGameScene = round;
  round->OnQuizComplete.Add(this, &ChallengeFriendController::OnQuizComplete);
  round->GetNewQuizFromFeature = {this, &ChallengeFriendController::GetChallengeFriendQuiz};
  round->GetExternalFeatureQuestion = {this, &ChallengeFriendController::GetNextQuestion};
  round->ShowLevelComplete = {this, &ChallengeFriendController::HandleShowingLevelComplete};
  round->ShowLevelFailed = {this, &ChallengeFriendController::HandleShowingLevelFailed};
  round->PlayingChallenge = {this, &ChallengeFriendController::CheckPlayingChallenge};
}

// The id and resultShown_ are left as they are: HandleLinkerAppDeeplink and GetChallengeFriendQuiz
// set them anew for the next challenge.
void ChallengeFriendController::DumpCachedData() {
  challengeToShare.reset();
  deeplinkData.clear();
  waitingForLobby = false;
  challengeToBeat.reset();
  challenge_time_taken = {};
  questionIndex = 0;
}

// ---- making one ----

// To a friend it says that he has beaten this quiz.
void ChallengeFriendController::OnQuizComplete(bool success, QZRQuizProgress& completedQuizData) {
  if (challengeToBeat) {
    // SettleChallenge compares and reports this time, so it has to be set first. The return keeps
    // a challenge that was taken from becoming a new one to share.
    challenge_time_taken = TimeTaken(completedQuizData);
    return SettleChallenge(false);
  }
  if (!success) return DumpCachedData();
  Packet packet;
  packet.category = completedQuizData.quizCategory;
  packet.subcategory = completedQuizData.myData->subCategory;
  packet.timespan = TimeTaken(completedQuizData);
  packet.challengerSupportId = App::Player()->support;
  // The time covers all questions played, but the friend gets just those that were answered right.
  for (const QZRQuestionHistory& question : completedQuizData.previousQuestions)
    if (question.answeredCorrectly()) packet.questionIDs.push_back(question.questionID());

  const int level = App::Player()->level();
  // With an unlock level of 10 and a gap of 3, levels 10, 13 and 16 make a challenge, while 11 and
  // 12 drop it. A quiz without a single right answer has nothing to send.
  if (!GameEcon::IsEnabledAndLevelMet(level, unlockLevel()) ||
      (level - unlockLevel()) % levelsBetweenChallengeGen() != 0 || packet.questionIDs.empty())
    return DumpCachedData();
  challengeToShare = std::move(packet);
  // A button still waiting for an earlier challenge must not open the share sheet for this one.
  sharesFrom_ = nullptr;
  NotifyServerChallengeGenerated();
}

void ChallengeFriendController::NotifyServerChallengeGenerated() {
  // The old link belongs to another challenge or to a failed attempt. While it is empty,
  // ShareChallenge waits instead of sharing it.
  sharableLinkerAppUrl.clear();
  const Json body = Json()
                        .Set("level_data", challengeToShare->Serialize())
                        .Set("user_id", App::Player()->id)
                        .Set("score", GenerateScoreFromTimestamp(challengeToShare->timespan));
  // Each request keeps its own number. If a newer one has gone out before the answer comes, the
  // numbers differ and the answer is ignored, so an old id can't end up in a link with the new
  // questions.
  const JsonApiRequester::OnComplete answered(this,
                                              [this, its = ++registration_](const Json& answer) {
                                                if (its == registration_)
                                                  OnChallengeRegistered(answer);
                                              });
  // Set before the request goes out, so that it is the answer that clears it, however early it
  // comes.
  registering_ = true;
  App::ApiRequester()->DoPost(kChallenges, body, answered);
}

void ChallengeFriendController::OnChallengeRegistered(const Json& answer) {
  registering_ = false;
  // The challenge may have been dropped while the server was busy, and the link is built from it.
  if (!challengeToShare) return;
  // An answer without an id leaves the link empty. As registering_ is off by now, the next press
  // of the button tries again.
  if (const std::string id = answer["unique_id"].Text(); !id.empty())
    sharableLinkerAppUrl = GenerateShareChallengeUrl(id);
  // Taken out in one step, so one press gets one reaction. If nobody has pressed yet, the link is
  // just kept for later.
  const Ref button = std::exchange(sharesFrom_, nullptr);
  if (!button || !button->IsAnswerWanted()) return;
  sharableLinkerAppUrl.empty() ? WGMessagePopup::TellOffline() : OpenShareSheet();
}

std::string ChallengeFriendController::GenerateShareChallengeUrl(std::string_view uniqueId) const {
  // The whole packet travels in the link beside its id, so the friend's game can build the quiz
  // without asking the server for it. HandleLinkerAppDeeplink reads the same two fields. Needs
  // challengeToShare to be set.
  const Json payload =
      Json().Set("challenge_friend",
                 Json().Set("unique_id", uniqueId).Set("challenge", challengeToShare->Serialize()));
  const auto& config = *App::Configuration()->appConfig;
  return Concat("https://", config.deeplinkScheme, "-invite",
                config.IsProduction() ? "." : "-stage.", config.domainName,
                "/?c=", DeeplinkAction::Base64ForUrlEncode(payload.Write()));
}

void ChallengeFriendController::ShareChallenge(PanelryNetworkedButton& button) {
  if (!challengeToShare) return;
  // There are three cases: with a link the sheet opens at once; with a request under way the
  // button only waits for it; with neither, because the last request brought no id, a new one is
  // sent.
  if (!sharableLinkerAppUrl.empty()) return OpenShareSheet();
  button.AskOn();
  sharesFrom_ = &button;
  if (!registering_) NotifyServerChallengeGenerated();
}

void ChallengeFriendController::OpenShareSheet() const {
  const std::string message = Format(
      Localization::Localize("qzr_challenge_share",
                             "I beat this {0} trivia quiz in {1} seconds. Can you beat my time?"),
      challengeToShare->subcategory, challengeToShare->timespan.totalSeconds());
  TrackChallengeIssued();  // the share sheet pauses the game
  SharePlugin::Share(message, sharableLinkerAppUrl,
                     Localization::Localize("qzr_challenge_subject", "Can You Beat My Time?"),
                     message, "");
}

void ChallengeFriendController::TrackChallengeIssued() const {
  TrackingComponent::SetCurrentIntent(TrackingComponent::AppPauseIntent::ChallengeFriend);
}

// ---- taking one ----

// It becomes part of an address, and anybody can write a link.
static bool IsPlainId(std::string_view id) {
  // Slashes, points and percent signs are refused, so the id stays a single part of the path. The
  // letter is taken as unsigned because isalnum is undefined for negative values.
  return !id.empty() && std::ranges::all_of(id, [](unsigned char letter) {
    return std::isalnum(letter) || letter == '-' || letter == '_';
  });
}

void ChallengeFriendController::HandleLinkerAppDeeplink(std::string_view linkerUrlDataSerialized) {
  const Json link = Json::Parse(linkerUrlDataSerialized).value_or(Json())["challenge_friend"];
  const std::string id = link["unique_id"].Text(), challenge = link["challenge"].Text();
  // Both are needed: the id to settle and report the challenge, the packet to play it.
  if (!IsPlainId(id) || challenge.empty())
    return Log::Error("ChallengeFriendController Failed to parse deeplink: ",
                      linkerUrlDataSerialized);
  if (challengeToBeat) return;  // one after the other
  // Set before HandleNewChallengeData, which may go straight on to WhyNotPlayable and look this id
  // up.
  challengeToBeatUniqueId = id;
  // Nobody listens for the answer; the quiz is built from what the link holds.
  App::ApiRequester()->DoGet(Concat(kChallenges, "/", id), {}, Caller());
  HandleNewChallengeData(challenge);
}

void ChallengeFriendController::HandleNewChallengeData(std::string data) {
  deeplinkData = std::move(data);
  // During the start or a scene change the data is only kept, and RunChecks calls LoadGameScene
  // later.
  waitingForLobby = SceneDictator::GetActiveSceneType() == SceneType::Bootstrap || !SceneStands();
  if (!waitingForLobby) LoadGameScene();
}

// Asked twice: LoadGameScene shows the reason to the player, and GetChallengeFriendQuiz then
// refuses without a word.
std::string ChallengeFriendController::WhyNotPlayable() const {
  if (settled.Has(Concat(kTaken, challengeToBeatUniqueId)))
    return Localization::Localize("qzr_challenge_played",
                                  "You have already played this challenge.");
  const Packet packet(deeplinkData);
  // A packet may lack its sender. Without the first test an empty id could match a player whose
  // own is empty.
  if (!packet.challengerSupportId.empty() && packet.challengerSupportId == App::Player()->support)
    return Localization::Localize("qzr_challenge_own",
                                  "This is your own challenge. Send the link to a friend!");
  if (!QZRDataParser::Instance()->HasSubCategory(packet.subcategory))
    return Localization::Localize(
        "qzr_challenge_foreign",
        "The questions of this challenge are not available in your language or version.");
  return "";
}

void ChallengeFriendController::LoadGameScene() {
  waitingForLobby = false;
  if (const std::string why = WhyNotPlayable(); !why.empty()) {
    // With the data gone, GetChallengeFriendQuiz returns nothing, so a later round is not mistaken
    // for this challenge.
    deeplinkData.clear();
    return WGMessagePopup::TellIn(MetaGame().ShowPanelryFlyOut<WGMessagePopup>(),
                                  Localization::Localize("qzr_challenge_upper", "CHALLENGE"), why);
  }
  // Other modes are given up and the entry type is set before the scene loads, because the new
  // round starts from this state.
  ButtonGotoScene::DailyChallengeAborted().Run();
  QZRQuestionOfTheDayManager::Instance()->Abandon();
  QZRMainController::_entryType = QZRMainControllerEntry::normal;
  AmplitudePluginHelper::lastFeatureAccessPoint =
      AmplitudePluginHelper::FeatureAccessPoints::game_lobby_play_button;
  MetaGame().LoadScene(SceneType::Game, true);
}

std::shared_ptr<QZRQuizProgress> ChallengeFriendController::GetChallengeFriendQuiz() {
  if (deeplinkData.empty() || !WhyNotPlayable().empty()) return nullptr;
  Packet packet(deeplinkData);
  if (packet.questionIDs.empty() || packet.category.empty()) return nullptr;
  auto quiz = KeptQuiz::ResumeChallenge(challengeToBeatUniqueId);  // if it was broken off
  if (quiz) {
    // The index of the next question to hand out. With three questions answered and a fourth open,
    // it is 3 + 1 = 4, the fifth id, as the fourth has been handed out already. If the current one
    // is answered it is among the previous ones, and nothing is added.
    questionIndex =
        quiz->previousQuestions.size() + !quiz->currentGameplayState.hasSelectedAnswer();
  } else {
    const auto data = QZRDataParser::Instance()->LoadSubCategoryData(packet.subcategory);
    if (!data || data->questionCount() == 0) return nullptr;
    quiz = std::make_shared<QZRQuizProgress>(data);
    // As many right answers are required as there are questions, so seven ids ask for seven.
    quiz->quizLength = quiz->correctAnswerRequirement = static_cast<int>(packet.questionIDs.size());
    quiz->quizCategory = packet.category;
    quiz->quizLevel = packet.difficultyLevel;
    quiz->friendChallenge = challengeToBeatUniqueId;
    questionIndex = 0;
  }
  // From here on PlayingChallenge is true. Each refusal above returns before it, so the round then
  // has no challenge. The packet is moved last, after its fields have been read.
  challengeToBeat = std::move(packet);
  resultShown_ = false;
  waitingForLobby = false;
  return quiz;
}

std::optional<QuestionData> ChallengeFriendController::GetNextQuestion() {
  // Each call moves on by one id, so a question must not be asked for just to look at it. Past the
  // last id, or without a challenge, the result is empty.
  if (!challengeToBeat || questionIndex >= challengeToBeat->questionIDs.size()) return {};
  return QZRDataParser::Instance()->GetQuestionFromID(
      challengeToBeat->category, challengeToBeat->subcategory,
      challengeToBeat->questionIDs[questionIndex++]);
}

TimeSpan ChallengeFriendController::GetChallengeToBeatTimeSpan() const {
  return challengeToBeat ? challengeToBeat->timespan : TimeSpan();
}

// With the last answer, before its window: the player may never get there.
void ChallengeFriendController::SettleChallenge(bool failedToComplete) {
  // Marked before anything else, so the link is refused from now on, even if the game ends before
  // the result is seen.
  settled.Add(Concat(kTaken, challengeToBeatUniqueId));
  KeptQuiz::EndChallenge(challengeToBeatUniqueId);
  NotifyServerChallengeCompleted(failedToComplete);
  // An equal time does not win: 41.2 seconds against 41.2 is a loss.
  wonChallenge_ = !failedToComplete && challenge_time_taken < challengeToBeat->timespan;
  if (wonChallenge_) PayVictory(Concat(kTaken, challengeToBeatUniqueId));
  if (!failedToComplete)
    TrackChallengeConcluded(wonChallenge_, challengeToBeat->challengerSupportId);
}

bool ChallengeFriendController::EndChallenge(bool failedToComplete) {
  // False tells the round that no challenge was played.
  if (!challengeToBeat) return false;
  // A challenge that was settled with its last answer keeps that result and is not reported again.
  if (failedToComplete && !settled.Has(Concat(kTaken, challengeToBeatUniqueId)))
    SettleChallenge(true);
  // A second call opens no second window but still answers true.
  if (!std::exchange(resultShown_, true))
    ShowResult(wonChallenge_, *challengeToBeat,
               {this, &ChallengeFriendController::OnResultsConclusion});
  return true;
}

void ChallengeFriendController::NotifyServerChallengeCompleted(bool failedToComplete) const {
  // Zero lies below every score that a finished quiz can get.
  const float score = failedToComplete ? 0 : GenerateScoreFromTimestamp(challenge_time_taken);
  Orders::Place({.path = Concat(kChallenges, "/", challengeToBeatUniqueId),
                 .body = Json().Set("unique_id", challengeToBeatUniqueId).Set("score", score),
                 .verb = "PUT"});
}

void ChallengeFriendController::OnResultsConclusion() {
  // Forgotten before the way home, so that the lobby finds no challenge left over.
  DumpCachedData();
  MetaGame().OnClickHome();
}

// ---- results ----

void ChallengeFriendController::PayVictory(std::string_view challenge) {
  // The key, such as "challenge i:abc", names both the role and the challenge. The guard has to
  // live until the coins are given.
  const Ledger::Once once(Concat("challenge ", challenge));
  Rewards::Give("credits", challengeVictoryReward(), {"Friend Challenge"});
  App::Player()->SaveState();
}

void ChallengeFriendController::ShowResult(bool won, const Packet& challenge,
                                           Action windowConclusionCallback) {
  const std::string message =
      won ? Localization::Localize("qzr_challenge_won",
                                   "You Won the {0} Challenge Against your Friend")
          : Localization::Localize("qzr_challenge_lost",
                                   "You Lost the {0} Challenge Against your Friend");
  resultPopup_ = MetaGame().ShowPanelryMonolith<ChallengeFriendResultPopup>();
  // Without a window nobody could press its button, so the conclusion runs at once and a friend is
  // still brought home.
  if (!resultPopup_) return windowConclusionCallback();
  // A loss is passed on as a reward of zero, by which the window chooses its look.
  resultPopup_->Setup(won ? challengeVictoryReward() : Decimal(),
                      Format(message, challenge.subcategory), std::move(windowConclusionCallback));
}

void ChallengeFriendController::TrackChallengeConcluded(
    bool won, std::string_view otherPlayerSupportId) const {
  App::Tracker()->track(Events::Challenge_Friend_Ended,
                        Json()
                            .Set("Friend Challenge Won", won)
                            .Set("Award", challengeVictoryReward())
                            .Set("Challenger ID", otherPlayerSupportId));
}

void ChallengeFriendController::CheckForChallengeResults() {
  if (App::Player()->IsKnownToServer())
    App::ApiRequester()->DoGet(kChallenges, {this, &ChallengeFriendController::OnResults},
                               Caller());
  // Results kept from an earlier visit are offered without waiting for the server; OnResults asks
  // again if new ones arrive.
  StartPopups::TellOnceFree({this, &ChallengeFriendController::ShowResults});
}

void ChallengeFriendController::OnResults(const Json& answer) {
  Json results = LoadChallengeResults();
  const size_t before = results.size();
  for (const Json& result : answer["unrewarded_challenges"]) {
    // Results that lack an id or a packet can't be shown, and those already settled have been.
    // What remains is added unless a kept result has the same id, since the server may repeat
    // itself before the first showing.
    const std::string id = result["unique_id"].Text();
    if (id.empty() || result["level_data"].Text().empty() || settled.Has(Concat(kIssued, id)))
      continue;
    if (std::ranges::none_of(results,
                             [&](const Json& kept) { return kept["unique_id"].Text() == id; }))
      results.Add(result);
  }
  // The list can only grow above, so an equal size means nothing new: nothing to save and no
  // window to ask for.
  if (results.size() == before) return;
  SaveChallengeResults(results);
  StartPopups::TellOnceFree({this, &ChallengeFriendController::ShowResults});
}

void ChallengeFriendController::ShowResults() {
  // A result must not cover another one or get in the way of a challenge about to load.
  if (waitingForLobby || resultPopup_) return;
  Json results = LoadChallengeResults();
  if (results.empty()) return;
  const Json first = results[size_t{0}];
  // One result is taken per call and the others stay stored. It is removed and marked as settled
  // before its window opens, so neither the stored list nor a repeated answer can bring it back.
  results.Remove(size_t{0});
  SaveChallengeResults(results);
  settled.Add(Concat(kIssued, first["unique_id"].Text()));
  const bool won = first["is_winner"].Bool();
  if (won) PayVictory(Concat(kIssued, first["unique_id"].Text()));
  ShowResult(won, Packet(first["level_data"].Text()), {});
  TrackChallengeConcluded(won, first["challenged_support"].Text());
}

Json ChallengeFriendController::LoadChallengeResults() {
  const Json results = Prefs::GetJson(pref_results_key);
  // Anything but a list, including a key that is not there, counts as no results.
  return results.IsArray() ? results : Json::EmptyArray();
}

void ChallengeFriendController::SaveChallengeResults(const Json& results) {
  if (results.empty()) return Prefs::DeleteKey(pref_results_key);
  Prefs::SetJson(pref_results_key, results);
}
