#pragma once
// Nothing uses this yet. Logs the phases in the life of its object. Put it on several objects, in a
// template or in code, to see in which order the engine runs them.

#include "engine/scene/Component.h"

class ExecutionOrderTester : public Component {
 public:
  bool doLog = true;
  bool logCreated = false, logEnabled = true, logStart = false;
  bool logFixedStep = false, logUpdate = false, logLateUpdate = false;
  bool logVisible = false, logInvisible = false;  // its rectangle comes onto the screen, or leaves
  bool logDisabled = true, logDestroyed = false;
  bool useErrors = false;  // instead of warnings

  void Log(std::string_view message) const;

  void OnCreated() override;
  void OnEnabled() override { Phase(logEnabled, "Enabled"); }
  void OnStart() override { Phase(logStart, "Start"); }
  void OnFixedStep() override { Phase(logFixedStep, "FixedStep"); }
  void OnUpdate() override { Phase(logUpdate, "Update"); }
  void OnLateUpdate() override { Phase(logLateUpdate, "LateUpdate"); }
  void OnDisabled() override { Phase(logDisabled, "Disabled"); }
  void OnDestroyed() override { Phase(logDestroyed, "Destroyed"); }

 private:
  void Phase(bool wanted, std::string_view name) const;
};
