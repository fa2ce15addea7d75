#pragma once
// Tells of a newer version and leads to its store page. Opened by UpdatePrompt and by links.

#include "ui/windows/Popup.h"

class WGUpdatePromptPopup : public Popup {
 public:
  Ref<Button> update_button, close_button;
  Ref<SceneObject> offerText, demandText;  // one of them shows

  // An address that is no web or store page gives way to the game's own store page.
  void Setup(std::string_view url, bool mustUpdate);

  void OnCreated() override;

 private:
  void OnClick_update();
  void OnClick_close() { Close(); }

  std::string current_url;
};
