#include "minigames/frame/services/MinigameAudioController.h"

#include "common/controls/WidgetSounds.h"
#include "engine/data/Random.h"
#include "engine/sound/Music.h"
#include "ui/audio/WGAudioController.h"

namespace KVQ::Minigames {

using This = MinigameAudioController;
using Definition = MinigameAudioDefinition;
static const auto describedDefinition =
    Describe<Definition, Component>("MinigameAudioDefinition")
        .Field("musicClips", &Definition::musicClips)
        .Field("buttonClickClips", &Definition::buttonClickClips);
static const auto described = Describe<This, Component>("MinigameAudioController")
                                  .Field("definition", &This::definition)
                                  .Field("coinCollectSFX", &This::coinCollectSFX);

// Of the coins that land, those that the main game's audio leaves out.
static const Step landing(kWordGames, WidgetSounds::Get().coinLands, 10, [](bool heard) {
  const This* const audio = This::Instance();
  if (audio && !(heard && WGAudioController::Instance())) audio->PlayCoinCollect();
});

std::vector<ClipObjects*> Definition::gameSpecificClips() const {
  return object()->GetAllBelow<ClipObjects>();
}

void This::OnStart() {
  if (!definition) Log::Error("No audio definition found!");
}

bool This::IsSoundEnabled() {
  return WGSoundController::IsEnabled();
}

bool This::IsMusicEnabled() {
  return WGMusicController::IsEnabled();
}

void This::StartMusic(int clipIndex) const {
  if (IsMusicEnabled() && definition && clipIndex < std::ssize(definition->musicClips))
    Music::Play(definition->musicClips[clipIndex]);
}

void This::StopMusic() const {
  Music::Stop();
}

void This::PlayOneShot(const ClipRef& clip, float volumeScale) const {
  if (IsSoundEnabled()) Sounds::Play(clip, {.volume = volumeScale});
}

void This::PlayOneOf(const std::vector<ClipRef>& clips, int index, float volumeScale) const {
  if (!clips.empty()) PlayOneShot(clips[std::clamp(index, 0, int(clips.size()) - 1)], volumeScale);
}

void This::PlayButtonSound(int clipIndex, float volumeScale) const {
  if (definition) PlayOneOf(definition->buttonClickClips, clipIndex, volumeScale);
}

std::vector<ClipRef> This::ClipsOf(std::string_view id) const {
  if (!definition || !IsSoundEnabled()) return {};
  for (const ClipObjects* const set : definition->gameSpecificClips())
    if (EqualsIgnoreCase(set->id, id)) return set->clips;
  Log::Error("PlayGameSpecificSound for Sound ID: ", id,
             " not found! Please ensure you that you are using the right Sound ID!");
  return {};
}

void This::PlayGameSpecificSound(std::string_view id, int clipIndex, float volumeScale) const {
  PlayOneOf(ClipsOf(id), clipIndex, volumeScale);
}

void This::PlayGameSpecificSound(std::string_view id, float volumeScale) const {
  PlayGameSpecificSound(id, 0, volumeScale);
}

void This::PlayGameSpecificSound(std::string_view id, bool randomIndex, float volumeScale) const {
  const std::vector<ClipRef> clips = ClipsOf(id);
  PlayOneOf(clips, randomIndex ? Random().Below(int(clips.size())) : 0, volumeScale);
}

void This::PlayCoinCollect() const {
  if (coinCollectSFX) return PlayOneShot(coinCollectSFX);
  if (IsSoundEnabled())
    Log::Error(
        "PlayCoinCollect SFX is null! Please hook up the LXQ coin collect SFX to your audio "
        "manager");
}

}  // namespace KVQ::Minigames
