#pragma once
// The list of all backgrounds, over the collections window. A tap chooses one that is unlocked, and
// leads to the collection of one that is not.

#include "engine/ui/controls/RecyclingList.h"
#include "games/pairs/collections/PSQCollectionsPopup.h"

namespace KVQ::Pairsnap {

class PSQChooseBackgroundPopup : public Component {
 public:
  Ref<RecyclingList> loopScroollRect;
  Ref<Button> closeButton;
  Ref<PSQCollectionsPopup> collectionsPopup;  // which sets this itself

  void SelectBackground(int collectionIndex);
  void ShowCollection(int collectionIndex);

  void OnStart() override;
};

// One of its cells; the first is the default background.
class PSQBgRewardUI : public Component, public ListRow {
 public:
  Ref<Image> bgRwdImage;
  Ref<Button> rewardButton;
  Ref<Label> title, progressItemsText;
  Ref<SceneObject> selectedObj, lockedObj;
  Color lockedColor;

  void ScrollCellIndex(int index) override;
  void OnSelectBackground();

  void OnCreated() override;

 private:
  PSQChooseBackgroundPopup* PopupParent() const;

  int collectionIndex = -1;
  bool isCompleted = false, isSelected = false;
};

}  // namespace KVQ::Pairsnap
