#pragma once
// Options as the debug panel shows them, from the top down: headings, values in lines of their own,
// and buttons side by side as far as they fit. It makes its object as high as they are.

#include "debug/panel/DebugOption.h"
#include "engine/scene/Component.h"

// One heading or option; each kind has a template with the parts that it needs.
class DebugRowView : public Component {
 public:
  Ref<Label> label, value;
  Ref<Button> button, less, more;
  Ref<Toggle> toggle;
  Ref<TextField> field;
  Ref<FadeGroup> fade;

  DebugOption option;  // of a heading: only the category

  bool isHeading() const { return option.member.empty(); }
  void Refresh();
  Vec2 SizeIn(float width);
};

class DebugList : public Component {
 public:
  Event<const std::string&> used;        // with the reason, when the option did nothing
  Event<const std::string&> pinToggled;  // of that category

  void Show(const std::vector<DebugOption>& options, bool withPins);
  void MarkPinned(const std::vector<DebugOption>& pinned);
  void Refresh();  // reads all values again

  void OnResized() override { Arrange(); }

 private:
  DebugRowView* Make(std::string_view kind, std::string_view name);
  void AddHeading(const std::string& category, bool withPin);
  void AddOption(const DebugOption& option);
  void Arrange();

  std::vector<Ref<DebugRowView>> rows_;
};
