/*
 * Hides its object at the start if its door isn't offered; a click opens the door, then closes the
 * window.
 */
#include "ui/windows/ButtonOpenWindow.h"

#include "engine/scene/Type.h"
#include "ui/windows/Doors.h"
#include "ui/windows/KVQWindow.h"

DESCRIBE(ButtonOpenWindow, MyButton) {
  FIELDS(window, selfWindow, closeSelf);
}

void ButtonOpenWindow::OnStart() {
  MyButton::OnStart();
  if (!selfWindow)
    if (const auto* const above = object()->GetAbove<KVQWindow>()) selfWindow = above->object();
  if (!door().empty() && !Doors::Offers(door(), Visit::Button)) object()->SetActive(false);
}

void ButtonOpenWindow::OnButtonClick() {
  // Comes before the close, so that the new window is queued when this one leaves.
  if (!door().empty()) Doors::Open(door(), {.showNext = selfWindow && closeSelf});
  if (closeSelf) KVQWindow::CloseWindow(selfWindow);
  MyButton::OnButtonClick();
}
