/*
 * Plays levels of the forest game from the words to the panel that pays the acorns. Arrive starts
 * the app in a scene at a level. The tests then answer through the board itself, which is faster
 * than swiping, and wait for the panel's parts: Sum/Times while it counts, Continue when it is
 * done. Many of them break the usual way with a kill, a daily challenge, the store or the back
 * key, and check that the same acorns and streak come out. Tests that start a server mostly turn
 * the daily windows off, which could cover what they tap.
 */
#include "app/App.h"
#include "app/behavior/GameBehavior.h"
#include "app/behavior/HackBehavior.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/due/Paid.h"
#include "app/econ/CurrencyController.h"
#include "economy/golden/GoldenHooks.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/Screen.h"
#include "engine/ui/controls/Button.h"
#include "features/daily/WGDailyChallengeManager.h"
#include "games/forest/completion/GVQLevelClearPopup.h"
#include "tests/games/forest/ForestTest.h"
#include "words/board/LineWord.h"
#include "words/board/WordRegion.h"
#include "words/extra/ExtraWord.h"
#include "words/flow/FlowHooks.h"
#include "words/streak/WordStreak.h"

class ForestLevelTest : public ForestTest {
 protected:
  // The hook belongs to the whole process, so an answer set by one test would go on into the next.
  ~ForestLevelTest() override { GoldenHooks::Get().ticketPoints.answer = nullptr; }

  static WordRegion& Board() { return *WordRegion::instance(); }
  // All letters of the board, found or not, so it can be asked before or after the words are
  // solved.
  static int Letters() {
    int letters = 0;
    for (const LineWord* const line : Board().lines) letters += line->numLetters;
    return letters;
  }
  static void Find(size_t line) { Board().CheckAnswer(Board().lines.at(line)->answer); }
  static void FindAll() {
    for (size_t line = 0; line < Board().lines.size(); ++line) Find(line);
  }
  // A failed ASSERT leaves just this helper and not the test that called it. On success the
  // challenge's board has replaced the level's, so Board and Letters speak of the challenge from
  // here on.
  void GoToDailyChallenge() {
    Enter(SceneType::Lobby);
    Do("idle");
    ASSERT_TRUE(GetPast([this](const std::string& command) { return Does(command); },
                        "tap DailyChallenge"));
    Tap("Start");
    ASSERT_TRUE(Until([] { return Sees("StarBar"); }));
    Wait(2);
  }
};

TEST_F(ForestLevelTest, EachLetterPaysOnceThroughHintsAndKills) {
  Arrive(SceneType::Game, 5);
  Board().HintClick(true, Board().lines[0], nullptr, false);
  EXPECT_EQ(Me().starsLevelBalance(), 1);
  Frame();
  // The hint's letter has been paid, and the kill must neither lose it nor let it be paid again.
  Restart();
  Enter(SceneType::Game);
  Wait(2);
  Board().HintClick(true, Board().lines[1], nullptr, false);
  EXPECT_EQ(Me().starsLevelBalance(), 2);
  Find(0);
  Wait(2);
  // The two hints gave one letter in each of two words. Finding the first word pays its other
  // letters, so the sum is its length plus the one in the second word.
  EXPECT_EQ(Text("LevelAcorns"), ToText(Board().lines[0]->numLetters + 1));
  // The balance stays at the 10 of the start, because a level's acorns are paid when it is
  // complete.
  EXPECT_EQ(Me().acorns(), 10);
}

TEST_F(ForestLevelTest, TheLandscapeOfTheForestCoversTheScreen) {
  Arrive(SceneType::Game, 5);
  for (const char* size : {"1080 1920", "1080 2400", "1440 1920"}) {
    Do(Concat("size ", size));
    Wait(0.5);
    // The picture may reach beyond the screen, but on no side may it end before the screen does,
    // apart from one unit of rounding.
    const Rect land = Scenes::FindObject("Landscape")->worldRect(), screen = Screen::visible();
    constexpr float kRounding = 1;
    EXPECT_LE(land.left(), screen.left() + kRounding) << size;
    EXPECT_LE(land.bottom(), screen.bottom() + kRounding) << size;
    EXPECT_GE(land.right(), screen.right() - kRounding) << size;
    EXPECT_GE(land.top(), screen.top() - kRounding) << size;
  }
}

TEST_F(ForestLevelTest, TheStreakPaysWhatThePanelShowsEvenAfterAKillAtTheLastWord) {
  GoldenHooks::Get().ticketPoints.answer = [] { return 2.5f; };
  Arrive(SceneType::Game, 5);
  // With this answer of the hook the factor ends one above the number of words. Both values are
  // taken now, while the board is there.
  const int letters = Letters(), factor = static_cast<int>(Board().lines.size()) + 1;
  // Data that belongs to the daily challenges. Finishing an ordinary level has to leave it as it
  // is, which the last line checks.
  Prefs::SetString("pp_gvq_ltr_rs", R"({"DailyChallenges":{"OAK":[0]}})");
  Enter(SceneType::Game);
  Wait(2);
  EXPECT_EQ(Text("Streak"), "2X");
  FindAll();
  Wait(0.7);
  EXPECT_EQ(Text("Streak"), Concat(factor, "X"));
  // The last word is found but its reward is not yet paid. The level has to finish by itself when
  // it is entered again.
  Restart();
  // The hook has to be given again, before the level pays, or the factor would come out smaller.
  GoldenHooks::Get().ticketPoints.answer = [] { return 2.5f; };
  Enter(SceneType::Game);
  ASSERT_TRUE(Until([] { return Sees("Sum/Times"); }));
  EXPECT_EQ(Text("Sum/Times"), Concat("x", factor));
  ASSERT_TRUE(Until([] { return Sees("Continue"); }));
  EXPECT_EQ(Text("Total"), ToText(letters * factor));
  // Exactly one payment on top of the 10 of the start, although the level was finished in another
  // run.
  EXPECT_EQ(Me().acorns(), 10 + letters * factor);
  EXPECT_EQ(Prefs::GetString("pp_gvq_ltr_rs"), R"({"DailyChallenges":{"OAK":[0]}})");
}

TEST_F(ForestLevelTest, WhoLeavesAfterTheLastWordKeepsHisStreak) {
  Arrive(SceneType::Game, 5);
  const int acorns = Letters() * static_cast<int>(Board().lines.size());
  FindAll();
  // Holds the level's end back, so that the player is away after the last word but before the
  // panel.
  Board().AddLevelCompleteBlocker(LevelCompleteBlockerType::PIGGY_BANK, &Board());
  Do("leave +10m");
  Wait(3);
  Board().RemoveLevelCompleteBlocker(LevelCompleteBlockerType::PIGGY_BANK);
  Await("Continue");
  // Without a bonus the factor is the number of words, and ten minutes away must not lower it.
  EXPECT_EQ(Text("Total"), ToText(acorns));
}

// So its price comes back where another device's level takes the place of this one.
TEST_F(ForestLevelTest, AStreakThatIsBoughtBackIsHelpInItsLevel) {
  Arrive(SceneType::Game, 60, R"({"forest": 12})");
  Econ().ss_enabled = true;
  App::Player()->SetCredits(1000);
  for (size_t line = 0; line < 5; ++line) Find(line);
  Wait(1);
  // No line has this answer, so it breaks the streak of five.
  Board().CheckAnswer("QQQ");
  ASSERT_TRUE(GetTo("tap SaveStreak"));
  EXPECT_LT(Coins(), 1000);
  // One open entry has to remember the purchase for as long as its level is not finished.
  EXPECT_EQ(Prefs::GetJson(Paid::kOpen).size(), 1u);
}

TEST_F(ForestLevelTest, ATouchEndsTheCountOfTheAcorns) {
  Arrive(SceneType::Game, 5);
  const int acorns = Letters() * static_cast<int>(Board().lines.size());
  FindAll();
  Await("Sum/Times");
  // Touches the middle of the screen while the sum still counts. The total has to jump to its end
  // and lose nothing.
  Do("tap 540,960");
  Wait(0.5);
  EXPECT_TRUE(Sees("Continue"));
  EXPECT_EQ(Text("Total"), ToText(acorns));
  Tap("Continue");
  EXPECT_TRUE(Until([] { return !Sees("Continue"); }));
}

TEST_F(ForestLevelTest, NoButtonLeadsToAForestInWhichAllIsDone) {
  Arrive(SceneType::Game, 5, R"({"forest": 50, "trees": 20, "acorns": 500000})");
  // The last forest with all its trees, and its chest too, so the panel has nowhere to lead.
  Me().currentChestID = 50;
  FindAll();
  Await("Continue");
  EXPECT_FALSE(Scenes::FindFirst<Groveline::GVQLevelClearPopup>()->buttonForests->interactable());
}

TEST_F(ForestLevelTest, ABrokenStreakIsBoughtBackAsItWas) {
  StartServer();
  WithoutDailyWindows(server());
  GoldenHooks::Get().ticketPoints.answer = [] { return 4.f; };
  Arrive(SceneType::Game, 5);
  Find(0);
  Find(1);
  Board().CheckAnswer("QQQ");
  EXPECT_EQ(WordStreak::CurrentStreak(), 0);
  // Read before the purchase, to compare with afterwards.
  const Decimal coins = CurrencyController::GetBalance();
  Wait(1);
  Tap("SaveStreak");
  Wait(1);
  // Two words with the hook's bonus of three on top. The factor would be lower if the streak had
  // come back shorter.
  EXPECT_EQ(Text("Streak"), "5X");
  EXPECT_EQ(CurrencyController::GetBalance(), coins - 50);
  EXPECT_FALSE(Sees("SaveStreak"));
}

TEST_F(ForestLevelTest, ABoughtStreakWaitsInItsLevelWhileOneIsBoughtInAnother) {
  StartServer();
  WithoutDailyWindows(server());
  GoldenHooks::Get().ticketPoints.answer = [] { return 4.f; };
  // Solves some words, breaks the streak and buys it back, on whichever board is open.
  const auto buyBack = [this](size_t words) {
    for (size_t line = 0; line < words; ++line) Find(line);
    Board().CheckAnswer("QQQ");
    Wait(1);
    Tap("SaveStreak");
    Wait(1);
  };
  Arrive(SceneType::Game, 7);
  buyBack(3);
  GoToDailyChallenge();
  buyBack(2);
  // Two from the challenge and not three from the level, so each board keeps its own streak.
  EXPECT_EQ(WordStreak::CurrentStreak(), 2);
  Enter(SceneType::Lobby);
  Enter(SceneType::Game);
  Wait(2);
  // Back in the level its three words count again, though another streak was bought in between.
  EXPECT_EQ(WordStreak::CurrentStreak(), 3);
}

TEST_F(ForestLevelTest, AChaptersRewardComesBeforeTheForest) {
  Arrive(SceneType::Game, 4);
  FindAll();
  ASSERT_TRUE(Until([] { return Sees("Continue"); }));
  // At a chapter's end the button collects the reward instead of naming the next level.
  EXPECT_EQ(Text("Continue"), "COLLECT");
  Wait(2);
  EXPECT_TRUE(Sees("ForestTip"));
  // The player asks for the forest, but the chapter's reward has to come first. After it the way
  // does lead to the forest.
  Tap("GrowForest");
  ASSERT_TRUE(Until([] { return Sees("ChapterClear"); }));
  EXPECT_TRUE(GetTo("tap Grow"));
}

TEST_F(ForestLevelTest, ALockedForestLeadsToTheLevel) {
  // Set before the start, so the app comes up at a level where the forest is still locked.
  Me().SetLevel(4);
  Start();
  MetaGame().LoadScene(SceneType::Special, true);
  EXPECT_TRUE(Until([] { return MetaGame().getActiveSceneType() == SceneType::Game; }));
  EXPECT_FALSE(Sees("ToForest"));
}

TEST_F(ForestLevelTest, ADailyChallengePaysItsOwnAcornsOnceAndLeavesTheOpenLevelAlone) {
  StartServer();
  WithoutDailyWindows(server());
  Arrive(SceneType::Game, 7);
  Find(0);
  // What the open level has earned so far. It has to be the same after the challenge.
  const int open = Me().starsLevelBalance();
  GoToDailyChallenge();
  // Counted after the change of scene, so this is the challenge's own board.
  const int earned = Letters() * static_cast<int>(Board().lines.size());
  for (size_t word = 0; word < Board().lines.size(); ++word) {
    // The words are answered in the order in which the challenge marks them, so the next one is
    // asked for each time.
    Board().CheckAnswer(Trim(Do("marked")));
    Wait(1.5);
  }
  // The counter shows the plain letters. The factor of the streak comes in with the panel.
  EXPECT_EQ(Text("LevelAcorns"), ToText(Letters())) << "also when the last ones land";
  ASSERT_TRUE(Until([] { return Sees("WGDailyChallengeLevelComplete"); }));
  Wait(2);
  Tap("\"CONTINUE\"");
  ASSERT_TRUE(Until([] { return Sees("Days"); }));
  // Just the challenge's acorns are paid, since the open level is not finished.
  EXPECT_EQ(Me().acorns(), 10 + earned);
  EXPECT_EQ(Me().starsLevelBalanceNormal, open);
  EXPECT_TRUE(Sees("Week/Bar"));
}

TEST_F(ForestLevelTest, ASolvedLevelPaysItsStreakThoughADailyChallengeIsPlayedBefore) {
  StartServer();
  WithoutDailyWindows(server());
  Arrive(SceneType::Game, 7);
  // Taken before the challenge, whose board would give other numbers.
  const int acorns = Letters() * static_cast<int>(Board().lines.size());
  FindAll();
  // Leaves before the solved level has paid.
  GoToDailyChallenge();
  Find(0);
  // A broken streak in the challenge must not touch the one the solved level is waiting to pay.
  Board().CheckAnswer("QQQ");
  Enter(SceneType::Lobby);
  Enter(SceneType::Game);
  EXPECT_TRUE(Until([] { return Me().level() == 8; }));
  EXPECT_EQ(Me().acorns(), 10 + acorns);
}

TEST_F(ForestLevelTest, ThePanelComesBackFromTheStore) {
  StartServer();
  Arrive(SceneType::Game, 5);
  FindAll();
  // Each try first closes a window with GOT IT, and succeeds just when there was none to close and
  // the panel is ready.
  ASSERT_TRUE(Until([this] { return !Does("tap \"GOT IT\"") && Sees("Continue"); }));
  Wait(2);
  Tap("Top/Coins/Store");
  Wait(3);
  // The panel has to make way for the store, and to be there again after the back key for the next
  // level to be reached.
  EXPECT_FALSE(Sees("Continue"));
  Do("key Back");
  ASSERT_TRUE(GetTo("solve 1"));
  EXPECT_EQ(Me().level(), 6);
}

TEST_F(ForestLevelTest, TheDemoAsksForActAgainWhenCatComesFirstAndEndsWithTheSecondWord) {
  Arrive(SceneType::Game, 1);
  EXPECT_TRUE(Contains(Text("Sentence"), "ACT"));
  // Both words are in the level. The one found first is not the one asked for, so the demo must
  // repeat its question instead of moving on.
  ASSERT_TRUE(Does("swipe CAT"));
  Wait(2);
  EXPECT_TRUE(Contains(Text("Sentence"), "ACT"));
  ASSERT_TRUE(Does("swipe ACT"));
  ASSERT_TRUE(Until([] { return Sees("Continue"); }));
  EXPECT_FALSE(Sees("FTUXDemoWindow"));
  EXPECT_FALSE(Sees("ForestTip")) << "the forest is still locked";
}

TEST_F(ForestLevelTest, TheWayOnMakesRoomForAnOffer) {
  StartServer();
  WithoutDailyWindows(server());
  for (const bool offered : {false, true}) {
    // The first round starts the app, the second simply enters the level that follows.
    offered ? Enter(SceneType::Game) : Arrive(SceneType::Game, 61);
    Do("idle");
    Wait(2);
    Econ().postLevelAdsControl_freq = 0;
    Econ().postLevelRewardedVideo_freq = 1;
    Econ().postLevelRewardedVideo_minLevels = Econ().postLevelRewardedVideo_maxLevels = 0;
    // From this level on videos are offered. 1000 is far above the player's level, so the first
    // round sees none, and 1 lets the second round see one.
    Econ().postLevelRewardedVideo_Level = offered ? 1 : 1000;
    FindAll();
    ASSERT_TRUE(GetTo("until Sum/Times"));
    ASSERT_TRUE(Until([] { return Sees("Continue"); }));
    Wait(3);
    const auto* const panel = Scenes::FindFirst<Groveline::GVQLevelClearPopup>();
    EXPECT_EQ(Sees("FreeCoins"), offered);
    // The button gives up 90 of its width to the offer beside it.
    EXPECT_NEAR(panel->buttonContinue->object()->worldRect().size().x, offered ? 510 : 600, 1);
  }
}

TEST_F(ForestLevelTest, ThePanelComesBackFromTheClubs) {
  StartServer();
  WithoutDailyWindows(server());
  Arrive(SceneType::Game, 61);
  Do("idle");
  FindAll();
  ASSERT_TRUE(GetTo("until Sum/Times"));
  ASSERT_TRUE(Until([] { return Sees("Entries/Club"); }));
  Wait(2);
  Tap("Entries/Club");
  ASSERT_TRUE(Until([] { return MetaGame().getOverlayedSceneType() == SceneType::Leagues; }));
  Wait(3);
  // The panel hides below the clubs, or it would lie over them.
  EXPECT_FALSE(Sees("GrowForest"));
  // The back key may first close something else, so it is pressed until the panel is seen again,
  // ten times at the most.
  for (int tries = 0; tries < 10 && !Sees("GrowForest"); ++tries) {
    Do("key Back");
    Do("idle");
    Wait(2);
  }
  EXPECT_EQ(Text("Continue"), "LEVEL 62");
  EXPECT_TRUE(GetTo("solve 1"));
}

TEST_F(ForestLevelTest, InADailyChallengeThePanelOnlyCollectsAndLeadsHome) {
  StartServer();
  WithoutDailyWindows(server());
  Arrive(SceneType::Lobby, 7);
  Do("idle");
  ASSERT_TRUE(GetTo("tap DailyChallenge"));
  Tap("Start");
  ASSERT_TRUE(Until([] { return Sees("StarBar"); }));
  Wait(2);
  // Opens the panel directly, without solving the challenge.
  FlowHooks::Get().showLevelComplete();
  Wait(3);
  EXPECT_FALSE(Sees("GrowForest"));
  Tap("CollectDaily");
  EXPECT_TRUE(Until([] { return MetaGame().getActiveSceneType() == SceneType::Lobby; }));
  Wait(1);
  // The way home has to end the challenge, or the next level would still be taken for one.
  EXPECT_FALSE(PlayerHooks::Get().playingDailyChallenge());
}

TEST_F(ForestLevelTest, TheGiftsOfWeekAndMonthComeOnce) {
  StartServer();
  WithoutDailyWindows(server());
  Arrive(SceneType::Lobby, 7);
  Do("idle");
  // Fills both bars at once, so that the two gifts are waiting when the calendar opens.
  WGDailyChallengeManager::Instance()->Hack_CompleteWeekStars();
  WGDailyChallengeManager::Instance()->Hack_CompleteMonthStars();
  Do("idle");
  ASSERT_TRUE(GetTo("tap DailyChallenge"));
  for (const std::string collect : {"Week/Collect", "Month/Collect"}) {
    const Decimal coins = CurrencyController::GetBalance();
    Tap(collect);
    Tap("WGGiftRewardPopup/GiftBox");
    // Keeps tapping the rewards until the window is gone. A tap that finds nothing does no harm,
    // since its result is not looked at.
    ASSERT_TRUE(Until([this] {
      Does("tap WGGiftRewardPopup/Rewards");
      return !Sees("WGGiftRewardPopup");
    }));
    Do("idle");
    EXPECT_GT(CurrencyController::GetBalance(), coins) << collect;
    Await(collect);
    // The button now says so, and the gift cannot be collected a second time.
    EXPECT_EQ(Text(collect), "COMPLETED");
  }
}

TEST_F(ForestLevelTest, TheBackKeySkipsNeitherTheCountNorTheChaptersReward) {
  Arrive(SceneType::Game, 4);
  FindAll();
  ASSERT_TRUE(Until([] { return Sees("Sum/Times"); }));
  // Pressed during the count, the key must not close the panel, so Continue still has to come.
  Do("key Back");
  ASSERT_TRUE(Until([] { return Sees("Continue"); }));
  Wait(1);
  // Now the count is over and the key leads on, but the chapter's reward has to be shown first.
  Do("key Back");
  EXPECT_TRUE(Until([] { return Sees("ChapterClear"); }));
}

TEST_F(ForestLevelTest, WhoTapsTheCountAwayGoesOnToTheNextLevel) {
  Arrive(SceneType::Game, 5, R"({"forest": 1, "trees": 3, "acorns": 500})");
  FindAll();
  ASSERT_TRUE(Until([] { return Sees("Sum/Times"); }));
  Wait(1);
  // The first taps may just end the count, so there are several. The panel is recognised by its
  // forest button.
  for (int taps = 0; taps < 8 && Sees("GrowForest"); ++taps) {
    Do("tap 540,920");
    Wait(0.7);
  }
  EXPECT_FALSE(Sees("GrowForest"));
  // Tapping beside the buttons leads to the next level and not into the forest.
  EXPECT_EQ(MetaGame().getActiveSceneType(), SceneType::Game);
}

TEST_F(ForestLevelTest, TheUnseenCoinsOpenNoStoreDuringTheCount) {
  Arrive(SceneType::Game, 2);
  FindAll();
  ASSERT_TRUE(Until([] { return Sees("Sum/Times"); }));
  Wait(1);
  const auto& panel = *Scenes::FindAll<Groveline::GVQLevelClearPopup>().at(0);
  // Touched by its place instead of its name, as a finger would hit it without seeing it.
  const Vec2 coins = panel.buttonStore->object()->worldRect().centre();
  Press(coins);
  Lift(coins);
  Wait(1);
  EXPECT_FALSE(Sees("CloseStore"));
  // The panel still has to work after that touch.
  Tap("Continue");
}

TEST_F(ForestLevelTest, ALevelThatATesterRestartsHasItsExtraWordsAgain) {
  Arrive(SceneType::Game, 5);
  // Added directly, so the word is known as found before the restart.
  ExtraWord::instance()->AddNewExtraWord("PION");
  App::getBehavior()->hackBehavior->Hack_RestartLevel();
  Wait(2);
  EXPECT_TRUE(ExtraWord::instance()->extraWordsFound.empty());
}
