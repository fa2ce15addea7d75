#pragma once
// How much the player has done in his save. He goes on on one device and then on another, and of
// their saves the one counts in which he has done more: the higher level, then the more deeds, and
// only then the more that has befallen him. One whose level was set back by hand, here or on the
// server, comes before all from before that.
//
// A deed is a touch soon after which the save has changed, whatever it was for, or what it brings
// to his balances later, as with spins that go on. So all that he does counts without anybody's
// doing, and who opens the game, or only looks on, has done nothing.

#include "engine/data/Json.h"
#include "engine/data/SettingsStore.h"

#include <string>

class Deeds {
 public:
  static void Count();  // one that came about without a touch
  // What befell him by others, written while there is a TimePasses. His other devices take it over,
  // but it undoes nothing that he has done there.
  static void CountBlow();
  static void CountStepBack();
  static Json State();  // {"set_back", "level", "deeds", "blows", "device" of the last of both}
  static bool AreFewerThan(const Json& state);
  static void GoOnFrom(const Json& state);  // of the save that has just taken this one's place

  // What is written while there is one, also to his balances, comes of the clock or the server
  // alone, and is no deed:
  //   const Deeds::TimePasses noDeed;
  class TimePasses {
   public:
    TimePasses();
    ~TimePasses();

   private:
    SettingsStore::Keyring before_;
    std::string balancesBefore_;
  };

  // Whether he has begun to do something since he came. Until then the game may begin anew unseen.
  static void Arrive();  // back from the background; a start needs no word
  static bool hasTouchedAnything();
};
