#pragma once
// How a level shows that it is one of a pack: by its name, and by the pack's colour around the
// word that it is built on.

class MainController;
class WordRegion;

class CategoryPacksGameplayUI {
 public:
  static void UpdateLevelName(MainController& flow);
  static void OnLevelLoaded(const WordRegion& board);
};
