/*
 * Checks the event that multiplies the reward for a finished chapter. The chapter during which the
 * player joins pays as usual, and the factor applies from the next one until the event ends by the
 * server or the clock. FinishChapter jumps to the chapter's last level and plays it, while Factor
 * reads the multiplier in force from the economy. The last test measures the coins themselves
 * across restarts.
 */
#include "app/econ/GameEcon.h"
#include "app/support/CompanyDevices.h"
#include "app/support/DateTimeCheat.h"
#include "events/wordhunt/ExtraChapterEventHandler.h"
#include "tests/events/board/GoalTest.h"
#include "tests/events/frame/PlayedEventTest.h"
#include "words/completion/CompletionHooks.h"
#include "words/levels/LXQChapterManager.h"

class ExtraChapterTest : public GoalTest {
 protected:
  static float Factor() { return App::getGameEcon()->ChapterClearedRewardMulitplier; }
  // Moves the player straight to the last level of the current chapter, so a single level finishes
  // it.
  void FinishChapter() {
    Do(Format(R"(player {"level": {0}})", LXQChapterManager::GetCurrentChapterLastLevel()));
    Play();
    Finish();
  }
};

TEST_F(ExtraChapterTest, TheChapterAfterTheOneThatJoinsPaysMoreUntilTheEnd) {
  Meet("ExtraChapterRewards");
  EnterLevel();
  EXPECT_EQ(Text("Description"), "Complete a Chapter to unlock 5X Chapter Rewards!");
  FinishChapter();
  EXPECT_EQ(Factor(), 1);
  EnterLevel();
  EXPECT_EQ(Text("Description"), "5X Chapter Rewards unlocked for a limited time!");
  EXPECT_EQ(Factor(), 5);

  ComeBack();
  EnterLevel();
  EXPECT_FALSE(Shows("WGExtraChapterRewardsPopup"));  // once a day
  FinishChapter();
  EXPECT_EQ(Factor(), 5);
  Wait(1);
  EXPECT_EQ(Text("Panel/Factor"), "5 X CHAPTER COMPLETE REWARD");
  EXPECT_TRUE(Sees("LevelCompletePopup"));  // which does not wait

  Do("event none");
  EXPECT_EQ(Factor(), 1);
}

TEST_F(ExtraChapterTest, ItEndsByTheClockBeforeTheServerSaysSo) {
  Meet("ExtraChapterRewards");
  FinishChapter();
  Play();
  CompanyDevices::MakeTestDevice();
  // Eight days take the clock past the event's end while the server still lists it, so the factor
  // must fall back to 1 by itself.
  DateTimeCheat::AddDays(8, false);
  Finish();
  EXPECT_EQ(Factor(), 1);
}

TEST_F(ExtraChapterTest, TheLastChapterOfABookBringsItsCoinsBesideTheBook) {
  // Static, because the hook gets a pointer to it through a lambda without captures.
  static const struct : CompletionHooks::Library {
    std::string nextBook() const override { return "next"; }
    void chooseNextBook(std::string_view) const override {}
    std::string lastBook() const override { return "last"; }
    std::vector<std::string> choices() const override { return {}; }
    std::string collection(std::string_view) const override { return {}; }
    void show(SceneObject&, std::string_view) const override {}
    void open() const override {}
  } library;
  constexpr int kEndOfBook = 80;
  CompletionHooks::Get().library.answer = []() -> const CompletionHooks::Library* {
    return &library;
  };
  Meet("ExtraChapterRewards");
  // The first pass joins the event and brings no coins at the end of the book. On the second the
  // factor is in force, and coins must come.
  for (const bool joined : {false, true}) {
    Do(Format(R"(player {"level": {0}})", kEndOfBook));
    Play();
    const Decimal before = App::Player()->credits();
    Finish();
    EXPECT_EQ(App::Player()->credits() > before, joined);
  }
  // The hook is shared by the whole program, so it is emptied for the tests that follow.
  CompletionHooks::Get().library.answer = nullptr;
}

using ExtraChapterPlayedTest = PlayedEventTest;

// The gift is drawn by chance, so the factor is made large enough to tell.
TEST_F(ExtraChapterPlayedTest, WhoJoinedBeforeAKillGetsTheNextChapterMultiplied) {
  const auto finishChapter = [&] {
    const int before = Coins();
    PlayUntil("CollectPlace/Collect");
    // The program is started again without tapping Collect, so the difference shows what was kept
    // by then.
    Start();
    return Coins() - before;
  };
  Meet("ExtraChapterRewards", 32);
  // With a factor of 1000 even a gift of one coin reaches 1000, while a gift without it stays
  // below, so chance cannot blur the two.
  Run({"knob word_gameplay.ecrem 1000"});
  EXPECT_LT(finishChapter(), 1000);
  Run({R"(player {"level": 48})", "wait 3", "tap Events/Event", "until Description"});
  EXPECT_EQ(Trim(game->Text("Description")), "1000X Chapter Rewards unlocked for a limited time!");
  EXPECT_GE(finishChapter(), 1000);
}
