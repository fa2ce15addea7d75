#pragma once
// Plays by script: each line is a command, answered by lines of JSON, if it has any, and then by
// "ok ..." or "error ...". People try things out with it, and tests play whole games, also in their
// own process:
//
//   Driver driver;
//   ASSERT_TRUE(driver.Run("tap Play").ok);
//
// Every folder may add commands of its own:
//
//   static const DriverCommand pay("pay", "buy|cancel", "the outcome of the next purchase",
//                                  [](Driver&, const std::string& rest) {
//                                    ...
//                                    return DriverAnswer::Ok();
//                                  });

#include "engine/data/Geometry.h"
#include "engine/data/Json.h"

#include <climits>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

class Driver;

struct DriverAnswer {
  bool ok = true;
  std::string text;
  std::string lines;  // come before the answer, each with its line break

  static DriverAnswer Ok(std::string text = {}) { return {true, std::move(text), {}}; }
  static DriverAnswer Error(std::string text) { return {false, std::move(text), {}}; }
  static DriverAnswer Of(const std::vector<Json>& records);  // ok, with a line for each

  DriverAnswer& Add(const Json& record);
  std::vector<Json> records() const;  // the lines, read back
};

// Announces a command from a static variable. `rest` is the line behind its name. Two of one name
// are a fault: neither runs.
struct DriverCommand {
  using Run = DriverAnswer (*)(Driver& driver, const std::string& rest);
  // After `leave`, a command brings the game back before it runs, unless it works from afar. One
  // that needs something on the screen may be the first of a script: it waits for the first screen.
  enum Place { kAtTheGame, kOnScreen, kFromAfar };
  DriverCommand(const char* name, const char* takes, const char* help, Run run,
                Place place = kAtTheGame);

  const char *name, *takes, *help;
  Run run;
  Place place;
};

// How `solve` plays one game or mini-game, announced from a static variable in its folder. It may
// know the solution, but plays by touches alone. Time goes by with each, and may take the game
// away: then the solving ends inside that call, before it asks anything that has gone.
struct DriverSolver {
  static constexpr int kAll = INT_MAX;  // moves: up to the end of the level
  struct Game {
    const char* name;
    bool (*present)();
    DriverAnswer (*solve)(Driver& driver, int moves);
    int layer = 0;  // of those present, the highest is played: a mini-game above a level says 1
    DriverAnswer (*help)(Driver& driver) = nullptr;  // buys some, if the game sells any
  };
  explicit DriverSolver(const Game& game);

  static DriverAnswer Solve(Driver& driver, int moves);
  static DriverAnswer Help(Driver& driver);
};

// Something else that `idle` waits for, such as a stand-in's answer that is still to come. It must
// end by itself while frames go by.
struct DriverAwaits {
  explicit DriverAwaits(bool (*busy)());
};

// What the driver plays on. As it is, that is the world of a test, in even steps.
class DriverHost {
 public:
  virtual ~DriverHost() = default;
  virtual void Frame();
  virtual double frameTime() const { return 1.0 / 60; }
  virtual void Linger();           // a moment of real time goes by, for an answer from outside
  virtual void Draw() {}           // some frames of a fast game are not drawn; this one must be
  virtual void Hide(bool hidden);  // the game goes to the background, or comes back
  virtual void Quit() {}
  virtual void Kill() {}  // returns only when it cannot
  virtual bool ended() const { return false; }
  virtual bool nothingToSee() const { return false; }  // yet, for the program is still starting
};

class Driver {
 public:
  Driver();  // plays on the plain host
  explicit Driver(DriverHost& host);
  ~Driver();

  // Returns when the command is done.
  DriverAnswer Run(std::string_view line);
  // The same, as a script reads it, with line breaks. Empty for an empty line or a comment (#).
  std::string Do(std::string_view line);
  bool failed() const { return failed_; }  // any command so far
  static std::string Help();

  // ---- for commands ----
  DriverHost& host() { return host_; }
  // From now on whatever lets time go by throws GameGone when that is no longer so; see
  // DriverSolver. Gives what was watched before.
  struct GameGone {};
  using Presence = bool (*)();
  Presence Watch(Presence present) { return std::exchange(present_, present); }
  // Frames go by for so long, in time that does not stop when the game pauses.
  void Wait(double seconds);
  // Until the condition holds; false when it does not in time.
  bool Await(const std::function<bool()>& condition);
  // Until no request is under way and every answer is delivered. False when that takes more than
  // so many real seconds.
  bool Idle(double patience = kLongerThanAnyRequest);

  // Presses at the first place, moves through the others and lets go.
  void Touch(const std::vector<Vec2>& places);
  // Another finger, which stays down between commands.
  void Press(Vec2 place);
  void Move(Vec2 place);
  void Release();
  bool pressing() const { return held_.has_value(); }

  // The player goes to another app. No frame may run until he is back.
  void Leave();
  void ComeBack();
  bool away() const { return away_; }

  // {"error": line} for each error that was logged since the last time.
  std::vector<Json> TakeErrors();

 private:
  static constexpr double kLongerThanAnyRequest = 25;
  class ErrorLines;

  DriverAnswer Dispatch(std::string_view line);
  void Look() const;
  void AwaitFirstScreen();

  DriverHost plainHost_;
  DriverHost& host_;
  std::unique_ptr<ErrorLines> errors_;
  std::optional<Vec2> held_;
  Presence present_ = nullptr;  // of the game that is being solved
  bool away_ = false, failed_ = false;
};
