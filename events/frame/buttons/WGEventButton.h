#pragma once
// The lobby's card of events. Its arrows step through them one by one; the position after the last
// leads to the list of all.

#include "events/frame/buttons/EventButtonBase.h"

class WGEventButton : public EventButtonBase {
 public:
  Ref<Label> event_text;
  // All optional.
  Ref<Button> LeftButton, RightButton;
  Ref<SceneObject> eventsCointainer;
  Ref<Label> eventsCounter;

  int CurrentEventIndex = 0;
  bool showingAllEventsButton = false;

  virtual void PrevEvent() { Step(-1); }
  virtual void NextEvent() { Step(1); }
  void OnClick(bool isConnected) override;
  void SetButtonContent(WGEventHandler& handler);

  void OnCreated() override;

 protected:
  Routine UpdateDisplayDelayed() override;
  void ShowAllEvents();
  void Hide();

 private:
  void Step(int by);

  bool drawn_ = false;
};

// Writes the text of a lobby button for the two events that want more than a plain one.
class WGEventButton_CustomEventText : public Component {
 public:
  Ref<Label> customEventText, textSuffix;
  Ref<SceneObject> suffixGroup, plusText;

  void ResetUI();
  void Setup(std::string_view eventName);  // Nothing calls this yet.

 private:
  void ShowRank(const std::string& rankText);
  void ShowCentred(const std::string& text);
};
