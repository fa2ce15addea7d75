#pragma once
// What lies in downloaded content bundles, by name: templates, pictures and fonts. Whoever asks has
// made sure that the bundle is loaded (see DLCManager); otherwise the answer is none, with an error
// in the log.

#include "engine/draw/Font.h"
#include "engine/draw/Sprite.h"

#include <string_view>

class SceneObject;

class ResourceLoader {
 public:
  // Lets the atlases and sounds in the folder of a bundle be found by name, like the game's own.
  static void OpenArtAndSounds(const std::string& folder);

  // Nothing calls this yet.
  static SceneObject* GetMoldkitFromBundle(std::string_view bundleName,
                                           std::string_view moldkitName);
  static FontRef GetFontFromBundle(std::string_view bundleName, std::string_view fontName);
  static SpriteRef GetSpriteFromBundle(std::string_view bundleName, std::string_view spriteName);
  static TextureRef GetTextureFromBundle(std::string_view bundleName, std::string_view textureName);
};
