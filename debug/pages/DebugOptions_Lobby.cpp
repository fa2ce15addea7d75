// The place for rows about the lobby. It has none, so no row leads here.

#include "debug/panel/DebugPage.h"

namespace {

class DebugOptions_Lobby : public BrannochDebugOptionsParent<DebugOptions_Lobby> {
  void List(DebugRows& rows) override { rows.BackToMain("Lobby"); }
};

const DebugPage::Entry<DebugOptions_Lobby> lobbyPage(kAllGames);

}  // namespace
