#include "events/bigquiz/QZRBigQuizEvent.h"

#include "app/App.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/player/CKeystash.h"
#include "app/player/Player.h"
#include "app/player/Prefs.h"
#include "app/support/DateTimeCheat.h"
#include "common/Localization.h"
#include "common/resources/MoldkitsFromFolder.h"
#include "events/frame/GameEventsManager.h"
#include "events/frame/LiveEvent.h"
#include "events/frame/kit/EventData.h"
#include "events/frame/list/EventListItemContent.h"
#include "net/ServerHandler.h"

#include <algorithm>

using This = QZRBigQuizEvent;
namespace {
class EventListItemContentBigQuiz : public EventListItemContentProgressbar {};
}  // namespace

static const auto described = Describe<This, RecordedEventHandler>("QZRBigQuizEvent");
static const auto describedRow =
    Describe<EventListItemContentBigQuiz, EventListItemContentProgressbar>(
        "EventListItemContentBigQuiz");
static const LiveEvent<This> kind(Games{GameId::Quizline, GameId::Saywheel},
                                  {.type = This::BIG_HINT_ID,
                                   .trackingName = This::EVENT_TRACKING_ID,
                                   .picture = "events/bigquiz/brain",
                                   .color = "#3f8fe0"});

static constexpr std::string_view kLastShownKey = "BGLS", kLastProgressKey = "bigQuiz_prog_ts";

Ref<This> This::Instance;

// ---- its life ----

void This::Init(const EventRecord& record) {
  WGEventHandler::Init(record);
  ParseEventData();
  Instance = this;
  OpenRecord();
}

void This::ParseEventData() {
  const EventData economy = EventData::Economy(*myEvent);
  if (!economy) return;
  reward = levelsNeeded = 100;
  economy.Read("g_rew", reward, 0, 1'000'000);
  economy.Read("lvls", levelsNeeded, 1, Player::kLastLevel);
  EventData::Progress(*myEvent).Read("rewarded", rewarded);
}

void This::GenerateNewData() {
  myEventData.Set("prog", App::Player()->level()).Set("rew", false);
}

void This::LoadPersistantData() {
  startLevel = myEventData["prog"].Int(App::Player()->level());
  if (rewarded || !myEventData["rew"].Bool()) return;
  rewarded = true;  // collected where the server could not hear of it
  TellServer();
}

void This::StoreFields() {
  myEventData.Set("prog", startLevel).Set("rew", rewarded);
}

void This::TellServer() {
  GameEventsManager::Instance()->PutUpdate(myEvent->id, Json().Set("rewarded", true));
}

bool This::IsEventValid() {
  const std::string language = MetaGame().GetCurrentLanguage();
  return (language == "en" || language == "es") && levelsNeeded > 0 && !rewarded;
}

// ---- progress and prize ----

int This::eventProgress() const {
  return std::max(App::Player()->level() - startLevel, 0);
}

bool This::IsRewardReadyToCollect() {
  return !rewarded && eventProgress() >= levelsNeeded;
}

int This::LastProgressTimestampPref() {
  return Prefs::GetInt(kLastProgressKey);
}

void This::UpdateProgress() {
  Prefs::SetInt(kLastProgressKey, static_cast<int>(ServerHandler::UnixServerTime()));
  WGEventHandler::UpdateProgress();
}

void This::OnLevelComplete(int levelsProgressed) {
  // The trivia game says this after each question.
  if (levelsProgressed >= 1 && App::Game() == GameId::Saywheel) OnCategoryComplete();
}

void This::OnCategoryComplete() {
  UpdateProgress();
  if (IsRewardReadyToCollect()) ShowPopup();
}

void This::OnCollect() {
  if (!IsRewardReadyToCollect()) return;
  App::Player()->AddGems(reward, "BigQuizEvent");
  App::Player()->TrackNonCoinReward("The Big Quiz Event", {}, "Gems", ToText(reward));
  rewarded = true;
  SaveData();
  TellServer();
}

// ---- what it shows ----

void This::ShowPopup() {
  MetaGame().ShowWindow("QZRBigQuizEventPopup", false);
}

void This::OnGameSceneBegan() {
  const DateTime now = DateTimeCheat::UtcNow();
  DateTime last;
  FromText(CKeystash::GetString(kLastShownKey), last);
  if (rewarded || last.date() == now.date()) return;
  ShowPopup();
  CKeystash::SetString(kLastShownKey, ToText(now));
  CKeystash::Save();
}

std::string This::GetEventDisplayName() {
  return Localization::Localize("big_quiz_upper", "THE BIG QUIZ");
}

std::optional<EventProgress> This::GetProgressBar() {
  return EventProgress::Of(std::min(levelsNeeded, eventProgress()), levelsNeeded);
}

std::string This::GetMainMenuButtonText() {
  return Format("{0}\n{1}", GetEventDisplayName(), GetProgressBar()->text);
}

void This::LoadEventListItemContent(MoldkitsFromFolder& loader) {
  const EventProgress bar = EventProgress::Of(eventProgress(), levelsNeeded);
  if (auto* const row = loader.LoadStrictlyTypeNamedMoldkit<EventListItemContentBigQuiz>())
    row->SetupSlider(bar.text, bar.value);
}
