#pragma once
// What the knobs say about one format of ads, and the occasions for an interstitial.

#include "engine/data/DateTime.h"
#include "engine/data/Names.h"

#include <string>
#include <vector>

enum class InterstitialContext {
  OnMinimize = 1,       // the player is back from another app
  OnLevelComplete = 2,  // or has left a level
  OnAppQuit = 3,
};
ENUM_NAMES(InterstitialContext, OnMinimize, OnLevelComplete, OnAppQuit)

struct AdConfig {
  int UnlockLevel = 26;
  int InterstitialSeconds = 60;  // at least, between two at the end of levels
  bool Enabled = true;
  DateTime LastInterstitial;  // in this run
  std::vector<InterstitialContext> AllowedContext = {InterstitialContext::OnMinimize,
                                                     InterstitialContext::OnLevelComplete,
                                                     InterstitialContext::OnAppQuit};

  bool Allows(InterstitialContext context) const;
};

std::string ToText(const AdConfig& config);
