#pragma once
// Small texts and figures that several contests show alike.

#include <string>

class Label;

struct ContestText {
  static std::string PlayLevel();  // "LEVEL 52"
  static std::string Continue();
  // "3" and, smaller, "rd". A sign instead of letters, as in "3." and "3º", belongs to the number.
  static void ShowPlace(int place, Label& number, Label& ending);
};

// How much of the bar in a tug of war is one side's: 0.1 to 0.9.
float ShareOfBar(int mine, int theirs);
