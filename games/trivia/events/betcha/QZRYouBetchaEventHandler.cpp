/*
 * Runs a coin bet on the question that would win a quiz. Init reads the economy, gives back a
 * stake that no waiting quiz can settle and takes up one that can. TryPlaceBet charges the coins
 * and records the stake; TryRewardBet, LoseBet or RefundOpenBet ends it. During play hasActiveBet
 * leads and SaveData derives the kept stake from it, so a change of the flag needs a save after
 * it.
 */
#include "games/trivia/events/betcha/QZRYouBetchaEventHandler.h"

#include "app/App.h"
#include "app/Rewards.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/due/Paid.h"
#include "app/player/CKeystash.h"
#include "app/player/Ledger.h"
#include "app/player/Player.h"
#include "app/scenes/WGLaunchSceneManager.h"
#include "common/Localization.h"
#include "engine/scene/Resources.h"
#include "engine/scene/tweens/Tween.h"
#include "events/frame/LiveEvent.h"
#include "events/frame/kit/EventData.h"
#include "events/frame/list/EventListItemContent.h"
#include "games/trivia/Quizline.h"
#include "games/trivia/completion/QZRLevelComplete.h"
#include "games/trivia/round/KeptQuiz.h"
#include "games/trivia/round/QZRMainController.h"
#include "games/trivia/screen/QZRAnswerFeedbackDisplay.h"
#include "games/trivia/screen/QZRGameplayUI.h"
#include "ui/windows/WGWindowManager.h"

#include <cmath>

static constexpr std::string_view kYouBetchaSource = "you_betcha", kStake = "stake";
static const Paid paidBet(kYouBetchaSource);

namespace {
class EventListItemContentYouBetcha : public EventListItemContentProgressbar {
 public:
  void Setup(WGEventHandler& handler) override {
    SetupSlider(
        Format(Localization::Localize("you_betcha_description",
                                      "Make a bet and earn\n{0}x MORE COINS\nif you're right!"),
               static_cast<QZRYouBetchaEventHandler&>(handler).multiplierText()),
        0);
  }
};
}  // namespace

DESCRIBE(QZRYouBetchaEventHandler, WGEventHandler) {
  Field("prompted", &Described::hasPromptedEvent).Mark("kept");
  Field("llba", &Described::lastLevelBetAt).Mark("kept");
  Field(kStake, &Described::stake).Mark("kept").Mark("if any");
  Field("stake_in", &Described::betIn).Mark("kept").Mark("if any");
}
DESCRIBE(EventListItemContentYouBetcha, EventListItemContentProgressbar) {}
static const LiveEvent<QZRYouBetchaEventHandler> youBetchaKind(
    kTrivia, {.type = QZRYouBetchaEventHandler::YOU_BETCHA_ID,
              .name = LocalizedText("you_betcha_upper", "YOU BETCHA!"),
              .picture = "games/trivia/events/chips",
              .color = "#2fae6a",
              .row = EventRow<EventListItemContentYouBetcha>});

// The event may be over by the time the game starts again. Whether it is, only the server can tell,
// and until then its quiz may still settle the bet.
static const Step refund(kTrivia, WGLaunchSceneManager::LobbyStarts(), 0, [] {
  if (!QZRYouBetchaEventHandler::Instance && !KeptQuiz::Waits(false))
    QZRYouBetchaEventHandler::RefundOpenBet();
});

// ---- its data and its record ----

void QZRYouBetchaEventHandler::Init(const EventRecord& record) {
  WGEventHandler::Init(record);
  ParseEventData();
  // Starting values, set before LoadFor so that it can put kept ones in their place.
  lastLevelBetAt = App::Player()->level();
  betIn = MetaGame().GetCurrentLanguage();
  // The record is read raw here because a refund has to take the stake out before LoadFor reads
  // it. With a kept id of 7 and a run of id 8 the stake goes back even if a quiz waits.
  const bool isOfRun = CKeystash::GetJson(YOU_BETCHA_ID)["id"].Int() == record->id;
  if (!isOfRun || !KeptQuiz::Waits(false)) RefundOpenBet();
  const bool goesOn = kept_.LoadFor(*record);
  // A kept stake alone does not make an open bet. If the ledger already has the entry under which
  // TryRewardBet pays, the bet is settled, even when the record was not saved afterwards.
  hasActiveBet = stake > 0 && !Ledger::Has(Ledger::Earned(kYouBetchaSource));
  if (!goesOn || !hasActiveBet) SaveData();
}

void QZRYouBetchaEventHandler::ParseEventData() {
  const EventData economy = EventData::Economy(*myEvent);
  // With these limits the largest payout is 1001 * 1,000,000 = 1,001,000,000, which still fits an
  // int.
  economy.Read("bet", betAmount, 0, 1'000'000);
  economy.Read("mult", rewardMulti, 0, 1000);
  economy.Read("cpu_dis", consecPopupDismissal);
}

void QZRYouBetchaEventHandler::SaveData() {
  stake = hasActiveBet ? betAmount : 0;
  if (!hasActiveBet) paidBet.End();
  kept_.SaveToJSON();
}

void QZRYouBetchaEventHandler::ResetEventProgress() {
  lastLevelBetAt = App::Player()->level();
  SaveData();
}

// ---- the bet ----

int QZRYouBetchaEventHandler::betReward() const {
  constexpr double kNoise = 1e-4;  // 1.3 is a little less as a float, and 100 of it would be 229
  // The stake is part of the sum, and fractions are dropped: a bet of 25 at a rewardMulti of 0.5
  // pays 37, not 37.5.
  return static_cast<int>(std::floor((rewardMulti + 1.0) * betAmount + kNoise));
}

std::string QZRYouBetchaEventHandler::multiplierText() const {
  // Three decimals hide the error of the float, so that a rewardMulti of 1.3 reads as 2.3.
  return ToText(std::round((rewardMulti + 1.0) * 1000) / 1000);
}

bool QZRYouBetchaEventHandler::shouldShowPopup() const {
  // With a consecPopupDismissal of 3 and the last bet at level 10, offers come at levels 10 to 12
  // and stop at 13. ResetEventProgress starts the count again.
  return App::Player()->level() - lastLevelBetAt < consecPopupDismissal;
}

WGWindow* QZRYouBetchaEventHandler::showPreQuestionWindow(QZRQuizProgress& quiz) {
  if (hasActiveBet || !shouldShowPopup()) return nullptr;
  // A challenge has no screen of rewards on which a bet would be settled.
  if (QZRMainController::Instance()->IsPlayingChallenge()) return nullptr;
  // Only the answer that can win the quiz is bet on: with a requirement of 5 the offer comes at 4
  // counted answers, not at 3.
  if (quiz.correctAnswerRequirement != quiz.countedAnswers() + 1) return nullptr;
  const Component* const popup = MetaGame().ShowWindow("QZRYouBetchaBetPopup");
  return popup ? popup->Get<WGWindow>() : nullptr;
}

bool QZRYouBetchaEventHandler::TryPlaceBet() {
  // An open bet counts as placed, so a second call charges nothing.
  if (hasActiveBet) return true;
  const Price bet{.amount = betAmount, .source = std::string(kYouBetchaSource), .animated = true};
  // Nothing is recorded before the coins are paid, so a refusal leaves no bet behind.
  if (!bet.Charge()) return false;
  paidBet.HasCost(bet);
  Ledger::Earn(kYouBetchaSource);
  hasActiveBet = true;
  betIn = MetaGame().GetCurrentLanguage();
  lastLevelBetAt = App::Player()->level();
  SaveData();
  return true;
}

// A friend's challenge, another event's quiz and one in another language have no part in the bet,
// and may be played while its own quiz waits.
bool QZRYouBetchaEventHandler::InItsQuiz() const {
  const QZRQuizProgress* const quiz = QZRMainController::getCurrentGame();
  return quiz && !quiz->isEventQuiz() && !QZRMainController::Instance()->IsPlayingChallenge() &&
         betIn == MetaGame().GetCurrentLanguage();
}

void QZRYouBetchaEventHandler::OnLevelComplete(int levelsProgressed) {
  // No level gained means that the quiz was not won. A win is settled from OnCategoryComplete
  // instead.
  if (levelsProgressed == 0 && InItsQuiz()) LoseBet();
}

// In place of the quiz with the bet, which could not go on.
void QZRYouBetchaEventHandler::OnCategorySelected(QZRCategorySelectionInfo&) {
  if (QZRMainController::eventEntryType() || betIn != MetaGame().GetCurrentLanguage()) return;
  if (!std::exchange(hasActiveBet, false)) return;
  // This reads the stake from the kept record, so it has to come before SaveData, which writes 0
  // there once the flag is down.
  RefundOpenBet();
  SaveData();
}

void QZRYouBetchaEventHandler::LoseBet() {
  if (!std::exchange(hasActiveBet, false)) return;
  // Saved before the screen is looked for, so that the loss is kept even where no note can be
  // shown.
  SaveData();
  const QZRGameplayUI* const screen = QZRGameplayUI::Instance();
  if (!screen) return;
  constexpr float kFade = 0.2f, kUntilCovered = 2;  // seconds
  SceneObject* const note =
      Resources::Make("games/trivia/events/betLost", screen->answerFeedback->object()->parent());
  Tween::Alpha(note, 1, kFade).From(0);
  note->DestroyAfter(kUntilCovered);
}

bool QZRYouBetchaEventHandler::TryRewardBet() {
  const QZRQuizProgress* const quiz = QZRMainController::getCurrentGame();
  // Beside the flag, the quiz level guards against a second payout for the same level. It is held
  // in memory only.
  if (!hasActiveBet || !quiz || lastLevelAwardedAt == quiz->quizLevel) return false;
  hasActiveBet = false;
  {
    const Ledger::Once once(Ledger::Earned(kYouBetchaSource));
    Rewards::Give("credits", betReward(), {kYouBetchaSource}, Rewards::kFlies);
  }
  SaveData();
  lastLevelAwardedAt = quiz->quizLevel;
  wonIn_ = QZRMainController::Instance()->currentGame;
  return true;
}

void QZRYouBetchaEventHandler::RefundOpenBet() {
  Json record = CKeystash::GetJson(YOU_BETCHA_ID);
  const int stake = record[kStake].Int();
  if (stake <= 0) return;
  // The stake leaves the kept record before the coins go back, so another call finds none and
  // gives nothing. Being static and working on the record alone, this also serves when no handler
  // exists.
  record.Remove(kStake);
  CKeystash::SetJson(YOU_BETCHA_ID, record);
  paidBet.GiveBack({stake, CurrencyType::credits, std::string(kYouBetchaSource)});
}

// ---- what it shows ----

bool QZRYouBetchaEventHandler::IsWonHere() const {
  // Without the check for expired, a quiz that is gone would match the null of no current game,
  // and a win would be shown where there is none.
  return !wonIn_.expired() && wonIn_.lock().get() == QZRMainController::getCurrentGame();
}

void QZRYouBetchaEventHandler::AddRow(QZRLevelComplete& screen, bool animate) const {
  const bool won = IsWonHere();
  // While bets are still on offer the row appears without a win too, with 0 coins and no
  // animation.
  if (!won && !shouldShowPopup()) return;
  screen.AddReward({Localization::Localize("you_betcha", "You Betcha!"), won ? betReward() : 0},
                   won && animate);
}

void QZRYouBetchaEventHandler::OnGameSceneBegan() {
  if (hasPromptedEvent || !IsItsDay()) return;
  // The flag is kept in the record, so the rule opens by itself only once and afterwards on the
  // button.
  hasPromptedEvent = true;
  OnMainMenuButtonPressed(true);
  SaveData();
}

void QZRYouBetchaEventHandler::OnMainMenuButtonPressed(bool) {
  MetaGame().ShowWindow("QZRYouBetchaPopup");
}
