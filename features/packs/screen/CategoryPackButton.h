#pragma once
// One pack in the list: for sale, being played, or finished.

#include "app/timing/FrameSkipper.h"
#include "engine/ui/controls/RecyclingList.h"

struct CategoryPackInfo;

class CategoryPackButton : public FrameSkipper, public ListRow {
 public:
  Ref<FadeGroup> canvasGroup;
  Ref<Label> titleLabel, progressLabel, costLabel, timerLabel;
  Ref<Graphic> titleBand, panel;  // in the colour of the pack; the band only once it is owned
  Ref<Image> picture;
  Ref<Slider> progressSlider;
  Ref<SceneObject> badgeNew, BadgeCompleted, timer;
  Ref<SceneObject> groupStateLocked, groupStateUnlocked, groupStateCompleted;

  int PackId() const;  // -1: it shows none
  void Initialize(const CategoryPackInfo* data);
  void RefreshUI();
  void OnClicked();
  void OnPackPurchaseComplete(bool isSuccess, int packPurchased);

  void ScrollCellIndex(int index) override;
  void OnStart() override;

 protected:
  void UpdateLogic() override;

 private:
  const CategoryPackInfo* packData = nullptr;
};
