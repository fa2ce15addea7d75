/*
 * Shows the bingo card and runs the course from new numbers to payout. OnStart picks the path:
 * with new balls or a bingo, AnimateBalls flies the balls to the card and then offers either the
 * prize or the continue button; otherwise ShowPatterns plays. Collecting pays through the handler,
 * and ShowNewCard then refills the same cells. PopulateCard must come first, because it fills
 * cellPos, which the flights and the bingo pulse look up by number.
 */
#include "events/bingo/BingoEventPopup.h"

#include "common/Localization.h"
#include "common/meters/TweenCoinsText.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "engine/ui/graphics/Trail.h"
#include "events/bingo/BingoEventHandler.h"
#include "events/frame/kit/RewardCollector.h"
#include "events/frame/kit/TimeLeft.h"
#include "ui/audio/Play.h"

#include <algorithm>

DESCRIBE(BingoCell, Component) {
  REQUIRED(numberText, highlightBG, cellImage);
}
DESCRIBE(BingoEventPopup, EventPopup) {
  REQUIRED(cardView, infoView, card, ballStrip, ballMoldkit, newCardMarker, bingoGroup, timerGroup,
           prizeTitle, perBallText, prizeAmount, collectButton, continueButton, infoButton);
  FIELDS(ballPictures, trailColors);
}

void BingoEventPopup::LoadCollectedBalls(const std::vector<int>& balls,
                                         std::vector<int> combination) {
  // Balls of several calls add up, while the last call's combination replaces the one before.
  collectedBalls.insert(collectedBalls.end(), balls.begin(), balls.end());
  combinationCompleted = std::move(combination);
}

void BingoEventPopup::OnCreated() {
  collectButton->clicked.Add(this, &BingoEventPopup::OnCollectClick);
  continueButton->clicked.Add(this, &BingoEventPopup::Close);
  infoButton->clicked.Add(this, [this] { ShowInfo(!infoView->active()); });
  window().refreshed.Add(this, &BingoEventPopup::UpdateTimer);
  // The order matters: the cell at index i shows place i of currentCard, and the winning patterns
  // use the same indices.
  bingoCells = card->GetAllBelow<BingoCell>(true);
}

void BingoEventPopup::OnStart() {
  if (!BingoEventHandler::Instance) return Close();
  const bool news = !collectedBalls.empty() || !combinationCompleted.empty();
  PopulateCard();
  // UpdateUI sets the prize that the ball flights count up from, so it has to run before the
  // routine starts.
  UpdateUI(news ? COLLECT : DEFAULT);
  StartRoutine(news ? AnimateBalls() : ShowPatterns());
}

void BingoEventPopup::Close() {
  CancelTimers();
  window().Close();
}

// ---- what it shows ----

void BingoEventPopup::PopulateCard() {
  const BingoEventProgression& progression = BingoEventHandler::Instance->progression;
  // A new card has other numbers, and a leftover entry would send a ball to a cell that no longer
  // shows its number.
  cellPos.clear();
  for (const BingoCell* const cell : bingoCells) cell->highlightBG->SetActive(false);
  for (size_t place = 0; place < bingoCells.size(); ++place) {
    const int number = progression.currentCard[place];
    // The free centre gets no entry in cellPos, so lookups by number must allow for a miss.
    if (number == 0) continue;
    BingoCell* const cell = cellPos[number] = bingoCells[place];
    cell->numberText->SetText(ToText(number));
    // On a card that has just won, the daubs still pulse without end; stopping that before the
    // scale is reset keeps the new card still.
    Tween::KillAll(cell->cellImage);
    cell->cellImage->SetScale(1);
    // A number still waiting in collectedBalls may already count as called, so its daub stays
    // hidden until FlyBall lands on it.
    cell->cellImage->SetActive(progression.IsCalled(number) &&
                               !std::ranges::count(collectedBalls, number));
  }
}

void BingoEventPopup::UpdateUI(State state) {
  prizePerBallReward = BingoEventHandler::Instance->econ.prizePerBall;
  // Takes the new balls back out of the prize so that the flights can add them one by one. With a
  // current prize of 17 and three new balls at 1 coin each it starts at 14, then counts to 15, 16
  // and 17.
  reward = BingoEventHandler::Instance->GetCurrentPrize() -
           static_cast<int>(collectedBalls.size()) * prizePerBallReward;
  prizeAmount->Set(reward);
  const bool one = prizePerBallReward == 1;
  perBallText->SetText(Format("{0} {1}", prizePerBallReward,
                              one ? Localization::Localize("bingo_coin_upper", "COIN")
                                  : Localization::Localize("coins_upper", "COINS")));
  // Puts back the title that ShowBingoCompleted changes.
  prizeTitle->SetText(Localization::Localize("current_prize_upper", "CURRENT PRIZE"));
  ShowInfo(false);
  perBallText->object()->parent()->SetActive(state != CONTINUE);
  ballStrip->SetActive(state == COLLECT);
  window().closeButton->object()->SetActive(state == DEFAULT);
  window().playButton->object()->SetActive(state == DEFAULT);
  infoButton->object()->SetActive(state == DEFAULT);
  timerGroup->SetActive(state == DEFAULT);
  continueButton->object()->SetActive(state == CONTINUE);
  // Hidden in all three states; ShowBingoCompleted turns it on once the balls have landed.
  collectButton->object()->SetActive(false);
  newCardMarker->SetActive(isNewCard);
  bingoGroup->SetActive(false);
}

void BingoEventPopup::ShowInfo(bool shown) {
  infoView->SetActive(shown);
  cardView->SetActive(!shown);
}

void BingoEventPopup::UpdateTimer() {
  // The group is shown in the DEFAULT state alone, so running out of time does not close the
  // window in the middle of the balls or a payout.
  if (!timerGroup->active()) return;
  const TimeSpan left = window().handler()->GetTimeLeft();
  window().timeLeft->SetText(TimeLeft::Ticking(left));
  if (left <= TimeSpan() && combinationCompleted.empty()) Close();
}

Routine BingoEventPopup::ShowPatterns() {
  // A copy, so the endless loop below does not reach into the handler again after a wait.
  const std::vector<BingoEventHandler::Numbers> patterns =
      BingoEventHandler::Instance->combinations;
  co_await Seconds(0.5);
  for (size_t i = 0;; ++i) {
    for (const BingoCell* const cell : bingoCells) cell->highlightBG->SetActive(false);
    for (const int place : patterns[i % patterns.size()]) {
      bingoCells[place]->highlightBG->SetActive(true);
      Tween::Alpha(bingoCells[place]->highlightBG, 1, 0.5f).From(0).SetEase(Ease::kInOutSine);
    }
    co_await Seconds(COMBINATION_DURATION);
  }
}

// ---- new numbers ----

SceneObject* BingoEventPopup::GenerateBall(int number) {
  // Subtracting one keeps the last number of a column in it: 1 to 15 give 0, 16 to 30 give 1, and
  // 75 gives 4. The remainder wraps round when there are fewer pictures than columns. trailColors
  // needs an entry for each picture, since at() throws beyond its end.
  const size_t colour =
      static_cast<size_t>((number - 1) / BingoEventHandler::kNumbersAColumn) % ballPictures.size();
  SceneObject* const ball = SceneObject::Copy(ballMoldkit, ballStrip);
  ball->SetActive(true);
  ball->GetBelow<Image>()->SetSprite(ballPictures[colour]);
  ball->GetBelow<Label>()->SetText(ToText(number));
  ball->GetBelow<Trail>(true)->SetColor(trailColors.at(colour));
  return ball;
}

Routine BingoEventPopup::AnimateBalls() {
  co_await Seconds(1);
  std::vector<Ref<SceneObject>> balls;
  for (const int number : collectedBalls) {
    balls.push_back(GenerateBall(number));
    Tween::PunchScale(balls.back(), {0.2f, 0.2f}, BALL_PUNCH_DURATION);
    PlaySound("BingoBall");
    co_await Seconds(BALL_SHOW_DELAY);
  }
  for (SceneObject* const ball : balls) ball->SetParent(cardView);  // out of the row
  // A ball leaves 0.7 seconds after the one before, which is still in its flight of 0.8 seconds.
  // The prize is passed as a total, not a step, so overlapping landings still end on the right
  // sum.
  for (int i = 0; i < std::ssize(balls); ++i) {
    FlyBall(balls[i], collectedBalls[i], reward + (i + 1) * prizePerBallReward);
    co_await Seconds(BALL_MOVE_DELAY);
  }
  if (!balls.empty()) co_await Seconds(BALL_MOVE_DURATION);
  // Must be empty before UpdateUI, which would otherwise subtract these balls again and set the
  // prize back.
  collectedBalls.clear();
  // The handler may have gone during the waits, and the calls below use Instance without a check.
  if (!BingoEventHandler::Instance) co_return Close();
  if (!combinationCompleted.empty()) co_return ShowBingoCompleted();
  UpdateUI(CONTINUE);
  After(AUTO_CLOSE_SEC, "close", {this, &BingoEventPopup::Close});
}

// To its cell, or to the prize when the card lacks its number.
void BingoEventPopup::FlyBall(Ref<SceneObject> ball, int number, int prize) {
  // Asks contains first, because the index operator alone would add an empty entry for a number
  // that is not on the card.
  BingoCell* const cell = cellPos.contains(number) ? cellPos[number] : nullptr;
  ball->GetBelow<Trail>(true)->object()->SetActive(true);
  Tween::MoveWorld(ball, (cell ? cell->object() : prizeAmount->object())->worldPosition(),
                   BALL_MOVE_DURATION)
      .SetEase(Ease::kOutQuint)
      .OnComplete(this, [=, this] {
        // The prize rises for a ball without a cell too, as it is paid per ball and not per daub.
        prizeAmount->CountUp(prize, 0.4f);
        ball->SetActive(false);
        if (!cell) return;
        cell->cellImage->SetActive(true);
        Tween::Scale(cell->cellImage, 1, 0.25f).From(1.4f);
        PlaySound("Progress Update");
      });
}

// ---- a bingo ----

// Its line with the free centre, which has no number.
void BingoEventPopup::LightUpBingo() {
  // The patterns hold places while combinationCompleted holds numbers, so each place is translated
  // through the card. In the middle row, places 10 to 14, the 0 at place 12 passes by itself and
  // the other four must be among the numbers. The first pattern that fits is lit.
  const auto& numbers = BingoEventHandler::Instance->progression.currentCard;
  for (const BingoEventHandler::Numbers& places : BingoEventHandler::Instance->combinations) {
    const bool won = std::ranges::all_of(places, [&](int place) {
      return numbers[place] == 0 || std::ranges::count(combinationCompleted, numbers[place]) > 0;
    });
    if (!won) continue;
    for (const int place : places) bingoCells[place]->highlightBG->SetActive(true);
    return;
  }
}

void BingoEventPopup::ShowBingoCompleted() {
  LightUpBingo();
  for (const int number : combinationCompleted)
    if (cellPos.contains(number))
      Tween::Scale(cellPos[number]->cellImage, 1.2f, 0.5f)
          .From(1)
          .SetLoops(-1, Loop::kBackAndForth);
  // The window is still in the COLLECT state, with its close, play and info buttons hidden, so the
  // collect button is what leads on.
  perBallText->object()->parent()->SetActive(false);
  collectButton->object()->SetActive(true);
  bingoGroup->SetActive(true);
  prizeTitle->SetText(Localization::Localize("prize_upper", "PRIZE"));
  PlaySound("GoalReached");
}

void BingoEventPopup::OnCollectClick() {
  // A second click during the payout would otherwise ask the handler again.
  collectButton->SetInteractable(false);
  BingoEventHandler* const event = BingoEventHandler::Instance;
  // Read before the handler starts a new card, since the prize belongs to the card that won.
  const int prize = event ? event->GetCurrentPrize() : 0;
  if (!event || !event->CollectRewardAndNewCard()) return Close();
  isNewCard = true;
  combinationCompleted.clear();
  window().collector->Show(prize, 0, {this, &BingoEventPopup::ShowNewCard});
}

void BingoEventPopup::ShowNewCard() {
  // This bingo may have been the last that the event allows, and then there is no card to go on
  // with.
  if (!BingoEventHandler::IsPlaying()) return Close();
  PopulateCard();
  // Unlike the end of AnimateBalls, this sets no timer, so the new card stays until the player
  // closes it.
  UpdateUI(CONTINUE);
}
