// What a script can do to the running program itself.

#include "engine/data/Text.h"
#include "engine/net/Http.h"
#include "engine/play/Driver.h"
#include "engine/play/Program.h"

static DriverAnswer Branch(Driver&, const std::string& rest) {
  const auto words = Split(rest, " ", EmptyParts::Drop);
  if (words.size() != 2) return DriverAnswer::Error("a new folder and its server, please");
  if (Http::underWay() || Http::undelivered()) return DriverAnswer::Error("idle first");
  const int process = Program::Branch(words[0], words[1]);
  return process < 0 ? DriverAnswer::Error("only a fast game without a window can")
                     : DriverAnswer::Ok(ToText(process));
}

static DriverAnswer Pace(Driver&, const std::string& text) {
  constexpr double kLongest = 250;  // no player's frame counts for more
  double milliseconds = 0;
  if (!FromText(text, milliseconds) || milliseconds < 1 || milliseconds > kLongest)
    return DriverAnswer::Error("how many milliseconds, up to 250?");
  Program::SetFrameTime(milliseconds / 1000);
  return DriverAnswer::Ok();
}

static const DriverCommand programCommands[] = {
    {"branch", "FOLDER URL",
     "the game goes on twice: the other one with a copy of its data there, that server, and the "
     "script FOLDER.in",
     Branch},
    {"pace", "MS", "how long each frame of a fast game takes from now on", Pace},
};
