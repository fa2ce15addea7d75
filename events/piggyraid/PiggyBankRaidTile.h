#pragma once
// The piggy on a cell of the board. Once it is caught, the screen darkens around it and it shakes.

#include "events/board/CellThing.h"

class PiggyBankRaidTile : public CellThing {
 public:
  Event<> shaken;  // the screen is light again, and the tile about to go

  // For a word that hints have completed: it counts like one that was swiped.
  void OnWordRegionWordFound(const std::string& word) { OnWordSubmitted(word, false); }

  void OnDisabled() override { Darken(false); }

 protected:
  Routine FlyAway() override;

 private:
  void Darken(bool dark);

  bool dark_ = false;
};
