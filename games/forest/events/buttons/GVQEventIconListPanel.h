#pragma once
// The small buttons of the running events, at the edge of the forest screen. While they show, the
// list of events is kept fresh.

#include "engine/scene/Component.h"

#include <map>

class PanelryNetworkedButton;
class WGEventHandler;

namespace Groveline {

class GVQMiniEventButton : public Component {
 public:
  Ref<FadeGroup> canvasGroup;  // of its face, which moves while the column keeps its place
  Ref<Image> notifBadgeIcon;
  Ref<Label> buttonLabel;
  Ref<WGEventHandler> eventHandler;

  std::string EventType() const;
  virtual void Initialize(WGEventHandler& handler);
  virtual void Refresh();
  virtual void OnButtonClick(bool isConnected);
  virtual void OnEventEnded() { object()->Destroy(); }
  void ShowIntroAnimation();

  void OnCreated() override;

 private:
  Ref<PanelryNetworkedButton> eventButton;
};

struct GVQEventSort {
  static int GetSortOrder(std::string_view eventId);
  static int Compare(const WGEventHandler& a, const WGEventHandler& b);
};

class GVQEventIconListPanel : public Component {
 public:
  static constexpr float REFRESH_INTERVAL = 4;

  Ref<SceneObject> buttonParentContainer;
  Ref<GVQMiniEventButton> buttonAttackMadness, buttonRaidMadness, buttonForestMaster,
      buttonLightningLevels, buttonWildWord, buttonIslandParadise, buttonWordHunt;

  void UpdateDisplay();
  void Refresh();  // asks for the list of events
  GVQMiniEventButton* GetButtonMoldkit(std::string_view eventId) const;  // or none

  void OnCreated() override;
  void OnEnabled() override { UpdateDisplay(); }
  void OnUpdate() override;

 private:
  void ShowButton(WGEventHandler& handler);

  float refreshTimer = 0;
  std::map<std::string, Ref<GVQMiniEventButton>> buttonList;
};

}  // namespace Groveline
