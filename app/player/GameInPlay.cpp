#include "app/player/GameInPlay.h"

#include "app/behavior/MetaGameBehavior.h"
#include "app/player/PlayerHooks.h"

static constexpr std::string_view kFirstLanguage = "first_language";

void GameInPlay::BeganIn(std::string_view language) {
  if (Prefs::HasKey(kFirstLanguage)) return;
  const std::string inPlay = PlayerHooks::Get().languageInPlay();
  Prefs::SetString(kFirstLanguage, inPlay.empty() ? language : inPlay);
}

std::string GameInPlay::KeyInLanguage(std::string_view key) {
  const std::string now = MetaGame().GetCurrentLanguage();
  BeganIn(now);
  return Prefs::GetString(kFirstLanguage) == now ? std::string(key) : Concat(key, "_", now);
}
