#pragma once
// The way into the clubs: shows a hint, waits for fresh data and lays their scene over the living
// one. It stays behind that, so that no other popup comes, until the clubs are left.

#include "app/SceneType.h"
#include "engine/scene/Component.h"

namespace KVQ::Social::Leagues {

class WGLeaguesLoadingPopup : public Component {
 public:
  static WGLeaguesLoadingPopup* Open();       // among the main popups
  static bool LoadingLeagues();               // Nothing calls this yet.
  static void NoteAccessPoint(bool inLevel);  // where the player came from, for tracking

  Ref<Label> hintText;
  bool isFlyout = false;        // closes as soon as the scene is there
  Action onLeaguesExitAction;  // once, however this closes

  void OnDataUpdate();
  void OnError_Null_Response();
  void OnNetworkConnectivityResponse();

  void OnEnabled() override;
  void OnDisabled() override;

 private:
  Routine DelayLoadLeagues();
  Routine WaitLoadLeagues();
  void ListenForData(bool listen);
  void OnSceneUnloaded(SceneType sceneType);
  void Close();
};

}  // namespace KVQ::Social::Leagues
