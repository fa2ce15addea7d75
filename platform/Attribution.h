#pragma once
// The service that knows which advert or link brought a player here, and counts the few events that
// show what an advert was worth. Used by AdjustPlugin. A desktop writes down what it would be sent
// (see TrackingFile.h) and reports an install when asked to.

#include "engine/data/Json.h"
#include "engine/scene/Callback.h"

#include <optional>
#include <string>
#include <string_view>

// Where an install came from.
struct InstallReport {
  std::string network, campaign, adgroup;
  std::string trackerName, trackerToken;
  std::string clickLabel;  // of the link, if it had one
};

struct AttributionConfig {
  std::string appToken;  // never log it
  bool sandbox = false;  // test devices do not count
  Callback<void(const std::string& line)> log;
  Callback<void(const InstallReport& report)> attributionChanged;
  // The link that a player followed before the game was installed.
  Callback<void(const std::string& url)> deferredDeeplink;
};

struct AttributionEvent {
  std::string token;     // the service's name for the event
  Json parameters;       // an object of texts
  double revenue = 0;    // 0: none
  std::string currency;  // of the revenue
};

class Attribution {
 public:
  static void Start(const AttributionConfig& config);
  static void Track(const AttributionEvent& event);

  // As if the service had found out. For tests and the debug panel of a desktop.
  static void Report(const InstallReport& report);
  static void ReportDeeplink(const std::string& url);
};
