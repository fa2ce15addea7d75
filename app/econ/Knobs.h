#pragma once
// The rows of a table by which values follow the knobs, the settings by which the server tunes a
// running game. A feature hands its table to FeatureKnobs (see FeatureEcon.h).
//
//   {"hint_cost", econ.HintCost},              a value
//   {"tl.ch_p_bk", econ.chapters, 1, 1000},    with bounds: for a price, a size, a level to go to
//   {"banner_ads*.level", config.level},       may differ between players (see AdSegmentation.h)
//   {"cat.ltc", packList(), ReadWindows},      a value, and the function that writes it
//
// Without a knob a value is what it was before the first one came: what the game ships with. A
// value whose knob does not fit stays as it is, with a warning.

#include "engine/data/Json.h"

#include <any>
#include <climits>
#include <concepts>
#include <functional>
#include <optional>
#include <string_view>
#include <utility>
#include <vector>

struct GiftRewardTier;

// Whether the JSON fits the value, which otherwise stays as it was.
bool FromKnob(const Json& knob, auto& value) {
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
bool FromFilledKnob(const Json& knob, std::vector<T>& list) {
  std::vector<T> read;
  if (!FromKnob(knob, read)) return false;
  if (!read.empty()) list = std::move(read);
  return true;
}
template <class T>
bool FromKnob(const Json& knob, FilledList<T>& list) {
  return FromFilledKnob(knob, list);
}

class Knob {
 public:
  // Bounds far beyond all tuning, and far from where sums and dates overflow.
  static constexpr int kMostCoins = 1'000'000;
  static constexpr int kMostTimes = 10'000;  // counts, factors, hours and days

  // `path` leads through objects. The value must outlive the table only.
  template <class T>
  Knob(std::string_view path, T& value)
      : Knob(path, value, [&value](const Json& knob) { return FromKnob(knob, value); }) {}
  // For a number that cannot be right outside these bounds, both included.
  Knob(std::string_view path, auto& value, int lowest, int highest = INT_MAX) : Knob(path, value) {
    bounds_ = {lowest, highest};
  }
  // `read` writes this value and no other, and answers whether the knob fits.
  template <class T, std::predicate<const Json&> Read>
  Knob(std::string_view path, T& value, Read read)
      : path_(path),
        value_(&value),
        read_(std::move(read)),
        copy_([&value] { return std::any(value); }),
        putBack_([&value](const std::any& copy) { value = std::any_cast<const T&>(copy); }) {}

  const void* value() const { return value_; }
  bool IsIn(const Json& group) const { return !FindIn(group).IsNull(); }
  void Read(const Json& group) const;
  std::any Copy() const { return copy_(); }
  void PutBack(const std::any& copy) const { putBack_(copy); }

 private:
  const Json& FindIn(const Json& group) const;
  bool InBounds(const Json& knob) const;

  std::string_view path_;
  std::optional<std::pair<int, int>> bounds_;
  const void* value_;
  std::function<bool(const Json& knob)> read_;
  std::function<std::any()> copy_;
  std::function<void(const std::any& copy)> putBack_;
};
using KnobTable = std::vector<Knob>;

KnobTable Joined(KnobTable table, const KnobTable& more);

// For the function of a row that is an object. It begins with what the game ships with, as a part
// of the object may have been withdrawn.
void FollowKnobs(const Json& object, const KnobTable& table);

// Whether the server has sent any. One alone comes of a broken answer: a warning then says so.
bool HasKnobs(const Json& group);
