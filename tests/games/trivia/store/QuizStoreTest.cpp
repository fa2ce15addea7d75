/*
 * Checks the quiz's store from the contents of its packs to the windows around it. Some tests ask
 * the purchase and offer rules directly, others tap through the screens and compare gems and coins
 * with what was there before.
 */
#include "app/behavior/GameplayBehavior.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/player/CKeystash.h"
#include "economy/purchases/PurchaseModel.h"
#include "economy/subscriptions/WGSubscriptionManager.h"
#include "tests/games/trivia/completion/QuizRoadTest.h"

using testing::HasSubstr;
using QuizStoreTest = QuizRoadTest;

TEST_F(QuizStoreTest, PacksHoldWhatIsListedAndTheirExtraGoesInStepsOfFive) {
  Begin(1);
  EXPECT_EQ(PurchaseModel::Of("id_credits1")->Credits(), 280);
  EXPECT_EQ(PurchaseModel::Of("quizline_bundle1")->GoldenCurrency(), 5000);
  // The pack holds 280 coins. 344.4 is 23% more and is labelled 25%, while 313.6 is 12% more and
  // is labelled 10%.
  for (const auto& [coins, label] : {std::pair{"344.4", "25% EXTRA"}, {"313.6", "10% EXTRA"}})
    EXPECT_EQ(Gameplay().StoreBonusAmountText(
                  Gameplay().CalculateStoreBonusPercent(Decimal(coins), 0.99f, 1)),
              label);
}

TEST_F(QuizStoreTest, TheOfferSellsTheSilverTicketWhichBringsGemsOnceADay) {
  Begin(4);
  const int gems = App::Player()->gems();
  Tap("TicketEntry");
  Wait(1);
  EXPECT_THAT(Text("Golden"), HasSubstr("Then $3.99 per week"));
  // Settles how the payment will end, and so comes before the tap that starts it.
  Do("pay buy");
  Tap("Golden/Subscribe");
  Tap("Reward/Collect");
  ASSERT_TRUE(Until([] { return !Sees("WGSubscriptionPopup"); }));
  EXPECT_TRUE(WGSubscriptionManager::Instance()->hasSubscription(SubScriptionType::SILVER_TICKET));
  EXPECT_EQ(App::Player()->gems(), gems + 120);
  EXPECT_EQ(Coins(), 1000);
  Tap("TicketEntry");
  Wait(1);
  // A second visit shows the ticket as owned and does not sell it again.
  EXPECT_EQ(Text("Golden/Subscribe"), "Active");
}

TEST_F(QuizStoreTest, LeavingTheStoreOffersAVideoForWhatThePlayerLacks) {
  Begin(14);
  // With 1000 coins the player is offered gems, with 99 coins.
  for (const auto& [coins, offer] : {std::pair{1000, "FREE GEMS"}, {99, "FREE COINS"}}) {
    Do(Concat("player {\"credits\": ", coins, "}"));
    ASSERT_TRUE(GetTo("tap StoreEntry"));
    Wait(2);
    Do("key Back");
    ASSERT_TRUE(Until([] { return Sees("WGFreeHintPopup"); }));
    Wait(0.5);
    EXPECT_THAT(Text("WGFreeHintPopup"), HasSubstr(offer));
  }
}

TEST_F(QuizStoreTest, TheBundleAsksEightTimesAtMost) {
  Begin(6);
  // Level 6 is too low even at 4 of 4, and at level 8 a 3 in place of the first 4 is refused.
  EXPECT_FALSE(MetaGame().ShouldShowLTBPopup(4, 4));
  App::Player()->SetLevel(8);
  EXPECT_FALSE(MetaGame().ShouldShowLTBPopup(3, 4));
  int shown = 0;
  // Each yes adds 1, so twelve requests must give 8.
  for (int i = 0; i < 12; ++i) shown += MetaGame().ShouldShowLTBPopup(4, 4);
  EXPECT_EQ(shown, 8);
}
