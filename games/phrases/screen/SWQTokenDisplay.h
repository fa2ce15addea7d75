#pragma once
// The tokens that are left and what letters cost; a banner slides over it when they have run out.

#include "engine/scene/Component.h"
#include "engine/scene/tweens/Tween.h"

class SWQGameplayState;

class SWQTokenDisplay : public Component {
 public:
  static constexpr float textTweenDuration = 0.3f;

  Ref<Label> tokenTitleText, tokenText, vowelText, consonantText;
  Ref<FadeGroup> ootDisplayBanner;
  Ref<Label> ootBannerTextBody;

  static std::string GetLetterCostDisplay(int cost);
  void Setup(int initial);
  void UpdateState(const SWQGameplayState& state);
  void ShowOutOfTokens();
  void ShowCosts();

 private:
  int tokenAmount = 0;  // that it shows, or is counting to
  Tween counting_;
};
