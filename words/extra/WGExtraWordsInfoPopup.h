#pragma once
// Explains extra words. The list or the reward that it was opened from comes back afterwards.

#include "engine/scene/Component.h"

class WGExtraWordsInfoPopup : public Component {
 public:
  static void Open(Action onClose);  // behind the window shown
  void Init(Action onClose) { onClosePopup = std::move(onClose); }

  void OnDisabled() override;

 private:
  Action onClosePopup;
};
