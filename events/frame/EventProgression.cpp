#include "events/frame/EventProgression.h"

#include "app/player/Prefs.h"
#include "app/player/PrefsSerializationManager.h"

Json KeptProgress::ReadKey(std::string_view key) {
  return Prefs::GetJson(key);
}

void KeptProgress::WriteKey(std::string_view key, const Json& progress) {
  Prefs::SetString(key, progress.Write());
  PrefsSerializationManager::SaveKeystash();
}

void KeptProgress::DeleteKey(std::string_view key) {
  if (!Prefs::HasKey(key)) return;
  Prefs::DeleteKey(key);
  PrefsSerializationManager::SaveKeystash();
}
