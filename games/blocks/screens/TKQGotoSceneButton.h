#pragma once
// The lobby's way into Challenge, which takes a player with a life, or into Zen, which only players
// of bucket B see.

#include "app/scenes/ButtonGotoScene.h"

namespace Tessarock {

class TKQGotoSceneButton : public ButtonGotoScene {
 public:
  Ref<Label> buttonLabel;

  static bool CanProceedToGame();

  void OnStart() override;
  void OnButtonClick() override;

 private:
  void Refresh();
};

}  // namespace Tessarock
