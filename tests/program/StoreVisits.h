#pragma once
// A place where who lacks the coins or gems for something is sent to a sale, or to the store. Each
// feature brings its own; StoreVisitsTest.cpp goes there.

#include "tests/program/Registered.h"
#include "tests/program/RowPlayer.h"

class StoreVisitor : public RowPlayer {
 public:
  // How his visit ends.
  enum class End { kSaleBought, kPackBought, kClosed, kCancelled, kPending, kOffline };

  std::string button;
};

struct WayToStoreRow {
  std::string folder;  // that sends the player to the store
  GameId game;
  int level;
  std::string button;                   // that buys; empty: `stand` names it
  StoreVisitor::End end;                // in the short run
  void (*stand)(StoreVisitor& player);  // brings him to where that is, rich
  bool forGems = false;
};
using WayToStore = Registered<WayToStoreRow>;

// A folder that opens the store but sells nothing itself, or that another one's row tries as well.
struct NoWayToStoreRow {
  std::string folder;
};
using NoWayToStore = Registered<NoWayToStoreRow>;
