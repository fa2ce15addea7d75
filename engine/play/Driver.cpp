/*
 * Plays script lines on a host. Dispatch parts a line into name and rest, looks the name up in a
 * registry that static variables fill, and runs the command with this driver, whose methods let
 * frames pass and feed finger events. While a solver plays, present_ holds the check for its game;
 * Look throws GameGone once that check fails, and InTheGamePresent turns this into an error
 * answer. Between commands the driver keeps the place of a finger held down and whether the game
 * is in the background.
 */
#include "engine/play/Driver.h"

#include "engine/data/Log.h"
#include "engine/data/Text.h"
#include "engine/net/Http.h"
#include "engine/play/Journal.h"
#include "engine/play/Settings.h"
#include "engine/play/WorldClock.h"
#include "engine/scene/World.h"
#include "engine/ui/Screen.h"
#include "engine/ui/touch/Input.h"

#include <algorithm>
#include <chrono>
#include <map>
#include <mutex>
#include <thread>

// ---- answers ----

DriverAnswer DriverAnswer::Of(const std::vector<Json>& records) {
  DriverAnswer answer;
  for (const Json& record : records) answer.Add(record);
  return answer;
}

DriverAnswer& DriverAnswer::Add(const Json& record) {
  lines += record.Write() + "\n";
  return *this;
}

std::vector<Json> DriverAnswer::records() const {
  std::vector<Json> records;
  for (const std::string& line : Split(lines, "\n", EmptyParts::Drop))
    records.push_back(Json::Parse(line).value_or(line));
  // A line that does not parse as JSON is kept as a plain string, so no line is lost.
  return records;
}

// ---- what other folders add ----

static std::multimap<std::string, const DriverCommand*, std::less<>>& Commands() {
  // Built at the first call, because commands register from static variables of other files, whose
  // order of construction is not fixed. A multimap keeps both commands of one name, so that
  // Dispatch can refuse them.
  static std::multimap<std::string, const DriverCommand*, std::less<>> commands;
  return commands;
}

static std::vector<DriverSolver::Game>& Solvers() {
  static std::vector<DriverSolver::Game> solvers;
  return solvers;
}

static std::vector<bool (*)()>& Awaited() {
  static std::vector<bool (*)()> awaited;
  return awaited;
}

DriverCommand::DriverCommand(const char* name, const char* takes, const char* help, Run run,
                             Place place)
    : name(name), takes(takes), help(help), run(run), place(place) {
  // The registry holds the address, so a command must stay where it was built as long as scripts
  // run.
  Commands().emplace(name, this);
}

DriverSolver::DriverSolver(const Game& game) {
  Solvers().push_back(game);
}

namespace {

// Sets the presence check for one scope and puts the former one back, also when an exception
// leaves it. Otherwise Dispatch would take later commands for a part of a solve and run them
// without its guard.
class Watched {
 public:
  Watched(Driver& driver, Driver::Presence present)
      : driver_(driver), before_(driver.Watch(present)) {}
  ~Watched() { driver_.Watch(before_); }

 private:
  Driver& driver_;
  const Driver::Presence before_;
};

}  // namespace

// Chooses among the games now present. With a level on layer 0 and a mini-game on layer 1, the
// mini-game is played; two on layer 1 are an error that names both.
static DriverAnswer InTheGamePresent(Driver& driver, auto play) {
  std::vector<DriverSolver::Game> present = Solvers();
  std::erase_if(present, [](const auto& game) { return !game.present(); });
  if (present.empty()) return DriverAnswer::Error("there is nothing to solve");
  // Highest layer first, so comparing the first two is enough to find a tie at the top.
  std::ranges::sort(present, std::greater(), &DriverSolver::Game::layer);
  if (present.size() > 1 && present[0].layer == present[1].layer)
    return DriverAnswer::Error(Concat(present[0].name, " or ", present[1].name, "?"));
  const DriverSolver::Game& game = present[0];
  const Watched watched(driver, game.present);
  try {
    return play(game);
  } catch (const Driver::GameGone&) {
    return DriverAnswer::Error(Concat(game.name, " is being left or has gone"));
  }
}

DriverAnswer DriverSolver::Solve(Driver& driver, int moves) {
  return InTheGamePresent(driver, [&](const Game& game) { return game.solve(driver, moves); });
}

DriverAnswer DriverSolver::Help(Driver& driver) {
  return InTheGamePresent(driver, [&](const Game& game) {
    return game.help ? game.help(driver) : DriverAnswer::Error("it sells no help");
  });
}

DriverAwaits::DriverAwaits(bool (*busy)()) {
  Awaited().push_back(busy);
}

// ---- the plain host ----

void DriverHost::Frame() {
  Http::Deliver();
  World::Frame(1.0 / 60);
}

void DriverHost::Linger() {
  std::this_thread::sleep_for(std::chrono::microseconds(500));
}

void DriverHost::Hide(bool hidden) {
  World::Pause(hidden);
  if (hidden) Settings::FlushNow();
}

// ---- commands ----

class Driver::ErrorLines final : LogListener {
 public:
  ErrorLines() { Log::AddListener(*this); }
  ~ErrorLines() { Log::RemoveListener(*this); }

  std::vector<Json> Take() {
    const std::lock_guard lock(mutex_);
    // Hands over the lines and leaves an empty list, so each error is told once.
    return std::exchange(lines_, {});
  }

 private:
  void OnLog(LogLevel level, const std::string& line) override {
    // Once Journal::kLongest lines are waiting, later ones are dropped until Take makes room. A
    // Journal drops its oldest instead.
    if (level != LogLevel::Error) return;
    const std::lock_guard lock(mutex_);
    // The first ones tell most.
    if (lines_.size() < Journal::kLongest) lines_.push_back(Json().Set("error", line));
  }

  std::mutex mutex_;
  std::vector<Json> lines_;
};

// Only a reference to plainHost_ is passed on here, as that member is not built yet. It is
// declared before host_ and errors_, so it is ready when they are set.
Driver::Driver() : Driver(plainHost_) {}
Driver::Driver(DriverHost& host) : host_(host), errors_(std::make_unique<ErrorLines>()) {}
// Defined here because the unique_ptr can delete ErrorLines only where that class is complete.
Driver::~Driver() = default;

std::vector<Json> Driver::TakeErrors() {
  return errors_->Take();
}

DriverAnswer Driver::Dispatch(std::string_view line) {
  const std::string whole = Trim(line);
  // "tap Play" has its blank at 3, which gives the name "tap" and the rest "Play". Without a blank
  // this is npos, and the whole line is the name.
  const size_t blank = whole.find(' ');
  const std::string name = whole.substr(0, blank);
  if (!Commands().contains(name)) return DriverAnswer::Error("no such command; try help");
  if (Commands().count(name) > 1) return DriverAnswer::Error("two commands are called " + name);

  const DriverCommand& command = *Commands().find(name)->second;
  // Coming back precedes the wait for the first screen, since that wait runs frames and none may
  // run while the game is away.
  if (command.place != DriverCommand::kFromAfar) ComeBack();
  if (command.place == DriverCommand::kOnScreen) AwaitFirstScreen();
  const std::string rest = blank == whole.npos ? "" : Trim(whole.substr(blank));
  if (present_)
    return command.run(*this, rest);  // a part of `solve`, which ends with what it throws
  // This answer stands unless the command returns one of its own, so a command that throws counts
  // as failed.
  DriverAnswer answer = DriverAnswer::Error("it threw, see the log");
  Guard::Run(nullptr, [&] { answer = command.run(*this, rest); });
  return answer;
}

DriverAnswer Driver::Run(std::string_view line) {
  const DriverAnswer answer = Dispatch(line);
  WorldClock::Remember();  // the next thing may be a kill
  failed_ |= !answer.ok;
  return answer;
}

std::string Driver::Do(std::string_view line) {
  // Skipped lines are not run, so they cannot set failed_.
  if (const std::string whole = Trim(line); whole.empty() || whole.starts_with('#')) return "";
  const DriverAnswer answer = Run(line);
  // Line breaks in the text become blanks, so that the closing "ok" or "error" stays one line for
  // whoever reads the output.
  return Concat(answer.lines, answer.ok ? "ok" : "error", answer.text.empty() ? "" : " ",
                Replace(answer.text, "\n", " "), "\n");
}

std::string Driver::Help() {
  constexpr size_t kColumn = 28;
  std::string help;
  for (const auto& [name, command] : Commands()) {
    std::string line = Concat(name, " ", command->takes);
    // "tap NAME" is padded to 28 characters. An entry of 30 is given 31, so at least one blank
    // parts it from its help.
    line.resize(std::max(kColumn, line.size() + 1), ' ');
    help += line + command->help + "\n";
  }
  return help;
}

// ---- waiting ----

void Driver::Look() const {
  if (present_ && !present_()) throw GameGone();
}

// The time that went by in the game: it begins at 0 when that starts anew.
static double PassFrame(DriverHost& host) {
  const double last = Time::realNow();
  host.Frame();
  const double now = Time::realNow();
  // From 100.00 to 100.02 gives 0.02. If the clock began anew and stands at 0.01, that is the time
  // that passed, where the difference would be negative.
  return now < last ? now : now - last;
}

void Driver::Wait(double seconds) {
  // Whole frames are run, so the wait may end a little late: 0.02 seconds in steps of 1/60 take
  // two frames. The slack keeps a rounding remainder from costing one more.
  while (seconds > kTimeSlack && !host_.ended()) {
    seconds -= PassFrame(host_);
    Look();
  }
}

bool Driver::Await(const std::function<bool()>& condition) {
  double patience = 30;
  // The condition is asked before the first frame, so one that holds already costs no time, and
  // once more after the last frame before giving up.
  while (!condition()) {
    if (patience <= 0 || host_.ended()) return false;
    patience -= PassFrame(host_);
  }
  return true;
}

void Driver::AwaitFirstScreen() {
  if (!host_.nothingToSee()) return;
  Await([this] { return !host_.nothingToSee(); });
  Wait(1);  // not all that is on it comes at once
}

bool Driver::Idle(double patience) {
  // An answer is handed on over a frame or two, and may lead to the next request.
  constexpr int kQuietFrames = 3;
  // Measured in real time, because no frame runs while a request is under way and game time would
  // stand still.
  const auto end = std::chrono::steady_clock::now() + std::chrono::duration<double>(patience);
  for (int quiet = 0; quiet < kQuietFrames && !host_.ended();) {
    if (std::chrono::steady_clock::now() > end) return false;
    if (Http::underWay()) {
      // Any request starts the count again: the three quiet frames must follow each other.
      quiet = 0;
      host_.Linger();
      continue;
    }
    host_.Frame();
    const bool busy = Http::underWay() || Http::undelivered() ||
                      std::ranges::any_of(Awaited(), [](bool (*is)()) { return is(); });
    quiet = busy ? 0 : quiet + 1;
    Look();
  }
  return true;
}

void Driver::Leave() {
  // Letting go runs a frame, so it must happen before the game is hidden.
  if (pressing()) Release();
  if (!std::exchange(away_, true)) host_.Hide(true);
}

void Driver::ComeBack() {
  if (std::exchange(away_, false)) host_.Hide(false);
}

// ---- fingers ----

static constexpr int kTouching = 1, kHolding = 2;

namespace {

// As a person moves it: it does not jump, and a long frame sees several of its places at once.
class Finger {
 public:
  Finger(DriverHost& host, int number) : host_(host), number_(number) {}

  void Feed(RawInput::Kind kind, Vec2 place) {
    Input::Feed({.kind = kind, .finger = number_, .at = Input::ToWindow(place)});
    // Each event stands for 1/60 of a second. A host with frames of 1/60 sees each in a frame of
    // its own; with frames of 1/20, three events fall into one.
    unseen_ += 1.0 / 60;
    if (unseen_ + kTimeSlack > host_.frameTime()) BeSeen();
  }
  void Glide(Vec2 from, Vec2 to) {
    constexpr int kSteps = 6;
    // The starting place is not fed again, as the finger is there already. The steps go from 1/6
    // of the way to exactly the end.
    for (int step = 1; step <= kSteps; ++step)
      Feed(RawInput::kMove, Lerp(from, to, float(step) / kSteps));
  }
  void BeSeen() {
    // Runs a frame only if events were fed since the last one, so calling it after Feed has just
    // done so adds none.
    if (std::exchange(unseen_, 0) > 0) host_.Frame();
  }

 private:
  DriverHost& host_;
  const int number_;
  double unseen_ = 0;  // seconds
};

}  // namespace

// A script touches what it has seen.
static void AwaitPicture(Driver& driver, Vec2 place) {
  driver.Await([place] { return Screen::HadShown(place); });
}

// Needs at least one place. With a single one the loop is skipped and a tap is left.
void Driver::Touch(const std::vector<Vec2>& places) {
  AwaitPicture(*this, places.front());
  Finger finger(host_, kTouching);
  finger.Feed(RawInput::kDown, places.front());
  for (size_t i = 1; i < places.size(); ++i) finger.Glide(places[i - 1], places[i]);
  finger.Feed(RawInput::kUp, places.back());
  finger.BeSeen();
  Look();
}

void Driver::Press(Vec2 place) {
  AwaitPicture(*this, place);
  // Remembered for Move and Release, which start from here. This finger has another number than
  // that of Touch, so a tap can be made while it is down.
  held_ = place;
  Finger finger(host_, kHolding);
  finger.Feed(RawInput::kDown, place);
  finger.BeSeen();
}

void Driver::Move(Vec2 place) {
  Finger finger(host_, kHolding);
  // Stores the new place and glides from the old one. Without a held finger value() throws, so
  // callers ask pressing() first.
  finger.Glide(std::exchange(held_, place).value(), place);
  finger.BeSeen();
}

void Driver::Release() {
  Finger finger(host_, kHolding);
  finger.Feed(RawInput::kUp, std::exchange(held_, std::nullopt).value());
  finger.BeSeen();
}
