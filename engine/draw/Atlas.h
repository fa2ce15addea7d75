#pragma once
// Sprites by name. The content build writes an atlas for each art folder: a text index beside pages
// of packed pictures. An index is read when one of its sprites is first looked for, a page when it
// is prepared or drawn.

#include "engine/draw/Sprite.h"

#include <set>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

class Atlas {
 public:
  Atlas() = default;
  // Looks for "ui/icons/gear" in `folder`/ui/icons`ending`, then in ui/icons/gear and ui.
  Atlas(std::string folder, std::string ending);

  // Adds the sprites of an index (`ui.atlas`). A later file replaces sprites of the same name.
  // Lines that make no sense are logged and skipped; false when the file cannot be read.
  bool Load(const std::string& path);

  // None for an unknown name.
  SpriteRef Find(std::string_view name);
  // Of the indexes read so far.
  std::vector<std::string> Names() const;  // sorted
  const std::vector<TextureRef>& pages() const { return pages_; }

  // Reads the index of an art folder, if there is one; once.
  void Open(std::string_view artFolder);

 private:
  struct Hash {
    using is_transparent = void;
    size_t operator()(std::string_view s) const { return std::hash<std::string_view>{}(s); }
  };
  std::string folder_, ending_;
  std::set<std::string, std::less<>> opened_;
  std::unordered_map<std::string, SpriteRef, Hash, std::equal_to<>> sprites_;
  std::vector<TextureRef> pages_;
};
