#pragma once
// A collection is complete: this pays its prize, then offers its background, and does so for one
// after the other until none is unpaid.

#include "engine/scene/Component.h"

class GridCoinCollectAnimationInstantiator;

namespace KVQ::Pairsnap {

class PSQCollectionCompletePopup : public Component {
 public:
  Ref<SceneObject> windowComplete, windowSetBackground;
  Ref<Image> collectionIcon, bgRwdImage;
  Ref<Label> completedText, coinRewardText, bgDescText;
  Ref<Label> newCollectionText;  // what there is to collect from now on
  Ref<Button> collectButton, setBackgroundButton, closeButton;
  Ref<GridCoinCollectAnimationInstantiator> coinAnim;

  void OnStart() override;

 private:
  void LoadCompletedCollection();
  void OnCollect();
  void OfferBackground();
  void OnSetBackground();

  int collectionIndex = -1;
};

}  // namespace KVQ::Pairsnap
