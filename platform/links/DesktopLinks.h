#pragma once
// The links that open the game on a desktop: that of `--link`, and those of the driver's `link`.
// The game reaches them, and the data of a tapped notification, as the plugin "DeeplinkPlugin".
// This also stands in for our web site, which turns a friend's invitation into a link for the game.

#include <string_view>

class DesktopLinks {
 public:
  // The game finds it when it starts or comes back, until it reports it consumed.
  static void Arrive(std::string_view url);
  // The player has sent this to somebody. An invitation in it reaches the local server's people.
  static void PassOn(std::string_view message);
};
