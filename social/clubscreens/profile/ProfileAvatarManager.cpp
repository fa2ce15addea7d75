#include "social/clubscreens/profile/ProfileAvatarManager.h"

#include "app/SceneManagers.h"
#include "app/SceneType.h"
#include "engine/scene/Type.h"
#include "social/clubs/LeaguesManager.h"
#include "social/clubscreens/profile/AvatarSlotPanelry.h"
#include "social/identity/AvatarConfig.h"

#include <algorithm>

using This = ProfileAvatarManager;
using Modifier = ProfileAvatarDisplayModifier;

static const auto describedModifier = Describe<Modifier, Component>("ProfileAvatarDisplayModifier")
                                          .Field("priority", &Modifier::priority)
                                          .Field("exclusive", &Modifier::exclusive);
static const auto described = Describe<This, Component>("ProfileAvatarManager")
                                  .Field("avatarConfig", &This::avatarConfig)
                                  .Field("avatarDisplayModifiers", &This::avatarDisplayModifiers);
static const SceneManager<This> manager(kAllGames, "ProfileAvatarManager", SceneType::Bootstrap,
                                        76);

Steps<This&>& This::AddModifiers() {
  static auto& steps = *new Steps<This&>;
  return steps;
}

void This::InitKestrelSingleton() {
  object()->Survive();
  AddModifiers().Run(*this);
}

const AvatarConfig& This::ProfileAvatarConfig() const {
  return avatarConfig ? *avatarConfig : KVQ::Social::Leagues::LeaguesManager::memberAvatarHandler();
}

const std::vector<Ref<Modifier>>& This::OrderedAvatarModifiers() {
  if (_orderedAvatarModifiers.empty()) {
    _orderedAvatarModifiers = avatarDisplayModifiers;
    std::ranges::stable_sort(_orderedAvatarModifiers, {},
                             [](const Ref<Modifier>& one) { return one->priority; });
  }
  return _orderedAvatarModifiers;
}

void This::AppendAvatarDisplay(AvatarSlotPanelry& avatarDisplay,
                               const KVQ::Social::Profile& profile) {
  for (const Ref<Modifier>& modifier : OrderedAvatarModifiers())
    if (modifier->IsActive() && modifier->AppendAvatarDisplay(avatarDisplay, profile) &&
        modifier->exclusive)
      return;
}
