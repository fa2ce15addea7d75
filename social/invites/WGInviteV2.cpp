/*
 * Runs a window that shows one section at a time: inviting, sent, collecting, entering a friend's
 * code, or a message. SetStatus hides the sections, stops a chest that is opening and fills the
 * new section. The invite section draws the chest track and, when a tier is full, starts the
 * routine that shows the chest, collects its reward and returns here. A typed code goes from the
 * text field to InviteCode and on to WGInviteManager, and its answer appears in the message
 * section, whose button leads to afterMessage_.
 */
#include "social/invites/WGInviteV2.h"

#include "app/App.h"
#include "app/AppConfigs.h"
#include "app/timing/FrameSkipper.h"
#include "common/AmountText.h"
#include "common/Localization.h"
#include "common/meters/ExtraProgress.h"
#include "economy/counters/CurrencyCollectAnimationInstantiator.h"
#include "engine/scene/Type.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/TextField.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "net/JsonApiRequester.h"
#include "social/invites/InviteEcon.h"
#include "social/invites/WGInviteManager.h"

#include <algorithm>

using enum WGInviteV2::WGInviteStatus;
DESCRIBE(WGInviteV2, WGInvite) {
  REQUIRED(m_whatsAppBtn, m_enterFriendCode, m_textRewardChest, m_invitesProggression, ownCodeText,
           copiedNote, m_enterCodeSection, m_enterCodeInput, m_enterCodeButton, m_MessageSection,
           m_MessageTitleText, m_ErrorTitleText, m_MessageSectionText, m_MessageSectionButton,
           m_MessageCloseButton, chestGO, closedChest, openedChest, chestCoinAnim, chestAmount);
  FIELDS(m_inputOffset, chestImages, bronzeChestTextures, silverChestTextures, goldChestTextures,
         progressChestGO, progressChestText);
  FUNCTIONS(ShowInvite);
}

static WGInviteManager& Manager() {
  return *WGInviteManager::Instance();
}

static int Levels() {
  return InviteEcon::Get().FInviterLevelComplete;
}

void WGInviteV2::OnCreated() {
  m_eachRewordTxt->SetText(ToText(InviteEcon::Get().FInviterCoinsReward));
  m_text_info->SetText(
      Format(Localization::Localize("inviter_v2_invitewin_fineprint",
                                    "Friend must complete {0} levels for your reward"),
             Levels()));
  m_sentTextInfoTxt->SetText(
      Format(Localization::Localize("inviter_v2_sent_text",
                                    "Receive your reward when your friend downloads {0} from your "
                                    "link or enters your friend code and plays {1} levels!"),
             App::Configuration()->appConfig->gameName, Levels()));
  enterCodePosition = m_enterCodeSection->anchored();

  m_enterFriendCode->clicked.Add(this, [this] { SetStatus(ENTER); });
  m_whatsAppBtn->clicked.Add(this, &WGInviteV2::OnWhatsAppClick);
  m_enterCodeButton->clicked.Add(this, &WGInviteV2::OnEnterCodeButtonClicked);
  m_enterCodeInput->changed.Add(this, &WGInviteV2::OnCodeValueInputChanged);
  m_enterCodeInput->submitted.Add(this, &WGInviteV2::OnCodeInputEndEdit);
  m_MessageSectionButton->clicked.Add(this, [this] { SetStatus(afterMessage_); });
  m_enterCodeSection->Add<FrameSkipper>()->updateLogic = Action(this, &WGInviteV2::UpdateInputPos);
}

// The status is set while the window still waits in its queue, where no chest can open.
void WGInviteV2::OnStart() {
  WGInvite::OnStart();
  // Set before ShowInvite, since OpenAndInitInviteSection opens a chest only once this is true.
  // The status is already INVITE here, so the section is filled again without the scale effect.
  started_ = true;
  if (m_status == INVITE) ShowInvite();
}

void WGInviteV2::SetStatus(WGInviteStatus status) {
  // Compared before m_status is overwritten. Only a real change of section in a started window
  // gets the short scale from 0.9 to 1; setting the same status again just refills it.
  const bool turns = started_ && status != m_status;
  m_status = status;
  // A chest still opening is dropped with its routine. If that happens before the collecting step,
  // the tier is still full and the next visit to the invite section opens it again.
  opening_.Stop();
  chestGO->SetActive(false);
  SceneObject* const sections[] = {m_inviteSection, m_sentSection, m_collectSection,
                                   m_enterCodeSection, m_MessageSection};  // as the statuses
  for (SceneObject* const section : sections) section->SetActive(false);
  if (turns)
    Tween::Scale(sections[static_cast<int>(status)], 1.f, 0.2f)
        .From(Vec2{0.9f, 0.9f})
        .SetEase(Ease::kOutBack);
  switch (status) {
    case INVITE:
      return OpenAndInitInviteSection();
    case SENT:
      return OpenAndInitSentInviteSection();
    case COLLECT:
      return OpenAndInitCollectSection();
    case ENTER:
      return OpenAndInitEnterSection();
    case MESSAGE:
      return m_MessageSection->SetActive(true);
  }
}

// ---- inviting ----

void WGInviteV2::OpenAndInitInviteSection() {
  WGInvite::OpenAndInitInviteSection();
  const bool whatsApp = WGInviteManager::IsWhatsAppInstalled();
  m_whatsAppBtn->object()->SetActive(whatsApp);
  m_emailBtn->object()->SetActive(!whatsApp);
  ownCodeText->SetText(Format(Localization::Localize("my_friend_code", "My Friend code is: {0}"),
                              Manager().MemberId() == 0 ? "…" : Manager().InviteCode()));
  DrawTrack();
  if (started_ && Manager().TierRewardAvailable()) opening_ = StartRoutine(ShowCollectTierReward());
}

void WGInviteV2::OnWhatsAppClick() {
  Send(&WGInviteManager::SendWhatsApp);
}

void WGInviteV2::OnMoreButtonClicked() {
  if (!HasLink()) return;
  Manager().CopyToClipboard();
  copiedNote->SetActive(true);
  After(1.5f, "copied", [this] { copiedNote->SetActive(false); });
}

// ---- chests ----

void WGInviteV2::DrawTrack() {
  const int friends = Manager().InvitesCollected(), target = Manager().NextTargetTierInvites();
  // The track is as long as the Gold target, and each chest stands at its own target's share of
  // it: with Gold at 20, a Bronze target of 5 gives an anchor of 0.25. The clamp keeps a larger
  // target on the track.
  const auto whole =
      static_cast<float>(WGInviteManager::TargetOf(WGInviteManager::TierReward::Gold));
  m_invitesProggression->target = whole;
  m_invitesProggression->SetCurrent(static_cast<float>(friends));
  const int missing = std::max(0, target - friends);
  m_textRewardChest->SetText(Format(
      Localization::Localize("inviter_v2_invitewin_progress",
                             "Invite {0} more people to open the next Reward Chest",
                             "Invite {0} more person to open the next Reward Chest", missing),
      missing));

  // This has to be a valid index into the texts, as at() throws for one beyond the list.
  const auto next = static_cast<size_t>(Manager().NextTier());
  progressChestText.at(next)->SetText(Format("{0}/{1}", friends, target));
  for (size_t tier = 0; tier < progressChestGO.size(); ++tier) {
    const auto place = static_cast<float>(
        WGInviteManager::TargetOf(static_cast<WGInviteManager::TierReward>(tier)));
    progressChestGO[tier]->SetAnchor({std::clamp(place / whole, 0.f, 1.f), 0.5f});
    progressChestGO[tier]->SetActive(tier >= next);
    progressChestText.at(tier)->object()->parent()->SetActive(tier == next);
  }
}

// Plays for about four seconds: one to grow the chest, one with it open, then two (1.8 waiting,
// 0.2 fading) while the coins play. The tier is collected only after the first two, so stopping
// the routine earlier collects nothing.
Routine WGInviteV2::ShowCollectTierReward() {
  const WGInviteManager::TierReward tier = Manager().NextTier();
  const std::vector<SpriteRef>& textures =
      tier == WGInviteManager::TierReward::Bronze   ? bronzeChestTextures
      : tier == WGInviteManager::TierReward::Silver ? silverChestTextures
                                                    : goldChestTextures;
  // Each texture list needs at least as many sprites as there are chest images, or at() throws.
  for (size_t i = 0; i < chestImages.size(); ++i) chestImages[i]->SetSprite(textures.at(i));
  SceneObject* const small = progressChestGO.at(static_cast<size_t>(tier));
  small->SetActive(false);
  closedChest->SetActive(true);
  openedChest->SetActive(false);
  // Tweens left from an opening that was cut short would pull against the new ones.
  Tween::KillAll(chestGO);
  chestGO->SetActive(true);
  chestGO->SetWorldPosition(small->worldPosition());
  chestGO->SetScale(CHEST_SCALE_0);
  Tween::Scale(chestGO, 1.f, CHEST_SCALE_DURATION);
  Tween::Move(chestGO, {}, CHEST_SCALE_DURATION);
  co_await Seconds(CHEST_SCALE_DURATION);

  // Read before the tier is collected, so the label and the coins show the same amount even if the
  // manager then moves on to the next tier.
  const int reward = Manager().NextTargetTierReward();
  chestAmount->SetText("+" + AmountText(reward));
  closedChest->SetActive(false);
  openedChest->SetActive(true);
  co_await Seconds(1);

  Manager().CollectNextTierReward();
  chestCoinAnim->PlayGain(reward);
  constexpr float kFade = 0.2f;
  co_await Seconds(CHEST_SCALE_DELAY - kFade);
  co_await Tween::Alpha(chestGO, 0, kFade);
  // The handle is let go first: ShowInvite reaches opening_.Stop() in SetStatus, which would
  // otherwise act on this very routine. The track is then redrawn, and a further full tier starts
  // its own opening.
  opening_ = {};
  ShowInvite();
}

// ---- a friend's code ----

void WGInviteV2::OpenAndInitEnterSection() {
  m_enterCodeInput->SetText("");
  OnCodeInputEndEdit("");
  m_enterCodeSection->SetActive(true);
}

void WGInviteV2::OnCodeValueInputChanged(const std::string& value) {
  const std::string code = ToUpper(value);
  // Read before SetText replaces the text and put back as an empty selection, so typing in the
  // middle of a code goes on where it was.
  const int caret = m_enterCodeInput->caret();
  m_enterCodeInput->SetText(code);
  m_enterCodeInput->Select(caret, caret);
  OnCodeInputEndEdit(code);  // a tap on the button ends the editing, so it must be ready by then
}

void WGInviteV2::OnCodeInputEndEdit(const std::string& value) {
  // Kept in capitals, so the manager gets the same code however it was typed. The button stays off
  // for an empty code and while an earlier one awaits its answer.
  InviteCode = ToUpper(value);
  m_enterCodeButton->SetInteractable(!InviteCode.empty() && !codeUnderWay_);
}

void WGInviteV2::UpdateInputPos() {
  // The goal is worked out from the stored resting place each time, so the offset does not add up
  // over repeated calls.
  Tween::MoveAnchored(m_enterCodeSection,
                      enterCodePosition + (m_enterCodeInput->focused() ? m_inputOffset : Vec2{}),
                      0.2f);
}

void WGInviteV2::OnEnterCodeButtonClicked() {
  if (InviteCode.empty()) return;
  // A player who is already invited gets the same message as for a repeated code, without a
  // request.
  if (WGInviteManager::isInvited()) return OnEnterCodeResponse("exist");
  if (!App::ApiRequester()->Reachable()) return LeaveForLackOfInternet();
  m_enterCodeButton->SetInteractable(false);
  // The player can go on typing while the answer is awaited, and OnCodeInputEndEdit would turn the
  // button on again without this flag.
  codeUnderWay_ = true;
  Manager().SentInviteCode(InviteCode, {this, &WGInviteV2::OnEnterCodeResponse});
}

void WGInviteV2::OnEnterCodeResponse(const std::string& answer) {
  // The word for success must match exactly, while "exist" may stand anywhere in the answer;
  // whatever fits neither is shown as an invalid code. After that one the message button leads
  // back to an emptied entry section, after the others to the invite section.
  const bool accepted = answer == "success", again = Contains(answer, "exist");
  codeUnderWay_ = false;
  afterMessage_ = accepted || again ? INVITE : ENTER;
  m_enterCodeButton->SetInteractable(true);
  SetStatus(MESSAGE);
  m_ErrorTitleText->object()->SetActive(!accepted);
  m_MessageTitleText->object()->SetActive(accepted);
  m_MessageCloseButton->object()->SetActive(accepted);
  m_MessageSectionButton->object()->GetBelow<Label>(true)->SetText(
      accepted ? Localization::Localize("continue_upper", "CONTINUE")
               : Localization::Localize("ok_upper", "OK"));

  if (accepted) {
    m_MessageTitleText->SetText(Localization::Localize("congrats_upper", "CONGRATULATIONS!"));
    m_MessageSectionText->SetText(
        Format(Localization::Localize(
                   "inviter_v2_valid_text",
                   "Your friend will be credited for your install after you complete {0} levels!"),
               Levels()));
  } else if (again) {
    m_ErrorTitleText->SetText(
        Localization::Localize("inviter_v2_already_entered", "ALREADY ENTERED"));
    m_MessageSectionText->SetText(Localization::Localize(
        "inviter_v2_duplicate_code_text",
        "A valid friend code has already been entered. Only one friend code can be entered."));
  } else {
    m_ErrorTitleText->SetText(Localization::Localize("inviter_v2_invalid_title", "INVALID CODE"));
    m_MessageSectionText->SetText(Localization::Localize(
        "inviter_v2_invalid_text",
        "Seems like the friend code you entered is invalid. Please check and try again."));
  }
}
