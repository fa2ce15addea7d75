/*
 * Lists the default background and one for each collection, and lets the player choose among them.
 * Each cell works out from its row which collection it stands for and whether that is unlocked or
 * already chosen. A tap goes up to the popup, which changes the background through the manager if
 * it is unlocked, and in both cases turns the collections window to that collection.
 */
#include "games/pairs/collections/PSQChooseBackgroundPopup.h"

#include "engine/scene/Type.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "games/pairs/collections/PSQCollectionsManager.h"

namespace KVQ::Pairsnap {

DESCRIBE(PSQChooseBackgroundPopup, Component) {
  REQUIRED(loopScroollRect, closeButton);
}

void PSQChooseBackgroundPopup::OnStart() {
  if (!PSQCollectionsManager::Instance()) return;  // shown alone, as a template
  // One more than there are collections, for the default background in row 0.
  loopScroollRect->SetCount(Collections().count() + 1);
}

void PSQChooseBackgroundPopup::SelectBackground(int collectionIndex) {
  Collections().SetBackground(collectionIndex);
  ShowCollection(collectionIndex);
}

void PSQChooseBackgroundPopup::ShowCollection(int collectionIndex) {
  // The choice made in SelectBackground stands even when there is no collections window to lead
  // back to.
  if (!collectionsPopup) return;
  collectionsPopup->LoadCollection(collectionIndex);
  collectionsPopup->ClosePopup();
}

// ---- a cell ----

DESCRIBE(PSQBgRewardUI, Component) {
  REQUIRED(bgRwdImage, rewardButton, title, progressItemsText, selectedObj, lockedObj);
  FIELDS(lockedColor);
}

void PSQBgRewardUI::OnCreated() {
  // Connected once here and not in ScrollCellIndex, which can run again for another row and would
  // add a second listener.
  rewardButton->clicked.Add(this, &PSQBgRewardUI::OnSelectBackground);
}

void PSQBgRewardUI::ScrollCellIndex(int index) {
  // Row 0 becomes -1, the default background, and row 1 becomes collection 0.
  collectionIndex = index - 1;
  const PSQCollection* const collection = Collections().GetCollection(collectionIndex);
  isSelected = collectionIndex == Collections().CurrentBckgIndex();
  // The default has no collection and counts as complete, so it is never locked, and the progress
  // text below can rely on a collection being there.
  isCompleted = !collection || collection->IsCompleted();

  title->SetText(collection ? std::string_view(collection->name)
                            : PSQCollectionsManager::DEFAUL_BG_NAME);
  bgRwdImage->SetSprite(PSQCollectionsManager::GetMaskedBackground(collectionIndex));
  bgRwdImage->SetColor(isCompleted ? Color() : lockedColor);
  selectedObj->SetActive(isSelected);
  lockedObj->SetActive(!isCompleted);
  if (!isCompleted) progressItemsText->SetText(collection->ProgressText());
}

PSQChooseBackgroundPopup* PSQBgRewardUI::PopupParent() const {
  return object()->GetAbove<PSQChooseBackgroundPopup>();
}

void PSQBgRewardUI::OnSelectBackground() {
  auto* const chooser = PopupParent();
  // Tapping the background already in use does nothing.
  if (!chooser || isSelected) return;
  isCompleted ? chooser->SelectBackground(collectionIndex)
              : chooser->ShowCollection(collectionIndex);
}

}  // namespace KVQ::Pairsnap
