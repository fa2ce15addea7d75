#pragma once
// The invitation window of games with friend codes: the player can also type a friend's code, and a
// track shows the three chests that his own friends fill. One that is full opens when it is seen.

#include "engine/ui/Sprites.h"
#include "social/invites/WGInvite.h"

#include <string>
#include <vector>

class CurrencyCollectAnimationInstantiator;
class ExtraProgress;

class WGInviteV2 : public WGInvite {
 public:
  static constexpr float CHEST_SCALE_0 = 0.25f, CHEST_SCALE_DURATION = 1, CHEST_SCALE_DELAY = 2;

  Ref<Button> m_whatsAppBtn, m_enterFriendCode;
  Ref<Label> m_textRewardChest;
  Ref<ExtraProgress> m_invitesProggression;
  Ref<Label> ownCodeText;
  Ref<SceneObject> copiedNote;

  Ref<SceneObject> m_enterCodeSection;
  Ref<TextField> m_enterCodeInput;
  Ref<Button> m_enterCodeButton;
  Vec2 m_inputOffset;  // of the section, out of the keyboard's way

  Ref<SceneObject> m_MessageSection;
  Ref<Label> m_MessageTitleText, m_ErrorTitleText, m_MessageSectionText;
  Ref<Button> m_MessageSectionButton, m_MessageCloseButton;

  Ref<SceneObject> chestGO, closedChest, openedChest;  // the large one
  Ref<Label> chestAmount;
  Ref<CurrencyCollectAnimationInstantiator> chestCoinAnim;
  std::vector<Ref<Image>> chestImages;
  std::vector<SpriteRef> bronzeChestTextures, silverChestTextures, goldChestTextures;  // one each
  std::vector<Ref<SceneObject>> progressChestGO;  // on the track, by tier
  std::vector<Ref<Label>> progressChestText;

  void SetStatus(WGInviteStatus status) override;
  void ShowInvite() { SetStatus(WGInviteStatus::INVITE); }

  void OnCreated() override;
  void OnStart() override;

 protected:
  void OnMoreButtonClicked() override;
  void OpenAndInitInviteSection() override;

 private:
  void DrawTrack();
  Routine ShowCollectTierReward();
  void OnWhatsAppClick();
  void OpenAndInitEnterSection();
  void OnCodeValueInputChanged(const std::string& value);
  void OnCodeInputEndEdit(const std::string& value);
  void UpdateInputPos();
  void OnEnterCodeButtonClicked();
  void OnEnterCodeResponse(const std::string& answer);

  std::string InviteCode;  // as typed
  Vec2 enterCodePosition;
  bool started_ = false, codeUnderWay_ = false;
  WGInviteStatus afterMessage_ = WGInviteStatus::INVITE;
  RoutineHandle opening_;
};
