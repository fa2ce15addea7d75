/*
 * Starts the game server as a child process and talks to it over HTTP. The constructor builds the
 * command line, starts the program with its output on a pipe, and reads one line from it, the
 * address that Url puts before each path. Ask sends a request and blocks until the answer is
 * there; Heard, Requests and LastBody use it to get the server's own list of what it was asked.
 * The destructor kills the process and waits for its end.
 */
#include "tests/support/LocalServer.h"

#include "engine/data/Files.h"
#include "engine/data/Text.h"

#include <chrono>
#include <csignal>
#include <fcntl.h>
#include <stdexcept>
#include <sys/prctl.h>
#include <sys/wait.h>
#include <thread>
#include <unistd.h>

LocalServer::LocalServer(Settings settings, std::string data) {
  const std::string files = folder_ / "files";
  Files::MakeFolder(files);
  std::vector<std::string> words = {BuiltProgram("server/game-server")};
  if (data.empty()) {
    data = folder_ / "data";
    // A fixed seed goes with a new folder alone; given data is carried on without one.
    words.insert(words.end(), {"--seed", "1"});
  }
  Files::MakeFolder(data);
  words.insert(words.end(), {"--data", data});
  if (settings == kBlank) words.insert(words.end(), {"--settings", files, "--content", files});
  // These point into the strings of words, which must not change or grow from here until the
  // program has started.
  std::vector<char*> arguments;
  for (std::string& word : words) arguments.push_back(word.data());
  arguments.push_back(nullptr);

  int output[2];
  // Both ends close by themselves when a program is started. The copy that dup2 makes as standard
  // output lacks that flag, so the server keeps just this one.
  if (pipe2(output, O_CLOEXEC) != 0) throw std::runtime_error("No pipe to the server");
  process_ = vfork();  // a copy of all memory would cost more than the start
  if (process_ == 0) {
    prctl(PR_SET_PDEATHSIG, SIGKILL);  // also when the test crashes
    dup2(output[1], STDOUT_FILENO);
    execv(arguments[0], arguments.data());
    // Reached when execv fails. Unlike exit, it runs none of the exit handlers, which belong to
    // the test.
    _exit(127);
  }
  // Without this the test would hold a writing end itself, and the read below would wait forever
  // on a server that ended without a word.
  close(output[1]);
  // It prints its address once it answers.
  for (char c; read(output[0], &c, 1) == 1 && c != '\n';) url_ += c;
  close(output[0]);
  if (url_.empty()) throw std::runtime_error(words[0] + " did not start");
  if (settings == kShipped)
    Ask("POST", "/local/knobs", R"({"ad_display": {"android_app_rating_level": -1}})");
}

LocalServer::~LocalServer() {
  kill(process_, SIGKILL);
  waitpid(process_, nullptr, 0);
}

std::string LocalServer::Url(std::string_view path) const {
  return Concat(url_, path);
}

void LocalServer::Write(std::string_view file, std::string_view text) const {
  folder_.Write(Concat("files/", file), text);
}

HttpAnswer LocalServer::Ask(std::string_view method, std::string_view path,
                            std::string_view body) const {
  const auto call = Http::Send({.url = Url(path),
                                .method = std::string(method),
                                .body = std::string(body),
                                .evenOffline = true});
  while (!call->done()) std::this_thread::sleep_for(std::chrono::milliseconds(1));
  return call->answer();
}

Json LocalServer::Heard() const {
  return Json::Parse(Ask("GET", "/local/requests").body).value_or(Json());
}

std::vector<std::string> LocalServer::Requests() const {
  std::vector<std::string> requests;
  // Requests below /local are the test's own, such as setting knobs, and are left out.
  for (const Json& request : Heard()) {
    const std::string path = request["path"].Text();
    if (!path.starts_with("/local")) requests.push_back(request["method"].Text() + " " + path);
  }
  return requests;
}

Json LocalServer::LastBody(std::string_view path) const {
  // Later requests overwrite earlier ones, so the last stays; with none to that path, an empty
  // Json comes back.
  Json body;
  for (const Json& request : Heard())
    if (request["path"].Text() == path) body = request["body"];
  return body;
}
