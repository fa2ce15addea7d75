#pragma once
// For tests of the game server: one that runs in this process, with folders of its own.

#include "engine/data/Files.h"
#include "engine/net/Http.h"
#include "server/GameServer.h"

#include <chrono>
#include <filesystem>
#include <gtest/gtest.h>
#include <thread>
#include <unistd.h>

class ServerTest : public testing::Test {
 protected:
  ServerTest() {
    std::filesystem::remove_all(folder_);
    Files::MakeFolder(folder_ + "/content");
    Files::MakeFolder(folder_ + "/settings");
    SetKnobs("{\"gameplay\": {\"price\": 0.10}}");
    Start();
  }
  ~ServerTest() override {
    Stop();
    std::filesystem::remove_all(folder_);
  }

  // Again, with what it has kept.
  void Start(const std::string& content = {}) {
    Stop();
    server_ = std::make_unique<GameServer>(
        GameServer::Options{.data = folder_ + "/data",
                            .settings = folder_ + "/settings",
                            .content = content.empty() ? folder_ + "/content" : content});
  }
  void SetKnobs(std::string_view text) { Files::Write(folder_ + "/settings/knobs.json", text); }

  static HttpAnswer Send(HttpRequest request) {
    const auto call = Http::Send(std::move(request));
    while (!call->done()) std::this_thread::sleep_for(std::chrono::milliseconds(1));
    return call->answer();
  }
  HttpAnswer Ask(const std::string& method, const std::string& path, const Json& body = {},
                 double timeout = 10) {
    return Send({.url = server_->Url(path),
                 .method = method,
                 .body = body.IsNull() ? "" : body.Write(),
                 .timeout = timeout});
  }
  Json AskJson(const std::string& method, const std::string& path, const Json& body = {}) {
    const HttpAnswer answer = Ask(method, path, body);
    EXPECT_TRUE(answer.ok()) << path << ": " << answer.status << answer.errorText;
    return Json::Parse(answer.body).value_or(Json());
  }

  void SetClockBack(int hours) {
    const DateTime now =
        DateTime::FromUnixSeconds(AskJson("GET", "/local/clock")["seconds"].Long());
    AskJson("POST", "/local/clock", Json().Set("now", ToText(now - TimeSpan::FromHours(hours))));
  }

  // The id of the player on that device.
  std::string Register(const std::string& device) {
    return AskJson("POST", "/api/users", Json().Set("device", device))["user"]["id"].Text();
  }
  Json Update(const std::string& id, std::string_view user) {
    return AskJson("PUT", "/api/users/" + id, Json().Set("user", Parse(user)));
  }
  static Json Parse(std::string_view text) { return Json::Parse(text).value(); }

  const std::string folder_ =
      std::filesystem::temp_directory_path() / ("server-" + ToText(getpid()));
  std::unique_ptr<GameServer> server_;

 private:
  void Stop() {
    Http::Reset();
    server_.reset();
  }
};
