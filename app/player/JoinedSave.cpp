#include "app/player/JoinedSave.h"

#include "app/due/Orders.h"
#include "app/due/Paid.h"
#include "app/due/Receipts.h"
#include "app/due/Winnings.h"
#include "app/player/JoinedSetting.h"
#include "app/player/Ledger.h"
#include "engine/data/DateTime.h"
#include "engine/data/Decimal.h"
#include "net/ServerHandler.h"

#include <algorithm>
#include <tuple>

namespace {

constexpr std::string_view kWhole = "whole", kFractions = "fractions", kTexts = "texts",
                           kSecrets = "secrets";

// Null for what is neither JSON nor a time.
Json Read(const Json& save, std::string_view kind, std::string_view key) {
  const Json& stored = save[kind][key];
  DateTime time;
  return Json::Parse(stored.Text()).value_or(FromText(stored.Text(), time) ? stored : Json());
}

// {id: amounts}
Json Had(const Json& save) {
  Json all;
  for (const auto& [key, text] : save[kTexts].Members())
    if (key.starts_with(Ledger::kHad))
      all.Set(key.substr(Ledger::kHad.size()), Json::Parse(text.Text()).value_or(Json())[1]);
  return all;
}

// What didn't change keeps its text, so that equal saves stay equal.
void Write(Json& save, std::string_view kind, std::string_view key, const Json& value) {
  const bool isPlain = kind == kWhole || kind == kFractions || value.kind() == Json::Kind::Text;
  if (value != Read(save, kind, key))
    save.Edit(kind).Set(key, isPlain ? value : Json(value.Write()));
}

// ---- what he is told of ----

// What comes to the save that counts is noted for the device that had it, unless he has been told
// there since.
void Note(Json& joined, const Json& amounts, const Json& by) {
  Json notes = Read(joined, kTexts, JoinedSave::kBrought);
  const std::string device = by[size_t{0}].Text();
  const Json known = notes[device], since = known[Ledger::kBy];
  if (by.IsNull() || amounts.empty() || by[size_t{1}].Int() < since[size_t{1}].Int()) return;
  notes.Set(device, Ledger::With(by == since ? known : Json(), amounts, by));
  Write(joined, kTexts, JoinedSave::kBrought, notes);
}

// ---- balances ----

void Add(Json& save, const Json& amounts) {
  constexpr int kMost = 2147483647;  // of those that are whole numbers
  for (const auto& [name, amount] : amounts.Members()) {
    const std::string_view kind = save[kTexts].Has(name) ? kTexts : kWhole;
    const Decimal balance = std::max(save[kind][name].Decimal() + amount.Decimal(), Decimal());
    Write(save, kind, name, kind == kWhole ? std::min(balance, Decimal(kMost)) : balance);
  }
}

// Of the spins that were used there, those that have recharged there were its own.
Json WithoutRecharged(Json added) {
  if (const Decimal spins = added[Ledger::kSpins].Decimal(); spins < 0)
    added.Set(Ledger::kSpins, std::min(spins + added[Ledger::kRecharged].Decimal(), Decimal()));
  added.Remove(Ledger::kRecharged);
  return Ledger::Sum(added, {});
}

// Of each device the later line holds.
void JoinLines(Json& joined, const Json& other, JoinedSave::Names buildsWith) {
  const Json own = Read(joined, kTexts, Ledger::kLines),
             others = Read(other, kTexts, Ledger::kLines);
  Json all = own;
  const auto since = [&](const Json& line, const Json& earlier) {
    Json added = Ledger::Sum(line, earlier, -1);
    for (const std::string_view name : buildsWith)
      if (added[name].Decimal() < 0) added.Remove(name);
    return added;
  };
  for (const auto& [device, line] : others.Members()) {
    const Json &known = own[device], &by = line[Ledger::kBy];
    if (line["count"].Int() <= known["count"].Int()) continue;
    const Json told = by == known[Ledger::kBy] ? known : line[Ledger::kBefore],
               untold = since(line, told);
    Add(joined, WithoutRecharged(Ledger::Sum(since(told, known), untold)));
    Note(joined, WithoutRecharged(untold), by);
    all.Set(device, line);
  }
  Write(joined, kTexts, Ledger::kLines, all);
}

// Once, by its id: what is missing of it; of a price the least that came back. False for nothing.
bool Take(Json& joined, Json& known, const std::string& id, const Json& amounts) {
  const Json change = Ledger::Sum(amounts, known[id], -1);
  const bool isPrice = id.starts_with(Ledger::kPrice);
  Json more = change;
  for (const auto& [name, amount] : change.Members())
    if (isPrice ? known.Has(id) && amount.Decimal() > 0 : amount.Decimal() < 0) more.Remove(name);
  if (known.Has(id) && more.empty()) return false;
  const Json by = (amounts.Has(Ledger::kBy) ? amounts : known[id])[Ledger::kBy];
  Add(joined, more);
  Note(joined, more, by);
  known.Set(id, Ledger::With(known[id], more, by));
  return true;
}

bool HasHeardOf(const Json& save, std::string_view id) {
  return Ledger::IsInLines(Read(save, kTexts, Ledger::kLines), id) ||
         Contains(save[kTexts][Ledger::KeyOfMark(Ledger::MarkOf(id))].Text(), Ledger::MarkOf(id));
}

// Gives what both have had.
Json JoinWhatHasAnId(Json& joined, const Json& other, const Json& own, const Json& others) {
  Json known = own, taken = Read(joined, kTexts, Winnings::kTaken);
  const std::string waiting = joined[kSecrets][Winnings::kWaiting].Text();
  for (const auto& [id, amounts] : others.Members()) {
    // A payment that this save knows is still open here. All else was had.
    if (!known.Has(id) && HasHeardOf(joined, id) && !Contains(waiting, Json(id).Write())) continue;
    // What he has had there is not offered here any more. No event offers what a device has named.
    const bool mayBeOffered = !Ledger::IsNamed(id) && !std::ranges::count(taken, Json(id));
    if (Take(joined, known, id, amounts) && mayBeOffered) taken.AddLatest(id, Winnings::kMostTaken);
  }
  // What he has paid for there, and this save has not heard of, is gone with that one, and its
  // price comes back. What is open there no more he has had.
  const Json open = Read(joined, kTexts, Paid::kOpen), openThere = Read(other, kTexts, Paid::kOpen);
  for (const Json& payments : {openThere, open, own})
    for (const auto& [id, paid] : payments.Members()) {
      if (!id.starts_with(Ledger::kPrice) || !(openThere.Has(id) || HasHeardOf(other, id)))
        continue;
      const Json& left = others.Has(id) ? others[id] : openThere[id];
      if (known.Has(id) || left.empty() || !HasHeardOf(joined, id)) Take(joined, known, id, left);
    }
  for (const auto& [id, amounts] : known.Members()) {
    if (own.Has(id) && amounts == own[id]) continue;
    const std::string key = Concat(Ledger::kHad, id);
    const Json& since = own.Has(id) ? joined : other;
    Write(joined, kTexts, key, Json().Add(Read(since, kTexts, key)[0].Long()).Add(amounts));
  }
  Write(joined, kTexts, Winnings::kTaken, taken);
  return known;
}

// ---- what is due, or waits ----

// See app/due/Receipts.h.
void JoinReceipts(Json& joined, const Json& other) {
  const Json had = Read(joined, kTexts, Receipts::kGranted), known = Receipts::In(joined),
             others = Receipts::In(other);
  Json due = Read(joined, kTexts, Receipts::kCameAlong);
  for (const auto& [id, goods] : others.Members())
    if (!std::ranges::count(had, Json(id)) && !known.Has(id)) {
      due.Set(id, goods);
      Json worth;
      for (const auto& [name, reward, good] : Ledger::kBalances)
        worth.Set(name, goods["rewards"][good].Decimal());
      Note(joined, worth, goods[Ledger::kBy]);
    }
  Write(joined, kTexts, Receipts::kCameAlong, due);
}

// What is missing of it; null for nothing. By `once` that goes by amounts, with those that its save
// knows as had: a contest that he has played on, on one device, pays more there.
Json Missing(Json one, const std::string& id, Json& had, Json& known) {
  const bool isNew = !had.Has(id);
  Json worth = known[id], things = Json::EmptyArray();
  for (const Json& thing : one["things"])
    for (const auto& [name, reward, good] : Ledger::kBalances) {
      if (one["once"] != Json(id) || thing[size_t{0}] != Json(reward)) continue;
      worth.Set(name, worth[name].Decimal() + thing[size_t{1}].Decimal());
      if (const Decimal more = worth[name].Decimal() - had[id][name].Decimal(); more > 0)
        things.Add(Json().Add(reward).Add(ToText(more)));
    }
  known.Set(id, worth);
  had.Set(id, JoinedSetting::Fuller(had[id], worth));
  return isNew ? one : things.empty() ? Json() : one.Set("things", things);
}

struct Ids {
  Json had, hadHere, hadThere;  // by the joined save, that which counts and the other one
};

void JoinWaiting(Json& joined, const Json& counts, const Json& other, Ids ids,
                 std::string_view kind, std::string_view key, std::string_view idBegins = {}) {
  auto& [had, hadHere, hadThere] = ids;
  Json taken = Read(joined, kTexts, Winnings::kTaken);
  Json all = Read(counts, kind, key).IsNull() ? Json() : Json::EmptyArray();
  // By which the devices know it; without one it stays where it is. Only prizes have a name.
  const auto idOf = [&](const Json& one) {
    const std::string once = one["once"].Text();
    return once.empty() ? one["name"].Text(Concat(idBegins, one["id"].Text())) : once;
  };
  const auto add = [&](Json one) {
    if (one.IsNull()) return;
    // Its event, as it stands here, has nothing to do with it, but may still be open.
    const auto takesItsPlace = [&](const Json& known) { return known["id"] == one["id"]; };
    if (one["offered_until"].Long() > 0 || std::ranges::any_of(all, takesItsPlace))
      one.Set("offered_until", one["open_until"].Long()).Set("id", Winnings::CameAlong(idOf(one)));
    all.Add(one);
  };
  for (const Json& one : Read(counts, kind, key)) {
    const std::string id = idOf(one);
    const Json left = id.empty() ? one : Missing(one, id, had, hadHere);
    left == one ? void(all.Add(one)) : add(left);
    if (left != one && kind == kSecrets)  // so whoever offers it goes on
      taken.AddLatest(one["id"], Winnings::kMostTaken);
    for (const Json& step : one["steps"]) had.Set(step["once"].Text(), {});
  }
  const auto wasHad = [&](const std::string& id) { return had.Has(id) || HasHeardOf(joined, id); };
  for (Json one : Read(other, kind, key)) {
    if (const Json steps = one["steps"]; !steps.empty()) {
      const auto isKnown = [&](const Json& step) { return wasHad(step["once"].Text()); };
      if (std::ranges::all_of(steps, isKnown)) continue;
      one.Set("once", Concat("up to ", steps[steps.size() - 1]["once"].Text()));
    }
    const std::string id = idOf(one);
    if (!id.empty() && (had.Has(id) || !wasHad(id))) add(Missing(one, id, had, hadThere));
  }
  Write(joined, kind, key, all);
  Write(joined, kTexts, Winnings::kTaken, taken);
}

// ---- what features say of theirs ----

void JoinSettings(Json& joined, const Json& other) {
  for (const auto& [key, join] : JoinedSetting::All())
    for (const std::string_view kind : {kWhole, kFractions, kTexts, kSecrets})
      if (const Json own = Read(joined, kind, key), there = Read(other, kind, key); !there.IsNull())
        Write(joined, kind, key, own.IsNull() || own == there ? there : join(own, there));
}

bool IsNewcomer(const Json& save) {
  return Trim(save[kTexts]["player_id"].Text()).empty();
}

// What he has chosen, as he did last.
void JoinChoices(Json& joined, const Json& counts, const Json& other) {
  for (const auto& [changed, key, parts] : Choice::All()) {
    const Json own = Read(counts, kSecrets, changed),
               last = JoinedSetting::Fuller(own, Read(other, kSecrets, changed));
    const Json& chosen = last == own ? counts : other;
    Write(joined, kSecrets, changed, last);
    for (const std::string_view kind : {kWhole, kTexts, kSecrets}) {
      if (!chosen[kind].Has(key)) continue;
      Json all = Read(joined, kind, key);
      for (const std::string_view part : parts) all.Set(part, Json(Read(chosen, kind, key)[part]));
      parts.empty() ? void(joined.Edit(kind).Set(key, Json(chosen[kind][key])))
                    : Write(joined, kind, key, all);
    }
  }
}

}  // namespace

bool JoinedSave::IsBehind(const Json& own, const Json& other) {
  const auto done = [](const Json& save) {
    const Json& numbers = save[kWhole];
    return std::tuple(!IsNewcomer(save), numbers["save_set_back"].Int(),
                      numbers["player_level"].Int(), numbers["save_deeds"].Int(),
                      numbers["save_blows"].Int(), save[kTexts]["save_deeds_device"].Text());
  };
  return done(own) < done(other);
}

Json JoinedSave::Of(const Json& ownSave, const Json& otherSave, Names buildsWith) {
  const Json own = Ledger::InParts(ownSave), theirs = Ledger::InParts(otherSave);
  auto [counts, other] = IsBehind(own, theirs) ? std::tie(theirs, own) : std::tie(own, theirs);
  Json joined = counts;
  const Json here = Had(counts), there = Had(other);
  const Ids ids{JoinWhatHasAnId(joined, other, here, there), here, there};
  JoinReceipts(joined, other);
  JoinWaiting(joined, counts, other, ids, kTexts, ServerHandler::kAwards, "award ");
  JoinWaiting(joined, counts, other, ids, kSecrets, Winnings::kWaiting);
  JoinWaiting(joined, counts, other, ids, kSecrets, Orders::kOpen, Ledger::kOrder);
  // Last, as the lines tell what each has heard of.
  JoinLines(joined, other, buildsWith);
  JoinSettings(joined, other);
  JoinChoices(joined, counts, other);
  if (const Json& given = other[kTexts]["player_email"]; !given.Text().empty())
    if (joined[kTexts]["player_email"].Text().empty())
      joined.Edit(kTexts).Set("player_email", Json(given));
  // Who has signed out on one device, or has signed in, has done so there only.
  const auto account = [](const Json& save) {
    const Json& texts = save[kTexts];
    return std::pair(texts["verified_email"].Bool() ? texts["player_email"].Text() : "",
                     texts["apple_user_id"].Text());
  };
  if (!IsNewcomer(own) && account(own) != account(theirs))
    for (const char* key : {"player_email", "verified_email", "apple_user_id"})
      joined.Edit(kTexts).Set(key, Json(own[kTexts][key]));
  // He began anew before his save came back, and may have got further meanwhile.
  const Json& level = other[kWhole]["player_level"];
  if (IsNewcomer(other) && level.Int() > joined[kWhole]["player_level"].Int())
    joined.Edit(kWhole).Set("player_level", Json(level));
  return joined;
}
