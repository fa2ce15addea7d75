/*
 * Offers the running tournament in the feature menu, on a button and in the lobby, and opens
 * TournamentsPopup from each. The three share MyPlace for the label and CanOpen as the gate before
 * the popup. TournamentsManager supplies the data; the button follows its OnTournamentUpdate,
 * while the lobby entry reads the place when its state is asked for.
 */
#include "social/tournaments/TournamentsButton.h"

#include "app/Features.h"
#include "app/behavior/MetaGameBehavior.h"
#include "common/Localization.h"
#include "common/Ordinal.h"
#include "common/resources/MoldkitLoader.h"
#include "engine/data/Log.h"
#include "engine/scene/Type.h"
#include "engine/ui/graphics/Label.h"
#include "net/PanelryNetworkedButton.h"
#include "social/tournaments/TournamentsManager.h"
#include "social/tournaments/TournamentsPopup.h"
#include "ui/menus/WGFeatureMenu.h"
#include "ui/popups/DynamicToolTip.h"
#include "ui/stage/StagePart.h"

DESCRIBE(TournamentsButton, Component) {
  REQUIRED(button_tournaments, text_tournament_place);
  FIELDS(overLevelCard);
}
DESCRIBE(UnlockableUITournaments, WGUnlockableUIElement) {}

static const Feature tournaments(kWordGames, "tournaments",
                                 [] {
                                   // Gives the unlock level 50 where the game supports tournaments
                                   // and the manager exists, else -1. FeatureHidden tests the same
                                   // two conditions, so keep them in step.
                                   const bool has = MetaGame().supportsTournaments() &&
                                                    TournamentsManager::Instance();
                                   return has ? UnlockableUITournaments::kUnlockLevel : -1;
                                 },
                                 {.order = 55, .name = LocalizedText("tournament", "Tournament")});
static const StagePart parts[] = {
    {kWordGames, StagePart::RailLeft, 20, "social/tournaments/Entry"},
    {kWordGames, StagePart::Entries, 20, "social/tournaments/cardButton"},
};
static const FeatureMenuEntry inMenu(
    kAllGames, FeatureMenuEntry::Tournaments, [](WGFeatureMenu& menu) {
      // The entry is decided when the menu is built: without a running tournament no item is made.
      if (!TournamentsManager::Running()) return;
      SceneObject* const item = SceneObject::Copy(
          MoldkitLoader::LoadMoldkit("FeatureMenu", TypeName<TournamentsButton>()),
          menu.menuItemParent);
      // Replaces the button's own handling, because here the menu has to close as well. It closes
      // just when the popup was opened; after a refusal it stays, with the tooltip at the item.
      item->Get<TournamentsButton>()->ExternalClickCallback = {
          &menu, [&menu, item](bool isConnected) {
            if (!TournamentsButton::CanOpen(isConnected, item)) return;
            MetaGame().ShowPanelryMonolith<TournamentsPopup>();
            menu.Close();
          }};
    });

// Ranks count from 0, so a myRank of 2 is shown as 3 with its ordinal ending. The text is empty
// when tournaments are disabled or none is running, which UpdateButton takes as the sign to hide.
static std::string MyPlace() {
  const TournamentInfo* const running =
      TournamentsManager::IsEnabled ? TournamentsManager::Running() : nullptr;
  return running ? Concat(running->myRank + 1, Ordinal::AddOrdinal(running->myRank + 1)) : "";
}

std::string TournamentsButton::ProcessingText() {
  return Localization::Localize(
      "tournament_processing",
      "Currently processing tournament results! Try again in a few minutes.");
}

// A missing connection is reported first, even if no tournament is running. With a connection, the
// lack of a running one is explained as results being processed.
bool TournamentsButton::CanOpen(bool isConnected, SceneObject* button) {
  if (isConnected && TournamentsManager::Running()) return true;
  const std::string why =
      isConnected
          ? ProcessingText()
          : Localization::Localize(
                "tournament_connection",
                "Internet connection required. Please check your connection and try again!");
  DynamicToolTip::Show(button, {.text = why, .displayDuration = 3.5f, .width = 700});
  return false;
}

// ---- the button ----

void TournamentsButton::OnStart() {
  // A game without tournaments hides the button quietly, while a missing manager in a game that
  // has them is logged as an error.
  if (!MetaGame().supportsTournaments()) return object()->SetActive(false);
  if (!TournamentsManager::Instance()) {
    Log::Error("TournamentsButton: TournamentsManager.Instance is null. Disabling");
    return object()->SetActive(false);
  }
  TournamentsManager::Instance()->OnTournamentUpdate.Add(this, &TournamentsButton::UpdateButton);
  button_tournaments->OnConnectionClick.Set(this, &TournamentsButton::HandleButtonClicked);
  // Sets the first state by hand, since the subscription above just reports later changes.
  UpdateButton();
}

void TournamentsButton::UpdateButton() {
  const std::string place = MyPlace();
  text_tournament_place->SetText(place);
  object()->SetActive(!place.empty());
}

void TournamentsButton::HandleButtonClicked(bool isConnected) {
  // The callback comes before CanOpen, so whoever sets it must make that check himself, as the
  // menu entry does.
  if (ExternalClickCallback) return ExternalClickCallback(isConnected);
  if (!CanOpen(isConnected, object())) return;
  // Over the level card the standings come as a flyout, which may be null; profile access is
  // turned off on it after it is shown.
  if (!overLevelCard)
    MetaGame().ShowPanelryMonolith<TournamentsPopup>();
  else if (auto* const standings = MetaGame().ShowPanelryFlyOut<TournamentsPopup>())
    standings->allowProfileAccess = false;
}

// ---- in the lobby ----

void UnlockableUITournaments::OnCreated() {
  auto* const button = Get<PanelryNetworkedButton>();
  // Without a networked button the entry gets no click handler, and buttonToLock is left as it
  // was.
  if (!button) return Log::Error("Could not cast buttonToLock as a networked button!");
  buttonToLock = button;
  button->OnConnectionClick.Add(this, &UnlockableUITournaments::OnNetworkedClick);
}

bool UnlockableUITournaments::FeatureHidden() const {
  return !MetaGame().supportsTournaments() || !TournamentsManager::Instance();
}

EntryState UnlockableUITournaments::State() const {
  EntryState state = WGUnlockableUIElement::State();
  // Adds the place to what the base class reports; the note is empty when there is no tournament
  // to show.
  state.note = MyPlace();
  return state;
}

void UnlockableUITournaments::OnNetworkedClick(bool isConnected) {
  if (TournamentsButton::CanOpen(isConnected, object()))
    MetaGame().ShowPanelryMonolith<TournamentsPopup>();
}
