#pragma once
// The rows of a table by which values follow the knobs, the settings by which the server tunes a
// running game. A feature hands its table to FeatureKnobs (see FeatureEcon.h).
//
//   {"hint_cost", econ.HintCost},              a value
//   {"tl.ch_p_bk", econ.chapters, 1, 1000},    with bounds: for a price, a size, a level to go to
//   {"banner_ads*.level", config.level},       may differ between players (see AdSegmentation.h)
//   {"cat.ltc", ReadSeasons},                  a function, for what is more than a value
//
// A value without a knob stays as it is. So does one whose knob does not fit, with a warning.

#include "engine/data/Json.h"

#include <climits>
#include <optional>
#include <string_view>
#include <utility>
#include <vector>

struct GiftRewardTier;

// Whether the JSON fits the value, which otherwise stays as it was.
template <class T>
bool FromKnob(const Json& knob, T& value) {
  const bool plain = !knob.IsNull() && !knob.IsArray() && !knob.IsObject();
  return plain && FromText(knob.Text(), value);
}
inline bool FromKnob(const Json& knob, Json& object) {
  if (knob.IsObject()) object = knob;
  return knob.IsObject();
}
bool FromKnob(const Json& knob, GiftRewardTier& tier);
template <class T>
bool FromKnob(const Json& knob, std::vector<T>& list) {
  std::vector<T> read(knob.size());
  for (size_t i = 0; i < read.size(); ++i)
    if (!FromKnob(knob[i], read[i])) return false;
  if (knob.IsArray()) list = std::move(read);
  return knob.IsArray();
}

// A list that never becomes empty: such a knob leaves it as it was.
template <class T>
struct FilledList : std::vector<T> {
  using std::vector<T>::vector;
};
template <class T>
bool FromKnob(const Json& knob, FilledList<T>& list) {
  std::vector<T> read;
  if (!FromKnob(knob, read)) return false;
  if (!read.empty()) list.assign(read.begin(), read.end());
  return true;
}

class Knob {
 public:
  // Bounds far beyond all tuning, and far from where sums and dates overflow.
  static constexpr int kMostCoins = 1'000'000;
  static constexpr int kMostTimes = 10'000;  // counts, factors, hours and days

  // `path` leads through objects. The value must outlive the reading only.
  template <class T>
  Knob(std::string_view path, T& value)
      : path_(path), value_(&value), read_([](const Json& knob, void* value) {
          return FromKnob(knob, *static_cast<T*>(value));
        }) {}
  // For a number that cannot be right outside these bounds, both included.
  template <class T>
  Knob(std::string_view path, T& value, int lowest, int highest = INT_MAX) : Knob(path, value) {
    bounds_ = {lowest, highest};
  }
  Knob(std::string_view path, void (*take)(const Json& knob)) : path_(path), take_(take) {}

  void Follow(const Json& group) const;

 private:
  const Json& FindIn(const Json& group) const;
  bool InBounds(const Json& knob) const;

  std::string_view path_;
  std::optional<std::pair<int, int>> bounds_;
  void* value_ = nullptr;
  bool (*read_)(const Json& knob, void* value) = nullptr;
  void (*take_)(const Json& knob) = nullptr;
};
using KnobTable = std::vector<Knob>;

// For who is handed the knobs: a GameEcon that reads its own, or the function of a row.
void FollowKnobs(const Json& group, const KnobTable& table);

// Whether the server has sent any. One alone comes of a broken answer: a warning then says so.
bool HasKnobs(const Json& group);
