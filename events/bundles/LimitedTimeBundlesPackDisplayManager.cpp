/*
 * Builds the cards of the bundles in a container, keeps them in step with what is available, and
 * finishes up after a purchase. The same component serves the store and the popup; myPopup is null
 * in the store, and that decides who watches the offer's end and where the end of the reward
 * animations is heard. CreatePackItems has to come first, as it sets the container and the cards
 * that a refresh works on.
 */
#include "events/bundles/LimitedTimeBundlesPackDisplayManager.h"

#include "app/behavior/MetaGameBehavior.h"
#include "app/support/DateTimeCheat.h"
#include "economy/purchases/Checkout.h"
#include "economy/store/GameStoreUI.h"
#include "economy/store/PackFlow.h"
#include "events/bundles/LimitedTimeBundlePackDisplay.h"
#include "events/bundles/LimitedTimeBundlesManager.h"
#include "events/bundles/LimitedTimeBundlesPopup.h"

DESCRIBE(LimitedTimeBundlesPackDisplayManager, Component) {}

void LimitedTimeBundlesPackDisplayManager::CreatePackItems(SceneObject* container,
                                                           LimitedTimeBundlesPopup* popup) {
  itemContainer = container;
  myPopup = popup;
  if (auto* const flow = container->Get<PackFlow>()) flow->SetVerticalSpacing(20);
  // One card for each bundle there is, not just those on sale, so a refresh only has to show or
  // hide them. Card i belongs to the i-th id of BundlePackagesKeys, which follows the same order.
  packDisplays.resize(LimitedTimeBundlesManager::GetAllBundles().size());
  for (auto& card : packDisplays) {
    card = LimitedTimeBundlePackDisplay::Make(container);
    // Having a listener also makes the card's checkout silent, so the popup has to report
    // failures.
    if (popup) card->finished.Add(popup, &LimitedTimeBundlesPopup::OnPurchaseFinished);
  }
  RefreshPackItems();
  LimitedTimeBundlesManager::Instance()->CurrentPackDisplay = this;
  if (popup) return;  // which closes by itself
  const DateTime end = LimitedTimeBundlesManager::GetCurrentOfferEndTime();
  // The end is taken once, at building. After it each tick refreshes the cards, and the refresh
  // asks anew whether anything is on sale, so a prolonged offer stays up.
  Every(1, "end", {this, [this, end] { LeaveAtEnd(end); }});
}

void LimitedTimeBundlesPackDisplayManager::LeaveAtEnd(DateTime end) {
  const bool isOver =
      DateTimeCheat::Now() >= end || !LimitedTimeBundlesManager::HaveBundlesToShow();
  // Cards are left alone while a checkout runs; a later tick catches up. Once the container is
  // hidden the ticks do nothing more.
  if (itemContainer->active() && isOver && !Checkout::busy()) RefreshPackItems();
}

// The last card is the best one; of more than two, the second is hot.
void LimitedTimeBundlesPackDisplayManager::RefreshPackItems() {
  itemContainer->SetActive(LimitedTimeBundlesManager::HaveBundlesToShow() && !packDisplays.empty());
  if (!itemContainer->active()) return;
  const Json available = LimitedTimeBundlesManager::GetAvailableBundles();
  const std::vector<std::string> ids = LimitedTimeBundlesManager::BundlePackagesKeys();
  // Counts the cards shown, not the index: with two bundles of which the first is sold out, the
  // second is card 1 of 1 and so the best.
  size_t filled = 0;
  for (size_t i = 0; i < packDisplays.size(); ++i) {
    const Json& definition = available[ids[i]];
    packDisplays[i]->object()->SetActive(!definition.IsNull());
    if (definition.IsNull()) continue;
    ++filled;
    packDisplays[i]->Setup(LimitedTimeBundlesManager::PurchaseOf(definition),
                           LimitedTimeBundlesManager::ValueOf(definition), definition,
                           LimitedTimeBundlesManager::GetCurrentCountOfBundlePurchase(ids[i]),
                           filled == 2 && available.size() > 2, filled == available.size());
  }
}

void LimitedTimeBundlesPackDisplayManager::PrepareBundlePurchaseSuccess(
    std::vector<std::string> letters) {
  alphabetLetters = std::move(letters);
  // Only games with the alphabet also close the store once the rewards have flown; the others just
  // clean up.
  const Action then(this, MetaGame().supportsAlphabet()
                              ? &LimitedTimeBundlesPackDisplayManager::OnStorePurchaseFinished
                              : &LimitedTimeBundlesPackDisplayManager::PostAnimationLogic);
  if (myPopup)
    myPopup->OnAnimationsComplete = then;
  else
    GameStoreUI::OnRewardAnimationsComplete.Add(then);
}

void LimitedTimeBundlesPackDisplayManager::OnStorePurchaseFinished() {
  PostAnimationLogic();
  if (GameStoreUI* const store = GameStoreUI::Instance()) store->Close();
}

void LimitedTimeBundlesPackDisplayManager::PostAnimationLogic() {
  // Without the removal, the next purchase of anything in the store would run this handler again.
  if (!myPopup) return GameStoreUI::OnRewardAnimationsComplete.Remove(this);
  myPopup->OnAnimationsComplete = {};
  myPopup->CloseWindow();
}
