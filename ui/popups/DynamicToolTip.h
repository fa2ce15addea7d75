#pragma once
// A speech bubble above or below an object, always on the screen. Where it would cover buttons
// other than the one it speaks of, it takes the side where it covers none. It waits while something
// covers the object, and gives way to what comes.
//
//   DynamicToolTip::Show(button, {.text = "Tap here!"});
//
// Who has to prepare one first gets it from PanelryDynamicPlacementManager.

#include "engine/scene/Component.h"
#include "engine/scene/tweens/Tween.h"
#include "ui/windows/PopupViewportSettings.h"

#include <optional>
#include <string>

struct ToolTipSettings {
  std::string text;
  bool topToolTip = true;       // above the target, else below it
  float displayDuration = 0;    // seconds; 0: until it is dismissed
  float width = 0, height = 0;  // 0: as in the template
  bool inOneLine = false;       // as large as its text, instead
  Vec2 offset;
  std::optional<PopupViewportSettings> viewport;  // the bubble stays inside
  bool showGotItButton = false;
  Action gotItCallback;  // with one it stays until it is dismissed
  bool showPick = true;
  int maxFontSize = -1;    // -1: as in the template
  bool ofALesson = false;  // a window or the spotlight shows it, so neither covers it
};

// The look of a tooltip on one side of its target.
class ToolTipBubble : public Component {
 public:
  Ref<SceneObject> box, pick;  // pick: the tail that points at the target
  Ref<Label> text;
  Ref<SceneObject> gotItGroup;  // holds the button
  Ref<Button> gotItButton;      // optional, with its group
};

class DynamicToolTip : public Component {
 public:
  Ref<ToolTipBubble> top, bottom;  // above the target, and below it
  Action onDestroyAction;

  // None where a scene has no place for it.
  static DynamicToolTip* Show(SceneObject* target, const ToolTipSettings& settings);
  void ShowToolTip(SceneObject* target, const ToolTipSettings& settings);
  void Dismiss();
  void DestroyMe();
  void HandleGotItClicked() { GotItButtonAction(); }

  // For bubbles of another look, which hold their lower edge and have the tail there: over the
  // target, or below it where there is no room above, with the tail on the target.
  static void StandOver(SceneObject& bubble, SceneObject& pick, const SceneObject& target,
                        float air, const Rect& room);

  void OnCreated() override;
  void OnLateUpdate() override { KeepOffTheEdges(); }

 private:
  enum class Side { Above, Below, Right, Left };

  void PlaceToolTip(SceneObject* target, const ToolTipSettings& settings);
  void StandOn(Side side);
  bool IsBeside() const { return side_ == Side::Right || side_ == Side::Left; }
  void KeepOffButtons();
  void KeepOffTheEdges();
  Routine Stay(float seconds);
  void FadeOut(float delay);

  Action GotItButtonAction;
  Side side_ = Side::Above;
  Vec2 size_;  // of the box
  Vec2 away_;  // from the middle of the target to the edge of a box above it
  std::optional<PopupViewportSettings> viewport_;
  float across_ = -1;  // where the target stands, from the left edge (0) to the right (1)
};
