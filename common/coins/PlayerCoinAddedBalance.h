#pragma once
// A small panel beside a counter that says how many coins have just come in ("+12"). It slides out
// with the first one and back in some time after the last. No counter has one so far.

#include "engine/scene/Component.h"

#include <vector>

class PlayerCoinAddedBalance : public Component {
 public:
  Ref<Label> text;
  Ref<SceneObject> canvasGroup;                    // fades
  Ref<SceneObject> slideOut;                       // moves; stands in the template where it shows
  std::vector<Ref<SceneObject>> opposingPartners;  // hidden while it shows
  float showDuration = 3;                          // seconds after the last coin

  void Add(int addAmount);
  void Add(int addAmount, float delay);
  void Show();
  void Hide();
  void ShowOpposingPartners(bool showThem);

  void OnEnabled() override { showingValue_ = 0; }
  void OnStart() override;
  void OnUpdate() override;

 private:
  void MoveTo(Vec2 place, float alpha);
  void Punch(float strength, float seconds);

  bool isShowing_ = false, bumped_ = false;
  int showingValue_ = 0;
  float remainingTime_ = 0;
  Vec2 slideOutPosition_, slideInPosition_;
};
