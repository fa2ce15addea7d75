#pragma once
// Spins the three reels of the window, so that they stop on what the machine has laid out.

#include "common/lists/Scroller.h"
#include "events/spinking/SpinKingSlotMachine.h"

#include <queue>

struct SpinKingSymbolItemData : ScrollerIteamData,
                                std::enable_shared_from_this<SpinKingSymbolItemData> {
  SpinKingSlotMachine::SpinKingSymbol symbol = SpinKingSlotMachine::NON;
  bool pooled = false;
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
  void PopSymbols(SpinKingSlotMachine::SpinKingSymbol symbol);  // those on the pay line
  // A spin shows some 250 symbols; each comes back here once it has been shown.
  std::shared_ptr<SpinKingSymbolItemData> GetLDQSymbolItemDataObject();
  void RecycleLDQSymbolItemData(const SpinKingSymbolItemData& data);

  void OnStart() override;

 private:
  void Append(Scroller::Strip& strip, SpinKingSlotMachine::SpinKingSymbol symbol);
  Routine SpinReels();

  std::queue<std::shared_ptr<SpinKingSymbolItemData>> SymbolItemDataArray;
  SpinKingSlotMachine::Grid ReelData{}, previousReelData{};
};
