/*
 * Turns paid hints into prizes and hands them out kind by kind. OnAnyHintUsed leads to
 * RollForReward, which draws a kind and stores the prize in Winnings under an id that begins with
 * the run. Waiting finds the prizes again by that beginning, Next picks the group to collect now,
 * and NextReward sums it for the window. CollectReward pays the same group and brings the window
 * back while more remains.
 */
#include "events/streaks/HintManiaEventHandler.h"

#include "app/App.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/econ/GameEcon.h"
#include "app/player/CKeystash.h"
#include "app/player/Ledger.h"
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

// Holds the id of the event whose window last opened by itself, so that it does so once per event.
static constexpr std::string_view kLastShown = "hint_mania_last_shown";

// ---- the run ----

void HintManiaEventHandler::Init(const EventRecord& record) {
  WGEventHandler::Init(record);
  ParseEventData(record->eventData);
  // If the event arrives in the middle of a level, the scene has already begun, so the call is
  // made by hand.
  if (IsLevelInPlay()) OnGameSceneBegan();
}

// Both tables, or neither. A kind that the weights leave out is never drawn.
static bool ReadTables(const EventData& weights, const EventData& amounts,
                       std::vector<HintManiaEventHandler::Prize>& prizes) {
  // Works on a copy, so a bad entry halfway leaves prizes untouched. Weights are relative: coins 3
  // and golden 1 give coins three draws in four, and the two bonus kinds drop to 0. A listed kind
  // needs an amount even if its weight is 0, and weights that add up to 0 are refused. Four kinds
  // of at most a million each cannot overflow the total.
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
  // If either table is absent, the prizes stay as they are and no error is logged.
  if (weights && amounts && !ReadTables(weights, amounts, prizes))
    Log::Error("Invalid Hint Mania Knobs detected, defaulting to econ values");
}

// ---- winning ----

void HintManiaEventHandler::OnAnyHintUsed(bool free) {
  if (!free && !IsEventExpired()) RollForReward();
}

// A game without bonus games could not give them.
const HintManiaEventHandler::Prize* HintManiaEventHandler::DrawKind() const {
  // The set holds indexes into prizes. Kinds that are left out pass their share to the rest: with
  // the default weights and no bonus games, coins and golden have 35 each and so come up equally
  // often. The returned pointer leads into prizes and lasts only until ParseEventData replaces
  // them; it is null when no kind can be given.
  RandomSet kinds;
  for (size_t i = 0; i < prizes.size(); ++i)
    if (prizes[i].weight > 0 && Rewards::Knows(prizes[i].thing))
      kinds.add(static_cast<int>(i), static_cast<float>(prizes[i].weight));
  return kinds.count() > 0 ? &prizes[kinds.roll()] : nullptr;
}

void HintManiaEventHandler::RollForReward() {
  if (Random().Below(100) > hintRewardOdds) return;
  const Prize* const kind = DrawKind();
  if (!kind) return;
  WonPrize prize{.wonIn = GetEventDisplayName(),
                 .source = std::string(HINT_MANIA_ID),
                 .offeredUntil = TimeExpire(),
                 .once = Ledger::NewName()};
  // Waiting recognises the prizes of this run by the start of the id, and the fresh name keeps two
  // wins of one run apart.
  prize.id = Concat(run, " ", prize.once);
  // GetRewardValue answers 0 for a bonus game, so one that is played for counts as 1 here.
  prize.Add(kind->thing, Rewards::IsPlayedFor(kind->thing) ? 1 : GetRewardValue(kind->type));
  // Kept before UpdateProgress, so that whoever then asks IsRewardReadyToCollect already finds the
  // prize.
  Winnings::Keep(prize, this);
  if (auto* const level = MainController::instance())  // what is no coins is worth a hint
    level->HelpHasWon(kind->type == Coins ? GetRewardValue(Coins) : App::getGameEcon()->HintCost);
  UpdateProgress();
  PlaySound("HintManiaWin");
}

// ---- collecting ----

int HintManiaEventHandler::GetRewardValue(GameEventRewardType type) const {
  if (type != Coins && type != GoldenCurrency) return 0;
  // Dereferenced without a check, which holds as long as prizes keeps a row for both currencies.
  // ReadTables changes weights and amounts but drops no row.
  return std::ranges::find(prizes, type, &Prize::type)->amount;
}

std::vector<WonPrize> HintManiaEventHandler::Waiting() const {
  std::vector<WonPrize> waiting = Winnings::All();
  // Winnings may hold prizes from elsewhere, so the id is tested first and the things are looked
  // at only for prizes of this run. A thing without a row in prizes is dropped too, because
  // NextReward looks its type up there without a check.
  std::erase_if(waiting, [this](const WonPrize& prize) {
    return !prize.id.starts_with(run) ||
           std::ranges::count(prizes, prize.things.front().first, &Prize::thing) == 0;
  });
  return waiting;
}

// The first waiting prize decides the kind. With 50 credits, a bonus spin and 50 credits waiting,
// both credit prizes come back and NextReward shows 100 coins; the spin follows alone the next
// time, since a bonus game is played one by one.
std::vector<WonPrize> HintManiaEventHandler::Next() const {
  std::vector<WonPrize> next = Waiting();
  if (next.empty()) return next;
  // A copy, not a reference, because erase_if moves the prizes about while the lambda still
  // compares with it.
  const std::string thing = next.front().things.front().first;
  if (Rewards::IsPlayedFor(thing)) return {next.front()};
  std::erase_if(next, [&](const WonPrize& prize) { return prize.AmountOf(thing) == 0; });
  return next;
}

EventReward HintManiaEventHandler::NextReward() const {
  const std::vector<WonPrize> next = Next();
  if (next.empty()) return {};
  const std::string& thing = next.front().things.front().first;
  EventReward sum{std::ranges::find(prizes, thing, &Prize::thing)->type};
  for (const WonPrize& prize : next) sum.amount += prize.AmountOf(thing);
  return sum;
}

void HintManiaEventHandler::CollectReward() {
  if (!IsRewardReadyToCollect()) return Log::Error("Hint Mania Collecting Broken Reward somehow");
  // Next returns a list of its own, so paying does not disturb the loop. If a payment fails, the
  // prizes not yet paid go on waiting and the window is not brought back.
  for (const WonPrize& prize : Next())
    if (!Winnings::Pay(prize)) return;
  ShowProgress();
  if (!IsRewardReadyToCollect()) return;
  // When the window closes, it opens again for the next kind and the earlier action is put back.
  // The assignment has to be the last step, since it replaces the very action that holds these
  // captures.
  OnMyPopupWasClosed_action = [this, before = OnMyPopupWasClosed_action] {
    ShowPopup();
    OnMyPopupWasClosed_action = before;
  };
}

void HintManiaEventHandler::OnEventEnded() {
  // What was won but not collected is passed on by id when the event ends. Waiting gives a copy,
  // so the loop does not walk a list that Winnings may change.
  for (const WonPrize& prize : Waiting()) Winnings::HandOver(prize.id);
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
  // There is no goal to fill a bar towards, so the value stays 0 and the text gives the odds.
  return EventProgress{
      0, Format(Localization::Localize("hm_events",
                                       "Every Hint has a {0}% chance of granting a reward!"),
                hintRewardOdds)};
}
