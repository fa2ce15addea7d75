/*
 * Draws the state of a ladder into a window. OnStart signs Refresh up for the window's changes and
 * draws once straight away. Refresh lets the subclass draw through Show and then sets the timer.
 * ShowLadder is there for Show to call: it fills in the bar and the reward, or turns to
 * ShowCompleted when there is no reward.
 */
#include "events/points/PointEventPopup.h"

#include "common/AmountText.h"
#include "common/Localization.h"
#include "common/MetricSystem.h"
#include "engine/scene/Type.h"
#include "engine/ui/controls/Slider.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "events/points/PointEventHandler.h"

DESCRIBE(PointEventPopup, EventPopup) {
  // These are used below without a null check, so a template has to supply them. An icon may be
  // missing.
  REQUIRED(progressBar, progressText, rewardAmountText, rewardIconImage, timerText);
  FIELDS(iconCoins, iconSpins, iconGold, iconGoldPrize, iconFood);
}

PointEventHandler* PointEventPopup::handler() const {
  return window().handler<PointEventHandler>();
}

void PointEventPopup::OnStart() {
  window().refreshed.Add(this, &PointEventPopup::Refresh);
  Refresh();
}

void PointEventPopup::Refresh() {
  if (!handler()) return;
  Show(*handler());
  SetTimer();
}

void PointEventPopup::SetTimer() {
  timerText->SetText(GetTimerText());
}

std::string PointEventPopup::GetTimerText() {
  // Without a handler the time left counts as zero.
  return HoursLeftText(handler() ? handler()->GetTimeLeft() : TimeSpan());
}

std::string PointEventPopup::HoursLeftText(TimeSpan left) {
  // A run that is already over shows 0:00:00 and no negative time.
  left = std::max(left, TimeSpan());
  // Days go into the hours: 2 days and 3 hours show as 51.
  return Format(Localization::Localize("points_time_left", "Time Left: {0}:{1}:{2}"),
                left.days() * 24 + left.hours(), TwoDigits(left.minutes()),
                TwoDigits(left.seconds()));
}

std::string PointEventPopup::GetAmountString(const Decimal& amount) {
  return MetricSystem::Abbreviate(amount, 3, false);
}

std::string PointEventPopup::AllCollectedText() {
  return Localization::Localize("points_all_collected",
                                "Congratulations, you have collected all prizes!");
}

SpriteRef PointEventPopup::IconOf(LDQEventRewardType type) const {
  // Indexed by the number of the type, so the order must follow LDQEventRewardType, and a new type
  // needs an entry here.
  const SpriteRef icons[] = {nullptr, iconCoins, iconSpins, iconGold, iconFood};
  return icons[static_cast<int>(type)];
}

void PointEventPopup::ShowLadder(PointEventHandler& handler) {
  const LDQEventRewardData* const reward = handler.GetCurrentReward();
  if (!reward) return ShowCompleted();
  // The count went back to 0 with the last reward, so the full amount is passed to fill the bar.
  ShowProgress(handler.HasCollectedAllRewards() ? reward->pointsReq : handler.PointsCollected(),
               reward->pointsReq);
  rewardAmountText->SetText(GetAmountString(reward->rewardQty));
  // Without an icon the image keeps the sprite it has.
  if (const SpriteRef icon = IconOf(reward->rewardType)) rewardIconImage->SetSprite(icon);
}

void PointEventPopup::ShowProgress(int points, int required) {
  const EventProgress progress = EventProgress::Of(points, required);
  progressBar->SetValue(progress.value);
  progressBar->fill->SetActive(progress.value > 0);
  progressText->SetText(progress.text);
}

void PointEventPopup::ShowCompleted() {
  ShowProgress(1, 1);
  // After ShowProgress, which writes a text of its own.
  progressText->SetText(Localization::Localize("points_completed_exclaim", "COMPLETED!"));
  rewardIconImage->object()->SetActive(false);
}
