#pragma once
// Rewarded videos in a mini-game. They know no daily cap; each that has begun ends in the notice
// "OnVideoResponse", with {"success": whether it was watched}.

#include "app/KestrelSingleton.h"
#include "economy/ads/HeyZapAdTag.h"

namespace KVQ::Minigames {

class MinigamesAdsController : public KestrelSingleton<MinigamesAdsController> {
 public:
  bool ShowIncentivizedVideo(HeyZapAdTag heyZapAdTag);  // whether one is on the screen

  void OnStart() override;  // without a banner

 private:
  static void OnVideoAdWatched();  // before the notice

  bool showing_ = false;
};

}  // namespace KVQ::Minigames
