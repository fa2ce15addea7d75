/*
 * Collects what features register for the popup, sorted by order, and AddAll makes each wanted
 * template below the object named after its place.
 */
#include "words/completion/CompletionPart.h"

#include "engine/data/Names.h"
#include "engine/scene/Resources.h"

#include <map>

// The objects of these names are the places.
ENUM_NAMES(CompletionPart::Place, Gains, Entries, CategoryPack)

struct CompletionPartEntry {
  CompletionPart::Place place;
  std::string_view moldkit;
  // Null means that it is always wanted.
  bool (*wanted)();
};

static std::multimap<int, CompletionPartEntry>& Entries() {
  static auto& entries = *new std::multimap<int, CompletionPartEntry>;
  return entries;
}

// The name is kept as a view, so its text must outlive the registry.
CompletionPart::Entry::Entry(Place place, int order, std::string_view moldkit, bool (*wanted)()) {
  ::Entries().insert({order, {place, moldkit, wanted}});
}

void CompletionPart::AddAll(const SceneObject& popup) {
  for (const auto& [order, entry] : ::Entries()) {
    SceneObject* const place = popup.FindBelow(NameOf(entry.place));
    if (place && (!entry.wanted || entry.wanted())) Resources::Make(entry.moldkit, place);
  }
}
