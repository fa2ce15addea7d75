#include "features/wordiq/screens/WordIQMilestoneDisplay.h"

#include "common/MetricSystem.h"
#include "engine/ui/graphics/Image.h"
#include "features/wordiq/WordIQManagerUI.h"

#include <algorithm>

using This = WordIQMilestoneDisplay;
static const auto described = Describe<This, Component>("WordIQMilestoneDisplay")
                                  .Required("mortarBoard", &This::mortarBoard)
                                  .Field("milestoneHexColors", &This::milestoneHexColors);

void This::UpdateMilestoneDisplay(int newMilestoneIndex) {
  if (const SpriteRef themed = WordIQManagerUI::MilestoneColorableSprite())
    mortarBoard->SetSprite(themed);
  if (milestoneHexColors.empty()) return;
  const int last = static_cast<int>(milestoneHexColors.size()) - 1;
  const std::string& hex = milestoneHexColors[std::clamp(newMilestoneIndex, 0, last)];
  mortarBoard->SetColor(MetricSystem::HexToColor(hex == "GOLD" ? "FFD700" : hex));
}
