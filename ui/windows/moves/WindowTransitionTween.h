#pragma once
// Brings a window in each time it appears, from a side or out of nothing, and takes it out when it
// is closed. Meanwhile the window takes no input, and the next popup need not wait for the end.
// Popups move alike:
//
//   <WindowTransitionTween tweenDuration="0.25" easeType="OutBack" exitDuration="0.18"/>

#include "engine/scene/Component.h"
#include "engine/scene/tweens/Ease.h"

class KVQWindow;

class WindowTransitionTween : public Component {
 public:
  enum class Direction { Left = 0, Right = 1, Up = 2, Down = 3, Fade = 4, None = 99 };

  Direction enterDirection = Direction::Fade;
  bool postWindowCloseNotification = true;  // this tells the manager, as soon as the window leaves
  float tweenDuration = 0.3f;
  Ease easeType = Ease::kOutQuad;
  float exitDuration = 0;  // 0: as long as coming in

  // At the end the window is deactivated, which closes it for good.
  void TweenOffScreenAndDisable();
  // Out of sight on that side.
  Vec2 GetPosition(Direction direction) const;
  void SetInitialPosition();
  void SetInteractable();

  void OnCreated() override;
  void OnEnabled() override;

 private:
  Routine Enter();
  void TweenOffScreenComplete();

  Ref<FadeGroup> windowCanvasGroup_;
  Ref<KVQWindow> wgWindow_;
};

template <>
struct EnumNames<WindowTransitionTween::Direction> {
  using enum WindowTransitionTween::Direction;
  static constexpr EnumName<WindowTransitionTween::Direction> kAll[] = {
      {Left, "Left"}, {Right, "Right"}, {Up, "Up"}, {Down, "Down"}, {Fade, "Fade"}, {None, "None"}};
};
