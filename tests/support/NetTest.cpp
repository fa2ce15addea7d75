/*
 * Tests requests against a real game server, with settings and network but no whole game. SetUp
 * makes a folder, writes the knobs into it and starts the server, whose address is the first line
 * it prints. Begin then points the options at both and has answers delivered with the world's
 * input; Restart runs it again over the same files. TearDown ends the server and removes the
 * folder.
 */
#include "tests/net/NetTest.h"

#include "engine/play/Options.h"
#include "engine/play/Settings.h"

#include <filesystem>
#include <signal.h>
#include <sys/wait.h>
#include <unistd.h>

// Prints its address once it answers.
static int StartServer(const std::string& folder, std::string& url) {
  // The server is looked for beside the running test program, so the current directory does not
  // matter.
  const std::string program =
      std::filesystem::read_symlink("/proc/self/exe").parent_path() / "server/game-server";
  int output[2];
  if (pipe(output) != 0) return 0;
  const int process = fork();
  if (process == 0) {
    dup2(output[1], STDOUT_FILENO);
    const std::string data = folder + "/server", content = folder + "/content";
    execl(program.c_str(), program.c_str(), "--data", data.c_str(), "--settings", content.c_str(),
          "--content", content.c_str(), nullptr);
    _exit(127);
  }
  // The read below ends at a line break or when no writer is left. With this end still open, a
  // server that failed to start would never let it return, and SetUp could not report the empty
  // address.
  close(output[1]);
  for (char c; read(output[0], &c, 1) == 1 && c != '\n';) url += c;
  close(output[0]);
  return process;
}

void NetTest::SetUp() {
  FreshWorld::SetUp();
  // The process id in the name keeps test programs that run at the same time apart. What an
  // earlier process with the same id left there is removed first.
  folder_ = std::filesystem::temp_directory_path() / ("net-test-" + ToText(getpid()));
  std::filesystem::remove_all(folder_);
  for (const char* part : {"/server", "/content", "/data"}) Files::MakeFolder(folder_ + part);
  Files::Write(folder_ + "/content/knobs.json", R"({"gameplay": {"price": 0.10, "hint": 5}})");
  process_ = StartServer(folder_, url_);
  ASSERT_FALSE(url_.empty()) << "build game-server first";

  Begin();
}

void NetTest::Begin() {
  Options::current().server = url_;
  Options::current().data = folder_ + "/data";
  Settings::Open(folder_ + "/data/settings.db");
  World::input.Add(Http::Deliver);
}

void NetTest::Restart() {
  // Must come before the reset, as Begin opens settings.db again and finds there what has been
  // written.
  Settings::FlushNow();
  World::Reset();
  Begin();
}

void NetTest::TearDown() {
  Http::Reset();
  FreshWorld::TearDown();
  kill(process_, SIGTERM);
  // Waits until the server has ended, so that it no longer writes into the folder removed next.
  waitpid(process_, nullptr, 0);
  std::filesystem::remove_all(folder_);
}

HttpAnswer NetTest::Ask(const std::string& method, const std::string& path,
                        const std::string& body) {
  // Blocks without running frames, so nothing in the world moves on meanwhile.
  const auto call = Http::Send({.url = Url(path), .method = method, .body = body});
  while (!call->done()) std::this_thread::sleep_for(std::chrono::milliseconds(1));
  return call->answer();
}

std::vector<std::string> NetTest::Requests() {
  std::vector<std::string> requests;
  for (const Json& request : Parse(Ask("GET", "/local/requests").body)) {
    const std::string path = request["path"].Text();
    if (!path.starts_with("/local")) requests.push_back(request["method"].Text() + " " + path);
  }
  return requests;
}

Json NetTest::LastBody(const std::string& path) {
  // Goes through the whole list and keeps the latest match; it stays empty if there is none.
  Json body;
  for (const Json& request : Parse(Ask("GET", "/local/requests").body))
    if (request["path"].Text() == path) body = request["body"];
  return body;
}
