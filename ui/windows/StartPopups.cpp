#include "ui/windows/StartPopups.h"

#include "engine/scene/Callback.h"
#include "engine/scene/World.h"
#include "ui/windows/WGWindowManager.h"

#include <algorithm>

Plugs<StartPopups::Show>& StartPopups::Registered() {
  static auto& all = *new Plugs<Show>;
  return all;
}

static bool CanWait(int place) {
  switch (place) {
    case StartPopups::StoryVote:
    case StartPopups::Review:
    case StartPopups::FriendInvites:
    case StartPopups::GameOfTheDay:
    case StartPopups::EmailCollect:
    case StartPopups::InviteRecommendation:
    case StartPopups::FreeHints:
    case StartPopups::AdsControl:
      return true;
    default:
      return false;
  }
}

static int met = 0;  // windows since the player came to the app
static const ResetWith resetStartPopups([] { met = 0; });

static int InQueue() {
  const auto* const windows = WGWindowManager::Instance();
  return windows ? windows->GetActiveAndQueuedWindowCount() : 0;
}

bool StartPopups::Run(Arrival arrival) {
  constexpr int kEnough = 4;
  if (arrival.fromMinimize) met = 0;
  Registered().ForEach([&](Show show, const Plug& plug) {
    if (arrival.ended || (CanWait(plug.order) && met >= kEnough)) return;
    const int before = InQueue();
    Guard::Run(nullptr, [&] { show(arrival); });
    met += std::max(0, InQueue() - before);
  });
  return !arrival.ended;
}

Plugs<HintTutorials::Show>& HintTutorials::Registered() {
  static auto& all = *new Plugs<Show>;
  return all;
}

bool HintTutorials::ShowNext() {
  for (const Show show : Registered().All()) {
    Answer answer = NotDue;
    Guard::Run(nullptr, [&] { answer = show(); });
    if (answer == Shown) return true;
  }
  return false;
}
