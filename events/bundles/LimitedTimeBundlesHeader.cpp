#include "events/bundles/LimitedTimeBundlesHeader.h"

#include "app/support/DateTimeCheat.h"
#include "app/timing/FrameSkipper.h"
#include "common/AmountText.h"
#include "common/Localization.h"
#include "engine/scene/Type.h"
#include "engine/ui/graphics/Label.h"

#include <algorithm>

DESCRIBE(LimitedTimeBundlesHeader, Component) {
  FIELDS(text_description, text_time_remaining, showTimer);
}

static std::string FormatTime(TimeSpan span) {
  return Format("{0}:{1}:{2}", TwoDigits(span.days() * 24 + span.hours()),
                TwoDigits(span.minutes()), TwoDigits(span.seconds()));
}

void LimitedTimeBundlesHeader::OnCreated() {
  if (showTimer)
    GetOrAdd<FrameSkipper>()->updateLogic = {this, &LimitedTimeBundlesHeader::UpdateTime};
}

void LimitedTimeBundlesHeader::Setup(std::string_view freeAmount, DateTime endTime) {
  if (text_description)
    text_description->SetText(Format(
        Localization::Localize("get_x_pct_more_free_upper", "GET {0}% MORE FREE!"), freeAmount));
  offerEndTime = endTime;
  UpdateTime();
}

void LimitedTimeBundlesHeader::UpdateTime() {
  if (text_time_remaining)
    text_time_remaining->SetText(
        FormatTime(std::max(offerEndTime - DateTimeCheat::Now(), TimeSpan())));
}
