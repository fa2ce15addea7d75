#include "social/invites/WGInvite.h"

#include "app/App.h"
#include "app/AppConfigs.h"
#include "app/econ/CurrencyController.h"
#include "app/econ/GameEcon.h"
#include "common/AmountText.h"
#include "common/Localization.h"
#include "common/coins/GridCoinCollectAnimationInstantiator.h"
#include "economy/counters/CurrencyStatView.h"
#include "engine/scene/Type.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "net/NetworkConnectivityPinger.h"
#include "social/invites/WGInviteManager.h"
#include "ui/windows/Doors.h"
#include "ui/windows/KVQWindow.h"

using This = WGInvite;
using enum This::WGInviteStatus;
static const auto described = Describe<This, Component>("WGInvite")
                                  .Required("m_inviteSection", &This::m_inviteSection)
                                  .Required("m_emailBtn", &This::m_emailBtn)
                                  .Required("m_textBtn", &This::m_textBtn)
                                  .Required("m_moreBtn", &This::m_moreBtn)
                                  .Required("m_eachRewordTxt", &This::m_eachRewordTxt)
                                  .Required("m_text_info", &This::m_text_info)
                                  .Required("m_sentSection", &This::m_sentSection)
                                  .Required("m_sentOKBtn", &This::m_sentOKBtn)
                                  .Required("m_sentTextInfoTxt", &This::m_sentTextInfoTxt)
                                  .Required("m_collectSection", &This::m_collectSection)
                                  .Required("m_collectBtn", &This::m_collectBtn)
                                  .Required("m_collectCoinAmoutTxt", &This::m_collectCoinAmoutTxt)
                                  .Field("coinsAnim", &This::coinsAnim);

static constexpr std::string_view kSending = "sending", kDailyBonus = "DueDailyBonus";

void This::OnCreated() {
  const std::string& game = App::Configuration()->appConfig->gameName;
  m_eachReward = App::getGameEcon()->FInviterCoinsReward;
  m_eachRewordTxt->SetText(AmountText(m_eachReward));
  m_text_info->SetText(Format(Localization::Localize("invite_info"), game));
  m_sentTextInfoTxt->SetText(
      Format(Localization::Localize("invite_sent_info",
                                    "Receive your reward when your friend downloads {0} from your "
                                    "link and plays {1} levels!"),
             game, App::getGameEcon()->FInviterLevelComplete));
}

void This::OnStart() {
  m_emailBtn->clicked.Add(this, &This::OnEmailButtonClicked);
  m_textBtn->clicked.Add(this, &This::OnTextButtonClicked);
  m_moreBtn->clicked.Add(this, &This::OnMoreButtonClicked);
  m_sentOKBtn->clicked.Add(this, &This::Close);
  m_collectBtn->clicked.Add(this, &This::OnCollectButtonClicked);
}

void This::Close() {
  KVQWindow::CloseWindow(object());
}

// Not when the window only goes with its scene or with the game.
void This::OnDisabled() {
  if (!object()->active() && !App::IsQuitting() && Doors::Offers(kDailyBonus, Visit::Button))
    Doors::Open(kDailyBonus);
}

// ---- sections ----

void This::SetStatus(WGInviteStatus status) {
  m_status = status;
  for (SceneObject* const section : {m_inviteSection, m_sentSection, m_collectSection})
    section->SetActive(false);
  if (status == SENT)
    OpenAndInitSentInviteSection();
  else if (status == COLLECT)
    OpenAndInitCollectSection();
  else
    OpenAndInitInviteSection();
}

void This::OpenAndInitInviteSection() {
  m_inviteSection->SetActive(true);
}

void This::OpenAndInitSentInviteSection() {
  m_sentSection->SetActive(true);
}

void This::OpenAndInitCollectSection() {
  m_collectSection->SetActive(true);
  if (auto* const counter =
          dynamic_cast<CurrencyStatView*>(coinsAnim ? coinsAnim->StatView() : nullptr))
    counter->autoUpdate = false;
  m_collectBtn->SetInteractable(true);
  m_collectCoinAmoutTxt->SetText(AmountText(WGInviteManager::Instance()->RewardCoinsCount()));
}

// ---- sending ----

void This::OnEmailButtonClicked() {
  Send(&WGInviteManager::SendEmail);
}

void This::OnTextButtonClicked() {
  Send(&WGInviteManager::SendText);
}

void This::OnMoreButtonClicked() {
  Send(&WGInviteManager::ShareMore);
}

void This::Send(void (WGInviteManager::*channel)()) {
  if (HasTimer(kSending) || !HasLink()) return;
  (WGInviteManager::Instance()->*channel)();
  After(1, kSending, {this, &This::SetToSentStatus});
}

void This::SetToSentStatus() {
  SetStatus(SENT);
  WGInviteManager::SetInviteSent();
}

bool This::HasLink() {
  if (WGInviteManager::Instance()->MemberId() != 0 || NetworkConnectivityPinger::Connected())
    return true;
  LeaveForLackOfInternet();
  return false;
}

void This::LeaveForLackOfInternet() {
  WGInviteManager::Instance()->ShowNoInternetPopup();
  Close();
}

// ---- collecting ----

void This::OnCollectButtonClicked() {
  WGInviteManager& manager = *WGInviteManager::Instance();
  m_collectBtn->SetInteractable(false);
  const int coins = manager.RewardCoinsCount();
  manager.RewardInviteSuccessfull();
  if (!coinsAnim) return Close();
  const Decimal balance = CurrencyController::GetBalance();
  coinsAnim->OnCompleteCallback = Action(this, &This::Close);
  coinsAnim->SetCoinStartPosition(m_collectCoinAmoutTxt->object()->parent()->worldPosition());
  coinsAnim->Play(balance - coins, balance);
}
