/*
 * Keeps how often and when the friend invite was shown in Prefs, through static methods that need
 * no window to be open.
 */
#include "ui/popups/WGRecommendPopup.h"

#include "app/player/Prefs.h"
#include "app/support/DateTimeCheat.h"
#include "engine/scene/Type.h"

DESCRIBE(WGRecommendPopup, Component) {}

int WGRecommendPopup::ShownTimes() {
  return Prefs::GetInt(RF_SHOWN_TIMES_KEY, DEFAULT_RF_SHOWN_TIMES);
}
void WGRecommendPopup::SetShownTimes(int times) {
  Prefs::SetInt(RF_SHOWN_TIMES_KEY, times);
}

std::string WGRecommendPopup::LastShownDate() {
  return Prefs::GetString(RF_LAST_SHOWN_DATE_KEY);
}
void WGRecommendPopup::SetLastShownDate(std::string_view date) {
  Prefs::SetString(RF_LAST_SHOWN_DATE_KEY, date);
}

// The count restarts at -1 and the date at today's UTC day, so after a reset the date does not
// read as "never".
void WGRecommendPopup::ResetRFLogic() {
  SetShownTimes(DEFAULT_RF_SHOWN_TIMES);
  SetLastShownDate(DateTimeCheat::UtcNow().Format("yyyy-MM-dd"));
}
