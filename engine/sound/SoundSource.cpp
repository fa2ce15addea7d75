#include "engine/sound/SoundSource.h"

#include "engine/scene/Type.h"

static const auto described = Describe<SoundSource, Component>("SoundSource")
                                  .Field("clip", &SoundSource::clip)
                                  .Field("volume", &SoundSource::volume)
                                  .Field("pitch", &SoundSource::pitch)
                                  .Field("pan", &SoundSource::pan)
                                  .Field("loop", &SoundSource::loop)
                                  .Field("playAtOnce", &SoundSource::playAtOnce)
                                  .Function("Play", &SoundSource::Play)
                                  .Function("Stop", &SoundSource::Stop);

void SoundSource::Play() {
  if (loop) Stop();
  voice_ = Sounds::Play(clip, {volume, pitch, pan, loop});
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
