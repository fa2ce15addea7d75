/*
 * Fills the window that explains the event, with a button that closes it.
 */
#include "games/trivia/events/crazy/QZRCrazyCategoriesPopup.h"

#include "common/Localization.h"
#include "engine/scene/Type.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "games/trivia/events/crazy/QZRCrazyCategoriesEventHandler.h"

DESCRIBE(QZRCrazyCategoriesPopup, PrizePopup) {
  REQUIRED(continueButton, descriptionText, continueButtonText);
}

void QZRCrazyCategoriesPopup::OnEnabled() {
  continueButton->clicked.Set(this, [this] { Close(); });
  continueButtonText->SetText(Localization::Localize("okay_upper", "OKAY"));
  // Without a handler the label keeps the text it already has; the button is set up before this
  // and works either way.
  if (const auto& event = QZRCrazyCategoriesEventHandler::Instance)
    descriptionText->SetText(event->Description());
}
