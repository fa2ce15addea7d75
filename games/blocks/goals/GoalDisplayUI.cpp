/*
 * Rebuilds the row of icons whenever the game announces a level's data, with one copy of the mould
 * for each goal, in the level's order.
 */
#include "games/blocks/goals/GoalDisplayUI.h"

#include "games/blocks/board/GamePlay.h"

namespace Tessarock {

DESCRIBE(GoalDisplayUI, Component) {
  REQUIRED(goalDisplayIconMoldkit, displayContainer);
}

void GoalDisplayUI::InitKestrelSingleton() {
  if (GamePlay* const game = GamePlay::Instance())
    game->OnLevelDataInitialized.Add(this, &GoalDisplayUI::OnLevelDataInitialized);
}

void GoalDisplayUI::OnLevelDataInitialized(const Level& level) {
  // The list is emptied first, so it holds no old icon while they are destroyed.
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
