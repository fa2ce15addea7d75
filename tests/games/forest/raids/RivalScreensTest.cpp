/*
 * Plays raids, attacks and forest news on the screen, with taps as a player makes them, and
 * compares the texts shown with the manager's data and the player's balance. A visit opens the
 * rival's screen above a level or the lobby, and what is won there goes to the star balance of the
 * level. Many tests restart in the middle, so picks, prizes and the rival have to come back from
 * what is stored. The online ones change the server first and sync before they look.
 */
#include "app/NotificationCenter.h"
#include "app/due/Winnings.h"
#include "app/player/JoinedSave.h"
#include "app/player/WholePlayer.h"
#include "engine/data/Clock.h"
#include "features/raids/RaidAttackWindowManager.h"
#include "games/forest/level/GVQManagerGameplay.h"
#include "games/forest/raids/AttackScreenMain.h"
#include "games/forest/raids/ForestNews.h"
#include "games/forest/raids/GVQShieldStatView.h"
#include "games/forest/raids/RaidAttackScreenTransition.h"
#include "games/forest/raids/RaidAttackScreenUI.h"
#include "tests/games/forest/raids/RaidsTest.h"

using namespace Groveline;
using testing::EndsWith;
using testing::HasSubstr;

class RivalScreensTest : public RaidsTest {
 protected:
  void Visit(std::string_view kind) {
    Do(Concat("rival ", kind));
    // Tests tap on the screen right after this, so the wait has to outlast its opening.
    Wait(3.5);
  }
  void Leave() {
    Tap("Leave");
    EXPECT_TRUE(Until([] { return !Scenes::Find("RaidAttack"); }));
  }
  // Adds up three yes-or-no answers, which gives 0 to 3 but does not tell which of the shields are
  // lit.
  static int ShieldsShown() { return Sees("Shield1") + Sees("Shield2") + Sees("Shield3"); }
};

TEST_F(RivalScreensTest, TheFirstRaidPaysInTheOrderOfThePicksAndAtTheThird) {
  Arrive(SceneType::Game, 6, R"({"forest": 4})");
  // Clears just the bit of this lesson, so that the raid counts as the first one whatever else has
  // been learned.
  Me().tutorialCompleted &= ~(1 << static_cast<int>(FtuxId::Raid));
  Visit("raid");
  EXPECT_THAT(Text("RivalName"), EndsWith("is hiding 75"));
  Tap("Spot3/Cross");
  // Does reports failure instead of failing the test. Whether or not the tap lands, the total
  // below must still be the 15 of the first pick.
  Does("tap Spot0/Cross");  // too soon
  Wait(3);
  EXPECT_EQ(Text("Stolen"), "You stole: 15");
  Tap("Spot0/Cross");
  Wait(0.5);
  // Two spots are open by now and nothing is paid yet; the whole 75 comes with the third.
  EXPECT_EQ(Me().starsLevelBalance(), 0);
  Tap("Spot1/Cross");
  Frames(2);
  // Two frames after the last pick the game is cut off, so the 75 and the learned lesson must have
  // been stored at once, not at the end of an animation.
  Restart();
  EXPECT_EQ(Me().starsLevelBalance(), 75);
  EXPECT_TRUE(Me().HasLearned(FtuxId::Raid));
}

TEST_F(RivalScreensTest, TheFirstRaidGoesOnAsItWasAfterAKill) {
  Arrive(SceneType::Game, 6, R"({"forest": 4})");
  Me().tutorialCompleted &= ~(1 << static_cast<int>(FtuxId::Raid));
  Visit("raid");
  const std::string rival = Text("RivalName");
  // Each round restarts before it digs, so the picks of earlier rounds have to come from storage.
  // The third one completes the 75 only if none was forgotten.
  for (const char* spot : {"Spot3", "Spot0", "Spot1"}) {
    Restart();
    Enter(SceneType::Game);
    Wait(1);
    Visit("raid");
    EXPECT_EQ(Text("RivalName"), rival);
    EXPECT_EQ(Sees("GotIt"), std::string_view(spot) == "Spot3") << "the lesson, until he digs";
    Tap(Concat(spot, "/Cross"));
    Wait(0.5);
  }
  EXPECT_EQ(Me().starsLevelBalance(), 75);
}

TEST_F(RivalScreensTest, OfflineARaidCanBePerfectAndTheLevelComesBack) {
  Arrive(SceneType::Game, 6, R"({"forest": 4})");
  ASSERT_TRUE(Raids().CanRaid() && Raids().CanAttack());  // or a chest would keep the cards back
  Visit("raid");
  EXPECT_FALSE(Sees("LevelAcorns"));
  int all = 0;
  for (size_t spot = 0; spot < 4; ++spot) {
    // The prizes are known before anything is dug. Only spots that hold something are tapped,
    // which makes the raid perfect, and an empty one adds 0 to the sum.
    const int prize = Raids().currentRaidPickerOptions[spot];
    if (prize > 0) Tap(Concat("Spot", spot, "/Cross"));
    all += prize;
    Wait(0.3);
  }
  Do("until Perfect");
  EXPECT_THAT(Text("Outcome"), HasSubstr(Concat("You stole ", all, " Acorns")));
  Leave();
  EXPECT_TRUE(RaidAttackManager::lastRaidPerfect);
  EXPECT_EQ(Me().starsLevelBalance(), all);
  // Solving a match proves that the level beneath takes input again.
  Do("solve 1");
}

TEST_F(RivalScreensTest, WhatIsStolenComesAlongWhereItsLevelDoesNot) {
  Arrive(SceneType::Game, 6, R"({"forest": 4})");
  // A second save that is three levels ahead, 9 against 6. When the two are joined its level wins,
  // and the balance of the level left behind would be lost if it did not travel as a prize.
  Json further = WholePlayer::Save();
  further.Edit("whole").Set("player_level", 9);
  Visit("raid");
  for (const char* spot : {"Spot0/Cross", "Spot1/Cross", "Spot2/Cross"}) Tap(spot), Wait(1);
  const int stolen = Me().starsLevelBalance();
  ASSERT_GT(stolen, 0);
  const Json joined = JoinedSave::Of(further, WholePlayer::Save());
  const Json prizes = Json::Parse(joined["secrets"][Winnings::kWaiting].Text()).value();
  ASSERT_EQ(prizes.size(), 1u);
  // The amount is written as a text: 45 stolen acorns would read [["golden_plain","45"]].
  EXPECT_EQ(prizes[size_t{0}]["things"].Write(), Concat(R"([["golden_plain",")", stolen, "\"]]"));

  Do("until Leave");
  Leave();
  const int before = Me().acorns();
  Do("solve");
  ASSERT_TRUE(Until([] { return Me().level() == 7; }));
  const auto& level = *GVQManagerGameplay::Instance();
  // The base reward already contains the stolen acorns, so they must not be added a second time;
  // the next line checks that the total is paid exactly once.
  EXPECT_GT(level.lastCompletedAcornsBase, stolen);
  EXPECT_EQ(Me().acorns(), before + level.lastCompletedAcornsTotal);
  EXPECT_FALSE(Winnings::Find(prizes[size_t{0}]["id"].Text())) << "the level has paid it";
}

TEST_F(RivalScreensTest, ARaidThatHasBegunIsLeftByNeitherBackNorAKill) {
  Arrive(SceneType::Game, 6, R"({"forest": 4})");
  Visit("raid");
  const std::vector<int> prizes = Raids().currentRaidPickerOptions;
  // Reads the rival from the stored raid, not from the manager, to show that the restart neither
  // draws nor saves another one.
  const auto forest = [] { return Prefs::GetJson("gvq_raid")["rival"]; };
  const Json before = forest();
  Restart();
  Enter(SceneType::Game);
  Wait(1);
  Visit("raid");
  EXPECT_EQ(Raids().currentRaidPickerOptions, prizes) << "they are drawn once";
  EXPECT_EQ(forest(), before);
  Tap("Spot1/Cross");
  Wait(3);
  Do("key Back");
  Wait(3);
  EXPECT_TRUE(Scenes::Find("RaidAttack"));
  Restart();
  Enter(SceneType::Game);
  Wait(1);
  Visit("raid");
  EXPECT_EQ(Raids().currentRaidPickerOptions, prizes);
  EXPECT_FALSE(Sees("Spot1/Cross"));
  // Spot 1 was dug before the restart, so its cross is gone and the sum goes on from its prize
  // alone.
  EXPECT_EQ(Text("Stolen"), Concat("You stole: ", prizes[1]));
}

TEST_F(RivalScreensTest, TheFirstAttackSucceedsAndTheSecondIsBlocked) {
  Arrive(SceneType::Game, 6, R"({"forest": 4})");
  // 3 is binary 11, so this clears the Attack bit and the one above it.
  Me().tutorialCompleted &= ~(3 << static_cast<int>(FtuxId::Attack));
  for (const char* outcome : {"village and won 70 Acorns.", "your attack. You won 21 Acorns."}) {
    Visit("attack");
    EXPECT_FALSE(Sees("Revenge"));
    Tap("Lesson/Target");
    // This target may already be gone after the tap on the lesson, so a miss is allowed.
    Does("tap Target");
    Do("until Leave");
    EXPECT_THAT(Text("Outcome"), EndsWith(outcome));
    Leave();
  }
  // Both rewards add up in the level's balance: 70 + 21 = 91.
  EXPECT_EQ(Me().starsLevelBalance(), 91);
}

TEST_F(RivalScreensTest, OfflineRevengeSaysSoAndABareForestOffersAnother) {
  Arrive(SceneType::Game, 6, R"({"forest": 4})");
  Do("offline on");
  Visit("attack");
  Tap("Revenge");
  Do("until \"INTERNET REQUIRED\"");
  Tap("\"OK\"");
  // A profile with nothing in it stands for a forest that has nothing to aim at. The screen must
  // then offer another one instead of leaving the player stuck.
  AttackScreenMain::Instance()->ShowUserForest(std::make_shared<UserForestProfile>(),
                                               AttackScreenMain::AttackOpponentType::Friend, 0);
  Tap("OtherForest");
  Tap("Target");
  Leave();
}

TEST_F(RivalScreensTest, WhoTouchesTheCurtainsNeedNotWaitForThem) {
  Arrive(SceneType::Game, 6);
  Do("rival attack");
  Wait(0.3);
  const Ref<SceneObject> curtains = Scenes::FindAll<RaidAttackScreenTransition>().at(0)->root;
  // The curtains are still up after the first touch and gone 0.3 seconds after the second, so each
  // touch shortens only a part of their way.
  for (int touch = 0; touch < 2; ++touch) {
    EXPECT_TRUE(curtains->active());
    Do("tap 540,1700");
    Wait(0.3);
  }
  EXPECT_FALSE(curtains->active());
}

TEST_F(RivalScreensTest, AScreenThatCannotBeMadeLeavesNoCurtain) {
  Arrive(SceneType::Game, 6);
  // A news button is no raid screen, so making it fails. The call still returns true, as the
  // failure comes later; after the wait it shows up in the log and the scene has been taken away.
  ASSERT_TRUE(RaidAttackScreenUI::ShowScreen<GVQNewsButton>(RaidAttackActionType::Raid));
  Wait(4);
  EXPECT_TRUE(Logged("GVQNewsButton"));
  EXPECT_FALSE(Scenes::Find("RaidAttack"));
}

TEST_F(RivalScreensTest, FriendsAreListedAndARivalWithAShieldBlocks) {
  Online(SceneType::Game);
  Visit("attack");
  // The id 5 comes back in the path of the attack request below, and the one shield is what makes
  // the attack end as blocked.
  const Json pal = JsonOf(R"({"id": 5, "name": "Hazel", "level": 3, "shields": 1,
                              "map": {"area": [[{"type": "tree", "id": 0, "status": 1}]]}})");
  RaidAttackWindowManager::Instance()->ShowPanelryMonolith<GVQAttackFriendsPopup>()->Initialize(
      {UserForestProfile::From(pal)});
  Tap("Row/Attack");
  Wait(2.5);
  Tap("Target");
  Do("until Leave");
  EXPECT_EQ(Text("Outcome"), "Hazel blocked your attack. You won 27 Acorns.");
  EXPECT_FALSE(server().LastBody("/api/words/forests/attack/5").Has("auto_success"));
  EXPECT_THAT(Do("tracked Attack Complete"), HasSubstr("Friend"));
}

TEST_F(RivalScreensTest, WhoCameByAnInvitationIsAFriend) {
  Online(SceneType::Game);
  Visit("attack");
  Tap("Friends");
  Do("until NoFriends");
  // The list was empty a moment ago, so a row that appears now can only come from this recruit.
  Do(R"(server POST /local/recruits {"count": 1})");
  Wait(4);
  Tap("Friends");
  Do("until Row/Attack");
}

TEST_F(RivalScreensTest, AListIsAsHighAsItsRowsAskForUpToALimit) {
  Online(SceneType::Game);
  Visit("attack");
  const auto heightWith = [](size_t friends) {
    auto* const popup =
        RaidAttackWindowManager::Instance()->ShowPanelryMonolith<GVQAttackFriendsPopup>();
    popup->Initialize(Rivals(friends, UserForestProfile::CreateDummyProfile(3, false, 1, 1)));
    Wait(1);
    const float height = popup->object()->Find("Card")->size().y;
    // Closed and waited for, so that the next call measures its own popup and not one that is
    // still leaving.
    popup->CloseWindow();
    Wait(1);
    return height;
  };
  const float lowest = heightWith(1), highest = heightWith(12);
  EXPECT_GT(heightWith(0), lowest);  // a picture says that there is nobody
  EXPECT_GT(heightWith(2), lowest);
  // 4 rows are still below the limit, while 12 and 20 both reach it and so come out equally high.
  EXPECT_GT(highest, heightWith(4));
  EXPECT_EQ(heightWith(20), highest);
}

TEST_F(RivalScreensTest, TheForestShowsWhatHappenedAndTheNewsIsSeenOnce) {
  Online();
  Do(R"(forest {"trees": 18})");
  Enter(SceneType::Special);
  Settle();
  EXPECT_EQ(ShieldsShown(), 1);
  // The forest has one shield. The first attack uses it up and the second does damage, hence no
  // shields, the label FIX and two pieces of news.
  Suffer("attack");
  Suffer("attack");
  Sync();
  Wait(1);
  EXPECT_EQ(ShieldsShown(), 0);
  EXPECT_EQ(Text("Grow/Label"), "FIX");
  EXPECT_EQ(Text("News/Badge"), "2");
  Tap("News");
  Do("until Rows");
  // The pattern also fixes the order: the attack that did damage came last and stands above the
  // one that was blocked.
  EXPECT_THAT(Text("Rows"), testing::ContainsRegex("attacked your.*<1h ago.*tried to attack"));
  Tap("GVQNewsPopup/Card/Close");
  Wait(1);
  EXPECT_FALSE(Sees("News/Badge"));
  Restart();
  EXPECT_EQ(GVQNewsPopup::UnseenNewsCount(), 0);
  // Ages are rounded down: 90 minutes are 1h, 1439 are one minute short of a day and stay 23h, and
  // 49 hours are 2d.
  for (const auto& [minutes, text] :
       {std::pair{59, "<1h ago"}, {90, "1h ago"}, {1439, "23h ago"}, {49 * 60, "2d ago"}})
    EXPECT_EQ(NewsAgeText(TimeSpan::FromMinutes(minutes)), text);
}

TEST_F(RivalScreensTest, NewsOpenInTheLobbyWheneverTheyComeButNotAboveARaid) {
  Online();
  Suffer("attack");
  Sync();
  Wait(1);
  Tap("GVQNewsPopup/Card/Close");
  Wait(1);
  Visit("raid");
  // This attack is heard of while the raid is open, so it is counted as unseen but its window
  // waits until the raid's scene has closed.
  Suffer("attack");
  Do("leave");
  Settle();
  Wait(2);
  EXPECT_EQ(GVQNewsPopup::UnseenNewsCount(), 1);
  EXPECT_FALSE(Sees("GVQNewsPopup"));
  OverlayScene::Close(SceneType::RaidAttack);
  Wait(1);
  EXPECT_TRUE(Sees("GVQNewsPopup"));
}

TEST_F(RivalScreensTest, NewsFromAServerWhoseClockWasAheadCanBeClosed) {
  Online();
  Suffer("attack");
  Sync();
  std::vector<NewsArticle> news = Raids().Data()->NewsArticles();
  ASSERT_FALSE(news.empty());
  // An article dated ten hours ahead is not counted as unseen, hence the size minus one. Once its
  // time is stored as the last one seen, the earlier ones are covered too and the count drops to
  // 0.
  news.back().time = Clock::utcNow() + TimeSpan::FromHours(10);
  Raids().Data()->SetNewsArticles(news);
  EXPECT_EQ(GVQNewsPopup::UnseenNewsCount(), static_cast<int>(news.size()) - 1);
  GVQNewsPopup::SetLastSeenNewsTimestamp(news.back().time);
  EXPECT_EQ(GVQNewsPopup::UnseenNewsCount(), 0);
}

TEST_F(RivalScreensTest, TheShieldCounterShowsAPendingValueOnce) {
  Arrive(SceneType::Special, 6, R"({"shields": 3})");
  auto& counter = *Scenes::FindFirst<GVQShieldStatView>();
  // A pending value holds for one update: 1 shows 1, and with nothing set (-1) the real balance of
  // 3 is back. 9 shows as 3, since there are only three icons, and 0 counts as a value, not as
  // unset.
  for (const auto& [pending, shown] : {std::pair{1, 1}, {-1, 3}, {9, 3}, {0, 0}}) {
    if (pending >= 0) counter.SetTargetBalance(pending);
    NotificationCenter::DefaultCenter()->PostNotification(nullptr, "OnShieldBalanceUpdated");
    Wait(0.3);
    EXPECT_EQ(ShieldsShown(), shown) << pending;
  }
  Tap("ShieldCounter");
  Do("until GVQRaidAttackInfoPopup");
}

TEST_F(RivalScreensTest, AfterALevelTheShieldsExplainThemselvesAndThePanelComesBack) {
  Arrive(SceneType::Game, 6, R"({"forest": 4})");
  Do("solve");
  // Each try first closes a lesson if one is open. Only when there is none left to tap does it
  // look for the shields, which then have nothing above them.
  ASSERT_TRUE(Until([this] { return !Does("tap \"GOT IT\"") && Sees("Top/Shields"); }));
  Tap("Top/Shields/ShieldCounter");
  Tap("GVQRaidAttackInfoPopup/Card/Ok");
  Tap("Continue");
  EXPECT_TRUE(Until([] { return !Sees("GVQLevelCompletePopup"); }));
}
