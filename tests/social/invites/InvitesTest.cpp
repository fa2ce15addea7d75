// Invitations: who is paid for whom, the chests, the windows, and two games that meet.

#include "app/econ/CurrencyController.h"
#include "app/player/JoinedSave.h"
#include "app/player/Ledger.h"
#include "app/player/Player.h"
#include "app/player/Prefs.h"
#include "app/player/WholePlayer.h"
#include "net/tracking/plugins/AdjustPlugin.h"
#include "social/invites/InviteEcon.h"
#include "social/invites/WGInviteManager.h"
#include "tests/support/GameTest.h"
#include "tests/support/GetOn.h"
#include "tests/support/OtherDevice.h"
#include "tests/support/PlayedGame.h"
#include "ui/overlay/OverlayScene.h"
#include "ui/popups/WGRecommendPopup.h"
#include "ui/windows/WGWindowManager.h"

#include <algorithm>

using testing::HasSubstr;
using enum WGInvite::WGInviteStatus;

// Most tests need no server: Friends hands the manager the answer that a server would give. Those
// about codes start the local server and wait until the game has its member id.
class InvitesTest : public GameTest {
 protected:
  static WGInviteManager& Invites() { return *WGInviteManager::Instance(); }
  // The server tells of so many friends at that level.
  static void Friends(int count, int level = 11) {
    Json invites = Json::EmptyArray();
    // Ids run from 1, so a longer list holds the same friends as a shorter one and some new ones.
    // Friends(5) after Friends(3) brings just 4 and 5.
    for (int id = 1; id <= count; ++id) invites.Add(Json().Set("m_id", id).Set("level", level));
    Invites().OnPlayerProfileResponse(
        Json().Set("profile", Json().Set("m_id", 123456)).Set("invites", invites));
    Frame();
  }
  static void CloseWindows() {
    WGWindowManager::Instance()->CloseAllWindows();
    Wait(0.5);
  }
  // Another player of the same server; his member id.
  int Other() {
    const auto ask = [&](const char* path, const Json& body) {
      return JsonOf(server().Ask("POST", path, body.Write()).body);
    };
    // The user must exist first, as the profile is asked for by his id.
    const Json id = ask("/api/users", Json().Set("device", "other"))["user"]["id"];
    return ask("/api/word/profiles", Json().Set("id", id))["profile"]["m_id"].Int();
  }
  void StartOnline() {
    Start();
    // The member id is 0 until the server has answered; codes and links are built from it.
    ASSERT_TRUE(Until([] { return Invites().MemberId() != 0; }));
  }
  std::string Submit(std::string_view code) {
    Tap("CodeField");
    Do(Concat("type ", code));
    Tap("Submit");
    EXPECT_TRUE(Until([] { return Sees("Message/Body/Ok"); }));
    // The message is read before Ok closes it.
    const std::string said = Text("WGInviteV2/Message");
    Tap("Message/Body/Ok");
    return said;
  }
};

// The member id in base 36 with the digits 0-9 and A-Z, filled up with zeros to five places. 35 is
// Z, 36 to the fourth is 1679616 and so 10000, and 36 to the fifth needs a sixth place and is not
// cut.
TEST_F(InvitesTest, FriendCodesHaveFiveLettersAtLeast) {
  for (const auto& [member, code] : {std::pair{0, "00000"},
                                     {35, "0000Z"},
                                     {123456, "02N9C"},
                                     {1679616, "10000"},
                                     {60466176, "100000"}})
    EXPECT_EQ(WGInviteManager::FriendCodeOf(member), code);
}

TEST_F(InvitesTest, AKnobNamesTheLevelFromWhichTheLobbyShowsTheEntry) {
  App::Player()->SetLevel(4);
  Start();
  CloseWindows();
  // The player is at level 4. A knob of 4 or less shows the entry and 5 hides it, but -1 is no low
  // level: it turns the entry off.
  for (const auto& [shownFrom, shown] : {std::pair{-1, false}, {4, true}, {5, false}, {0, true}}) {
    InviteEcon::Get().friendInvButtonDisplayLevel = shownFrom;
    Wait(0.3);
    EXPECT_EQ(Sees("RailRight/Invite"), shown) << shownFrom;
  }
}

TEST_F(InvitesTest, PaysOnceForEachNewFriendBeyondTheLevel) {
  Start();
  const int before = Coins();
  Friends(3);
  EXPECT_EQ(WGInviteManager::TotalValidInvites(), 3) << "the first list is only a baseline";
  EXPECT_EQ(Invites().InvitesCollected() + Invites().PendingInvites(), 0);
  // Two new friends at level 10 do not pay yet. The same two at level 11 do, so a friend seen too
  // early must not be marked as paid.
  Friends(5, 10);
  EXPECT_FALSE(WGInviteManager::RewardAvailable());
  Friends(5);
  CloseWindows();
  Tap("Invite");
  Tap("Collect");
  Restart();  // while the coins fly
  // The server tells the same list again after the restart. The coins must be there in full, 2
  // times 240, and the two friends must not pay anew.
  Friends(5);
  EXPECT_EQ(Coins(), before + 480);
  EXPECT_FALSE(WGInviteManager::RewardAvailable());
  EXPECT_EQ(Invites().InvitesCollected(), 2);
}

TEST_F(InvitesTest, ARewardThatIsToldLateWaitsUntilHeIsFreeInTheLobby) {
  // Adds friends up to that number and tells whether the reward window appears within a second.
  const auto comes = [](int friends) {
    Friends(friends);
    Wait(1);
    return Sees("WGInviteV2/Reward");
  };
  Start();
  Friends(1);
  CloseWindows();
  EXPECT_TRUE(comes(2));
  CloseWindows();
  OverlayScene::Open(SceneType::Store);
  // The store lies over the lobby, so the reward is held back. It must come by itself once the
  // store closes, without another list from the server.
  EXPECT_FALSE(comes(3));
  OverlayScene::Close(SceneType::Store);
  EXPECT_TRUE(Until([] { return Sees("WGInviteV2/Reward"); }));
  CloseWindows();
  Enter(SceneType::Game);
  CloseWindows();
  EXPECT_FALSE(comes(4));
  Enter(SceneType::Lobby);
  EXPECT_TRUE(Until([] { return Sees("WGInviteV2/Reward"); }));
  // A scene known just by its name is not the lobby either, so the reward waits there too.
  Scenes::Register("SomeMiniGame", [] {});
  Scenes::Load("SomeMiniGame");
  Wait(1);
  EXPECT_FALSE(comes(5));
}

TEST_F(InvitesTest, ADamagedRecordPaysForNobodyAgain) {
  // Text that is no JSON, a list of friends that is a string, and a list with one entry that is no
  // number. After each, the first answer with four friends must serve as a baseline, as for a new
  // player.
  for (const char* record :
       {"{", R"({"last_invites_rwd":0,"index_invites_rwd":0,"coined_friend":"x"})",
        R"({"last_invites_rwd":0,"index_invites_rwd":0,"coined_friend":[1,"x"]})"}) {
    Prefs::SetString(WGInviteManager::PROGRESSION_KEY, record);
    Restart();
    Friends(4);
    EXPECT_FALSE(WGInviteManager::RewardAvailable()) << record;
  }
}

TEST_F(InvitesTest, ChestsOpenOneAfterAnotherAndBeginAnewAfterGold) {
  Start();
  Wait(2);
  // Makes the second chest worth as much as the third, 1300, which gives the sum below.
  InviteEcon::Get().FInviter_SI_R = InviteEcon::Get().FInviter_GO_R;
  Friends(0);
  // 53 friends are enough for all three chests, which take 50 together. The 3 left over begin a
  // new round and show as 3/5.
  Friends(53);
  Tap("Collect");
  ASSERT_TRUE(Until([] { return !Sees("WGInviteV2"); }));
  EXPECT_TRUE(Sees("Invite/Waiting"));
  const int before = Coins();

  Tap("Invite");
  // Long enough for the chests to start, too short for the coins. Closing must neither pay nor
  // lose them: the next opening pays all three.
  Wait(1.5);
  CloseWindows();
  Wait(2);
  EXPECT_EQ(Coins(), before) << "closed before the coins";
  Tap("Invite");
  Wait(13);
  EXPECT_EQ(Coins(), before + 250 + 1300 + 1300);
  EXPECT_EQ(Text("Bronze"), "3/5");
  EXPECT_THAT(Text("Chests/Text"), HasSubstr("Invite 2 more"));

  Friends(62);
  Tap("Collect");
  // 62 friends less the 50 of the first round leave 12. The first chest takes 5 of them, and 7 of
  // the 15 for the second remain, so nothing is waiting.
  Invites().CollectNextTierReward();
  ASSERT_TRUE(Until([] { return !Sees("WGInviteV2"); }));
  EXPECT_EQ(Text("Invite/Bar"), "7/15");
  EXPECT_FALSE(Sees("Invite/Waiting"));
}

TEST_F(InvitesTest, EachFriendAndEachChestIsPaidOnceOnHisTwoDevices) {
  // Collects all that is due for so many friends by direct calls, without windows, and returns the
  // whole save.
  const auto take = [](int friends) {
    Friends(friends);
    Invites().RewardInviteSuccessfull();
    Invites().CollectNextTierReward();
    Frame();
    return WholePlayer::Save();
  };
  Start();
  Friends(0);
  const Json before = WholePlayer::Save();
  const Json phone = take(6);
  // Back to the state before the phone's six friends, so that the second save grows from the same
  // start, as on another device.
  GoBackTo(before);
  Restart();
  const int had = Coins();
  Json tablet = take(8);
  // Eight friends at 240 and the first chest at 250. The second chest needs 15 more friends.
  EXPECT_EQ(Coins(), had + 8 * 240 + 250);
  tablet.Edit("whole").Set("player_level", 99);
  // The phone was paid for friends 1 to 6 and the tablet for 1 to 8. Adding both gains would pay
  // six friends twice, so credits and record are taken together from the tablet.
  const Json both = JoinedSave::Of(phone, tablet);
  for (const char* key : {"player_credits", "wfi_reward_progression"})
    EXPECT_EQ(both["texts"][key], tablet["texts"][key]);

  // Who had not heard of his friends there is not paid for them again.
  Json behind = before;
  // This save has the higher level but was paid for nobody. Its credits and record must still give
  // way to the phone's; credits from one and the record from the other would pay twice or lose the
  // reward.
  behind.Edit("whole").Set("player_level", 99);
  for (const char* key : {"player_credits", "wfi_reward_progression"})
    EXPECT_EQ(JoinedSave::Of(phone, behind)["texts"][key], phone["texts"][key]);
}

TEST_F(InvitesTest, SharingCountsOnceAndCopyingDoesNot) {
  Start();
  Tap("Invite");
  Tap("Email");
  Tap("First");  // no link without the server, and the player is told
  // An empty list is enough to bring the member id 123456, from which the link is made.
  Friends(0);
  int heard = 0;
  WGInviteManager::onInviteSent.Add([&] { ++heard; });
  Tap("Invite");
  Tap("More");
  Tap("Email");
  // However many buttons are tapped, one message is opened and onInviteSent is called once.
  Tap("Sms");
  Tap("Sent/Body/Ok");
  EXPECT_EQ(heard, 1);
  EXPECT_TRUE(WGInviteManager::InviteSent());
  const std::vector<Json> opened = Lines("opened");
  ASSERT_EQ(opened.size(), 1u);
  // The link carries the member id as "a" and the friend code as "c"; the code is written out
  // again for those who type it.
  EXPECT_EQ(
      opened[0]["text"].Text(),
      "Come play Lexomire! It's a fun word game that helps me relax!\n "
      "https://lexomire-invite.word-games.example/?a=123456&c=02N9C\nMy Friend code is: 02N9C");
}

TEST_F(InvitesTest, OtherGamesHaveNeitherCodesNorChests) {
  Choose(GameId::Groveline);
  Start();
  ASSERT_TRUE(WGInviteManager::Instance());
  Friends(0);
  WGInviteManager::ShowInvitePopup(ENTER);
  Tap("WGInvite/Offer/Body/Channels/More");
  EXPECT_THAT(Text("Body/Info"), HasSubstr("Invite your friends to"));
  // Without friend codes the link ends after the member id and has no "c".
  EXPECT_THAT(Lines("opened share").at(0)["url"].Text(), testing::EndsWith("/?a=123456"));
}

TEST_F(InvitesTest, OnlyGamesOfWordsAreCalledSo) {
  Choose(GameId::Timberlyn);
  Start();
  EXPECT_THAT(Invites().GetShareText(false),
              testing::StartsWith("Come play Timberlyn! It's a fun game that helps me relax!"));
}

TEST_F(InvitesTest, OneTypedCodeCounts) {
  StartServer();
  // In small letters, to show that the case of a typed code does not matter.
  const std::string code = ToLower(WGInviteManager::FriendCodeOf(Other()));
  StartOnline();
  Tap("Invite");
  Tap("EnterCode");
  // His own code, one that is too short, and one with signs that no code has. None of them may use
  // up his one chance.
  for (const std::string& wrong : {Invites().InviteCode(), std::string("1"), std::string("a-ß")})
    EXPECT_THAT(Submit(wrong), HasSubstr("INVALID CODE")) << wrong;
  EXPECT_FALSE(WGInviteManager::isInvited());
  EXPECT_THAT(Submit(code), HasSubstr("CONGRATULATIONS!"));
  EXPECT_TRUE(WGInviteManager::isInvited() && WGInviteManager::CodeManuallyEntered());
  Tap("EnterCode");
  // The same valid code is refused now because one has been accepted already.
  EXPECT_THAT(Submit(code), HasSubstr("ALREADY ENTERED"));
}

TEST_F(InvitesTest, TheCodeOfAnInstallIsSentUntilItIsTaken) {
  StartServer();
  server().Ask("POST", "/local/ambassador_queues", Concat("{\"amb_code\":", Other(), "}"));
  // The next request to recruits gets an empty answer, which must not pass for success. The code
  // stays stored, and the game started again sends it with better luck.
  server().Next(R"({"path": "/api/recruits", "body": "{}"})");
  StartOnline();
  EXPECT_TRUE(Until([this] { return Logged("wasn't send to the server"); }));
  EXPECT_FALSE(WGInviteManager::isInvited());
  Restart();
  EXPECT_TRUE(Until([] { return WGInviteManager::isInvited(); }));
}

TEST_F(InvitesTest, ACodeThatIsStillStoredIsSent) {
  StartServer();
  // Stored as the plain member number and not as the five-letter code.
  Prefs::SetString("wfi_amb_code", ToText(Other()));
  StartOnline();
  EXPECT_TRUE(Until([] { return WGInviteManager::isInvited(); }));
}

TEST_F(InvitesTest, ARefusedCodeIsGivenUp) {
  StartServer();
  StartOnline();
  const auto sent = [this] {
    return std::ranges::count(server().Requests(), std::string("POST /api/recruits"));
  };
  // Set after going online, since his member id is not known before.
  AdjustPlugin::clickLabelInstall = ToText(Invites().MemberId());  // his own, by his own link
  Do("leave");
  Do("idle");
  ASSERT_TRUE(Until([&] { return sent() == 1; }));
  Do("idle");
  // Neither two hours away, nor a restart, nor a minute of play may send the refused code again.
  // An empty answer is tried again, a refusal is not.
  Do("leave +2h");
  Restart();
  Wait(60);
  Do("idle");
  EXPECT_EQ(sent(), 1);
}

TEST_F(InvitesTest, IntroducesItselfOnceAndRecommendsByTheCalendar) {
  App::Player()->SetLevel(121);
  Start();
  Wait(2);
  EXPECT_EQ(WGRecommendPopup::ShownTimes(), -1) << "only in a level";
  // Entering a level opens the introduction, which then counts as shown.
  Enter(SceneType::Game);
  ASSERT_TRUE(Until([] { return Sees("WGInviteV2"); }));
  EXPECT_FALSE(WGInviteManager::CanShowFTUX());
  CloseWindows();
  // Days that pass, and the count after them: three times, a pause, a reset, and anew.
  for (const auto& [days, shown] :
       {std::pair{0, 0}, {6, 0}, {1, 1}, {7, 2}, {19, 2}, {1, -1}, {0, 0}}) {
    Do(Concat("clock +", days, "d"));
    Invites().ShowRecommendPopupWhenReady();
    EXPECT_EQ(WGRecommendPopup::ShownTimes(), shown) << days;
  }
  // Whoever has sent an invitation is not asked to recommend the game any more.
  WGInviteManager::SetInviteSent();
  EXPECT_FALSE(Invites().IsRecommendPopupAvailable());
}

TEST(PlayedInvitesTest, OneGameInvitesAnotherAndIsPaidOnce) {
  const TestFolder hostData, guestData;
  const LocalServer server;
  WithoutDailyWindows(server);
  const std::string options = "--server " + server.Url();
  const auto play = [](PlayedGame& game, std::initializer_list<const char*> commands) {
    for (const char* command : commands) ASSERT_TRUE(game.Does(command)) << command;
  };
  // Optional, so that emplace can end the killed game and start another on the same folder, as
  // when a player opens it again.
  std::optional<PlayedGame> host(std::in_place, hostData.path(), options);
  play(*host, {"until Play", "event none", "wait 4", "idle", "tap Invite", "wait 1", "tap Sms",
               "wait 2", "tap Sent/Body/Ok"});
  const std::string sms = host->Do("opened sms");
  const size_t link = sms.find("https://");
  ASSERT_NE(link, sms.npos) << sms;
  {
    // The guest lives just in this block. His game is closed before the host's is started again,
    // so the host learns of him from the server.
    PlayedGame guest(guestData.path(), options);
    play(guest, {"until Play", "wait 4", "idle"});
    ASSERT_TRUE(guest.Does("link " + sms.substr(link, sms.find(' ', link) - link)));
    // Level 11 is the level at which a friend pays in the tests above.
    play(guest, {"idle", R"(player {"level": 11})", "idle"});
  }
  host->Do("kill");
  host.emplace(hostData.path(), options);
  play(*host, {"until WGInviteV2", "wait 1", "tap Collect", "wait 0.2"});
  // Killed 0.2 seconds after Collect, while the payment is being shown. The third start must find
  // it done.
  host->Do("kill");
  host.emplace(hostData.path(), options);
  play(*host, {"until Play", "wait 5", "idle", "wait 1"});
  EXPECT_EQ(host->Text("Invite/Bar"), "1/5");
  EXPECT_FALSE(host->Does("tap Collect"));
  // 740 holds a single reward of 240; a second payment would make it 980.
  EXPECT_THAT(host->Do("player"), HasSubstr(R"("credits":740)"));
}
