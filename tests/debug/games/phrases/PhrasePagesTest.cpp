#include "app/player/Player.h"
#include "app/player/Prefs.h"
#include "debug/panel/overlay/DebugBanner.h"
#include "games/phrases/play/SWQGameplayController.h"
#include "tests/debug/panel/DebugTest.h"

class PhrasePagesTest : public DebugTest {
 protected:
  PhrasePagesTest() : DebugTest(GameId::Saywheel) {}
  static SWQGameplayController& Game() { return *SWQGameplayController::Instance(); }
};

TEST_F(PhrasePagesTest, LocalesGoRoundAndTheBannerIsSwitchedForThisRun) {
  StartOnTestDevice();
  Open("DebugOptions_Locales_SWQ");
  for (const char* locale : {"es-419", "de-de", "fr-fr", "en-us"}) {
    Use("HackLocale");
    EXPECT_EQ(Get("LocaleFromEcon"), locale);
  }
  Use("Back");
  Set("Show", "True");
  EXPECT_TRUE(DebugBanner::IsShown());
  EXPECT_FALSE(Prefs::HasKey("isDebugBannerShown"));
}

TEST_F(PhrasePagesTest, ALevelRestartsAndCompletes) {
  App::Player()->SetLevel(7);
  StartOnTestDevice();
  Enter(SceneType::Game);
  Game().currentGame.retryAttempts = 3;
  Game().Save();
  const Ref<SWQGameplayController> before = &Game();
  Open("");
  Use("RestartLevel");
  ASSERT_TRUE(
      Until([&] { return !before && SWQGameplayController::Instance() && Game().IsOpen(); }));
  EXPECT_EQ(Game().currentGame.retryAttempts, 0);
  Use("CompleteLevel");
  EXPECT_TRUE(Until([] { return App::Player()->level() == 8; }));
  EXPECT_FALSE(Does("debug press CompleteChapter"));
}
