#include "minigames/frame/services/MinigamesAdsController.h"

#include "economy/ads/RewardedVideo.h"
#include "minigames/frame/MinigameManager.h"

namespace KVQ::Minigames {

using This = MinigamesAdsController;
static const auto described = Describe<This, Component>("MinigamesAdsController");

bool This::ShowIncentivizedVideo(HeyZapAdTag heyZapAdTag) {
  if (showing_) return true;
  showing_ = RewardedVideo::Show({.tag = heyZapAdTag,
                                  .pay = OnVideoAdWatched,
                                  .told = {this, [this](VideoOutcome) { showing_ = false; }},
                                  .rules = VideoRequest::kNoRules});
  return showing_;
}

void This::OnVideoAdWatched() {
  if (auto* const session = MinigameManager::Instance()) session->AdWatched();
}

}  // namespace KVQ::Minigames
