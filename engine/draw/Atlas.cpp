/*
 * Reads atlas indexes and hands out their sprites by name. Find looks in sprites_ first and on a
 * miss has Open try the folders that the name suggests; Open passes each index that exists to
 * Load, which adds to sprites_ and pages_. Within an index order matters: a page line sets the
 * texture and scale for the white and sprite lines after it.
 */
#include "engine/draw/Atlas.h"

#include "engine/data/Files.h"
#include "engine/data/Log.h"

#include <algorithm>
#include <map>

namespace {

// Wants exactly N numbers from word `first` to the end of the line, none of them negative.
template <size_t N>
bool ReadNumbers(const std::vector<std::string>& words, size_t first, float (&numbers)[N]) {
  if (words.size() != first + N) return false;
  for (size_t i = 0; i < N; ++i) {
    if (!FromText(words[first + i], numbers[i]) || !(numbers[i] >= 0)) return false;
  }
  return true;
}

}  // namespace

Atlas::Atlas(std::string folder, std::string ending)
    : folder_(std::move(folder)), ending_(std::move(ending)) {}

// The folder is noted as opened before its file is looked for, so one without an index is not
// tried again. The note comes last in the condition, so refused names leave none.
void Atlas::Open(std::string_view artFolder) {
  // Names also come from the texts of labels: none may lead out of the folder.
  if (folder_.empty() || Contains(artFolder, "..") || !opened_.emplace(artFolder).second) return;
  const std::string path = Concat(folder_, "/", artFolder, ending_);
  if (Files::Exists(path)) Load(path);
}

bool Atlas::Load(const std::string& path) {
  const std::optional<std::string> text = Files::Read(path);
  if (!text || !IsUtf8(*text)) {
    Log::Error(path, text ? ": is no atlas" : ": no such atlas");
    return false;
  }
  // Pages lie beside their index. For a path without a slash npos + 1 wraps to 0, and the folder
  // is empty.
  const std::string folder = path.substr(0, path.rfind('/') + 1);
  TextureRef page;
  float scale = 1;
  int number = 0;
  std::map<std::string, std::shared_ptr<Sprite>> read;
  for (const std::string& line : Split(*text, "\n")) {
    ++number;
    const std::vector<std::string> words = Split(line, " ", EmptyParts::Drop);
    if (words.empty()) continue;
    if (float p[3]; words[0] == "page" && ReadNumbers(words, 2, p) && p[0] > 0 && p[1] > 0 &&
                    p[2] > 0 && std::max(p[0], p[1]) <= Picture::kMaxSide) {
      page = Texture::LoadLater(folder + words[1], static_cast<int>(p[0]), static_cast<int>(p[1]));
      scale = p[2];
      pages_.push_back(page);
      continue;
    }
    if (float w[2]; words[0] == "white" && page && ReadNumbers(words, 1, w)) {
      // The index gives the place in pixels, the texture takes it as a fraction of the page.
      page->SetWhite({w[0] / float(page->width()), w[1] / float(page->height())});
      continue;
    }
    float s[8];
    // The words are a name, then x, y, width, height and four borders, in pixels. The rectangle
    // has to lie within the page.
    const bool good = words[0] == "sprite" && page && ReadNumbers(words, 2, s) &&
                      s[0] + s[2] <= page->width() && s[1] + s[3] <= page->height();
    if (!good) {
      Log::Warning(path, ":", number, ": not understood: ", line);
      continue;
    }
    const Vec2 whole{static_cast<float>(page->width()), static_cast<float>(page->height())};
    Sprite& sprite = *(read[words[1]] = std::make_shared<Sprite>());
    sprite.name = words[1];
    sprite.texture = page;
    // The last two are width and height, not the far corner. At x 64 and 32 wide on a page of 256
    // with scale 2, a sprite gets 0.25 and 0.125 here and a width of 16 below.
    sprite.uv = {s[0] / whole.x, s[1] / whole.y, s[2] / whole.x, s[3] / whole.y};
    sprite.size = {s[2] / scale, s[3] / scale};
    sprite.borders = {s[4] / scale, s[5] / scale, s[6] / scale, s[7] / scale};
    sprites_[words[1]] = read[words[1]];
  }
  // Links are made after all lines are read, since a sprite may come before its "~sides" partner.
  // Only sprites of this index are paired.
  for (const auto& [name, sprite] : read)
    if (const auto sides = read.find(name + "~sides"); sides != read.end())
      sprite->sides = sides->second;
  return true;
}

SpriteRef Atlas::Find(std::string_view name) {
  const auto known = [&] {
    const auto found = sprites_.find(name);
    return found == sprites_.end() ? nullptr : found->second;
  };
  if (const SpriteRef sprite = known()) return sprite;
  // A name without a slash is its own folder here.
  std::string_view folder = name.substr(0, name.rfind('/'));
  Open(folder);
  // Each step runs only while the name is still unknown, so the nearest folder wins. Repeated
  // misses read no files, because Open remembers the folders.
  if (!known()) Open(name);
  while (!known() && Contains(folder, "/")) Open(folder = folder.substr(0, folder.rfind('/')));
  return known();
}

std::vector<std::string> Atlas::Names() const {
  std::vector<std::string> names;
  for (const auto& [name, sprite] : sprites_) names.push_back(name);
  // sprites_ is a hash map and has no order of its own.
  std::sort(names.begin(), names.end());
  return names;
}
