#pragma once
// How the Word IQ is counted: WordIQManager has the formulas, these are their terms.

#include "app/econ/FeatureEcon.h"

#include <vector>

struct WordIQEcon : FeatureEcon<WordIQEcon> {
  // From each of these scores on, a rank.
  struct Milestones : std::vector<float> {
    using vector::vector;
  };

  float WIQ_BaseIQ = 100;
  float WIQ_MaxNEWWORDIQCompensation = 33.12f;
  float WIQ_LevelClearIQCompensation_a = 0.034f;
  float WIQ_LevelClearIQCompensation_b = -1.37f;
  float WIQ_BaseNewWordPoint = 1;
  float WIQ_LetterPoint = 0.05f;
  float WIQ_NEWWORDMultiplier = 0.005f;
  float WIQ_BaseClearPoints_min = 0.02f;
  float WIQ_BaseClearPoints_max = 0.04f;
  float WIQ_HighestComplexity = 0.87f;
  float WIQ_MaxAdditionalClearPoints = 0.025f;
  Milestones WIQ_Milestones = {0, 101, 105, 110, 130, 160, 200, 250, 350, 500};
  int iqButtonDisplayLevel = 0;
};

// Numbers below 0 stand for no rank; without any rank the old ones stay.
bool FromKnob(const Json& knob, WordIQEcon::Milestones& milestones);
