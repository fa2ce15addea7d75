#pragma once
// A key that nothing writes any more, though a save may have it. What lies there is taken over as
// soon as the player arrives in the lobby or a level, in one save with the key's end.
//
//   static const FormerKey unsent(kAllGames, "wfi_amb_code", [](std::string_view key) {
//     WGInviteManager::SafeSaveAndSend(Prefs::GetString(key));
//   });

#include "app/Games.h"

#include <source_location>
#include <string_view>

struct FormerKey {
  using TakeOver = void (*)(std::string_view key);
  FormerKey(Games games, std::string_view key, TakeOver takeOver,
            std::source_location from = std::source_location::current());
};
