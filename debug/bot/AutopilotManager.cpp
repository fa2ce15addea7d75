/*
 * Drives the game from a repeating timer. Each ExecutePilot step lets the solver act if it can;
 * otherwise it gathers the answering controls, waits for their probes to start, tries the
 * instruction at the front of the queue and then the controls by fewest free presses. Pauses and
 * scene changes hold the steps back, and a minute without activity ends them. Press counts lie in
 * one map by route and so outlive the probes. Both gameplay and requester must be set before the
 * first step or scene change.
 */
#include "debug/bot/AutopilotManager.h"

#include "app/App.h"
#include "app/AppConfigs.h"
#include "app/scenes/SceneDictator.h"
#include "debug/bot/AutopilotButton.h"
#include "debug/bot/AutopilotGameplay.h"
#include "debug/bot/AutopilotRequester.h"
#include "debug/bot/AutopilotTools.h"
#include "engine/data/Clock.h"
#include "engine/data/Random.h"
#include "engine/ui/controls/Button.h"
#include "net/tracking/TrackerManager.h"

#include <algorithm>
#include <limits>

namespace quorvale::Autopilot {

AutopilotRequester* AutopilotManager::Requester() {
  return Instance() ? Instance()->requester.get() : nullptr;
}

AutopilotGameplay* AutopilotManager::Gameplay() {
  return Instance() ? Instance()->gameplay.get() : nullptr;
}

AutopilotGameplay* AutopilotManager::GetAutopilotGameplay() {
  return AutopilotGameplay::OfGame()(*object());
}

void AutopilotManager::AddInstruction(const std::vector<std::string>& newInstructions,
                                      bool clearPrevious) {
  if (clearPrevious) instructions.clear();
  instructions.insert(instructions.end(), newInstructions.begin(), newInstructions.end());
}

void AutopilotManager::AddIgnore(std::string_view button, bool clearPrevious) {
  if (clearPrevious) ClearIgnore();
  ignoreButtons.emplace(button);
}

int AutopilotManager::ButtonPressedCount(std::string_view path, bool hiddenCount) const {
  // Both kinds of count share the map, the hidden ones under a prefixed key: "/Safe/Play" and
  // "[hidden_clicks] /Safe/Play". A route not pressed yet reads as 0 and is not entered.
  const auto found = pressedBtn.find(Concat(hiddenCount ? HIDDEN_CLICKS : "", path));
  return found == pressedBtn.end() ? 0 : found->second;
}

void AutopilotManager::UpdateCounter(std::string_view path, int count, int hiddenCount) {
  pressedBtn[std::string(path)] = count;
  if (hiddenCount > 0) pressedBtn[Concat(HIDDEN_CLICKS, path)] = hiddenCount;
}

// ---- reports ----

static std::string UniqueTag() {
  return ToText(Random().Below(std::numeric_limits<int>::max()));
}

void AutopilotManager::TrackButtonPressed(const AutopilotButton& button) {
  if (pauseAutomation) return;
  App::Tracker()->track("auto_breadcrumb", Json()
                                               .Set("timestamp", Clock::utcNow().unixSeconds())
                                               .Set("route", button.Route())
                                               .Set("count", button.GetTotalCount())
                                               .Set("unique_tag", UniqueTag()));
}

void AutopilotManager::TrackError(const std::map<std::string, std::string>& newError) {
  if (pauseAutomation) return;
  // From here until the screenshot is taken, further errors and presses go unreported and no new
  // step begins.
  PauseAutomation(true);
  Json facts;
  for (const auto& [name, text] : newError) facts.Set(name, text);
  TrackWithScreenshot("auto_errors", facts);
}

// The server pairs the two by time and tag. The screenshot ends the pause.
void AutopilotManager::TrackWithScreenshot(std::string_view eventName, Json facts) {
  const int64_t timestamp = Clock::utcNow().unixSeconds();
  const std::string tag = UniqueTag();
  App::Tracker()->track(eventName, facts.Set("timestamp", timestamp).Set("unique_tag", tag));
  requester->TakeScreenshot(timestamp, tag, App::Configuration()->appConfig->gameName);
}

// ---- going and standing ----

void AutopilotManager::StartAutomation() {
  // Also stamps lastAction, so the first step does not measure its idle time from an unset one.
  PauseAutomation(false);
  Every(REPEAT_ACTION_RATE, "ExecutePilot", {this, &AutopilotManager::ExecutePilot});
}

void AutopilotManager::PauseAutomation(bool pause) {
  AutopilotTools::Log(pause ? "PAUSE AUTOMATION" : "RESUME AUTOMATION");
  pauseAutomation = pause;
  // Stamped on both pausing and resuming, so that the time spent paused does not count as idle.
  lastAction = Clock::utcNow();
}

void AutopilotManager::NoteProgress() {
  lastAction = Clock::utcNow();
}

void AutopilotManager::StopAutomation() {
  AutopilotTools::Log("STOP AUTOMATION");
  pauseAutomation = true;
  // The screenshot below lifts pauseAutomation again, so it is the missing timer that keeps the
  // bot from going on, and stopped() goes by it.
  CancelTimer("ExecutePilot");
  TrackWithScreenshot("auto_stop_actions", {});
}

void AutopilotManager::OnSceneChange(SceneType sceneType) {
  // Holds the steps for three seconds, until GetButtonElements lets them go on. The solver is told
  // at once.
  pauseSceneChange = true;
  gameplay->OnSceneLoaded(sceneType);
  StartRoutine(GetButtonElements());
}

Routine AutopilotManager::GetButtonElements() {
  co_await Seconds(3);
  pauseSceneChange = false;
}

void AutopilotManager::OnSceneUnloaded(SceneType sceneType) {
  aButtons.clear();
  gameplay->OnSceneUnloaded(sceneType);
}

// ---- a step ----

void AutopilotManager::ExecutePilot() {
  if (pauseAutomation || pauseSceneChange) return;
  // Tested only after the pauses, so a held bot does not time out. Solver actions and free presses
  // renew lastAction; a followed instruction does not.
  if ((Clock::utcNow() - lastAction).totalSeconds() > NO_ACTIVITY_MAX_SEC) return StopAutomation();
  if (gameplay->IsExecutable()) {
    gameplay->RunAction();
    lastAction = Clock::utcNow();
  } else {
    StartRoutine(TrySelectableAction());
  }
}

// Spread over frames because a probe just added has no route or control before its OnStart, and
// CanBePressed would leave it out.
Routine AutopilotManager::TrySelectableAction() {
  AttachButtonTracker();
  co_await EndOfFrame();
  co_await NextFrame();  // new probes start
  co_await EndOfFrame();
  // The run may have been stopped during the frames above.
  if (!stopped()) ExecuteSelectableAction();
}

void AutopilotManager::AttachButtonTracker() {
  aButtons.clear();
  for (const Control* const control : Scenes::FindAll<Control>())
    if (control->answers()) aButtons.emplace_back(control->GetOrAdd<AutopilotButton>());
}

void AutopilotManager::ExecuteSelectableAction() {
  std::vector<AutopilotButton*> candidates;
  // A control may have gone since it was gathered, which leaves its reference empty.
  for (AutopilotButton* const button : aButtons)
    if (button && button->CanBePressed()) candidates.push_back(button);
  // Fewest free presses first; equal counts keep the order in which the controls were found.
  // Counts of 2, 0, 1, 0 put the second control first and the fourth next. Presses by instruction
  // do not move a control back.
  std::ranges::stable_sort(candidates, {},
                           [](const AutopilotButton* button) { return button->GetCount(false); });
  if (!FollowInstruction(candidates) && !PressAny(candidates))
    AutopilotTools::Log("No Buttons found!!");
}

bool AutopilotManager::FollowInstruction(const std::vector<AutopilotButton*>& candidates) {
  if (instructions.empty()) return false;
  // Off the queue before the press, which may bring new instructions.
  const std::string instruction = instructions.front();
  instructions.pop_front();
  for (AutopilotButton* const button : candidates) {
    // A match that is covered or off the screen is passed over for the next one.
    if (!button->Matches(instruction) || !SimulateClick(*button, true)) continue;
    AutopilotTools::LogFormat("Follow instruction: {0}", instruction);
    return true;
  }
  // Back to the front, so it is tried again in the next press step and later instructions stay
  // behind it. Meanwhile PressAny takes this step.
  instructions.push_front(instruction);
  return false;
}

bool AutopilotManager::PressAny(const std::vector<AutopilotButton*>& candidates) {
  for (AutopilotButton* const button : candidates) {
    if (Ignores(*button) || !SimulateClick(*button, false)) continue;
    lastAction = Clock::utcNow();
    return true;
  }
  return false;
}

// And the run with it. In the lobby, the menus' way home leads out of the game.
static bool EndsTheProgram(const AutopilotButton& button) {
  return button.IsCalled("ends_the_program") ||
         (button.IsCalled("Home") && SceneDictator::GetActiveSceneType() == SceneType::Lobby);
}

bool AutopilotManager::Ignores(const AutopilotButton& button) const {
  // Here the whole name must agree, the object's or a marker's; a piece of the route, enough for
  // an instruction, does not count.
  return EndsTheProgram(button) || std::ranges::any_of(ignoreButtons, [&](const std::string& name) {
           return button.IsCalled(name);
         });
}

bool AutopilotManager::SimulateClick(AutopilotButton& btn, bool hiddenClick) {
  // Gives up before anything is clicked or counted, so the caller can try another control.
  if (!AutopilotTools::RaycastOnButton(btn)) return false;
  // A text field gets no pointer click; OnButtonClick types into it instead.
  if (!btn.SkipExecuteClick()) {
    Pointer finger;
    finger.position = finger.pressedAt = btn.GetWorldCenterPos();
    for (ClickHandler* const handler : btn.object()->GetAll<ClickHandler>())
      handler->OnPointerClick(finger);
  }
  btn.OnButtonClick(hiddenClick);
  return true;
}

}  // namespace quorvale::Autopilot
