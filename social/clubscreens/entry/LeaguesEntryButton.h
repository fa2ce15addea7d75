#pragma once
// The clubs' button of the lobby and of a level. It shows the player's club and whether coins wait
// there, pays the day's reward in a level, and otherwise opens the clubs.

#include "engine/data/Decimal.h"
#include "engine/scene/Component.h"

class AvatarConfig;
class PanelryNetworkedButton;

namespace KVQ::Social::Leagues {

class WGLeaguesLoadingPopup;

class LeaguesEntryButton : public Component {
 public:
  Ref<PanelryNetworkedButton> networkedButton;
  bool gameButton = false;     // in a level
  bool disablesButton = true;  // hidden while the clubs are not available
  bool displayLeagueName = true;
  Ref<Label> labelText;  // optional
  Ref<Image> clubAvatarImage;
  Ref<Image> defaultImage;                  // optional
  Ref<SceneObject> rewardAvailableTooltip;  // optional
  Ref<SceneObject> rewardIcon;              // the coin on it
  Ref<AvatarConfig> guildAvatarHandler;     // none: the usual crests
  // For screens that hide themselves while the player is in the clubs.
  Event<> onLeaguesEntryAction;
  Action onExitLeaguesAction;

  PanelryNetworkedButton* getButton() const;
  void CheckActive();
  void UpdateButtonUI();
  void OnConnectionClick(bool connected);
  void OnCollectDailyAnimationComplete();

  void OnCreated() override;
  void OnStart() override { CheckActive(); }

 private:
  void ShowClub();
  void Enter();
  void OnEntered(WGLeaguesLoadingPopup* popup);
  void FollowTeaser(Decimal& amount);
  Routine CollectDailyReward();

  bool showingFreeCoins = false, showingDailyReward = false;
  bool playingEffect = false;
  Vec2 iconPlace_;
};

}  // namespace KVQ::Social::Leagues
