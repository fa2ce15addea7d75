/*
 * Plays the game against a local server and checks what the two tell each other: player data,
 * saves, awards, notices, knobs and time. Most tests change the player, call Flush to synchronise
 * and wait for the end, then look at the request that the server received or at the state the game
 * is left in. Server().Next must come before the request whose answer it spoils or extends. Later
 * tests let the game send by itself and count requests, so they first wait until earlier ones have
 * gone out.
 */
#include "app/NotificationCenter.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/due/Winnings.h"
#include "app/player/CKeystash.h"
#include "app/player/Deeds.h"
#include "app/player/Player.h"
#include "app/player/Prefs.h"
#include "app/player/WholePlayer.h"
#include "app/start/AppLoader.h"
#include "app/support/KnobsModel.h"
#include "engine/data/Clock.h"
#include "engine/play/Options.h"
#include "engine/play/Settings.h"
#include "engine/scene/Resources.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Type.h"
#include "net/JsonApiRequester.h"
#include "net/NetworkConnectivityPinger.h"
#include "net/ServerHandler.h"
#include "tests/support/GameTest.h"

#include <filesystem>
#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::StartsWith;

namespace {
struct Ear : Component {
  static inline std::string heard;
  void OnServerResponded() { heard += "responded "; }
  void OnServerFailed() { heard += "failed "; }
};
DESCRIBE_AS("ServerHandlerTestEar", Ear, Component) {
  FUNCTIONS(OnServerResponded, OnServerFailed);
}
}  // namespace

class ServerHandlerTest : public GameTest {
 protected:
  void SetUp() override {
    StartServer(LocalServer::kBlank)
        .Write("knobs.json", R"({"gameplay": {"price": 0.10, "hint": 5}})");
    Listen();
  }
  static void Listen() {
    // The observer lives in the scene, so tests that start or kill the game call this again before
    // they look at what was heard.
    Ear* ear = SceneObject::Make("Ear")->Add<Ear>();
    NotificationCenter::DefaultCenter()->AddObserver(ear, {"OnServerResponded", "OnServerFailed"});
  }
  static ServerHandler& Server() { return *ServerHandler::Instance(); }
  // Synchronises; says how it went.
  std::string Flush() {
    // Cleared first, so the result tells of this synchronisation alone. An empty result means that
    // neither notification came, as when the server has asked for silence.
    Ear::heard.clear();
    Server().RequestDataFlush();
    EXPECT_TRUE(Until([] { return !Server().InRequesting(); }));
    return Ear::heard;
  }
  // As far as its saves tell what has changed.
  void StartWithoutLobby() {
    // A launch scene with nothing but an object named Lobby takes the place of the real one. The
    // closing Flush gives the server a first save, on which the later ones can build.
    WriteResource("scenes/LaunchScene.xml", "<object name='Lobby'/>");
    Start();
    Listen();
    Flush();
  }
  Json Sent() { return server().LastBody("/api/users/" + App::Player()->id)["save"]; }
  // As another device would get it.
  Json SaveAtServer() {
    const Json anew = App::Player()->SentFromHere({});
    const HttpAnswer answer = server().Ask("POST", "/games/Lexomire/api/users", anew.Write());
    // Parsed twice, because the copy of the save is itself JSON text inside the JSON answer.
    return Json::Parse(Json::Parse(answer.body).value()["save"]["copy"].Text()).value();
  }
  static std::string State() { return App::Player()->Encode().Write(); }
};

TEST_F(ServerHandlerTest, CreatesThePlayerOnceAndUpdatesItFromThenOn) {
  // A single blank stands for a player that the server has not yet given an id.
  EXPECT_EQ(App::Player()->id, " ");
  Server().RequestDataFlush();
  // Flush asks again while the first request is still under way. That adds no second one: the list
  // below has one POST and, for the credits, one PUT.
  EXPECT_EQ(Flush(), "responded ") << "one request at a time";
  const std::string id = App::Player()->id;
  EXPECT_NE(id, " ");
  App::Player()->AddCredits(Decimal("12.5"), "test");
  EXPECT_EQ(Flush(), "responded ");
  EXPECT_THAT(server().Requests(), ElementsAre("POST /api/users", "PUT /api/users/" + id));

  const Json sent = server().LastBody("/api/users/" + id);
  EXPECT_EQ(sent["_method"], Json("PUT"));
  EXPECT_EQ(sent["user"]["credits"].Decimal(), App::Player()->credits());
  EXPECT_EQ(sent["user"]["deviceId"].Text(), App::Player()->uuid);
}

TEST_F(ServerHandlerTest, SaveOfAnotherPhoneIsFoundAgainAfterANewInstallation) {
  Flush();
  const Json installed = server().LastBody("/api/users");
  // Only the uuid changes, as if it came with a save from elsewhere. The two device fields must
  // still be those of this installation, or its save could not be found by them.
  App::Player()->uuid = "another phone";
  Flush();
  const Json sent = server().LastBody("/api/users/" + App::Player()->id);
  for (const char* name : {"device", "device_mark"}) EXPECT_EQ(sent[name], installed[name]);
}

TEST_F(ServerHandlerTest, TheGameSynchronisesByItself) {
  WriteResource("scenes/LaunchScene.xml", "<object name='Lobby'/>");
  Scenes::Register("somewhere", [] {});
  // Counts creations and updates alike from the start of the server, so the expected numbers are
  // totals: 1, 2, then 4. It also waits for the last answer, since a new request is not begun
  // while one is under way.
  const auto synchronised = [&](size_t times) {
    return Until([&] {
      return std::ranges::count_if(server().Requests(),
                                   [](const std::string& request) {
                                     return Contains(request, "/api/users");
                                   }) == static_cast<int>(times) &&
             !ServerHandler::Instance()->InRequesting();
    });
  };
  Scenes::Load(AppLoader::kScene);
  EXPECT_TRUE(synchronised(1));
  EXPECT_NE(App::Player()->id, " ");
  Scenes::Load("somewhere");
  EXPECT_TRUE(synchronised(2));
  // Pausing and resuming bring one request each, which takes the total from 2 to 4.
  World::Pause(true);
  World::Pause(false);
  EXPECT_TRUE(synchronised(4)) << "as he leaves, and when he is back";
  EXPECT_TRUE(Until([] { return NetworkConnectivityPinger::Connected(); }));
}

TEST_F(ServerHandlerTest, TheLogTellsOfASaveThatTheServerCannotKeep) {
  StartWithoutLobby();
  Prefs::SetString("long", std::string(920'000, 'a'));
  Flush();
  EXPECT_FALSE(Logged("cannot keep"));
  // Length alone does not decide: 920'000 letters brought no complaint, but these 120'000 commas
  // do.
  Prefs::SetString("long", std::string(120'000, ','));
  Flush();
  Wait(1);  // it asks for the whole
  EXPECT_TRUE(Logged("The server cannot keep this save"));
}

// Whatever gets lost on the way.
TEST_F(ServerHandlerTest, SendsWhatHasChangedSinceTheSaveThatTheServerSurelyHas) {
  StartWithoutLobby();
  Prefs::SetString("word", "CAT");
  Prefs::SetInt("number", 1);
  Flush();

  Prefs::SetString("word", "DOG");
  // The first round fails with status 500; in the second only the answer is lost. The game hears a
  // failure both times and cannot tell them apart, so it must go on building on the last save that
  // was confirmed.
  for (const bool isDone : {false, true}) {  // but the answer gets lost
    server().Next(isDone ? R"({"lost": true})" : R"({"status": 500})");
    EXPECT_EQ(Flush(), "failed ");
    EXPECT_TRUE(Logged("The server refused it"));
  }
  Prefs::DeleteKey("number");
  CKeystash::SetString("note", "secret");
  EXPECT_EQ(Flush(), "responded ");
  const Json changes = Json::Parse(Sent()["changes"].Text()).value();
  // DOG was in both failed requests and is sent again, as neither was confirmed.
  EXPECT_EQ(changes["texts"]["word"].Text(), "DOG");
  // A deleted key is still listed among the changes, otherwise the server would keep the old
  // number.
  EXPECT_TRUE(changes["whole"].Has("number"));
  EXPECT_EQ(changes["secrets"]["note"].Text(), "secret");
  // A small count shows that only differences were sent and not the whole save.
  EXPECT_LT(changes["whole"].size(), 30u);
  EXPECT_EQ(SaveAtServer(), WholePlayer::Save());

  Kill();
  Listen();
  Prefs::SetString("word", "COW");  // as another version of the game may have done
  Flush();
  EXPECT_EQ(SaveAtServer(), WholePlayer::Save());
}

TEST_F(ServerHandlerTest, AServerThatWasSetBackGetsTheWholeAgain) {
  StartWithoutLobby();
  // The copy is taken before CAT and DOG are written, so it lacks the word altogether.
  Json backup = Json().Set("name", "backup").Set("copy", SaveAtServer().Write());
  for (const char* const word : {"CAT", "DOG"}) Prefs::SetString("word", word), Flush();
  // Naming the latest save as the one it builds on lets the old copy take that save's place; the
  // check for the missing word confirms that it did.
  backup.Set("builds_on", Json().Add(Sent()["name"]));
  server().Ask("PUT", "/games/Lexomire/api/users/" + App::Player()->id,
               Json().Set("save", backup).Write());
  EXPECT_FALSE(SaveAtServer()["texts"].Has("word"));
  // These changes rest on a save that the server no longer has. Within the following second the
  // game sends the whole, and it need not start anew for that, as its own data stays as it was.
  Flush();
  Wait(1);
  EXPECT_FALSE(Settings::awaitNewStart());
  Flush();
  EXPECT_EQ(SaveAtServer(), WholePlayer::Save());
}

// Another device was faster. The game joins the two saves, and begins anew if that changes its own.
TEST_F(ServerHandlerTest, JoinsTheSaveThatTheServerHas) {
  Flush();
  App::Player()->SetLevel(8);
  Flush();
  const Json own = WholePlayer::Save();
  // Copies the game's own save and changes one number, so that each case differs from it in a
  // single place.
  const auto with = [&](std::string_view name, int value) {
    Json other = own;
    other.Edit("whole").Set(name, value);
    return other;
  };
  // The game is at level 8. A save with level 7 changes nothing, while level 9 is taken over and
  // asks for a new start. A higher player_no_ads is taken too, but a player_client_created of 0 is
  // not.
  const struct {
    Json save;
    bool taken;
  } cases[] = {{own, false},
               {with("player_level", 7), false},
               {with("player_level", 9), true},
               {with("player_no_ads", 3), true},
               {with("player_client_created", 0), false}};
  int number = 0;
  for (const auto& [copy, taken] : cases) {
    const std::string name = Concat("tablet ", ++number);
    const Json save = Json().Set("name", name).Set("copy", copy.Write());
    server().Next(Json().Set("merge", Json().Set("save", save)).Write());
    Flush();
    EXPECT_EQ(Settings::awaitNewStart(), taken) << number;
    // The last case expects no new start after two that do, so the flag must not stay on from one
    // round to the next.
    Settings::StayAsTheyAre();
    if (taken) continue;
    Until([] { return !Server().InRequesting(); });
    const Json sent = server().LastBody("/api/users/" + App::Player()->id)["save"];
    // Even a save that brought nothing is named in builds_on of the next request, which tells the
    // server that it has been joined.
    EXPECT_TRUE(Contains(sent["builds_on"].Write(), name));
  }
}

TEST_F(ServerHandlerTest, TakesOverKnobsAndTime) {
  // The half second is dropped: 4000000000.5 reads as 4000000000, and ten seconds on the game's
  // clock later as 4000000010. The time given by the server thus runs on without a further
  // request.
  server().Next(R"({"merge": {"srv_time": 4000000000.5}})");
  EXPECT_EQ(Flush(), "responded ");
  EXPECT_EQ(KnobsModel::getGameplayKnobs()["hint"].Int(), 5);
  EXPECT_EQ(ServerHandler::UnixServerTime(), 4000000000);
  Clock::Advance(TimeSpan::FromSeconds(10));
  EXPECT_EQ(ServerHandler::UnixServerTime(), 4000000010);
}

TEST_F(ServerHandlerTest, BelievesNoTimeBeyondReason) {
  Flush();
  const int64_t before = ServerHandler::UnixServerTime();
  server().Next(R"({"merge": {"srv_time": 1000000000000000000}})");
  // The rest of the answer still counts as a success; just the absurd time is passed over, and the
  // old one stays within a minute.
  EXPECT_EQ(Flush(), "responded ");
  EXPECT_NEAR(static_cast<double>(ServerHandler::UnixServerTime() - before), 0, 60);
}

TEST_F(ServerHandlerTest, ChangesNothingByHalves) {
  Flush();
  const std::string before = State();
  // In order: a plain failure, a body that is cut off, one without "meta", knobs that are no
  // object, and a time that is no number. Four of them carry level 99, which would show in the
  // state if anything were applied before the whole answer had been checked.
  const char* const broken[] = {
      R"({"status": 500})",
      R"({"body": "{\"meta\": {\"versions\": {}}, \"user\": {\"level\": 99"})",
      R"({"body": "{\"user\": {\"level\": 99, \"override_user_data\": true}}"})",
      R"({"merge": {"user": {"level": 99, "override_user_data": true}, "data": {"knobs": "?"}}})",
      R"({"merge": {"user": {"level": 99, "override_user_data": true}, "srv_time": "soon"}})",
  };
  for (const char* answer : broken) {
    server().Next(answer);
    EXPECT_EQ(Flush(), "failed ") << answer;
    EXPECT_EQ(State(), before) << answer;
  }
  // The next proper answer is accepted, so a broken one leaves nothing behind that blocks later
  // requests.
  EXPECT_EQ(Flush(), "responded ");
  EXPECT_TRUE(Logged("WebException: 500"));
}

TEST_F(ServerHandlerTest, FallsSilentWhenTheServerAsksForIt) {
  server().Next(R"({"body": "{\"no_server_data\": 1}"})");
  EXPECT_EQ(Flush(), "failed ");
  EXPECT_FALSE(ServerHandler::AllowServerConnection());
  // Nothing is heard now, neither success nor failure, because no request is begun.
  EXPECT_EQ(Flush(), "");
  Json answer;
  // Other requests fail as well without reaching the server, yet their callback runs in a later
  // frame and not inside DoGet. Callers can rely on that order. The failure is not logged, since
  // the silence is wanted.
  App::ApiRequester()->DoGet("ping", [&](const Json& failure) { answer = failure; });
  EXPECT_TRUE(answer.IsNull()) << "later";
  EXPECT_TRUE(Until([&] { return answer["errors"].Write() == R"(["WebException"])"; }));
  EXPECT_FALSE(Logged("WebException"));
  EXPECT_EQ(server().Requests().size(), 1u);
  // The silence lasts only until the game starts over.
  StartOver();
  EXPECT_TRUE(ServerHandler::AllowServerConnection());
}

TEST_F(ServerHandlerTest, AnImmediateRequestIsNotListenedTo) {
  // With true the request is sent off and forgotten: the handler is not busy afterwards and
  // ignores the answer. The ten frames below give that answer time to arrive, and the id must
  // still be blank.
  Server().RequestDataFlush(true);
  EXPECT_FALSE(Server().InRequesting());
  EXPECT_TRUE(Until([&] { return server().Requests().size() == 1; }));
  Frames(10);
  EXPECT_EQ(App::Player()->id, " ");
  // The flag tells the server that its answer will not be applied.
  EXPECT_TRUE(server().LastBody("/api/users")["no_update"].Bool());
}

// Else a kill could cost what somebody has set there, or given: the server takes it for had.
TEST_F(ServerHandlerTest, HearsOfNothingThatTheDiskDoesNotHave) {
  Flush();
  Prefs::SetString("knob:slow", std::string(5'000'000, ' '));  // the disk is busy for a while
  Prefs::SetInt("gift", 1);
  Server().RequestDataFlush();
  // Copying the folder right after the request stands for a kill at that very moment. The gift
  // must already be in the copied store, so the flush has to wait for the slow write ahead of it.
  std::filesystem::copy(Options::current().gameData(), folder_ / "killed");
  EXPECT_EQ(SettingsStore(folder_ / "killed/settings.db").GetInt("gift"), 1);
}

TEST_F(ServerHandlerTest, HearsAtOnceOfAPrizeThatIsTaken) {
  Flush();
  Winnings::Keep({.id = "chest", .things = {{"credits", 50}}});
  // Lets the request that Keep itself may cause go out before counting, so that the one awaited
  // below comes from Give.
  Frames(10);
  const size_t before = server().Requests().size();
  Winnings::Give("chest");
  EXPECT_TRUE(Until([&] { return server().Requests().size() > before; }));
}

TEST_F(ServerHandlerTest, HearsOnceOfWhatOneFrameHasChanged) {
  StartWithoutLobby();
  Winnings::Keep({.id = "chest", .things = {{"credits", 50}}});
  Flush();
  Wait(2);
  const size_t before = server().Requests().size();
  {
    // The prize counts as being taken until the end of this block. The credits change in the same
    // frame, and both together must cost one request, not two.
    const Winnings::Taking chest("chest");
    App::Player()->AddCredits(50, "Chest");
  }
  Wait(2);
  EXPECT_EQ(server().Requests().size(), before + 1);
}

// Its event keeps it with each save.
TEST_F(ServerHandlerTest, HearsOnceOfAPrizeThatWaits) {
  WonPrize prize{.id = "run"};
  prize.AddStep({.things = {{"credits", 50}}, .once = "run 1"});
  Flush();
  Winnings::Keep(prize);
  Wait(2);
  const size_t before = server().Requests().size();
  // Keeping the same prize with the same contents is no change, so it must not bring a request,
  // however often an event repeats it.
  Winnings::Keep(prize);
  Wait(2);
  EXPECT_EQ(server().Requests().size(), before);
}

TEST_F(ServerHandlerTest, AWonLevelGoesOutAgainSoonAfterAFailure) {
  Flush();
  // The path ties the failure to the synchronisation.
  server().Next(R"({"path": "/api/users", "status": 500})");
  App::Player()->SetLevel(40);
  Frame();
  Deeds::Count();  // while it is under way; by itself that has a minute's time
  // Twenty seconds are well short of the minute that the deed is given, so the level can only
  // arrive because the failed request is repeated early. The later, less urgent change must not
  // push that repetition back.
  Wait(20);
  const std::string me = "/local/users/" + App::Player()->id;
  const HttpAnswer known = server().Ask("GET", Concat("/games/", NameOf(App::Game()), me));
  EXPECT_EQ(Json::Parse(known.body).value()["level"].Int(), 40);
  EXPECT_TRUE(Logged("WebException: 500"));
}

TEST_F(ServerHandlerTest, ANewcomerWhoseFirstRequestFailedIsKnownSoon) {
  server().Next(R"({"path": "/api/users", "status": 500})");
  Flush();
  EXPECT_EQ(App::Player()->id, " ");
  // Nobody calls Flush here: the game has to repeat the failed creation by itself.
  Wait(20);
  EXPECT_NE(App::Player()->id, " ");
  EXPECT_TRUE(Logged("WebException: 500"));
}

TEST_F(ServerHandlerTest, HearsSoonWhatANewcomerHasDoneBeforeItsFirstAnswer) {
  // The first request is either held back or fails. In both cases the level is set after it was
  // sent, so it does not contain the 40 and a further request must bring it.
  for (const char* first : {R"({"wait": 1000})", R"({"status": 500})"}) {
    StartOver();
    StartServer(LocalServer::kBlank).Next(first);
    Server().RequestDataFlush();
    Wait(1);
    App::Player()->SetLevel(40);
    Wait(1);
    // Releases the answer that was held back; only then does the player get an id.
    server().LetGo();
    EXPECT_TRUE(Until([] { return App::Player()->IsKnownToServer(); }));
    Wait(20);
    const Json sent = server().LastBody("/api/users/" + App::Player()->id);
    EXPECT_EQ(sent["user"]["level"].Int(), 40) << first;
  }
  EXPECT_TRUE(Logged("WebException: 500"));
}

TEST_F(ServerHandlerTest, TellsTheSocialIdUntilTheServerHasIt) {
  Prefs::SetString("facebook_app_user_id", "fb-1");
  server().Next(R"({"status": 500})");
  Flush();
  // The mark of what has been sent is set by a success alone, so the failed request leaves it at
  // the default and the next one carries the id again.
  EXPECT_EQ(Prefs::GetString("sent_facebook_app_user_id", "default"), "default");
  Flush();
  EXPECT_EQ(server().LastBody("/api/users")["fb_auid"], Json("fb-1"));
  Flush();
  // Once the server has answered, the id is left out.
  EXPECT_FALSE(server().LastBody("/api/users/" + App::Player()->id).Has("fb_auid"));
  EXPECT_TRUE(Logged("WebException: 500"));
}

TEST_F(ServerHandlerTest, WhatIsSetOnTheServerArrivesOnceThoughAnAnswerIsLost) {
  Flush();
  App::Player()->SetLevel(40);
  const std::string me = "/local/users/" + App::Player()->id;
  server().Ask("POST", Concat("/games/", NameOf(App::Game()), me),
               R"({"level": 12, "credits": 5000})");
  // The server sends its values, but the body is a lone brace. The game keeps level 40, and the
  // server has to offer the same values again with the next answer.
  server().Next(R"({"body": "{"})");
  Flush();
  EXPECT_EQ(App::Player()->level(), 40);
  Flush();
  EXPECT_EQ(App::Player()->level(), 12);
  EXPECT_EQ(App::Player()->credits(), 5000);

  // After the values have arrived, the player's own changes count again: 70 must not be set back
  // to 5000, and the server must have dropped its order.
  App::Player()->SetCredits(70);
  Flush();
  EXPECT_EQ(App::Player()->credits(), 70);
  const Json kept = JsonOf(server().Ask("GET", Concat("/games/", NameOf(App::Game()), me)).body);
  EXPECT_EQ(kept["credits"].Int(), 70);
  EXPECT_FALSE(kept.Has("override_user_data"));
}

TEST_F(ServerHandlerTest, AServerFromABackupSetsNothingASecondTime) {
  Flush();
  const struct {
    const char* id;
    // The third answer repeats the id of the first, and level 30 stays. So it is not enough to
    // remember the latest id; the earlier ones must be known too.
    int sets, becomes;
  } answers[] = {{"first", 12, 12}, {"second", 30, 30}, {"first", 12, 30}};
  for (const auto& answer : answers) {
    const Json user = Json()
                          .Set("level", answer.sets)
                          .Set("override_user_data", true)
                          .Set("override_id", answer.id);
    Wait(0.1);  // the save has gone out by then
    server().Next(Json().Set("merge", Json().Set("user", user)).Write());
    Flush();
    EXPECT_EQ(App::Player()->level(), answer.becomes) << answer.id;
  }
}

TEST_F(ServerHandlerTest, ALowerLevelAsAnAwardStays) {
  Flush();
  App::Player()->SetLevel(40);
  Flush();
  server().Ask("POST", Concat("/games/", NameOf(App::Game()), "/local/users/", App::Player()->id),
               R"({"awards": [{"kind": "level", "amount": 12}]})");
  // Several rounds show that level 12 holds once the award has come: the save with level 40, which
  // the server had before, must not win it back by being joined.
  for (int times = 0; times < 3; ++times) Flush();
  EXPECT_EQ(App::Player()->level(), 12);
  EXPECT_FALSE(Settings::awaitNewStart()) << "with the save of before";
}

TEST_F(ServerHandlerTest, GrantsEachAwardOnce) {
  // Eight entries, of which four are kept: the first four. Text such as "100" is accepted as an
  // amount, but "many", -500, the gems and the bare string are left out.
  const Json answer = JsonOf(R"({"user": {"awards": [
      {"id": "a1", "kind": "credits", "amount": "100"}, {"id": "", "kind": "level", "amount": 12},
      {"id": "", "kind": "total_purchase", "amount": 1999},
      {"kind": "name_change", "contents": "Ann"},
      {"kind": "credits", "amount": "many"}, {"kind": "credits", "amount": -500},
      {"kind": "gems", "amount": 12.5}, "nonsense"]}})");
  EXPECT_TRUE(Server().UpdatedFromServer(answer));
  EXPECT_EQ(MetaGame().PlayerLevel(), 12);
  // The amount is in hundredths: 1999 becomes 19.99. Level, purchases and name take effect at
  // once, whereas credits wait for CashOutAward.
  EXPECT_FLOAT_EQ(App::Player()->total_purchased, 19.99f);
  EXPECT_EQ(App::Player()->properties->profile_name, "Ann");
  ASSERT_EQ(Server().Awards().size(), 4u);

  // What waits is there again after a restart, the name included.
  const std::vector<Award> before = Server().Awards();
  Kill();
  EXPECT_TRUE(Server().Awards() == before);

  const Decimal credits = App::Player()->credits();
  // The second call finds the award already cashed, so the credits rise by 100 and not by 200.
  for (int i = 0; i < 2; ++i) Server().CashOutAward("a1");
  EXPECT_EQ(App::Player()->credits(), credits + 100);
  Server().UpdatedFromServer(JsonOf(R"({"user": {"awards": [
      {"id": "a1", "kind": "credits", "amount": "100"}]}})"));
  // The id is remembered beyond the cashing, so an award that the server repeats is worth nothing
  // more.
  Server().CashOutAward("a1");
  EXPECT_EQ(App::Player()->credits(), credits + 100) << "sent again by the server";
}

TEST_F(ServerHandlerTest, KeepsNoticesUntilTheyAreTaken) {
  Server().UpdatedFromServer(JsonOf(R"({"user": {"notices": [
      {"msg": "Hello", "ack": "OK_CLOSE", "loc": "true"}, {"msg": "Bye", "ack": "CLOSE"}]}})"));
  Kill();
  ASSERT_EQ(Server().ParsedMessages().size(), 2u);
  EXPECT_EQ(Server().ParsedMessages()[0].Prompt, PromptType::OK_CLOSE);
  EXPECT_TRUE(Server().ParsedMessages()[0].Localize);
  // The removal is saved as well: after another kill only the second notice is left.
  Server().PopFirstMessage();
  Kill();
  ASSERT_EQ(Server().ParsedMessages().size(), 1u);
  EXPECT_EQ(Server().ParsedMessages()[0].Message, "Bye");

  // One notice is waiting and sixty more arrive, yet the list stops at 20, which keeps the saved
  // data small.
  for (int i = 0; i < 60; ++i)
    Server().UpdatedFromServer(JsonOf(R"({"user": {"notices": [{"msg": "More"}]}})"));
  EXPECT_EQ(Server().ParsedMessages().size(), 20u) << "nobody takes them";
}
