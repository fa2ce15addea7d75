/*
 * Checks how a level's uncovered letters, its extra required words and its counters are written to
 * stored keys and read back. The fixture clears the default keys, builds a level with three
 * answers and installs it as the current one; the tests then save and restore, and compare both
 * the returned values and the raw stored strings. Which key is used depends on hooks that tell the
 * mode being played. Those hooks are shared with other tests, so the fixture copies them when it
 * is built and puts them back in TearDown.
 */
#include "app/behavior/BehaviorHooks.h"
#include "app/player/KeystashX.h"
#include "app/player/Prefs.h"
#include "tests/words/FakePacks.h"
#include "tests/words/levels/WordGame.h"
#include "words/flow/LevelCounters.h"
#include "words/flow/LevelProgress.h"
#include "words/levels/GameLevel.h"
#include "words/levels/PlayingLevel.h"

using Texts = LevelProgress::Texts;

class LevelProgressTest : public WordGame {
 protected:
  void SetUp() override {
    for (const char* key : {"level_progress2", "xtra_req_words", "level_tracking"})
      Prefs::DeleteKey(key);
    level->answers = "ART|*RAT|TAR";
    level->word = "A|R|T";
    PlayingLevel::SetLevel(GameplayMode::NormalProgression, level);
  }
  void TearDown() override {
    BehaviorHooks::Get().playingCategoryPack = pack_;
    PlayerHooks::Get().playingDailyChallenge = challenge_;
  }
  // A new fixture is built for each test, so progress written into this level does not reach the
  // next one.
  const std::shared_ptr<GameLevel> level = std::make_shared<GameLevel>();
  Texts required;

 private:
  const Question<bool> pack_ = BehaviorHooks::Get().playingCategoryPack;
  const Question<bool> challenge_ = PlayerHooks::Get().playingDailyChallenge;
};

TEST_F(LevelProgressTest, ComesBackFromDiskWithTheLevel) {
  LevelProgress::Save(*level, {"000", "111", "100"}, {});
  // The answers go in front of the letters, so that progress can be matched to its level later.
  EXPECT_EQ(level->levelProgress, (Texts{"ART|*RAT|TAR", "000", "111", "100"}));
  // An empty list of words is stored as a single "n/a".
  EXPECT_EQ(CryptoKeystashX::GetStringArray("xtra_req_words"), Texts{"n/a"});

  // Has to be read before StartOver, which wipes it. Putting it back afterwards leaves the level's
  // stored text as the one thing that survived.
  const std::string stored = Prefs::GetString("PP_currPL");
  StartOver();  // forgets everything
  Prefs::SetString("PP_currPL", stored);
  const auto reloaded = PlayingLevel::GetLevel(GameplayMode::NormalProgression);
  ASSERT_TRUE(reloaded);
  EXPECT_EQ(LevelProgress::Restore(*reloaded, 3, required), (Texts{"000", "111", "100"}));
  // Progress for three lines does not fit a board of four, so nothing is restored.
  EXPECT_EQ(LevelProgress::Restore(*reloaded, 4, required), Texts());  // another board

  LevelProgress::Save(*reloaded, {"111", "111", "111"}, {"TARS"});
  EXPECT_EQ(CryptoKeystashX::GetStringArray("xtra_req_words"), Texts{"TARS"});
  LevelProgress::Clear();
  EXPECT_FALSE(Prefs::HasKey("xtra_req_words"));
}

TEST_F(LevelProgressTest, TheOlderFormIsReadOnceAndOnlyForItsOwnLevel) {
  const auto store = [](const std::string& answers) {
    CryptoKeystashX::SetStringArray("level_progress2", {answers, "001", "000", "111"});
    CryptoKeystashX::SetStringArray("xtra_req_words", {"TARS"});
  };
  // OAT stands where this level has TAR, so the progress belongs to another level and the required
  // words stay empty too.
  store("ART|RAT|OAT");
  EXPECT_EQ(LevelProgress::Restore(*level, 3, required), Texts());
  EXPECT_EQ(required, Texts());

  store("ART|RAT|TAR");  // stars do not count
  // Asking for the wrong number of lines returns nothing but leaves the stored entry in place. The
  // next call, with 3, gets it and uses it up, so the last one comes back empty.
  EXPECT_EQ(LevelProgress::Restore(*level, 2, required), Texts());
  EXPECT_EQ(LevelProgress::Restore(*level, 3, required), (Texts{"001", "000", "111"}));
  EXPECT_EQ(required, Texts{"TARS"});
  EXPECT_EQ(LevelProgress::Restore(*level, 3, required), Texts());
}

TEST_F(LevelProgressTest, EachModeHasItsOwnPlace) {
  const FakePacks packs;
  const auto expect = [](std::string_view progress, std::string_view words) {
    EXPECT_EQ(LevelProgress::GetLevelProgressPrefKey(), progress);
    EXPECT_EQ(LevelProgress::GetExtraRequiredWordsProgressPrefKey(), words);
  };
  expect("level_progress2", "xtra_req_words");
  BehaviorHooks::Get().playingCategoryPack.answer = [] { return true; };
  packs.pack = 7;
  expect("catpak_lvlprog_7", "catpak_lvlprog_ew_7");
  // A negative pack number is written as XX in both keys.
  packs.pack = -1;
  expect("catpak_lvlprog_XX", "catpak_lvlprog_ew_XX");
  // The pack hook still answers yes here, so this also shows that the daily challenge goes before
  // the category pack.
  PlayerHooks::Get().playingDailyChallenge.answer = [] { return true; };
  expect("lvl_prog_daily_challenge3", "xtra_req_words_daily_challenge1");
}

TEST_F(LevelProgressTest, CountersGoOnAfterARestart) {
  LevelCounters counters;
  counters.hintsUsed = 2;
  counters.wordsCompleted = "|ART|";
  counters.freeHintUsed = true;
  counters.struggleHintsUsed = 4;
  counters.Save();
  // The position in the list decides the meaning, so entries must keep their order: hints first,
  // extra words second, shuffles fourth, struggle hints ninth.
  EXPECT_EQ(CryptoKeystashX::GetStringArray("level_tracking"),
            (Texts{"2", "0", "|ART|", "0", "True", "0", "0", "0", "4", "False"}));
  LevelCounters loaded = LevelCounters::Load();
  EXPECT_EQ(loaded.wordsCompleted, "|ART|");
  EXPECT_TRUE(loaded.freeHintUsed);
  EXPECT_EQ(loaded.struggleHintsUsed, 4);

  // Only the first ones, with a number that cannot be read.
  CryptoKeystashX::SetStringArray("level_tracking", {"x", "3", "|", "5"});
  // The unreadable "x" becomes 0 without spoiling the entries after it, and the missing ones at
  // the end do no harm.
  loaded = LevelCounters::Load();
  EXPECT_EQ(loaded.hintsUsed, 0);
  EXPECT_EQ(loaded.extraWordsFound, 3);
  EXPECT_EQ(loaded.shufflesUsed, 5);
  // Three entries are too few: even the readable 3 in second place is not taken over.
  CryptoKeystashX::SetStringArray("level_tracking", {"1", "3", "|"});
  EXPECT_EQ(LevelCounters::Load().extraWordsFound, 0);
  LevelCounters::Clear();
  EXPECT_FALSE(Prefs::HasKey("level_tracking"));
}

TEST_F(LevelProgressTest, ExtraWordsAndHintsBelongToTheirLevel) {
  Prefs::SetExtraWords(0, 3, 7, {"tea", "eat"});
  EXPECT_EQ(Prefs::GetExtraWords(0, 3, 7), (Texts{"tea", "eat"}));
  EXPECT_TRUE(Prefs::HasKey("extra_words_0_3_7"));
  EXPECT_EQ(Prefs::freePlayLevel, -1);

  Prefs::AddToNumHint(0, 1, 2);
  // The third number is part of the place, not an amount: two calls make 2, not 4, and place 0, 1,
  // 3 stays at 0.
  Prefs::AddToNumHint(0, 1, 2);
  EXPECT_EQ(Prefs::GetNumHint(0, 1, 2), 2);
  EXPECT_EQ(Prefs::GetNumHint(0, 1, 3), 0);
}
