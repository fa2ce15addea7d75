#pragma once
// What the two windows after a picture-pair level share: the treasure chest with its bar of stars,
// and the button for a video.

#include "economy/ads/RewardedVideo.h"
#include "engine/scene/Component.h"

class PanelryNetworkedButton;

namespace KVQ::Pairsnap {

class ChestStarBar : public Component {
 public:
  static constexpr float ANIM_PROGRESS_DURATION = 0.8f;

  Ref<Label> chestRewardsText, starProgressText;
  Ref<Image> progressBar;

  // Each to what the chest holds now.
  void InitStarProgess();
  void ShowRewards();
  void CountStars();

 private:
  void Show(int stars);

  int startProgress = 0;
};

// Stands beside a PanelryNetworkedButton. It waits while no video is loaded, and explains why
// there is none.
class StarsVideoButton : public Component {
 public:
  Action pay;                       // see VideoRequest
  Callback<void(bool)> onResponse;  // whether it was watched; only for this button's videos

  void SetInteractable(bool interactable);

  void OnStart() override;

 private:
  void OnClick(bool connected);
  void OnVideoLoaded(bool loaded);
  void OnVideoResponse(VideoOutcome outcome);
  PanelryNetworkedButton& button() const;

  bool allowed_ = true;  // by its window
};

}  // namespace KVQ::Pairsnap
