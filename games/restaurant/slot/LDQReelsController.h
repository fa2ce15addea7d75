#pragma once
// The three reels. Each spin runs every reel from what it showed, through a strip of random
// symbols, to the result; the last one runs longer when the first two agree. Their status tells
// buttons and screen whether a spin may start.

#include "common/lists/Scroller.h"
#include "games/restaurant/hud/ALDQUIController.h"

#include <array>
#include <deque>
#include <string>

namespace Larderlux {

struct LDQSymbolItemData : ScrollerIteamData, std::enable_shared_from_this<LDQSymbolItemData> {
  std::string symbol = "coin";
};

// One place on a reel. It looks as if on a drum, and smears when it is fast.
class LDQReelSymbolItem : public ScrollerIteam {
 public:
  Ref<Image> symbol;

  const std::string& SymbolName() const { return symbolName_; }
  void SetUp(const ScrollerIteamData& itemData) override;

  void OnLateUpdate() override;

 private:
  std::string symbolName_;
  float lastY_ = 0, smear_ = 0;
  bool wentRound_ = false;
};

class LDQReelsController : public ALDQUIController {
 public:
  enum ReelsStatus { NON, IDLE, SPIN, STOPING, END };
  static constexpr int kReels = 3, kRows = 5, kPayline = 2;
  using Grid = std::array<std::array<std::string, kRows>, kReels>;
  using Entry = std::shared_ptr<LDQSymbolItemData>;

  std::vector<Ref<Scroller>> reels;
  Ref<SceneObject> reelsRoot;

  static ReelsStatus& spinStatus;
  Grid ReelData;  // the result of this spin, or of the last

  bool Anticipates() const { return ReelData[0][kPayline] == ReelData[1][kPayline]; }
  LDQReelSymbolItem* OnPayline(int reel) const;  // while that reel stands

  void GetRealData();
  void SetPreviousReelData() { previousReelData = ReelData; }
  void InitReelSymbols();
  Entry GetLDQSymbolItemDataObject(std::string_view symbol);
  void RecycleLDQSymbolItemData(Entry itemData);

  void OnCreated() override;
  void OnStart() override;
  void OnSpinStarted() override;
  void OnReelStopped(Notification&) override { spinStatus = STOPING; }
  void OnAllReelsStopped() override { spinStatus = END; }
  void OnSpinEnded() override { spinStatus = IDLE; }

 private:
  Routine ActualSpinStart();
  void StartReel(int reel);
  void AppendRows(Scroller::Strip& strip, const std::array<std::string, kRows>& rows);

  Grid previousReelData;
  std::deque<Entry> LDQSymbolItemDataArray;  // free entries
};

inline bool ReelsIdle() {
  return LDQReelsController::spinStatus == LDQReelsController::IDLE;
}

}  // namespace Larderlux
