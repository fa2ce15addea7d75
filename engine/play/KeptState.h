#pragma once
// What the world around the game remembers on a desktop: the device its id and clock, a store its
// purchases. Each is a readable file of its own, outside the player's save, so it outlives damage
// to that and a reset. Without a data folder it is kept until the world is made afresh.
//
//   static const KeptState purchases("billing", KeptState::Of::Game);
//   purchases.Write(purchases.Read().Set("pending", product));

#include "engine/data/Json.h"

#include <string>

class KeptState {
 public:
  enum class Of { Device, Game };  // the same for all games in the data folder, or one for each

  constexpr KeptState(const char* name, Of of) : name_(name), of_(of) {}

  // Null at first, and when the file is damaged. The file is read once.
  Json Read() const;
  // At once, whole or not at all.
  void Write(const Json& state) const;

 private:
  std::string Folder() const;  // empty: nothing is kept
  std::string Path() const;

  const char* name_;
  Of of_;
};
