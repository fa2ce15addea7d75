#include "app/due/Winnings.h"

#include "app/Features.h"
#include "app/econ/CurrencyController.h"
#include "app/player/CKeystash.h"
#include "app/player/Ledger.h"
#include "app/player/SavedFields.h"
#include "app/timing/TrueTime.h"
#include "engine/data/Log.h"
#include "engine/scene/World.h"
#include "net/ServerHandler.h"

#include <algorithm>
#include <set>

static constexpr std::string_view kDrawnKey = "gifts_drawn";

static std::map<std::string, Ref<Object>>& offerers = PerWorld();

// ---- in the settings ----

static Json Encode(const WonPrize& prize) {
  Json things = Json::EmptyArray(), steps = Json::EmptyArray();
  for (const auto& [type, amount] : prize.things) things.Add(Json().Add(type).Add(ToText(amount)));
  for (const WonPrize& step : prize.steps)
    steps.Add(Json().Set("once", step.once).Set("things", Encode(step)["things"]));
  return Json()
      .Set("id", prize.id)
      .Set("won_in", prize.wonIn)
      .Set("source", prize.source)
      .Set("things", things)
      .Set("sources", MapToJson(prize.sources))
      .Set("facts", prize.facts)
      .Set("offered_until", prize.offeredUntil.unixSeconds())
      .Set("open_until", prize.openUntil.unixSeconds())
      .Set("feature", prize.feature)
      .Set("drawn_as", prize.drawnAs)
      .Set("once", prize.once)
      .Set("name", prize.name)
      .Set("steps", steps);
}

static WonPrize Decode(const Json& stored) {
  WonPrize prize{.id = stored["id"].Text(),
                 .wonIn = stored["won_in"].Text(),
                 .source = stored["source"].Text(),
                 .facts = stored["facts"],
                 .offeredUntil = DateTime::FromUnixSeconds(stored["offered_until"].Long()),
                 .openUntil = DateTime::FromUnixSeconds(stored["open_until"].Long()),
                 .feature = stored["feature"].Text(),
                 .drawnAs = stored["drawn_as"].Text(),
                 .once = stored["once"].Text(),
                 .name = stored["name"].Text()};
  for (const Json& thing : stored["things"])
    prize.things.emplace_back(thing[size_t{0}].Text(), thing[size_t{1}].Decimal());
  MapFromJson(stored["sources"], prize.sources);
  for (const Json& step : stored["steps"]) prize.steps.push_back(Decode(step));
  return prize;
}

// A step that he has had by another prize, or that waits in one before, is in none any more.
std::vector<WonPrize> Winnings::All() {
  std::vector<WonPrize> all;
  const Json stored = CKeystash::GetJson(Winnings::kWaiting);
  std::set<std::string> known;
  for (const Json& one : stored) {
    WonPrize prize = Decode(one);
    if (const std::vector<WonPrize> steps = std::exchange(prize.steps, {}); !steps.empty()) {
      prize.things.clear();
      for (const WonPrize& step : steps)
        if (!Ledger::Has(step.once) && known.insert(step.once).second) prize.AddStep(step);
    }
    if (!prize.things.empty()) all.push_back(prize);
  }
  return all;
}

// Whether that changes anything.
static bool Save(std::vector<WonPrize> all) {
  Json stored = Json::EmptyArray();
  for (WonPrize& prize : all) {
    if (prize.ComesBy().empty() && prize.steps.empty()) prize.name = Ledger::NewName();
    stored.Add(Encode(prize));
  }
  const bool isNew = stored != CKeystash::GetJson(Winnings::kWaiting);
  CKeystash::SetJson(Winnings::kWaiting, stored);
  return isNew;
}

static std::optional<WonPrize> Take(std::string_view id) {
  std::vector<WonPrize> all = Winnings::All();
  const auto found = std::ranges::find(all, id, &WonPrize::id);
  if (found == all.end()) return {};
  const WonPrize prize = *found;
  all.erase(found);
  Save(all);
  ServerHandler::SendSoon();  // it may be his last act on this device
  return prize;
}

// ---- one prize ----

Decimal WonPrize::AmountOf(std::string_view type) const {
  for (const auto& [known, amount] : things)
    if (known == type) return amount;
  return 0;
}

void WonPrize::Add(std::string_view type, const Decimal& amount) {
  if (amount <= 0) return;
  for (auto& [known, sum] : things)
    if (known == type) return void(sum += amount);
  things.emplace_back(type, amount);
}

void WonPrize::AddStep(const WonPrize& step) {
  for (const auto& [type, amount] : step.things) Add(type, amount);
  if (!step.things.empty()) steps.push_back(step);
}

static bool Holds(const WonPrize& all, const WonPrize& part) {
  return std::ranges::all_of(
      part.things, [&](const auto& thing) { return all.AmountOf(thing.first) >= thing.second; });
}

// The same one keeps its name, whatever it holds now. Another one ends it. If that is a part of it,
// it is called its rest, on each of his devices.
static std::string NameInPlaceOf(const WonPrize& before, const WonPrize& prize) {
  if (before.name.empty()) return prize.name;
  const bool isSame = prize.things == before.things || prize.name == before.name;
  if (isSame && prize.once.empty() && prize.steps.empty()) return before.name;
  Ledger::NoteHad(before.name);
  return !isSame && Holds(before, prize) ? "rest of " + before.name : prize.name;
}

void Winnings::Keep(const WonPrize& prize, Object* offeredBy) {
  offerers[prize.id] = offeredBy;
  std::vector<WonPrize> all = All();
  const auto known = std::ranges::find(all, prize.id, &WonPrize::id);
  if (known == all.end()) {
    all.push_back(prize);
  } else {
    const WonPrize before = std::exchange(*known, prize);
    known->name = NameInPlaceOf(before, prize);
  }
  if (Save(all)) ServerHandler::SendSoon();  // others may have paid for it already
}

void Winnings::KeepNext(const WonPrize& prize) {
  HandOver(prize.id);
  if (!prize.things.empty()) Keep(prize);
}

void Winnings::Earn(WonPrize prize) {
  if (!Find(prize.id)) Ledger::Earn(prize.id);
  prize.once = Ledger::Earned(prize.id);
  prize.offeredUntil = DateTime::Latest();
  Keep(prize);
}

std::optional<WonPrize> Winnings::Find(std::string_view id) {
  for (const WonPrize& prize : All())
    if (prize.id == id) return prize;
  return {};
}

Json Winnings::Waiting(std::string_view butFor) {
  Json known;
  for (const WonPrize& prize : All()) {
    if (prize.once.empty() || prize.id == butFor) continue;  // its event still offers these steps
    known.Set(prize.once, {});
    for (const WonPrize& step : prize.steps) known.Set(step.once, {});
  }
  return known;
}

bool Winnings::Knows(std::string_view once) {
  return Ledger::Has(once) || Waiting().Has(once);
}

Winnings::Taking::Taking(std::string_view id) : Once(Take(id).value_or(WonPrize()).ComesBy()) {}

std::string Winnings::NameOf(std::string_view id) {
  return Find(id).value_or(WonPrize()).ComesBy();
}

std::string Winnings::TakeOne(std::string_view id, std::string_view type) {
  std::vector<WonPrize> all = All();
  const auto prize = std::ranges::find(all, id, &WonPrize::id);
  if (prize == all.end()) return {};
  const std::string name = prize->ComesBy();
  for (auto& [thing, amount] : prize->things)
    if (thing == type) amount -= 1;
  std::erase_if(prize->things, [](const auto& thing) { return thing.second <= 0; });
  prize->once.clear();
  prize->name = "rest of " + name;
  if (prize->things.empty()) all.erase(prize);
  Save(all);
  ServerHandler::SendSoon();
  return name;
}

bool Winnings::PlayOne(std::string_view id) {
  const WonPrize prize = Find(id).value_or(WonPrize());
  if (prize.things.empty()) return false;
  const std::string type = prize.things.front().first;
  return Rewards::PlayFor(type, prize.source, NameOf(id), [=] { TakeOne(prize.id, type); });
}

// What is left of one that was had is another one, and the same on all his devices.
static WonPrize Rest(WonPrize prize, bool (*isLeft)(std::string_view type)) {
  const std::string whole = prize.steps.empty() ? prize.ComesBy() : prize.steps.back().once;
  prize.once = prize.name = {};
  prize.steps = {};
  std::erase_if(prize.things, [=](const auto& thing) { return !isLeft(thing.first); });
  if (!whole.empty() && !prize.things.empty())
    prize.once = Concat(prize.things.front().first, " of ", whole);
  return prize;
}

static void PutOnBalance(const WonPrize& prize) {
  for (const WonPrize& step : prize.steps) {
    WonPrize one = prize;
    one.steps = {}, one.once = step.once, one.things = step.things;
    PutOnBalance(one);
  }
  if (!prize.steps.empty()) return;
  const Ledger::Once once(prize.ComesBy());
  for (const auto& [type, amount] : prize.things) {
    if (Rewards::IsPlayedFor(type)) continue;
    const auto other = prize.sources.find(type);
    const std::string& source = other == prize.sources.end() ? prize.source : other->second;
    if (!Rewards::Give(type, amount, {source, {}, prize.facts}, Rewards::kFlies))
      Log::Warning("Nothing gives the ", type, " won in ", prize.wonIn, " yet; it waits");
  }
  Winnings::HandOver(Rest(prize, [](std::string_view type) { return !Rewards::Knows(type); }));
}

// What of it is played for. A game by itself is had when it has been played.
static WonPrize GamesIn(const WonPrize& prize) {
  const WonPrize games = Rest(prize, Rewards::IsPlayedFor);
  return prize.once.empty() && prize.steps.empty() && games.things == prize.things ? prize : games;
}

bool Winnings::Pay(WonPrize prize, Action taken) {
  if (prize.things.empty()) return taken(), false;
  if (prize.ComesBy().empty()) prize.name = NameOf(prize.id);
  const WonPrize games = GamesIn(prize);
  const auto pay = [=] {
    Take(prize.id);
    if (games != prize) PutOnBalance(prize);
    taken();
  };
  if (games.things.empty()) return pay(), true;
  return Rewards::PlayFor(games.things.front().first, prize.source, games.ComesBy(), pay);
}

bool Winnings::Give(std::string_view id) {
  const std::optional<WonPrize> prize = Take(id);
  if (!prize) return false;
  const WonPrize games = GamesIn(*prize);
  if (games != *prize) PutOnBalance(*prize);
  if (!games.things.empty()) Keep(games);
  given.Add(id);
  KeepDrawn(prize->drawnAs, {});
  CurrencyController::HandleBalanceChanged(CurrencyType::credits);
  CurrencyController::HandleBalanceChanged(CurrencyType::gems);
  return true;
}

void Winnings::HandOver(std::string_view id) {
  if (const std::optional<WonPrize> prize = Take(id)) HandOver(*prize);
}

void Winnings::HandOver(WonPrize prize) {
  if (prize.things.empty()) return;
  if (!prize.steps.empty()) prize.once = Concat("up to ", prize.steps.back().once);
  const std::string id = prize.id;
  for (int number = 1; prize.id == id || Find(prize.id); ++number)
    prize.id = Concat(id, " left ", number);
  prize.offeredUntil = {};  // at once, whatever the clock shows
  KeepDrawn(std::exchange(prize.drawnAs, {}), {});
  Keep(prize);
  ServerHandler::AwardsArrived().Run();
}

std::vector<WonPrize> Winnings::Abandoned() {
  if (!TrueTime::IsKnown()) return {};
  std::vector<WonPrize> abandoned = All();
  for (WonPrize& prize : abandoned)
    std::erase_if(prize.things, [](const auto& thing) {
      return !Rewards::Knows(thing.first) || thing.second == 0;
    });
  std::erase_if(abandoned, [now = DateTimeCheat::UtcNow()](const WonPrize& prize) {
    const bool isOpen = prize.feature.empty() || Features::IsOpen(prize.feature);
    return prize.things.empty() || offerers[prize.id] || (prize.offeredUntil > now && isOpen);
  });
  return abandoned;
}

// ---- what is drawn once ----

Json Winnings::Drawn(std::string_view box) {
  return CKeystash::GetJson(kDrawnKey)[box];
}

void Winnings::KeepDrawn(std::string_view box, const Json& things) {
  Json drawn = CKeystash::GetJson(kDrawnKey);
  if (!things.IsNull())
    drawn.Set(box, things);
  else if (!drawn.Remove(box))
    return;
  CKeystash::SetJson(kDrawnKey, drawn);
}
