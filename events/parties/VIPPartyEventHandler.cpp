/*
 * Runs the VIP party: it makes a buyer a VIP, keeps that on the device and on the server, and
 * offers the chapter bonus to the completion card. Init joins the kept state, the server's data
 * and the player's last purchase into eventInfo, which the row, the popup and the bonus then read.
 * OnPurchaseCompleted is the one place where a purchase changes the membership. The bonus itself
 * is paid through ChapterReward, after the store's reward animations.
 */
#include "events/parties/VIPPartyEventHandler.h"

#include "app/App.h"
#include "app/NotificationCenter.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/player/Player.h"
#include "app/player/PlayerProperties.h"
#include "app/support/CompanyDevices.h"
#include "common/Localization.h"
#include "common/resources/MoldkitsFromFolder.h"
#include "economy/purchases/PurchasesHandler.h"
#include "economy/store/GameStoreUI.h"
#include "engine/data/Log.h"
#include "engine/ui/graphics/Label.h"
#include "events/frame/GameEventsManager.h"
#include "events/frame/LiveEvent.h"
#include "events/frame/kit/EventData.h"
#include "events/frame/kit/TimeLeft.h"
#include "events/frame/list/EventListItemContent.h"
#include "events/parties/PartyPopups.h"
#include "words/completion/ChapterReward.h"
#include "words/completion/CompletionHooks.h"

DESCRIBE(VIPPartyEventHandler, WGEventHandler) {}
static const LiveEvent<VIPPartyEventHandler> party(
    kWordGames, {.type = VIPPartyEventHandler::VIP_PARTY_EVENT_ID,
                 .name = LocalizedText("vip_party_upper", "VIP PARTY"),
                 .picture = "events/parties/vip",
                 .color = "#c8468c",
                 .textInLevel = false});

class EventListItemContentVipParty : public EventListItemContent {
 public:
  Ref<Label> vipStatus;

  void SetupVipStatus(bool isVIP) {
    vipStatus->SetText(isVIP ? Localization::Localize("vip_privileges_upper", "VIP PRIVILEGES")
                             : Localization::Localize("become_vip_now_upper", "BECOME VIP NOW"));
  }
};
DESCRIBE(EventListItemContentVipParty, EventListItemContent) {
  REQUIRED(vipStatus);
}

// ---- its data ----

void VIPPartyEventHandler::Init(const EventRecord& event) {
  WGEventHandler::Init(event);
  if (CompanyDevices::CompanyDevice()) Log::Warning("Player ID: ", App::Player()->id);
  GameStoreUI::OnRewardAnimationsComplete.Add(
      this, &VIPPartyEventHandler::OnAnimFinished_StorePurchaseOnChapterComplete);

  // What was bought counts even if the game was killed before the server heard of it.
  const bool known = kept_.LoadFor(*event);
  // Set before the data is parsed, so that a status from the server can overrule it: a kept VIP
  // stays one if the data has no status, and stops being one if the status says isVIP is false.
  eventInfo.isVIP = known;
  ParseEventData(*event);
  // After a kill the store may report it before the feed brings the party.
  const Player& player = *App::Player();
  // A purchase made since the party's start is counted here if no kept state shows that it was
  // counted before. Counting it saves that state, so the next start does not raise
  // LifetimeVipPartyPurchases again.
  if (!known && player.last_purchase >= event->timeStart &&
      PurchasesHandler::DeterminePackageType(player.last_item_purchased))
    OnPurchaseCompleted({});
}

// Runs at Init and again on each update of the data. An update without a status leaves the
// membership as it is.
void VIPPartyEventHandler::ParseEventData(const GameEventV2& event) {
  eventInfo.timestamp = event.serverTimestamp;
  // A fresh info supplies the usual prize of 25 coins, rather than eventInfo, which may hold the
  // amount of an earlier update.
  const VIPPartyEventInfo usual;
  const EventReward prize = EventReward::ReadFirstPrize(
      EventData::Economy(event)["reward"]["android"][ToUpper(App::Player()->playerBucket)],
      {usual.rewardType, usual.reward});
  eventInfo.rewardType = prize.type;
  eventInfo.reward = prize.amount;
  // A status that lacks the flag counts as false.
  if (event.eventData.Has("status"))
    eventInfo.isVIP = EventData(event.eventData)["status"].Get("isVIP", false);
}

// The timestamp goes along with the flag, so the update names the run it belongs to.
void VIPPartyEventHandler::UpdateProgressionToServer() {
  GameEventsManager::Instance()->PutUpdate(
      myEvent->id, Json().Set("timestamp", eventInfo.timestamp).Set("isVIP", eventInfo.isVIP));
}

// ---- buying ----

void VIPPartyEventHandler::OnPurchaseCompleted(const PurchaseModel&) {
  // A purchase after the end changes nothing. During the party each one raises the lifetime count,
  // also for a player who is a VIP already.
  if (IsEventExpired()) return;
  PlayerProperties& player = *App::Player()->properties;
  ++player.LifetimeVipPartyPurchases;
  player.Save(true);
  // Must come before the update to the server, which sends this flag.
  eventInfo.isVIP = true;
  kept_.SaveToJSON();
  UpdateProgressionToServer();
  UpdateProgress();
  // Nobody hears this yet.
  NotificationCenter::DefaultCenter()->PostNotification(nullptr, "OnChapterCompletePurchase");
}

void VIPPartyEventHandler::OnAnimFinished_StorePurchaseOnChapterComplete() {
  // Waits for the store's animations so that the bonus follows what was bought.
  ChapterReward::PayBonus();
}

// coins() and joined() use Instance without a test, so they may be asked only while running() is
// true.
static const struct : CompletionHooks::ChapterBonus {
  std::string_view moldkit() const override { return "events/parties/vipBonus"; }
  bool running() const override {
    return VIPPartyEventHandler::Instance && !VIPPartyEventHandler::Instance->IsEventExpired();
  }
  Decimal coins() const override { return VIPPartyEventHandler::Instance->GetEventInfo().reward; }
  bool joined() const override { return VIPPartyEventHandler::Instance->GetEventInfo().isVIP; }
  bool isJoinedBy(const PurchaseModel& purchase) const override {
    // Any package type that the purchases handler recognises makes a VIP, not one certain product.
    return PurchasesHandler::DeterminePackageType(purchase.id);
  }
  std::string_view trackedAs() const override { return "VIP Party Bonus"; }
  void open(Action back) const override {
    VIPPartyEventHandler::TrackPurchase(TrackerPurchasePoints::Chapter_Complete_VIP_Party_UI);
    // With true the store opens above the card, and the card's action runs when the store closes,
    // not when this popup does.
    if (auto* const popup = MetaGame().ShowPanelryFlyOut<WGVipPartyEventInfoPopup>())
      popup->Init(true, std::move(back));
  }
} vipChapters;
static const CompletionHooks::BonusEntry vipChapterBonus(kWordGames, 10, vipChapters);

// ---- buttons and row ----

std::string VIPPartyEventHandler::GetEventRemainingTime() {
  return TimeLeft::Ticking(GetTimeLeft());
}

void VIPPartyEventHandler::LoadEventListItemContent(MoldkitsFromFolder& loader) {
  // The row is given the membership as it stands when the row is loaded.
  if (auto* const row = loader.LoadStrictlyTypeNamedMoldkit<EventListItemContentVipParty>())
    row->SetupVipStatus(eventInfo.isVIP);
}

void VIPPartyEventHandler::ShowVipPartyEventInfoPopup() {
  MetaGame().ShowPanelryMonolith<WGVipPartyEventInfoPopup>();
}

void VIPPartyEventHandler::OnMainMenuButtonPressed(bool) {
  ShowVipPartyEventInfoPopup();
  // The store reads this point when its button is pressed, so it can be set after the popup has
  // opened.
  TrackPurchase(TrackerPurchasePoints::Lobby_VIP_Party_Button);
}

void VIPPartyEventHandler::OnGameButtonPressed(bool) {
  ShowVipPartyEventInfoPopup();
  TrackPurchase(TrackerPurchasePoints::Game_VIP_Party_Button);
}
