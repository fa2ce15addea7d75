#pragma once
// A short notice over the board, which goes by itself.

#include "engine/scene/Component.h"

namespace Pawlexa {

class PWQMessageBanner : public Component {
 public:
  Ref<FadeGroup> canvasGroup;
  Ref<Button> buttonClose;
  Ref<Label> labelMessage;

  void ShowMessage(std::string_view message);
  void SetVisible(bool isVisible);
  void OnCloseClicked() { SetVisible(false); }

  void OnCreated() override;

 private:
  Routine Play(bool isVisible);
  void TakeInput(bool takes);

  RoutineHandle canvasSeq;
};

}  // namespace Pawlexa
