#pragma once
// One tab of a bar, on the object of its toggle: how it looks, where it stands among the others,
// and which page it shows.

#include "engine/scene/Component.h"

class ThemeTextSettings;
class ThemedText;

namespace KVQ::Social::Leagues {

class LeaguesTabsUI : public Component {
 public:
  int desiredSiblingIndex = 0;  // while it is not selected
  bool selectedByDefault = true;
  // Each of these may be missing.
  Ref<SceneObject> page;
  Ref<SceneObject> tabsBar;  // drawn between the selected tab and the others
  Ref<ThemedText> themedText;
  Ref<ThemeTextSettings> selectedTabTextSetting, unselectedTabTextSetting;
  Ref<Image> icon;         // takes the colour of that text
  Ref<Label> textOutline;  // without a themed text: has its rim only while selected

  void OnCreated() override;
  void OnStart() override;

 private:
  void OnToggled(bool on);
  void ShowText(bool selected);

  float rim_ = 0;
};

}  // namespace KVQ::Social::Leagues
