#include "events/dice/SnakesAndLaddersEventHandler.h"

#include "app/App.h"
#include "app/Features.h"
#include "app/Rewards.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/due/SameDraw.h"
#include "app/due/Winnings.h"
#include "app/player/CKeystash.h"
#include "app/player/Ledger.h"
#include "app/player/Player.h"
#include "app/support/DateTimeCheat.h"
#include "app/timing/TrueTime.h"
#include "common/RandomSet.h"
#include "common/resources/MoldkitsFromFolder.h"
#include "economy/counters/CounterHooks.h"
#include "economy/purchases/Checkout.h"
#include "economy/purchases/PurchaseClaim.h"
#include "economy/purchases/PurchaseExtra.h"
#include "engine/data/Random.h"
#include "engine/ui/graphics/Label.h"
#include "events/board/FlyingThing.h"
#include "events/frame/LiveEvent.h"
#include "events/frame/kit/Chances.h"
#include "events/frame/kit/EventData.h"
#include "events/frame/list/EventListItemContent.h"
#include "events/frame/offer/EventSale.h"
#include "features/gifts/GiftHooks.h"
#include "features/gifts/LXQGiftRewardManager.h"
#include "net/tracking/plugins/AmplitudePluginHelper.h"
#include "ui/windows/Doors.h"
#include "words/flow/FlowHooks.h"
#include "words/levels/PlayingLevel.h"

#include <algorithm>

using SnakesAndLaddersEvent::Econ;

DESCRIBE(SnakesAndLaddersEventHandler, WGEventHandler) {}
static constexpr Games kDiceGames = kWordGames.Except(GameId::Groveline);
static const LiveEvent<SnakesAndLaddersEventHandler> snakes(
    kDiceGames, {.type = SnakesAndLaddersEventHandler::SNAKES_AND_LADDERS_EVENT_ID,
                 .name = LocalizedText("snakes_and_ladders_upper", "SNAKES & LADDERS"),
                 .picture = "events/dice/emblem",
                 .color = "#6dbb5a"});

class DiceRollTile : public FlyingThing {};
DESCRIBE(DiceRollTile, FlyingThing) {}

class EventListItemContentSnakesAndLadders : public EventListItemContentProgressbar {
 public:
  Ref<Label> diceBalance;
  void SetupDiceBalance(int balance) { diceBalance->SetText(ToText(balance)); }
};
DESCRIBE(EventListItemContentSnakesAndLadders, EventListItemContentProgressbar) {
  REQUIRED(diceBalance);
}

// Dice that came while no run was open, also at the end of one: the next has them.
static constexpr std::string_view kDiceOwed = "snl_dice_owed";

// ---- what the rest of the game asks ----

static bool Runs() {
  return SnakesAndLaddersEventHandler::Instance &&
         !SnakesAndLaddersEventHandler::Instance->IsEventEndedOffline();
}

static void GiveDice(const Decimal& amount, const Rewards::Reason& reason) {
  if (Runs()) {
    SnakesAndLaddersEventHandler& event = *SnakesAndLaddersEventHandler::Instance;
    event.eventProgress.DiceBought += amount.ToInt();
    return event.RewardDiceRolls(amount.ToInt(), reason.source);
  }
  CKeystash::SetInt(kDiceOwed, CKeystash::GetInt(kDiceOwed) + amount.ToInt());
}

static const Rewards::Kind dice(kWordGames, "dice_rolls", &GiveDice,
                                {"won_dice", "{0} dice rolls", "{0} dice roll"});
static const Feature diceRolls(kDiceGames, "diceRolls", [] { return Runs() ? 0 : -1; });
static const Answer inGifts(kWordGames, GiftHooks::Get().boardEventRuns,
                            [] { return SnakesAndLaddersEventHandler::Instance.get() != nullptr; });
static const Answer balance(kWordGames, CounterHooks::Get().diceRolls, [] {
  return SnakesAndLaddersEventHandler::Instance
             ? SnakesAndLaddersEventHandler::Instance->GetDiceBalance()
             : 0;
});
static const Answer starter(kWordGames, DiceHooks::Get().starterOffer, []() -> StarterDiceOffer* {
  return SnakesAndLaddersEventHandler::Instance.get();
});
static const Step onSale(kWordGames, Checkout::ChecksOfGoods(), 10,
                         [](const PurchaseModel& purchase, std::vector<Checkout::Check>& checks) {
                           if (purchase.DiceRolls() != 0)
                             checks.push_back(EventSale::WhileItRuns(
                                 SnakesAndLaddersEventHandler::Instance.get()));
                         });
static const Step earned(kWordGames, FlowHooks::Get().levelCompleteFacts, 80, [](Json& facts) {
  if (Runs() && SnakesAndLaddersEventHandler::Instance->IsDiceRollShownThisLevel())
    facts.Set("Dice Roll Earned",
              SnakesAndLaddersEventHandler::Instance->IsDiceRollCollectedThisLevel());
});
static const Step rolled(kAllGames, AmplitudePluginHelper::PlayerFacts(), 1, [](Json& facts) {
  if (MetaGame().supportsEvents())
    facts.Set("Dice Rolls", SnakesAndLaddersEventHandler::CurrentDiceRollsOnEvent());
});

// ---- the run ----

void SnakesAndLaddersEventHandler::Init(const EventRecord& record) {
  WGEventHandler::Init(record);
  ReadEconomy();
  SnakesAndLaddersEvent::EventProgress last;
  last.LoadFromJSON();
  eventProgress = {};  // with the dice of these data
  const int owed = CKeystash::GetInt(kDiceOwed);
  CKeystash::DeleteKey(kDiceOwed);
  const int bought = std::min(last.DiceBalance, last.DiceBought);
  if (bought > 0) {  // they go along
    last.DiceBalance -= bought;
    last.DiceBought = 0;
    last.SaveToJSON();
  }
  const bool isNew = !eventProgress.LoadFor(*record);
  if (isNew) Chances::Keep(SNAKES_AND_LADDERS_EVENT_ID, bought);  // the others were of their run
  // Those of this run are the same on all his devices.
  KeepDice(GetDiceBalance() + bought, isNew ? run : "");
  eventProgress.DiceBought += bought + owed;
  KeepDice(GetDiceBalance() + owed);
}

// What is not mentioned stays as the last run had it; what cannot be read does not.
void SnakesAndLaddersEventHandler::ReadEconomy() {
  const EventData economy = EventData::Economy(*myEvent);
  const auto read = [&](std::string_view key, int& value, int least, int usual) {
    if (economy.json().Has(key) && !economy.Read(key, value, least, 1'000'000)) value = usual;
  };
  read("default_dice", Econ::DefaultDiceRolls, 0, Econ::kUsualDiceRolls);
  read("mo_interval", Econ::DiceRollLevelInterval, 1, Econ::kUsualInterval);
}

// ---- dice ----

int SnakesAndLaddersEventHandler::CurrentDiceRollsOnEvent() {
  return MetaGame().supportsEvents() && Runs() ? Instance->eventProgress.DiceRolled : 0;
}

void SnakesAndLaddersEventHandler::KeepDice(int count, std::string_view of) {
  eventProgress.DiceBalance = Chances::Keep(SNAKES_AND_LADDERS_EVENT_ID, std::max(count, 0), of);
  eventProgress.SaveToJSON();
}

void SnakesAndLaddersEventHandler::RewardDiceRolls(int amount, std::string_view source) {
  KeepDice(GetDiceBalance() + amount);
  if (!source.empty()) App::Player()->TrackNonCoinReward(source, {}, "Dice Rolls", ToText(amount));
  ShowProgress();
}

void SnakesAndLaddersEventHandler::OnDiceRollUsed() {
  ++eventProgress.DiceRolled;
  KeepDice(GetDiceBalance() - 1);
  UpdateProgress();
}

// ---- the boards ----

SnakesAndLaddersEventHandler::Board& SnakesAndLaddersEventHandler::GetCurrentBoard() {
  const auto open = std::ranges::find(GetAllBoards(), false, &Board::IsFinished);
  return open == GetAllBoards().end() ? GetAllBoards().front() : *open;
}

SnakesAndLaddersEventHandler::Turn SnakesAndLaddersEventHandler::TakeTurn() {
  const Ledger::Once die(Chances::Next(SNAKES_AND_LADDERS_EVENT_ID));
  OnDiceRollUsed();
  Turn turn{GetDiceRollResult(), {}};
  const Board& board = turn.roll.CurrentBoard;
  if (board.Definition->Space(turn.roll.FinalSpace).IsRewardSpace)
    turn.reward = Pay(GetBoardSpaceReward());
  if (board.IsFinished()) {
    eventProgress.GiftDue = board.GetIndex() + 1;
    eventProgress.GiftOnce = "gift of " + die.id;
    eventProgress.SaveToJSON();
    if (board.GetIndex() + 1 == std::ssize(GetAllBoards())) ResetBoardProgress();
  }
  ShowProgress();
  return turn;
}

SnakesAndLaddersEventHandler::DiceRollResult SnakesAndLaddersEventHandler::GetDiceRollResult() {
  Board& board = GetCurrentBoard();
  const int point = Random().FromTo(1, 6), start = board.CurrentNumberSpace;
  const int end = std::min(start + point, board.Definition->MaxSpaceCount);
  const int connected = board.Definition->Space(end).NumberConnected;
  board.CurrentNumberSpace = connected == -1 ? end : connected;
  eventProgress.SaveToJSON();
  return {point, board, start, end, board.CurrentNumberSpace};
}

SnakesAndLaddersEventHandler::BoardSpaceReward SnakesAndLaddersEventHandler::GetBoardSpaceReward() {
  RandomSet types, amounts;
  for (const auto& [type, chance] : Econ::BoardSpaceRewardTypeChancesData)
    types.add(static_cast<int>(type), static_cast<float>(chance));
  using enum GiftRewardType;
  const auto type = static_cast<GiftRewardType>(types.roll());
  for (const auto& [amount, chance] : type == COINS ? Econ::RewardSpaceCoinAmountChances
                                      : type == DICE_ROLL
                                          ? Econ::RewardSpaceDiceRollAmountChances
                                          : Econ::RewardSpaceGoldenCurrencyAmountChances)
    amounts.add(amount, chance);
  return {type, amounts.roll()};
}

SnakesAndLaddersEventHandler::BoardSpaceReward SnakesAndLaddersEventHandler::Pay(
    BoardSpaceReward reward) {
  constexpr std::string_view kSpace = "Snakes and Ladders";
  const int golden = App::Player()->stars();
  if (reward.RewardType == GiftRewardType::DICE_ROLL)
    RewardDiceRolls(reward.RewardValue, kSpace);
  else
    Rewards::Give(RewardName(reward.RewardType), reward.RewardValue, {kSpace});
  if (reward.RewardType == GiftRewardType::GOLDEN_CURRENCY)
    reward.RewardValue = App::Player()->stars() - golden;  // a subscription adds to it
  return reward;
}

void SnakesAndLaddersEventHandler::ResetBoardProgress() {
  for (Board& board : GetAllBoards()) board = {board.Definition};
  eventProgress.SaveToJSON();
}

void SnakesAndLaddersEventHandler::Hack_ShowBoard(int boardIndex) {
  for (Board& board : GetAllBoards()) {
    board.IsSeen = board.GetIndex() < boardIndex;
    board.CurrentNumberSpace = board.IsSeen ? board.Definition->MaxSpaceCount : 0;
  }
  eventProgress.SaveToJSON();
}

std::optional<GiftRewardSource> SnakesAndLaddersEventHandler::GiftDue() {
  const int board = Instance ? Instance->eventProgress.GiftDue : 0;
  if (board < 1 || board > std::ssize(Econ::BoardDefinitions)) return std::nullopt;
  return Econ::GiftOfBoard(board - 1);
}

void SnakesAndLaddersEventHandler::MarkGiftOpened() {
  if (!Instance) return;
  Instance->eventProgress.GiftDue = 0;
  Instance->eventProgress.SaveToJSON();
  Instance->UpdateProgress();
}

WonPrize SnakesAndLaddersEventHandler::Owes() {
  WonPrize prize{.once = eventProgress.GiftOnce};
  const SameDraw draw(prize.once);
  if (const std::optional<GiftRewardSource> box = GiftDue())
    LXQGiftRewardManager::Instance().AddNextRewards(prize, *box);
  return prize;
}

// ---- the starter offer ----

static bool IsStarterPack(const PurchaseModel& purchase) {
  return Contains(purchase.id, "starter_dice_pack");
}

static constexpr std::string_view kRunOfStarter = "dice_run";

// After a kill it may arrive before the event is known, or when the next run has its own offer.
static void EndStarterOffer(const PurchaseModel& purchase) {
  SnakesAndLaddersEvent::EventProgress lastRun;
  lastRun.LoadFromJSON();
  if (purchase.extras.Has(kRunOfStarter) &&
      purchase.extras[kRunOfStarter].Int() != lastRun.Timestamp)
    return;
  if (SnakesAndLaddersEventHandler::Instance)
    return SnakesAndLaddersEventHandler::Instance->MarkStarterPackPurchased();
  lastRun.StarterPackStatus.IsPurchased = true;
  lastRun.SaveToJSON();
}
static const PurchaseClaim starterSold(kWordGames, "starter_dice_pack", {.close = EndStarterOffer});
// It is the store's window that sells it.
static const PurchaseExtra runOfStarter(kWordGames, kRunOfStarter,
                                        {[](const PurchaseModel& begins) {
                                           const auto& event =
                                               SnakesAndLaddersEventHandler::Instance;
                                           return event && IsStarterPack(begins)
                                                      ? Json(event->eventProgress.Timestamp)
                                                      : Json();
                                         },
                                         [](const Json&) {}});

bool SnakesAndLaddersEventHandler::IsEligibleToShowStarterPack() {
  auto& status = eventProgress.StarterPackStatus;
  TrueTime::MendKept(status.StartTime);
  if (std::exchange(status.IsShown, true)) return false;
  status.StartTime = DateTimeCheat::UtcNow();
  eventProgress.SaveToJSON();
  return IsStarterPackActive();
}

bool SnakesAndLaddersEventHandler::IsStarterPackActive() const {
  const auto& status = eventProgress.StarterPackStatus;
  return status.IsShown && !status.IsPurchased && GetStarterPackTimeLeft() > TimeSpan();
}

TimeSpan SnakesAndLaddersEventHandler::GetStarterPackTimeLeft() const {
  return eventProgress.StarterPackStatus.StartTime +
         TimeSpan::FromMinutes(Econ::StarterDicePackDurationInMinutes) - DateTimeCheat::UtcNow();
}

PurchaseModel SnakesAndLaddersEventHandler::GetStarterDicePack() const {
  return PurchaseModel::Of("id_starter_dice_pack").value_or(PurchaseModel());
}

void SnakesAndLaddersEventHandler::MarkStarterPackPurchased() {
  eventProgress.StarterPackStatus.IsPurchased = true;
  eventProgress.SaveToJSON();
}

void SnakesAndLaddersEventHandler::TryPurchase(const PurchaseModel& purchase, Object* asker) {
  Checkout::Buy(asker, purchase);
}

void SnakesAndLaddersEventHandler::AddPurchaseCompleteListener(
    Callback<void(bool, const PurchaseModel&)> listener) {
  onPurchaseComplete.Add(std::move(listener));
}

void SnakesAndLaddersEventHandler::OnPurchaseCompleted(const PurchaseModel& purchase) {
  if (purchase.DiceRolls() == 0) return;
  if (IsStarterPack(purchase)) onPurchaseComplete(true, purchase);
  UpdateProgress();
}

void SnakesAndLaddersEventHandler::OnPurchaseFailure(const PurchaseModel& purchase) {
  if (IsStarterPack(purchase)) onPurchaseComplete(false, purchase);
}

// ---- the die on the word board ----

std::string SnakesAndLaddersEventHandler::DiceRollMoldkit() {
  return FlyingThing::Look("dice_roll");
}

bool SnakesAndLaddersEventHandler::IsDiceRollShownThisLevel() const {
  return eventProgress.DiceRollProgress.LastLevel == App::Player()->level() &&
         PlayingLevel::IsRegular();
}

int SnakesAndLaddersEventHandler::GetMovingWordIndex() {
  const auto& die = eventProgress.DiceRollProgress;
  return IsDiceRollShownThisLevel() && !die.IsCollected ? die.LinewordIndex : -1;
}

LineWord* SnakesAndLaddersEventHandler::CurrentDiceRollWord() const {
  return die_ && die_->onBoard() ? die_->line() : nullptr;
}

Cell* SnakesAndLaddersEventHandler::CurrentDiceRollCell() const {
  return CurrentDiceRollWord() ? die_->cell() : nullptr;
}

void SnakesAndLaddersEventHandler::OnWordRegionLoaded() {
  auto& kept = eventProgress.DiceRollProgress;
  if (!PlayingLevel::IsRegular() || EventCompleted() || CurrentDiceRollWord()) return;
  const int level = App::Player()->level();
  const CellThingRules rules{.look = DiceRollMoldkit()};
  CellThing* placed = nullptr;
  if (kept.LastLevel != level) {
    if (level - kept.LastLevel >= Econ::DiceRollLevelInterval)
      placed = CellThing::Place(*this, rules);
  } else if (!kept.IsCollected && !kept.IsMissed) {
    placed = CellThing::PlaceAt(*this, rules, kept.LinewordIndex, kept.CellIndex);
  }
  die_ = dynamic_cast<DiceRollTile*>(placed);
  if (!die_) return;
  die_->moved.Add(this, &SnakesAndLaddersEventHandler::NoteDiePlace);
  die_->collected.Add(this, &SnakesAndLaddersEventHandler::CollectDie);
  die_->lost.Add(this, &SnakesAndLaddersEventHandler::MissDie);
  die_->landed.Add(this, &SnakesAndLaddersEventHandler::OnDiceRollEndingAnimationFinished);
  kept = {};
  kept.LastLevel = level;
  NoteDiePlace();
}

void SnakesAndLaddersEventHandler::NoteDiePlace() {
  eventProgress.DiceRollProgress.LinewordIndex = die_->lineIndex();
  eventProgress.DiceRollProgress.CellIndex = die_->cellIndex();
  eventProgress.SaveToJSON();
}

void SnakesAndLaddersEventHandler::CollectDie() {
  eventProgress.DiceRollProgress.IsCollected = true;
  UpdateProgress();  // brings the event to the button that the die flies to
  RewardDiceRolls(1, kSource);
}

void SnakesAndLaddersEventHandler::MissDie() {
  eventProgress.DiceRollProgress.IsMissed = true;
  eventProgress.SaveToJSON();
}

void SnakesAndLaddersEventHandler::OnLevelComplete(int) {
  if (!PlayingLevel::IsRegular()) return;
  eventProgress.DiceRollProgress.IsCollected = eventProgress.DiceRollProgress.IsMissed = false;
  eventProgress.SaveToJSON();
}

// ---- buttons and windows ----

// A die that was won counts when it has arrived.
std::string SnakesAndLaddersEventHandler::GetGameButtonText() {
  const bool flying = die_ && eventProgress.DiceRollProgress.IsCollected;
  return ToText(GetDiceBalance() - flying);
}

void SnakesAndLaddersEventHandler::OnMainMenuButtonPressed(bool) {
  EventCompleted() ? UpdateProgress() : ShowBoardPopup();
}

void SnakesAndLaddersEventHandler::ShowBoardPopup() {
  if (MetaGame().supportsDiceRolls()) MetaGame().ShowNext("WGSnakesAndLaddersBoardPopup");
}

void SnakesAndLaddersEventHandler::ShowStarterDicePackPopup() {
  Visit{.showNext = true, .back = [] { ShowBoardPopup(); }}.Show("WGStarterDicePackPopup");
}

std::optional<EventProgress> SnakesAndLaddersEventHandler::GetProgressBar() {
  const Board& board = GetCurrentBoard();
  return EventProgress{board.GetPercentProgress(), Format("{0}%", board.WholePercent())};
}

void SnakesAndLaddersEventHandler::LoadEventListItemContent(MoldkitsFromFolder& loader) {
  if (EventCompleted()) return;
  auto* const content = loader.LoadStrictlyTypeNamedMoldkit<EventListItemContentSnakesAndLadders>();
  if (!content) return;
  content->SetupDiceBalance(GetDiceBalance());
  content->SetupSlider(GetProgressBar()->text, GetProgressBar()->value);
}
