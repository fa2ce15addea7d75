#pragma once
// A player who has unlocked the clubs, with the real server and its people.

#include "app/player/Player.h"
#include "engine/scene/Scenes.h"
#include "social/clubs/LeaguesManager.h"
#include "social/clubscreens/ScreenHelpers.h"
#include "tests/support/GameTest.h"

using namespace KVQ::Social;
using namespace KVQ::Social::Leagues;
using testing::HasSubstr;
using testing::Not;

class ClubScreensTest : public GameTest {
 protected:
  static constexpr Decimal kCoins = 5000;
  static constexpr int kNightOwls = 1;

  ClubScreensTest() {
    App::Player()->SetLevel(8);
    App::Player()->SetCredits(kCoins);
    // A Saturday: the season has its ranking, and ends within two days.
    const LocalServer& local = StartServer();
    local.Ask("POST", "/local/clock", R"({"now": "2031-03-08T12:00:00Z"})");
    local.Ask("POST", "/local/knobs", R"({"word_gameplay": {"adv_e": false}})");  // no skipping
    Start();
    EXPECT_TRUE(Until([] { return LeaguesManager::Instance()->InitialResponseSuccess(); }));
    Settle();
  }

  // Answers have come, lists are filled, windows stand still.
  void Settle() {
    Do("idle");
    Wait(1);
  }
  void OpenClubs() {
    Tap("Dock/Club");
    Do("until LeaveClubs");
    Settle();
  }
  void OpenAsMember() {
    Clubs()->JoinGuild(kNightOwls);
    Settle();
    OpenClubs();
  }
  void OpenAsLeader() {
    Clubs()->PurchaseGuild(0, "Larks", "", false, 0);
    Settle();
    OpenClubs();
    Tap("\"OK\"");  // the congratulations
    Settle();
  }

  static Decimal coins() { return App::Player()->credits(); }
  static void Notify(LeaguesNotifyType kind) { LeaguesManager::NOTIFY_API()->Notify(kind); }
  int RequestsTo(std::string_view part) {
    return std::ranges::count_if(server().Requests(),
                                 [&](const std::string& one) { return Contains(one, part); });
  }
  template <class T>
  static T* Find() {
    return Scenes::FindFirst<T>();
  }
};
