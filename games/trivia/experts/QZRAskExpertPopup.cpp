/*
 * Sells an expert's hint on the open question. The list shows rows for the experts in the
 * question's subject; a press on one leads to Ask, which checks the question and the gems, gets an
 * outcome from the controller, charges for it and opens the advice window. That window turns the
 * outcome into a sentence and marks the answers still possible in the quiz state, which it then
 * stores. Both windows follow the round's clock and close once the question no longer waits for an
 * answer.
 */
#include "games/trivia/experts/QZRAskExpertPopup.h"

#include "app/App.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/due/Price.h"
#include "app/player/Player.h"
#include "common/Localization.h"
#include "common/Prices.h"
#include "engine/data/Random.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "games/trivia/econ/QZREcon.h"
#include "games/trivia/experts/QZRExpertDisplay.h"
#include "games/trivia/experts/QZRExpertsController.h"
#include "games/trivia/round/KeptQuiz.h"
#include "games/trivia/round/QZRMainController.h"
#include "games/trivia/screen/QZRGameplayUI.h"
#include "ui/audio/Play.h"
#include "ui/popups/DynamicToolTip.h"
#include "ui/windows/KVQWindow.h"

#include <algorithm>

DESCRIBE(QZRAskExpertDisplay, FrameSkipper) {
  REQUIRED(portrait, lockImage, cooldownOverlay, nameText, timerText, speedUpCostText,
           proficiencyDisplay, speedUpButton, askButton, timerGroup);
}
DESCRIBE(QZRAskExpertPopup, Component) {
  REQUIRED(expertMoldkit, closeButton, expertsParent, nobodyNote, timerText, priceText);
}
DESCRIBE(QZRExpertAdvicePopup, Component) {
  REQUIRED(portrait, adviceText, continueButton, timerText);
}

static bool QuestionIsOpen() {
  const QZRQuizProgress* const quiz = QZRMainController::getCurrentGame();
  return quiz && quiz->currentGameplayState.awaitsAnswer();
}

static std::string Subject() {
  return QZRExpertsController::GetOverridenCategoryName(
      QZRMainController::getCurrentGame()->quizCategory);
}

// The round closes these windows with their question, but not one that still waits for its turn.
static void FollowClock(const Component& window, Label& points) {
  // This closes the window directly, so neither a refund nor the action that resumes the game runs
  // from here.
  if (!QuestionIsOpen()) return KVQWindow::CloseWindow(window.object());
  points.SetText(QZRGameplayUI::Instance()->getTimer()->TimeRemainingText());
}

// ---- a row ----

void QZRAskExpertDisplay::Init(const QZRExpert& expert, const QZRExpertProgressData* progData,
                               const std::string& profToDisplay) {
  // Kept by address, because the row calls Init again with them when a rest ends; expert and
  // progress have to outlive the row.
  _expert = &expert;
  myProgressData = progData;
  displayingProf = profToDisplay;
  portrait->SetSprite(expert.mySprite());
  nameText->SetText(expert.GetLocalizedName());
  // For an expert the player does not have, the proficiencies come from the expert's own data.
  if (const auto* const prof =
          (progData ? progData->proficiencies : expert.myProfs).In(profToDisplay))
    proficiencyDisplay->DisplayProf(*prof);

  // There are three states. Without progress the row is locked and its ask button shows but cannot
  // be pressed; while the expert rests, the speed-up button and timer take its place; otherwise
  // the expert can be asked.
  const bool resting = progData && progData->IsCoolingDown();
  lockImage->SetActive(!progData);
  for (SceneObject* const part : {cooldownOverlay.get(), timerGroup.get(), speedUpButton->object()})
    part->SetActive(resting);
  askButton->SetInteractable(progData && !resting);
  askButton->object()->SetActive(!resting);
  askButton->clicked.Set(this, &QZRAskExpertDisplay::PressAskExpert);
  speedUpButton->clicked.Set(this, &QZRAskExpertDisplay::PressSpeedUp);
  if (resting) UpdateTimeRemaining();
}

void QZRAskExpertDisplay::UpdateLogic() {
  // The timer group is active only during a rest, so it also tells whether there is time to count.
  if (myProgressData && timerGroup->active()) UpdateTimeRemaining();
}

void QZRAskExpertDisplay::UpdateTimeRemaining() {
  const TimeSpan left = myProgressData->CooldownLeft();
  // Once the time is up the whole row is set up anew, which hides the timer and brings back the
  // ask button.
  if (left <= TimeSpan()) return Init(*_expert, myProgressData, displayingProf);
  // Days go into the hours: a rest of 1 day and 2 hours starts with 26.
  timerText->SetText(
      Format("{0}:{1}:{2}", static_cast<int>(left.totalHours()), left.minutes(), left.seconds()));
}

// ---- the list ----

static int PriceAtThisLevel() {
  const QZREcon& econ = QZREcon::Get();
  const int paidFrom = econ.PowerupData.at(QZRPowerupType::ASK_EXPERT).freeLevelLimit;
  // Free below the limit: if that is 10, level 9 pays nothing and level 10 the full cost.
  return App::Player()->level() < paidFrom ? 0 : econ.askExpertGemCost;
}

int QZRAskExpertPopup::AdvicePrice() const {
  // This waives only the advice; a speed-up still costs its gems.
  return forceFree ? 0 : PriceAtThisLevel();
}

void QZRAskExpertPopup::OnEnabled() {
  closeButton->clicked.Set(this, &QZRAskExpertPopup::RefundAndClose);
  // Subject reads the current game without a check, so the list is built only while a question is
  // open.
  if (QuestionIsOpen()) SetupPopup();
}

void QZRAskExpertPopup::OnFixedStep() {
  FollowClock(*this, *timerText);
}

void QZRAskExpertPopup::SetupPopup() {
  while (SceneObject* const earlier = expertsParent->child(0)) earlier->Destroy();
  const std::string subject = Subject();
  const QZRExpertsController::Experts knowing = Experts().GetExpertsWithProf(subject);
  // An expert without progress counts as 0 stars, and so does an owned one who lacks the subject.
  const auto starsOf = [&subject](const QZRExpert* expert) {
    const QZRExpertProgressData* const progress = Experts().ProgressOf(*expert);
    const auto* const prof = progress ? progress->proficiencies.In(subject) : nullptr;
    return prof ? prof->currentPotential : 0;
  };

  QZRExpertsController::Experts owned = knowing;
  // Has to come before the sort, whose key uses the progress without a null check: whoever has a
  // star here has progress too.
  std::erase_if(owned, [&](const QZRExpert* expert) { return starsOf(expert) < 1; });
  // False sorts before true, and the minus puts more stars first: a ready expert with 2 stars
  // comes before a ready one with 1, and both before a resting one with 5.
  std::ranges::stable_sort(owned, {}, [&](const QZRExpert* expert) {
    return std::pair(Experts().ProgressOf(*expert)->IsCoolingDown(), -starsOf(expert));
  });
  for (const QZRExpert* const expert : owned) AddRow(*expert, Experts().ProgressOf(*expert));
  // Locked experts follow the owned ones. An owned expert with 0 stars in the subject gets no row
  // at all.
  for (const QZRExpert* const expert : knowing)
    if (!Experts().ProgressOf(*expert)) AddRow(*expert, nullptr);
  // The note depends on rows of either kind, the price on owned experts only: a list of nothing
  // but locked ones shows neither.
  nobodyNote->SetActive(expertsParent->children().empty());
  priceText->object()->SetActive(!owned.empty());
  Prices::changed.AddOnce(this, &QZRAskExpertPopup::ShowPrice);
  ShowPrice();
  FollowClock(*this, *timerText);
}

void QZRAskExpertPopup::ShowPrice() {
  const int price = AdvicePrice();
  priceText->SetText(price < 1 ? ""
                               : Format(Localization::Localize("experts_price", "Advice costs {0}"),
                                        Concat("<sprite ui/currencies/gem> ", price)));
  // A speed-up buys the advice as well, so its button shows the sum: 5 for the speed-up and 10 for
  // the advice make 15, or 5 if the advice is free.
  for (QZRAskExpertDisplay* const row : expertsParent->GetAllBelow<QZRAskExpertDisplay>())
    row->speedUpCostText->SetText(ToText(Experts().getEcon().expertSpeedUpCost + price));
}

void QZRAskExpertPopup::AddRow(const QZRExpert& expert, const QZRExpertProgressData* progress) {
  QZRAskExpertDisplay& row =
      *SceneObject::Copy(expertMoldkit, expertsParent)->Get<QZRAskExpertDisplay>();
  row.object()->SetName(expert.expertName);
  row.Init(expert, progress, Subject());
  row.onClickAction = Action(this, [this, &expert] { OnClickExpert(expert); });
  row.onClickSpeedUp = Action(this, [this, &expert] { OnClickSpeedUp(expert); });
}

void QZRAskExpertPopup::OnClickSpeedUp(const QZRExpert& exp) {
  // Its row may not have noticed yet that the rest is over.
  Ask(exp, Experts().ProgressOf(exp)->IsCoolingDown() ? Experts().getEcon().expertSpeedUpCost : 0);
}

void QZRAskExpertPopup::Ask(const QZRExpert& exp, int speedUpCost) {
  // Nothing may be charged once the window is leaving or the question has closed.
  if (Get<KVQWindow>()->leaving() || !QuestionIsOpen()) return;
  const Price speedUp{speedUpCost, CurrencyType::gems, "ExpertSpeedUp"};
  const Price advised{AdvicePrice(), CurrencyType::gems, "Ask Expert"};
  // Checked as one sum, since each part alone might be within reach: 12 gems cover 5 or 10, but
  // not both.
  if (!Price{speedUp.amount + advised.amount, CurrencyType::gems}.CanPay())
    return ShowNotEnoughGems();

  QZRExpertOutcomes outcome;
  // Asked before any charge, so that a refusal costs nothing.
  if (!Experts().AskExpert(exp, Subject(), outcome)) return;
  KeptQuiz::ChargeHelp(speedUp);
  KeptQuiz::ChargeHelp(advised);
  if (auto* const advice = MetaGame().ShowPanelryMonolith<QZRExpertAdvicePopup>()) {
    // Goes by the level's price and not by AdvicePrice, so advice that only forceFree made free is
    // not passed on as free.
    advice->Init(exp, outcome, PriceAtThisLevel() < 1);
    advice->onCloseAction = onCloseContinueAction;
  }
  // The game does not resume yet: the advice window has been given that action and runs it when
  // the player continues.
  Close(false);
}

void QZRAskExpertPopup::ShowNotEnoughGems() {
  // Further presses do not pile up tooltips while one is still there.
  if (notEnoughGemsTooltip) return;
  notEnoughGemsTooltip = DynamicToolTip::Show(
      expertsParent, {.text = Localization::Localize("experts_not_enough_gems", "Not enough Gems"),
                      .displayDuration = 3.5f});
}

void QZRAskExpertPopup::Close(bool resumeGame) {
  KVQWindow::CloseWindow(object());
  if (resumeGame) onCloseContinueAction();
}

void QZRAskExpertPopup::RefundAndClose() {
  if (Get<KVQWindow>()->leaving()) return;
  // The exchange empties the action before it runs, so a refund cannot be given twice.
  std::exchange(onRefundAction, {})();
  Close(true);
}

// ---- the advice ----

void QZRExpertAdvicePopup::Init(const QZRExpert& exp, QZRExpertOutcomes outcome, bool wasFree) {
  QZRQuizProgress& quiz = *QZRMainController::getCurrentGame();
  QZRGameplayState& state = quiz.currentGameplayState;
  const std::string& answer = quiz.currentQuestionData.answer;
  std::vector<std::string> others = state.possibleAnswers();
  std::erase(others, answer);
  // Needs at least one wrong answer to be left; QZRAskExpertButton is available only while more
  // than one answer is possible.
  const std::string wrong = Random().Pick(others);
  if (outcome == QZRExpertOutcomes::Remove2 && others.size() == 1)
    outcome = QZRExpertOutcomes::Remove1;  // that it is one of the two he knows himself
  const auto bold = [](const std::string& text) {
    return Concat("<color=#6650d0>", text, "</color>");
  };

  // Collects the answers that the hint leaves open, the right one always among them.
  std::vector<std::string> marked = {answer};
  if (outcome == QZRExpertOutcomes::GiveAnswer) {
    adviceText->SetText(
        Format(Localization::Localize("experts_answer_1", "I am confident the answer is {0}"),
               bold(answer)));
  } else if (outcome == QZRExpertOutcomes::Remove2) {
    marked.push_back(wrong);
    // Without the shuffle the right answer would stand first in each such sentence.
    Random().Shuffle(marked);
    adviceText->SetText(
        Format(Localization::Localize("experts_answer_2", "I believe it is either {0} or {1}"),
               bold(marked[0]), bold(marked[1])));
  } else {
    // Keeps all but the answer ruled out: with A right, B, C and D wrong and C picked, A, B and D
    // are marked. If B is the only other one, just A remains.
    std::ranges::remove_copy(others, std::back_inserter(marked), wrong);
    adviceText->SetText(
        Format(Localization::Localize("experts_answer_3",
                                      "All I can say is that it is definitely not {0}"),
               bold(wrong)));
  }

  // Cleared first, so that marks of an earlier expert do not mix with these.
  state.expertHintedAnswers.clear();
  for (const std::string& left : marked) state.expertHintedAnswers[left] = exp.expertName;
  // Once set, this stays set, even if a later hint on the same state is paid for.
  state.freeExpertAnswer |= wasFree;
  // Comes after the marks, so that the stored quiz includes the hint.
  KeptQuiz::Store(quiz);
  portrait->SetSprite(exp.mySprite());
  continueButton->clicked.Set(this, &QZRExpertAdvicePopup::OnContinuePress);
  FollowClock(*this, *timerText);
  PlaySound("ExpertAdvice");
}

void QZRExpertAdvicePopup::OnFixedStep() {
  FollowClock(*this, *timerText);
}

void QZRExpertAdvicePopup::OnContinuePress() {
  // The marks are shown only if the question is still open; the window closes and the game's
  // action runs in either case.
  if (QuestionIsOpen())
    QZRGameplayUI::Instance()->UpdateGameState(*QZRMainController::getCurrentGame());
  KVQWindow::CloseWindow(object());
  std::exchange(onCloseAction, {})();
}
