/*
 * Fills the window from the event handler when it starts and then looks for a reward to hand over.
 * OnStart picks the finished or the unfinished view. If the handler has NeedToShowProgress set,
 * the bar first counts up and TryShowRewardFlow follows at its end; otherwise that method runs at
 * once. It either moves a reached reward to the middle and has the handler open the reward's
 * window, or lifts the block that keeps the level from completing. The refreshed signal updates
 * the timer alone.
 */
#include "games/forest/events/island/IslandParadiseProgressPopup.h"

#include "app/behavior/MetaGameBehavior.h"
#include "common/ClockText.h"
#include "common/Localization.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/Slider.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "events/frame/kit/TimeLeft.h"
#include "games/forest/events/island/IslandParadiseEventHandler.h"
#include "games/forest/screen/ForestPopups.h"
#include "words/board/WordRegion.h"

DESCRIBE(IslandParadiseProgressPopup, EventPopup) {
  REQUIRED(progressBar, progressText, rewardAmountText, collectAmountText, collectAmountText2,
           buttonText, timerText, rewardAmountText1, rewardAmountText2, rewardAmountText3,
           rewardGroup, collectTextSymbol, centerTransform, rewardIconImage, playButton, okButton);
  FIELDS(iconCoins, iconGold, iconFood);
}

IslandParadiseEventHandler* IslandParadiseProgressPopup::handler() const {
  return window().handler<IslandParadiseEventHandler>();
}

void IslandParadiseProgressPopup::OnStart() {
  IslandParadiseEventHandler* const event = handler();
  if (!event) return Close();
  okButton->clicked.Add(this, &IslandParadiseProgressPopup::Close);
  playButton->clicked.Add(this, &IslandParadiseProgressPopup::OnMainButtonClicked);
  // Decides the view once for this opening. It also guards ShowNextReward, which dereferences the
  // current reward without a check and so must not run when none is left.
  const bool done = event->HasCollectedAllRewards();
  okButton->object()->SetActive(done);
  playButton->object()->SetActive(!done);
  done ? ShowCompleted() : ShowNextReward(*event);
  rewardAmountText1->SetText(ToText(event->econ.points1Symbol));
  rewardAmountText2->SetText(ToText(event->econ.points2Symbol));
  rewardAmountText3->SetText(ToText(event->econ.points3Symbol));
  buttonText->SetText(Groveline::LevelText(MetaGame().PlayerLevel()));
  window().refreshed.Add(this, &IslandParadiseProgressPopup::SetTimer);
  SetTimer();
  // With everything collected there is no next target to count towards, so the count is skipped
  // even if it was asked for.
  event->NeedToShowProgress && !done ? ShowProgress() : TryShowRewardFlow();
}

void IslandParadiseProgressPopup::ShowCompleted() {
  collectAmountText->SetText(Localization::Localize("island_done_1", "Congratulations, you have"));
  collectAmountText2->SetText(Localization::Localize("island_done_2", "collected all prizes!"));
  collectTextSymbol->SetActive(false);
  HideRewardGroup();
  // One of one gives a full bar without asking the handler for a requirement.
  SetProgressBar(1, 1);
  progressText->SetText(Localization::Localize("points_completed_exclaim", "COMPLETED!"));
}

void IslandParadiseProgressPopup::ShowNextReward(IslandParadiseEventHandler& event) {
  const LDQEventRewardData reward = *event.GetCurrentReward();
  // Points can run past the target, so the display is capped: 25 points towards 20 show as 20/20
  // and a full bar.
  const int shown = std::min(event.PointsCollected(), reward.pointsReq);
  collectAmountText->SetText(
      Format(Localization::Localize("island_collect", "Collect {0}"), reward.pointsReq));
  collectAmountText2->SetText(Localization::Localize("island_to_win", "to win prizes!"));
  ShowRewardGroup();
  rewardAmountText->SetText(ToText(reward.rewardQty));
  // Indexed by the number of the reward type, so the order must follow that enum. Types 0 and 2
  // have no icon here, and a type above 4 would read past the end.
  const SpriteRef icons[] = {nullptr, iconCoins, nullptr, iconGold, iconFood};
  rewardIconImage->SetSprite(icons[static_cast<int>(reward.rewardType)]);
  SetProgressBar(static_cast<float>(shown), reward.pointsReq);
  SetProgressText(shown, reward.pointsReq);
}

void IslandParadiseProgressPopup::SetProgressBar(float points, int required) {
  // The requirement is the divisor and must not be zero; 5 of 20 sets the bar to 0.25.
  progressBar->SetValue(points / static_cast<float>(required));
  progressBar->fill->SetActive(points > 0);
}

void IslandParadiseProgressPopup::SetProgressText(int points, int required) {
  progressText->SetText(Format("{0}/{1}", points, required));
}

void IslandParadiseProgressPopup::SetTimer() {
  timerText->SetText(GetTimerText());
}

std::string IslandParadiseProgressPopup::GetTimerText() const {
  // Without a handler the text is that of an empty time span.
  return ClockText::Days(handler() ? TimeLeft::Until(handler()->TimeExpire()) : TimeSpan());
}

// ---- from reward to reward ----

void IslandParadiseProgressPopup::ShowProgress() {
  const int required = handler()->PointsRequired();
  // Capped like the resting display, so the count stops at the target and not beyond it.
  const auto end = static_cast<float>(std::min(handler()->PointsCollected(), required));
  const auto show = [this, required](float points) {
    SetProgressBar(points, required);
    SetProgressText(static_cast<int>(points), required);
  };
  show(0);
  // The time grows with the share that is filled, at two seconds for a whole bar: 15 of 20 points
  // take 15 / 20 * 2 = 1.5 seconds.
  Tween::Number(this, 0, end, end / static_cast<float>(required) * 2, show)
      .OnComplete(this, &IslandParadiseProgressPopup::TryShowRewardFlow);
}

void IslandParadiseProgressPopup::TryShowRewardFlow() {
  IslandParadiseEventHandler* const event = handler();
  if (!event) return;
  // Cleared before anything else is opened, so the count is not repeated when this window comes
  // back after a reward.
  event->NeedToShowProgress = false;
  // This returns early, so the level's blocker stays in place while a reached reward is still
  // being handed over.
  if (event->IsRewardReadyToCollect())
    return PlayRewardSequence({this, &IslandParadiseProgressPopup::ShowRewardCollection});
  if (WordRegion* const board = WordRegion::instance(); board && !event->HasCollectedAllRewards())
    board->RemoveLevelCompleteBlocker(LevelCompleteBlockerType::EVENT_POINT_GAIN_V2);
}

void IslandParadiseProgressPopup::PlayRewardSequence(Action onComplete) {
  // The window is held and its play button disabled for the 1.2 seconds of the sequence, so the
  // player cannot leave for a level halfway through.
  window().Hold(true);
  playButton->SetInteractable(false);
  SceneObject* const copy = SceneObject::Copy(rewardGroup, centerTransform);
  copy->SetAnchor({0.5f, 0.5f});
  // The copy has a new parent and anchor, so it is put back where the group stands. It can then
  // take the group's place unseen and glide to the zero position, the middle of centerTransform.
  copy->SetWorldPosition(rewardGroup->worldPosition());
  HideRewardGroup();
  Sequence(this)
      .Append(Tween::MoveAnchored(copy, {}, 0.7f))
      .Append(Tween::Scale(copy, 1.93f, 0.5f))
      .Call(this, [this, copy, onComplete] {
        // The reward's window is asked for first, while this one still stands, and this one steps
        // aside last.
        onComplete();
        copy->Destroy();
        window().StepAside();
      });
}

void IslandParadiseProgressPopup::ShowRewardCollection() {
  if (handler()) handler()->ShowRewardCollection();
}

// ---- leaving ----

void IslandParadiseProgressPopup::OnMainButtonClicked() {
  // Captures nothing of this window, so it can still be called once the window is gone.
  window().toLevel = [] { MetaGame().LoadScene(SceneType::Game, false); };
  window().Play();
}
