// A newcomer in the first level, on the real game scene.

#include "app/App.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/econ/GameEcon.h"
#include "app/player/Player.h"
#include "app/player/Prefs.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "tests/common/Speak.h"
#include "tests/support/GameTest.h"
#include "ui/popups/WGAdvancedPlayerPopup.h"
#include "ui/windows/StartPopups.h"
#include "ui/windows/WGWindowManager.h"
#include "words/board/Cell.h"
#include "words/board/LineWord.h"
#include "words/board/WordRegion.h"
#include "words/input/Pan.h"
#include "words/levels/LXZDataParser.h"
#include "words/levels/WordLevelEcon.h"
#include "words/tutorials/LexomireFTUXDemoWindow.h"
#include "words/tutorials/WGFTUXManager.h"

#include <gmock/gmock.h>

// Tests enter the game scene, move a finger over the letter wheel with Spell and watch the hand of
// the demo with HandSpells. Positions of letters are asked for at each step rather than kept, so
// these helpers still work after the screen has changed its size.
class FTUXDemoTest : public GameTest {
 protected:
  // With everything of the scene in its place.
  void Enter(int playerLevel = 1) {
    game().SetPlayerLevel(playerLevel);
    GameTest::Enter(SceneType::Game);
    Wait(1);
  }
  static MetaGameBehavior& game() { return MetaGame(); }
  static WGFTUXManager& manager() { return *WGFTUXManager::Instance(); }
  // Null when no demo is open and also when the current window is of another type, so one check
  // covers both.
  static LexomireFTUXDemoWindow* demo() {
    return dynamic_cast<LexomireFTUXDemoWindow*>(manager().currDemoWindow());
  }

  // Takes the first slot with the letter, which must be on the wheel, since the search has no
  // other end.
  static int SlotOf(char letter) {
    int slot = 0;
    while (Pan::instance()->GetLetter(slot)[0] != letter) ++slot;
    return slot;
  }
  static Vec2 At(char letter) { return Pan::instance()->LetterPosition(SlotOf(letter)); }
  void Spell(std::string_view word) {
    Press(At(word.front()));
    for (const char letter : word) MoveTo(At(letter));
    Lift(At(word.back()));
  }
  // Whether the demo's hand goes over these letters, in this order and over no others in between.
  static bool HandSpells(std::string_view word) {
    std::string letters;
    // Notes the letters the tip comes near, once per visit, until the notes end with the word;
    // after 480 frames it gives up. The hand may be met halfway, as CTACT still ends with ACT, but
    // a detour spoils the pass, as ACAT does not. The demo must be open, since its hand is read in
    // each frame.
    for (int frame = 0; frame < 8 * 60 && !letters.ends_with(word); ++frame) {
      Frame();
      const Vec2 tip = demo()->handCursor->worldPosition();
      for (int slot = 0; slot < Pan::instance()->numberOfLetters(); ++slot) {
        const char letter = Pan::instance()->GetLetter(slot)[0];
        if (tip.DistanceTo(At(letter)) < 4 && !letters.ends_with(letter)) letters += letter;
      }
    }
    return letters.ends_with(word);
  }
};

TEST_F(FTUXDemoTest, TeachesTheFirstTwoWordsInAnyOrder) {
  Enter();
  ASSERT_TRUE(demo());
  EXPECT_TRUE(HandSpells("ACT"));
  // While the demo runs, the wheel hangs under another parent; this one is remembered to see that
  // the wheel has left it at the end.
  SceneObject* const lifted = Pan::instance()->object()->parent();

  // The hand shows ACT, but the player may find CAT first, and the demo then still asks for ACT.
  Spell("CAT");
  Wait(2);
  ASSERT_TRUE(demo());
  EXPECT_THAT(demo()->sentence->text(), testing::HasSubstr("ACT"));
  Spell("ACT");
  Wait(1.3);
  EXPECT_FALSE(WGFTUXManager::IsShowing());
  EXPECT_NE(Pan::instance()->object()->parent(), lifted);  // in the scene again
  Wait(0.5);
  EXPECT_EQ(App::Player()->level(), 2);
}

TEST_F(FTUXDemoTest, OnlyTheWheelTakesTouches) {
  Enter();
  auto* const windows = WGWindowManager::Instance();
  // Taps the place of each button in the scene; had one opened a window or left the scene, the
  // checks below would tell.
  for (const Button* const button : Scenes::FindAll<Button>())
    Tap(button->object()->worldPosition());
  Wait(0.5);
  EXPECT_EQ(windows->GetActiveAndQueuedWindowCount(), 1);
  EXPECT_TRUE(demo());
  EXPECT_EQ(Scenes::active()->name(), "Game_Skeuomorphic");

  Key("Back");  // the way out of it
  Wait(0.5);
  EXPECT_FALSE(WGFTUXManager::IsShowing());
}

TEST_F(FTUXDemoTest, LeavesOnlyTheLettersOfTheFirstWordFree) {
  Speak("de");
  Enter();
  ASSERT_TRUE(demo());
  Spell("FAN");
  Wait(1);
  // The drag crossed F as well, yet only AN was completed, so F was locked. The hand goes over it
  // for the second word.
  EXPECT_THAT(WordRegion::instance()->GetCompletedWords(), testing::ElementsAre("AN"));
  Wait(1);
  EXPECT_TRUE(HandSpells("FAN"));
}

TEST_F(FTUXDemoTest, FollowsTheScreensShape) {
  Enter();
  for (const int height : {400, 240, 320}) {
    renderer().Resize(180, height);
    Wait(1);
    ASSERT_TRUE(demo());
    const Rect frame = demo()->wordFrame->worldRect();
    for (const Cell* const cell : WordRegion::instance()->lines[0]->cells) {
      const Rect place = cell->object()->worldRect();
      // Cutting the cell by the frame changes nothing only when the cell lies wholly inside it.
      EXPECT_EQ(place.Intersection(frame), place) << height;
    }
    EXPECT_TRUE(HandSpells("ACT")) << height;
  }
}

TEST_F(FTUXDemoTest, ComesOnlyToWhomItHelps) {
  Enter(2);
  EXPECT_FALSE(WGFTUXManager::IsShowing());

  WordLevelEcon::Get().ftuxTutorialEnabled = false;
  Enter(1);
  EXPECT_FALSE(WGFTUXManager::IsShowing());
  EXPECT_TRUE(App::Player()->properties->FTUXWasBlockedByKnob);

  WordLevelEcon::Get().ftuxTutorialEnabled = true;
  Enter(1);
  EXPECT_TRUE(WGFTUXManager::IsShowing());
  Spell("ACT");
  Enter(1);  // the level goes on where it was left
  // With one word found the demo does not come back, so no letter may stay locked.
  EXPECT_THAT(LXZDataParser::GetAllowedLetters(1, 3, {"C", "A", "T"}, {2, 1, 0}),
              testing::Each(true));
  EXPECT_FALSE(WGFTUXManager::IsShowing());
}

// ---- the ways past the first levels ----

TEST_F(FTUXDemoTest, SkippingTheTutorialLeadsToALaterLevel) {
  Enter();
  demo()->OnSkipTutorialClick();
  Wait(2);
  EXPECT_EQ(game().PlayerLevel(), 3);
  EXPECT_TRUE(App::Player()->properties->SkippedTutorial);
  EXPECT_FALSE(WGFTUXManager::IsShowing());
}

TEST_F(FTUXDemoTest, KnobsTuneTheOfferForAdvancedPlayers) {
  Enter(3);
  EXPECT_FALSE(manager().CheckAvailable());  // without knobs

  const auto sync = [](const Json& knobs) {
    App::getGameEcon()->knobsConfigjs = knobs;
    manager().OnServerSync();
  };
  // The player is on level 3: knobs without the adv_ keys make the offer available, and adv_d_l at
  // 4 takes it away again.
  sync(Json().Set("other", 1));
  EXPECT_TRUE(manager().CheckAvailable());
  sync(Json().Set("adv_d_l", 4).Set("adv_r_l", 20));
  EXPECT_FALSE(manager().CheckAvailable());
  EXPECT_EQ(manager().AdvancedPlayerLevelSkip, 20);
  // Knobs that no longer name adv_r_l bring 50 back instead of keeping the 20 of the last sync.
  sync(Json().Set("other", 1));
  EXPECT_EQ(manager().AdvancedPlayerLevelSkip, 50);  // withdrawn
}

TEST_F(FTUXDemoTest, OffersAdvancedPlayersToSkipLevelsOnce) {
  Enter(3);
  manager().DisplayAdvancedPlayerPopup = true;
  auto* const windows = WGWindowManager::Instance();
  const auto arrive = [&] {
    windows->CloseAllWindows();
    StartPopups::Run({.inGame = true});
    return windows->CurrentWindow() ? windows->CurrentWindow()->name() : "";
  };
  EXPECT_EQ(arrive(), "WGAdvancedPlayerPopup");
  EXPECT_EQ(windows->GetActiveAndQueuedWindowCount(), 1);  // the others wait
  auto* const offer = windows->CurrentWindow()->Get<WGAdvancedPlayerPopup>();
  EXPECT_EQ(Prefs::GetInt(WGFTUXManager::FTUX_SKIP_PROMPTED), 0)
      << "who is killed now is asked again";
  offer->SkipLevels();
  EXPECT_EQ(game().PlayerLevel(), 56);

  // Back on the level that brought the offer, so that the level cannot be why it stays away now.
  game().SetPlayerLevel(3);
  EXPECT_EQ(arrive(), "FTUXFeatureWindow");  // the tutorial of hints has its turn
}
