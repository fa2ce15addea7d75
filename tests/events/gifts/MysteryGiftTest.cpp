#include "net/tracking/TrackerPurchasePoints.h"
#include "tests/words/menus/MenusTest.h"

using MysteryGiftTest = MenusTest;

TEST_F(MysteryGiftTest, LeadsToTheGoldenTicket) {
  Enter(30);
  static TrackerPurchasePoints from;
  MenuHooks::Get().offerGoldenTicket = [](TrackerPurchasePoints point) { from = point; };
  const Decimal before = CurrencyController::GetBalance();
  Open("LXQMysteryGiftPopup");
  EXPECT_EQ(Part("Open")->scale(), Vec2()) << "not before the gift has been seen";
  Wait(3);
  EXPECT_EQ(After("Open"), "");
  EXPECT_EQ(from, TrackerPurchasePoints::GT_Mystery_Gift_Popup);
  EXPECT_EQ(CurrencyController::GetBalance(), before);
}
