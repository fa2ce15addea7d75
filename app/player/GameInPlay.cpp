#include "app/player/GameInPlay.h"

#include "app/behavior/MetaGameBehavior.h"
#include "app/player/CKeystash.h"
#include "app/player/PlayerHooks.h"
#include "app/support/EncodableModel.h"

void GameInPlay::Keep(std::string_view state) const {
  form_ == Form::kPlain ? Prefs::SetString(Key(), state) : CKeystash::SetString(Key(), state);
}

void GameInPlay::Keep(const EncodableModel& state) const {
  Keep(state.Encode(EncodableModel::TemplateModel::Keystash).Write());
}

Json GameInPlay::Read() const {
  return form_ == Form::kPlain ? Prefs::GetJson(Key()) : CKeystash::GetJson(Key());
}

// ---- languages ----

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
