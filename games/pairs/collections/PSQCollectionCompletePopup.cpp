/*
 * Leads the player through the collections that are complete but not yet paid. Each round shows
 * the prize, pays it when it is collected, and then offers the background. Paying marks the
 * collection in the manager, so the next search finds another one, and the popup closes when none
 * is left. The same window serves all rounds, so each round must undo what the last one hid or
 * disabled.
 */
#include "games/pairs/collections/PSQCollectionCompletePopup.h"

#include "app/behavior/MetaGameBehavior.h"
#include "app/econ/CurrencyController.h"
#include "app/scenes/WGLaunchSceneManager.h"
#include "common/Localization.h"
#include "common/coins/GridCoinCollectAnimationInstantiator.h"
#include "economy/counters/CurrencyStatView.h"
#include "engine/scene/Type.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "games/pairs/Pairsnap.h"
#include "games/pairs/collections/PSQCollectionsManager.h"
#include "games/pairs/data/PSQDataController.h"
#include "ui/audio/Play.h"
#include "ui/windows/CloseOnce.h"

namespace KVQ::Pairsnap {

DESCRIBE(PSQCollectionCompletePopup, Component) {
  REQUIRED(windowComplete, windowSetBackground, collectionIcon, bgRwdImage, completedText,
           coinRewardText, bgDescText, newCollectionText, collectButton, setBackgroundButton,
           closeButton, coinAnim);
}

// After a kill, or a link that closed it.
static const Step unpaidInLobby(kPairsnap, WGLaunchSceneManager::LobbyStarts(), 20, [] {
  if (PSQCollectionsManager::ShowCompletedCollection())
    MetaGame().ShowPanelryMonolith<PSQCollectionCompletePopup>();
});

void PSQCollectionCompletePopup::OnStart() {
  if (!PSQCollectionsManager::Instance()) return;  // shown alone, as a template
  // The counter must not follow the balance by itself, or it would jump to the new sum as soon as
  // the prize is paid, before the coins have flown.
  if (auto* const counter = dynamic_cast<CurrencyStatView*>(coinAnim->StatView()))
    counter->autoUpdate = false;
  collectButton->clicked.Add(this, &PSQCollectionCompletePopup::OnCollect);
  setBackgroundButton->clicked.Add(this, &PSQCollectionCompletePopup::OnSetBackground);
  // Closing the offer looks for the next unpaid collection, just as choosing the background does,
  // and leaves the background as it was.
  closeButton->clicked.Add(this, &PSQCollectionCompletePopup::LoadCompletedCollection);
  LoadCompletedCollection();
}

void PSQCollectionCompletePopup::LoadCompletedCollection() {
  const PSQCollection* const collection =
      Collections().GetCollection(Collections().GetCompletedCollectionIndex());
  // Nothing is left unpaid, which is the way out of the rounds.
  if (!collection) {
    CloseOnce(this);
    return;
  }
  collectionIndex = collection->imageSetIndex;
  collectionIcon->SetSprite(
      PSQDataController::Instance()->GetSprite(collectionIndex, collection->itemIndexes[0]));
  bgRwdImage->SetSprite(PSQCollectionsManager::GetMaskedBackground(collectionIndex));
  completedText->SetText(
      Format(Localization::Localize("collection_completed", "You completed the {0} collection!"),
             collection->name));
  bgDescText->SetText(
      Format(Localization::Localize("unlocked_bg_collection", "You unlocked the {0} background!"),
             collection->name));
  coinRewardText->SetText(ToText(collection->CoinReward()));
  // From here on the state left by an earlier round is restored: OnCollect disabled the button,
  // and OfferBackground hid the coins and swapped the windows.
  collectButton->SetInteractable(true);
  coinAnim->object()->SetActive(true);
  // The counter starts from the balance before the prize, so that PlayGain can add to it.
  coinAnim->Set(CurrencyController::GetBalance());
  windowComplete->SetActive(true);
  windowSetBackground->SetActive(false);
  PlaySound(GeneralClip::ChapterComplete);
}

void PSQCollectionCompletePopup::OnCollect() {
  // A second tap while the coins fly must not start this again.
  collectButton->SetInteractable(false);
  // The gain is measured on the balance, not taken from CoinReward, so the animation shows what
  // was really credited.
  const Decimal before = CurrencyController::GetBalance();
  Collections().CollectCollectionCompleted(collectionIndex);
  const Decimal gain = CurrencyController::GetBalance() - before;
  // With nothing credited there is no animation to wait for, and the offer comes at once.
  if (gain == 0) return OfferBackground();
  coinAnim->PlayGain(gain, {this, &PSQCollectionCompletePopup::OfferBackground});
}

void PSQCollectionCompletePopup::OfferBackground() {
  coinAnim->object()->SetActive(false);
  windowComplete->SetActive(false);
  windowSetBackground->SetActive(true);
  // The names depend on the number of paid collections, so this has to come after the payment in
  // OnCollect.
  const std::string brought = Collections().BroughtByTheLastFull();
  newCollectionText->object()->SetActive(!brought.empty());
  newCollectionText->SetText(
      Format(Localization::Localize("psq_new_collections", "New collections: {0}"), brought));
}

void PSQCollectionCompletePopup::OnSetBackground() {
  // The manager accepts this background because the collection is complete.
  Collections().SetBackground(collectionIndex);
  LoadCompletedCollection();
}

}  // namespace KVQ::Pairsnap
