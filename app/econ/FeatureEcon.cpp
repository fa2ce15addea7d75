/*
 * Lays the server's knobs over the values that features ship with, and takes them off again. Each
 * FeatureKnobs registers itself when constructed; FollowAll runs Follow for each, guarded
 * separately. Follow builds the table anew and keeps a copy of a value before a knob first changes
 * it.
 */
#include "app/econ/FeatureEcon.h"

#include "app/App.h"
#include "app/econ/GameEcon.h"
#include "app/support/KnobsModel.h"
#include "engine/data/Lasting.h"

#include <algorithm>

static Lasting<std::vector<const FeatureKnobs*>> Registered;

FeatureKnobs::FeatureKnobs(std::string_view group, KnobTable (*table)())
    : group_(group), table_(table) {
  static const ResetWith reset([] {
    for (const FeatureKnobs* knobs : Registered()) knobs->shipped_.clear();
  });
  Registered().push_back(this);
}

// Two knobs may lead to one value, and the later row wins. What it ships with is kept by the first.
static size_t FirstFor(const KnobTable& table, size_t row) {
  return static_cast<size_t>(std::ranges::find(table, table[row].value(), &Knob::value) -
                             table.begin());
}

void FeatureKnobs::Follow() const {
  const Json group =
      group_ == "word_gameplay" ? App::getGameEcon()->GetGameplayKnobs() : KnobsModel::Get(group_);
  if (group.empty() && shipped_.empty()) return;
  const KnobTable table = table_();
  if (table.empty()) return;
  shipped_.resize(table.size());
  for (size_t row = 0; row < table.size(); ++row) {
    // Withdrawn knobs are undone before others are read: if two rows share a value and only one
    // knob is left, that one still applies afterwards. The exchange empties the slot, so the next
    // pass copies the restored value afresh.
    if (table[row].IsIn(group)) continue;
    const std::any shipped = std::exchange(shipped_[FirstFor(table, row)], {});
    if (shipped.has_value()) table[row].PutBack(shipped);
  }
  for (size_t row = 0; row < table.size(); ++row) {
    if (!table[row].IsIn(group)) continue;
    std::any& shipped = shipped_[FirstFor(table, row)];
    if (!shipped.has_value()) shipped = table[row].Copy();
    table[row].Read(group);
  }
}

void FeatureKnobs::FollowAll() {
  for (const FeatureKnobs* knobs : Registered()) Guard::Run(nullptr, [&] { knobs->Follow(); });
}
