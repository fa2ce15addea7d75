#pragma once
// Every game keeps the valley and changes its light. The light is data: the template
// "Lights/Valley@GAME.xml" in the game's own folder. Games without one have the evening.
//
//   <object name="Light">
//     <ValleyLight sky="#0a1238, #2b57b0, #86b4e6" hills="#4f86ad, #0a1238"
//                  sun="#f4f7ff, #86b4e6"/>
//   </object>

#include "engine/data/Names.h"
#include "engine/scene/Component.h"

#include <vector>

// Each list runs evenly from its first colour to its last, however many it has.
class ValleyLight : public Component {
 public:
  std::vector<Color> sky;    // from the top of the screen to the horizon; the lake mirrors it
  std::vector<Color> hills;  // from the farthest ridge to the ground at the player's feet
  std::vector<Color> sun;    // from its disc to its glow
  std::vector<Color> stars;  // and fireflies; "#00000000" by day

  static const ValleyLight* OfThisGame();
};

// Colours the picture or shape on its object by the running game's light.
class Lit : public Component {
 public:
  enum class By { Sky, Hills, Sun, Stars };

  By by = By::Hills;
  float top = 0;      // where in the list, 0 to 1
  float bottom = -1;  // for a gradient; below 0: as at the top

  void OnCreated() override;
};
ENUM_NAMES(Lit::By, Sky, Hills, Sun, Stars)
