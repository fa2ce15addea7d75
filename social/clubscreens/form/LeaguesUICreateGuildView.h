#pragma once
// The form of a club: crest, name, motto and who may join. It founds a new club with its button, or
// edits the player's own and saves each change at once.

#include "engine/data/Decimal.h"
#include "engine/scene/Component.h"

#include <string>

namespace KVQ::Social::Leagues {

class Dropdown;

class LeaguesUICreateGuildView : public Component {
 public:
  bool editClubMode = false;
  Ref<Label> clubImageLabel, nameInputLabel, vipReqLabel, inviteOnlyLabel;
  Ref<Image> clubImage;
  Ref<SceneObject> avatarPicker;
  Ref<TextField> nameInputField;
  Ref<TextField> mottoInputField;  // optional
  Ref<Dropdown> vipReqDropdown;    // the golden currency that a newcomer must have
  Ref<Dropdown> inviteOnlyDropDown;
  Ref<Button> createClubButton;
  Ref<Label> createClubCostText;
  Event<const std::string&> showMessageFlyout;  // without a listener, the game's own flyout tells

  void ShowAvatarPicker() { avatarPicker->SetActive(true); }
  void OnClubNameChanged(const std::string& nameImputString);
  void OnClubMottoChanged(const std::string& mottoInputChanged);
  void OnClubImageChanged();
  void OnClubReqChanged(int valueSelected);
  void OnClubInviteChange(int valueSelected);
  void SubmitClubEdit();
  void CreateClubButtonPressed();

  void OnLocalize();
  void OnEnabled() override;
  void OnStart() override;

 private:
  void PopulateVipReqOptions();
  void PopulateInviteOnlyOptions();
  void PopulateCurrentClubData();
  void SaveMyClub();
  void ShowCost();
  void FoundClub();
  void TellWhyNotFounded();
  void Tell(const std::string& message);

  int clubImageId = -1;
  std::string clubName, clubMotto;
  bool clubInviteReq = false;
  Decimal clubReqAmount;
};

}  // namespace KVQ::Social::Leagues
