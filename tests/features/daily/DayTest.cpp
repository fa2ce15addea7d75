/*
 * Plays the daily challenge through the calendar and checks coins, stars, the server's record and
 * what survives a restart. Each test begins at 09:00 on 10 March with 1000 coins, so expected
 * amounts are written as that sum less prices plus rewards. Moving the clock, the zone or the
 * connection between two steps makes a case: noon turns morning into evening, and +30d passes the
 * month's end. Coins are often read between Finish and GoOn, because the level's reward is added
 * on leaving the completion window.
 */
#include "app/due/Paid.h"
#include "app/player/Ledger.h"
#include "app/player/Prefs.h"
#include "common/Localization.h"
#include "engine/scene/Resources.h"
#include "features/daily/DailyHooks.h"
#include "tests/features/daily/DailyTest.h"
#include "words/extra/ExtraWord.h"
#include "words/flow/MainController.h"
#include "words/levels/GameLevel.h"

using DailyDayTest = DailyTest;

TEST_F(DailyDayTest, ThePriceShownIsChargedAndOnlyImprovementsCount) {
  BeginToday();
  Finish(2);
  EXPECT_EQ(Text("Encouragement"), "Collect more Suns to earn 3 Stars!");
  EXPECT_EQ(Text("Reward/Coins"), "40");
  EXPECT_EQ(Text("Retry/Price"), "50");
  // Read before the 40 coins are added. Retry adds them and takes its price in one step, so the
  // balance drops by 10.
  int coins = Coins();
  Begin("Retry");
  EXPECT_EQ(Coins(), coins + 40 - 50) << "what was won is kept";
  // The ledger keeps what was won by name. Coins are counted under the level's names alone, stars
  // over every entry.
  int won = 0, stars = 0;
  const Json had = Ledger::Had();
  for (const auto& [id, amounts] : had.Members()) {
    if (id.starts_with("daily level ")) won += amounts["player_credits"].Int();
    stars += amounts["dc_stars"].Int();
  }
  EXPECT_EQ(std::pair(won, stars), std::pair(40, 2)) << "once on all his devices";
  EXPECT_TRUE(level().isRetryLevel && level().persistent);
  // A worse second try still pays its 40 coins, but the star count stays at the better 2.
  Finish(1);
  coins = Coins();
  GoOn();
  EXPECT_EQ(Coins(), coins + 40);
  EXPECT_EQ(App::Player()->dcStars, 2);
  EXPECT_EQ(Text("Morning/Retry/Face/Price"), "50");
  EXPECT_EQ(Text("Morning/Retry/Face/Label"), "RETRY");
  EXPECT_FALSE(Sees("Start") || Sees("Evening/Retry"));
  Do("until \"Tap to replay previous challenges!\"");
  Tap("Anywhere");

  // At 13:00 the evening has begun. The morning is now a past challenge, so its retry rises from
  // 50 to 100 without the calendar being reopened.
  Do("clock +4h");  // with the calendar open
  Wait(1.5);
  EXPECT_TRUE(Sees("Evening/Start"));
  EXPECT_EQ(Text("Morning/Retry/Face/Price"), "100");
  coins = Coins();
  Begin("Morning/Retry");
  EXPECT_EQ(Coins(), coins - 100);
  Finish(3);
  GoOn();
  // The third star adds one to the 2 already counted, not three.
  EXPECT_EQ(App::Player()->dcStars, 3);
  EXPECT_EQ(OnServer()["month_data"].Write(), R"({"10":{"m":3}})");
  EXPECT_FALSE(Sees("Morning/Retry"));
  // The 11th is still to come, so tapping it leaves the 10th chosen.
  TapDay(11);
  EXPECT_EQ(Text("Date"), "MARCH 10");
}

TEST_F(DailyDayTest, WhoCannotPayForAnotherTryIsOfferedTheStarterPackAndComesBack) {
  BeginToday();
  Finish(2);
  // 9 coins and the reward of 40 make 49, one short of the retry's 50. A refusal must leave that
  // balance as it is, from the completion window and from the calendar alike.
  Do(R"(player {"level": 38, "credits": 9})");
  const auto refuse = [this](const char* retry) {
    Tap(retry);
    Do("until WGStarterPackPopup/Card/Close");
    Wait(0.5);
    Tap("WGStarterPackPopup/Card/Close");
    Do("until CloseStore");
    Wait(0.5);
    Tap("CloseStore");
    Do(Concat("on ", retry));
  };
  refuse("Retry");
  EXPECT_EQ(Coins(), 49) << "the level's reward comes first";
  GoOn();
  EXPECT_EQ(Coins(), 49);
  refuse("Morning/Retry");
  // Exactly the price is enough and leaves 0.
  Do(R"(player {"credits": 50})");
  Begin("Morning/Retry");
  EXPECT_EQ(Coins(), 0);
}

TEST_F(DailyDayTest, AMissedDayStaysPaidUntilItIsFinished) {
  const auto price = [this] {
    OpenCalendar();
    TapDay(4);
    return Text("Evening/Retry/Face/Price");
  };
  // The price of 100 is taken once, by the first Begin. After the restart the same challenge is
  // offered as Start and costs nothing more.
  const int coins = Coins();
  EXPECT_EQ(price(), "100");
  EXPECT_EQ(Text("Evening/Retry/Face/Label"), "PLAY") << "he never did";
  Begin("Evening/Retry");
  Find(Marked());
  const std::string word = level().gameLevel->word;
  // The solved words, the extra words and the level's own word are noted, so that the restart can
  // be shown to bring back the same board and not a new one.
  const auto found = board()->GetCompletedWords();
  for (const std::string& extra : GameLevel::GetWords(level().gameLevel->extraWords)) Find(extra);
  const auto extras = [] {
    return Prefs::GetExtraWordsEvents(ExtraWord::GAMETYPE_DAILY_CHALLENGE);
  };
  const Prefs::Words extrasFound = extras();
  // With no extra words found, the comparison after the restart would hold without proving
  // anything.
  ASSERT_FALSE(extrasFound.empty());
  Restart();
  Lobby();
  OpenCalendar();
  TapDay(4);
  Begin("Evening/Start");
  EXPECT_EQ(Coins(), coins - 100);
  EXPECT_EQ(level().gameLevel->word, word);
  EXPECT_EQ(board()->GetCompletedWords(), found);
  EXPECT_EQ(level().points, 1);
  EXPECT_EQ(extras(), extrasFound);
  Finish(1);
  Restart();
  Lobby();
  // Once finished, the day is no longer paid for, and another try has its full price again.
  EXPECT_EQ(price(), "100");
}

TEST_F(DailyDayTest, APaidHintOutlastsItsWindowAndAllComesBackWithTheMonthsEnd) {
  // Joins the progress of each line, so a single hinted letter changes the string.
  const auto letters = [] {
    std::string shown;
    for (const LineWord* const line : board()->lines) shown += line->GetProgress();
    return shown;
  };
  BeginToday();
  board()->HintClick(false, nullptr, nullptr, false);
  const std::string hinted = letters();
  const int coins = Coins();
  ASSERT_LT(coins, 1000);
  Lobby();
  Do("clock +4h");
  Lobby();
  OpenCalendar();
  // The morning's window closed at noon, yet its level is offered as Start, because a hint was
  // bought in it.
  Begin("Morning/Start");
  EXPECT_EQ(letters(), hinted);
  Lobby();

  OpenCalendar();
  TapDay(4);
  Begin("Evening/Retry");
  board()->HintClick(false, nullptr, nullptr, false);
  // The balance must fall by more than the 100 for the missed day, which shows that this hint was
  // paid for too.
  ASSERT_LT(Coins(), coins - 100);
  Do("clock +30d");
  // The first start returns both hints and the price of the missed day, back to 1000. The second
  // shows that the refund is not given again.
  for (int starts = 0; starts < 2; ++starts) {
    Lobby();
    Restart();
    EXPECT_EQ(Coins(), 1000);
  }
}

TEST_F(DailyDayTest, AsMuchOfAHintAsItHasWonStaysPaid) {
  BeginToday();
  board()->HintClick(false, nullptr, nullptr, false);
  // The hint has to cost more than 25, or nothing would be left to give back. Of its price 25
  // count as earned by the hint, and the rest returns at the month's end: 1000 - 25 = 975.
  ASSERT_LT(Coins(), 1000 - 25);
  MainController::instance()->HelpHasWon(25);
  Do("clock +30d");
  Lobby();
  EXPECT_EQ(Coins(), 1000 - 25);
}

TEST_F(DailyDayTest, ALevelFinishedInAnotherMonthCountsForHisLifeAndGivesItsPriceBack) {
  OpenCalendar();
  TapDay(4);
  Begin("Evening/Retry");
  // The level is bought in March for 100 and finished in April. Its star joins the lifetime count
  // but not the new month's, and the 100 coins come back.
  Do("clock +30d");
  Finish(1);
  EXPECT_EQ(Coins(), 1000);
  EXPECT_EQ(App::Player()->dcStars, 1);
  GoOn();
  EXPECT_EQ(daily().MonthHistory.stars, 0);
  Tap("Close");
  Do("until \"The month has ended. You get back the 100 coins you paid for one of its "
     "challenges.\"");
}

TEST_F(DailyDayTest, NothingIsChargedWithoutALevelOrWithoutCoins) {
  OpenCalendar();
  TapDay(3);
  // Without star tiers no level can be made for the day, so the tap must end in a message before a
  // coin is taken.
  daily().Econ->StarTiers.reset();
  Tap("Morning/Retry");
  Do("until \"UNAVAILABLE\"");
  Tap("\"OK\"");
  EXPECT_EQ(Coins(), 1000);

  // One coin short of the 100 a missed day costs. The calendar gives way to the offers and has to
  // return once they are closed, with no challenge begun.
  App::Player()->SetCredits(99);
  Tap("Morning/Retry");
  Do("gone Days");
  Wait(2);
  Do("key Back");
  Tap("WGFreeHintPopup/Close");
  Do("until Days");
  EXPECT_EQ(Coins(), 99);
  EXPECT_FALSE(Manager::PlayingChallenge());
}

TEST_F(DailyDayTest, ALevelLeftInTheMorningGivesTheEveningNothing) {
  BeginToday();
  while (level().stars == 0) Find(Marked());
  const auto morning = level().gameLevel;
  Lobby();
  Do("clock +4h");
  // Start now leads to the evening's level. The star found in the morning must not be carried into
  // it, so both stars and points begin at 0.
  BeginToday();
  EXPECT_NE(level().gameLevel, morning);
  EXPECT_EQ(level().stars + level().points, 0);
  EXPECT_EQ(Text("StarBar/Title"), "EVENING CHALLENGE");
}

TEST_F(DailyDayTest, ALevelPlayedOverMidnightCountsForItsDayButNotForAnotherMonth) {
  // Each level starts at 23:50 and ends at 00:50 the next day. From the 10th that is still March,
  // so the stars count for the evening of the 10th and a retry is possible. From the 31st it is
  // April, and the retry must not begin.
  for (const int day : {10, 31}) {
    Do(Concat("clock 2027-03-", day, "T23:50:00Z"));
    Lobby();
    BeginToday();
    Do("clock +1h");
    Finish(2);
    EXPECT_EQ(Does("tap Retry") && Until([] { return !Sees("Retry"); }), day == 10);
    if (day == 10) {
      EXPECT_EQ(OnServer()["month_data"].Write(), R"({"10":{"e":2}})");
      Settle();
      // The day of this retry is over, so it is not persistent, unlike the retry of a current
      // challenge in the first test.
      EXPECT_FALSE(level().persistent);
      continue;
    }
    GoOn();
    EXPECT_EQ(Text("Date"), "APRIL 1");
    EXPECT_TRUE(Sees("Morning/Start"));
    EXPECT_TRUE(OnServer()["month_data"].empty());
    EXPECT_EQ(daily().MonthHistory.stars, 0);
    // The 2 stars from the 10th and the 2 from the 31st both count for life, though April's own
    // count is 0.
    EXPECT_EQ(Text("OfLife/Count/Have"), "4");
  }
}

// The zones are sent as +4 and +6 hours: one is in April before the server, the other after it.
TEST_F(DailyDayTest, ZonesOfHalfHoursTurnTheMonthWithTheServer) {
  // 20 days with two challenges of 3 stars each make 120.
  daily().Hack_FillStars(20);
  Do("idle");
  // 18:10 UTC is 23:40 on 31 March for the player, but 00:10 on 1 April with the +6 the server
  // gets. The player's month has not ended, so the 120 stars must stay.
  Do("zone +330m");
  Do("clock 2027-03-31T18:10:00Z");
  Lobby();
  EXPECT_EQ(daily().MonthHistory.stars, 120);

  // Now it is the other way round: 19:40 UTC is 00:10 on 1 April for the player and 23:40 on 31
  // March with +4. The new month starts from 0 although the server has not turned yet.
  Do("zone +270m");
  Do("clock 2027-03-31T19:40:00Z");
  Lobby();
  EXPECT_EQ(daily().MonthHistory.stars, 0);
  BeginToday();
  Finish(2);
  Do("idle");
  EXPECT_EQ(daily().GetLifetimeMonthlyZootiles().size(), 0u);
  // A day later both are in April, and the 2 stars won in between must stand under the 1st.
  Do("clock +1d");
  EXPECT_EQ(OnServer()["month_data"].Write(), R"({"1":{"m":2}})");
}

TEST_F(DailyDayTest, StarsWonOfflineReachTheServerAndTheRewardOutlivesAKill) {
  BeginToday();
  Do("offline on");
  Finish(3);
  EXPECT_TRUE(Logged("Failed to update progress on server."));
  // Taken before the reward is added. Two restarts follow: the first must bring 40 coins and 40
  // apples and send the 3 stars, the second must add nothing.
  const int coins = Coins(), apples = App::Player()->stars();
  Do("offline off");
  for (int run = 0; run < 2; ++run) {
    Restart();
    Lobby();
    TakeWon();
    EXPECT_EQ(Coins(), coins + 40);
    EXPECT_EQ(App::Player()->stars(), apples + 40);
    EXPECT_EQ(daily().MonthHistory.stars, 3);
    EXPECT_EQ(OnServer()["month_data"]["10"]["m"].Int(), 3);
  }
}

TEST_F(DailyDayTest, WhatAnotherDeviceFinishedIsNotFreeAgain) {
  // Writes a star for this morning straight to the server, as another device would. The game
  // learns of it on entering the lobby and must offer a priced Retry instead of a free Start.
  server().Ask(
      "PUT", "/api/word/daily_challenges/1",
      Format(R"({"user_id": "{0}", "period": "m", "day": 10, "stars": 1})", App::Player()->id));
  Lobby();
  EXPECT_FALSE(Sees("DailyChallenge/Badge"));
  EXPECT_TRUE(Text("DailyChallenge/Tag").starts_with("2h")) << "until the next";
  OpenCalendar();
  EXPECT_TRUE(Sees("Morning/Retry"));
}

// The server knows only of stars.
TEST_F(DailyDayTest, WhatWasPlayedWithoutAStarIsNotFreeAgainAfterAJourney) {
  // At 17:00 the evening is played with 0 stars. With +14h it is already 07:00 on the 11th, and
  // +0h returns to the evening of the 10th. The server cannot tell that this was played, so the
  // game's own record has to survive the trip.
  Do("clock +8h");
  Lobby();
  BeginToday();
  Finish(0);
  GoOn();
  for (const char* zone : {"zone +14h", "zone +0h"}) {
    Do(zone);
    Lobby();
  }
  EXPECT_FALSE(Sees("DailyChallenge/Badge"));
  OpenCalendar();
  EXPECT_TRUE(Sees("Evening/Retry"));
}

TEST_F(DailyDayTest, EveryCallerIsAnsweredWhateverTheServerSays) {
  // Starts the lobby's request and adds two callers at once. The result has one letter for each,
  // so "nn" or "yy" shows that both were answered and alike.
  const auto ask = [this] {
    Wait(1.1);
    std::string answers;
    daily().RequestDataInLobby();
    for (int i = 0; i < 2; ++i)
      daily().RequestServerUpdate([&](bool ok) { answers += ok ? "y" : "n"; });
    EXPECT_TRUE(Until([&] { return answers.size() == 2; }));
    return answers;
  };
  NextAnswer(JsonOf(R"({"merge": {"economy": {"star_tiers": 7}}})"));
  EXPECT_EQ(ask(), "nn");
  EXPECT_TRUE(Logged("the economy cannot be read"));
  // An economy with a number where tiers belong is refused, and the costs from before stay in
  // force.
  EXPECT_EQ(daily().Econ->RetryCosts.currentDay, 50);
  NextAnswer(JsonOf(R"({"merge": {"success": false}})"));
  EXPECT_EQ(ask(), "nn");
  EXPECT_TRUE(Logged("Daily Challenge Request Failed"));
  // The prepared answers are used up, so the server replies normally and the earlier failures
  // leave nothing behind.
  EXPECT_EQ(ask(), "yy");

  Do("offline on");
  Tap("DailyChallenge");
  Do("until \"INTERNET REQUIRED\"");
}

TEST_F(DailyDayTest, AnotherLanguageLeadsToTheLobbyAndKeepsAPaidLevel) {
  BeginToday();
  Finish(1);
  Begin("Retry");
  const std::string word = level().gameLevel->word;
  // The challenge has no button in German, so the running level is left for the lobby. Back in
  // English, the paid retry is found under Start, with the same word and still marked as a retry.
  Localization::instance()->SetCurrentLanguage("de");
  Settle();
  Wait(1);
  EXPECT_FALSE(SceneDictator::IsInGameScene() || Sees("DailyChallenge"));
  Localization::instance()->SetCurrentLanguage("en");
  BeginToday();
  EXPECT_EQ(level().gameLevel->word, word);
  EXPECT_TRUE(level().isRetryLevel);
}

TEST_F(DailyDayTest, TheMonthsTileIsAnnouncedAndJoinsTheGallery) {
  // 9 full days give 9 * 6 = 54 stars, and the 3 won below make 57. The requirement is set after
  // the fill has settled, so it is this level that unlocks the tile.
  daily().Hack_FillStars(9);
  Do("idle");
  daily().Econ->RequiredMonthlyStars = 57;
  BeginToday();
  Finish(3);
  GoOn();
  EXPECT_EQ(Text("NewTile/Card/Text"), "You earned enough Stars to unlock the MONKEY Zoo Tile!");
  Tap("NewTile/Card/Collect");
  Do("gone NewTile");
  EXPECT_EQ(OnServer()["zoo_tile_data"]["collection"].Write(), R"(["Monkey"])");
  EXPECT_EQ(Text("OfLife/Count"), "57 / 75");
  EXPECT_EQ(Text("Owned"), "CHINCHILLA MONKEY OSTRICH PENGUIN");
  // Does lets a tap fail once the row has reached its end. The row shows four names in
  // alphabetical order and stops with its last four, so PENGUIN appears on both pages.
  for (int i = 0; i < 4; ++i) Does("tap Later");
  EXPECT_EQ(Text("Owned"), "PENGUIN SHEEP SLOTH WOLF");
  Tap("Tile4");
  EXPECT_EQ(Text("Fact"), "Wolves live in packs of up to 20.");
  Do("gone Fact");
}

// Puts a running gala behind the daily hook. The hook is global, so the destructor must clear it,
// or later tests in the same process would be paid by it. hasTicket is static and outlives a test,
// which is why each test sets it before playing.
class DailyGalaTest : public DailyTest {
 protected:
  DailyGalaTest() {
    static const struct : DailyHooks::Gala {
      bool running() const override { return true; }
      bool subscribed() const override { return hasTicket; }
      Decimal coinReward(int stars) const override { return 100 * stars; }
      int appleReward(int stars) const override { return stars; }
      void showInfo() const override {}
    } gala;
    DailyHooks::Get().gala.answer = []() -> const DailyHooks::Gala* { return &gala; };
  }
  ~DailyGalaTest() override { DailyHooks::Get().gala.answer = nullptr; }

  static inline bool hasTicket;
};

TEST_F(DailyGalaTest, ItPaysItsSubscribersOnTop) {
  hasTicket = true;
  BeginToday();
  Finish(2);
  EXPECT_FALSE(Sees("Retry"));
  const int coins = Coins(), apples = App::Player()->stars();
  GoOn();
  // The level's own 40 coins and the gala's 100 * 2 come together; for apples it is 20 and 2.
  EXPECT_EQ(Coins(), coins + 40 + 200);
  EXPECT_EQ(App::Player()->stars(), apples + 20 + 2);
}

TEST_F(DailyGalaTest, ATicketThatArrivesAfterAKillBringsTheBonusOfItsLevelOnce) {
  hasTicket = false;
  BeginToday();
  Finish(2);
  const int coins = Coins(), apples = App::Player()->stars();
  Tap("Gala");
  // The payment is held back, so the subscription seems to fail and completes after a restart. The
  // finished level must then receive its bonus of 200 coins and 2 apples, and the second start
  // must not repeat it.
  Do("pay hold");
  Tap("Subscribe");
  EXPECT_TRUE(Until([this] { return Logged("Failed purchase"); }));
  for (int starts = 0; starts < 2; ++starts) {
    Restart();
    Lobby();
    Wait(3);
    TakeWon();
    EXPECT_EQ(Coins(), coins + 40 + 200);
    EXPECT_EQ(App::Player()->stars(), apples + 20 + 2);
  }
}

TEST_F(DailyDayTest, TheMenuAndThePlainButtonLeadToTheCalendar) {
  // Puts the plain button into the scene, as the lobby does not need it. The second way leads from
  // a normal level through the menu.
  Resources::Make("features/daily/Button", root_);
  Tap("DailyChallengeButton/Button");
  Do("until Days");
  Enter(SceneType::Game);
  Settle();
  WGWindowManager::Instance()->CloseAllWindows();
  Tap("Menu");
  Tap("\"DAILY CHALLENGE\"");
  Begin("Start");
  EXPECT_TRUE(Sees("Cell/Sun"));
}

TEST_F(DailyDayTest, OfflineTheMenuSaysSoInsteadOfNamingALevel) {
  Do("offline on");
  Do("leave");  // back again, the game looks for its server at once
  Lobby();
  Tap("Menu");
  // With no server the menu has to show the daily challenge and not a level to unlock.
  EXPECT_FALSE(Sees("\"LVL 6\""));
  Tap("\"DAILY CHALLENGE\"");
  Do("until \"INTERNET REQUIRED\"");
}

TEST_F(DailyDayTest, WhatTheServerHasLostComesBackFromTheSave) {
  BeginToday();
  Finish(3);
  GoOn();
  // Sends a change straight to the server for this player, past the game.
  const auto update = [this](const char* what) {
    Do(Concat("server PUT /api/word/daily_challenges/1 ",
              JsonOf(what).Set("user_id", App::Player()->id).Write()));
  };
  update(R"({"current_month_tile": "Fox"})");
  // This start lets the game take the Fox into its save before the server is wiped. The next one
  // has to send both the stars and the tile back.
  Restart();
  Lobby();
  update(R"({"reset_progress": true})");
  EXPECT_TRUE(OnServer()["month_data"].empty());
  Restart();
  Lobby();
  EXPECT_EQ(OnServer()["month_data"].Write(), R"({"10":{"m":3}})");
  EXPECT_EQ(OnServer()["zoo_tile_data"]["collection"].Write(), R"(["Fox"])");
  EXPECT_EQ(daily().MonthHistory.stars, 3);
}
