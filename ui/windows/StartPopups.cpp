#include "ui/windows/StartPopups.h"

#include "engine/scene/Callback.h"

std::multimap<int, StartPopups::Show>& StartPopups::All() {
  static auto& all = *new std::multimap<int, Show>;
  return all;
}

void StartPopups::Add(Place place, Show show) {
  All().emplace(place, show);
}

bool StartPopups::Run(Arrival arrival) {
  for (const auto& [place, show] : All()) {
    Guard::Run(nullptr, [&, show = show] { show(arrival); });
    if (arrival.ended) return false;
  }
  return true;
}

std::multimap<int, HintTutorials::Show>& HintTutorials::All() {
  static auto& all = *new std::multimap<int, Show>;
  return all;
}

void HintTutorials::Add(Place place, Show show) {
  All().emplace(place, show);
}

bool HintTutorials::ShowNext() {
  for (const auto& [place, show] : All()) {
    Answer answer = NotDue;
    Guard::Run(nullptr, [&, show = show] { answer = show(); });
    if (answer != NotDue) return answer == Shown;
  }
  return false;
}
