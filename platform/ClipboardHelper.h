#pragma once
// The system's clipboard, for debug pages and profiles that let players copy an id.

#include <string>

class ClipboardHelper {
 public:
  static std::string clipBoard();  // Nothing calls this yet.
  static void SetClipBoard(const std::string& text);
};
