/*
 * Plays the ad service with one component that is made on first use. Requests do not answer
 * directly: they put events into an outbox, and the next OnUpdate hands these to the listeners.
 * Load fills the stock of a format, and Show uses it up, then either lays a card over the game or
 * follows the outcome that a script has set. The static functions of AdService forward to this
 * component, and the driver's commands at the end steer it.
 */
#include "platform/ads/AdStandIn.h"

#include "engine/data/Log.h"
#include "engine/net/Http.h"
#include "engine/play/Driver.h"
#include "engine/scene/Resources.h"
#include "engine/scene/World.h"
#include "engine/ui/Screen.h"
#include "platform/DeviceProperties.h"
#include "platform/ads/AdCard.h"
#include "platform/outside/Outside.h"

#include <utility>

static Ref<AdStandIn> instance;
static Event<const AdEvent&>& listeners = PerWorld();

AdStandIn& AdStandIn::Get() {
  if (!instance) {
    SceneObject* const home = SceneObject::Make("Ads");
    home->Survive();
    home->Stretch();
    instance = home->Add<AdStandIn>();
    Screen::resized.Add(instance.get(), &AdStandIn::PlaceBanner);
  }
  return *instance;
}

bool AdStandIn::Busy() {
  // Looks at `instance` itself instead of calling Get, so that asking does not create the service.
  return instance && !instance->outbox_.empty();
}

bool AdStandIn::CoversGame() {
  // A banner does not count, as it is kept in `banner_`.
  return instance && instance->card_;
}

void AdStandIn::OnUpdate() {
  // The outbox is emptied before the loop, so an event that a listener sends in reply waits for
  // the next update and does not disturb the iteration.
  for (const AdEvent& event : std::exchange(outbox_, {})) {
    // An ad becomes ready together with its event, not when Load is called. The flag is set before
    // the listeners run, so one of them may call Show at once.
    if (event.kind == AdEvent::Loaded && event.format != AdFormat::Banner)
      loaded(event.format) = true;
    listeners(event);
  }
  // The slogan is chosen when the banner is filled, so a change of language needs a new banner.
  if (banner_ && bannerLanguage_ != DeviceProperties::LanguageCode()) RefreshBanner();
}

// ---- ads that fill the screen ----

void AdStandIn::Load(AdFormat format) {
  // Before Start, or with an ad still in stock, the caller gets no event at all.
  if (!started || loaded(format)) return;
  Send({Http::offline() ? AdEvent::LoadFailed : AdEvent::Loaded, format});
}

bool AdStandIn::IsReady(AdFormat format) {
  // This outcome is spent by the first question, whatever the format. The stock is left as it is,
  // so the next question gets the real state.
  if (next_ == Script::NoneInStock) {
    next_.reset();
    return false;
  }
  return loaded(format);
}

std::string AdStandIn::CreativeId() const {
  // MakeCard uses the counter before raising it, so here it gives the game of the next card to be
  // made.
  return std::string(AdCreative::Nth(shown_).game);
}

AdCard* AdStandIn::MakeCard(std::string_view moldkit, AdFormat format) {
  auto* const card = Resources::Make<AdCard>(moldkit, object());
  if (!card) return nullptr;
  const AdCreative& creative = AdCreative::Nth(shown_++);
  card->Fill(creative);
  // `game` is a view into the constant table, so it may be kept for as long as the card lives.
  card->clicked = {this, [this, format, game = creative.game] {
                     Send({AdEvent::Clicked, format});
                     Outside::Open("store", Json().Set("text", game));
                   }};
  return card;
}

void AdStandIn::Show(AdFormat format) {
  constexpr float kVideoSeconds = 5, kInterstitialSeconds = 3;
  const bool isVideo = format == AdFormat::Rewarded;
  const std::optional<Script> script = std::exchange(next_, {});
  // The stock is taken first in this condition, so an ad is used up even when another card or the
  // script then makes the showing fail.
  if (!std::exchange(loaded(format), false) || card_ || script == Script::Fails)
    return Send({AdEvent::FailedToDisplay, format});

  Send({AdEvent::Displayed, format});
  Send({AdEvent::RevenuePaid, format, isVideo ? 0.02 : 0.01});
  // With a script no card is made and End follows at once, where Watched alone counts as seen to
  // the end. A rewarded ad then sends Displayed, RevenuePaid, ReceivedReward and Hidden in one go.
  // A card that could not be made takes the same way out, without a reward.
  if (!script) card_ = MakeCard("platform/ads/Card", format);
  if (!card_) return End(format, script == Script::Watched);
  card_->ended = {this, [this, format](bool toTheEnd) { End(format, toTheEnd); }};
  card_->CountDown(isVideo ? kVideoSeconds : kInterstitialSeconds);
}

void AdStandIn::End(AdFormat format, bool toTheEnd) {
  // The reward goes out before Hidden, so a listener that acts on Hidden already knows of it.
  if (toTheEnd && format == AdFormat::Rewarded) Send({AdEvent::ReceivedReward, format});
  Send({AdEvent::Hidden, format});
}

// ---- the banner ----

void AdStandIn::ShowBanner() {
  // Returning while a banner is up also keeps the refresh timer from being set again.
  if (!bannerCreated || banner_) return;
  RefreshBanner();
  Every(60, "refresh", {this, &AdStandIn::RefreshBanner});
}

void AdStandIn::RefreshBanner() {
  if (banner_) banner_->object()->Destroy();
  // Offline nothing is assigned. The code counts on a Ref being empty once its object is
  // destroyed, which is why LoadFailed is sent below.
  if (!Http::offline()) banner_ = MakeCard("platform/ads/Banner", AdFormat::Banner);
  bannerLanguage_ = DeviceProperties::LanguageCode();
  PlaceBanner();
  Send({banner_ ? AdEvent::Loaded : AdEvent::LoadFailed, AdFormat::Banner});
}

void AdStandIn::PlaceBanner() {
  if (!banner_) return;
  const Rect visible = Screen::visible();
  // A visible height of 1000 gives a strip 92 high, which is then shifted by the distance from the
  // start of the visible area to that of the safe one.
  banner_->object()->SetSizeDelta({0, visible.size().y * AdService::kBannerShare});
  banner_->object()->SetAnchored({0, Screen::safe().y - visible.y});
}

void AdStandIn::HideBanner() {
  CancelTimer("refresh");
  if (banner_) banner_->object()->Destroy();
}

// ---- as the game knows it ----

Event<const AdEvent&>& AdService::events() {
  return listeners;
}

void AdService::Start(std::string_view) {
  // Initialized is sent for the first Start alone; later ones are silent.
  if (!std::exchange(AdStandIn::Get().started, true)) AdStandIn::Get().Send({AdEvent::Initialized});
}

void AdService::SetUserConsent(bool given) {
  AdStandIn::Get().consent = given;
}

void AdService::ShowDebugger() {
  const AdStandIn& ads = AdStandIn::Get();
  Log::Info("Ad service: started ", ads.started, ", consent ", ads.consent, ", offline ",
            Http::offline());
}

void AdService::Load(AdFormat format, std::string_view) {
  AdStandIn::Get().Load(format);
}

bool AdService::IsReady(AdFormat format) {
  return AdStandIn::Get().IsReady(format);
}

std::string AdService::CreativeId(AdFormat) {
  return AdStandIn::Get().CreativeId();
}

void AdService::Show(AdFormat format) {
  AdStandIn::Get().Show(format);
}

void AdService::CreateBanner(std::string_view) {
  AdStandIn::Get().bannerCreated = true;
}

void AdService::ShowBanner() {
  AdStandIn::Get().ShowBanner();
}

void AdService::HideBanner() {
  AdStandIn::Get().HideBanner();
}

void AdService::DestroyBanner() {
  // With the flag cleared, ShowBanner does nothing until CreateBanner is called again.
  HideBanner();
  AdStandIn::Get().bannerCreated = false;
}

// ---- as scripts know it ----

static DriverAnswer Ad(Driver&, const std::string& outcome) {
  using enum AdStandIn::Script;
  for (const auto& [name, script] : {std::pair{"watched", Watched},
                                     {"skipped", Skipped},
                                     {"none", NoneInStock},
                                     {"fails", Fails}}) {
    if (outcome != name) continue;
    AdStandIn::Get().SetNext(script);
    return DriverAnswer::Ok();
  }
  return DriverAnswer::Error("watched, skipped, none or fails?");
}

// Like any player, `solve` sits through an ad before it goes on.
static DriverAnswer SolveAfterAd(Driver& driver, int moves) {
  while (AdStandIn::CoversGame() && !driver.host().ended()) driver.host().Frame();
  // A card that is still there means that the loop stopped because the host had ended.
  if (AdStandIn::CoversGame()) return DriverAnswer::Error("the game has ended");
  return DriverSolver::Solve(driver, moves);
}

static const DriverCommand ad("ad", "watched|skipped|none|fails",
                              "the outcome of the next video or interstitial", Ad,
                              DriverCommand::kFromAfar);
static const DriverAwaits answers(AdStandIn::Busy);
static const DriverSolver solver(
    {.name = "ad", .present = AdStandIn::CoversGame, .solve = SolveAfterAd, .layer = 1000});
