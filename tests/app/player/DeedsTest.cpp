// What counts as done.

#include "app/due/Orders.h"
#include "app/due/Paid.h"
#include "app/player/Deeds.h"
#include "app/player/Player.h"
#include "app/player/Prefs.h"
#include "app/player/WholePlayer.h"
#include "engine/scene/World.h"
#include "tests/support/GameTest.h"

#include <functional>

// Runs the game with a scene that holds just one object, so that what changes the save is what a
// test does itself. Count reads the stored number of deeds.
class DeedsTest : public GameTest {
 protected:
  void Begin() {
    WriteResource("scenes/LaunchScene.xml", "<object name='Lobby'/>");
    Start();
    Wait(1);
  }
  // A tap, and what it changes at once.
  void Touch(const std::function<void()>& change) {
    // The change happens while the finger is down, so it belongs to this touch and not to a frame
    // after it.
    Feed(RawInput::kDown, {5, 5});
    change();
    Lift({5, 5});
  }
  static int Count() { return Prefs::GetInt("save_deeds"); }
};

TEST_F(DeedsTest, ATouchCountsOnceIfItHasChangedTheSave) {
  Begin();
  EXPECT_EQ(Count(), 0) << "who only opens the game has done nothing";
  EXPECT_FALSE(Deeds::hasTouchedAnything());
  // A change without a touch, and below a touch without a change: neither alone may count.
  Prefs::SetInt("by_itself", 1);
  Frames(2);
  Touch([] {});
  EXPECT_EQ(Count(), 0);
  EXPECT_TRUE(Deeds::hasTouchedAnything());
  for (int word = 1; word <= 3; ++word) {
    for (int part = 0; part < 3; ++part) {
      // Gives 10, 11, 12, then 20 and so on, so every write really changes the value. Only part 0
      // is written during a touch; parts 1 and 2 follow it and must not raise the count again.
      const auto change = [&] { Prefs::SetInt("words_found", 10 * word + part); };
      part == 0 ? Touch(change) : change();
      Frames(1);
    }
    EXPECT_EQ(Count(), word);
  }
  EXPECT_EQ(Prefs::GetString("save_deeds_device"), Ledger::Device());
  Restart();
  EXPECT_EQ(Count(), 3);
  // The count is stored and outlives the restart, but whether he has touched anything is asked
  // anew in each run.
  EXPECT_FALSE(Deeds::hasTouchedAnything());
}

TEST_F(DeedsTest, WhatComesByItselfAfterATouchIsNoDeedUnlessItBringsSomething) {
  Begin();
  const auto pay = [] { App::Player()->SetCredits(App::Player()->credits() + 7); };
  Touch([] {});
  Prefs::SetInt("window_seen", 1);
  Frames(2);
  EXPECT_EQ(Count(), 0) << "a window that he has opened or closed";
  Touch([] {});
  Prefs::SetInt("last_here", 1);
  World::Pause(true);
  EXPECT_EQ(Count(), 0) << "what the game notes as he leaves";
  World::Pause(false);
  Touch([&] {
    // Lives until the end of the lambda, so it covers both the payment and the blow.
    const Deeds::TimePasses noDeed;
    pay();
    Deeds::CountBlow();
  });
  EXPECT_EQ(Count(), 0) << "a blow";
  // The same payment outside of TimePasses does count, though no finger is down: credits have
  // risen after a touch.
  pay();
  App::Player()->SaveState();
  Frames(2);
  EXPECT_EQ(Count(), 1) << "what he began goes on";
  pay();
  { const Deeds::TimePasses clock; }
  Frames(2);
  EXPECT_EQ(Count(), 2) << "also when the game notes the time in that frame";
}

TEST_F(DeedsTest, AnAnswerThatMeetsATouchIsNoDeed) {
  StartServer();
  Begin();
  Do("idle");
  server().Next(R"({"path": "/api/told", "body": "{\"success\": true}"})");
  Orders::Place({"/api/told"});
  Frames(1);
  // Taken after the order was placed, so that only what the answer changes could make a
  // difference.
  const int deeds = Count();
  // Taps until the answer arrives, so that one of them meets it. The limit of 60 keeps a lost
  // answer from hanging the test; the check below then fails.
  for (int taps = 0; taps < 60 && Orders::IsOpen("/api/told"); ++taps) TouchTest::Tap({5, 5});
  EXPECT_FALSE(Orders::IsOpen("/api/told"));
  EXPECT_EQ(Count(), deeds);
}

// Where his other device's save counts, both prices come back, unless he has used them up there.
TEST_F(DeedsTest, HelpIsNewToHisOtherDeviceAndTheWayIntoALevelIsNot) {
  Begin();
  const Price quiz{.amount = 5, .source = "Quiz"}, hint{.amount = 5, .helpsIn = "quiz_in_play"};
  // The save from before the purchase stands for a tablet that knows nothing of it.
  Json tablet = WholePlayer::Save();
  Touch([&] { EXPECT_TRUE(Paid("quiz").Buy(quiz)); });
  Frames(1);
  EXPECT_EQ(Count(), 1) << "so this save counts before one without it";
  EXPECT_FALSE(Deeds::AreNewTo(tablet));
  tablet = WholePlayer::Save();
  // Now the copy has all but the entry Paid::kOpen, and lacking that alone must not make anything
  // new to it either.
  tablet.Edit("texts").Remove(Paid::kOpen);
  EXPECT_FALSE(Deeds::AreNewTo(tablet));
  Touch([&] { EXPECT_TRUE(hint.Charge()); });
  Frames(1);
  EXPECT_EQ(Count(), 2);
  EXPECT_TRUE(Deeds::AreNewTo(tablet));
}
