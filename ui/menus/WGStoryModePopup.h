#pragma once
// Asks the player once which kind of story the game should tell, and thanks for the answer.

#include "ui/windows/Popup.h"

#include <vector>

class WGStoryModePopup : public Popup {
 public:
  Ref<SceneObject> letter_group;  // the question
  Ref<Label> title, message;
  Ref<Button> close_button;
  Ref<Label> close_text_no_thanks, close_text_just_for_puzzles;
  std::vector<Ref<Button>> response_buttons;
  std::vector<Ref<Label>> response_buttons_text;  // in the same order
  Ref<SceneObject> feedback_group;                // the thanks
  Ref<Button> continue_button;
  Ref<Label> feedback_message;

  void OnCreated() override;

 private:
  void PrepFeedback();
  void OnDialogClick(size_t index);
  void OnFeedbackSelected();
};
