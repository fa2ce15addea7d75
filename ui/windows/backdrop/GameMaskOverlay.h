#pragma once
// Points at parts of the live screen: tutorials lift them above a dimmed background, where they can
// be seen and used as ever. An invisible stand-in keeps the place of each, and closing the overlay
// puts every one back to its stand-in.
//
//   GameMaskOverlay::Instance()->SetBlockRaycasts(true);
//   GameMaskOverlay::Instance()->ShowOverlay({hintButton, bubble});

#include "engine/scene/SceneObject.h"
#include "engine/scene/tweens/Tween.h"
#include "ui/overlay/TopmostSingleton.h"

#include <optional>
#include <vector>

class GameMaskOverlay : public TopmostSingleton<GameMaskOverlay> {
 public:
  Ref<Canvas> overlayCanvas;
  Ref<FadeGroup> overlayCanvasGroup;
  Ref<SceneObject> overlayObjectContainer;  // of what is lifted
  Ref<FadeGroup> backgroundCanvasGroup;
  Ref<Graphic> backgroundImage;
  Action OnOverlayOpened, OnOverlayClosed;
  // The screen has a new shape: the time to place anew what points at something.
  Action OnLiftedAgain;

  // Without a colour the one before stays.
  void SetOptions(std::optional<Color> backgroundColor, float fadeInDuration,
                  float fadeOutDuration);
  // Adds to what is lifted already. None among them is skipped.
  void ShowOverlay(const std::vector<SceneObject*>& contentToOverlay);
  // One that is not open closes that of a scene below, whose tutorial has led up here.
  void CloseOverlay(Action onClosed = {}) { CloseOverlay(false, std::move(onClosed)); }
  void CloseOverlay(bool forceImmediate, Action onClosed = {});

  // What keeps the place of a lifted object, or none.
  SceneObject* GetStandInTransformForObject(const SceneObject* object) const;
  // Nothing calls this yet. The same place on the screen.
  static Vec2 TransformPositionToOverlaySpace(const SceneObject* object) {
    return object->worldPosition();
  }

  // Whether touches stop here instead of reaching the screen below.
  bool BlockRaycasts() const { return blockRaycast_; }
  void SetBlockRaycasts(bool block);
  // Whether what is lifted answers touches.
  bool Interactable() const;
  void SetInteractable(bool interactable);
  float Alpha() const;
  void SetAlpha(float alpha);

  void OnCreated() override;
  void OnResized() override;
  void OnEnabled() override;
  void OnDisabled() override;

 private:
  struct OverlaidObject {
    Ref<SceneObject> object, parent, standIn;
    size_t siblingIndex;
    Vec2 scale;
    float rotation;
    Ref<FadeGroup> leaving;  // it fades, as its home is closed

    void Restore() const;
  };

  const OverlaidObject* Find(const SceneObject* object) const;
  void Lift(SceneObject* object);
  void FlushOverlaidObjects();

  Color backgroundColor_{0, 0, 0, 0.65f};
  float bgFadeInDuration_ = 0.15f, bgFadeOutDuration_ = 0.15f;
  std::vector<OverlaidObject> overlaid_;
  Tween opening_, closing_;
  bool blockRaycast_ = true;
};
