// Which levels get a challenge word.

#include "debug/panel/DebugPage.h"
#include "words/challenge/ChallengeWordsEcon.h"
#include "words/challenge/WGChallengeWordsManager.h"

namespace {

// A page with one row that changes a setting; the others only display what the manager and the
// economy settings report.
class DebugOptions_ChallengeWords : public BrannochDebugOptionsParent<DebugOptions_ChallengeWords> {
  void List(DebugRows& rows) override {
    using Manager = WGChallengeWordsManager;
    rows.Back("Challenge Words Hacks");

    rows.In("Game");
    // Takes the address of the setting, since the row has to write it as well as read it.
    rows.Edits("PlayChallengeWords", "Challenge Words: Force This Level", 114,
               &Manager::QAHACK_forceThisLevel);
    rows.Shows("IsChallengeLevel", "Is Challange Level", 114, &Manager::IsChallengeLevel);
    rows.Shows("IsPlaying", "Is Playing", 114, &Manager::IsPlaying);
    rows.Shows("NextChallengeLevel", "Next Challenge Level", 114,
               &Manager::QAHACK_getProgressLevel);
    rows.Shows("LastChallengeWord", "Last Challenge Word", 114,
               &Manager::QAHACK_lastLoadedLevelChallengeword);

    rows.In("Econ");
    // The lambda looks the value up when the row calls it, instead of fixing it while List builds
    // the page.
    rows.Shows("Cooldown", "Econ Cooldown", 114,
               [] { return ChallengeWordsEcon::Get().ChallengeWordsLevelCooldown; });
    rows.Shows("Chance", "Econ Chance", 114,
               [] { return ChallengeWordsEcon::Get().ChallengeWordsWordChance; });
  }
};

// Nothing here refers to this constant again; constructing it is what enters the page, for
// kAllGames.
const DebugPage::Entry<DebugOptions_ChallengeWords> challengeWordsPage(kAllGames);

}  // namespace
