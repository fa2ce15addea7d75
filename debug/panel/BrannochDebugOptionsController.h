#pragma once
// Puts the running game's home page into the debug panel: at the start, and for most pages' Back.

class BrannochDebugOptionsController {
 public:
  // The main page stands in for a home page that this build lacks.
  static void OpenGameSpecificOptionsController();
};
