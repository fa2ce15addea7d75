#pragma once
// A text style of a theme, and the component that gives it to the label beside it. Styles stand
// beside UITheme in its template.

#include "engine/data/Geometry.h"
#include "engine/draw/Font.h"
#include "engine/scene/Component.h"

#include <string>
#include <string_view>
#include <vector>

class ThemeTextSettings : public Component {
 public:
  FontRef font;
  Color color;
  int size = 0;
  bool outline = false;
  Color outlineColor;
  float outlineOffset = 0;  // width
  bool shadow = false;
  Color shadowColor;
  std::string useCaseName;          // what texts it is for
  std::vector<std::string> usedBy;  // paths of labels that it was taken from

  // Nothing calls this yet.
  void Populate(const Label& label);                   // takes the label's style
  bool Matches(const ThemeTextSettings& other) const;  // whatever the size and the effects' colours
  // Nothing calls this yet. "Quicksand-Bold_17335c_O_S".
  std::string GetDescriptiveName(std::string_view colorHex) const;
};

class ThemedText : public Component {
 public:
  std::string textTypeTag;

  void ApplyThemeTextSettings(const ThemeTextSettings& settings);   // all but the size
  void UpdateThemeTextSettings(ThemeTextSettings& settings) const;  // Nothing calls this yet.
};
