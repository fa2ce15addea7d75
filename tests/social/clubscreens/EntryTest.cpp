// The ways into the clubs and out of them, and every wait on the way.

#include "app/econ/GameEcon.h"
#include "app/scenes/SceneDictator.h"
#include "net/tracking/plugins/AmplitudePluginHelper.h"
#include "social/clubscreens/entry/LeaguesEntryButton.h"
#include "social/clubscreens/entry/WGLeaguesLoadingPopup.h"
#include "social/clubscreens/scene/LeaguesUIManager.h"
#include "tests/social/clubscreens/ClubScreensTest.h"
#include "ui/audio/WGAudioController.h"
#include "ui/audio/WGMusicController.h"

using ClubEntryTest = ClubScreensTest;

// Leads a player into the clubs by the dock button, the menu and the button inside a level, and
// out again, checking what stands on the screen at each stop. The tests work through taps on named
// controls and through direct calls on the club managers, and then read windows, coins and flags.
// Answers arrive later than the taps, so a step is followed by Settle() or by waiting for a
// control before anything is checked. Server faults are planted with server().Next() ahead of the
// request that is to meet them.
TEST_F(ClubEntryTest, TheButtonLeadsAMemberToTheClubAndTheMenuToTheStandings) {
  int exits = 0;
  Find<LeaguesEntryButton>()->onExitLeaguesAction = [&] { ++exits; };
  EXPECT_EQ(Text("Dock/Club"), "League");
  OpenAsMember();
  EXPECT_TRUE(Sees("MyClub"));
  EXPECT_FALSE(Sees("Play"));
  EXPECT_EQ(AmplitudePluginHelper::lastFeatureAccessPoint,
            AmplitudePluginHelper::FeatureAccessPoints::leagues_lobby_theleague_button);
  EXPECT_EQ(exits, 0);

  Do("key Back");
  Do("gone WGLeaguesLoadingPopup");
  Settle();
  EXPECT_EQ(exits, 1);
  EXPECT_EQ(Text("Dock/Club"), "Night Owls");
  // The first visit left the counter at 1, so these are visits 2 and 3 and the counter must equal
  // the visit's number. A callback dropped after its first call would stay at 1.
  for (int visits = 2; visits < 4; ++visits) {
    Tap("Dock/Club");
    Do("until MyClub");
    Do("key Back");
    Do("gone WGLeaguesLoadingPopup");
    Settle();
    EXPECT_EQ(exits, visits) << "who left it a second time must be told, too";
  }

  Tap("Menu");
  Tap("\"THE LEAGUE\"");
  // Set after the menu's tap and before the page is awaited: the standings must come up even
  // though this static holds -1 by then.
  LeaguesUIManager::openDirectlyToContainer = -1;
  Do("until Standings");
  Tap("ToMyClub");
  EXPECT_TRUE(Sees("MyClub"));
  EXPECT_FALSE(Sees("Standings"));
}

TEST_F(ClubEntryTest, KnobsHideAndLockTheEntry) {
  // The player is at level 8. With {8, 12} he has reached the display level but not the unlock
  // level, so he sees a locked button; with {9, 12} he has reached neither and sees none. With
  // {20, 8} the unlock level decides, although the display level is far off.
  const struct {
    int shownFrom, unlockLevel;
    bool shown, locked;
  } cases[] = {{-1, 6, false, false},
               {8, 12, true, true},
               {9, 12, false, false},
               {20, 8, true, false}};  // unlocked comes first
  // The lobby is entered with the clubs switched off, so the button has to follow each later
  // change while the scene stays open.
  App::getGameEcon()->leaguesUnlockLevel = -1;
  Enter(SceneType::Lobby);
  for (const auto& one : cases) {
    SCOPED_TRACE(one.shownFrom);
    App::getGameEcon()->leaguesButtonDisplayLevel = one.shownFrom;
    App::getGameEcon()->leaguesUnlockLevel = one.unlockLevel;
    Wait(0.3);
    EXPECT_EQ(Sees("Dock/Club"), one.shown);
    EXPECT_EQ(Sees("Dock/Club/Lock"), one.locked);
  }
  // The last case left the entry unlocked, so the same button must now really open the clubs.
  OpenClubs();
}

TEST_F(ClubEntryTest, TheLoadingPopupGivesUpOnAServerThatNeverKnewThePlayer) {
  // Planted before the restart, and for 1000 requests, so that neither the first question of the
  // new run nor its repetitions get a good answer.
  server().Next(R"({"path": "/api/league", "status": 500, "times": 1000})");
  Restart();
  App::Player()->id.clear();
  WGLeaguesLoadingPopup::Open();
  Do("until \"CONNECTION LOST\"");
  EXPECT_TRUE(Logged("WebException: 500"));
  EXPECT_FALSE(WGLeaguesLoadingPopup::LoadingLeagues());
  Tap("\"RETURN HOME\"");
  Settle();
  EXPECT_FALSE(Sees("WGLeaguesLoadingPopup"));
  EXPECT_TRUE(Sees("Play"));
}

TEST_F(ClubEntryTest, OfflineTheButtonSaysSoAndTheSceneLeadsHome) {
  Do("offline on");
  Tap("Dock/Club");
  Do("until \"INTERNET REQUIRED\"");
  Tap("\"OK\"");
  Do("offline off");
  Settle();

  OpenAsMember();
  // An error notice alone, with the connection in order, must not raise a message.
  Notify(LeaguesNotifyType::OnError_Null_Response);
  Wait(1);
  EXPECT_FALSE(Sees("WGMessagePopup"));
  Do("offline on");
  Wait(65);  // a refresh and a ping fail
  Tap("\"RETURN HOME\"");
  Settle();
  EXPECT_TRUE(Sees("Play"));
  EXPECT_FALSE(Sees("WGMessagePopup"));
}

TEST_F(ClubEntryTest, TheWaitWindowEndsHoweverTheRequestDoes) {
  OpenClubs();
  // The request fails in two ways: once with status 500, once with an answer whose body says that
  // it had no success. Both must end the wait window, show the error and leave the player without
  // a club.
  for (
      const char* trick :
      {R"({"path": "/api/league/clubs/1/join", "status": 500})",
       R"({"path": "/api/league/clubs/1/join", "body": "{\"success\": false, \"errors\": [\"Forbidden\"]}"})"}) {
    server().Next(trick);
    // Whatever its name says, this call sends a join request here: both faults are planted on the
    // join path of this very club.
    LeaguesManager::Instance()->OnLeaveGuildClicked(kNightOwls, false);
    Settle();
    EXPECT_FALSE(Sees("Wait_Window")) << trick;
    EXPECT_FALSE(Clubs()->MyGuild());
    EXPECT_THAT(Text("LeaguesError_Window"), HasSubstr("try again")) << trick;
    Tap("LeaguesError_Window/Card/Answers/First");
    Settle();
  }

  EXPECT_TRUE(Logged("WebException: 500"));

  // Nothing ever answers this one, and other notices pass it by.
  LeaguesUIManager::Instance()->ShowWaitNext("Wait", LeaguesNotifyType::OnMyGuildUpdate);
  // The window is still there after 20 + 1 seconds and gone after 26, so its limit lies between.
  // The notice of another kind, sent at 20 seconds, may neither close it nor start its time
  // afresh.
  Wait(20);
  Notify(LeaguesNotifyType::OnDataUpdate);
  Wait(1);
  EXPECT_TRUE(Sees("Wait_Window"));
  Wait(5);
  EXPECT_FALSE(Sees("Wait_Window"));
}

TEST_F(ClubEntryTest, ALevelPaysTheDaysRewardOnceAndGetsItsMusicBack) {
  Clubs()->JoinGuild(kNightOwls);
  Settle();
  Enter(SceneType::Game);
  LeaguesManager::ContributePointsFromWinnings(5, {}, false, true);
  Settle();
  // Read before the tap, as the sum that must be added exactly once. The button is tapped twice
  // below.
  const Decimal reward = Clubs()->DailyRewardAmount;
  ASSERT_GT(reward, 0);
  Tap("ClubInLevel");
  Do("idle");
  Tap("ClubInLevel");
  Do("idle");
  EXPECT_EQ(coins(), kCoins + reward);
  Do("gone ClubInLevel/Reward");
  EXPECT_FALSE(Sees("WGLeaguesLoadingPopup"));

  // With the reward taken, the same button now leads into the clubs. Leaving them must bring back
  // the level and its music, with no second payment.
  Tap("ClubInLevel");
  Tap("LeaveClubs");
  Wait(3);
  EXPECT_EQ(coins(), kCoins + reward);
  EXPECT_EQ(WGAudioController::Instance()->music->CurrentType(), MusicType::Gameplay);
  EXPECT_TRUE(SceneDictator::IsInGameScene());
}

TEST_F(ClubEntryTest, WhoHasLeftHisClubStillTakesTheDaysReward) {
  Clubs()->JoinGuild(kNightOwls);
  Settle();
  LeaguesManager::ContributePointsFromWinnings(5, {}, false, true);
  Settle();
  const Decimal reward = Clubs()->DailyRewardAmount;
  ASSERT_GT(reward, 0);
  // Removing his own profile is how the player leaves. The reward earned before that must still be
  // paid.
  Clubs()->RemoveGuildMember(Clubs()->MyProfile());
  Settle();
  ASSERT_FALSE(Clubs()->MyGuild());
  Enter(SceneType::Game);
  Tap("ClubInLevel");
  Do("idle");
  EXPECT_EQ(coins(), kCoins + reward);
}

TEST_F(ClubEntryTest, TheTeaserShowsTheBenefitsWhichLeadToTheHelpAndToTheClubs) {
  Enter(SceneType::Game);
  LeaguesManager::ContributePointsFromWinnings(5);
  Do("until ClubInLevel/Reward");
  Tap("ClubInLevel");
  Tap("WGLeaguesBenefitsWindow/Card/Info");
  // Without a club the points earn only the teaser: the button shows a reward, but the amount
  // stays 0 and the coins at the end are unchanged.
  EXPECT_EQ(Clubs()->DailyRewardAmount, 0);
  Tap("LeaguesHelp_Window/Card/Close");
  Tap("JoinAClub");
  Do("until NoClub");
  EXPECT_EQ(coins(), kCoins);
}

TEST_F(ClubEntryTest, WhoIsLetInAfterARestartIsWelcomedByThatClub) {
  constexpr int kPrivateClub = 6;
  Clubs()->GetGuildAndMembers(kPrivateClub);
  Settle();
  Clubs()->JoinGuild(kPrivateClub);
  Settle();
  Restart();
  Settle();
  OpenClubs();
  // Nothing is tapped from here on. The news that the club has let him in must reach the open
  // screen by itself.
  Do("clock +1h");
  Wait(51);
  Do("until Tour");
  EXPECT_THAT(Text("LeaguesWelcome_Window"), HasSubstr("Lucky Letters"));
}

TEST_F(ClubEntryTest, TheTourVisitsEachControlAndPutsItBack) {
  OpenClubs();
  Tap("OpenClubs/Rows/Club");
  Tap("Join");
  Tap("Tour");
  Do("until RacePage");
  Settle();
  for (const std::string page :
       {"RacePage/Details", "MultiplierPage/Multiplier", "MembersPage/MembersTab",
        "LevelPage/LevelDetails", "StandingsPage/StandingsTab", "ChatPage/ChatTab"}) {
    ASSERT_TRUE(Sees(page)) << page;
    // On the members' page the tab is only highlighted, so the list is not open yet. Tapping the
    // highlight opens it, it stays through the level and standings pages, and the tap on the
    // standings tab hides it before the chat page.
    EXPECT_EQ(Sees("MemberList"), page.starts_with("Level") || page.starts_with("Standings"));
    Tap("Highlight");
  }
  Settle();
  EXPECT_FALSE(Sees("LeaguesTutorial_Window"));
  // The full paths matter: the highlighted controls must be back under their own parents, not
  // merely somewhere on the screen.
  EXPECT_TRUE(Sees("MyClub/Details/Multiplier"));
  EXPECT_TRUE(Sees("Panel/Chat"));
  EXPECT_FALSE(Sees("Busy"));
}
