#pragma once
// The gate in the boot scene. Where the law asks for consent and the player has not given it, it
// shows the question and lets no scene load until he has; everywhere else it opens at once.

#include "engine/scene/Component.h"

class UserConsentManager : public Component {
 public:
  static constexpr std::string_view UnlockSceneLoading = "UnlockSceneLoading";

  Ref<SceneObject> userConsentPopup;  // made only when it is needed

  void OnStart() override;
  void GDPRConsented();
};
