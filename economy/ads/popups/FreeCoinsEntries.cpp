// The ways to the popup of free coins: its button, once by itself, and from a store that the player
// has left without buying.

#include "app/behavior/BehaviorHooks.h"
#include "app/behavior/MetaGameBehavior.h"
#include "economy/ads/AdsUIController.h"
#include "economy/ads/popups/WGRewardedVideoPopup.h"
#include "net/tracking/Events.h"
#include "net/tracking/TrackerPurchasePoints.h"
#include "ui/windows/Doors.h"
#include "ui/windows/StartPopups.h"

// Gives back null when no popup is shown, so a caller has to test the result before it sets up
// more. The tag and the event have to be in place before the popup's OnStart, whose SetUp reads
// them.
static WGFreeHintPopup* OpenByButton(const Visit& visit) {
  auto* const popup = visit.Show<WGFreeHintPopup>();
  if (popup)
    popup->InitWithTag(HeyZapAdTag::rewarded_popup_button, Events::AD_SEEN_REW_VID_BUTTON,
                       CurrencyRewardType::Coins);
  return popup;
}

static const Door coins(kAllGames, "FreeHint", [](const Visit& visit) { OpenByButton(visit); });
// The popup opens exactly as by the coin button. The cast then fails on null or on another kind of
// popup, which so keeps its coin set-up.
static const Door freeCoinsGems(kAllGames, "FreeHintForGems", [](const Visit& visit) {
  if (auto* const popup = dynamic_cast<WGRewardedVideoPopup*>(OpenByButton(visit)))
    popup->InitAsLowGems(false);
});

static const StartOffer freeCoinsOnce(kAllGames, 230, [](Arrival&) {
  const auto* const ads = AdsUIController::Instance();
  if (!ads || !ads->CanShowFreeHintPopup()) return;
  // Cleared before the popup opens, or TakeDailyOffer could turn this offer, whose tag is the
  // automatic one, into that of the daily bonus, with another tag, event and amount.
  WGFreeHintPopup::dailyCollected = false;
  if (auto* const popup = MetaGame().ShowPanelryMonolith<WGFreeHintPopup>())
    popup->InitWithTag(HeyZapAdTag::rewarded_popup_auto, Events::AD_SEEN_REW_VID_FTUX,
                       CurrencyRewardType::Coins);
});

static const Step afterStore(kAllGames, BehaviorHooks::Get().storeLeftWithoutPurchase, 0, [] {
  if (const auto* const ads = AdsUIController::Instance())
    ads->TryShowPromptVideo(PurchasePoint::current, false);
});
