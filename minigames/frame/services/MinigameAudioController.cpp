/*
 * Plays a mini-game's music and sounds from the clips of its definition, if the player's switches
 * allow it. The switches are those of the main game, so both share one setting. Button and
 * game-specific sounds pass through PlayOneOf, which picks a clip, and then PlayOneShot, which
 * checks the sound switch. Coins that land reach PlayCoinCollect through a step registered at
 * program start.
 */
#include "minigames/frame/services/MinigameAudioController.h"

#include "common/controls/WidgetSounds.h"
#include "engine/data/Random.h"
#include "engine/sound/Music.h"
#include "ui/audio/WGAudioController.h"

namespace KVQ::Minigames {

DESCRIBE(MinigameAudioDefinition, Component) {
  FIELDS(musicClips, buttonClickClips);
}
DESCRIBE(MinigameAudioController, Component) {
  FIELDS(definition, coinCollectSFX);
}

// Of the coins that land, those that the main game's audio leaves out.
static const Step landing(kWordGames, WidgetSounds::Get().coinLands, 10, [](bool heard) {
  const MinigameAudioController* const audio = MinigameAudioController::Instance();
  // The coin is left to the main game's audio only if the flag is set and that audio exists;
  // otherwise it is played here.
  if (audio && !(heard && WGAudioController::Instance())) audio->PlayCoinCollect();
});

std::vector<ClipObjects*> MinigameAudioDefinition::gameSpecificClips() const {
  return object()->GetAllBelow<ClipObjects>();
}

void MinigameAudioController::OnStart() {
  // Only reported: the methods that need the definition check for it and stay silent without one.
  if (!definition) Log::Error("No audio definition found!");
}

bool MinigameAudioController::IsSoundEnabled() {
  return WGSoundController::IsEnabled();
}

bool MinigameAudioController::IsMusicEnabled() {
  return WGMusicController::IsEnabled();
}

void MinigameAudioController::StartMusic(int clipIndex) const {
  // An index past the end plays nothing here, whereas sounds fall back to their last clip. The
  // index must not be negative.
  if (IsMusicEnabled() && definition && clipIndex < std::ssize(definition->musicClips))
    Music::Play(definition->musicClips[clipIndex]);
}

void MinigameAudioController::StopMusic() const {
  Music::Stop();
}

void MinigameAudioController::PlayOneShot(const ClipRef& clip, float volumeScale) const {
  if (IsSoundEnabled()) Sounds::Play(clip, {.volume = volumeScale});
}

void MinigameAudioController::PlayOneOf(const std::vector<ClipRef>& clips, int index,
                                        float volumeScale) const {
  // With 3 clips, index 7 plays the last and -1 the first. An empty list is silence, and has to be
  // caught before clamp, whose upper bound would be -1.
  if (!clips.empty()) PlayOneShot(clips[std::clamp(index, 0, int(clips.size()) - 1)], volumeScale);
}

void MinigameAudioController::PlayButtonSound(int clipIndex, float volumeScale) const {
  if (definition) PlayOneOf(definition->buttonClickClips, clipIndex, volumeScale);
}

std::vector<ClipRef> MinigameAudioController::ClipsOf(std::string_view id) const {
  // With sound off the search is skipped, so a wrong id is logged only while sound is on.
  if (!definition || !IsSoundEnabled()) return {};
  for (const ClipObjects* const set : definition->gameSpecificClips())
    if (EqualsIgnoreCase(set->id, id)) return set->clips;
  Log::Error("PlayGameSpecificSound for Sound ID: ", id,
             " not found! Please ensure you that you are using the right Sound ID!");
  // Empty means silence to PlayOneOf, so a wrong id does not stop the game.
  return {};
}

void MinigameAudioController::PlayGameSpecificSound(std::string_view id, int clipIndex,
                                                    float volumeScale) const {
  PlayOneOf(ClipsOf(id), clipIndex, volumeScale);
}

// The type of the second argument picks the overload: 1 is a clip index, 1.0f a volume and true a
// random clip.
void MinigameAudioController::PlayGameSpecificSound(std::string_view id, float volumeScale) const {
  PlayGameSpecificSound(id, 0, volumeScale);
}

void MinigameAudioController::PlayGameSpecificSound(std::string_view id, bool randomIndex,
                                                    float volumeScale) const {
  // Fetched before the choice, because the random index is drawn from the number of clips.
  const std::vector<ClipRef> clips = ClipsOf(id);
  PlayOneOf(clips, randomIndex ? Random().Below(int(clips.size())) : 0, volumeScale);
}

void MinigameAudioController::PlayCoinCollect() const {
  if (coinCollectSFX) return PlayOneShot(coinCollectSFX);
  // PlayOneShot asks for the sound switch itself; here it only keeps the error quiet while sound
  // is off.
  if (IsSoundEnabled())
    Log::Error(
        "PlayCoinCollect SFX is null! Please hook up the LXQ coin collect SFX to your audio "
        "manager");
}

}  // namespace KVQ::Minigames
