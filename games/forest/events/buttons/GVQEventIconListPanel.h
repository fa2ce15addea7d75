#pragma once
// The small buttons of the running events, at the edge of the forest screen. While they show, the
// list of events is kept fresh.

#include "events/frame/buttons/EventColumn.h"

namespace Groveline {

class GVQMiniEventButton : public EventColumnButton {
 public:
  Ref<Label> buttonLabel;

  void Initialize(WGEventHandler& handler) override;
  virtual void Refresh();
};

struct GVQEventSort {
  static int GetSortOrder(std::string_view eventId);
  static int Compare(const WGEventHandler& a, const WGEventHandler& b);
};

class GVQEventIconListPanel : public EventColumn {
 public:
  static constexpr float REFRESH_INTERVAL = 4;

  GVQEventIconListPanel() : EventColumn(GVQEventSort::Compare) {}

  Ref<GVQMiniEventButton> buttonAttackMadness, buttonRaidMadness, buttonForestMaster,
      buttonLightningLevels, buttonWildWord, buttonIslandParadise, buttonWordHunt;

  void Refresh();  // asks for the list of events
  GVQMiniEventButton* GetButtonMoldkit(std::string_view eventId) const override;

  void OnCreated() override;
  void OnEnabled() override { UpdateDisplay(); }
  void OnUpdate() override;

 private:
  float refreshTimer = 0;
};

}  // namespace Groveline
