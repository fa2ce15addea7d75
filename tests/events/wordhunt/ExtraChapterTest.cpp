#include "app/econ/GameEcon.h"
#include "app/support/CompanyDevices.h"
#include "app/support/DateTimeCheat.h"
#include "events/wordhunt/ExtraChapterEventHandler.h"
#include "tests/events/board/GoalTest.h"
#include "words/levels/LXQChapterManager.h"

class ExtraChapterTest : public GoalTest {
 protected:
  static float Factor() { return App::getGameEcon()->ChapterClearedRewardMulitplier; }
  void FinishChapter() {
    Do(Format(R"(player {"level": {0}})", LXQChapterManager::GetCurrentChapterLastLevel()));
    Play();
    Finish();
  }
};

TEST_F(ExtraChapterTest, TheChapterAfterTheOneThatJoinsPaysDoubleUntilTheEnd) {
  Meet("ExtraChapterRewards");
  EnterLevel();
  EXPECT_EQ(Text("Description"), "Complete a Chapter to unlock 2X Chapter Rewards!");
  FinishChapter();
  EXPECT_EQ(Factor(), 1);
  EnterLevel();
  EXPECT_EQ(Text("Description"), "2X Chapter Rewards unlocked for a limited time!");
  EXPECT_EQ(Factor(), 2);

  ComeBack();
  EnterLevel();
  EXPECT_FALSE(Shows("WGExtraChapterRewardsPopup"));  // once a day
  FinishChapter();
  EXPECT_EQ(Factor(), 2);
  Wait(1);
  EXPECT_EQ(Text("Panel/Factor"), "2 X CHAPTER COMPLETE REWARD");
  Wait(4);
  EXPECT_TRUE(Shows("LevelCompletePopup"));

  Do("event none");
  EXPECT_EQ(Factor(), 1);
}

TEST_F(ExtraChapterTest, ItEndsByTheClockBeforeTheServerSaysSo) {
  Meet("ExtraChapterRewards");
  FinishChapter();
  Play();
  CompanyDevices::MakeTestDevice();
  DateTimeCheat::AddDays(4, false);
  Finish();
  EXPECT_EQ(Factor(), 1);
}
