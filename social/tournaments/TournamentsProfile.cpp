// What tournaments mean for the player's profile: they unlock its editor, and hold a place among
// the decorations of avatars.

#include "engine/scene/Type.h"
#include "social/clubscreens/profile/EditProfileButton.h"
#include "social/clubscreens/profile/ProfileAvatarManager.h"
#include "social/tournaments/TournamentsManager.h"

// Takes part in the list of modifiers without effect: it is never active and appends nothing to an
// avatar.
class TournamentsProfileAvatarDisplayModifier : public ProfileAvatarDisplayModifier {
 public:
  bool IsActive() const override { return false; }
  bool AppendAvatarDisplay(AvatarSlotPanelry&, const KVQ::Social::Profile&) override {
    return false;
  }
};

DESCRIBE(TournamentsProfileAvatarDisplayModifier, ProfileAvatarDisplayModifier) {}

// The component is added to the manager's own object, and the list gets a reference to it.
static const Step decorates(kAllGames, ProfileAvatarManager::AddModifiers(), 0,
                            [](ProfileAvatarManager& avatars) {
                              avatars.avatarDisplayModifiers.push_back(
                                  avatars.object()->Add<TournamentsProfileAvatarDisplayModifier>());
                            });
// Keeps an unlock that another step has already granted. Tournaments can add one but never take it
// away, and the switch is read whenever this step runs.
static const Step unlocks(kAllGames, EditProfileButton::Unlockers(), 0, [](bool& unlocked) {
  unlocked = unlocked || TournamentsManager::IsEnabled;
});
