/*
 * Small shortcuts shared by the club screens: reaching the club data, subscribing to its notices,
 * shortening amounts and wording the messages for failed or waiting requests.
 */
#include "social/clubscreens/ScreenHelpers.h"

#include "app/NotificationCenter.h"
#include "common/AmountText.h"
#include "common/Localization.h"
#include "common/MetricSystem.h"
#include "social/clubs/LeaguesManager.h"
#include "social/clubscreens/scene/LeaguesWindowManager.h"
#include "social/clubscreens/scene/SmallWindows.h"

namespace KVQ::Social::Leagues {

LeaguesDataController* Clubs() {
  return LeaguesManager::DAO();
}

// A notice's name is its kind as text, so the observer must have a function described under
// exactly that text.
void Observe(Component* observer, std::initializer_list<LeaguesNotifyType> kinds) {
  for (const LeaguesNotifyType kind : kinds)
    NotificationCenter::DefaultCenter()->AddObserver(observer, ToText(kind));
}

std::string Abbreviated(const Decimal& amount, bool coloured) {
  return MetricSystem::Abbreviate(amount, 3, true, coloured, 1000, coloured, false);
}

void TellOfFailure() {
  // An error window that is already open has told the player, so a second message would only
  // repeat it. Without a flyout manager the message is still shown.
  if (auto* const flyouts = LeaguesFlyoutManager::Instance();
      flyouts && flyouts->ShowingWindow<LeaguesError_Window>())
    return;
  LeaguesManager::Instance()->DisplayError(
      Localization::Localize("clubs_request_failed", "That didn't work. Please try again."),
      Localization::Localize("leagues_error_upper", "ERROR"));
}

std::string OrderWaits() {
  return Localization::Localize("clubs_order_waits",
                                "No answer yet. It will be done as soon as the server replies.");
}

}  // namespace KVQ::Social::Leagues
