/*
 * Asks whether to unlock a pack and passes a yes on to the manager. Ask opens the popup and Show
 * fills it; a confirmation checks the price before it starts the purchase. The outcome returns
 * through the manager's event, subscribed to in OnStart, and closes the window whether or not the
 * pack was bought.
 */
#include "features/packs/screen/CategoryPackPurchasePopup.h"

#include "app/behavior/MetaGameBehavior.h"
#include "common/Localization.h"
#include "economy/store/WGStoreProxy.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "features/packs/CategoryPacksManager.h"
#include "ui/audio/Play.h"

DESCRIBE(CategoryPackPurchasePopup, Popup) {
  REQUIRED(questionLabel, costLabel, picture, unlockButton, closeButton, unlockLabel, waitingIcon);
  FIELDS(inPackColor);
  FUNCTIONS(OnPackUnlockConfirm, CloseWindow);
}

void CategoryPackPurchasePopup::OnStart() {
  if (CategoryPacksManager* const packs = CategoryPacksManager::Instance())
    packs->OnPackPurchaseComplete.Add(this, &CategoryPackPurchasePopup::OnPurchaseComplete);
}

void CategoryPackPurchasePopup::Ask(int packId) {
  // ShowNext may give no popup; then nothing is asked.
  if (auto* const popup = MetaGame().ShowNext<CategoryPackPurchasePopup>()) popup->Show(packId);
}

void CategoryPackPurchasePopup::Show(int packId) {
  currentActionedPackId = packId;
  SetLoadingUI(false);
  // The id must belong to a known pack, as the result is dereferenced unchecked.
  const CategoryPackInfo& pack = *CategoryPacksManager::GetPackInfo(packId);
  questionLabel->SetText(
      Format("{0}\n<color={1}>{2}?</color>", Localization::Localize("unlock_pack", "Unlock"),
             CategoryPacksManager::GetColor(pack.color)->colorValue, pack.FullTitle()));
  CategoryPacksManager::ShowPrice(packId, *costLabel);
  picture->SetSprite("features/packs/" + pack.picture);
  for (Graphic* const graphic : inPackColor)
    graphic->SetColor(CategoryPacksManager::GetColor(pack.color)->colorValue);
}

void CategoryPackPurchasePopup::SetLoadingUI(bool isVisible) {
  waitingIcon->SetActive(isVisible);
  unlockLabel->SetActive(!isVisible);
  unlockButton->SetInteractable(!isVisible);
  closeButton->SetInteractable(!isVisible);
}

void CategoryPackPurchasePopup::OnPackUnlockConfirm() {
  // Taking the id leaves -1 behind, so a second tap ends at the next line and one question can't
  // buy twice.
  const int pack = std::exchange(currentActionedPackId, -1);
  if (pack < 0) return;
  // If the player can't afford it, this window closes, and onClose later asks about the same pack
  // again. It holds the id by value and calls a static method, so it doesn't depend on this popup
  // still being there.
  if (!WGStoreProxy::Affords({CategoryPacksManager::GetPackUnlockCost(pack)},
                             TrackerPurchasePoints::Category_Unlock_OOC,
                             {.onClose = [pack] { Ask(pack); }}))
    return CloseWindow();
  CategoryPacksManager::Instance()->PurchasePack(pack);
}

void CategoryPackPurchasePopup::OnPurchaseComplete(bool isSuccessful, int) {
  if (isSuccessful) PlaySound("PackUnlocked");
  CloseWindow();
}
