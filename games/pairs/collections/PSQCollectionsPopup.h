#pragma once
// The collections window: the list of all, or the page of one. The lobby opens it on the list, the
// badge in a level on a page; back leads to the list only in the first case.

#include "games/pairs/collections/CollectionViews.h"

namespace KVQ::Pairsnap {

class PSQCollectionsPopup : public Component {
 public:
  Ref<SceneObject> listGroup, collectionGroup, titleText, listParent;
  Ref<Button> infoButton, backButton, prevCollection, nextCollection;
  Ref<PSQCollectionListItem> headerItem;
  Ref<PSQCollectionBackground> bg;
  Ref<PSQCollectionScreen> collectionScreen;
  Ref<SceneObject> popupParent;  // for what stands over it
  SceneObject *listItemMoldkit = nullptr, *chooseBGPopup = nullptr, *infoPopup = nullptr;

  void LoadCollection(int collectionIndex);  // -1: the list
  void ClosePopup();

  void OnCreated() override;
  void OnStart() override;

 private:
  void SetupUI();
  void FillList();
  void ShowPage();
  void OnBack();
  SceneObject* OpenPopup(const SceneObject* moldkit);
  void OnInfoButton();
  void OnChooseBgButton();

  std::vector<Ref<PSQCollectionListItem>> cItemsList;
  Ref<SceneObject> currentPopup;
  int currentCollectionIndex = -1;
  bool backToList = false, started_ = false;
};

}  // namespace KVQ::Pairsnap
