#pragma once
// The club's form for its leader, with a note above it that tells what became of each change.

#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"

#include <string>

namespace KVQ::Social::Leagues {

class LeaguesUICreateGuildView;

class ClubEdit_Window : public Component {
 public:
  Ref<LeaguesUICreateGuildView> editGuildView;
  Ref<FadeGroup> flyoutCanvasGroup;
  Ref<Label> flyoutText;

  void ShowTopFlyoutWithMessage(const std::string& message);

  void OnStart() override;

 private:
  RoutineHandle fading_;
  Routine Fade();
};

}  // namespace KVQ::Social::Leagues
