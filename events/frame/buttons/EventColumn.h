#pragma once
// A column of small buttons at the edge of a game's own screen, one for each running event that has
// a template there, in the order of that game.

#include "engine/scene/Component.h"

#include <map>

class WGEventHandler;

class EventColumnButton : public Component {
 public:
  Ref<FadeGroup> canvasGroup;       // of its face, which moves while the column keeps its place
  Ref<SceneObject> notifBadgeIcon;  // while a reward waits
  float slidesFrom = 500;           // to the right of its place
  Ref<WGEventHandler> eventHandler;

  std::string EventType() const;  // empty without a handler
  virtual void Initialize(WGEventHandler& handler);
  virtual void OnButtonClick(bool isConnected);
  virtual void OnEventEnded() { object()->Destroy(); }
  void ShowIntroAnimation();

  void OnCreated() override;
};

class EventColumn : public Component {
 public:
  using Compare = int(const WGEventHandler& a, const WGEventHandler& b);  // -1: a comes first
  explicit EventColumn(Compare* compare) : compare_(compare) {}

  Ref<SceneObject> buttonParentContainer;

  void UpdateDisplay();
  virtual EventColumnButton* GetButtonMoldkit(std::string_view eventId) const = 0;  // or none

 private:
  void ShowButton(WGEventHandler& handler);

  Compare* compare_;
  std::map<std::string, Ref<EventColumnButton>> buttonList;  // by event type
};
