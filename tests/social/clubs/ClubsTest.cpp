// The game's side of the clubs against the real server.

#include "app/GameTypes.h"
#include "app/NotificationCenter.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/due/Orders.h"
#include "app/due/Winnings.h"
#include "app/player/CKeystash.h"
#include "app/player/Ledger.h"
#include "app/player/Player.h"
#include "app/player/WholePlayer.h"
#include "economy/golden/VazezeZudozaZuvivir.h"
#include "engine/data/Clock.h"
#include "engine/scene/Scenes.h"
#include "net/ServerHandler.h"
#include "social/clubs/ClubScreens.h"
#include "social/clubs/LeaguesManager.h"
#include "social/clubs/LeaguesTracker.h"
#include "social/identity/SocialManager.h"
#include "tests/support/GameTest.h"
#include "tests/support/GetOn.h"
#include "ui/popups/WGMessagePopup.h"
#include "ui/windows/WGWindowManager.h"

using namespace KVQ::Social;
using namespace KVQ::Social::Leagues;
using testing::ElementsAre;

namespace {

using Notes = std::vector<std::string>;
// Night Owls on the server, which takes a newcomer at once; the tests on taken names and refusals
// rely on that name.
constexpr int kOpenClub = 1;

// Takes down what the screens would show, and clears it as they do.
struct Listener : Component, ClubScreens {
  // The notes hold calls to the screens, the notices hold names from the NotificationCenter, each
  // in order of arrival.
  Notes notes, notices;

  // Only news that stays pending in the store goes through here. Without the clearing, the next
  // poll could report it again, and tests that expect one note would count several.
  void Show(const char* what) {
    notes.push_back(what);
    LeaguesManager::DAO()->statusChangeToShowThisSession = GuildStateChange::none;
    LeaguesManager::DAO()->needToShowSeasonResultsThisSession = false;
  }
  void OnGuildJoinSuccess(bool created) override {
    notes.push_back(created ? "created" : "joined");
  }
  void OnRemovedFromGuild() override { Show("removed"); }
  void OnLeftGuild() override { Show("left"); }
  void OnSeasonRollover() override { Show("season"); }
  void OnBecameMaster() override { Show("leader"); }
  void OnBecameOfficer() override { Show("co-leader"); }
  void OnGotGuildInvite() override { notes.push_back("asked"); }
  // The comma notes the error first and then returns null, so no popup is ever opened here.
  WGMessagePopup* ShowErrorWindow() override { return notes.push_back("error"), nullptr; }
  WGMessagePopup* ShowMessageNext() override { return nullptr; }
  void ShowWaitNext(std::string_view, LeaguesNotifyType) override { notes.push_back("wait"); }
  void Hear(Notification& notice) { notices.push_back(notice.name); }
};
// These are the same two names that Listen subscribes to; another notice has to be added in both
// places.
DESCRIBE_AS("ClubsTest.Listener", Listener, Component) {
  Function("OnMyGuildChatUpdate", &Listener::Hear);
  Function("OnLeaguesRequestFailed", &Listener::Hear);
}

// Rewards, gifts and multipliers all answer that they are not in coins, which leaves gems.
struct InGems : MetaGameBehavior {
  SceneType getActiveSceneType() const override { return TypeOfActiveSceneByName(); }
  bool leaguesRewardsCoins() const override { return false; }
  bool leaguesContributeCostCoins() const override { return false; }
  bool leaguesMultiplierCostCoins() const override { return false; }
};
// Tied to Numberfill alone, so a test has to choose that game before Begin to get it.
const GameTypes::Entry inGems({.id = GameId::Numberfill,
                               .metaGameBehavior = GameTypes::Make<MetaGameBehavior, InGems>});

// Runs the game's side and the real server together. Begin comes first, then usually Join; Settle
// lets requests and their answers pass, Poll asks for the club anew, and Again restarts the game
// on what it has saved. Other speaks to the server directly, as another player or device would, so
// the game learns of it only by its own asking.
class ClubsTest : public GameTest {
 protected:
  // The answer is shared by all tests in the process, so it must not stay set for the next one.
  ~ClubsTest() override { ClubScreens::Open().answer = nullptr; }

  void Begin() {
    // A Saturday: the season has its ranking, and ends within two days.
    StartServer().Ask("POST", "/local/clock", R"({"now": "2031-03-08T12:00:00Z"})");
    // Set before Start, so that the game comes up with this level already.
    player().SetLevel(30);
    Start();
    Settle();
  }
  void Again() {
    Restart();
    Settle();
  }
  void Settle() {
    // An answer may set off another request, so one round would not be enough; the frames give
    // each new request the chance to go out before "idle".
    for (int round = 0; round < 3; ++round) {
      Frames(5);
      Do("idle");
    }
  }
  void Poll() {
    store().FetchMyClub();
    Settle();
  }
  void Join(int club) {
    store().JoinGuild(club);
    Settle();
    // A failed ASSERT ends only this helper, not the test that called it. The method also hides
    // the free Join for texts, hence ::Join further down.
    ASSERT_EQ(store().MyGuildServerId(), club);
  }
  Listener& Listen() {
    auto* const listener = SceneObject::Make("Listener")->Add<Listener>();
    NotificationCenter::DefaultCenter()->AddObserver(
        listener, {"OnMyGuildChatUpdate", "OnLeaguesRequestFailed"});
    // The listener is looked up at each call instead of being captured, so none that went with its
    // scene is used. After Again a test has to call Listen once more to hear anything.
    ClubScreens::Open().answer = []() -> ClubScreens* { return Scenes::FindFirst<Listener>(); };
    return *listener;
  }
  // Another player, on the same server.
  Json Other(std::string_view method, std::string_view path, std::string_view body = {}) {
    return JsonOf(server().Ask(method, path, body).body);
  }
  // The stars go into the save, and the call below makes club points of them; SetStars alone
  // stands only for the golden currency.
  void Earn(int apples) {
    player().SetStars(player().stars() + apples);
    VazezeZudozaZuvivir::OnAppleAwarded(apples);
  }
  // Results are added in the order in which they are told, which need not be the order of the
  // requests: a refusal on the spot comes before an earlier request's answer.
  LeaguesDataController::ResultAction Note() {
    return [this](bool success) { results_.push_back(success); };
  }
  static LeaguesDataController& store() { return *LeaguesManager::DAO(); }

  std::vector<bool> results_;
};

TEST_F(ClubsTest, ANewcomerGetsANameFindsClubsJoinsAndTalks) {
  Begin();
  EXPECT_EQ(store().MyProfile()->Name, player().properties->profile_name);
  EXPECT_NE(SocialManager::ProfileName(), "Player");
  EXPECT_GT(store().GuildsToJoin().size(), 10u);
  EXPECT_EQ(store().GuildsInvited().size(), 1u);
  EXPECT_GT(LeaguesManager::GetSeasonTimeRemaining(), TimeSpan());
  // One letter is too short to search for and is refused at once; the longer name is found
  // whatever its case.
  EXPECT_FALSE(store().GetGuildsByName("r"));
  store().GetGuildsByName("rOYAL");
  store().RequestGuildsByTier(1);
  Settle();
  EXPECT_GT(store().GetKnownGuildsByName("Royal").size(), 5u);
  EXPECT_EQ(store().GuildsInSearchedTier().at(0)->tier, 1);

  Listener& screens = Listen();
  // With no club yet, this call joins the one it is given.
  LeaguesManager::Instance()->OnLeaveGuildClicked(kOpenClub, false);
  Settle();
  EXPECT_EQ(screens.notes, (Notes{"wait", "joined"}));
  EXPECT_EQ(std::ssize(store().MyGuild()->members), store().MyGuild()->MemberCount);
  EXPECT_GT(store().GuildsInMyTier().size(), 11u);
  EXPECT_EQ(Lines("tracked Leagues Join Club").size(), 1u);

  store().SendChatMessage("Hello!");
  Settle();
  EXPECT_EQ(store().MyGuild()->chat.back(), SocialManager::ProfileName() + ": Hello!");
  const size_t lines = store().MyGuild()->chat.size();
  Do("clock +30s");
  Wait(31);
  Settle();
  EXPECT_GT(store().MyGuild()->chat.size(), lines) << "somebody has answered";

  Again();
  EXPECT_TRUE(LeaguesManager::IsAvailableAndInGuild());
  Listen();
  LeaguesManager::Instance()->OnLeaveGuildConfirm();
  Settle();
  EXPECT_FALSE(store().MyGuild());
  const std::vector<Json> left = Lines("tracked Leagues Leave Club");
  ASSERT_EQ(left.size(), 1u);
  EXPECT_THAT(left[0].Write(), testing::HasSubstr(R"("Was Kicked":false)"));
}

TEST_F(ClubsTest, WhoComesBackSoonHasTheClubAsItIsNow) {
  Begin();
  Join(kOpenClub);
  // Makes a user for the device, lets him join and returns the id of his membership, by which the
  // member list is searched.
  const auto join = [this](std::string_view device) {
    const Json user = Other("POST", "/api/users", Json().Set("device", device).Write())["user"];
    return Other("POST", Concat("/api/league/clubs/", kOpenClub, "/join/"),
                 Json().Set("user_id", user["id"]).Write())["myself"]["id"]
        .Int();
  };
  const auto knows = [this](int member) {
    Do("wait 2");
    Settle();
    return store().MyGuild()->members.Find(member) != nullptr;
  };
  const int ann = join("a");
  // Shows that waiting alone brings no news; otherwise the three checks after this one would prove
  // nothing.
  EXPECT_FALSE(knows(ann));
  Do("leave +1m");
  EXPECT_TRUE(knows(ann));
  const int ben = join("b");
  Enter(SceneType::Lobby);
  EXPECT_TRUE(knows(ben));
  const int eve = join("c");
  // The scene changes before this answer is in, and the club still has to end up current.
  store().FetchMyClub();
  Scenes::Register("Next", [] {});
  Scenes::Load("Next");  // as the lobby comes while the first answers are still on their way
  EXPECT_TRUE(knows(eve));
}

TEST_F(ClubsTest, WhatOthersDoToThePlayerIsShownOnce) {
  Begin();
  const std::string user =
      Other("POST", "/api/users", R"({"device": "other"})")["user"]["id"].Text();
  const Json founded =
      Other("POST", "/api/league/clubs/",
            Format(R"({"user_id": "{0}", "guild": {"name": "Theirs", "private": true}})", user));
  const int club = founded["guild"]["id"].Int(), leader = founded["myself"]["id"].Int();
  const std::string path = Concat("/api/league/clubs/", club),
                    from = Concat("?user_id=", user, "&membership_id=", leader);
  Listener& screens = Listen();
  store().GetGuildsByName("Theirs");
  Settle();
  // The club is private, so this only files a request; its leader reads the id below and accepts
  // it.
  store().JoinGuild(club);
  Settle();
  // A bare 0 can also convert to a null pointer; size_t{0} is plainly an index.
  const int request = Other("GET", path + from)["invites"][size_t{0}]["id"].Int();
  Other("POST", Concat("/api/league/invites/", request, "/accept/", from), "{}");
  // Nothing is asked for here by hand: the game has to find out by itself that it was let in.
  Wait(51);
  Settle();
  EXPECT_EQ(store().MyGuild()->members.size(), 2u);
  Other("POST", Concat(path, "/co_leaders/", from, "&co_leader_membership_id=", store().MyId),
        "{}");
  // Polled twice, because the promotion is still true the second time and must not be told again.
  Poll();
  Poll();
  EXPECT_EQ(screens.notes, (Notes{"asked", "joined", "co-leader"}));

  // Removed behind the game's back; the restarted game has to notice, and to say so once in two
  // rounds.
  Other("DELETE", Concat(path, "/members/", from, "&membership_id_to_remove=", store().MyId));
  Again();
  Listener& later = Listen();
  for (int polls = 0; polls < 2; ++polls) {
    store().UpdateEligibleGuildsToJoin();
    Settle();
  }
  EXPECT_EQ(later.notes, Notes{"removed"});
}

// It came along with the save of the device that owes them, and goes out from there as well.
TEST_F(ClubsTest, AnOrderOfAnotherDeviceTakesNothingOffThePointsThatThisOneOwes) {
  Begin();
  LeaguesManager::cachedPoints = 12;
  const auto settle = [](const Json& body) {
    // Calls the handler directly, as if the server had just confirmed an order of 5 points. Only
    // one that carries this device's own id brings the 12 down to 7.
    Orders::SettledLate().Run({.path = "/api/league/clubs/non_club_points", .body = body},
                              Json().Set("success", true));
    return LeaguesManager::cachedPoints;
  };
  EXPECT_EQ(settle(Json().Set("points", 5).Set("device", "another")), 12);
  EXPECT_EQ(settle(Json().Set("points", 5).Set("device", Ledger::Device())), 7);
}

TEST_F(ClubsTest, PointsThatWaitHereAreOfferedOnlyByWhoHasWonThem) {
  Begin();
  const std::string ann = player().id;
  LeaguesManager::cachedPoints = 12;
  LeaguesManager::SaveCachedPoints();
  // Bob comes before and after Ann: he must not see her 12, and his being there must not wipe them
  // out for her.
  for (const auto& [id, points] : {std::pair<std::string, int>("bob", 0), {ann, 12}, {"bob", 0}}) {
    WholePlayer::StartAnewAs(id, &WholePlayer::Save, false, {});
    Kill();
    LeaguesManager::LoadCachedPoints();
    EXPECT_EQ(LeaguesManager::cachedPoints, points) << id;
  }
}

TEST_F(ClubsTest, WhoSignsOutLeavesNoPointsBehind) {
  Begin();
  Join(kOpenClub);
  const Decimal before = store().MyProfile()->leaguePoints;
  Do("offline on");
  Earn(5);
  // Tried while offline, so the 5 may already be part of an order when the 4 come on top. Both
  // have to arrive, 9 in all, and neither twice.
  store().UpdateMyProfileInfo(true);
  Settle();
  Earn(4);
  Do("offline off");
  LeaguesManager::Instance()->OnServerImportResponded();
  Wait(5);  // somebody else may sign in soon
  EXPECT_EQ(LeaguesManager::cachedPoints, 0);
  EXPECT_EQ(store().MyProfile()->leaguePoints, before + 9);
}

// Another device took the save over while they were under way, and now its save counts.
TEST_F(ClubsTest, PointsThatCameBackAsAnOpenOrderTakeNothingOffTheNext) {
  Begin();
  Earn(5);
  // Taken before Settle, while the 5 points are still an open order.
  const Json open = CKeystash::GetJson("orders_open");
  EXPECT_EQ(open.size(), 1u);
  Settle();
  Earn(3);
  // Puts the old order back, as a save from another device would. The server has counted it
  // already, so it adds nothing, and it must not eat the new 3 either: 5 + 3 = 8.
  CKeystash::SetJson("orders_open", open);
  Again();
  EXPECT_EQ(store().MyProfile()->leaguePoints, 8);
}

TEST_F(ClubsTest, WhatWasRefusedOnOneDeviceIsRefusedOnTheNext) {
  Begin();
  Join(kOpenClub);
  player().SetCredits(100'000);
  const auto points = store().MyProfile()->leaguePoints;
  // The 500 are affordable here, so it is the server that refuses the step of 100, and the price
  // comes back.
  store().ContributeMultiplier(1, Decimal(100), 500, {});  // more than there is
  const Json open = CKeystash::GetJson("orders_open");
  EXPECT_EQ(open.size(), 1u);
  Settle();
  EXPECT_EQ(player().credits(), 100'000);
  for (int i = 0; i < 2; ++i) {
    // The order returns twice, though it was refused and refunded. Each time it has to be closed
    // again, with the credits still at 100,000: no second price and no second refund.
    CKeystash::SetJson("orders_open", open);
    Again();
    EXPECT_EQ(CKeystash::GetJson("orders_open").size(), 0u);
  }
  EXPECT_EQ(player().credits(), 100'000);
  EXPECT_EQ(store().MyProfile()->leaguePoints, points);
}

TEST_F(ClubsTest, PointsArriveOnceWhateverGetsLost) {
  Begin();
  Join(kOpenClub);
  server().Next(R"({"path": "/api/league/clubs/1/points", "lost": true})");
  Earn(5);  // counted, but the game does not hear so
  Settle();
  Earn(7);
  Frame();
  // The 5 stay on the list until an answer confirms them, so with the new 7 there are 12. After
  // the restart the server must hold 12 as well, not 17.
  EXPECT_EQ(LeaguesManager::cachedPoints, 12);
  EXPECT_TRUE(Logged("WebException"));
  Again();
  EXPECT_EQ(store().MyProfile()->leaguePoints, 12);
  EXPECT_EQ(LeaguesManager::cachedPoints, 0);

  Wait(31);
  Earn(3);
  // The order under way holds only the 3, so its answer takes off 3 and leaves these 4 for the
  // next round. Together they make 12 + 3 + 4 = 19.
  Earn(4);  // while those are under way
  LeaguesManager::FlushGCContributions();
  Settle();
  EXPECT_EQ(LeaguesManager::cachedPoints, 4);
  Enter(SceneType::Lobby);
  Settle();
  EXPECT_EQ(store().MyProfile()->leaguePoints, 19);
  Earn(2);
  // Quitting here, and leaving below, have to send what is waiting without the usual delay.
  LeaguesManager::Instance()->OnQuit();
  Settle();
  EXPECT_EQ(LeaguesManager::cachedPoints, 0);
  Earn(2);
  Do("leave");
  Do("idle");
  Frame();
  EXPECT_EQ(LeaguesManager::cachedPoints, 0);

  Again();
  const Decimal coins = player().credits();
  // Each day with points is worth 15. Only the last is left to collect; the ones before are paid
  // by themselves, so the coins rise by 45, three days' worth with the one before this loop.
  for (int day = 0; day < 2; ++day) {
    Do("clock +1d");
    Earn(1);
    Wait(31);
    Settle();
  }
  EXPECT_EQ(store().CollectDailyReward(), 15);
  EXPECT_TRUE(Winnings::Abandoned().empty()) << "he has had the first without a word";
  Frame();
  Again();
  EXPECT_EQ(store().CollectDailyReward(), 0);
  EXPECT_EQ(player().credits(), coins + 45);
}

TEST_F(ClubsTest, ARewardOfADayThatLiesAheadIsStillOffered) {
  Begin();
  Join(kOpenClub);
  const std::string start = ToText(Clock::utcNow());
  Do("clock +30d");
  Earn(1);
  Wait(31);
  Settle();
  const Decimal reward = store().DailyRewardAmount;
  ASSERT_GT(reward, 0);
  // The clock goes back to the start, so the reward now belongs to a day that is still to come.
  Do(Concat("clock ", start));
  Again();
  EXPECT_EQ(store().CollectDailyReward(), reward);
}

TEST_F(ClubsTest, EachDaysRewardComesOnceThoughTheDateWasAhead) {
  Begin();
  Join(kOpenClub);
  DateTime start = Clock::utcNow();
  // Day 1 is due although day 30 has been paid already, and both 0 and 30 are refused the second
  // time. So each day is remembered for itself; keeping only the latest date would lose day 1.
  for (const auto& [day, isDue] :
       {std::pair{0, true}, {30, true}, {0, false}, {1, true}, {30, false}, {31, true}}) {
    // Keeps time moving forward within a day. Six steps from noon stay clear of midnight, so day
    // numbers and dates agree.
    start += TimeSpan::FromHours(1);
    Do(Concat("clock ", start.AddDays(day)));
    Again();
    Earn(1);
    Wait(31);
    Settle();
    EXPECT_EQ(store().CollectDailyReward() > 0, isDue) << day;
  }
}

TEST_F(ClubsTest, TheApplesOfALevelBecomePoints) {
  Begin();
  Join(kOpenClub);
  Enter(SceneType::Game);
  // Does belongs to the fixture, so it is handed over inside a lambda.
  ASSERT_TRUE(GetPast([&](const std::string& command) { return Does(command); }, "solve"));
  Wait(3);
  Again();
  EXPECT_GT(player().stars(), 0);
  // Nothing else has given stars here, so the two counts must match exactly.
  EXPECT_EQ(store().MyProfile()->leaguePoints, player().stars());
}

TEST_F(ClubsTest, ASeasonsPrizeIsPaidOnce) {
  Begin();
  Join(kOpenClub);
  Earn(50'000);
  Settle();
  const std::string start = ToText(Clock::utcNow());
  Do("clock +7d");
  Again();  // and killed before it is collected
  Again();
  Listener& screens = Listen();
  // The news has to outlast both restarts and then come only once in three polls.
  for (int polls = 0; polls < 3; ++polls) Poll();
  EXPECT_EQ(screens.notes, (Notes{"season"}));
  EXPECT_TRUE(store().SeasonPromotion);
  EXPECT_EQ(store().LastSeasonGuildRanking.at(0)->ServerId, kOpenClub);
  EXPECT_EQ(store().SeasonMvpMembers.Values().at(0)->ServerId, store().MyId);

  const Decimal coins = player().credits();
  // Collected at once, then refused after a poll and after a restart; the server no longer lists
  // it either.
  EXPECT_EQ(store().CollectSeasonReward(), 100);
  Poll();
  EXPECT_EQ(store().CollectSeasonReward(), 0);
  Again();
  EXPECT_EQ(store().CollectSeasonReward(), 0);
  EXPECT_EQ(player().credits(), coins + 100);
  EXPECT_FALSE(Other("GET", "/api/league/clubs/?user_id=" + player().id).Has("season_rewards"));

  // The same season ends a second time. Its 100 are offered again, but what has been paid for it
  // is remembered: raised to 150, it brings only the missing 50.
  Do(Concat("clock ", start));  // it had been ahead
  Again();
  Do("clock +7d");
  Again();
  EXPECT_EQ(store().SeasonRewardAmount, 100);
  store().SeasonRewardAmount = 150;  // the club has ended better
  EXPECT_EQ(store().CollectSeasonReward(), 50);
  EXPECT_EQ(player().credits(), coins + 150);
}

TEST_F(ClubsTest, OnlyWhatTheServerAcceptsIsCharged) {
  Begin();
  Listener& screens = Listen();
  player().SetCredits(119);
  // A club costs 120, so with 119 the wish is refused on the spot, without asking the server.
  EXPECT_FALSE(store().PurchaseGuild(0, "Mine", "", false, 0, Note()));
  player().SetCredits(400);
  // The name is taken, so this refusal comes from the server, and the 400 stay whole.
  store().PurchaseGuild(0, "Night Owls", "", false, 0, Note());
  Settle();
  EXPECT_EQ(screens.notes, Notes{"error"});
  EXPECT_FALSE(store().Pref_CreatedGuild() || store().MyProfile()->GuildMaster);
  store().PurchaseGuild(0, "Mine", "", false, 0, Note());
  // Sent while "Mine" is still open: it is turned down immediately, so its false stands before the
  // true of the first. Only one price is taken, 400 - 120 = 280.
  store().PurchaseGuild(0, "Twice", "", false, 0, Note());
  Settle();
  EXPECT_THAT(std::exchange(results_, {}), ElementsAre(false, false, false, true));
  EXPECT_EQ(player().credits(), 280);

  // Once the server says no, once it fails altogether; both times the 250 have to stay with the
  // player.
  for (const char* trick : {R"("body": "{\"success\": false}")", R"("status": 500)"}) {
    server().Next(Concat(R"({"path": "/api/league", )", trick, "}"));
    store().ContributeCoins(250, Note());
    Settle();
  }
  EXPECT_TRUE(Logged("WebException"));
  EXPECT_THAT(std::exchange(results_, {}), ElementsAre(false, false));
  EXPECT_EQ(player().credits(), 280);

  server().Next(R"({"path": "/api/league", "merge": {"data_flush": true}})");
  store().ContributeCoins(250, Note());
  // While the 250 are on their way only 30 of the 280 are free, so this 50 fails first, and the
  // gift succeeds after it.
  store().ContributeMultiplier(3, Decimal("0.5"), 50, Note());  // not beside the 250
  Settle();
  EXPECT_THAT(results_, ElementsAre(false, true));
  EXPECT_EQ(player().credits(), 30);
  EXPECT_EQ(store().MyGuild()->GetLeagueContributedCoins(), 250);
  EXPECT_EQ(Lines("tracked Leagues Contribution").size(), 1u);
}

TEST_F(ClubsTest, AnOrderIsPaidAndDoneOnceThoughItsAnswerIsLost) {
  Begin();
  player().SetCredits(1120);
  store().PurchaseGuild(0, "Mine", "", false, 0);
  Settle();
  const std::string gifts = Concat("/api/league/clubs/", store().MyGuildServerId(), "/coins");
  // The answer is unreadable, so the game cannot know whether the gift counted. It reports false,
  // yet keeps the order open and sends it again later.
  server().Next(Json().Set("path", gifts).Set("body", "{").Write());  // it never got there
  store().ContributeCoins(250, Note());
  Settle();
  EXPECT_THAT(results_, ElementsAre(false));
  EXPECT_TRUE(Orders::IsOpen("/coins/"));
  Wait(16);
  Settle();
  EXPECT_FALSE(Orders::IsOpen("/coins/"));
  EXPECT_EQ(store().MyGuild()->GetLeagueContributedCoins(), 250);

  const std::string multipliers = Concat("/api/league/clubs/", store().MyGuildServerId());
  // This time the server has counted it and only the answer is missing. Sent again after the
  // restart, it must not count twice: 1.1, not 1.2.
  server().Next(Json().Set("path", multipliers).Set("lost", true).Write());
  store().ContributeMultiplier(1, Decimal("0.1"), 100, {});
  Settle();
  EXPECT_TRUE(Logged("WebException"));
  EXPECT_TRUE(Orders::IsOpen("/points_multiplier/"));
  Again();
  Settle();
  EXPECT_FALSE(Orders::IsOpen("/points_multiplier/"));
  EXPECT_EQ(store().MyGuild()->LeaguePointsMultiplier, Decimal("1.1"));
  // 1120 - 120 for the club - 250 - 100 = 650, each price taken once.
  EXPECT_EQ(player().credits(), 650);
}

TEST_F(ClubsTest, AGameMayCountInGems) {
  Choose(GameId::Numberfill);
  Begin();
  Join(kOpenClub);
  // Brings the gems to exactly 100 whatever he started with; 50 and 10 then leave 40, and the
  // coins must not move at all.
  player().AddGems(100 - player().gems(), "Test");
  const Decimal coins = player().credits();
  store().ContributeCoins(50, Note());
  store().ContributeMultiplier(1, Decimal("0.1"), 10, Note());
  Settle();
  EXPECT_EQ(player().gems(), 40);
  EXPECT_EQ(store().MyGuild()->LeaguePointsMultiplier, Decimal("1.1"));
  Do("clock +7d");
  Poll();
  const Decimal prize = store().CollectSeasonReward();
  EXPECT_GT(prize, 0);
  EXPECT_EQ(player().gems(), 40 + prize.ToInt());
  EXPECT_EQ(player().credits(), coins);
}

TEST_F(ClubsTest, WhatHeHasChangedHimselfOutlastsAnAnswerFromBefore) {
  Begin();
  const Listener& screens = Listen();
  // As things are now, but heard of only a second later.
  const auto ask = [this] {
    const std::string path = "/api/league/clubs/1";
    const std::string now = server().Ask("GET", Concat(path, "?user_id=", player().id)).body;
    server().Next(Json().Set("path", path).Set("wait", 1).Set("body", now).Write());
    store().GetGuildAndMembers(kOpenClub);
    Frames(30);
  };
  ask();
  // The late answer still shows him without a club; it must neither undo the joining nor look like
  // a removal.
  store().JoinGuild(kOpenClub);
  ASSERT_TRUE(Until([&] { return !screens.notes.empty(); }));
  Settle();
  EXPECT_EQ(screens.notes, Notes{"joined"});

  ask();
  store().MyProfile()->Name = "Robin";
  store().UpdateMyProfileInfo(true);
  ASSERT_TRUE(Until([] { return player().properties->profile_name == "Robin"; }));
  Settle();
  EXPECT_EQ(store().MyProfile()->Name, "Robin");

  // Here the old answer still has him as a member. He must not be put back, and the note is
  // "left", not "removed".
  ask();  // this one arrives before he hears that he has left
  store().RemoveGuildMember(store().MyProfile());
  Settle();
  EXPECT_FALSE(store().MyGuild());
  EXPECT_EQ(screens.notes, (Notes{"joined", "left"}));
}

// Else the club would keep it, and his other devices the price, should this one never come back.
TEST_F(ClubsTest, AGiftComesOnlyOnceTheServerHasTheSaveWithItsPrice) {
  Begin();
  Join(kOpenClub);
  player().SetCredits(1000);
  Settle();
  // Counts the gifts that reached the server, so that one held back can be told from one that was
  // refused.
  const auto gifts = [this] {
    return std::ranges::count_if(server().Requests(),
                                 [](const auto& request) { return Contains(request, "/coins"); });
  };
  // Spoils the answer to the save's upload. The gift waits for that, so no request for coins may
  // go out until the upload has been tried again.
  server().Next(R"({"path": "/api/users", "body": "{"})");
  store().ContributeCoins(250, Note());
  Settle();
  EXPECT_THAT(results_, ElementsAre(false)) << "for now";
  EXPECT_EQ(gifts(), 0);
  Wait(16);
  Settle();
  EXPECT_EQ(gifts(), 1);
  EXPECT_EQ(player().credits(), 750);
}

TEST_F(ClubsTest, TheNameThatHeWasGivenLastHoldsHereAndInTheClubs) {
  Begin();
  const std::string me = Concat("/api/league/memberships/", store().MyId, "?user_id=", player().id);
  // Saves first, then updates the clubs, and returns both names, so a difference shows. The PUT
  // with an empty body changes nothing and serves only to read the membership.
  const auto names = [&] {
    ServerHandler::Instance()->RequestDataFlush();
    Settle();
    store().UpdateMyProfileInfo(true);
    Settle();
    EXPECT_EQ(SocialManager::ProfileName(), player().properties->profile_name);
    return Concat(player().properties->profile_name, " ",
                  Other("PUT", me, "{}")["myself"]["name"].Text());
  };
  Other("POST", "/local/users", R"({"awards": [{"kind": "name_change", "contents": "Robin"}]})");
  EXPECT_EQ(names(), "Robin Robin") << "by support";
  // The date lies a day after the start, which makes this name newer than the one given by
  // support.
  Other("PUT", me, R"({"name": "Ann", "name_changed": "2031-03-09T12:00:00Z"})");
  EXPECT_EQ(names(), "Ann Ann") << "on another device";
  Again();
  player().properties->profile_name = "Bea";
  // One second past the last known change is enough for the name set here to win over Ann.
  LeaguesTracker::SetLastNameChange(LeaguesTracker::LastNameChange() + TimeSpan::FromSeconds(1));
  EXPECT_EQ(names(), "Bea Bea") << "here";

  // Nine failures in a row, so trying again does not help: the name is given up and the former one
  // comes back.
  server().Next(R"({"path": "/api/league", "times": 9, "status": 500})");
  player().properties->profile_name = "Cis";
  LeaguesTracker::SetLastNameChange(LeaguesTracker::LastNameChange() + TimeSpan::FromSeconds(1));
  store().UpdateMyProfileInfo(true);
  Settle();
  EXPECT_EQ(player().properties->profile_name, "Bea") << "and is refused";
  EXPECT_TRUE(Logged("refused it"));
}

TEST_F(ClubsTest, ARefusedGiftLeavesHisNewNameAlone) {
  Begin();
  Join(kOpenClub);
  player().SetCredits(1000);
  // A single 503 only puts the new name off. The refused multiplier goes back meanwhile, and
  // undoing it must restore the 500 without touching the name.
  server().Next(R"({"path": "/api/league/memberships", "status": 503})");
  player().properties->profile_name = "Cis";
  LeaguesTracker::SetLastNameChange(LeaguesTracker::LastNameChange() + TimeSpan::FromSeconds(1));
  store().UpdateMyProfileInfo(true);
  store().ContributeMultiplier(1, Decimal(100), 500, {});  // more than there is
  Settle();
  EXPECT_EQ(player().credits(), 1000);
  EXPECT_EQ(player().properties->profile_name, "Cis");
  Wait(16);  // then it is sent again
  Settle();
  EXPECT_EQ(store().MyProfile()->Name, "Cis");
  EXPECT_TRUE(Logged("WebException"));
}

TEST_F(ClubsTest, OfTwoWishesAtOnceTheLastOneHolds) {
  constexpr int kOther = 2;
  Begin();
  const Listener& screens = Listen();
  // Holds the first joining until LetGo, so the second wish is made while it is still open.
  server().Next(R"({"path": "/api/league/clubs/1/join", "wait": 1000})");
  store().JoinGuild(kOpenClub);
  Wait(0.5);
  store().JoinGuild(kOther);
  server().LetGo();
  ASSERT_TRUE(Until([] { return store().MyGuildServerId() == kOther; }));
  Settle();
  // One note only: the club that was given up again must not be announced on the way.
  EXPECT_EQ(screens.notes, Notes{"joined"});

  // The leaving is still unanswered when he joins again and the game is restarted. After that both
  // have to take effect in the order he wished, or he would end up without a club.
  server().Next(R"({"path": "/api/league/clubs/2/members", "wait": 1})");
  store().RemoveGuildMember(store().MyProfile());
  Wait(0.5);
  store().JoinGuild(kOpenClub);
  Again();
  Wait(1);
  Settle();
  EXPECT_EQ(store().MyGuildServerId(), kOpenClub);
}

TEST_F(ClubsTest, ARefusalIsToldByNameToWhomeverHasLeftTheClubs) {
  Begin();
  const std::string full = R"({"path": "/api/league/clubs/1/join", "wait": 1,
                               "body": "{\"success\": false, \"errors\": [\"Club is full\"]}"})";
  for (const bool killed : {false, true}) {
    server().Next(full);
    store().JoinGuild(kOpenClub);
    Wait(0.5);
    // Again sends the order once more, so the server needs a second refusal ready; otherwise the
    // retry would let him in.
    if (killed) server().Next(full);
    if (killed) Again();
    ASSERT_TRUE(Until([] {
      const bool isTold = WGWindowManager::Instance()->ShowingWindow<WGMessagePopup>();
      // One window is closed per try until the message is on top.
      if (!isTold) WGWindowManager::Instance()->CloseCurrentWindow();  // others come by themselves
      return isTold;
    }));
    Await("WGMessagePopup");
    EXPECT_THAT(Text("WGMessagePopup"), testing::HasSubstr("You couldn't join Night Owls.\nClub"));
    Tap("\"OK\"");
    Do("gone WGMessagePopup");
  }
  EXPECT_FALSE(store().MyGuild());
}

TEST_F(ClubsTest, ARefusalIsToldOnceThoughAnotherDeviceBringsTheWishBack) {
  Begin();
  const auto refuse = [this] {
    server().Next(R"({"path": "/api/league/clubs/1/join",
                      "body": "{\"success\": false, \"errors\": [\"Club is full\"]}"})");
  };
  const auto news = [] {
    std::vector<Award> waiting = ServerHandler::Awards();
    std::erase_if(waiting, [](const Award& award) { return award.kind != "news"; });
    return waiting;
  };
  refuse();
  store().JoinGuild(kOpenClub);
  // Copied before Settle, while the order is still open, so that it can be put back after its
  // refusal.
  const Json open = CKeystash::GetJson("orders_open");
  Settle();
  // First the message is still unread, and the returning order must not add a second. Then he has
  // read it, and it must not come back.
  for (const size_t waiting : {1, 0}) {
    ASSERT_EQ(news().size(), 1u);
    if (waiting == 0) ServerHandler::Instance()->CashOutAward(news()[0].id);  // he has read it
    refuse();
    CKeystash::SetJson("orders_open", open);
    Again();
    EXPECT_EQ(CKeystash::GetJson("orders_open").size(), 0u);
    EXPECT_EQ(news().size(), waiting);
  }
}

TEST_F(ClubsTest, AFailedLeavingChangesNothingAndBlocksNothing) {
  Begin();
  Join(kOpenClub);
  Listener& screens = Listen();
  Settle();
  // Drops what joining has brought, so that only the failure and the chat after it are compared.
  screens.notices.clear();
  server().Next(R"({"path": "/api/league/clubs/1/members", "body": "{\"success\": false}"})");
  store().RemoveGuildMember(store().MyProfile());
  Settle();
  // Asked right after the failure, to show that the next request still gets through.
  store().GetGuildChat();
  Settle();
  EXPECT_EQ(screens.notices, (Notes{"OnLeaguesRequestFailed", "OnMyGuildChatUpdate"}));
  EXPECT_EQ(screens.notes, Notes{"error"});
  EXPECT_TRUE(store().MyGuild()->members.Find(store().MyId));
}

TEST_F(ClubsTest, AChatAnswerThatWasOvertakenTakesNoMessageAway) {
  Begin();
  Join(kOpenClub);
  const auto wall = [] { return ::Join(store().MyGuild()->chat, "\n"); };
  // As the wall was before the message.
  const std::string stale = R"({"chat": ["Ada: old"], "chat_serial": 1})";
  const auto answerNextWithIt = [&] {
    server().Next(Json().Set("path", "/api/league/clubs/1/chat").Set("body", stale).Write());
  };
  store().SendChatMessage("first");
  Settle();

  // Whichever of the two gets it, and in whichever order they come back.
  for (int round = 0; round < 5; ++round) {
    answerNextWithIt();
    store().GetGuildChat();
    store().GetGuildChat();
    Settle();
    EXPECT_THAT(wall(), testing::HasSubstr(": first"));
  }

  // With a single question there is no newer answer to prefer, so the old wall is taken even
  // though the message goes.
  answerNextWithIt();
  store().GetGuildChat();
  Settle();
  EXPECT_EQ(wall(), "Ada: old") << "what was asked later is the server's last word";
}

TEST_F(ClubsTest, GoldenCurrencyIsAsTheSaveHasIt) {
  Begin();
  player().SetStars(80);
  store().UpdateMyProfileInfo();
  Settle();
  // The server knows 80, the save 50. One frame and a restart follow, so the 50 can only come from
  // the save.
  player().SetStars(50);
  Frame();
  Again();  // before the server has heard of it
  store().UpdateMyProfileInfo(true);
  Settle();
  EXPECT_EQ(player().stars(), 50);

  const std::string me = Concat("/api/league/memberships/", store().MyId, "?user_id=", player().id);
  // Changes the membership alone, without a save; the game keeps its 50 and then writes them over
  // the 90.
  Other("PUT", me, R"({"golden_currency": 90})");
  Again();
  EXPECT_EQ(player().stars(), 50) << "another device's comes with its save, or not at all";
  Settle();
  EXPECT_EQ(Other("PUT", me, "{}")["myself"]["golden_currency"].Int(), 50);
}

TEST_F(ClubsTest, TheDaysTotalsGoOutOnceAfterMidnight) {
  Begin();
  Join(kOpenClub);
  Earn(9);
  store().ContributeCoins(50, {});
  // Stands for a changed avatar today; the name is left alone, so the two facts below must differ.
  LeaguesTracker::SetLastAvatarChange(ServerHandler::ServerTime());
  Settle();
  Do("clock +1d");
  // Polled twice after midnight, since the second round must not report the same day again.
  Poll();
  Poll();
  const std::vector<Json> days = Lines("tracked Leagues Daily Rollover");
  ASSERT_EQ(days.size(), 1u);
  for (const char* fact : {R"("My Point Contribution":9)", R"("My Coin Contribution":50)",
                           R"("Profile Avatar Changed":true)", R"("Profile Name Changed":false)"})
    EXPECT_THAT(days[0].Write(), testing::HasSubstr(fact));
}

}  // namespace
