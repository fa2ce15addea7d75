/*
 * Keeps a game server running for each test and gives ways in: Ask and AskJson over the HTTP
 * client, SendAsItStands over a bare socket. AskJson fails the test when the status is no success,
 * and the helpers for clock and players go through it. Start may be called in mid-test: it stops
 * the running server and brings up a new one on the same folders, so what was not written to disk
 * is gone.
 */
#pragma once
// For tests of the game server: one that runs in this process, with folders of its own.

#include "engine/data/Files.h"
#include "engine/net/Http.h"
#include "server/GameServer.h"

#include <arpa/inet.h>
#include <chrono>
#include <filesystem>
#include <gtest/gtest.h>
#include <sys/socket.h>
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
    // The new server is built before the assignment drops the old one; without this line both
    // would be on the same data folder for a moment.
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
  // A null body goes out as empty text, not as the word null. The status is left to the caller, so
  // that refusals can be tested.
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

  // For what no honest game does. This machine has many addresses: all that begin with 127.
  int Connect(const char* from) const {
    const int wire = socket(AF_INET, SOCK_STREAM, 0);
    const auto at = [](const char* address, int port) {
      sockaddr_in place{};
      place.sin_family = AF_INET;
      place.sin_port = htons(static_cast<uint16_t>(port));
      inet_pton(AF_INET, address, &place.sin_addr);
      return place;
    };
    // Port 0 lets the system choose a free one. The address is the caller's choice, so that one
    // machine can look like several to the server.
    const sockaddr_in here = at(from, 0), there = at("127.0.0.1", server_->port());
    EXPECT_EQ(bind(wire, reinterpret_cast<const sockaddr*>(&here), sizeof here), 0);
    EXPECT_EQ(connect(wire, reinterpret_cast<const sockaddr*>(&there), sizeof there), 0);
    return wire;
  }
  // All that comes back until the server ends the connection.
  std::string SendAsItStands(std::string_view text, const char* from = "127.0.0.1") const {
    const int wire = Connect(from);
    // With MSG_NOSIGNAL, a server that hangs up early makes send fail here instead of ending the
    // whole test program with SIGPIPE.
    EXPECT_EQ(send(wire, text.data(), text.size(), MSG_NOSIGNAL), ssize_t(text.size()));
    // Ends the sending side alone: the server sees that no more comes, while its answer can still
    // be read.
    shutdown(wire, SHUT_WR);
    std::string answer;
    char part[4096];
    for (ssize_t size; (size = recv(wire, part, sizeof part, 0)) > 0;)
      answer.append(part, static_cast<size_t>(size));
    close(wire);
    return answer;
  }

  void SetClockBack(int hours) {
    // Counts from the server's clock, not the machine's, so calls add up: back by 2 hours and then
    // by 3 makes 5.
    const DateTime now =
        DateTime::FromUnixSeconds(AskJson("GET", "/local/clock")["seconds"].Long());
    AskJson("POST", "/local/clock", Json().Set("now", ToText(now - TimeSpan::FromHours(hours))));
  }

  // The id of the player on the device with that secret.
  std::string Register(const std::string& device) {
    return AskJson("POST", "/api/users", On(device))["user"]["id"].Text();
  }
  static Json On(const std::string& device) { return Json().Set("device_secret", device); }
  Json Update(const std::string& id, std::string_view user) {
    return AskJson("PUT", "/api/users/" + id, Json().Set("user", Parse(user)));
  }
  // Throws at text that is no JSON, so that a slip in a test shows at once.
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
