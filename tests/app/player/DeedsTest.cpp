// Of two saves of a player the one counts in which he has done more.

#include "app/player/Deeds.h"
#include "app/player/Player.h"
#include "app/player/Prefs.h"
#include "engine/data/Clock.h"
#include "tests/support/GameTest.h"

using DeedsTest = GameTest;

static int Count() {
  return Deeds::State()["deeds"].Int();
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
  EXPECT_EQ(Deeds::State()["device"].Text(), App::Player()->uuid);
  Restart();
  EXPECT_EQ(Count(), looked + 3);
  EXPECT_FALSE(Deeds::hasTouchedAnything());
}

TEST_F(DeedsTest, WhatComesOfTimeOrOfOthersIsNoDeedOfATouchBefore) {
  WriteResource("scenes/LaunchScene.xml", "<object name='Lobby'/>");
  Start();
  const auto touch = [this] { TouchTest::Tap({5, 5}); };
  touch();
  Prefs::SetInt("words_found", 1);
  Frames(2);
  const int deeds = Count();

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

TEST_F(DeedsTest, AnyDeedOutdoesAllThatHasBefallenHim) {
  Deeds::Count();
  const Json before = Deeds::State();
  Deeds::CountBlow();
  const Json struck = Deeds::State(), here = Json(struck).Set("device", "another");
  EXPECT_FALSE(Deeds::AreFewerThan(before));
  EXPECT_TRUE(Deeds::AreFewerThan(here)) << "of two equal ones that on the server counts";
  Deeds::Count();
  EXPECT_FALSE(Deeds::AreFewerThan(Json(struck).Set("blows", 99)));
  Deeds::GoOnFrom(before);
  EXPECT_EQ(Deeds::State(), before);
  EXPECT_TRUE(Deeds::AreFewerThan(struck));
}

TEST_F(DeedsTest, ALevelThatWasSetBackComesBeforeAllFromBefore) {
  App::Player()->SetLevel(9);
  const Json before = Deeds::State();
  App::Player()->SetLevel(3);
  EXPECT_TRUE(Deeds::AreFewerThan(before));
  Deeds::CountStepBack();
  EXPECT_FALSE(Deeds::AreFewerThan(before));
  const Json after = Deeds::State();
  Deeds::GoOnFrom(before);
  EXPECT_TRUE(Deeds::AreFewerThan(after));
}

TEST_F(DeedsTest, ALevelWonInAnOlderGameAfterItWasSetBackCounts) {
  Prefs::SetString("save_goes_on", "a name");
  App::Player()->SetLevel(13);
  const Json kept = Json().Set("set_back", 1).Set("level", 12).Set("device", "a name");
  EXPECT_FALSE(Deeds::AreFewerThan(kept));
  EXPECT_EQ(Deeds::State()["set_back"].Int(), 1) << "the server takes the save from now on";
}

TEST_F(DeedsTest, AnOlderSaveHasCountedNothingButKnowsItsDevice) {
  Prefs::SetInt("save_began_with", 40);
  Prefs::SetString("save_goes_on", "a name");
  EXPECT_EQ(Count(), 0);
  EXPECT_EQ(Deeds::State()["device"].Text(), "a name");
  Deeds::Count();
  EXPECT_EQ(Count(), 1);
  EXPECT_FALSE(Prefs::HasKey("save_goes_on"));
}
