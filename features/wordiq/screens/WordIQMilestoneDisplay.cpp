/*
 * Colours the badge by milestone index, after putting in the theme's own sprite if there is one.
 */
#include "features/wordiq/screens/WordIQMilestoneDisplay.h"

#include "common/MetricSystem.h"
#include "engine/ui/graphics/Image.h"
#include "features/wordiq/WordIQManagerUI.h"

#include <algorithm>

DESCRIBE(WordIQMilestoneDisplay, Component) {
  REQUIRED(mortarBoard);
  FIELDS(milestoneHexColors);
}

void WordIQMilestoneDisplay::UpdateMilestoneDisplay(int newMilestoneIndex) {
  if (const SpriteRef themed = WordIQManagerUI::MilestoneColorableSprite())
    mortarBoard->SetSprite(themed);
  if (milestoneHexColors.empty()) return;
  const int last = static_cast<int>(milestoneHexColors.size()) - 1;
  // With the ten default colours, index 12 takes the tenth and -1 the first. The check for an
  // empty list comes earlier because clamp needs a range that isn't reversed.
  const std::string& hex = milestoneHexColors[std::clamp(newMilestoneIndex, 0, last)];
  mortarBoard->SetColor(MetricSystem::HexToColor(hex == "GOLD" ? "FFD700" : hex));
}
