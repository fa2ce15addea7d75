#pragma once
// A text on the screen. It is set into lines again only when its text, style or rectangle change,
// and can be measured at any time, also before it was ever drawn.

#include "engine/data/Names.h"
#include "engine/draw/TextLayout.h"
#include "engine/ui/Fonts.h"
#include "engine/ui/graphics/Graphic.h"

#include <string>
#include <string_view>

template <>
struct EnumNames<TextAlign> {
  static constexpr EnumName<TextAlign> kAll[] = {
      {TextAlign::Left, "Left"}, {TextAlign::Center, "Centre"}, {TextAlign::Right, "Right"}};
};
ENUM_NAMES(TextAnchor, Top, Middle, Bottom)

class Label : public Graphic {
 public:
  // May hold <b>, <i>, <size=40>, <color=#ffd766>, <br> and <sprite name>.
  const std::string& text() const { return text_; }
  void SetText(std::string_view text) { Change(text_, text); }
  // Off: tags show as they stand, as in text fields.
  bool rich() const { return rich_; }
  void SetRich(bool rich) { Change(rich_, rich); }

  float size() const { return size_; }
  void SetSize(float size) { Change(size_, size); }
  // Above 0: the text takes the largest size between the two that fits.
  float minSize() const { return minSize_; }
  void SetMinSize(float size) { Change(minSize_, size); }
  TextAlign align() const { return align_; }
  void SetAlign(TextAlign align) { Change(align_, align); }
  TextAnchor vertical() const { return vertical_; }
  void SetVertical(TextAnchor vertical) { Change(vertical_, vertical); }
  void SetWrap(bool wrap) { Change(wrap_, wrap); }
  void SetItalic(bool italic) { Change(italic_, italic); }  // For tests: as if all stood in <i>.
  // A rim of so many units around the letters.
  float outline() const { return outline_; }
  void SetOutline(float width) { Change(outline_, width); }
  const Color& outlineColor() const { return outlineColor_; }
  void SetOutlineColor(const Color& color) { ChangeLook(outlineColor_, color); }
  // A soft shadow below the letters; it shows when its colour has alpha.
  const Color& shadow() const { return shadow_; }
  void SetShadow(const Color& color) { ChangeLook(shadow_, color); }
  const FontRef& font() const { return font_; }  // none: the game's usual one
  void SetFont(FontRef font) { Change(font_, font); }

  // The text's own size, in one line as far as it has no breaks, or wrapped at `maxWidth`.
  Vec2 wantedSize(float maxWidth = 0) const override;
  float WidthOf(std::string_view text) const;  // of another text, likewise
  // As it stands in the rectangle now; places are own coordinates. For carets and flying letters.
  const TextLayout& layout() const;

  void Draw(DrawList& list, float alpha) override;

 protected:
  void Build(Mesh&, const Rect&) override {}

 private:
  static const bool described_;

  TextStyle Style() const;
  TextStyle UnfittedStyle() const;  // as large as it may be, whatever the rectangle

  std::string text_;
  bool rich_ = true, wrap_ = true, italic_ = false;
  bool ellipsis_ = false;  // instead of running out of the rectangle
  float size_ = 40, minSize_ = 0;
  TextAlign align_ = TextAlign::Center;
  TextAnchor vertical_ = TextAnchor::Middle;
  float lineSpacing_ = 1;  // times the font's own
  float letterSpacing_ = 0, outline_ = 0;
  Color outlineColor_{0, 0, 0, 1}, shadow_{0, 0, 0, 0};
  FontRef font_;

  // Both set their text anew only when something differs.
  mutable TextLayout layout_, measure_;
};
