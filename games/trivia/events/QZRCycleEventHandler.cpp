#include "games/trivia/events/QZRCycleEventHandler.h"

#include "app/App.h"
#include "app/player/Player.h"
#include "engine/data/Log.h"
#include "engine/scene/Type.h"
#include "events/frame/kit/EventData.h"
#include "games/trivia/bank/QZRUtils.h"
#include "games/trivia/events/QZREventProgression.h"
#include "net/ServerHandler.h"

#include <algorithm>

using This = QZRCycleEventHandler;
static const auto described = Describe<This, WGEventHandler>("QZRCycleEventHandler");

int This::PlayerLevel() {
  return App::Player()->level();
}

void This::Init(const EventRecord& record) {
  WGEventHandler::Init(record);
  OnDataUpdated(record);
}

void This::OnDataUpdated(const EventRecord& record) {
  if (record->type != name())
    return Log::Error("Attempting to update Handler with non-matching event type: ", record->name);
  progress().LoadFromJSON();
  if (IsEventNewCycle()) ResetEventProgress();
  FollowData();
  progress().SaveToJSON();
}

bool This::IsEventNewCycle() {
  return progress().Timestamp != myEvent->serverTimestamp;
}

void This::ResetEventProgress() {
  ClearProgress();
  progress().Timestamp = myEvent->serverTimestamp;
}

void This::ReadInterval(const EventData& economy, std::string_view minKey, int& min,
                        std::string_view maxKey, int& max) {
  economy.Read(minKey, min, 0, Player::kLastLevel);
  economy.Read(maxKey, max, 0, Player::kLastLevel);
  max = std::max(min, max);
}

void This::OnEventEnded() {
  progress().Delete();
}

bool This::EventCompleted() {
  return GetTimeLeft() == TimeSpan();
}

void This::UpdateProgress() {
  progress().LastProgressTimestamp = static_cast<int>(ServerHandler::UnixServerTime());
  WGEventHandler::UpdateProgress();
}

void This::OnGameSceneBegan() {
  std::exchange(showPrizeLater_, {})();
  if (EventCompleted() || progress().IsEventShown) return;
  progress().IsEventShown = true;
  progress().SaveToJSON();
  if (MayIntroduce()) ShowEventWindow();
}

void This::OnMainMenuButtonPressed(bool) {
  EventCompleted() ? UpdateProgress() : ShowEventWindow();
}

std::string This::GetMainMenuButtonText() {
  return Format("{0}\n{1}", GetEventDisplayName(), GetProgressBar()->text);
}

SpriteRef This::GetEventIcon() {
  return QZRUtils::Instance()->GetEventIcon(this);
}
