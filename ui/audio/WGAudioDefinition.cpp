/*
 * Finds clips by the number of their enum value, tracks by the type of music, and a game's own
 * groups by name among the components of the same object.
 */
#include "ui/audio/WGAudioDefinition.h"

#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "engine/sound/Sounds.h"

DESCRIBE(ClipObjects, Component) {
  REQUIRED(id);
  FIELDS(clips);
}
DESCRIBE(WGAudioDefinition, Component) {
  FIELDS(generalClips, buttonClips, fadeBetweenTracks, defaultMusicVolume, menuMusic,
         gameplayMusic);
}

static ClipRef ClipAt(const std::vector<ClipRef>& clips, size_t index) {
  // With two button clips, Forward (2) is past the end and gives nullptr, so a list may be shorter
  // than its enum.
  return index < clips.size() ? clips[index] : nullptr;
}

ClipRef WGAudioDefinition::clip(GeneralClip clip) const {
  return ClipAt(generalClips, static_cast<size_t>(clip));
}

ClipRef WGAudioDefinition::clip(ButtonClip clip) const {
  return ClipAt(buttonClips, static_cast<size_t>(clip));
}

const std::vector<std::string>& WGAudioDefinition::tracks(MusicType type) const {
  // Everything but Menu gets the gameplay tracks, None included.
  return type == MusicType::Menu ? menuMusic : gameplayMusic;
}

const ClipObjects* WGAudioDefinition::gameSpecificClips(std::string_view id) const {
  if (!object()) return nullptr;
  // If two groups share an id, the first component wins.
  for (const Component* component : object()->components()) {
    const auto* group = dynamic_cast<const ClipObjects*>(component);
    if (group && EqualsIgnoreCase(group->id, id)) return group;
  }
  return nullptr;
}
