/*
 * Checks isTroll when the button starts or is enabled and again at the click, so a mark that
 * arrives in between still keeps the questions closed.
 */
#include "device/support/ButtonOpenHelpShift.h"

#include "app/App.h"
#include "app/player/Player.h"
#include "device/support/HelpshiftPlugin.h"

DESCRIBE(ButtonOpenHelpShift, MyButton) {
  FIELDS(isFeedbackPrompt);
}

void ButtonOpenHelpShift::OnStart() {
  MyButton::OnStart();
  OnEnabled();
}

void ButtonOpenHelpShift::OnEnabled() {
  if (App::Player()->isTroll) object()->SetActive(false);
}

void ButtonOpenHelpShift::OnButtonClick() {
  if (App::Player()->isTroll) return;
  MyButton::OnButtonClick();
  HelpshiftPlugin::Instance()->ShowFAQs();
}
