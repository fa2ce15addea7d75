/*
 * Ties each goal type to its text key, English name, picture path and whether its row has a
 * button. The table is constant, so a pointer from the lookup stays valid, while name and picture
 * are resolved anew on each call.
 */
#include "features/goals/WGChallengeDefinition.h"

#include "common/Localization.h"
#include "economy/golden/GoldenCurrencyIcon.h"

#include <algorithm>

using enum ChallengeType;

// Without a picture, it is that of the game's golden currency.
static constexpr PerChallengeInfo info[] = {
    {ExtraWords, "find_extra_words", "Find Extra Words",
     "features/goals/magnifying-glass-tilted-left"},
    {CollectSecondaryCurrency, "collect_golden_apples", "Collect #currency", ""},
    {UseAnyHint, "use_hints", "Use Hints", "features/goals/light-bulb"},
    {DailyChallenge, "complete_daily_challenges", "Complete Daily Challenges", "features/goals/sun",
     true},
    {FriendInvite, "invite_a_friend", "Invite a Friend", "features/goals/love-letter", true},
    {TwitterPost, "post_to_twitter", "Post to Twitter", "features/goals/megaphone", true},
};

std::string PerChallengeInfo::name() const {
  return Localization::Localize(displayNameLocKey, displayName);
}

// The currency goal leaves its path empty and so takes this first branch.
SpriteRef PerChallengeInfo::picture() const {
  return image.empty() ? GoldenCurrencyIcon::OfThisGame() : Sprites::Get(image);
}

// A type without a row gives null, so callers test the result before they use it.
const PerChallengeInfo* WGChallengeDefinition::getInfoForType(ChallengeType type) {
  const auto* const found = std::ranges::find(info, type, &PerChallengeInfo::cType);
  return found == std::end(info) ? nullptr : found;
}
