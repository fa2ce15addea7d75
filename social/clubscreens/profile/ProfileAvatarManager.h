#pragma once
// Gives avatar slots their pictures, and lets features decorate them:
//
//   static const Step frame(kAllGames, ProfileAvatarManager::AddModifiers(), 10,
//                           [](ProfileAvatarManager& manager) {
//     manager.avatarDisplayModifiers.push_back(manager.object()->Add<WinnersFrame>());
//   });

#include "app/KestrelSingleton.h"
#include "app/Steps.h"
#include "engine/scene/Component.h"
#include "social/clubs/Profile.h"

#include <vector>

class AvatarConfig;
class AvatarSlotPanelry;

class ProfileAvatarDisplayModifier : public Component {
 public:
  int priority = 0;        // the lowest comes first
  bool exclusive = false;  // none comes after it, once it has decorated a slot

  virtual bool IsActive() const = 0;
  // Whether it has decorated the slot.
  virtual bool AppendAvatarDisplay(AvatarSlotPanelry& avatarDisplay,
                                   const KVQ::Social::Profile& profile) = 0;
};

class ProfileAvatarManager : public KestrelSingleton<ProfileAvatarManager> {
 public:
  static inline Lasting<Steps<ProfileAvatarManager&>> AddModifiers;

  Ref<AvatarConfig> avatarConfig;  // none: that of the clubs
  std::vector<Ref<ProfileAvatarDisplayModifier>> avatarDisplayModifiers;

  const AvatarConfig& ProfileAvatarConfig() const;
  const std::vector<Ref<ProfileAvatarDisplayModifier>>& OrderedAvatarModifiers();  // sorted once
  void AppendAvatarDisplay(AvatarSlotPanelry& avatarDisplay, const KVQ::Social::Profile& profile);

 protected:
  void InitKestrelSingleton() override;

 private:
  std::vector<Ref<ProfileAvatarDisplayModifier>> _orderedAvatarModifiers;
};
