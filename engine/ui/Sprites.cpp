#include "engine/ui/Sprites.h"

#include "engine/data/Files.h"
#include "engine/data/Log.h"
#include "engine/draw/Atlas.h"
#include "engine/draw/TextureLoader.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Templates.h"
#include "engine/scene/World.h"
#include "engine/ui/Screen.h"

#include <SDL.h>
#include <algorithm>
#include <map>
#include <set>

namespace {

constexpr std::string_view kEnding = ".atlas", kHalfEnding = "@half.atlas";

// Pixels a unit up to which half-size pictures look as sharp as whole ones. The commonest display,
// of 1920 x 1080, has 0.5625.
constexpr float kHalfIsEnough = 0.57f;

// The time that the next scene gets to ask for the pages of the one that has gone.
constexpr int kFramesOfGrace = 60;

// Beyond so many bytes of pages, those that nobody has wanted for a while are given up.
constexpr int kMostBytes = 30 << 20;
constexpr double kSecondsUnwanted = 3;
// Giving memory back takes time too.
constexpr int kGivenUpAFrame = 1 << 20;
// Beyond so many, as when the art of two scenes meets, a moment will do.
constexpr int kPressingBytes = 40 << 20;
constexpr double kMoment = 0.1;

struct LoadedSprites {
  std::string folder, ending;
  Atlas atlas;
  std::set<std::string, std::less<>> missing;  // already in the log
  std::set<TextureRef> kept;
  std::map<TextureRef, double> wanted;  // when last, as far as it has been noted
};

LoadedSprites& AllSprites() {
  static LoadedSprites loaded;
  return loaded;
}

struct Leaving {
  struct Overlay {
    std::string name;
    std::set<TextureRef> below;  // what the scenes under it had loaded when it came
  };
  std::vector<Overlay> overlays;
  std::set<TextureRef> pages;  // given up when the frames are over, unless they are used till then
  int frames = 0;
  std::set<TextureRef> coming;  // what the scene on its way has asked for
}& leaving = PerWorld();

const ResetWith resetSprites([] { AllSprites().wanted.clear(); });

// Pixels a unit when the window has grown over the whole display.
float LargestScale() {
  SDL_DisplayMode display;
  const float now = Screen::fit().scale;
  if (SDL_GetDesktopDisplayMode(0, &display) != 0) return now;
  return std::max(now, ScreenFit::For({float(display.w), float(display.h)}).scale);
}

SpriteRef Find(std::string_view name) {
  SpriteRef sprite = AllSprites().atlas.Find(name);
  if (!sprite && !name.empty() && AllSprites().missing.emplace(name).second) {
    Log::Warning("No sprite ", name);
  }
  return sprite;
}

std::set<TextureRef> PagesInMemory() {
  std::set<TextureRef> pages;
  for (const TextureRef& page : AllSprites().atlas.pages())
    if (page->loaded()) pages.insert(page);
  return pages;
}

int BytesOf(const TextureRef& page) {
  return page->width() * page->height() * int(sizeof(Rgba));
}

// Notes whether it has been asked for or drawn since the last time, and says so.
bool NoteUse(const TextureRef& page) {
  if (!page->TakeUsed()) return false;
  AllSprites().wanted[page] = Time::realNow();
  leaving.pages.erase(page);
  return true;
}

// The pages that came while the scene was the upper one are its own.
void SceneHasGone(Scene* scene) {
  auto& overlays = leaving.overlays;
  std::set<TextureRef> below, pages = PagesInMemory();
  const auto self = std::ranges::find(overlays, scene->name(), &Leaving::Overlay::name);
  const auto above = self == overlays.end() ? overlays.begin() : self + 1;
  if (self != overlays.end()) below = self->below;
  if (above != overlays.end()) pages = std::exchange(above->below, below);
  if (self != overlays.end()) overlays.erase(self);

  for (const TextureRef& page : pages) {
    if (below.contains(page) || leaving.coming.contains(page) || AllSprites().kept.contains(page))
      continue;
    NoteUse(page);
    leaving.pages.insert(page);
  }
  leaving.frames = kFramesOfGrace;
}

void GiveUpPages() {
  if (leaving.pages.empty() || --leaving.frames > 0) return;
  for (int bytes = 0; bytes < kGivenUpAFrame && !leaving.pages.empty();) {
    const TextureRef page = leaving.pages.extract(leaving.pages.begin()).value();
    if (NoteUse(page)) continue;
    page->Unload();
    bytes += BytesOf(page);
  }
}

// For what windows leave behind in a scene that stays. Runs after drawing, which has marked all in
// sight. Returns the bytes of the page that has gone, 0 when there was nothing to give up.
int GiveUpUnwanted() {
  int64_t bytes = 0;
  TextureRef oldest;
  double since = Time::realNow();
  for (const TextureRef& page : AllSprites().atlas.pages()) {
    if (!page->loaded()) continue;
    bytes += BytesOf(page);
    if (NoteUse(page) || AllSprites().kept.contains(page)) continue;
    if (const double wanted = AllSprites().wanted[page]; wanted < since)
      oldest = page, since = wanted;
  }
  const double patience = bytes > kPressingBytes ? kMoment : kSecondsUnwanted;
  if (bytes <= kMostBytes || Time::realNow() - since < patience) return 0;
  oldest->Unload();
  return BytesOf(oldest);
}

}  // namespace

bool Sprites::Load(const std::string& folder) {
  LoadedSprites& all = AllSprites();
  const std::string ending(LargestScale() <= kHalfIsEnough ? kHalfEnding : kEnding);
  if (folder != all.folder || ending != all.ending) all = {folder, ending, Atlas(folder, ending)};
  all.missing.clear();
  return !folder.empty() && !Files::List(folder).empty();
}

void Sprites::Clear() {
  AllSprites() = {};
}

SpriteRef Sprites::Get(std::string_view name, Art art) {
  SpriteRef sprite = Find(name);
  if (sprite && art == kNow) sprite->texture->Prepare();
  return sprite;
}

bool Sprites::Has(std::string_view name) {
  return AllSprites().atlas.Find(name) != nullptr;
}

std::string Sprites::NameOf(const SpriteRef& sprite) {
  return sprite ? sprite->name : std::string();
}

Atlas& Sprites::atlas() {
  return AllSprites().atlas;
}

void Sprites::Keep(std::string_view artFolder) {
  constexpr float kHuge = 512 * 512;  // units; what is as large is seldom shown
  const std::string pages = Concat(AllSprites().folder, "/", artFolder);
  AllSprites().atlas.Open(artFolder);
  for (const std::string& name : AllSprites().atlas.Names()) {
    const SpriteRef sprite = Find(name);
    const std::string& file = sprite->texture->path();
    if (file.starts_with(pages) && file.find('/', pages.size()) == file.npos &&
        sprite->size.x * sprite->size.y < kHuge)
      AllSprites().kept.insert(sprite->texture);
  }
  for (const TextureRef& page : AllSprites().atlas.pages())
    if (AllSprites().kept.contains(page)) page->Prepare();
}

std::vector<std::string> Sprites::LoadedPages() {
  std::set<std::string> files;
  for (const TextureRef& page : PagesInMemory())
    files.insert(page->path().substr(AllSprites().folder.size() + 1));
  return {files.begin(), files.end()};
}

void Sprites::FollowScenes() {
  Scenes::loading.Add([](const std::string& name, LoadKind kind) {
    for (const TextureRef& page : AllSprites().atlas.pages())
      NoteUse(page);  // what is used next is its own
    if (kind == LoadKind::kOverlay && Scenes::Exists(name))
      leaving.overlays.push_back({name, PagesInMemory()});
  });
  Scenes::built.Add([] {
    for (const TextureRef& page : AllSprites().atlas.pages())
      if (NoteUse(page)) leaving.coming.insert(page);
  });
  Scenes::loaded.Add([](Scene*, LoadKind kind) {
    leaving.coming.clear();
    if (kind == LoadKind::kReplace) leaving.overlays.clear();
  });
  Scenes::unloaded.Add(SceneHasGone);
  World::flush.Add(GiveUpPages);
  World::draw.Add([] {
    int all = 0;
    while (all < kGivenUpAFrame || !TextureLoader::streaming()) {
      const int bytes = GiveUpUnwanted();
      if (bytes == 0) return;
      all += bytes;
    }
  });
}

std::string ToText(const SpriteRef& sprite) {
  return Sprites::NameOf(sprite);
}

bool FromText(std::string_view text, SpriteRef& sprite) {
  sprite = Find(text);
  if (!sprite) return text.empty();
  Templates::Needs(sprite->texture.get(), [page = sprite->texture] { return page->Prepare(); });
  return true;
}
