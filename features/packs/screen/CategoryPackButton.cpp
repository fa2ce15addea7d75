/*
 * Fills a row of the recycling list with a pack, and turns a tap into playing or buying it. The
 * list passes a cell index to ScrollCellIndex, which finds the pack in the screen's sorted order;
 * Initialize stores it and RefreshUI draws its state. After that UpdateLogic keeps the countdown
 * current, and the manager's purchase event redraws the row of the pack that was bought. As rows
 * are reused, what they show must follow from packData alone.
 */
#include "features/packs/screen/CategoryPackButton.h"

#include "app/support/DateTimeCheat.h"
#include "common/ClockText.h"
#include "common/Localization.h"
#include "engine/ui/FadeGroup.h"
#include "engine/ui/controls/Slider.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "features/packs/CategoryPacksManager.h"
#include "features/packs/screen/CategoryPackPurchasePopup.h"
#include "features/packs/screen/CategoryPacksScreenMain.h"

#include <cstdio>

DESCRIBE(CategoryPackButton, Component) {
  REQUIRED(canvasGroup, titleLabel, progressLabel, costLabel, timerLabel, titleBand, panel, picture,
           progressSlider, badgeNew, BadgeCompleted, timer, groupStateLocked, groupStateUnlocked,
           groupStateCompleted);
  FUNCTIONS(OnClicked);
}

void CategoryPackButton::OnStart() {
  if (CategoryPacksManager* const packs = CategoryPacksManager::Instance())
    packs->OnPackPurchaseComplete.Add(this, &CategoryPackButton::OnPackPurchaseComplete);
}

int CategoryPackButton::PackId() const {
  return packData ? packData->packId : -1;
}

void CategoryPackButton::ScrollCellIndex(int index) {
  const auto& packs = object()->GetAbove<CategoryPacksScreenMain>()->SortedPackData();
  // The list has cells ahead of the first pack, so the index is shifted. A place outside the
  // packs, at either end, gives null and an empty row.
  const int place = index - CategoryPacksScreenMain::kFirstPackCell;
  Initialize(place >= 0 && place < std::ssize(packs) ? packs[place] : nullptr);
}

void CategoryPackButton::Initialize(const CategoryPackInfo* data) {
  packData = data;
  object()->SetName(Concat("Pack", PackId()));
  // An empty row stays active but can't be seen or tapped, and RefreshUI is skipped because it
  // dereferences packData.
  canvasGroup->SetAlpha(data ? 1 : 0);
  canvasGroup->SetBlocksInput(data != nullptr);
  if (data) RefreshUI();
}

void CategoryPackButton::RefreshUI() {
  CategoryPacksManager& packs = *CategoryPacksManager::Instance();
  const int id = PackId();
  const bool owned = packs.IsPackOwned(id), completed = packs.IsPackCompleted(id);
  titleLabel->SetText(packData->FullTitle());
  picture->SetSprite("features/packs/" + packData->picture);
  panel->SetColor(CategoryPacksManager::GetColor(packData->color)->colorValue);
  titleBand->SetColor(
      CategoryPacksManager::GetColor(owned ? packData->color : CategoryColorCode::None)
          ->colorValue);

  groupStateLocked->SetActive(!owned);
  groupStateUnlocked->SetActive(owned && !completed);
  groupStateCompleted->SetActive(completed);
  CategoryPacksManager::ShowPrice(id, *costLabel);
  progressLabel->SetText(Format("{0}/{1}", packs.GetPackProgress(id), packs.GetPackSize(id)));
  progressSlider->SetValue(float(packs.GetPackProgress(id)) / float(packs.GetPackSize(id)));
  // Has to be set before UpdateLogic, which takes a visible timer as the sign that the pack is
  // still for sale and may expire. An owned pack hides it and so stays in the list.
  timer->SetActive(!owned && packData->IsTimeLimited());
  UpdateLogic();

  // The badge is read before the pack is marked as seen; the other way round it would never show.
  // The next refresh of the same pack drops it.
  badgeNew->SetActive(packs.IsPackNewlyDiscovered(id));
  packs.SetPackDiscovered(id);
}

void CategoryPackButton::UpdateLogic() {
  if (!packData || !packData->IsTimeLimited()) return;
  // Returns at once, since the screen sets up its list again and this row may by then stand for
  // another pack.
  if (timer->active() && !packData->IsAvailable())  // its time is over: the list goes on without it
    return object()->GetAbove<CategoryPacksScreenMain>()->Initialize();
  timerLabel->SetText(Concat(Localization::Localize("ends_upper", "ENDS"), " ",
                             ClockText::Days(packData->ExpiryDate() - DateTimeCheat::UtcNow())));
}

void CategoryPackButton::OnClicked() {
  if (!packData) return;
  // Ownership is asked before availability, so a pack bought in time can still be played after its
  // offer has ended.
  if (CategoryPacksManager::Instance()->IsPackOwned(PackId()))
    return CategoryPacksManager::Instance()->OpenAndPlayPack(PackId());
  if (!packData->IsAvailable()) return;
  CategoryPackPurchasePopup::Ask(PackId());
}

// Every row hears of every purchase, so the id picks out the one to redraw. A failed purchase
// changes nothing here.
void CategoryPackButton::OnPackPurchaseComplete(bool isSuccess, int packPurchased) {
  if (isSuccess && packPurchased == PackId()) RefreshUI();
}
