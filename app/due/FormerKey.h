#pragma once
// A key under which the game noted what was won, or not sent yet, up to version `until`. What lies
// there is taken over as soon as the player arrives in the lobby or a level, in one save with the
// key's end.
//
//   static const FormerKey owed("1.0.0", kTimberlyn, "tkq_chapter_reward_owed",
//                               [](std::string_view) { ChapterReward::Owe(); });

#include "app/Games.h"

#include <source_location>
#include <string_view>

struct FormerKey {
  using TakeOver = void (*)(std::string_view key);
  FormerKey(std::string_view until, Games games, std::string_view key, TakeOver takeOver,
            std::source_location from = std::source_location::current());
};
