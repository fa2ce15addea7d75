#pragma once
// The events of the trivia game, one at a time: the lobby's card, and the same as a bar on the
// category selection. That window makes way for the event's own, and comes back after it.

#include "events/frame/buttons/QuizEventButton.h"

class QZREventButtonLobby : public QuizEventButton {
 public:
  bool categorySelectPopupEventBar = false;
  // The bar's own; on the lobby the stage shows the progress.
  Ref<Image> progressFill;
  Ref<Label> progressText;

  void OnClick(bool connected) override;

 private:
  Routine UpdateDisplayDelayed() override;
  void LeaveSelection();
};
