#pragma once
// A Zen game is over: the score and the best one, a look at the board, and a new game.

#include "engine/scene/Component.h"
#include "engine/ui/touch/Pointer.h"

namespace Tessarock {

// Tells when a finger comes down on its object, and when it is lifted.
class HoldTrigger : public Component, public PressHandler {
 public:
  Event<> down, up;

  void OnPointerDown(const Pointer&) override { down(); }
  void OnPointerUp(const Pointer&) override { up(); }
};

class TKQGameOverZenScreen : public Component {
 public:
  Ref<Button> buttonRestartLevel;
  Ref<HoldTrigger> buttonReview;
  Ref<Label> textScoreCurrent, textScoreBest;
  Ref<Graphic> background;
  Ref<FadeGroup> contentGroupRoot, contentGroupPrelude, contentGroupResults;

  void OnStart() override;

 private:
  void ShowResults();
  void OnReviewPointerDown() { FadeContent(0); }
  void OnReviewPointerUp() { FadeContent(1); }
  void FadeContent(float alpha);
  void OnClickRestartLevel();
};

}  // namespace Tessarock
