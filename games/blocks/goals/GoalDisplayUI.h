#pragma once
// The sign above the board, with an icon for each goal of the level.

#include "app/KestrelSingleton.h"
#include "games/blocks/goals/GoalDisplayIcon.h"

namespace Tessarock {

struct Level;

class GoalDisplayUI : public KestrelSingleton<GoalDisplayUI> {
 public:
  SceneObject* goalDisplayIconMoldkit = nullptr;
  Ref<SceneObject> displayContainer;

  const std::vector<Ref<GoalDisplayIcon>>& GoalDisplayIconList() const {
    return goalDisplayIconList;
  }
  void OnLevelDataInitialized(const Level& level);

 private:
  void InitKestrelSingleton() override;
  std::vector<Ref<GoalDisplayIcon>> goalDisplayIconList;
};

}  // namespace Tessarock
