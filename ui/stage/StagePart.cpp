#include "ui/stage/StagePart.h"

#include "engine/data/Names.h"
#include "engine/scene/Resources.h"

#include <map>

// The objects of these names are the places.
ENUM_NAMES(StagePart::Place, LobbyCounters, Standing, RailLeft, RailRight, Cards, Dock, TopBar,
           Goals, Board, Counters, Preview, StripEvents, Wheel, WheelUpperLeft, WheelMiddleLeft,
           WheelLowerLeft, WheelMiddleRight, WheelLowerRight, Banner, Messages, Flying, Gains,
           Entries, CategoryPack)

struct Part {
  StagePart::Place place;
  std::string_view moldkit;
  bool (*wanted)();
};

static std::multimap<int, Part>& Parts() {
  static auto& parts = *new std::multimap<int, Part>;
  return parts;
}

StagePart::StagePart(Place place, int order, std::string_view moldkit, bool (*wanted)()) {
  Parts().insert({order, {place, moldkit, wanted}});
}

void StagePart::AddAll(const SceneObject& stage) {
  for (const auto& [order, part] : Parts()) {
    SceneObject* const place = stage.FindBelow(NameOf(part.place));
    if (place && (!part.wanted || part.wanted())) Resources::Make(part.moldkit, place);
  }
}
