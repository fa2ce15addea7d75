#include "features/packs/screen/CategoryPackButton.h"

#include "app/behavior/MetaGameBehavior.h"
#include "app/support/DateTimeCheat.h"
#include "common/Localization.h"
#include "engine/ui/FadeGroup.h"
#include "engine/ui/controls/Slider.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "features/packs/CategoryPacksManager.h"
#include "features/packs/screen/CategoryPackPurchasePopup.h"
#include "features/packs/screen/CategoryPacksScreenMain.h"

#include <cstdio>

using This = CategoryPackButton;
using Manager = CategoryPacksManager;
static const auto described = Describe<This, Component>("CategoryPackButton")
                                  .Required("canvasGroup", &This::canvasGroup)
                                  .Required("titleLabel", &This::titleLabel)
                                  .Required("progressLabel", &This::progressLabel)
                                  .Required("costLabel", &This::costLabel)
                                  .Required("timerLabel", &This::timerLabel)
                                  .Required("titleBand", &This::titleBand)
                                  .Required("panel", &This::panel)
                                  .Required("picture", &This::picture)
                                  .Required("progressSlider", &This::progressSlider)
                                  .Required("badgeNew", &This::badgeNew)
                                  .Required("BadgeCompleted", &This::BadgeCompleted)
                                  .Required("timer", &This::timer)
                                  .Required("groupStateLocked", &This::groupStateLocked)
                                  .Required("groupStateUnlocked", &This::groupStateUnlocked)
                                  .Required("groupStateCompleted", &This::groupStateCompleted)
                                  .Function("OnClicked", &This::OnClicked);

void This::OnStart() {
  if (Manager* const packs = Manager::Instance())
    packs->OnPackPurchaseComplete.Add(this, &This::OnPackPurchaseComplete);
}

int This::PackId() const {
  return packData ? packData->packId : -1;
}

void This::ScrollCellIndex(int index) {
  const auto& packs = object()->GetAbove<CategoryPacksScreenMain>()->SortedPackData();
  const int place = index - CategoryPacksScreenMain::kFirstPackCell;
  Initialize(place >= 0 && place < std::ssize(packs) ? packs[place] : nullptr);
}

void This::Initialize(const CategoryPackInfo* data) {
  packData = data;
  object()->SetName(Concat("Pack", PackId()));
  canvasGroup->SetAlpha(data ? 1 : 0);
  canvasGroup->SetBlocksInput(data != nullptr);
  if (data) RefreshUI();
}

void This::RefreshUI() {
  Manager& packs = *Manager::Instance();
  const int id = PackId();
  const bool owned = packs.IsPackOwned(id), completed = packs.IsPackCompleted(id);
  titleLabel->SetText(packData->FullTitle());
  picture->SetSprite("features/packs/" + packData->picture);
  panel->SetColor(Manager::GetColor(packData->color)->colorValue);
  titleBand->SetColor(
      Manager::GetColor(owned ? packData->color : CategoryColorCode::None)->colorValue);

  groupStateLocked->SetActive(!owned);
  groupStateUnlocked->SetActive(owned && !completed);
  groupStateCompleted->SetActive(completed);
  costLabel->SetText(ToText(Manager::GetPackUnlockCost(id)));
  progressLabel->SetText(Format("{0}/{1}", packs.GetPackProgress(id), packs.GetPackSize(id)));
  progressSlider->SetValue(float(packs.GetPackProgress(id)) / float(packs.GetPackSize(id)));
  timer->SetActive(!owned && packData->IsTimeLimited());
  UpdateLogic();

  badgeNew->SetActive(packs.IsPackNewlyDiscovered(id));
  packs.SetPackDiscovered(id);
}

void This::UpdateLogic() {
  if (!packData || !packData->IsTimeLimited()) return;
  const TimeSpan left = std::max(packData->ExpiryDate() - DateTimeCheat::UtcNow(), TimeSpan());
  char time[64];
  std::snprintf(time, sizeof(time), " %02d:%02d:%02d:%02d", left.days(), left.hours(),
                left.minutes(), left.seconds());
  timerLabel->SetText(Localization::Localize("ends_upper", "ENDS") + time);
}

void This::OnClicked() {
  if (!packData) return;
  if (Manager::Instance()->IsPackOwned(PackId()))
    return Manager::Instance()->OpenAndPlayPack(PackId());
  if (!packData->IsAvailable()) return;
  if (auto* const popup = MetaGame().ShowPanelryMonolith<CategoryPackPurchasePopup>(false))
    popup->Show(PackId());
}

void This::OnPackPurchaseComplete(bool isSuccess, int packPurchased) {
  if (isSuccess && packPurchased == PackId()) RefreshUI();
}
