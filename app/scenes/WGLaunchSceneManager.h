#pragma once
// Stands in the lobby and starts what belongs to it: at once its music, and as soon as the game is
// ready its level data and whatever else features prepare there.

#include "app/Steps.h"
#include "engine/scene/Component.h"

class WGLaunchSceneManager : public Component {
 public:
  static inline Lasting<Steps<>> LobbyStarts;
  // Once a lobby, after "OnDeferredReady".
  static inline Lasting<Steps<>> LobbyReady;

  void OnDeferredReady();
  static void DoLevelsDataRequest();  // lets the game's level generator begin to read

  void OnCreated() override;
  void OnStart() override;

 private:
  bool doneThisBefore = false;
};
