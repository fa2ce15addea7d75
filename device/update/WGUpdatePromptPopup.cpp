/*
 * Offers or demands an update, with a button to the store page and a cross only if the update can
 * wait. OnCreated connects the buttons and the Back key; Setup then picks the address and the
 * text. The Back key reads the cross's visibility to choose between closing the window and
 * quitting the game.
 */
#include "device/update/WGUpdatePromptPopup.h"

#include "app/App.h"
#include "app/AppConfigs.h"
#include "device/apps/SharePlugin.h"
#include "engine/scene/Type.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/touch/Input.h"

DESCRIBE(WGUpdatePromptPopup, Popup) {
  REQUIRED(update_button, close_button, offerText, demandText);
}

void WGUpdatePromptPopup::OnCreated() {
  update_button->clicked.Add(this, &WGUpdatePromptPopup::OnClick_update);
  close_button->clicked.Add(this, &WGUpdatePromptPopup::OnClick_close);
  Input::TakeKeys(this, {this, [this](const KeyPress& press) {
                           if (press.key != "Back") return false;
                           // Who must update, and will not, can only leave.
                           close_button->object()->activeInTree() ? OnClick_close() : App::Quit();
                           return true;
                         }});
}

void WGUpdatePromptPopup::Setup(std::string_view url, bool mustUpdate) {
  // Settled here, so that OnClick_update can open current_url as it is.
  current_url = SharePlugin::IsWebOrStore(url)
                    ? std::string(url)
                    : App::Configuration()->appConfig->Free_Android.marketUrl;
  close_button->object()->SetActive(!mustUpdate);
  offerText->SetActive(!mustUpdate);
  demandText->SetActive(mustUpdate);
}

void WGUpdatePromptPopup::OnClick_update() {
  SharePlugin::OpenURL(current_url);
}
