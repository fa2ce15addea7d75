/*
 * Runs the whole game inside a test's own process, frame by frame. The constructor stops the clock
 * and seeds the random numbers, then Open wires up content, settings, input handlers and a driver
 * below a fresh root. Start loads the first scene, and from there tests pass commands to the
 * driver or read what is in sight, while Until and Wait make the frames go by. Kill closes and
 * reopens all this over the same data folder, so a second run finds what the first one saved. The
 * destructor turns errors left in the log into a failure.
 */
#include "tests/support/GameTest.h"

#include "app/behavior/MetaGameBehavior.h"
#include "app/due/Winnings.h"
#include "app/player/Player.h"
#include "app/player/Prefs.h"
#include "app/start/AppLoader.h"
#include "app/timing/TrueTime.h"
#include "engine/data/Clock.h"
#include "engine/data/Files.h"
#include "engine/data/Random.h"
#include "engine/play/AnswerPace.h"
#include "engine/play/Content.h"
#include "engine/play/Driver.h"
#include "engine/play/Options.h"
#include "engine/play/Settings.h"
#include "engine/play/Sight.h"
#include "engine/play/WorldClock.h"
#include "engine/scene/Resources.h"
#include "engine/scene/Scenes.h"
#include "engine/sound/Sounds.h"
#include "tests/support/GetOn.h"

#include <chrono>
#include <thread>

static Event<> drawFrame;  // taken out of the frame: drawing is most of what a test would cost

struct GameTest::DrivenWorld final : DriverHost {
  void Frame() override { GameTest::Frame(); }
  void Draw() override { drawFrame(); }

  Driver driver{*this};
};

// ---- a run of the game ----

static bool isNewDevice = false;

// Moves the player's creation back by whole days and saves it, so that he no longer counts as new:
// with 3, he was created three days before the clock's present time.
static void HaveComeBefore(int daysAgo) {
  App::Player()->created_at = Clock::utcNow().AddDays(-daysAgo);
  App::Player()->SaveState();
}

// The clock must stand and the seed be set before Open, as what it sets up may already use both.
// From then on time moves by the handler that Open adds to the input.
GameTest::GameTest(GameId game) {
  Clock::Reset();
  Clock::Stop();
  Random().Seed(1);
  Open(game);
  isNewDevice = true;
}

// Errors that contain a part found through Logged are dropped first, and what remains fails the
// test. After a failure the warnings are printed too, without the lines already listed as errors.
// The log is read before Close, so what closing logs is not counted.
GameTest::~GameTest() {
  std::vector<std::string> errors = log_.lines(LogLevel::Error);
  for (const std::string& part : askedFor_)
    std::erase_if(errors, [&](const std::string& line) { return Contains(line, part); });
  if (!errors.empty()) ADD_FAILURE() << "Errors in the log:\n" << Join(errors, "\n");
  if (HasFailure())
    for (const std::string& line : log_.lines(LogLevel::Warning))
      if (std::ranges::count(errors, line) == 0) std::printf("Logged: %s\n", line.c_str());
  Close();
  Settings::StayAsTheyAre();
  Resources::ClearRoots();
  Clock::Reset();
}

// What Program does before it loads the first scene.
void GameTest::Open(GameId game) {
  World::Reset();
  Options& options = Options::current();
  options.game = NameOf(game);
  options.data = folder_ / "data";
  options.server = server_ ? server_->Url() : "";
  Sounds::Open(false);  // stays open from test to test, with the sounds it has decoded
  Screen::Start();
  Content::Open();
  Settings::OpenGame();
  WorldClock::Attach();
  // The flag outlives Kill and Choose, so content hidden once is hidden again in the world opened
  // next.
  if (contentHidden_) Resources::ClearRoots();
  // In front of the other roots, so that a file from WriteResource is found before the real one of
  // the same name.
  Resources::AddRootInFront(folder_ / "resources");
  World::input.Add([] { Clock::Advance(TimeSpan::FromSeconds(Time::realDelta())); });
  World::input.Add([pace = std::make_shared<AnswerPace>()] { pace->BeforeFrame(); });
  World::input.Add(Http::Deliver);
  Http::SetOffline(!server_);  // so requests fail at once, not whenever a thread gets to them
  // The drawing is moved out of the world, which leaves its frames with nothing to draw. Shot,
  // DrawFrames and the driver can still call it from here.
  drawFrame = std::exchange(World::draw, {});
  App::SetGame(game);
  // One for all: to make a cipher's key of a new one takes as long as many a test.
  if (constexpr auto kPassword = "keystash_password"; !Prefs::HasKey(kPassword))
    Prefs::SetString(kPassword, "tests");

  host_ = std::make_unique<DrivenWorld>();
  root_ = SceneObject::Make("Root");
  root_->Stretch();
  Frame();
}

void GameTest::Close() {
  Http::Reset();
  World::Reset();
}

// The data folder is deleted between Close and Open, when no game is using it. The server, the
// written resources and hidden content stay as they were.
void GameTest::Choose(GameId game) {
  Close();
  std::filesystem::remove_all(folder_ / "data");
  Open(game);
  isNewDevice = true;
}

// Ends the present run and opens a new one that is online, so Start has to come after it, or
// again. The reference holds until the next call, which replaces the server.
LocalServer& GameTest::StartServer(LocalServer::Settings settings) {
  server_ = std::make_unique<LocalServer>(settings);
  Options::current().server = server_->Url();
  Kill();  // the game reads the address once
  return *server_;
}

void GameTest::WriteResource(std::string_view file, std::string_view text) const {
  folder_.Write(Concat("resources/", file), text);
}

void GameTest::HideContent() {
  contentHidden_ = true;
  Resources::ClearRoots();
  Resources::AddRoot(folder_ / "resources");
}

void GameTest::Start() {
  Options::current().game = NameOf(App::Game());  // a test may have set another one
  Files::MakeFolder(Options::current().gameData());
  // The exchange makes this happen once for each new device. A start after Kill keeps the creation
  // date that was saved.
  if (std::exchange(isNewDevice, false)) HaveComeBefore(daysHere);
  root_->Survive();
  Scenes::Load(AppLoader::kScene);
  // Both are needed: the app may have started while the loading scene still stands.
  const bool started =
      Until([] { return App::HasAppStarted() && !Scenes::Find(AppLoader::kScene); });
  ASSERT_TRUE(started) << "The game does not get to its first scene";
  Wait(0.25);  // for what that brings with it
  if (Settings::awaitNewStart()) Restart();
}

void GameTest::Enter(SceneType scene) {
  if (!App::HasAppStarted()) Start();
  MetaGameBehavior& game = MetaGame();
  ASSERT_TRUE(Until([&] { return !game.IsLoadingScene(); }));
  // Counting loads, not looking for the scene, also works when the same scene is loaded anew: it
  // would be found at once, before the new one has come.
  const unsigned loads = Scenes::loads();
  game.LoadScene(scene, true);
  ASSERT_TRUE(Until([&] { return Scenes::loads() > loads; })) << "No scene " << ToText(scene);
  Frame();
}

void GameTest::Kill() {
  const GameId game = App::Game();
  // Flush comes first, to bring to disk what was set so far. Only then are the settings opened
  // without a file, so that saves made during Close go nowhere.
  Settings::FlushNow();
  Settings::Open({});  // what objects save as they go would not be saved in a real kill
  Close();
  Open(game);
}

void GameTest::Restart() {
  Kill();
  Start();
}

// ---- time ----

void GameTest::Wait(double seconds) {
  // Sixty frames make a second, and the half rounds to the nearest frame: 0.02 seconds are 1.2
  // frames, 1.7 with the half, so 1 is run.
  Frames(static_cast<int>(seconds * 60 + 0.5));
}

int GameTest::Coins() {
  return player().credits().ToInt();
}

void GameTest::TakeWon() {
  EXPECT_TRUE(Until([] { return TrueTime::IsKnown(); }));
  for (const WonPrize& prize : Winnings::Abandoned()) Winnings::Give(prize.id);
}

void GameTest::Await(std::string_view name, double seconds) {
  ASSERT_TRUE(Until([name] { return Sees(name); })) << name;
  Wait(seconds);
}

// The condition is looked at before the first frame, so one that holds already costs no time. Once
// the 30 seconds are over, up to 1000 further frames follow, or 4000 with a server, each after a
// pause of at least 2 milliseconds: 2 or 8 seconds at the least.
bool GameTest::Until(const std::function<bool()>& condition) {
  constexpr double kGameSeconds = 30;
  const double end = Time::realNow() + kGameSeconds;
  // Servers and threads that load take their own time, which frames would outrun. So there are
  // more, with a pause in each; they are counted, as a busy machine takes longer over everything.
  int more = server_ ? 4000 : 1000;
  while (!condition()) {
    if (Time::realNow() > end && --more < 0) return false;
    if (Http::underWay() || Time::realNow() > end)
      std::this_thread::sleep_for(std::chrono::milliseconds(2));
    Frame();
  }
  return true;
}

// ---- playing ----

std::string GameTest::Do(std::string_view command) {
  std::vector<std::string> lines = Split(host_->driver.Do(command), "\n", EmptyParts::Drop);
  if (lines.empty() || !lines.back().starts_with("ok")) {
    ADD_FAILURE() << command << ": " << Join(lines, "\n");
    return "";
  }
  // Takes off "ok" and the space after it, so "ok 12" leaves "12". A bare "ok" leaves an empty
  // line, which Trim removes.
  lines.back().erase(0, 3);
  return Trim(Join(lines, "\n"));
}

bool GameTest::Does(std::string_view command) {
  const std::vector<std::string> lines = Split(host_->driver.Do(command), "\n", EmptyParts::Drop);
  return !lines.empty() && lines.back().starts_with("ok");
}

bool GameTest::GetTo(const std::string& command) {
  constexpr std::string_view kUntil = "until ";
  // A command such as "until Goal" never reaches the driver; it becomes Sees("Goal"). The "on" and
  // "wait 1" that GetPast gives in between go through Does, where a refusal is no failure.
  const auto does = [&](const std::string& one) {
    return one.starts_with(kUntil) ? Sees(one.substr(kUntil.size())) : Does(one);
  };
  return GetPast(does, command);
}

// Lines that are not JSON objects are passed over, among them whatever plain text came with the
// "ok".
std::vector<Json> GameTest::Lines(std::string_view command) {
  std::vector<Json> lines;
  for (const std::string& line : Split(Do(command), "\n"))
    if (auto json = Json::Parse(line); json && json->IsObject()) lines.push_back(std::move(*json));
  return lines;
}

void GameTest::Tap(std::string_view name) {
  // The outcome is not looked at: if the time runs out, the tap is given all the same, and Do
  // reports a refusal with the driver's own words.
  Until([name] {
    const Sight sight;
    const Sight::Seen* const seen = sight.Find(name);
    return seen && sight.Touch(seen->object).obstacle.empty();
  });
  Do(Concat("tap ", name));
}

bool GameTest::Sees(std::string_view name) {
  return Sight::MayFind(name) && Sight().Find(name);
}

std::string GameTest::Text(std::string_view name) {
  const Sight sight;
  const Sight::Seen* const found = sight.Find(name);
  if (!found) return Concat("no ", name, " in sight");
  std::vector<std::string> texts;
  for (const Sight::Seen& seen : sight.all()) {
    // The slash keeps neighbours out: for a path ending in "Goal", "Goal/Bar" counts as below it
    // and "Goals" does not.
    if (&seen != found && !seen.path.starts_with(found->path + "/")) continue;
    if (std::string text = Sight::TextOf(seen.object); !text.empty()) texts.push_back(text);
  }
  return Join(texts, " ");
}

void GameTest::DrawFrames() {
  World::draw.Set([] { drawFrame(); });
}

// One frame goes by before the drawing, so a shot also moves the game and its clock on.
Picture GameTest::Shot() {
  Frame();
  drawFrame();
  return Screen::Screenshot();
}

bool GameTest::Logged(std::string_view part) {
  const bool found = log_.Has(part);
  // Kept for the destructor, which then excuses each error containing this part, also one logged
  // later. A part not found excuses nothing.
  if (found) askedFor_.emplace_back(part);
  return found;
}
