// Where the rest of the game meets the limited-time bundles.

#include "app/behavior/MetaGameBehavior.h"
#include "app/support/DateTimeCheat.h"
#include "economy/store/dice/DiceHooks.h"
#include "events/bundles/LimitedTimeBundlePackDisplay.h"
#include "events/bundles/LimitedTimeBundlesManager.h"
#include "events/bundles/LimitedTimeBundlesPopup.h"
#include "net/tracking/plugins/AmplitudePluginHelper.h"
#include "ui/popups/WGToggleSaleBanner.h"
#include "ui/stage/StageEntry.h"
#include "ui/stage/StagePart.h"
#include "ui/windows/StartPopups.h"
#include "words/flow/FlowHooks.h"

namespace {
// Hidden until the player has passed the popup's unlock level and something is on sale; both are
// asked afresh at each call, so nothing is stored here.
class BundlesEntry : public EntrySource {
  EntryState State() const override {
    if (!LimitedTimeBundlesManager::PopupUnlocked() ||
        !LimitedTimeBundlesManager::HaveBundlesToShow())
      return {.hidden = true};
    // HaveBundlesToShow has just required a current frame, so this end is that frame's and not the
    // fallback of the present moment.
    return {.timeLeft = LimitedTimeBundlesManager::GetCurrentOfferEndTime() - DateTimeCheat::Now()};
  }
};
}  // namespace

DESCRIBE(BundlesEntry, EntrySource) {}
static const StagePart inRail(kAllGames, StagePart::RailRight, 10, "events/bundles/Entry");

static const StartOffer popup(kAllGames, 245, [](Arrival&) {
  LimitedTimeBundlesManager* const bundles = LimitedTimeBundlesManager::Instance();
  // The count of levels lives in the manager's status, so without a manager there is no popup.
  if (bundles && bundles->ShouldShowBundlesPopup())
    MetaGame().ShowPanelryMonolith<LimitedTimeBundlesPopup>();
});

static const Step levels(kAllGames, FlowHooks::Get().levelCompleted, 30, [](MainController&) {
  if (LimitedTimeBundlesManager* const bundles = LimitedTimeBundlesManager::Instance())
    bundles->OnLevelComplete();
});

// Joined by "or", so that a sale found by an earlier step stays set.
static const Step banner(kAllGames, WGToggleSaleBanner::Sales(), 20, [](bool& sale) {
  sale = sale || LimitedTimeBundlesManager::HaveBundlesToShow();
});

static const Step facts(kAllGames, AmplitudePluginHelper::PlayerFacts(), 0, [](Json& facts) {
  facts.Set("EA Limited Time Bundle Sale", LimitedTimeBundlesManager::HaveBundlesToShow());
});

static const Answer amongDice(kAllGames, DiceHooks::Get().showDiceBundle, [](SceneObject& place) {
  const Json definition =
      LimitedTimeBundlesManager::GetAvailableBundles()[LimitedTimeBundlesManager::DICE_BUNDLE];
  // The dice bundle is missing from the available ones outside the board event and once its cap is
  // reached; the answer is then no, and the place is left untouched.
  if (definition.IsNull()) return false;
  // A card already below the place is filled again, so asking twice does not stack two cards.
  auto* card = place.GetBelow<LimitedTimeBundlePackDisplay>(true);
  if (!card) card = LimitedTimeBundlePackDisplay::Make(&place);
  card->Setup(LimitedTimeBundlesManager::PurchaseOf(definition),
              LimitedTimeBundlesManager::ValueOf(definition), definition, 0, false, true);
  // The place takes on the card's height and keeps its own width before the card is stretched.
  place.SetSize({place.width(), card->object()->height()});
  card->object()->Stretch();
  return true;
});
