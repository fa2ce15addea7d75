/*
 * Picks the localized sentence for an ability, with one switch for its effect and one for its
 * introduction. Each case pairs a localization key with the English wording. The placeholders are
 * not filled here, so the caller has to put in the value or the pet's name.
 */
#include "features/pets/LocTexts.h"

#include "common/Localization.h"

using enum LXQPetAbility;

std::string LocTexts::AbilityDescription(LXQPetAbility ability) {
  // There is no default, so a compiler that checks enum switches can point out an ability without
  // a text; the return at the end covers other values.
  switch (ability) {
    case DECREASE_REGULAR_HINT_COST:
      return Localization::Localize("lxqpets_pa_hint_price_reduction_desc",
                                    "Hint cost reduced by {0} coins.");
    case DECREASE_PICKER_HINT_COST:
      return Localization::Localize("lxqpets_pa_pick_hint_price_reduction_desc",
                                    "Pick cost reduced by {0} coins.");
    case BONUS_GOLDEN_APPLES_ON_LEVEL_COMPLETE:
      // The percent sign belongs to the text, so {0} must be the percentage itself: 25 reads as
      // 25%, while 0.25 would read as 0.25%.
      return Localization::Localize("lxqpets_pa_bonus_golden_apples_desc",
                                    "Earn {0}% additional #currency after each level.");
    case INCREASE_CHANCE_ALPHABET_TILES_APPEARING:
      return Localization::Localize("lxqpets_pa_alphabet_tile_spawn_chance_desc",
                                    "Increase chance of Alphabet Tiles appearing by {0}%.");
    case INCREASE_VIDEO_REWARD_COINS:
      return Localization::Localize("lxqpets_pa_vid_rew_desc",
                                    "Increases coins earned from watching videos by {0}.");
    // The one text with two placeholders: it needs a lower and an upper value, as in 10-20.
    case BONUS_COIN_REWARD_DAILY_BONUS_CHAPTER_REWARD:
      return Localization::Localize(
          "lxqpets_pa_bonus_coin_daily_bonus_chapter_rew_desc",
          "Increases coin reward of daily bonus and chapter reward by {0}-{1}.");
  }
  return "";
}

std::string LocTexts::FtuxDescription(LXQPetAbility ability) {
  switch (ability) {
    case DECREASE_REGULAR_HINT_COST:
      return Localization::Localize("lxqpets_hint_reduction_ftux",
                                    "When active, {0} reduces the cost of hint!");
    case DECREASE_PICKER_HINT_COST:
      return Localization::Localize("lxqpets_pick_hint_reduction_ftux",
                                    "When active, {0} reduces the cost of pick!");
    case INCREASE_CHANCE_ALPHABET_TILES_APPEARING:
      return Localization::Localize("lxqpets_alphabet_tile_chance_ftux",
                                    "When active, {0} occasionally provides an alphabet tile!");
    case INCREASE_VIDEO_REWARD_COINS:
      return Localization::Localize("lxqpets_video_reward_ftux",
                                    "When active, {0} gives more coins for watching videos!");
    // Golden apples and the daily bonus end up here, so callers must be ready for an empty text.
    default:
      return "";
  }
}
