#include "minigames/frame/services/MinigamesAdsController.h"

#include "economy/ads/ApplovinMaxPlugin.h"
#include "economy/ads/RewardedVideo.h"
#include "minigames/frame/MinigameManager.h"

namespace KVQ::Minigames {

DESCRIBE(MinigamesAdsController, Component) {}

// That of a level would go on over the game.
void MinigamesAdsController::OnStart() {
  ApplovinMaxPlugin* const ads = ApplovinMaxPlugin::Instance();
  if (!ads) return;
  ads->HideBanner();
  ads->ApplyBannerToNewScene();
}

bool MinigamesAdsController::ShowIncentivizedVideo(HeyZapAdTag heyZapAdTag) {
  if (showing_) return true;
  showing_ = RewardedVideo::Show({.tag = heyZapAdTag,
                                  .pay = OnVideoAdWatched,
                                  .told = {this, [this](VideoOutcome) { showing_ = false; }},
                                  .rules = VideoRequest::kNoRules,
                                  .hasOwnWords = true});
  return showing_;
}

// A link may have led out of the game while it ran: it counts all the same.
void MinigamesAdsController::OnVideoAdWatched() {
  MinigameManager::SetVideosWatched(MinigameManager::VideosWatched() + 1);
  if (auto* const session = MinigameManager::Instance()) session->AdWatched();
}

}  // namespace KVQ::Minigames
