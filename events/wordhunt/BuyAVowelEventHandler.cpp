#include "events/wordhunt/BuyAVowelEventHandler.h"

#include "app/behavior/MetaGameBehavior.h"
#include "app/player/CKeystash.h"
#include "app/player/PlayerHooks.h"
#include "common/Localization.h"
#include "common/resources/MoldkitsFromFolder.h"
#include "events/frame/LiveEvent.h"
#include "events/frame/kit/EventData.h"
#include "events/frame/kit/TimeLeft.h"
#include "events/frame/list/EventListItemContent.h"
#include "events/wordhunt/WGBuyAVowelEventPopup.h"
#include "net/tracking/plugins/AmplitudePluginHelper.h"

using This = BuyAVowelEventHandler;
using enum AmplitudePluginHelper::FeatureAccessPoints;

static const auto described = Describe<This, WGEventHandler>("BuyAVowelEventHandler");
static const LiveEvent<This> vowels(kWordGames, {.type = This::BAV_EVENT_ID,
                                                 .picture = "events/wordhunt/vowels",
                                                 .color = "#2fb89c",
                                                 .textInLevel = false});

class EventListItemContentBAV : public EventListItemContentProgressbar {};
static const auto describedRow =
    Describe<EventListItemContentBAV, EventListItemContentProgressbar>("EventListItemContentBAV");

void This::Init(const EventRecord& eventV2) {
  WGEventHandler::Init(eventV2);
  Instance = this;
  EventData::Economy(*eventV2).Read("coins", vowelPrice, 1, 1'000'000);
}

bool This::IsEventValid() {
  return MetaGame().GetCurrentLanguage() == "en";
}

Decimal This::GetVowelPrice() const {
  return CKeystash::HasKey(PREF_LEVEL_USED) ? vowelPrice : Decimal(-1);
}

void This::TrackBuyVowelOnLevel(std::string_view level) {
  CKeystash::SetString(PREF_LEVEL_USED, level);
}

void This::AppendLevelCompleteData(Json& currentData) {
  if (!currentData.Has("Current Lvl")) return;
  const bool used = CKeystash::GetString(PREF_LEVEL_USED) == currentData["Current Lvl"].Text();
  currentData.Set("Buy a Vowel Used", used);
}

// ---- buttons and windows ----

std::string This::GetEventDisplayName() {
  return Localization::Localize("buy_vowel_upper", "BUY A VOWEL");
}

std::string This::GetEventRemainingTime() {
  return TimeLeft::Ticking(GetTimeLeft());
}

void This::LoadEventListItemContent(MoldkitsFromFolder& loader) {
  loader.LoadStrictlyTypeNamedMoldkit<EventListItemContentBAV>();
}

void This::ShowBAVInfoPopup() {
  MetaGame().ShowPanelryMonolith<WGBuyAVowelInfoPopup>(false);
}

void This::ShowBAVEventPopup() {
  MetaGame().ShowPanelryMonolith<WGBuyAVowelEventPopup>(false);
}

void This::OnMainMenuButtonPressed(bool) {
  AmplitudePluginHelper::lastFeatureAccessPoint = bav_lobby_event_button;
  ShowBAVInfoPopup();
}

// The daily challenge is played without bought vowels.
void This::OnGameButtonPressed(bool) {
  AmplitudePluginHelper::lastFeatureAccessPoint = bav_gameplay_event_button;
  PlayerHooks::Get().playingDailyChallenge() ? ShowBAVInfoPopup() : ShowBAVEventPopup();
}

void This::OnValidWordSubmitted(Word) {
  const int level = MetaGame().PlayerLevel();
  if (CKeystash::GetInt(PREF_LEVEL_SHOWN, -1) == level) return;
  if (PlayerHooks::Get().playingDailyChallenge() || GetTimeLeft() <= TimeSpan()) return;
  ShowBAVEventPopup();
  CKeystash::SetInt(PREF_LEVEL_SHOWN, level);
}
