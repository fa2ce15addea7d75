#pragma once
// What the machine is made of, for statistics. Nothing in the game depends on it.

#include <string>

class Hardware {
 public:
  static std::string ProcessorType();
  static int ProcessorCount();
  static int SystemMemory();    // megabytes
  static int GraphicsMemory();  // megabytes; 0: the card does not tell
  // Empty while nothing is drawn.
  static std::string GraphicsName();
  static std::string GraphicsVendor();
};
