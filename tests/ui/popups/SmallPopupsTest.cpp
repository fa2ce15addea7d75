/*
 * Checks three small pop-ups mostly through state kept outside the window itself: static counters,
 * a stored level, and answers that other code gives through steps. The steps made here are static
 * and outlive their tests, so the variables their functions use are static as well.
 */
#include "app/player/Player.h"
#include "engine/ui/FadeGroup.h"
#include "tests/ui/popups/PopupTest.h"
#include "ui/popups/WGAdvancedPlayerPopup.h"
#include "ui/popups/WGRecommendPopup.h"
#include "ui/popups/WGToggleSaleBanner.h"

namespace {

using SmallPopupsTest = PopupTest;

TEST_F(SmallPopupsTest, RecommendationsCountByRound) {
  EXPECT_EQ(WGRecommendPopup::ShownTimes(), -1);
  WGRecommendPopup::SetShownTimes(2);
  EXPECT_EQ(WGRecommendPopup::ShownTimes(), 2);
  WGRecommendPopup::ResetRFLogic();
  EXPECT_EQ(WGRecommendPopup::ShownTimes(), -1);
  DateTime last;
  // Only that the date can be read is checked, not its value.
  EXPECT_TRUE(FromText(WGRecommendPopup::LastShownDate(), last));
}

TEST_F(SmallPopupsTest, SkippingLevelsHappensOnce) {
  static std::vector<int> skips;
  static const Step<int> skip(kAllGames, WGAdvancedPlayerPopup::SkipToLevel(), 0,
                              [](int level) { skips.push_back(level); });
  WGAdvancedPlayerPopup::AdvancedPlayerLevelSkip().answer = [] { return 50; };
  Open<WGAdvancedPlayerPopup>();
  // The place is read before the first tap, so the second one hits the same spot even if the
  // window is already closing.
  const Vec2 button = Shown<WGAdvancedPlayerPopup>()->SkipBtn->object()->worldPosition();
  Tap(button);
  Tap(button);
  Settle();
  EXPECT_EQ(skips, std::vector<int>{50});
  EXPECT_EQ(App::Player()->properties->AdvancedSkipLevel, 50);
  EXPECT_FALSE(popups_->HasQueuedWindows());
}

TEST_F(SmallPopupsTest, ABannerFollowsTheSales) {
  static bool sale = false;
  static const Step<bool&> offer(kAllGames, WGToggleSaleBanner::Sales(), 0,
                                 [](bool& any) { any |= sale; });
  SceneObject* const banner = Make("Banner", {0, 0, 100, 100});
  banner->Add<WGToggleSaleBanner>();
  EXPECT_EQ(banner->Get<FadeGroup>()->alpha(), 0);
  sale = true;
  // Nothing tells the banner that the sale has begun, so it gets 201 frames to find out by asking.
  Frames(201);
  EXPECT_EQ(banner->Get<FadeGroup>()->alpha(), 1);
  // The step still reads this variable after the test, and a true left here would offer a sale to
  // later banners.
  sale = false;
}

}  // namespace
