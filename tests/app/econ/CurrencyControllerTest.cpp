/*
 * Checks that balances change only by amounts that can be paid, and that those who watch them hear
 * of it. A counter is registered both as a listener and as an observer of the notification, and
 * writes what it hears into one text. The tests compare that text after each change, so it shows
 * the order too: the listener comes before the notification.
 */
#include "app/App.h"
#include "app/NotificationCenter.h"
#include "app/due/Price.h"
#include "app/player/Player.h"
#include "engine/data/Log.h"
#include "engine/scene/Type.h"
#include "tests/support/GameTest.h"

namespace {
// A counter of coins; notes what it hears.
struct Counter : Component {
  void Changed() { heard += "changed "; }
  void CoinsStatViewUpdate(Notification& notification) {
    heard += notification.data["animate"].Bool() ? "count " : "show ";
  }
  // Empties the text as it reads it, so each check sees only what came since the last one.
  std::string Heard() { return std::exchange(heard, {}); }
  std::string heard;
};
DESCRIBE_AS("TestCoinCounter", Counter, Component) {
  FUNCTIONS(CoinsStatViewUpdate);
}
}  // namespace

class CurrencyControllerTest : public GameTest {
 protected:
  void SetUp() override {
    App::Player()->SetCredits(120);
    counter = SceneObject::Make("Coins")->Add<Counter>();
    NotificationCenter::DefaultCenter()->AddObserver(counter, "CoinsStatViewUpdate");
    CurrencyController::AddCurrencyListener(listener(), CurrencyType::credits);
  }
  // Made anew for each use, so removing a listener has to go by object and method.
  Action listener() { return Action(counter, &Counter::Changed); }

  Counter* counter = nullptr;
};

TEST_F(CurrencyControllerTest, SpendsWhatThereIs) {
  EXPECT_FALSE(Price{121}.Charge());
  EXPECT_EQ(CurrencyController::GetBalance(), Decimal(120));
  EXPECT_EQ(counter->Heard(), "");

  EXPECT_TRUE(Price{120}.Charge());
  EXPECT_EQ(CurrencyController::GetBalance(), Decimal(0));
  // Spending sends the notification without animation; the credit below asks for it with its last
  // argument.
  EXPECT_EQ(counter->Heard(), "changed show ");

  CurrencyController::CreditBalance(Decimal("7.5"), "Extra Words", {}, true);
  EXPECT_EQ(CurrencyController::GetBalance(), Decimal("7.5"));
  EXPECT_EQ(counter->Heard(), "changed count ");
}

TEST_F(CurrencyControllerTest, RefusesAmountsBelowZero) {
  EXPECT_FALSE(Price{-50}.Charge());
  CurrencyController::CreditBalance(-50, "Extra Words");
  EXPECT_EQ(CurrencyController::GetBalance(), Decimal(120));
  EXPECT_EQ(counter->Heard(), "");
  EXPECT_TRUE(Logged("-50"));

  CurrencyController::CreditBalance(0, "Ads Control Time From Ads");  // only to be tracked
  EXPECT_EQ(counter->Heard(), "changed show ");
}

TEST_F(CurrencyControllerTest, ListenersLeaveOneAtATime) {
  CurrencyController::AddCurrencyListener(listener(), CurrencyType::credits);
  CurrencyController::CreditBalance(1, "Test");
  // Registered twice means called twice, and removing takes away one of the two.
  EXPECT_EQ(counter->Heard(), "changed changed show ");
  CurrencyController::RemoveCurrencyListener(listener(), CurrencyType::credits);
  CurrencyController::CreditBalance(1, "Test");
  EXPECT_EQ(counter->Heard(), "changed show ");

  CurrencyController::AddCurrencyListener(listener(), CurrencyType::gems);
  // The listener for credits must stay silent, or "changed" would stand here twice.
  CurrencyController::HandleBalanceChanged(CurrencyType::gems);
  EXPECT_EQ(counter->Heard(), "changed show ");
}
