/*
 * Turns a press into the opening of a window. The press is first noted for tracking, then an
 * action registered through ConnectionlessAction gets its turn, and only a type without one
 * reaches the built-in list in Open. The base class handles the click last. All buttons share one
 * map of registered actions.
 */
#include "net/WGConnectionlessPopupButton.h"

#include "app/behavior/MetaGameBehavior.h"
#include "app/player/PlayerHooks.h"
#include "engine/data/Log.h"
#include "engine/scene/Type.h"
#include "net/tracking/plugins/AmplitudePluginHelper.h"

#include <map>

using enum WGConnectionlessType;
using AccessPoint = AmplitudePluginHelper::FeatureAccessPoints;

static const auto described =
    Describe<WGConnectionlessPopupButton, MyButton>("WGConnectionlessPopupButton")
        .Field("ConnectionlessType", &WGConnectionlessPopupButton::ConnectionlessType);

// Made at first use, because the ConnectionlessAction objects of other .cpp files register while
// statics are still being set up, in no fixed order between files. It is never deleted, so it also
// outlasts the statics.
static std::map<WGConnectionlessType, void (*)()>& Actions() {
  static auto& actions = *new std::map<WGConnectionlessType, void (*)()>;
  return actions;
}

ConnectionlessAction::ConnectionlessAction(WGConnectionlessType type, void (*open)()) {
  // A later registration for the same type replaces the earlier one.
  Actions()[type] = open;
}

// For tracking: where the player came from.
static void NoteAccessPoint(WGConnectionlessType type) {
  AccessPoint& last = AmplitudePluginHelper::lastFeatureAccessPoint;
  switch (type) {
    case FREE_HINT:
    case FREE_HINT_GEMS:
      last = PlayerHooks::Get().playingDailyChallenge() ? AccessPoint::os_dc_free_button
                                                        : AccessPoint::os_gameplay_free_button;
      break;
    case MINIGAMES:
      last = AccessPoint::mg_lobby_mg_button;
      break;
    case WORD_IQ_MAIN:
      last = AccessPoint::iq_lvlcomplete_iq_stat;
      break;
    // Other types leave the last access point as it was.
    default:
      break;
  }
}

static void Open(WGConnectionlessType type) {
  MetaGameBehavior& game = MetaGame();
  const auto show = [&game](std::string_view window) { game.ShowWindow(window, false); };
  // Looked up before the switch, so a registered action also wins over a built-in window.
  // FREE_HINT, for one, has no case below: without an action it ends in the warning.
  if (const auto action = Actions().find(type); action != Actions().end()) return action->second();
  switch (type) {
    case MENU:
      game.OpenPauseMenu();
      break;
    case FOREST:
      game.LoadScene(SceneType::Special, false);
      break;
    case STORE:
      return show("WGStoreProxy");
    case SETTINGS:
      return show("WGSettingsPopup");
    case SETTINGS_MINI:
      return show("WGSettingsMiniPopup");
    case EXTRA:
      return show(game.supportsExtraWordsList() ? "WGExtraWordsFoundPopup" : "WGExtraWordsPopup");
    case HOW_TO_PLAY:
      return show("WGHowToPlayPopup");
    case MINIGAMES:
      return show("MinigamesPopup");
    case LEAGUES:
      return show("WGLeaguesLoadingPopup");
    case EVENTS:
      return show("WGEventsListPopup");
    case WORD_IQ_MAIN:
      game.ShowFlyout("WordIQFoundWordsMenu");
      break;
    case WORD_IQ_INFO:
      game.ShowFlyout("WordIQInfoPopup");
      break;
    default:
      Log::Warning("NOT DEFINED");
  }
}

void WGConnectionlessPopupButton::OnButtonClick() {
  NoteAccessPoint(ConnectionlessType);
  Open(ConnectionlessType);
  MyButton::OnButtonClick();
}
