/*
 * Checks the two parties that pay a bonus at the end of a chapter, the gala for holders of a
 * ticket and the VIP party for buyers in the store. FinishChapter stops at the chapter's card,
 * where the tests buy, and Paid or the coins show whether the bonus came once. Restarts at awkward
 * moments, with the purchase reported or held back, must neither lose a bonus nor repeat it.
 */
#include "app/player/PlayerProperties.h"
#include "app/support/CompanyDevices.h"
#include "app/support/DateTimeCheat.h"
#include "common/Localization.h"
#include "economy/ads/AdsHooks.h"
#include "events/parties/GoldenGalaHandler.h"
#include "events/parties/VIPPartyEventHandler.h"
#include "features/daily/DailyHooks.h"
#include "tests/events/board/GoalTest.h"
#include "tests/events/frame/PlayedEventTest.h"
#include "words/levels/LXQChapterManager.h"

using testing::ElementsAre;

class PartiesTest : public GoalTest {
 protected:
  static const VIPPartyEventInfo& party() { return VIPPartyEventHandler::Instance->GetEventInfo(); }

  void FinishChapter() {
    // The player is put on the last level of the chapter, so that one level ends it.
    Do(Format(R"(player {"level": {0}})", LXQChapterManager::GetCurrentChapterLastLevel()));
    Play();
    // This reads off what was tracked so far, so that the next call of Paid counts from here.
    Do("tracked");
    Finish();
    Do("until CollectPlace/Collect");
    Wait(4);
  }
  void BuyInStore() {
    Wait(2);
    Do("pay buy");
    Tap("PackItem_720");
    Do("idle");
  }
  // How often it was paid, since the last time asked.
  int Paid(std::string_view bonus) { return std::ssize(Split(Do("tracked"), bonus)) - 1; }
};

// ---- the gala ----

TEST_F(PartiesTest, TheGalaKeepsItsDefaultsWhereTheDataSayNothingSound) {
  // Each place in the list keeps its own default: 1 is taken, the bare 7 leaves 20, the text "x"
  // leaves 30 and the empty object leaves 50. The fifth entry has no place. The third still gives
  // its golden currency of 2, although its coins are unusable.
  Meet(R"(GoldenGala {"economy": {"chapter": 0, "ads": 12, "dc_s": [{"coins": 1}, 7,)"
       R"( {"golden_currency": 2, "coins": "x"}, {}, {"coins": 9}]}})");
  const GoldenGalaHandler& gala = *GoldenGalaHandler::Instance;
  EXPECT_EQ(gala.chapterCoinReward, 25);
  EXPECT_THAT(gala.dailyChallengeCoinReward, ElementsAre(1, 20, 30, 50));
  EXPECT_EQ(AdsHooks::Get().gala()->adCoinReward(), 12);
  EXPECT_EQ(DailyHooks::Get().gala()->appleReward(2), 2);

  CompanyDevices::MakeTestDevice();
  DateTimeCheat::AddDays(2, false);
  // Once the gala is over, the ads hook returns no gala, while the daily hook still returns one
  // that says it is not running. Callers have to ask in different ways.
  EXPECT_FALSE(AdsHooks::Get().gala());
  EXPECT_FALSE(DailyHooks::Get().gala()->running());
}

TEST_F(PartiesTest, TheGalaShowsThePrizesOfAChallengeOnlyToWhoHasChallenges) {
  Meet("GoldenGala");
  for (const char* const language : {"en", "de"}) {
    Localization::instance()->SetCurrentLanguage(language);
    GoldenGalaHandler::Instance->OnMainMenuButtonPressed(true);
    Do("until Perks/Video");
    // The video perk is there in both languages and shows that the window is up; the challenge
    // perk belongs to English alone.
    EXPECT_EQ(Sees("Perks/Challenge"), std::string_view(language) == "en") << language;
    CloseWindows();
  }
}

TEST_F(PartiesTest, ATicketBoughtAtTheChaptersCardPaysThatChaptersBonus) {
  Meet("GoldenGala");
  FinishChapter();
  EXPECT_TRUE(Sees("GalaBonus/Locked"));
  EXPECT_EQ(Paid("Golden Gala Bonus"), 0);
  Tap("GalaBonus");
  Wait(1);
  Do("pay buy");
  Tap("Subscribe");
  Do("idle");
  Wait(1);
  EXPECT_FALSE(Sees("GalaBonus/Locked"));
  EXPECT_EQ(Paid("Golden Gala Bonus"), 1);

  ComeBack();
  FinishChapter();
  Tap("CollectPlace/Collect");
  // Counted since FinishChapter, this is the second chapter's own bonus. The restart must not have
  // brought the first one again.
  EXPECT_EQ(Paid("Golden Gala Bonus"), 1);
}

TEST_F(PartiesTest, ATicketThatArrivesAfterAKillBringsTheBonusOfItsChapterOnce) {
  Meet("GoldenGala");
  FinishChapter();
  const int before = Coins();
  Tap("GalaBonus");
  Wait(1);
  // The purchase is held back, so the ticket arrives only after the restart. The bonus has to be
  // remembered for the finished chapter, and the second start must not add another 50.
  Do("pay hold");
  Tap("Subscribe");
  EXPECT_TRUE(Until([this] { return Logged("Failed purchase"); }));
  for (int starts = 0; starts < 2; ++starts) {
    ComeBack();
    EXPECT_TRUE(Until([] { return GoldenGalaHandler::Instance->IsSubscriptionActive(); }));
    EXPECT_EQ(Coins(), before + 50);
  }
}

// ---- the party ----

TEST_F(PartiesTest, ThePartysBonusIsThatOfThePlayersBucket) {
  Meet("none");
  App::Player()->playerBucket = "b";
  // The bucket "b" finds the entry "B". In the first case the 3 spins go before the 60 coins; a
  // reward of "0", an unknown one, a bucket that is no object and missing data each give 25.
  const std::pair<const char*, int> cases[] = {
      {R"({"android": {"A": {"coins": 9}, "B": {"bonus_spin": 3, "coins": 60}}})", 3},
      {R"({"android": {"B": {"coins": "0", "gems": 5}}})", 25},
      {R"({"android": {"B": 4}})", 25},
      {"{}", 25}};
  for (const auto& [reward, coins] : cases) {
    Do(Concat(R"(event VipParty {"economy": {"reward": )", reward, "}}"));
    EXPECT_EQ(party().reward, coins) << reward;
    EXPECT_FALSE(party().isVIP);
  }
}

TEST_F(PartiesTest, PurchasesAtTheChaptersCardPayItsBonusOnce) {
  Meet("VipParty");
  FinishChapter();
  Tap("VipBonus");
  Tap("GetVip");
  BuyInStore();
  Wait(5);
  EXPECT_EQ(Paid("VIP Party Bonus"), 1);
  BuyInStore();
  Wait(5);
  Tap("CloseStore");
  Wait(2);
  EXPECT_TRUE(Sees("VipBonus"));
  EXPECT_FALSE(Sees("VipBonus/Locked"));
  Tap("CollectPlace/Collect");
  // The count starts after the first payment, so neither the second purchase nor Collect may pay
  // the bonus again, though both purchases are counted.
  EXPECT_EQ(Paid("VIP Party Bonus"), 0);
  EXPECT_EQ(App::Player()->properties->LifetimeVipPartyPurchases, 2);
  EXPECT_TRUE(VIPPartyEventHandler::Instance->myEvent->eventData["status"]["isVIP"].Bool());

  // A status without isVIP takes the mark away, so here the server's word goes before the game's
  // own.
  Hear(R"({"status": {}})");
  EXPECT_FALSE(party().isVIP);
}

TEST_F(PartiesTest, WhatIsBoughtAtTheChaptersCardPaysItsBonusAlsoAfterAKill) {
  for (const bool reported : {true, false}) {
    SCOPED_TRACE(reported);
    StartOver();
    Meet("VipParty");
    FinishChapter();
    Tap("VipBonus");
    Tap("GetVip");
    Wait(2);
    const int before = Coins();
    Do(reported ? "pay buy" : "pay hold");
    Tap("PackItem_720");
    // The restart must come after the purchase is known in the one case, and after it was reported
    // as failed in the other. Either way the pack's 720 and the bonus of 50 have to be there on
    // both starts.
    EXPECT_TRUE(Until([&] { return reported ? party().isVIP : Logged("Failed purchase"); }));
    Frame();
    for (int starts = 0; starts < 2; ++starts) {
      ComeBack();
      EXPECT_EQ(Coins(), before + 720 + 50);
      EXPECT_TRUE(party().isVIP);
      EXPECT_EQ(App::Player()->properties->LifetimeVipPartyPurchases, 1);
    }
  }
}

using PartiesPlayedTest = PlayedEventTest;

TEST_F(PartiesPlayedTest, APurchaseFromTheLobbyMakesAVipForGood) {
  Meet("VipParty", 25);
  Run({"wait 3", "tap Events/Event", "until GetVip", "wait 1", "tap GetVip", "wait 2", "pay buy",
       "tap PackItem_720", "wait 1", "idle"});
  Start();
  Run({"wait 3", "tap Events/Event", "until Guest"});
}

TEST_F(PartiesPlayedTest, TheDailyBonusOfATicketOutlivesAKillAndIsPaidOnce) {
  Meet("GoldenGala", 25);
  Run({"wait 3", "tap Events/Event", "until GetTicket", "wait 1", "tap GetTicket",
       "until Subscribe", "wait 1", "pay buy", "tap Subscribe", "idle", "wait 2",
       "tap DailyChallenge", "until Days", "wait 1", "tap Start", "until StarBar", "wait 2",
       "solve", "until Card/Gala"});
  const int bonus = game->Number("Gala/Coins");
  // The level's reward and the gala's bonus are promised on the card but not yet collected when
  // the game is restarted. The first start gives notice of both; the second must leave the sum as
  // it is.
  const int promised = Coins() + game->Number("Card/Reward/Coins") + bonus;
  EXPECT_GE(bonus, 10);
  for (int starts = 0; starts < 2; ++starts) {
    Start();
    for (int notices = 0; starts == 0 && notices < 2; ++notices)  // of the level, of the gala
      Do({"until First", "wait 1", "tap First", "wait 1"});
    EXPECT_EQ(Coins(), promised);
  }
}
