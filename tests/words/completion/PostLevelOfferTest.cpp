// At most one offer after a level, and what comes of taking it.

#include "app/NotificationCenter.h"
#include "app/econ/GameEcon.h"
#include "net/PanelryNetworkedButton.h"
#include "tests/words/completion/CompletionTest.h"
#include "words/completion/WGLevelClearPopup.h"

static bool due, fits, hasVideo;
static std::string said;
static const CompletionHooks::Videos videos{
    .offerDue = [] { return due; },
    .offerSeen = [] { said += "seen "; },
    .coinsOffered = [](int) { return fits; },
    .openCoins = [] { said += "coins "; },
    .adFreeLevelsOffered = [](int) { return fits; },
    .playForAdFreeLevels =
        [] {
          said += "video ";
          return hasVideo;
        },
    .startAdFreeLevels = [] { said += "adfree "; },
};

class PostLevelOfferTest : public CompletionTest {
 protected:
  PostLevelOfferTest() {
    CompletionHooks::Get().videos.answer = [] { return &videos; };
    due = fits = hasVideo = true;
    said.clear();
  }
  WGLevelClearPopup& Panel(OfferButton offer) {
    Enter(30);
    Solve();
    // Made, but not yet to be seen.
    auto* const popup = WGWindowManager::Instance()->GetWindow<LevelCompletePopup>();
    popup->levelClearPopup->ForceShowOfferButton(offer);
    Wait(2.2);
    return *popup->levelClearPopup;
  }
};

TEST_F(PostLevelOfferTest, OneIsOfferedWhenItIsDueAndFits) {
  struct Case {
    OfferButton offer;
    bool due, fits;
    const char* button;  // empty: none
  };
  using enum OfferButton;
  for (const Case& c : {
           Case{RewardedVideo, true, true, "Coins"}, Case{RewardedVideo, false, true, ""},
           Case{RewardedVideo, true, false, ""},
           Case{CollectionTile, true, true, ""},  // there is no alphabet
           Case{AdsControl, true, true, ""},      // offline
       }) {
    SCOPED_TRACE(NameOf(c.offer));
    due = c.due;
    fits = c.fits;
    said.clear();
    Panel(c.offer);
    std::string shown;
    for (const char* const button : {"Coins", "Letter", "NoAds"})
      if (Shows(button)) shown += button;
    EXPECT_EQ(shown, c.button);
    EXPECT_EQ(said, shown.empty() ? "" : "seen ");
  }
}

TEST_F(PostLevelOfferTest, AdFreeLevelsComeForTheOwnVideoOnly) {
  PanelryNetworkedButton& noAds = *Panel(OfferButton::RewardedVideo).postLevelAdControlButton;
  const auto answer = [](bool success) {
    Json data;
    data.Set("success", success);
    NotificationCenter::DefaultCenter()->PostNotification(nullptr, "OnVideoResponse", data);
  };
  said.clear();
  answer(true);  // of somebody else
  EXPECT_EQ(std::exchange(said, {}), "");
  noAds.OnConnectionClick(true);
  answer(false);
  answer(true);
  EXPECT_EQ(std::exchange(said, {}), "video ");
  noAds.OnConnectionClick(true);
  answer(true);
  answer(true);
  EXPECT_EQ(std::exchange(said, {}), "video adfree ");
  hasVideo = false;
  noAds.OnConnectionClick(true);
  answer(true);
  EXPECT_EQ(said, "video ");
}
