/*
 * Carries a text style between labels and settings. TakeLook reads a label into settings for both
 * Populate and UpdateThemeTextSettings, and ApplyThemeTextSettings writes the same properties
 * back. Size is taken by Populate alone and never applied.
 */
#include "ui/themes/ThemeTextSettings.h"

#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "engine/ui/graphics/Label.h"

DESCRIBE(ThemeTextSettings, Component) {
  FIELDS(font, color, size, outline, outlineColor, outlineOffset, shadow, shadowColor, useCaseName,
         usedBy);
}
DESCRIBE(ThemedText, Component) {
  FIELDS(textTypeTag);
}

// Font, colour and effects: what Apply gives and Update takes.
static void TakeLook(ThemeTextSettings& settings, const Label& label) {
  settings.font = label.font();
  settings.color = label.color();
  settings.outline = label.outline() > 0;
  // Without an outline, the colour and width stored earlier stay as they were; the shadow colour
  // below is treated alike.
  if (settings.outline) {
    settings.outlineColor = label.outlineColor();
    settings.outlineOffset = label.outline();
  }
  settings.shadow = label.shadow().a > 0;
  if (settings.shadow) settings.shadowColor = label.shadow();
}

void ThemeTextSettings::Populate(const Label& label) {
  usedBy.push_back(label.object()->Path());
  // The cast cuts off fractions: 31.9 becomes 31.
  size = static_cast<int>(label.size());
  TakeLook(*this, label);
}

bool ThemeTextSettings::Matches(const ThemeTextSettings& other) const {
  return font == other.font && color == other.color && outline == other.outline &&
         shadow == other.shadow;
}

std::string ThemeTextSettings::GetDescriptiveName(std::string_view colorHex) const {
  return Concat(ToText(font), "_", colorHex, outline ? "_O" : "", shadow ? "_S" : "");
}

void ThemedText::ApplyThemeTextSettings(const ThemeTextSettings& settings) {
  auto* const label = Get<Label>();
  if (!label) return;
  label->SetFont(settings.font);
  label->SetColor(settings.color);
  // Width 0 stands for no outline and alpha 0 for no shadow, which is just how TakeLook reads them
  // back.
  label->SetOutline(settings.outline ? settings.outlineOffset : 0);
  label->SetOutlineColor(settings.outlineColor);
  label->SetShadow(settings.shadow ? settings.shadowColor : Color{0, 0, 0, 0});
}

void ThemedText::UpdateThemeTextSettings(ThemeTextSettings& settings) const {
  if (const auto* label = Get<Label>()) TakeLook(settings, *label);
}
