#pragma once
// The hint button of the letter-tile game, with its price. In the first levels hints are free.

#include "common/controls/MyButton.h"

namespace KVQ::Tilewhirl {

class ZVTHintButton : public MyButton {
 public:
  Ref<Label> hintCostText;
  Ref<SceneObject> coin;  // beside a price

  static bool isFree();

  void OnButtonClick() override;
  void OnStart() override;

 private:
  void ShowPrice();
};

}  // namespace KVQ::Tilewhirl
