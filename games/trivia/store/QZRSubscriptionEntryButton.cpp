/*
 * Puts the ticket entry into the lobby's rail and records where a purchase began. The entry asks
 * the subscription manager whether a ticket has something to collect, and a click opens the
 * subscription offer if there is a connection.
 */
#include "games/trivia/store/QZRSubscriptionEntryButton.h"

#include "economy/subscriptions/screens/WGSubscriptionPopup.h"
#include "games/trivia/Quizline.h"
#include "net/PanelryNetworkedButton.h"
#include "ui/popups/WGMessagePopup.h"
#include "ui/stage/StagePart.h"

DESCRIBE(QZRSubscriptionEntryButton, EntrySource) {
  REQUIRED(targetButton);
}
DESCRIBE(QZRPurchasePointTracker, Component) {}
// Nothing here reads this object; it exists for what its constructor sets up.
static const StagePart inRail(kTrivia, StagePart::RailRight, 20, "games/trivia/store/TicketEntry");

void QZRSubscriptionEntryButton::OnCreated() {
  targetButton->OnConnectionClick.Set(this, &QZRSubscriptionEntryButton::onClickButton);
}

// Without a subscription manager the entry hides. Otherwise one collectable ticket, golden or
// silver, is enough for the badge.
EntryState QZRSubscriptionEntryButton::State() const {
  const auto* const tickets = WGSubscriptionManager::Instance();
  if (!tickets) return {.hidden = true};
  const bool due = tickets->canCollectSubscription(SubScriptionType::GOLDEN_TICKET) ||
                   tickets->canCollectSubscription(SubScriptionType::SILVER_TICKET);
  return {.badge = due ? "!" : ""};
}

void QZRSubscriptionEntryButton::onClickButton(bool connected) {
  if (connected)
    WGSubscriptionPopup::Offer(TrackerPurchasePoints::GT_button_lobby);
  else
    WGMessagePopup::TellOffline();
}

void QZRPurchasePointTracker::OnEnabled() {
  Get<Button>()->clicked.AddOnce(this, &QZRPurchasePointTracker::OnClick);
}

// Only a click in the lobby sets the purchase point; in other scenes the current value stays.
void QZRPurchasePointTracker::OnClick() {
  if (MetaGame().getActiveSceneType() == SceneType::Lobby)
    PurchasePoint::current = TrackerPurchasePoints::Lobby_Store;
}
