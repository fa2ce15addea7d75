/*
 * Takes a request through the rules of AdsManager to the plugin and brings the outcome back. A
 * refusal is told one frame later; a video that starts ends in Conclude, which pays, saves,
 * notifies and then tells. Both ways meet in Tell.
 */
#include "economy/ads/RewardedVideo.h"

#include "app/App.h"
#include "app/NotificationCenter.h"
#include "app/player/Deeds.h"
#include "app/player/Player.h"
#include "common/Localization.h"
#include "economy/ads/AdsManager.h"
#include "economy/ads/AdsUIController.h"
#include "economy/ads/ApplovinMaxPlugin.h"
#include "ui/popups/WGMessagePopup.h"

using enum VideoOutcome;
using VideoEnd = ApplovinMaxPlugin::VideoEnd;

static void Tell(const VideoRequest& request, VideoOutcome outcome) {
  request.told(outcome);
  if (!request.hasOwnWords) RewardedVideo::ExplainRefusal(outcome);
}

static void Conclude(const VideoRequest& request, VideoEnd end) {
  const bool watched = end == VideoEnd::Rewarded;
  if (watched) {
    // Paid and saved before anybody is told, so that screens which react find the reward already
    // settled.
    Guard::Call(request.pay);
    Deeds::Count();
    App::Player()->SaveState();
  }
  AdsUIController* const controller = AdsUIController::Instance();
  if (watched && controller) controller->ToggleIncentivizedButton();
  // Posted after failures too, and without a controller, in which case the sender is null.
  NotificationCenter::DefaultCenter()->PostNotification(
      controller, AdsUIController::OnVideoResponse, Json().Set("success", watched));
  Tell(request, watched ? Watched : end == VideoEnd::ClosedEarly ? ClosedEarly : Unavailable);
}

// Takes the request by value, since the routine outlives the call to Show.
static Routine TellNextFrame(VideoRequest request, VideoOutcome outcome) {
  co_await NextFrame();
  Tell(request, outcome);
}

bool RewardedVideo::Show(VideoRequest request) {
  AdsManager* const ads = AdsManager::Instance();
  if (!ads) return false;  // the app is quitting
  const auto refuse = [&](VideoOutcome why) {
    // Runs on AdsManager and not on the asker, whose screen may close before the next frame.
    ads->StartRoutine(TellNextFrame(request, why));
    return false;
  };
  ApplovinMaxPlugin* const plugin = ApplovinMaxPlugin::Instance();
  // Asked first, so that a second tap gets the silent Busy and not a flyout about the cap.
  if (plugin && plugin->showingAd()) return refuse(Busy);
  // kNoRules skips this check and the next, kCapExempt only the next.
  if (request.rules != VideoRequest::kNoRules && !ads->VideoEnabledAndUnlocked())
    return refuse(NotAllowed);
  if (request.rules == VideoRequest::kDailyCap && ads->rewardVideoCapReached())
    return refuse(CapReached);
  if (plugin && plugin->ShowVideo(request.tag, [request](VideoEnd end) { Conclude(request, end); }))
    return true;
  return refuse(Unavailable);
}

bool RewardedVideo::Offered() {
  const AdsManager* const ads = AdsManager::Instance();
  return ads && ads->VideoEnabledAndUnlocked() && !ads->rewardVideoCapReached();
}

void RewardedVideo::ExplainRefusal(VideoOutcome outcome) {
  if (outcome == Watched || outcome == ClosedEarly || outcome == Busy) return;
  if (auto* const message = MetaGame().ShowPanelryFlyOut<WGMessagePopup>())
    SetupUnavailable(*message);
}

void RewardedVideo::SetupUnavailable(WGMessagePopup& message, Action then) {
  message.SetupMessage(
      Localization::Localize("unavailable_upper", "UNAVAILABLE"),
      Localization::Localize("no_videos_explanation", "Sorry, no videos available at this time."),
      {true, false}, {Localization::Localize("try_again_later_upper", "TRY AGAIN LATER"), "NULL"},
      false, {[then] { return then(), true; }});
}
