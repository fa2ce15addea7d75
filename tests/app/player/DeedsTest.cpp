// What counts as done.

#include "app/due/Receipts.h"
#include "app/player/Deeds.h"
#include "app/player/Player.h"
#include "app/player/Prefs.h"
#include "engine/data/Clock.h"
#include "tests/support/GameTest.h"

using DeedsTest = GameTest;

static int Count() {
  return Prefs::GetInt("save_deeds");
}

TEST_F(DeedsTest, ATouchCountsOnceIfItHasChangedTheSave) {
  WriteResource("scenes/LaunchScene.xml", "<object name='Lobby'/>");
  Start();
  Wait(1);
  EXPECT_EQ(Count(), 0) << "who only opens the game has done nothing";
  EXPECT_FALSE(Deeds::hasTouchedAnything());
  Prefs::SetInt("by_itself", 1);
  Frames(2);
  EXPECT_EQ(Count(), 0);

  TouchTest::Tap({5, 5});
  Frames(2);
  const int looked = Count();
  EXPECT_TRUE(Deeds::hasTouchedAnything());
  for (int word = 1; word <= 3; ++word) {
    TouchTest::Tap({5, 5});
    for (int part = 0; part < 3; ++part) {
      Prefs::SetInt("words_found", 10 * word + part);
      Frames(1);
    }
    EXPECT_EQ(Count(), looked + word);
  }
  EXPECT_EQ(Prefs::GetString("save_deeds_device"), Ledger::Device());
  Restart();
  EXPECT_EQ(Count(), looked + 3);
  EXPECT_FALSE(Deeds::hasTouchedAnything());
}

TEST_F(DeedsTest, WhatComesOfTimeOrOfOthersIsNoDeedOfATouchBefore) {
  WriteResource("scenes/LaunchScene.xml", "<object name='Lobby'/>");
  Start();
  const auto touch = [this] { TouchTest::Tap({5, 5}); };
  touch();
  Receipts::Add("token", "bought");
  Frames(2);
  const int deeds = Count();

  touch();
  Receipts::ServerKnows(Receipts::UnknownToServer());
  Frames(2);
  EXPECT_EQ(Count(), deeds) << "the server has heard of what he bought";

  touch();
  Clock::Advance(TimeSpan::FromHours(1));
  Prefs::SetInt("day", 2);
  Frames(2);
  EXPECT_EQ(Count(), deeds) << "a new day";

  touch();
  {
    const Deeds::TimePasses noDeed;
    App::Player()->SetCredits(App::Player()->credits() + 7);
    Deeds::CountBlow();
  }
  Frames(2);
  Prefs::SetInt("day", 3);
  Clock::Advance(TimeSpan::FromHours(1));
  Frames(2);
  EXPECT_EQ(Count(), deeds) << "a blow";
  App::Player()->SetCredits(App::Player()->credits() + 7);
  App::Player()->SaveState();
  Frames(2);
  EXPECT_EQ(Count(), deeds + 1) << "what he began goes on";
}
