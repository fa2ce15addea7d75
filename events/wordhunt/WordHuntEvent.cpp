/*
 * Registers the word hunt with the event frame and keeps its state: the word list, the words
 * collected and the prize. Init reads the settings, then loads the saved progress, and only then
 * fills the cached counts that depend on both. Progress has no counter of its own: it is the list
 * minus the collected words, and completion follows from that. Each find is recorded by Collect,
 * which saves and refreshes the display, and MarkEventRewarded ends the hunt.
 */
#include "events/wordhunt/WordHuntEvent.h"

#include "app/App.h"
#include "app/behavior/BehaviorHooks.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/due/Winnings.h"
#include "app/econ/GameEcon.h"
#include "app/scenes/SceneDictator.h"
#include "app/support/CompanyDevices.h"
#include "engine/data/Json.h"
#include "engine/data/Log.h"
#include "engine/scene/Type.h"
#include "events/frame/LiveEvent.h"
#include "events/frame/kit/EventData.h"
#include "events/wordhunt/WordHuntPopup.h"
#include "ui/windows/WGWindowManager.h"
#include "words/levels/GameLevel.h"
#include "words/levels/PlayingLevel.h"

#include <algorithm>

// Only these four fields are marked as kept. The word list, prize and settings are not among them
// and are read from the economy at each Init.
DESCRIBE(WordHuntEvent, WGEventHandler) {
  Field("collected", &Described::collectedWords).Mark("kept");
  Field("lastColAt", &Described::lastCollectedAt).Mark("kept");
  Field("ftuxShown", &Described::isIntroduced).Mark("kept").Mark("if any");
  Field("rewCollected", &Described::isRewarded).Mark("kept").Mark("if any");
}

class EventListItemContentWordHunt : public EventListItemContentProgressbar {};
DESCRIBE(EventListItemContentWordHunt, EventListItemContentProgressbar) {}

// The text shows in the level only when no progress panel is given, so it is on for the first
// registration below and off for the second.
static constexpr EventKind Kind(std::string_view panelButton, std::string_view panelProgress) {
  return {.type = WordHuntEvent::WORD_HUNT_EVENT_ID,
          .trackingName = WordHuntEvent::EVENT_TRACKING_ID,
          .picture = "events/wordhunt/lens",
          .color = "#4aa3e0",
          .news = {"word_hnt_pnl",
                   LocalizedText("notif_word_hunt",
                                 "The monthly Word Hunt event is now available! Come play!")},
          .row = EventRow<EventListItemContentWordHunt>,
          .textInLevel = panelProgress.empty(),
          .panelButton = panelButton,
          .panelProgress = panelProgress};
}
static const LiveEvent<WordHuntEvent> hunt(kWordGames, Kind("", ""));
// There the words of the level are counted in the panel.
static const LiveEvent<WordHuntEvent> counted(Games{GameId::Groveline},
                                              Kind("events/frame/panelButton",
                                                   "events/frame/panelProgress"));

// The fact reflects the words that were open when the level began, so it stays true after they are
// found. Without a running hunt it is not set at all.
static const Step spent(kWordGames, BehaviorHooks::Get().coinsSpent, 90, [](Json& facts) {
  if (WordHuntEvent::Instance)
    facts.Set("Word Hunt Words", WordHuntEvent::Instance->IsLevelContainEventWord());
});

static constexpr float kTileAlpha = 225 / 255.f;
// Keys must be upper case, because currentColor() upper-cases the setting before the lookup. "RED"
// must stay, as it is the fallback and TileColor() uses at(), which throws on a missing key.
const std::map<std::string, Color> WordHuntEvent::tileColorLookup = {
    {"RED", Color::Hex(0xff4f43, kTileAlpha)},
    {"PINK", Color::Hex(0xff88c0, kTileAlpha)},
    {"GREEN", Color::Hex(0x6bf964, kTileAlpha)},
    {"YELLOW", Color::Hex(0xf7dc2a, kTileAlpha)},
    {"SPRING GREEN", Color::Hex(0x7dea08, kTileAlpha)},
    {"BLUE", Color::Hex(0x6abfff, kTileAlpha)},
    {"ORANGE", Color::Hex(0xff9315, kTileAlpha)},
};

// ---- its start ----

void WordHuntEvent::Init(const EventRecord& eventV2) {
  WGEventHandler::Init(eventV2);
  ReadEconomy();
  // Set before loading, so that a saved value can replace it. One level back keeps a fresh hunt
  // from reporting a word as collected on the current level. With the default wait of 5, a hunt
  // begun at level 40 stores 39 and first makes a level at 45, where the gap is 6.
  lastCollectedAt = MetaGame().PlayerLevel() - 1;
  kept_.LoadFor(*eventV2);
  SaveData();
  if (IsEventValid() && SceneDictator::IsInGameScene() &&
      MetaGame().PlayerLevel() == App::getGameEcon()->events_unlockLevel)
    ShowFirstTimePopup();
  cacheOverallWordFound = PointsCollected();
  cacheOverallWordTotal = PointsRequired();
}

bool WordHuntEvent::IsEventValid() {
  return MetaGame().GetCurrentLanguage() == "en";
}

void WordHuntEvent::ReadEconomy() {
  const EventData economy = EventData::Economy(*myEvent);
  eventEconData = economy.json();

  // Coins take precedence: the bonus games are looked at only if no coin amount could be read, and
  // the wheel goes before the spin.
  const EventData reward = economy["reward"];
  if (!reward.Read("coins", _rewardCoins, 1, 1'000'000)) {
    if (reward.Get("bonus_wheel", 0) > 0)
      myReward = GameEventRewardType::BonusWheel;
    else if (reward.Get("bonus_spin", 0) > 0)
      myReward = GameEventRewardType::BonusSlots;
  }

  // A repeated word would count twice in PointsRequired(), yet a single find would remove both
  // copies from Uncollected(), so the progress would jump by two.
  Words listed;
  for (const Json& word : economy["word_list"].json())
    if (word.kind() == Json::Kind::Text && !word.Text().empty() &&
        !std::ranges::count(listed, word.Text()))
      listed.push_back(word.Text());
  if (!listed.empty()) eventRequiredWords = listed;
}

int WordHuntEvent::levelsBeforeGenerate() const {
  int levels = 5;
  EventData(eventEconData).Read("ml_no_col", levels, 0, 1000);
  return levels;
}

std::string WordHuntEvent::eventTheme() const {
  return eventEconData["theme"].Text("null");
}

std::string WordHuntEvent::currentColor() const {
  const std::string name = ToUpper(eventEconData["color"].Text());
  return tileColorLookup.contains(name) ? name : "RED";
}

// ---- the words ----

bool WordHuntEvent::IsCollected(Word word) const {
  return std::ranges::count(collectedWords, word) > 0;
}

WordHuntEvent::Words WordHuntEvent::Uncollected() const {
  // Starts from the list, so collected words that the list no longer has do not count. With 12
  // listed and 5 collected, one of them since dropped, 8 remain and PointsCollected() is 4.
  Words words = eventRequiredWords;
  std::erase_if(words, [this](Word word) { return IsCollected(word); });
  return words;
}

std::optional<std::string> WordHuntEvent::EventWordContainedInWord(Word wordFound) const {
  // Matches the whole word only: "RATS" does not count for "RAT".
  if (std::ranges::count(eventRequiredWords, wordFound)) return wordFound;
  return {};
}

// Does not check for duplicates; callers must pass a word that is still uncollected. A find in the
// daily challenge leaves lastCollectedAt alone, so it does not postpone the next generated level.
void WordHuntEvent::Collect(Word word) {
  collectedWords.push_back(word);
  if (PlayerHooks::Get().playingDailyChallenge())
    wordCollectedInDC = true;
  else
    SetLastLevelCollectedWordAt(MetaGame().PlayerLevel());
  SaveData();
  UpdateProgress();
}

void WordHuntEvent::OnLevelComplete(int) {
  SaveData();
  // Until this reset, getGameLevel() may hand out the same level again.
  generatedLevel = nullptr;
}

// ---- the prize ----

static std::string_view SourceOf(const EventReward& prize) {
  return prize.isBonusGame() ? WordHuntEvent::WORD_HUNT_EVENT_ID : "Word Hunt Complete";
}

WonPrize WordHuntEvent::Owes() {
  WonPrize prize{.source = std::string(SourceOf(Prize())), .once = OnceInRun()};
  if (IsRewardReadyToCollect()) Prize().AddTo(prize);
  return prize;
}

void WordHuntEvent::CollectReward() {
  if (IsRewardReadyToCollect() && !PayWhatItOwes())
    Log::Error("not sure how to process reward of ", NameOf(myReward));
}

void WordHuntEvent::MarkEventRewarded() {
  isRewarded = true;
  SaveData();
  UpdateProgress();
}

// ---- tracking and debugging ----

void WordHuntEvent::AppendLevelCompleteData(Json& currentData) {
  // Compares against the current player level, so it must run before that level advances.
  currentData.Set("WH Word Collected", LastLevelCollectedWordAt() == MetaGame().PlayerLevel());
}

void WordHuntEvent::AppendDailyChallengeCompleteData(Json& data) {
  // Reads and clears the flag in one step, so a find is reported once.
  data.Set("WH Word Collected", std::exchange(wordCollectedInDC, false));
}

void WordHuntEvent::HackCollectSmallestWord() {
  const Words left = Uncollected();
  if (!CompanyDevices::CompanyDevice() || left.empty()) return;
  Collect(std::ranges::min(left, {}, &std::string::size));
  cacheOverallWordFound = PointsCollected();
  cacheOverallWordTotal = PointsRequired();

  WGWindowManager* const windows = WGWindowManager::Instance();
  if (windows && windows->ShowingWindow<WordHuntPopup>())
    windows->GetWindow<WordHuntPopup>()->BuildUI();
  else if (eventComplete())
    ShowPopup();
}

void WordHuntEvent::SetRequiredWordsAsCurrentExtraWords() {
  eventRequiredWords = GameLevel::GetWords(PlayingLevel::GetLevelForPlayerLevel(false)->extraWords);
}
