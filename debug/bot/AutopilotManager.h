#pragma once
// The test bot. Every three seconds the game's solver acts on the board, or else the bot presses a
// control: the one that an instruction names, or the one it has pressed least. Presses, errors and
// the stop are tracked, and so reach the test server. AutopilotRun puts it together.

#include "app/KestrelSingleton.h"
#include "app/SceneType.h"
#include "engine/data/DateTime.h"
#include "engine/data/Json.h"

#include <deque>
#include <map>
#include <set>

namespace quorvale::Autopilot {

class AutopilotButton;
class AutopilotGameplay;
class AutopilotRequester;

class AutopilotManager : public KestrelSingleton<AutopilotManager> {
 public:
  static constexpr double NO_ACTIVITY_MAX_SEC = 60;
  static constexpr float REPEAT_ACTION_RATE = 3;
  static constexpr std::string_view HIDDEN_CLICKS = "[hidden_clicks] ";
  static constexpr bool defaultAllowPurchases = true;
  static constexpr int defaultLevels = 130;

  bool AllowPurchases = defaultAllowPurchases;
  Ref<AutopilotGameplay> gameplay;
  Ref<AutopilotRequester> requester;

  // None without a bot.
  static AutopilotRequester* Requester();
  static AutopilotGameplay* Gameplay();
  AutopilotGameplay* GetAutopilotGameplay();

  // An instruction is a piece of a control's route. It waits until such a control can be pressed.
  void AddInstruction(const std::vector<std::string>& newInstructions, bool clearPrevious);
  void AddIgnore(std::string_view button, bool clearPrevious);  // left out of the free choice
  void ClearIgnore() { ignoreButtons.clear(); }

  int ButtonPressedCount(std::string_view path, bool hiddenCount) const;
  void UpdateCounter(std::string_view path, int count, int hiddenCount);

  void TrackButtonPressed(const AutopilotButton& button);
  void TrackError(const std::map<std::string, std::string>& newError);

  void StartAutomation();
  void PauseAutomation(bool pause);
  void StopAutomation();
  void NoteProgress();  // for a solver that plays by instructions, which count as no activity
  bool stopped() const { return !HasTimer("ExecutePilot"); }

  void OnSceneChange(SceneType sceneType);
  void OnSceneUnloaded(SceneType sceneType);

  void ExecutePilot();  // one step
  static bool SimulateClick(AutopilotButton& btn, bool hiddenClick);

 private:
  Routine TrySelectableAction();
  void AttachButtonTracker();
  void ExecuteSelectableAction();
  bool FollowInstruction(const std::vector<AutopilotButton*>& candidates);
  bool PressAny(const std::vector<AutopilotButton*>& candidates);
  bool Ignores(const AutopilotButton& button) const;
  Routine GetButtonElements();
  void TrackWithScreenshot(std::string_view eventName, Json facts);

  std::vector<Ref<AutopilotButton>> aButtons;
  std::deque<std::string> instructions;
  std::set<std::string> ignoreButtons;
  std::map<std::string, int> pressedBtn;  // by route
  bool pauseSceneChange = false;
  bool pauseAutomation = false;
  DateTime lastAction;
};

}  // namespace quorvale::Autopilot
