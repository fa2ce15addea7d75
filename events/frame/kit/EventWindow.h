#pragma once
// What the windows of all events do alike. It comes with the template "events/frame/window" and
// stands beside the window's own component, an EventPopup: it shows the event's name, picture and
// time left, closes when the event is over, and tells the handler when it has closed.
//
// An offer that is no event leaves `type` empty and fills title, picture and time itself.

#include "engine/scene/Component.h"

class EventLook;
class RewardCollector;
class WGEventHandler;

class EventWindow : public Component {
 public:
  std::string type;  // of the event
  // When the time is up, unless a reward waits, then without a clock. It always closes when the
  // handler has gone.
  bool closesAtEnd = true;
  bool paysReward = true;  // else it closes although one waits
  // Each may be switched off for a window that has its own.
  bool showsName = true, showsLook = true, showsTime = true;

  Ref<Label> title, timeLeft;
  Ref<Button> closeButton;
  Ref<EventLook> look;
  Ref<RewardCollector> collector;
  Ref<Button> playButton;  // optional: "LEVEL 12" in the lobby, "CONTINUE" in a level
  Action toLevel;          // how that button leaves the lobby; none: as PLAY does

  // When it appears, each second, and whenever an event has changed; only while the handler lives.
  Event<> refreshed;

  WGEventHandler* handler() const;
  template <class T>
  T* handler() const {
    return dynamic_cast<T*>(handler());
  }

  // While a purchase is under way: neither the clock nor the player closes it, but he may as long
  // as it still waits for the network or the server.
  void Hold(bool held);
  bool busy() const;                      // held, or a reward is on show
  void ShowTitle(std::string_view text);  // for one that has no fixed name
  void Close();
  // For another window, such as a message, after which this one comes back: the handler is not
  // told.
  void StepAside();
  void Play();

  void Refresh();
  void OnCreated() override;
  void OnEnabled() override;
  void OnDisabled() override;

 private:
  void OnClickClose();

  Ref<WGEventHandler> handler_;  // of the run that it was opened for
  bool held_ = false, steppedAside_ = false;
};

// The window's own component.
class EventPopup : public Component {
 public:
  void Close() { window().Close(); }

 protected:
  EventWindow& window() const { return *Get<EventWindow>(); }
};
