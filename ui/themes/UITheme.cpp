/*
 * Registers the themes found in the game's template and answers lookups on them. A game without
 * that template keeps its configuration untouched. Settings and text styles are read from the
 * object a theme sits on, and template pieces are loaded when first asked for.
 */
#include "ui/themes/UITheme.h"

#include "app/AppConfigs.h"
#include "common/resources/MoldkitLoader.h"
#include "engine/scene/Resources.h"
#include "engine/scene/Type.h"
#include "ui/themes/ThemeTextSettings.h"

#include <algorithm>

DESCRIBE(ThemeSettings, Component) {
  FIELDS(lineDragColor, tileHighlightColor, cellTile, LetterTile);
}
DESCRIBE(UITheme, Component) {
  REQUIRED(themeType);
  FIELDS(wordIQCell, wordIQNewWordTag, wordIQMilestoneColorableSprite, wordIQMilestoneMasterSprite,
         categoryLetterCell);
}

// Every game wears the themes that come with it.
static const Step configure(kAllGames, AppConfigs::Defaults(), 0, [](AppConfigs& configs) {
  constexpr std::string_view kThemes = "ui/themes/UIThemes";
  if (!Resources::HasTemplate(kThemes)) return;
  configs.Themes = std::make_shared<UIThemes>();
  configs.Themes->themes = Resources::Template(kThemes)->GetAllBelow<UITheme>();
  configs.gameConfig->themesEnabled = true;
});

UITheme* UIThemes::Find(Themes type) const {
  // If two themes share a type, the first in the list is found.
  const auto found = std::find_if(themes.begin(), themes.end(),
                                  [&](const UITheme* theme) { return theme->themeType == type; });
  return found == themes.end() ? nullptr : *found;
}

const ThemeSettings& UITheme::themeSettings() const {
  static const ThemeSettings kPlain;
  // A theme may exist without an object, like the plain one that ThemesHandler holds as a member;
  // it gets the default settings.
  const auto* const own = object() ? Get<ThemeSettings>() : nullptr;
  return own ? *own : kPlain;
}

std::vector<ThemeTextSettings*> UITheme::themeTextSettings() const {
  return object() ? object()->GetAll<ThemeTextSettings>() : std::vector<ThemeTextSettings*>();
}

SceneObject* UITheme::Moldkit(std::string_view name, std::string_view feature) {
  const auto known = moldkits_.find(name);
  if (known != moldkits_.end()) return known->second;
  SceneObject* const found = MoldkitLoader::LoadMoldkit(feature, name);
  // Only hits are kept, so a missing piece is looked up again at each call. The key is the name
  // without the feature, so a name must not be used for two features.
  if (found) moldkits_.emplace(name, found);
  return found;
}
