#include "games/trivia/store/QZRSubscriptionEntryButton.h"

#include "economy/subscriptions/screens/WGSubscriptionPopup.h"
#include "games/trivia/Quizline.h"
#include "net/PanelryNetworkedButton.h"
#include "ui/popups/WGMessagePopup.h"
#include "ui/stage/StagePart.h"

using This = QZRSubscriptionEntryButton;
using Tracker = QZRPurchasePointTracker;
static const auto described = Describe<This, EntrySource>("QZRSubscriptionEntryButton")
                                  .Required("targetButton", &This::targetButton);
static const auto tracker = Describe<Tracker, Component>("QZRPurchasePointTracker");
static const StagePart inRail(kTrivia, StagePart::RailRight, 20, "games/trivia/store/TicketEntry");

void This::OnCreated() {
  targetButton->OnConnectionClick.Set(this, &This::onClickButton);
}

EntryState This::State() const {
  const auto* const tickets = WGSubscriptionManager::Instance();
  if (!tickets) return {.hidden = true};
  const bool due = tickets->canCollectSubscription(SubScriptionType::GOLDEN_TICKET) ||
                   tickets->canCollectSubscription(SubScriptionType::SILVER_TICKET);
  return {.badge = due ? "!" : ""};
}

void This::onClickButton(bool connected) {
  if (connected)
    WGSubscriptionPopup::Offer(TrackerPurchasePoints::GT_button_lobby);
  else if (auto* const message = MetaGame().ShowPanelryFlyOut<WGMessagePopup>())
    message->SetupInternetRequired();
}

void Tracker::OnEnabled() {
  Get<Button>()->clicked.AddOnce(this, &Tracker::OnClick);
}

void Tracker::OnClick() {
  if (MetaGame().getActiveSceneType() == SceneType::Lobby)
    PurchasePoint::current = TrackerPurchasePoints::Lobby_Store;
}
