#pragma once
// The slot stands above the restaurant, and a swipe leads from one to the other. Here are the
// swiper that each of the two scenes has, an area that only reports a swipe, and the hand that
// shows one.

#include "app/KestrelSingleton.h"
#include "app/SceneType.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/touch/Pointer.h"

namespace Larderlux {

// More than 120 units, and less than 20 degrees off that direction.
bool IsSwipe(Vec2 from, Vec2 to, Vec2 direction);

class LDQGamePlaySceneSwiper : public KestrelSingleton<LDQGamePlaySceneSwiper>,
                               public PressHandler {
 public:
  SceneType currentScene = SceneType::Special, gotoScene = SceneType::Game;
  Ref<SceneObject> movingObject;
  int sceneMoveMultiplyer = 1;  // in its heights: 1 leaves upwards, -1 downwards

  static bool& InTransition;  // until the old screen has slid out

  // `callback` runs just before the other scene takes over. During a spin nothing happens.
  //   swiper->StartRoutine(swiper->MoveAndLoadScene(then));
  Routine MoveAndLoadScene(Action callback = {});
  bool leaving() const { return leaving_; }

  void OnPointerDown(const Pointer& pointer) override { touchDownPos = pointer.position; }
  void OnPointerUp(const Pointer& pointer) override;
  void OnDestroyed() override { InTransition = false; }

 private:
  void InitKestrelSingleton() override;
  float awayY() const;

  Vec2 touchDownPos;
  Vec2 moveDir{0, 1};
  bool leaving_ = false;
};

// On a button in the midst of a screen: a swipe that begins there counts like any other.
class PassesSwipes : public Component, public PressHandler {
 public:
  void OnPointerDown(const Pointer& pointer) override;
  void OnPointerUp(const Pointer& pointer) override;
};

class LDQSwiperActionTrigger : public Component, public PressHandler {
 public:
  bool swipeUp = false;
  Action swipeAction;

  void OnPointerDown(const Pointer& pointer) override { touchDownPos = pointer.position; }
  void OnPointerUp(const Pointer& pointer) override;

 private:
  Vec2 touchDownPos;
};

// Its template is games/restaurant/hud/swipePrompt.
class SwipePrompt : public Component {
 public:
  Ref<SceneObject> swipePromptHand;
  Ref<FadeGroup> canvasGroup;
  Ref<Trail> swipePromptTrail;
  float startY = 0, endY = 0;

  void Play();

  void OnEnabled() override { Play(); }
  void OnDisabled() override { seq.Kill(); }

 private:
  Tween seq;
};

}  // namespace Larderlux
