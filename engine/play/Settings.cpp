#include "engine/play/Settings.h"

#include "engine/scene/World.h"

static std::unique_ptr<SettingsStore>& Current() {
  static std::unique_ptr<SettingsStore> current;
  static const ResetWith reset([] { Current().reset(); });
  return current;
}

SettingsStore& Settings::store() {
  if (!Current()) Open({});
  return *Current();
}

void Settings::Open(const std::string& path) {
  Current().reset();  // first, for it may be the same file
  Current() = std::make_unique<SettingsStore>(path);
  static const Action flush([] { store().Flush(); });
  World::flush.Remove(flush);
  World::flush.Add(flush);
}

bool Settings::FlushNow() {
  return store().FlushNow();
}
