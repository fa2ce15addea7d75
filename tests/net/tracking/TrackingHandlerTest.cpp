/*
 * Follows a purchase through TrackingHandler::ProcessPurchase and checks which events it causes
 * and what happens to the player's coins. Two noting trackers keep the output apart, one listing
 * the milestones and one the transaction events. The handler compares the player's state from
 * before the purchase, stored in the purchase itself, with the player as he is now, so a test has
 * to set both sides to fit.
 */
#include "app/player/Player.h"
#include "engine/data/Log.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/controls/Button.h"
#include "net/tracking/Events.h"
#include "net/tracking/PurchasePointTracker.h"
#include "net/tracking/TrackedPurchase.h"
#include "net/tracking/TrackingComponent.h"
#include "net/tracking/TrackingHandler.h"
#include "tests/net/tracking/TrackingTest.h"

class TrackingHandlerTest : public TrackingTest {
 protected:
  void SetUp() override {
    // The lists are filled before initialization finishes, so that no event meets a tracker that
    // does not know it yet.
    for (const std::string& event : Events::Milestones()) milestones_->AddEvent(event);
    transactions_->AddEvent(Events::TRANSACTION);
    transactions_->AddEvent(Events::TRANSACTION_FAILED);
    App::Tracker()->addTracker(milestones_);
    App::Tracker()->addTracker(transactions_);
    TrackingComponent::FinishInitializing();
    App::Player()->SetCredits(500);
  }
  // The player had `before` dollars and has now also paid for this.
  std::string Buy(float before, float price, int purchases, std::string_view id = "id_credits1") {
    TrackedPurchase purchase;
    purchase.id = id;
    purchase.sale_price = price;
    purchase.PrePurchaseUserInfo.total_purchase = before;
    // The player's total already includes this purchase, while the purchase holds the total
    // without it.
    App::Player()->total_purchased = before + price;
    App::Player()->num_purchase = purchases;
    TrackingHandler::Instance()->ProcessPurchase(purchase);
    const std::string sent = milestones_->Take();
    // Starts at the charge and shortens the rest: "$4.99 first_purchase{} purchase_499{} " becomes
    // "$4.99 first_p p_499 ". Without a charge find returns npos and substr throws, which fails
    // the test.
    return Replace(Replace(sent.substr(sent.find('$')), "{}", ""), "purchase", "p");
  }

  std::shared_ptr<NotingTracker> milestones_ = std::make_shared<NotingTracker>();
  std::shared_ptr<NotingTracker> transactions_ = std::make_shared<NotingTracker>();
};

TEST_F(TrackingHandlerTest, SaysWhatAPurchaseMeans) {
  EXPECT_EQ(Buy(0, 4.99f, 1), "$4.99 first_p p_499 ");
  EXPECT_EQ(Buy(4.99f, 0.99f, 2), "$0.99 repeat_pr p_099 ");
  // 45 + 9.99 is 54.99, so this purchase passes the threshold of 50. Below, 45.01 + 4.99 only
  // reaches it.
  EXPECT_EQ(Buy(45, 9.99f, 3), "$9.99 p_999 total_p_threshold_50 ");
  EXPECT_EQ(Buy(45.01f, 4.99f, 3), "$4.99 p_499 ");  // exactly 50
  EXPECT_EQ(Buy(50, 4.99f, 3), "$4.99 p_499 ");
  // The words gems and bundle in the id each add a milestone of their own.
  EXPECT_EQ(Buy(60, 1.99f, 3, "id_gems_bundle"), "$1.99 p_199 p_gems p_bundle ");
  EXPECT_EQ(Buy(60, 1, 3), "$1 ");
}

TEST_F(TrackingHandlerTest, DescribesTheTransaction) {
  TrackedPurchase purchase;
  purchase.Sku = "com.credits";
  purchase.sale_price = 4.99f;
  purchase.trackerPurchasePoint = TrackerPurchasePoints::Game_Sale;
  purchase.Credits = 200;
  purchase.PrePurchaseUserInfo.total_credits = 300;
  // The extra facts join those of the transaction but cannot replace them. Package is already
  // filled from the Sku, so "other" is refused with a message, while Wave goes in.
  purchase.trackingInfo.Set("Package", "other").Set("Wave", 3);
  TrackingHandler::Instance()->ProcessPurchase(purchase);

  const std::string sent = transactions_->Take();
  const Json facts = Json::Parse(sent.substr(sent.find('{'))).value();
  EXPECT_TRUE(facts["1st_purchase"].Bool());
  // The purchase point is sent as the number of its enumerator, here 5 for Game_Sale.
  EXPECT_EQ(facts["Entry Point"].Int(), 5);
  EXPECT_EQ(facts["Price"].Text(), "4.99");
  EXPECT_EQ(facts["Previous Balance"].Int(), 300);
  EXPECT_EQ(facts["Package"].Text(), "com.credits");
  EXPECT_EQ(facts["Wave"].Int(), 3);
  EXPECT_FALSE(facts.Has("Gem Amount"));
  EXPECT_TRUE(Logged("Not adding current purchase tracking info for Package"));

  // A failure can be reported without a purchase. The last argument becomes the Error String and
  // the one before it the Error.
  TrackingHandler::Instance()->TrackPurchaseFailed(nullptr, "User_Cancelled", "raw", "token");
  EXPECT_EQ(
      transactions_->Take(),
      R"(Transaction Failed{"Error Code":"User_Cancelled","Error String":"token","Error":"raw"} )");
}

TEST_F(TrackingHandlerTest, CountsTheCoinsBoughtUntilTheyAreSpent) {
  TrackedPurchase purchase;
  purchase.Credits = 200;
  purchase.vipAddedCredits = 20;
  for (int i = 0; i < 2; ++i) TrackingHandler::Instance()->ProcessPurchase(purchase);
  App::Player()->AddCredits(-40, "Hint");
  // Two purchases of 200 + 20 make 440, and the 40 spent are taken from them.
  EXPECT_EQ(App::Player()->properties->CreditsPurchased(), 400);
}

TEST_F(TrackingHandlerTest, GivesCoinsAgainThatNeverCame) {
  TrackedPurchase purchase;
  purchase.Credits = 200;
  // Sets the balance to 500 and varies what it was before the purchase. From 300 the 200 coins
  // have evidently come; from 500 nothing has changed, so they are given now and make 700.
  const auto balanceAfter = [&](int before) {
    App::Player()->SetCredits(500);
    purchase.PrePurchaseUserInfo.total_credits = before;
    TrackingHandler::Instance()->ProcessPurchase(purchase);
    return App::Player()->credits().ToInt();
  };
  EXPECT_EQ(balanceAfter(300), 500);
  EXPECT_EQ(balanceAfter(500), 700);
  EXPECT_EQ(balanceAfter(600), 500);  // came, and more was spent since
}

TEST_F(TrackingTest, AButtonMarksWherePurchasesStart) {
  SceneObject* store = SceneObject::Make("Store");
  Button* button = store->Add<Button>();
  // The tracker needs a button on its own object. The click makes its point the current one;
  // without a button it logs a message, as the Picture below shows.
  store->Add<PurchasePointTracker>()->currentPoint = TrackerPurchasePoints::Lobby_Store;
  button->clicked();
  EXPECT_EQ(PurchasePoint::current, TrackerPurchasePoints::Lobby_Store);
  // Pins the number, since purchase points are reported as numbers and a shift would change their
  // meaning.
  EXPECT_EQ(static_cast<int>(TrackerPurchasePoints::Daily_Phrase_Hint_OOG), 127);

  SceneObject::Make("Picture")->Add<PurchasePointTracker>();
  EXPECT_TRUE(Logged("PurchasePointTracker: No panelry button found."));
}
