/*
 * Checks how a player is stored, loaded, changed and merged with the answers of a game server. The
 * tests change the player or its properties and then look at the result directly, in Prefs, in the
 * events a tracker has noted, or after NextRun has begun another run on the stored values. Answer
 * plays the server by handing JSON to UpdateData, and Encode gives what would be uploaded. Values
 * that the load should find must be in Prefs before a test first calls player().
 */
#include "app/player/CKeystash.h"
#include "app/player/Deeds.h"
#include "app/player/Player.h"
#include "app/player/Prefs.h"
#include "app/player/PrefsSerializationManager.h"
#include "engine/play/Settings.h"
#include "engine/sound/Sounds.h"
#include "net/tracking/Events.h"
#include "net/tracking/TrackingComponent.h"
#include "platform/Device.h"
#include "tests/net/tracking/TrackingTest.h"

#include <gmock/gmock.h>
#include <sys/wait.h>
#include <unistd.h>

using testing::AnyOf;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::Not;

class PlayerTest : public TrackingTest {
 protected:
  // With a queue in the scene, saves wait for the end of the frame, so tests that need a value on
  // disk must save or let a frame pass.
  PlayerTest() { AddQueue(); }
  static void AddQueue() { SceneObject::Make("Queue")->Add<PrefsSerializationManager>(); }
  // Ends the run and begins another on what was stored. The queue is added again so that saves in
  // the new run wait for a frame too.
  void NextRun() {
    Kill();
    AddQueue();
  }
  // Looked up afresh at each call, so no test holds on to the properties of a run that has ended.
  static PlayerProperties& properties() { return *player().properties; }
  // The text must be valid JSON, because the parsed result is dereferenced without a check.
  static void Answer(std::string_view server) { player().UpdateData(*Json::Parse(server)); }
};

// ---- load and save ----

TEST_F(PlayerTest, ANewPlayerIsStoredAtOnce) {
  EXPECT_TRUE(player().playerCreated);
  EXPECT_EQ(player().id, " ");
  EXPECT_EQ(player().level(), 1);
  EXPECT_EQ(player().food(), 3);
  EXPECT_THAT(player().playerBucket, AnyOf("A", "B"));
  EXPECT_EQ(properties().gridSize, 10);
  EXPECT_EQ(properties().GoldenMultiplier, -1);
  // This mark is what makes a later run load the player instead of creating one.
  EXPECT_EQ(Prefs::GetInt("player_client_created"), 1);
  EXPECT_EQ(Prefs::GetInt("player_level"), 1);
}

TEST_F(PlayerTest, ComesBackAsItWas) {
  player().AddCredits(Decimal("12.5"), "Test");
  player().SetLevel(40);
  player().PLAYER_STATS["a"] = Decimal("1.5");
  player().email = "a@b.c";
  properties().fb_access_token = "secret";
  properties().categoryPacks = Json().Set("3", 7);
  properties().ab_currentCollectionBox = {"Ä", "b"};
  player().SaveState();
  // Remembered rather than written as numbers: the credits include whatever a new player starts
  // with, and the bucket may be either A or B.
  const Decimal credits = player().credits();
  const std::string bucket = player().playerBucket;

  NextRun();
  EXPECT_TRUE(player().playerLoaded);
  EXPECT_EQ(player().credits(), credits);
  EXPECT_EQ(player().level(), 40);
  EXPECT_EQ(player().PLAYER_STATS["a"], Decimal("1.5"));
  EXPECT_EQ(player().email, "a@b.c");
  EXPECT_EQ(player().playerBucket, bucket);
  EXPECT_EQ(player().lifetimePlays, 1);
  EXPECT_EQ(properties().fb_access_token, "secret");
  EXPECT_EQ(properties().categoryPacks, Json().Set("3", 7));
  EXPECT_THAT(properties().ab_currentCollectionBox, ElementsAre("Ä", "b"));
  // The token is readable through CKeystash, while the raw text in Prefs must not contain it.
  EXPECT_EQ(CKeystash::GetString("fb_access_token"), "secret");
  EXPECT_THAT(Prefs::GetString("fb_access_token"), Not(HasSubstr("secret")));
}

// Only the mark and two values are stored, so the rest falls back to defaults. They differ from
// those of a new player: food is 10 instead of 3, the grid 6 instead of 10 and the multiplier 1
// instead of -1.
TEST_F(PlayerTest, AReturningPlayerWithoutSettings) {
  Prefs::SetInt("player_client_created", 1);
  Prefs::SetInt("player_credits", 250);
  // One below the largest 32-bit int; loading must bring it back unchanged.
  Prefs::SetInt("player_lifetime_plays", 2147483646);
  EXPECT_EQ(player().credits(), 250);
  EXPECT_EQ(player().lifetimePlays, 2147483646);
  EXPECT_EQ(player().food(), 10);
  EXPECT_EQ(properties().gridSize, 6);
  EXPECT_EQ(properties().GoldenMultiplier, 1);
}

// A process that ends without any goodbye keeps everything up to its last frame, and nothing of the
// half-finished frame after it.
TEST_F(PlayerTest, SurvivesBeingKilled) {
  // A fork can share neither an open file nor a lock that the thread of the sound may hold.
  Settings::Open({});
  Sounds::Close();
  const pid_t child = fork();
  if (child == 0) {
    Settings::OpenGame();
    player().SetCredits(100);
    player().AddCredits(50, "Reward");
    Prefs::SetInt("reward_paid", 1);
    // The frame lets the queue save both the 150 credits and the reward mark, and the flush then
    // puts them on disk together. A reward marked as paid without its credits, or the reverse,
    // would be lost or paid twice.
    World::Frame(0.02);
    Settings::FlushNow();
    player().AddCredits(7, "Next reward");
    // _exit skips destructors and exit handlers, so nothing gets a chance to save the last 7
    // credits.
    _exit(0);
  }
  int status = 0;
  // Status 0 means that the child ended normally with code 0. Its own expectations could not reach
  // this process, so all checks are made here, on what it left behind.
  ASSERT_EQ(waitpid(child, &status, 0), child);
  ASSERT_EQ(status, 0);
  NextRun();
  EXPECT_EQ(player().credits(), 150);
  EXPECT_EQ(Prefs::GetInt("reward_paid"), 1);
}

// ---- balances ----

TEST_F(PlayerTest, BalancesNeverFallBelowZero) {
  // Spending 500 of 300 leaves 0, not -200, and the 200 purchased credits are used up as well.
  // prevBalance keeps the 300 from before the change.
  player().SetCredits(300);
  properties().SetCreditsPurchased(200);
  player().AddCredits(-500, "Hint");
  EXPECT_EQ(player().credits(), 0);
  EXPECT_EQ(player().prevBalance, 300);
  EXPECT_EQ(properties().CreditsPurchased(), 0);
  EXPECT_GT(properties().LastCoinSpent, DateTime());

  // Brings the gems to exactly 4, whatever a new player starts with, so that taking 10 goes below
  // zero.
  player().AddGems(4 - player().gems(), "Test");
  player().AddGems(-10, "Test");
  EXPECT_EQ(player().gems(), 0);
  // The default of -1 tells a stored 0 from a key that was never written.
  EXPECT_EQ(Prefs::GetInt("player_gems", -1), 0) << "saved with what the gems bought";
  player().AddPetsFood(-100);
  EXPECT_EQ(player().food(), 0);
  // From 0 this reaches the largest int; 5 more must stay there instead of wrapping round to a
  // negative number.
  player().AddGems(2147483647, "Test");
  player().AddGems(5, "Test");
  EXPECT_EQ(player().gems(), 2147483647);
}

TEST_F(PlayerTest, TellsOfChanges) {
  TrackingComponent::FinishInitializing();
  const auto tracker = std::make_shared<NotingTracker>();
  // The tracker notes only the events it was given, so others cannot disturb the exact texts
  // below.
  for (const auto event : {Events::WG_FREE_COINS, Events::WG_NON_COIN_AWARD, Events::FOOD_SPENT})
    tracker->AddEvent(event);
  App::Tracker()->addTracker(tracker);
  std::vector<int> gained;
  player().OnCreditsGained.Add([&](int coins) { gained.push_back(coins); });
  player().SetCredits(100);

  // Of these five calls only the award of 0 coins is tracked. A purchase, a loss, a call with
  // false as its last argument and a gift of gems send none of the three events. OnCreditsGained
  // hears only of real gains, 50 and 5, even where tracking is off; SetCredits does not call it.
  player().AddCredits(50, "PurchasesHandler");
  player().AddCredits(0, "Gift", "Box");
  player().AddCredits(-5, "Hint");
  player().AddCredits(5, "Gift", {}, {}, false);
  player().AddGems(5, "Gift");
  EXPECT_EQ(tracker->Take(), R"(NonCoin Award{"Source":"Gift","Sub Source":"Box"} )");
  EXPECT_THAT(gained, ElementsAre(50, 5));

  // The extra data adds Day but cannot replace Source, which stays Gift. The balance before is 100
  // + 50 - 5 + 5 = 150, hence 155 after it.
  player().AddCredits(5, "Gift", {}, Json().Set("Source", "mine").Set("Day", 2));
  EXPECT_THAT(tracker->Take(), AllOf(HasSubstr(R"(Free Coins{"Source":"Gift","Amount Collected":5,)"
                                               R"("Current Coins":155,"Previous Balance":150,)"),
                                     HasSubstr(R"("Day":2)")));
  // The event is sent with the numbers the caller passes here: 3 food at the start, 2 spent, 1
  // left.
  const Tracking_FoodSpent spent{2, 3, 1};
  player().AddPetsFood(-2, "Feed Pet", {}, &spent);
  EXPECT_EQ(tracker->Take(), R"(Food Spent{"Amount Spent":2,"Previous Food":3,"Current Food":1} )");
}

TEST_F(PlayerTest, RemovedAds) {
  // Only the value 2 counts as removed ads; 1 does not.
  for (const int noAds : {0, 1, 2}) {
    player().no_ads = noAds;
    EXPECT_EQ(player().RemovedAds(), noAds == 2);
  }
}

// ---- the game server ----

TEST_F(PlayerTest, UploadsTexts) {
  player().experience = Decimal("12.5");
  player().SetCredits(Decimal("12.5"));
  properties().verifiedEmail = true;
  Json upload = player().Encode();
  // Experience goes up as a whole number, with the half rounded up, while credits keep their
  // fraction. Numbers and truth values alike are sent as quoted texts.
  EXPECT_EQ(upload["experience_bind"].Write(), "\"13\"");
  EXPECT_EQ(upload["credits"].Write(), "\"12.5\"");
  EXPECT_EQ(upload["level"].Write(), "\"1\"");
  EXPECT_EQ(upload["verified_email"].Write(), "\"True\"");
  // A time that was never set is still sent, as seconds before 1970 and therefore negative.
  EXPECT_EQ(upload["ads_w_cooldown"].Write(), "\"-62135596800\"");
  // Sent only after the server itself has supplied it.
  EXPECT_FALSE(upload.Has("free_item"));

  // The members must come in this order. Only the first 15 are compared; were there fewer, resize
  // would add empty names and the check would fail.
  std::vector<std::string> names;
  for (const auto& [name, value] : upload.Members()) names.push_back(name);
  names.resize(15);
  EXPECT_THAT(names,
              ElementsAre("credits", "stars", "bonus_reward_points", "pet_food", "gems", "bucket",
                          "level", "dc_stars", "last_daily_credits", "no_ads", "lifetime_plays",
                          "total_purchase", "avg_hrs_played", "challenge_data", "experience_bind"));
}

TEST_F(PlayerTest, KeepsItsOwnCopyUnlessTheServerIsFurther) {
  // Measured against level 40 and 4.99 spent. A higher level or a higher total wins, equal ones do
  // not, and an override wins even with a lower level. Without a level, even an override changes
  // nothing.
  const struct {
    const char* server;
    bool taken;
  } cases[] = {
      {R"({"credits": 5000, "level": 35})", false},
      {R"({"credits": 5000, "level": 40, "total_purchase": 4.99})", false},
      {R"({"credits": 5000, "level": 41})", true},
      {R"({"credits": 5000, "level": 35, "total_purchase": "9.99"})", true},
      {R"({"credits": 5000, "level": 35, "override_user_data": true})", true},
      {R"({"credits": 5000, "override_user_data": true})", false},
  };
  int stepsBack = 0;
  for (const auto& [server, taken] : cases) {
    player().SetLevel(40);
    player().SetCredits(100);
    player().total_purchased = 4.99f;
    Answer(server);
    EXPECT_EQ(player().credits(), taken ? 5000 : 100) << server;
    EXPECT_EQ(Prefs::GetString("player_credits"), taken ? "5000" : "100") << server;
    // save_set_back counts only the answers taken because of an override. It stays 0 up to the
    // fourth case, becomes 1 with the fifth and stays 1 with the sixth, which is not taken.
    const bool somebodySetIt = taken && Contains(server, "override");
    EXPECT_EQ(std::exchange(stepsBack, Prefs::GetInt("save_set_back")) + somebodySetIt, stepsBack)
        << server;
  }
}

// The flag survives an answer without a level and is cleared by the first that has one, which is
// taken although level 3 is far below 40.
TEST_F(PlayerTest, AForcedMergeWaitsForALevel) {
  player().SetLevel(40);
  player().forceUpdateFromServer = true;
  Answer(R"({"credits": 5000})");
  EXPECT_TRUE(player().forceUpdateFromServer);
  Answer(R"({"credits": 5000, "level": 3})");
  EXPECT_FALSE(player().forceUpdateFromServer);
  EXPECT_EQ(player().credits(), 5000);
  EXPECT_EQ(player().level(), 3);
}

TEST_F(PlayerTest, TakesEachValueByItsRule) {
  player().SetStars(10);
  player().AddGems(100, "Test");
  player().no_ads = 2;
  player().experience = 70;
  player().lifetimePlays = 7;
  player().samePurchases = true;
  properties().verifiedEmail = true;
  properties().treasure_chest = R"({"a":1})";
  properties().LifetimeProfileNameChanges = 2;
  // Level 2 is above the new player's 1, so the answer is taken, and then each value follows its
  // own rule. Stars and no_ads do not go down, gems do, and a value that is absent or of the wrong
  // kind leaves the old one. Truth values, lists and objects may also arrive as texts.
  Answer(R"({"level": 2, "stars": 5, "gems": 4, "no_ads": 1, "lifetime_plays": 10,
             "pet_food": "a lot", "same_purchases": "False", "last_purchase": 1714979289,
             "treasure_chest": 5, "profile_avatar_changes": 4, "balloon_tapped": 7, "www_col": 2,
             "categories": "{\"3\":5}",
             "alphabet_progress": {"ab_next_lvl": 9, "ab_curr_coll_box": "[\"q\"]"}})");
  EXPECT_EQ(player().stars(), 10) << "not higher";
  EXPECT_EQ(player().gems(), 4);
  EXPECT_EQ(player().no_ads, 2);
  EXPECT_EQ(player().experience, 70) << "absent";
  // The server's 10 plus one, as that is more than the local 7.
  EXPECT_EQ(player().lifetimePlays, 11);
  EXPECT_EQ(player().food(), 3) << "unreadable";
  EXPECT_FALSE(player().samePurchases);
  EXPECT_EQ(player().last_purchase, DateTime(2024, 5, 6, 7, 8, 9));
  EXPECT_TRUE(properties().verifiedEmail) << "absent";
  EXPECT_EQ(properties().treasure_chest, R"({"a":1})") << "not an object";
  EXPECT_EQ(properties().LifetimeProfileAvatarChanges, 4);
  EXPECT_EQ(properties().LifetimeProfileNameChanges, 2);
  EXPECT_EQ(properties().prizeBalloonTapped, 7);
  // The number 2 does not count as true.
  EXPECT_FALSE(properties().WWWEventCollected());
  EXPECT_EQ(properties().categoryPacks, Json().Set("3", 5));
  EXPECT_EQ(properties().ab_nextLevel, 9);
  EXPECT_THAT(properties().ab_currentCollectionBox, ElementsAre("q"));

  Answer(R"({"level": 3, "lifetime_plays": 9, "free_item": 1, "treasure_chest": {"b": 2}})");
  // 9 plus one would be 10, so the higher 11 stays.
  EXPECT_EQ(player().lifetimePlays, 11);
  EXPECT_EQ(properties().treasure_chest, R"({"b":2})");
  // Goes back as the plain number that came, without the quotes the other values get.
  EXPECT_EQ(player().Encode()["free_item"].Write(), "1");
  EXPECT_TRUE(Logged("pet_food cannot be read"));
}

TEST_F(PlayerTest, SomeValuesAlwaysFollowTheServer) {
  player().SetLevel(40);
  // None of these answers has a level, yet the values are taken, although a level of 40 would
  // otherwise keep the local copy. The id is taken just once: 78 does not replace 77.
  Answer(R"({"id": 77, "support": "12-34-56", "hacker": "true", "troll": true,
             "network_purchaser": "True", "no_ads_end": 1714979289, "total_ivds": 12})");
  Answer(R"({"id": 78})");
  EXPECT_EQ(player().id, "77");
  EXPECT_EQ(player().support, "12-34-56");
  EXPECT_TRUE(player().isHacker && player().isTroll && player().NetworkPurchaser());
  EXPECT_EQ(properties().NoAdsEndTime, DateTime(2024, 5, 6, 7, 8, 9));
  EXPECT_EQ(properties().incentivisedVideosWatched, 12);
  EXPECT_EQ(player().Encode()["no_ads_end"].Write(), "\"1714979289\"");
}

// ---- properties ----

TEST_F(PlayerTest, GuardedProperties) {
  // Purchased credits stop at zero, and the largest streak can only grow.
  properties().SetCreditsPurchased(-20);
  EXPECT_EQ(properties().CreditsPurchased(), 0);
  properties().SetLifetimeLargestStreak(5);
  properties().SetLifetimeLargestStreak(3);
  EXPECT_EQ(properties().LifetimeLargestStreak(), 5);
}

TEST_F(PlayerTest, AsksForConsentWhereItMust) {
  for (const char* country : {"FR", "GI", "US", ""}) {
    StartOver();  // the country is asked once a run
    Device::facts().localeCountry = country;
    properties().gdprConsent = false;
    // The first letter is enough to tell the four cases apart: FR and GI must ask, US and an
    // unknown country must not. For the empty text it reads the terminating zero.
    EXPECT_EQ(properties().ShouldShowGdprConsent(), country[0] == 'F' || country[0] == 'G');
    properties().gdprConsent = true;
    EXPECT_FALSE(properties().ShouldShowGdprConsent());
  }
}
