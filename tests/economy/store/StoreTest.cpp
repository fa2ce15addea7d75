/*
 * Buys in the store's screen by taps and compares what it shows with what the player gets. Begin()
 * comes first, then the store is opened, and "pay" decides how the next purchase ends. Much of it
 * concerns the time between tap and goods, when a second tap, a silent server or a late payment
 * may come in between. The last tests follow the featured offer, which depends on earlier payments
 * and on the clock.
 */
#include "app/Features.h"
#include "common/AmountText.h"
#include "economy/golden/WGGoldenApplesInfoPopup.h"
#include "economy/store/GameStoreManager.h"
#include "economy/store/StoreHooks.h"
#include "economy/store/WGStoreItem.h"
#include "economy/store/WGStoreProxy.h"
#include "economy/store/offers/FeaturedOfferManager.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/ScrollView.h"
#include "engine/ui/graphics/Label.h"
#include "tests/economy/store/ShopperTest.h"

using testing::ElementsAre;
using testing::HasSubstr;

namespace {

// Their food is for sale, though they themselves are no part of these tests.
const Feature pets(kWordGames, "pets");

class StoreTest : public ShopperTest {
 protected:
  static std::vector<WGStoreItem*> Cards() {
    std::vector<WGStoreItem*> cards = Scenes::FindAll<WGStoreItem>();
    std::erase_if(cards, [](WGStoreItem* card) { return !card->coinsAmount; });  // tickets
    return cards;
  }
  static bool Offers(std::string_view id) {
    return std::ranges::any_of(Cards(), [&](WGStoreItem* card) { return card->PackID() == id; });
  }
  // What the opener hears: "bought", "forced" or "nothing".
  void Visit() {
    // A purchase outweighs a forced closing: the opener hears "forced" just when nothing was
    // bought.
    GameStoreManager::Instance()->ShowStore({}, [this](bool purchased, bool forced) {
      heard_.push_back(purchased ? "bought" : forced ? "forced" : "nothing");
    });
  }

  std::vector<std::string> heard_;
};

TEST_F(StoreTest, EveryCardGivesWhatItShows) {
  Begin();
  OpenStore();
  // Adds up the three balances, so that one number can be compared with the card whichever goods
  // it sells.
  const auto wealth = [] { return Coins() + player().gems() + player().food(); };
  std::vector<std::string> sold;
  for (WGStoreItem* const card : Cards()) {
    if (!card->running()) continue;  // the smallest pack leaves as the player spends
    sold.push_back(card->PackID());
    const int before = wealth();
    const std::string shown = Replace(card->coinsAmount->text(), ",", "");
    Do("pay buy");
    card->HandleConnectionClick(true);
    ASSERT_TRUE(Until([&] { return wealth() != before; })) << sold.back();
    // The back button works again once the sale has been shown to its end; the next card has to
    // wait for that.
    ASSERT_TRUE(Until([] { return GameStoreUI::Instance()->button_back->interactable(); }));
    EXPECT_EQ(ToText(wealth() - before), shown) << sold.back();
  }
  EXPECT_THAT(sold, testing::IsSupersetOf({"id_removeAds3", "id_credits2", "id_credits10",
                                           "id_pets_food5", "id_pets_food7", "id_gems4"}));
  EXPECT_FALSE(Offers("id_credits1") || Offers("id_removeAds3"));
}

// A sale would have to wait until that has closed.
TEST_F(StoreTest, ComesAtOnceOverAWindowThatStays) {
  Begin();
  MetaGame().ShowNext<WGGoldenApplesInfoPopup>();
  Await("WGGoldenApplesInfoPopup");
  auto& sale = StoreHooks::Get().showWaterfallSale.answer;
  sale = [](auto) { return true; };
  // One coin more than he has, so the charge fails and the store has to come.
  const Price price{player().credits() + 1};
  EXPECT_FALSE(WGStoreProxy::Charge(price, PurchasePoint::current, {.asFlyout = true}));
  EXPECT_TRUE(Until([] { return GameStoreUI::Instance() != nullptr; }));
  // The hook is global, so the answer is taken out again for the tests that follow.
  sale = nullptr;
}

TEST_F(StoreTest, CardsTellHowGoodADealTheyAre) {
  Begin();
  OpenStore();
  EXPECT_EQ(Text("PackItem_240"), "240 $0.99");
  EXPECT_THAT(Text("PackItem_1330"), HasSubstr("10% FREE"));
  EXPECT_THAT(Text("PackItem_850"), HasSubstr("NO ADS FOREVER!"));
  for (const WGStoreItem* const card : Cards())
    if (card->bestValue) {
      // Just one card may call itself the best value, though several can carry the mark.
      EXPECT_EQ(card->bestValue->active(), card->PackID() == "id_credits10");
    }
}

TEST_F(StoreTest, OnlyMoneyBringsGoodsAndNoOutcomeLocksThePlayerIn) {
  Begin();
  const int before = Coins();
  OpenStore();
  Buy("PackItem_720", "cancel");
  Wait(0.5);
  EXPECT_FALSE(Sees("WGMessagePopup"));
  EXPECT_TRUE(GameStoreUI::Instance()->button_back->interactable());
  // The order matters: "pending" leaves an unpaid purchase behind, so the "buy" after it sells
  // nothing new and is told to wait as well. Settling later brings 720 coins once.
  for (const auto& [outcome, message] : {std::pair{"decline", "PURCHASE FAILED"},
                                         {"pending", "ALMOST YOURS"},
                                         {"buy", "ALMOST YOURS"}}) {  // the same pack again
    Buy("PackItem_720", outcome);
    Wait(0.5);
    EXPECT_THAT(Text("WGMessagePopup"), HasSubstr(message)) << outcome;
    Tap("First");
    Wait(0.5);
    EXPECT_TRUE(GameStoreUI::Instance()->button_back->interactable()) << outcome;
  }
  EXPECT_EQ(Coins(), before);
  Do("pay settle");
  Wait(3);
  EXPECT_EQ(Text("StoreCoins"), AmountText(before + 720, "#,##0"));

  Do("offline on");
  Buy("PackItem_720");
  Wait(0.5);
  EXPECT_THAT(Text("WGMessagePopup"), HasSubstr("INTERNET REQUIRED"));
  EXPECT_EQ(Coins(), before + 720);
}

TEST_F(StoreTest, TheSamePackComesTwiceWhateverTheServerHasHeard) {
  Begin();
  const int before = Coins();
  OpenStore();
  // Refuses the save with the first pack. Its coins have to come regardless, and the second pack
  // has to get through without a message.
  server().Next(R"({"path": "/api/users", "status": 500})");
  for (int pack = 1; pack <= 2; ++pack) {
    Buy("PackItem_720");
    EXPECT_TRUE(Until([&] { return Coins() == before + pack * 720; }));
    EXPECT_TRUE(Until([] { return GameStoreUI::Instance()->button_back->interactable(); }));
  }
  EXPECT_FALSE(Sees("WGMessagePopup"));
  EXPECT_TRUE(Logged("WebException: 500"));
}

TEST_F(StoreTest, AnImpatientFingerBuysOnePack) {
  Begin();
  OpenStore();
  Do("pay buy");
  for (int tap = 0; tap < 3; ++tap) {
    // The result is ignored, because a later tap may find the button locked, and that is no
    // failure here.
    Does("tap PackItem_720");
    Wait(0.2);
  }
  Wait(3);
  EXPECT_EQ(player().num_purchase, 1);
  EXPECT_FALSE(Sees("BillingSheet"));
}

TEST_F(StoreTest, WhileTheServerIsSilentASecondPackWaitsWithItsWheelAndIsToldWhy) {
  Begin();
  OpenStore();
  // Enough refusals to last through the test, so the first purchase stays unsaved. The same pack
  // then has to wait, first with its wheel and then with a message, while the 1330 pack is sold at
  // once.
  server().Next(R"({"path": "/api/users", "status": 500, "times": 100})");
  Buy("PackItem_720");
  Wait(3);
  Buy("PackItem_720");
  Wait(5);
  EXPECT_TRUE(Sees("PackItem_720/Price/Waiting"));
  Do("until WGMessagePopup");
  Wait(0.5);
  EXPECT_THAT(Text("WGMessagePopup"), HasSubstr("saving your last purchase"));
  EXPECT_FALSE(Sees("PackItem_720/Price/Waiting"));
  Tap("First");
  Wait(0.5);
  Buy("PackItem_1330");
  EXPECT_EQ(player().num_purchase, 2) << "another pack need not wait";
  EXPECT_TRUE(Logged("WebException: 500"));
}

TEST_F(StoreTest, ShowsWhatComesFromElsewhere) {
  Begin();
  const int before = Coins();
  Do("pay pending");
  // Ordered from outside the store and paid while it is open, so the counter has to follow a
  // balance that the screen did not change itself.
  Checkout::Buy(WGWindowManager::Instance(), *PurchaseModel::Of("id_credits2"), {},
                Checkout::kSilent);
  Settle();
  OpenStore();
  Do("pay settle");
  Settle();
  EXPECT_EQ(Text("StoreCoins"), AmountText(before + 720, "#,##0"));
}

TEST_F(StoreTest, TellsItsOpenerOnceHowTheVisitEnded) {
  Begin();
  Visit();
  Visit();  // a double tap
  Wait(1);
  EXPECT_EQ(Scenes::FindAll<GameStoreUI>(true).size(), 1u);
  Buy("PackItem_720");
  Buy("PackItem_1330");  // while the first is being shown
  // The second pack is accepted but not yet sold: it shows its wheel until the first one's coins
  // have landed, and then goes on without another tap.
  EXPECT_EQ(player().num_purchase, 1);
  EXPECT_TRUE(Sees("PackItem_1330/Price/Waiting"));
  Wait(4);
  EXPECT_EQ(player().num_purchase, 2);
  Buy("PackItem_720", "decline");
  Tap("First");
  Wait(0.5);
  Do("key Back");
  Wait(0.5);
  EXPECT_TRUE(Sees("Play"));
  Visit();
  Wait(1);
  Enter(SceneType::Game);
  // Three openings, three answers. Of the double tap one call hears "nothing" and the other
  // "bought", although the last attempt was declined; the change of scene forces the third visit
  // to end.
  EXPECT_THAT(heard_, ElementsAre("nothing", "bought", "forced"));
}

TEST_F(StoreTest, TheGemCounterLeadsToTheGems) {
  Begin();
  Tap("GemStore");
  Wait(1);
  EXPECT_TRUE(Sees("GemPackItem_7"));
  Tap("CloseStore");
  PassWindows();  // a video is offered
  OpenStore();
  // The jump to the gems must not be kept for a visit that was opened in the ordinary way.
  EXPECT_EQ(GameStoreUI::Instance()->scroll_category_content->position().y, 1);
}

// ---- the featured offer ----

TEST_F(StoreTest, TheFeaturedOfferFollowsWhatThePlayerPays) {
  Begin();
  const struct {
    int purchases;
    float average, last;
    const char *id, *reason;
  } cases[] = {{1, 4.99f, 4.99f, "", ""},
               {2, 4.99f, 4.99f, "id_credits4", "Next Higher"},
               {2, 199.99f, 199.99f, "id_credits10", "Next Higher"},
               {5, 10, 6, "id_credits4", "Current Highest"},
               {5, 0.99f, 19.99f, "id_credits5", "Current Highest"}};
  for (const auto& [purchases, average, last, id, reason] : cases) {
    player().num_purchase = purchases;
    player().transactionsAverageAmount = average;
    player().lastItemPrice = last;
    const PurchaseModel offer =
        FeaturedOfferManager::Instance()->DetermineFeaturedOfferPack().value_or(PurchaseModel());
    EXPECT_EQ(offer.id, id) << average << " " << last;
    EXPECT_EQ(offer.PurchaseTrackingInfo["Feature Offer Determined"].Text(), reason);
  }
}

TEST_F(StoreTest, TheFeaturedOfferIsSoldOnceAndReturnsAfterThreeDays) {
  Begin();
  Do(R"(knob word_gameplay.cs {"fo": {"bc_pct": 25}})");
  OpenStore();
  // The offer is absent before each of the two purchases and appears after the second. With the
  // knob at 25 it gives 2900 coins and a quarter more, 3625.
  for (int i = 0; i < 2; ++i) {
    EXPECT_FALSE(Sees("FeaturedOfferStoreItem"));
    Buy("PackItem_1330");
    Wait(2);
  }
  EXPECT_THAT(Text("FeaturedOfferStoreItem"), HasSubstr("3,625 25% BONUS $9.99"));
  const int before = Coins();
  Buy("FeaturedOfferStoreItem");
  Does("tap FeaturedOfferStoreItem");  // while the coins fly
  Wait(4);
  EXPECT_EQ(Coins(), before + 3625);
  EXPECT_FALSE(Sees("FeaturedOfferStoreItem"));

  // After 71 hours and a restart it is still withheld, so the time of the sale has to have been
  // saved. One more hour completes the three days.
  Do("clock +71h");
  Restart();
  EXPECT_FALSE(FeaturedOfferManager::Instance()->DetermineFeaturedOfferPack());
  Do("clock +1h");
  EXPECT_TRUE(FeaturedOfferManager::Instance()->DetermineFeaturedOfferPack());
}

TEST_F(StoreTest, TheFeaturedOfferDoesNotChangeBetweenTapAndPayment) {
  Begin();
  OpenStore();
  for (int i = 0; i < 2; ++i) {
    Buy("PackItem_1330");
    Wait(2);
  }
  Buy("PackItem_6300");  // which makes another offer due
  const std::string tapped = Text("FeaturedOfferStoreItem");
  // The cancelled attempt must not swap the card for the offer that has become due meanwhile; the
  // player still sees what he tapped.
  Buy("FeaturedOfferStoreItem", "cancel");
  Wait(3);
  EXPECT_EQ(Text("FeaturedOfferStoreItem"), tapped);
}

}  // namespace
