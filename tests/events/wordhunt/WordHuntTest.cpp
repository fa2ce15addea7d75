/*
 * Checks the word hunt from its settings to its prize. A hunt has a list of words: those found on
 * a board are collected, and after some levels without one the event makes a level around a word
 * itself. Some tests ask the handler for such levels and mark their words as collected without
 * playing; others start a hunt on an open board with words taken from it, play on and follow the
 * prize through restarts.
 */
#include "app/support/CompanyDevices.h"
#include "engine/data/Files.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "events/wordhunt/WordHuntEvent.h"
#include "tests/events/board/GoalTest.h"
#include "tests/events/frame/PlayedEventTest.h"
#include "words/board/Cell.h"
#include "words/levels/GameLevel.h"
#include "words/levels/LXQChapterManager.h"

using Kind = GameEventRewardType;
using testing::ElementsAre;

class WordHuntTest : public GoalTest {
 protected:
  static WordHuntEvent& hunt() { return *WordHuntEvent::Instance; }

  // Begins in mid-level, for words that stand in it.
  void Hunt(const std::vector<std::string>& words, std::string_view more = "") {
    Do(Concat(R"(event WordHunt {"economy": {"word_list": [")", Join(words, R"(", ")"), "\"]", more,
              "}}"));
  }
  void EnterPlainLevel(GameId game = GameId::Lexomire) {
    Meet("none", game);
    Play();
  }
};

TEST_F(WordHuntTest, AShortWordStillGetsAWheelWorthPlayingOnACrossword) {
  Choose(GameId::Pocketril);
  Begin(600);
  // With 0 the event makes a level at once instead of waiting five levels.
  Hunt({"RAT"}, R"(, "ml_no_col": 0)");
  Play();
  EXPECT_THAT(hunt().GetEventWordsAvailableInLevel(true), ElementsAre("RAT"));
  // RAT alone would give a wheel of three letters, so the level must be built on a longer word.
  EXPECT_GT(board().gameLevel->baseWord().size(), 3u);
}

TEST_F(WordHuntTest, ReadsItsPrizeAndTakesDefaultsForNonsense) {
  Meet("none");
  // Coins go before the wheel, and the wheel before the slots, but an amount of 0 is passed over.
  // Numbers given as text count too. Whatever cannot be read falls back to 250 coins, red and five
  // levels.
  const struct {
    const char* economy;
    Kind kind;
    int coins;
  } cases[] = {
      {R"({"reward": {"bonus_wheel": 1, "coins": "40"}})", Kind::Coins, 40},
      {R"({"reward": {"coins": 0, "bonus_spin": 1, "bonus_wheel": 2}})", Kind::BonusWheel, 250},
      {R"({"reward": {"bonus_spin": "1"}})", Kind::BonusSlots, 250},
      {R"({"reward": 7, "word_list": [], "color": "mauve", "ml_no_col": "x"})", Kind::Coins, 250},
      {"[]", Kind::Coins, 250},
  };
  for (const auto& [economy, kind, coins] : cases) {
    SCOPED_TRACE(economy);
    Do(Concat(R"(event WordHunt {"economy": )", economy, "}"));
    EXPECT_EQ(hunt().myReward, kind);
    EXPECT_EQ(hunt().rewardCoins(), coins);
    EXPECT_EQ(hunt().GetMainMenuButtonText(), "WORD HUNT 0/12");
    EXPECT_EQ(hunt().currentColor(), "RED");
    EXPECT_EQ(hunt().levelsBeforeGenerate(), 5);
    EXPECT_FALSE(hunt().IsRewardReadyToCollect());
  }
}

TEST_F(WordHuntTest, AfterFiveLevelsWithoutAWordOneIsMadeAroundTheShortest) {
  Meet(R"(WordHunt {"economy": {"word_list": ["GOAT", "lower", "PIG", "RAT"]}})");
  const GameLevel usual = *LXQChapterManager::GetGameLevel(25);
  // The hunt began at 25, so 29 is one level too early and 30 completes the five.
  App::Player()->SetLevel(29);
  EXPECT_FALSE(hunt().getGameLevel(usual));
  App::Player()->SetLevel(30);
  const auto level = hunt().getGameLevel(usual);
  ASSERT_TRUE(level);
  // PIG and RAT are equally short, and the one listed first is taken. The asterisks are removed so
  // that the answers can be compared as plain words.
  EXPECT_THAT(GameLevel::GetWords(Replace(level->answers, "*", "")), testing::Contains("PIG"));
  // Asking again at the same level must give the same level, not another one.
  EXPECT_EQ(hunt().getGameLevel(usual), level);
}

TEST_F(WordHuntTest, NoWheelComesTwice) {
  Meet(
      R"(WordHunt {"economy": {"word_list": ["SILVER", "DOG", "GOAT", "FINGER", "OCEAN"], "ml_no_col": 0}})");
  std::set<std::string> wheels;
  for (int level = 25; level < 110; ++level) {  // of which some have these wheels themselves
    App::Player()->SetLevel(level);
    const auto made =
        LXQChapterManager::Instance()->GetGameLevelForPlayerLevelFromChapter(-1, true);
    // The insertion fails for a wheel that came before, be it a made one or one of the usual
    // levels.
    EXPECT_TRUE(wheels.insert(made->baseWord()).second) << made->baseWord();
    for (const std::string& answer : GameLevel::GetWords(Replace(made->answers, "*", "")))
      if (hunt().EventWordContainedInWord(answer)) hunt().collectedWords.push_back(answer);
    hunt().OnLevelComplete(1);
  }
}

TEST_F(WordHuntTest, EveryShippedWordFindsALevelOnBothBoards) {
  const auto shipped = Json::Parse(*Files::Read("server/data/events/wordhunt/events.json"));
  const Json& hunts = (*shipped)["WordHunt"]["in_turn"];
  ASSERT_GE(hunts.size(), 12u);
  for (const GameId game : {GameId::Lexomire, GameId::Pocketril}) {
    for (const int level : {25, 400}) {
      // Only the first level of each game begins afresh, and the second just moves the same player
      // on to 400.
      if (level == 25) Meet("none", game);
      App::Player()->SetLevel(level);
      for (const Json& data : hunts) {
        Do(Concat("event WordHunt ",
                  Json().Set("economy", Json(data["economy"]).Set("ml_no_col", 0))));
        // Goes on until the list is used up. Each round has to bring at least one word still
        // wanted, and the ASSERT ends the test when no level can be made.
        while (!hunt().eventComplete()) {
          const auto made = hunt().getGameLevel(*LXQChapterManager::GetGameLevel(level));
          ASSERT_TRUE(made) << NameOf(game) << level << Join(hunt().collectedWords, " ");
          EXPECT_TRUE(made->IsPlayable());
          // Only the crossword game places its words by coordinates.
          EXPECT_EQ(made->coords.empty(), game != GameId::Pocketril);
          // A hunt word must not be the wheel's own longest word, or it would stand out at once.
          EXPECT_FALSE(hunt().EventWordContainedInWord(made->baseWord()))
              << made->baseWord() << " hides among longer words";
          for (const std::string& answer : GameLevel::GetWords(Replace(made->answers, "*", "")))
            if (hunt().EventWordContainedInWord(answer)) hunt().collectedWords.push_back(answer);
          hunt().OnLevelComplete(1);
        }
      }
    }
  }
}

TEST_F(WordHuntTest, AFoundWordIsTintedToldAndKept) {
  EnterPlainLevel();
  const LineWord& line = *board().lines[0];
  const std::string word = line.answer;
  // QUARTZ is added so that the hunt stays unfinished after the word from the board is found.
  Hunt({word, "QUARTZ"}, R"(, "color": "blue")");
  EXPECT_TRUE(hunt().IsLevelContainEventWord());
  Find(1);
  Wait(2);
  for (const Cell* const cell : line.cells) {
    // The color is given in small letters but looked up in capitals.
    EXPECT_EQ(cell->letterBackground->tint(), WordHuntEvent::tileColorLookup.at("BLUE"));
    EXPECT_LT(cell->letterText->tint().b, 0.3f);
  }
  EXPECT_EQ(Text("Message"), "You found a Word Hunt word!");
  ComeBack();
  EXPECT_THAT(hunt().collectedWords, ElementsAre(word));
  EXPECT_EQ(hunt().LastLevelCollectedWordAt(), 25);
}

TEST_F(WordHuntTest, ExtraWordsCountAndSoDoWordsThatOthersComplete) {
  EnterPlainLevel(GameId::Pocketril);
  LineWord& line = *board().lines.back();
  ASSERT_FALSE(board().validWords.empty());
  const std::string extra = board().validWords.front();
  Hunt({extra, line.answer, "QUARTZ"});
  board().CheckAnswer(extra);
  EXPECT_THAT(hunt().collectedWords, ElementsAre(extra));
  // Opens the whole last line by hints. Its word counts as collected after the next find, though
  // it was never entered.
  for (Cell* const cell : line.cells) cell->ShowHint();
  Find(1);
  EXPECT_THAT(hunt().collectedWords, ElementsAre(extra, line.answer));
}

TEST_F(WordHuntTest, ThePrizeWaitsThroughAKillAndIsPaidOnce) {
  EnterPlainLevel();
  // A single word, so finding it finishes the hunt and makes the prize ready.
  Hunt({board().lines[0]->answer}, R"(, "reward": {"coins": 70})");
  Find(1);
  Wait(1);
  EXPECT_TRUE(Shows("WordHuntPopup"));
  // With a prize waiting, the window offers no way to close it.
  EXPECT_FALSE(Sees("WordHuntPopup/Close"));
  ComeBack();
  const Decimal before = Coins();
  Tap("Events/Event");
  Tap("Collect");
  // Collecting again at once, and once more after coming back, must leave the sum at 70.
  hunt().CollectReward();
  Frame();
  ComeBack();
  hunt().CollectReward();
  EXPECT_EQ(Coins(), before + 70);
  EXPECT_TRUE(hunt().EventCompleted());
}

TEST_F(WordHuntTest, ABonusGameCountsAsTakenWhenItHasPaid) {
  WithBonusGames();
  Meet(R"(WordHunt {"economy": {"word_list": ["GOAT", "PIG"], "reward": {"bonus_wheel": 1}}})");
  CompanyDevices::MakeTestDevice();
  // Collects the shorter PIG first. The second call takes GOAT and completes the list.
  hunt().HackCollectSmallestWord();
  EXPECT_THAT(hunt().collectedWords, ElementsAre("PIG"));
  hunt().HackCollectSmallestWord();
  Tap("Collect");
  EXPECT_EQ(bonusGame.source, "WordHunt");
  // Tapping Collect only starts the bonus game. The prize stays due until the game reports that it
  // has paid, so leaving in between loses nothing.
  EXPECT_TRUE(hunt().IsRewardReadyToCollect());
  bonusGame.onRewarded();
  EXPECT_TRUE(hunt().EventCompleted());
}

using WordHuntPlayedTest = PlayedEventTest;

TEST_F(WordHuntPlayedTest, FromTheFirstWordToThePrize) {
  Meet(R"(WordHunt {"economy": {"word_list": ["DOG", "TIGER"], "ml_no_col": 0}})", 25);
  PlayUntil("WordHuntPopup/Card/Body/Collect");
  // Leaves with the prize still uncollected, so the next start has to offer it again.
  Do({"leave"});
  Start();
  const int before = game->Number("Coins");
  Run({"tap Events/Event", "until Collect", "wait 1", "tap Collect", "leave"});
  Start();
  // No reward was set, so the default of 250 coins is paid, and it must outlast the second
  // restart.
  EXPECT_EQ(game->Number("Coins"), before + 250);
}
