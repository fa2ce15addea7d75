#pragma once
// A thing on the board that, once won, flies to its event's button and bursts there. Its template
// is "events/board/flyingThing".

#include "events/board/CellThing.h"

class GenericMovingObject;

class FlyingThing : public CellThing {
 public:
  Ref<GenericMovingObject> flight;
  Event<> landed;  // not when the level is left before

  // The look for CellThingRules, of a template on the shelf "Events".
  static std::string Look(std::string_view name);

 protected:
  Routine FlyAway() override;
};
