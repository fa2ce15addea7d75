/*
 * Shows or hides the login and share buttons by what the game supports and SettingsHooks answers,
 * and leads the player on to the login, sharing, the languages or the offline message. OnCreated
 * wires the clicks and notices; OnEnabled and the login notice both run SetFacebookButtons, which
 * works out the whole state afresh. The two network buttons pass their handlers whether there is a
 * connection, and without one both end in ShowInternetRequired.
 */
#include "ui/menus/settings/SocialSettings.h"

#include "app/App.h"
#include "app/NotificationCenter.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/econ/GameEcon.h"
#include "common/AmountText.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "net/PanelryNetworkedButton.h"
#include "net/tracking/TrackingComponent.h"
#include "ui/menus/settings/ConnectBonus.h"
#include "ui/menus/settings/SettingsHooks.h"
#include "ui/menus/settings/WGLanguageSelectPopup.h"
#include "ui/popups/WGMessagePopup.h"
#include "ui/popups/WGScreenshotter.h"
#include "ui/windows/Doors.h"

#include <algorithm>

DESCRIBE(SocialSettings, Popup) {
  REQUIRED(Button_FbConnect, Button_FbShare, FbConnectRewardGroup, FbConnectRewardAmount);
  FIELDS(coinsAnim, languageButton);
  Function(ConnectBonus::kLoginChanged, &SocialSettings::SetFacebookButtons);
}

void SocialSettings::OnCreated() {
  Button_FbConnect->OnConnectionClick.Add(this, &SocialSettings::OnClick_FbConnect);
  Button_FbShare->OnConnectionClick.Add(this, &SocialSettings::OnClick_FbShare);
  if (languageButton) languageButton->clicked.Add(this, &SocialSettings::OnClick_Languages);
  NotificationCenter::DefaultCenter()->AddObserver(this, ConnectBonus::kLoginChanged);
  if (auto* const bonus = ConnectBonus::Instance())
    bonus->Paid.Add(this, &SocialSettings::ShowBonus);
}

void SocialSettings::OnEnabled() {
  if (languageButton) languageButton->object()->SetActive(MetaGame().supportsLocalization());
  SetFacebookButtons();
}

void SocialSettings::SetFacebookButtons() {
  const MetaGameBehavior& game = MetaGame();
  const SettingsHooks& account = SettingsHooks::Get();
  GameEcon& econ = *App::getGameEcon();
  const bool connects = game.supportsFBConnect() && account.canLogIn();
  const bool shares = game.supportsFBShare() && account.loggedIn();
  Button_FbConnect->object()->SetActive(connects);
  FbConnectRewardGroup->SetActive(connects && ConnectBonus::Due());
  FbConnectRewardAmount->SetText(AmountText(econ.fbConnectBonus));
  Button_FbShare->object()->SetActive(shares);

  // The group around the login button goes when nothing in it is active. This has to come last, as
  // it reads the flags set above; another active child keeps the group in sight even when connects
  // is false.
  SceneObject* const around = Button_FbConnect->object()->parent();
  around->SetActive(std::ranges::any_of(around->children(), &SceneObject::active));
}

// ---- the account ----

void SocialSettings::ShowBonus(const Decimal& amount) {
  // Only shows the gain; nothing is credited here. It is skipped without an animation or while the
  // window is not running.
  if (coinsAnim && running()) coinsAnim->PlayGain(amount);
}

void SocialSettings::OnClick_FbConnect(bool online) {
  if (!online) return ShowInternetRequired();
  const SettingsHooks& account = SettingsHooks::Get();
  // Asked again, since the answer may have changed after the button was shown.
  if (!account.canLogIn()) return;
  // Set before the login starts, so that it already stands if the login takes the player out of
  // the app.
  TrackingComponent::SetCurrentIntent(TrackingComponent::AppPauseIntent::Facebook);
  account.logIn.Run();
}

void SocialSettings::OnClick_FbShare(bool online) {
  online ? WGScreenshotter::Instance()->ShareDefault() : ShowInternetRequired();
}

// ---- to other windows and back ----

void SocialSettings::ShowInternetRequired() {
  // The way back is made from this window before it closes.
  WGMessagePopup::TellOfflineNext(WayBack(this));
  Close();
}

void SocialSettings::OnClick_Languages() {
  const Visit away{.showNext = true, .back = WayBack(this)};
  away.Show<WGLanguageSelectPopup>();
  Close();
}
