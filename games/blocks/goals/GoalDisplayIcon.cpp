/*
 * Shows one goal and plays the change when its count moves. Initialize chooses picture, size and
 * colour and sets the number without animation; from then on the game's progress event leads to
 * RefreshUI for the goal of the same type and colour. Both ways share left_, the number last asked
 * for, and change_, the running animation, which is stopped before another state is shown.
 */
#include "games/blocks/goals/GoalDisplayIcon.h"

#include "app/behavior/MetaGameBehavior.h"
#include "engine/ui/Sprites.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "engine/ui/graphics/Particles.h"
#include "games/blocks/board/GamePlay.h"
#include "games/blocks/board/GameReferenceData.h"
#include "games/blocks/popups/TKQGoalTooltipPopup.h"
#include "ui/audio/Play.h"

namespace Tessarock {

std::string ToText(const GoalIconSprite& icon) {
  return Concat(icon.goalType, " ", ::ToText(icon.goalSprite));
}

bool FromText(std::string_view text, GoalIconSprite& icon) {
  const std::vector<std::string> words = Split(Trim(text), " ", EmptyParts::Drop);
  // A sprite path with a space in it would make three words and be refused.
  return words.size() == 2 && ::FromText(words[0], icon.goalType) &&
         ::FromText(words[1], icon.goalSprite);
}

DESCRIBE(GoalDisplayIcon, Component) {
  REQUIRED(icon, label, checkmarkIcon, newText, button, particles, container);
  FIELDS(iconDesiredHeight, goalIconList);
}

void GoalDisplayIcon::OnCreated() {
  button->clicked.Add(this, &GoalDisplayIcon::ShowTooltip);
  GamePlay* const game = GamePlay::Instance();
  // Without a game the icon keeps the number it was given, but a tap still works.
  if (!game) return;
  game->OnGoalProgressUpdated.Add(this, &GoalDisplayIcon::OnGoalProgressUpdated);
  game->OnGameOver.Add(this, &GoalDisplayIcon::OnGameOver);
}

void GoalDisplayIcon::Initialize(const Goal& goal) {
  goalType = goal.goalType;
  goalColor = Goal::IsGoalColorBased(goalType) ? goal.goalColorValue : BlockColorType::None;
  const auto look = std::ranges::find(goalIconList, goalType, &GoalIconSprite::goalType);
  // A goal type missing from the list gets an empty sprite.
  icon->SetSprite(look == goalIconList.end() ? SpriteRef() : look->goalSprite);
  icon->object()->SetSize({icon->object()->width(), iconDesiredHeight});
  GameReferenceData::Instance()->Paint(*icon, goalColor);
  // Goals with a colour become square, 108 by 108 by default; others keep their width.
  if (goalColor != BlockColorType::None) icon->object()->SetSize(Vec2{1, 1} * iconDesiredHeight);
  // Comes after the general sizing and painting, so that its own tint and native size remain.
  if (goalType == Goal::GoalType::ClearJellies) {
    icon->SetColor({0.7f, 0.77f, 0.78f, 1});
    icon->SetNativeSize();
  }
  RefreshUIInstant(goal);
}

void GoalDisplayIcon::RefreshUIInstant(const Goal& goal) {
  left_ = goal.left();
  // An animation cut short may leave the label shrunken, hence the full scale below.
  change_.Kill();
  label->object()->SetScale(1);
  ShowLeft();
}

void GoalDisplayIcon::ShowLeft() {
  label->SetText(::ToText(left_));
  label->object()->SetActive(left_ > 0);
  checkmarkIcon->object()->SetActive(left_ == 0);
}

void GoalDisplayIcon::RefreshUI(const Goal& goal) {
  // The event does not say which goal moved, so icons whose number is unchanged stop here without
  // particles.
  if (goal.left() == left_) return;
  left_ = goal.left();
  particles->Play();
  change_.Kill();
  Sequence change(this);
  // The text changes while the label is at scale 0, so the number is never seen to jump.
  change.Append(Tween::Scale(label->object(), 0, 0.15f)).Call(this, &GoalDisplayIcon::ShowLeft);
  if (left_ > 0) {
    change.Append(Tween::Scale(label->object(), 1, 0.15f));
  } else {
    // Must be 0 before ShowLeft switches the tick on, or it would flash at full size before
    // growing.
    checkmarkIcon->object()->SetScale(0);
    change.Call([] { PlaySound("BlocksGoal"); })
        .Append(Tween::Scale(checkmarkIcon->object(), 1, 0.25f).SetEase(Ease::kOutBack));
  }
  change_ = change;
}

void GoalDisplayIcon::EnableButton() {
  button->SetInteractable(true);
}

void GoalDisplayIcon::OnGoalProgressUpdated() {
  // Colour is compared only for goals that have one, so two RemoveBlocks goals of different
  // colours find their own icons.
  for (const Goal& goal : GamePlay::Instance()->currentLevel->goals)
    if (goal.goalType == goalType &&
        (!Goal::IsGoalColorBased(goalType) || goal.goalColorValue == goalColor))
      return RefreshUI(goal);
}

void GoalDisplayIcon::OnGameOver(bool success) {
  if (success) Tween::Jump(container, container->position(), 15, 1, 0.5f);
}

void GoalDisplayIcon::ShowTooltip() {
  if (auto* const tooltip = MetaGame().ShowPanelryMonolith<TKQGoalTooltipPopup>())
    tooltip->Initialize(object(), goalType, goalColor);
}

}  // namespace Tessarock
