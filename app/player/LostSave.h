#pragma once
// After a damaged save the server's copy is all that is left of the player. The first scene waits
// for it. Without a connection the player may choose to play from the beginning meanwhile; whenever
// the copy comes, in this run or a later one, it wins over that newcomer.

class Json;

class LostSave {
 public:
  static void Notice();  // at the start, before anything is saved

  static bool pending();     // the server has not answered since
  static bool holdsStart();  // nor has the player chosen to play meanwhile
  static void PlayMeanwhile();

  // Takes the server's record, whoever is ahead. Of the newcomer a higher level stays.
  static void Recover(Json user);
};
