#pragma once
// The page around the game when it runs in a browser, whose script functions it can call. A desktop
// writes the calls down (see TrackingFile.h) and does what it can of them: requests, new tabs and
// the clipboard.

#include <string>
#include <string_view>
#include <vector>

class WebPage {
 public:
  static void Call(std::string_view function, const std::vector<std::string>& arguments);
};
