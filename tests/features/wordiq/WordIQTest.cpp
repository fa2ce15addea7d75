/*
 * Checks the word score from its sums to its screens. The manager keeps the score and the words
 * found by language and length, the gameplay part counts inputs and streaks of the current level,
 * and the UI part holds the last level's gains for the panel. Tests set the player's level and
 * score before the game starts, play or report levels, and restart to see what was stored.
 */
#include "app/behavior/BehaviorHooks.h"
#include "app/econ/GameEcon.h"
#include "app/player/JoinedSetting.h"
#include "app/player/Player.h"
#include "app/player/Prefs.h"
#include "app/support/KnobsModel.h"
#include "common/Localization.h"
#include "economy/golden/VazezeZudozaZuvivir.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Image.h"
#include "features/wordiq/WordIQEcon.h"
#include "features/wordiq/WordIQManager.h"
#include "features/wordiq/WordIQManagerGameplay.h"
#include "features/wordiq/WordIQManagerUI.h"
#include "features/wordiq/WordLists.h"
#include "features/wordiq/screens/WordIQLevelCompleteDisplayAnim.h"
#include "features/wordiq/screens/WordIQMilestoneDisplay.h"
#include "platform/Device.h"
#include "tests/support/GameTest.h"
#include "ui/themes/UITheme.h"
#include "ui/windows/WGWindowManager.h"
#include "words/board/WordRegion.h"
#include "words/flow/MainController.h"
#include "words/levels/GameLevel.h"
#include "words/levels/LXQChapterManager.h"

using testing::ElementsAre;
using testing::HasSubstr;
using testing::StartsWith;

class WordIQTest : public GameTest {
 protected:
  // The hooks are shared by the whole program, so an answer left by a test that ended early would
  // make later tests play a daily challenge or a pack.
  ~WordIQTest() override {
    PlayerHooks::Get().playingDailyChallenge.answer = nullptr;
    BehaviorHooks::Get().playingCategoryPack.answer = nullptr;
  }

  // With a score above the base one nothing is made up for: the history starts empty.
  void Begin(int level = 1, float score = 0) {
    // Level and score are saved before Start because making up for earlier levels happens at
    // launch.
    App::Player()->SetLevel(level);
    App::Player()->properties->PlayerIQ = score;
    App::Player()->SaveState();
    Start();
    VazezeZudozaZuvivir::Instance()->SetGoldenAppleFtuxShown();
    CloseWindows();
  }
  void Play() {
    Enter(SceneType::Game);
    CloseWindows();
  }
  static void CloseWindows() {
    // Waits before each look, since a window may be queued shortly after the last one closed.
    for (Wait(0.6); WGWindowManager::Instance()->HasQueuedWindows(); Wait(0.6))
      WGWindowManager::Instance()->CloseCurrentWindow();
  }
  static void Find() { board().CheckAnswer(board().GetFirstIncompleteWord()); }
  // Find must be accepted by the board for each word, or the same word stays first and the loop
  // does not end.
  void Finish() {
    while (!board().GetFirstIncompleteWord().empty()) Find();
    ASSERT_TRUE(Until([] { return MainController::instance()->IsLevelComplete(); }));
  }

  static WordIQManager& iq() { return *WordIQManager::Instance(); }
  static WordRegion& board() { return *WordRegion::instance(); }
  static std::string Counts() { return WordIQManagerGameplay::Instance()->DebugGameplayLogic(); }
};

// ---- the score ----

TEST_F(WordIQTest, APlayerWithProgressIsMadeUpForOnceAndKeepsItThroughAKill) {
  // Level 50 with no score of its own gets 102.26682 and the answers of the levels behind it. A
  // later jump to level 100 and a restart add nothing more.
  Begin(50);
  EXPECT_FLOAT_EQ(iq().PlayerIQ(), 102.26682f);
  for (const std::string& word : WordLists::Answers(*LXQChapterManager::GetGameLevel(49)))
    EXPECT_FALSE(iq().IsNewWord(ToLower(word))) << word;
  const int words = iq().GetTotalFoundWordsCount();

  App::Player()->SetLevel(100);
  Restart();
  EXPECT_FLOAT_EQ(iq().PlayerIQ(), 102.26682f);
  EXPECT_EQ(iq().GetTotalFoundWordsCount(), words);
}

TEST_F(WordIQTest, TheWordsMadeUpForAreInThePlayersLanguage) {
  // The language is set before the launch that fills the history, so the answers come from the
  // German lists and the English "the" stays new.
  Device::facts().language = "de";
  Begin(50);
  for (const std::string& word : WordLists::Answers(*LXQChapterManager::GetGameLevel(49)))
    EXPECT_FALSE(iq().IsNewWord(ToLower(word))) << word;
  EXPECT_TRUE(iq().IsNewWord("the"));
}

TEST_F(WordIQTest, ANewcomerHasTheBaseScoreAndWhoHasMoreKeepsIt) {
  // At level 1 a stored 140 gives way to the base score of 100. At level 40 a score above 100 is
  // kept, and the broken history is read as empty.
  Begin(1, 140);
  EXPECT_EQ(iq().PlayerIQ(), 100);
  StartOver();
  Prefs::SetString("wiq_hist", "[broken");
  Begin(40, 100.5f);
  EXPECT_EQ(iq().PlayerIQ(), 100.5f);
  EXPECT_EQ(iq().GetTotalFoundWordsCount(), 0);
}

TEST_F(WordIQTest, CompensationRisesWithEveryLevelAndGoesOnByFormula) {
  Begin();
  EXPECT_FLOAT_EQ(iq().CalculateCompensatedIQ(2), 100.041435f);
  // Walks the table level by level: a single step outside the bounds would be a jump or a fall in
  // score.
  for (int level = 3; level <= std::min(LXQChapterManager::MaxPredefinedLevels(), 2501); ++level) {
    const float step = iq().CalculateCompensatedIQ(level) - iq().CalculateCompensatedIQ(level - 1);
    ASSERT_TRUE(step > 0.0303f && step < 0.1079f) << level;
  }
  // From 2502 to 3000 the score rises by 16.932 over 498 levels, about 0.034 a level, so the
  // formula goes on at a pace within the table's bounds.
  EXPECT_NEAR(iq().CalculateCompensatedIQ(2502), 216.784, 1e-3);
  EXPECT_NEAR(iq().CalculateCompensatedIQ(3000), 233.716, 1e-3);
}

TEST_F(WordIQTest, RanksFollowTheKnobs) {
  const auto ranks = [](std::string_view list) {
    KnobsModel::Set("word_gameplay", JsonOf(Concat(R"({"eul": 6, "wiq": {"m_t": )", list, "}}")));
    App::getGameEcon()->ReadFromKnobs();
    return WordIQEcon::Get().WIQ_Milestones;
  };
  // Negative ranks are dropped. When none is left the ten ranks of the game stay, so a bad knob
  // cannot leave the score without ranks.
  EXPECT_EQ(ranks("[-1, -2]").size(), 10u);
  EXPECT_EQ(ranks("[0, -1, 5]"), (std::vector<float>{0, 5}));
}

TEST_F(WordIQTest, ALevelPaysForNewWordsAndForAccuracy) {
  Begin();
  WordIQEcon::Get().WIQ_BaseClearPoints_max = 0.02f;
  const WordIQManager::Words old = {"TEA", "SEAT", "EAST", "TEAS", "STARED"};
  // The first five words are made known beforehand, so of the eight passed below just RÄTE, TREAD
  // and TRADES pay as new.
  iq().HandleLevelCompleted(old);
  WordIQManager::Words all = old;
  all.insert(all.end(), {"RÄTE", "TREAD", "TRADES"});

  const IQGains gains = iq().CalculateCompletedLevelPoints(all, all, 6, 10, 6);
  EXPECT_NEAR(gains.newWordsFoundPoints, 0.01875, 1e-6);
  EXPECT_NEAR(gains.levelClearPoints, 0.0254539, 1e-6);
  const WordIQManager::Words hardest(18, "STRANGE");
  EXPECT_NEAR(iq().CalculateCompletedLevelPoints(hardest, hardest, 7, 18, 18).levelClearPoints,
              0.045, 1e-6);
  // No words and no inputs still give the base 0.02, so the zero counts must not spoil the sum.
  EXPECT_FLOAT_EQ(iq().CalculateCompletedLevelPoints({}, {}, 0, 0, 0).Total(), 0.02f);

  // A word repeated in one level is stored once, and "tea" is the known TEA. RÄTE is filed under
  // 4, by its letters and not by its five bytes.
  iq().HandleLevelCompleted({"RÄTE", "RÄTE", "tea"});
  EXPECT_EQ(Prefs::GetString("wiq_hist"),
            R"({"3":["TEA"],"4":["SEAT","EAST","TEAS","RÄTE"],"6":["STARED"]})");
}

TEST_F(WordIQTest, EachLanguageHasItsOwnWords) {
  Begin();
  for (const char* word : {"TEA", "TEE", "SEA"}) {
    // The words go in turn to the English, German and English lists. They must stay apart in
    // memory as well as after the restart.
    Localization::instance()->SetCurrentLanguage(word == std::string("TEE") ? "de" : "en");
    iq().HandleLevelCompleted({word});
  }
  Restart();
  EXPECT_THAT(iq().GetFoundWords(3), ElementsAre("TEA", "SEA"));
  Localization::instance()->SetCurrentLanguage("de");
  EXPECT_THAT(iq().GetFoundWords(3), ElementsAre("TEE"));
}

TEST_F(WordIQTest, AFewNewWordsDontWriteTheWholeHistoryAndAreKeptAllTheSame) {
  Begin();
  WordIQManager::Words known;
  // Makes 26 times 26, or 676, known words of two letters, a history large enough to be costly to
  // write for one more word.
  for (char a = 'A'; a <= 'Z'; ++a)
    for (char b = 'A'; b <= 'Z'; ++b) known.push_back({a, b});
  iq().HandleLevelCompleted(known);
  const std::string history = Prefs::GetString("wiq_hist");
  for (const char* const word : {"RÄTE", "TEA"}) iq().HandleLevelCompleted({word});
  // The big text is unchanged after the two new words, yet they are known after the restart, so
  // they must be kept beside it until it is written again.
  EXPECT_EQ(Prefs::GetString("wiq_hist"), history);
  Restart();
  EXPECT_FALSE(iq().IsNewWord("RÄTE") || iq().IsNewWord("TEA"));
}

TEST_F(WordIQTest, ScoresAreRankedAndWrittenWithoutRoundingUp) {
  Begin();
  // Figures are cut downward: 101.999 reads 101.99, so a rank at 102 would not seem reached, and
  // -0.001 reads -0.01. Ranks count from 0, with -1 below the first.
  const std::tuple<float, int, std::string> cases[] = {
      {-0.001f, -1, "-0.01"},  {0.5f, 0, "0.50"},  {101, 1, "101.00"},
      {101.999f, 1, "101.99"}, {105, 2, "105.00"}, {123.456f, 3, "123.45"},
      {10'000, 9, "10000.00"}};
  for (const auto& [score, rank, text] : cases) {
    EXPECT_EQ(iq().GetMilestone(score), rank) << score;
    EXPECT_EQ(WordIQManagerUI::FormatPoints(score), text);
  }
}

TEST_F(WordIQTest, WordsWaitUntilTheServerConfirmsThemAndComeBackFromIt) {
  StartServer();
  Begin();
  iq().HandleLevelCompleted({"CAT"});
  Do("idle");
  // The confirmation is laid ready before the words are sent, as the answer comes during the idle
  // time after it.
  server().Next(R"({"body": "{\"success\": \"true\"}"})");
  iq().SendWordHistoryToServer();
  Do("idle");
  iq().SendWordHistoryToServer();
  Do("idle");

  // The stored history is replaced by one that lacks CAT, so CAT can come back from the server
  // alone. DOG was never confirmed and is what gets sent.
  Prefs::SetString("wiq_hist", R"({"3": ["DOG"]})");
  Restart();
  iq().SyncWordHistoryWithServer();
  Do("idle");
  EXPECT_THAT(iq().GetFoundWords(3), ElementsAre("DOG", "CAT"));
  EXPECT_EQ(server().LastBody("/api/word/word_iq/")["words"], JsonOf(R"(["DOG"])"));
}

TEST_F(WordIQTest, WordsFoundOnTwoDevicesAreInOneCollection) {
  const auto join = JoinedSetting::All().at("wiq_hist");
  // The player's own words come first and the other's new ones follow, without doubles. Joining
  // the same words again must change nothing, since saves may meet repeatedly.
  const Json own = JsonOf(R"({"3": ["CAT", "DOG"], "5": ["HORSE"]})"),
             other = JsonOf(R"({"3": ["EWE", "CAT"], "4": ["GOAT"]})"),
             both = JsonOf(R"({"3": ["CAT", "DOG", "EWE"], "5": ["HORSE"], "4": ["GOAT"]})");
  EXPECT_EQ(join(own, other), both);
  EXPECT_EQ(join(both, other), both);
}

// ---- in a level ----

TEST_F(WordIQTest, EntriesOutliveAKillAndAreScoredOnceAtTheEnd) {
  Begin(24, 100.999f);
  Play();
  Find();
  Find();
  // Two finds, a wrong word and one more find make 4 inputs, a current streak of 1 and a highest
  // of 2, and these must be read back after the restart.
  board().CheckAnswer("QQQQ");
  Find();
  Frame();
  Restart();
  Play();
  EXPECT_THAT(Counts(), StartsWith("Total Input:4\nCurrent Streak:1\nHighest Streak:2\n"));

  Finish();
  const IQGains gains = *WordIQManagerUI::Instance()->IQPointsGainedLastLevel();
  const size_t answers = board().lines.size();
  // Begin left the history empty, so each line of the board counts as a new word.
  EXPECT_EQ(WordIQManagerUI::Instance()->NewWordsFoundLastLevel().size(), answers);
  EXPECT_THAT(Lines("tracked Level Complete").at(0).Write(),
              HasSubstr("IQ Points NEWWORDS Earned"));
  Restart();
  EXPECT_FLOAT_EQ(iq().PlayerIQ(), 100.999f + gains.Total());
  EXPECT_EQ(iq().GetTotalFoundWordsCount(), answers);
  Play();
  // The counts start from zero once the level has been scored, so finishing it cannot pay for them
  // again.
  EXPECT_THAT(Counts(), StartsWith("Total Input:0\n"));
}

TEST_F(WordIQTest, OtherLevelsLeaveTheCountsOfAnUnfinishedOneAlone) {
  Begin(24, 100.5f);
  Play();
  Find();
  WordIQManagerGameplay& play = *WordIQManagerGameplay::Instance();
  // A made-up level whose word differs from the one in play, so the stored counts cannot be taken
  // for its own.
  const auto other = std::make_shared<GameLevel>(GameLevel());
  other->word = "Z|O|O";
  other->answers = "*zoo";

  PlayerHooks::Get().playingDailyChallenge.answer = [] { return true; };
  play.HandleNewLevel(other);
  play.AddValidInput("ZOO", false);
  play.HandleLevelComplete(other);
  EXPECT_EQ(iq().PlayerIQ(), 100.5f);
  PlayerHooks::Get().playingDailyChallenge.answer = nullptr;

  BehaviorHooks::Get().playingCategoryPack.answer = [] { return true; };
  play.HandleNewLevel(other);
  play.AddValidInput("ZOO", false);
  play.AddInvalidInput();
  play.HandleNewLevel(other);
  // Pack levels count under a key of their own, and opening the same one again keeps its 2 inputs.
  // The 1 of the ordinary level is the find made at the start.
  EXPECT_EQ(Prefs::GetInt("cat_iq_input"), 2);
  EXPECT_EQ(Prefs::GetInt("iq_input"), 1);
  BehaviorHooks::Get().playingCategoryPack.answer = nullptr;

  play.HandleNewLevel(other);  // the stored word is none of its own
  EXPECT_EQ(Prefs::GetInt("iq_input"), 0);
}

TEST_F(WordIQTest, ANewExtraWordIsToldWhenTheBannerIsFree) {
  Begin(24, 100.5f);
  Play();
  iq().HandleLevelCompleted({"OLD"});
  // OLD is already known and ANSWER is no extra word, so NOVEL is the one to be told, and the
  // praise must not share the banner with it.
  for (const auto& [word, extra] : {std::pair("OLD", true), {"ANSWER", false}, {"NOVEL", true}})
    WordIQManagerGameplay::Instance()->AddValidInput(word, extra);
  Do("solve 1");
  ASSERT_TRUE(Until([] { return Sees("NewWord"); }));
  EXPECT_EQ(Text("NewWord/Word"), "NOVEL");
  EXPECT_FALSE(Sees("Praise/Shown/Pill"));
}

// ---- the screens ----

TEST_F(WordIQTest, TheCardCountsUpOverAMilestoneAndRepeatsNoOldGains) {
  Begin(24, 100.985f);
  Play();
  Finish();
  EXPECT_EQ(Lines("tracked iq_milestone_1").size(), 1u);
  Do("until Panel/Score");
  EXPECT_THAT(Text("Lines/ForLevel"), StartsWith("LEVEL CLEAR + IQ 0.0"));
  std::vector<std::string> shown;
  // Keeps each new text of the counter over 240 frames. They are all of one width, so sorting them
  // as text agrees with sorting them as numbers.
  for (int frame = 0; frame < 240; ++frame, Frame())
    if (shown.empty() || shown.back() != Text("Panel/Score")) shown.push_back(Text("Panel/Score"));
  EXPECT_EQ(shown.front(), "100.98");
  EXPECT_THAT(shown, testing::Contains("101.00"));
  EXPECT_TRUE(std::ranges::is_sorted(shown));
  EXPECT_EQ(shown.back(), WordIQManagerUI::FormatPoints(iq().PlayerIQ()));
  // Takes the number after the last space, or the whole text if there is none, in whole
  // hundredths: "+ IQ 0.02" gives 2. Whole numbers keep the sum below free of rounding noise.
  const auto hundredths = [](std::string text) {
    return std::lround(100 * std::stod(text.substr(text.rfind(' ') + 1)));
  };
  const std::string words = Sees("Lines/ForWords") ? Text("Lines/ForWords") : "0";
  EXPECT_EQ(hundredths(shown.back()) - hundredths(shown.front()),
            hundredths(Text("Lines/ForLevel")) + hundredths(words));

  // A new level clears the last gains, so the panel set up again must stand at the final score
  // without the lines for them.
  WordIQManagerUI::Instance()->PrepNewLevel();
  auto* const panel = Scenes::FindFirst<WordIQLevelCompleteDisplayAnim>();
  panel->Setup();
  panel->ShowWithoutAnim();
  Frame();
  EXPECT_EQ(Text("Panel/Score"), shown.back());
  EXPECT_FALSE(Sees("Lines/ForLevel"));
  // A rank beyond the ten known ones must still be shown, in gold.
  panel->milestoneDisplay->UpdateMilestoneDisplay(12);
  EXPECT_EQ(ToText(panel->milestoneDisplay->mortarBoard->color()).substr(0, 7), "#ffd700");
}

TEST_F(WordIQTest, AsAFlyoutTheMenuStillShowsItsInfoAndDefinitions) {
  StartServer();
  Begin(24);
  Play();
  Finish();
  Do("until Panel/Score");
  Tap("Track/Panel");
  Tap("WordIQInfoPopup/Card/Ok");
  Tap("Length3");
  Tap("Words/Word");
  Do("until DisplayWordDefinition");
  // The definition goes without a tap, and the menu under it must then still close and give way to
  // Continue.
  Do("gone DisplayWordDefinition");
  Tap("WordIQFoundWordsMenu/Card/Close");
  Do("gone WordIQFoundWordsMenu");
  Tap("Continue");
}

TEST_F(WordIQTest, TheMenuListsWordsSortedAndInPages) {
  Begin();
  WordIQManager::Words words = {"ÄB", "ZOO"};
  // Adds SX down to AX, 19 words in falling order, so a sorted list cannot come from the order of
  // entry. With ÄB and ZOO that makes 21.
  for (char letter = 'S'; letter >= 'A'; --letter) words.push_back({letter, 'X'});
  iq().HandleLevelCompleted(words);
  Tap("Standing/WordIQ");
  Tap("WordIQInfoPopup/Card/Ok");
  EXPECT_THAT(Text("Card/Bar"), testing::MatchesRegex("21 / [0-9]+,000"));
  EXPECT_THAT(Text("Length3/Label"), testing::MatchesRegex("3 Letter Words 1/[0-9]+0"));
  EXPECT_FALSE(Sees("Length4"));

  Tap("Length2");
  Do("until \"01/02\"");
  // Ä sorts with A, so ÄB comes before AX. Of the 20 words of two letters 18 fill the first page,
  // which leaves RX and SX for the second.
  EXPECT_EQ(Text("Words/Word"), "ÄB");
  EXPECT_FALSE(Scenes::FindObject("Words/Word")->Get<Button>()->interactable());  // no meaning
  Tap("Pages/Right");
  Do("until \"02/02\"");
  EXPECT_EQ(Replace(Replace(Text("List/Words"), " ", ""), "\n", ""), "RXSX");

  Restart();
  CloseWindows();
  Tap("Standing/WordIQ");
  Wait(1);
  // The info popup came with the first visit and must not return after a restart.
  EXPECT_FALSE(Sees("WordIQInfoPopup"));
}

TEST_F(WordIQTest, TheMarkOfANewWordRisesAndGoes) {
  const Ref<SceneObject> mark = SceneObject::Copy(UITheme().WordIQNewWordAnswered(), root_);
  Wait(1.3);
  EXPECT_FLOAT_EQ(mark->Find("Mark")->position().y, 50);
  Wait(0.6);
  // The mark removes itself, and the reference then turns false because it does not keep the
  // object alive.
  EXPECT_FALSE(mark);
}
