// The free hint that a tapped notification promised. It is owed, also across restarts, until there
// is a level to give it in.

#include "app/player/Prefs.h"
#include "device/notifications/TappedNotification.h"
#include "engine/data/Json.h"
#include "engine/scene/tweens/Tween.h"
#include "words/board/WordRegion.h"
#include "words/flow/FlowHooks.h"
#include "words/tutorials/WGFTUXManager.h"

static constexpr std::string_view kOwed = "notification_hints_owed";

static Ref<WordRegion> board;  // of an ordinary level, once it stands

static void GiveSoon();

static void Give() {
  const int owed = Prefs::GetInt(kOwed);
  if (owed < 1 || !board || board->GetFirstIncompleteWord().empty()) return;
  if (board->canHint && !WGFTUXManager::IsShowing()) {
    Prefs::SetInt(kOwed, owed - 1);
    board->HintReward();
  }
  GiveSoon();
}

// A second later, when the player is looking.
static void GiveSoon() {
  if (board && Prefs::GetInt(kOwed) > 0) Tween::Delay(board.get(), 1, [] { Give(); });
}

static const Step tapped(kWordGames, TappedNotification::Followed(), 0, [](const Json& data) {
  if (!data.Has("hint")) return;
  Prefs::SetInt(kOwed, Prefs::GetInt(kOwed) + 1);
  GiveSoon();
});

static const Step promisedHintsReady(kWordGames, FlowHooks::Get().levelReady, 40,
                                     [](MainController&) {
                                       const bool daily =
                                           PlayerHooks::Get().playingDailyChallenge();
                                       board = daily ? nullptr : WordRegion::instance();
                                       GiveSoon();
                                     });
