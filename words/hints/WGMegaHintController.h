#pragma once
// Carries out the hint that reveals several letters at once, spread over the open words. One stands
// in the game scenes of games with that hint, of which there is none so far.

#include "app/KestrelSingleton.h"
#include "engine/ui/Sprites.h"

#include <vector>

class Cell;

class WGMegaHintController : public KestrelSingleton<WGMegaHintController> {
 public:
  SpriteRef raySprite;            // behind the letters of a tutorial
  int numMegaHints = 5;           // letters
  float TimePerAnim = 0.1f;       // seconds in which a letter flies in
  float timePerSecondary = 0.1f;  // and in which its cell pops

  bool canHint = true;  // none runs

  void OnMegaHintPressed(bool freeHint);  // the free one is that of a tutorial

 private:
  std::vector<Ref<Cell>> RevealLetters();
  Routine CoolMegaHint(std::vector<Ref<Cell>> revealed, bool tutorial);
  Routine CellAnimation(Ref<Cell> cell);
};
