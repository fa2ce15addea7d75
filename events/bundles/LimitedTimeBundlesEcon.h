#pragma once
// How often the popup of the limited-time bundles comes, and how many a player may buy. The manager
// reads the knobs: which of them count differs between games.

#include "app/econ/FeatureEcon.h"

struct LimitedTimeBundlesEcon : FeatureEcon<LimitedTimeBundlesEcon> {
  int BundlePopupUnlockLevel = 35;
  int BundlePopupInterval = 10;
  int StarterBundlePurchaseCap = 5;
  int BundlePopupMaxCapToShow = 8;
  int ltb_unlockLevel = 6;  // by the first version's rules
};
