/*
 * Follows the starter pack from the level at which it is due to its purchase or its end.
 * MeetTheOffer() brings a player to that level and lets him come back after an hour; later steps
 * move the clock, restart or buy. The offer shows in four places that have to agree: popup, lobby
 * entry, sale banner and an item in the store.
 */
#include "economy/store/starter/WGStarterPackController.h"
#include "engine/ui/FadeGroup.h"
#include "tests/economy/store/ShopperTest.h"
#include "ui/popups/WGToggleSaleBanner.h"
#include "words/hints/HintPrice.h"

using Starter = WGStarterPackController;
using testing::HasSubstr;

namespace {

class StarterPackTest : public ShopperTest {
 protected:
  void MeetTheOffer() {
    // Begins one level too low, so that the offer cannot come during the start and is met on the
    // return instead.
    Begin(37);
    player().SetLevel(38);
    Do("leave +1h");
    Settle();
    PassWindows("WGStarterPackPopup");
  }
  void Dismiss() {
    Tap("WGStarterPackPopup/Card/Close");
    Wait(0.6);
  }
  static bool BannerShows() {
    return Scenes::FindFirst<WGToggleSaleBanner>()->Get<FadeGroup>()->alpha() > 0;
  }
};

TEST_F(StarterPackTest, IsDueOnlyAtItsLevelAndOnlyBeforeAPurchase) {
  Begin();
  for (const auto& [level, purchases, due] :
       {std::tuple{37, 0, false}, {38, 0, true}, {39, 0, false}, {38, 1, false}}) {
    player().SetLevel(level);
    player().num_purchase = purchases;
    EXPECT_EQ(Starter::featureRelavent(), due) << level << " " << purchases;
  }
}

TEST_F(StarterPackTest, ComesOnceUnaskedAndLastsADay) {
  MeetTheOffer();
  EXPECT_THAT(Text("WGStarterPackPopup"), HasSubstr("2,900 COINS"));
  Dismiss();
  // Changing the scene gives the popup a chance to come again unasked, which it must not take.
  Enter(SceneType::Game);
  Wait(1);
  PassWindows("WGStarterPackPopup");
  EXPECT_FALSE(Sees("WGStarterPackPopup"));

  // At level 40 the offer would no longer become due, so what shows after the restart is the one
  // already running.
  player().SetLevel(40);
  player().SaveState();
  Do("clock +23h");
  StartAgain();
  EXPECT_TRUE(Sees("StarterEntry") && BannerShows());
  Tap("StarterEntry");
  Do("until WGStarterPackPopup");
  // Completes the 24 hours with the popup open: popup, entry and banner all have to go, and a
  // delay of a day begins.
  Do("clock +1h");
  Wait(4);
  EXPECT_FALSE(Sees("WGStarterPackPopup") || Sees("StarterEntry") || BannerShows());
  EXPECT_TRUE(Starter::HasSeenExpiredStarterPack() && Starter::IsInStarterPackDelay());
  Do("clock +1d");
  EXPECT_FALSE(Starter::IsInStarterPackDelay());
}

TEST_F(StarterPackTest, ComesBackAfterAFailureAndEndsWithItsPurchase) {
  MeetTheOffer();
  const int before = Coins();
  Buy("Buy", "decline");
  Tap("First");
  Wait(1);
  Buy("Buy");
  Do("gone WGStarterPackPopup");
  EXPECT_EQ(Coins(), before + 2900);
  EXPECT_TRUE(player().RemovedAds());
  PassWindows();
  OpenStore();
  EXPECT_FALSE(Sees("WGStarterPackStoreItem"));
}

TEST_F(StarterPackTest, StandsBeforeTheStoreForHintsButNotForTheMegaHint) {
  MeetTheOffer();
  Dismiss();
  PassWindows();
  Do("player {\"credits\": 0}");
  // Asking for a hint he cannot pay for opens the store itself, with the pack as an item in it.
  // The Picker below brings the popup first, and the store after it is dismissed.
  EXPECT_FALSE(HintPrice::Of(HintKind::Mega).Affords());
  Wait(1);
  EXPECT_TRUE(Sees("WGStarterPackStoreItem"));
  GameStoreUI::ForceClose();

  EXPECT_FALSE(HintPrice::Of(HintKind::Picker).Affords());
  Do("until WGStarterPackPopup");
  Wait(0.5);
  Dismiss();
  Wait(1);
  const int before = Coins();
  Buy("WGStarterPackStoreItem");
  Wait(2);
  EXPECT_EQ(Coins(), before + 2900);
  EXPECT_FALSE(Sees("WGStarterPackStoreItem"));
}

}  // namespace
