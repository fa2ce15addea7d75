#pragma once
// The pieces of the collections window: a row of its list, the page of one collection, and the
// picture behind it, which is also the ground of lobby and level.

#include "engine/scene/SceneObject.h"

#include <vector>

namespace KVQ::Pairsnap {

struct PSQCollection;

// Follows the player's choice.
class PSQCollectionBackground : public Component {
 public:
  void SetBackground(int collectionIndex);  // shows another, without choosing it
  void OnBackgroundChanged();

  void OnCreated() override;

 private:
  bool told_ = false;  // what to show, before it was ever seen
};

// A row, or the title of a page.
class PSQCollectionListItem : public Component {
 public:
  Ref<Label> collectionName, progressionText;
  Ref<SceneObject> completedObj;  // optional, like all below
  Ref<Image> bgReward, progressFill;
  std::vector<Ref<Image>> samples;  // show its first pictures
  Color disableColor;               // of samples not yet found
  bool isTitle = false;

  void LoadCollection(const PSQCollection& collection, Callback<void(int)> onClick);
  void OnClickItem() {
    if (collectionIndex >= 0) onClickCollectionItem(collectionIndex);
  }

  void OnStart() override;

 private:
  int collectionIndex = -1;
  Callback<void(int)> onClickCollectionItem;
};

class PSQCollectionScreen : public Component {
 public:
  Ref<SceneObject> progressObj, completedObj;
  Ref<SceneObject> itemsParent;  // of sixteen pictures
  Ref<Image> backgroudReward;
  Ref<Label> coinRewardText;
  Color disableColor;  // of pictures not yet found
  Ref<Button> chooseBckgdButton, selectedButton;
  Ref<PSQCollectionBackground> bgImage;
  Event<> onBackgroundClick;

  void LoadCollection(const PSQCollection& collection);

  void OnCreated() override;

 private:
  void ShowProgression(const PSQCollection& collection);
};

}  // namespace KVQ::Pairsnap
