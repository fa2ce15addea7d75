/*
 * Turns a text into placed letters in `Set` and into meshes in `Draw`. `Set` runs its steps in a
 * fixed order: read, join, measure, fit, shorten or balance, place; they hand their results on in
 * `letters_` and `lines_`. Lines are measured and broken at the style's size, and `scale_` brings
 * them to the fitted one when they are placed. `Draw` builds `parts_` again when the pixel scale,
 * the font's generation or the shown range has changed, and otherwise reuses them with a new
 * matrix and tint.
 */
#include "engine/draw/TextLayout.h"

#include "engine/data/GeometryText.h"
#include "engine/data/Text.h"
#include "engine/draw/Atlas.h"
#include "engine/draw/RightToLeft.h"

#include <cctype>

namespace {

// Parts of the font size.
constexpr float kBoldOutline = 0.02f, kBoldAdvance = 0.03f;
constexpr float kSlant = 0.2f, kSlantHeight = 0.3f;  // italics lean about this height
constexpr float kIconHeight = 1.15f, kIconMiddle = 0.35f, kIconGap = 0.1f;

constexpr char32_t kEllipsis = 0x2026;

float Share(TextAlign align) {
  return align == TextAlign::Left ? 0 : align == TextAlign::Center ? 0.5f : 1;
}
float Share(TextAnchor anchor) {
  return anchor == TextAnchor::Bottom ? 0 : anchor == TextAnchor::Middle ? 0.5f : 1;
}

// Call it right after adding the quad, since it moves the last four vertices. One that is 10 above
// `aboutY` goes 2 to the right, one 10 below goes 2 to the left.
void SlantLastQuad(Mesh& mesh, float aboutY) {
  for (auto vertex = mesh.vertices.end() - 4; vertex != mesh.vertices.end(); ++vertex)
    vertex->position.x += (vertex->position.y - aboutY) * kSlant;
}

// Arabic letters take the shape that their neighbours ask for.
void JoinLetters(auto& letters) {
  int before = 0;
  for (size_t i = 0; i < letters.size(); ++i) {
    // Neighbours are handed over as they were written, so `before` keeps the id that the next line
    // may replace. 0 stands for no neighbour.
    const int written = letters[i].id, after = i + 1 < letters.size() ? letters[i + 1].id : 0;
    if (RightToLeft::Has(written)) letters[i].id = RightToLeft::Shape(before, written, after);
    before = written;
  }
}

// What runs from right to left is laid the other way round. Blanks and signs between two such
// letters belong to the run, and so does the ellipsis behind one; other letters and numbers end it.
// A line that begins so is written so: what it ends with stands at the left.
void TurnRuns(auto& letters, int from, int end) {
  const auto isSign = [](int id) { return id < 0x80 && !std::isalnum(id); };
  for (int i = from; i < end; ++i) {
    if (!RightToLeft::Has(letters[i].id)) continue;
    int last = i, at = i + 1;
    for (; at < end; ++at) {
      const int id = letters[at].id;
      if (RightToLeft::Has(id) || (id == kEllipsis && last == at - 1))
        last = at;
      else if (!isSign(id))
        break;
    }
    // The scan went from the line's first letter to its end, so signs behind the last such letter
    // turn along with it.
    if (i == from && at == end) last = end - 1;
    int seen = last;  // blanks at the end hang over the edge
    while (letters[seen].space) --seen;
    // Mirrors the places between the run's edges: letters at 0 to 10, 10 to 30 and 30 to 35 give
    // the sum 35 and land at 25 to 35, 5 to 25 and 0 to 5. A blank behind them, at 35 to 40, lands
    // at -5 to 0.
    const float edges = letters[i].place.x + letters[seen].place.right();
    // This leaves `i` one past `last`, and the outer loop then skips that letter. Nothing is lost:
    // a letter from right to left there would have joined the run.
    for (; i <= last; ++i) {
      letters[i].place.x = edges - letters[i].place.right();
      letters[i].turned = true;
    }
  }
}

}  // namespace

// Turns the text into letters and keeps track of the tags that are open.
class TextLayout::Reader {
 public:
  Reader(TextLayout& layout, const TextStyle& style) : out_(layout), style_(style) {
    now_.size = style.size;
    now_.color = style.color;
    now_.italic = style.italic;
  }

  void Read(std::string_view text) {
    for (size_t at = 0; at < text.size();) {
      if (text[at] == '<' && style_.rich) {
        const size_t end = text.find('>', at);
        // A tag that is refused or has no '>' falls through, and its '<' is added like an ordinary
        // letter.
        if (end != text.npos && Tag(text.substr(at + 1, end - at - 1))) {
          at = end + 1;
          continue;
        }
      }
      // Only what stands beside letters beyond ASCII can belong to a letter of several parts.
      size_t end = at + 1;
      while (end < text.size() && static_cast<uint8_t>(text[end]) >= 0x80) ++end;
      if (end == at + 1 && static_cast<uint8_t>(text[at]) < 0x80) {
        Add(text[at]);
      } else {
        for (const std::string& letter : Letters(text.substr(at, end - at))) {
          Add(style_.font->LetterId(letter));
        }
      }
      at = end;
    }
  }

 private:
  void Add(int id) {
    if (id == '\r') return;
    Letter letter = now_;
    letter.id = id;
    letter.lineBreak = id == '\n';
    // A line break counts as a blank, so it is neither drawn nor part of a line's width.
    letter.space = id == ' ' || id == '\t' || letter.lineBreak;
    if (id == '\t') letter.id = ' ';
    out_.letters_.push_back(letter);
  }

  bool Tag(std::string_view tag) {
    // Without '=' or a blank the search gives npos, and npos + 1 wraps to 0: the value is then the
    // whole tag, which the tags without a value do not read.
    const std::string_view value = tag.substr(std::min(tag.find_first_of("= ") + 1, tag.size()));
    if (tag == "br") return Add('\n'), true;
    if (tag == "b" || tag == "/b") return now_.bold = tag == "b", true;
    // Closing goes back to the style's own slant, which need not be upright.
    if (tag == "i" || tag == "/i") return now_.italic = tag == "i" || style_.italic, true;
    if (tag == "/size") return Close(sizes_, now_.size);
    if (tag == "/color") return Close(colors_, now_.color);
    if (tag.starts_with("sprite ")) return Icon(value);
    if (tag.starts_with("size=")) {
      const bool percent = value.ends_with('%');
      float size;
      if (!FromText(value.substr(0, value.size() - percent), size) || !(size > 0)) return false;
      sizes_.push_back(now_.size);
      // Percent counts from the size that is open here, so nested tags multiply: 80% of 40 is 32,
      // and 50% inside that is 16.
      now_.size = percent ? now_.size * size / 100 : size;
      return true;
    }
    if (tag.starts_with("color=")) {
      Color color;
      if (!FromText(value, color)) return false;
      colors_.push_back(now_.color);
      now_.color = color.WithAlpha(color.a * style_.color.a);
      return true;
    }
    return false;
  }

  template <class T>
  static bool Close(std::vector<T>& before, T& now) {
    // A closing tag with nothing open is refused and so shows as text.
    if (before.empty()) return false;
    now = before.back();
    before.pop_back();
    return true;
  }

  bool Icon(std::string_view name) {
    SpriteRef icon = style_.icons ? style_.icons->Find(name) : nullptr;
    // Measuring and drawing divide by this height, so a flat picture is refused here.
    if (!icon || icon->size.y <= 0) return false;
    Letter letter = now_;
    letter.icon = static_cast<int>(out_.icons_.size());
    out_.icons_.push_back(std::move(icon));
    out_.letters_.push_back(letter);
    return true;
  }

  TextLayout& out_;
  const TextStyle& style_;
  Letter now_;
  std::vector<float> sizes_;
  std::vector<Rgba> colors_;
};

void TextLayout::Set(std::string_view text, const TextStyle& style, const Rect& box) {
  // With a font, `BreakLines` leaves at least one line even for an empty text, so no lines means
  // that nothing has been laid out yet.
  if (text == text_ && box == box_ && style == style_ && !lines_.empty()) return;
  text_ = text;
  style_ = style;
  box_ = box;
  letters_.clear();
  icons_.clear();
  lines_.clear();
  parts_.clear();
  bounds_ = end_ = {};
  scale_ = 1;
  shortened_ = false;
  // The letters stay empty, which makes `Draw` return before it needs the font.
  if (!style.font) return;

  Reader(*this, style_).Read(text_);
  // Joining changes ids and widths depend on ids, so it comes before measuring.
  JoinLetters(letters_);
  MeasureLetters();
  FindScale();
  if (style.overflow == TextOverflow::Ellipsis) Shorten();
  // Balancing breaks the lines anew and would undo the cut that `Shorten` made.
  if (!shortened_) Balance();
  Place();
  ShowOnly(0, letterCount());
}

void TextLayout::MeasureLetters() {
  Font& font = *style_.font;
  for (size_t i = 0; i < letters_.size(); ++i) {
    Letter& letter = letters_[i];
    if (letter.lineBreak) continue;
    if (letter.icon >= 0) {
      const Vec2 size = icons_[letter.icon]->size;
      // At size 40 a picture twice as wide as high takes 40 * (1.15 * 2 + 0.1) = 96.
      letter.advance = letter.size * (kIconHeight * size.x / size.y + kIconGap);
    } else {
      letter.advance = font.Advance(letter.id) + (letter.bold ? kBoldAdvance : 0);
      const Letter* next = i + 1 < letters_.size() ? &letters_[i + 1] : nullptr;
      // Kerning is a part of one font size, so both letters must have the same.
      if (next && next->icon < 0 && next->size == letter.size) {
        letter.advance += font.Kerning(letter.id, next->id);
      }
      letter.advance *= letter.size;
    }
    letter.advance += style_.letterSpacing;
  }
}

// Fills a line as far as it goes, then returns to the last place where it may break. Width 0
// leaves just the breaks in the text. A text that ends with a line break gets an empty line after
// it.
bool TextLayout::BreakLines(float width) {
  lines_.clear();
  bool whole = true;
  const int count = letterCount();
  int start = 0, breakAt = 0;          // `breakAt`: where the last word began
  float x = 0, seen = 0, atBreak = 0;  // `seen`: up to the last letter that is no blank
  const auto end = [&](int at, float lineWidth) {
    float size = at > start ? 0 : style_.size;
    for (int i = start; i < at; ++i) size = std::max(size, letters_[i].size);
    lines_.push_back({at, lineWidth, size});
    start = breakAt = at;
    x = seen = atBreak = 0;
  };
  for (int i = 0; i < count; ++i) {
    const Letter& letter = letters_[i];
    x += letter.advance;
    if (letter.lineBreak) {
      end(i + 1, seen);
    } else if (letter.space) {
      breakAt = i + 1;
      atBreak = seen;
    } else if (const float to = x - style_.letterSpacing;
               width > 0 && to > width + 0.01f && i > start) {
      // Without such a place the word is broken before letter `i`. As `i` is past `start`, the
      // line keeps at least one letter, and the loop moves on even in a box narrower than a
      // letter.
      const bool atWord = breakAt > start;
      whole = whole && atWord;
      end(atWord ? breakAt : i, atWord ? atBreak : seen);
      i = start - 1;  // goes on behind the break
    } else {
      seen = to;
      // In "e-mail" the sign has index 1, below 0 + 2, so no break may follow; in "re-do" it has
      // index 2 and one may.
      const bool standsAlone = i < breakAt + 2;  // what is before it, as in "e-mail"
      if (letter.id == '-' && !standsAlone) breakAt = i + 1, atBreak = seen;
    }
  }
  end(count, seen);
  return whole;
}

// Of the first lines together.
float TextLayout::Height(size_t lines) const {
  const Font& font = *style_.font;
  // Needs at least one line. With ascent 0.8, descent 0.2, line height 1.2, spacing 1 and three
  // lines of size 10 this gives 8 + 2 + 12 + 12 = 34.
  float height = font.ascent() * lines_[0].size + font.descent() * lines_[lines - 1].size;
  for (size_t i = 1; i < lines; ++i) {
    height += font.lineHeight() * style_.lineSpacing * lines_[i].size;
  }
  return height;
}

bool TextLayout::Fits(float scale) {
  // The box grows instead of the letters shrinking: 300 at scale 0.5 is tested as 600. `lines_`
  // stays as this test broke it.
  const float width = box_.w / scale, height = box_.h / scale;
  if (!BreakLines(style_.wrap ? width : 0)) return false;
  if (height > 0 && Height(lines_.size()) > height + 0.01f) return false;
  for (const Line& line : lines_) {
    if (width > 0 && line.width > width + 0.01f) return false;
  }
  return true;
}

void TextLayout::FindScale() {
  if (style_.minSize > 0 && style_.minSize < style_.size && !Fits(1)) {
    // Whole steps, so that few different sizes have to be drawn.
    int fits = 0, tooLarge = static_cast<int>(std::ceil(style_.size - style_.minSize));
    while (tooLarge - fits > 1) {
      // Steps count from `minSize`. Between 20 and 40, with 33 as the largest that fits, this
      // tries 30, 35, 32, 33 and 34 and ends at scale 33 / 40. Step 0 is not tested, so a text
      // that fits at none of them gets `minSize`.
      const int middle = (fits + tooLarge) / 2;
      (Fits((style_.minSize + middle) / style_.size) ? fits : tooLarge) = middle;
    }
    scale_ = (style_.minSize + fits) / style_.size;
  }
  // The last size tried need not be the one chosen, so the lines are broken once more.
  BreakLines(style_.wrap ? box_.w / scale_ : 0);
}

void TextLayout::Balance() {
  const size_t lines = lines_.size();
  if (!style_.wrap || lines < 2) return;
  float wide = box_.w / scale_, narrow = wide / 2;
  if (!BreakLines(wide)) return;
  while (wide - narrow > style_.size / 4) {
    // `wide` stays a width that gives the same number of lines without a broken word. The search
    // brings it down to within a quarter of the font size of one that failed or of half the box.
    const float middle = (narrow + wide) / 2;
    (BreakLines(middle) && lines_.size() == lines ? wide : narrow) = middle;
  }
  BreakLines(wide);
}

void TextLayout::Shorten() {
  const float width = box_.w / scale_, height = box_.h / scale_;
  size_t shown = lines_.size();
  while (height > 0 && shown > 1 && Height(shown) > height + 0.01f) --shown;
  size_t last = 0;  // the line that gets the ellipsis
  while (last < shown && !(width > 0 && lines_[last].width > width + 0.01f)) ++last;
  // Reached when the height cuts off no line and none is too wide.
  if (last == lines_.size()) return;
  last = std::min(last, shown - 1);

  const int start = last > 0 ? lines_[last - 1].end : 0;
  int end = lines_[last].end;
  Letter dots = letters_[std::max(end - 1, 0)];
  dots.icon = -1;
  dots.id = kEllipsis;
  dots.space = dots.lineBreak = false;
  dots.advance = style_.font->Advance(dots.id) * dots.size;
  float x = dots.advance;
  for (int i = start; i < end; ++i) x += letters_[i].advance;
  // In a width of 100, dots of 10 and twelve letters of 9 make 118, and dropping two letters
  // brings it to 100. Blanks before the dots go even when there is room.
  while (end > start && ((width > 0 && x > width) || letters_[end - 1].space)) {
    x -= letters_[--end].advance;
  }
  letters_.resize(end);
  letters_.push_back(dots);
  lines_.resize(last + 1);
  lines_[last].end = letterCount();
  lines_[last].width = x;
  shortened_ = true;
}

void TextLayout::Place() {
  const Font& font = *style_.font;
  const float height = Height(lines_.size()) * scale_, side = Share(style_.align);
  // y grows upwards: a text 40 high in the middle of a box from 0 to 100 has its top at 50 + 20 =
  // 70. With a box height of 0 the same sum places it around the box's y.
  const float top = box_.y + box_.h * Share(style_.anchor) + height * (1 - Share(style_.anchor));
  float widest = 0, base = top;
  int i = 0;
  for (const Line& line : lines_) {
    const float size = line.size * scale_;
    base -=
        &line == &lines_[0] ? font.ascent() * size : font.lineHeight() * style_.lineSpacing * size;
    widest = std::max(widest, line.width * scale_);
    // Serves as the pen for this line and, after the last one, stays as the caret behind the text.
    end_ = {box_.x + (box_.w - line.width * scale_) * side, base - font.descent() * size, 0,
            font.lineHeight() * size};
    for (; i < line.end; ++i) {
      Letter& letter = letters_[i];
      letter.base = base;
      letter.place = end_;
      letter.place.w = letter.advance * scale_;
      end_.x += letter.place.w;
    }
    TurnRuns(letters_, &line == &lines_[0] ? 0 : (&line)[-1].end, line.end);
  }
  // Behind a turned letter the text goes on at its left. After a line break the pen already stands
  // on the next line and stays there.
  if (i > 0 && letters_[i - 1].turned && !letters_[i - 1].lineBreak)
    end_.x = letters_[i - 1].place.x;
  bounds_ = {box_.x + (box_.w - widest) * side, top - height, widest, height};
}

Rect TextLayout::Caret(int index) const {
  if (index >= letterCount()) return end_;
  const Letter& letter = letters_[std::max(index, 0)];
  Rect place = letter.place;
  // Reading comes to a turned letter from its right edge.
  if (letter.turned) place.x += place.w;
  place.w = 0;
  return place;
}

int TextLayout::CaretAt(Vec2 point) const {
  constexpr float kOtherLine = 10000;  // the right line comes before the right letter
  int best = 0;
  float bestDistance = 0;
  for (int i = 0; i <= letterCount(); ++i) {
    const Rect caret = Caret(i);
    const float above = std::max({point.y - caret.top(), caret.y - point.y, 0.f});
    // One unit above or below a line weighs as much as 10000 sideways. On a tie the earlier index
    // stays.
    const float distance = above * kOtherLine + std::abs(point.x - caret.x);
    if (i > 0 && distance >= bestDistance) continue;
    best = i;
    bestDistance = distance;
  }
  return best;
}

void TextLayout::ShowOnly(int first, int last) {
  firstShown_ = std::max(first, 0);
  endShown_ = std::min(last, letterCount());
  // Matches no real scale, so the next `Draw` builds the parts again. The letters keep their
  // places in the whole text.
  partsScale_ = 0;
}

void TextLayout::Draw(DrawList& list, const Matrix& matrix, const Color& tint) {
  if (letters_.empty() || tint.a <= 0) return;
  // Letters are drawn for the size at rest; growing a little for a moment only stretches them.
  const float grown = std::sqrt(std::abs(matrix.a * matrix.d - matrix.b * matrix.c));
  const float step = grown <= 1.3f ? 1 : grown <= 2.6f ? 2 : 4;
  const float pixelsPerUnit = list.fit().scale * step;
  if (partsScale_ != pixelsPerUnit || partsGeneration_ != style_.font->generation()) {
    BuildParts(pixelsPerUnit);
  }

  Matrix place = matrix;
  const bool atRest = std::abs(matrix.a - 1) < 0.001f && std::abs(matrix.d - 1) < 0.001f &&
                      matrix.b == 0 && matrix.c == 0;
  if (atRest) {  // on whole pixels, where letters are sharpest
    const Vec2 corner = list.fit().visible.position();
    const auto snap = [&](float value, float from) {
      // With 2 pixels a unit and the corner at 0, 10.3 becomes 20.6, then 21, then 10.5.
      return std::round((value - from) * pixelsPerUnit) / pixelsPerUnit + from;
    };
    place.x = snap(place.x, corner.x);
    place.y = snap(place.y, corner.y);
  }
  for (const Part& part : parts_) list.Add(part.mesh, place, tint, part.texture);
}

void TextLayout::BuildParts(float pixelsPerUnit) {
  parts_.clear();
  // Each layer lies under the next for the whole text, so that no letter's edge covers another.
  const float outline = style_.outline * pixelsPerUnit;
  if (style_.shadowColor.a > 0) {
    AddLetters(pixelsPerUnit, style_.shadowOffset, outline, style_.shadowBlur * pixelsPerUnit,
               &style_.shadowColor);
  }
  if (outline > 0) AddLetters(pixelsPerUnit, {}, outline, 0, &style_.outlineColor);
  AddLetters(pixelsPerUnit, {}, 0, 0, nullptr);
  partsScale_ = pixelsPerUnit;
  partsGeneration_ = style_.font->generation();
}

// One layer; without a colour the letters have their own.
void TextLayout::AddLetters(float pixelsPerUnit, Vec2 offset, float outline, float blur,
                            const Color* color) {
  Font& font = *style_.font;
  const size_t firstPart = parts_.size();
  const float unit = 1 / pixelsPerUnit;
  for (int i = firstShown_; i < endShown_; ++i) {
    const Letter& letter = letters_[i];
    const float size = letter.size * scale_;
    if (letter.space) continue;
    if (letter.icon >= 0) {
      // Pictures get neither shadow nor outline.
      if (color) continue;
      const Sprite& icon = *icons_[letter.icon];
      const float height = size * kIconHeight, width = height * icon.size.x / icon.size.y;
      // At size 40 a picture is 46 high with its middle 14 above the base line, so it reaches from
      // 9 below to 37 above. Half the gap stands on either side.
      const Rect place{letter.place.x + size * kIconGap / 2,
                       letter.base + size * kIconMiddle - height / 2, width, height};
      icon.AddPlain(MeshFor(icon.texture, firstPart), place, {255, 255, 255, letter.color.a});
      continue;
    }
    const float thicker = letter.bold ? size * kBoldOutline * pixelsPerUnit : 0;
    const float x =
        (letter.place.x + offset.x + (letter.bold ? size * kBoldAdvance / 2 : 0)) * pixelsPerUnit;
    // The fraction that `floor` takes off goes to the font instead: 12.75 gives pen 12 and 0.75.
    // The height is rounded, so a line's letters share one row of pixels.
    const Vec2 pen{std::floor(x), std::round((letter.base + offset.y) * pixelsPerUnit)};
    const Glyph& glyph =
        font.Draw(letter.id, {size * pixelsPerUnit, outline + thicker, blur, x - pen.x});
    if (glyph.page < 0) continue;

    Rgba drawn = letter.color;
    if (color) drawn = color->WithAlpha(color->a * letter.color.a / 255.f);
    if (glyph.colored) drawn = {255, 255, 255, letter.color.a};
    const Vec2 corner = (pen + glyph.offset) * unit, extent = glyph.size * unit;
    Mesh& mesh = MeshFor(font.page(glyph.page), firstPart);
    mesh.AddQuad({corner.x, corner.y, extent.x, extent.y}, glyph.uv, drawn);
    if (letter.italic && !glyph.colored) SlantLastQuad(mesh, pen.y * unit + size * kSlantHeight);
  }
}

Mesh& TextLayout::MeshFor(const TextureRef& texture, size_t firstPart) {
  // The layer below may go on in the same mesh as long as nothing came between.
  const size_t from = firstPart > 0 && firstPart == parts_.size() ? firstPart - 1 : firstPart;
  // Once this layer has a part of its own, the search starts there: the mesh below would put
  // letters under what came between. The returned reference holds until the next call, which may
  // move the parts.
  for (size_t i = from; i < parts_.size(); ++i) {
    if (parts_[i].texture == texture) return parts_[i].mesh;
  }
  parts_.push_back({texture, {}});
  return parts_.back().mesh;
}
