/*
 * Puts the category packs into the lobby's dock and decides when their button is hidden, badged or
 * announced. FeatureHidden and UnlockLevel answer the base class, and State adds the badge to what
 * that makes of them. Once unlocked, the button waits for a free moment to show a tooltip, and a
 * stored flag keeps it from coming again.
 */
#include "features/packs/screen/UnlockableUICategories.h"

#include "app/App.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/econ/GameEcon.h"
#include "app/player/Prefs.h"
#include "common/Localization.h"
#include "features/packs/CategoryPacksManager.h"
#include "features/packs/screen/CategoryPacksMenuUI.h"
#include "net/tracking/plugins/AmplitudePluginHelper.h"
#include "ui/stage/StagePart.h"
#include "ui/windows/OneAtATime.h"

DESCRIBE(UnlockableUICategories, WGUnlockableUIElement) {}
static const StagePart dock(kPackGames, StagePart::Dock, 60, "features/packs/Entry");

bool UnlockableUICategories::FeatureHidden() const {
  const GameEcon& econ = *App::getGameEcon();
  const int shownFrom = econ.categoriesButtonDisplayLevel;
  // A negative level hides the button for everyone. Otherwise, shown from 10 and unlocked at 20,
  // it appears to a player at 15 only if categoryShowButtonLocked is set.
  if (shownFrom < 0 || !CategoryPacksMenuUI::IsOffered()) return true;
  return MetaGame().PlayerLevel() < shownFrom ||
         (FeatureLocked() && !econ.categoryShowButtonLocked);
}

int UnlockableUICategories::UnlockLevel() const {
  return App::getGameEcon()->categoryUnlockLevel;
}

EntryState UnlockableUICategories::State() const {
  EntryState state = WGUnlockableUIElement::State();
  if (!state.hidden && !FeatureLocked() &&
      CategoryPacksManager::Instance()->HasNewlyDiscoveredPacks())
    state.badge = "!";
  return state;
}

void UnlockableUICategories::OnClickUnlocked() {
  AmplitudePluginHelper::lastFeatureAccessPoint =
      AmplitudePluginHelper::FeatureAccessPoints::categories_lobby_categories_button;
  CategoryPacksMenuUI::ShowMainScreen();
}

void UnlockableUICategories::SetNewState(UiLockedState state) {
  // Once the dock has given it its place, and the lobby's windows have come.
  if (state == UiLockedState::Unlocked)
    After(2, "announce", {this, &UnlockableUICategories::AnnounceOnce});
}

void UnlockableUICategories::AnnounceOnce() {
  constexpr std::string_view kShown = "cat_home_ulck_tip_shown";
  if (Prefs::GetInt(kShown)) return;
  if (OneAtATime::IsCovered(object()))
    return After(1, "announce", {this, &UnlockableUICategories::AnnounceOnce});
  // Stored only when the tip is about to show, so one that had to wait behind a window is tried
  // again each second, not lost.
  Prefs::SetInt(kShown, 1);
  entry()->ShowToolTip(
      Localization::Localize("new_feature_unlocked_e_upper", "NEW FEATURE UNLOCKED!"));
}
