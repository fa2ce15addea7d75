#pragma once
// The popups and the flyouts of the clubs' scene, each in a queue of its own. While the scene is
// in sight, whatever the game opens comes here.

#include "ui/overlay/OverlayWindowManager.h"
#include "ui/windows/KVQWindow.h"

namespace KVQ::Social::Leagues {

class LeaguesWindow : public KVQWindow {};
class LeaguesWindowManager : public OverlayWindowManager<LeaguesWindowManager, LeaguesWindow> {};

class LeaguesFlyoutWindow : public KVQWindow {};
class LeaguesFlyoutManager
    : public OverlayWindowManager<LeaguesFlyoutManager, LeaguesFlyoutWindow> {
 public:
  bool isInFront() const override { return true; }
};

// A popup of the scene; none while that is closed.
template <class W>
W* ShowInClubs() {
  LeaguesWindowManager* const windows = LeaguesWindowManager::Instance();
  return windows ? windows->template ShowPanelryMonolith<W>() : nullptr;
}
template <class W>
W* ShowNextInClubs() {
  LeaguesWindowManager* const windows = LeaguesWindowManager::Instance();
  return windows ? windows->template ShowNext<W>() : nullptr;
}

}  // namespace KVQ::Social::Leagues
