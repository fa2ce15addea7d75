#pragma once
// Shows the buttons of at most two events side by side, on any screen. An event keeps its side for
// as long as it lasts, on all screens and after a restart. The buttons are the templates that the
// event's kind names; an event without any takes no side.

#include "engine/data/Names.h"
#include "engine/scene/tweens/Tween.h"
#include "events/frame/WGEventHandler.h"

ENUM_NAMES(LayoutType, EventButton, EventProgress)
ENUM_NAMES(DisplayContext, None, Home, Structure, Game, Chest, LevelComplete,
           EventPointGainAnimation)

// None for an event that has no such button.
struct EventMoldkitsConfig {
  static SceneObject* GetEventButtonMoldkit(std::string_view eventId);
  static SceneObject* GetEventProgressMoldkit(std::string_view eventId);
};

class EventButtonPanel : public Component {
 public:
  static constexpr int MAX_EVENT_DISPLAY = 2;
  static constexpr std::string_view BUTTON_ORDER_PREFKEY = "evtpnl_btn_order";

  LayoutType layout = LayoutType::EventButton;
  DisplayContext displayContext = DisplayContext::None;
  Ref<FadeGroup> rootCanvasGroup;  // for screens that fade or block all of it
  Ref<SceneObject> rootContainer;  // below this object; hidden while there are no events
  std::vector<Ref<SceneObject>> slot;
  bool dontAnimateIntro = false;
  float onEnableDelay = 0;  // seconds, of the first update only

  void UpdateDisplay();
  void ResyncEventSlotStatus();

  // None, -1 or empty where there is none.
  WGEventButtonV2* GetEventButton(std::string_view eventId) const;
  WGEventButtonV2* GetEventButton(int slotIndex) const;
  const std::vector<Ref<WGEventButtonV2>>& ButtonList() const { return btnList; }
  int GetSlotIndexForEvent(std::string_view eventId) const;
  std::string GetEventIdForSlotIndex(int slotIndex) const;
  void SetEventIdForSlotIndex(int slotIndex, std::string_view eventId);
  int GetEmptySlotIndex();
  bool IsSlotAvailable(int slotIndex) const;
  SceneObject* GetMoldkit(std::string_view eventId) const;

  void OnCreated() override;
  void OnEnabled() override { UpdateDisplay(); }
  void OnStart() override;

 private:
  void RetireButtons();
  bool Wants(WGEventHandler& handler) const;
  WGEventButtonV2* MakeButton(WGEventHandler& handler, int slotIndex);

  std::vector<std::string> btnPlacementOrder;  // the type in each slot
  std::vector<Ref<WGEventButtonV2>> btnList;
  bool isInitialized = false;
  Tween panelOuttroTween;
};
