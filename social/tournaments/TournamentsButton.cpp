#include "social/tournaments/TournamentsButton.h"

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
#include "ui/popups/PanelryDynamicPlacementManager.h"
#include "ui/stage/StagePart.h"

using This = TournamentsButton;
using Entry = UnlockableUITournaments;
using Manager = TournamentsManager;
static const auto described = Describe<This, Component>("TournamentsButton")
                                  .Required("button_tournaments", &This::button_tournaments)
                                  .Required("text_tournament_place", &This::text_tournament_place)
                                  .Field("overLevelCard", &This::overLevelCard);
static const auto describedEntry =
    Describe<Entry, WGUnlockableUIElement>("UnlockableUITournaments");

static const StagePart parts[] = {
    {kWordGames, StagePart::RailLeft, 20, "social/tournaments/Entry"},
    {kWordGames, StagePart::Entries, 20, "social/tournaments/cardButton"},
};
static const FeatureMenuEntry inMenu(
    kAllGames, FeatureMenuEntry::Tournaments, [](WGFeatureMenu& menu) {
      if (!Manager::Running()) return;
      SceneObject* const item = SceneObject::Copy(
          MoldkitLoader::LoadMoldkit("FeatureMenu", TypeName<This>()), menu.menuItemParent);
      item->Get<This>()->ExternalClickCallback = {
          &menu, [&menu, item](bool isConnected) {
            if (!This::CanOpen(isConnected, item)) return;
            MetaGame().ShowPanelryMonolith<TournamentsPopup>(false);
            menu.Close();
          }};
    });

static std::string MyPlace() {
  const TournamentInfo* const running = Manager::IsEnabled ? Manager::Running() : nullptr;
  return running ? Concat(running->myRank + 1, Ordinal::AddOrdinal(running->myRank + 1)) : "";
}

std::string This::ProcessingText() {
  return Localization::Localize(
      "tournament_processing",
      "Currently processing tournament results! Try again in a few minutes.");
}

bool This::CanOpen(bool isConnected, SceneObject* button) {
  if (isConnected && Manager::Running()) return true;
  const std::string why =
      isConnected
          ? ProcessingText()
          : Localization::Localize(
                "tournament_connection",
                "Internet connection required. Please check your connection and try again!");
  if (auto* const placement = PanelryDynamicPlacementManager::Instance())
    if (auto* const tip = placement->PlacePropnode<DynamicToolTip>(DynamicPlacementLocation::none))
      tip->ShowToolTip(button, {.text = why, .displayDuration = 3.5f, .width = 700});
  return false;
}

// ---- the button ----

void This::OnStart() {
  if (!MetaGame().supportsTournaments()) return object()->SetActive(false);
  if (!Manager::Instance()) {
    Log::Error("TournamentsButton: TournamentsManager.Instance is null. Disabling");
    return object()->SetActive(false);
  }
  Manager::Instance()->OnTournamentUpdate.Add(this, &This::UpdateButton);
  button_tournaments->OnConnectionClick.Set(this, &This::HandleButtonClicked);
  UpdateButton();
}

void This::UpdateButton() {
  const std::string place = MyPlace();
  text_tournament_place->SetText(place);
  object()->SetActive(!place.empty());
}

void This::HandleButtonClicked(bool isConnected) {
  if (ExternalClickCallback) return ExternalClickCallback(isConnected);
  if (!CanOpen(isConnected, object())) return;
  if (!overLevelCard)
    MetaGame().ShowPanelryMonolith<TournamentsPopup>(false);
  else if (auto* const standings = MetaGame().ShowPanelryFlyOut<TournamentsPopup>())
    standings->allowProfileAccess = false;
}

// ---- in the lobby ----

void Entry::OnCreated() {
  auto* const button = Get<PanelryNetworkedButton>();
  if (!button) return Log::Error("Could not cast buttonToLock as a networked button!");
  buttonToLock = button;
  button->OnConnectionClick.Add(this, &Entry::OnNetworkedClick);
}

bool Entry::FeatureHidden() const {
  return !MetaGame().supportsTournaments() || !Manager::Instance();
}

EntryState Entry::State() const {
  EntryState state = WGUnlockableUIElement::State();
  state.note = MyPlace();
  return state;
}

void Entry::OnNetworkedClick(bool isConnected) {
  if (This::CanOpen(isConnected, object())) MetaGame().ShowPanelryMonolith<TournamentsPopup>(false);
}
