#include "ui/stage/StagePart.h"

#include "app/App.h"
#include "engine/data/Names.h"
#include "engine/draw/TextureLoader.h"
#include "engine/scene/Resources.h"
#include "engine/scene/Templates.h"
#include "engine/scene/World.h"

// The objects of these names are the places.
ENUM_NAMES(StagePart::Place, LobbyCounters, Motto, Standing, RailLeft, RailRight, Cards, Dock,
           Behind, TopBar, Goals, Board, Counters, Preview, StripEvents, Wheel, WheelUpperLeft,
           WheelMiddleLeft, WheelLowerLeft, WheelMiddleRight, WheelLowerRight, Banner, Messages,
           Flying, Gains, Entries, CategoryPack)

struct Part {
  StagePart::Place place;
  std::string_view moldkit;
  bool (*wanted)();
};

static Lasting<Plugs<Part>> Parts;

// ---- reading ahead ----

// Reading the parts would be a third of the work of the frame that first builds the stage. A game
// in real time does it beforehand, one a frame.
static std::vector<std::string>& unread = PerWorld();

static void ReadNext() {
  constexpr double kAfterTheStart = 0.5;  // seconds
  if (unread.empty() || Time::realNow() < kAfterTheStart) return;
  Templates::ReadAhead(unread.back());
  unread.pop_back();
}

static const Step readsAhead(kAllGames, App::Modules(), 13, [](App&) {
  if (!TextureLoader::streaming()) return;
  for (const Part& part : Parts().All()) unread.emplace_back(part.moldkit);
  World::flush.Add(ReadNext);
});

// ---- the parts ----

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
