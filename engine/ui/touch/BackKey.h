#pragma once
// The back key is for what the player sees: whoever knows what lies behind what says here who does
// not hear it, though he asked for keys.

class Object;

struct BackKey {
  static inline bool (*passesBy)(const Object* taker) = nullptr;
};
