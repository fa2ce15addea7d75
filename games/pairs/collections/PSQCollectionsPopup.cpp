/*
 * Shows either the list of collections or the page of one, and currentCollectionIndex alone
 * decides which. LoadCollection changes that index and has SetupUI redraw everything, so rows,
 * arrows and the back button all take the same path. Before OnStart the index is only noted, which
 * lets the opener pick a page first. Whatever stands over the window goes through OpenPopup, one
 * at a time. The end of the code adds the lobby entry that opens the window.
 */
#include "games/pairs/collections/PSQCollectionsPopup.h"

#include "app/behavior/MetaGameBehavior.h"
#include "engine/scene/Type.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/FadeGroup.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "games/pairs/Pairsnap.h"
#include "games/pairs/collections/PSQChooseBackgroundPopup.h"
#include "games/pairs/collections/PSQCollectionsManager.h"
#include "ui/stage/StagePart.h"
#include "ui/stage/WGUnlockableUIElement.h"
#include "ui/windows/CloseOnce.h"

namespace KVQ::Pairsnap {

DESCRIBE(PSQCollectionsPopup, Component) {
  REQUIRED(listGroup, collectionGroup, titleText, listParent, infoButton, backButton,
           prevCollection, nextCollection, headerItem, bg, collectionScreen, popupParent,
           listItemMoldkit, chooseBGPopup, infoPopup);
}

// The arrows add or subtract one without a check: ShowPage hides an arrow that has no neighbour,
// and SetupUI turns an index without a collection into the list.
void PSQCollectionsPopup::OnCreated() {
  prevCollection->clicked.Add(this, [this] { LoadCollection(currentCollectionIndex - 1); });
  nextCollection->clicked.Add(this, [this] { LoadCollection(currentCollectionIndex + 1); });
  infoButton->clicked.Add(this, &PSQCollectionsPopup::OnInfoButton);
  backButton->clicked.Add(this, &PSQCollectionsPopup::OnBack);
  collectionScreen->onBackgroundClick.Add(this, &PSQCollectionsPopup::OnChooseBgButton);
}

void PSQCollectionsPopup::OnStart() {
  if (!PSQCollectionsManager::Instance()) return;  // shown alone, as a template
  started_ = true;
  // Fixed once, from the index given before the start. Opened with LoadCollection(3), the window
  // starts on a page and back closes it; opened without, back leads from any page to the list.
  backToList = currentCollectionIndex == -1;
  SetupUI();
}

void PSQCollectionsPopup::LoadCollection(int collectionIndex) {
  currentCollectionIndex = collectionIndex;
  if (started_) SetupUI();
}

void PSQCollectionsPopup::SetupUI() {
  // Must come first: ShowPage indexes the vector unchecked and relies on this.
  if (!Collections().GetCollection(currentCollectionIndex)) currentCollectionIndex = -1;
  const bool list = currentCollectionIndex < 0;
  for (SceneObject* const part : {listGroup.get(), infoButton->object(), titleText.get()})
    part->SetActive(list);
  for (SceneObject* const part : {collectionGroup.get(), headerItem->object()})
    part->SetActive(!list);
  list ? FillList() : ShowPage();
}

// Rows are made once and refilled on later visits. Row and collection share their index, so a row
// is added just when the index reaches the end of cItemsList.
void PSQCollectionsPopup::FillList() {
  for (int index = 0; index < Collections().count(); ++index) {
    const PSQCollection& collection = Collections().collections[index];
    if (index == std::ssize(cItemsList))
      cItemsList.push_back(
          SceneObject::Copy(listItemMoldkit, listParent)->Get<PSQCollectionListItem>());
    cItemsList[index]->LoadCollection(collection, {this, &PSQCollectionsPopup::LoadCollection});
    // With three sets in play, rows 0 to 2 are opaque and the rest dimmed. Both values are set, as
    // a reused row may have come into play since.
    cItemsList[index]->GetOrAdd<FadeGroup>()->SetAlpha(index < Collections().SetsInPlay() ? 1
                                                                                          : 0.6f);
  }
  bg->SetBackground(Collections().CurrentBckgIndex());
}

void PSQCollectionsPopup::ShowPage() {
  const PSQCollection& collection = Collections().collections[currentCollectionIndex];
  collectionScreen->LoadCollection(collection);
  headerItem->LoadCollection(collection, {});

  // On page 0 the previous button asks for collection -1, gets none and is hidden; otherwise it
  // bears the neighbour's name.
  const auto leadTo = [](const Button& button, int index, std::string_view pattern) {
    const PSQCollection* const other = Collections().GetCollection(index);
    button.object()->SetActive(other);
    if (other) button.object()->GetBelow<Label>()->SetText(Format(pattern, other->name));
  };
  leadTo(*prevCollection, currentCollectionIndex - 1, "< {0}");
  leadTo(*nextCollection, currentCollectionIndex + 1, "{0} >");
}

void PSQCollectionsPopup::OnBack() {
  if (currentCollectionIndex >= 0 && backToList)
    LoadCollection(-1);
  else
    CloseOnce(this);
}

// ---- what stands over it ----

SceneObject* PSQCollectionsPopup::OpenPopup(const SceneObject* moldkit) {
  // Must precede SetActive(true), for ClosePopup also hides the parent.
  ClosePopup();
  popupParent->SetActive(true);
  Tween::Alpha(popupParent->Find("Veil"), 1, 1).From(0.f);
  return currentPopup = SceneObject::Copy(moldkit, popupParent);
}

void PSQCollectionsPopup::ClosePopup() {
  if (currentPopup) currentPopup->Destroy();
  popupParent->SetActive(false);
}

// Each opening makes a fresh copy, so adding the handler here doesn't pile up calls.
void PSQCollectionsPopup::OnInfoButton() {
  OpenPopup(infoPopup)->GetBelow<Button>()->clicked.Add(this, &PSQCollectionsPopup::ClosePopup);
}

void PSQCollectionsPopup::OnChooseBgButton() {
  auto* const chooser = OpenPopup(chooseBGPopup)->Get<PSQChooseBackgroundPopup>();
  chooser->collectionsPopup = this;
  chooser->closeButton->clicked.Add(this, &PSQCollectionsPopup::ClosePopup);
}

// ---- its entry in the lobby ----

class PSQUnlockableUICollections : public WGUnlockableUIElement {
 protected:
  int UnlockLevel() const override { return PSQCollectionsManager::UnlockLevel(); }
  bool FeatureLocked() const override { return MetaGame().PlayerLevel() < UnlockLevel(); }
  // Hidden for as long as it is locked, so a click on the locked entry needs no answer. With an
  // unlock level of 5, a player at 4 doesn't see it and one at 5 does.
  bool FeatureHidden() const override { return FeatureLocked(); }
  void OnClickUnlocked() override { MetaGame().ShowPanelryFlyOut<PSQCollectionsPopup>(); }
  void OnClickLocked() override {}
};

DESCRIBE(PSQUnlockableUICollections, WGUnlockableUIElement) {}

static const StagePart entry(kPairsnap, StagePart::Dock, 30, "games/pairs/collections/Entry");

}  // namespace KVQ::Pairsnap
