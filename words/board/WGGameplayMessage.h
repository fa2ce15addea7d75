#pragma once
// The message bar between board and wheel, where the word under the finger goes first. It shows one
// message at a time, which gives way to any window and to the hint's bubble; others are dropped
// meanwhile.

#include "engine/scene/Component.h"

#include <string_view>

class WGGameplayMessage : public Component {
 public:
  // With a count of letters beside it, if wanted. False when another message is up.
  bool ShowMessage(std::string_view message, bool showLetterNo = false, int letterCount = -1);
  bool isMessageShowing() const { return isMessageShowing_; }

  Ref<SceneObject> message_group;
  Ref<FadeGroup> message_canvas_group;
  Ref<Label> message_text;
  Ref<SceneObject> letterNoObj;  // these two may be missing
  Ref<Label> letterNoText;

  void OnEnabled() override { Hide(); }
  void OnUpdate() override;
  void OnDisabled() override { isMessageShowing_ = false; }

 private:
  Routine Stay();
  void Hide();

  bool isMessageShowing_ = false;
};
