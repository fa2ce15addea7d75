#include "ui/windows/StartPopups.h"

#include "app/App.h"
#include "app/behavior/GameplayBehavior.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/player/Deeds.h"
#include "app/player/Player.h"
#include "app/player/PlayerHooks.h"
#include "app/player/Prefs.h"
#include "app/player/Turns.h"
#include "app/scenes/SceneDictator.h"
#include "app/support/DateTimeCheat.h"
#include "common/Extensions.h"
#include "engine/data/Clock.h"
#include "engine/data/Text.h"
#include "engine/scene/Callback.h"
#include "engine/scene/World.h"
#include "ui/overlay/OverlayScene.h"
#include "ui/windows/WGWindowManager.h"

#include <algorithm>

// ---- the way from an event's window to the level ----

static std::string& ledHere = PerWorld();

void StartPopups::LeadOnFrom(std::string_view window) {
  ledHere = window;
}

bool StartPopups::HasLedHere(std::string_view window) {
  if (window != ledHere || !SceneDictator::IsInGameScene()) return false;
  ledHere.clear();
  return true;
}

// ---- visits ----

static constexpr std::string_view kLastHere = "last_here", kAsked = "asked_on_visit";
static bool& hasStarted = PerWorld(false);
static int& levels = PerWorld(0);  // begun on this visit

void StartPopups::OnLeft() {
  Prefs::SetTime(kLastHere, DateTimeCheat::UtcNow());
}

bool StartPopups::WasAway() {
  const DateTime now = DateTimeCheat::UtcNow(), left = Prefs::GetTime(kLastHere);
  return std::max(now - left, left - now) >= TimeSpan::FromMinutes(30);  // a clock was ahead
}

static constexpr Turns kRequests{"start_requests"};

static void NoteVisit(const Arrival& arrival) {
  const bool comes = !std::exchange(hasStarted, true) || arrival.fromMinimize;
  if (comes && StartPopups::WasAway()) {
    if (kRequests.DaysSince(kRequests.Latest()) > 0) Prefs::DeleteKey(kAsked);
    levels = 0;
  }
  if (arrival.inGame) ++levels;
}

// ---- what comes ----

bool StartPopups::HasLobby() {
  const MetaGameBehavior& game = MetaGame();
  return game.GetSceneNameFromSceneType(SceneType::Lobby) !=
         game.GetSceneNameFromSceneType(SceneType::Game);
}

bool StartPopups::IsPlayerBusy() {
  return OverlayScene::Count() > 0 || Gameplay().IsMoveUnderWay();
}

bool StartPopups::IsFreeAtHome() {
  const SceneType home = HasLobby() ? SceneType::Lobby : SceneType::Game;
  return SceneDictator::GetActiveSceneType() == home && !MetaGame().IsLoadingScene() &&
         !IsPlayerBusy();
}

static Routine TellLater(Action tell) {
  co_await Until(&StartPopups::IsFreeAtHome);
  tell();
}

void StartPopups::TellOnceFree(Action tell) {
  if (auto* const windows = WGWindowManager::Instance())
    windows->StartRoutine(TellLater(std::move(tell)));
}

static Routine RunLater(Arrival arrival) {
  co_await While(&StartPopups::IsPlayerBusy);
  StartPopups::Run(arrival);
}

// Who is in a raid, or in the store, is not interrupted there. In a level the next one will do.
bool StartPopups::Run(Arrival arrival) {
  auto* const windows = WGWindowManager::Instance();
  if (!windows) return false;
  NoteVisit(arrival);
  if (IsPlayerBusy()) {
    if (!arrival.inGame || Gameplay().IsMoveUnderWay()) windows->StartRoutine(RunLater(arrival));
    return false;
  }
  Registered().ForEach([&](const Entry& popup) {
    if (popup.kind == Kind::News && !arrival.ended)
      Guard::Run(nullptr, [&] { popup.show(arrival); });
  });
  arrival.inGame ? AskInLevel(arrival) : AskInLobby(arrival);
  return !arrival.ended;
}

// ---- requests ----

static int DaysHere() {
  return (DateTimeCheat::Today() - Clock::ToLocal(App::Player()->created_at).date()).days();
}

// He has come to see the game.
static bool IsFirstDay() {
  return DaysHere() == 0;
}

// He has yet to find out whether it is worth his money.
static bool IsNewcomer() {
  constexpr int kDays = 3;
  return DaysHere() >= 0 && DaysHere() < kDays;
}

static bool HasRested(std::string_view request) {
  constexpr int kDaysOfRest = 4;
  return kRequests.DaysSince(request) >= kDaysOfRest;
}

enum Asked { kByTheWay, kInTurn };

static void Note(std::string_view request, Asked how) {
  kRequests.Take(request);
  Prefs::SetInt(kAsked, std::max<int>(Prefs::GetInt(kAsked), how));
  StartPopups::OnLeft();  // a crash would not say so
}

void StartPopups::NoteAsked(std::string_view request) {
  Note(request, kByTheWay);
}

void StartPopups::AskInLobby(const Arrival& arrival) {
  if (arrival.ended) return;
  auto* const windows = WGWindowManager::Instance();
  const bool hasNews = windows->HasQueuedWindows();
  windows->AfterThese([=] {
    const bool isLeaving = hasNews && MetaGame().IsLoadingScene();
    if (isLeaving) return;
    IsPlayerBusy() ? void(Run(arrival)) : Ask(arrival);  // a wheel may turn again
  });
}

// Some events greet the player only with the level itself, later in this frame. Then that is all.
void StartPopups::AskInLevel(const Arrival& arrival) {
  auto* const windows = WGWindowManager::Instance();
  DelayedCallEndOfFrame(windows, [=] {
    ledHere.clear();
    if (!HasLobby()) return AskInLobby(arrival);
    const bool inTheMiddle = arrival.fromMinimize || PlayerHooks::Get().playingDailyChallenge();
    if (!arrival.ended && !inTheMiddle && !windows->HasQueuedWindows()) Ask(arrival);
  });
}

// By one that shows only there, and has waited as long.
bool StartPopups::IsLeftToLevel(int lastTurn) {
  bool isLeft = false;
  Registered().ForEach([&](const Entry& popup, const Plug& plug) {
    const std::string name = ToText(plug.order);
    isLeft |= popup.place.isDue && !(popup.isForSale && IsNewcomer()) &&
              kRequests.Last(name) <= lastTurn && HasRested(name) && popup.place.isDue();
  });
  return isLeft;
}

void StartPopups::Ask(Arrival arrival) {
  if (IsFirstDay()) return;
  const Deeds::TimePasses noDeed;  // of the touch that has closed the window before
  struct Request {
    Kind kind;
    int lastTurn;
    std::string name;  // its order number: no two of a game share one
    Show show;
  };
  const auto* const windows = WGWindowManager::Instance();
  // On the way into one, or back in the lobby after one.
  const bool betweenLevels = !arrival.fromMinimize && levels > (arrival.inGame ? 1 : 0);
  const bool hasAsked = Prefs::HasKey(kAsked);
  // What asks by the way lets no short offer go first.
  const bool offersMayCome = betweenLevels || Prefs::GetInt(kAsked) != kInTurn;
  std::vector<Request> requests;
  Registered().ForEach([&](const Entry& popup, const Plug& plug) {
    const std::string name = ToText(plug.order);
    const bool mayCome = (popup.kind == Kind::ShortOffer ? offersMayCome : !hasAsked) &&
                         !(popup.isForSale && IsNewcomer());
    const bool isHere = arrival.inGame ? popup.place.inLevel : popup.place.inLobby;
    if (popup.kind != Kind::News && isHere && mayCome && HasRested(name))
      requests.push_back({popup.kind, kRequests.Last(name), name, popup.show});
  });
  std::ranges::stable_sort(requests, {}, [](const Request& request) {
    return std::pair(request.kind, request.lastTurn);
  });
  for (const Request& request : requests) {
    if (!arrival.inGame && request.kind == Kind::Request && IsLeftToLevel(request.lastTurn)) return;
    Guard::Run(nullptr, [&] { request.show(arrival); });
    if (windows->HasQueuedWindows()) return Note(request.name, kInTurn);
  }
}

bool StartPopups::MayAsk(std::string_view name) {
  if (Prefs::HasKey(kAsked) || IsFirstDay() || !HasRested(name) ||
      IsLeftToLevel(kRequests.Last(name)))
    return false;
  NoteAsked(name);
  return true;
}

bool HintTutorials::ShowNext() {
  for (const Show show : Registered().All()) {
    Answer answer = NotDue;
    Guard::Run(nullptr, [&] { answer = show(); });
    if (answer == Shown) return true;
  }
  return false;
}
