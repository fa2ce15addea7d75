// At most one offer after a level, and what comes of taking it.

#include "app/player/Prefs.h"
#include "economy/ads/AdsManager.h"
#include "tests/words/completion/CompletionTest.h"
#include "words/completion/WGLevelClearPopup.h"

class PostLevelOfferTest : public CompletionTest {
 protected:
  PostLevelOfferTest() { StartServer(); }
  // Plays a level to its end with the given offer. The offer has to be forced after Solve has
  // brought the popup into being and before it comes into sight, so the order of these steps
  // matters.
  void FinishWith(OfferButton offer, int level = 30) {
    Enter(level);
    Do("idle");
    Solve();
    // Made, but not yet to be seen.
    auto* const popup = WGWindowManager::Instance()->GetWindow<LevelCompletePopup>();
    popup->levelClearPopup->ForceShowOfferButton(offer);
    Wait(5);
  }
};

TEST_F(PostLevelOfferTest, OneIsOfferedWhenItIsDueAndFits) {
  struct Case {
    OfferButton offer;
    int lastOffer;
    float paid;
    const char* button;  // empty: none
  };
  using enum OfferButton;
  // The level is 30 throughout. An offer last seen at 27 is far enough back, one seen at 30 is
  // not. Any purchase, here 0.99, rules out both kinds of offer that would otherwise appear.
  for (const Case& c : {
           Case{RewardedVideo, 27, 0, "Coins"},
           Case{RewardedVideo, 30, 0, ""},
           Case{CollectionTile, 27, 0, ""},  // there is no alphabet
           Case{AdsControl, 27, 0, "NoAds"},
           Case{RewardedVideo, 27, 0.99f, ""},
           Case{AdsControl, 27, 0.99f, ""},
       }) {
    SCOPED_TRACE(NameOf(c.offer));
    Prefs::SetInt("seen_postlevel", c.lastOffer);
    App::Player()->total_purchased = c.paid;
    FinishWith(c.offer);
    std::string shown;
    // The names are strung together, so two offers at once would give a text that matches no case.
    for (const char* const button : {"Coins", "Letter", "NoAds"})
      if (Shows(button)) shown += button;
    EXPECT_EQ(shown, c.button);
    // A shown offer is noted with the level the player has reached by then, 31 after solving 30.
    // Without one the old note must stay.
    EXPECT_EQ(Prefs::GetInt("seen_postlevel"), shown.empty() ? c.lastOffer : 31);
  }
}

TEST_F(PostLevelOfferTest, AVideoKeepsAdsAwayForThreeLevels) {
  FinishWith(OfferButton::AdsControl);
  Do("ad watched");
  Tap("NoAds");
  Tap("WGFreeAdsControlPopup/Card/Done");
  // After level 30 the ads stay away for 31, 32 and 33. At 34 the banner is back, and the stored
  // start level is cleared to -1.
  for (const int level : {31, 33, 34}) {
    Enter(level);
    EXPECT_EQ(Sees("AdBanner"), level == 34) << level;
  }
  EXPECT_EQ(AdsManager::noAdsStartLevel(), -1);
}

TEST_F(PostLevelOfferTest, AVideoThatIsSkippedDoesNot) {
  FinishWith(OfferButton::AdsControl);
  Do("ad skipped");
  Tap("NoAds");
  Do("idle");
  Wait(1);
  EXPECT_FALSE(Sees("WGFreeAdsControlPopup"));
  EXPECT_EQ(AdsManager::noAdsStartLevel(), -1);
}

TEST_F(PostLevelOfferTest, LevelsWithoutAdsAreOfferedOnlyWhereThereAreAds) {
  // The offer is forced here too, so only the level can be what keeps the button hidden.
  FinishWith(OfferButton::AdsControl, 18);
  EXPECT_FALSE(Shows("NoAds"));
}
