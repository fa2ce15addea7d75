#pragma once
// The tour of the club's page. Each of its pages lifts one control of the scene out of the dark.

#include "engine/scene/Component.h"

#include <vector>

namespace KVQ::Social::Leagues {

class LeaguesTutorial_Window : public Component {
 public:
  std::vector<Ref<SceneObject>> pages;  // in the order of the scene's highlights
  Ref<Button> blockerButton;            // lies over the control, and takes its taps
  Ref<SceneObject> hand;                // on that button
  Ref<Button> bgButton;

  void AdvancePage();
  void Skip();
  void Close();

  void OnStart() override;
  void OnDisabled() override { PutBack(); }

 private:
  void PutBack();
  void Cover(SceneObject* control);

  int currPageIndex = -1;
  bool lifted_ = false;
};

}  // namespace KVQ::Social::Leagues
