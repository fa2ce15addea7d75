#pragma once
// The play button of the lobby: it says PLAY, later also the level that comes next, and leads
// there. Games with other words on it derive from it.

#include "common/controls/MyButton.h"

class ButtonPlayGame : public MyButton {
 public:
  Ref<Label> buttonLabel;
  Ref<Label> levelLabel;          // below it; without one, the level stands in place of PLAY
  Ref<SceneObject> noGameNotice;  // takes the button's place in a game that has no game scene

  void OnLocalize() { SetupPlayText(); }

  void OnStart() override;
  void OnButtonClick() override;

 protected:
  virtual void SetupPlayText();
};
