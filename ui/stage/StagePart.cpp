#include "ui/stage/StagePart.h"

#include "engine/data/Names.h"
#include "engine/scene/Resources.h"

// The objects of these names are the places.
ENUM_NAMES(StagePart::Place, LobbyCounters, Motto, Standing, RailLeft, RailRight, Cards, Dock,
           TopBar, Goals, Board, Counters, Preview, StripEvents, Wheel, WheelUpperLeft,
           WheelMiddleLeft, WheelLowerLeft, WheelMiddleRight, WheelLowerRight, Banner, Messages,
           Flying, Gains, Entries, CategoryPack)

struct Part {
  StagePart::Place place;
  std::string_view moldkit;
  bool (*wanted)();
};

static Plugs<Part>& Parts() {
  static auto& parts = *new Plugs<Part>;
  return parts;
}

StagePart::StagePart(Games games, Place place, int order, std::string_view moldkit,
                     bool (*wanted)(), std::source_location from) {
  Parts().Add({games, order, {}, from}, {place, moldkit, wanted});
}

void StagePart::AddAll(const SceneObject& stage) {
  for (const Part& part : Parts().All()) {
    SceneObject* const place = stage.FindBelow(NameOf(part.place));
    if (place && (!part.wanted || part.wanted())) Resources::Make(part.moldkit, place);
  }
}
