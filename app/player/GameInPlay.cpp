/*
 * Picks a key by language: the language noted at the first call keeps the bare key, others append
 * "_" and themselves.
 */
#include "app/player/GameInPlay.h"

#include "app/behavior/MetaGameBehavior.h"

static constexpr std::string_view kFirstLanguage = "first_language";

std::string GameInPlay::KeyInLanguage(std::string_view key) {
  const std::string now = MetaGame().GetCurrentLanguage();
  if (!Prefs::HasKey(kFirstLanguage)) Prefs::SetString(kFirstLanguage, now);
  return Prefs::GetString(kFirstLanguage) == now ? std::string(key) : Concat(key, "_", now);
}
