#include "engine/play/KeptState.h"

#include "engine/data/Files.h"
#include "engine/data/Log.h"
#include "engine/play/Options.h"
#include "engine/scene/World.h"

#include <filesystem>
#include <fstream>
#include <map>
#include <unistd.h>

static std::map<std::string, Json>& known = PerWorld();  // by path

std::string KeptState::Folder() const {
  const std::string above =
      of_ == Of::Device ? Options::current().data : Options::current().gameData();
  return above.empty() ? "" : above + "/world";
}

std::string KeptState::Path() const {
  return Concat(Folder(), "/", name_, ".json");
}

Json KeptState::Read() const {
  const auto [state, isNew] = known.try_emplace(Path());
  if (!isNew || Folder().empty()) return state->second;
  const std::optional<std::string> text = Files::Read(Path());
  if (text && !FromText(*text, state->second)) Log::Warning(Path(), " is damaged; starting afresh");
  return state->second;
}

// Unlike Files::Write this does not wait for the disk, for it happens in the middle of a frame.
void KeptState::Write(const Json& state) const {
  const std::string path = Path();
  known[path] = state;
  if (Folder().empty()) return;
  std::error_code error;
  std::filesystem::create_directories(Folder(), error);
  const std::string draft = Concat(path, ".", getpid());
  std::ofstream file(draft);
  file << state.WritePretty() << '\n';
  file.close();
  if (file) std::filesystem::rename(draft, path, error);
  if (file && !error) return;
  std::filesystem::remove(draft, error);
  Log::Warning("Cannot write ", path);
}
