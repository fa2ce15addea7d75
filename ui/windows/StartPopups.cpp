#include "ui/windows/StartPopups.h"

#include "app/behavior/GameplayBehavior.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/player/Prefs.h"
#include "app/player/Turns.h"
#include "app/scenes/SceneDictator.h"
#include "app/support/DateTimeCheat.h"
#include "common/Extensions.h"
#include "engine/data/Text.h"
#include "engine/scene/Callback.h"
#include "engine/scene/World.h"
#include "ui/overlay/OverlayScene.h"
#include "ui/windows/WGWindowManager.h"

#include <algorithm>

Plugs<StartPopups::Entry>& StartPopups::Registered() {
  static auto& all = *new Plugs<Entry>("StartPopups");
  return all;
}

static constexpr Turns kRequests{"start_requests"};
static bool asked = false;  // on this visit
static DateTime left;
static std::string ledHere;
static const ResetWith resetStartPopups([] {
  asked = false;
  left = {};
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

void StartPopups::OnLeft() {
  left = DateTimeCheat::Now();
}

static bool IsNewVisit() {
  constexpr int kMinutesAway = 30;
  const DateTime now = DateTimeCheat::Now();
  return now - left >= TimeSpan::FromMinutes(kMinutesAway) || now.date() != left.date();
}

bool StartPopups::IsPlayerBusy() {
  return OverlayScene::IsAnyOpen() || Gameplay().IsMoveUnderWay();
}

static Routine RunLater(Arrival arrival) {
  co_await While(&StartPopups::IsPlayerBusy);
  StartPopups::Run(arrival);
}

// Who is in a raid, or in the store, is not interrupted there. In a level the next one will do.
bool StartPopups::Run(Arrival arrival) {
  if (arrival.fromMinimize && IsNewVisit()) asked = false;
  auto* const windows = WGWindowManager::Instance();
  if (!windows) return false;
  if (IsPlayerBusy()) {
    if (!arrival.inGame || Gameplay().IsMoveUnderWay()) windows->StartRoutine(RunLater(arrival));
    return false;
  }
  Registered().ForEach([&](const Entry& popup) {
    if (!popup.isRequest && !arrival.ended) Guard::Run(nullptr, [&] { popup.show(arrival); });
  });
  if (!arrival.ended) windows->AfterThese([arrival] { Ask(arrival); });
  // Some events greet the player only with the level itself, later in this frame.
  if (arrival.inGame) DelayedCallEndOfFrame(windows, [] { ledHere.clear(); });
  return !arrival.ended;
}

void StartPopups::Ask(Arrival arrival) {
  struct Request {
    int lastTurn;
    std::string name;  // its order number: no two requests of a game share one
    Show show;
  };
  const auto* const windows = WGWindowManager::Instance();
  const bool inTheMiddle = arrival.inGame && arrival.fromMinimize;
  if (asked || inTheMiddle || MetaGame().IsLoadingScene() || IsPlayerBusy()) return;
  std::vector<Request> requests;
  Registered().ForEach([&](const Entry& popup, const Plug& plug) {
    const std::string name = ToText(plug.order);
    if (popup.isRequest) requests.push_back({kRequests.Last(name), name, popup.show});
  });
  std::ranges::stable_sort(requests, {}, &Request::lastTurn);
  for (const Request& request : requests) {
    Guard::Run(nullptr, [&] { request.show(arrival); });
    if (!windows->HasQueuedWindows()) continue;
    asked = true;
    return kRequests.Take(request.name);
  }
}

bool StartPopups::MayAsk(std::string_view name) {
  constexpr int kDaysBetween = 4;
  const std::string key = Concat("asked_for_", name);
  const int today = static_cast<int>((DateTimeCheat::Today() - DateTime()).totalDays()),
            since = today - Prefs::GetInt(key);
  if (asked || (since >= 0 && since < kDaysBetween)) return false;  // below 0: by a wrong clock
  Prefs::SetInt(key, today);
  return asked = true;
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
