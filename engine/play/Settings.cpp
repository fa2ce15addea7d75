#include "engine/play/Settings.h"

#include "engine/data/Files.h"
#include "engine/data/Text.h"
#include "engine/play/Options.h"
#include "engine/scene/Resources.h"
#include "engine/scene/World.h"

Event<>& Settings::saving = PerWorld();
Event<>& Settings::written = PerWorld();

static std::unique_ptr<SettingsStore>& Current() {
  static std::unique_ptr<SettingsStore>& current = PerWorld();
  return current;
}

static Action changeBeforeStart;  // outlives the world that asked for it

void Settings::StartAnewWith(Action change) {
  changeBeforeStart = std::move(change);
}

bool Settings::awaitNewStart() {
  return bool(changeBeforeStart);
}

void Settings::StayAsTheyAre() {
  changeBeforeStart = {};
}

SettingsStore& Settings::store() {
  if (!Current()) Open({});
  return *Current();
}

void Settings::Open(const std::string& path) {
  Current().reset();  // first, for it may be the same file
  Current() = std::make_unique<SettingsStore>(path);
  Current()->beforeFlush = [] { saving(), written(); };
  static const Action flush([] { store().Flush(); });
  World::flush.Remove(flush);
  World::flush.Add(flush);
}

void Settings::OpenGame() {
  Options& options = Options::current();
  if (options.game.empty())
    options.game = Trim(Resources::Text("perGameConfigs/currentGame").value_or(""));
  const std::string folder = options.gameData();
  if (folder.empty()) return;
  Files::MakeFolder(folder);
  Open(folder + "/settings.db");
  std::exchange(changeBeforeStart, {})();
}

void Settings::GoOnAfterFork() {
  static_cast<void>(
      Current().release());  // it would wait for its thread, and the file is another's
  Open(Options::current().gameData() + "/settings.db");
}

bool Settings::FlushNow() {
  return store().FlushNow();
}

bool Settings::unopened() {
  return !store().remembers() && store().trouble() != SettingsStore::Trouble::kNone;
}
