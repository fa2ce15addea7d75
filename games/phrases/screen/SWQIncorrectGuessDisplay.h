#pragma once
// After a wrong answer it covers the keys: another guess for a video, or the answer and the end.

#include "economy/ads/RewardedVideo.h"
#include "engine/scene/Component.h"

class SWQIncorrectGuessDisplay : public Component {
 public:
  Ref<FadeGroup> canvasGroup;
  Ref<Button> buttonGuessAgain, buttonRevealAnswer;

  bool isShown() const { return object()->active(); }
  void Show();
  void Hide() { object()->SetActive(false); }

  void OnCreated() override;

 private:
  void AskForVideo();
  void OnVideoResponse(VideoOutcome outcome);
  void Reveal();
};
