/*
 * Maps a button's ConnectionlessType to the name of a door and opens that door on a click. door()
 * looks the name up in a fixed list; OnButtonClick() notes the access point for tracking and then
 * hands over to ButtonOpenWindow. Three of the listed doors are defined here as well, as they lead
 * to a scene or a flyout of MetaGame().
 */
#include "ui/menus/WGConnectionlessPopupButton.h"

#include "app/behavior/MetaGameBehavior.h"
#include "app/player/PlayerHooks.h"
#include "engine/data/Log.h"
#include "engine/scene/Type.h"
#include "net/tracking/plugins/AmplitudePluginHelper.h"
#include "ui/windows/Doors.h"

using enum WGConnectionlessType;

DESCRIBE(WGConnectionlessPopupButton, ButtonOpenWindow) {
  FIELDS(ConnectionlessType);
}

// Pairs each type but NONE with its door. A new WGConnectionlessType needs a line here, or door()
// comes back empty for it.
static constexpr std::pair<WGConnectionlessType, std::string_view>
    kConnectionlessPopupButtonDoors[] = {
        {STORE, "WGStoreProxy"},
        {STORE_COINS, "CoinStore"},
        {STORE_GEMS, "GemStore"},
        {PETS_FOOD_STORE, "PetFoodStore"},
        {SETTINGS, "WGSettingsPopup"},
        {SETTINGS_MINI, "WGSettingsMiniPopup"},
        {MENU, "Menu"},
        {EXTRA, "ExtraWords"},
        {FREE_HINT, "FreeHint"},
        {FREE_HINT_GEMS, "FreeHintForGems"},
        {HOW_TO_PLAY, "WGHowToPlayPopup"},
        {HOW_TO_PLAY_2, "HowToPlay2"},
        {ADS_CONTROL, "AdsControlByButton"},
        {MINIGAMES, "MinigamesPopup"},
        {STARS, "WGStarsInfoPopup"},
        {LEAGUES, "WGLeaguesLoadingPopup"},
        {EVENTS, "WGEventsListPopup"},
        {WORD_IQ_MAIN, "WordIQ"},
        {WORD_IQ_INFO, "WordIQInfo"},
        {FOREST, "Forest"},
};

// The name has to stay the same as in the list above, as do those of the next two.
static const Door forest(kAllGames, "Forest",
                         [](const Visit&) { MetaGame().LoadScene(SceneType::Special, false); });
static const Door wordIQ(kAllGames, "WordIQ",
                         [](const Visit&) { MetaGame().ShowFlyout("WordIQFoundWordsMenu"); });
static const Door wordIQInfo(kAllGames, "WordIQInfo",
                             [](const Visit&) { MetaGame().ShowFlyout("WordIQInfoPopup"); });

// The view points at a string literal, so it stays valid after the call. NONE is not listed and
// gives an empty view.
std::string_view WGConnectionlessPopupButton::door() const {
  for (const auto& [listed, door] : kConnectionlessPopupButtonDoors)
    if (listed == ConnectionlessType) return door;
  return {};
}

// For tracking: where the player came from.
static void NoteAccessPoint(WGConnectionlessType type) {
  // A reference, so that the cases below write to the shared value; types without a case leave it
  // as it was.
  AmplitudePluginHelper::FeatureAccessPoints& last = AmplitudePluginHelper::lastFeatureAccessPoint;
  switch (type) {
    case FREE_HINT:
    case FREE_HINT_GEMS:
      last = PlayerHooks::Get().playingDailyChallenge()
                 ? AmplitudePluginHelper::FeatureAccessPoints::os_dc_free_button
                 : AmplitudePluginHelper::FeatureAccessPoints::os_gameplay_free_button;
      break;
    case MINIGAMES:
      last = AmplitudePluginHelper::FeatureAccessPoints::mg_lobby_mg_button;
      break;
    case WORD_IQ_MAIN:
      last = AmplitudePluginHelper::FeatureAccessPoints::iq_lvlcomplete_iq_stat;
      break;
    default:
      break;
  }
}

void WGConnectionlessPopupButton::OnButtonClick() {
  // This is just a warning: the click still goes on to the base class.
  if (door().empty()) Log::Warning("NOT DEFINED");
  // Comes before the door opens, so that what opens already finds the new access point.
  NoteAccessPoint(ConnectionlessType);
  ButtonOpenWindow::OnButtonClick();
}
