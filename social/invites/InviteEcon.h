#pragma once
// What friends who were invited bring, and when the invitation comes by itself.

#include "app/econ/FeatureEcon.h"

struct InviteEcon : FeatureEcon<InviteEcon> {
  bool FInviterEnabled = true;
  int FInviterLevelComplete = 10;  // what the friend must reach
  int FInviterCoinsReward = 240;
  int FInviterFTUX = 42;
  // Bronze, silver and gold: so many friends, so many coins.
  int FInviter_BR_I = 5, FInviter_BR_R = 250;
  int FInviter_SI_I = 20, FInviter_SI_R = 600;
  int FInviter_GO_I = 50, FInviter_GO_R = 1300;
  int RecLevel = 120;
  int RecInterval = 7;  // days
  int RecLimit = 3;     // times, before a long pause
  int RecDelay = 3;     // of so many weeks
  int friendInvButtonDisplayLevel = 0;
};
