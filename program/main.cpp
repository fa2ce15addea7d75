// The game program: opens the game that the floors above the engine have put together.

#include "app/GameTypes.h"
#include "app/start/AppLoader.h"
#include "engine/data/Text.h"
#include "engine/play/Program.h"
#include "engine/play/TemplatePicture.h"
#include "engine/scene/Scenes.h"

#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <sys/wait.h>
#include <unistd.h>

// Empty for a game that there is, and when none is asked for.
static std::string FaultOfGame(const std::string& asked) {
  std::vector<std::string> known;
  for (const GameId game : GameTypes::All()) known.emplace_back(NameOf(game));
  if (asked.empty() || std::ranges::count(known, asked) > 0) return "";
  return Concat("There is no game \"", asked, "\". These are known: ", Join(known, ", "));
}

static int Play(const Options& options) {
  Program program("Word games", options);
  if (!program.opened()) return 1;
  Scenes::Load(AppLoader::kScene);
  return program.Run();
}

static int Show(const Options& options, TemplateState state) {
  const Program program("Word games", options);
  if (!program.opened()) return 1;
  Scenes::Load(AppLoader::kScene);
  return SaveTemplatePicture(options.showTemplate, options.showFile, state) ? 0 : 1;
}

// A window may count on more than a lobby: on its event, a level, a rival. It then closes itself or
// brings its process down, which is why the first try has one of its own.
static int Show(const Options& options) {
  const pid_t child = fork();
  if (child == 0) return Show(options, TemplateState::kAlive);
  if (int end = 0; child > 0 && waitpid(child, &end, 0) == child && end == 0) return 0;
  const int result = Show(options, TemplateState::kAsWritten);
  if (result == 0) std::fputs("It does not run in the lobby, so it is shown as written.\n", stderr);
  return result;
}

int main(int argc, char** argv) {
  std::string error;
  const auto options = Options::Parse({argv + 1, argv + argc}, error);
  if (!options || options->help) {
    std::fprintf(options ? stdout : stderr, "%s%sgame [options]\n%s", error.c_str(),
                 error.empty() ? "" : "\n", Options::Help().c_str());
    return options ? 0 : 2;
  }

  if (const std::string fault = FaultOfGame(options->game); !fault.empty()) {
    std::fprintf(stderr, "%s\n", fault.c_str());
    return 2;
  }

  if (!options->showFile.empty()) return Show(*options);

  const int result = Play(*options);
  std::fflush(nullptr);
  std::_Exit(result);  // all is saved, and the system takes memory back faster than we could give it
}
