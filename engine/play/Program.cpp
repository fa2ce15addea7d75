#include "engine/play/Program.h"

#include "engine/data/Clock.h"
#include "engine/data/Files.h"
#include "engine/data/Log.h"
#include "engine/data/Random.h"
#include "engine/draw/Heap.h"
#include "engine/draw/Renderer.h"
#include "engine/draw/TextureLoader.h"
#include "engine/net/Http.h"
#include "engine/play/Content.h"
#include "engine/play/KeptState.h"
#include "engine/play/Lines.h"
#include "engine/play/LogFile.h"
#include "engine/play/Settings.h"
#include "engine/play/Sight.h"
#include "engine/play/WorldClock.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/World.h"
#include "engine/sound/Sounds.h"
#include "engine/ui/Screen.h"
#include "engine/ui/Sprites.h"
#include "engine/ui/touch/Input.h"

#include <SDL.h>
#include <chrono>
#include <csignal>
#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <memory>
#include <sys/prctl.h>
#include <thread>
#include <unistd.h>

static constexpr double kFrame = 1.0 / 60;

static Program* running = nullptr;

// The size that the player gave it.
static const KeptState keptWindow("window", KeptState::Of::Device);

Program::Program(const Options& options) : options_(options) {
  running = this;
  Heap::Open();
  Options::current() = options;
  if (options.seed) Random().Seed(*options.seed);
  std::signal(SIGXFSZ, SIG_IGN);  // a limit on the size of files is one more kind of full disk
  OpenLog();
  Content::Find(options.content);
  Settings::OpenGame();
}

bool Program::Open(const std::string& title) {
  OpenWindow(title);
  if (!renderer_) return false;

  Sounds::Open(!options_.headless);
  WorldClock::Start();  // before a fast game stops it
  BeginWorld();
  if (!options_.fast) TextureLoader::WarmUp();
  if (!options_.drive.empty()) {
    script_ = std::make_unique<Lines>(options_.drive);
    if (!script_->open()) {
      Log::Error("No script ", options_.drive);
      Quit();
    }
  }
  return true;
}

void Program::BeginWorld() {
  began_ = SDL_GetTicks64();
  Screen::Start();
  TextureLoader::SetStreaming(!options_.fast && options_.showFile.empty());
  Content::Open(options_.content);
  Sprites::Keep("ui");
  World::input.Add(Http::Deliver);
  if (!options_.headless) {
    float dots = 0;
    if (SDL_GetDisplayDPI(0, &dots, nullptr, nullptr) == 0) Input::SetDensity(dots);
  }

  draw_ = std::exchange(World::draw, {});
  if (options_.fast) return Clock::Stop();  // it goes with the frames
  World::draw.Add([this] {
    if (!starting()) draw_();
  });
  World::rest.Add([this] {
    timer_.reset();
    NextFrameTime();
    timer_.emplace();
  });
}

void Program::EndWorld() {
  World::Quit();
  Settings::FlushNow();
  WorldClock::Remember();
}

void Program::StartAnew() {
  timer_.reset();
  EndWorld();
  Http::Reset();
  const Options options = Options::current();
  World::Reset();
  Options::current() = options;
  Settings::OpenGame();
  BeginWorld();
  WorldClock::Attach();
  Scenes::Load(firstScene_);
}

// What the game told its server as it ended should get there, if that is quick.
static void SendLastWords() {
  constexpr Uint64 kPatience = 500;  // milliseconds
  const Uint64 end = SDL_GetTicks64() + kPatience;
  while (Http::underWay() && SDL_GetTicks64() < end) SDL_Delay(1);
}

Program::~Program() {
  if (const auto size = renderer_ ? renderer_->windowSize() : std::nullopt)
    keptWindow.Write(Json().Set("width", int(size->x)).Set("height", int(size->y)));
  EndWorld();
  SendLastWords();
  Http::Reset();
  Sounds::Close();
  Settings::Open({});  // closes the save; all else goes with the process
  // So does the window, which a driver would take milliseconds to clean up.
  static_cast<void>(renderer_.release());
  running = nullptr;
}

// A player's terminal shows only what went wrong; scripts and our own devices get all.
void Program::OpenLog() {
  if (options_.data.empty()) return Log::SetPrintedLevel(LogLevel::Error);  // only looks
  if (!Files::MakeFolder(options_.data)) return;
  log_ = std::make_unique<LogFile>(options_.data + "/log.txt");
  if (log_->opened() && options_.drive.empty() && !options_.testDevice)
    Log::SetPrintedLevel(LogLevel::Error);
}

void Program::OpenWindow(const std::string& title) {
  RendererOptions window{.title = title,
                         .application = Options::current().game,
                         .width = 540,
                         .height = 960,
                         .fitDisplay = true,
                         .grow = true,
                         .hidden = options_.headless};
  const Json kept = keptWindow.Read();
  if (options_.width > 0) {
    window.width = options_.width, window.height = options_.height;
    window.grow = false;
  } else if (options_.headless) {  // its pictures are to be looked at closely
    window.width = 1080, window.height = 1920;
  } else if (kept["width"].Int() > 0 && kept["height"].Int() > 0) {
    window.width = kept["width"].Int(), window.height = kept["height"].Int();
    window.grow = false;
  }
  renderer_ = Renderer::Open(window);
}

void Program::End() {
  Scenes::StopLoading();
  if (running) running->Quit();
}

void Program::DrawNow() {
  if (running) running->Draw();
}

void Program::SetFrameTime(double seconds) {
  if (running) running->frameTime_ = seconds;
}

// ---- the loop ----

int Program::Run(std::string_view firstScene) {
  Scenes::Load(firstScene_ = firstScene);
  while (!ended()) {
    FollowWindow();
    const bool scripted = !hidden_ || left_;
    if (scripted && FollowScript()) continue;
    if (hidden_) {
      WindowEvents::Wait();
    } else {
      Frame();
    }
  }
  const bool unread = script_ && !script_->open();
  return unread || driver_.failed() ? 1 : 0;
}

void Program::FollowWindow() {
  WindowEvents::Take(window_);
  World::Focus(window_.focused || options_.headless);
  const bool hidden = left_ || (window_.hidden && !options_.headless);
  if (hidden == hidden_) return;
  hidden_ = hidden;
  World::Pause(hidden);
  Mixer::SetPaused(hidden);
  if (hidden) Settings::FlushNow();
}

void Program::Hide(bool hidden) {
  left_ = hidden;
  FollowWindow();
}

void Program::Frame() {
  timer_.emplace();
  FollowWindow();
  if (options_.fast) {
    pace_.BeforeFrame();
    Clock::Advance(TimeSpan::FromSeconds(frameTime_));
    World::Frame(frameTime_);
    timer_.reset();  // a rare picture loads all that it shows at once, which no player waits for
    // One picture costs as much as hundreds of frames, and without a display nobody watches.
    constexpr Uint64 kBetweenPictures = 100;  // milliseconds
    if (!options_.headless && SDL_GetTicks64() >= lastDrawn_ + kBetweenPictures) Draw();
  } else {
    World::Frame(NextFrameTime());
    timer_.reset();
  }
  if (Settings::awaitNewStart()) StartAnew();
}

// A fast game stands still meanwhile, so that answers meet the same frame in every run.
void Program::Linger() {
  if (options_.fast)
    DriverHost::Linger();
  else
    Frame();
}

// What the last frame gave to the disk has arrived, however slow the disk is today.
void Program::Kill() {
  Settings::FlushNow();
  std::fputs("ok\n", stdout);
  std::fflush(stdout);
  std::raise(SIGKILL);
}

void Program::Draw() {
  if (!options_.fast) return;  // each frame is drawn
  draw_();
  lastDrawn_ = SDL_GetTicks64();
}

// A start waits a few frames for this and that. They go by at once and unseen, up to the first
// scene behind the boot. Where that is slow to come, the player sees what the boot has to show.
bool Program::starting() const {
  constexpr int kMostFrames = 40, kPatience = 1000;  // milliseconds
  return Scenes::loads() < 2 && Time::frame() < kMostFrames &&
         SDL_GetTicks64() < began_ + kPatience;
}

// Sleeps until the next frame is due. The game's own clock can be moved and stopped, so it is of no
// use here.
double Program::NextFrameTime() {
  if (starting()) return kFrame;

  constexpr double kShortest = 1 / 60.5;  // no display that calls itself 60 Hz misses a beat
  constexpr double kLongest = 0.25;  // after a halt of the machine the game goes on where it was
  const auto now = [] {
    return double(SDL_GetPerformanceCounter()) / double(SDL_GetPerformanceFrequency());
  };
  const double early = due_ - now();
  if (early > 0) std::this_thread::sleep_for(std::chrono::duration<double>(early));
  const double time = now(), passed = lastFrame_ > 0 ? time - lastFrame_ : kFrame;
  lastFrame_ = time;
  due_ = std::clamp(due_, time - kShortest, time) + kShortest;  // makes good for a sleep too long
  return std::min(passed, kLongest);
}

// ---- another one like it ----

int Program::Branch(const std::string& folder, const std::string& server) {
  if (!running || !running->options_.fast || !running->options_.headless) return -1;
  // No other thread may hold anything at that moment.
  Sounds::Close();
  Settings::FlushNow();
  WorldClock::Remember();
  std::error_code error;
  std::filesystem::copy(running->options_.data, folder, std::filesystem::copy_options::recursive,
                        error);
  if (error) return -1;
  std::signal(SIGCHLD, SIG_IGN);  // nobody asks how it ended
  const pid_t process = fork();
  if (process == 0) running->GoOnAfterFork(folder, server);
  return process;
}

// Only the thread that forked is there. What the others did for the game gets new ones.
void Program::GoOnAfterFork(const std::string& folder, const std::string& server) {
  prctl(PR_SET_PDEATHSIG, SIGKILL);
  std::atexit([] { std::_Exit(0); });  // before anything waits for a thread that is not there
  script_ = std::make_unique<Lines>(folder + ".in");
  if (!std::freopen((folder + ".out").c_str(), "w", stdout)) std::_Exit(1);
  Http::GoOnAfterFork(options_.server, server);
  Options& current = Options::current();
  options_.data = current.data = folder;
  options_.server = current.server = server;
  log_ = std::make_unique<LogFile>(folder + "/log.txt");
  Settings::GoOnAfterFork();
}

// ---- the script ----

// Up to the first scene behind the boot, unless the boot itself has something to press.
bool Program::nothingToSee() const {
  return Scenes::loads() < 2 && std::ranges::none_of(Sight().all(), [](const Sight::Seen& seen) {
           return Sight::IsTouchable(seen.object);
         });
}

// Time stands still in a fast game while it waits for its next command, so that every run is alike.
bool Program::FollowScript() {
  if (!script_ || !Scenes::active()) return false;
  const auto line = script_->Next(options_.fast ? 0.05 : 0);
  if (line) {
    const std::string answer = driver_.Do(*line);
    std::fwrite(answer.data(), 1, answer.size(), stdout);
    std::fflush(stdout);
  } else if (script_->ended()) {
    script_.reset();
    if (options_.headless) Quit();  // nobody else could do anything
  }
  return line || options_.fast;
}
