#pragma once
// After a damaged save the first scene waits for the player to come back from the server (see
// WholePlayer). Without a connection he may choose to play from the beginning meanwhile.

class LostSave {
 public:
  static void Notice();  // at the start, before anything is saved

  static bool holdsStart();
  static void Release();  // the server has answered, or the player wants to play meanwhile
};
