#pragma once
// Sends errors to the game server, for the developers: whatever is logged as one anywhere in the
// game, with what they need to know about device and player. At most five reports in a run.

#include "app/KestrelSingleton.h"
#include "engine/data/Json.h"
#include "engine/data/Log.h"

#include <mutex>
#include <string>
#include <vector>

class ErrorReporter : public KestrelSingleton<ErrorReporter>, private LogListener {
 public:
  void HandleLog(const std::string& logString, const std::string& stackTrace);

  static std::string &LastError, &LastStackTrace;  // Nothing reads these yet.

  bool enableMockErrors = false;  // for tests of the reporting: an error every three seconds

  void OnEnabled() override { Log::AddListener(*this); }
  void OnUpdate() override;
  void OnDisabled() override { Log::RemoveListener(*this); }
  void OnPause(bool) override { hasResumed_ = true; }

 protected:
  void InitKestrelSingleton() override;

 private:
  struct Message {
    std::string text, stack;
  };

  void OnLog(LogLevel level, const std::string& line) override;
  bool OldError(const std::string& logString, const std::string& stackTrace) const;
  Json ErrorEntry(const std::string& logString, const std::string& stackTrace) const;
  Json ErrorDefinition() const;

  std::mutex mutex_;
  std::vector<Message> logged_;  // from any thread, until the next frame

  Json errorLog_ = Json::EmptyArray();  // sent and not yet answered
  int timesSent_ = 0;
  double sceneLoadedAt_ = 0;  // real seconds
  bool hasResumed_ = false;
};
