#pragma once
// Nothing uses this yet. What a theme brings, found by name: for tools that dress a screen in
// another theme.

#include "engine/data/Geometry.h"
#include "engine/draw/Sprite.h"

#include <map>
#include <optional>
#include <string>
#include <vector>

class SceneObject;
class ThemeSettings;
class ThemeTextSettings;

enum class ApplyDimensionStyle { MATCH_TEMPLATE, DONT_APPLY, TEMPLATE_IS_MIN, TEMPLATE_IS_MAX };

// How an object that shows a certain picture is laid out in the theme.
struct UIThemeTemplate {
  SceneObject* propnode = nullptr;
  ApplyDimensionStyle widthApplication = ApplyDimensionStyle::MATCH_TEMPLATE;
  ApplyDimensionStyle heightApplication = ApplyDimensionStyle::MATCH_TEMPLATE;
  bool applyXPosition = true, applyYPosition = true;
  bool applyImageType = true, applyPreserveAspect = true;
  bool applyPivot = true, applyMatchingChildrenXfms = true;

  // Nothing calls this yet.
  bool applyWidth() const { return widthApplication != ApplyDimensionStyle::DONT_APPLY; }
  // Nothing calls this yet.
  bool applyHeight() const { return heightApplication != ApplyDimensionStyle::DONT_APPLY; }
};

struct ThemeAssetTable {
  std::map<std::string, SpriteRef> sprites;
  std::map<std::string, TextureRef> textures;
  std::map<std::string, Color> contextColors;
  std::vector<UIThemeTemplate> templates;
  const ThemeSettings* themeSettings = nullptr;
  std::vector<ThemeTextSettings*> themeTextSettings;

  // Both are built at the first call. Entries that cannot be found by name are logged and left out.
  const std::map<std::string, UIThemeTemplate>& CachedThemeTemplates();   // by picture
  const std::map<std::string, ThemeTextSettings*>& CachedTextSettings();  // by use case

 private:
  std::string PictureName(const SceneObject& propnode) const;

  std::optional<std::map<std::string, UIThemeTemplate>> cachedTemplates_;
  std::optional<std::map<std::string, ThemeTextSettings*>> cachedTextSettings_;
};
