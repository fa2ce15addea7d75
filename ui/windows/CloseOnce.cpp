/*
 * Closes the popup's window unless the popup is dead or already leaving.
 */
#include "ui/windows/CloseOnce.h"

#include "ui/windows/KVQWindow.h"

bool CloseOnce(const Component* popup) {
  auto* const window = popup->Get<KVQWindow>();
  if (!popup->alive() || window->leaving()) return false;
  window->CloseWindow();
  return true;
}
