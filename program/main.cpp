// The game program: opens the game that the floors above the engine have put together.

#include "app/player/CKeystash.h"
#include "app/scenes/GameScene.h"
#include "app/start/AppLoader.h"
#include "engine/data/Text.h"
#include "engine/play/Program.h"
#include "engine/play/TemplatePicture.h"
#include "engine/scene/Scenes.h"
#include "platform/DeviceIdPlugin.h"

#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <sys/wait.h>
#include <unistd.h>

static constexpr char kTitle[] = "Word games";

static std::vector<std::string> NamesOfGames(std::string_view folder = {}) {
  std::vector<std::string> names;
  for (const GameId game : GameScene::Playable(folder)) names.emplace_back(NameOf(game));
  return names;
}

// A game may be asked for by its folder too, as ./play does. False when there is none.
static bool FindGame(std::string& asked) {
  if (asked.empty() || std::ranges::count(NamesOfGames(), asked) > 0) return true;
  const std::vector<std::string> inFolder = NamesOfGames(asked);
  if (inFolder.empty()) return false;
  asked = inFolder.front();
  return true;
}

static std::string Help() {
  return Concat("game [options], version ", DeviceIdPlugin::GetClientVersion(), "\n",
                Options::Help(), "Games: ", Join(NamesOfGames(), ", "),
                "\nKeys: Escape goes back, F11 or Alt+Enter fills the screen\n");
}

static int Play(const Options& options) {
  Program program(options);
  CKeystash::PrepareKey();  // beside the graphics driver, which takes as long to start
  if (!program.Open(kTitle)) return 1;
  return program.Run(AppLoader::kScene);
}

static int Show(const Options& options, TemplateState state) {
  Program program(options);
  if (!program.Open(kTitle)) return 1;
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
  std::fputs(result == 0 ? "It does not run in the lobby, so it is shown as written.\n"
                         : "There is no such template, or the picture cannot be saved.\n",
             stderr);
  return result;
}

int main(int argc, char** argv) {
  std::string error;
  auto options = Options::Parse({argv + 1, argv + argc}, error);
  if (!options || options->help) {
    std::fprintf(options ? stdout : stderr, "%s%s%s", error.c_str(), error.empty() ? "" : "\n",
                 Help().c_str());
    return options ? 0 : 2;
  }

  if (!FindGame(options->game)) {
    std::fprintf(stderr, "There is no game \"%s\". These are known: %s\n", options->game.c_str(),
                 Join(NamesOfGames(), ", ").c_str());
    return 2;
  }

  if (!options->showFile.empty()) return Show(*options);

  const int result = Play(*options);
  std::fflush(nullptr);
  std::_Exit(
      result);  // all is saved, and the system takes memory back faster than we could give it
}
