#pragma once
// The power-ups that change the question itself, and the window of their tutorials.

#include "games/trivia/powerups/QZRPowerupButton.h"
#include "ui/windows/Popup.h"

// 50/50: two wrong answers go.
class QZRHintButton : public QZRPowerupButton {
 public:
  QZRHintButton() : QZRPowerupButton(QZRPowerupType::REMOVE_WRONG_ANSWERS) {}
  bool IsPowerupAvailable() const override;

 protected:
  std::string_view pref_ftux_shown_key() const override {
    return "ftux_remove_incorrect_hint_shown";
  }
  void OnPowerupSuccess() override;
  std::string GetFtuxText() const override;
};

// Another question, once in a row, in the time that is left.
class QZRRerollQuestionButton : public QZRPowerupButton {
 public:
  QZRRerollQuestionButton() : QZRPowerupButton(QZRPowerupType::REROLL_QUESTION) {}
  bool IsPowerupAvailable() const override;

 protected:
  std::string_view pref_ftux_shown_key() const override { return "ftux_reroll_question_shown"; }
  void OnPowerupSuccess() override;
  std::string GetFtuxText() const override;
  bool IsEligibleToShowInQOTD() const override { return false; }
};

// No power-up adds time, so this one keeps out of sight.
class QZRMoreTimeButton : public MyButton {
 public:
  void OnButtonClick() override {}
  void OnCreated() override { object()->SetActive(false); }
};

class QZRPowerupFtuxWindow : public Popup {
 public:
};
