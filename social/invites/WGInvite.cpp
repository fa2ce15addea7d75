/*
 * Shows one of three sections of the invitation window and turns the taps in them into calls on
 * WGInviteManager. SetStatus picks the section. The three send buttons share Send, which moves on
 * to the sent section a second later; the collect button has the manager pay and then closes the
 * window, after the coin animation if there is one. The list of friends and what is owed for them
 * stay with the manager.
 */
#include "social/invites/WGInvite.h"

#include "app/App.h"
#include "app/AppConfigs.h"
#include "common/AmountText.h"
#include "common/Localization.h"
#include "common/coins/GridCoinCollectAnimationInstantiator.h"
#include "economy/counters/CurrencyStatView.h"
#include "engine/scene/Type.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "net/NetworkConnectivityPinger.h"
#include "social/invites/InviteEcon.h"
#include "social/invites/WGInviteManager.h"
#include "ui/popups/WGMessagePopup.h"
#include "ui/windows/Doors.h"
#include "ui/windows/KVQWindow.h"

using enum WGInvite::WGInviteStatus;
DESCRIBE(WGInvite, Component) {
  REQUIRED(m_inviteSection, m_emailBtn, m_textBtn, m_moreBtn, m_eachRewordTxt, m_text_info,
           m_sentSection, m_sentOKBtn, m_sentTextInfoTxt, m_collectSection, m_collectBtn,
           m_collectCoinAmoutTxt);
  FIELDS(coinsAnim);
}

static constexpr std::string_view kSending = "sending", kDailyBonus = "DueDailyBonus";

void WGInvite::OnCreated() {
  const std::string& game = App::Configuration()->appConfig->gameName;
  m_eachReward = InviteEcon::Get().FInviterCoinsReward;
  m_eachRewordTxt->SetText(AmountText(m_eachReward));
  m_text_info->SetText(Format(Localization::Localize("invite_info"), game));
  m_sentTextInfoTxt->SetText(
      Format(Localization::Localize("invite_sent_info",
                                    "Receive your reward when your friend downloads {0} from your "
                                    "link and plays {1} levels!"),
             game, InviteEcon::Get().FInviterLevelComplete));
}

void WGInvite::OnStart() {
  m_emailBtn->clicked.Add(this, &WGInvite::OnEmailButtonClicked);
  m_textBtn->clicked.Add(this, &WGInvite::OnTextButtonClicked);
  m_moreBtn->clicked.Add(this, &WGInvite::OnMoreButtonClicked);
  m_sentOKBtn->clicked.Add(this, &WGInvite::Close);
  m_collectBtn->clicked.Add(this, &WGInvite::OnCollectButtonClicked);
}

void WGInvite::Close() {
  KVQWindow::CloseWindow(object());
}

// Being disabled does not by itself lead on to the daily bonus: the window must have been closed,
// and the door must have something to offer.
void WGInvite::OnDisabled() {
  if (KVQWindow::WasClosed(this) && Doors::Offers(kDailyBonus, Visit::Button))
    Doors::Open(kDailyBonus);
}

// ---- sections ----

void WGInvite::SetStatus(WGInviteStatus status) {
  m_status = status;
  // All sections go off first, so that a change of status never leaves two showing. ENTER and
  // MESSAGE have no section here and fall to the invitation.
  for (SceneObject* const section : {m_inviteSection, m_sentSection, m_collectSection})
    section->SetActive(false);
  if (status == SENT)
    OpenAndInitSentInviteSection();
  else if (status == COLLECT)
    OpenAndInitCollectSection();
  else
    OpenAndInitInviteSection();
}

void WGInvite::OpenAndInitInviteSection() {
  m_inviteSection->SetActive(true);
}

void WGInvite::OpenAndInitSentInviteSection() {
  m_sentSection->SetActive(true);
}

void WGInvite::OpenAndInitCollectSection() {
  m_collectSection->SetActive(true);
  if (auto* const counter =
          dynamic_cast<CurrencyStatView*>(coinsAnim ? coinsAnim->StatView() : nullptr))
    counter->autoUpdate = false;
  m_collectBtn->SetInteractable(true);
  m_collectCoinAmoutTxt->SetText(AmountText(WGInviteManager::Instance()->RewardCoinsCount()));
}

// ---- sending ----

void WGInvite::OnEmailButtonClicked() {
  Send(&WGInviteManager::SendEmail);
}

void WGInvite::OnTextButtonClicked() {
  Send(&WGInviteManager::SendText);
}

void WGInvite::OnMoreButtonClicked() {
  Send(&WGInviteManager::ShareMore);
}

void WGInvite::Send(void (WGInviteManager::*channel)()) {
  // The timer doubles as a lock: in the second before SENT is shown, further taps on the three
  // buttons do nothing, so a hasty double tap counts as one invitation.
  if (HasTimer(kSending) || !HasLink()) return;
  (WGInviteManager::Instance()->*channel)();
  After(1, kSending, {this, &WGInvite::SetToSentStatus});
}

void WGInvite::SetToSentStatus() {
  SetStatus(SENT);
  WGInviteManager::SetInviteSent();
}

bool WGInvite::HasLink() {
  // A member id that is already known is enough to go on without a connection.
  if (WGInviteManager::Instance()->MemberId() != 0 || NetworkConnectivityPinger::Connected())
    return true;
  LeaveForLackOfInternet();
  return false;
}

void WGInvite::LeaveForLackOfInternet() {
  WGMessagePopup::TellOfflineNext();
  Close();
}

// ---- collecting ----

void WGInvite::OnCollectButtonClicked() {
  WGInviteManager& manager = *WGInviteManager::Instance();
  m_collectBtn->SetInteractable(false);
  // Read before paying, since RewardInviteSuccessfull empties the list this is counted from: three
  // friends at 240 give 720 here and would give 0 afterwards. The coins are given before the
  // animation starts, which only shows them.
  const int coins = manager.RewardCoinsCount();
  manager.RewardInviteSuccessfull();
  if (!coinsAnim) return Close();
  coinsAnim->PlayGain(coins, {this, &WGInvite::Close}, m_collectCoinAmoutTxt->object()->parent());
}
