#pragma once
// A small panel above the game that shows a text as it changes: debug pages watch events, pools and
// the like through it.

#include "app/KestrelSingleton.h"

#include <string>
#include <string_view>

class KVQHUDWindow : public KestrelSingleton<KVQHUDWindow> {
 public:
  Ref<SceneObject> uiobject;  // the panel
  Ref<Label> nfo, title;
  Ref<Button> copyButton;

  // The text is asked for in every frame. Nothing happens where no such panel stands.
  static void SetupHUD(std::string_view name, Callback<std::string()> text);
  void CloseWindow();
  void OnCopyButtonClicked();

  void OnStart() override;
  void OnUpdate() override;

 private:
  Callback<std::string()> callback_;
};
