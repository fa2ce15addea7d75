#pragma once
// The window in which the player sends an invitation, and collects the coins for friends who have
// played far enough. One section shows at a time. Opened by WGInviteManager::ShowInvitePopup.

#include "engine/data/Decimal.h"
#include "engine/scene/Component.h"

class GridCoinCollectAnimationInstantiator;
class WGInviteManager;

class WGInvite : public Component {
 public:
  enum class WGInviteStatus { INVITE, SENT, COLLECT, ENTER, MESSAGE };

  Ref<SceneObject> m_inviteSection;
  Ref<Button> m_emailBtn, m_textBtn, m_moreBtn;
  Ref<Label> m_eachRewordTxt, m_text_info;
  Decimal m_eachReward = 300;
  Ref<SceneObject> m_sentSection;
  Ref<Button> m_sentOKBtn;
  Ref<Label> m_sentTextInfoTxt;
  Ref<SceneObject> m_collectSection;
  Ref<Button> m_collectBtn;
  Ref<Label> m_collectCoinAmoutTxt;
  Ref<GridCoinCollectAnimationInstantiator> coinsAnim;  // may be none

  WGInviteStatus Status() const { return m_status; }
  virtual void SetStatus(WGInviteStatus status);
  void Close();

  void OnCreated() override;
  void OnStart() override;
  void OnDisabled() override;

 protected:
  virtual void OnEmailButtonClicked();
  virtual void OnTextButtonClicked();
  virtual void OnMoreButtonClicked();
  virtual void OpenAndInitInviteSection();
  virtual void OpenAndInitSentInviteSection();
  virtual void OpenAndInitCollectSection();
  void Send(void (WGInviteManager::*channel)());
  // False, and the player is told, while the server has not said who he is: a link would lead to
  // nobody.
  bool HasLink();
  void LeaveForLackOfInternet();

  WGInviteStatus m_status = WGInviteStatus::INVITE;

 private:
  void SetToSentStatus();
  void OnCollectButtonClicked();
};
