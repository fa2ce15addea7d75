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

using Bundles = LimitedTimeBundlesManager;

namespace {
class BundlesEntry : public EntrySource {
  EntryState State() const override {
    if (!Bundles::PopupUnlocked() || !Bundles::HaveBundlesToShow()) return {.hidden = true};
    return {.timeLeft = Bundles::GetCurrentOfferEndTime() - DateTimeCheat::Now()};
  }
};
}  // namespace

static const auto described = Describe<BundlesEntry, EntrySource>("BundlesEntry");
static const StagePart inRail(kAllGames, StagePart::RailRight, 10, "events/bundles/Entry");

static const StartPopup popup(kAllGames, StartPopups::LimitedTimeBundles, [](Arrival& arrival) {
  Bundles* const bundles = Bundles::Instance();
  if (!arrival.offerShown && bundles && bundles->ShouldShowBundlesPopup())
    MetaGame().ShowPanelryMonolith<LimitedTimeBundlesPopup>(false);
});

static const Step levels(kAllGames, FlowHooks::Get().levelCompleted, FlowHooks::kEvents,
                         [](MainController&) {
                           if (Bundles* const bundles = Bundles::Instance())
                             bundles->OnLevelComplete();
                         });

static const Step banner(kAllGames, WGToggleSaleBanner::Sales(), 20,
                         [](bool& sale) { sale = sale || Bundles::HaveBundlesToShow(); });

static const Step facts(kAllGames, AmplitudePluginHelper::PlayerFacts(), 0, [](Json& facts) {
  facts.Set("EA Limited Time Bundle Sale", Bundles::HaveBundlesToShow());
});

static const Answer amongDice(kAllGames, DiceHooks::Get().showDiceBundle, [](SceneObject& place) {
  const Json definition = Bundles::GetAvailableBundles()[Bundles::DICE_BUNDLE];
  if (definition.IsNull()) return false;
  auto* card = place.GetBelow<LimitedTimeBundlePackDisplay>(true);
  if (!card) card = LimitedTimeBundlePackDisplay::Make(&place);
  card->Setup(Bundles::PurchaseOf(definition), Bundles::ValueOf(definition), definition, 0, false,
              true);
  place.SetSize({place.width(), card->object()->height()});
  card->object()->Stretch();
  return true;
});
