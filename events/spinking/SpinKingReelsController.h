#pragma once
// Spins the three reels of the window, so that they stop on what the machine has laid out.

#include "common/lists/Scroller.h"
#include "events/spinking/SpinKingSlotMachine.h"

class Image;

struct SpinKingSymbolItemData : ScrollerIteamData {
  SpinKingSlotMachine::SpinKingSymbol symbol = SpinKingSlotMachine::NON;
};

class SpinKingReelSymbolItem : public ScrollerIteam {
 public:
  Ref<Image> symbol;
  SpinKingSlotMachine::SpinKingSymbol SymbolType = SpinKingSlotMachine::NON;

  void SetUp(const ScrollerIteamData& data) override;
};

class SpinKingReelsController : public Component {
 public:
  std::vector<Ref<Scroller>> reels;
  Event<int> OnSpinReelStop;

  void StartSpin();
  void OnStart() override;

 private:
  Routine SpinReels();

  SpinKingSlotMachine::Grid ReelData{}, previousReelData{};
};
