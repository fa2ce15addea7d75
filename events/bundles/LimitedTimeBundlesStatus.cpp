/*
 * Saves and restores the popup counts of one offer period. Saving stamps them with the end of the
 * current period, and loading drops them once that end has passed.
 */
#include "events/bundles/LimitedTimeBundlesStatus.h"

#include "app/player/Prefs.h"
#include "app/support/DateTimeCheat.h"
#include "events/bundles/LimitedTimeBundlesManager.h"

static constexpr std::string_view PREF_LEGACY_POPUP_LVL = "ltb_popup_lvl";
static constexpr std::string_view KEY_CURRENT_OFFER_END_TIME = "end", KEY_POPUP_LVL = "lvl",
                                  KEY_SHOWN_TIMES = "shown";

DESCRIBE(LimitedTimeBundlesStatus) {
  Field(KEY_CURRENT_OFFER_END_TIME, &LimitedTimeBundlesStatus::CurrentOfferEndTime);
  Field(KEY_POPUP_LVL, &LimitedTimeBundlesStatus::LevelsSincePopupShown);
  Field(KEY_SHOWN_TIMES, &LimitedTimeBundlesStatus::TimesPopupShown);
}

void LimitedTimeBundlesStatus::LoadFromJSON() {
  // Without a saved record, the level count is taken over from its older preference, which is then
  // deleted.
  if (Prefs::GetJson(Key()).IsNull()) {
    LevelsSincePopupShown = Prefs::GetInt(PREF_LEGACY_POPUP_LVL);
    return Prefs::DeleteKey(PREF_LEGACY_POPUP_LVL);
  }
  EventProgression::LoadFromJSON();
  ForgetEndedOffer();
}

void LimitedTimeBundlesStatus::ForgetEndedOffer() {
  // The earliest date means that no period is stamped; without this test such counts would be
  // dropped as ended.
  if (CurrentOfferEndTime != DateTime::Earliest() && DateTimeCheat::Now() > CurrentOfferEndTime)
    *this = {};
}

void LimitedTimeBundlesStatus::SaveToJSON() {
  // Between periods the old stamp stays.
  if (const auto frame = LimitedTimeBundlesManager::GetCurrentLimitedTimeframe())
    CurrentOfferEndTime = frame->GetEndDate();
  EventProgression::SaveToJSON();
}
