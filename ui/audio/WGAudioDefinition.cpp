#include "ui/audio/WGAudioDefinition.h"

#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "engine/sound/Sounds.h"

static const auto describedClips = Describe<ClipObjects, Component>("ClipObjects")
                                       .Required("id", &ClipObjects::id)
                                       .Field("clips", &ClipObjects::clips);
static const auto described =
    Describe<WGAudioDefinition, Component>("WGAudioDefinition")
        .Field("generalClips", &WGAudioDefinition::generalClips)
        .Field("buttonClips", &WGAudioDefinition::buttonClips)
        .Field("fadeBetweenTracks", &WGAudioDefinition::fadeBetweenTracks)
        .Field("defaultMusicVolume", &WGAudioDefinition::defaultMusicVolume)
        .Field("menuMusic", &WGAudioDefinition::menuMusic)
        .Field("gameplayMusic", &WGAudioDefinition::gameplayMusic);

static ClipRef At(const std::vector<ClipRef>& clips, size_t index) {
  return index < clips.size() ? clips[index] : nullptr;
}

ClipRef WGAudioDefinition::clip(GeneralClip clip) const {
  return At(generalClips, static_cast<size_t>(clip));
}

ClipRef WGAudioDefinition::clip(ButtonClip clip) const {
  return At(buttonClips, static_cast<size_t>(clip));
}

const std::vector<std::string>& WGAudioDefinition::tracks(MusicType type) const {
  return type == MusicType::Menu ? menuMusic : gameplayMusic;
}

const ClipObjects* WGAudioDefinition::gameSpecificClips(std::string_view id) const {
  if (!object()) return nullptr;
  for (const Component* component : object()->components()) {
    const auto* group = dynamic_cast<const ClipObjects*>(component);
    if (group && EqualsIgnoreCase(group->id, id)) return group;
  }
  return nullptr;
}
