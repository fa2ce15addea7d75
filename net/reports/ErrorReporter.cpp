/*
 * Collects logged errors from any thread and reports them from the frame loop. OnLog notes the
 * text and the stack under a lock, OnUpdate takes them over, and HandleLog drops repeats and sends
 * the rest. errorLog_ serves both as the list to compare with and as the content of each report,
 * until an answer empties it.
 */
#include "net/reports/ErrorReporter.h"

#include "app/App.h"
#include "app/SceneManagers.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/player/Player.h"
#include "app/player/Prefs.h"
#include "app/support/CompanyDevices.h"
#include "app/support/KVQDebug.h"
#include "engine/data/Random.h"
#include "engine/scene/World.h"
#include "net/JsonApiRequester.h"
#include "platform/DeviceIdPlugin.h"

#include <algorithm>
#include <cstdlib>
#include <execinfo.h>
#include <stdexcept>

static const SceneManager<ErrorReporter> errorReporterManager(kAllGames, "ErrorReporter",
                                                              SceneType::Bootstrap, 5);

// Limits both the errors that wait for the next frame and the reports of the whole run.
static constexpr int maxSent = 5;
static constexpr std::string_view kAddress = "/api/errors";

std::string &ErrorReporter::LastError = PerWorld(), &ErrorReporter::LastStackTrace = PerWorld();

void ErrorReporter::InitKestrelSingleton() {
  object()->Survive();
  // ErrorEntry gives the time of an error as seconds since the latest scene load.
  Scenes::loaded.Add(this, [this](Scene*, LoadKind) { sceneLoadedAt_ = Time::realNow(); });
}

// ---- from the log to the server ----

// Addresses within the program, a line each; addr2line tells the place in the code.
static std::string StackTrace() {
  void* calls[32];
  const int count = backtrace(calls, std::size(calls));
  char** const names = backtrace_symbols(calls, count);
  std::string trace;
  // The names are null when memory ran out, and the trace stays empty. They share one block with
  // the array, so a single free is enough.
  for (int i = 0; names && i < count; ++i) trace += Concat(names[i], "\n");
  std::free(names);
  return trace;
}

void ErrorReporter::OnLog(LogLevel level, const std::string& line) {
  // A report that does not get through must not report itself.
  if (level != LogLevel::Error || Contains(line, kAddress)) return;
  const std::lock_guard lock(mutex_);
  // The stack has to be taken here, in the thread and call that logged; in OnUpdate it would show
  // the frame loop. Errors beyond the limit are dropped.
  if (logged_.size() < maxSent) logged_.push_back({line, StackTrace()});
}

void ErrorReporter::OnUpdate() {
  std::vector<Message> logged;
  {
    const std::lock_guard lock(mutex_);
    // Swapping keeps the lock short and lets HandleLog run without it. An error logged from there
    // comes back into OnLog, which would otherwise lock the same mutex twice.
    logged.swap(logged_);
  }
  for (const Message& message : logged) HandleLog(message.text, message.stack);
  // 180 frames are three seconds at 60 frames a second.
  if (enableMockErrors && Time::frame() % 180 == 0)
    throw std::runtime_error(Concat("A test error, number ", Random().Below(1000)));
}

void ErrorReporter::HandleLog(const std::string& logString, const std::string& stackTrace) {
  // A repeat does not use up one of the five reports.
  if (timesSent_ >= maxSent || OldError(logString, stackTrace)) return;
  ++timesSent_;
  Prefs::SetInt("runkit_crashed", 1);
  const Json entry = ErrorEntry(logString, stackTrace);
  LastError = entry["exception"].Text();
  LastStackTrace = stackTrace;
  errorLog_.Add(entry);
  // The entry is in errorLog_ by now, so the report contains it along with earlier ones that had
  // no answer yet. After an answer the same error counts as new again.
  App::ApiRequester()->DoPost(kAddress, ErrorDefinition(),
                              {this, [this](const Json&) { errorLog_ = Json::EmptyArray(); }},
                              {.destroy = true});
  KVQDebug::Log(LastError, "#FF0000", true);
}

// The same by the same way, while its report is under way. All traces begin in the log.
bool ErrorReporter::OldError(const std::string& logString, const std::string& stackTrace) const {
  // The stored text has a prefix from ErrorEntry, so it is searched and not compared. The stack
  // must match exactly: the same text from another place is a new error.
  return std::ranges::any_of(errorLog_, [&](const Json& entry) {
    return Contains(entry["exception"].Text(), logString) && entry["stack"].Text() == stackTrace;
  });
}

Json ErrorReporter::ErrorEntry(const std::string& logString, const std::string& stackTrace) const {
  // On a company device "x" is reported as "[DEV]", the client version, "_[Engine 1.1]" and "x",
  // without spaces between them.
  const char* mark = CompanyDevices::CompanyDevice() ? "[DEV]" : "";
  return Json()
      .Set("exception",
           Concat(mark, DeviceIdPlugin::GetClientVersion(), "_[Engine 1.1]", logString))
      .Set("stack", stackTrace)
      .Set("scene", Scenes::active() ? Scenes::active()->name() : "")
      .Set("game_state", "")
      .Set("time", ToText(static_cast<float>(Time::realNow() - sceneLoadedAt_)))
      .Set("resumed", hasResumed_ ? "1" : "0");
}

Json ErrorReporter::ErrorDefinition() const {
  Json definition = Json()
                        .Set("errorLog", errorLog_)
                        .Set("deviceId", DeviceIdPlugin::GetDeviceId())
                        .Set("clientVersion", DeviceIdPlugin::GetClientVersion())
                        .Set("macAddress", DeviceIdPlugin::GetMacAddress())
                        .Set("platform", "android")
                        .Set("version", "free")
                        .Set("language", MetaGame().GetCurrentLanguage());
  // Errors during the start are reported too, just without a user_id.
  if (App::HasAppStarted()) definition.Set("user_id", App::Player()->id);
  return definition;
}
