#pragma once
// The test bot's line to the test server. Records go in batches, screenshots one after another;
// what fails is not tried again.

#include "engine/data/DateTime.h"
#include "engine/scene/Component.h"
#include "net/JsonApiRequester.h"

#include <deque>
#include <optional>

struct HttpRequest;

namespace quorvale::Autopilot {

// Lets screenshots go only to the server that has the pinned key.
struct AcceptAllCertificatesSignedWithASpecificKeyPublicKey {
  static std::string& PUB_KEY;  // base64 of the DER form; a setting

  bool ValidateCertificate(std::string_view certificate) const;  // DER

  const std::string key = PUB_KEY;  // its own, as it is asked on another thread
};

class AutopilotRequester : public Component {
 public:
  // Set before it starts.
  std::string screenshotServerUrl;
  std::string eventServerUrl;  // ends in a slash
  size_t cachedEvents = 10;    // may wait; one more sends them all

  void SendEvent(Json eventData, bool sendImmediately);
  void SendEvents();

  // At the end of this frame; then the bot goes on.
  void TakeScreenshot(int64_t actionTimestamp, std::string uniqueTag, std::string game);
  void AddScreenShoot(int64_t actionTimestamp, std::string uniqueTag, std::string game,
                      std::string file);

  void OnStart() override;

 private:
  struct Shot {
    int64_t actionTimestamp;
    std::string uniqueTag, game, file;
  };

  Routine Screenshot(Shot shot);
  Routine SendScreenshots();
  HttpRequest FormFor(const Shot& shot) const;
  std::string StartTime() const;

  std::optional<JsonApiRequester> apiRequester;
  bool screenshotRunning = false;
  Json events = Json::EmptyArray();
  std::deque<Shot> screenshots;
  DateTime startSession;
  bool initialize = false;
};

}  // namespace quorvale::Autopilot
