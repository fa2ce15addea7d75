#pragma once
// One of the maker's other games in the list: a tap opens it, or its page in the store.

#include "device/apps/InstalledAppsPlugin.h"
#include "engine/scene/Component.h"

class PanelryNetworkedButton;

class WGMoreGamesItem : public Component {
 public:
  Ref<PanelryNetworkedButton> entireButton, installButton;
  Ref<TextureImage> icon;
  Ref<Label> title;  // optional
  std::vector<Ref<Label>> installOrPlayTexts;
  Ref<SceneObject> installedGroup;

  void SetParams(bool state, const GameApp& gameApp);
  void LoadAsset(const std::string& name);
  void CheckInstallation(bool installed);
  void InstallOrPlayClicked(bool connected);

  void OnCreated() override;

 private:
  GameApp myGameApp;
  bool imageLoaded = false;
};
