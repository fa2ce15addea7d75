/*
 * Fills the middle of an event's row with a bar, words or the next reward. The version with a
 * reward sets up the bar first and then adds the reward.
 */
#include "events/frame/list/EventListItemContent.h"

#include "common/AmountText.h"
#include "engine/scene/Type.h"
#include "engine/ui/controls/Slider.h"
#include "engine/ui/graphics/Label.h"
#include "events/frame/WGEventHandler.h"
#include "events/frame/kit/EventReward.h"
#include "events/frame/kit/RewardView.h"

DESCRIBE(EventListItemContent, Component) {}
DESCRIBE(EventListItemContentProgressbar, EventListItemContent) {
  FIELDS(slider, text);
}
DESCRIBE(EventListItemContentReward, EventListItemContentProgressbar) {
  REQUIRED(reward);
}

void EventListItemContentProgressbar::Setup(WGEventHandler& handler) {
  // Without a bar from the handler, slider and text stay as they are.
  if (const auto bar = handler.GetRowBar()) SetupSlider(bar->text, bar->value);
}

// Without a slider, "Play\n3 of 9" becomes "Play 3 of 9".
void EventListItemContentProgressbar::SetupSlider(std::string_view sliderText, float sliderValue) {
  // Words alone have the row's whole width, and wrap by themselves.
  if (text) text->SetText(slider ? std::string(sliderText) : Replace(sliderText, "\n", " "));
  if (!slider) return;
  // As floats 0 / 0 is NaN, which fails the comparison and so becomes 0.
  slider->SetValue(sliderValue > 0 ? sliderValue : 0);  // also for 0 of 0
  slider->fill->SetActive(sliderValue > 0);
}

void EventListItemContentReward::Setup(WGEventHandler& handler) {
  EventListItemContentProgressbar::Setup(handler);
  const LDQEventRewardData* const next = handler.GetCurrentReward();
  // Comes before the null check, so that a row without a next reward hides this part.
  reward->object()->SetActive(next && !handler.IsChallengeCompleted());
  if (!next) return;
  reward->Show(next);
  reward->rewardAmount->SetText(AmountText(next->rewardQty));
}
