#pragma once
// How much the player has done in his save. He goes on on one device and then on another, and of
// their saves the one counts in which he has done more (JoinedSave.h).
//
// A deed is a touch that changes the save at once, whatever it is for, or what it brings to his
// balances later, as with spins that go on. So all that he does counts without anybody's doing.
// What opens or goes by itself a moment after a touch, such as a window, a level or a tip, may note
// that it was seen, and the game when he left it: who only looks on has done nothing.

#include "app/player/Ledger.h"
#include "engine/data/Lasting.h"
#include "engine/data/SettingsStore.h"

class Deeds {
 public:
  static void Count();  // one that came about without a touch
  // What befell him by others, written while there is a TimePasses. His other devices take it over,
  // but it undoes nothing that he has done there.
  static void CountBlow() { CountIn("save_blows"); }
  // Of his level, by hand; no save from before outdoes this one.
  static void CountStepBack() { CountIn("save_set_back"); }

  // What is written while there is one comes of the clock or the server alone, and is no deed. Nor
  // has this device added to his balances then, as it comes on each of them:
  //   const Deeds::TimePasses noDeed;
  class TimePasses {
   public:
    TimePasses();
    ~TimePasses();

   private:
    Ledger::Once nobodys_;
    SettingsStore::Keyring before_;
  };

  static inline Lasting<SettingsStore::Keyring> lessons;  // keys: see SavedFields::Taught

  // Of each device, as many as this save has come from. Those of a save that didn't count are not
  // among them, and stay new.
  static constexpr std::string_view kByDevice = "deeds_by_device";
  // Whether he has begun to do something since he came. Until then the game may begin anew unseen.
  static void Arrive();  // back from the background; a start needs no word
  static bool hasTouchedAnything();
  // Whether the other save lacks any, but for paying for what he has not had (Paid.h).
  static bool AreNewTo(const Json& theirs);

 private:
  static void CountIn(std::string_view key);
};
