#include "games/pairs/collections/PSQCollectionsPopup.h"

#include "app/behavior/MetaGameBehavior.h"
#include "engine/scene/Type.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "games/pairs/Pairsnap.h"
#include "games/pairs/collections/PSQChooseBackgroundPopup.h"
#include "games/pairs/collections/PSQCollectionsManager.h"
#include "ui/stage/StagePart.h"
#include "ui/stage/WGUnlockableUIElement.h"

namespace KVQ::Pairsnap {

using This = PSQCollectionsPopup;

static const auto described = Describe<This, Component>("PSQCollectionsPopup")
                                  .Required("listGroup", &This::listGroup)
                                  .Required("collectionGroup", &This::collectionGroup)
                                  .Required("titleText", &This::titleText)
                                  .Required("listParent", &This::listParent)
                                  .Required("infoButton", &This::infoButton)
                                  .Required("backButton", &This::backButton)
                                  .Required("prevCollection", &This::prevCollection)
                                  .Required("nextCollection", &This::nextCollection)
                                  .Required("headerItem", &This::headerItem)
                                  .Required("bg", &This::bg)
                                  .Required("collectionScreen", &This::collectionScreen)
                                  .Required("popupParent", &This::popupParent)
                                  .Required("listItemMoldkit", &This::listItemMoldkit)
                                  .Required("chooseBGPopup", &This::chooseBGPopup)
                                  .Required("infoPopup", &This::infoPopup);

void This::OnCreated() {
  prevCollection->clicked.Add(this, [this] { LoadCollection(currentCollectionIndex - 1); });
  nextCollection->clicked.Add(this, [this] { LoadCollection(currentCollectionIndex + 1); });
  infoButton->clicked.Add(this, &This::OnInfoButton);
  backButton->clicked.Add(this, &This::OnBack);
  collectionScreen->onBackgroundClick.Add(this, &This::OnChooseBgButton);
}

void This::OnStart() {
  if (!PSQCollectionsManager::Instance()) return;  // shown alone, as a template
  started_ = true;
  backToList = currentCollectionIndex == -1;
  SetupUI();
}

void This::LoadCollection(int collectionIndex) {
  currentCollectionIndex = collectionIndex;
  if (started_) SetupUI();
}

void This::SetupUI() {
  if (!Collections().GetCollection(currentCollectionIndex)) currentCollectionIndex = -1;
  const bool list = currentCollectionIndex < 0;
  for (SceneObject* const part : {listGroup.get(), infoButton->object(), titleText.get()})
    part->SetActive(list);
  for (SceneObject* const part : {collectionGroup.get(), headerItem->object()})
    part->SetActive(!list);
  list ? FillList() : ShowPage();
}

void This::FillList() {
  for (const PSQCollection& collection : Collections().collections) {
    if (collection.imageSetIndex == std::ssize(cItemsList))
      cItemsList.push_back(
          SceneObject::Copy(listItemMoldkit, listParent)->Get<PSQCollectionListItem>());
    cItemsList[collection.imageSetIndex]->LoadCollection(collection, {this, &This::LoadCollection});
  }
  bg->SetBackground(Collections().CurrentBckgIndex());
}

void This::ShowPage() {
  const PSQCollection& collection = Collections().collections[currentCollectionIndex];
  collectionScreen->LoadCollection(collection);
  headerItem->LoadCollection(collection, {});

  const auto leadTo = [](const Button& button, int index, std::string_view pattern) {
    const PSQCollection* const other = Collections().GetCollection(index);
    button.object()->SetActive(other);
    if (other) button.object()->GetBelow<Label>()->SetText(Format(pattern, other->name));
  };
  leadTo(*prevCollection, currentCollectionIndex - 1, "< {0}");
  leadTo(*nextCollection, currentCollectionIndex + 1, "{0} >");
}

void This::OnBack() {
  if (currentCollectionIndex >= 0 && backToList)
    LoadCollection(-1);
  else
    CloseOnce(this);
}

// ---- what stands over it ----

SceneObject* This::OpenPopup(const SceneObject* moldkit) {
  ClosePopup();
  popupParent->SetActive(true);
  Tween::Alpha(popupParent->Find("Veil"), 1, 1).From(0.f);
  return currentPopup = SceneObject::Copy(moldkit, popupParent);
}

void This::ClosePopup() {
  if (currentPopup) currentPopup->Destroy();
  popupParent->SetActive(false);
}

void This::OnInfoButton() {
  OpenPopup(infoPopup)->GetBelow<Button>()->clicked.Add(this, &This::ClosePopup);
}

void This::OnChooseBgButton() {
  auto* const chooser = OpenPopup(chooseBGPopup)->Get<PSQChooseBackgroundPopup>();
  chooser->collectionsPopup = this;
  chooser->closeButton->clicked.Add(this, &This::ClosePopup);
}

// ---- its entry in the lobby ----

class PSQUnlockableUICollections : public WGUnlockableUIElement {
 protected:
  int UnlockLevel() const override { return PSQCollectionsManager::UnlockLevel(); }
  bool FeatureLocked() const override { return MetaGame().PlayerLevel() < UnlockLevel(); }
  bool FeatureHidden() const override { return FeatureLocked(); }
  void OnClickUnlocked() override { MetaGame().ShowPanelryFlyOut<PSQCollectionsPopup>(); }
  void OnClickLocked() override {}
};

static const auto describedEntry =
    Describe<PSQUnlockableUICollections, WGUnlockableUIElement>("PSQUnlockableUICollections");

static const StagePart entry(kPairsnap, StagePart::Dock, 30, "games/pairs/collections/Entry");

}  // namespace KVQ::Pairsnap
