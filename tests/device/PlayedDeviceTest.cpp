// The real program, by taps, from a fresh start.

#include "engine/data/Files.h"
#include "engine/data/Text.h"
#include "tests/support/PlayedTest.h"

using testing::HasSubstr;
using testing::Not;

// LANG belongs to the whole process, so the destructor puts it back for the tests that follow.
class PlayedDeviceTest : public PlayedTest {
 protected:
  ~PlayedDeviceTest() override { setenv("LANG", "C", 1); }

  // A missing file reads as empty, so the checks for absent text also hold before anything has
  // been tracked.
  std::string Tracked() const { return Files::Read(data / "Lexomire/tracking.jsonl").value_or(""); }
};

TEST_F(PlayedDeviceTest, ConsentComesFirstAndOnce) {
  // Ireland is subject to the GDPR, so under this locale the game has to ask.
  setenv("LANG", "en_IE.UTF-8", 1);
  // The first round is cut off by the next Start, the second ends with the back key, and the third
  // stays open for the rest of the test.
  for (const bool leaves : {false, true, false}) {  // a kill is no consent, nor is the back key
    Start();
    Do({"until WGUserConsentPopup", "idle", "wait 3"});
    EXPECT_THAT(game->Do("tree"), Not(HasSubstr("LaunchScene")));
    EXPECT_THAT(Tracked(), Not(HasSubstr("Amplitude")));
    if (!leaves) continue;
    Does("key Back");
    EXPECT_EQ(game->Do("wait 1"), "") << "it has ended";
    // Lets go of the ended program before the next round starts another.
    game.reset();
  }
  for (const auto& [button, title] :
       {std::pair("Terms", "Terms of service"), {"Privacy", "Privacy"}}) {
    Do({Concat("tap ", button)});
    // The link begins with the local server's own address; cutting that off leaves the path that
    // Ask wants.
    const std::string url = Lines("opened").at(0)["url"].Text();
    EXPECT_THAT(server().Ask("GET", url.substr(server().Url().size())).body,
                HasSubstr(Concat("<h1>", title)));
  }
  Do({"tap Continue", "until Play", "idle"});
  EXPECT_THAT(Tracked(), HasSubstr("Amplitude"));
  EXPECT_THAT(server().Ask("GET", "/local/users").body, HasSubstr(R"("gdpr_consent":"True")"));

  Start();
  // The wait gives the popup time to appear, if it were to come again.
  Do({"until Play", "wait 3"});
  EXPECT_FALSE(Sees("WGUserConsentPopup"));
}

// The game is killed inside level 1 and left from the lobby after the next start, so the answer
// has to be worked out without the board being open.
TEST_F(PlayedDeviceTest, ATappedHintLeadsBackIntoTheLevel) {
  Start();
  Do({"until Play", "idle", "tap Play", "until Board", "wait 1", "solve 1", "wait 1"});
  Start();
  Do({"until Play", "wait 1", "leave +2h"});
  const std::string scheduled = game->Do("notifications");
  EXPECT_THAT(scheduled, HasSubstr("Clear level 1, the answer is "));
  EXPECT_THAT(scheduled, HasSubstr("levels/1.png"));
  // Each picture that a notification names must really be there on the server.
  for (const Json& line : Lines("notifications"))
    if (const std::string picture = line["image"].Text(); !picture.empty())
      EXPECT_EQ(server().Ask("GET", picture.substr(server().Url().size())).status, 200) << picture;
  Do({"notification LEVEL_ANSWER", "until Board"});
}

TEST_F(PlayedDeviceTest, APromisedHintIsGivenOnceAlsoAfterAKill) {
  // Counts the objects with a text below the board. A hint that is given shows up as one letter
  // more.
  const auto letters = [this] {
    return std::ranges::count_if(Lines("tree"), [](const Json& thing) {
      return thing.Has("text") && Contains(thing["path"].Text(), "/Board/");
    });
  };
  Start();
  Do({"until Play", "idle", R"(player {"level": 4})", "wait 1", "tap Play", "until Board",
      "wait 3"});
  const auto before = letters();
  Do({"notification FREE_HINT_1", "wait 3"});
  EXPECT_EQ(letters(), before + 1);
  EXPECT_THAT(game->Do("tracked Start Session"), HasSubstr("free_hint_first"));
  // Left straight after the tap, before the game can act on it, so the next start has to take it
  // up.
  Do({"notification FREE_HINT_48", "leave"});

  Start();  // by the tap, which has not been followed yet
  Do({"until Board", "wait 3"});
  EXPECT_EQ(letters(), before + 2);
  Do({"leave"});

  Start();
  Do({"until Play", "wait 1", "tap Play", "until Board", "wait 3"});
  // An ordinary start follows and the count stays the same: the hint of the second tap was used
  // up.
  EXPECT_EQ(letters(), before + 2);
}

TEST_F(PlayedDeviceTest, TheRatingIsAskedForAndPaidOnce) {
  server().Ask("POST", "/local/knobs", R"({"ad_display": {"android_app_rating_level": null}})");
  WithoutDailyWindows(server());
  // Closes or confirms whatever other windows stand before the rating. It gives up after eight of
  // them, or as soon as neither way works.
  const auto getToIt = [this] {
    Do({"leave", "wait 1"});
    for (int others = 0; others < 8 && !Sees("WGReviewPopup"); ++others) {
      if (!Does("tap Close") && !Does("on")) return false;
      Do({"wait 1"});
    }
    return Sees("WGReviewPopup");
  };
  Start();
  Do({"until Play", "wait 2", R"(player {"level": 65})"});
  ASSERT_TRUE(getToIt());
  const int before = Coins();
  Do({"tap Star5", "tap Submit", "wait 0.5", "tap Share", "until Earned"});
  // Taken from the screen, so the coins are later compared with what the player was promised.
  const int reward = game->Number("Earned");
  Do({"leave"});

  Start();  // ended while the player was in the store
  Do({"until First", "wait 1", "tap First", "gone First", "leave"});

  Start();
  Do({"until Play"});
  // The sum is exact after two more starts: the reward arrived although Collect was not tapped,
  // and the second start did not add it again.
  EXPECT_EQ(Coins(), before + reward);
  Do({"idle", "wait 2"});
  EXPECT_FALSE(getToIt());
}
