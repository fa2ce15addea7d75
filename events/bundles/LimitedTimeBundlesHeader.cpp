#include "events/bundles/LimitedTimeBundlesHeader.h"

#include "app/support/DateTimeCheat.h"
#include "app/timing/FrameSkipper.h"
#include "common/AmountText.h"
#include "common/Localization.h"
#include "engine/scene/Type.h"
#include "engine/ui/graphics/Label.h"

#include <algorithm>

using This = LimitedTimeBundlesHeader;
static const auto described = Describe<This, Component>("LimitedTimeBundlesHeader")
                                  .Field("text_description", &This::text_description)
                                  .Field("text_time_remaining", &This::text_time_remaining)
                                  .Field("showTimer", &This::showTimer);

static std::string FormatTime(TimeSpan span) {
  return Format("{0}:{1}:{2}", TwoDigits(span.days() * 24 + span.hours()),
                TwoDigits(span.minutes()), TwoDigits(span.seconds()));
}

void This::OnCreated() {
  if (showTimer) GetOrAdd<FrameSkipper>()->updateLogic = {this, &This::UpdateTime};
}

void This::Setup(std::string_view freeAmount, DateTime endTime) {
  if (text_description)
    text_description->SetText(Format(
        Localization::Localize("get_x_pct_more_free_upper", "GET {0}% MORE FREE!"), freeAmount));
  offerEndTime = endTime;
  UpdateTime();
}

void This::UpdateTime() {
  if (text_time_remaining)
    text_time_remaining->SetText(
        FormatTime(std::max(offerEndTime - DateTimeCheat::Now(), TimeSpan())));
}
