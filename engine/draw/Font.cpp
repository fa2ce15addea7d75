#include "engine/draw/Font.h"

#include "engine/data/Files.h"
#include "engine/data/Log.h"
#include "engine/draw/GlyphPages.h"

#include <SDL_ttf.h>
#include <cstring>
#include <map>
#include <tuple>
#include <unordered_map>

namespace {

constexpr float kUnknown = -1000;  // no advance or kerning is like this
constexpr int kPlainLetters = 128;

// Widths are read from a huge size, so that they do not depend on the size on the screen.
constexpr int kMeasuringSize = 1000;

// Letters above this many pixels are drawn at this size and stretched.
constexpr float kLargestDrawing = 300;

// Small letters are drawn larger and averaged: that places them on parts of a pixel, which keeps
// the gaps between them even.
int Oversampling(float size) {
  return size <= 24 ? 4 : size <= 64 ? 2 : 1;
}

int RoundToInt(float value) {
  return static_cast<int>(std::lround(value));
}

int FloorDivide(int value, int by) {
  return value >= 0 ? value / by : -((by - 1 - value) / by);
}

// A letter as pixels, with its place: `left` from the pen, `bottom` from the base line, y up.
struct Drawn {
  Picture picture;
  int left = 0, bottom = 0;
};

SDL_Surface* Render(TTF_Font* font, int letter, const std::string* cluster) {
  const SDL_Color white{255, 255, 255, 255};
  return cluster ? TTF_RenderUTF8_Blended(font, cluster->c_str(), white)
                 : TTF_RenderGlyph32_Blended(font, static_cast<Uint32>(letter), white);
}

const Uint32* Row(const SDL_Surface* surface, int y) {
  return reinterpret_cast<const Uint32*>(static_cast<const char*>(surface->pixels) +
                                         size_t(y) * surface->pitch);
}

// The pixels that are not empty.
SDL_Rect InkOf(const SDL_Surface* surface) {
  int left = surface->w, right = 0, top = surface->h, bottom = 0;
  for (int y = 0; y < surface->h; ++y) {
    const Uint32* row = Row(surface, y);
    for (int x = 0; x < surface->w; ++x) {
      if (row[x] >> 24 == 0) continue;
      left = std::min(left, x), right = std::max(right, x + 1);
      top = std::min(top, y), bottom = std::max(bottom, y + 1);
    }
  }
  return {left, top, std::max(right - left, 0), std::max(bottom - top, 0)};
}

// Averages squares of `by` x `by` pixels; (`penX`, `baseY`) is the pen on the surface.
Drawn Shrink(const SDL_Surface* surface, const SDL_Rect& ink, int penX, int baseY, int by) {
  const int left = FloorDivide(ink.x - penX, by), top = FloorDivide(ink.y - baseY, by);
  const int right = FloorDivide(ink.x + ink.w - penX - 1, by) + 1;
  const int bottom = FloorDivide(ink.y + ink.h - baseY - 1, by) + 1;
  // One empty pixel all around keeps edges soft when the letter is turned or moves.
  Drawn drawn{Picture(right - left + 2, bottom - top + 2, {255, 255, 255, 0}), left - 1,
              -bottom - 1};
  std::vector<int> sums(right - left);
  for (int y = top; y < bottom; ++y) {
    std::fill(sums.begin(), sums.end(), 0);
    for (int row = std::max(y * by + baseY, ink.y);
         row < std::min((y + 1) * by + baseY, ink.y + ink.h); ++row) {
      const Uint32* pixels = Row(surface, row);
      for (int x = ink.x; x < ink.x + ink.w; ++x) {
        sums[FloorDivide(x - penX, by) - left] += pixels[x] >> 24;
      }
    }
    for (int x = 0; x < right - left; ++x) {
      drawn.picture.At(x + 1, y - top + 1).a = static_cast<uint8_t>(sums[x] / (by * by));
    }
  }
  return drawn;
}

// Emoji come in one size and in colour.
Drawn ShrinkColored(const SDL_Surface* surface, int ascent, float scale) {
  Picture whole(surface->w, surface->h);
  for (int y = 0; y < surface->h; ++y) {
    const Uint32* row = Row(surface, y);
    for (int x = 0; x < surface->w; ++x) {
      const Uint32 c = row[x];
      whole.At(x, y) = {static_cast<uint8_t>(c >> 16), static_cast<uint8_t>(c >> 8),
                        static_cast<uint8_t>(c), static_cast<uint8_t>(c >> 24)};
    }
  }
  const int width = std::max(RoundToInt(surface->w * scale), 1);
  const int height = std::max(RoundToInt(surface->h * scale), 1);
  return {whole.Scaled(width, height), 0, RoundToInt((ascent - surface->h) * scale)};
}

void Fill(Drawn& outline, const Drawn& letter) {
  const Picture& inner = letter.picture;
  Picture& outer = outline.picture;
  const int left = letter.left - outline.left;
  const int top = outline.bottom + outer.height() - letter.bottom - inner.height();
  for (int y = std::max(-top, 0); y < std::min(inner.height(), outer.height() - top); ++y) {
    for (int x = std::max(-left, 0); x < std::min(inner.width(), outer.width() - left); ++x) {
      uint8_t& alpha = outer.At(x + left, y + top).a;
      alpha = static_cast<uint8_t>(std::min(alpha + inner.At(x, y).a, 255));
    }
  }
}

// One pass over the rows; the picture comes out turned, so that a second pass does the columns.
Picture BlurRowsAndTurn(const Picture& picture, int radius) {
  Picture result(picture.height(), picture.width(), {255, 255, 255, 0});
  for (int y = 0; y < picture.height(); ++y) {
    int sum = 0;
    for (int x = -radius; x < picture.width(); ++x) {
      if (x + radius < picture.width()) sum += picture.At(x + radius, y).a;
      if (x - radius - 1 >= 0) sum -= picture.At(x - radius - 1, y).a;
      if (x >= 0) result.At(y, x).a = static_cast<uint8_t>(sum / (2 * radius + 1));
    }
  }
  return result;
}

// Two passes each way look round enough.
Drawn Blur(const Drawn& sharp, float reach) {
  const int radius = std::max(RoundToInt(reach / 2), 1), edge = 2 * radius;
  const int width = sharp.picture.width(), height = sharp.picture.height();
  Picture picture(width + 2 * edge, height + 2 * edge, {255, 255, 255, 0});
  for (int y = 0; y < height; ++y) {
    for (int x = 0; x < width; ++x) picture.At(x + edge, y + edge).a = sharp.picture.At(x, y).a;
  }
  for (int pass = 0; pass < 4; ++pass) picture = BlurRowsAndTurn(picture, radius);
  return {std::move(picture), sharp.left - edge, sharp.bottom - edge};
}

}  // namespace

struct Font::Face {
  struct Letter {
    float advance = kUnknown;
    Font* font = nullptr;  // this one or a fallback
  };

  TTF_Font* measuring = nullptr;
  TTF_Font* drawing = nullptr;  // opened when it is needed: most fonts are there for rare letters
  int drawingSize = 0;          // setting it makes the library forget the letters that it has drawn
  std::shared_ptr<const std::string_view> file;
  float em = kMeasuringSize;  // pixels of the measuring size
  bool oneSize = false;       // a font of pictures
  float thicker = 0;          // on all sides, as part of the font size

  std::vector<Letter> plain = std::vector<Letter>(kPlainLetters);
  std::unordered_map<int, Letter> others;
  std::vector<float> plainKerning;  // of each two
  std::unordered_map<uint64_t, float> otherKerning;

  std::unordered_map<uint64_t, Glyph> glyphs;
  unsigned generation = 0;

  Face() { TTF_Init(); }
  ~Face() {
    if (measuring) TTF_CloseFont(measuring);
    if (drawing) TTF_CloseFont(drawing);
    TTF_Quit();
  }

  TTF_Font* Open() const {
    if (!file) return nullptr;
    SDL_RWops* const bytes = SDL_RWFromConstMem(file->data(), int(file->size()));
    TTF_Font* const font = TTF_OpenFontRW(bytes, 1, kMeasuringSize);
    if (!font) return nullptr;
    TTF_SetFontHinting(font, TTF_HINTING_NONE);
    // Hindi's letters join and change places only when they are known to be such.
    if (TTF_GlyphIsProvided32(font, U'क')) TTF_SetFontScriptName(font, "Deva");
    return font;
  }

  Letter& Find(int letter) { return letter < kPlainLetters ? plain[letter] : others[letter]; }

  float Width(const std::string& text) const {
    int width = 0;
    TTF_SizeUTF8(measuring, text.c_str(), &width, nullptr);
    return static_cast<float>(width);
  }

  // Of Greek many fonts have only π, as a sign, and of Korean one letter, 가: in a word those would
  // stand out. So α and 나 are asked for, too.
  bool Has(char32_t letter) const {
    const char32_t alphabet = letter >= 0x370 && letter < 0x400     ? U'α'
                              : letter >= 0xac00 && letter < 0xd7a4 ? U'나'
                                                                    : letter;
    return TTF_GlyphIsProvided32(measuring, letter) && TTF_GlyphIsProvided32(measuring, alphabet);
  }

  bool Has(int letter, const GlyphPages& pages) const {
    if (letter < GlyphPages::kFirstCluster) return Has(static_cast<char32_t>(letter));
    const std::string& cluster = pages.Cluster(letter);
    for (size_t at = 0; at < cluster.size();) {
      const char32_t part = NextCodePoint(cluster, at);
      const bool joiner = part == 0x200d || part == 0xfe0e || part == 0xfe0f;
      if (!joiner && !Has(part)) return false;
    }
    return true;
  }

  // A shadow is made from an outline, and that from a letter. Texts need them in this order, so
  // each waits here for its own turn: letter, size, outline and shift.
  std::map<std::tuple<int, float, float, float>, Drawn> waiting;
  void Keep(int letter, const Drawing& how, Drawn drawn) {
    constexpr size_t kMost = 64;
    if (waiting.size() == kMost) waiting.clear();
    waiting[{letter, how.size, how.outline, how.shift}] = std::move(drawn);
  }

  Drawn DrawLetter(int letter, const std::string* cluster, const Drawing& how, int oversampling);
  Drawn DrawSharp(int letter, const std::string* cluster, const Drawing& how, int oversampling);
};

Font::Font() : face_(std::make_unique<Face>()), pages_(GlyphPages::Shared()) {}
Font::~Font() = default;

FontRef Font::Load(const std::string& path) {
  FontRef font(new Font);
  Face& face = *font->face_;
  face.file = Files::Map(path);
  face.measuring = face.Open();
  if (!face.measuring) {
    Log::Error(path, ": no font (", TTF_GetError(), ")");
    return nullptr;
  }
  // As bold as the standard font: Hindi and Chinese have no bold one, that for Cyrillic, Greek and
  // Arabic is far bolder, Korean's thinner. Chinese letters have little room between lines.
  if (TTF_GlyphIsProvided32(face.measuring, U'א')) face.thicker = 0.018f;
  if (TTF_GlyphIsProvided32(face.measuring, U'क')) face.thicker = 0.028f;
  if (TTF_GlyphIsProvided32(face.measuring, U'나')) face.thicker = 0.008f;
  if (TTF_GlyphIsProvided32(face.measuring, U'中')) face.thicker = 0.014f;

  const float height = static_cast<float>(TTF_FontHeight(face.measuring));
  face.oneSize = height < kMeasuringSize / 2;
  if (face.oneSize) face.em = height / 1.17f;  // pictures a little higher than the letters around
  font->ascent_ = TTF_FontAscent(face.measuring) / face.em;
  font->descent_ = -TTF_FontDescent(face.measuring) / face.em;
  return font;
}

void Font::AddFallback(FontRef font) {
  if (!font || font.get() == this) return;
  // Some emoji stand in other fonts, too, without their colours.
  fallbacks_.insert(font->face_->oneSize ? fallbacks_.begin() : fallbacks_.end(), std::move(font));
  face_->plain.assign(kPlainLetters, {});
  face_->others.clear();
}

int Font::LetterId(std::string_view cluster) {
  size_t end = 0;
  const char32_t first = NextCodePoint(cluster, end);
  return end == cluster.size() ? static_cast<int>(first) : pages_->ClusterId(cluster);
}

Font& Font::FontFor(int letter) {
  Face::Letter& known = face_->Find(letter);
  if (known.font) return *known.font;
  known.font = this;
  if (!face_->Has(letter, *pages_)) {
    for (const FontRef& fallback : fallbacks_) {
      if (!fallback->face_->Has(letter, *pages_)) continue;
      known.font = fallback.get();
      break;
    }
  }
  return *known.font;
}

float Font::Advance(int letter) {
  Face::Letter& known = face_->Find(letter);
  if (known.advance != kUnknown) return known.advance;
  Font& font = FontFor(letter);
  if (&font != this) return known.advance = font.Advance(letter);

  int advance = 0;
  if (letter >= GlyphPages::kFirstCluster) {
    advance = RoundToInt(face_->Width(pages_->Cluster(letter)));
  } else {
    TTF_GlyphMetrics32(face_->measuring, static_cast<Uint32>(letter), nullptr, nullptr, nullptr,
                       nullptr, &advance);
  }
  return known.advance = advance / face_->em;
}

float Font::Kerning(int left, int right) {
  const bool plain = left < kPlainLetters && right < kPlainLetters;
  if (plain) face_->plainKerning.resize(kPlainLetters * kPlainLetters, kUnknown);
  float& known =
      plain ? face_->plainKerning[left * kPlainLetters + right]
            : face_->otherKerning.try_emplace(uint64_t(left) << 32 | right, kUnknown).first->second;
  if (known != kUnknown) return known;
  known = 0;
  const bool letters = std::max(left, right) < GlyphPages::kFirstCluster && left > ' ' &&
                       right > ' ' && &FontFor(left) == this && &FontFor(right) == this;
  if (face_->oneSize || !letters) return known;

  // Only whole texts are measured with modern kerning. The bars, which are never kerned, keep the
  // letters' own overhang out of the width.
  std::string text = "|";
  AppendCodePoint(text, static_cast<char32_t>(left));
  AppendCodePoint(text, static_cast<char32_t>(right));
  text += "|";
  known = face_->Width(text) / face_->em - 2 * Advance('|') - Advance(left) - Advance(right);
  return known;
}

Drawn Font::Face::DrawLetter(int letter, const std::string* cluster, const Drawing& how,
                             int oversampling) {
  const auto known = waiting.extract({letter, how.size, how.outline, how.shift});
  Drawn drawn = known ? std::move(known.mapped()) : DrawSharp(letter, cluster, how, oversampling);
  if (how.blur <= 0 || drawn.picture.empty()) return drawn;
  Drawn soft = Blur(drawn, how.blur);
  Keep(letter, how, std::move(drawn));
  return soft;
}

Drawn Font::Face::DrawSharp(int letter, const std::string* cluster, const Drawing& how,
                            int oversampling) {
  int outline = 0;
  if (!drawing) drawing = Open();
  if (!oneSize) {
    const int size = std::max(RoundToInt(how.size * oversampling), 1);
    outline = RoundToInt(how.outline * oversampling);
    if (std::exchange(drawingSize, size) != size) TTF_SetFontSize(drawing, size);
    if (TTF_GetFontOutline(drawing) != outline) TTF_SetFontOutline(drawing, outline);
  }
  SDL_Surface* surface = Render(drawing, letter, cluster);
  if (!surface) return {};

  Drawn drawn;
  if (oneSize) {
    drawn = ShrinkColored(surface, TTF_FontAscent(drawing), how.size / em);
  } else if (const SDL_Rect ink = InkOf(surface); ink.w > 0 && ink.h > 0) {
    // Letters that reach left of the pen move the pen to the right on their surface.
    int overhang = 0;
    if (!cluster) {
      TTF_GlyphMetrics32(drawing, static_cast<Uint32>(letter), &overhang, nullptr, nullptr, nullptr,
                         nullptr);
    }
    const int penX = std::max(-overhang, 0) + outline - RoundToInt(how.shift * oversampling);
    // The reported ascent counts the outline twice, the surface has it once above the letter.
    drawn = Shrink(surface, ink, penX, TTF_FontAscent(drawing) - outline, oversampling);
  }
  SDL_FreeSurface(surface);
  if (outline > 0) {  // so far a hollow line
    const Drawing plain{how.size, 0, 0, how.shift};
    Drawn inside = DrawLetter(letter, cluster, plain, oversampling);
    Fill(drawn, inside);
    Keep(letter, plain, std::move(inside));
  }
  return drawn;
}

const Glyph& Font::Draw(int letter, const Drawing& drawing) {
  Font& font = FontFor(letter);
  if (&font != this) return font.Draw(letter, drawing);

  Drawing how = drawing;
  const float stretch = std::max(how.size / kLargestDrawing, 1.f);
  how.size /= stretch, how.outline /= stretch, how.blur /= stretch;
  how.outline += face_->thicker * how.size;
  // A thicker letter must not be so by whole pixels: it would be thin in one size, fat in the next.
  const int oversampling = std::min(Oversampling(how.size) * (face_->thicker > 0 ? 2 : 1), 4);
  // Only differences that can be drawn make another glyph; all are quarters of a pixel or more.
  const auto quarters = [&](float value, int bits) {
    const int steps = RoundToInt(value * oversampling) * (4 / oversampling);
    return static_cast<uint64_t>(std::clamp(steps, 0, (1 << bits) - 1));
  };
  const uint64_t key = uint64_t(letter) << 42 | quarters(drawing.size, 14) << 28 |
                       quarters(how.outline, 12) << 16 | quarters(how.blur, 12) << 4 |
                       quarters(how.shift, 4);

  if (face_->generation != pages_->generation()) {
    face_->glyphs.clear();
    face_->generation = pages_->generation();
  }
  const auto [found, isNew] = face_->glyphs.try_emplace(key);
  if (!isNew) return found->second;

  const std::string* cluster =
      letter >= GlyphPages::kFirstCluster ? &pages_->Cluster(letter) : nullptr;
  if (face_->oneSize && how.outline > 0 && how.blur <= 0) return found->second;
  const auto began = std::chrono::steady_clock::now();
  const Drawn drawn = face_->DrawLetter(letter, cluster, how, oversampling);
  if (drawn.picture.empty()) return found->second;

  const GlyphPages::Place place = pages_->Add(drawn.picture);
  GlyphPages::timeSpent += std::chrono::steady_clock::now() - began;
  Glyph glyph;
  glyph.page = place.page;
  glyph.uv = place.uv;
  glyph.offset = Vec2{float(drawn.left), float(drawn.bottom)} * stretch;
  glyph.size = Vec2{float(drawn.picture.width()), float(drawn.picture.height())} * stretch;
  glyph.colored = face_->oneSize && how.blur <= 0;
  if (face_->generation != pages_->generation()) {  // the pages were full: this is the first again
    face_->glyphs.clear();
    face_->generation = pages_->generation();
  }
  return face_->glyphs[key] = glyph;
}

const TextureRef& Font::page(int index) const {
  return pages_->page(index);
}

unsigned Font::generation() const {
  return pages_->generation();
}
