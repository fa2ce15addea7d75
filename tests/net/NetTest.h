#pragma once
// For tests of everything that talks to a server: the real game server runs beside them as a
// program, with folders of its own, and can be told what to answer next (see server/Local.cpp).

#include "engine/data/Files.h"
#include "engine/data/Json.h"
#include "engine/data/Log.h"
#include "engine/net/Http.h"
#include "tests/engine/scene/Probe.h"

#include <chrono>
#include <string>
#include <thread>

class NetTest : public FreshWorld {
 protected:
  void SetUp() override;
  void TearDown() override;

  // The game ends and starts again, with what it has saved.
  void Restart();
  std::string Url(const std::string& path) const { return url_ + path; }
  // What happens to the next request: {"status": 500}, {"body": "{"}, {"wait": 5} ...
  void Next(const std::string& trick) { Ask("POST", "/local/next", trick); }
  // All that the game has asked, each as "PUT /api/users/1".
  std::vector<std::string> Requests();
  Json LastBody(const std::string& path);  // of the last request to it
  HttpAnswer Ask(const std::string& method, const std::string& path, const std::string& body = {});

  // Frames until the condition holds; false after ten seconds.
  template <class Condition>
  static bool RunUntil(Condition condition) {
    for (int frame = 0; frame < 2000; ++frame) {
      World::Frame(1.0 / 60);
      if (condition()) return true;
      std::this_thread::sleep_for(std::chrono::milliseconds(5));
    }
    return false;
  }
  static void Frames(int count) {
    for (int i = 0; i < count; ++i) World::Frame(1.0 / 60);
  }
  static Json Parse(std::string_view text) { return Json::Parse(text).value(); }

  std::string folder_;  // "content" in it is what the server hands out, "data" is the game's

 private:
  void Begin();

  std::string url_;
  int process_ = 0;
};
