#pragma once
// Turns the emoji keys of level files into pictures. Each game brings its own table and templates.

#include "app/KestrelSingleton.h"
#include "engine/data/Json.h"

#include <map>

namespace KVQ::Minigames {

class EmojiManagerMinigames : public KestrelSingleton<EmojiManagerMinigames> {
 public:
  std::string emojiLookupData;  // path of a JSON object: upper-case key to emoji name
  Json emojiLookup;
  std::map<std::string, const SceneObject*> moldkitLookup;
  SceneObject* moldkits = nullptr;  // a template whose children are the emojis, by name

  void BuildEmojiLookup();
  // The key in any letter case. None, and an error in the log, when there is no such emoji.
  const SceneObject* GetEmojiMoldkit(std::string_view key) const;
};

class EmojiDisplay : public Component {
 public:
  Ref<SceneObject> existingEmoji;

  void DisplayEmoji(std::string_view emojiID, bool addOutline = false);
};

}  // namespace KVQ::Minigames
