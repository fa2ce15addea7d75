/*
 * Plays a component's clip on request or when enabled, remembering the latest voice.
 */
#include "engine/sound/SoundSource.h"

#include "engine/scene/Type.h"

DESCRIBE(SoundSource, Component) {
  FIELDS(clip, volume, loop, playAtOnce);
  FUNCTIONS(Play, Stop);
}

void SoundSource::Play() {
  // Once `voice_` is replaced, nothing here could stop the earlier loop.
  if (loop) Stop();
  voice_ = Sounds::Play(clip, {.volume = volume, .loop = loop});
}

void SoundSource::Stop() {
  voice_.Stop();
}

void SoundSource::OnEnabled() {
  if (playAtOnce) Play();
}

void SoundSource::OnDisabled() {
  if (loop) Stop();
}
