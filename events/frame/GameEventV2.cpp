/*
 * Turns a server description, or a cached copy of one, into a record of one run, and answers from
 * its times what state the run is in. A new record goes through init, which fills gaps with
 * defaults; later descriptions go through update, which changes only what they name. Serialize and
 * Deserialize carry the same fields through the cache, with times as absolute values. The
 * questions about phase and end read the clock at each call, so nothing has to be told when a run
 * begins or ends.
 */
#include "events/frame/GameEventV2.h"

#include "app/NotificationCenter.h"
#include "app/due/Winnings.h"
#include "app/support/DateTimeCheat.h"
#include "app/timing/TrueTime.h"
#include "engine/data/Log.h"
#include "events/frame/GameEventsManager.h"

#include <algorithm>
#include <cmath>

// False only when the key is there and its value does not fit.
static bool Take(const Json& from, std::string_view key, auto& value) {
  // A missing key counts as success and leaves the value alone, which is what lets update accept a
  // partial description.
  return !from.Has(key) || FromText(from[key].Text(), value);
}

bool GameEventV2::init(const Json& description) {
  if (!description.Has("id") || !Take(description, "id", id) || !update(description)) return false;
  const DateTime now = DateTimeCheat::UtcNow();
  // Defaults come after update, so they replace only what the description left out. The expiry
  // must come last, as it copies the end: with neither given, both lie seven days ahead.
  if (!description.Has("start")) timeStart = now;
  if (!description.Has("end")) timeEnd = now.AddDays(7);
  if (!description.Has("expire")) timeExpire = timeEnd;
  if (!description.Has("enable")) masterEnable = true;
  CheckDownloadDLC();
  return true;
}

bool GameEventV2::update(const Json& description) {
  // This must be set before takeTime runs, since the times of a description are seconds counted
  // from it.
  lastTimestamp = TrueTime::Of(description);
  const auto takeTime = [&](std::string_view key, DateTime& time) {
    int seconds = 0;
    if (!Take(description, key, seconds)) return false;
    // A start of 3600 means one hour after lastTimestamp. If that differs from the known start by
    // one second, the known one stays; a difference of two seconds replaces it.
    const DateTime told = lastTimestamp + TimeSpan::FromSeconds(seconds);
    // In whole seconds the same time comes now a little earlier, now later.
    if (description.Has(key) && std::abs((told - time).totalSeconds()) > 1.5) time = told;
    return true;
  };
  if (!description["dlc"].IsNull()) dlcJson = description["dlc"].Text();
  if (!description["data"].IsNull()) SetData(description["data"].Text());
  return Take(description, "timestamp", serverTimestamp) && takeTime("start", timeStart) &&
         takeTime("end", timeEnd) && takeTime("expire", timeExpire) &&
         Take(description, "type", type) && Take(description, "name", name) &&
         Take(description, "enable", masterEnable) &&
         Take(description, "in_expire_interval", inExpireInterval) &&
         Take(description, "unlock_level", minPlayerLevel);
}

void GameEventV2::SetData(std::string text) {
  // The text is kept as it came, for the cache, even when it does not parse to an object and
  // eventData becomes null.
  eventDataJson = std::move(text);
  eventData = Json::Parse(eventDataJson).value_or(Json());
  if (!eventData.IsObject()) eventData = nullptr;
}

Json GameEventV2::Serialize() const {
  return Json()
      .Set("sts", serverTimestamp)
      .Set("lt", ToText(lastTimestamp))
      .Set("ts", ToText(timeStart))
      .Set("te", ToText(timeEnd))
      .Set("tx", ToText(timeExpire))
      .Set("id", id)
      .Set("n", name)
      .Set("t", type)
      .Set("me", ToText(masterEnable))
      .Set("iei", inExpireInterval)
      .Set("dlc", dlcJson)
      .Set("dat", eventDataJson)
      .Set("mpl", minPlayerLevel);
}

void GameEventV2::Deserialize(const Json& data) {
  // The results are ignored on purpose of tolerance: a field that is missing or unreadable in the
  // cache keeps its default, and the others are still read.
  Take(data, "sts", serverTimestamp);
  Take(data, "lt", lastTimestamp);
  Take(data, "ts", timeStart);
  Take(data, "te", timeEnd);
  Take(data, "tx", timeExpire);
  Take(data, "id", id);
  Take(data, "n", name);
  Take(data, "t", type);
  Take(data, "me", masterEnable);
  Take(data, "iei", inExpireInterval);
  Take(data, "dlc", dlcJson);
  Take(data, "mpl", minPlayerLevel);
  if (data.Has("dat")) SetData(data["dat"].Text());
  // Whether the content is there is not in the cache, so it is worked out anew from dlcJson.
  CheckDownloadDLC();
}

GameEventV2::Phase GameEventV2::GetPhase() const {
  const DateTime now = DateTimeCheat::UtcNow();
  // With start 10, end 20 and expiry 30: at 5 it is Advertised, from 10 Running, at 25 Ended, at
  // 31 Remove. At exactly 20 and exactly 30 no test holds, and the answer is None.
  if (timeStart > now) return Phase::Advertised;
  if (timeEnd > now) return Phase::Running;
  if (timeEnd < now && timeExpire > now) return Phase::Ended;
  return timeExpire < now ? Phase::Remove : Phase::None;
}

bool GameEventV2::IsOver() const {
  // The earlier of the two times counts, and the exact moment of the end is already over, though
  // GetPhase says None then. The server's flag ends the run whatever the clock says.
  return inExpireInterval || DateTimeCheat::UtcNow() >= std::min(timeEnd, timeExpire);
}

// A device that has told the server may be lost, and with it the save that has the prize.
bool GameEventV2::IsRewarded() const {
  // While the prize still lies in Winnings under this run's name, it counts as unpaid, whatever
  // the server's data says.
  if (Winnings::Find(RunName())) return false;
  return eventData["rewarded"].Bool() || eventData["progress"]["rewarded"].Bool();
}

std::string GameEventV2::RunName() const {
  // For instance `quiz 7 1700`. The same id with another timestamp is a different run, with a
  // prize of its own.
  return Concat(type, " ", id, " ", serverTimestamp);
}

void GameEventV2::CheckDownloadDLC() {
  if (dlcJson.empty())
    isDownloaded = true;
  else if (!isDownloaded)
    Log::Error(Concat("Downloading the content of an event is not implemented: ", type));
}

void GameEventV2::OnDownloaded(std::shared_ptr<ContentBundle> package) {
  // Flag and bundle are set before the notification, so that observers find both in place.
  isDownloaded = true;
  downloadedBundle = std::move(package);
  NotificationCenter::DefaultCenter()->PostNotification(
      nullptr, GameEventsManager::Notification_OnGameEventDownloaded);
}
