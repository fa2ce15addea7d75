// Challenging levels: who plays them, and what they bring.

#include "app/behavior/BehaviorHooks.h"
#include "app/player/JoinedSave.h"
#include "app/player/Ledger.h"
#include "app/player/Prefs.h"
#include "app/player/WholePlayer.h"
#include "tests/words/menus/MenusTest.h"
#include "ui/windows/WGFlyoutManager.h"
#include "words/difficulty/DifficultySettingManager.h"
#include "words/difficulty/DifficultySettingManagerGameplay.h"
#include "words/difficulty/DifficultySettingUIController_Game.h"
#include "words/levels/GameLevel.h"
#include "words/levels/PlayingLevel.h"

using enum DifficultyMode;

class DifficultyTest : public MenusTest {
 protected:
  // Every test starts in level 120, so a choice made during play first counts at 121.
  DifficultyTest() { Enter(120); }

  static std::string ButtonOf(std::string_view mode) {
    return Part(mode)->FindBelow("Select")->GetBelow<Label>()->text();
  }
  static DifficultySettingManager& Difficulty() { return *DifficultySettingManager::Instance(); }

 private:
  const Kept<BehaviorHooks> hooks_{BehaviorHooks::Get()};
};

TEST_F(DifficultyTest, CountsFromTheNextLevelOn) {
  Open("WGDifficultySettingPopup");
  EXPECT_EQ(ButtonOf("Normal"), "SELECTED");
  After("Challenging");
  EXPECT_EQ(ButtonOf("Normal"), "TAP TO SELECT");
  EXPECT_EQ(Prefs::GetString("difficulty_setting"),
            R"({"mode":"Challenging","starting_level":121,"feature_status":)"
            R"({"feature_prompted":false,"feature_isFtuxSeen":false}})");
  // The choice is stored, but level 120 was begun without it and stays ordinary.
  EXPECT_FALSE(Difficulty().IsPlayingChallengingLevels());
  Game().SetPlayerLevel(121);
  EXPECT_TRUE(Difficulty().IsPlayingChallengingLevels());

  // The start at 41 has long been passed, so only the minimum level can make the answer false at
  // 104. A category pack sets that minimum aside.
  Difficulty().Setting.StartingLevel = 41;
  Game().SetPlayerLevel(104);
  EXPECT_FALSE(Difficulty().IsPlayingChallengingLevels()) << "below the level of the offer";
  BehaviorHooks::Get().playingCategoryPack.answer = [] { return true; };
  EXPECT_TRUE(Difficulty().IsPlayingChallengingLevels()) << "in a category pack at any level";
}

// On the level-complete screen the player stands on the next level already.
TEST_F(DifficultyTest, CountsAtOnceWhenTheLevelIsComplete) {
  // The level has to be complete before the choice is made. Otherwise 121 would count as a level
  // in play, and the choice would wait for 122.
  PlayingLevel::CompleteLevel(GameplayMode::NormalProgression);
  Game().SetPlayerLevel(121);
  Difficulty().UpdateSetting(Challenging);
  EXPECT_TRUE(Difficulty().IsPlayingChallengingLevels());
}

// As the level-complete popup opens it, above itself.
TEST_F(DifficultyTest, ClosesAsAFlyout) {
  Game().ShowFlyout("WGDifficultySettingPopup");
  Settle();
  const auto window = [] { return WGFlyoutManager::Instance()->CurrentWindow(); };
  ASSERT_TRUE(window());
  Tap(window()->FindBelow("Close")->worldPosition());
  Settle();
  EXPECT_FALSE(window());
}

TEST_F(DifficultyTest, OfTwoDevicesTheLastChoiceHolds) {
  const auto chosen = [this](DifficultyMode mode) {
    // Each choice gets a later time than the one before, which is what decides between two saves.
    Do("clock +1h");
    Difficulty().UpdateSetting(mode);
    return WholePlayer::Save();
  };
  const auto joined = [](const Json& own, const Json& other) {
    const Json record = WholePlayer::In(JoinedSave::Of(own, other), "difficulty_setting");
    // Mode and starting level are compared together, so a join that took one from each save would
    // be noticed.
    return Concat(record["mode"].Text(), record["starting_level"].Text());
  };
  const Json never = WholePlayer::Save(), hard = chosen(Challenging), normal = chosen(Normal);
  // The later choice now starts at a lower level than the first one did. A join that went by the
  // higher level instead of the time would fail here.
  Game().SetPlayerLevel(104);
  const Json hardAgain = chosen(Challenging);
  const std::pair<Json, Json> cases[] = {{never, hard}, {hard, normal}, {normal, hardAgain}};
  // Each pair is joined both ways round, since the result must not depend on which device does the
  // joining. Joining the later save with itself gives the expected value.
  for (const auto& [before, last] : cases)
    for (const std::string& both : {joined(before, last), joined(last, before)})
      EXPECT_EQ(both, joined(last, last));
}

TEST_F(DifficultyTest, ReadsWhatItCanOfAStoredRecord) {
  struct Case {
    const char* text;
    DifficultyMode mode;
    int level;
    bool prompted;
  };
  // An empty text and an array give the defaults. A mode stored as the text "1" is read as
  // Challenging, and an unknown one falls back to Normal. A field that does not fit or is absent
  // must not keep the others from being read, as the last case shows with the prompt.
  for (const Case& c : {Case{"", Normal, 0, false}, Case{"[1]", Normal, 0, false},
                        Case{R"({"mode":"1","starting_level":7})", Challenging, 7, false},
                        Case{R"({"mode":"odd","feature_status":3})", Normal, 0, false},
                        Case{R"({"feature_status":{"feature_prompted":true}})", Normal, 0, true}}) {
    Prefs::SetString("difficulty_setting", c.text);
    // A new object for each case, so that no value of the case before can pass for one that was
    // read.
    DifficultySetting setting;
    setting.LoadFromJSON();
    EXPECT_EQ(setting.Mode, c.mode) << c.text;
    EXPECT_EQ(setting.StartingLevel, c.level) << c.text;
    EXPECT_EQ(setting.FeatureStatus.Prompted, c.prompted) << c.text;
  }
  EXPECT_TRUE(Logged("it does not fit :: key: \"mode\""));
  EXPECT_TRUE(Logged("it does not fit :: key: \"feature_status\""));
}

TEST_F(DifficultyTest, IsOfferedOnce) {
  const auto enter = [] {
    // The level is set to 105 both times, so the second visit differs only in that the offer has
    // been made.
    App::Player()->SetLevel(105);
    Scenes::Load("Game");
    Wait(2);
    return Seen();
  };
  EXPECT_EQ(enter(), "WGDifficultySettingPopup");
  EXPECT_NE(enter(), "WGDifficultySettingPopup");
}

TEST_F(DifficultyTest, IsExplainedWhenNothingCoversTheLevel) {
  Open("WGDifficultySettingPopup");
  // Asked for while the popup covers the level. The tip must be held back, not dropped, and appear
  // once the popup is closed.
  DifficultySettingUIController_Game::Instance()->ShowTooltip();
  Wait(2);
  EXPECT_FALSE(Sees("ChallengingLevel/Tip"));
  EXPECT_EQ(After("Close"), "");
  EXPECT_TRUE(Sees("ChallengingLevel/Tip"));
}

// What the player chooses meanwhile changes nothing about the level in play.
TEST_F(DifficultyTest, AChallengingLevelPaysItsStreaksTwice) {
  for (const bool challenging : {false, true}) {
    auto level = std::make_shared<GameLevel>();
    level->answers = "CAT|ACT";
    level->word = "C|A|T";
    level->language = "en";
    level->playerLevel = 130;
    level->isChallengingLevel = challenging;
    // The level is handed over before the scene is entered, so that the board is built from it
    // with its flag for challenging levels.
    PlayingLevel::SetLevel(GameplayMode::NormalProgression, level);
    Enter(130);
    // Without a challenging level the multiplier is 0, not 1: it stands for what is added, and
    // then nothing is.
    EXPECT_EQ(DifficultySettingManager::GetCurrentPointMultiplier(), challenging ? 2 : 0);
    const int before = App::Player()->stars();
    for (const char* const word : {"CAT", "ACT"}) WordRegion::instance()->CheckAnswer(word);
    // The stars rise by the plain amount during play, and the same amount is owed once more for a
    // challenging level. If the two words bring 3, then 3 more are due, and the player ends with
    // 6.
    const int apples = App::Player()->stars() - before, again = challenging ? apples : 0;
    EXPECT_GT(apples, 0);
    EXPECT_EQ(DifficultySettingManagerGameplay::ApplesFromDifficulty(), again);
    // Chosen between the last word and the payment, which must still go by the flag of the level.
    Difficulty().UpdateSetting(Normal);
    Wait(1.7);
    EXPECT_EQ(App::Player()->stars() - before, apples + again);
    // Only the extra payment leaves an entry in the ledger, so an ordinary level has none.
    EXPECT_EQ(Ledger::Has(level->IdOfPrizes()), challenging) << "once on all his devices";
    EXPECT_EQ(DifficultySettingManagerGameplay::ApplesPaid(), again);
  }
}
