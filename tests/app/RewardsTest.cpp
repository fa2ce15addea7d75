/*
 * Checks that handlers create themselves on demand and that rewards reach the right receiver with
 * their reason. Rewards::Give looks up a kind by name, whether built in or added here, and reports
 * whether it could give it. For gems, a tracker that notes events shows which gifts are reported
 * as gains.
 */
#include "app/player/Player.h"
#include "app/support/DefaultHandler.h"
#include "engine/data/Log.h"
#include "net/tracking/Events.h"
#include "net/tracking/TrackingComponent.h"
#include "tests/net/tracking/TrackingTest.h"
#include "tests/support/GameTest.h"

#include <gmock/gmock.h>

namespace {
struct Store : DefaultHandler<Store> {
  void AwakeLogic() override { ++awakened; }
  int awakened = 0;
};

std::string spun;
// Registered under a name, as a feature would do it. The function leaves amount and source in spun
// for the test to read.
const Rewards::Kind spins(kAllGames, "test_spins",
                          [](const Decimal& amount, const Rewards::Reason& reason) {
                            spun = Concat(amount, " ", reason.source);
                          },
                          {});
}  // namespace

using RewardsTest = GameTest;

TEST_F(RewardsTest, HandlersMakeThemselvesOnce) {
  Store* const store = Store::Instance();
  EXPECT_EQ(store->awakened, 1);
  EXPECT_EQ(Store::Instance(), store);
  EXPECT_TRUE(store->name().starts_with("[HANDLER] "));

  StartOver();
  // One that was placed beforehand is found instead of a new one being made, and its AwakeLogic
  // has not run.
  auto* placed = SceneObject::Make("Placed")->Add<Store>();
  EXPECT_EQ(Store::Instance(), placed);
  EXPECT_EQ(placed->awakened, 0);
}

TEST_F(RewardsTest, FeaturesAddTheirOwn) {
  EXPECT_TRUE(Rewards::Give("test_spins", 3, "Wheel"));
  EXPECT_EQ(spun, "3 Wheel");
  EXPECT_FALSE(Rewards::Give("nothing", 3, "Wheel"));
}

using GainTest = TrackingTest;

TEST_F(GainTest, IsTrackedWithItsReason) {
  TrackingComponent::FinishInitializing();
  const auto tracker = std::make_shared<NotingTracker>();
  // The tracker is told which event to note before it is added.
  tracker->AddEvent(Events::WG_NON_COIN_AWARD);
  App::Tracker()->addTracker(tracker);
  const int gems = player().gems();

  EXPECT_TRUE(Rewards::Give("gems", 1, {"Shop"}));
  EXPECT_EQ(tracker->Take(), "") << "what is bought is no gain";
  // The reason's three parts become the source, the sub source and an extra field, which follows
  // the fixed ones in the event.
  EXPECT_TRUE(Rewards::Give("gems_won", 5, {"Season", "Tier 3", Json().Set("Day", 2)}));
  EXPECT_THAT(tracker->Take(), testing::StartsWith(R"(NonCoin Award{"Source":"Season",)"
                                                   R"("Sub Source":"Tier 3","Amount":"5",)"
                                                   R"("Type":"Gems","Day":2)"));
  // A negative amount is refused and logged, and the balance stays: 1 and 5 were given, so 6
  // remain.
  EXPECT_FALSE(Rewards::Give("gems_won", -5, {"Season"}));
  EXPECT_TRUE(Logged("-5"));
  EXPECT_EQ(player().gems(), gems + 6);
}
