#pragma once
// The ways to the running tournament, each with the player's place on it: the button of menus and
// of the card after a level, and the entry of the lobby.

#include "ui/stage/WGUnlockableUIElement.h"

class PanelryNetworkedButton;

class TournamentsButton : public Component {
 public:
  Ref<PanelryNetworkedButton> button_tournaments;
  Ref<Label> text_tournament_place;
  bool overLevelCard = false;  // it opens the standings as a flyout, without the profile
  Callback<void(bool isConnected)> ExternalClickCallback;  // in place of its own handling

  static std::string ProcessingText();
  // Whether the standings can be shown. If not, a tooltip at `button` tells why.
  static bool CanOpen(bool isConnected, SceneObject* button);

  void UpdateButton();
  void HandleButtonClicked(bool isConnected);

  void OnStart() override;
};

class UnlockableUITournaments : public WGUnlockableUIElement {
 public:
  static constexpr int kUnlockLevel = 50;

  EntryState State() const override;
  void OnNetworkedClick(bool isConnected);

  void OnCreated() override;

 protected:
  bool FeatureHidden() const override;
  int UnlockLevel() const override { return kUnlockLevel; }
};
