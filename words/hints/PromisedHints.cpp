// Free hints as a reward, such as the one that a tapped notification promised. They are owed, also
// across restarts, until there is a level to give them in.

#include "app/App.h"
#include "app/Rewards.h"
#include "app/player/Player.h"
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

static void Promise(const Decimal& amount, const Rewards::Reason& reason) {
  Prefs::SetInt(kOwed, Prefs::GetInt(kOwed) + amount.ToInt());
  if (!reason.source.empty())
    App::Player()->TrackNonCoinReward(reason.source, reason.subSource, "Hints", ToText(amount),
                                      reason.facts);
  GiveSoon();
}
static const Rewards::Kind hints(kWordGames, "hints", &Promise,
                                 {"won_hints", "{0} free hints", "{0} free hint"});

static const Step tapped(kWordGames, TappedNotification::Followed(), 0, [](const Json& data) {
  if (data.Has("hint")) Rewards::Give("hints", 1, {""});
});

static const Step promisedHintsReady(kWordGames, FlowHooks::Get().levelReady, 40,
                                     [](MainController&) {
                                       const bool daily =
                                           PlayerHooks::Get().playingDailyChallenge();
                                       board = daily ? nullptr : WordRegion::instance();
                                       GiveSoon();
                                     });
