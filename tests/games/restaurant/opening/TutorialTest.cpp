/*
 * Plays the opening and the slot's lessons by taps and commands, then checks which step is
 * current, what is marked as learnt and which buttons still answer. One way in plays a fresh start
 * up to the name form; the other starts with the opening marked complete and then sets a state
 * through the restaurant command. Tests of later lessons clear a completion mark and change
 * scenes, so that the slot slides in and may teach again. The tutorial manager, the player and the
 * slot screen are reached through shared accessors, so what a test sets there is what the lessons
 * read.
 */
#include "games/restaurant/building/LDQRestaurantUI.h"
#include "games/restaurant/hud/LDQFrontUIController.h"
#include "games/restaurant/opening/LDQFTUXManager.h"
#include "games/restaurant/opening/LDQFTUXPlayDemoPopup.h"
#include "games/restaurant/rivals/LDQRaidAttackDataController.h"
#include "games/restaurant/rivals/LDQRaidAttackManager.h"
#include "games/restaurant/slot/LDQSlotUIManager.h"
#include "tests/games/restaurant/LarderluxTest.h"
#include "ui/windows/WGWindowManager.h"

namespace Larderlux {
namespace {

using enum LDQFTUXType;

class TutorialTest : public LarderluxTest {
 protected:
  static LDQFTUXManager& Tutorial() { return *LDQFTUXManager::Instance(); }
  static LDQFTUXType Step() { return Tutorial().CurrentSlotPlayFTUXType; }

  // What Start reads is set before it; the state goes in a second later, because the restaurant
  // command acts on the running game.
  void AtTheSlot(std::string_view state = "{}") {
    Me().CompleteFTUX(complete_ftux_9);
    Econ().dbFtuxLevel = 1000;  // no daily bonus
    Start();
    Wait(1);
    Do(Concat("restaurant ", state));
  }
  // The slot teaches when it has slid in.
  void ComeAgain() {
    Enter(SceneType::Special);
    Enter(SceneType::Game);
  }
  void ReachTheForm() {
    Start();
    Do("until Welcome");
    Wait(1);
    Tap("Build");
    Tap("Okay");
    Do("until Save");
  }
};

TEST_F(TutorialTest, PortraitsWrapAndWhatWasTypedIsKeptByTheCrossToo) {
  ReachTheForm();
  const int first = Me().avatarId;
  // One tap more than the first portrait's number: from 3, four taps give 2, 1, 0 and then 24, the
  // wrapped end.
  for (int turn = 0; turn <= first; ++turn) Tap("Previous");
  Tap("NameForm/Name");
  // The typed tag must stay plain letters, so the plate is expected to show it whole.
  Do("type <b>Rosa");
  Tap("NameForm/Close");
  Do("until ToTheSlot");
  EXPECT_EQ(Me().avatarId, 24);
  EXPECT_EQ(Text("Owner/Plate/Name"), "<b>Rosa");
}

TEST_F(TutorialTest, NoNameMakesAGuestAndTheBackKeySkipsNothing) {
  ReachTheForm();
  Tap("NameForm/Name");
  Do("key Backspace");
  Tap("Save");
  // Four digits without a leading zero, so 1000 to 9999.
  EXPECT_THAT(Me().playerName, testing::MatchesRegex("Guest_[1-9][0-9]{3}"));
  for (int press = 0; press < 8; ++press) {
    Do("key Back");
    Wait(0.1);
  }
  EXPECT_TRUE(Sees("ToTheSlot"));

  Do("solve 1");
  // Had Back led to a new opening, the one spin just solved would be gone from totalSpinned.
  Do("key Back");
  Wait(2);
  EXPECT_GT(Me().totalSpinned, 0) << "the opening began again";
}

TEST_F(TutorialTest, NoCardLiesOverTheButtonThatItSpeaksOf) {
  // Waits a second for the card to settle, then compares world rectangles, since card and button
  // hang in different parts of the scene. Speech is sought below the lesson's own node.
  const auto isClear = [&](std::string_view lesson) {
    Do(Concat("until ", lesson));
    Wait(1);
    const auto& popup = *Tutorial().slotPlayDemoPopup->object();
    const SceneObject& button = *LDQRestaurantUI::Instance()->buyBtnSmall;
    return !popup.Find(lesson)->Find("Speech")->worldRect().Overlaps(button.worldRect());
  };
  Start();
  EXPECT_TRUE(isClear("Welcome"));
  Do(R"(restaurant {"taught": true, "spun": 0, "built": 1})");
  // The lesson's enum value is its bit number, so this makes one lesson due again and leaves the
  // others learnt.
  Me().tutorialCompleted &= ~(1 << static_cast<int>(KeepBuilding_17));
  ComeAgain();
  Enter(SceneType::Special);
  EXPECT_TRUE(isClear("KeepBuilding"));
}

TEST_F(TutorialTest, LaterLessonsComeOnceAtTheirLevels) {
  AtTheSlot(R"({"taught": true, "spun": 0})");
  // Each row names a level, the progress field that remembers its lesson, and words that tell this
  // card from the others.
  const std::tuple<int, int LDQProgress::*, std::string_view> lessons[] = {
      {3, &LDQProgress::bet_multiplier_tutorial_completed, "Tap BET"},
      {35, &LDQProgress::extra_shield_4th_tutorial_completed, "have 4 Shields at a time"},
      {75, &LDQProgress::increase_rechargeable_spin_tutorial_completed, "recharge further"},
      {100, &LDQProgress::extra_shield_5th_tutorial_completed, "have 5 Shields at a time"},
  };
  for (const auto& [level, taught, words] : lessons) {
    SCOPED_TRACE(level);
    Me().SetLevel(level);
    // With the chest at the player's own level no chest gift stands before the lesson; the next
    // test sets 2 at level 3 to get one.
    Me().currentChestID = level;
    Me().*taught = 0;
    ComeAgain();
    // While Okay is not there, the comma expression tries to close whatever window is open and
    // yields false, so the waiting goes on.
    ASSERT_TRUE(Until([&] { return Sees("Okay") || (Does("tap Close"), false); }));  // past offers
    ASSERT_THAT(Text("Speech/Text"), testing::HasSubstr(words));
    EXPECT_FALSE(Does("tap Spin"));
    // Taken while the card is still up, so that both the Okay and the later return to the slot are
    // covered by the comparison.
    const int deeds = Prefs::GetInt("save_deeds");
    Tap("Okay");
    EXPECT_EQ(Me().*taught, 1);
    EXPECT_FALSE(LDQSlotUIManager::Instance()->OnFTUX);
    ComeAgain();
    Wait(1);
    EXPECT_EQ(Step(), None);
    EXPECT_EQ(Prefs::GetInt("save_deeds"), deeds) << "he has only read";
  }
}

TEST_F(TutorialTest, TheGiftOfANewRestaurantComesBeforeItsLesson) {
  AtTheSlot(R"({"taught": true, "spun": 0, "level": 3})");
  Me().bet_multiplier_tutorial_completed = 0;
  Me().currentChestID = 2;
  Enter(SceneType::Special);
  Tap("Chest");
  ASSERT_TRUE(Until([] { return LDQSlotUIManager::Instance(); }));
  // Three moments are checked in turn: the gift's popup is up, the popup is gone but its spins may
  // still fly, and at last the lesson. No step may be current in the first two.
  Wait(0.9);
  EXPECT_TRUE(Sees("LDQForestChestButtonPopup"));
  EXPECT_EQ(Step(), None);
  ASSERT_TRUE(Until([] { return !Sees("LDQForestChestButtonPopup"); }));
  Wait(1);
  EXPECT_EQ(Step(), None) << "it dims the flight of the spins";
  Do("until BetMultiplier");
}

TEST_F(TutorialTest, AStepEndsEvenBeforeItsPopupAndIsMarkedOnlyInSequence) {
  AtTheSlot();
  int calls = 0;
  Tutorial().ShowFTUX(AutoSpin, [&] { ++calls; });
  // Ended in the same frame it was asked for, the step still runs its callback once. The false
  // leaves it unmarked, which is why AutoSpin can be shown again below.
  Tutorial().EndStep(false);
  Wait(1);
  EXPECT_FALSE(Sees("Speech"));
  EXPECT_EQ(calls, 1);

  Tutorial().ShowMessageByName(AutoSpin);
  Do("until Okay");
  // A name that belongs to no step must not disturb the current one.
  Tutorial().slotPlayDemoPopup->OnclickShowMessage("no step");
  EXPECT_EQ(Step(), AutoSpin);
  Tap("Okay");
  // After the Okay the lesson counts as learnt, so asking for it again starts nothing.
  Tutorial().ShowMessageByName(AutoSpin);
  Wait(1);
  EXPECT_EQ(Step(), None);
}

TEST_F(TutorialTest, AStepThatCannotShowHoldsNothingBack) {
  AtTheSlot();
  Tutorial().ShowFTUX(KeepBuilding_17);  // not its screen
  Wait(1);
  EXPECT_EQ(Step(), None);

  Tutorial().ShowFTUX(WatchAd);
  Do("until Okay");
  // Closing the window from outside ends the step without an Okay: it is not marked as learnt, yet
  // Spin must answer again.
  WGWindowManager::Instance()->CloseAllWindows();
  Wait(1);
  EXPECT_EQ(Step(), None);
  EXPECT_FALSE(LDQFTUXManager::IsCompleteFTUX(WatchAd));
  EXPECT_TRUE(Does("tap Spin"));
}

TEST_F(TutorialTest, WhoIsOutOfSpinsSwipesFromTheLessonToTheRestaurant) {
  AtTheSlot(R"({"taught": true, "spins": 1, "next": "None"})");
  Me().tutorialCompleted &= ~(1 << static_cast<int>(OutOfSpins_18));
  Tap("Spin");
  Do("until OutOfSpins");
  // The swipe goes through the open lesson, and leaving this way marks it as learnt.
  Do("drag 200,300 200,700");
  Do("until Build");
  EXPECT_TRUE(LDQFTUXManager::IsCompleteFTUX(OutOfSpins_18));
}

TEST_F(TutorialTest, TheFirstAttackAfterBeingHitPointsAtRevenge) {
  AtTheSlot(R"({"taught": true, "built": 5, "spins": 20, "next": "Attack"})");
  Me().revenge_tutorial_completed = 0;
  LDQRaidAttackManager& rivals = *LDQRaidAttackManager::Instance();
  // The lesson needs somebody to take revenge on, so a rival is put on the list before the spin
  // that brings the attack.
  rivals.Data->AddRevengeOpponent(rivals.GetAttackRandomOpponent());
  Tap("Spin");
  Do("until FirstRevenge");
  EXPECT_THAT(Text("Speech/Text"), testing::MatchesRegex("Revenge .+! It's payback time!"));
  Wait(1);
  EXPECT_FALSE(Does("tap Target0"));
  Tap("Sign/Revenge");
  Tap("Avenge");
  EXPECT_EQ(Me().revenge_tutorial_completed, 1);
  Do("solve 1");
}

TEST_F(TutorialTest, AWelcomeEndsWhenTheServerBringsAPlayerBack) {
  Start();
  Do("until Welcome");
  // 0x3fe has bits 1 to 9 set, so the arriving progress says that those steps are done while the
  // welcome is still on screen.
  Me().UpdateData(Json().Set("level", 5).Set("tutorial_completed", 0x3fe));
  Do("until Spin");
  EXPECT_EQ(Step(), None);
  EXPECT_EQ(Me().level(), 5);
}

TEST_F(TutorialTest, AShieldFliesToItsPlaceAndOneTooManyBecomesASpin) {
  AtTheSlot(R"({"taught": true, "spins": 20, "shields": 2})");
  // From 2 shields and 20 spins, the first shield fills the third place (index 2) and leaves 19
  // spins. The second finds all three full: the spin costs one, 18, and the surplus shield gives
  // one back, 19 again.
  for (const auto& [place, spins] : {std::pair{2, 19}, {1, 19}}) {
    Do(R"(restaurant {"next": "Shield"})");
    Tap("Spin");
    Do("until LDQShieldGettingPopup");
    const Ref<SceneObject> popup = WGWindowManager::Instance()->CurrentWindow();
    Vec2 last;
    // The flight's end can be read only as the window closes, since the popup is gone afterwards.
    // The wait for its end below also keeps last alive until this has run.
    popup->Get<KVQWindow>()->Action_OnClose = [&] {
      last = popup->Find("Shield")->worldPosition();
    };
    ASSERT_TRUE(Until([&] { return !popup; }));
    const LDQSlotUIManager& slot = *LDQSlotUIManager::Instance();
    EXPECT_NEAR(last.x, slot.topUIController->ShieldsTopUI->GetShieldIcon(place)->worldPosition().x,
                25);
    EXPECT_EQ(Text("Gained") == "+1", place == 1);
    ASSERT_TRUE(Until([&] { return !slot.Spinning(); }));
    EXPECT_EQ(Me().shields, 3);
    EXPECT_EQ(Me().spins, spins);
  }
}

}  // namespace
}  // namespace Larderlux
