// Tickets are their player's, whatever device he plays on, and whoever plays on his.

#include "tests/server/ServerTest.h"

class SubscriptionsTest : public ServerTest {
 protected:
  static constexpr const char* kGolden = "golden_ticket_subscription";

  SubscriptionsTest() { Sell(kGolden); }
  // Rewrites the setting that says which sku is sold as the golden ticket. The constructor calls
  // it so that each test starts with kGolden on sale, and a test may call it again while the
  // server runs.
  void Sell(const std::string& sku) {
    Files::Write(folder_ + "/settings/tickets.json",
                 Json().Set("golden", Json().Set("sku", sku)).Write());
  }
  // As the store tells it; of an older one, without a player.
  void Tell(const std::string& player, const std::string& device, int64_t start = 1000,
            int64_t ends = 0) {
    // The order is the same for each ticket told here, so two calls differ only in player, device
    // and times. An end of 0 stands for a ticket that was not cancelled.
    Json news = Json().Set("device", device).Set("order", "order-1").Set("sku", kGolden);
    if (!player.empty()) news.Set("player", player);
    AskJson("POST", "/local/subscriptions", news.Set("start_at", start).Set("ends_at", ends));
  }
  Json States(const std::string& player) {
    return AskJson("GET", "/api/subscriptions/" + player)["subscriptions"];
  }
  bool Has(const std::string& player) { return States(player)["golden"].Has("active"); }
  Json Collect(const std::string& player) {
    return AskJson("PUT", "/api/subscriptions/" + player,
                   Json().Set("collect", true).Set("package_name", kGolden));
  }
};

TEST_F(SubscriptionsTest, ATicketStaysWithItsPlayerWhoeverSignsInOnHisPhone) {
  const std::string ann = Register("phone"), bob = Register("other");
  Tell(ann, "phone");
  // Bob now signs in on the phone that the ticket was bought on, which must not move the ticket to
  // him.
  AskJson("PUT", "/api/users/" + bob, On("phone").Set("user", Json()));
  EXPECT_TRUE(Has(ann));
  EXPECT_FALSE(Has(bob));
  EXPECT_FALSE(Collect(bob)["success"].Bool());
  EXPECT_TRUE(Collect(ann)["success"].Bool());
  EXPECT_FALSE(Collect(ann)["success"].Bool()) << "once a day";
}

// Her brother has taken it along, and then she comes back to her game.
TEST_F(SubscriptionsTest, AfterTheNextRenewalOnlyItsBuyerHoldsIt) {
  const std::string ann = Register("tablet"), carl = Register("phone");
  const auto pass = [this](int days) {
    AskJson("POST", "/local/clock", Json().Set("pass", days * 86400));
  };
  // The step only picks the method: an empty one sends a POST, any other a PUT.
  const auto login = [&](const std::string& player, const char* step, Json body) {
    AskJson(*step ? "PUT" : "POST", Concat("/api/imports/", player, "/login"),
            body.Set("device_secret", "tablet"));
  };
  for (const std::string& player : {ann, carl}) Update(player, R"({"level": 9})");
  AskJson("POST", Concat("/api/imports/", carl, "/login"),
          On("phone").Set("apple_user_id", "carl"));
  // Starts the ticket at the server's present time, so that its renewals fall within the days
  // passed below.
  Tell(ann, "tablet", AskJson("GET", "/local/clock")["seconds"].Long());
  // Ann's tablet signs in with Carl's account and then imports his game, which is how her ticket
  // comes to serve him.
  login(ann, "", Json().Set("apple_user_id", "carl"));
  login(ann, "import", Json().Set("import", 1));
  pass(8);
  EXPECT_TRUE(Collect(carl)["success"].Bool()) << "while she is away";
  // An update under her own id shows that Ann is back in her game.
  Update(ann, "{}");
  // The days add to the 8 before. On day 9 Carl still collects, on day 16, after a renewal, he no
  // longer does, while Ann can on both.
  for (const auto& [days, isHis] : {std::pair(1, true), {7, false}}) {
    pass(days);
    EXPECT_EQ(Collect(carl)["success"].Bool(), isHis) << days;
    EXPECT_TRUE(Collect(ann)["success"].Bool()) << days;
  }
}

TEST_F(SubscriptionsTest, OneThatNamesNobodyIsHisWhoKnowsOfTheOrderFirst) {
  const std::string ann = Register("phone"), bob = Register("other");
  Tell("", "phone");
  EXPECT_FALSE(Has(ann));
  // The order of the loop matters: Ann names the order first and gets the ticket, and Bob, who
  // names it after her, gets nothing.
  for (const std::string& player : {ann, bob})
    AskJson("GET", Concat("/api/subscriptions/", player, "?orders=order-1"));
  EXPECT_TRUE(Has(ann));
  EXPECT_FALSE(Has(bob));
}

TEST_F(SubscriptionsTest, OfTwoThatHeHoldsOneMayBeCancelled) {
  const std::string ann = Register("phone");
  Tell(ann, "phone");
  // This one ended at 3000, long ago, while the first has no end. The ended one must not hide the
  // other, and together they bring one reward a day.
  Tell(ann, "tablet", 2000, 3000);
  EXPECT_TRUE(Collect(ann)["success"].Bool());
  EXPECT_FALSE(Collect(ann)["success"].Bool());
}

TEST_F(SubscriptionsTest, AClockThatWasAheadBringsNoDaysRewardTwice) {
  const std::string ann = Register("phone");
  Tell(ann, "phone");
  EXPECT_TRUE(Collect(ann)["success"].Bool());
  AskJson("POST", "/local/clock", Json().Set("pass", 2 * 86400));
  EXPECT_TRUE(Collect(ann)["success"].Bool());
  AskJson("POST", "/local/clock", Json().Set("pass", 86400));
  EXPECT_TRUE(Collect(ann)["success"].Bool());
  SetClockBack(3 * 24);
  // Rewards were collected on days 0, 2 and 3, and the clock is back at day 0. So day 0 gives
  // nothing, day 1 was missed and pays, days 2 and 3 are taken, and day 4 is new.
  for (const bool isDue : {false, true, false, false, true}) {
    EXPECT_EQ(Collect(ann)["success"].Bool(), isDue);
    AskJson("POST", "/local/clock", Json().Set("pass", 86400));
  }
}

TEST_F(SubscriptionsTest, OneThatIsNoLongerSoldStaysWithItsHolders) {
  const std::string ann = Register("phone");
  Tell(ann, "phone");
  Sell("golden_tickte");
  // As the setting now names another sku, the ticket is listed under its own sku instead of
  // "golden", and it still brings its reward.
  EXPECT_EQ(States(ann)[kGolden]["active"]["package_name"].Text(), kGolden);
  EXPECT_TRUE(Collect(ann)["success"].Bool());
}
