#include "tools/sounds/Synth.h"

#include "tools/sounds/Recipe.h"
#include "tools/sounds/Wave.h"

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <cstdio>
#include <fstream>

namespace {

constexpr double kUsualLoudness = 0.126;  // -18 dB
constexpr double kHighestPeak = 0.85;

double Between(Range range, double share) {
  return range.from + (range.to - range.from) * std::min(share, 1.0);
}

// From 0 to 1 without a corner, so that nothing clicks.
double Ease(double x) {
  return x <= 0 ? 0 : x >= 1 ? 1 : x * x * (3 - 2 * x);
}

size_t RingLength(const Note& note, int rate) {
  const Voice& voice = note.voice;
  double ring = voice.attack + voice.fade;
  if (voice.release > 0) {
    double held = note.length + voice.release;
    ring = voice.fade > 0 ? std::min(ring, held) : held;
  }
  return static_cast<size_t>(ring * rate) + 1;
}

struct Oscillator {
  double phase, ratio, level, decay;
};

std::vector<Oscillator> OscillatorsOf(const Note& note, int rate, uint32_t seed) {
  const Voice& voice = note.voice;
  std::vector<Oscillator> all;
  Noise phases(seed);
  int halves = voice.spread > 0 ? 2 : 1;
  for (int half = 0; half < halves; ++half) {
    double detune = halves == 1 ? 1 : PowerOfTwo((half - 0.5) * voice.spread / 12);
    for (const Partial& partial : voice.partials) {
      double ratio = partial.ratio * detune;
      if (ratio * std::max(note.pitch.from, note.pitch.to) > rate * 0.45) continue;
      double seconds = voice.fade * partial.fade;
      double decay = seconds > 0 ? PowerOfTwo(-10 / (seconds * rate)) : 1;
      all.push_back({halves == 1 ? 0 : phases.Next(), ratio, partial.level / halves, decay});
    }
  }
  return all;
}

void Add(const Note& note, int rate, uint32_t seed, std::vector<double>& out) {
  const Voice& voice = note.voice;
  std::vector<Oscillator> oscillators = OscillatorsOf(note, rate, seed);
  bool noisy = voice.partials.empty();
  Noise noise(seed);
  double noiseLevel = 1;
  double noiseDecay = voice.fade > 0 ? PowerOfTwo(-10 / (voice.fade * rate)) : 1;
  Filter low, high;

  size_t first = static_cast<size_t>(note.start * rate);
  size_t count = RingLength(note, rate);
  if (out.size() < first + count) out.resize(first + count);
  for (size_t i = 0; i < count; ++i) {
    double time = double(i) / rate;
    double share = time / note.length;
    double turn = Between(note.pitch, share) / rate;
    // A player's vibrato comes only once the note stands.
    if (voice.vibrato > 0) {
      turn *= 1 + voice.vibrato * 0.0595 * Ease((time - 0.2) * 2) * Sine(time * 4.6);
    }
    double value = 0;
    for (Oscillator& one : oscillators) {
      one.phase += turn * one.ratio;
      value += one.level * Sine(one.phase);
      one.level *= one.decay;
    }
    if (noisy) {
      value = noiseLevel * noise.Next();
      noiseLevel *= noiseDecay;
    }
    if (voice.low.from > 0) value = low.Low(value, Between(voice.low, share), rate);
    if (voice.high.from > 0) value = high.High(value, Between(voice.high, share), rate);
    value *= voice.volume * Ease(time / voice.attack) * Ease((count - 1 - i) / (0.004 * rate));
    if (voice.release > 0) value *= 1 - Ease((time - note.length) / voice.release);
    out[first + i] += value;
  }
}

void AddEcho(std::vector<double>& samples, size_t delay, double level) {
  double soft = 0;
  for (size_t i = delay; i < samples.size(); ++i) {
    soft += 0.5 * (samples[i - delay] - soft);  // each repeat is duller than the last
    samples[i] += level * soft;
  }
}

// The sound of a small room: four echoes too dense to tell apart, blurred twice.
void AddRoom(std::vector<double>& samples, int rate, double level) {
  std::vector<double> wet(samples.size());
  for (double seconds : {0.0297, 0.0371, 0.0411, 0.0437}) {
    std::vector<double> echo = samples;
    AddEcho(echo, static_cast<size_t>(seconds * rate), 0.82);
    for (size_t i = 0; i < wet.size(); ++i) wet[i] += (echo[i] - samples[i]) / 4;
  }
  for (double seconds : {0.005, 0.0017}) {
    size_t delay = static_cast<size_t>(seconds * rate);
    std::vector<double> inner(wet.size());
    for (size_t i = 0; i < wet.size(); ++i) {
      double before = i < delay ? 0 : inner[i - delay];
      inner[i] = wet[i] + 0.6 * before;
      wet[i] = before - 0.6 * inner[i];
    }
  }
  for (size_t i = 0; i < samples.size(); ++i) samples[i] += level * wet[i];
}

// What rings on past the end of a loop is heard at its beginning.
void FoldTail(std::vector<double>& samples, size_t length) {
  for (size_t i = length; i < samples.size(); ++i) samples[i % length] += samples[i];
  samples.resize(length);
}

void TrimTail(std::vector<double>& samples, int rate) {
  double peak = 0;
  for (double value : samples) peak = std::max(peak, std::abs(value));
  while (!samples.empty() && std::abs(samples.back()) < peak * 0.002) samples.pop_back();
  size_t fade = std::min<size_t>(samples.size(), rate / 50);
  for (size_t i = 0; i < fade; ++i) samples[samples.size() - 1 - i] *= Ease(double(i) / fade);
}

}  // namespace

Samples Render(const Recipe& recipe, size_t sound) {
  int rate = recipe.rate;
  std::vector<double> mix;
  uint32_t seed = 0;
  for (const Note& note : recipe.Notes(sound)) Add(note, rate, ++seed, mix);

  if (recipe.echoLevel > 0 || recipe.room > 0) mix.resize(mix.size() + rate * 3 / 2);
  if (recipe.echoLevel > 0) {
    AddEcho(mix, static_cast<size_t>(recipe.echoTime * rate), recipe.echoLevel);
  }
  if (recipe.room > 0) AddRoom(mix, rate, recipe.room);
  if (recipe.loop) {
    FoldTail(mix, static_cast<size_t>(recipe.length() * rate));
  } else {
    TrimTail(mix, rate);
  }

  Samples samples(mix.begin(), mix.end());
  double gain = kUsualLoudness * PowerOfTwo(recipe.level / 6.0206) / LoudnessOf(samples, rate);
  double peak = 0;
  for (float value : samples) peak = std::max(peak, std::abs(value) * gain);
  if (peak > kHighestPeak) gain *= kHighestPeak / peak;
  for (float& value : samples) value = static_cast<float>(value * gain);
  return samples;
}

double LoudnessOf(const Samples& samples, int rate) {
  size_t window = rate / 10;
  Filter ear;
  std::vector<double> squares;
  double sum = 0, loudest = 1e-12;
  for (size_t i = 0; i < samples.size(); ++i) {
    double heard = ear.High(samples[i], 250, rate);
    squares.push_back(heard * heard);
    sum += squares[i];
    if (i >= window) sum -= squares[i - window];
    loudest = std::max(loudest, sum / window);
  }
  return std::sqrt(loudest);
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
    put(static_cast<uint32_t>(static_cast<int32_t>(whole)), 2);
  }
  // A game that plays the old sound keeps it.
  const std::string fresh = path + ".new";
  std::ofstream file(fresh, std::ios::binary);
  file << bytes;
  file.close();
  return file.good() && std::rename(fresh.c_str(), path.c_str()) == 0;
}
