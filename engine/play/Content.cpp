/*
 * Registers the content's folders as resource roots, then loads fonts and sprites through them.
 * The roots must come first, as both are located by them. A load that fails is logged and does not
 * stop the game.
 */
#include "engine/play/Content.h"

#include "engine/data/Files.h"
#include "engine/data/Log.h"
#include "engine/scene/Resources.h"
#include "engine/ui/Fonts.h"
#include "engine/ui/Sprites.h"

#include <SDL_filesystem.h>
#include <memory>

static std::string BesideProgram() {
  // The caller has to free this string. SDL gives null when it cannot tell the folder, and then
  // the relative "content" is used.
  const std::unique_ptr<char, void (*)(void*)> folder(SDL_GetBasePath(), SDL_free);
  return folder ? Concat(folder.get(), "content") : "content";
}

void Content::Find(const std::string& folder) {
  Resources::ClearRoots();
  const std::string whole = folder.empty() ? BesideProgram() : folder;
  // What is written by hand stands in a folder of its own, in the source tree too.
  const std::string written = "/resources";
  if (!folder.empty() || Files::Exists(whole + written)) {
    Resources::AddLastingRoot(whole + written);
    Resources::AddMadeRoot(whole);
  } else {
    Resources::AddLastingRoot(CONTENT_WRITTEN);
    Resources::AddMadeRoot(CONTENT_MADE);
  }
}

void Content::Open(const std::string& folder) {
  Find(folder);
  if (!Fonts::Load(Resources::Locate("fonts"))) Log::Error("No fonts: texts will not show");
  if (!Sprites::Load(Resources::Locate("atlas"))) Log::Error("No art: pictures will not show");
}
