/*
 * Plays the clash of two clubs from its invitation to its prize, with crowns that get lost, a late
 * result, no club at all and no network. ClubClashTest works inside the process and reaches into
 * the event's data, while ClubClashPlayedTest sees only what is on the screen. The first group
 * needs Arrive before the event is started, and Join adds the club between the two.
 */
#include "common/AmountText.h"
#include "social/clubclash/ClubClashEvent.h"
#include "tests/social/contests/ContestTest.h"

class ClubClashTest : public ContestTest {
 protected:
  static ClubClashEvent& clash() { return *ClubClashEvent::Instance; }
  void Join() {
    Arrive(101);
    JoinClub();
    Do("event CrownClashCvC");
  }
  void Open() {
    clash().OnMainMenuButtonPressed(true);
    Do("until ClubClashEventWindow");
    Wait(0.5);
  }
};

TEST_F(ClubClashTest, ThresholdsCountForEachSeat) {
  Join();
  // Thresholds are per seat and count both clubs: 4600 + 4400 crowns over 20 + 25 seats make
  // exactly 200, which reaches the second step, so 50 coins and 10 golden. The third prize needs
  // 300 * 45 = 13,500 crowns.
  clash().myEvent->eventData = JsonOf(R"({"membership_crowns": 0, "economy": {
      "coins": {"base_reward": 10, "crown_threshold_rewards": {"100": 25, "200": 50, "300": 100}},
      "golden": {"base_reward": 3, "crown_threshold_rewards": {"300": 25, "200": 10}}},
      "match": {"status": "created", "capacity": 20, "crowns": 4600,
                "opponent": {"name": "<i>Foxes", "crowns": 4400, "avatar": 2, "capacity": 25}}})");
  // The data was put straight into the event, so the handler has to be told before the window
  // opens.
  clash().OnDataUpdated(clash().myEvent);
  Open();
  EXPECT_EQ(Text("Pool/Coins"), "50+");
  EXPECT_EQ(Text("Pool/Golden"), "10");
  EXPECT_EQ(Text("Theirs/NameBox"), "<i>Foxes");
  Tap("Card/Info");
  EXPECT_EQ(Text("Prize3/Needs"), "13.5K");
}

TEST_F(ClubClashTest, CrownsArriveOnceAndThePrizeComesOnce) {
  Join();
  // The upload of the first 4000 is lost; the next one has to bring the total to 9000, neither
  // 5000 nor 13,000.
  LoseUploads(true);
  Earn(4000);
  Do("idle");
  LoseUploads(false);
  Earn(5000);
  Do("idle");
  ComeBack();
  AwaitClubs();
  Fetch();
  EXPECT_EQ(clash().myEvent->eventData["membership_crowns"].Int(), 9000);

  Open();
  Do("clock +72h");
  Do("until \"Event Complete! Your reward will be available soon!\"");
  Pass("5m");
  Do("until \"YOUR CLUB WON!\"");
  // Both are read before the tap, since the payout changes the coins and the sum is checked
  // against them at the end.
  const int coins = Coins(), prize = clash().getRewardEarnings().at(GameEventRewardType::Coins);
  EXPECT_GE(prize, 250);
  Tap("ClubClashEventWindow/Card/Body/Collect");
  ASSERT_TRUE(Until([&] { return Coins() > coins; }));
  Do("key Back");
  Do("gone ClubClashEventWindow");
  Wait(0.5);
  EXPECT_EQ(Text("GoldenApples"), AmountText(App::Player()->stars()));
  ComeBack();
  // Neither a restart nor ten more answers may offer the prize again.
  for (int polls = 0; polls < 10; ++polls) Fetch();
  EXPECT_TRUE(clash().CollectReward().empty());
  EXPECT_TRUE(clash().EventCompleted());
  constexpr int kOfTheClub = 15;  // yesterday's, which came without a word
  EXPECT_EQ(Coins(), coins + prize + kOfTheClub);
}

TEST_F(ClubClashTest, TheNextClashFollowsALateResultAtOnceAndCountsWhatCameBeside) {
  Join();
  Earn(40);
  Do("idle");
  Kill();
  Do("clock +12d");
  Do(R"(server POST /local/events {"type": "CrownClashCvC"})");
  ComeBack();
  AwaitClubs();
  ASSERT_TRUE(clash().IsEventExpired());
  // Earned after the old clash has expired and before the next is taken up: these 7 belong to the
  // new one, without the 40 from before.
  Earn(7);
  Open();
  Tap("ClubClashEventWindow/Card/Body/Continue");
  EXPECT_TRUE(Until([] { return !clash().IsEventExpired(); }));
  EXPECT_EQ(clash().membershipCrowns(), 7);
}

TEST_F(ClubClashTest, WithoutAClubItInvitesUntilItsEndAlsoOffline) {
  Arrive(101);
  Do("event CrownClashCvC");
  Open();
  EXPECT_EQ(Text("Pool/Coins"), "500");
  Do("offline on");
  Tap("\"FIND CLUB\"");
  Tap("\"OK\"");
  Do("until \"FIND CLUB\"");
  // Still offline, so the window and its entry have to go without any word from the server.
  Do("clock +72h");
  Do("gone ClubClashEventWindow");
  Do("gone Events/Event");
}

TEST_F(ClubClashTest, NoClubIsShownAgainstItself) {
  Arrive(101);
  Do("event CrownClashCvC");
  for (int draw = 0; draw < 100; ++draw) {
    // Both go back to -1 for a fresh draw each time; a single draw that differs would prove
    // little.
    clash().fallbackMyClubImageIndex = clash().fallbackOtherClub = -1;
    clash().DrawFallbackImages();
    EXPECT_NE(clash().fallbackMyClubImageIndex, clash().fallbackOtherClub);
  }
}

using ClubClashPlayedTest = PlayedContestTest;

TEST_F(ClubClashPlayedTest, FromItsInvitationToItsResult) {
  Meet("CrownClashCvC", 101);
  FindClub();
  Run({"wait 21", "tap Events/Event", "until \"PRIZE POOL\"", "tap \"LEVEL 101\"", "solve",
       "wait 3", "idle", "clock +73h"});
  Start();
  Run({"wait 6", "idle", "tap Events/Event", "until Contribution"});
  EXPECT_GT(game->Number("Contribution"), 0);
  // Without a positive number in the pool the prize counts as 0, and the window is left by
  // Continue instead of Collect.
  const int coins = Coins(), prize = std::max(game->Number("Pool/Coins"), 0);
  Run({prize > 0 ? "tap Body/Collect" : "tap Body/Continue", "idle", "wait 0.3"});
  Start();
  Run({"wait 6", "idle"});
  EXPECT_FALSE(Does("tap Events/Event"));
  EXPECT_EQ(Coins(), coins + prize);
}
