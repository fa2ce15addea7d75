#pragma once
// One of the three power-ups below the picture-pair board: it shows the price and passes the press
// on to PSQGameplayController.

#include "engine/data/Names.h"
#include "engine/scene/Component.h"

namespace KVQ::Pairsnap {

class PSQHintButton : public Component {
 public:
  enum class HintType { Shuffle, ChangeImages, Hint };

  HintType hintType = HintType::Shuffle;
  Ref<Label> costText;
  Ref<SceneObject> coin;  // beside it
  Ref<Button> button;

  int HintCost() const;  // nothing while a bought hint is on the board
  void OnClickButton();

  void OnCreated() override;
  void OnStart() override;

 private:
  void ShowCost();
};

}  // namespace KVQ::Pairsnap

ENUM_NAMES(KVQ::Pairsnap::PSQHintButton::HintType, Shuffle, ChangeImages, Hint)
