#include "events/points/PointEventPopup.h"

#include "common/AmountText.h"
#include "common/Localization.h"
#include "common/MetricSystem.h"
#include "engine/scene/Type.h"
#include "engine/ui/controls/Slider.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "events/frame/kit/EventWindow.h"
#include "events/points/PointEventHandler.h"

using Popup = PointEventPopup;
static const auto described = Describe<Popup, Component>("PointEventPopup")
                                  .Required("progressBar", &Popup::progressBar)
                                  .Required("progressText", &Popup::progressText)
                                  .Required("rewardAmountText", &Popup::rewardAmountText)
                                  .Required("rewardIconImage", &Popup::rewardIconImage)
                                  .Required("timerText", &Popup::timerText)
                                  .Field("iconCoins", &Popup::iconCoins)
                                  .Field("iconSpins", &Popup::iconSpins)
                                  .Field("iconGold", &Popup::iconGold)
                                  .Field("iconGoldPrize", &Popup::iconGoldPrize)
                                  .Field("iconFood", &Popup::iconFood);

PointEventHandler* Popup::handler() const {
  return Get<EventWindow>()->handler<PointEventHandler>();
}

void Popup::OnStart() {
  Get<EventWindow>()->refreshed.Add(this, &Popup::Refresh);
  Refresh();
}

void Popup::Refresh() {
  if (!handler()) return;
  Show(*handler());
  SetTimer();
}

void Popup::Close() {
  Get<EventWindow>()->Close();
}

void Popup::SetTimer() {
  timerText->SetText(GetTimerText());
}

std::string Popup::GetTimerText() {
  return HoursLeftText(handler() ? handler()->GetTimeLeft() : TimeSpan());
}

std::string Popup::HoursLeftText(TimeSpan left) {
  left = std::max(left, TimeSpan());
  return Format(Localization::Localize("points_time_left", "Time Left: {0}:{1}:{2}"),
                left.days() * 24 + left.hours(), TwoDigits(left.minutes()),
                TwoDigits(left.seconds()));
}

std::string Popup::GetAmountString(const Decimal& amount) {
  return MetricSystem::Abbreviate(amount, 3, false);
}

std::string Popup::AllCollectedText() {
  return Localization::Localize("points_all_collected",
                                "Congratulations, you have collected all prizes!");
}

SpriteRef Popup::IconOf(LDQEventRewardType type) const {
  const SpriteRef icons[] = {nullptr, iconCoins, iconSpins, iconGold, iconFood};
  return icons[static_cast<int>(type)];
}

void Popup::ShowLadder(PointEventHandler& handler) {
  const LDQEventRewardData* const reward = handler.GetCurrentReward();
  if (!reward) return ShowCompleted();
  ShowProgress(handler.HasCollectedAllRewards() ? reward->pointsReq : handler.PointsCollected(),
               reward->pointsReq);
  rewardAmountText->SetText(GetAmountString(reward->rewardQty));
  if (const SpriteRef icon = IconOf(reward->rewardType)) rewardIconImage->SetSprite(icon);
}

void Popup::ShowProgress(int points, int required) {
  const EventProgress progress = EventProgress::Of(points, required);
  progressBar->SetValue(progress.value);
  progressBar->fill->SetActive(progress.value > 0);
  progressText->SetText(progress.text);
}

void Popup::ShowCompleted() {
  ShowProgress(1, 1);
  progressText->SetText(Localization::Localize("points_completed_exclaim", "COMPLETED!"));
  rewardIconImage->object()->SetActive(false);
}
