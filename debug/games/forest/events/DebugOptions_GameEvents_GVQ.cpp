// The live events of the forest game. The word hunt adds its rows from its own folder.

#include "debug/events/frame/EventRows.h"
#include "debug/events/points/PointEventRows.h"
#include "debug/panel/DebugPage.h"

namespace {

class DebugOptions_GameEvents_GVQ : public BrannochDebugOptionsParent<DebugOptions_GameEvents_GVQ> {
  void List(DebugRows& rows) override {
    ListEventRows(rows);
    ListMadnessRows(rows);
  }
};

const DebugPage::Entry<DebugOptions_GameEvents_GVQ> page(Games{GameId::Groveline});

}  // namespace
