/*
 * Turns a theme's lists into maps, built once and then reused. Templates are keyed by the picture
 * their object shows, text styles by their use case; entries without a usable key are logged and
 * skipped.
 */
#include "ui/themes/ThemeAssetTable.h"

#include "engine/data/Log.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/TextureImage.h"
#include "ui/themes/ThemeTextSettings.h"

std::string ThemeAssetTable::PictureName(const SceneObject& propnode) const {
  const auto* const image = propnode.Get<Image>();
  // An Image without a sprite doesn't end the search: the object's TextureImage is tried next, and
  // its texture is looked up by value to get the name.
  if (image && image->sprite()) return Sprites::NameOf(image->sprite());
  if (const auto* raw = propnode.Get<TextureImage>())
    for (const auto& [name, texture] : textures)
      if (texture == raw->picture()) return name;
  return {};
}

const std::map<std::string, UIThemeTemplate>& ThemeAssetTable::CachedThemeTemplates() {
  if (cachedTemplates_) return *cachedTemplates_;
  // From here on the map counts as built, even if it stays empty, so later changes to the list
  // don't reach it. Of two templates with the same picture, the later one wins.
  cachedTemplates_.emplace();
  for (size_t index = 0; index < templates.size(); ++index) {
    const SceneObject* const propnode = templates[index].propnode;
    if (!propnode) {
      Log::Warning("Theme is missing template Propnode at index ", index,
                   ". Skipping this template.");
    } else if (const std::string picture = PictureName(*propnode); !picture.empty()) {
      (*cachedTemplates_)[picture] = templates[index];
    } else {
      Log::Warning("Couldn't cache theme template for ", propnode->name(),
                   " because no Image or RawImage was found on the template object.");
    }
  }
  return *cachedTemplates_;
}

const std::map<std::string, ThemeTextSettings*>& ThemeAssetTable::CachedTextSettings() {
  if (cachedTextSettings_) return *cachedTextSettings_;
  cachedTextSettings_.emplace();
  for (size_t index = 0; index < themeTextSettings.size(); ++index) {
    ThemeTextSettings* const settings = themeTextSettings[index];
    const bool named = settings && !settings->useCaseName.empty();
    // emplace refuses a key that is already there, so the first style of a use case stays and a
    // duplicate falls through to the warning.
    if (named && cachedTextSettings_->emplace(settings->useCaseName, settings).second) continue;
    Log::Warning("Couldn't cache index ", index,
                 " of theme's ThemeTextSettings. Either the list has a null in it, or an undefined "
                 "use case, or a duplicate use case.");
  }
  return *cachedTextSettings_;
}
