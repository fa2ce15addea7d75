#pragma once
// The sprites of one atlas file, by name. The content build writes it: a text index beside pages
// of packed pictures. Pages are read from disk when first drawn.

#include "engine/draw/Sprite.h"

#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

class Atlas {
 public:
  // Adds the sprites of an index (`ui.atlas`). A later file replaces sprites of the same name.
  // Lines that make no sense are logged and skipped; false when the file cannot be read.
  bool Load(const std::string& path);

  // None for an unknown name.
  SpriteRef Find(std::string_view name) const;
  std::vector<std::string> Names() const;  // sorted

 private:
  struct Hash {
    using is_transparent = void;
    size_t operator()(std::string_view s) const { return std::hash<std::string_view>{}(s); }
  };
  std::unordered_map<std::string, SpriteRef, Hash, std::equal_to<>> sprites_;
};
