/*
 * Writes the extra percentage and the remaining time above the bundles' cards: Setup fills both
 * once, and a FrameSkipper then refreshes the time from the current offer.
 */
#include "events/bundles/LimitedTimeBundlesHeader.h"

#include "app/support/DateTimeCheat.h"
#include "app/timing/FrameSkipper.h"
#include "common/ClockText.h"
#include "common/Localization.h"
#include "engine/scene/Type.h"
#include "engine/ui/graphics/Label.h"
#include "events/bundles/LimitedTimeBundlesManager.h"

DESCRIBE(LimitedTimeBundlesHeader, Component) {
  FIELDS(text_description, text_time_remaining, showTimer);
}

void LimitedTimeBundlesHeader::OnCreated() {
  // Read only once, at creation, so changing showTimer later neither starts nor stops the updates.
  if (showTimer)
    GetOrAdd<FrameSkipper>()->updateLogic = {this, &LimitedTimeBundlesHeader::UpdateTime};
}

void LimitedTimeBundlesHeader::Setup(std::string_view freeAmount, DateTime endTime) {
  if (text_description)
    text_description->SetText(Format(
        Localization::Localize("get_x_pct_more_free_upper", "GET {0}% MORE FREE!"), freeAmount));
  ShowTimeUntil(endTime);
}

// The store may stay open until the next offer runs, or this one is prolonged with its event.
void LimitedTimeBundlesHeader::UpdateTime() {
  ShowTimeUntil(LimitedTimeBundlesManager::GetCurrentOfferEndTime());
}

void LimitedTimeBundlesHeader::ShowTimeUntil(DateTime end) {
  // Outside all frames the manager gives the present moment as the end, so the text falls to about
  // zero instead of keeping an old time.
  if (text_time_remaining)
    text_time_remaining->SetText(ClockText::Hours(end - DateTimeCheat::Now()));
}
