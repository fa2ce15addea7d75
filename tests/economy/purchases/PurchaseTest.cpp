// Goods come once, and only for money paid.

#include "app/due/Receipts.h"
#include "app/player/WholePlayer.h"
#include "economy/ads/AdsManager.h"
#include "economy/catalogue/PackagesManager.h"
#include "economy/purchases/Checkout.h"
#include "economy/purchases/PurchaseClaim.h"
#include "economy/purchases/PurchasesHandler.h"
#include "engine/play/Settings.h"
#include "engine/ui/controls/Button.h"
#include "net/ServerHandler.h"
#include "tests/economy/EconomyTest.h"

namespace {

using enum PurchaseResult::Outcome;

// Read by the claim's ready callback below; false keeps a paid pass waiting at the store. It
// outlives the fixture, so a test that turns it off has to turn it on again.
bool passReady = true;
int passesDelivered = 0, offersClosed = 0;
// Delivering and closing are counted apart, because the goods may come into a second save while
// the offer closes just in the one where it was bought.
const PurchaseClaim pass(kAllGames, "id_season_plus_pass",
                         {.ready = [](std::string_view) { return passReady; },
                          .deliver = [](const PurchaseModel&) { ++passesDelivered; },
                          .close = [](const PurchaseModel&) { ++offersClosed; }});

bool goodsOnOffer = true;
// Asks goodsOnOffer at the moment of the check, so a change counts from the next order on. The
// step stays in place after a test, which therefore has to leave the flag true.
const Step check(kAllGames, Checkout::ChecksOfGoods(), 1,
                 [](const PurchaseModel&, std::vector<Checkout::Check>& checks) {
                   checks.push_back([](const auto& then) { then(goodsOnOffer); });
                 });

class PurchaseTest : public EconomyTest {
 protected:
  PurchaseTest() {
    Begin();
    before_ = Coins();
  }
  // Starts a purchase without waiting for it. Outcomes are appended to heard_, so that a second or
  // an absent answer shows; onOffer_ is the seller's veto, read when Checkout asks for it.
  void Order(std::string_view id) {
    Checkout::Buy(
        &asker_, *PurchaseModel::Of(id),
        [this](const PurchaseResult& result) { heard_.push_back(result.outcome); },
        Checkout::kSilent, [this](const auto& then) { then(onOffer_); });
  }
  // Settles between the first outcome and the count, which gives a wrong second outcome time to
  // arrive. If none came, heard_.at(0) throws and the test ends there.
  PurchaseResult::Outcome Buy(std::string_view id, std::string_view pay = "buy") {
    heard_.clear();
    Do(Concat("pay ", pay));
    Order(id);
    EXPECT_TRUE(Until([&] { return !heard_.empty(); })) << id;
    Settle();
    EXPECT_EQ(heard_.size(), 1u) << id;
    return heard_.at(0);
  }
  // The id is saved first, so that the restarted game begins as that player. The coins are not
  // touched: they carry over from whoever played before.
  void PlayAs(const std::string& id) {
    player().id = id;
    player().SaveState();
    StartAgain();
  }
  int Gained() const { return Coins() - before_; }
  int HeldAtTheStore() {
    return static_cast<int>(
        std::ranges::count_if(Lines("pay"), [](const Json& sale) { return sale["held"].Bool(); }));
  }

  Object asker_;
  bool onOffer_ = true;
  std::vector<PurchaseResult::Outcome> heard_;
  int before_ = 0;
};

TEST_F(PurchaseTest, EveryPackGivesWhatItLists) {
  for (const char* const kind : {"credits", "gems", "pets_food"}) {
    for (const JsonDictionary& package : PackagesManager::GetPackages(kind)) {
      const PurchaseModel pack(package);
      const int coins = Coins(), gems = player().gems(), food = player().food();
      EXPECT_EQ(Buy(pack.id), kBought) << pack.id;
      EXPECT_EQ(Coins() - coins, pack.Credits()) << pack.id;
      EXPECT_EQ(player().gems() - gems, pack.Gems()) << pack.id;
      EXPECT_EQ(player().food() - food, pack.PetsFood()) << pack.id;
    }
  }
}

// Hands the goods over directly, without Checkout. With amounts, a pack gives just those, and
// golden_currency arrives as stars, not gems. Without amounts, id_removeAds1 works through its id
// and leaves the credits alone.
TEST_F(PurchaseTest, OneWithoutAmountsMayRemoveAds) {
  const Player& player = *App::Player();
  const Decimal coins = player.credits();
  const int gems = player.gems(), stars = player.stars();
  PurchaseModel goods;
  goods.id = "id_credits1";
  goods.AddReward("credits", 500);
  goods.AddReward("golden_currency", 7);
  PurchasesHandler::RewardPlayerPurchase(goods);
  EXPECT_EQ(player.credits(), coins + 500);
  EXPECT_EQ(player.stars(), stars + 7);
  EXPECT_EQ(player.gems(), gems);
  EXPECT_FALSE(player.RemovedAds());

  goods = {};
  goods.id = "id_removeAds1";
  PurchasesHandler::RewardPlayerPurchase(goods);
  EXPECT_TRUE(player.RemovedAds());
  EXPECT_EQ(player.credits(), coins + 500);
}

TEST_F(PurchaseTest, TheSamePackCanBeBoughtTwiceAndIsCounted) {
  EXPECT_EQ(Buy("id_credits3"), kBought);
  EXPECT_EQ(player().totalRevenue, 499);
  EXPECT_EQ(Buy("id_credits3"), kBought);
  StartAgain();
  EXPECT_EQ(Gained(), 2 * 1330);
  EXPECT_EQ(player().num_purchase, 2);
  EXPECT_TRUE(player().RemovedAds());
  EXPECT_EQ(HeldAtTheStore(), 0);
}

// Either veto alone ends the order with kOver. The last purchase shows that a refused order leaves
// nothing behind that would block the pack.
TEST_F(PurchaseTest, BothTheSellerAndTheGoodsMaySayThatItIsOver) {
  onOffer_ = false;
  EXPECT_EQ(Buy("id_credits3"), kOver);
  onOffer_ = true;
  goodsOnOffer = false;
  EXPECT_EQ(Buy("id_credits3"), kOver);
  goodsOnOffer = true;
  EXPECT_EQ(Buy("id_credits3"), kBought);
}

TEST_F(PurchaseTest, WhoHasGoneOnIsNotShownTheSheetButCanBuyAgainAtOnce) {
  Pad("Elsewhere", {0, 0, 1080, 1920})->Add<Button>();
  server().Next(R"({"wait": 1000})");
  Order("id_credits3");
  // Hits the middle of the 1080 by 1920 pad while the held back answer still keeps the order from
  // its sheet. That press counts as going on, and the order is cancelled.
  Press({540, 960});
  Frames(1);
  EXPECT_THAT(heard_, testing::ElementsAre(kCancelled));
  Do("pay buy");
  Order("id_credits3");
  // Releases the answer when two orders have been made. The first has to stay cancelled, so heard_
  // ends with two entries and not three.
  server().LetGo();
  EXPECT_TRUE(Until([&] { return heard_.size() == 2; }));
  EXPECT_EQ(heard_.back(), kBought);
}

// Until then this device and the store are all that know of it.
TEST_F(PurchaseTest, TheStoreHoldsItUntilTheServerHasTheSaveWithIt) {
  // The save with the first purchase is refused, so the store goes on holding it. The second order
  // of the same pack has to get that save through before it is sold; then both have given 240 and
  // nothing is held.
  server().Next(R"({"path": "/api/users", "status": 500})");
  EXPECT_EQ(Buy("id_credits1"), kBought);
  EXPECT_TRUE(Logged("WebException: 500"));
  EXPECT_EQ(HeldAtTheStore(), 1);
  EXPECT_EQ(Buy("id_credits1"), kBought) << "the server hears of the first one before";
  EXPECT_EQ(Gained(), 2 * 240);
  EXPECT_EQ(HeldAtTheStore(), 0);
}

TEST_F(PurchaseTest, NothingComesWithoutMoney) {
  EXPECT_EQ(Buy("id_credits6", "cancel"), kCancelled);
  EXPECT_EQ(Buy("id_credits6", "decline"), kFailed);
  EXPECT_TRUE(Logged("Failed purchase: Billing_Unavailable"));
  EXPECT_EQ(Buy("id_credits6", "pending"), kPending);
  StartAgain();
  // The pending payment lapses after a restart, so the zero gain below covers it as well as the
  // refused and the offline orders.
  Do("pay expire");
  Do("offline on");
  EXPECT_EQ(Buy("id_credits6"), kOffline);
  EXPECT_EQ(Gained(), 0);
  EXPECT_EQ(player().num_purchase, 0);
}

TEST_F(PurchaseTest, APendingOneComesWhenItIsPaidWhateverWasBoughtMeanwhile) {
  EXPECT_EQ(Buy("id_credits3", "pending"), kPending);
  EXPECT_EQ(Buy("id_credits1"), kBought);
  EXPECT_EQ(Gained(), 240);
  Do("pay settle");
  Settle();
  EXPECT_EQ(Gained(), 240 + 1330);
  StartAgain();
  EXPECT_EQ(Gained(), 240 + 1330);
}

// He may have got further on another device, or sign in, before it is paid.
TEST_F(PurchaseTest, APendingOneGivesWhatWasOnOfferThoughAnotherSaveHasComeSince) {
  // This order is worth 300 coins where the catalogue lists 240, so the total tells whether the
  // offer itself was remembered or merely looked up again by its id.
  PurchaseModel offer = *PurchaseModel::Of("id_credits1");
  offer.AddReward("credits", 60);
  Do("pay pending");
  Checkout::Buy(&asker_, offer, {}, Checkout::kSilent);
  Settle();
  // Spares just those iap_ keys that WholePlayer counts as the device's, as when another save
  // replaces this one. The offer with its 60 extra has to survive without the others.
  for (const std::string& key : Settings::store().Keys())
    if (key.starts_with("iap_") && !WholePlayer::IsOfDevice(key)) Prefs::DeleteKey(key);
  StartAgain();
  Do("pay settle");
  Settle();
  EXPECT_EQ(Gained(), 240 + 60);
}

TEST_F(PurchaseTest, WhatAnotherPlayerHasOrderedHereWaitsForHim) {
  const std::string ann = player().id;
  EXPECT_EQ(Buy("id_credits3", "pending"), kPending);
  EXPECT_EQ(Buy("id_credits1", "hold"), kPending);
  EXPECT_TRUE(Logged("Failed purchase: Service_disconnected"));
  PlayAs("bob");
  Do("pay settle");
  Settle();
  // Both of Ann's payments are there, yet Bob gets neither. His order of id_credits3 is turned
  // away while hers is held, but id_credits2 is free for him.
  EXPECT_EQ(Gained(), 0);
  EXPECT_EQ(Buy("id_credits3"), kAnothers);
  EXPECT_EQ(Buy("id_credits2"), kBought);
  const int ofBob = Gained();
  PlayAs(ann);
  EXPECT_EQ(Gained(), ofBob + 1330 + 240);
  EXPECT_EQ(HeldAtTheStore(), 0);
}

TEST_F(PurchaseTest, WhatHeOrdersBeforeTheServerHasNamedHimWaitsForHim) {
  // With the saves refused this often, the device has to remember by itself who ordered.
  Do(R"(server POST /local/next {"path": "/api/users", "times": 999, "status": 500})");
  int ofAnn = 0;
  for (const auto& [pack, coins] : {std::pair("id_credits3", 1330), {"id_credits1", 240}}) {
    PlayAs(" ");
    EXPECT_EQ(Buy(pack, "pending"), kPending);
    player().id = "ann";
    player().SaveState();
    // ofAnn is 0 just in the first round, which gives the game 1.1 seconds after the naming. The
    // second restarts at once, and the order has to find its owner all the same.
    ofAnn == 0 ? Wait(1.1) : StartAgain();  // killed right then
    PlayAs("bob");
    Do("pay settle");
    Settle();
    EXPECT_EQ(Gained(), ofAnn) << pack;
    PlayAs("ann");
    // The addition inside the check carries Ann's total into the next round: 1330, then 1570.
    EXPECT_EQ(Gained(), ofAnn += coins) << pack;
  }
  PlayAs(" ");
  EXPECT_EQ(Buy("id_credits2", "pending"), kPending);
  Prefs::DeleteKey("iap_nameless");  // as after a new installation
  // Without that key nothing ties the order to somebody else, so Bob gets the goods rather than
  // nobody.
  PlayAs("bob");
  Do("pay settle");
  Settle();
  EXPECT_GT(Gained(), ofAnn);
  EXPECT_TRUE(Logged("The server refused it"));
}

TEST_F(PurchaseTest, ThoseWhoseAnswerWasLostComeAtTheNextStart) {
  const int gems = player().gems();
  EXPECT_EQ(Buy("id_credits1", "hold"), kPending);
  EXPECT_EQ(Buy("id_gems1", "hold"), kPending);
  EXPECT_TRUE(Logged("Failed purchase: Service_disconnected"));
  // Neither text parses as JSON, so the 240 coins and 7 gems have to be worked out without these
  // two records.
  for (const char* key : {"iap_unresolved", "iap_set_aside"}) Prefs::SetString(key, "{damaged");
  StartAgain();
  EXPECT_TRUE(Logged("attempting reconstruction"));
  EXPECT_EQ(Gained(), 240);
  EXPECT_EQ(player().gems(), gems + 7);
  EXPECT_EQ(HeldAtTheStore(), 0);
}

TEST_F(PurchaseTest, WhatIsOwnedGivesNothingAgain) {
  EXPECT_EQ(Buy("id_removeAds3"), kBought);
  const int64_t end = AdsManager::LastPurchaseCooldownEnd().unixSeconds();
  StartAgain();
  EXPECT_EQ(Buy("id_removeAds3"), kPending) << "it is paid";
  EXPECT_TRUE(Logged("Item_already_owned"));
  EXPECT_EQ(Gained(), 850);
  EXPECT_EQ(AdsManager::LastPurchaseCooldownEnd().unixSeconds(), end);
}

// Every round waits until the order is written down, lets 0 to 6 frames pass and restarts. Whether
// money was taken varies, so the store's own count is the measure: 4 paid orders, say, must have
// brought 960 coins.
TEST_F(PurchaseTest, KilledInAnyFrameItIsPaidOnceOrNotAtAll) {
  constexpr int kFrames = 7;
  for (int frames = 0; frames < kFrames; ++frames) {
    Do("pay buy");
    Order("id_credits1");
    ASSERT_TRUE(Until([] { return !Prefs::GetString("iap_unresolved").empty(); }));
    Frames(frames);
    StartAgain();
  }
  const int paid = Lines("pay").at(0)["paid"].Int();
  EXPECT_GT(paid, 0);
  EXPECT_LT(paid, kFrames) << "the first kill comes before the money";
  EXPECT_EQ(Gained(), paid * 240);
  EXPECT_EQ(HeldAtTheStore(), 0);
}

TEST_F(PurchaseTest, ADoubleTapBuysOnce) {
  // No "pay" command answers for the player, so the sheet is confirmed by a tap. The second order
  // comes before any frame has passed and is dropped without an outcome of its own.
  Order("id_credits1");
  Order("id_credits1");
  Tap("Confirm");
  Settle();
  EXPECT_FALSE(Sees("BillingSheet"));
  EXPECT_THAT(heard_, testing::ElementsAre(kBought));
  EXPECT_EQ(Gained(), 240);
}

TEST_F(PurchaseTest, AListenerThatFailsCostsNoGoods) {
  PurchasesHandler::OnProcessPurchase.Add(
      &asker_, [](PurchaseModel&) { throw std::runtime_error("broken feature"); });
  EXPECT_EQ(Buy("id_credits1"), kBought);
  EXPECT_TRUE(Logged("broken feature"));
  EXPECT_EQ(Gained(), 240);
}

TEST_F(PurchaseTest, ItWaitsAtTheStoreUntilItsFeatureCanDeliver) {
  passReady = false;
  passesDelivered = 0;
  EXPECT_EQ(Buy("id_season_plus_pass"), kPending);
  StartAgain();
  EXPECT_EQ(HeldAtTheStore(), 1);
  passReady = true;
  // No restart here: the running game has to try again by itself once the claim is ready.
  Wait(1.1);
  Settle();
  EXPECT_EQ(passesDelivered, 1);
  EXPECT_EQ(HeldAtTheStore(), 0);
}

TEST_F(PurchaseTest, TheServersAnswerDoesNotUndoIt) {
  Buy("id_credits1");
  EXPECT_EQ(AdsManager::LastPurchaseCooldownEnd().date(), DateTime(2027, 4, 1));

  // The server is ahead, so its copy of the player is taken; but that is from before the purchase.
  Do(Concat("server POST /local/users/", player().id, R"( {"level": 99, "credits": 1000})"));
  Do("pay pending");
  Order("id_credits1");
  // Buy() left one outcome in heard_, so the second belongs to this pending order.
  ASSERT_TRUE(Until([&] { return heard_.size() == 2; }));
  int levelWhenPaid = 0;
  PurchasesHandler::OnPurchaseCompleted.Add(
      &asker_, [&](const PurchaseModel&) { levelWhenPaid = player().level(); });
  // Asked before the payment, so the answer with level 99 arrives after the goods, which level 30
  // at completion proves. Its balance of 1000 replaces the old one and keeps the new 240, and the
  // cooldown moves on by a month instead of falling back.
  ServerHandler::Instance()->RequestDataFlush(false, false);
  Do("pay settle");
  Settle();
  EXPECT_EQ(levelWhenPaid, 30) << "the goods come while the answer is under way";
  EXPECT_EQ(player().level(), 99);
  EXPECT_EQ(Coins(), 1240);
  EXPECT_EQ(AdsManager::LastPurchaseCooldownEnd().date(), DateTime(2027, 5, 1));
}

// The player signs in on this device, or another one got further: balances are those of that save.
TEST_F(PurchaseTest, ItComesAlongIntoASaveThatDoesNotKnowIt) {
  Buy("id_credits1");
  passReady = true;
  passesDelivered = offersClosed = 0;
  Buy("id_season_plus_pass");
  // The first save has 50 coins and lacks the records of the purchase, so it gets 240 and ends at
  // 290. The second still has the records and stays at 70.
  for (int coins : {50, 70}) {
    const Json bought = Receipts::In(WholePlayer::Save());
    player().SetCredits(coins);
    if (coins == 50)
      for (const char* key : {"iap_granted", "iap_receipts"}) Prefs::DeleteKey(key);
    Receipts::ComeFrom(bought);
    StartAgain();
    Wait(2.2);
    Settle();
    EXPECT_EQ(Coins(), coins == 50 ? 50 + 240 : 70) << "once";
    EXPECT_TRUE(Tracked("Transaction").empty()) << "it was paid before";
  }
  EXPECT_EQ(passesDelivered, 2);
  EXPECT_EQ(offersClosed, 1) << "that of the save with which it was bought";
  // These receipts include what has itself come along. Even with the records deleted again,
  // nothing may become due from them in a third save.
  const Json all = Receipts::In(WholePlayer::Save());
  for (const char* key : {"iap_granted", "iap_receipts"}) Prefs::DeleteKey(key);
  Receipts::ComeFrom(all);
  EXPECT_TRUE(Receipts::Due().empty()) << "it goes no further";
}

}  // namespace
