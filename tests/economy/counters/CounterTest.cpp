#include "app/NotificationCenter.h"
#include "app/player/Player.h"
#include "economy/counters/CoinCounter.h"
#include "tests/support/GameTest.h"

namespace {

class CounterTest : public GameTest {
 protected:
  CounterTest() {
    collect_ = SceneObject::Make("Collect", root_)->Add<CoinCurrencyCollectAnimationInstantiator>();
    Frame();
  }
  CurrencyStatView& counter() const { return *collect_->Counter(); }
  static std::string Shown() { return Text("Collect"); }

  Ref<CoinCurrencyCollectAnimationInstantiator> collect_;
};

TEST_F(CounterTest, AGainFliesCountsAndEndsOnce) {
  int ended = 0;
  collect_->OnCompleteCallback = [&] { ++ended; };
  collect_->Play(100, 250);
  Wait(0.5);
  EXPECT_EQ(Shown(), "100") << "still on its way";
  Wait(0.2);
  counter().UpdateBalance(false);
  counter().UpdateBalance(false);
  Wait(0.9);
  EXPECT_EQ(Shown(), "250");
  EXPECT_EQ(ended, 0) << "the icon hops three times";
  Wait(2);
  EXPECT_EQ(ended, 1);
}

TEST_F(CounterTest, AnAnswerOfTheServerDoesNotCutAGainShort) {
  collect_->Play(100, 250);
  NotificationCenter::DefaultCenter()->PostNotification(nullptr, "OnServerSync");
  Wait(0.5);
  EXPECT_EQ(Shown(), "100") << "still on its way";
  Wait(2);
  EXPECT_EQ(Shown(), "250");
}

TEST_F(CounterTest, ItFollowsTheBalanceAgainAfterItWasHidden) {
  counter().object()->SetActive(false);
  counter().object()->SetActive(true);
  App::Player()->AddCredits(77, "test");
  CurrencyController::HandleBalanceChanged(CurrencyType::credits);
  Wait(1);
  const std::string shown = Shown();
  EXPECT_EQ(shown, ToText(App::Player()->credits()));

  counter().autoUpdate = false;
  CurrencyController::CreditBalance(5, "test");
  NotificationCenter::DefaultCenter()->PostNotification(nullptr, "CoinsStatViewUpdate");
  Wait(1);
  EXPECT_EQ(Shown(), shown);
}

}  // namespace
