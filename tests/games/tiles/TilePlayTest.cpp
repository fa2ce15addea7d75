/*
 * Plays the game in its scene with drags, taps and traced words, and reads what the player would
 * see: the preview of the word, the lines of the answers and the tiles. OwnLevelTest starts on a
 * small board whose ways are known, while a plain TilePlayTest chooses its own level, files and
 * lessons. Files and prefs have to be written before Open, because the scene takes them in as it
 * loads. Restart followed by Reopen stands for a kill, after which the board must come from what
 * was saved.
 */
#include "app/player/Player.h"
#include "app/player/Prefs.h"
#include "engine/scene/Resources.h"
#include "engine/ui/FadeGroup.h"
#include "engine/ui/graphics/Line.h"
#include "engine/ui/graphics/Trail.h"
#include "games/tiles/ZVTGameEcon.h"
#include "games/tiles/answers/WordRegionPage.h"
#include "games/tiles/answers/ZVTWordRegion.h"
#include "games/tiles/grid/ZVTLetterTile.h"
#include "games/tiles/grid/ZVTLineDrawer.h"
#include "games/tiles/grid/ZVTTextPreview.h"
#include "games/tiles/grid/ZVTUIGrid.h"
#include "games/tiles/level/ZVTContent.h"
#include "games/tiles/level/ZVTLevelProgress.h"
#include "games/tiles/level/ZVTSolver.h"
#include "games/tiles/play/ZVTMainController.h"
#include "games/tiles/tutorials/ZVTFtuxController.h"
#include "tests/events/frame/KeptRecord.h"
#include "tests/support/GameTest.h"
#include "words/board/LineWord.h"

using namespace KVQ::Tilewhirl;

class TilePlayTest : public GameTest {
 protected:
  TilePlayTest() : GameTest(GameId::Tilewhirl) {}

  void Open(int level) {
    App::Player()->SetLevel(level);
    App::Player()->SaveState();
    Reopen();
  }
  void Reopen() {
    Enter(SceneType::Game);
    ASSERT_TRUE(Until([] { return ZVTUIGrid::Instance()->levelLoaded; }));
    Wait(1);
  }
  static void SkipLessons() {
    Prefs::SetString("zvt_ftxu_finished",
                     R"({"basic_ftux_finished":true,"extra_word_ftux_finished":true})");
  }
  // Level 3 becomes   S T A R   with RATS, STAR and TRAIN;
  //                   . R I N   ART, TAR and others are extra words.
  void WithOwnLevel() const {
    ZVTLevel level(Rows<char>{{'S', 'T', 'A', 'R'}, {'_', 'R', 'I', 'N'}});
    for (const std::string word : {"RATS", "STAR", "TRAIN"}) {
      // The ways are sought on a copy whose tiles all have a word count of 1, so that the words
      // added so far play no part.
      ZVTLevel blank(level.Serialize());
      for (Tile& tile : blank.grid) tile.fwords = 1;
      for (TilePath way : WaysToSpell(blank, word)) {
        // The ways point to tiles of the copy, which ends with this turn, so each is exchanged for
        // the tile of level at the same place.
        for (Tile*& tile : way) tile = level.GetTile(tile->x, tile->y);
        level.AddWord(word, way);
      }
    }
    WithLevel(level.Serialize());
  }
  void WithLevel(const Json& record) const {
    WriteResource("game/Tilewhirl/Levels/Levels_001.json", Format("[{0},{0},{0},{0}]", record));
  }

  static ZVTMainController& Game() { return *ZVTMainController::Instance(); }
  static Vec2 At(int x, int y) {
    return ZVTUIGrid::Instance()->TileAt(x, y)->object()->worldPosition();
  }
  static std::string Word() { return ZVTTextPreview::Instance()->GetText(); }
  // One character for each letter of the answer, 1 where it is shown and 0 where it is not: 1100
  // is RATS with R and A open.
  static std::string LineOf(std::string_view answer) {
    return ZVTWordRegion::Instance()->GetLineWord(answer)->GetProgress();
  }
  static int LettersShown() {
    int shown = 0;
    for (const auto& [answer, paths] : Game().CurrentLevel()->words)
      shown += static_cast<int>(std::ranges::count(LineOf(answer), '1'));
    return shown;
  }
  // All that is seen of the level.
  static std::string Board() {
    std::string board = Join(Game().availableWords, ",");
    for (const auto& [answer, paths] : Game().CurrentLevel()->words) board += " " + LineOf(answer);
    for (const ZVTLetterTile* const tile : ZVTUIGrid::Instance()->tiles) board += tile->Serialize();
    return board;
  }
};

struct OwnLevelTest : TilePlayTest {
  OwnLevelTest() {
    WithOwnLevel();
    SkipLessons();
    Open(3);
  }
};

// ---- the path ----

TEST_F(OwnLevelTest, ADragTakesNeighboursAndGoesBackOneTileAtATime) {
  Press(At(0, 0));
  // From S a move to A at 2,0 takes nothing, as the two do not touch. At SRAT the S is already in
  // the path and changes nothing, but A, the tile before the last, takes back T.
  const std::pair<Vec2, std::string> moves[] = {
      {At(2, 0), "S"},    {At(1, 1), "SR"},  {At(2, 0), "SRA"}, {At(1, 0), "SRAT"},
      {At(0, 0), "SRAT"}, {At(2, 0), "SRA"}, {At(1, 1), "SR"},
  };
  for (const auto& [place, word] : moves) {
    MoveTo(place);
    EXPECT_EQ(Word(), word);
  }
  const Line& line = *ZVTLineDrawer::Instance()->Get<Line>();
  EXPECT_EQ(line.points().size(), 32u);
  Lift(At(1, 1));
  Wait(1);
  EXPECT_TRUE(line.points().empty());
  EXPECT_EQ(LettersShown(), 0);
}

TEST_F(OwnLevelTest, TapsSpellTakeBackCutAndWaitForAButton) {
  Swipe(At(0, 0) - Vec2{0, 200}, At(0, 0) - Vec2{0, 260});  // touches no tile
  // A second tap on the last tile takes it back, STA to ST. A tap on an earlier tile cuts off what
  // follows it, STI to S, and one on R at 3,0, too far from S, changes nothing.
  const std::pair<Vec2, std::string> taps[] = {
      {At(0, 0), "S"}, {At(1, 0), "ST"}, {At(2, 0), "STA"}, {At(2, 0), "ST"},  {At(2, 1), "STI"},
      {At(0, 0), "S"}, {At(3, 0), "S"},  {At(1, 0), "ST"},  {At(2, 0), "STA"}, {At(3, 0), "STAR"},
  };
  for (const auto& [place, word] : taps) {
    Tap(place);
    EXPECT_EQ(Word(), word);
  }
  Tap("Deny");
  EXPECT_EQ(LineOf("STAR"), "0000");
  Do("trace STAR taps");  // at once, while the word before still fades
  EXPECT_EQ(LineOf("STAR"), "1111");
}

TEST_F(OwnLevelTest, ACornerTakesATapButNoDrag) {
  // At 0.39 of the way to the diagonal neighbour the finger is close to the corner, as the border
  // lies at half the way. A drag between diagonal neighbours passes such corners of the tiles
  // beside it.
  const Vec2 toCorner = (At(1, 1) - At(0, 0)) * 0.39f;
  Tap(At(0, 0) + toCorner);
  Tap(At(1, 0) + toCorner);
  EXPECT_EQ(Word(), "ST");
  Press(At(1, 0));
  MoveTo(At(2, 0) - toCorner);
  EXPECT_EQ(Word(), "ST");
}

TEST_F(OwnLevelTest, ATileThatHasLeftCannotBeChosen) {
  Do("trace TRAIN");
  EXPECT_EQ(ZVTUIGrid::Instance()->TileAt(3, 1)->status, ZVTLetterTile::Status::REMOVED);
  EXPECT_TRUE(Logged("Remove Tile: x:1 y:1"));  // the other R serves both words that are left
  Tap(At(3, 1));
  Tap(At(1, 1));
  EXPECT_TRUE(ZVTLineDrawer::Instance()->currentIndexes.empty());
}

// ---- letters and hints ----

TEST_F(OwnLevelTest, EachRealWordEarnsItsLettersOnce) {
  // The numbers are totals after each word. The second TAR, SRI and AT add nothing; STRAIN with
  // its six letters adds two.
  const std::pair<std::string, int> words[] = {
      {"TAR", 1}, {"TAR", 1}, {"SRI", 1}, {"AT", 1}, {"STRAIN", 3}};
  for (const auto& [word, letters] : words) {
    Do("trace " + word);
    Wait(2);
    EXPECT_EQ(LettersShown(), letters) << word;
  }
}

TEST_F(OwnLevelTest, AWordThatIsNotTakenSaysWhy) {
  Do("trace STAR");
  Wait(1);
  // STAR was found just above, AT can be traced but has two letters, and TRS can be traced and is
  // long enough but is no word.
  for (const auto& [word, reason] : {std::pair{"STAR", "Already found"},
                                     {"AT", "Words have 3 letters or more"},
                                     {"TRS", "Not in the word list"}}) {
    Do(Concat("trace ", word));
    Wait(1);
    EXPECT_EQ(Text("Reason"), reason);
  }
  Do("trace TRAIN");
  EXPECT_FALSE(Sees("Reason")) << "gone with the next word";
}

TEST_F(OwnLevelTest, LettersOnTheirWayComeOnceAfterAKill) {
  Do("trace STRAIN");
  ASSERT_EQ(LettersShown(), 0);
  // The two letters of STRAIN have not landed at the first kill, so they have to come from the
  // save; the second round shows that they are not given again.
  for (int kills = 0; kills < 2; ++kills) {
    Restart();
    Reopen();
    Do("trace STRAIN");  // earns nothing more
    Wait(2);
    EXPECT_EQ(LettersShown(), 2);
  }
}

TEST_F(OwnLevelTest, HintsFillTheShortestAnswerUntilTheCoinsAreGone) {
  for (const std::string line : {"1000", "1100", "1110", "1111"}) {
    Tap("Hint");
    // The second tap comes at once and must buy nothing: four rounds open four letters, not eight.
    Does("tap Hint");  // a double tap
    EXPECT_EQ(LineOf("RATS"), line);
    Wait(0.6);
  }
  EXPECT_THAT(Game().availableWords, testing::ElementsAre("STAR", "TRAIN"));
  Wait(2);
  // 20 coins are too few for a fifth hint, so this tap brings up the store over the grid and opens
  // no letter.
  Tap("Hint");
  Wait(2);
  EXPECT_EQ(App::Player()->credits(), 20);
  EXPECT_EQ(LettersShown(), 5);                      // with the free letter for RATS
  EXPECT_FALSE(ZVTUIGrid::Instance()->IsInReach());  // the store
}

TEST_F(TilePlayTest, PagesTurnBySwipeAndToWhatIsFound) {
  SkipLessons();
  const std::string levels = Resources::Text("game/Tilewhirl/Levels/Levels_001.json").value();
  WithLevel(JsonOf(levels)[299]);  // early, before any offer comes
  Open(3);
  const auto& pages = ZVTWordRegion::Instance()->pages;
  ASSERT_EQ(pages.size(), 2u);
  const Vec2 middle = ZVTWordRegion::Instance()->object()->worldRect().centre();
  // There are two pages, so the second swipe to the left finds none behind the last. The way
  // 100,150 goes further up or down than across and turns nothing either.
  for (const auto& [way, page] :
       {std::pair(Vec2{-200, 0}, 1), {{-200, 0}, 1}, {{100, 150}, 1}, {{200, 0}, 0}}) {
    Swipe(middle, middle + way);
    EXPECT_TRUE(pages[page]->object()->active());
    EXPECT_FALSE(pages[1 - page]->object()->active());
  }
  Do("trace " + Game().availableWords.back());
  EXPECT_TRUE(pages[1]->object()->active());
  Wait(4);
  EXPECT_TRUE(pages[0]->object()->active()) << "where he was, also after the free letters";
}

TEST_F(TilePlayTest, NoWordIsTooLong) {
  Open(3);
  // The three lists are joined, so a word may stand in whichever of them; PROTECTEDLY shows that
  // length alone does not get a word in.
  WordSet words{Game().commonWordsSources};
  for (const auto& more : {Game().uncommonWordsSources, Game().rareWordsSources})
    words.sources.insert(words.sources.end(), more.begin(), more.end());
  for (const std::string_view word :
       {"TRENCHES", "PROTECTED", "STRAWBERRY", "INFORMATION", "CONVERSATION", "CHARACTERISTICALLY"})
    EXPECT_TRUE(words.Contains(word)) << word;
  EXPECT_FALSE(words.Contains("PROTECTEDLY"));
}

// ---- saving and ending ----

// Sorted, the answers of some levels would read as something ugly downwards.
TEST_F(TilePlayTest, AnswersThatHaveChangedPlacesKeepTheirLetters) {
  SkipLessons();
  const auto shown = [] {
    std::vector<std::string> answers;
    for (const LineWord* const line : ZVTWordRegion::Instance()->pages[0]->lines)
      answers.push_back(line->answer);
    return answers;
  };
  const auto haveChangedPlaces = [&] {
    const std::vector<std::string> sorted = Game().CurrentLevel()->SortedWords();
    // The answers must all be on the first page, otherwise shown() would differ from the sorted
    // list merely by its length.
    return shown().size() == sorted.size() && shown() != sorted;
  };
  int level = 40;
  do Open(++level);
  while (!haveChangedPlaces() && level < 200);
  ASSERT_TRUE(haveChangedPlaces());
  const auto lines = [] {
    std::vector<std::string> all;
    for (const std::string& answer : Game().CurrentLevel()->SortedWords())
      all.push_back(Concat(answer, " ", LineOf(answer)));
    return Join(all, ", ");
  };
  ASSERT_TRUE(GetTo("solve 2"));
  Wait(2);
  const std::string before = lines();
  Restart();
  Reopen();
  EXPECT_EQ(lines(), before);
}

TEST_F(OwnLevelTest, ADamagedSaveCostsOnlyThisLevelsProgress) {
  const std::string fresh = Board();
  Do("trace TRAIN");
  Wait(2);
  const std::string played = Board(), saved = Prefs::GetString("zvt_level_status");
  Restart();
  Reopen();
  EXPECT_EQ(Board(), played);

  // In turn: a save cut short, three letters for the five of TRAIN, TRAIN found but without a
  // letter, a tile outside the four columns, another level, and a code with other letters than the
  // grid.
  for (const std::string& damaged :
       {saved.substr(0, 90), Replace(saved, "\"11111\"", "\"111\""),
        Replace(saved, "\"11111\"", "\"00000\""), Replace(saved, "\\\"x\\\":2", "\\\"x\\\":9"),
        Replace(saved, "\"player_level\":3", "\"player_level\":2"), Replace(saved, "[A,", "[B,")}) {
    // A Replace that finds nothing would leave the save whole, and the test would prove nothing.
    ASSERT_NE(damaged, saved);
    Prefs::SetString("zvt_level_status", damaged);
    Reopen();
    EXPECT_EQ(Board(), fresh) << damaged;
  }
}

// As after an update: nearly every change of the word lists makes other levels.
TEST_F(OwnLevelTest, ALevelIsPlayedToItsEndThoughTheFilesHaveAnotherByNow) {
  App::Player()->SetCredits(1000);
  Do("trace TRAIN");
  Wait(2);
  Tap("Hint");
  Wait(1);
  const std::string played = Board();
  ZVTLevel other(Rows<char>{{'C', 'A', 'T', 'S'}});
  other.AddWord("CATS", other.ValidTiles());
  // From here the files have CATS for levels 1 to 4, so the old board can come from the save
  // alone.
  WithLevel(other.Serialize());
  Restart();
  Reopen();
  EXPECT_EQ(Board(), played);
  Do("solve");
  ASSERT_TRUE(Until([] { return Game().isLevelCompleted; }));
  App::Player()->SetLevel(4);
  Reopen();
  EXPECT_EQ(Game().availableWords, std::vector<std::string>{"CATS"});
}

TEST_F(TilePlayTest, TheSaveTellsTheWholeLevel) {
  const std::vector<Json> records = LevelRecords();
  for (size_t number = 1; number < records.size(); number += 37) {
    // The player is at level number, for which the files give other, while the save is of begun,
    // one level further: with 38 these are the records at index 37 and 38. Loading must turn other
    // into begun completely.
    ZVTLevel begun(records[number]), other(records[number - 1]);
    App::Player()->SetLevel(static_cast<int>(number));
    begun.progress().levelCode = begun.GetUniqueId();
    for (const Tile* const tile : begun.ValidTiles())
      begun.progress().SaveGridTile(Json().Set("tile", tile->Serialize()).Write());
    for (const std::string& answer : begun.SortedWords())
      begun.progress().wordRegionLetters.emplace_back(answer.size(), '0');
    begun.progress().SaveToJSON();
    other.LoadProgress();
    EXPECT_EQ(other.GetUniqueId(), begun.GetUniqueId()) << number;
    EXPECT_EQ(other.progress().gridTiles, begun.progress().gridTiles) << number;
  }
}

TEST_F(OwnLevelTest, ALevelEndsOnceWheneverTheGameIsKilled) {
  Do("solve");
  EXPECT_FALSE(Does("tap Menu"));
  // Completes the level a second time; a player at level 5 afterwards would mean that it was
  // counted twice.
  Game().Hack_CompleteLevel();
  Restart();
  EXPECT_EQ(App::Player()->level(), 4);
  EXPECT_FALSE(Prefs::HasKey("zvt_level_status"));
}

TEST_F(TilePlayTest, PastTheLastLevelBoardsGoOn) {
  SkipLessons();
  // Level 1801 is the first past the files; solving it leads to 1802, the size plus 2.
  Open(static_cast<int>(LevelRecords().size()) + 1);
  const std::string board = Board();
  ASSERT_TRUE(GetTo("solve"));
  Do("until ZVTLevelClearPopup");
  Reopen();
  EXPECT_EQ(App::Player()->level(), std::ssize(LevelRecords()) + 2);
  EXPECT_NE(Board(), board);
}

TEST_F(TilePlayTest, WithoutLevelsTheWayLeadsToTheLobby) {
  for (int file = 1; file <= 6; ++file)
    WriteResource(Concat("game/Tilewhirl/Levels/Levels_00", file, ".json"), "[]");
  Enter(SceneType::Game);
  Do("until \"COMING SOON!!\"");
  Tap("\"OK\"");
  Do("until Play");
  EXPECT_TRUE(Logged("No more pregenerated levels available"));
}

TEST_F(OwnLevelTest, TheMenuOffersNoDifficultyWhichTheLevelsWouldIgnore) {
  ZVTGameEcon::Instance()->difficultySettingPromptLevel = 1;
  Tap("Menu");
  Wait(1);
  EXPECT_TRUE(Sees("Home"));
  EXPECT_FALSE(Sees("Difficulty"));
}

// ---- lessons ----

TEST_F(TilePlayTest, TheSwipeLessonGivesWayToTheMenu) {
  Open(1);
  ASSERT_TRUE(Sees("Note/Text"));
  Tap("Menu");
  Wait(1);
  EXPECT_TRUE(Sees("Home"));
}

TEST_F(TilePlayTest, TheSwipeLessonFollowsANewSizeOfTheScreen) {
  Open(1);
  ASSERT_TRUE(Sees("Note/Text"));
  Do("size 720 1600");
  Wait(1);
  EXPECT_TRUE(Sees("Note/Text"));
  const Rect room = ZVTUIGrid::Instance()->object()->worldRect();
  for (const ZVTLetterTile* const tile : ZVTUIGrid::Instance()->tiles)
    EXPECT_TRUE(room.Contains(tile->object()->worldPosition())) << tile->letter();
}

TEST_F(TilePlayTest, TheSwipeLessonDrawsItsWayEachTime) {
  Open(1);
  Trail* const way = Scenes::FindFirst<Trail>();
  ASSERT_TRUE(way);
  Wait(5.5);
  // The product is above 0 when neither the trail nor its fade group is transparent; a look at one
  // alone would miss the other.
  EXPECT_GT(way->alpha() * way->Get<FadeGroup>()->alpha(), 0);
}

TEST_F(TilePlayTest, TheFirstExtraWordKeepsItsLetterUntilItFlies) {
  WithOwnLevel();
  Open(3);
  Do("trace TAR");
  Wait(3);
  EXPECT_EQ(Word(), "TAR");
  EXPECT_EQ(LettersShown(), 0);
  Tap("Continue");
  Do("until Outro");
  Wait(1);
  EXPECT_EQ(LettersShown(), 1);
  EXPECT_EQ(Word(), "");
  Tap("Continue");
  Wait(1);

  Restart();
  Reopen();
  // The lesson is over and stored as such, so this extra word pays without one: a letter for TAR
  // and a letter for ART make 2.
  Do("trace ART");
  Wait(2);
  EXPECT_EQ(LettersShown(), 2);
}

TEST_F(TilePlayTest, ANewcomerHasEachLessonOnceInTenLevels) {
  StartServer();
  Start();
  Tap("Play");
  std::vector<std::string> lessons;
  const auto read = [&] {
    Wait(0.5);
    if (Sees("Note/Text")) lessons.push_back(Text("Note/Text"));
    if (Sees("UseHint")) Tap("UseHint");
    Wait(0.5);
  };
  for (int level = 1; level <= 10; ++level) {
    ASSERT_TRUE(
        Until([&] { return Sees("Level") && Text("TopBar/Level") == Concat("LEVEL ", level); }));
    // Reads before the first word and after each one, since a lesson may come up at either time,
    // and one with UseHint is answered before the solving goes on.
    for (read(); !Game().isLevelCompleted; read()) ASSERT_TRUE(GetTo("solve 1"));
    Wait(4);
    Tap("LevelClear/Continue");
  }
  using testing::HasSubstr;
  // Exactly five, in whatever order: a lesson shown twice would make a sixth entry and fail.
  EXPECT_THAT(lessons, testing::UnorderedElementsAre(
                           HasSubstr("Swipe"), HasSubstr("Each word"), HasSubstr("Tiles go away"),
                           HasSubstr("Free until Level 10"), HasSubstr("6-7 letter")));
  EXPECT_EQ(App::Player()->credits(), 500);
}

TEST(TileRecords, KeepTheirForm) {
  // Tiles and tracking counts are JSON kept as strings within the JSON, hence the escaped quotes,
  // which one of the damaged saves above has to match too.
  ExpectKept<ZVTLevelProgress>(
      R"({"grid_tiles":["{\"status\":\"DEFAULT\"}"],"word_region_letters":["101"],"player_level":3,)"
      R"("level_code":"x","tracking_level_complete":"{\"hints_used\":1,\"extra_words_found\":2,)"
      R"(\"trial_hints_used\":3}","letters_owed":1,"extra_words":["TAR"]})");
  ExpectOwnKept<ZVTFtuxController>(
      R"({"basic_ftux_finished":true,"tile_removed_ftux_finished":true,)"
      R"("random_letters_reward_ftux_finished":true,"extra_word_ftux_finished":true})");
}
