/*
 * Boots the app inside the test world and checks what its components hear, from the start through
 * server answers to pause and resume. Two test services write their calls into one shared string,
 * which tests compare as a whole, so the order of calls counts as well as their number. Boot has
 * to come first wherever components or a player are expected. The last test needs no world and
 * checks how configuration values are derived.
 */
#include "app/AppConfigs.h"
#include "app/NotificationCenter.h"
#include "app/ZareRir.h"
#include "app/player/Player.h"
#include "app/start/AppComponent.h"
#include "app/start/AppLoader.h"
#include "engine/data/Log.h"
#include "engine/play/Options.h"
#include "engine/scene/Scenes.h"
#include "tests/support/GameTest.h"

#include <thread>

namespace {
// Shared by both services. Note appends to it, and Heard() returns it and empties it, so a test
// sees what came since its last look.
std::string heard;
bool failing = false;
std::thread::id mainThread;

// The flag makes two distinct types, so GetComponent can ask for the main-thread one by type.
template <bool kMainThread>
struct Service : AppComponent {
  using AppComponent::AppComponent;
  bool RunInMainThread() const override { return kMainThread; }
  void initializeOnMainThread() override {
    Note("init:" + gameName);
    if (failing) throw std::runtime_error("no network");
  }
  void onStartApp() override {
    // The plain "start" stands for a thread other than the one SetUp recorded.
    Note(std::this_thread::get_id() == mainThread ? "start here" : "start");
  }
  void onInitialServerUpdate() override { Note("first"); }
  void onServerUpdate() override { Note("next"); }
  void onApplicationPause(bool paused) override { Note(paused ? "pause" : "resume"); }
  void Note(const std::string& what) { heard += (kMainThread ? "main." : "worker.") + what + " "; }
};
// Declared in the reverse of their order numbers: the expected "main.first worker.first" shows
// that -2 goes before -1, whatever the order of declaration.
const AppComponentOf<Service<false>> appTestSecond(kAllGames, "SecondTestService", -1);
const AppComponentOf<Service<true>> appTestFirst(kAllGames, "FirstTestService", -2);
}  // namespace

class AppTest : public GameTest {
 protected:
  void SetUp() override {
    WriteResource("scenes/LaunchScene.xml", "<object name='Lobby'/>");
    mainThread = std::this_thread::get_id();
    heard.clear();
  }
  static void Boot(const std::string& game = "") {
    Options::current().game = game;
    Scenes::Load(AppLoader::kScene);
    Frames(3);
  }
  static std::string Heard() { return std::exchange(heard, {}); }
};

TEST_F(AppTest, TheResourceNamesTheGameUnlessAnotherIsAskedFor) {
  using enum WordGames::GameNames;
  LogCapture log;
  Boot();
  EXPECT_EQ(App::Game(), Lexomire);
  EXPECT_FALSE(log.Has("There is no game"));  // a line break at the end of the file is no name

  StartOver();
  Boot("Groveline");
  EXPECT_EQ(App::Game(), Groveline);
  EXPECT_EQ(ZareRir::GamePathName(), "Groveline");

  StartOver();
  // Names are matched with their case: "groveline" is unknown, is logged, and leaves the game at
  // Lexomire.
  Boot("groveline");
  EXPECT_EQ(App::Game(), Lexomire);
  EXPECT_TRUE(Logged("There is no game \"groveline\""));
}

TEST_F(AppTest, StartsItsComponentsInOrderAndTellsThemOfTheServer) {
  // The main-thread service throws in its initialization. It gets no onStartApp after that, while
  // the worker still starts.
  failing = true;
  Boot();
  Frames(5);
  // This flag outlives the test, so leaving it set would make the service fail in later tests too.
  failing = false;
  EXPECT_EQ(Heard(), "worker.start main.init:Lexomire ");
  EXPECT_NE(App::GetComponent<Service<true>>(), nullptr);

  // The first answer arrives as onInitialServerUpdate, the second as onServerUpdate. The service
  // that failed to initialize is still told of both.
  for (int answer = 0; answer < 2; ++answer)
    NotificationCenter::DefaultCenter()->PostNotification(nullptr, "OnServerResponded");
  EXPECT_EQ(Heard(), "main.first worker.first main.next worker.next ");
  EXPECT_TRUE(Logged("no network"));
}

TEST_F(AppTest, IsReadyFortyFramesAfterTheStart) {
  int ready = 0;
  Boot();
  ZareRir::DeferredGameUIReadyEvent.Add([&] { ++ready; });
  // Boot has already run three frames, so the event is still due after 43 and has fired by 89. The
  // 200 that follow show that it does not fire again.
  Frames(40);
  EXPECT_FALSE(ZareRir::DeferredEventHasFired());
  Frames(46);
  EXPECT_TRUE(ZareRir::DeferredEventHasFired());
  Frames(200);
  EXPECT_EQ(ready, 1);
}

TEST_F(AppTest, IsReadyAfterTheSameTimeWhereFramesAreSlow) {
  Boot();
  // Fewer than ten frames pass here, far below the count in the test above, so the elapsed time
  // must be enough to fire the event.
  for (double passed = 0; passed < 1.6; passed += 0.2) World::Frame(0.2);
  EXPECT_TRUE(ZareRir::DeferredEventHasFired());
}

TEST_F(AppTest, SavesThePlayerWhenItGoesToTheBackground) {
  Options::current().game = "Lexomire";
  // Before Boot there are no components to tell, and pausing must cope with that.
  World::Pause(true);
  World::Pause(false);
  EXPECT_EQ(Heard(), "");

  Boot();
  EXPECT_TRUE(App::Player()->isNew);
  // Throws away the notes of the start, so that the next look shows the pause alone.
  Heard();
  App::Player()->lifetimePlays = 17;
  World::Pause(true);
  EXPECT_EQ(App::Player()->properties->LastSeenDateString.size(), 19u);
  EXPECT_EQ(Heard(), "main.pause worker.pause ");
  // A second Player reads back what the pause stored: the 17 set above and one more for its own
  // start make 18.
  Player stored;
  stored.Initialize();
  EXPECT_EQ(stored.lifetimePlays, 18);  // this start counts, too

  World::Pause(false);
  EXPECT_EQ(Heard(), "main.resume worker.resume ");
  EXPECT_FALSE(App::Player()->isNew);
}

TEST_F(AppTest, ASecondAppObjectGoes) {
  Boot();
  const Ref<SceneObject> second = SceneObject::Make("Second");
  second->Add<ZareRir>();
  // The Ref turns empty because the newcomer's whole object is destroyed, not just its component.
  EXPECT_FALSE(second);
  EXPECT_EQ(Scenes::FindAll<App>().size(), 1u);
}

TEST(AppConfigsTest, AnswersByName) {
  ApplicationConfig config;
  config.ProductionServerURL = "https://api.games.example/api";
  config.APPLOVIN_SDK_KEY = "ads";
  config.vip_email = "vip@";
  config.Free_Android.supportEmail = "all@";
  EXPECT_EQ(config.GetAdminURL(), "https://admin.games.example/admin");
  // The limit lies between these two calls: 90 still gets the general address, 91 the other one.
  EXPECT_EQ(config.GetSupportEmail(90), "all@");
  EXPECT_EQ(config.GetSupportEmail(91), "vip@");
  EXPECT_EQ(config.Key("applovinSdkKey"), "ads");
  EXPECT_EQ(config.Key("marketUrl"), "Marke URL of this app");
  EXPECT_EQ(config.Key("loadingDialogCurrency"), "coins");
  EXPECT_EQ(config.Key("nothing"), std::nullopt);
  // Both addresses give the same name: a trailing "-api" on the first part of the host is dropped
  // and dashes become underscores.
  for (const char* server :
       {"https://word-game-api.servers.example", "https://word-game.example"}) {
    config.ProductionServerURL = server;
    EXPECT_EQ(config.RailsGameName(), "word_game");
  }
}
