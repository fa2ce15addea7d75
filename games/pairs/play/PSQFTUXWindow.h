#pragma once
// The tutorials of the picture-pair game: three sentences over the first board, which is played
// meanwhile, or a bubble at the first chest or collection item. PSQUIController opens it.

#include "engine/scene/SceneObject.h"
#include "ui/tutorials/FTUXDemoWindow.h"

namespace KVQ::Pairsnap {

class PSQFTUXWindow : public FTUXDemoWindow {
 public:
  enum class Type { NEW_PLAYER, CHEST_OBJECT, COLLECTION_OBJECT };

  Type type = Type::NEW_PLAYER;
  Ref<SceneObject> boardMask;  // a glow behind what is explained
  Ref<Label> stepText;         // its parent is the card
  Ref<SceneObject> chestTooltTip;
  Ref<Button> chestTooltTipButton;

  static std::string Rule();  // the last step
  void SetupStep(int step);
  float SecondsToRead() const;  // what is still to be granted to the sentence that stands
  void CloseWindow();

  void OnStart() override;
  void OnUpdate() override { FollowBoard(); }

 private:
  void InitFTUX();
  void InitTimedObjectFTUX();
  void ShowTooltip();
  void FollowBoard();

  double toldAt_ = 0;
};

}  // namespace KVQ::Pairsnap
