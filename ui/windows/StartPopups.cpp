#include "ui/windows/StartPopups.h"

#include "app/player/Prefs.h"
#include "app/scenes/SceneDictator.h"
#include "app/support/DateTimeCheat.h"
#include "common/Extensions.h"
#include "engine/data/Text.h"
#include "engine/scene/Callback.h"
#include "engine/scene/World.h"
#include "ui/windows/WGWindowManager.h"

#include <algorithm>
#include <utility>

Plugs<StartPopups::Entry>& StartPopups::Registered() {
  static auto& all = *new Plugs<Entry>("StartPopups");
  return all;
}

namespace {

// Names in the order in which they last had their turn.
struct Turns {
  std::string_view key;

  std::vector<std::string> Taken() const {
    return Split(Prefs::GetString(key), " ", EmptyParts::Drop);
  }
  int Last(std::string_view name) const {
    const std::vector<std::string> taken = Taken();
    const auto place = std::ranges::find(taken, name);
    return place == taken.end() ? -1 : static_cast<int>(place - taken.begin());
  }
  bool IsLatest(std::string_view name) const {
    return Last(name) + 1 == std::ssize(Taken()) && Last(name) >= 0;
  }
  void Take(std::string_view name) const {
    std::vector<std::string> taken = Taken();
    std::erase_if(taken, [name](const std::string& other) { return other == name; });
    taken.emplace_back(name);
    Prefs::SetString(key, Join(taken, " "));
  }
};

constexpr Turns kRequests{"start_requests"}, kIntroductions{"event_introductions"};
constexpr std::string_view kIntroducedOn = "event_introduced_on";

}  // namespace

static bool requested = false;  // since the player came to the app
static std::string ledHere;
static const ResetWith resetStartPopups([] {
  requested = false;
  ledHere.clear();
});

void StartPopups::LeadOnFrom(std::string_view window) {
  ledHere = window;
}

bool StartPopups::HasLedHere(std::string_view window) {
  if (window != ledHere || !SceneDictator::IsInGameScene()) return false;
  ledHere.clear();
  return true;
}

static int InQueue() {
  const auto* const windows = WGWindowManager::Instance();
  return windows ? windows->GetActiveAndQueuedWindowCount() : 0;
}

bool StartPopups::TakeRequest() {
  return !std::exchange(requested, true);
}

bool StartPopups::MayIntroduce(std::string_view event) {
  const std::string today = DateTimeCheat::Today().Format("yyyy-MM-dd");
  if (Prefs::GetString(kIntroducedOn) != today) {
    Prefs::SetString(kIntroducedOn, today);
    kIntroductions.Take(event);
  }
  return kIntroductions.IsLatest(event);
}

int StartPopups::LastIntroduced(std::string_view event) {
  return kIntroductions.Last(event);
}

bool StartPopups::Run(Arrival arrival) {
  if (arrival.fromMinimize) requested = false;
  struct Request {
    int lastTurn;
    std::string name;  // its order number: no two requests of a game share one
    Show show;
  };
  std::vector<Request> requests;
  Registered().ForEach([&](const Entry& popup, const Plug& plug) {
    const std::string name = ToText(plug.order);
    if (popup.isRequest)
      requests.push_back({kRequests.Last(name), name, popup.show});
    else if (!arrival.ended)
      Guard::Run(nullptr, [&] { popup.show(arrival); });
  });
  std::ranges::stable_sort(requests, {}, &Request::lastTurn);
  for (const Request& request : requests) {
    if (arrival.ended || requested) break;
    const int before = InQueue();
    Guard::Run(nullptr, [&] { request.show(arrival); });
    if (InQueue() <= before) continue;
    requested = true;
    kRequests.Take(request.name);
  }
  // Some events greet the player only with the level itself, later in this frame.
  if (auto* const windows = WGWindowManager::Instance(); windows && arrival.inGame)
    DelayedCallEndOfFrame(windows, [] { ledHere.clear(); });
  return !arrival.ended;
}

Plugs<HintTutorials::Show>& HintTutorials::Registered() {
  static auto& all = *new Plugs<Show>("HintTutorials");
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
