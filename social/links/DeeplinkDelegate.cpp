/*
 * Makes passes over the queue of links and carries out what they say. Requests from the start, a
 * return to the game or the consent popup are gathered by QueryDeeplinkComponent into one delayed
 * DoDeeplinkLogic. That takes at most one link, lets Follow open, give and pass on what it holds,
 * and then lets Route choose the scene, which happens without a link too. Give is shared by fresh
 * links and by receipts that arrive with a save. Static answers at file level tell the window and
 * award code when a scene change or an award is still on its way.
 */
#include "social/links/DeeplinkDelegate.h"

#include "app/App.h"
#include "app/AppConfigs.h"
#include "app/NotificationCenter.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/due/Orders.h"
#include "app/due/Receipts.h"
#include "app/player/Deeds.h"
#include "app/player/Player.h"
#include "app/scenes/SceneDictator.h"
#include "app/start/Bootstrapper.h"
#include "app/support/KnobsModel.h"
#include "app/timing/AsyncExecution.h"
#include "device/apps/SharePlugin.h"
#include "device/consent/WGUserConsentPopup.h"
#include "device/notifications/TappedNotification.h"
#include "device/support/HelpshiftPlugin.h"
#include "device/update/WGUpdatePromptPopup.h"
#include "economy/ads/AdsManager.h"
#include "features/awards/AwardController.h"
#include "net/tracking/TrackingComponent.h"
#include "social/links/DeeplinkComponent.h"
#include "ui/windows/StartPopups.h"
#include "ui/windows/WGWindowManager.h"

DESCRIBE(DeeplinkDelegate, Component) {
  Function(WGUserConsentPopup::GDPRConsented, &DeeplinkDelegate::GDPRConsented);
}

std::string DeeplinkDelegate::GetStoreURL() {
  return KnobsModel::getUpdatePromptConfiguration()["android_url"].Text();
}

// ---- what asks for a pass ----

void DeeplinkDelegate::InitKestrelSingleton() {
  object()->Survive();
  if (App::Player()->properties->ShouldShowGdprConsent())
    NotificationCenter::DefaultCenter()->AddObserver(this, WGUserConsentPopup::GDPRConsented);
  // The callback is taken out before it runs, so it serves one scene load and may set another
  // without losing it.
  SceneDictator::Instance()->OnSceneLoaded.Add(
      this, [this](SceneType) { std::exchange(sceneLoadedCallBack, nullptr)(); });
}

void DeeplinkDelegate::OnStart() {
  StartRoutine(FirstPass());
}

// Any earlier, it would send the player to the lobby past the link that brought him.
Routine DeeplinkDelegate::FirstPass() {
  co_await Until([this] { return !deeplinkComponent || deeplinkComponent->LaunchChecked(); });
  QueryDeeplinkComponent();
}

void DeeplinkDelegate::OnPause(bool paused) {
  // Until the launch link has been checked, FirstPass is still waiting and will ask by itself.
  if (!paused && deeplinkComponent && deeplinkComponent->LaunchChecked()) QueryDeeplinkComponent();
}

void DeeplinkDelegate::QueryDeeplinkComponent() {
  // Requests within the 0.1 seconds share one pass. DoDeeplinkLogic clears the flag as its first
  // act, so a request made during a pass books another.
  if (!std::exchange(isAsyncing, true))
    AsyncExecution::Instance()->Async({this, &DeeplinkDelegate::DoDeeplinkLogic}, 0.1f);
}

// ---- what links give ----

// It comes from outside, as a purchase does. So it has a receipt, and the save that counts gets it,
// whichever that is.
static constexpr std::string_view kReceipt = "link ";

static std::string ReceiptOf(std::string_view id) {
  return Concat(kReceipt, id);
}

bool DeeplinkDelegate::HasGift(std::string_view oneTimeKey) {
  // DeeplinkComponentHelper asks this before it accepts a one-time key, so the id must be built
  // just as Follow builds it for Give.
  return Receipts::Has(ReceiptOf(oneTimeKey));
}

// What one of our notifications has promised waits for a level; the hint of any other link is for
// the next scene only.
static Json GiftOf(const DeeplinkFields& link, bool isOurs) {
  Json gift = Json::EmptyObject();
  for (const ConsumableAmountPair& reward : link.CurrentReward)
    gift.Set(reward.Key, ToText(reward.Value));
  // Removal for good has a duration of 0 and is not among the rewards, so it has to be set here.
  // Give takes a no_ads of 0 as for good.
  if (link.HasNoAds()) gift.Set(DeeplinkKeys::KNoAds, link.NoAdsDuration);
  if (link.HasHint() && isOurs) gift.Set(DeeplinkKeys::KHint, 1);
  return gift;
}

static void OweHint() {
  TappedNotification::Followed().Run(Json().Set("hint", 1));
}

static void StopAds(int seconds) {
  if (seconds < 1)
    App::Player()->SetRemovedAds(true);
  else
    AdsManager::AddNoAdsCooldown(seconds);
  App::Player()->SaveState();
}

// Does not look whether the receipt exists; a repeated one-time key has to be stopped before this.
void DeeplinkDelegate::Give(const std::string& receipt, const Json& gift) {
  std::vector<ConsumableAmountPair> rewards;
  // Only amounts above 0 are announced as awards. A no_ads of 0 is skipped here but still reaches
  // StopAds below, which goes by the key being there.
  for (const std::string_view kind : {DeeplinkKeys::KCredits, DeeplinkKeys::KNoAds})
    if (const Decimal amount = gift[kind].Decimal(); amount > 0)
      rewards.push_back({{std::string(kind), amount}});
  if (gift.Has(DeeplinkKeys::KNoAds)) StopAds(gift[DeeplinkKeys::KNoAds].Int());
  if (!rewards.empty()) {
    AwardController::AddAwards(rewards, receipt);
    StartRoutine(ShowAward());
  }
  if (gift.Has(DeeplinkKeys::KHint)) OweHint();
  Receipts::Add(receipt, gift.Write());  // as text, which no game takes for a purchase
}

static const Step cameAlong(kAllGames, Receipts::CameAlong(), 0,
                            [](const std::string& receipt, const Json& gift) {
                              // Receipts of other kinds pass through this step as well, so the
                              // prefix picks out those of links. Give has stored the gift as text,
                              // hence the parsing.
                              auto* const links = DeeplinkDelegate::Instance();
                              if (links && receipt.starts_with(kReceipt))
                                links->Give(receipt, Json::Parse(gift.Text()).value_or(Json()));
                            });

// ---- the pass ----

// As tracked; of several things that a link does, the last one counts.
static std::string_view TriggerOf(const DeeplinkFields& link) {
  // The tests run from the strongest to the weakest: a link with both a scene and a hint is
  // tracked as Load_Scene. A pass without a link gives an empty text.
  if (link.HasScene()) return "Load_Scene";
  if (link.HasMiniGame()) return "Load_Minigame";
  if (link.HasChallengeFriendCode()) return "Friend_Challenge";
  if (link.HasInviteCode()) return "Invite_Code";
  if (link.HasHint()) return "Show_Hint";
  if (link.HasDailyChallenge()) return "Daily_Challenge";
  if (link.HasCurrentReward()) return "Currency_Reward";
  return link.HasOpenUrl() ? "Open_URL" : "";
}

static void DemandUpdate() {
  if (auto* const prompt = MetaGame().ShowPanelryMonolith<WGUpdatePromptPopup>())
    prompt->Setup(DeeplinkDelegate::GetStoreURL(), true);
}

void DeeplinkDelegate::DoDeeplinkLogic() {
  isAsyncing = false;
  if (!deeplinkComponent) return;
  DeeplinkComponent& links = *deeplinkComponent;
  // This takes up the whole pass. The queue is not touched, so a waiting link keeps its place for
  // a later one.
  if (std::exchange(links.MustUpdate, false)) return DemandUpdate();

  const bool isNew = links.DequeueDeeplinkAction();
  // A copy, which stays whole whatever the steps do. Without a new link the defaults stand in, and
  // Route and the tracking below need no second path.
  const DeeplinkFields link = isNew ? links.Fields() : DeeplinkFields();
  if (isNew) {
    // A hint still waiting from the link before is given up for the new one.
    sceneLoadedCallBack = nullptr;
    links.TrackDeeplinkParsed();
    Guard::Run(this, [&] { Follow(link); });  // whatever fails, the start must go on
    // Needed even after a failure: as long as the front entry is Processing, DequeueAction yields
    // nothing, and later links would be stuck behind it.
    links.SetConsumed(true);
  }
  Route(link);
  TrackingComponent::TrackSession(false, false);
  TrackingComponent::TrackLogin(TriggerOf(link), link.NotificationType);
  links.Flush();
}

void DeeplinkDelegate::Follow(const DeeplinkFields& link) {
  if (link.HasHelpshift()) HelpshiftPlugin::Instance()->ShowSupport();
  if (link.HasOpenUrl()) SharePlugin::OpenURL(link.OpenUrl);
  const bool isOurs = deeplinkComponent->FromNotification();
  if (const Json gift = GiftOf(link, isOurs); !gift.empty()) {
    // Without a key a new id is made, so such a link can give again the next time it is followed.
    Give(ReceiptOf(link.OneTimeKey.empty() ? Orders::NewId() : link.OneTimeKey), gift);
    Deeds::Count();
  }
  // The next scene uses this up whether or not it is a level: if it is the lobby, the hint is
  // gone.
  if (link.HasHint() && !isOurs)
    sceneLoadedCallBack = [] {
      if (WGWindowManager::LevelStands()()) OweHint();
    };
  if (link.HasNotificationType())
    TappedNotification::Followed().Run(Json().Set("notification_type", link.NotificationType));
  Followed().Run(link);
}

// What a notification of ours speaks of is no mini-game, but waits in the lobby.
bool DeeplinkDelegate::LeadsToLobby(const DeeplinkFields& link) const {
  // Applies while a mini-game is the active scene. Helpshift is left out, and the "lobby" type
  // needs none of this, as it leads there from any door.
  const bool calledBack = link.HasNotificationType() && !link.HasHelpshift() &&
                          deeplinkComponent->FromNotification() &&
                          SceneDictator::GetActiveSceneType() == SceneType::Minigame;
  return link.HasLobby() || calledBack;
}

void DeeplinkDelegate::Route(const DeeplinkFields& link) {
  Bootstrapper* const gate = Bootstrapper::Instance();
  if (!gate) return;
  const MiniGame* const minigame =
      App::Configuration()->minigamesConfig->GetMiniGameByIndex(link.MiniGame);
  const bool isListed = link.HasMiniGame() && minigame && minigame->enabled;
  // Only a link with a target of its own cancels an earlier trip to the level. A pass without one
  // leaves that trip running.
  if (link.HasScene() || isListed || LeadsToLobby(link)) StopRoutine(toLevel_);
  // The scene wins over the mini-game, and that over the lobby. The scene's name is not looked at:
  // any value leads to the main game. A mini-game that is unknown or disabled falls through to the
  // later cases.
  if (link.HasScene())
    toLevel_ = StartRoutine(DelayedShowScene());
  else if (isListed)
    gate->HandleDeeplinkIntoMinigame(link.MiniGame);
  else if (LeadsToLobby(link))
    gate->LeadTo(SceneType::Lobby);
  else
    gate->HandleNoDeeplinkMinigame();
}

static const Answer ledOn(kAllGames, WGWindowManager::IsLedOn(), [] {
  const auto* const links = DeeplinkDelegate::Instance();
  return links && links->IsLeading();
});

bool DeeplinkDelegate::IsLeading() const {
  const auto* const gate = Bootstrapper::Instance();
  // The trip no longer counts as leading once the game scene stands, even if the routine has not
  // ended.
  const bool toLevel = toLevel_.running() && !SceneDictator::IsInGameScene();
  return toLevel || (gate && gate->IsLeading());
}

static bool IsElsewhere() {
  return StartPopups::IsPlayerBusy() || SceneDictator::GetActiveSceneType() == SceneType::Minigame;
}

Routine DeeplinkDelegate::DelayedShowScene() {
  const bool wasElsewhere = IsElsewhere();
  co_await Seconds(3);
  // A player who was free at first and is busy after the 3 seconds stays where he is. One who was
  // already in a mini-game is taken out of it by the link.
  if (IsElsewhere() && !wasElsewhere) co_return;  // what he has tapped since counts
  if (Bootstrapper* const gate = Bootstrapper::Instance()) gate->HandleDeeplinkMainGame();
}

// ---- awards ----

static const Answer tooEarly(kAllGames, AwardController::IsTooEarly(), [] {
  const auto* const links = DeeplinkDelegate::Instance();
  return links && links->isShowingAward();
});

// It is kept already, so that a kill costs nothing. Its message comes after this.
Routine DeeplinkDelegate::ShowAward() {
  // A count and not a flag, since waits may overlap: with gifts at 0 and 3 seconds it falls to 1
  // at 7 and to 0 at 10.
  ++awardWaits_;
  co_await Seconds(7);
  --awardWaits_;
}
