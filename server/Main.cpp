// The game server as a program: prints its address and runs until it is stopped, in any way.
#include "engine/data/Files.h"
#include "server/GameServer.h"

#include <cstdio>
#include <exception>
#include <malloc.h>
#include <string_view>
#include <unistd.h>

static const char* const kUsage =
    "game-server [--port N] [--data DIR] [--settings DIR] [--content DIR] [--seed N]\n"
    "  --port      0, the usual value, takes any free port\n"
    "  --data      where players are kept\n"
    "  --settings  knobs and other files to edit by hand\n"
    "  --content   pictures, content bundles and the dictionary\n"
    "  --seed      fixed random numbers, for tests with a new folder\n"
    "game-server --data DIR --backup FOLDER\n"
    "  copies what is kept in DIR, while a server may be running on it, and ends\n";

// What the many threads have used goes back to the machine, instead of waiting for each of them.
static void KeepMemorySmall() {
  mallopt(M_ARENA_MAX, 2);
  mallopt(M_MMAP_THRESHOLD, 65'536);
  mallopt(M_TRIM_THRESHOLD, 1'000'000);
}

static void BackUp(const std::string& data, const std::string& folder) {
  Files::MakeFolder(folder);
  for (const std::string& name : Files::List(folder))
    throw std::runtime_error(Concat(folder, " has something in it: ", name));
  Database::Copy(data + "/server.db", folder + "/server.db");
  if (const auto settings = Files::Read(data + "/settings.json"))
    Files::Write(folder + "/settings.json", *settings);
}

int main(int argc, char** argv) {
  KeepMemorySmall();
  GameServer::Options options{
      .data = "server-data", .settings = SERVER_SETTINGS, .content = SERVER_CONTENT};
  std::string backup;
  for (int i = 1; i < argc; i += 2) {
    const std::string_view option = argv[i];
    const char* value = i + 1 < argc ? argv[i + 1] : nullptr;
    if (value && option == "--port") {
      if (FromText(value, options.port)) continue;
      std::fprintf(stderr, "There is no port %s: they go from 0 to 65535\n", value);
      return 2;
    }
    if (int seed = 0; value && option == "--seed" && FromText(value, seed)) {
      Database::Seed(seed);
      continue;
    }
    std::string* folder = option == "--data"       ? &options.data
                          : option == "--settings" ? &options.settings
                          : option == "--content"  ? &options.content
                          : option == "--backup"   ? &backup
                                                   : nullptr;
    if (!folder || !value) {
      std::fputs(kUsage, stderr);
      return 2;
    }
    *folder = value;
  }
  try {
    if (!backup.empty()) return BackUp(options.data, backup), 0;
    const GameServer server(options);
    std::printf("%s\n", server.Url().c_str());
    std::fflush(stdout);
    while (true) pause();
  } catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
  }
}
