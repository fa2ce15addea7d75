#pragma once
// A text, set into lines inside a box. Labels keep one, call `Set` when text, style or box change,
// read sizes and letter places from it at once, and `Draw` it each time they are recorded.
//
// Texts may hold <b>, <i>, <size=40>, <size=80%>, <color=#ffd766>, their closing tags, <br>, and
// <sprite name> for a picture in the line. Anything else in angle brackets shows as it stands.

#include "engine/data/Geometry.h"
#include "engine/draw/DrawList.h"
#include "engine/draw/Font.h"
#include "engine/draw/Sprite.h"

#include <string>
#include <string_view>
#include <vector>

class Atlas;

enum class TextAlign : uint8_t { Left, Center, Right };
enum class TextAnchor : uint8_t { Top, Middle, Bottom };
enum class TextOverflow : uint8_t { Visible, Ellipsis };

struct TextStyle {
  FontRef font;
  float size = 40;
  float minSize = 0;  // above 0: best fit, the largest size from `minSize` to `size` that fits
  Color color;
  TextAlign align = TextAlign::Center;
  TextAnchor anchor = TextAnchor::Middle;
  TextOverflow overflow = TextOverflow::Visible;
  bool wrap = true;
  bool italic = false;
  bool rich = true;         // off: tags are ordinary text, as in text fields
  float lineSpacing = 1;    // times the font's own
  float letterSpacing = 0;  // units added after each letter
  float outline = 0;        // units
  Color outlineColor{0, 0, 0, 1};
  Vec2 shadowOffset;     // the shadow shows when its colour has alpha
  float shadowBlur = 0;  // units
  Color shadowColor{0, 0, 0, 0};
  Atlas* icons = nullptr;  // where <sprite name> looks

  bool operator==(const TextStyle&) const = default;
};

class TextLayout {
 public:
  // The box lies in the space of the matrix in `Draw`. A width or height of 0 sets no limit: lines
  // then stand around its x as `align` says, all of them around its y as `anchor` says. Costs
  // nothing when all is as it was.
  void Set(std::string_view text, const TextStyle& style, const Rect& box);

  // What the lines cover, without outline and shadow. Without text it is one line high.
  Vec2 size() const { return bounds_.size(); }
  const Rect& bounds() const { return bounds_; }                     // For tests.
  float fontSize() const { return style_.size * scale_; }            // after best fit
  int lineCount() const { return static_cast<int>(lines_.size()); }  // For tests.
  bool shortened() const { return shortened_; }  // For tests: an ellipsis stands for the rest.

  // Letters as a reader counts them: tags are none; a picture, a space and a line break are one.
  int letterCount() const { return static_cast<int>(letters_.size()); }
  // From pen to pen, as high as its line.
  const Rect& letter(int index) const { return letters_[index].place; }
  // A place without width before that letter; `letterCount()` is the end.
  Rect Caret(int index) const;
  int CaretAt(Vec2 point) const;

  // Shows only letters [first, last) until the next change: a text that appears letter by letter,
  // or one letter that flies.
  void ShowOnly(int first, int last);
  void Draw(DrawList& list, const Matrix& matrix, const Color& tint = {});

 private:
  // Letters and lines are measured at the style's size; `scale_` brings them to the fitted one.
  struct Letter {
    int id = 0;  // of the font
    int icon = -1;
    float size = 0;
    Rgba color;
    bool bold = false, italic = false, space = false, lineBreak = false;
    bool turned = false;  // the next stands at its left
    float advance = 0;
    float base = 0;
    Rect place;
  };
  struct Line {
    int end;      // index after its last letter
    float width;  // without blanks at the end
    float size;   // of its largest letter
  };
  struct Part {
    TextureRef texture;
    Mesh mesh;
  };
  class Reader;

  void MeasureLetters();
  bool BreakLines(float width);  // false when a word had to be broken
  float Height(size_t lines) const;
  bool Fits(float scale);
  void FindScale();
  void Shorten();
  void Balance();  // makes lines alike in length, so that no word stands alone on the last
  void Place();

  void BuildParts(float pixelsPerUnit);
  void AddLetters(float pixelsPerUnit, Vec2 offset, float outline, float blur, const Color* color);
  Mesh& MeshFor(const TextureRef& texture, size_t firstPart);

  std::string text_;
  TextStyle style_;
  Rect box_;
  std::vector<Letter> letters_;
  std::vector<SpriteRef> icons_;
  std::vector<Line> lines_;
  float scale_ = 1;
  bool shortened_ = false;
  Rect bounds_, end_;

  std::vector<Part> parts_;
  float partsScale_ = 0;  // pixels a unit that the parts were made for; 0: to be made
  unsigned partsGeneration_ = 0;
  int firstShown_ = 0, endShown_ = 0;
};
