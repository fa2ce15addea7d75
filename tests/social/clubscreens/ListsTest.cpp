// Finding, joining, founding and editing clubs, and who may do what to a member.

#include "app/player/Prefs.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/TextField.h"
#include "social/clubs/LeaguesEconomy.h"
#include "social/clubscreens/form/LeaguesUICreateGuildView.h"
#include "social/clubscreens/lists/LeaguesUIGuildGridItem.h"
#include "social/clubscreens/members/LeaguesUIMemberGridItem.h"
#include "social/clubscreens/scene/LeaguesUIManager.h"
#include "tests/social/clubscreens/ClubScreensTest.h"

using ClubListsTest = ClubScreensTest;

// Takes the player through the lists and forms of the clubs: search, invitations, ranking,
// founding, editing, the member list and leaving. Many tests count the requests that reached the
// server, because a refused action must be stopped in the game and a permitted one sent just once.
// Others change the shared club data directly and send a notice, so that the open views redraw
// without a server answer. OpenClubs(), OpenAsMember() and OpenAsLeader() set the role from which
// a test starts.
TEST_F(ClubListsTest, TheSearchBeginsAtTwoLetters) {
  OpenClubs();
  Tap("SearchTab");
  Tap("SearchField");
  Do("type n");
  Settle();
  EXPECT_EQ(RequestsTo("/search"), 0);
  EXPECT_FALSE(Sees("Matches/Rows/Club"));
  // The field now holds "nI", which finds "Night Owls" whatever the case of its letters. "Tea and
  // Tiles" has no such pair.
  Do("type I");
  Settle();
  EXPECT_EQ(RequestsTo("/search"), 1);
  EXPECT_THAT(Text("Matches/Rows"), HasSubstr("Night Owls"));
  EXPECT_THAT(Text("Matches/Rows"), Not(HasSubstr("Tea and Tiles")));
  // Nothing is typed meanwhile, so the second request is the open search refreshing itself.
  Wait(51);
  Settle();
  EXPECT_EQ(RequestsTo("/search"), 2);
}

TEST_F(ClubListsTest, AClubsWindowSaysWhyItCannotBeJoined) {
  constexpr int kDemanding = 4, kPrivate = 6;
  OpenClubs();
  const auto show = [&](int id) {
    LeaguesUIManager::Instance()->ShowGuildInfoPopup(id);
    Settle();
    // Settled twice, since the answer to one request may set off another before the window is
    // complete.
    Settle();
  };
  show(kDemanding);
  EXPECT_EQ(Text("Needed"), "500");
  // Does() only reports whether the tap was possible, so a button that refuses it does not fail
  // the test. What counts is that no request goes out.
  Does("tap Join");
  Settle();
  EXPECT_EQ(RequestsTo("/join"), 0);
  Tap("Close");

  show(kNightOwls);
  // The club fills up after its window has opened, so the tap itself has to notice it and send
  // nothing.
  Clubs()->GetGuild(kNightOwls)->MemberCount = Clubs()->GetGuild(kNightOwls)->maximumMembers;
  Tap("Join");
  Do("until \"Club is full!\"");
  EXPECT_EQ(RequestsTo("/join"), 0);
  Tap("Close");

  show(kPrivate);
  Tap("\"REQUEST JOIN\"");
  Do("until \"Join request successful!\"");
  Tap("\"OK\"");
  // Opened anew, the window must remember the request and not offer to send it again.
  show(kPrivate);
  EXPECT_EQ(Text("Join"), "REQUESTED");
}

// So his other devices take the club over. He joins only when the window that he tapped has closed.
TEST_F(ClubListsTest, WhoJoinsAClubHasDoneSomething) {
  OpenClubs();
  Tap("OpenClubs/Rows/Club");
  Settle();
  const int deeds = Prefs::GetInt("save_deeds");
  Tap("Join");
  Do("until MyClub");
  EXPECT_EQ(Prefs::GetInt("save_deeds"), deeds + 1);
}

TEST_F(ClubListsTest, AnInvitationLeadsIntoItsClub) {
  Wait(52);
  Do("clock +2d");
  Wait(52);
  OpenClubs();
  ASSERT_FALSE(Clubs()->GuildsInvited().empty());
  const std::string host = Clubs()->GuildsInvited()[0]->Name;
  Tap("InvitesTab");
  // Holds the answer back until LetGo(), so that the wait window can be seen while the request is
  // on its way.
  server().Next(R"({"path": "/api/league/memberships", "wait": 1000})");
  Tap("Accept");
  Wait(1);
  EXPECT_TRUE(Sees("Wait_Window"));  // or he would tap again and again
  server().LetGo();
  Do("until Greeting");
  EXPECT_THAT(Text("Greeting"), HasSubstr(host));
  EXPECT_EQ(Text("MyClub/Badge/Name"), host);
}

TEST_F(ClubListsTest, TheRankingMarksWhoGoesUpAndDownAndOpensOnlyTheOwnClub) {
  OpenAsMember();
  Tap("Race");
  Settle();
  const auto rows = Scenes::FindAll<LeaguesUIGuildGridItem>();
  const auto clubs = Clubs()->GuildsInMyTier();
  ASSERT_GE(rows.size(), 12u);
  for (size_t i = 0; i < rows.size(); ++i) {
    // The first two rows, 0 and 1, are the places that go up.
    EXPECT_EQ(rows[i]->up_arrow_promotion->active(), i < 2);
    EXPECT_FALSE(rows[i]->down_arrow_demotion->active());  // there is no tier below this one
    if (clubs[i]->ServerId != kNightOwls) rows[i]->OnClickGuildItem();
  }
  Settle();
  EXPECT_FALSE(Sees("ClubInfo_Window"));

  // All clubs are moved to tier 1, which has no tier above it. The up arrows must go, and the rows
  // from index 11 on get the down arrow. At least 12 rows were asserted, so one row or more must
  // show it.
  for (const GuildPtr& club : clubs) club->tier = 1;
  Notify(LeaguesNotifyType::OnGuildListUpdate);
  Wait(1);
  for (size_t i = 0; i < rows.size(); ++i) {
    EXPECT_FALSE(rows[i]->up_arrow_promotion->active());
    EXPECT_EQ(rows[i]->down_arrow_demotion->active(), i >= 11);
  }
}

TEST_F(ClubListsTest, FoundingNeedsANameAndCanBeTriedAgainAfterARefusal) {
  OpenClubs();
  Tap("CreateTab");
  Tap("Found");
  Do("until \"Club requires a name.\"");
  Tap("ClubName");
  Do("type Larks");
  Tap("ClubImage");
  Tap("Avatar_5");
  Tap("Requirement");
  Tap("Option_1");

  // The first attempt is refused by the server and may cost nothing.
  server().Next(
      R"({"path": "/api/league/clubs", "body": "{\"success\": false, \"errors\": [\"No\"]}"})");
  Tap("Found");
  Tap("LeaguesError_Window/Card/Answers/First");
  Settle();
  EXPECT_EQ(coins(), kCoins);

  // Nothing is entered again: the form must have kept the name, the picture and the requirement
  // through the refusal, as the checks below show.
  Tap("Found");
  Do("until MyClub");
  Settle();
  // The founder is not greeted like someone who has joined.
  EXPECT_FALSE(Sees("LeaguesWelcome_Window"));
  EXPECT_EQ(Text("MyClub/Badge/Name"), "Larks");
  EXPECT_EQ(Clubs()->MyGuild()->AvatarId, 5);
  EXPECT_EQ(Clubs()->MyGuild()->requiredVIPLevel, 500);
  EXPECT_EQ(coins(), kCoins - LeaguesEconomy::CostToCreate);
  EXPECT_TRUE(Sees("Track/Racer"));
}

TEST_F(ClubListsTest, TooFewCoinsForAClubLeadToTheStore) {
  // One coin short of the price. The store must open before any request to found the club is sent.
  App::Player()->SetCredits(LeaguesEconomy::CostToCreate - 1);
  OpenClubs();
  Tap("CreateTab");
  Tap("ClubName");
  Do("type Larks");
  Tap("Found");
  Do("gone NoClub");
  EXPECT_EQ(RequestsTo("POST /api/league/clubs"), 0);
}

TEST_F(ClubListsTest, TheLeaderEditsFieldByFieldAndOnlyChangesAreSent) {
  OpenAsLeader();
  Tap("Options");
  Tap("EditClub");
  Tap("ClubName");
  Tap("Motto");
  Settle();
  // Going from one field to the next without changing either must send nothing.
  EXPECT_EQ(RequestsTo("PUT /api/league/clubs"), 0);
  Do("type Up early");
  Do("key Return");
  Settle();
  EXPECT_EQ(RequestsTo("PUT /api/league/clubs"), 1);
  EXPECT_EQ(Text("Note"), "CHANGES SAVED");

  // A name of blanks counts as none. It is refused in the form, so the number of requests stays at
  // 1 and the motto saved before is kept.
  Find<LeaguesUICreateGuildView>()->OnClubNameChanged("  ");
  Settle();
  EXPECT_EQ(Text("Note"), "Club requires a name.");
  EXPECT_EQ(RequestsTo("PUT /api/league/clubs"), 1);
  EXPECT_EQ(Clubs()->MyGuild()->Motto, "Up early");
}

TEST_F(ClubListsTest, TheControlsOfferWhatTheRolesAllow) {
  OpenAsMember();
  Tap("MembersTab");
  Settle();
  const ProfilePtr other = Clubs()->GetGuildMember(Clubs()->MyGuild()->GetMembers()[0]->ServerId);
  enum Role { kMember, kCoLeader, kLeader };
  // Each case holds the player's role, the other's role and the first letters of the controls
  // offered: kick, promote, demote. A co-leader may only kick plain members. A leader may kick
  // both, promote a member and demote a co-leader.
  const std::tuple<Role, Role, std::string> cases[] = {
      {kMember, kMember, ""},   {kCoLeader, kMember, "K"}, {kCoLeader, kCoLeader, ""},
      {kCoLeader, kLeader, ""}, {kLeader, kMember, "KP"},  {kLeader, kCoLeader, "KD"}};
  for (const auto& [mine, theirs, offered] : cases) {
    Clubs()->SetIsMaster(mine == kLeader);
    Clubs()->SetIsOfficer(mine == kCoLeader);
    other->GuildMaster = theirs == kLeader;
    other->Officer = theirs == kCoLeader;
    Tap("MemberList/Rows/Member");
    Wait(0.2);
    // A tap beside the menu 0.2 seconds after it opened is ignored, so the menu must still be
    // there 0.6 seconds later. The same tap then closes it.
    Tap(Vec2{0, 900});  // so soon it closes nothing
    Wait(0.6);
    EXPECT_EQ(
        Concat(Sees("Kick") ? "K" : "", Sees("Promote") ? "P" : "", Sees("Demote") ? "D" : ""),
        offered)
        << mine << " on " << theirs;
    // Where nothing is offered there is no menu to close.
    if (Sees("Kick")) Tap(Vec2{0, 900});
    Wait(0.5);
    EXPECT_FALSE(Sees("Kick"));
  }
}

TEST_F(ClubListsTest, RequestsComeFirstAndAFullClubAcceptsNone) {
  OpenAsLeader();
  const GuildPtr club = Clubs()->MyGuild();
  const auto asking = std::make_shared<Profile>();
  asking->ServerId = 77;
  asking->Name = "Knock";
  club->AddInviteRequest(std::make_shared<GuildJoinRequest>(asking, club));
  // Full by its count, though only the leader is in the list. The button must go by the count, so
  // the request shows FULL and cannot be accepted.
  club->MemberCount = club->maximumMembers;  // more than are known
  Tap("MembersTab");
  Wait(1);
  const auto rows = Scenes::FindAll<LeaguesUIMemberGridItem>();
  // One row for the request and one for the leader. The pattern below also fixes their order, the
  // request first.
  ASSERT_EQ(rows.size(), 2u);
  EXPECT_THAT(Text("MemberList/Rows"), testing::ContainsRegex("!.*Knock.*FULL.*1.*LEADER"));
  EXPECT_FALSE(rows[0]->acceptInviteButton->interactable());
  EXPECT_FALSE(rows[0]->inactiveImage->active()) << "who knocks is here right now";

  club->pendingRequests.clear();
  Notify(LeaguesNotifyType::OnGuildMembersUpdate);
  Wait(1);
  EXPECT_EQ(Scenes::FindAll<LeaguesUIMemberGridItem>().size(), 1u);
}

TEST_F(ClubListsTest, LeavingAsksFirst) {
  OpenAsMember();
  Tap("Options");
  Do("until LeaveClub");
  // A plain member gets the way out but not the editing.
  EXPECT_FALSE(Sees("EditClub"));
  Tap("LeaveClub");
  Tap("\"YES, LEAVE CLUB\"");
  Do("until \"You have left your club.\"");
  Tap("\"JOIN ANOTHER CLUB\"");
  Settle();
  EXPECT_TRUE(Sees("OpenClubs/Rows/Club"));
  // Without a club there are no standings of his own to show, so even a direct call must end at
  // the page for players without one.
  LeaguesUIManager::Instance()->ShowTierStandingsContainer();
  EXPECT_TRUE(Sees("NoClub"));
}
