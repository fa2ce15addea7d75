/*
 * Builds button captions, splits a place between two labels, and works out one side's share of a
 * bar.
 */
#include "social/contests/ContestText.h"

#include "app/behavior/MetaGameBehavior.h"
#include "common/Localization.h"
#include "common/Ordinal.h"
#include "engine/data/Text.h"
#include "engine/ui/graphics/Label.h"

#include <algorithm>

std::string ContestText::PlayLevel() {
  return Format(Localization::Localize("level_#_upper", "LEVEL {0}"), MetaGame().PlayerLevel());
}

std::string ContestText::Continue() {
  return Localization::Localize("continue_upper", "CONTINUE");
}

void ContestText::ShowPlace(int place, Label& number, Label& ending) {
  const std::string ordinal = Ordinal::AddOrdinal(place);
  // A sign goes into the number's label, and the other is set to empty so that no earlier ending
  // stays.
  const bool sign = ordinal == "." || ordinal == "º";
  number.SetText(Concat(place, sign ? ordinal : ""));
  ending.SetText(sign ? "" : ordinal);
}

// 30 against 10 gives 0.75, 5 against 0 is held at 0.9, and two sides without points get 0.5.
float ShareOfBar(int mine, int theirs) {
  const float left = std::max(mine, 0), right = std::max(theirs, 0);
  return left + right > 0 ? std::clamp(left / (left + right), 0.1f, 0.9f) : 0.5f;
}
