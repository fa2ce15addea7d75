#pragma once
// The card of events as the quiz games have it. It follows a change at once, begins again with the
// first event when the one on show has gone, and has arrows only while there are several.

#include "events/frame/buttons/WGEventButton.h"

class QuizEventButton : public WGEventButton {
 protected:
  Routine UpdateDisplayDelayed() override;
  virtual std::string Header() const;
};
