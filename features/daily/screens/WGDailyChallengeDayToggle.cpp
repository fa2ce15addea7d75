/*
 * Keeps one of two grounds active at a time and tints the number to match, so one call settles the
 * whole look.
 */
#include "features/daily/screens/WGDailyChallengeDayToggle.h"

#include "engine/scene/Type.h"
#include "engine/ui/graphics/Label.h"

DESCRIBE(WGDailyChallengeDayToggle, Component) {
  REQUIRED(number, complete_group, incomplete_group);
  FIELDS(complete_text_color, incomplete_text_color);
}

void WGDailyChallengeDayToggle::SetComplete(bool complete) {
  complete_group->SetActive(complete);
  incomplete_group->SetActive(!complete);
  number->SetColor(complete ? complete_text_color : incomplete_text_color);
}
