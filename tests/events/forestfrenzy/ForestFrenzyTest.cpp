/*
 * Tests an island of 20 trees that are bought with shovels, and the prize for the last one. The
 * tests add shovels, grow trees through the manager or the Grow button, and check growth, balance
 * and coins, often after a restart. The first tree costs 14 shovels, which is why 13 and 14 turn
 * up as the amounts on either side of the limit.
 */
#include "app/player/Ledger.h"
#include "app/player/Prefs.h"
#include "events/forestfrenzy/ZirovoVuvovoEventHandler.h"
#include "events/forestfrenzy/ZirovoVuvovoEventProgress.h"
#include "events/forestfrenzy/ZirovoVuvovoManager.h"
#include "tests/events/frame/EventsTest.h"
#include "tests/events/frame/PlayedEventTest.h"

using Progress = ZirovoVuvovoEventProgress;

class ForestFrenzyTest : public EventsTest {
 protected:
  static ZirovoVuvovoManager& Forest() { return *ZirovoVuvovoManager::Instance(); }
  static ZirovoVuvovoEventHandler& Frenzy() { return *ZirovoVuvovoEventHandler::Instance; }

  void Meet(std::string_view economy = "{}") {
    Begin(26);
    Do(Concat(R"(event ZirovoVuvovo {"economy": )", economy, "}"));
    PassOtherWindows();
  }
  void Visit() {
    Frenzy().OnMainMenuButtonPressed(true);
    ASSERT_TRUE(Until([] { return Sees("Frenzy/Safe/Close"); }));
    Wait(0.2);
  }
  void GrowTheLastTree() {
    // 1024 is exactly the price of all 20 trees, as the balance of 0 at the end confirms. Nineteen
    // are grown directly, and the last by the button, so the prize is earned on the visible path.
    Forest().AddCurrency(1024);
    for (int tree = 0; tree < 19; ++tree) Forest().AddGrowth(-1);
    Visit();
    Tap("Grow");
    EXPECT_EQ(Progress::AccumulatedCurrency(), 0);
  }
};

// Each ending interrupts the celebration at another point, and the prize of 300 must be there in
// all four. The later restart and the direct call to pay it show that it is not paid a second
// time.
TEST_F(ForestFrenzyTest, ThePrizeIsPaidOnceWhateverFollowsTheLastTree) {
  const std::pair<const char*, std::function<void()>> endings[] = {
      {"watching", [&] { Until([] { return Sees("Prize/Amount"); }); }},
      {"leaving", [&] { Do("key Back"); }},
      {"a kill", [&] { Frame(), ComeBack(), Visit(); }},
      {"a kill, and no visit", [&] { Frame(), ComeBack(); }},
  };
  for (const auto& [name, ending] : endings) {
    SCOPED_TRACE(name);
    StartOver();
    Meet(R"({"loc_rew": 300})");
    const Decimal coins = App::Player()->credits();
    GrowTheLastTree();
    ending();
    Wait(0.2);
    EXPECT_EQ(App::Player()->credits(), coins + 300);
    ComeBack();
    Forest().RewardForestComplete();
    EXPECT_EQ(App::Player()->credits(), coins + 300);
  }
}

TEST_F(ForestFrenzyTest, ThePrizeIsNotPaidAgainForAnIslandThatWasGrownOnAnotherDevice) {
  Meet();
  // Notes the prize as already received before the island is finished here, so growing the last
  // tree must add no coins.
  Ledger::NoteHad(Progress::Prize());
  ComeBack();
  const Decimal coins = App::Player()->credits();
  GrowTheLastTree();
  EXPECT_EQ(App::Player()->credits(), coins);
}

TEST_F(ForestFrenzyTest, ThirteenShovelsBuyNoTree) {
  Meet();
  events().OnAppleAwarded(13);
  Visit();
  Tap("Grow");
  ASSERT_TRUE(Until([] { return Sees("PlayLevel"); }));
  EXPECT_THAT(Text("ZirovoVuvovoOutOfShovelsPopup"), testing::Not(testing::HasSubstr("#")));
  EXPECT_EQ(Forest().CurrentForestGrowth(), 0);
  Tap("PlayLevel");
  EXPECT_TRUE(Until([] { return Text("ShovelCounter") == "13"; }));
}

TEST_F(ForestFrenzyTest, TheLessonComesWithTheFirstTreeThatCanBePaid) {
  Meet();
  for (const int shovels : {13, 14}) {
    // Adds only what is missing to reach the wanted number, so the balance is exactly 13 and then
    // 14. The tip may appear only at 14, when the first tree can be paid.
    events().OnAppleAwarded(shovels - Progress::AccumulatedCurrency());
    Visit();
    EXPECT_EQ(Sees("FirstTip"), shovels == 14);
    Do("key Back");
    ASSERT_TRUE(Until([] { return !Sees("Frenzy/Safe/Close"); }));
  }
}

TEST_F(ForestFrenzyTest, TheIslandGoesWithItsEvent) {
  Meet();
  Visit();
  Do("clock +40d");
  EXPECT_TRUE(Until([] { return !Sees("Frenzy/Safe/Close"); }));
  EXPECT_TRUE(Sees("Play"));
}

TEST_F(ForestFrenzyTest, ItOpensByItselfFromTheSixthLevelAndThenRests) {
  // Neither value can be read as a number, so the usual ones apply: a reward of 250 and the screen
  // at the sixth level. The seventh call must be false again, as the count starts over after the
  // screen has opened.
  Meet(R"({"lvls_to_play": "many", "loc_rew": "much"})");
  EXPECT_EQ(ZirovoVuvovoEcon::ForestCompleteReward, 250);
  Forest().AddCurrency(14);
  for (int level = 1; level <= 7; ++level)
    EXPECT_EQ(Forest().TryShowForestBeforeLevelComplete(), level == 6) << level;
}

// The tree map is overwritten, while the 20 shovels are kept. One tree can still be grown, leaving
// 20 - 14 = 6, and the next run of the event starts without trees or shovels.
TEST_F(ForestFrenzyTest, ADamagedMapCostsOnlyItselfAndAnotherRunBeginsAfresh) {
  Meet();
  Forest().AddCurrency(20);
  Prefs::SetString("ffe_map", "");
  Frame();
  ComeBack();
  Forest().AddGrowth(-1);
  EXPECT_EQ(Frenzy().GetMainMenuButtonText(), "FOREST FRENZY\n1 / 20");
  EXPECT_EQ(Progress::AccumulatedCurrency(), 6);
  Do("event none");
  Do("event ZirovoVuvovo");
  EXPECT_EQ(Forest().CurrentForestGrowth(), 0);
  EXPECT_EQ(Progress::AccumulatedCurrency(), 0);
}

using PlayedForestFrenzyTest = PlayedEventTest;

TEST_F(PlayedForestFrenzyTest, LevelsEarnShovelsAndTheirTreeOutlivesAKill) {
  Meet("ZirovoVuvovo", 26);
  PlayUntil("ShovelCounter");
  // Plays on until the 14 shovels for the first tree are there, pressing on through windows where
  // possible and solving a word otherwise. The limit of 200 steps keeps a stuck game from running
  // on.
  for (int step = 0; step < 200 && game->Number("ShovelCounter") < 14; ++step) {
    if (!Does("on")) Does("solve 1");
    Does("wait 1");
  }
  Start();
  Run({"wait 2", "tap Cards/Events", "wait 1", "tap Grow", "wait 1"});
  // Restarts a second after the purchase, so the count of 1/20 has to come from the save.
  Start();
  Do({"wait 2"});
  EXPECT_THAT(game->Text("Cards"), testing::HasSubstr("1/20"));
}
