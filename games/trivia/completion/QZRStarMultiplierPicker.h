#pragma once
// A row of buttons beside the way into the next quiz: who pays a higher entry wins a multiple of
// the stars. It hides until that is unlocked.

#include "engine/scene/Component.h"

#include <string_view>
#include <vector>

class QZRStarMultiplierButton : public Component {
 public:
  Ref<Button> myButton;
  Ref<Label> displayText;
  Ref<SceneObject> selectedLook;
  Action doOnTap;

  void Setup(std::string_view myText, Action onClickAction);
  void SetSelectedUI(bool selected);
  void OnClick() { doOnTap(); }

  void OnCreated() override;
};

class QZRStarMultiplierPicker : public Component {
 public:
  static constexpr std::string_view kChanged = "OnStarMultiChanged";

  Ref<SceneObject> buttonParent;  // all that is seen of it
  std::vector<Ref<QZRStarMultiplierButton>> myButtons;

  void Setup();
  void Refresh();
  void OnServerSync() { Setup(); }  // the level and the prices may be others now

  void OnCreated() override;
  void OnStart() override;
};
