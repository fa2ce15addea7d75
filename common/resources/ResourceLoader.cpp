/*
 * Turns the name of a bundle and of an asset into a path and loads what lies there. The getters
 * all pass through PathOf, which gives an empty path when the bundle is not loaded, and they
 * answer null for that. Fonts, textures and sprites are then kept by path in Cached, while
 * templates are left to Resources.
 */
#include "common/resources/ResourceLoader.h"

#include "engine/data/Log.h"
#include "engine/draw/Atlas.h"
#include "engine/scene/Resources.h"
#include "engine/scene/World.h"
#include "engine/ui/Sprites.h"
#include "net/downloads/DLCManager.h"

#include <filesystem>
#include <map>
#include <set>

// Path for Resources; empty while the bundle is not loaded.
static std::string PathOf(std::string_view kind, std::string_view bundleName,
                          std::string_view assetName) {
  if (const BundleRef bundle = DLCManager::GetBundle(bundleName)) return bundle->Path(assetName);
  Log::Error("ResourceLoader.", kind, " ", assetName, " not loaded because ", bundleName,
             " hasn't loaded either.");
  return "";
}

// Read once, also when the file turns out to be missing or broken.
template <class Asset>
static Asset Cached(const std::string& path, Asset (*load)(const std::string& file)) {
  // Each asset type has a map of its own, so a texture and a sprite made from the same .png do not
  // clash.
  static std::map<std::string, Asset>& assets = PerWorld();
  if (path.empty()) return nullptr;
  // The empty entry goes in before loading. If the load gives null, that null stays and later
  // calls return it without touching the file again.
  const auto [asset, isNew] = assets.try_emplace(path);
  if (isNew) asset->second = load(Resources::Locate(path));
  return asset->second;
}

void ResourceLoader::OpenArtAndSounds(const std::string& folder) {
  static std::set<std::string>& opened = PerWorld();
  // A folder counts as opened from its first call on, so its root and atlases are not added twice.
  if (folder.empty() || !opened.insert(folder).second) return;
  Resources::AddMadeRoot(folder);
  // With an error code the iterator of a missing folder is simply at its end, where it would
  // otherwise throw.
  std::error_code absent;
  for (const auto& file : std::filesystem::recursive_directory_iterator(folder, absent))
    if (file.path().extension() == ".atlas") Sprites::atlas().Load(file.path());
}

SceneObject* ResourceLoader::GetMoldkitFromBundle(std::string_view bundleName,
                                                  std::string_view moldkitName) {
  const std::string path = PathOf("Moldkit", bundleName, moldkitName);
  return path.empty() ? nullptr : Resources::Template(path);
}

FontRef ResourceLoader::GetFontFromBundle(std::string_view bundleName, std::string_view fontName) {
  const std::string path = PathOf("Font", bundleName, fontName);
  return path.empty() ? nullptr : Cached<FontRef>(path + ".ttf", Font::Load);
}

TextureRef ResourceLoader::GetTextureFromBundle(std::string_view bundleName,
                                                std::string_view textureName) {
  const std::string path = PathOf("Texture", bundleName, textureName);
  return path.empty() ? nullptr : Cached<TextureRef>(path + ".png", Texture::Load);
}

SpriteRef ResourceLoader::GetSpriteFromBundle(std::string_view bundleName,
                                              std::string_view spriteName) {
  const std::string path = PathOf("Sprite", bundleName, spriteName);
  if (path.empty()) return nullptr;
  // The texture is loaded directly here, not taken from the cache that GetTextureFromBundle fills.
  return Cached<SpriteRef>(path + ".png", [](const std::string& file) -> SpriteRef {
    const TextureRef texture = Texture::Load(file);
    return texture ? Sprite::Of(texture) : nullptr;
  });
}
