/*
 * Puts the vowel offer on the event list, prices it and decides when its windows open. The price
 * comes from the event's data in Init, and the window asks for it through GetVowelPrice. Two
 * stored keys carry the state between sessions: the level where a vowel was last taken, which also
 * tells whether the free one is gone, and the level where the window last opened by itself.
 */
#include "events/wordhunt/BuyAVowelEventHandler.h"

#include "app/behavior/MetaGameBehavior.h"
#include "app/player/CKeystash.h"
#include "app/player/PlayerHooks.h"
#include "events/frame/LiveEvent.h"
#include "events/frame/kit/EventData.h"
#include "events/frame/kit/TimeLeft.h"
#include "events/frame/list/EventListItemContent.h"
#include "events/wordhunt/WGBuyAVowelEventPopup.h"
#include "net/tracking/plugins/AmplitudePluginHelper.h"

using enum AmplitudePluginHelper::FeatureAccessPoints;

class EventListItemContentBAV : public EventListItemContentProgressbar {};
DESCRIBE(EventListItemContentBAV, EventListItemContentProgressbar) {}
DESCRIBE(BuyAVowelEventHandler, WGEventHandler) {}
static const LiveEvent<BuyAVowelEventHandler> vowels(kWordGames,
                                                     {.type = BuyAVowelEventHandler::BAV_EVENT_ID,
                                                      .name = LocalizedText("buy_vowel_upper",
                                                                            "BUY A VOWEL"),
                                                      .picture = "events/wordhunt/vowels",
                                                      .color = "#2fb89c",
                                                      .row = EventRow<EventListItemContentBAV>,
                                                      .textInLevel = false});

void BuyAVowelEventHandler::Init(const EventRecord& eventV2) {
  WGEventHandler::Init(eventV2);
  // The lower bound is 1 because the window reads a cost of 0 as nothing to sell and one below 0
  // as free.
  EventData::Economy(*eventV2).Read("coins", vowelPrice, 1, 1'000'000);
}

bool BuyAVowelEventHandler::IsEventValid() {
  return MetaGame().GetCurrentLanguage() == "en";
}

Decimal BuyAVowelEventHandler::GetVowelPrice() const {
  // The mere presence of the key counts, not the level in it, so one vowel taken on any level ends
  // the free offer for good.
  return CKeystash::HasKey(PREF_LEVEL_USED) ? vowelPrice : Decimal(-1);
}

void BuyAVowelEventHandler::TrackBuyVowelOnLevel(std::string_view level) {
  CKeystash::SetString(PREF_LEVEL_USED, level);
}

void BuyAVowelEventHandler::AppendLevelCompleteData(Json& currentData) {
  if (!currentData.Has("Current Lvl")) return;
  // The key holds the latest level alone, so this is true when the last vowel was taken on the
  // very level now completed.
  const bool used = CKeystash::GetString(PREF_LEVEL_USED) == currentData["Current Lvl"].Text();
  currentData.Set("Buy a Vowel Used", used);
}

// ---- buttons and windows ----

std::string BuyAVowelEventHandler::GetEventRemainingTime() {
  return TimeLeft::Ticking(GetTimeLeft());
}

void BuyAVowelEventHandler::ShowBAVInfoPopup() {
  MetaGame().ShowPanelryMonolith<WGBuyAVowelInfoPopup>();
}

void BuyAVowelEventHandler::ShowBAVEventPopup() {
  MetaGame().ShowPanelryMonolith<WGBuyAVowelEventPopup>();
}

void BuyAVowelEventHandler::OnMainMenuButtonPressed(bool) {
  AmplitudePluginHelper::lastFeatureAccessPoint = bav_lobby_event_button;
  ShowBAVInfoPopup();
}

// The daily challenge is played without bought vowels.
void BuyAVowelEventHandler::OnGameButtonPressed(bool) {
  AmplitudePluginHelper::lastFeatureAccessPoint = bav_gameplay_event_button;
  PlayerHooks::Get().playingDailyChallenge() ? ShowBAVInfoPopup() : ShowBAVEventPopup();
}

void BuyAVowelEventHandler::OnValidWordSubmitted(Word) {
  const int level = MetaGame().PlayerLevel();
  // Opens by itself once a level: after showing on level 12 the key holds 12, and further words
  // there return here.
  if (CKeystash::GetInt(PREF_LEVEL_SHOWN, -1) == level) return;
  // These checks leave the key untouched, so a word in the daily challenge does not use up the
  // level's showing.
  if (PlayerHooks::Get().playingDailyChallenge() || IsEventExpired()) return;
  ShowBAVEventPopup();
  CKeystash::SetInt(PREF_LEVEL_SHOWN, level);
}
