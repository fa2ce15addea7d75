#pragma once
// Screens do not place currency counters by hand: they carry one of these, which copies the right
// counter into the screen, once, and puts it in its place. Subclasses say which counter and wire up
// what is animated around it.

#include "common/Extensions.h"
#include "engine/scene/Component.h"

class TweenCoinsText;

// What is known here of the counter on such a copy. The economy has the real ones.
class StatViewBase : public Component {
 public:
  // Whether its touch area and its store button are there for the player.
  virtual void SetInteractable(bool interactable) = 0;
};

class StatViewInstantiatior : public Component {
 public:
  Ref<SceneObject> statViewParent;  // none: this object
  bool enabledByDefault = true;     // else the copy begins inactive
  bool interactableByDefault = false;
  Anchor anchorOverride = Anchor::topLeft;  // none: subclass or template decide
  // Off: this object is put in its place, and the counter with it. On: the counter itself is.
  bool useNewAnchorsAndStatViews = false;
  Event<> onCreated;  // once, when all is there

  Ref<SceneObject> statViewObject;
  Ref<TweenCoinsText> statViewTextTween;

  void Create();  // only the first call does something
  bool created() const { return hasCreated; }
  StatViewBase* StatView() const { return statView_; }
  void SetEnabledByDefault(bool enabled) { enabledByDefault = enabled; }
  // At once, without counting.
  void SetStatViewValue(int instantValue);

  void OnCreated() override { Create(); }

 protected:
  virtual void SetupAnimatedElements() = 0;
  virtual SceneObject* GetMoldkitFromTheme() = 0;
  virtual void OverrideStatViewPostion(SceneObject* rect) { (void)rect; }
  virtual bool ShouldCreate() { return true; }

  bool hasCreated = false;

 private:
  void PlaceOwnObject();

  Ref<StatViewBase> statView_;
};

// Nothing uses this yet. The same for the counter of lives, which needs no wiring.
class LivesStatViewInstantiator : public Component {
 public:
  SceneObject* livesStatViewMoldkit = nullptr;
  Ref<SceneObject> parentContainer;  // none: this object

  void OnStart() override;
};
