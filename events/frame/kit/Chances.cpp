/*
 * Keeps a list of ids in Prefs for each kind of chance. Keep fits it to the count in the record,
 * dropping ids from the front or adding some at the end, and leaves out those the Ledger has.
 */
#include "events/frame/kit/Chances.h"

#include "app/due/Orders.h"
#include "app/player/Ledger.h"
#include "app/player/Prefs.h"

#include <algorithm>

static constexpr std::string_view kKey = "chances_by_id";

int Chances::Keep(std::string_view what, int count, std::string_view of) {
  const Json before = Ids(what);
  const int known = static_cast<int>(before.size());
  std::string source(of.empty() ? Ledger::AtWork() : of);
  if (source.empty()) source = Orders::NewId();
  const std::string begins = Concat(what, " ", Ledger::MarkOf(source), " ");
  auto ofSource =
      std::ranges::count_if(before, [&](const Json& id) { return id.Text().starts_with(begins); });
  Json left = Json::EmptyArray();
  // With 3 known and a count of 2, i starts at 1, so the first id goes. With 2 known and a count
  // of 3, one is added.
  for (int i = std::max(known - count, 0); i < std::max(known, count); ++i) {
    const std::string id =
        i < known ? before[static_cast<size_t>(i)].Text() : Concat(begins, ++ofSource);
    if (!Ledger::Has(id)) left.Add(id);
  }
  if (left != before) Take(what, left);
  return static_cast<int>(left.size());
}

std::string Chances::Next(std::string_view what) {
  return Ids(what)[size_t{0}].Text(Concat(what, " ", Orders::NewId()));
}

Json Chances::Ids(std::string_view what) {
  return Prefs::GetJson(kKey)[what];
}

void Chances::Take(std::string_view what, const Json& ids) {
  Prefs::SetJson(kKey, Prefs::GetJson(kKey).Set(what, ids));
}
