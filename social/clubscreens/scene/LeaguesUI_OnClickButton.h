#pragma once
// What the plain buttons of the clubs' scene do. Each stands on the object of its button.

#include "engine/scene/Component.h"

namespace KVQ::Social::Leagues {

class LeaguesUI_OnClickButton : public Component {
 public:
  void OnStart() override;

 protected:
  virtual void OnClickAction();
};

class LeaguesUI_ShowHasClubButton : public LeaguesUI_OnClickButton {
  void OnClickAction() override;
};

class LeaguesUI_ShowNoClubButton : public LeaguesUI_OnClickButton {
  void OnClickAction() override;
};

class LeaguesUI_ShowTierStandingsButton : public LeaguesUI_OnClickButton {
  void OnClickAction() override;
};

class LeaguesUI_ShowTierRewardsButton : public LeaguesUI_OnClickButton {
  void OnClickAction() override;
};

// For a member it opens the club's options instead.
class LeaguesUI_ShowLeaguesHelpButton : public LeaguesUI_OnClickButton {
 public:
  bool showLeaguesHelp = false;  // the help for members, too

 private:
  void OnClickAction() override;
};

class LeaguesUI_UnloadSceneButton : public LeaguesUI_OnClickButton {
  void OnClickAction() override;
};

}  // namespace KVQ::Social::Leagues
