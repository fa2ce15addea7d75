#pragma once
// What the lobby's event button and those of the level share: each has a place on the stage, shows
// one event at a time, and looks again a moment after any event or the language has changed, and
// when the time of its event is up.

#include "ui/stage/StageEntry.h"

class EventLook;
class PanelryNetworkedButton;
class WGEventHandler;

class EventButtonBase : public EntrySource {
 public:
  Ref<PanelryNetworkedButton> event_button;
  Ref<EventLook> look;
  Ref<SceneObject> opposingButton;  // optional; hidden when this one shows
  Ref<WGEventHandler> currentEventHandler;

  void UpdateDisplay();
  virtual void OnClick(bool isConnected) = 0;

  EntryState State() const override { return state_; }
  void OnCreated() override;
  void OnEnabled() override { UpdateDisplay(); }

 protected:
  static constexpr float kDelay = 0.1f;
  virtual Routine UpdateDisplayDelayed() = 0;
  void Appear();
  static void OpenEventsList();

  EntryState state_{.hidden = true};

 private:
  Routine ShowAnew();
  void LookAtTheClock();

  bool ended_ = false;
};
