#pragma once
// Plays by script: each line is a command, answered by one line "ok ..." or "error ...". People try
// things out with it, tests play whole games, and every floor may add commands of its own:
//
//   static const DriverCommand coins("coins", "N", "gives N coins", [](Driver&, const auto& rest) {
//     ...
//     return DriverAnswer::Ok();
//   });

#include "engine/data/Geometry.h"

#include <string>
#include <string_view>
#include <vector>

class Driver;

struct DriverAnswer {
  bool ok = true;
  std::string text;
  std::string lines;  // come before the answer, each with its line break

  static DriverAnswer Ok(std::string text = {}) { return {true, std::move(text), {}}; }
  static DriverAnswer Error(std::string text) { return {false, std::move(text), {}}; }
};

// Announces a command from a static variable. `rest` is the line behind its name.
struct DriverCommand {
  using Run = DriverAnswer (*)(Driver& driver, const std::string& rest);
  DriverCommand(const char* name, const char* takes, const char* help, Run run);

  const char *name, *takes, *help;
  Run run;
};

// What the driver plays on: the program, or the world of a test.
class DriverHost {
 public:
  virtual void Frame() = 0;
  virtual void Draw() {}  // some frames of a fast game are not drawn; this one must be
  virtual void Quit() {}
  virtual void Hide(bool hidden) { (void)hidden; }  // the game is in the background
  virtual bool ended() const { return false; }

 protected:
  ~DriverHost() = default;
};

class Driver {
 public:
  explicit Driver(DriverHost& host) : host_(host) {}

  // Returns when the command is done, with its answer and line breaks. Empty for an empty line or a
  // comment (#).
  std::string Do(std::string_view line);
  bool failed() const { return failed_; }  // any command so far
  static std::string Help();

  // ---- for commands ----
  DriverHost& host() { return host_; }
  // Frames go by for so long, in time that does not stop when the game pauses.
  void Wait(double seconds);
  // Presses at the first place, moves through the others and lets go.
  void Touch(const std::vector<Vec2>& places);

 private:
  DriverHost& host_;
  bool failed_ = false;
};
