#pragma once
// One reel of a slot machine: a few views in a ring that show an endless strip of symbols. Reel
// controllers call Init once, then SetData and StartSpin for each spin.

#include "engine/scene/Component.h"

#include <memory>
#include <vector>

// What one place of the strip shows. Games derive their symbols from these two.
struct ScrollerIteamData {
  virtual ~ScrollerIteamData() = default;
};

class ScrollerIteam : public Component {
 public:
  virtual void SetUp(const ScrollerIteamData& data) = 0;
};

class Scroller : public Component {
 public:
  using Strip = std::vector<std::shared_ptr<const ScrollerIteamData>>;

  // At least two, from left to right or from the bottom up: a column has to be reversed.
  std::vector<Ref<ScrollerIteam>> ScrollingItems;
  bool scrollHorizontal = true;
  bool invertScroll = false;  // towards the left or downwards
  // Reels may go back a little before they start, and beyond their end before they stop. All ways
  // count in items, all times in seconds.
  bool isWindStart = false, isWindEnd = false;
  float windStart = 0, windStartTime = 0.5f;
  float windEnd = 0, windEndTime = 0.5f;

  // Measures how far the items stand apart.
  void Init(Callback<void(ScrollerIteam*)> onScrolledIteamChange = {});
  void Init(Callback<void(ScrollerIteam*)> onScrolledIteamChange, bool scrollDir,
            bool invert = false);
  void SetWind(float start, float end);  // Nothing calls this yet.
  // A new strip, shown from its beginning. Ways of 0 keep what was set before.
  void SetData(Strip data, bool invert, float windStartDis = 0, float windEndDis = 0);
  void InitScrollerIteam(const Strip& data);  // only shows these, one in each view
  // `callback` comes when the reel has moved on by that many items and stands still.
  void StartSpin(int scrollCount, float duration, Action callback);

  bool isScrolling() const { return isScrolling_; }
  float itemSpace() const { return itemSpace_; }  // Nothing calls this yet.
  int iteamCount() const { return static_cast<int>(ScrollingItems.size()); }
  const std::vector<Ref<ScrollerIteam>>& ScrollingItemsList() const { return ring_; }

  void OnStart() override { TakeFromLayout(); }

 private:
  void TakeFromLayout();
  void UpdatePosition(float totalDistance);
  void WrapOne();
  void ShowNext(ScrollerIteam* item);
  void Move(ScrollerIteam* item, float way) const;
  void Stand();

  std::vector<Ref<ScrollerIteam>> ring_;  // as they stand now
  Strip iteamsmData_;
  size_t iteamDataIndex_ = 0;  // shown next
  float itemSpace_ = 0;
  float movedDistance_ = 0;   // in this spin
  float movedItemSpace_ = 0;  // since an item last went around
  bool isScrolling_ = false;
  Callback<void(ScrollerIteam*)> onScrolledIteam_;
};
