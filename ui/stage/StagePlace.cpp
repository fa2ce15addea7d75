/*
 * Shares out the room of a place among its children. Refresh() first counts the active children
 * that are no entries, then asks all entries for their state, and then goes through them in child
 * order and shows them while there is room. Entries that want to show but may not go to overflow_,
 * where the feature menu finds them.
 */
#include "ui/stage/StagePlace.h"

#include "engine/scene/Type.h"
#include "ui/stage/StageEntry.h"

DESCRIBE(StagePlace, Component) {
  FIELDS(room, ground, givesWay);
}

void StagePlace::OnStart() {
  constexpr float kSeconds = 0.25f;
  Refresh();
  After(0, "started", {this, &StagePlace::Refresh});  // some hide themselves when they start
  Every(kSeconds, "refresh", {this, &StagePlace::Refresh});
}

static bool EndsSooner(const StageEntry* one, const StageEntry* other) {
  const auto &end = one->state().timeLeft, &otherEnd = other->state().timeLeft;
  return end && (!otherEnd || *end < *otherEnd);
}

// Hidden entries do not compete. An end at all beats none, and on a tie the earlier child keeps
// the lead.
static bool LeadsItsGroup(const StageEntry* entry, const std::vector<StageEntry*>& entries) {
  if (entry->group.empty()) return true;
  const StageEntry* leader = nullptr;
  for (const StageEntry* const other : entries) {
    if (other->group != entry->group || other->state().hidden) continue;
    if (!leader || EndsSooner(other, leader)) leader = other;
  }
  return leader == entry;
}

void StagePlace::Refresh() {
  int taken = 0;
  std::vector<StageEntry*> entries;
  for (const SceneObject* const child : object()->children()) {
    if (child == ground.get() || !child->active()) continue;
    if (auto* const entry = child->Get<StageEntry>()) {
      entries.push_back(entry);
    } else {
      ++taken;
    }
  }
  // All are asked before the first is placed, since LeadsItsGroup also compares with entries
  // further back.
  for (StageEntry* const entry : entries) entry->Ask();

  overflow_.clear();
  for (StageEntry* const entry : entries) {
    const bool wanted = !entry->state().hidden;
    const bool shows = wanted && taken < room && LeadsItsGroup(entry, entries);
    entry->Show(shows);
    if (shows) {
      ++taken;
    } else if (wanted) {
      overflow_.emplace_back(entry);
    }
  }
  if (ground) ground->SetActive(taken > 0);
  if (givesWay) givesWay->Stretch(0, taken > 0 ? object()->height() : 0, 0, 0);
}
