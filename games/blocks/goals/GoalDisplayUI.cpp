#include "games/blocks/goals/GoalDisplayUI.h"

#include "games/blocks/board/GamePlay.h"

namespace Tessarock {

using This = GoalDisplayUI;

static const auto described = Describe<This, Component>("GoalDisplayUI")
                                  .Required("goalDisplayIconMoldkit", &This::goalDisplayIconMoldkit)
                                  .Required("displayContainer", &This::displayContainer);

void This::InitKestrelSingleton() {
  if (GamePlay* const game = GamePlay::Instance())
    game->OnLevelDataInitialized.Add(this, &This::OnLevelDataInitialized);
}

void This::OnLevelDataInitialized(const Level& level) {
  for (const GoalDisplayIcon* const icon : std::exchange(goalDisplayIconList, {}))
    if (icon) icon->object()->Destroy();
  for (const Goal& goal : level.goals) {
    auto* const icon =
        SceneObject::Copy(goalDisplayIconMoldkit, displayContainer)->Get<GoalDisplayIcon>();
    icon->Initialize(goal);
    icon->EnableButton();
    goalDisplayIconList.push_back(icon);
  }
}

}  // namespace Tessarock
