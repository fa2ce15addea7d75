#include "events/bundles/LimitedTimeBundlesStatus.h"

#include "app/player/Prefs.h"
#include "app/support/DateTimeCheat.h"
#include "app/support/KVQDateTime.h"
#include "events/bundles/LimitedTimeBundlesManager.h"

static constexpr std::string_view kStatus = "ltb_status", PREF_LEGACY_POPUP_LVL = "ltb_popup_lvl";
static constexpr std::string_view KEY_CURRENT_OFFER_END_TIME = "end", KEY_POPUP_LVL = "lvl",
                                  KEY_SHOWN_TIMES = "shown";

void LimitedTimeBundlesStatus::LoadFromJSON() {
  const Json saved = ReadKey(kStatus);
  if (saved.IsNull()) {
    LevelsSincePopupShown = Prefs::GetInt(PREF_LEGACY_POPUP_LVL);
    return DeleteKey(PREF_LEGACY_POPUP_LVL);
  }
  CurrentOfferEndTime =
      KVQDateTime::Parse(saved[KEY_CURRENT_OFFER_END_TIME].Text(), DateTime::Earliest());
  LevelsSincePopupShown = saved[KEY_POPUP_LVL].Int();
  TimesPopupShown = saved[KEY_SHOWN_TIMES].Int();
  ForgetEndedOffer();
}

void LimitedTimeBundlesStatus::ForgetEndedOffer() {
  if (CurrentOfferEndTime != DateTime::Earliest() && DateTimeCheat::Now() > CurrentOfferEndTime)
    *this = {};
}

void LimitedTimeBundlesStatus::SaveToJSON() {
  if (const auto frame = LimitedTimeBundlesManager::GetCurrentLimitedTimeframe())
    CurrentOfferEndTime = frame->GetEndDate();
  WriteKey(kStatus, Json()
                        .Set(KEY_CURRENT_OFFER_END_TIME, ToText(CurrentOfferEndTime))
                        .Set(KEY_POPUP_LVL, LevelsSincePopupShown)
                        .Set(KEY_SHOWN_TIMES, TimesPopupShown));
}
