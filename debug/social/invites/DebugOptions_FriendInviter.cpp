// Made-up friends who have followed an invitation, and what is known of the real ones.

#include "app/player/Prefs.h"
#include "app/support/PrettyPrint.h"
#include "debug/panel/DebugPage.h"
#include "engine/data/Json.h"
#include "social/invites/WGInviteManager.h"

namespace {

// Reads the stored progression straight from the preferences and not from the manager. Text that
// does not parse gives an empty string, so the row shows nothing instead of failing.
std::string Progression() {
  const auto stored = Json::Parse(Prefs::GetString("wfi_reward_progression"));
  return stored ? PrettyPrint::printJSON(*stored) : "";
}

// Returns the action and does not run it: the list calls this while it is built, and invites are
// added only when the action is called with the manager. The count is captured by value because
// the action outlives this call.
auto AddInvites(int count) {
  return [count](WGInviteManager& invites) { invites.HACKAddFakeInvites(count); };
}

class DebugOptions_FriendInviter : public BrannochDebugOptionsParent<DebugOptions_FriendInviter> {
  void List(DebugRows& rows) override {
    rows.Back("Friend Inviter");

    rows.In("Invites");
    // The two counts are methods of the manager, while the last response and the progression come
    // from functions that need no object.
    rows.Shows("InvitesCollected", "Collected", 0, &WGInviteManager::InvitesCollected);
    rows.Shows("PendingInvitesCollected", "Pending", 0, &WGInviteManager::PendingInvites);
    rows.Button("AddInvite", "Inivite +1", 1, AddInvites(1));
    rows.Button("AddInvite10", "Invite +10", 2, AddInvites(10));

    rows.In("Last Response");
    rows.Shows("LastResponse", "", 3, WGInviteManager::LastResponse);
    rows.In("Progression");
    rows.Shows("Progression", "", 3, Progression);
  }
};

const DebugPage::Entry<DebugOptions_FriendInviter> page(kAllGames);

}  // namespace
