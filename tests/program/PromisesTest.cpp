// What the game tells a player about features must come true for him: in his game, his language and
// at his level. With all modules, so that each feature answers for itself.

#include "app/Features.h"
#include "app/GameTypes.h"
#include "app/ZareRir.h"
#include "app/econ/GameEcon.h"
#include "app/player/Player.h"
#include "app/support/KnobsModel.h"
#include "common/Localization.h"
#include "economy/store/WGStoreController.h"
#include "economy/store/WGStoreItem.h"
#include "engine/data/Clock.h"
#include "engine/scene/Resources.h"
#include "tests/support/GameTest.h"
#include "ui/windows/WGWindowManager.h"

// Brings a player of a given level into a game and a language, then compares what he is told with
// what he can have. Arrive prepares the server and the saved player before the start and sets the
// language after it. Reminded then leaves the game and collects the features named in the
// notifications. The other tests look at the packs on sale and at a page of standings made on its
// own.
class PromisesTest : public GameTest {
 protected:
  void Arrive(GameId game, const char* language, int level) {
    Choose(game);
    StartServer();
    App::Player()->SetLevel(level);
    App::Player()->SaveState();
    daysHere = 1;
    Start();
    ASSERT_TRUE(Until(ZareRir::DeferredEventHasFired));
    Localization::instance()->SetCurrentLanguage(language);
  }
  // The features that the reminders of the first days speak of, each once.
  std::string Reminded() {
    // The knob, the fresh creation date and leaving the game belong together: they bring out the
    // reminders of the first days.
    KnobsModel::Set("gameplay", Json().Set("push_notification_lifecycle", "true"));
    App::Player()->created_at = Clock::utcNow();
    Do("leave");
    std::string tags;
    for (const Json& line : Lines("notifications")) {
      const std::string tag = line["data"]["notification_type"].Text();
      const bool ofFeature =
          tag.starts_with("feat_") || tag.starts_with("daily_ch") || tag.starts_with("soc_");
      // Tags stay in the order of their first appearance, each followed by a space, which is why
      // the expected texts end with one. The check is for a part of the text, so a tag contained
      // in an earlier one would not be added.
      if (ofFeature && !Contains(tags, tag)) tags += tag + " ";
    }
    return tags;
  }
};

TEST_F(PromisesTest, RemindersNameOnlyWhatThePlayerHasOrSoonGets) {
  // Level and language both decide: at level 110 English has two reminders more than French, and
  // at level 3 there are none.
  const struct {
    GameId game;
    const char* language;
    int level;
    const char* reminded;
  } cases[] = {{GameId::Lexomire, "en", 3, ""},
               {GameId::Lexomire, "en", 10, "feat_unlk3_pnl daily_ch_pnl soc_pnl "},
               {GameId::Lexomire, "de", 10, "soc_pnl "},
               {GameId::Lexomire, "es", 60, "feat_unlk1_pnl soc_pnl "},
               {GameId::Lexomire, "fr", 110, "soc_pnl "},
               {GameId::Lexomire, "en", 110, "feat_unlk5_pnl daily_ch_pnl soc_pnl "}};
  for (const auto& c : cases) {
    Arrive(c.game, c.language, c.level);
    EXPECT_EQ(Reminded(), c.reminded) << c.language << " " << c.level;
  }
}

TEST_F(PromisesTest, EachStoreSellsAPackThatRemovesAds) {
  for (const GameId game : GameTypes::All()) {
    if (!GameTypes::Of(game).metaGameBehavior) continue;  // another one under its own name
    Choose(game);
    // One pack in any of the three lists is enough, but it must both remove ads and cost what the
    // game's economy states.
    bool sold = false;
    for (const auto& packs :
         {WGStoreController::RetrievePurchasePacks(), WGStoreController::RetrieveGemPurchasePacks(),
          WGStoreController::RetrieveSpinPurchasePacks()})
      for (const PurchaseModel& pack : packs)
        sold |= WGStoreItem::RemovesAds(pack) &&
                pack.sale_price == App::getGameEcon()->NoAdsPackagePriceToUse;
    EXPECT_TRUE(sold) << NameOf(game);
  }
}

TEST_F(PromisesTest, ADifficultyIsOfferedOnlyWhereThereIsOne) {
  // The level is the same 120 in all cases, so only game and language make the difference.
  const struct {
    GameId game;
    const char* language;
    bool offered;
  } cases[] = {{GameId::Lexomire, "en", true},
               {GameId::Lexomire, "es", false},
               {GameId::Groveline, "en", false}};
  for (const auto& c : cases) {
    Arrive(c.game, c.language, 120);
    // Windows opened by the start are closed, so that the page stands alone.
    WGWindowManager::Instance()->CloseAllWindows();
    SceneObject* const standings = Resources::Make("social/clubscreens/pages/standings", root_);
    // The page gets two frames to set itself up before its meter is looked at.
    Frames(2);
    EXPECT_EQ(standings->FindBelow("Meter")->active(), c.offered) << NameOf(c.game) << c.language;
    standings->Destroy();
  }
}
