#pragma once
// The column of event buttons beside the slot machine, and one such button.

#include "engine/scene/Component.h"

#include <map>

class PanelryNetworkedButton;
class WGEventHandler;

namespace Larderlux {

class LDQEventButton : public Component {
 public:
  Ref<FadeGroup> canvasGroup;
  Ref<SceneObject> notifBadgeIcon;  // while a reward waits
  Ref<PanelryNetworkedButton> eventButton;
  Ref<WGEventHandler> eventHandler;

  std::string EventType() const;  // empty without a handler
  virtual void Initialize(WGEventHandler& handler);
  virtual void OnButtonClick(bool isConnected);
  virtual void OnEventEnded() { object()->Destroy(); }
  void ShowIntroAnimation();

  void OnCreated() override;
};

struct LDQEventSort {
  static int Compare(const WGEventHandler& a, const WGEventHandler& b);  // -1: a comes first
};

class LDQEventIconListPanel : public Component {
 public:
  Ref<SceneObject> buttonParentContainer;
  Ref<LDQEventButton> buttonAttackMadness, buttonRaidMadness, buttonHotSpicySymbols,
      buttonRestaurantMaster;

  void UpdateDisplay();
  LDQEventButton* GetButtonMoldkit(std::string_view eventId) const;

 private:
  void ShowButton(WGEventHandler& handler);

  std::map<std::string, Ref<LDQEventButton>> buttonList;  // by event type
};

}  // namespace Larderlux
