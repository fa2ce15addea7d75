#pragma once
// The running program: the window, sound, content and saved settings around the world, and the loop
// that gives it 60 frames a second. `main` opens one and runs it until the player leaves.

#include "engine/play/AnswerPace.h"
#include "engine/play/Driver.h"
#include "engine/play/FrameTimer.h"
#include "engine/play/Options.h"
#include "engine/play/WindowEvents.h"
#include "engine/scene/Callback.h"

#include <cstdint>
#include <memory>
#include <optional>
#include <string>

class Lines;
class LogFile;
class Renderer;

class Program : private DriverHost {
 public:
  // Opens log, texts and settings.
  explicit Program(const Options& options);
  ~Program();

  // The window, and the world behind it. False, with a log line, when there is no way to draw.
  bool Open(const std::string& title);
  // From that scene on, until somebody quits. The answer is for the system: 0, or 1 when a driven
  // command failed.
  int Run(std::string_view firstScene);
  // Ends the program after this frame; from a button, for instance.
  static void End();
  // A fast run draws only now and then: this comes before a screenshot.
  static void DrawNow();
  // The fast game goes on twice. The other one, whose process this gives, has a copy of the data
  // folder, talks to another server and follows the script FOLDER.in. Negative: it can't be done.
  static int Branch(const std::string& folder, const std::string& server);
  // How long each frame of a fast game takes.
  static void SetFrameTime(double seconds);

 private:
  void Frame() override;
  double frameTime() const override { return frameTime_; }
  void Linger() override;
  void Draw() override;
  void Kill() override;
  void Quit() override { window_.quit = true; }
  void Hide(bool hidden) override;
  bool ended() const override { return window_.quit; }
  bool nothingToSee() const override;

  void BeginWorld();
  void EndWorld();
  void StartAnew();  // see Settings::StartAnewWith

  void OpenLog();
  void OpenWindow(const std::string& title);
  void GoOnAfterFork(const std::string& folder, const std::string& server);
  void FollowWindow();
  bool FollowScript();  // false when there was nothing to do
  bool starting() const;
  double NextFrameTime();

  Options options_;
  std::unique_ptr<LogFile> log_;
  std::unique_ptr<Renderer> renderer_;
  WindowState window_;
  bool hidden_ = false, left_ = false;  // not in sight; because the script says so
  double lastFrame_ = 0, due_ = 0;      // real seconds
  std::string firstScene_;
  uint64_t began_ = 0;               // this start of the game, in milliseconds
  std::optional<FrameTimer> timer_;  // of the running frame

  std::unique_ptr<Lines> script_;
  Driver driver_{*this};
  AnswerPace pace_;

  // Of a fast game people see ten frames a second, and scripts those that they ask for.
  Event<> draw_;            // what is done for each that is seen
  uint64_t lastDrawn_ = 0;  // in milliseconds
  double frameTime_ = 1.0 / 60;
};
