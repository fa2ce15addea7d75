#pragma once
// One goal as a picture and the number that is left of it, or a tick. It stands above the board and
// in the popups before and after a level, and follows the game by itself.

#include "engine/draw/Sprite.h"
#include "engine/scene/Component.h"
#include "engine/scene/tweens/Tween.h"
#include "games/blocks/goals/Goal.h"

namespace Tessarock {

// In a template: "ClearRows games/blocks/board/goal-rows".
struct GoalIconSprite {
  Goal::GoalType goalType = Goal::GoalType::None;
  SpriteRef goalSprite;
};
std::string ToText(const GoalIconSprite& icon);
bool FromText(std::string_view text, GoalIconSprite& icon);

class GoalDisplayIcon : public Component {
 public:
  Ref<Image> icon;
  Ref<Label> label;
  Ref<Image> checkmarkIcon;
  Ref<SceneObject> newText;
  Ref<Button> button;
  float iconDesiredHeight = 108;
  Ref<Particles> particles;
  Ref<SceneObject> container;
  std::vector<GoalIconSprite> goalIconList;
  Goal::GoalType goalType = Goal::GoalType::None;
  BlockColorType goalColor = BlockColorType::None;

  SceneObject* Container() const { return container; }  // Nothing calls this yet.
  void Initialize(const Goal& goal);
  void RefreshUIInstant(const Goal& goal);
  void RefreshUI(const Goal& goal);
  void EnableNewText() { newText->SetActive(true); }
  void EnableButton();  // a tap then explains the goal

  void OnCreated() override;

 private:
  void OnGoalProgressUpdated();
  void OnGameOver(bool success);
  void ShowTooltip();
  void ShowLeft();

  int left_ = 0;
  Tween change_;
};

}  // namespace Tessarock
