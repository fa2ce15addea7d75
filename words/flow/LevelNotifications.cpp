// What a player who leaves in the middle of a level is called back with.

#include "device/notifications/WGGenericNotificationsManager.h"
#include "device/notifications/WGRecaptureNotifications.h"
#include "words/board/WordRegion.h"
#include "words/flow/FlowHooks.h"
#include "words/levels/LXQChapterManager.h"
#include "words/levels/PlayingLevel.h"

// Comes before the step on levelReady, as MainController runs levelLoaded first. Without a board
// there is no answer to remind of.
static const Step loaded(kWordGames, FlowHooks::Get().levelLoaded, 10, [](MainController&) {
  if (auto* board = WordRegion::instance()) board->RemindOfNextAnswer();
});
static const Step levelNotificationsReady(
    kWordGames, FlowHooks::Get().levelReady, 10,
    [](MainController&) { WGGenericNotificationsManager::SendEngagementNotifications(); });
static const Step completed(kWordGames, FlowHooks::Get().levelCompleted, 10, [](MainController&) {
  // For a level that is not regular, the notification with the answer is left as it stands.
  if (!PlayingLevel::IsRegular()) return;
  WGGenericNotificationsManager::SendLevelAnwserNotification("");  // none is left
  WGGenericNotificationsManager::CancelLevelAnswerNotification();
});

// Without a chapter manager there is no average to compare with, and the level does not count as
// fast.
static const Answer fast(kWordGames, WGRecaptureNotifications::hooks().levelCompletedFast, [] {
  const LXQChapterManager* const chapters = LXQChapterManager::Instance();
  return chapters && chapters->levelSkip.levelCompletedInLessThanAverage();
});
