#pragma once
// The one way to show a video for a reward:
//
//   RewardedVideo::Show({.tag = HeyZapAdTag::rewarded_ads_out_of_lives,
//                        .pay = [] { Lives::Add(1); },
//                        .told = {this, &LivesPopup::OnVideo}});
//
// The rules are asked, the game is silenced, the video is counted, and the player is told when
// there is none, all by itself.

#include "economy/ads/HeyZapAdTag.h"
#include "engine/scene/Callback.h"

class WGMessagePopup;

enum class VideoOutcome {
  Watched,  // and paid
  ClosedEarly,
  Unavailable,  // none in stock, or it could not be played
  NotAllowed,   // not for this player, or not yet
  CapReached,   // no more today
  Busy,         // another ad is on the screen: the second tap of a double one
};

struct VideoRequest {
  enum Rules {
    kDailyCap,
    kCapExempt,  // plays beyond the cap, but counts towards it
    kNoRules,    // mini-games have their own
  };

  HeyZapAdTag tag = HeyZapAdTag::unknown;
  // Settles the reward: once, only for a video watched to its end, and also when whoever asked is
  // gone by then. So it holds values and touches no screen. The player is saved after it.
  Action pay;
  // For the screen, with an owner: once, after `pay`, and never inside the call.
  Callback<void(VideoOutcome)> told;
  Rules rules = kDailyCap;
  // `told` explains in words of its own why there is none. Else a flyout does, after it.
  bool hasOwnWords = false;
};

class RewardedVideo {
 public:
  // Whether it has started; `told` hears either way.
  static bool Show(VideoRequest request);
  // Whether a button for one makes sense: allowed, and below today's cap.
  static bool Offered();
  // Tells the player in a flyout that there is none, if that is the outcome: for who has own words
  // only for some.
  static void ExplainRefusal(VideoOutcome outcome);
  // The same words, in a message that is there already.
  static void SetupUnavailable(WGMessagePopup& message, Action then = {});
};
