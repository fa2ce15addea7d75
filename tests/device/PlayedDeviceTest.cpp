// The real program, by taps, from a fresh start.

#include "engine/data/Files.h"
#include "tests/support/GameTest.h"
#include "tests/support/GetOn.h"
#include "tests/support/PlayedGame.h"

using testing::HasSubstr;
using testing::Not;

class PlayedDeviceTest : public testing::Test {
 protected:
  ~PlayedDeviceTest() override { setenv("LANG", "C", 1); }

  void Start() { game_.emplace(data_.path(), "--server " + server_.Url()); }
  std::string Do(const std::string& command) {
    const std::string answer = game_->Do(command);
    EXPECT_THAT("\n" + answer, HasSubstr("\nok")) << command;
    return answer;
  }
  Json Ask(const std::string& command) { return JsonOf(Split(Do(command), "\n").front()); }
  std::string Tracked() const {
    return Files::Read(data_ / "Lexomire/tracking.jsonl").value_or("");
  }

  const TestFolder data_;
  const LocalServer server_;
  std::optional<PlayedGame> game_;
};

TEST_F(PlayedDeviceTest, ConsentComesFirstAndOnce) {
  setenv("LANG", "en_IE.UTF-8", 1);
  for (int run = 0; run < 2; ++run) {  // a kill is no consent
    Start();
    Do("until WGUserConsentPopup");
    Do("key Back");
    Do("idle");
    Do("wait 3");
    EXPECT_THAT(Do("tree"), Not(HasSubstr("LaunchScene")));
    EXPECT_THAT(Tracked(), Not(HasSubstr("Amplitude")));
  }
  for (const auto& [button, title] :
       {std::pair("Terms", "Terms of service"), {"Privacy", "Privacy"}}) {
    Do(Concat("tap ", button));
    const std::string url = Ask("opened")["url"].Text();
    EXPECT_THAT(server_.Ask("GET", url.substr(server_.Url().size())).body,
                HasSubstr(Concat("<h1>", title)));
  }
  Do("tap Continue");
  Do("until Play");
  Do("idle");
  EXPECT_THAT(Tracked(), HasSubstr("Amplitude"));
  EXPECT_THAT(server_.Ask("GET", "/local/users").body, HasSubstr(R"("gdpr_consent":"True")"));

  Start();
  Do("until Play");
  Do("wait 3");
  EXPECT_THAT(Do("tree"), Not(HasSubstr("WGUserConsentPopup")));
  EXPECT_EQ(Do("errors"), "ok\n");
}

TEST_F(PlayedDeviceTest, ATappedHintLeadsBackIntoTheLevel) {
  Start();
  Do("until Play");
  Do("idle");
  Do("tap Play");
  Do("until Board");
  Do("wait 1");
  Do("solve 1");
  Do("wait 1");
  game_->Do("kill");
  Start();
  Do("until Play");
  Do("wait 1");
  Do("leave +2h");
  const std::string scheduled = Do("notifications");
  EXPECT_THAT(scheduled, HasSubstr("Clear level 1, the answer is "));
  EXPECT_THAT(scheduled, HasSubstr("levels/1.png"));
  for (const std::string& line : Split(scheduled, "\n"))
    if (const std::string picture = Json::Parse(line).value_or(Json())["image"].Text();
        !picture.empty())
      EXPECT_EQ(server_.Ask("GET", picture.substr(server_.Url().size())).status, 200) << picture;
  Do("notification LEVEL_ANSWER");
  Do("until Board");
}

TEST_F(PlayedDeviceTest, APromisedHintIsGivenOnceAlsoAfterAKill) {
  const auto letters = [this] {
    return std::ranges::count_if(Split(Do("tree"), "\n"), [](const std::string& line) {
      return Contains(line, "/Board/") && Contains(line, R"("text":")");
    });
  };
  Start();
  for (const char* command : {"until Play", "idle", R"(player {"level": 4})", "wait 1", "tap Play",
                              "until Board", "wait 3"})
    Do(command);
  const auto before = letters();
  Do("notification FREE_HINT_1");
  Do("wait 3");
  EXPECT_EQ(letters(), before + 1);
  EXPECT_THAT(Do("tracked Start Session"), HasSubstr("free_hint_first"));
  Do("notification FREE_HINT_48");
  Do("leave");

  Start();  // by the tap, which has not been followed yet
  Do("until Board");
  Do("wait 3");
  EXPECT_EQ(letters(), before + 2);
  Do("leave");

  Start();
  for (const char* command : {"until Play", "wait 1", "tap Play", "until Board", "wait 3"})
    Do(command);
  EXPECT_EQ(letters(), before + 2);
  EXPECT_EQ(Do("errors"), "ok\n");
}

TEST_F(PlayedDeviceTest, TheRatingIsAskedForAndPaidOnce) {
  server_.Ask("POST", "/local/knobs", R"({"ad_display": {"android_app_rating_level": null}})");
  WithoutDailyWindows(server_);
  const auto getToIt = [this] {
    Do("leave");
    Do("wait 1");
    for (int others = 0; others < 8 && !Contains(Do("tree"), "WGReviewPopup"); ++others) {
      if (!game_->Does("tap Close") && !GetOn([&](const auto& tap) { return game_->Does(tap); }))
        return false;
      Do("wait 1");
    }
    return Contains(Do("tree"), "WGReviewPopup");
  };
  Start();
  Do("until Play");
  Do("wait 2");
  Do(R"(player {"level": 65})");
  ASSERT_TRUE(getToIt());
  const int before = Ask("player")["credits"].Int();
  for (const char* command : {"tap Star5", "tap Submit", "wait 0.5", "tap Share", "leave"})
    Do(command);

  Start();  // ended while the player was in the store
  Do("until Play");
  Do("wait 2");
  ASSERT_TRUE(getToIt());
  Do("until Earned");
  const int reward = game_->Number("Earned");
  Do("tap Collect");
  Do("leave");

  Start();
  Do("until Play");
  EXPECT_EQ(Ask("player")["credits"].Int(), before + reward);
  Do("idle");
  Do("wait 2");
  EXPECT_FALSE(getToIt());
}
