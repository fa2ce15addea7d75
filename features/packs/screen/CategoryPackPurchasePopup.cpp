#include "features/packs/screen/CategoryPackPurchasePopup.h"

#include "common/Localization.h"
#include "economy/store/WGStoreProxy.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "events/frame/kit/EventSound.h"
#include "features/packs/CategoryPacksManager.h"
#include "ui/windows/KVQWindow.h"

using This = CategoryPackPurchasePopup;
using Manager = CategoryPacksManager;
static const auto described = Describe<This, Component>("CategoryPackPurchasePopup")
                                  .Required("questionLabel", &This::questionLabel)
                                  .Required("costLabel", &This::costLabel)
                                  .Required("picture", &This::picture)
                                  .Field("inPackColor", &This::inPackColor)
                                  .Required("unlockButton", &This::unlockButton)
                                  .Required("closeButton", &This::closeButton)
                                  .Required("unlockLabel", &This::unlockLabel)
                                  .Required("waitingIcon", &This::waitingIcon)
                                  .Function("OnPackUnlockConfirm", &This::OnPackUnlockConfirm)
                                  .Function("CloseWindow", &This::CloseWindow);

void This::OnStart() {
  if (Manager* const packs = Manager::Instance())
    packs->OnPackPurchaseComplete.Add(this, &This::OnPurchaseComplete);
}

void This::Show(int packId) {
  currentActionedPackId = packId;
  SetLoadingUI(false);
  const CategoryPackInfo& pack = *Manager::GetPackInfo(packId);
  questionLabel->SetText(Format("{0}\n<color={1}>{2}?</color>",
                                Localization::Localize("unlock_pack", "Unlock"),
                                Manager::GetColor(pack.color)->colorValue, pack.FullTitle()));
  costLabel->SetText(ToText(Manager::GetPackUnlockCost(packId)));
  picture->SetSprite("features/packs/" + pack.picture);
  for (Graphic* const graphic : inPackColor)
    graphic->SetColor(Manager::GetColor(pack.color)->colorValue);
}

void This::SetLoadingUI(bool isVisible) {
  waitingIcon->SetActive(isVisible);
  unlockLabel->SetActive(!isVisible);
  unlockButton->SetInteractable(!isVisible);
  closeButton->SetInteractable(!isVisible);
}

void This::OnPackUnlockConfirm() {
  if (currentActionedPackId >= 0)
    Manager::Instance()->PurchasePack(std::exchange(currentActionedPackId, -1));
}

void This::OnPurchaseComplete(bool isSuccessful, int) {
  if (isSuccessful) {
    PlayEventSound("PackUnlocked");
  } else {
    WGStoreProxy::Open(TrackerPurchasePoints::Category_Unlock_OOC,
                       {.outOfCoins = true, .showNext = true});
  }
  CloseWindow();
}

void This::CloseWindow() {
  KVQWindow::CloseWindow(object());
}
