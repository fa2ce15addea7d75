/*
 * Builds one row for each goal and pays out the reached ones. SetupUI runs whenever the window is
 * enabled, after a tweet and after the coin animation, and refills rows that RowOf makes once and
 * keeps. A click on collect pays through the controller first, then plays the coins, and then
 * redraws with the next target.
 */
#include "features/goals/WGChallengeWindow.h"

#include "common/coins/GridCoinCollectAnimationInstantiator.h"
#include "common/resources/MoldkitLoader.h"
#include "engine/data/Log.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "features/goals/WGChallengeController.h"
#include "features/goals/WGChallengeDefinition.h"
#include "features/goals/WGChallengeProgressDisplay.h"

DESCRIBE(WGChallengeWindow, Popup) {
  REQUIRED(progressDisplayParent, checkLaterMessage, gridCoinAnimator, coinRewardText);
  FIELDS(_progressDisplayMoldkit);
}

void WGChallengeWindow::SetupUI() {
  WGChallengeController* const goals = WGChallengeController::Instance();
  if (!goals) {
    Log::Error("can't init challenge window without an active challenge tracker");
    return Close();
  }
  coinRewardText->SetText(ToText(goals->challengeReward()));
  // Hidden first, then shown again by the first goal in the loop that is not listed.
  checkLaterMessage->SetActive(false);
  for (const ChallengeTask& task : goals->getAllTasks()) {
    const PerChallengeInfo* const info = WGChallengeDefinition::getInfoForType(task.subject);
    if (!info)
      return Log::Warning("trying to display progress for ", task.id, " but type does not exist");
    WGChallengeProgressDisplay& row = RowOf(task.subject);
    // A complete goal stays listed even while it is closed, so that its reward can still be
    // collected.
    const bool listed = goals->CheckChallengeAvailable(task.subject) || task.isComplete();
    row.object()->SetActive(listed);
    if (listed)
      row.Init(task, *this, *info);
    else
      checkLaterMessage->SetActive(true);
  }
}

// Loaded on first need and kept, unless the field was filled beforehand.
SceneObject* WGChallengeWindow::ProgressDisplayMoldkit() {
  if (!_progressDisplayMoldkit)
    _progressDisplayMoldkit =
        MoldkitLoader::LoadMoldkit("AchievementGoals", TypeName<WGChallengeProgressDisplay>());
  return _progressDisplayMoldkit;
}

WGChallengeProgressDisplay& WGChallengeWindow::RowOf(ChallengeType type) {
  // The map makes an empty entry for a new type, and the reference to it stays valid when other
  // rows are added.
  Ref<WGChallengeProgressDisplay>& row = progressDisplays[type];
  if (row) return *row;
  SceneObject* const made = SceneObject::Copy(ProgressDisplayMoldkit(), progressDisplayParent);
  made->SetName(NameOf(type));
  row = made->Get<WGChallengeProgressDisplay>();
  // Bound here and not in SetupUI, which runs again and again: one click must lead to one call.
  row->getButton()->clicked.Add(this, [this, type] { OnClickCollect(type); });
  return *row;
}

void WGChallengeWindow::OnClickCollect(ChallengeType type) {
  WGChallengeController& goals = *WGChallengeController::Instance();
  // The flag is tested first, so a click during the animation does not reach the payment.
  if (waitForAnimation || !goals.TryCompleteChallenge(type)) return;
  waitForAnimation = true;
  Button* const button = RowOf(type).getButton();
  button->SetInteractable(false);
  gridCoinAnimator->PlayGain(goals.challengeReward(), {this, &WGChallengeWindow::OnCollectComplete},
                             button->object()->Find("Coin"));
}

void WGChallengeWindow::OnCollectComplete() {
  // Cleared even if the window no longer runs; otherwise a later opening could not collect.
  waitForAnimation = false;
  if (running()) SetupUI();
}
