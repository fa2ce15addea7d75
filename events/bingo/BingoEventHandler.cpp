#include "events/bingo/BingoEventHandler.h"

#include "app/App.h"
#include "app/behavior/BehaviorHooks.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/due/Winnings.h"
#include "app/player/Player.h"
#include "app/support/CompanyDevices.h"
#include "common/AmountText.h"
#include "common/RandomSet.h"
#include "common/resources/MoldkitsFromFolder.h"
#include "engine/data/Json.h"
#include "engine/data/Random.h"
#include "engine/ui/graphics/Label.h"
#include "events/bingo/BingoEventPopup.h"
#include "events/board/FlyingThing.h"
#include "events/board/PlayedMode.h"
#include "events/frame/LiveEvent.h"
#include "events/frame/kit/EventData.h"
#include "events/frame/list/EventListItemContent.h"
#include "words/board/LineWord.h"
#include "words/board/WordRegion.h"
#include "words/levels/PlayingLevel.h"

#include <algorithm>
#include <climits>

DESCRIBE(BingoEventHandler, WGEventHandler) {}
static const LiveEvent<BingoEventHandler> bingo(
    kWordGames, {.type = BingoEventHandler::EVENT_ID,
                 .trackingName = BingoEventHandler::EVENT_TRACKING_ID,
                 .name = LocalizedText("bingo_upper", "BINGO"),
                 .picture = "events/bingo/emblem",
                 .color = "#e2588a",
                 .textSeconds = 10});
static const Step spent(kAllGames, BehaviorHooks::Get().coinsSpent, 21, [](Json& facts) {
  if (BingoEventHandler::Instance)
    facts.Set("Bingo Ball Level", BingoEventHandler::Instance->HasMovingItem());
});

class EventListItemContentBingo : public EventListItemContent {
 public:
  Ref<Label> currentPrize;
};
DESCRIBE(EventListItemContentBingo, EventListItemContent) {
  REQUIRED(currentPrize);
}

static constexpr int kPlaces = BingoEventHandler::CardSize * BingoEventHandler::CardSize,
                     kCentre = kPlaces / 2;

// ---- what is kept ----

DESCRIBE(BingoEventProgression) {
  Field("event", &BingoEventProgression::currentEventId).Mark("run");
  Field("card", &BingoEventProgression::currentCard);
  FIELDS(balls);
  Field("ballsCount", &BingoEventProgression::ballsCount)
      .Mark("least", "0")
      .Mark("most", ToText(BingoEventHandler::MAX_BALL_PER_LVL_ALLOWED));
  Field("bingoCalls", &BingoEventProgression::bingoCalls).Mark("least", "0");
  Field("lastProgression", &BingoEventProgression::lastProgressTimestamp);
}

void BingoEventProgression::LoadFromJSON() {
  EventProgression::LoadFromJSON();
  if (currentCard.size() != kPlaces || std::ranges::count(currentCard, 0) != 1) currentCard.clear();
}

bool BingoEventProgression::IsCalled(int number) const {
  return number == 0 || std::ranges::count(balls, number) > 0;
}

// ---- the run ----

void BingoEventHandler::Init(const EventRecord& record) {
  WGEventHandler::Init(record);
  const EventData economy = EventData::Economy(*record);
  economy.Read("b_c", econ.maxBingoCalls, 0, INT_MAX);
  economy.Read("bb_cl_pl", econ.maxBallsPerLevel, 0, MAX_BALL_PER_LVL_ALLOWED);
  economy.Read("bb_li", econ.ballLevelIntervall, 1, INT_MAX);
  economy.Read("p_only", econ.purchasersOnly);
  economy.Read("b_bp", econ.basePrize, 0, 1'000'000);

  progression.LoadFor(*record);
  if (!progression.currentCard.empty()) return;
  GenerateCard();
  progression.SaveToJSON();
}

bool BingoEventHandler::EventCompleted() {
  return (econ.purchasersOnly && App::Player()->total_purchased <= 0) ||
         (econ.maxBingoCalls != 0 && progression.bingoCalls >= econ.maxBingoCalls) ||
         IsEventExpired();
}

// ---- the card ----

// Columns, rows, the two diagonals, the corners.
std::vector<BingoEventHandler::Numbers> BingoEventHandler::GetBingoCombinations() {
  std::vector<Numbers> patterns;
  const auto line = [&](int first, int step) {
    patterns.emplace_back();
    for (int i = 0; i < CardSize; ++i) patterns.back().push_back(first + i * step);
  };
  for (int column = 0; column < CardSize; ++column) line(column, CardSize);
  for (int top = 0; top < kPlaces; top += CardSize) line(top, 1);
  line(0, CardSize + 1);
  line(kPlaces - CardSize, 1 - CardSize);
  patterns.push_back({0, kPlaces - 1, CardSize - 1, kPlaces - CardSize});
  return patterns;
}

void BingoEventHandler::GenerateCard() {
  progression.balls.clear();
  progression.currentCard.assign(kPlaces, 0);
  for (int column = 0; column < CardSize; ++column) {
    RandomSet numbers;
    numbers.addIntRange(column * kNumbersAColumn + 1, (column + 1) * kNumbersAColumn);
    for (const int place : combinations[column]) progression.currentCard[place] = numbers.roll();
  }
  progression.currentCard[kCentre] = 0;
}

BingoEventHandler::Numbers BingoEventHandler::BingoCombinationCompleted() const {
  for (const Numbers& pattern : combinations) {
    Numbers numbers;
    for (const int place : pattern)
      if (const int number = progression.currentCard[place]) numbers.push_back(number);
    if (std::ranges::all_of(numbers, [this](int n) { return progression.IsCalled(n); }))
      return numbers;
  }
  return {};
}

BingoEventHandler::Numbers BingoEventHandler::GetCollectedBalls(int count) const {
  Numbers open;
  for (int number = 1; number <= AvailableBalls; ++number)
    if (!progression.IsCalled(number)) open.push_back(number);
  Random().Shuffle(open);
  if (HackGuaranteeNumber && CompanyDevices::CompanyDevice()) GuaranteeNumber(open);
  open.resize(std::min(open.size(), static_cast<size_t>(count)));
  return open;
}

void BingoEventHandler::GuaranteeNumber(Numbers& open) const {
  std::ranges::stable_partition(
      open, [this](int number) { return std::ranges::count(progression.currentCard, number) > 0; });
}

void BingoEventHandler::Call(const Numbers& numbers) {
  progression.balls.insert(progression.balls.end(), numbers.begin(), numbers.end());
}

void BingoEventHandler::OnLevelComplete(int) {
  if (EventCompleted()) return;
  progression.keyWordIndex = progression.cellIndex = -1;
  if (progression.ballsCount > 0 || std::ssize(progression.balls) >= AvailableBalls) {
    const Numbers drawn = GetCollectedBalls(std::exchange(progression.ballsCount, 0));
    Call(drawn);
    ShowPopup(drawn);
  }
  progression.SaveToJSON();
}

int BingoEventHandler::GetCurrentPrize() const {
  return GetRewardPerBalls(static_cast<int>(progression.balls.size()));
}

static constexpr std::string_view kBingoSource = "Bingo Event";

WonPrize BingoEventHandler::Owes() {
  WonPrize prize{.source = std::string(kBingoSource)};
  if (IsRewardReadyToCollect()) prize.Add("credits", GetCurrentPrize());
  return prize;
}

bool BingoEventHandler::CollectRewardAndNewCard() {
  if (!IsRewardReadyToCollect()) return false;
  PayWhatItOwes();
  return true;
}

// Balls of a level that is still being played go to the new card.
void BingoEventHandler::MarkEventRewarded() {
  GenerateCard();
  ++progression.bingoCalls;
  UpdateProgress();
  progression.SaveToJSON();
}

// ---- the ball on the board ----

// After the things that come back to their cells: on a crossword, a new ball might take one.
void BingoEventHandler::OnWordRegionLoaded() {
  if (PlayingLevel::IsRegular()) After(0, "next ball", {this, &BingoEventHandler::TryPlaceBall});
}

void BingoEventHandler::TryPlaceBall() {
  const BingoEventProgression& p = progression;
  if (EventCompleted() || !IsLevelInPlay() || (currentBingoBall && currentBingoBall->onBoard()))
    return;
  if (p.ballsCount >= econ.maxBallsPerLevel || std::ssize(p.balls) + p.ballsCount >= AvailableBalls)
    return;
  if (App::Player()->level() % econ.ballLevelIntervall != 0) return;
  const CellThingRules rules{.look = FlyingThing::Look("BingoBallMoldkit"), .changesLine = true};
  CellThing* ball = CellThing::PlaceAt(*this, rules, p.keyWordIndex, p.cellIndex);
  if (!ball) ball = CellThing::Place(*this, rules);
  if (!ball) return;
  currentBingoBall = ball;
  ball->moved.Add(this, &BingoEventHandler::NoteBallPlace);
  ball->lost.Add(this, &BingoEventHandler::NoteBallPlace);
  ball->collected.Add(this, &BingoEventHandler::CollectBall);
  NoteBallPlace();
}

void BingoEventHandler::NoteBallPlace() {
  progression.keyWordIndex = currentBingoBall->lineIndex();
  progression.cellIndex = currentBingoBall->onBoard() ? currentBingoBall->cellIndex() : -1;
}

void BingoEventHandler::OnPreprocessPlayerTurn(bool, Word word, LineWord*, Cell*) {
  if (currentBingoBall && currentBingoBall->onBoard() && word == currentBingoBall->line()->answer)
    WordRegion::instance()->isMovingObjectCollected = true;
}

void BingoEventHandler::CollectBall() {
  NoteBallPlace();
  ++progression.ballsCount;
  UpdateProgress();
  progression.SaveToJSON();
  After(0, "next ball",
        {this, &BingoEventHandler::TryPlaceBall});  // once the word lies on the board
}

void BingoEventHandler::AppendLevelCompleteData(Json& data) {
  data.Set("Bingo Ball Earned", progression.ballsCount);
}

// ---- buttons and the window ----

void BingoEventHandler::ShowPopup(const Numbers& newNumbers) const {
  if (auto* const popup = MetaGame().ShowPanelryMonolith<BingoEventPopup>())
    popup->LoadCollectedBalls(newNumbers, BingoCombinationCompleted());
}

bool BingoEventHandler::ShouldShowInDailyChallenge(bool dailyChallengeState) {
  return !BehaviorHooks::Get().playingCategoryPack() &&
         WGEventHandler::ShouldShowInDailyChallenge(dailyChallengeState);
}

std::string BingoEventHandler::GetGameButtonText() {
  const TimeSpan left = GetTimeLeft();
  return Format("{0}h:{1}m", static_cast<int>(left.totalHours()), TwoDigits(left.minutes()));
}

void BingoEventHandler::LoadEventListItemContent(MoldkitsFromFolder& loader) {
  if (auto* const content = loader.LoadStrictlyTypeNamedMoldkit<EventListItemContentBingo>())
    content->currentPrize->SetText(AmountText(GetCurrentPrize()));
}

// ---- for the debug page ----

void BingoEventHandler::HACKGrantBingo() {
  if (EventCompleted()) return;
  Numbers missing;
  for (const int place : Random().Pick(combinations))
    if (!progression.IsCalled(progression.currentCard[place]))
      missing.push_back(progression.currentCard[place]);
  Call(missing);
  if (missing.size() > MAX_BALL_PER_LVL_ALLOWED) missing.erase(missing.begin());
  ShowPopup(missing);
}

void BingoEventHandler::HACKGrantAllBalls() {
  if (EventCompleted()) return;
  Call(GetCollectedBalls(AvailableBalls));
  progression.ballsCount = 0;
}
