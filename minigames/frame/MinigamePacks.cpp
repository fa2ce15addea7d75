#include "minigames/frame/MinigamePacks.h"

#include "app/App.h"
#include "app/AppConfigs.h"
#include "common/resources/ResourceLoader.h"
#include "engine/scene/Resources.h"
#include "net/downloads/DLCManager.h"

namespace KVQ::Minigames {

static void Open(const ContentBundle& bundle) {
  std::string folder = bundle.Path("");
  folder.pop_back();
  ResourceLoader::OpenArtAndSounds(Resources::Locate(folder));
}

void MinigamePacks::Fetch(std::string_view pack, Callback<void(bool)> then) {
  const auto arrived = [then](const BundleRef& bundle) {
    if (bundle) Open(*bundle);
    then(bundle != nullptr);
  };
  App::DLC()->DownloadResource("word_games", pack, App::Configuration()->dlcConfig->version,
                               arrived);
}

SpriteRef MinigamePacks::Icon(std::string_view name) {
  if (!DLCManager::IsAssetAvailable(kFramework)) return nullptr;
  return ResourceLoader::GetSpriteFromBundle(kFramework, name);
}

}  // namespace KVQ::Minigames
