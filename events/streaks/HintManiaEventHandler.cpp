#include "events/streaks/HintManiaEventHandler.h"

#include "app/App.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/due/Winnings.h"
#include "app/econ/GameEcon.h"
#include "app/player/CKeystash.h"
#include "app/player/Player.h"
#include "common/Localization.h"
#include "common/RandomSet.h"
#include "engine/data/Log.h"
#include "engine/data/Random.h"
#include "events/board/PlayedMode.h"
#include "events/frame/LiveEvent.h"
#include "events/frame/kit/EventData.h"
#include "events/frame/list/EventListItemContent.h"
#include "events/streaks/HintManiaEventPopup.h"
#include "ui/audio/Play.h"
#include "words/flow/MainController.h"

#include <algorithm>

using enum GameEventRewardType;
DESCRIBE(HintManiaEventHandler, WGEventHandler) {}
class EventListItemContentHintMania : public EventListItemContentProgressbar {};
DESCRIBE(EventListItemContentHintMania, EventListItemContentProgressbar) {}
static const LiveEvent<HintManiaEventHandler> mania(kWordGames,
                                                    {.type = HintManiaEventHandler::HINT_MANIA_ID,
                                                     .name = LocalizedText("hint_mania_upper",
                                                                           "HINT MANIA"),
                                                     .picture = "events/streaks/bulb",
                                                     .color = "#b455c8",
                                                     .row = EventRow<EventListItemContentHintMania>,
                                                     .textInLevel = false});

static constexpr std::string_view kLastShown = "hint_mania_last_shown", kReward = "hintManiaReward",
                                  kMoreRewards = "hintManiaMoreRewards",
                                  kRewardRun = "hintManiaRewardRun";

// ---- the run ----

void HintManiaEventHandler::Init(const EventRecord& record) {
  WGEventHandler::Init(record);
  ParseEventData(record->eventData);
  if (CKeystash::GetInt(kRewardRun) == record->id) ReadWon();
  if (IsLevelInPlay()) OnGameSceneBegan();
}

// Both tables, or neither. A kind that the weights leave out is never drawn.
static bool ReadTables(const EventData& weights, const EventData& amounts,
                       std::vector<HintManiaEventHandler::Prize>& prizes) {
  std::vector<HintManiaEventHandler::Prize> read = prizes;
  int total = 0;
  for (HintManiaEventHandler::Prize& prize : read) {
    prize.weight = 0;
    if (!weights.json().Has(prize.key)) continue;
    if (!weights.Read(prize.key, prize.weight, 0, 1'000'000) ||
        !amounts.Read(prize.key, prize.amount, 1, 1'000'000))
      return false;
    total += prize.weight;
  }
  if (total > 0) prizes = std::move(read);
  return total > 0;
}

void HintManiaEventHandler::ParseEventData(const Json& data) {
  const EventData economy =
      EventData(data)["economy"]["android"][ToLower(App::Player()->playerBucket)];
  economy.Read("reward_chance", hintRewardOdds);
  const EventData weights = economy["reward_probabilities"], amounts = economy["reward_quantities"];
  if (weights && amounts && !ReadTables(weights, amounts, prizes))
    Log::Error("Invalid Hint Mania Knobs detected, defaulting to econ values");
}

// ---- winning ----

// Until 1.0.0 there was only the first.
void HintManiaEventHandler::ReadWon() {
  const auto add = [this](int kind) {
    const auto type = static_cast<GameEventRewardType>(kind);
    if (std::ranges::count(prizes, type, &Prize::type) > 0) won.push_back(type);
  };
  add(CKeystash::GetInt(kReward));
  for (const Json& kind : CKeystash::GetJson(kMoreRewards)) add(kind.Int());
}

void HintManiaEventHandler::SaveWon() {
  Json more = Json::EmptyArray();
  for (size_t i = 1; i < won.size(); ++i) more.Add(static_cast<int>(won[i]));
  CKeystash::SetInt(kReward, static_cast<int>(won.empty() ? None : won[0]));
  CKeystash::SetJson(kMoreRewards, more);
  CKeystash::SetInt(kRewardRun, myEvent->id);
}

void HintManiaEventHandler::OnAnyHintUsed(bool free) {
  if (!free && !IsEventExpired()) RollForReward();
}

// A game without bonus games could not give them.
GameEventRewardType HintManiaEventHandler::DrawKind() const {
  RandomSet kinds;
  for (const Prize& prize : prizes)
    if (prize.weight > 0 && EventReward{prize.type, 1}.isKnown())
      kinds.add(static_cast<int>(prize.type), static_cast<float>(prize.weight));
  return kinds.count() > 0 ? static_cast<GameEventRewardType>(kinds.roll()) : None;
}

void HintManiaEventHandler::RollForReward() {
  if (Random().Below(100) > hintRewardOdds) return;
  const GameEventRewardType kind = DrawKind();
  if (kind == None) return;
  won.push_back(kind);
  SaveWon();
  if (auto* const level = MainController::instance())  // what is no coins is worth a hint
    level->HelpHasWon(kind == Coins ? GetRewardValue(kind) : App::getGameEcon()->HintCost);
  UpdateProgress();
  PlaySound("HintManiaWin");
}

static void Add(const EventReward& reward, WonPrize& prize) {
  reward.type == GoldenCurrency ? prize.Add("golden_plain", reward.amount) : reward.AddTo(prize);
}

WonPrize HintManiaEventHandler::Owes() {
  WonPrize prize{.source = std::string(HINT_MANIA_ID)};
  for (const GameEventRewardType kind : won) Add({kind, GetRewardValue(kind)}, prize);
  return prize;
}

// ---- collecting ----

int HintManiaEventHandler::GetRewardValue(GameEventRewardType type) const {
  if (type != Coins && type != GoldenCurrency) return 0;
  return std::ranges::find(prizes, type, &Prize::type)->amount;
}

EventReward HintManiaEventHandler::NextReward() const {
  if (won.empty()) return {};
  const auto alike = static_cast<int>(std::ranges::count(won, won[0]));
  return {won[0], GetRewardValue(won[0]) * alike};
}

void HintManiaEventHandler::CollectReward() {
  const EventReward next = NextReward();
  if (next.type == None) return Log::Error("Hint Mania Collecting Broken Reward somehow");
  WonPrize prize{.source = std::string(HINT_MANIA_ID)};
  Add(next, prize);
  const bool isLast = AllButNext().empty();
  if (!Winnings::Pay(prize, {this, &HintManiaEventHandler::MarkTaken}) || isLast) return;
  OnMyPopupWasClosed_action = [this, before = OnMyPopupWasClosed_action] {
    ShowPopup();
    OnMyPopupWasClosed_action = before;
  };
}

std::vector<GameEventRewardType> HintManiaEventHandler::AllButNext() const {
  std::vector<GameEventRewardType> rest = won;
  const EventReward next = NextReward();
  next.isBonusGame() ? void(rest.erase(rest.begin())) : void(std::erase(rest, next.type));
  return rest;
}

void HintManiaEventHandler::MarkEventRewarded() {
  won = AllButNext();
  SaveWon();
  ShowProgress();
}

// ---- windows and texts ----

void HintManiaEventHandler::OnGameSceneBegan() {
  if (CKeystash::GetInt(kLastShown) == myEvent->id || !IsItsDay()) return;
  ShowPopup();
  CKeystash::SetInt(kLastShown, myEvent->id);
}

void HintManiaEventHandler::ShowPopup() {
  MetaGame().ShowPanelryMonolith<HintManiaEventPopup>();
}

std::optional<EventProgress> HintManiaEventHandler::GetRowBar() {
  return EventProgress{
      0, Format(Localization::Localize("hm_events",
                                       "Every Hint has a {0}% chance of granting a reward!"),
                hintRewardOdds)};
}
