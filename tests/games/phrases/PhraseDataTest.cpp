// Lists, the saved form of a level, and the knobs.

#include "app/player/CKeystash.h"
#include "games/phrases/level/SWQEcon.h"
#include "tests/games/phrases/PhraseTest.h"

namespace {

using PhraseDataTest = PhraseTest;

// Checks how a phrase list is parsed, how a level in play is turned into text and read back, and
// how knob values are taken over. The tests of saved games play a level, change the stored save or
// the list, and call Continue, which restarts and taps Play. Tokens and coins then tell a resumed
// level from a new one.
TEST_F(PhraseDataTest, AListSkipsItsHeaderAndWhatIsNoPhrase) {
  // The third line alone counts. The header goes although it has four fields, x gives levelIndex
  // 0, clue and phrase are put in capitals with ß as ẞ, and what follows the fourth field is
  // ignored.
  const auto list = SWQDataParser::ParseRawText(
      "1\t1\tlost\theader\r\n\r\n17\tx\tA clue\tthe straße\textra\rtoo\tshort\n");
  ASSERT_EQ(list.size(), 1u);
  EXPECT_EQ(Concat(list[0].id, "|", list[0].levelIndex, "|", list[0].clue, "|", list[0].phrase),
            "17|0|A CLUE|THE STRAẞE");
}

TEST_F(PhraseDataTest, FailuresMoveOnInTheListAndItBeginsAgain) {
  List("_en", {"a", "b", "c", "d", "e", "f", "g", "h", "i", "j"});
  Start();
  App::Player()->SetLevel(12);
  SWQDataParser::SetInitialLevelOffset(3);
  int index = -1;
  // Level 12 is index 11 when counted from 0. With the offset of 3 that is 14, and 14 modulo ten
  // phrases gives 4, the E.
  EXPECT_EQ(SWQDataParser::Instance()->GetLevelObject(index).phrase, "E");
  EXPECT_EQ(index, 4);
}

TEST_F(PhraseDataTest, TheSavedFormIsExactAndADamagedOneIsRefused) {
  SWQGameplayState state = SWQGameplayState::Of({.phrase = "É' 2T"}, 3, 85);
  state.Reveal(U'E');
  state.lettersPurchased = U"E";
  state.lettersPowerupRemoved = U"QZ";
  // Slots leave out the space between words, so slot 3 is the T. In phrsSS the opened É, the
  // apostrophe and the digit have 1, the typed X has 2.
  state.Type(3, U'X');
  const std::string saved = state.Serialize();
  EXPECT_EQ(saved,
            R"({"lvlI":3,"rmvUs":0,"lettPwpRmvd":["Q","Z"],"stEarn":0,"hntUsd":0,)"
            R"("tknRem":85,"evntRwd":0,"rtyAtt":0,"tknTrns":[],"gmTrns":[],"lttPrch":["E"],)"
            R"("tutChar":" ","lvl":1,"cnsPurch":0,"vwlPurch":0,"phrsSS":[1,1,1,2],)"
            R"("phrsSDV":["É","'","2","X"],"phrSCV":"É'2T","id":"","phrase":"É' 2T","clue":""})");
  // Both forms must be readable: the bare object, and the same text wrapped in a JSON string, as
  // the store holds it.
  for (const std::string& form : {saved, Json(saved).Write()}) {
    SWQGameplayState read;
    ASSERT_TRUE(SWQGameplayState::Deserialize(form, read));
    EXPECT_EQ(read.Serialize(), saved);
  }
  // One fault at a time: a field gone, two characters for one letter, three states for four slots,
  // a state of 7, text for a number. The save has level index 3, so the 0 below shows that a
  // refused form is not taken over.
  for (const auto& [good, bad] : {std::pair{R"("gmTrns":[],)", ""},
                                  {R"(["E"])", R"(["EE"])"},
                                  {"[1,1,1,2]", "[1,1,1]"},
                                  {"[1,1,1,2]", "[1,1,1,7]"},
                                  {":85", R"(:"many")"}}) {
    SWQGameplayState read;
    EXPECT_FALSE(SWQGameplayState::Deserialize(Replace(saved, good, bad), read)) << bad;
    EXPECT_EQ(read.levelIndex, 0);
  }
}

TEST_F(PhraseDataTest, ASmallSharpSInASaveIsTheCapitalOfTheList) {
  const SWQLevelObject level{.phrase = "GRÖẞE"};
  SWQGameplayState state = SWQGameplayState::Of(level, 0, 85), read;
  state.Reveal(U'S');
  const std::string saved = state.Serialize();
  ASSERT_TRUE(SWQGameplayState::Deserialize(Replace(saved, "ẞ", "ß"), read));
  EXPECT_EQ(read.Serialize(), saved);
  EXPECT_TRUE(read.FindAgain({level}));
}

TEST_F(PhraseDataTest, APhraseThatIsNoLongerListedIsPlayedToItsEnd) {
  Play("old words");
  // O costs 15 of the 100 tokens, so the 85 below prove that the saved level goes on.
  Keys("O");
  List("_en", {"new words"});
  Continue();
  EXPECT_EQ(Game().levelData.phrase, "OLD WORDS");
  EXPECT_EQ(Game().levelData.clue, "A CLUE");
  EXPECT_EQ(Game().tokensRemaining, 85);
}

TEST_F(PhraseDataTest, OneWhosePhraseIsMissingGivesWayToANewOneForNothing) {
  Play("old words");
  Keys("O");
  Json saved = *Json::Parse(CKeystash::GetJson("SWQGPSen").Text());
  saved.Remove("phrase");
  // The save is JSON text inside a JSON string, hence two calls of Write, the reverse of Text and
  // Parse above.
  CKeystash::SetString("SWQGPSen", Json(saved.Write()).Write());
  List("_en", {"new words"});
  Continue();
  EXPECT_TRUE(Logged("Mismach Loading Saved Level: OLDWORDS"));
  EXPECT_EQ(Game().levelData.phrase, "NEW WORDS");
  // 100 tokens mean a new level, and 3000 coins mean that its fee of 500 was not taken.
  EXPECT_EQ(Game().tokensRemaining, 100);
  EXPECT_EQ(Coins(), 3000);
}

TEST_F(PhraseDataTest, ASavedLevelFollowsItsPhraseToANewPlace) {
  Play("old words");
  Keys("O");
  List("_en", {"new words", "more words", "old words"});
  Continue();
  EXPECT_EQ(Game().levelData.phrase, "OLD WORDS");
  // The level is found by its phrase; the index it was saved with was 0, from a list of one.
  EXPECT_EQ(Game().levelIndex, 2);
  EXPECT_EQ(Game().tokensRemaining, 85);
}

TEST_F(PhraseDataTest, ADamagedSaveCostsOnlyItself) {
  CKeystash::SetString("SWQGPSen", "{broken");
  Start();
  Do("until \"PLAY\"");
  EXPECT_TRUE(Logged("null loaded data"));
  EXPECT_FALSE(CKeystash::HasKey("SWQGPSen"));
}

TEST_F(PhraseDataTest, WithoutPhrasesNoFeeIsTaken) {
  List("_en", {});
  Start();
  Tap("Play");
  EXPECT_TRUE(Until([] { return Sees("WGMessagePopup"); }));
  EXPECT_EQ(Coins(), 3000);
}

TEST_F(PhraseDataTest, KnobsChangeWhatTheyNameAndNonsenseChangesNothing) {
  StartServer();
  Start();
  // A number written as text is taken, so itb gives 80. A word or a negative number leaves the
  // default, here 15 and 500.
  Do(R"(knob word_gameplay.swq_gp {"itb": "80", "v_c": "dear", "lef": -5})");
  Do(R"(knob word_gameplay.dly_bn_v2 {"cbt": [{"cb": 0, "cr": [7]}]})");
  Do(R"(knob word_gameplay.da_ph {"ph1": {"tok": 200}})");
  SWQEcon& econ = SWQEcon::Get();
  EXPECT_EQ(Concat(econ.defaultTokens, " ", econ.vowelCost, " ", econ.levelEntryFee), "80 15 500");
  const auto first = [&](GiftRewardSource source) {
    return econ.GiftRewardCoinRewardTiers()[source][0].rewards[0];
  };
  EXPECT_EQ(first(GiftRewardSource::DailyBonusRegular), 7);
  EXPECT_EQ(first(GiftRewardSource::DailyBonusFTUX), 700);
  EXPECT_EQ(first(GiftRewardSource::DailyBonusPickAnother), 10);
}

}  // namespace
