/*
 * Gathers the label's fields into a TextStyle and hands it with the text to TextLayout, which does
 * the setting and drawing. One layout serves the screen and another the measuring, so asking for a
 * size does not disturb what is shown.
 */
#include "engine/ui/graphics/Label.h"

#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "engine/ui/Sprites.h"

const bool Label::described_ = [] {
  Describe<Label, Graphic>("Label")
      .Field("text", &Label::text_)
      .Field("rich", &Label::rich_)
      .Field("size", &Label::size_)
      .Field("minSize", &Label::minSize_)
      .Field("align", &Label::align_)
      .Field("vertical", &Label::vertical_)
      .Field("wrap", &Label::wrap_)
      .Field("ellipsis", &Label::ellipsis_)
      .Field("lineSpacing", &Label::lineSpacing_)
      .Field("letterSpacing", &Label::letterSpacing_)
      .Field("italic", &Label::italic_)
      .Field("outline", &Label::outline_)
      .Field("outlineColor", &Label::outlineColor_)
      .Field("shadow", &Label::shadow_)
      .Field("font", &Label::font_);
  return true;
}();

TextStyle Label::Style() const {
  TextStyle style;
  style.font = font_ ? font_ : Fonts::standard();
  style.size = size_;
  style.minSize = minSize_;
  style.color = color_.WithAlpha(1);  // fading does not set the text anew
  style.align = align_;
  style.anchor = vertical_;
  style.overflow = ellipsis_ ? TextOverflow::Ellipsis : TextOverflow::Visible;
  style.wrap = wrap_;
  style.rich = rich_;
  style.lineSpacing = lineSpacing_;
  style.letterSpacing = letterSpacing_;
  style.italic = italic_;
  style.outline = outline_;
  style.outlineColor = outlineColor_;
  if (shadow_.a > 0) {
    // Both grow with the letters: at size 40 the shadow lies 2 lower and is blurred by 3.2.
    style.shadowOffset = {0, -size_ * 0.05f};
    style.shadowBlur = size_ * 0.08f;
    style.shadowColor = shadow_;
  }
  style.icons = &Sprites::atlas();
  return style;
}

const TextLayout& Label::layout() const {
  layout_.Set(text_, Style(), object()->rect());
  return layout_;
}

TextStyle Label::UnfittedStyle() const {
  TextStyle style = Style();
  // Shrinking or an ellipsis would make the measured size depend on the rectangle, which may
  // itself be sized from the result.
  style.minSize = 0;
  style.overflow = TextOverflow::Visible;
  return style;
}

Vec2 Label::wantedSize(float maxWidth) const {
  measure_.Set(text_, UnfittedStyle(), {0, 0, maxWidth, 0});
  return measure_.size();
}

float Label::WidthOf(std::string_view text) const {
  // A layout of its own, so that measuring another text does not push the label's text out of
  // `measure_`.
  TextLayout line;
  line.Set(text, UnfittedStyle(), {});
  return line.size().x;
}

void Label::Draw(DrawList& list, float alpha) {
  if (text_.empty()) return;
  // Brings `layout_` up to date with text, style and rectangle before it is drawn.
  layout();
  // The style already holds the colour, so the tint is white and would otherwise colour the text
  // twice. Alpha enters here alone: 0.5 of the label times 0.5 passed in gives 0.25.
  layout_.Draw(list, object()->world(), {1, 1, 1, color_.a * alpha});
}
