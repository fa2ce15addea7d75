#pragma once
// Starts the game: stands in the scene "Bootstrap", finds out which game this build is, and makes
// the app object. The program loads that scene and leaves the rest to it.

#include "app/Steps.h"
#include "engine/scene/Component.h"

#include <string_view>

class AppLoader : public Component {
 public:
  static constexpr std::string_view kScene = "Bootstrap";

  // Run in place of the whole start when the save cannot be opened: there is no app and no player.
  static inline Lasting<Steps<>> CannotStart;

  void OnCreated() override;
};
