/*
 * Follows the first event that collects points and draws its progress as a slider, a count and the
 * next reward. UpdateDisplay picks the event anew, UpdateValue reads its points and its reward,
 * and SetValue either jumps to the new state or starts a tween towards it. The event type, points
 * and requirement last shown are kept, so that a new step can be told from more progress on the
 * same one.
 */
#include "games/restaurant/events/hud/LDQEventProgressBar.h"

#include "common/MetricSystem.h"
#include "engine/ui/controls/Slider.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "events/frame/WGEventHandler.h"
#include "events/frame/WordGameEventsController.h"
#include "events/frame/kit/EventReward.h"
#include "games/restaurant/events/hud/LDQEventUIController.h"
#include "net/PanelryNetworkedButton.h"

#include <algorithm>
#include <cmath>

namespace Larderlux {

DESCRIBE(LDQEventProgressBar, ALDQUIController) {
  REQUIRED(progressSlider, pointIconImage, rewardIconImage, pointGainedText, rewardAmountText,
           meterFillLabel, button);
  FIELDS(iconCoins, iconSpins);
}

// Takes the first match in the controller's order, so that order decides which event owns the bar.
// Null when there is no controller or no event collects points.
static WGEventHandler* FirstPointEvent() {
  if (const auto* const events = WordGameEventsController::Instance())
    for (WGEventHandler* const handler : events->GetOrderedEventHandlers())
      if (handler->IsPointCollection()) return handler;
  return nullptr;
}

void LDQEventProgressBar::OnCreated() {
  ALDQUIController::OnCreated();
  button->OnConnectionClick.Add(this, &LDQEventProgressBar::OnButtonClicked);
  pointGainedText->object()->SetActive(false);
}

std::string LDQEventProgressBar::EventType() const {
  return eventHandler ? eventHandler->EventType() : "";
}

void LDQEventProgressBar::OnButtonClicked(bool connected) {
  if (eventHandler) eventHandler->OnMainMenuButtonPressed(connected);
}

void LDQEventProgressBar::UpdateDisplay() {
  eventHandler = FirstPointEvent();
  progressSlider->object()->SetActive(static_cast<bool>(eventHandler));
  if (!eventHandler) return;
  // An event type without an icon leaves the sprite as it was.
  if (const SpriteRef icon = LDQEventUIController::Instance()->IconOf(EventType()))
    pointIconImage->SetSprite(icon);
  UpdateValue(false);
}

void LDQEventProgressBar::UpdateValue(bool animated) {
  if (!eventHandler) eventHandler = FirstPointEvent();
  if (!eventHandler) return;
  const LDQEventRewardData* const reward = eventHandler->GetCurrentReward();
  const bool completed =
      !reward || eventHandler->EventCompleted() || eventHandler->IsChallengeCompleted();
  rewardIconImage->object()->SetActive(!completed);
  if (completed) {
    // 1 of 1 stands for a full bar. The label is written afterwards, because ShowCount would put
    // "1/1" there when only the reward is missing.
    SetValue(1, 1, false);
    return meterFillLabel->SetText("COMPLETED");
  }

  if (reward->rewardType == LDQEventRewardType::Spins) rewardIconImage->SetSprite(iconSpins);
  if (reward->rewardType == LDQEventRewardType::Coins) rewardIconImage->SetSprite(iconCoins);
  rewardAmountText->SetText(MetricSystem::Abbreviate(reward->rewardQty, 3, false));

  // The old type is swapped out and compared with the new one. After a change of event the -1
  // values keep the old event's numbers from being taken for progress of this one.
  if (std::exchange(currDisplayEventType, EventType()) != EventType())
    currDisplayPointsCollected = currDisplayPointsRequired = -1;
  const int required = eventHandler->PointsRequired();
  // Surplus points are capped: 55 of 50 shows as 50/50.
  const int collected = std::min(eventHandler->PointsCollected(), required);
  // Without this the bar would run backwards from the old step. Say 40/50 was shown and now it is
  // 10/80: the bar drops to 0/80 first, then goes to an eighth.
  if (required != currDisplayPointsRequired || collected < currDisplayPointsCollected)
    SetValue(0, required, false);  // a new step of the ladder
  currDisplayPointsCollected = collected;
  currDisplayPointsRequired = required;
  SetValue(collected, required, animated);
}

void LDQEventProgressBar::SetValue(int pointsCollected, int pointsRequired, bool animated) {
  // The running tween must end before the slider is read and written, or two would move it at
  // once. The new one starts from wherever the slider stands.
  fill_.Kill();
  const float start = progressSlider->value();
  const float end =
      pointsRequired > 0 ? EventProgress::Of(pointsCollected, pointsRequired).value : 1;
  if (!animated) {
    currPointsGainTextValue = 0;
    pointGainedText->object()->SetActive(false);
    SetShare(end);
    return ShowCount(pointsCollected, pointsRequired);
  }

  // The gain is copied here because ShowGain overwrites the member on each step. Halfway from 0.25
  // to 0.75 with 40 required, the share is 0.5, the count 20/40, and a gain of 5 reads "+2".
  const auto step = [=, this, gain = static_cast<float>(currPointsGainTextValue)](float done) {
    const float share = std::lerp(start, end, done);
    SetShare(share);
    ShowCount(static_cast<int>(share * static_cast<float>(pointsRequired)), pointsRequired);
    ShowGain(static_cast<int>(gain * (1 - done)));
  };
  // Steps cut fractions off, so the exact count is written once the fill is done. Then the gain
  // text fades.
  fill_ = Sequence(this)
              .Append(Tween::Number(this, 0, 1, 0.7f, step).SetEase(Ease::kLinear))
              .Call([=, this] { ShowCount(pointsCollected, pointsRequired); })
              .Append(Tween::Alpha(pointGainedText->object(), 0, 0.2f));
}

void LDQEventProgressBar::SetShare(float share) {
  progressSlider->SetValue(share);
  progressSlider->fill->SetActive(share > 0);
}

void LDQEventProgressBar::ShowCount(int collected, int required) {
  const bool completed = eventHandler && eventHandler->IsChallengeCompleted();
  meterFillLabel->SetText(completed ? "COMPLETED" : Format("{0}/{1}", collected, required));
}

void LDQEventProgressBar::ShowGain(int value) {
  currPointsGainTextValue = value;
  pointGainedText->SetText(Format("+{0}", value));
}

// The fade at the end of a fill leaves the text at alpha 0, so alpha is restored as well as the
// object switched on.
void LDQEventProgressBar::SetPointsGainText(int value) {
  ShowGain(value);
  pointGainedText->SetAlpha(1);
  pointGainedText->object()->SetActive(true);
}

}  // namespace Larderlux
