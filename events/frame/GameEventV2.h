#pragma once
// One run of a live event, as the server describes it. The feed makes and refreshes these; the
// event's handler shares its record with the feed, and so always sees the latest times and data.

#include "app/player/RunId.h"
#include "engine/data/DateTime.h"
#include "engine/data/Json.h"

#include <memory>
#include <string>

class ContentBundle;

class GameEventV2 : public RunId {
 public:
  enum class Phase { None, Advertised, Running, Ended, Remove };

  // From a description of the feed. False when it has no id, or a value of it cannot be read.
  bool init(const Json& description);
  bool update(const Json& description);  // what it leaves out stays as it is

  Json Serialize() const;
  void Deserialize(const Json& data);

  Phase GetPhase() const;
  bool IsOver() const;  // from its end on, for good; what was won may still wait until it expires
  // The server knows that its prize is paid: WGEventHandler::ReportRewarded.
  bool IsRewarded() const;
  // By which the game knows this run, and keeps its prize: the type, the id and the timestamp.
  std::string RunName() const;

  void CheckDownloadDLC();
  void OnDownloaded(std::shared_ptr<ContentBundle> package);

  std::string type, name;
  DateTime lastTimestamp;  // of the last description
  DateTime timeStart, timeEnd;
  DateTime timeExpire;  // the feed forgets it then
  bool masterEnable = false;
  bool inExpireInterval = false;
  int minPlayerLevel = 0;  // -1: for nobody

  std::string eventDataJson;
  Json eventData;  // the same as an object, for EventData to read; null when it is none

  std::string dlcJson;
  bool isDownloaded = false;
  std::shared_ptr<ContentBundle> downloadedBundle;

 private:
  void SetData(std::string text);
};

using EventRecord = std::shared_ptr<GameEventV2>;
