#include "economy/subscriptions/WGSubscriptionManager.h"
#include "tests/words/menus/MenusTest.h"

using MysteryGiftTest = MenusTest;

TEST_F(MysteryGiftTest, LeadsToTheGoldenTicket) {
  Enter(30);
  const Decimal before = CurrencyController::GetBalance();
  Open("LXQMysteryGiftPopup");
  EXPECT_EQ(Part("Open")->scale(), Vec2()) << "not before the gift has been seen";
  Wait(3);
  EXPECT_EQ(After("Open"), "WGSubscriptionPopup");
  EXPECT_EQ(WGSubscriptionManager::subEntryPoint, TrackerPurchasePoints::GT_Mystery_Gift_Popup);
  EXPECT_EQ(CurrencyController::GetBalance(), before);
}
