/*
 * Enables or disables the Image beside the blocker, and does nothing while no blocker exists.
 */
#include "games/trivia/screen/QZRScreenBlocker.h"

#include "engine/ui/graphics/Image.h"

DESCRIBE(QZRScreenBlocker, Component) {}

void QZRScreenBlocker::SetActive(bool active) {
  if (const auto* const blocker = Instance()) blocker->Get<Image>()->SetEnabled(active);
}
