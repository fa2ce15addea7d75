/*
 * Tests the bank of quiz questions from the reading of a file to the offer of categories, together
 * with the player's progress. The fixture writes empty files for five categories before it starts
 * the game, so that they exist when the bank looks for them. Progress is kept in CKeystash under
 * triviaCatProgress, where some tests damage, join or replace it before a restart reads it back.
 * Drawing a question marks it as seen and offers are remembered, so the order of calls within a
 * test matters.
 */
#include "app/player/CKeystash.h"
#include "app/player/JoinedSetting.h"
#include "app/player/Player.h"
#include "common/Localization.h"
#include "engine/ui/Sprites.h"
#include "games/trivia/bank/QZRDataParser.h"
#include "games/trivia/bank/QZRUtils.h"
#include "net/ServerHandler.h"
#include "net/tracking/plugins/AdjustPlugin.h"
#include "tests/support/GameTest.h"

#include <set>

namespace {

using testing::ElementsAre;
using testing::Not;

class QuestionBankTest : public GameTest {
 protected:
  QuestionBankTest() : GameTest(GameId::Quizline) {
    for (const char* name : {"en/General/Wine", "en/General/World Geography", "en/Sports/Golf",
                             "en/Entertainment/Pop Music", "es/General/Animales"})
      WriteResource(Concat("game/Quizline/Levels/android/", name, ".txt"), "");
    Start();
  }

  static QZRDataParser& bank() { return *QZRDataParser::Instance(); }
  static QZRPlayerPersistenceManager& progress() { return QZRDataParser::Progress(); }
  static QZRDataParser::Names Open() {
    QZRDataParser::Names open;
    for (const auto& primary : bank().getAvailableSubCategories())
      open.insert(open.end(), primary.subCategories.begin(), primary.subCategories.end());
    return open;
  }
  static std::string Draw(const QZRSubCategoryData& data, int difficulty) {
    bool completed = false;
    // GetQuestion sets completed when the question was the last new one of its difficulty; the
    // added ! makes that visible in the lists that tests compare.
    const auto question = progress().GetQuestion(data, data.subCategory, difficulty, completed);
    return !question ? "none" : question->questionID + (completed ? "!" : "");
  }
};

TEST(QuestionDataTest, IsKeptAsItStandsInItsFile) {
  // The ninth field, the fact, may be missing, and then ToLine must not add an empty one or a tab.
  for (const std::string line :
       {"7\tBirds\t1\tWho?\tA\tB\tC\tD", "7\tBirds\t1\tWho?\tA\tB\tC\tD\tSo."})
    EXPECT_EQ(QuestionData::FromLine(line).value().ToLine(), line);
}

TEST_F(QuestionBankTest, ReadsAFileAsItStands) {
  // Two lines count. In a, 7 becomes the highest difficulty 3, the space before D stays and the
  // tenth field is dropped; in b, easy is no number and gives 0, and the empty answer is kept. The
  // lines x and c have too few fields.
  const QZRSubCategoryData data(
      "a\tArt\t7\tWho?\tA\tB\tC\t D\tFact\tmore\r\nx\r\nb\tArt\teasy\tHow?\tA\t\tC\tD\nc\tArt\t0\n",
      "Art");
  EXPECT_TRUE(Logged("lacks fields"));
  ASSERT_EQ(data.questionCount(), 2);
  EXPECT_EQ(data.questionData[0].difficulty, 3);
  const QuestionData& hard = data.OfDifficulty(3)->at(0);
  EXPECT_EQ(hard.answer, " D");
  EXPECT_EQ(hard.factoid, "Fact");
  const QuestionData& easy = data.OfDifficulty(0)->at(0);
  EXPECT_THAT(easy.incorrectAnswers, ElementsAre("A", "", "C"));
  EXPECT_FALSE(easy.factoid);
}

TEST_F(QuestionBankTest, NoQuestionComesTwiceBeforeAllAreSeenAndRanksOutliveThat) {
  std::string file;
  for (const char* start : {"a\tArt\t0", "b\tArt\t0", "c\tArt\t1", "d\tArt\t3"})
    file += Concat(start, "\t?\t1\t2\t3\t4\n");
  const QZRSubCategoryData data(file, "Art");
  progress().GetSubCatProgress("Art").rank = 2;
  QZRDataParser::Names drawn;
  for (int i = 0; i < 5; ++i) drawn.push_back(Draw(data, 1));
  // From difficulty 1 the draw goes up to d at 3, then down to a and b at 0; the fifth has nothing
  // new left and begins again with a.
  EXPECT_THAT(drawn, ElementsAre("c!", "d!", "a", "b!", "a"));
  EXPECT_EQ(progress().GetSubCatProgress("Art").rank, 2);
  EXPECT_EQ(Draw(QZRSubCategoryData("", "Wine"), 0), "none");
}

TEST_F(QuestionBankTest, ProgressOutlivesAKillAndEachLanguageHasItsOwn) {
  const std::string first = Draw(*bank().LoadSubCategoryData("Disney"), 0);
  progress().GetSubCatProgress("Disney").crownsCollected = 3;
  progress().AddFreeLife(true);
  bank().UnlockCategoryEarly("Wine");
  const auto offer = bank().GetNewCategories();

  Localization::instance()->SetCurrentLanguage("es");
  EXPECT_THAT(Open(), testing::Contains("Animales"));
  EXPECT_EQ(progress().GetCrownsCollected(), 0);
  EXPECT_EQ(progress().extraFreeLives, 0);
  EXPECT_TRUE(progress().getCurrentAvailableCategories().empty());
  EXPECT_EQ(ToText(QZRUtils::Instance()->GetCategoryIcon("Animales")), "games/trivia/icons/lion");
  Localization::instance()->SetCurrentLanguage("en");

  Restart();
  EXPECT_EQ(progress().GetCrownsCollected(), 3);
  EXPECT_EQ(progress().TotalFreeLivesAvailable(), 2);
  EXPECT_EQ(progress().getCurrentAvailableCategories(), offer);
  EXPECT_THAT(Open(), testing::Contains("Wine"));
  EXPECT_NE(Draw(*bank().LoadSubCategoryData("Disney"), 0), first);

  const std::string stored = CKeystash::GetString("triviaCatProgress");
  // A category that the bank has no file for keeps its 3 crowns, also over a second start, so
  // whatever the first start stores must still hold them.
  CKeystash::SetString("triviaCatProgress", Replace(stored, "Disney", "Of another version"));
  for (int start = 0; start < 2; ++start) {
    Restart();
    EXPECT_EQ(progress().GetCrownsCollected(), 3);
  }

  // None of the three values can be used: -4 extra lives count as none, which leaves the timed
  // life alone.
  CKeystash::SetString("triviaCatProgress", R"({"Disney": "{", "lflu": "soon", "efl": -4})");
  Restart();
  EXPECT_EQ(progress().TotalFreeLivesAvailable(), 1);
}

TEST_F(QuestionBankTest, WhatHeHasWonOnAnotherDeviceIsHereToo) {
  const auto play = [](const char* category, int crowns, int rank, int rankProgress) {
    progress().GetSubCatProgress(category) = {.seenQuestions = {{0, 3}},
                                              .crownsCollected = crowns,
                                              .rank = rank,
                                              .rankProgress = rankProgress};
  };
  play("Golf", 1, 2, 1);
  play("Wine", 4, 0, 9);
  progress().GetSubCatProgress("Wine").isFinished = true;
  progress().UnlockCategoryEarly("Disney");
  for (int videos = 0; videos < 3; ++videos) progress().AddFreeLife(true);
  // Extra lives go first, so two of the three are left there; with the one added here the join has
  // 3.
  progress().UseFreeLife({});
  const Json there = CKeystash::GetJson("triviaCatProgress");
  StartOver();
  Start();
  progress().AddFreeLife(true);
  play("Golf", 2, 1, 7);
  progress().UnlockCategoryEarly("Wine");

  const auto join = JoinedSetting::All().at("triviaCatProgress");
  CKeystash::SetJson("triviaCatProgress", join(CKeystash::GetJson("triviaCatProgress"), there));
  const Json joined = CKeystash::GetJson("triviaCatProgress");
  // The same record may be joined again, which must not add its lives or crowns once more.
  EXPECT_EQ(join(joined, there), joined);
  Restart();
  EXPECT_EQ(progress().GetCrownsCollected(), 6);
  EXPECT_EQ(progress().extraFreeLives, 3);
  const QZRSubCategoryProgress &golf = progress().GetSubCatProgress("Golf"),
                               &wine = progress().GetSubCatProgress("Wine");
  // The better rank wins together with its own progress: rank 2 with 1 beats rank 1 with 7, and
  // the 7 is not carried over.
  EXPECT_EQ(std::pair(golf.rank, golf.rankProgress), std::pair(2, 1));
  EXPECT_EQ(std::pair(wine.rank, wine.rankProgress), std::pair(0, 9));
  EXPECT_FALSE(wine.isFinished);
  EXPECT_THAT(progress().earlyUnlockedCategories(), ElementsAre("Wine", "Disney"));
}

TEST_F(QuestionBankTest, TheTimedLifeComesBackAndExtraOnesGoFirst) {
  progress().AddFreeLife(false);
  progress().UseFreeLife(ServerHandler::ServerTime());
  EXPECT_TRUE(progress().freeLifeAvailable());
  progress().UseFreeLife(ServerHandler::ServerTime());
  // The timed life is still away 14 minutes after its use and back after 16.
  Do("clock +14m");
  EXPECT_FALSE(progress().freeLifeAvailable());
  Do("clock +2m");
  EXPECT_EQ(progress().TotalFreeLivesAvailable(), 1);

  // A use dated a day ahead must not lock the life for that day; 16 minutes from now are enough.
  progress().UseFreeLife(ServerHandler::ServerTime().AddDays(1));  // by a clock that was ahead
  EXPECT_FALSE(progress().freeLifeAvailable());
  Do("clock +16m");
  EXPECT_TRUE(progress().freeLifeAvailable());
}

TEST_F(QuestionBankTest, OffersThreeOpenCategoriesOrNone) {
  EXPECT_THAT(Open(), testing::UnorderedElementsAre("Animals", "Food", "Animated Movies",
                                                    "Pop Culture", "Disney"));
  for (int roll = 0; roll < 20; ++roll) {
    const QZRDataParser::Names first = bank().GetNewCategories().value();
    progress().SetOmittedCateogries(first);
    progress().SetLastRerollLevel(App::Player()->level());
    std::set<std::string> both(first.begin(), first.end());
    // Two of the five were not in the first offer, so the second takes both and fills up with one
    // of the three before: 3 + 2 = 5 names.
    const QZRDataParser::Names second = bank().GetNewCategories(&first).value();
    both.insert(second.begin(), second.end());
    ASSERT_EQ(both.size(), 5u) << "of five, only one comes again";
  }
  App::Player()->SetLevel(12);
  EXPECT_THAT(Open(), testing::Contains("World Geography"));
  for (int roll = 0; roll < 20; ++roll) {
    const QZRDataParser::Names first = bank().GetNewCategories().value();
    progress().SetOmittedCateogries(first);
    progress().SetLastRerollLevel(12);
    std::set<std::string> both(first.begin(), first.end());
    const QZRDataParser::Names second = bank().GetNewCategories(&first).value();
    both.insert(second.begin(), second.end());
    // Enough categories are open now for the second offer to avoid the first entirely, 3 + 3 = 6.
    ASSERT_EQ(both.size(), 6u);
    EXPECT_THAT(both, testing::IsSubsetOf(Open()));
  }

  const QZRDataParser::Names open = Open();
  // Three stay open, so the same three come again although they are set as omitted; with two left
  // there is no offer.
  for (size_t i = 3; i < open.size(); ++i) progress().GetSubCatProgress(open[i]).isFinished = true;
  // isFinished is set past the bank, so the flag has it renew its list before the next offer.
  bank().ForceUpdateSubCategories = true;
  const QZRDataParser::Names last = bank().GetNewCategories().value();
  progress().SetOmittedCateogries(last);
  EXPECT_THAT(bank().GetNewCategories(&last).value(), testing::UnorderedElementsAreArray(last));
  progress().GetSubCatProgress(open[0]).isFinished = true;
  bank().ForceUpdateSubCategories = true;
  EXPECT_FALSE(bank().GetNewCategories());
}

TEST_F(QuestionBankTest, ACampaignsCategoryIsOfferedOnce) {
  // Pop Music is not among the five open categories; the campaign's name, which has Music in it,
  // brings it into one offer.
  AdjustPlugin::Attribution_campaign = "Summer_Music_Campaign";
  EXPECT_THAT(bank().GetNewCategories().value(), testing::Contains("Pop Music"));
  EXPECT_THAT(bank().GetNewCategories().value(), Not(testing::Contains("Pop Music")));
}

TEST_F(QuestionBankTest, ANameFromOutsideLeadsToNoOtherFile) {
  // The constructor wrote a file for Golf under en/Sports, so it is the name, not a lack of the
  // file, that must make this fail.
  EXPECT_FALSE(bank().GetQuestionFromID("", "../Sports/Golf", "1"));
  EXPECT_FALSE(bank().LoadSubCategoryData("../Sports/Golf", "General"));
  EXPECT_TRUE(Logged("couldn't find data for"));
}

}  // namespace
