#pragma once
// The way through all restaurants, the first at the bottom. The menu opens it to be looked at; the
// restaurant screen opens it to unlock the next restaurant, and then it closes by itself.

#include "app/KestrelSingleton.h"
#include "common/lists/RecyclableScrollRect.h"
#include "engine/ui/Sprites.h"

namespace Larderlux {

struct LDQLevelDef;

// One restaurant and the land around it. Its dots, which are lanterns, light the way from the one
// before, which stands lower down on the other side.
class LDQMapListItem : public Component, public ICell {
 public:
  Ref<SceneObject> contentTransform;
  Ref<Button> button;
  Ref<Label> restaurantTitleText;
  Ref<Image> restaurantImage, lockImage;
  Ref<SceneObject> dotsTransform, glow, land;
  Ref<Particles> burstParticles;
  std::vector<Ref<Image>> dots;
  const LDQLevelDef* LevelData = nullptr;
  Action OnItemClicked;

  int GetId() const override;  // from 0
  void SetForestInfo(const LDQLevelDef& levelData);
  void SetCompleted() { Show(true, false); }
  void SetCurrent() { Show(true, true); }
  void SetLocked() { Show(false, false); }
  Sequence DoCompleteSequence();
  Sequence DoUnlockSequence();

  void OnStart() override;

 private:
  void Show(bool reached, bool current);
};

class LDQMapListPopup : public KestrelSingleton<LDQMapListPopup>,
                        public IRecyclableScrollRectDataSource {
 public:
  Ref<SceneObject> mainContentGroup, backgroundGroup;
  Ref<Button> closeButton;
  Ref<SceneObject> restaurantItemParent;
  Ref<RecyclableScrollRect> scrollView;
  std::vector<SpriteRef> restaurantIcons;

  int GetItemCount() override;
  void SetCell(ICell& cell, int index) override;
  int GetStartPos() override;
  SpriteRef GetLevelTexture(int level) const;

  void SetUnlockNewRestaurant() { unlockingNewRestaurant = true; }
  void SetOnTweenInCompleteCallback(Action callback);
  void SetOnTweenOutBeginCallback(Action callback);  // Nothing calls this yet.
  void OnCloseButtonClicked();

  void OnStart() override;
  void OnDisabled() override;

 private:
  void OnTweenInComplete();
  void PlayUnlockSequence();
  LDQMapListItem* CellOf(int id) const;  // none when it is out of sight
  bool OnKey(const KeyPress& press);

  bool unlockingNewRestaurant = false;
  int currentRestaurantID = 0;  // from 0, as it was when the popup started
  Event<> TweenInCompleteCallback, TweenOutBeginCallback;
  bool leaving_ = false;
};

}  // namespace Larderlux
