#pragma once
// How a feature follows the knobs, the settings by which the server tunes a running game: a struct
// of the values that it ships with, and in its .cpp the table of those that have a knob.
//
//   struct AlphabetEcon : FeatureEcon<AlphabetEcon> {
//     int ab_unlockLevel = 100;
//   };
//
//   static const FeatureKnobs alphabetKnobs([]() -> KnobTable {
//     AlphabetEcon& econ = AlphabetEcon::Get();
//     return {{"ack.lvl", econ.ab_unlockLevel}};
//   });
//
// The server asks whether a knob is mistyped that isn't named in server/data/knobs.schema.json.
//
// Whoever needs one reads AlphabetEcon::Get() at that moment. A table may also name the static
// values of a class, or those of a manager while there is one; Knobs.h has the kinds of rows. What
// lower floors read too, or a game sets for itself, stands in GameEcon.

#include "app/econ/Knobs.h"
#include "engine/scene/World.h"

template <class Econ>
class FeatureEcon {
 public:
  static Econ& Get() {
    static Econ& econ = PerWorld();
    return econ;
  }
};

// Followed at the start and after every answer of the server. What the server withdraws has the
// value again that it ships with.
class FeatureKnobs {
 public:
  // The table is made anew each time, so it may depend on the game, but in one game it has the same
  // rows each time or none. No two tables name the same value. Its knobs stand in the group
  // "word_gameplay", unless another is named.
  explicit FeatureKnobs(KnobTable (*table)()) : FeatureKnobs("word_gameplay", table) {}
  FeatureKnobs(std::string_view group, KnobTable (*table)());

  // Now, for a manager that has just come, or that others ask as soon as they hear of an answer.
  void Follow() const;
  static void FollowAll();

 private:
  std::string_view group_;
  KnobTable (*table_)();
  mutable std::vector<std::any> shipped_;  // by row: what lies beneath the knobs
};
