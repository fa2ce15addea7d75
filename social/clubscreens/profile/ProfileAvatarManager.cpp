/*
 * Holds the modifiers that decorate avatar slots and runs them in order of priority. Features add
 * theirs through the AddModifiers steps, which run when the singleton is set up; the first use
 * then sorts a copy, which later calls share.
 */
#include "social/clubscreens/profile/ProfileAvatarManager.h"

#include "app/SceneManagers.h"
#include "app/SceneType.h"
#include "engine/scene/Type.h"
#include "social/clubs/LeaguesManager.h"
#include "social/clubscreens/profile/AvatarSlotPanelry.h"
#include "social/identity/AvatarConfig.h"

#include <algorithm>

DESCRIBE(ProfileAvatarDisplayModifier, Component) {
  FIELDS(priority, exclusive);
}
DESCRIBE(ProfileAvatarManager, Component) {
  FIELDS(avatarConfig, avatarDisplayModifiers);
}
static const SceneManager<ProfileAvatarManager> manager(kAllGames, "ProfileAvatarManager",
                                                        SceneType::Bootstrap, 76);

void ProfileAvatarManager::InitKestrelSingleton() {
  object()->Survive();
  // Runs before the order is first asked for, so that what the steps add is part of it.
  AddModifiers().Run(*this);
}

const AvatarConfig& ProfileAvatarManager::ProfileAvatarConfig() const {
  return avatarConfig ? *avatarConfig : KVQ::Social::Leagues::LeaguesManager::memberAvatarHandler();
}

const std::vector<Ref<ProfileAvatarDisplayModifier>>&
ProfileAvatarManager::OrderedAvatarModifiers() {
  // Once filled, the copy is kept, and a modifier added or given another priority later does not
  // alter it. The sort is stable: priorities 10, 0, 10 give the 0, then both tens as they were
  // added.
  if (_orderedAvatarModifiers.empty()) {
    _orderedAvatarModifiers = avatarDisplayModifiers;
    std::ranges::stable_sort(
        _orderedAvatarModifiers, {},
        [](const Ref<ProfileAvatarDisplayModifier>& one) { return one->priority; });
  }
  return _orderedAvatarModifiers;
}

void ProfileAvatarManager::AppendAvatarDisplay(AvatarSlotPanelry& avatarDisplay,
                                               const KVQ::Social::Profile& profile) {
  // An exclusive modifier ends the round just when it is active and has decorated the slot; if it
  // declines, the next ones get their turn.
  for (const Ref<ProfileAvatarDisplayModifier>& modifier : OrderedAvatarModifiers())
    if (modifier->IsActive() && modifier->AppendAvatarDisplay(avatarDisplay, profile) &&
        modifier->exclusive)
      return;
}
