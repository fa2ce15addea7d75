/*
 * Carries the shared life of the trivia events, from loading their progress to showing their
 * window, and leaves the rules of each event to the virtual methods. Progress is loaded first,
 * then brought in line with the event data, then saved.
 */
#include "games/trivia/events/QZRCycleEventHandler.h"

#include "app/App.h"
#include "app/player/Player.h"
#include "engine/scene/Type.h"
#include "events/frame/kit/EventData.h"
#include "games/trivia/bank/QZRUtils.h"
#include "games/trivia/events/QZREventProgression.h"

#include <algorithm>

DESCRIBE(QZRCycleEventHandler, WGEventHandler) {}

int QZRCycleEventHandler::PlayerLevel() {
  return App::Player()->level();
}

void QZRCycleEventHandler::Init(const EventRecord& record) {
  WGEventHandler::Init(record);
  // Must come before OnDataUpdated(), which changes the progress and saves it.
  progress().LoadFor(*record);
  OnDataUpdated(record);
}

void QZRCycleEventHandler::OnDataUpdated(const EventRecord&) {
  FollowData();
  progress().SaveToJSON();
}

void QZRCycleEventHandler::ResetEventProgress() {
  // The stored record is deleted before the fresh one is begun and tied to the running event
  // again.
  progress().Delete();
  ClearProgress();
  progress().LoadFor(*myEvent);
}

void QZRCycleEventHandler::ReadInterval(const EventData& economy, std::string_view minKey, int& min,
                                        std::string_view maxKey, int& max) {
  economy.Read(minKey, min, 0, Player::kLastLevel);
  economy.Read(maxKey, max, 0, Player::kLastLevel);
  // A minimum of 6 with a maximum of 4 becomes 6 to 6.
  max = std::max(min, max);
}

bool QZRCycleEventHandler::EventCompleted() {
  // Over means out of time; reaching a goal does not count.
  return IsEventExpired();
}

ProgressStamp QZRCycleEventHandler::LastProgress() {
  return {progress().LastProgressTimestamp};
}

void QZRCycleEventHandler::OnGameSceneBegan() {
  // Taken out of the field before it runs, so the same prize is not shown again in the next scene.
  std::exchange(showPrizeLater_, {})();
  if (EventCompleted() || progress().IsEventShown || !MayIntroduce() || !IsItsDay()) return;
  // Marked and saved before the window opens, so it does not introduce itself again if the game
  // stops while it is open.
  progress().IsEventShown = true;
  progress().SaveToJSON();
  ShowEventWindow();
}

void QZRCycleEventHandler::OnMainMenuButtonPressed(bool) {
  // After the end a press calls UpdateProgress() instead of opening the window.
  EventCompleted() ? UpdateProgress() : ShowEventWindow();
}

std::string QZRCycleEventHandler::GetMainMenuButtonText() {
  return Format("{0}\n{1}", GetEventDisplayName(), GetProgressBar()->text);
}

SpriteRef QZRCycleEventHandler::GetEventIcon() {
  return QZRUtils::Instance()->GetEventIcon(this);
}
