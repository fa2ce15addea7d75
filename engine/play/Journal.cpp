/*
 * Keeps limited lists of records, each known to a shared register from its construction on, so
 * that one reset can empty them all.
 */
#include "engine/play/Journal.h"

#include "engine/scene/World.h"

static std::vector<Journal*>& Journals() {
  static std::vector<Journal*> all;
  return all;
}

static const ResetWith resetJournal([] {
  for (Journal* journal : Journals()) journal->Take();
});

Journal::Journal() {
  Journals().push_back(this);
}

void Journal::Add(Json record) {
  if (records_.size() == kLongest) records_.pop_front();
  records_.push_back(std::move(record));
}

std::vector<Json> Journal::Take(std::string_view member, std::string_view value) {
  std::vector<Json> taken;
  // The list is emptied first, and what does not match is put back in its old order.
  for (Json& record : std::exchange(records_, {})) {
    if (value.empty() || record[member].Text() == value)
      taken.push_back(std::move(record));
    else
      records_.push_back(std::move(record));
  }
  return taken;
}
