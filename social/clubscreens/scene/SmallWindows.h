#pragma once
// The windows of the clubs that have next to nothing to do.

#include "engine/scene/Component.h"
#include "ui/popups/WGMessagePopup.h"

namespace KVQ::Social::Leagues {

class LeaguesError_Window : public WGMessagePopup {};

class Profile_Window : public Component {};

// How the League works.
class LeaguesHelp_Window : public Component {
 public:
  Ref<Button> closeButton;

  void OnStart() override;
};

}  // namespace KVQ::Social::Leagues
