/*
 * Keeps the voices that sound and adds them into one stereo mixture. Play puts a voice in; unless
 * paused, Mix adds the next frames of each to a buffer of floats, drops those that have ended and
 * cuts the sum to 16 bits. The list owns the voices and a Voice only watches one, so its `playing`
 * turns false once the voice is removed. Stop merely sets a fade, which later mixtures carry out.
 * Changes to the list are made under the mutex.
 */
#include "engine/sound/Mixer.h"

#include "engine/data/Geometry.h"
#include "engine/scene/World.h"

#include <algorithm>
#include <cmath>
#include <mutex>
#include <vector>

namespace {

// Who had to wait for its clip longer than this would sound out of place.
constexpr int kLatestStart = Clip::kRate / 4;

}  // namespace

struct MixedVoice {
  Mixer::Group group;
  ClipRef clip;
  Playing how;
  double at = 0;  // frames of the clip
  int waited = 0;
  // Moves from 0 to 1 and back as the voice fades in and out.
  float fade = 1, fadeTo = 1, fadeStep = 0;  // a frame
  float last = 0;                            // volume, with which the mixture before ended
  bool begun = false;

  void FadeTo(float level, float seconds) {
    fadeTo = level;
    // The step for the whole way from 0 to 1: 0.01 seconds are 441 frames, so 1/441. At least one
    // frame, for a fade of no time would divide by zero.
    fadeStep = 1 / std::max(seconds * Clip::kRate, 1.f);
  }
  // Both are needed: a voice about to fade in is at 0 too, but heads for 1.
  bool silent() const { return fade == 0 && fadeTo == 0; }
};

namespace {

struct State {
  std::vector<std::shared_ptr<MixedVoice>> voices;  // the oldest first
  float volume[Mixer::kGroups] = {1, 1};
  bool paused = false;
  std::vector<float> sum;
};

std::mutex mutex;  // the device's thread reads what the game changes

State& Now() {
  static State state;
  return state;
}

float VolumeOf(const MixedVoice& voice) {
  return voice.how.volume * voice.fade * Now().volume[voice.group];
}

// Volumes glide from one mixture to the next, which keeps changes from clicking.
bool Add(MixedVoice& voice, float* sum, int frames) {
  const Clip& clip = *voice.clip;
  if (clip.loading()) {
    voice.waited += frames;
    // Its position has not moved, so a late start still begins where it was meant to. With
    // mixtures of 1024 frames, one that does not loop is given up at the eleventh, for 11,264 is
    // past the limit of 11,025.
    return voice.how.loop || voice.waited < kLatestStart;
  }
  const auto length = static_cast<double>(clip.frames());
  // Broken clips have no frames and end here; false makes Mix remove the voice.
  if (length == 0 || voice.silent()) return false;

  // A new voice begins at its own volume; gliding up from 0 would soften its attack.
  if (!voice.begun) voice.last = VolumeOf(voice);
  voice.begun = true;
  const float change = voice.fadeStep * static_cast<float>(frames);
  // Stepped once a mixture and limited so as not to overshoot: a fade of one second moves by about
  // 0.023 in 1024 frames.
  voice.fade += std::clamp(voice.fadeTo - voice.fade, -change, change);
  const float from = voice.last, to = voice.last = VolumeOf(voice);

  for (int i = 0; i < frames; ++i) {
    if (voice.at >= length) {
      if (!voice.how.loop) return false;
      // Keeps the overshoot, so that loops stay in time: 100.5 in a clip of 100 frames goes on at
      // 0.5.
      voice.at = std::fmod(voice.at, length);
    }
    const auto frame = static_cast<size_t>(voice.at);
    // After the last frame, a loop blends into its first; others hold the last.
    const size_t next = frame + 1 < clip.frames() ? frame + 1 : voice.how.loop ? 0 : frame;
    const float part = static_cast<float>(voice.at - static_cast<double>(frame));
    const float volume = Lerp(from, to, static_cast<float>(i) / static_cast<float>(frames));
    for (const size_t side : {0, 1})
      sum[i * 2 + side] +=
          volume * Lerp(float(clip.Sample(frame, side)), float(clip.Sample(next, side)), part);
    voice.at += voice.how.pitch;
  }
  return !voice.silent();
}

bool MakeRoom() {
  auto& voices = Now().voices;
  const auto sounds = std::count_if(voices.begin(), voices.end(),
                                    [](const auto& v) { return v->group == Mixer::kSounds; });
  if (sounds < Mixer::kMostSounds) return true;
  // New voices go to the back, so the first match is the oldest. When all sounds loop there is
  // none, and Play starts nothing.
  const auto oldest = std::find_if(voices.begin(), voices.end(), [](const auto& v) {
    return v->group == Mixer::kSounds && !v->how.loop;
  });
  if (oldest == voices.end()) return false;
  voices.erase(oldest);
  return true;
}

// A pitch of nothing would never end.
Playing Sound(Playing how) {
  how.pitch = std::clamp(how.pitch, 0.05f, 20.f);
  how.volume = std::max(how.volume, 0.f);
  return how;
}

const ResetWith reset([] {
  const std::lock_guard lock(mutex);
  Now() = {};
});

}  // namespace

Voice Mixer::Play(Group group, ClipRef clip, const Playing& how, float fadeSeconds) {
  Voice started;
  const std::lock_guard lock(mutex);
  if (!clip || (group == kSounds && !MakeRoom())) return started;
  auto voice = std::make_shared<MixedVoice>();
  voice->group = group;
  voice->clip = std::move(clip);
  voice->how = Sound(how);
  // The clip may still be loading, so its length is not checked: past the end, Add wraps a loop
  // and drops others.
  voice->at = how.from * Clip::kRate;
  if (fadeSeconds > 0) {
    voice->fade = 0;
    voice->FadeTo(1, fadeSeconds);
  }
  started.voice_ = voice;
  Now().voices.push_back(std::move(voice));
  return started;
}

void Mixer::SetVolume(Group group, float volume) {
  const std::lock_guard lock(mutex);
  Now().volume[group] = std::clamp(volume, 0.f, 1.f);
}

float Mixer::volume(Group group) {
  return Now().volume[group];
}

void Mixer::SetPaused(bool paused) {
  const std::lock_guard lock(mutex);
  Now().paused = paused;
}

void Mixer::StopAll() {
  const std::lock_guard lock(mutex);
  Now().voices.clear();
}

void Mixer::Mix(int16_t* out, int frames) {
  const std::lock_guard lock(mutex);
  State& now = Now();
  now.sum.assign(static_cast<size_t>(frames) * 2, 0);
  if (!now.paused) {
    std::erase_if(now.voices,
                  [&](const auto& voice) { return !Add(*voice, now.sum.data(), frames); });
  }
  // Cut only after adding, so that loud voices may cancel out: 20,000 and 20,000 give 32,767, but
  // with -10,000 more they give 30,000.
  std::transform(now.sum.begin(), now.sum.end(), out, [](float sample) {
    return static_cast<int16_t>(std::clamp(sample, -32768.f, 32767.f));
  });
}

// ---- one voice ----

bool Voice::playing() const {
  return !voice_.expired();
}

double Voice::seconds() const {
  // Mix moves `at` on the device's thread, so it is read under the lock.
  const std::lock_guard lock(mutex);
  const auto voice = voice_.lock();
  return voice ? voice->at / Clip::kRate : 0;
}

void Voice::Stop(float fadeSeconds) {
  const std::lock_guard lock(mutex);
  // The voice stays in the list, and counts as playing, until a mixture has faded it out.
  if (const auto voice = voice_.lock()) voice->FadeTo(0, fadeSeconds);
}
