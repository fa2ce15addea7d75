#pragma once
// A typeface read from a file. Labels name one in their `TextStyle`; everything else here serves
// `TextLayout`. Letters are drawn once for each size in pixels into textures that all fonts share.

#include "engine/data/Geometry.h"
#include "engine/draw/Texture.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

class Font;
class GlyphPages;
using FontRef = std::shared_ptr<Font>;

// One drawn letter in a page, measured in pixels from its place on the base line.
struct Glyph {
  int page = -1;  // -1: nothing to draw, as for a space
  Rect uv;
  Vec2 offset;  // from the pen to the lower left corner
  Vec2 size;
  bool colored = false;  // an emoji keeps its own colours
};

class Font {
 public:
  // None, with a log line, when the file is no font.
  static FontRef Load(const std::string& path);
  ~Font();

  // Asked in order for letters that this font lacks: other scripts, emoji.
  void AddFallback(FontRef font);

  // All lengths are parts of the font size.
  float ascent() const { return ascent_; }
  float descent() const { return descent_; }  // below the base line, positive
  float lineHeight() const { return ascent_ + descent_; }

  // A letter is a code point, or a number given here to a cluster of several: a flag, a family.
  int LetterId(std::string_view cluster);
  float Advance(int letter);
  float Kerning(int left, int right);

  // How a letter is drawn, in pixels: its size, how much thicker it gets on all sides, how far a
  // shadow softens, and by which part of a pixel it stands to the right.
  struct Drawing {
    float size = 0, outline = 0, blur = 0, shift = 0;
  };
  // Stays good until the next call.
  const Glyph& Draw(int letter, const Drawing& drawing);
  const TextureRef& page(int index) const;
  // Changes when the pages were full and new ones begun: then all glyphs are void. Textures
  // already in use keep what they hold.
  unsigned generation() const;

 private:
  struct Face;
  Font();
  Font& FontFor(int letter);

  std::unique_ptr<Face> face_;
  std::shared_ptr<GlyphPages> pages_;
  std::vector<FontRef> fallbacks_;
  float ascent_ = 0, descent_ = 0;
};
