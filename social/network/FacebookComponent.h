#pragma once
// Starts the social network with the app.

#include "app/ProductConfig.h"
#include "app/start/AppComponent.h"
#include "engine/scene/Component.h"

class FacebookComponent : public AppComponent {
 public:
  FacebookComponent(std::string_view gameName, std::string_view receiver);

  bool RunInMainThread() const override { return true; }
  void initializeOnMainThread() override;
  void onServerUpdate() override;

 private:
  static void ConfigureAudienceNetwork();
};

// Nothing uses this yet. Of a game that is played on the network's own site.
struct FacebookConfig : ProductConfig {};

// Nothing uses this yet. Where a tool for authors can put a login of its own. A game leaves it
// empty.
class FacebookEditorController : public Component {
 public:
  static inline Action doFBEditorLogin, loginPressed, cancelPressed;
  static inline Callback<void(const std::string& userId, const std::string& token)> loginComplete;
  static inline std::string userId, token;

  Ref<SceneObject> wholeScreenBlocker;
};
