#include "events/bundles/LimitedTimeBundlesPackDisplayManager.h"

#include "app/behavior/MetaGameBehavior.h"
#include "economy/purchases/PurchaseResult.h"
#include "economy/store/GameStoreUI.h"
#include "economy/store/PackFlow.h"
#include "events/bundles/LimitedTimeBundlePackDisplay.h"
#include "events/bundles/LimitedTimeBundlesManager.h"
#include "events/bundles/LimitedTimeBundlesPopup.h"

using This = LimitedTimeBundlesPackDisplayManager;
using Bundles = LimitedTimeBundlesManager;
static const auto described = Describe<This, Component>("LimitedTimeBundlesPackDisplayManager");

void This::CreatePackItems(SceneObject* container, LimitedTimeBundlesPopup* popup) {
  itemContainer = container;
  myPopup = popup;
  if (auto* const flow = container->Get<PackFlow>()) flow->SetVerticalSpacing(20);
  packDisplays.resize(Bundles::GetAllBundles().size());
  for (auto& card : packDisplays) {
    card = LimitedTimeBundlePackDisplay::Make(container);
    if (popup) card->finished.Add(popup, &LimitedTimeBundlesPopup::OnPurchaseFinished);
  }
  RefreshPackItems();
  Bundles::Instance()->CurrentPackDisplay = this;
}

// The last card is the best one; of more than two, the second is hot.
void This::RefreshPackItems() {
  itemContainer->SetActive(Bundles::HaveBundlesToShow() && !packDisplays.empty());
  if (!itemContainer->active()) return;
  const Json available = Bundles::GetAvailableBundles();
  const std::vector<std::string> ids = Bundles::BundlePackagesKeys();
  size_t filled = 0;
  for (size_t i = 0; i < packDisplays.size(); ++i) {
    const Json& definition = available[ids[i]];
    packDisplays[i]->object()->SetActive(!definition.IsNull());
    if (definition.IsNull()) continue;
    ++filled;
    packDisplays[i]->Setup(Bundles::PurchaseOf(definition), Bundles::ValueOf(definition),
                           definition, Bundles::GetCurrentCountOfBundlePurchase(ids[i]),
                           filled == 2 && available.size() > 2, filled == available.size());
  }
}

void This::PrepareBundlePurchaseSuccess(std::vector<std::string> letters) {
  alphabetLetters = std::move(letters);
  const Action then(this, MetaGame().supportsAlphabet() ? &This::OnStorePurchaseFinished
                                                        : &This::PostAnimationLogic);
  if (myPopup)
    myPopup->OnAnimationsComplete = then;
  else
    GameStoreUI::OnRewardAnimationsComplete.Add(then);
}

void This::OnStorePurchaseFinished() {
  PostAnimationLogic();
  if (GameStoreUI* const store = GameStoreUI::Instance()) store->Close();
}

void This::PostAnimationLogic() {
  if (!myPopup) return GameStoreUI::OnRewardAnimationsComplete.Remove(this);
  myPopup->OnAnimationsComplete = {};
  myPopup->CloseWindow();
}
