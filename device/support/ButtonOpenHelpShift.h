#pragma once
// A button that opens the support desk's questions and answers. Players whom the server has marked
// as trolls do not see it.

#include "common/controls/MyButton.h"

class ButtonOpenHelpShift : public MyButton {
 public:
  bool isFeedbackPrompt = false;

  void OnButtonClick() override;
  void OnStart() override;
  void OnEnabled() override;
};
