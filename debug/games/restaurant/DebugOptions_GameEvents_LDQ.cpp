// The live events of the slot restaurant game.

#include "debug/events/frame/EventRows.h"
#include "debug/events/points/PointEventRows.h"
#include "debug/panel/DebugPage.h"
#include "games/restaurant/Larderlux.h"
#include "games/restaurant/events/spicy/HotNSpicyEventHandler.h"

namespace {

// Puts the general event rows, the madness rows and the ladder rows of one event on a single page.
class DebugOptions_GameEvents_LDQ : public BrannochDebugOptionsParent<DebugOptions_GameEvents_LDQ> {
  void List(DebugRows& rows) override {
    ListEventRows(rows);
    ListMadnessRows(rows);
    // The lambda reads Instance at each call, and its written return type turns the handler into
    // the base pointer.
    ListLadderRows(rows, {"Hot 'n Spicy", "HotNSpicy", "HotNSpicy", "HotNSpicy",
                          []() -> PointEventHandler* { return HotNSpicyEventHandler::Instance; }});
  }
};

const DebugPage::Entry<DebugOptions_GameEvents_LDQ> page(Larderlux::kRestaurantGame);

}  // namespace
