// The invitation on its way to a friend, and the windows that ask the player to send one.

#include "app/App.h"
#include "app/AppConfigs.h"
#include "app/Steps.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/econ/GameEcon.h"
#include "app/player/Player.h"
#include "app/player/Prefs.h"
#include "app/scenes/SceneDictator.h"
#include "app/support/DateTimeCheat.h"
#include "common/Localization.h"
#include "device/apps/SharePlugin.h"
#include "engine/scene/World.h"
#include "events/frame/WordGameEventsController.h"
#include "net/tracking/TrackingComponent.h"
#include "net/tracking/plugins/AmplitudePluginHelper.h"
#include "social/invites/InviteEcon.h"
#include "social/invites/WGInviteManager.h"
#include "social/invites/WGInviteV2.h"
#include "ui/popups/WGRecommendPopup.h"
#include "ui/windows/Doors.h"
#include "ui/windows/StartPopups.h"

using enum WGInvite::WGInviteStatus;

static constexpr std::string_view kSends = "wfi_invites_send", kSent = "friend_invite_sent",
                                  kIntroduced = "wfi_ftux";

Event<>& WGInviteManager::onInviteSent = PerWorld();

static const Door door(
    kAllGames, "Invite", [](const Visit&) { WGInviteManager::ShowInvitePopup(INVITE); },
    [](const Visit&) { return WGInviteManager::Instance() && WGInviteManager::IsEnabled(); });

static const StartPopup rewardForFriends(kAllGames, 48,
                                         [](Arrival&) { WGInviteManager::OfferReward(); });
static const StartRequest introduction(kAllGames, 110, [](Arrival&) {
  if (WGInviteManager::Instance() && WGInviteManager::CanShowFTUX())
    WGInviteManager::Instance()->ShowFTUX();
});

// IsRecommendPopupDue is asked twice: as the condition of this request, and again by
// ShowRecommendPopupWhenReady, which adds the scene and the event mode before it opens anything.
static const StartRequest recommend(
    kAllGames, 210,
    [](Arrival&) {
      if (WGInviteManager* const manager = WGInviteManager::Instance())
        manager->ShowRecommendPopupWhenReady();
    },
    StartPopups::InLevel([] {
      return WGInviteManager::Instance() && WGInviteManager::IsRecommendPopupDue();
    }));

static const Step facts(kAllGames, AmplitudePluginHelper::PlayerFacts(), 0, [](Json& facts) {
  facts.Set("recommender", WGInviteManager::InviteSent())
      .Set("Number Friends Invited", WGInviteManager::invitesSend())
      .Set("Was Invited", WGInviteManager::isInvited())
      .Set("Lifetime Total Number of Valid Invites", WGInviteManager::TotalValidInvites())
      .Set("Friend Code Redeemed Manually", WGInviteManager::CodeManuallyEntered());
});

// ---- the invitation ----

static const ApplicationConfig& Config() {
  return *App::Configuration()->appConfig;
}

static Lasting<Question<std::string>> Praise("WGInviteManager.Praise");
static const Answer ofWords(kAllGames, Praise(), [] {
  return Localization::Localize("invite_friend_msg",
                                "Come play {0}! It's a fun word game that helps me relax!");
});
// The general text speaks of a word game, so these four games answer with another one. Greeting
// puts the name in place of {0}, so both texts and their translations need to keep it.
static const Answer withoutWords(
    Games{GameId::Quizline, GameId::Pairsnap, GameId::Timberlyn, GameId::Larderlux}, Praise(), [] {
      return Localization::Localize("invite_friend_msg_wordless",
                                    "Come play {0}! It's a fun game that helps me relax!");
    });

static std::string Greeting() {
  return Format(Praise()(), Config().gameName);
}

// The member id travels as "a" and, in V2 games, the friend code as "c". Builds that are not for
// production lead to a host with "-stage" in its name.
std::string WGInviteManager::GetInviteFriendURL() const {
  return Concat("https://", Config().deeplinkScheme, "-invite",
                Config().IsProduction() ? "." : "-stage.", Config().domainName, "/?a=", memberId_,
                isV2() ? "&c=" + inviteCode_ : "");
}

std::string WGInviteManager::GetShareText(bool useNewLine) const {
  std::string text = Concat(Greeting(), "\n ", GetInviteFriendURL());
  if (isV2())
    text += "\n" +
            Format(Localization::Localize("my_friend_code", "My Friend code is: {0}"), inviteCode_);
  // For a text message everything goes on one line: line breaks become spaces, also those inside a
  // translated greeting.
  return useNewLine ? text : Replace(text, "\n", " ");
}

// The four ways of sending keep one order: count, note the intent, then hand over to SharePlugin.
// The invitation thus counts from the tap, whether or not the player sends it in the end, and the
// intent is in place before the app is left. ValidIntentPause looks at the last intent on the way
// back, to hold off a profile request.
void WGInviteManager::SendEmail() {
  IncreaseInvitesSend();
  TrackingComponent::SetCurrentIntent(TrackingComponent::AppPauseIntent::Incentive);
  const std::string subject = Localization::Localize("invite_friend_mail_subject", "Come play {0}");
  SharePlugin::SendEmail(Format(subject, Config().gameName), GetShareText(true), "", "");
}

void WGInviteManager::SendText() {
  IncreaseInvitesSend();
  TrackingComponent::SetCurrentIntent(TrackingComponent::AppPauseIntent::SmsInviter);
  SharePlugin::SendSMS(GetShareText(false), "");
}

void WGInviteManager::ShareMore() {
  IncreaseInvitesSend();
  TrackingComponent::SetCurrentIntent(TrackingComponent::AppPauseIntent::Share);
  const std::string title = Localization::Localize("invite_friend_share_title", "Play {0}");
  // Words and link go apart here, and the line with the friend code is left out; in V2 games the
  // link carries the code.
  SharePlugin::Share(Greeting(), GetInviteFriendURL(), Format(title, Config().gameName), Greeting(),
                     "");
}

void WGInviteManager::SendWhatsApp() {
  IncreaseInvitesSend();
  TrackingComponent::SetCurrentIntent(TrackingComponent::AppPauseIntent::Incentive);
  SharePlugin::SendWhatsApp(GetShareText(true));
}

void WGInviteManager::CopyToClipboard() {
  SharePlugin::CopyToClipBoard(GetInviteFriendURL(), "");
}

void WGInviteManager::IncreaseInvitesSend() {
  // Stored before the event, so a listener that reads invitesSend gets the new number.
  Prefs::SetInt(kSends, invitesSend() + 1);
  onInviteSent();
}

int WGInviteManager::invitesSend() {
  return Prefs::GetInt(kSends);
}

// Not the same as invitesSend() > 0: WGInvite sets this with its sent section, a second after the
// tap. It holds back both the introduction and the recommendation.
bool WGInviteManager::InviteSent() {
  return Prefs::GetInt(kSent) == 1;
}

void WGInviteManager::SetInviteSent() {
  Prefs::SetInt(kSent, 1);
}

// ---- windows ----

template <class Window>
static Window* Show() {
  return MetaGame().ShowPanelryMonolith<Window>();
}

WGInvite* WGInviteManager::ShowInvitePopup(WGInvite::WGInviteStatus status) {
  if (!Instance()) return nullptr;
  // Null if no window opened, and callers get that null. Only INVITE gives way to COLLECT; another
  // status is shown as asked.
  WGInvite* const popup = isV2() ? Show<WGInviteV2>() : Show<WGInvite>();
  // Who closed the window over his reward opens it with the same button as ever.
  if (popup) popup->SetStatus(status == INVITE && RewardAvailable() ? COLLECT : status);
  return popup;
}

void WGInviteManager::OfferReward() {
  if (RewardAvailable()) ShowInvitePopup(COLLECT);
}

bool WGInviteManager::CanShowFTUX() {
  return IsEnabled() && MetaGame().supportsFriendInviter() &&
         GameEcon::IsEnabledAndLevelMet(App::Player()->level(), InviteEcon::Get().FInviterFTUX) &&
         Prefs::GetInt(kIntroduced) == 0 && !InviteSent();
}

void WGInviteManager::ShowFTUX() {
  // Marked before the window opens, so the introduction is not tried again even if no window
  // comes.
  Prefs::SetInt(kIntroduced, 1);
  ShowInvitePopup(INVITE);
}

// Strictly above RecLevel: with 120, level 121 is the first.
static bool MayRecommend() {
  return MetaGame().supportsRecommendPopup() && WGInviteManager::IsEnabled() &&
         !WGInviteManager::InviteSent() && MetaGame().PlayerLevel() > InviteEcon::Get().RecLevel;
}

bool WGInviteManager::IsRecommendPopupAvailable() const {
  auto* const events = WordGameEventsController::Instance();
  if (events && events->ActivelyPlayingEventGameMode()) return false;
  return MayRecommend() && SceneDictator::IsInGameScene();
}

// The count is held against one less than the limit: with a RecLimit of 3 the round is over at a
// count of 2. The default count is ruled out first, so that it cannot match by its value.
static bool IsRoundOver() {
  const int shown = WGRecommendPopup::ShownTimes();
  return shown != WGRecommendPopup::DEFAULT_RF_SHOWN_TIMES &&
         shown + 1 == InviteEcon::Get().RecLimit;
}

// A few times with days between them, then a pause of weeks, and again.
bool WGInviteManager::IsRecommendPopupDue() {
  if (!MayRecommend()) return false;
  // At the default count no date is looked at, so the first window does not wait for an interval.
  if (WGRecommendPopup::ShownTimes() == WGRecommendPopup::DEFAULT_RF_SHOWN_TIMES) return true;
  DateTime last;
  if (!FromText(WGRecommendPopup::LastShownDate(), last)) return false;
  const InviteEcon& econ = InviteEcon::Get();
  const int days = (DateTimeCheat::UtcNow() - last).days();
  // With the knobs at 7 days, 3 times and 3 weeks, a count of 1 makes the window due from day 7
  // on. At a count of 2 the round is over, and it takes 3 * 7 - 1 = 20 days.
  return days >= econ.RecInterval && (!IsRoundOver() || days >= econ.RecDelay * 7 - 1);
}

void WGInviteManager::ShowRecommendPopupWhenReady() {
  if (!IsRecommendPopupAvailable() || !IsRecommendPopupDue()) return;
  // After the long pause this call only resets the logic and opens nothing; the window is left to
  // a later call.
  if (IsRoundOver()) return WGRecommendPopup::ResetRFLogic();
  Show<WGRecommendPopup>();
  WGRecommendPopup::SetShownTimes(WGRecommendPopup::ShownTimes() + 1);
  // IsRecommendPopupDue reads this back with FromText and holds the window back if it cannot, so
  // the format must stay one that can be parsed. The time of day is dropped, so days count from
  // midnight.
  WGRecommendPopup::SetLastShownDate(DateTimeCheat::UtcNow().Format("yyyy-MM-dd"));
}
