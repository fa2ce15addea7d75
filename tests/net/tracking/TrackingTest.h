#pragma once
// For tests of tracking: a look at what the trackers sent.

#include "app/App.h"
#include "engine/data/Files.h"
#include "net/tracking/Tracker.h"
#include "net/tracking/TrackerManager.h"
#include "platform/TrackingFile.h"
#include "tests/support/GameTest.h"

// Writes down what reaches it: "Level Up{"a":1}".
class NotingTracker : public Tracker {
 public:
  void trackEvent(std::string_view eventName, Json& data) override {
    sent += Concat(eventName, data.Write(), " ");
    data.Set("seen", true);
  }
  void trackEvent(std::string_view eventName, std::string_view name,
                  std::string_view value) override {
    sent += Concat(eventName, "(", name, "=", value, ") ");
  }
  void superProperty(std::string_view name, std::string_view value) override {
    sent += Concat(name, "=", value, " ");
  }
  void trackCharge(std::string_view amount, const Json&) override {
    sent += Concat("$", amount, " ");
  }
  std::string Take() { return std::exchange(sent, {}); }

  std::string sent;
};

class TrackingTest : public GameTest {
 protected:
  // All lines of one service since the last call.
  std::vector<Json> Sent(std::string_view tracker) {
    std::vector<Json> lines;
    const std::vector<std::string> all =
        Split(Files::Read(TrackingFile::Path()).value_or(""), "\n", EmptyParts::Drop);
    size_t& read = read_[std::string(tracker)];
    for (; read < all.size(); ++read) {
      const Json line = Json::Parse(all[read]).value();
      if (line["tracker"].Text() == tracker) lines.push_back(line);
    }
    return lines;
  }
  // The names of the events among them.
  std::string Events(std::string_view tracker) {
    std::vector<std::string> names;
    for (const Json& line : Sent(tracker)) {
      if (line.Has("event")) names.push_back(line["event"].Text());
    }
    return Join(names, ", ");
  }

 private:
  std::map<std::string, size_t> read_;
};
