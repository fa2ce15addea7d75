/*
 * Follows a gain from Play() through its flight to the number in the counter, and then the counter
 * by itself: when it takes over the balance and how it fits amounts into its width. The first
 * three tests watch one counter that belongs to the collect animation; the last builds three from
 * resources. Time moves on by Wait(), so the checks on the animation belong to set moments after
 * Play().
 */
#include "app/NotificationCenter.h"
#include "app/player/Player.h"
#include "common/meters/TweenCoinsText.h"
#include "economy/counters/CoinCounter.h"
#include "engine/scene/Resources.h"
#include "engine/ui/graphics/Label.h"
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
  // Two updates fall into the count at 0.7 seconds. They must neither hold it up nor cause a
  // second end: 250 stands at 1.6 seconds, and by 3.6 the callback has come once.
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

  // With autoUpdate off, neither the 5 credits nor the notification changes what is shown.
  counter().autoUpdate = false;
  CurrencyController::CreditBalance(5, "test");
  NotificationCenter::DefaultCenter()->PostNotification(nullptr, "CoinsStatViewUpdate");
  Wait(1);
  EXPECT_EQ(Shown(), shown);
}

TEST_F(CounterTest, SideBySideTheyHaveOneSizeAndRoomForEveryAmount) {
  const auto make = [this](const char* counter, float y) {
    SceneObject* const made = Resources::Make(counter, root_);
    made->SetAnchored({0, y});
    return made->GetBelow<TweenCoinsText>();
  };
  // coins and gems stand at one height and so share a font size; elsewhere stands at another and
  // must keep its 40 whatever the other two show.
  TweenCoinsText* const coins = make("economy/counters/Coins", 400);
  TweenCoinsText* const gems = make("economy/counters/Gems", 400);
  TweenCoinsText* const elsewhere = make("economy/counters/Coins", 100);
  struct Row {
    const char *coins, *gems, *shownCoins, *shownGems;
  };
  // Amounts too long to write out are cut and not rounded: 1239999 becomes 1.23M, where rounding
  // would give 1.24M.
  for (const Row& row : {Row{"500", "85", "500", "85"},
                         {"123456", "2345", "123,456", "2,345"},
                         {"1234567", "12345", "1,234,567", "12,345"},
                         {"123456789", "1239999", "123M", "1.23M"},
                         {"50", "9", "50", "9"}}) {
    SCOPED_TRACE(row.coins);
    coins->Set(Decimal(row.coins));
    gems->Set(Decimal(row.gems));
    elsewhere->Set(7);
    Frames(2);
    EXPECT_EQ(coins->coinText->text(), row.shownCoins);
    EXPECT_EQ(gems->coinText->text(), row.shownGems);
    const float size = coins->coinText->layout().fontSize();
    EXPECT_EQ(gems->coinText->layout().fontSize(), size);
    EXPECT_GE(size, 28);
    EXPECT_EQ(elsewhere->coinText->layout().fontSize(), 40);
    for (const TweenCoinsText* const one : {coins, gems})
      EXPECT_LE(one->coinText->layout().size().x, one->object()->width());
  }
}

}  // namespace
