/*
 * Holds links in a queue and turns the first into typed fields when its turn comes. DequeueAction
 * marks the front entry as Processing and hands its payload to DeserializeJson, which either
 * refuses it and consumes it on the spot, or fills the fields, cuts them down according to the
 * door and caches the tracking data. The caller then acts on the fields, calls SetConsumed(true),
 * which takes the entry off the queue, and last of all Cleanup. The fields and the parsed JSON are
 * shared by successive links, so one has to be cleaned up before the next is read.
 */
#include "social/links/DeeplinkComponentHelper.h"

#include "app/App.h"
#include "app/econ/FeatureEcon.h"
#include "app/player/Prefs.h"
#include "app/support/CompanyDevices.h"
#include "device/apps/SharePlugin.h"
#include "engine/data/Clock.h"
#include "engine/data/Log.h"
#include "engine/scene/World.h"
#include "net/tracking/Events.h"
#include "net/tracking/TrackerManager.h"
#include "social/links/DeeplinkDelegate.h"
#include "social/links/DeeplinkPlugin.h"

#include <algorithm>
#include <climits>

static constexpr std::string_view kClaimedKeys = "onetimekeys";

// Both tracking methods are static, so what passes between them lies here and not in the helper.
static Json& cachedTrackingData = PerWorld();

// ---- the queue ----

void DeeplinkComponentHelper::EnqueueAction(DeeplinkAction action, DeeplinkSource source) {
  // An identifier decides alone: two actions with the same one count as the same even if their
  // payloads differ. Payloads are compared only when both identifiers are empty.
  const auto same = [&](const DeeplinkAction& queued) {
    return queued.Identifier() == action.Identifier() &&
           (!action.Identifier().empty() || queued.DecodedAction() == action.DecodedAction());
  };
  if (std::ranges::any_of(actionDictionary, same)) return;
  action.source = NameOf(source);
  actionDictionary.push_back(std::move(action));
}

// True means that an entry has had its turn, not that it was accepted. After a refusal the fields
// still hold the defaults that Cleanup left, so the caller follows an empty link.
bool DeeplinkComponentHelper::DequeueAction() {
  if (actionDictionary.empty()) return false;
  if (actionDictionary.front().state == DeeplinkActionState::Processing) return false;
  consumed = false;
  actionDictionary.front().state = DeeplinkActionState::Processing;
  // A copy, because a refusal pops the front entry while DeserializeJson is still running on these
  // strings.
  const DeeplinkAction action = actionDictionary.front();  // one that is refused leaves the queue
  DeserializeJson(action.DecodedAction(), action.source, action.EncodedAction());
  return true;
}

void DeeplinkComponentHelper::SetConsumed(bool value) {
  // Only the change from false to true takes an entry off. A link refused in DeserializeJson is
  // consumed already, so the caller's own SetConsumed(true) ends here and does not touch the next
  // one.
  if (std::exchange(consumed, value) || !value || actionDictionary.empty()) return;
  // An entry that still waits for its turn must not be lost.
  if (actionDictionary.front().state != DeeplinkActionState::Processing) return;
  DeeplinkPlugin::NotifyActionConsumed(actionDictionary.front().Identifier());
  actionDictionary.pop_front();
}

void DeeplinkComponentHelper::Cleanup() {
  if (!consumed) return;
  fields = {};
  json = {};
}

// ---- reading a payload ----

void DeeplinkComponentHelper::DeserializeJson(std::string_view serializedJson,
                                              std::string_view source,
                                              std::string_view encodedJson) {
  if (CompanyDevices::CompanyDevice())
    Log::Info("DeeplinkComponentHelper::DeserializeJson data: ", serializedJson);
  // Text that does not parse becomes a null value, and this is refused below just as a valid array
  // or number is, since the reading needs an object.
  json = Json::Parse(serializedJson).value_or(Json());
  if (!IsValidJSON()) {
    json = {};
    return SetConsumed(true);
  }
  if (HasOneTimeKey()) {
    Log::Warning("DeeplinkComponentHelper: Already claimed");
    return SetConsumed(true);
  }
  if (HasExpired()) {
    Log::Warning("DeeplinkComponentHelper: ", encodedJson, " has expired");
    return SetConsumed(true);
  }
  // Keys that are absent leave their fields alone, so this counts on the defaults being in place.
  ReadFields();
  ReadRewards();
  if (HasKey(KChallengeFriend)) fields.ChallengeFriendCode = serializedJson;
  // By the door, and not by what the payload says of itself.
  fromNotification_ = source == NameOf(DeeplinkSource::LPNs);
  // This has to follow both reads, as it edits their results. The address check after it holds for
  // notifications too.
  if (!fromNotification_) RemoveWhatLinksMayNot();
  if (!SharePlugin::IsWebOrStore(fields.OpenUrl)) fields.OpenUrl.clear();
  // The payload is cached as it came, with whatever was just removed from the fields. A remote
  // notification is named by its key here, which changes the tracked source but not
  // fromNotification_.
  CacheTrackingData(json, HasKey(KRPN) ? NameOf(DeeplinkSource::RPNs) : source, encodedJson);
}

void DeeplinkComponentHelper::ReadFields() {
  Read(KReferal, fields.Referal);
  if (const auto price = ParseNumber(json[KPromoPrice].Text()))
    fields.PromoPrice = static_cast<float>(price->ToDouble());
  Read(KPromoDuration, fields.promoDuration);
  Read(KPerk, fields.Perk);
  Read(KHint, fields.Hint);
  Read(KDailyChallenge, fields.DailyChallenge);
  Read(KPerkDuration, fields.PerkDuration);
  Read(KInviteCode, fields.InviteCode);
  Read(KRPN, fields.NotificationType);
  Read(KScene, fields.Scene);
  // Read after KRPN into the same field, so this key wins when both are present. The wallpost
  // action depends on this key: "1001" under KRPN alone does not set it.
  if (Read(KNotificationType, fields.NotificationType) &&
      fields.NotificationType == WallpostNotificationType)
    fields.ProfileAction = WallPostAction;
  Read(KPromoCode, fields.PromoCode);
  Read(KMiniGame, fields.MiniGame);
  Read(KUrl, fields.OpenUrl);
  Read(KMonolith, fields.Monolith);
  Read(KOneTime, fields.OneTimeKey);
}

void DeeplinkComponentHelper::ReadRewards() {
  fields.CurrentReward.clear();
  if (const auto credits = ParseNumber(json[KCredits].Text()); credits && *credits > 0)
    fields.CurrentReward.push_back({{std::string(KCredits), *credits}});
  // Without an end the duration stays 0, which means for good, and no reward is listed. With an
  // end of 3600 the list gets 3600 seconds of no_ads.
  if (!Read(KNoAds, fields.NoAds) || !HasKey(KNoAdsEnd)) return;
  // A time that cannot be read must not turn into "for good".
  if (!Read(KNoAdsEnd, fields.NoAdsDuration)) fields.NoAds = 0;
  if (fields.HasNoAds() && fields.NoAdsDuration > 0)
    fields.CurrentReward.push_back({{std::string(KNoAds), fields.NoAdsDuration}});
}

namespace {
// The most that one link may give.
struct LinkEcon : FeatureEcon<LinkEcon> {
  int credits = 1000;
  int secondsWithoutAds = 30 * 24 * 3600;
};
}  // namespace
static const FeatureKnobs linkKnobs("gameplay", []() -> KnobTable {
  return {{"link_most_credits", LinkEcon::Get().credits},
          {"link_most_no_ads_seconds", LinkEcon::Get().secondsWithoutAds}};
});

void DeeplinkComponentHelper::RemoveWhatLinksMayNot() {
  if (!ToLower(fields.OpenUrl).starts_with("http")) fields.OpenUrl.clear();

  const LinkEcon& most = LinkEcon::Get();
  const bool once = HasKey(KOneTime);
  if (!once) fields.Hint = DeeplinkFields().Hint;
  if (!once || fields.NoAdsDuration < 0 || fields.NoAdsDuration > most.secondsWithoutAds)
    fields.NoAds = fields.NoAdsDuration = 0;
  // What exceeds the limit is dropped whole, not cut down: with a one-time key and the default
  // limits, 1000 credits stay and 1500 become nothing. Without a key no reward stays.
  std::erase_if(fields.CurrentReward, [&](const ConsumableAmountPair& reward) {
    const int mostOfIt = reward.Key == KNoAds ? most.secondsWithoutAds : most.credits;
    const bool allowed = once && reward.Value <= mostOfIt;
    if (!allowed) Log::Warning("A link cannot give ", reward.Value, " ", reward.Key);
    return !allowed;
  });
}

// Nested values are written out as JSON, so that a string field can carry them.
static std::string TextOf(const Json& value) {
  return value.IsObject() || value.IsArray() ? value.Write() : value.Text();
}

bool DeeplinkComponentHelper::HasKey(std::string_view key, const Json& dict) {
  return !TextOf(dict[key]).empty();
}

bool DeeplinkComponentHelper::Read(std::string_view key, std::string& field) const {
  if (!HasKey(key)) return false;
  field = TextOf(json[key]);
  return true;
}

// False covers both an absent key and an unreadable number, and the field keeps its value in both
// cases. ReadRewards tells the two apart by asking HasKey first.
bool DeeplinkComponentHelper::Read(std::string_view key, int& field) const {
  if (!HasKey(key)) return false;
  const std::optional<int> number = ParseInt(json[key].Text());
  if (!number) Log::Warning("DeeplinkComponentHelper: \"", key, "\" is no whole number");
  field = number.value_or(field);
  return number.has_value();
}

// Turns "($1,200)" into "(1200)" and then "-1200", and "5-" into "-5". Commas go wherever they
// stand, so "1,5" is read as 15.
std::optional<Decimal> DeeplinkComponentHelper::ParseNumber(std::string_view text) {
  std::string plain(text);
  for (const std::string_view mark : {",", "$", "¤"}) plain = Replace(plain, mark, "");
  plain = Trim(plain);
  if (plain.starts_with('(') && plain.ends_with(')'))
    plain = Concat("-", plain.substr(1, plain.size() - 2));
  else if (plain.ends_with('-'))
    plain = Concat("-", plain.substr(0, plain.size() - 1));
  if (plain.starts_with('+')) plain.erase(0, 1);
  if (Decimal number; FromText(plain, number)) return number;
  return {};
}

std::optional<int> DeeplinkComponentHelper::ParseInt(std::string_view text) {
  const std::optional<Decimal> number = ParseNumber(text);
  // The range is checked before the conversion: "1e3" gives 1000, while "2.5" and "3000000000"
  // give nothing.
  if (!number || !number->IsWhole() || *number < INT_MIN || *number > INT_MAX) return {};
  return number->ToInt();
}

// ---- guards ----

// Stored as ",k1,k2".
bool DeeplinkComponentHelper::HasOneTimeKey() {
  if (!HasKey(KOneTime)) return false;
  const std::string claimed = Prefs::GetString(kClaimedKeys), key = TextOf(json[KOneTime]);
  const std::string entry = Concat(",", key);
  // The commas on both sides keep keys whole: with ",k12" stored, ",k1," is not found in ",k12,".
  // The receipts are asked as well as this list.
  if (Contains(claimed + ",", entry + ",") || DeeplinkDelegate::HasGift(key)) return true;
  Prefs::SetString(kClaimedKeys, claimed + entry);
  return false;
}

// The end is in Unix seconds, compared with UTC. A value that does not read as a whole number sets
// no end.
bool DeeplinkComponentHelper::HasExpired() const {
  int64_t end = 0;
  return FromText(json[KExpires].Text(), end) && Clock::utcNow() > DateTime::FromUnixSeconds(end);
}

// ---- tracking ----

void DeeplinkComponentHelper::CacheTrackingData(const Json& dataJson, std::string_view source,
                                                std::string_view base64EncodedJson) {
  cachedTrackingData = Json()
                           .Set(KTEncoded, base64EncodedJson)
                           .Set(KTSource, source)
                           .Set(KTDeeplinkData, dataJson.Write());
  // A payload may name its own source, and this replaces the door's in the event. It has no say in
  // what the link may do.
  for (const std::string_view key : {KTSource, KTCampaignType})
    if (HasKey(key, dataJson)) cachedTrackingData.Set(key, TextOf(dataJson[key]));
}

void DeeplinkComponentHelper::TrackDeeplinkParsed() {
  // Emptied before sending, so a second call sends nothing. A refused link does not get as far as
  // caching.
  if (const Json data = std::exchange(cachedTrackingData, {}); !data.IsNull())
    App::Tracker()->track(Events::DEEPLINK_PARSED, data);
}
