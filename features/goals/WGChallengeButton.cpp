/*
 * Puts the goals button on the level's stage, with a badge that counts completed goals. The button
 * listens to the controller's progress notices and opens the goals window when clicked.
 */
#include "features/goals/WGChallengeButton.h"

#include "app/behavior/MetaGameBehavior.h"
#include "app/player/PlayerHooks.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/graphics/Particles.h"
#include "features/goals/WGChallengeController.h"
#include "features/goals/WGChallengeWindow.h"
#include "net/tracking/plugins/AmplitudePluginHelper.h"
#include "ui/stage/StageEntry.h"
#include "ui/stage/StagePart.h"

DESCRIBE(WGChallengeButton, MyButton) {
  REQUIRED(challengeProgressParticle);
}
static const StagePart part(kWordGames, StagePart::Goals, 10, "features/goals/Button",
                            [] { return MetaGame().supportsChallenges(); });

// How many rewards wait.
class GoalsBadge : public EntrySource {
  EntryState State() const override {
    const auto* const goals = WGChallengeController::Instance();
    // Counts goals that are complete and not yet collected, since collecting uses up their
    // progress.
    const auto due =
        goals ? std::ranges::count_if(goals->getAllTasks(), &ChallengeTask::isComplete) : 0;
    return {.badge = due > 0 ? ToText(due) : ""};
  }
};
DESCRIBE(GoalsBadge, EntrySource) {}

void WGChallengeButton::OnCreated() {
  WGChallengeController* const goals = WGChallengeController::Instance();
  // A locked button is hidden and does not listen, so reaching the unlock level later does not
  // bring this one back.
  if (!goals || !goals->Unlocked()) return object()->SetActive(false);
  goals->onAnyChallengeProgress.Add(this, &WGChallengeButton::OnProgressGained);
}

void WGChallengeButton::OnProgressGained(bool completed, ChallengeType) {
  // The flag is touched by completed progress alone. Ordinary progress, and each completion after
  // the first, plays the particles.
  if (completed && !std::exchange(hasShownCompletedThisScene, true))
    Tween::ShakeRotation(object(), 50, 0.7f, 20);
  else
    challengeProgressParticle->Play();
}

void WGChallengeButton::OnButtonClick() {
  using enum AmplitudePluginHelper::FeatureAccessPoints;
  MyButton::OnButtonClick();
  // Set before the window opens, with a separate value for the daily challenge.
  AmplitudePluginHelper::lastFeatureAccessPoint = PlayerHooks::Get().playingDailyChallenge()
                                                      ? goals_dc_goal_button
                                                      : goals_gameplay_goal_button;
  MetaGame().ShowPanelryMonolith<WGChallengeWindow>();
}
