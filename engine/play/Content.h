#pragma once
// Everything that comes with the game and is no code: templates, art, fonts, sounds, words. Opened
// once, when a Renderer is there; tests that want the real content open it too.

#include <string>

class Content {
 public:
  // Without a folder: beside the program when it was installed, else where it was built.
  static void Open(const std::string& folder = {});
  // Only so that its texts can be read, which needs no Renderer.
  static void Find(const std::string& folder = {});
};
