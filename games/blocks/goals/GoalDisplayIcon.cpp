#include "games/blocks/goals/GoalDisplayIcon.h"

#include "app/behavior/MetaGameBehavior.h"
#include "engine/ui/Sprites.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "engine/ui/graphics/Particles.h"
#include "games/blocks/Timberlyn.h"
#include "games/blocks/board/GamePlay.h"
#include "games/blocks/board/GameReferenceData.h"
#include "games/blocks/popups/TKQGoalTooltipPopup.h"

namespace Tessarock {

using This = GoalDisplayIcon;

std::string ToText(const GoalIconSprite& icon) {
  return Concat(icon.goalType, " ", ::ToText(icon.goalSprite));
}

bool FromText(std::string_view text, GoalIconSprite& icon) {
  const std::vector<std::string> words = Split(Trim(text), " ", EmptyParts::Drop);
  return words.size() == 2 && ::FromText(words[0], icon.goalType) &&
         ::FromText(words[1], icon.goalSprite);
}

static const auto described = Describe<This, Component>("GoalDisplayIcon")
                                  .Required("icon", &This::icon)
                                  .Required("label", &This::label)
                                  .Required("checkmarkIcon", &This::checkmarkIcon)
                                  .Required("newText", &This::newText)
                                  .Required("button", &This::button)
                                  .Field("iconDesiredHeight", &This::iconDesiredHeight)
                                  .Required("particles", &This::particles)
                                  .Required("container", &This::container)
                                  .Field("goalIconList", &This::goalIconList);

void This::OnCreated() {
  button->clicked.Add(this, &This::ShowTooltip);
  GamePlay* const game = GamePlay::Instance();
  if (!game) return;
  game->OnGoalProgressUpdated.Add(this, &This::OnGoalProgressUpdated);
  game->OnGameOver.Add(this, &This::OnGameOver);
}

void This::Initialize(const Goal& goal) {
  goalType = goal.goalType;
  goalColor = Goal::IsGoalColorBased(goalType) ? goal.goalColorValue : BlockColorType::None;
  const auto look = std::ranges::find(goalIconList, goalType, &GoalIconSprite::goalType);
  icon->SetSprite(look == goalIconList.end() ? SpriteRef() : look->goalSprite);
  icon->object()->SetSize({icon->object()->width(), iconDesiredHeight});
  GameReferenceData::Instance()->Paint(*icon, goalColor);
  if (goalColor != BlockColorType::None) icon->object()->SetSize(Vec2{1, 1} * iconDesiredHeight);
  if (goalType == Goal::GoalType::ClearJellies) {
    icon->SetColor({0.7f, 0.77f, 0.78f, 1});
    icon->SetNativeSize();
  }
  RefreshUIInstant(goal);
}

void This::RefreshUIInstant(const Goal& goal) {
  left_ = goal.left();
  change_.Kill();
  label->object()->SetScale(1);
  ShowLeft();
}

void This::ShowLeft() {
  label->SetText(::ToText(left_));
  label->object()->SetActive(left_ > 0);
  checkmarkIcon->object()->SetActive(left_ == 0);
}

void This::RefreshUI(const Goal& goal) {
  if (goal.left() == left_) return;
  left_ = goal.left();
  particles->Play();
  change_.Kill();
  Sequence change(this);
  change.Append(Tween::Scale(label->object(), 0, 0.15f)).Call(this, &This::ShowLeft);
  if (left_ > 0) {
    change.Append(Tween::Scale(label->object(), 1, 0.15f));
  } else {
    checkmarkIcon->object()->SetScale(0);
    change.Call([] { PlaySound("BlocksGoal"); })
        .Append(Tween::Scale(checkmarkIcon->object(), 1, 0.25f).SetEase(Ease::kOutBack));
  }
  change_ = change;
}

void This::EnableNewText() {
  newText->SetActive(true);
}

void This::EnableButton() {
  button->SetInteractable(true);
}

void This::OnGoalProgressUpdated() {
  for (const Goal& goal : GamePlay::Instance()->currentLevel->goals)
    if (goal.goalType == goalType &&
        (!Goal::IsGoalColorBased(goalType) || goal.goalColorValue == goalColor))
      return RefreshUI(goal);
}

void This::OnGameOver(bool success) {
  if (success) Tween::Jump(container, container->position(), 15, 1, 0.5f);
}

void This::ShowTooltip() {
  if (auto* const tooltip = MetaGame().ShowPanelryMonolith<TKQGoalTooltipPopup>(false))
    tooltip->Initialize(object(), goalType, goalColor);
}

}  // namespace Tessarock
