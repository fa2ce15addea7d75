#pragma once
// For the tests of contests: in the test's own process, and in the real program.

#include "social/clubs/LeaguesManager.h"
#include "tests/events/frame/EventsTest.h"
#include "tests/events/frame/PlayedEventTest.h"

// Early in a season of the clubs and in a tournament.
inline constexpr std::string_view kContestDay = "2040-03-06T01:00:00Z";

class ContestTest : public EventsTest {
 protected:
  using EventsTest::EventsTest;
  using Clubs = KVQ::Social::Leagues::LeaguesManager;

  void Arrive(int level) {
    Begin(level);
    Do(Concat("clock ", kContestDay));
    AwaitClubs();
  }
  void AwaitClubs() {
    ASSERT_TRUE(Until([] { return Clubs::Instance()->InitialResponseSuccess(); }));
    Do("idle");
  }
  void JoinClub(int id = 1) {
    Clubs::DAO()->GetGuildAndMembers(id);
    ASSERT_TRUE(Until([id] { return Clubs::DAO()->GetGuild(id) != nullptr; }));
    Clubs::DAO()->JoinGuild(id);
    ASSERT_TRUE(Until(Clubs::IsAvailableAndInGuild));
    Do("idle");
    PassOtherWindows();
  }
  void Pass(std::string_view span) {
    Do(Concat("clock +", span));
    Do("idle");
    Fetch();
  }
  static void Earn(int apples) { VazezeZudozaZuvivir::Instance()->CreditBalance(apples, "Test"); }
  // The server takes the next uploads to events, or not, but the game hears that they failed.
  void LoseUploads(bool taken) {
    server().Next(taken ? R"({"path": "/api/game_events/", "merge": {"success": false}})"
                        : R"({"path": "/api/game_events/", "body": "{}"})");
  }
};

class PlayedContestTest : public PlayedEventTest {
 protected:
  PlayedContestTest() {
    server().Ask("POST", "/local/clock", Json().Set("now", kContestDay).Write());
  }
  // From the card of a club's event in the lobby, and back there.
  void FindClub() {
    Run({"wait 6", "idle", "tap Events/Event", "tap \"FIND CLUB\"", "tap \"Night Owls\"",
         "tap Join", "tap Skip", "tap LeaveClubs", "until Play"});
  }
};
