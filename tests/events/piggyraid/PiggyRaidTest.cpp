/*
 * Follows the raid event from its numbers to the opened bank. A tile on the word board walks as
 * other words are found; solving its line holds the level and opens a raid, where three smashed
 * piggies give the loot. AddToPiggy moves that loot into the bank and reports it to the server,
 * and a purchase turns the bank into coins and raises its level. The tests share the handler and
 * the board through their global instances, so the event must be raised before raid() and a level
 * entered before board(). Server answers are played in with Hear, and restarts check what was
 * kept.
 */
#include "app/support/CompanyDevices.h"
#include "engine/data/Clock.h"
#include "events/frame/kit/EventData.h"
#include "events/piggyraid/PiggyBankRaidEventHandler.h"
#include "events/piggyraid/PiggyBankRaidTile.h"
#include "tests/events/frame/EventsTest.h"
#include "tests/events/frame/KeptRecord.h"
#include "tests/events/frame/PlayedEventTest.h"
#include "words/board/Cell.h"
#include "words/board/LineWord.h"
#include "words/board/WordRegion.h"

using Handler = PiggyBankRaidEventHandler;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::UnorderedElementsAre;

class PiggyRaidTest : public EventsTest {
 protected:
  using EventsTest::EventsTest;

  void Meet(int level = 24) {
    Begin(level);
    Do("event PiggyBankRaid");
  }
  static Handler& raid() { return *Handler::Instance; }

  // Sets the sum rather than adding to it, then uploads it and waits until nothing is under way,
  // so that later steps do not race with the request.
  void Fill(int coins) {
    raid().SetPiggyBankCoins(coins);
    raid().UpdateProgressToServer();
    Do("idle");
  }
  // As if the feed had brought these data.
  static void Hear(std::string_view data) {
    // Replaces the whole of the event data, not just the keys that are given.
    raid().myEvent->eventData = JsonOf(data);
    raid().OnDataUpdated(raid().myEvent);
  }
  void OpenBank() {
    Tap("Events/Event");
    Do("until PiggyBankRaidPopup");
    Wait(0.5);
  }

  static WordRegion& board() { return *WordRegion::instance(); }
  // Null when the level has no tile. It takes the first thing on the board, so it counts on the
  // tile being the only one.
  static CellThing* Tile() {
    const std::vector<CellThing*> things = CellThing::AllOnBoard();
    return things.empty() ? nullptr : things[0];
  }
  static void Find(const LineWord* line) {
    board().CheckAnswer(std::string(line->answer));
    Wait(0.1);
  }
  // A line that is still hidden and does not pass through the tile's cell, so that solving it
  // moves the tile on instead of catching it. Needs a tile on the board; null when no such line is
  // left.
  static LineWord* AnotherLine() {
    for (LineWord* const line : board().lines)
      if (!line->isShown && !line->Has(Tile()->cell())) return line;
    return nullptr;
  }
  // Three picks are what a raid allows; after them the loot is settled and a fourth tap does
  // nothing.
  void SmashThree() {
    Tap("Intro/Continue");
    Wait(1);
    for (const char* piggy : {"Piggy1", "Piggy2", "Piggy3"}) Tap(piggy);
    Wait(0.5);
  }
  void GoToLevel(int level) {
    Do(Concat(R"(player {"level": )", level, "}"));
    EnterLevel();
  }
};

// ---- numbers ----

TEST(PiggyRaidEconTest, KeepsTheDefaultOfWhatCannotBeRead) {
  // Each unreadable part falls back by itself. The first level takes 299 and 700, while the other
  // two keep their caps of 1200 and 2400. The multipliers simply drop the word between the
  // numbers, but the weights keep their places, so the first stays 25 and the second becomes 5.
  const auto econ = PiggyBankRaidEcon::Read(EventData(JsonOf(
      R"({"levels": [[299, "700"], [1], ["x", 0]], "m_r_c": "few", "r_o_m": [0.1, "no", 0.3],
          "r_o_w": ["x", 5]})")));
  EXPECT_EQ(econ.bankPriceTier.at(1), 299);
  EXPECT_EQ(econ.bankMaxCoins.at(1), 700);
  EXPECT_EQ(econ.bankMaxCoins.at(2), 1200);
  EXPECT_EQ(econ.bankMaxCoins.at(3), 2400);
  EXPECT_EQ(econ.minimumRaidableCoins, 20);
  EXPECT_THAT(econ.raidOptionMultiplier, ElementsAre(0.1f, 0.3f));
  EXPECT_EQ(econ.fakeOpponentBankLevelWeights.at(1), 25);
  EXPECT_EQ(econ.fakeOpponentBankLevelWeights.at(2), 5);
}

TEST_F(PiggyRaidTest, PiggiesHoldSharesOfAnOpponentWhoIsMadeUpWithinReach) {
  const Handler& handler = *root_->Add<Handler>();
  // The options are nothing and shares of 5, 10 and 20 percent: 20 coins give 1, 2 and 4, and 50
  // give 3, 5 and 10, with 2.5 rounded up. Below 20 there is nothing to raid.
  EXPECT_THAT(handler.GeneratePickerOptionsFromCoins(20), UnorderedElementsAre(0, 1, 2, 4));
  EXPECT_THAT(handler.GeneratePickerOptionsFromCoins(50), UnorderedElementsAre(0, 3, 5, 10));
  EXPECT_TRUE(handler.GeneratePickerOptionsFromCoins(19).empty());
  EXPECT_TRUE(Logged("less than minimum raidable: 19"));

  // The opponent is random, so many are drawn. Each holds a multiple of 20 that fits a bank of his
  // level, at most 600 or 1200.
  for (int i = 0; i < 50; ++i) {
    const auto opponent = handler.CreateRandomDummyOpponent();
    ASSERT_THAT(opponent.bankLevel, testing::AnyOf(1, 2));
    ASSERT_EQ(opponent.coins % 20, 0);
    ASSERT_TRUE(opponent.coins >= 20 && opponent.coins <= 600 * opponent.bankLevel);
  }
}

// ---- the server's view ----

TEST_F(PiggyRaidTest, TheServerOnlyLowersCoinsAndOnlyRaisesTheLevel) {
  Meet();
  Fill(500);
  // The steps build on each other. 800 does not raise the 500, 300 lowers it, unreadable values
  // change nothing and a negative sum ends at 0. The level goes up to 4, given as text, and a
  // later 1 does not bring it down.
  const struct {
    const char* data;
    int coins, level;
  } steps[] = {{R"({"coins": 800, "progress": {"level": "4"}})", 500, 4},
               {R"({"coins": "300", "progress": {"level": 1}})", 300, 4},
               {R"({"coins": "many", "progress": 7})", 300, 4},
               {R"({"coins": -5})", 0, 4}};
  for (const auto& step : steps) {
    Hear(step.data);
    EXPECT_EQ(raid().PiggyBankCoins(), step.coins) << step.data;
    EXPECT_EQ(raid().PiggyBankLevel(), step.level) << step.data;
  }
}

TEST_F(PiggyRaidTest, LootThatTheServerHasMissedStaysAndIsSentAgain) {
  Meet();
  Fill(100);
  // The server still knows 100 when the bank grows to 190. The bank must not fall back to that,
  // and after the restart the upload is made up for.
  Do("offline on");
  Fill(190);
  raid().OnDataUpdated(raid().myEvent);  // as after the upload of another event
  EXPECT_EQ(raid().PiggyBankCoins(), 190);
  Do("offline off");
  ComeBack();
  Do("idle");
  EXPECT_EQ(raid().PiggyBankCoins(), 190);
  EXPECT_EQ(raid().myEvent->eventData["coins"].Int(), 190);

  Fill(250);
  // This is the sum sent before the last one, so it must not be taken for a loss of 60 coins.
  Hear(R"({"coins": 190})");  // an answer that was overtaken
  EXPECT_EQ(raid().PiggyBankCoins(), 250);
}

TEST_F(PiggyRaidTest, NewsCountOnceAndAreListedOldestFirst) {
  Meet();
  // Al's theft carries exactly this time and so counts as old. Bo and Cy are new, but only Cy is
  // tracked, since Bo's id marks a made-up player. The data are heard twice to show that nothing
  // counts again.
  Handler::SetLastProcessedNewsTimestamp(DateTime(2020, 1, 1));
  for (int twice = 0; twice < 2; ++twice) {
    Hear(R"({"progress": {"news": [
        {"name": "Cy", "user_id": "c", "coins": 1300, "time": "2020-01-03T00:00:00Z"},
        {"name": "Al", "user_id": "a", "coins": 10, "time": "2020-01-01T00:00:00Z"},
        {"name": "Bo", "user_id": "dummy2", "coins": 20, "time": "2020-01-02T00:00:00Z"}]}})");
  }
  const std::vector<Json> tracked = Lines("tracked Raided");
  ASSERT_EQ(tracked.size(), 1u);
  EXPECT_THAT(tracked[0].Write(), HasSubstr(R"("Raider ID":"c")"));
  // Cy came first in the data, so the order here comes from the times.
  OpenBank();
  EXPECT_THAT(Text("History"), testing::MatchesRegex("Bo stole 20 coins from you!.*"
                                                     "Cy stole 1,300 coins from you!.?"));
}

TEST_F(PiggyRaidTest, WhoStaysAwayIsRaidedAndTheNextRunStartsAfresh) {
  Meet();
  Fill(600);
  // Kept so that the clock can be set back to it later.
  const std::string start = ToText(Clock::utcNow());
  Do("clock +2d");
  ComeBack();
  Decimal stolen;
  // The bank must have lost just what the news tell, however the random raids turned out.
  for (const auto& article : raid().GetRaidNews()) stolen += article.coins;
  EXPECT_GT(stolen, 0);
  EXPECT_EQ(raid().PiggyBankCoins(), Decimal(600) - stolen);

  // With the clock back at the start, the raids of those two days have not happened, so the coins
  // return and the news are gone.
  Do(Concat("clock ", start));  // it had been ahead
  ComeBack();
  EXPECT_EQ(raid().PiggyBankCoins(), 600);
  EXPECT_TRUE(raid().GetRaidNews().empty());

  OpenBank();
  Do("clock +5d");
  Do("gone PiggyBankRaidPopup");
  Do("event PiggyBankRaid");
  EXPECT_EQ(raid().PiggyBankCoins(), 0);
  EXPECT_TRUE(raid().GetRaidNews().empty());
}

// ---- the tile ----

TEST_F(PiggyRaidTest, TheTileWalksIsRestoredAndComesEveryOtherLevel) {
  Meet();
  EnterLevel();
  ASSERT_TRUE(Tile());
  const int line = Tile()->lineIndex();
  EXPECT_EQ(Tile()->cellIndex(), 0);
  // A word found elsewhere moves the tile one cell along its line.
  Find(AnotherLine());
  EXPECT_EQ(Tile()->cellIndex(), 1);

  ComeBack();
  EnterLevel();
  ASSERT_TRUE(Tile());
  EXPECT_EQ(Tile()->lineIndex(), line);
  EXPECT_EQ(Tile()->cellIndex(), 1);
  // A hint on the tile's own cell pushes it on in the same way.
  board().HintClick(true, Tile()->line(), Tile()->cell(), true);
  Wait(1);
  EXPECT_EQ(Tile()->cellIndex(), 2);
  // Past the last cell the tile leaves the board. No raid is due then, and entering the same level
  // again does not bring it back.
  while (Tile()) {
    board().HintClick(true, Tile()->line(), Tile()->cell(), true);
    Wait(1);
  }
  EXPECT_FALSE(raid().ProgressData().raidDue) << "it ran off";
  EnterLevel();
  EXPECT_FALSE(Tile());

  // The tile came at level 24, so 25 goes without and 26 has one.
  GoToLevel(25);
  EXPECT_FALSE(Tile());
  GoToLevel(26);
  EXPECT_TRUE(Tile());
}

TEST_F(PiggyRaidTest, ARaidHoldsTheLevelPaysOnceAndIsReported) {
  Meet();
  EnterLevel();
  Do("idle");
  Find(Tile()->line());
  // The level must not finish while the raid is open, or its end would run into the raid's
  // windows.
  EXPECT_TRUE(board().levelCompleteBlocked());
  SmashThree();
  EXPECT_TRUE(board().levelCompleteBlocked());
  const std::string loot = Text("Loot");
  Does("tap Piggy4");
  EXPECT_EQ(Text("Loot"), loot);

  // Noted before the loot is banked, to be compared with the receiver named in the request.
  const std::string victim = raid().CurrentOpponent()->userId;
  Tap("AddToPiggy");
  // A second tap must not pay or report the loot again. The bank was empty, so it has to hold
  // exactly the loot that was shown.
  Does("tap AddToPiggy");
  Do("until PiggyBankRaidPopup");
  Do("idle");
  EXPECT_FALSE(board().levelCompleteBlocked());
  EXPECT_EQ(loot, Concat("You stole: ", raid().PiggyBankCoins()));
  const Json sent = server().LastBody(Concat("/api/game_events/", raid().myEvent->id, "/raid"));
  EXPECT_EQ(sent["receiver_id"].Text(), victim);
  EXPECT_EQ(sent["coins"].Decimal(), raid().PiggyBankCoins());
  EXPECT_EQ(Lines("tracked Raid Complete").size(), 1u);
}

TEST_F(PiggyRaidTest, AKillChangesNothingOfTheLoot) {
  Meet();
  EnterLevel();
  Do("idle");
  Find(Tile()->line());
  SmashThree();
  const std::string loot = Text("Loot"), victim = raid().CurrentOpponent()->userId;
  // The piggies are smashed but the loot is not yet in the bank. The same opponent and the same
  // sum have to come back, or a restart could be used to draw again.
  ComeBack();
  Enter(SceneType::Game);
  while (!Sees("Intro")) Does("tap Close"), Wait(0.5);
  EXPECT_EQ(raid().CurrentOpponent()->userId, victim);
  Tap("Continue");
  Tap("AddToPiggy");
  EXPECT_EQ(loot, Concat("You stole: ", raid().PiggyBankCoins()));
}

TEST_F(PiggyRaidTest, ARaidThatIsCutShortComesAgainAlsoWithoutAPool) {
  Meet();
  EnterLevel();
  Find(Tile()->line());
  // Leaves before the raid's window has come up, so the raid stays due and has to return in the
  // next level.
  GoTo(SceneType::Lobby);  // in the dark
  Wait(20);
  Fetch();
  // The only opponent on offer has 5 coins, below the least that can be raided, so a made-up one
  // has to take his place.
  server().Next(R"({"body": "{\"pool\": [{\"user_id\": \"poor\", \"raidable_coins\": 5}]}"})");
  Enter(SceneType::Game);
  while (!Sees("Intro")) Does("tap Close"), Wait(0.5);
  EXPECT_TRUE(raid().CurrentOpponent()->IsDummyAccount());
  SmashThree();
  Tap("AddToPiggy");
  EXPECT_GT(raid().PiggyBankCoins(), 0);
  EXPECT_FALSE(raid().ProgressData().raidDue);
}

class PiggyRaidCrosswordTest : public PiggyRaidTest {
 protected:
  PiggyRaidCrosswordTest() : PiggyRaidTest(GameId::Pocketril) {}
};

TEST_F(PiggyRaidCrosswordTest, TheCrossingWordCatchesItToo) {
  Meet();
  EnterLevel();
  // A negative index means that no word crosses at the tile. Which level has one depends on the
  // board, so levels are tried in steps of two, as the tile comes only in every other one.
  for (int level = 26; level < 60 && raid().ProgressData().alternateLineWord < 0; level += 2)
    GoToLevel(level);
  ASSERT_GE(raid().ProgressData().alternateLineWord, 0);
  Find(board().lines[raid().ProgressData().alternateLineWord]);
  Do("until PiggyBankRaidPickerPopup");
}

// ---- buying ----

TEST_F(PiggyRaidTest, TheOverflowIsLostOnClosingButNotOnAFailedPurchase) {
  Meet();
  Fill(670);
  OpenBank();
  // The first bank holds 600, and the 70 above that are shown apart. They can still be bought, so
  // a declined payment must leave all 670, while discarding leaves 600.
  EXPECT_EQ(Text("Body/Bar"), "600 + 70");
  EXPECT_EQ(Text("Discard"), "DISCARD 70");
  Do("pay decline");
  Tap("Open");
  Do("until \"PURCHASE FAILED\"");
  Tap("\"OK\"");
  EXPECT_EQ(raid().PiggyBankCoins(), 670);
  EXPECT_TRUE(Logged("Failed purchase"));

  Tap("Discard");
  Wait(1);
  EXPECT_FALSE(Sees("PiggyBankRaidPopup"));
  EXPECT_EQ(raid().PiggyBankCoins(), 600);
}

TEST_F(PiggyRaidTest, WhoClosesItBeforeTheStoreHasAnsweredBuysNothing) {
  Meet();
  Fill(600);
  OpenBank();
  Do("pay buy");
  // Holds up the answer for half a second, which leaves time to close the window before the
  // purchase goes on.
  server().Next(R"({"path": "/ping", "wait": 0.5})");
  Tap("Open");
  Tap("Close");
  Do("gone PiggyBankRaidPopup");
  Do("idle");
  Wait(1);
  EXPECT_EQ(raid().PiggyBankCoins(), 600);
}

TEST_F(PiggyRaidTest, FiveBanksCompleteTheEvent) {
  Meet();
  OpenBank();
  // The capacities of the five levels in turn. Each bank is filled ten coins over, and those ten
  // are paid out too: the first brings 610. The level stays at 5 after the last one.
  for (const int capacity : {600, 1200, 2400, 4500, 9000}) {
    const int before = Coins();
    Fill(capacity + 10);
    Do("pay buy");
    Tap("Open");
    Does("tap Open");
    Do("gone Open");
    EXPECT_EQ(Coins() - before, capacity + 10);
    EXPECT_EQ(raid().PiggyBankCoins(), 0);
    while (Does("tap WGBonusRewardsLevelUpPopup/Card/Close")) Wait(0.5);
  }
  Do("gone PiggyBankRaidPopup");
  EXPECT_TRUE(raid().EventCompleted());
  EXPECT_EQ(raid().PiggyBankLevel(), 5);
  EnterLevel();
  EXPECT_FALSE(Tile());
}

TEST_F(PiggyRaidTest, APurchaseThatArrivesAfterAKillOpensTheBankOnce) {
  Meet();
  Fill(650);
  const int before = Coins();
  OpenBank();
  Do("pay hold");
  Tap("Open");
  Do("until WGMessagePopup");
  EXPECT_TRUE(Logged("Failed purchase"));
  // The first restart delivers the purchase that the store held back. The second shows that it is
  // not delivered again: still 650 coins and still level 2.
  for (int twice = 0; twice < 2; ++twice) {
    ComeBack();
    Do("idle");
    EXPECT_EQ(Coins() - before, 650);
    EXPECT_EQ(raid().PiggyBankCoins(), 0);
    EXPECT_EQ(raid().PiggyBankLevel(), 2);
  }
}

TEST_F(PiggyRaidTest, ALinkThatComesEarlyWaitsForTheEvent) {
  Begin();
  // No handler exists yet, so the request has to be remembered until the event is there and the
  // lobby can show the bank.
  Handler::HandleDeeplinkShowRaid();
  Do("event PiggyBankRaid");
  GoTo(SceneType::Lobby);
  EXPECT_TRUE(Sees("PiggyBankRaidPopup"));
}

TEST_F(PiggyRaidTest, TheCoinLogKeepsItsLastEntries) {
  CompanyDevices::MakeTestDevice();
  for (int i = 0; i < 30; ++i) Handler::AddToCoinLog(Concat("entry ", i));
  const std::string log = Handler::GetCoinLog();
  // Of 30 entries the oldest five are dropped, so numbers 5 to 29 remain, one on each line.
  EXPECT_EQ(std::ranges::count(log, '\n'), 25);
  EXPECT_THAT(log, testing::EndsWith("] entry 29\n"));
}

// ---- from outside ----

using PiggyRaidPlayedTest = PlayedEventTest;

TEST_F(PiggyRaidPlayedTest, FromTheFirstPiggyToTheOpenedBank) {
  // A first bank of only ten coins is filled by very few raids. The second level is not given and
  // so keeps its 1,200.
  Meet(R"(PiggyBankRaid {"economy": {"levels": [[199, 10]]}})", 20);
  PlayUntil("AddToPiggy");
  Start();  // the loot was not in the bank yet
  PlayUntil("AddToPiggy");
  Do({"wait 1", "tap AddToPiggy", "until Open", "idle"});

  Start();
  const int before = game->Number("Coins");
  Run({"until Events/Event", "tap Events/Event", "until Open", "wait 1", "pay buy", "tap Open",
       "until InProgress/Level"});
  Start();
  // The loot is random, so only a lower limit can be stated. The next bank starts empty.
  EXPECT_GE(game->Number("Coins"), before + 15);
  Do({"until \"0/1,200\""});
}

TEST(PiggyRaidRecord, KeepsItsForm) {
  const std::string kept =
      R"({"eventId":4,"eventTimestamp":5,"isMaxPiggyPurchased":false,"player":{"user_id":"",)"
      R"("avatar_id":0,"name":"Player","bankLevel":1,"raidable_coins":574,"IsDummyAccount":true},)"
      R"("currentAssociatedLevel":140,"currentLineWord":1,"alternateLineWord":2,"currentCell":3,)"
      R"("raidNewsList":null,"raidDue":true,"opponent":{"user_id":"person-227","avatar_id":6,)"
      R"("name":"Sleepy Esme","bankLevel":2,"raidable_coins":455,"IsDummyAccount":false},)"
      R"("loot":null,"smashed":null})";
  // Both states of the raid have to survive: before it, with no loot and nothing smashed, and
  // halfway through, with the loot settled and one piggy smashed.
  ExpectKept<PiggyBankRaidProgress>(kept);
  ExpectKept<PiggyBankRaidProgress>(Replace(Replace(kept, R"("loot":null)", R"("loot":[7,9])"),
                                            R"("smashed":null)", R"("smashed":[1])"));
}
