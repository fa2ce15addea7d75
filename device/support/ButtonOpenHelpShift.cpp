#include "device/support/ButtonOpenHelpShift.h"

#include "app/App.h"
#include "app/player/Player.h"
#include "device/support/HelpshiftPlugin.h"

using This = ButtonOpenHelpShift;
static const auto described = Describe<This, MyButton>("ButtonOpenHelpShift")
                                  .Field("isFeedbackPrompt", &This::isFeedbackPrompt);

void This::OnStart() {
  MyButton::OnStart();
  OnEnabled();
}

void This::OnEnabled() {
  if (App::Player()->isTroll) object()->SetActive(false);
}

void This::OnButtonClick() {
  if (App::Player()->isTroll) return;
  MyButton::OnButtonClick();
  HelpshiftPlugin::Instance()->ShowFAQs();
}
