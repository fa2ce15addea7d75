#include "games/pairs/collections/PSQChooseBackgroundPopup.h"

#include "engine/scene/Type.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "games/pairs/collections/PSQCollectionsManager.h"

namespace KVQ::Pairsnap {

using This = PSQChooseBackgroundPopup;

static const auto described = Describe<This, Component>("PSQChooseBackgroundPopup")
                                  .Required("loopScroollRect", &This::loopScroollRect)
                                  .Required("closeButton", &This::closeButton);

void This::OnStart() {
  if (!PSQCollectionsManager::Instance()) return;  // shown alone, as a template
  loopScroollRect->SetCount(Collections().count() + 1);
}

void This::SelectBackground(int collectionIndex) {
  Collections().SetBackground(collectionIndex);
  ShowCollection(collectionIndex);
}

void This::ShowCollection(int collectionIndex) {
  if (!collectionsPopup) return;
  collectionsPopup->LoadCollection(collectionIndex);
  collectionsPopup->ClosePopup();
}

// ---- a cell ----

using Cell = PSQBgRewardUI;

static const auto describedCell = Describe<Cell, Component>("PSQBgRewardUI")
                                      .Required("bgRwdImage", &Cell::bgRwdImage)
                                      .Required("rewardButton", &Cell::rewardButton)
                                      .Required("title", &Cell::title)
                                      .Required("progressItemsText", &Cell::progressItemsText)
                                      .Required("selectedObj", &Cell::selectedObj)
                                      .Required("lockedObj", &Cell::lockedObj)
                                      .Field("lockedColor", &Cell::lockedColor);

void Cell::OnCreated() {
  rewardButton->clicked.Add(this, &Cell::OnSelectBackground);
}

void Cell::ScrollCellIndex(int index) {
  collectionIndex = index - 1;
  const PSQCollection* const collection = Collections().GetCollection(collectionIndex);
  isSelected = collectionIndex == Collections().CurrentBckgIndex();
  isCompleted = !collection || collection->IsCompleted();

  title->SetText(collection ? std::string_view(collection->name)
                            : PSQCollectionsManager::DEFAUL_BG_NAME);
  bgRwdImage->SetSprite(PSQCollectionsManager::GetMaskedBackground(collectionIndex));
  bgRwdImage->SetColor(isCompleted ? Color() : lockedColor);
  selectedObj->SetActive(isSelected);
  lockedObj->SetActive(!isCompleted);
  if (!isCompleted) progressItemsText->SetText(collection->ProgressText());
}

PSQChooseBackgroundPopup* Cell::PopupParent() const {
  return object()->GetAbove<PSQChooseBackgroundPopup>();
}

void Cell::OnSelectBackground() {
  auto* const chooser = PopupParent();
  if (!chooser || isSelected) return;
  isCompleted ? chooser->SelectBackground(collectionIndex)
              : chooser->ShowCollection(collectionIndex);
}

}  // namespace KVQ::Pairsnap
