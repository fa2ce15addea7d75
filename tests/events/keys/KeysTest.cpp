/*
 * Checks an event in which keys, found in words or bought, open chests: when a key word comes,
 * which keys outlast their run or a restart, and that a chest pays once. The tests reach the
 * handler through its static Instance and often set the number of keys directly instead of playing
 * for them, while purchases and the course of the event go through commands. The last ones play
 * the program and hold the kept record to its written form.
 */
#include "events/keys/KeyToRichesEventHandler.h"
#include "tests/events/board/GoalTest.h"
#include "tests/events/frame/KeptRecord.h"
#include "tests/events/frame/PlayedEventTest.h"

#include <algorithm>

using Keys = KeyToRichesEventHandler;

class KeysTest : public GoalTest {
 protected:
  // Reads Instance anew at each call, so after a restart or a new run the test talks to the
  // handler of that moment.
  static Keys& event() { return *Keys::Instance; }
  void OpenWindow() {
    event().OnMainMenuButtonPressed(true);
    Wait(1);
  }
};

TEST_F(KeysTest, AKeyComesOnTheFirstLevelAndThenAfterItsInterval) {
  Meet(R"(KeyToRiches {"economy": {"lvls_pk": 2}})", GameId::Pocketril);
  Play();
  const std::string word = event().KeyWord();
  ASSERT_NE(word, "");
  Do("until Panel/Text");
  EXPECT_EQ(Text("Panel/Text"), "Identify words to collect Keys");
  ComeBack();
  Play();
  // A word that has not been taken yet must be the same one after coming back.
  EXPECT_EQ(event().KeyWord(), word);
  event().GrantKeyWord();
  Wait(2);
  ComeBack();
  // With lvls_pk at 2 the next two levels have no key and the third shows one. The count stays at
  // 1 throughout, as that key is only shown.
  for (const bool due : {false, false, true}) {
    Play();
    EXPECT_EQ(event().KeyCount(), 1);
    EXPECT_EQ(event().KeyShowing(), due);
    if (!due) Finish();
  }
}

TEST_F(KeysTest, WhatWasBoughtGoesOnToTheNextRun) {
  Begin(60);
  Do("pay buy");
  Do("event KeyToRiches");
  event().SetKeyCount(1);
  // One found key and one bought make 2. The purchase is answered later, so the count is waited
  // for; the next run then starts with the bought key alone.
  event().PurchaseKeys(1, Keys::Instance, {});
  ASSERT_TRUE(Until([] { return event().KeyCount() == 2; }));
  Do("event none");
  Do("event KeyToRiches");
  EXPECT_EQ(event().KeyCount(), 1) << "but not the one that was found";
}

TEST_F(KeysTest, BoughtKeysOpenChestsThatPayOnce) {
  Meet(
      R"(KeyToRiches {"economy": {"t_rew": {"t1": {"c": [7]}, "t2": {"c": [7]}, "t3": {"c": [7]}}}})");
  // One key is there already, and the purchase brings the count to 3.
  event().SetKeyCount(1);
  OpenWindow();
  Do("pay buy");
  Tap("Locked/Buy");
  Do("until Pick");
  EXPECT_EQ(event().KeyCount(), 3);
  const Decimal before = Coins();
  Wait(1);
  // The second tap on Chest1 must use nothing, so the three keys go to chests 1, 5 and 9 and none
  // is left for Chest2. Each tier pays 7, which makes 3 x 7 = 21 coins whichever tiers they hold.
  for (const char* chest : {"tap Chest1", "tap Chest1", "tap Chest5", "tap Chest9", "tap Chest2"})
    Does(chest);
  Do("gone Pick/Words");
  Do("until Prompt");
  ComeBack();
  EXPECT_EQ(event().KeyCount(), 0);
  EXPECT_EQ(Coins(), before + 21);
}

TEST_F(KeysTest, KeysWithoutIdsAreNotThoseThatWereUsed) {
  Meet("KeyToRiches");
  for (const int left : {3, 4}) {
    // Writes the count straight into the progress, past SetKeyCount. Two keys are used after the
    // first round, yet the 4 written next must still read 4 after coming back and not be lowered
    // by those two.
    event().eventProgress.keyCount = left;
    event().eventProgress.SaveToJSON();
    ComeBack();
    EXPECT_EQ(event().KeyCount(), left);
    for (int i = 0; i < 2; ++i) event().OpenChest({KeyToRichesEventHandler::COIN, 10});
  }
}

TEST_F(KeysTest, WhyNothingCameStandsWhenTheWindowHasGoneWithItsEvent) {
  Begin(60);
  Do("event KeyToRiches");
  OpenWindow();
  // Ends the run on the server while its window is open, so the purchase meets an event that is
  // over. The window goes with the event, but the message that says why must stay.
  Do(R"(server PUT /local/events/KeyToRiches {"end": 0})");
  Do("pay buy");
  Tap("Locked/Buy");
  Wait(3);
  EXPECT_FALSE(Shows("KeyToRichesPopup"));
  EXPECT_THAT(Text("WGMessagePopup"), testing::HasSubstr("OFFER ENDED"));
}

TEST_F(KeysTest, TheBestTierIsForBuyersAndLevel150) {
  Meet(
      R"(KeyToRiches {"economy": {"lvls_pk": 0, "t_qty": 3, "t_rew": {"t1": {}, "t3": {"c": [9999]}}}})");
  // An interval of 0 in the data is not used; 25 levels stand in its place.
  EXPECT_EQ(event().LevelsPerKey(), 25);
  // 9999 is found only in the third tier, so counting it counts the best rewards: none at level
  // 149 without a purchase, one at 149 with it, and one at 150 without it. There are nine rewards
  // each time.
  for (const auto& [level, bought, best] :
       {std::tuple(149, false, 0), {149, true, 1}, {150, false, 1}}) {
    App::Player()->SetLevel(level);
    const auto rewards = event().GenerateRewards(bought);
    EXPECT_EQ(rewards.size(), 9u);
    EXPECT_EQ(std::ranges::count(rewards, 9999, &Keys::Reward::count), best);
  }

  // Level 60 is below 150, so from here on only a purchase can bring the best tier.
  App::Player()->SetLevel(60);
  App::Player()->SaveState();
  for (const bool bought : {false, true}) {
    // Both rounds end up with three keys, found in the first and bought in the second, so only
    // their origin can make the difference.
    event().SetKeyCount(bought ? 0 : 3);
    if (bought) Do("pay buy"), event().PurchaseKeys(3, &event(), {});
    Wait(1);
    ComeBack();
    // With the contents shown, 9999 can be read in the window without opening a chest.
    event().showChestContent = true;
    OpenWindow();
    EXPECT_EQ(Contains(Text("KeyToRichesPopup"), "9999"), bought) << "also after a kill";
    Tap("KeyToRichesPopup/Card/Close");
    Wait(1);
  }
}

TEST_F(KeysTest, TilesAreHandedOverWhenTheWindowIsClosedEarly) {
  Meet(
      R"(KeyToRiches {"economy": {"t_rew": {"t1": {"a_t": {"r": [2]}}, "t2": {"a_t": {"c": [2]}}}}})");
  // Leans on the order of the reward types: those for tiles must stand at ALPHABET_COMMON or after
  // it.
  for (const auto& reward : event().GenerateRewards(false))
    EXPECT_LT(reward.rewardType, Keys::ALPHABET_COMMON) << "the collection is still locked";
  App::Player()->SetLevel(100);
  event().SetKeyCount(3);
  OpenWindow();
  Tap("Chest4");
  // Closed after one chest with two keys left; the box of tiles must come all the same.
  Tap("KeyToRichesPopup/Card/Close");
  Wait(1);
  EXPECT_TRUE(Shows("WGAlphabetCollectionBoxPopup"));
}

TEST_F(KeysTest, KeysThatOpenChestsOutliveTheirRun) {
  Meet("KeyToRiches");
  for (const int found : {2, 3}) {
    event().SetKeyCount(found);
    Do("event none");
    Do("event KeyToRiches");
    // Two keys are lost with their run and read 0 in the next, while three, enough to open chests,
    // go over whole.
    EXPECT_EQ(event().KeyCount(), found < 3 ? 0 : found);
  }
}

using KeysPlayedTest = PlayedEventTest;

TEST_F(KeysPlayedTest, KeysThatAreLeftOpenChestsAfterAKill) {
  const auto openWindow = [&] {
    Run({"tap Play", "wait 3", "tap StripEvents/EventButton", "until View", "wait 1", "tap View",
         "until KeyToRichesPopup", "wait 1"});
  };
  Meet("KeyToRiches", 25);
  openWindow();
  // He leaves right after the first of three chests, so two keys must be there on his return, and
  // the next chest leaves one.
  Do({"pay buy", "tap Locked/Buy", "until Pick", "wait 1", "tap Chest5", "leave"});
  Start();
  openWindow();
  EXPECT_EQ(game->Number("Balance/Label"), 2);
  Do({"until Pick", "tap Chest4", "wait 1"});  // the fifth is open
  EXPECT_EQ(game->Number("Balance/Label"), 1);
}

TEST(KeysRecord, KeepsItsForm) {
  // The written text is compared whole, so a member that is renamed, dropped or moved fails here.
  ExpectKept<KeyToRichesEventHandler::EventProgress>(
      R"({"id":3,"keyCount":5,"bought":2,"entered":true,"levelsCounter":7,"collected":true,)"
      R"("skipped":true,"keyWordIndex":1,"cellIndex":4,"keyFtuxShown":true,)"
      R"("eventButtonFtuxShown":true,"letters":["A","B"]})");
}
