/*
 * Shows one of two short notices during a level: the goal nearest to its target, or that a reward
 * can be collected. The caller picks the routine through a member pointer before OnStart, which
 * then starts it. Each routine brings its panel in, waits, takes it out and closes the flyout; the
 * end of the level or a touch closes it sooner.
 */
#include "features/goals/WGChallengeFlyout.h"

#include "app/behavior/MetaGameBehavior.h"
#include "common/AmountText.h"
#include "common/Localization.h"
#include "engine/data/Log.h"
#include "engine/data/Random.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "features/goals/WGChallengeButton.h"
#include "features/goals/WGChallengeController.h"
#include "features/goals/WGChallengeDefinition.h"
#include "features/goals/WGChallengeWindow.h"
#include "ui/audio/Play.h"
#include "ui/windows/KVQWindow.h"
#include "words/board/WordRegion.h"
#include "words/flow/MainController.h"

DESCRIBE(WGChallengeFlyout, Component) {
  REQUIRED(progressFlyout, completeFlyout, progressText, progressPicture, progressBar,
           completeText);
}

// The sound plays at the moment of the choice, while the panel waits for OnStart.
void WGChallengeFlyout::PlayCompleteFlyout() {
  onStartAction = &WGChallengeFlyout::DoCompleteFlyout;
  PlaySound("Challenge Complete");
}

std::string WGChallengeFlyout::goalName(ChallengeType type) {
  const PerChallengeInfo* const info = WGChallengeDefinition::getInfoForType(type);
  return info ? info->name() : "ERROR";
}

void WGChallengeFlyout::OnStart() {
  // On a board that is already solved, no routine starts and no level event is bound.
  if (const WordRegion* const board = WordRegion::instance(); board && board->solved())
    return OnDisplayComplete();  // the button that it points at leaves with the level
  if (MainController* const level = MainController::instance())
    level->onBeforeLevelComplete.Add(this, &WGChallengeFlyout::OnBeforeLevelComplete);
  if (onStartAction) StartRoutine((this->*onStartAction)());
}

// Of several that are equally close, any.
void WGChallengeFlyout::ShowClosestGoal() {
  // A copy, since the shuffle must not reorder the controller's own list.
  std::vector<ChallengeTask> tasks = WGChallengeController::Instance()->getAllTasks();
  if (tasks.empty()) return;
  Random().Shuffle(tasks);
  // max_element gives the first of equal maxima, so the shuffle decides: of 0.4, 0.8 and 0.8, one
  // of the last two. The result is dereferenced, hence the return above on an empty list.
  const ChallengeTask& task = *std::ranges::max_element(tasks, {}, &ChallengeTask::getPercent);
  progressText->SetText(Format("{0} {1}/{2}", goalName(task.subject), AmountText(task.progress),
                               AmountText(task.target)));
  progressBar->SetFill(task.getPercent());
  if (const PerChallengeInfo* const info = WGChallengeDefinition::getInfoForType(task.subject))
    progressPicture->SetSprite(info->picture());
}

Routine WGChallengeFlyout::ProgressAnim() {
  // Text and bar are filled before the panel turns active. The whole run takes 0.3 + 0.2 + 2.8 +
  // 0.2 + 0.3 = 3.8 seconds.
  ShowClosestGoal();
  progressFlyout->SetActive(true);
  co_await Seconds(0.3);
  co_await Tween::MoveY(progressFlyout, 0, 0.2f);
  co_await Seconds(2.8);
  co_await Tween::MoveY(progressFlyout, 333, 0.2f);
  co_await Seconds(0.3);
  OnDisplayComplete();
}

Routine WGChallengeFlyout::DoCompleteFlyout() {
  const auto* const button = Scenes::FindFirst<WGChallengeButton>();
  if (!button) {
    Log::Error(
        "Trying to display the Challenge Complete flyout but the challenge button is not present");
    OnDisplayComplete();
    co_return;
  }
  // From here on OnUpdate keeps the panel on the button. In the progress notice this stays null,
  // and completeFlyout is not moved.
  uiButton = button->object();
  completeText->SetText(Localization::Localize("rewards_avail", "Rewards Available!"));
  completeFlyout->SetScale(0);
  completeFlyout->SetActive(true);
  co_await Seconds(0.05);
  co_await Tween::Scale(completeFlyout, 1, 0.1f);
  co_await Seconds(5);
  co_await Tween::Scale(completeFlyout, 0, 0.1f);
  co_await Seconds(0.15);
  OnDisplayComplete();
}

void WGChallengeFlyout::OnUpdate() {
  if (uiButton) completeFlyout->SetWorldPosition(uiButton->worldPosition());
}

void WGChallengeFlyout::OnPointerDown(const Pointer&) {
  OnDisplayComplete();
  MetaGame().ShowPanelryMonolith<WGChallengeWindow>();
}

void WGChallengeFlyout::OnDisplayComplete() {
  KVQWindow::CloseWindow(object());
}
