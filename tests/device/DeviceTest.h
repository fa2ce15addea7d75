#pragma once
// A game on a device whose clock says Monday 10:00, nine hours ahead of UTC.

#include "app/ZareRir.h"
#include "app/player/Player.h"
#include "engine/data/Clock.h"
#include "engine/play/WorldClock.h"
#include "tests/support/GameTest.h"
#include "ui/windows/WGWindowManager.h"

class DeviceTest : public GameTest {
 protected:
  DeviceTest() { SetClock(); }
  static void SetClock() {
    WorldClock::SetZone(TimeSpan::FromHours(9));
    WorldClock::Set(DateTime(2027, 3, 1, 1));
  }

  // Until the start is over, with no window open.
  void Arrive() {
    Start();
    ASSERT_TRUE(Until(ZareRir::DeferredEventHasFired));
    Do("idle");
    WGWindowManager::Instance()->CloseAllWindows();
    Wait(0.5);
  }

  // Those of one type, the earliest first.
  std::vector<Json> Scheduled(std::string_view type) {
    std::vector<Json> all = Lines("notifications");
    std::erase_if(all, [&](const Json& line) { return line["type"].Text() != type; });
    return all;
  }
  // The same as "day hh:mm", to the nearest minute on the player's clock, with the tag if asked.
  std::vector<std::string> Times(std::string_view type, bool tags = false) {
    std::vector<std::string> times;
    for (const Json& line : Scheduled(type)) {
      DateTime local;
      FromText(line["local"].Text(), local);
      times.push_back((local + TimeSpan::FromSeconds(30)).Format("d HH:mm") +
                      (tags ? " " + line["data"]["notification_type"].Text() : ""));
    }
    return times;
  }

  // The one thing that was opened since the last time.
  Json Opened() {
    const std::vector<Json> all = Lines("opened");
    EXPECT_EQ(all.size(), 1u);
    return all.empty() ? Json() : all.back();
  }
};
