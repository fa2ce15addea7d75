#include "ui/windows/StartPopups.h"

#include "engine/scene/Callback.h"

Plugs<StartPopups::Show>& StartPopups::Registered() {
  static auto& all = *new Plugs<Show>;
  return all;
}

bool StartPopups::Run(Arrival arrival) {
  for (const Show show : Registered().All()) {
    Guard::Run(nullptr, [&] { show(arrival); });
    if (arrival.ended) return false;
  }
  return true;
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
