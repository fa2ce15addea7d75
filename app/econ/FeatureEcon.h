#pragma once
// The knobs of one feature, kept in its own folder: a struct of the values that it ships with, and
// in its .cpp the table by which they follow the server.
//
//   struct AlphabetEcon : FeatureEcon<AlphabetEcon> {
//     int ab_unlockLevel = 100;
//   };
//
//   static const AlphabetEcon::Knobs alphabetKnobs([](AlphabetEcon& econ) -> KnobTable {
//     return {{"ack.lvl", econ.ab_unlockLevel}};
//   });
//
// Whoever needs one reads AlphabetEcon::Get() at that moment. What lower floors read too, or a game
// sets for itself, stands in GameEcon.

#include "app/econ/Knobs.h"

#include <source_location>
#include <vector>

class GameEcon;

using KnobTable = std::vector<Knob>;

class AnyFeatureEcon {
 protected:
  static void Register(void (*knobsRead)(const GameEcon& game), void (*beginAfresh)(),
                       const std::source_location& from);
  static void Follow(const GameEcon& game, const KnobTable& table);
};

template <class Econ>
class FeatureEcon {
 public:
  static Econ& Get() {
    static Econ econ;
    return econ;
  }

  class Knobs : AnyFeatureEcon {
   public:
    explicit Knobs(KnobTable (*table)(Econ& econ),
                   std::source_location from = std::source_location::current()) {
      table_ = table;
      Register([](const GameEcon& game) { Follow(game, table_(Get())); }, [] { Get() = Econ(); },
               from);
    }

   private:
    static inline KnobTable (*table_)(Econ& econ) = nullptr;
  };
};
