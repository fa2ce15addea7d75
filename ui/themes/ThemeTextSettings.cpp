#include "ui/themes/ThemeTextSettings.h"

#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "engine/ui/graphics/Label.h"

static const auto describedSettings = Describe<ThemeTextSettings, Component>("ThemeTextSettings")
                                          .Field("font", &ThemeTextSettings::font)
                                          .Field("color", &ThemeTextSettings::color)
                                          .Field("size", &ThemeTextSettings::size)
                                          .Field("outline", &ThemeTextSettings::outline)
                                          .Field("outlineColor", &ThemeTextSettings::outlineColor)
                                          .Field("outlineOffset", &ThemeTextSettings::outlineOffset)
                                          .Field("shadow", &ThemeTextSettings::shadow)
                                          .Field("shadowColor", &ThemeTextSettings::shadowColor)
                                          .Field("useCaseName", &ThemeTextSettings::useCaseName)
                                          .Field("usedBy", &ThemeTextSettings::usedBy);
static const auto describedText =
    Describe<ThemedText, Component>("ThemedText").Field("textTypeTag", &ThemedText::textTypeTag);

// Font, colour and effects: what Apply gives and Update takes.
static void TakeLook(ThemeTextSettings& settings, const Label& label) {
  settings.font = label.font();
  settings.color = label.color();
  settings.outline = label.outline() > 0;
  if (settings.outline) {
    settings.outlineColor = label.outlineColor();
    settings.outlineOffset = label.outline();
  }
  settings.shadow = label.shadow().a > 0;
  if (settings.shadow) settings.shadowColor = label.shadow();
}

void ThemeTextSettings::Populate(const Label& label) {
  usedBy.push_back(label.object()->Path());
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
  label->SetOutline(settings.outline ? settings.outlineOffset : 0);
  label->SetOutlineColor(settings.outlineColor);
  label->SetShadow(settings.shadow ? settings.shadowColor : Color{0, 0, 0, 0});
}

void ThemedText::UpdateThemeTextSettings(ThemeTextSettings& settings) const {
  if (const auto* label = Get<Label>()) TakeLook(settings, *label);
}
