/*
 * Plays the club tournaments and the timed game events through the server's HTTP interface. Arrive
 * makes a Member, whose player and membership ids go along with later requests. StartEvent keeps
 * the path of the newest run in event_, and Upload and DataOf work on that path, so it has to come
 * before them. Time passes only by requests to the local clock, which lets a test cross the end of
 * a contest at once, or turn the clock back as if it had been ahead.
 */
#include "tests/server/ServerTest.h"

class ContestsTest : public ServerTest {
 protected:
  struct Member {
    std::string player;
    int id;
  };
  ContestsTest() { AskJson("POST", "/local/clock", Parse(R"({"now": "2040-03-06T01:00:00Z"})")); }

  Member Arrive(const std::string& device) {
    const std::string player = Register(device);
    Update(player, R"({"level": 120})");
    return {player, ClubsOf(player)["myself"]["id"].Int()};
  }
  Json ClubsOf(const std::string& player) {
    return AskJson("GET", "/api/league/clubs?user_id=" + player);
  }
  // Takes the body by value, so both ids can be added to it; Join passes none and sends the ids
  // alone.
  void Post(const Member& member, const std::string& path, Json body = {}) {
    AskJson("POST", path, body.Set("membership_id", member.id).Set("user_id", member.player));
  }
  void Join(const Member& member, int club) {
    Post(member, Concat("/api/league/clubs/", club, "/join"));
  }
  void StartEvent(std::string_view type) {
    event_ = "/api/game_events/" +
             AskJson("POST", "/local/events", Json().Set("type", type))["id"].Text();
  }
  // The answer carries "data" as a text that is itself JSON, hence the second Parse around the
  // first.
  Json Upload(const Member& member, std::string_view body) {
    return Parse(AskJson("PUT", event_, Parse(body).Set("user_id", member.player))["data"].Text());
  }
  Json DataOf(const Member& member) {
    return Parse(AskJson("GET", event_ + "?user_id=" + member.player)["data"].Text());
  }
  void PassHours(int hours) { AskJson("POST", "/local/clock", Json().Set("pass", hours * 3600)); }

  std::string event_;
};

TEST_F(ContestsTest, RealPlayersMeetInTheLeaderboardAndAReportCountsOnce) {
  const Member ann = Arrive("ann"), ben = Arrive("ben");
  StartEvent("Leaderboard");
  Upload(ann, R"({"apples": 5000, "total": 5000})");
  Upload(ann, R"({"apples": 5000, "total": 5000})");
  // Neither the repeated 5000 nor the lower 20 may change the result: the score is not summed to
  // 10000 and does not fall to 20, so Ben's 6000 is first and Ann ends second.
  Upload(ann, R"({"apples": 20, "total": 20})");
  EXPECT_EQ(Upload(ben, R"({"apples": 6000})")["rank"].Int(), 1);
  PassHours(73);
  const Json data = DataOf(ann);
  EXPECT_EQ(data["apples"].Int(), 5000);
  EXPECT_EQ(data["final_rank"].Int(), 2);
  // Index 2 is the third place, the first one behind the two real players.
  EXPECT_GT(data["leaderboard"][2]["stats"].Int(), 300);
}

TEST_F(ContestsTest, RealPlayersShareATournament) {
  const Member ann = Arrive("ann"), ben = Arrive("ben");
  Post(ann, "/api/league/clubs/non_club_points", Json().Set("points", 7000));
  Post(ben, "/api/league/clubs/non_club_points", Json().Set("points", 8000));
  PassHours(48);
  EXPECT_EQ(ClubsOf(ben.player)["tournament_info"]["last_rank"].Int(), 1);
  const Json info = ClubsOf(ann.player)["tournament_info"];
  EXPECT_EQ(info["last_rank"].Int(), 2);
  // A new player starts in tier 20, so second place moved Ann up by one.
  EXPECT_EQ(info["tier_priority"].Int(), 19);
  EXPECT_EQ(info["rankings"].size(), 50u);
}

TEST_F(ContestsTest, AClockThatWasAheadTakesNoTierOfATournament) {
  const Member ann = Arrive("ann");
  // Sets the clock to a given day, forward or back, and then reads the tier, so each call is one
  // visit at that date.
  const auto tierOn = [&](const char* day) {
    AskJson("POST", "/local/clock", Json().Set("now", day));
    return ClubsOf(ann.player)["tournament_info"]["tier_priority"].Int();
  };
  EXPECT_EQ(tierOn("2040-04-05"), 20);
  EXPECT_EQ(tierOn("2040-03-10"), 20);
  AskJson("POST", "/local/tournament",
          Parse(R"({"tier": 6, "score": 900})").Set("user_id", ann.player));
  // By April the tournament of tier 6 is over and may have cost one tier, so 7 is the worst
  // allowed. Back in March that outcome must not show.
  EXPECT_LE(tierOn("2040-04-05"), 7);
  EXPECT_EQ(tierOn("2040-03-10"), 6) << "the one that runs stays";
}

TEST_F(ContestsTest, PointsOfAClockThatWasAheadCountForTheTournamentThatHePlaysNext) {
  const Member ann = Arrive("ann");
  const auto earn = [&](int points) {
    Post(ann, "/api/league/clubs/non_club_points", Json().Set("points", points));
  };
  // The -1 keeps a ranking without the player apart from a score of 0.
  const auto score = [&] {
    const Json info = ClubsOf(ann.player)["tournament_info"];
    for (const Json& entry : info["rankings"])
      if (entry["is_me"].Bool()) return entry["score"].Int();
    return -1;
  };
  earn(100);
  PassHours(48);
  earn(7000);
  SetClockBack(48);
  EXPECT_EQ(score(), 100);
  PassHours(48);
  EXPECT_EQ(score(), 7000) << "the time was right after all";
  SetClockBack(48);
  earn(10);
  // The 100 of the current tournament, the 7000 earned while the clock was ahead and the new 10
  // add up here. Having counted once, the 7000 are not there again after the next 48 hours, where
  // the score is 0.
  EXPECT_EQ(score(), 7110);
  PassHours(48);
  EXPECT_EQ(score(), 0);
  EXPECT_EQ(ClubsOf(ann.player)["tournament_info"]["last_rank"].Int(), 1);
}

TEST_F(ContestsTest, AClockThatWasAheadSettlesNoContest) {
  const Member ann = Arrive("ann");
  const auto feedOf = [&](std::string_view type) {
    const Json feed = AskJson("GET", "/api/game_events?user_id=" + ann.player);
    return *std::ranges::find(feed["game_events"], type,
                              [](const Json& run) { return run["type"].Text(); });
  };
  Join(ann, 1);
  for (const std::string_view type : {"CrownClashCvC", "Leaderboard"}) {
    SCOPED_TRACE(type);
    const std::string_view points = type == "Leaderboard" ? "apples" : "crowns";
    StartEvent(type);
    Upload(ann, Json().Set(points, 100).Write());
    PassHours(90);
    // Kept from the time when the clock was ahead, to compare with the result after the same 90
    // hours have passed again with 9000 more points.
    const Json early = feedOf(type);
    Upload(ann, R"({"rewarded": true})");
    SetClockBack(90);
    // The reward was taken at a time that has not come yet, so it must be open again, and stay
    // open when the end is reached properly.
    EXPECT_FALSE(DataOf(ann)["rewarded"].Bool());
    Upload(ann, Json().Set(points, 9000).Write());
    PassHours(90);
    EXPECT_NE(feedOf(type)["data"], early["data"]) << "what was earned since then counts";
    EXPECT_FALSE(DataOf(ann)["rewarded"].Bool());

    PassHours(24 * 3);
    StartEvent(type);
    feedOf(type);
    PassHours(1);
    EXPECT_EQ("/api/game_events/" + feedOf(type)["id"].Text(), event_) << "the next one";
    // Undoes the 90, 72 and 1 hours passed since the last turn back, so the second type starts
    // from the same time as the first.
    SetClockBack(24 * 3 + 91);
  }
}

TEST_F(ContestsTest, LettersCountForTheFirstClubOnly) {
  const Member ann = Arrive("ann"), ben = Arrive("ben");
  StartEvent("LetterBank");
  // Bool(true) makes a missing field count as true, so the test passes only if the server really
  // sends false.
  EXPECT_FALSE(DataOf(ann)["eligible"].Bool(true));
  Join(ann, 1);
  Join(ben, 1);
  Upload(ann, R"({"bank": 9000, "rewarded_1": true})");
  // A reward once taken stays taken, even if a later upload says false.
  EXPECT_TRUE(Upload(ann, R"({"bank": 10, "rewarded_1": false})")["progress"]["rewarded_1"].Bool());
  EXPECT_GE(DataOf(ben)["club_total"].Int(), 9000);
  AskJson("DELETE", Concat("/api/league/clubs/1/members?user_id=", ann.player,
                           "&membership_id=", ann.id, "&membership_id_to_remove=", ann.id));
  Join(ann, 2);
  // Ann has already counted for club 1 in this run, so a change of club does not make her eligible
  // again.
  EXPECT_FALSE(DataOf(ann)["eligible"].Bool(true));
}

TEST_F(ContestsTest, AClashIsFixedAtItsEnd) {
  const Member ann = Arrive("ann"), ben = Arrive("ben");
  Join(ann, 1);
  StartEvent("CrownClashCvC");
  EXPECT_EQ(Upload(ann, R"({"crowns": 90000})")["match"]["status"].Text(), "created");
  PassHours(71);
  // Read one hour before three days are over, to compare with the capacity six days later.
  const Json seats = DataOf(ann)["match"]["capacity"];
  PassHours(24 * 6);  // after which the club has grown
  const Json match = DataOf(ann)["match"];
  EXPECT_GT(match["opponent"]["crowns"].Int(), 0);
  EXPECT_EQ(match["status"].Text(), "rewarded");
  EXPECT_EQ(match["capacity"], seats) << "who comes late gets the same prize";
  Join(ben, 1);
  // Ben joined after the clash had ended, so there is nothing for him to collect.
  EXPECT_FALSE(DataOf(ben).Has("reward"));
  PassHours(30);
  EXPECT_EQ(DataOf(ann)["match"], match);
}
