// Two real games on one server, played by taps.

#include "engine/data/Json.h"
#include "engine/data/Text.h"
#include "tests/support/GetOn.h"
#include "tests/support/PlayedGame.h"
#include "tests/support/TestFolder.h"

#include <gmock/gmock.h>

using testing::HasSubstr;
using testing::Not;

namespace {

// A tap waits for what it is meant for.
void Play(PlayedGame& game, std::initializer_list<const char*> commands) {
  // Each command must succeed before the next is sent, so a list reads as a script whose steps
  // rely on one another.
  for (const std::string command : commands) {
    std::string answer = game.Do(command);
    // Just a tap that answers with an error is tried again, up to 40 times with 0.25 seconds
    // between, about ten seconds of the game's time. Any other command has one try.
    for (int i = 0; i < 40 && command.starts_with("tap") && answer.starts_with("error"); ++i) {
      game.Do("wait 0.25");
      answer = game.Do(command);
    }
    // The "ok" may stand at the start or on a later line, after the output of the command.
    // Otherwise the exception ends the test and names the command and its answer.
    if (!Contains(answer, "\nok") && !answer.starts_with("ok"))
      throw std::runtime_error(command + ": " + answer);
  }
}

void OpenClubs(PlayedGame& game) {
  Play(game, {"until Play", "idle", "wait 1"});
  ASSERT_TRUE(game.GetPast("tap Dock/Club"));
  Play(game, {"until LeaveClubs", "idle", "wait 1"});
}

void Arrive(PlayedGame& game, const char* typeName) {
  // The 1000 credits are the sum from which Bo's gift is reckoned later.
  Play(game, {R"(player {"level": 8, "credits": 1000})"});
  OpenClubs(game);
  Play(game, {"tap EditProfile", "tap ProfileName", typeName, "tap Done", "idle", "wait 1"});
}

// The chat is fetched every 30 seconds, all else every 50.
void CatchUp(PlayedGame& game) {
  // 51 seconds is just beyond the longer of the two intervals, so both fetches have come due.
  Play(game, {"wait 51", "idle", "wait 1"});
}

TEST(TwoPlayersTest, OneFoundsAClubAndTheOtherJoinsRisesAndIsKicked) {
  // Each player has his own folder, and both use one server. These are declared before the games,
  // so they are destroyed after them.
  const TestFolder annsData, bosData;
  const LocalServer server;
  WithoutDailyWindows(server);
  server.Ask("POST", "/local/clock", R"({"now": "2031-03-08T12:00:00Z"})");  // no season ends
  PlayedGame ann(annsData.path(), "--server " + server.Url());
  // Held by pointer so that Bo's game can be ended and a new one started on the same folder.
  auto bo = std::make_unique<PlayedGame>(bosData.path(), "--server " + server.Url());

  Arrive(ann, "type Ann");
  Play(ann, {"tap CreateTab", "tap ClubName", "type Zesty Quills", "tap Found",
             "until \"CONGRATULATIONS!\"", "tap \"OK\"", "wait 1"});
  Arrive(*bo, "type Bo");
  Play(*bo, {"tap SearchTab", "tap SearchField", "type zesty q", "tap \"Zesty Quills\"", "tap Join",
             "tap Skip", "wait 1", "tap Say", "type Hello Ann", "tap Send", "idle",
             "tap Contribute", "tap Give", "until Cooldown"});
  bo->Kill();  // with the coins in the air

  CatchUp(ann);
  EXPECT_THAT(ann.Text("Wall"), HasSubstr("Bo: Hello Ann"));
  Play(ann, {"tap Say", "type Welcome", "tap Send", "idle", "tap MembersTab", "wait 1"});
  // The gift reached the server before the kill: Ann sees 150 beside Bo's name.
  EXPECT_THAT(ann.Text("MemberList"), testing::ContainsRegex("Bo.*150"));
  Play(ann, {"tap \"Bo\"", "tap Promote", "until \"Bo promoted to Co-Leader!\""});

  bo = std::make_unique<PlayedGame>(bosData.path(), "--server " + server.Url());
  OpenClubs(*bo);
  // 1000 less the 150 given. The kill neither brought the coins back nor took them twice.
  EXPECT_EQ(bo->Coins(), 850);
  Play(*bo, {"until \"CONGRATULATIONS!\"", "tap \"OK\"", "wait 1"});
  EXPECT_THAT(bo->Text("Wall"), HasSubstr("Ann: Welcome"));

  // The message about the promotion must be gone before Bo's row is tapped again.
  Play(ann, {"gone WGMessageFlyout", "tap \"Bo\"", "tap Kick", "idle", "wait 1"});
  EXPECT_THAT(ann.Text("MemberList"), Not(HasSubstr("Bo")));
  // Bo's game is not touched by the kick itself; it learns of it by its next fetch.
  CatchUp(*bo);
  Play(*bo, {"tap \"JOIN ANOTHER CLUB\"", "until OpenClubs/Rows/Club"});
  EXPECT_EQ(ann.Do("errors"), "ok\n");
  EXPECT_EQ(bo->Do("errors"), "ok\n");
}

}  // namespace
