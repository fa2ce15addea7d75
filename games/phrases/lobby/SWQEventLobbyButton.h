#pragma once
// The card of events in the phrase lobby.

#include "events/frame/buttons/QuizEventButton.h"

class SWQEventLobbyButton : public QuizEventButton {
 protected:
  std::string Header() const override { return QuizEventButton::Header() + ":"; }
};
