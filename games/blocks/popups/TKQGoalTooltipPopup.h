#pragma once
// Explains a goal, below its icon: when the icon is tapped, and once by itself for each kind.

#include "games/blocks/board/BlockColor.h"
#include "games/blocks/goals/Goal.h"
#include "ui/windows/Popup.h"

namespace Tessarock {

class TKQGoalTooltipPopup : public Popup {
 public:
  Ref<Button> closeButton;
  Ref<SceneObject> content, arrow;      // the content is all of it, to be lifted
  std::vector<Ref<SceneObject>> pages;  // by the number of the goal type
  std::vector<Ref<Image>> wanted;       // the blocks in the goal's colour
  Ref<SceneObject> card;
  Ref<Label> titleText, infoText;

  // In the frame in which the window is asked for.
  void Initialize(SceneObject* goalTransform, Goal::GoalType goalType, BlockColorType goalColor);
  void DisplayContent(Goal::GoalType goalType, BlockColorType goalColor);
  void OnCloseButtonClicked() { Close(); }
  static std::string Explain(const Goal& goal);

  void OnCreated() override;
  void OnStart() override;
  void OnUpdate() override { PointAtIcon(); }
  void OnDisabled() override;

 private:
  void PointAtIcon();

  Ref<SceneObject> goalIcon_;
};

}  // namespace Tessarock
