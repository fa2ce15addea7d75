#pragma once
// The real game server, running beside a test as a program of its own, with players of its own. A
// GameTest gets one with StartServer; a PlayedGame is told `--server` and its Url.

#include "engine/data/Json.h"
#include "engine/net/Http.h"
#include "tests/support/TestFolder.h"

#include <string>
#include <string_view>
#include <sys/types.h>
#include <vector>

class LocalServer {
 public:
  enum Settings {
    // The knobs, calendar and files that players get. Only the request for a rating is off, which
    // would come at any moment to a test that skips levels; set its knob to null to have it.
    kShipped,
    kBlank,  // only what the test writes
  };
  // With `data`, it goes on with what another one kept in that folder.
  explicit LocalServer(Settings settings = kShipped, std::string data = {});
  ~LocalServer();
  LocalServer(const LocalServer&) = delete;

  std::string Url(std::string_view path = {}) const;
  // For a blank one: "knobs.json", or a file to hand out below /content.
  void Write(std::string_view file, std::string_view text) const;
  const TestFolder& folder() const { return folder_; }  // players in "data", the rest in "files"

  // Waits for the answer; no frame goes by.
  HttpAnswer Ask(std::string_view method, std::string_view path, std::string_view body = {}) const;
  // What happens to the next request: {"status": 500}, {"body": "{"}, {"wait": 5} ...
  void Next(std::string_view trick) const { Ask("POST", "/local/next", trick); }
  void LetGo() const { Ask("POST", "/local/go"); }  // what waits because of it
  std::vector<std::string> Requests() const;        // all that games have asked: "PUT /api/users/1"
  Json LastBody(std::string_view path) const;       // of the last request to it

 private:
  Json Heard() const;

  const TestFolder folder_;
  std::string url_;
  pid_t process_ = 0;
};
