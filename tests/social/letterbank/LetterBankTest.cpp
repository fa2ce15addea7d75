/*
 * Follows letters into the letter bank and on to coins, through kills, lost reports and jumps of
 * the clock. Letters first count on the device, UpdateStatus and an idle wait carry them to the
 * server, and MyScore is the sum of what was reported and what still waits in CachedScore. Opening
 * the window hands out a reached tier. The tests use one Bank::Instance and its event directly, so
 * a player must have arrived and the event must have started before letters are banked.
 */
#include "app/player/JoinedSetting.h"
#include "app/player/Prefs.h"
#include "engine/ui/controls/Slider.h"
#include "social/letterbank/LetterBankEconomy.h"
#include "social/letterbank/LetterBankViews.h"
#include "tests/events/frame/KeptRecord.h"
#include "tests/social/contests/ContestTest.h"

using Bank = LetterBankEventHandler;

class LetterBankTest : public ContestTest {
 protected:
  // Tier two has a chance of 0 and so holds nothing, while tiers one and three surely give 25 and
  // 300.
  static constexpr std::string_view kEvent = R"(event LetterBank {
      "reward_req": {"members": 2, "tier_1": 1000, "tier_2": 2000, "tier_3": 3000},
      "economy": {"ptcps_req": 1, "rew": {"t_1": {"c_ch": 100, "c_amt_ch": [{"amt": 25, "ch": 1}]},
          "t_2": {"c_ch": 0}, "t_3": {"c_ch": 100, "c_amt_ch": [{"amt": 300, "ch": 1}]}}}})";

  void Join() {
    Arrive(52);
    JoinClub();
    Do(Replace(kEvent, "\n", " "));
  }
  static void BankLetters(int letters) {
    Bank::Instance->OnValidWordSubmitted(std::string(letters, 'A'));
  }
  // Replaces the event's data as a whole, so keys left out of the new text are gone before
  // OnDataUpdated looks at it. An event must already be there.
  void Hear(std::string_view data) {
    Bank::Instance->myEvent->eventData = JsonOf(data);
    Bank::Instance->OnDataUpdated(Bank::Instance->myEvent);
  }
  void Open() {
    Bank::Instance->OnMainMenuButtonPressed(true);
    Wait(1);
  }
};

TEST_F(LetterBankTest, LettersSurviveALostReportAndAKillButNotTheRun) {
  Join();
  BankLetters(100);
  Bank::UpdateStatus();
  Do("idle");
  EXPECT_EQ(Bank::CachedScore(), 0);
  LoseUploads(false);
  BankLetters(50);
  Bank::UpdateStatus();
  Do("idle");
  ComeBack();
  EXPECT_EQ(Bank::MyScore(), 150);
  // The server knows 120 of the 150, so 30 count as unreported again and the sum stays 150.
  Hear(R"({"rankings": [{"bank": 120, "is_me": true}]})");
  EXPECT_EQ(std::pair(Bank::CachedScore(), Bank::MyScore()), std::pair(30, 150));
  Do("event LetterBank");
  EXPECT_EQ(Bank::MyScore(), 0);
}

TEST_F(LetterBankTest, WhatAKillHasLeftIsReportedAtOnce) {
  Join();
  BankLetters(80);
  EXPECT_EQ(Bank::CachedScore(), 80);
  ComeBack();
  Do("idle");
  EXPECT_EQ(std::pair(Bank::CachedScore(), Bank::MyScore()), std::pair(0, 80));
}

TEST_F(LetterBankTest, BanksAlsoWhenItWasStartedWithoutANetwork) {
  Join();
  BankLetters(50);
  // Empty league answers leave the restarted game without a club, yet 50 and 30 letters still make
  // 80.
  server().Next(R"({"path": "/api/league", "body": "{}", "times": 9})");
  Restart();
  EXPECT_FALSE(Clubs::DAO()->MyGuild());
  BankLetters(30);
  EXPECT_EQ(Bank::MyScore(), 80);
}

TEST_F(LetterBankTest, LettersBankedApartOnTwoDevicesAddUpOnce) {
  Join();
  BankLetters(50);
  const Json own = Prefs::GetJson("lbe_run");
  const auto join = JoinedSetting::All().at("lbe_run");
  // The tablet's 30 stand beside this device's own 50 under by_device, so joining the same record
  // twice cannot add them again.
  const Json joined = join(own, Json(own).Set("by_device", JsonOf(R"({"tablet": 30})")));
  EXPECT_EQ(join(joined, own), joined);
  // A lower id is an earlier run and loses on whichever side it stands.
  const Json before = Json(own).Set("id", own["id"].Int() - 1);
  EXPECT_EQ(join(before, own), own) << "the next run has begun";
  EXPECT_EQ(join(own, before), own);
  Prefs::SetJson("lbe_run", joined);
  ComeBack();
  EXPECT_EQ(Bank::MyScore(), 80);
}

TEST_F(LetterBankTest, EachOpeningPaysOneTierOnceEvenAnEmptyOne) {
  Join();
  // 2500 letters reach tiers one and two. The first opening pays the 25 coins of tier one, and the
  // second only ticks off the empty tier two, without a popup.
  BankLetters(2500);
  Bank::UpdateStatus();
  Do("idle");
  const int coins = Coins();
  LoseUploads(false);
  Open();
  Do("until WGGiftRewardPopup");
  EXPECT_FALSE(Bank::RewardedTier2());
  Do("idle");
  ComeBack();
  for (int polls = 0; polls < 10; ++polls) Fetch();
  Open();
  Wait(2);
  EXPECT_FALSE(Sees("WGGiftRewardPopup"));
  EXPECT_TRUE(Bank::RewardedTier2());
  EXPECT_FALSE(Bank::RewardsAvailable());
  EXPECT_EQ(Coins(), coins + 25);
}

TEST_F(LetterBankTest, TheServerHearsOfAPaidTierHoweverLongThatTakes) {
  Join();
  BankLetters(1000);
  Bank::UpdateStatus();
  Do("idle");
  Do("offline on");
  ASSERT_FALSE(Bank::GetCollectableRewards().empty());
  Wait(1);
  Do("offline off");
  ComeBack();
  Do("idle");
  Fetch();
  EXPECT_TRUE(Bank::Instance->myEvent->eventData["progress"]["rewarded_1"].Bool());
}

TEST_F(LetterBankTest, AfterItsEndOnlyAGiftKeepsIt) {
  Join();
  BankLetters(1000);
  Bank::UpdateStatus();
  Do("idle");
  // The event ends while offline, so the gift has to come from what the device already knows.
  Do("offline on");
  Do("clock +72h");
  Wait(2);
  const int coins = Coins();
  Tap("Events/Event");
  Do("until WGGiftRewardPopup");
  EXPECT_EQ(Coins(), coins + 25);
  EXPECT_TRUE(Does("gone LetterBankEventPopup"));
  EXPECT_FALSE(Bank::Instance->IsOnShow());
}

TEST_F(LetterBankTest, AnOpenWindowHandsOutTheGiftsAtItsEndAndCloses) {
  Join();
  const int coins = Coins();
  Open();
  BankLetters(1000);
  Bank::UpdateStatus();
  Do("idle");
  Wait(2);
  EXPECT_EQ(Coins(), coins);
  Do("clock +72h");
  Do("until WGGiftRewardPopup");
  EXPECT_EQ(Coins(), coins + 25);
  Do("gone LetterBankEventPopup");
}

TEST_F(LetterBankTest, OneThatIsOverAndHoldsNoGiftMakesRoomForTheNextAtOnce) {
  Arrive(52);
  JoinClub();
  // Ten letters are far from a tier at 90000, so nothing is left to hand out and the ended event
  // may be replaced.
  Do(R"(event LetterBank {"reward_req": {"tier_1": 90000, "tier_2": 90000, "tier_3": 90000}})");
  BankLetters(10);
  Bank::UpdateStatus();
  Do("idle");
  Kill();
  Do("clock +12d");
  Do(R"(server POST /local/events {"type": "LetterBank"})");
  ComeBack();
  EXPECT_TRUE(Until([] { return Bank::Instance && !Bank::Instance->IsEventExpired(); }));
}

TEST_F(LetterBankTest, EachMarkLandsOnItsGift) {
  Join();
  Hear(R"({"reward_req": {"eligible": true}})");
  Open();
  const auto& bar = *Scenes::FindAll<LetterBankProgressBar>().at(0);
  // The second gift stands at 0.67 and the third at 1. A total of 2000 reaches the second, 3500
  // goes past 3000 and stays at 1, and once the second tier asks only 1000, a total of 1000 stands
  // at 0.67.
  const std::pair<const char*, float> cases[] = {
      {R"({"club_total": 500})", 0.17f},
      {R"({"club_total": 2000})", 0.67f},
      {R"({"club_total": 3500})", 1.f},
      {R"({"club_total": 1000, "reward_req": {"tier_2": 1000}})", 0.67f}};
  for (const auto& [data, value] : cases) {
    Hear(data);
    Wait(1);
    EXPECT_NEAR(bar.slider->value(), value, 0.001) << data;
  }
}

TEST_F(LetterBankTest, AmountsComeByTheirWeights) {
  const LetterBankTierRewardInfo tier(1, JsonOf(R"({"c_ch": 100, "c_amt_ch": [
      {"amt": 99, "ch": 0}, {"amt": 25, "ch": 3}, {"amt": 5, "ch": 1}]})"));
  std::map<int, int> drawn;
  // The weights 0, 3 and 1 add up to 4, so 25 comes in about 3 of 4 rolls, 1500 of 2000, and 99
  // never.
  for (int rolls = 0; rolls < 2000; ++rolls) ++drawn[tier.coin_chances.Roll(3)];
  EXPECT_EQ(drawn.size(), 2u);
  EXPECT_NEAR(drawn[25], 1500, 100);
}

TEST_F(LetterBankTest, ALevelBanksItsAnswersOnlyInAClub) {
  Arrive(52);
  Do("event LetterBank");
  BankLetters(5);
  EXPECT_EQ(Bank::MyScore(), 0);
  JoinClub();
  Fetch();
  EnterLevel();
  Do("solve 1");
  Wait(2);
  EXPECT_GE(Bank::MyScore(), 3);
  EXPECT_EQ(Text("LetterCounter"), ToText(Bank::MyScore()));
}

using LetterBankPlayedTest = PlayedContestTest;

TEST_F(LetterBankPlayedTest, FromItsInvitationToAGift) {
  Meet("LetterBank", 52);
  FindClub();
  Run({"clock +40h", "wait 21"});
  const int before = Coins();
  Run({"tap Play", "solve", "until WGGiftRewardPopup", "wait 0.3"});
  const int coins = Coins();
  EXPECT_GE(coins, before + 25);
  // Started again right after the popup, the game must show the gift as taken and pay nothing
  // more.
  Start();
  Run({"wait 6", "idle", "tap Events/Event", "until Gift1/Taken", "wait 1"});
  EXPECT_EQ(Coins(), coins);
}

TEST(LetterBankRecord, KeepsItsForm) {
  ExpectKept<LetterBankRun>(
      R"({"id":5,"counted":70,"rewarded_1":true,"rewarded_2":true,"rewarded_3":true,)"
      R"("by_device":{"phone":70}})");
}
