// The level's button for free gems leads to a video.

#include "economy/ads/popups/WGFreeHintPopup.h"
#include "games/phrases/level/Phrases.h"
#include "net/tracking/Events.h"
#include "ui/windows/Doors.h"

static const Door freeGems(kPhrases, "FreeGems", [](const Visit& visit) {
  if (auto* const popup = visit.Show<WGFreeHintPopup>())
    popup->InitWithTag(HeyZapAdTag::ad_seen_rewarded_video_gems, Events::AD_SEEN_REW_VID_BUTTON,
                       CurrencyRewardType::Gems);
});
