/*
 * Builds the list of offered mini-games and takes a tap on one of them through to its start. Setup
 * makes a card for each offered row, and each card keeps a link back to the list. A tap reaches a
 * card by two ways: the plain click starts a game that is on the device, while the connection
 * result fetches the pack first. Both ways end in PlayGame, which hands the game's index to the
 * Bootstrapper or shows a message. While one card loads, the list's someMinigameLoading flag and
 * the disabled buttons hold back the others.
 */
#include "minigames/frame/lobby/MinigamesPopup.h"

#include "app/App.h"
#include "app/AppConfigs.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/player/Prefs.h"
#include "app/start/Bootstrapper.h"
#include "common/Localization.h"
#include "engine/ui/controls/Slider.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "minigames/frame/MinigameManager.h"
#include "minigames/frame/MinigamePacks.h"
#include "net/PanelryNetworkedButton.h"
#include "net/downloads/DLCManager.h"
#include "ui/popups/WGMessagePopup.h"
#include "ui/windows/Doors.h"
#include "ui/windows/KVQWindow.h"

namespace KVQ::Minigames {

// ---- the list ----

DESCRIBE(MinigamesPopup, Component) {
  REQUIRED(MinigameButtonMoldkit, buttonsParent, englishNote);
}

// Registered once at program start, so the list comes back after a mini-game without the game
// knowing of it.
static const Step backInTheLobby(kWordGames, Bootstrapper::MinigameLeft(), 0,
                                 [] { MetaGame().ShowPanelryMonolith<MinigamesPopup>(); });

// Whoever came to a game by a link, or has played it, keeps it at any level.
static bool IsOffered(const MiniGame& row) {
  // A row with "framework" in its id, in any letter case, is not listed even when it is enabled.
  if (!row.enabled || Contains(ToLower(row.id), "framework")) return false;
  return row.UnlockLevel() <= MetaGame().PlayerLevel() ||
         row.deeplinkIndex == Bootstrapper::DeeplinkedWhichMinigame() || Prefs::HasKey(row.id);
}

void MinigamesPopup::Setup() {
  englishNote->SetActive(MetaGame().GetCurrentLanguage() != "en");
  for (const MiniGame& row : App::Configuration()->minigamesConfig->minigames) {
    if (!IsOffered(row)) continue;
    SceneObject* const card = SceneObject::Copy(MinigameButtonMoldkit, buttonsParent);
    card->SetName(row.id);
    MinigameButton* const button = myButtons.emplace_back(card->Get<MinigameButton>());
    // The card takes whatever icon is there now; the fetch below sets it again by the sprite's
    // name once the pack has arrived.
    button->Setup(row.id, row.deeplinkIndex, row.UnlockLevel(), MinigamePacks::Icon(row.sprite),
                  row.name, this);
    // The icons may still be on their way.
    MinigamePacks::Fetch(MinigamePacks::kFramework, {button, [button, name = row.sprite](bool) {
                                                       button->ShowIcon(MinigamePacks::Icon(name));
                                                     }});
  }
}

void MinigamesPopup::ToggleLoading(bool isLoading) {
  someMinigameLoading = isLoading;
  // This reaches the card that is loading as well, so it cannot be tapped again either.
  for (const MinigameButton* const button : myButtons) button->ToggleInteractable(!isLoading);
}

int MinigamesPopup::GetRequiredLevelFromKnobs(std::string_view name) const {
  return knobsData[name]["req_lvl"].Int();
}

// ---- one game in it ----

DESCRIBE(MinigameButton, Component) {
  REQUIRED(minigameName, minigameButton, minigameIcon, noIcon, DLCButtonImage, spinningAnimation,
           rankSlider, rankSliderFill, rankText);
}

// The list gives way to a message and comes back after it, both before other windows that wait.
static WGMessagePopup* MessageInBetween(const Component& list) {
  // The message takes its way back from the list, so it has to be shown before the list is closed.
  auto* const message = Visit{.showNext = true, .back = WayBack(&list)}.Show<WGMessagePopup>();
  KVQWindow::CloseWindow(list.object());
  return message;
}

std::string MinigameButton::pack() const {
  // Looked up by myGameName, which must therefore be set and name a row of the configuration.
  return App::Configuration()->minigamesConfig->GetMiniGameById(myGameName)->dlcPack;
}

void MinigameButton::Setup(std::string_view gameName, int minigameIndex, int, SpriteRef gameIcon,
                           std::string_view displayGameName, MinigamesPopup* parentPopup) {
  myParentPopup = parentPopup;
  index = minigameIndex;
  myGameName = gameName;
  minigameName->SetText(displayGameName);
  ShowIcon(gameIcon);
  minigameButton->OnConnectionClick.Set(this, &MinigameButton::OnNetworkedButtonResult);
  minigameButton->clicked.Add(this, &MinigameButton::OnMyButtonClick);
  // Comes after myGameName is set, because pack() depends on it. The answer is taken once here and
  // not refreshed while the card lives.
  isLoaded = DLCManager::IsAssetAvailable(pack());
  DLCButtonImage->SetActive(!isLoaded);
  spinningAnimation->SetActive(false);
  UpdateSliderToRank(MinigameManager::LoadMiniGameData(gameName));
}

void MinigameButton::ShowIcon(SpriteRef icon) const {
  // The placeholder shows exactly when there is no icon. It is set first because the next line
  // moves the icon away.
  noIcon->SetActive(!icon);
  minigameIcon->SetSprite(std::move(icon));
}

void MinigameButton::UpdateSliderToRank(const MinigamePlayerData& mgPlayerData) const {
  const MinigameLevelRank rank{.rankName =
                                   MinigameLevelRank::RankIndexToName(mgPlayerData.rankIndex)};
  // With rankIndex 1 and checkpointLevel 25, three checkpoints are done: the text is the local
  // name of Gold in capitals and "III", and the slider stands at 3/7. With none done the numeral
  // is still "I", since RomanNumeralize starts there.
  rankText->SetText(
      Format("{0} {1}", ToUpper(rank.LocalName()),
             MinigamesUtils::RomanNumeralize(mgPlayerData.GetCheckpointsCompletedInRank())));
  rankSlider->SetValue(mgPlayerData.LevelsForNextRank());
  rankSliderFill->SetColor(rank.Color());
}

bool MinigameButton::IsLoading() const {
  // The card's own flag counts only while the list's flag is up too, so clearing the list's flag
  // frees every card. A card without a list goes by its own flag alone.
  return isLoading && (!myParentPopup || myParentPopup->someMinigameLoading);
}

void MinigameButton::SetIsLoading(bool value) {
  isLoading = value;
  if (myParentPopup) myParentPopup->ToggleLoading(value);
}

void MinigameButton::ToggleInteractable(bool value) const {
  minigameButton->SetInteractable(value);
}

// What is on the device starts without a word from the network.
void MinigameButton::OnMyButtonClick() {
  // A game that is not on the device is left to OnNetworkedButtonResult, which can tell whether a
  // download is possible.
  if (IsLoading() || !isLoaded) return;
  // The connection result of this same tap may still come; without its listener it cannot start
  // the game a second time.
  minigameButton->OnConnectionClick.Clear();
  SetIsLoading(true);
  PlayGame(true);
}

void MinigameButton::OnNetworkedButtonResult(bool connected) {
  // Asks the list's flag and not the card's own, so a download begun on any card blocks this one.
  if (myParentPopup->someMinigameLoading) return;
  // A game on the device needs no connection, so this stands before the offline message.
  if (isLoaded) return OnMyButtonClick();
  if (!connected) return WGMessagePopup::TellOfflineIn(MessageInBetween(*myParentPopup));
  spinningAnimation->SetActive(true);
  DLCButtonImage->SetActive(false);
  SetIsLoading(true);
  // PlayGame gets the outcome of the fetch as its argument, so a failed download ends in the
  // message there.
  MinigamePacks::Fetch(pack(), {this, &MinigameButton::PlayGame});
}

void MinigameButton::PlayGame(bool loaded) {
  Bootstrapper& gate = *Bootstrapper::Instance();
  // Another scene is already on its way; the list is unlocked again instead of starting a second
  // load.
  if (gate.IsLoadingScene()) return SetIsLoading(false);
  spinningAnimation->SetActive(false);
  if (loaded) return gate.HandlePlayMinigame(index);
  WGMessagePopup::TellIn(
      MessageInBetween(*myParentPopup), Localization::Localize("unavailable_upper", "UNAVAILABLE"),
      Localization::Localize("minigames_not_loaded",
                             "This game could not be loaded. Please try again."));
}

}  // namespace KVQ::Minigames
