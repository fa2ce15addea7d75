// Links, from their text to what they make the game do.

#include "app/due/Receipts.h"
#include "app/player/Player.h"
#include "app/player/Prefs.h"
#include "app/scenes/SceneDictator.h"
#include "app/start/AppLoader.h"
#include "engine/play/Options.h"
#include "net/ServerHandler.h"
#include "platform/Device.h"
#include "platform/NativePlugin.h"
#include "platform/NotificationTray.h"
#include "social/links/DeeplinkComponent.h"
#include "social/links/DeeplinkDelegate.h"
#include "social/links/DeeplinkUri.h"
#include "tests/support/GameTest.h"
#include "tests/support/PlayedTest.h"

// Gathers the links the game follows. It outlives a single test, so the fixture empties it before
// each one.
static std::vector<DeeplinkFields> followed;
static const Step listens(kAllGames, DeeplinkDelegate::Followed(), 0,
                          [](const DeeplinkFields& link) { followed.push_back(link); });

static std::string Encoded(std::string_view payload) {
  return DeeplinkAction::Base64ForUrlEncode(payload);
}

class LinksTest : public GameTest {
 protected:
  LinksTest() { followed.clear(); }

  void StartBy(std::string_view payload) {
    Options::current().link = "lexomire://" + Encoded(payload);
    Start();
  }
  // Reads a payload without following it. The helper is new for each call, but a onetimekey it
  // accepts stays marked in Prefs, so the same text can give something else the second time.
  static DeeplinkFields Read(std::string_view payload, std::string_view source = "PlainDeeplink") {
    DeeplinkComponentHelper helper;
    helper.DeserializeJson(payload, source, "");
    return helper.fields;
  }
  static SceneType Scene() { return SceneDictator::GetActiveSceneType(); }
  // What messages now hold for him.
  static Decimal Awarded() {
    Decimal coins;
    for (const Award& award : ServerHandler::Instance()->Awards())
      if (award.kind == "credits") coins += award.amount;
    return coins;
  }
  // "Deeplink Load_Scene", for each since the last time.
  std::vector<std::string> Logins() {
    std::vector<std::string> logins;
    for (const Json& event : Lines("tracked Start Session"))
      logins.push_back(Trim(Concat(event["properties"]["login_trigger"].Text(), " ",
                                   event["properties"]["login_trigger_value"].Text())));
    return logins;
  }
};

// ---- reading ----

TEST_F(LinksTest, APayloadTravelsEscaped) {
  // In Base64 the text is Pj4+Pz8/w7w=, and +, / and = can each mean something else in an address,
  // so they travel as %2b, %2f and %3d.
  EXPECT_EQ(Encoded(">>>???ü"), "Pj4%2bPz8%2fw7w%3d");
  EXPECT_EQ(DeeplinkAction("Pj4%2BPz8%2fw7w=").DecodedAction(), ">>>???ü");
  EXPECT_FALSE(DeeplinkAction("Pj4+Pz8/w7w=").IsValidAction()) << "a bare + is a blank";
  EXPECT_THROW(DeeplinkAction::Base64ForUrlDecode("!"), std::invalid_argument);

  // Wraps an action a with parameters. An inner g goes before c, and c before the action itself;
  // parameters that are no object spoil the whole and give an empty text.
  const auto decoded = [](std::string_view parameters) {
    return DeeplinkAction(Concat(R"({"action":"YQ==","parameters":)", parameters, "}"))
        .DecodedAction();
  };
  EXPECT_EQ(decoded(R"({"c":"Yw==","g":"Zw=="})"), "g");
  EXPECT_EQ(decoded(R"({"c":"Yw=="})"), "c");
  EXPECT_EQ(decoded("{}"), "a");
  EXPECT_EQ(decoded("7"), "");

  const DeeplinkUri uri("app://Host/a/b?x=1", true);
  EXPECT_EQ(Concat(uri.Host(), " ", uri.AbsolutePath(), " ", uri.Query()), "Host /Host/a/b/ ?x=1");
}

TEST_F(LinksTest, FindsThePayloadInEachKindOfAddress) {
  Start();
  // The payload takes the place of {0}. It is found in a g parameter, in a path segment or as the
  // host of the game's own scheme. G, gg and a g without a value do not count as g, and an address
  // without a host gives nothing.
  const std::string payload = Encoded(R"({"ref":"found"})");
  for (const auto& [pattern, found] : std::initializer_list<std::pair<const char*, bool>>{
           {"https://x.example/page?a=1&g={0}&b", true},
           {"HTTP://x.example//{0}/more?G=1&gg=2&g", true},
           {"https://x.example/{0}?c=spring", true},
           {"lexomire://{0}?x=1", true},
           {"other://{0}", false},  // its letters are made small
           {"https://x.example/?G={0}", false},
           {"https:///?g={0}", false},
           {"lexomire://%%%", false}}) {
    followed.clear();
    Do("link deferred " + Format(pattern, payload));
    EXPECT_EQ(!followed.empty() && followed[0].Referal == "found", found) << pattern;
  }
}

TEST_F(LinksTest, InvitationsAndChallengesComeThroughEachDoor) {
  Start();
  const std::string challenge = R"({"challenge_friend":{"id":1}})";
  const std::string host = "https://lexomire-invite.x.example/?";
  for (const char* door : {"link ", "link deferred "}) {
    followed.clear();
    // The parameter c has two uses: beside a it belongs to an invitation, and alone it carries an
    // encoded payload.
    Do(Concat(door, host, "a=123456&c=02N9C"));
    Do("wait 0.5");
    Do(Concat(door, host, "c=", Encoded(challenge)));
    Do("wait 0.5");
    ASSERT_EQ(followed.size(), 2u) << door;
    EXPECT_EQ(followed[0].InviteCode, "123456");
    EXPECT_EQ(followed[1].ChallengeFriendCode, challenge);
  }
}

TEST_F(LinksTest, ANumberThatCannotBeReadCostsOnlyItself) {
  // Each field is read by itself. Brackets make a number negative and the comma only parts
  // thousands, so (1,200) is -1200, and $2.49 loses its currency sign. A hint of 0 is still a
  // hint, while many, 1e30 and null leave their fields unset.
  const DeeplinkFields link = Read(
      R"j({"perk":"many","hint":0,"onetimekey":"x","perk_duration":" (1,200) ","promo_price":"$2.49","mini_game":1e30,
               "rpn":"x","notification_type":1001,"scene":null,"challenge_friend":{"id":1}})j");
  EXPECT_FALSE(link.HasPerk() || link.HasMiniGame() || link.HasScene());
  EXPECT_TRUE(link.HasHint());
  EXPECT_EQ(link.PerkDuration, -1200);
  EXPECT_FLOAT_EQ(link.PromoPrice, 2.49f);
  EXPECT_EQ(link.ProfileAction, "wallpost");
  EXPECT_TRUE(link.ChallengeFriendCode.starts_with(R"({"perk")")) << "the whole payload";
}

TEST_F(LinksTest, OnlyOurNotificationsAreBelieved) {
  // Each payload must yield nothing: it has no onetimekey, 1001 or -5 credits, an end that is no
  // number or too far off, an expiry of 1000, or an address of a kind it may not open. A source
  // written inside the payload does not count; only the one handed to the reader does.
  for (const char* hostile :
       {R"({"credits":100})", R"({"hint":1})", R"({"no_ads":1})", R"({"no_ads":1,"no_ads_end":60})",
        R"({"credits":100,"source":"LPNs","rpn":"x"})", R"({"credits":1001,"onetimekey":1})",
        R"({"credits":-5,"onetimekey":2})", R"({"no_ads":1,"no_ads_end":"soon","onetimekey":3})",
        R"({"no_ads":1,"no_ads_end":99999999,"onetimekey":4})",
        R"({"credits":5,"onetimekey":5,"expires":1000})", R"({"url":"file:///etc/passwd"})",
        R"({"url":"market://x"})", R"({"url":"httpx://x"})", "[1]"}) {
    const DeeplinkFields link = Read(hostile);
    EXPECT_FALSE(link.HasCurrentReward() || link.HasHint() || link.HasNoAds() || link.HasOpenUrl())
        << hostile;
  }
  // From LPNs the same fields need no onetimekey, and even a market address may be opened.
  const DeeplinkFields ours = Read(R"({"credits":120,"no_ads":1,"url":"market://x"})", "LPNs");
  EXPECT_TRUE(ours.HasCurrentReward() && ours.HasNoAds() && ours.HasOpenUrl());
}

TEST_F(LinksTest, AKeyCountsOnceAndOnlyAsAWhole) {
  const auto pays = [](std::string_view key) {
    return Read(Concat(R"({"credits":5,"onetimekey":")", key, "\"}")).HasCurrentReward();
  };
  // The keys lie inside each other, so a plain search in the stored list would take ring for used
  // after spring. Each call uses up its key, so && has to reach all three here and || all three
  // below.
  EXPECT_TRUE(pays("spring") && pays("ring") && pays("spr"));
  EXPECT_FALSE(pays("ring") || pays("spring") || pays("spr"));
  EXPECT_EQ(Prefs::GetString("onetimekeys"), ",spring,ring,spr");
}

TEST_F(LinksTest, LinksWaitForOnePassEachAndOnlyCopiesAreDropped) {
  Start();
  // The two copies of ref 1 come to one, so the passes bring the count to 1 and then 2, and the
  // third finds nothing new.
  for (const char* payload : {R"({"ref":"1"})", R"({"ref":"1"})", R"({"perk":2})"})
    DeeplinkComponent::Instance()->CheckForDeeplinkUrl("lexomire://" + Encoded(payload),
                                                       DeeplinkSource::Adjust);
  for (const size_t count : {1, 2, 2}) {
    Do("wait 0.5");
    ASSERT_EQ(followed.size(), count);
    Do("leave");
  }
  EXPECT_FALSE(followed[1].HasReferal()) << "nothing is left of the link before";
}

// ---- following ----

TEST_F(LinksTest, EveryStartLeavesTheBootScene) {
  // A payload that cannot be read or leads nowhere must still end in the lobby, or the player
  // would be stuck in the boot scene.
  for (const char* payload : {"no json", R"({"hint":"x","credits":"NaN"})", R"({"mini_game":77})",
                              R"({"notification_type":"lobby"})", R"({"expires":5,"scene":1})"}) {
    StartOver();
    StartBy(payload);
    EXPECT_EQ(Scene(), SceneType::Lobby) << payload;
  }
  StartOver();
  NativePlugin::Remove("DeeplinkPlugin");
  StartBy(R"({"scene":1})");
  EXPECT_EQ(Scene(), SceneType::Lobby);
  EXPECT_THAT(Logins(), testing::ElementsAre("Organic"));
}

TEST_F(LinksTest, NoLinkLeadsPastConsent) {
  // Ireland asks for consent first, so the app has started but waits in Bootstrap whatever scene
  // the link names.
  Device::facts().country = Device::facts().localeCountry = "IE";
  Options::current().link = "lexomire://" + Encoded(R"({"notification_type":"lobby","scene":1})");
  Scenes::Load(AppLoader::kScene);
  Wait(6);
  EXPECT_TRUE(App::HasAppStarted());
  EXPECT_EQ(Scene(), SceneType::Bootstrap);
}

TEST_F(LinksTest, ASceneLinkLeadsIntoTheLevelWithItsHint) {
  App::Player()->SetLevel(12);
  StartBy(R"({"scene":"any","hint":1,"onetimekey":"spring","campaign_type":"spring"})");
  EXPECT_EQ(Scene(), SceneType::Game);
  EXPECT_THAT(Logins(), testing::ElementsAre("Deeplink Load_Scene"));
  const std::vector<Json> parsed = Lines("tracked Deeplink Parsed");
  ASSERT_EQ(parsed.size(), 1u);
  EXPECT_EQ(parsed[0]["properties"]["source"].Text(), "PlainDeeplink");
  EXPECT_EQ(parsed[0]["properties"]["campaign_type"].Text(), "spring");
  // The default of -1 keeps a missing key from passing as a hint that was owed and then given.
  EXPECT_TRUE(Until([] { return Prefs::GetInt("notification_hints_owed", -1) == 0; }));

  Enter(SceneType::Lobby);
  Do(R"(link {"scene":1})");
  EXPECT_TRUE(Until([] { return Scene() == SceneType::Game; })) << "also in a running game";
  Wait(2);
  Do(R"(link {"notification_type":"lobby"})");
  EXPECT_TRUE(Until([] { return Scene() == SceneType::Lobby; }));
  Do("on StoreEntry");
  Do(R"(link {"scene":1})");
  // Tapping the store while the link is still waiting counts as a choice of his own, and the link
  // then loads no level.
  Tap("StoreEntry");
  Wait(5);
  EXPECT_TRUE(Sees("CloseStore")) << "he has gone on by himself";
}

TEST_F(LinksTest, TellsHowThePlayerCame) {
  Start();
  Logins();
  // An a in the payload decides the trigger over the url, which is opened all the same.
  Do(R"(link {"url":"https://x.example/news","hint":1,"a":"7"})");
  Do("link https://x.example/?referrer=networkbonusQuizline");
  Do(R"(link {"rpn":"sale"})");
  EXPECT_THAT(Logins(), testing::ElementsAre("Deeplink Invite_Code", "MoreGames Quizline",
                                             "Push_Notification sale"));
  EXPECT_EQ(Lines("opened page").size(), 1u);
}

TEST_F(LinksTest, EachRewardComesOnceWhateverHappensInItsWait) {
  Start();
  Do(R"(link {"credits":100,"onetimekey":"a"})");
  Do(R"(link {"credits":30,"onetimekey":"b"})");
  Do(R"(link {"ref":"nothing"})");
  // The message shows between 5 and 8 seconds after the links. The key a comes again after the
  // restart but is used up, so 100 and 30 make 130 and stay so.
  Wait(5);
  EXPECT_FALSE(Sees("WGMessagePopup"));
  Wait(3);
  EXPECT_TRUE(Sees("WGMessagePopup"));
  Restart();
  Do(R"(link {"credits":100,"onetimekey":"a"})");
  Wait(8);
  EXPECT_EQ(Awarded(), 130);
  Restart();
  Wait(8);
  EXPECT_EQ(Awarded(), 130);
}

// So he is told of his other device only once.
TEST_F(LinksTest, OnlyWhoFollowsALinkHasDoneSomething) {
  const auto deeds = [] { return Prefs::GetInt("save_deeds"); };
  Start();
  const int before = deeds();
  Do(R"(link {"credits":100,"onetimekey":"a"})");
  Wait(1);
  EXPECT_EQ(deeds(), before + 1);
  // Puts a receipt there as if it had come along from another device: its gift is taken over, but
  // the count of deeds stays.
  Prefs::SetJson(Receipts::kCameAlong, Json().Set("link b", R"({"credits":"30"})"));
  Restart();
  EXPECT_TRUE(Until([] { return DeeplinkDelegate::Instance()->HasGift("b"); }));
  EXPECT_EQ(deeds(), before + 1);
}

TEST_F(LinksTest, TimeWithoutAdsIsGivenOnce) {
  Start();
  Do(R"(link {"no_ads":1,"no_ads_end":3600,"onetimekey":"a"})");
  Wait(8);
  Tap("First");
  Wait(1);
  // 3600 seconds less the roughly 10 spent waiting leave about 3590.
  EXPECT_NEAR(
      (App::Player()->properties->NoAdsEndTime - ServerHandler::ServerTime()).totalSeconds(), 3590,
      10);
  EXPECT_FALSE(App::Player()->RemovedAds());
  Do(R"(link {"no_ads":1,"onetimekey":"b"})");
  Restart();
  EXPECT_TRUE(App::Player()->RemovedAds());
}

TEST_F(LinksTest, ATappedNotificationPaysOnce) {
  // The tap has to be there before Start, and its fields lie under data. Although it has no
  // onetimekey, it must pay only once over leaving and restarting.
  NotificationTray::Tap(JsonOf(R"({"data":{"credits":120,"notification_type":"gift"}})"));
  Start();
  EXPECT_THAT(Logins(), testing::ElementsAre("Push_Notification gift"));
  Do("leave");
  Do("wait 8");
  Restart();
  Wait(8);
  EXPECT_EQ(Awarded(), 120);
}

using PlayedLinksTest = PlayedTest;

TEST_F(PlayedLinksTest, AGiftLinkPaysOnceThroughAKill) {
  const std::string link = "--link lexomire://" + Encoded(R"({"credits":100,"onetimekey":"gift"})");
  WithoutDailyWindows(server());
  Start(link);
  Do({"until Play"});
  // The second start repeats the link before its gift was collected; paid twice, it would make 700
  // coins.
  Start(link);
  Do({"until First", "wait 1", "tap First", "gone First", "wait 8"});
  EXPECT_FALSE(Does("tap First"));
  EXPECT_EQ(Coins(), 600);
}
