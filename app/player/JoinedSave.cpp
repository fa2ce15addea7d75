#include "app/player/JoinedSave.h"

#include "app/player/Ledger.h"
#include "engine/data/DateTime.h"
#include "engine/data/Decimal.h"

#include <algorithm>
#include <functional>
#include <tuple>

namespace {

constexpr std::string_view kWhole = "whole", kTexts = "texts", kSecrets = "secrets";

constexpr std::string_view kTaken = "won_and_taken";  // prizes
constexpr std::string_view kBought = "iap_granted";   // purchases and links

bool Contains(const Json& list, const Json& item) {
  return std::ranges::find(list, item) != list.end();
}

Json Read(const Json& save, std::string_view kind, std::string_view key) {
  return Json::Parse(save[kind][key].Text()).value_or(Json());
}

// What didn't change keeps its text, so that equal saves stay equal.
void Write(Json& save, std::string_view kind, std::string_view key, const Json& value) {
  if (value != Read(save, kind, key)) save.Edit(kind).Set(key, value.Write());
}

// ---- balances ----

Decimal Balance(const Json& save, std::string_view name) {
  return save[save[kWhole].Has(name) ? kWhole : kTexts][name].Decimal();
}

void Add(Json& save, const Json& amounts) {
  for (const std::string_view name : Ledger::kBalances) {
    if (amounts[name].IsNull()) continue;
    const Decimal balance = std::max(Balance(save, name) + amounts[name].Decimal(), Decimal());
    if (save[kTexts].Has(name))
      save.Edit(kTexts).Set(name, ToText(balance));
    else
      save.Edit(kWhole).Set(name, std::min(balance, Decimal(2147483647)).ToInt());
  }
}

void JoinLines(Json& joined, const Json& other, JoinedSave::Names buildsWith) {
  Json lines = Read(joined, kTexts, Ledger::kLines);
  const Json others = Read(other, kTexts, Ledger::kLines);
  for (const auto& [device, line] : others.Members()) {
    const Json known = lines[device];
    if (line["count"].Int() <= known["count"].Int()) continue;
    Json added = Ledger::Sum(line, known, -1);
    for (const std::string_view name : buildsWith)
      if (added[name].Decimal() < 0) added.Remove(name);
    Add(joined, added);
    lines.Set(device, line);
  }
  Write(joined, kTexts, Ledger::kLines, lines);
}

void JoinWhatHasAnId(Json& joined, const Json& other) {
  Json known = Read(joined, kTexts, Ledger::kById);
  const Json others = Read(other, kTexts, Ledger::kById);
  int today = 0;
  for (const Json& all : {known, others})
    for (const auto& [id, amounts] : all.Members()) today = std::max(today, amounts["day"].Int());
  Json taken = Read(joined, kTexts, kTaken);
  for (const auto& [id, amounts] : others.Members()) {
    if (amounts["day"].Int() < today - Ledger::kDaysKnown) continue;
    Json more = Ledger::Sum(amounts, known[id], -1);
    for (const std::string_view name : Ledger::kBalances)
      if (more[name].Decimal() < 0) more.Remove(name);
    if (known.Has(id) && more.empty()) continue;
    Add(joined, more);
    known.Set(id, Ledger::Sum(known[id], more).Set("day", amounts["day"]));
    if (!Contains(taken, id)) taken.Add(id);  // so that it is not offered here again
  }
  Write(joined, kTexts, Ledger::kById, known);
  Write(joined, kTexts, kTaken, taken);
}

// What was won there and waits to be taken, unless he has had or won it here.
void JoinWinnings(Json& joined, const Json& other) {
  constexpr std::string_view kWon = "won_and_not_taken";
  const Json had = Read(joined, kTexts, Ledger::kById), others = Read(other, kSecrets, kWon);
  Json taken = Read(joined, kTexts, kTaken), all = Json::EmptyArray();
  const Json own = Read(joined, kSecrets, kWon);
  const auto isOnce = [](const Json& prize) { return !prize["once"].Text().empty(); };
  for (const Json& prize : own)
    if (!isOnce(prize) || !had.Has(prize["once"].Text())) all.Add(prize);
  for (Json prize : others) {
    const Json once = prize["once"];
    const auto isSame = [&](const Json& one) { return one["once"] == once; };
    if (!isOnce(prize) || had.Has(once.Text()) || std::ranges::any_of(all, isSame)) continue;
    // Its event, as it stands here, has nothing to do with it.
    all.Add(prize.Set("id", Concat(once.Text(), " left")).Set("offered_until", 0));
    if (!Contains(taken, once)) taken.Add(once);
  }
  if (all != own && !(all.empty() && own.IsNull())) Write(joined, kSecrets, kWon, all);
  Write(joined, kTexts, kTaken, taken);
}

// ---- purchases, and what links gave (app/due/Receipts.cpp) ----

void JoinReceipts(Json& joined, const Json& other) {
  constexpr std::string_view kGoods = "iap_receipts", kDue = "iap_came_along";
  Json had = Read(joined, kTexts, kBought), due = Read(joined, kTexts, kDue);
  const Json goodsHad = Read(joined, kTexts, kGoods), othersHad = Read(other, kTexts, kBought);
  for (const std::string_view key : {kGoods, kDue}) {
    const Json others = Read(other, kTexts, key);
    for (const auto& [id, goods] : others.Members())
      if (!Contains(had, id) && !goodsHad.Has(id)) due.Set(id, goods);
  }
  for (const Json& id : othersHad)
    if (!Contains(had, id) && !due.Has(id.Text())) had.Add(id);
  Write(joined, kTexts, kDue, due);
  Write(joined, kTexts, kBought, had);
}

// ---- lists ----

Json Union(Json list, const Json& others) {
  for (const Json& item : others)
    if (!Contains(list, item)) list.Add(item);
  return list;
}

// What waits on the other device too, by id, unless one of them is done with it.
void JoinWaiting(Json& joined, const Json& other, std::string_view kind, std::string_view key,
                 const std::function<bool(const Json& one)>& isDone) {
  Json all = Read(joined, kind, key);
  const Json others = Read(other, kind, key);
  for (const Json& one : others)
    if (std::ranges::none_of(all, [&](const Json& known) { return known["id"] == one["id"]; }))
      all.Add(one);
  Json left = Json::EmptyArray();
  for (const Json& one : all)
    if (!isDone(one)) left.Add(one);
  if (!all.IsNull()) Write(joined, kind, key, left);
}

// ---- collections ----

Json Fuller(const Json& own, const Json& other);

// By their type, where they have one, or by their place.
Json FullerItems(Json own, const Json& other) {
  for (size_t i = 0; i < other.size(); ++i) {
    size_t place = i;
    if (other[i].Has("type"))
      for (place = 0; place < own.size() && own[place]["type"] != other[i]["type"];) ++place;
    place < own.size() ? own.Set(place, Fuller(own[place], other[i])) : own.Add(other[i]);
  }
  return own;
}

Json Fuller(const Json& own, const Json& other) {
  if (own.IsNull()) return other;
  if (own.kind() != other.kind()) return own;
  if (own.IsArray()) return FullerItems(own, other);
  if (own.kind() == Json::Kind::Bool) return own.Bool() || other.Bool();
  if (!own.IsObject()) return other.Decimal() > own.Decimal() ? other : own;
  // The cards of a pet are those since it was last raised.
  const auto raised = [](const Json& pet) {
    return std::tuple(pet["unlocked"].Bool(), pet["level"].Int(), pet["cards"].Int());
  };
  if (own.Has("cards")) return raised(own) < raised(other) ? other : own;
  Json all = own;
  for (const auto& [name, value] : other.Members()) all.Set(name, Fuller(own[name], value));
  return all;
}

// ---- which record is joined how ----

constexpr std::string_view kIds[] = {
    kTaken,           "awards_received",      "awards_links",      "leagues_daily_rewards",
    "orders_settled", "chapter_bonuses_paid", "season_passes_told"};
constexpr std::string_view kCollections[] = {"player_library_books", "psq_collections_key",
                                             "pwq_shelter_data"};
constexpr std::string_view kPets = "lxqpet_";

void JoinCollections(Json& joined, const Json& other) {
  for (const auto& [key, value] : other[kTexts].Members()) {
    const bool isPet = key.starts_with(kPets) && Read(other, kTexts, key).Has("cards");
    if (isPet || std::ranges::count(kCollections, key) > 0)
      Write(joined, kTexts, key, Fuller(Read(joined, kTexts, key), Read(other, kTexts, key)));
  }
  constexpr std::string_view kPacks = "catpak_discovered";  // a bit each
  const int packs = joined[kWhole][kPacks].Int(), all = packs | other[kWhole][kPacks].Int();
  if (all != packs) joined.Edit(kWhole).Set(kPacks, all);
}

// A number, or a time.
bool IsHigher(const Json& value, const Json& other) {
  const auto order = [](const Json& one) {
    DateTime time;
    FromText(one.Text(), time);
    return std::tuple(one.Decimal(), time);
  };
  return order(value) > order(other);
}

void TakeHigher(Json& joined, const Json& other) {
  constexpr std::pair<std::string_view, std::string_view> kHigher[] = {
      {kWhole, "player_no_ads"},         {kTexts, "no_ads_end"},
      {kSecrets, "wg_last_daily_bonus"}, {kTexts, "lrq_returngametime"},
      {kSecrets, "leagues_paid_season"},
  };
  for (const auto& [kind, key] : kHigher)
    if (const Json there = other[kind][key]; IsHigher(there, joined[kind][key]))
      joined.Edit(kind).Set(key, there);
}

bool IsNewcomer(const Json& save) {
  return Trim(save[kTexts]["player_id"].Text()).empty();
}

}  // namespace

bool JoinedSave::IsBehind(const Json& own, const Json& other) {
  const auto done = [](const Json& save) {
    const Json& numbers = save[kWhole];
    return std::tuple(!IsNewcomer(save), numbers["save_set_back"].Int(),
                      numbers["player_level"].Int(), numbers["save_deeds"].Int(),
                      numbers["save_blows"].Int());
  };
  // An older game had another name for it.
  const auto device = [](const Json& save) {
    return save[kTexts]["save_deeds_device"].Text(save[kTexts]["save_goes_on"].Text());
  };
  return done(own) < done(other) || (done(own) == done(other) && device(own) != device(other));
}

Json JoinedSave::Gains(const Json& before, const Json& joined) {
  Json gains = Json::EmptyObject();
  for (const std::string_view name : Ledger::kBalances)
    if (const Decimal gain = Balance(joined, name) - Balance(before, name); gain > 0)
      gains.Set(name, gain);
  return gains;
}

Json JoinedSave::Of(const Json& own, const Json& theirs, Names buildsWith) {
  const bool isBehind = IsBehind(own, theirs);
  Json joined = isBehind ? theirs : own;
  const Json& other = isBehind ? own : theirs;
  JoinLines(joined, other, buildsWith);
  JoinWhatHasAnId(joined, other);
  JoinWinnings(joined, other);
  JoinReceipts(joined, other);
  for (const std::string_view key : kIds)
    if (const Json others = Read(other, kTexts, key); !others.IsNull())
      Write(joined, kTexts, key, Union(Read(joined, kTexts, key), others));
  const Json had = Read(joined, kTexts, Ledger::kById),
             settled = Read(joined, kTexts, "orders_settled");
  JoinWaiting(joined, other, kTexts, "awards_available",
              [&](const Json& award) { return had.Has(Concat("award ", award["id"].Text())); });
  JoinWaiting(joined, other, kSecrets, "orders_open",
              [&](const Json& order) { return Contains(settled, order["id"]); });
  JoinCollections(joined, other);
  TakeHigher(joined, other);
  // He began anew before his save came back, and may have got further meanwhile.
  if (const Json& level = other[kWhole]["player_level"];
      IsNewcomer(other) && level.Int() > joined[kWhole]["player_level"].Int())
    joined.Edit(kWhole).Set("player_level", level);
  return joined;
}
