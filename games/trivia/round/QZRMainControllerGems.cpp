// What gems buy in a round, and the video for who runs out of them.

#include "app/App.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/due/Price.h"
#include "app/player/CKeystash.h"
#include "app/player/Deeds.h"
#include "app/player/Player.h"
#include "app/support/DateTimeCheat.h"
#include "economy/ads/popups/WGRewardedVideoPopup.h"
#include "economy/store/WGStoreProxy.h"
#include "engine/data/Random.h"
#include "games/trivia/bank/QZRDataParser.h"
#include "games/trivia/round/KeptQuiz.h"
#include "games/trivia/round/QZRMainController.h"
#include "games/trivia/screen/QZRGameplayUI.h"
#include "net/ServerHandler.h"
#include "net/tracking/Events.h"
#include "net/tracking/TrackerManager.h"
#include "ui/windows/StartPopups.h"

#include <algorithm>

// Sells help during a round and decides when to offer a video to a player who ran low. The
// power-ups follow one path: check that the question still waits for an answer, charge through
// KeptQuiz, change the question's state, restart its clock, store the quiz and refresh the screen.
// Extra lives are bought and used in two separate calls. The low-gem part links one quiz to a
// later moment: CheckShouldShowLowGems leaves a stored note when a quiz ends, and CheckLowGems
// reads and clears it.
static constexpr std::string_view kSpentGemsKey = "showlg";

// Gems spent in an event's quiz are booked under the event's id, whatever they bought; the usual
// name serves only quizzes without an event.
std::string QZRMainController::GemSource(std::string_view usual) const {
  const std::string& event = currentGame->associatedEventID;
  return event.empty() ? std::string(usual) : event;
}

// ---- power-ups ----

static void RestartClock(QZRGameplayState& state, float remainingTime) {
  state.quizStartTime = DateTimeCheat::UtcNow();
  state.quizDuration = remainingTime + 1;
}

void QZRMainController::RemoveTwo(int cost, float remainingTime) {
  QZRGameplayState& state = currentGame->currentGameplayState;
  std::vector<std::string> wrong = state.activeButtons;
  std::erase(wrong, currentGame->currentQuestionData.answer);
  // Stands before the charge, so a tap after the answer, or with fewer than two wrong buttons
  // left, costs nothing.
  if (!state.awaitsAnswer() || wrong.size() < 2) return;

  KeptQuiz::ChargeHelp({cost, CurrencyType::gems,
                        IsPlayingQotd() ? "Question of the Day" : GemSource("50/50 Powerup")});
  // The shuffle makes the pick random; the partition then only moves groups and keeps the shuffled
  // order within each. With wrong answers A, C and D, of which an expert left D open, D always
  // goes, along with either A or C.
  Random().Shuffle(wrong);
  // First what an expert has left open: the rest is known to be wrong.
  std::ranges::stable_partition(wrong, [possible = state.possibleAnswers()](const auto& answer) {
    return std::ranges::count(possible, answer) > 0;
  });
  std::erase(state.activeButtons, wrong[0]);
  std::erase(state.activeButtons, wrong[1]);
  ++state.hintsUsed;
  if (cost < 1) ++state.freehintsUsed;
  currentGame->removeTwoHintUsed = true;
  const int lifetimeHints = ++App::Player()->properties->LifetimeHints;
  App::Player()->SaveState();
  // The clock is set before the quiz is stored, so the kept copy holds the new time as well as the
  // removed buttons.
  RestartClock(state, remainingTime);
  KeptQuiz::Store(*currentGame);
  QZRGameplayUI::Instance()->UpdateGameState(*currentGame);
  App::Tracker()->track(Events::HINT_USED);
  App::Tracker()->track(Concat(Events::HINT_USED, "_", lifetimeHints));
}

void QZRMainController::RerollQuestion(int cost, float remainingTime) {
  QZRGameplayState& state = currentGame->currentGameplayState;
  if (!state.awaitsAnswer()) return;
  KeptQuiz::ChargeHelp({cost, CurrencyType::gems, GemSource("Reroll Question")});
  QZRGameplayUI& screen = *QZRGameplayUI::Instance();
  screen.HideTimer();
  screen.StopTimer();
  screen.FadeOutPowerups();
  screen.HideQuestionButtons();

  SetupQuestionFromLevelData(*currentGame);
  // Set after the new question is in place, so that nothing the setup writes to the state can undo
  // them. The flag on the quiz is the one that CheckShouldShowLowGems reads.
  currentGame->rerollQuestionUsed = state.rerollQuestionPowerupUsed = true;
  state.freererollQuestionPowerupUsed = cost < 1;
  RestartClock(state, remainingTime);
  KeptQuiz::Store(*currentGame);
  ShowQuestion();
  TrackLevelStart();
}

// Runs exactly one of the two callbacks before it returns. Below REROLL_FTUX_LEVEL the price is 0:
// level 9 rerolls free, level 10 pays.
void QZRMainController::RerollCategory(const Action& onRerollSuccess,
                                       const Action& onRerollFailed) {
  const bool free = MetaGame().PlayerLevel() < REROLL_FTUX_LEVEL;
  const Price price{free ? 0 : QZREcon::Get().categoryRerollCost, CurrencyType::gems,
                    "Category Reroll"};
  // The charge is tried only if the price can be afforded. Closing the store calls Init, which
  // brings the offer back.
  const bool paid = WGStoreProxy::Affords(price, TrackerPurchasePoints::category_select_oog,
                                          {.onClose = {this, [this] { Init(); }}}) &&
                    KeptQuiz::ChargeHelp(price);
  paid ? onRerollSuccess() : onRerollFailed();
}

// ---- extra lives ----

bool QZRMainController::freeLifeAvailable() {
  return QZRDataParser::Progress().freeLifeAvailable();
}

DateTime QZRMainController::freeLifeAvailableAt() {
  return QZRDataParser::Progress().freeLifeAvailableAt();
}

// On too few gems it returns before anything is changed. Otherwise it marks the latest question,
// so previousQuestions must not be empty. Buying does not use the life; OnExtraLifeClicked does
// that.
bool QZRMainController::PurchaseExtraLife(bool addExtraLife) {
  if (!KeptQuiz::ChargeHelp(
          {QZREcon::Get().extraLifeCost, CurrencyType::gems, GemSource("Extra Life")}))
    return false;
  QZRDataParser::Progress().AddFreeLife(addExtraLife);
  currentGame->previousQuestions.back().extraLifePurchased = true;
  return true;
}

void QZRMainController::OnExtraLifeClicked() {
  // Takes the server's time rather than the device's for the moment of use.
  QZRDataParser::Progress().UseFreeLife(ServerHandler::ServerTime());
  ++currentGame->previousQuestions.back().extraLivesUsed;
  KeptQuiz::Store(*currentGame);
}

// ---- low on gems ----

bool QZRMainController::spentGemsLastQuiz() {
  return CKeystash::GetBool(kSpentGemsKey);
}

void QZRMainController::SetSpentGemsLastQuiz(bool spent) {
  // Needs its name: an unnamed temporary would be gone before the write below.
  const Deeds::TimePasses noDeed;  // spending them is one
  CKeystash::SetBool(kSpentGemsKey, spent);
}

void QZRMainController::CheckShouldShowLowGems() {
  // Without a quiz the earlier note stays. With one it is overwritten either way, so a quiz played
  // without help clears it.
  if (!currentGame) return;
  SetSpentGemsLastQuiz(currentGame->removeTwoHintUsed || currentGame->rerollQuestionUsed ||
                       currentGame->extraLivesUsedThisQuiz() > 0 || rerolled);
}

void QZRMainController::CheckLowGems() {
  // The threshold itself is not low: with a threshold of 50, 50 gems show nothing and 49 go on.
  if (!spentGemsLastQuiz() || App::Player()->gems() >= QZREcon::Get().lowGemThreshold ||
      !RewardedVideo::Offered())
    return;
  const DateTime now = DateTimeCheat::UtcNow();
  // Compares calendar days, not 24 hours: a video shown at 23:50 does not hold back one at 00:10.
  if (CKeystash::GetTime(lastLowGemKey).date() == now.date() || !StartPopups::MayAsk("low gems"))
    return;
  // In the line with the events' windows, which come at the same moment.
  auto* const popup = MetaGame().ShowPanelryMonolith<WGFreeHintPopup>();
  // The window may be of another kind, and then the cast gives null and the setup is skipped. The
  // day and the note are used up in both cases, so the next one takes another day and another quiz
  // with help.
  if (auto* const withGems = dynamic_cast<WGRewardedVideoPopup*>(popup))
    withGems->InitAsLowGems(true);
  CKeystash::SetTime(lastLowGemKey, now);
  SetSpentGemsLastQuiz(false);
}
