/*
 * Names the JSON fields of a news article, keeps the time up to which news was read, and words an
 * article's age. One upper limit serves both the mending of a kept time and the count of new
 * articles, so the two agree on what lies too far ahead.
 */
#include "features/raids/RaidNews.h"

#include "app/timing/TrueTime.h"
#include "common/Localization.h"

// The kept list is encoded with these keys too: renaming one loses that field in articles stored
// earlier.
DESCRIBE_AS("RaidNewsSender", RaidNewsArticle::Sender) {
  Field("n", &RaidNewsArticle::Sender::name);
  Field("a", &RaidNewsArticle::Sender::avatarId);
  Field("device_id", &RaidNewsArticle::Sender::deviceId);
  Field("forest_id", &RaidNewsArticle::Sender::userServerId);
}
DESCRIBE(RaidNewsArticle) {
  Field("sndr", &RaidNewsArticle::sender);
  FIELDS(time);
}

DateTime LatestNewsTime() {
  return DateTimeCheat::UtcNow() + TimeSpan::FromMinutes(1);
}

DateTime ReadNewsTime(std::string_view key) {
  DateTime time;
  FromText(Prefs::GetJson(key).Text(), time);
  // A mended time is written back at once, so the next read starts from the corrected one.
  if (TrueTime::MendKept(time, LatestNewsTime())) WriteNewsTime(key, time);
  return time;
}

void WriteNewsTime(std::string_view key, DateTime time) {
  Prefs::SetJson(key, Json(ToText(time)));
}

std::string NewsAgeText(TimeSpan age) {
  // Also catches a negative age, as when the server's time is slightly ahead of the game's.
  if (age.totalHours() < 1) return Localization::Localize("gvq_under_an_hour", "<1h ago");
  // Parts of a unit are dropped: 90 minutes read as 1h, 47 hours as 1d.
  if (age.days() < 1)
    return Format(Localization::Localize("gvq_hours_ago", "{0}h ago"), age.hours());
  return Format(Localization::Localize("gvq_days_ago", "{0}d ago"), age.days());
}
