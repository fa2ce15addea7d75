/*
 * Chooses the title and the text that tell the player how his purchase ended. Both methods test
 * the outcome case by case and end in the words for a failure, which also meet kBought and
 * kCancelled, so needsMessage() is to be asked first. A new outcome needs a branch in both, or it
 * reads as a failure.
 */
#include "economy/purchases/PurchaseResult.h"

#include "common/Localization.h"
#include "ui/popups/OfflineWords.h"

std::string PurchaseResult::title() const {
  if (outcome == kOffline) return OfflineWords::Title();
  if (outcome == kPending) return Localization::Localize("purchase_pending_upper", "ALMOST YOURS");
  // One title serves both; only the message tells an unsaved last purchase from one that belongs
  // to another player.
  if (outcome == kNotYet || outcome == kAnothers)
    return Localization::Localize("purchase_not_yet_upper", "NOT JUST YET");
  if (outcome == kOver) return Localization::Localize("purchase_over_upper", "OFFER ENDED");
  return Localization::Localize("purchase_failed_upper", "PURCHASE FAILED");
}

std::string PurchaseResult::message() const {
  if (outcome == kOffline) return OfflineWords::Message();
  if (outcome == kPending)
    return Localization::Localize("purchase_pending_explanation",
                                  "Your purchase is not confirmed yet.\n\nIt will arrive by itself "
                                  "as soon as it is!");
  if (outcome == kNotYet)
    return Localization::Localize("purchase_not_yet_explanation",
                                  "We are still saving your last purchase.\n\nPlease try again in "
                                  "a moment!");
  if (outcome == kAnothers)
    return Localization::Localize("purchase_anothers_explanation",
                                  "On this device it already belongs to another player.\n\n"
                                  "Please choose something else!");
  if (outcome == kOver)
    return Localization::Localize("purchase_over_explanation",
                                  "This offer has just ended.\n\nYou have not been charged.");
  return Localization::Localize("purchase_failed_explanation",
                                "Something went wrong with your purchase.\n\nPlease try again!");
}
