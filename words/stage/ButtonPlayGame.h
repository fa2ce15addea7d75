#pragma once
// The play button of the lobby: it says PLAY, later the level that comes next, and leads there.
// Games with other words on it derive from it.

#include "common/ui/MyButton.h"

class Label;

class ButtonPlayGame : public MyButton {
 public:
  Ref<Label> buttonLabel;  // optional

  void OnLocalize() { SetupPlayText(); }

  void OnStart() override;
  void OnButtonClick() override;

 protected:
  void SetupPlayText();
};
