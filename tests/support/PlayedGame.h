#pragma once
// The real program, played from outside: each command (see `help` of its driver) is answered before
// the next one goes out. Meanwhile the game's time stands still.

#include "engine/data/Json.h"

#include <cstdio>
#include <string>
#include <string_view>
#include <sys/types.h>

class PlayedGame {
 public:
  // Goes on with what an earlier run left in that folder. Unless its pictures matter, it draws
  // without a graphics driver, which takes as long to load as all else.
  explicit PlayedGame(const std::string& data, const std::string& options = "",
                      bool picturesMatter = false);
  ~PlayedGame() { Kill(); }
  PlayedGame(const PlayedGame&) = delete;

  // The answer with all its lines; empty when the game has ended.
  std::string Do(const std::string& command);
  bool Does(const std::string& command);
  Json Ask(const std::string& command);      // the first line of its answer
  bool GetPast(const std::string& command);  // see GetOn.h
  int Coins() { return Ask("player")["credits"].Int(); }
  // Gives the command, but the process is killed while the game is at it.
  void DoAndKill(const std::string& command, int afterMilliseconds);
  void Kill();  // between two frames

  // The texts in sight on the object of that name and below it, in order.
  std::string Text(std::string_view name);
  int Number(std::string_view name);  // its digits: 1200 of "1,200 coins"; -1 without any

 private:
  std::string Answer();
  void KillAtOnce();

  pid_t process_ = 0;
  int commands_ = -1;
  FILE* answers_ = nullptr;
};
