/*
 * Works out a recipe's notes as samples, adds them up, gives the sum its echo and room, and evens
 * out its loudness. Render leads: one pass over the notes fixes the length of the buffer, a second
 * adds each tone at its place. ToneOf makes a tone from partials or noise, then filters and fades
 * it, and Tones keeps those made of partials for the next equal note. Both passes rely on
 * RingLength for the size of a tone, so they must agree on note and rate.
 */
#include "tools/sounds/Synth.h"

#include "tools/sounds/Recipe.h"
#include "tools/sounds/Wave.h"

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <cstdio>
#include <fstream>
#include <map>

namespace {

constexpr double kUsualLoudness = 0.126;  // -18 dB
constexpr double kUsualMusic = 0.0237;    // -32.5 dB, on average: it stays in the background
constexpr double kHighestPeak = 0.6;

double Between(Range range, double share) {
  return range.from + (range.to - range.from) * std::min(share, 1.0);
}

// From 0 to 1 without a corner, so that nothing clicks.
double Ease(double x) {
  return x <= 0 ? 0 : x >= 1 ? 1 : x * x * (3 - 2 * x);
}

constexpr size_t kTogether = 8;  // samples that are worked out at a time

// Rounded up to whole groups of kTogether, because AddPartial writes whole groups and checks no
// further. An attack of 0.003 and a fade of 0.5 at 44100 make 22182.3 samples, so 2773 groups or
// 22184 samples. A tone has at least one group.
size_t RingLength(const Note& note, int rate) {
  const Voice& voice = note.voice;
  double ring = voice.attack + voice.fade;
  if (voice.release > 0) {
    double held = note.length + voice.release;
    ring = voice.fade > 0 ? std::min(ring, held) : held;
  }
  return (static_cast<size_t>(ring * rate) / kTogether + 1) * kTogether;
}

// A point that goes round a circle, which shrinks as the partial fades. Its height is heard.
struct Point {
  double x, y;

  static Point At(double turns, double level) {
    return {level * Sine(turns + 0.25), level * Sine(turns)};
  }
  // Adds the angles and multiplies the levels, so that one product both turns a partial and fades
  // it.
  Point operator*(Point turn) const { return {x * turn.x - y * turn.y, x * turn.y + y * turn.x}; }
};

// The pitch moves in small steps. Within one, eight samples at a time turn on together, which is
// many times as quick as a sine for each.
void AddPartial(const Note& note, int rate, const Partial& partial, double detune, double phase,
                Samples& tone) {
  constexpr size_t kStep = 8 * kTogether;
  constexpr double kUnheard = 1e-5;
  const Voice& voice = note.voice;
  const double seconds = voice.fade * partial.fade;
  const double decay = seconds > 0 ? -10 / (seconds * rate) : 0;  // octaves a sample
  // 0.0595 is a semitone's share of the frequency, 2^(1/12) - 1: a vibrato of 0.5 swings about 3
  // percent either way.
  const double vibrato = voice.vibrato * 0.0595;
  double turn = 0, level = partial.level;
  Point next{}, leap{};
  for (size_t first = 0; first < tone.size() && std::abs(level) > kUnheard; first += kStep) {
    const double time = double(first) / rate;
    double now = Between(note.pitch, time / note.length) * partial.ratio * detune / rate;
    // A player's vibrato comes only once the note stands.
    if (vibrato > 0) now *= 1 + vibrato * Ease((time - 0.2) * 2) * Sine(time * 4.6);
    // Three squarings make leap eight turns of next, fade included. A steady pitch keeps both, so
    // they are worked out once.
    if (now != turn) {
      turn = now;
      next = Point::At(turn, PowerOfTwo(decay));
      leap = next * next;
      leap = leap * leap;
      leap = leap * leap;
    }
    double x[kTogether], y[kTogether];
    // Each step starts afresh from phase and level, so rounding errors in the products cannot grow
    // beyond 64 samples.
    Point point = Point::At(phase, level);
    for (size_t i = 0; i < kTogether; ++i, point = point * next) {
      x[i] = point.x;
      y[i] = point.y;
    }
    const size_t end = std::min(first + kStep, tone.size());
    for (size_t at = first; at < end; at += kTogether) {
      for (size_t i = 0; i < kTogether; ++i) {
        tone[at + i] += static_cast<float>(y[i]);
        const double old = x[i];
        x[i] = old * leap.x - y[i] * leap.y;
        y[i] = old * leap.y + y[i] * leap.x;
      }
    }
    phase += turn * kStep;
    phase -= std::floor(phase);
    level *= PowerOfTwo(decay * kStep);
  }
}

void AddPartials(const Note& note, int rate, Samples& tone) {
  // The seed is the same for every note, so equal notes have equal phases and Tones may keep their
  // sound.
  Noise phases(1);
  const double spread = note.voice.spread;
  for (double half : spread > 0 ? std::vector{-0.5, 0.5} : std::vector{0.0}) {
    const double detune = PowerOfTwo(half * spread / 12);
    for (Partial partial : note.voice.partials) {
      if (half != 0) partial.level /= 2;
      // Drawn even for a partial that is then left out as too high, so that the others keep their
      // phases.
      const double phase = half != 0 ? phases.Next() : 0;
      const double highest = partial.ratio * std::max(note.pitch.from, note.pitch.to);
      if (highest < rate * 0.45) AddPartial(note, rate, partial, detune, phase, tone);
    }
  }
}

void AddNoise(const Note& note, int rate, uint32_t seed, Samples& tone) {
  Noise noise(seed);
  const double fade = note.voice.fade;
  const double decay = fade > 0 ? PowerOfTwo(-10 / (fade * rate)) : 1;
  double level = 1;
  for (float& value : tone) {
    value = static_cast<float>(level * noise.Next());
    level *= decay;
  }
}

// How a note sounds at full volume.
Samples ToneOf(const Note& note, int rate, uint32_t seed) {
  const Voice& voice = note.voice;
  Samples tone(RingLength(note, rate));
  voice.partials.empty() ? AddNoise(note, rate, seed, tone) : AddPartials(note, rate, tone);

  const auto filter = [&](Range cutoff, double (Filter::*pass)(double, double, double)) {
    Filter filter;
    if (cutoff.from <= 0) return;
    for (size_t i = 0; i < tone.size(); ++i) {
      const double share = i / (note.length * rate);
      tone[i] = static_cast<float>((filter.*pass)(tone[i], Between(cutoff, share), rate));
    }
  };
  filter(voice.low, &Filter::Low);
  filter(voice.high, &Filter::High);

  const auto fade = [&](double from, double seconds, bool in) {
    const double length = seconds * rate;
    for (size_t i = static_cast<size_t>(from); i < tone.size(); ++i) {
      if (in && i >= length) break;
      const double share = Ease((i - from) / length);
      tone[i] *= static_cast<float>(in ? share : 1 - share);
    }
  };
  fade(0, voice.attack, true);
  if (voice.release > 0) fade(note.length * rate, voice.release, false);
  // Where the tone is cut off it may still sound, so the last 4 milliseconds lead it down.
  fade(std::max(0.0, tone.size() - 1 - 0.004 * rate), 0.004, false);
  return tone;
}

// Music plays the same notes again and again, so each is worked out only once.
class Tones {
 public:
  // Start and volume do not change the tone, so they are made equal in the key, and Render applies
  // them. The rate is not in the key: one Tones serves one rate. A reference to noise holds only
  // until the next noise overwrites it.
  const Samples& Of(Note note, int rate, uint32_t seed) {
    note.start = 0;
    note.voice.volume = 1;
    const bool noise = note.voice.partials.empty();
    Samples& tone = noise ? noise_ : known_[note];
    if (noise || tone.empty()) tone = ToneOf(note, rate, seed);
    return tone;
  }

 private:
  std::map<Note, Samples> known_;
  Samples noise_;  // never the same twice
};

// Says again what it hears, after a while and ever more softly. Each repeat is duller.
class Echo {
 public:
  Echo(double seconds, int rate, double level)
      : memory_(static_cast<size_t>(seconds * rate) + 1), level_(level) {}

  // Only the repeats.
  double Hear(double sample) {
    // Holds what was stored one round ago, so it must be read before it is written again. The
    // softened repeat goes back in with the sample and is dulled anew each round; level must stay
    // below 1 for it to die away.
    double& before = memory_[at_];
    if (++at_ == memory_.size()) at_ = 0;
    soft_ += 0.5 * (before - soft_);
    const double repeat = level_ * soft_;
    before = sample + repeat;
    return repeat;
  }

 private:
  std::vector<double> memory_;
  size_t at_ = 0;
  double level_, soft_ = 0;
};

// Spreads each sample over a moment, without colouring the sound.
class Blur {
 public:
  Blur(double seconds, int rate) : memory_(static_cast<size_t>(seconds * rate) + 1) {}

  // An all-pass: a lone 1 comes out as -0.6 at once, then 0.64 and 0.384, each a round later. Each
  // pitch keeps its strength.
  double Hear(double sample) {
    double& memory = memory_[at_];
    if (++at_ == memory_.size()) at_ = 0;
    const double before = memory;
    memory = sample + 0.6 * before;
    return before - 0.6 * memory;
  }

 private:
  std::vector<double> memory_;
  size_t at_ = 0;
};

void AddEcho(Samples& samples, int rate, double seconds, double level) {
  Echo echo(seconds, rate, level);
  for (float& sample : samples) sample += static_cast<float>(echo.Hear(sample));
}

// The sound of a small room: four echoes too dense to tell apart, blurred twice.
void AddRoom(Samples& samples, int rate, double level) {
  Echo echoes[] = {
      {0.0297, rate, 0.82}, {0.0371, rate, 0.82}, {0.0411, rate, 0.82}, {0.0437, rate, 0.82}};
  Blur first(0.005, rate), second(0.0017, rate);
  for (float& sample : samples) {
    double wet = 0;
    for (Echo& echo : echoes) wet += echo.Hear(sample) / 4;
    sample += static_cast<float>(level * second.Hear(first.Hear(wet)));
  }
}

// What rings on past the end of a loop is heard at its beginning.
void FoldTail(Samples& samples, size_t length) {
  // The remainder takes a long tail round more than once: with a length of 1000, sample 2300 lands
  // on 300. A sound shorter than the loop is filled up with silence.
  for (size_t i = length; i < samples.size(); ++i) samples[i % length] += samples[i];
  samples.resize(length);
}

// Drops the end below a 500th of the peak and eases out the last 20 milliseconds. A wholly silent
// sound is kept, as 0 is not below 0.
void TrimTail(Samples& samples, int rate) {
  float peak = 0;
  for (float value : samples) peak = std::max(peak, std::abs(value));
  while (!samples.empty() && std::abs(samples.back()) < peak * 0.002f) samples.pop_back();
  size_t fade = std::min<size_t>(samples.size(), rate / 50);
  for (size_t i = 0; i < fade; ++i) {
    samples[samples.size() - 1 - i] *= static_cast<float>(Ease(double(i) / fade));
  }
}

}  // namespace

Samples Render(const Recipe& recipe, size_t sound, int take) {
  const int rate = recipe.rate;
  const std::vector<Note> notes = recipe.Notes(sound, take);
  const auto firstOf = [&](const Note& note) { return static_cast<size_t>(note.start * rate); };
  size_t length = 0;
  for (const Note& note : notes) length = std::max(length, firstOf(note) + RingLength(note, rate));
  if (recipe.echoLevel > 0 || recipe.room > 0) length += rate * 3 / 2;

  Samples samples(length);
  Tones tones;
  // Takes start 65537 seeds apart, so their noise differs unless one has more notes than that.
  uint32_t seed = static_cast<uint32_t>(take) * 65537;
  for (const Note& note : notes) {
    const Samples& tone = tones.Of(note, rate, ++seed);
    const float volume = static_cast<float>(note.voice.volume);
    float* const at = &samples[firstOf(note)];
    for (size_t i = 0; i < tone.size(); ++i) at[i] += volume * tone[i];
  }
  if (recipe.echoLevel > 0) AddEcho(samples, rate, recipe.echoTime, recipe.echoLevel);
  if (recipe.room > 0) AddRoom(samples, rate, recipe.room);
  if (recipe.loop) {
    FoldTail(samples, static_cast<size_t>(recipe.length() * rate));
  } else {
    TrimTail(samples, rate);
  }

  const double usual = recipe.loop ? kUsualMusic : kUsualLoudness;
  // 6.0206 decibels are a doubling. A sound with loudness 0.063 at level 0 gets a gain of 2; if
  // its peak is 0.4, that would reach 0.8, so the gain falls to 1.5 and the sound stays softer
  // rather than being clipped.
  double gain = usual * PowerOfTwo(recipe.level / 6.0206) / LoudnessOf(samples, rate, recipe.loop);
  double peak = 0;
  for (float value : samples) peak = std::max(peak, std::abs(value) * gain);
  if (peak > kHighestPeak) gain *= kHighestPeak / peak;
  for (float& value : samples) value *= static_cast<float>(gain);
  return samples;
}

// The window is a ring with the squares of the last tenth of a second, and sum follows by adding
// the newest and taking off the oldest. It is divided by the full window even while that fills, so
// a shorter sound counts as softer. The 1e-12 keeps Render from dividing by 0 on silence.
double LoudnessOf(const Samples& samples, int rate, bool average) {
  std::vector<double> window(rate / 10);
  size_t at = 0;
  Filter rumble, treble;
  double sum = 0, loudest = 1e-12, all = 1e-12;
  for (float sample : samples) {
    // What is very low counts little, what is high a little more.
    double heard = rumble.High(sample, 60, rate);
    heard += 0.58 * treble.High(heard, 1700, rate);
    all += heard * heard;
    sum += heard * heard - window[at];
    window[at] = heard * heard;
    if (++at == window.size()) at = 0;
    loudest = std::max(loudest, sum / window.size());
  }
  return std::sqrt(average ? all / samples.size() : loudest);
}

bool WriteWav(const std::string& path, const Samples& samples, int rate) {
  std::string bytes;
  auto put = [&](uint32_t value, int size) {
    for (; size > 0; --size, value >>= 8) bytes.push_back(static_cast<char>(value & 0xff));
  };
  uint32_t size = static_cast<uint32_t>(samples.size() * 2);
  bytes.reserve(size + 44);
  bytes += "RIFF";
  put(size + 36, 4);
  bytes += "WAVEfmt ";
  put(16, 4);
  put(1, 2);  // plain samples
  put(1, 2);  // one channel
  put(rate, 4);
  put(rate * 2, 4);
  put(2, 2);
  put(16, 2);
  bytes += "data";
  put(size, 4);
  for (float value : samples) {
    double whole = std::floor(std::clamp<double>(value, -1, 1) * 32767 + 0.5);
    // Through int32_t, because turning a negative double straight into an unsigned number is
    // undefined; -1 becomes -32767, written as the bytes 01 80.
    put(static_cast<uint32_t>(static_cast<int32_t>(whole)), 2);
  }
  // A game that plays the old sound keeps it.
  const std::string fresh = path + ".new";
  std::ofstream file(fresh, std::ios::binary);
  file << bytes;
  // Closed before the check, as a full disk may show only once the last bytes go out; a failed
  // write leaves the old file alone.
  file.close();
  return file.good() && std::rename(fresh.c_str(), path.c_str()) == 0;
}
