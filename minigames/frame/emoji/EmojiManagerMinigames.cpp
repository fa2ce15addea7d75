/*
 * Finds the picture for an emoji key in two steps, from key to name in a JSON table and from name
 * to template among the children of moldkits. BuildEmojiLookup fills both tables and has to run
 * before the first lookup; EmojiDisplay then copies the template that it gets.
 */
#include "minigames/frame/emoji/EmojiManagerMinigames.h"

#include "engine/scene/Resources.h"

namespace KVQ::Minigames {

DESCRIBE(EmojiManagerMinigames, Component) {
  REQUIRED(moldkits);
  FIELDS(emojiLookupData);
}
DESCRIBE(EmojiDisplay, Component) {}

void EmojiManagerMinigames::BuildEmojiLookup() {
  emojiLookup = Json::Parse(Resources::Text(emojiLookupData).value_or("")).value_or(Json());
  for (const SceneObject* const moldkit : moldkits->children())
    moldkitLookup[moldkit->name()] = moldkit;
}

const SceneObject* EmojiManagerMinigames::GetEmojiMoldkit(std::string_view key) const {
  const std::string trimmed = Trim(key);
  // " cat " is looked up as "CAT"; a table entry "Happy_Cat" then becomes "happy_cat". So the
  // children's names have to be in lower case.
  const std::string name = ToLower(emojiLookup[ToUpper(trimmed)].Text());
  if (name.empty()) Log::Error(Format("no translated key value for {0}", trimmed));
  if (const auto found = moldkitLookup.find(name); found != moldkitLookup.end())
    return found->second;
  Log::Error(Format(
      "trying to get an emoji with key of {0} and name of {1} but we don't have a moldkit for it",
      name, trimmed));
  return nullptr;
}

void EmojiDisplay::DisplayEmoji(std::string_view emojiID, bool) {
  if (existingEmoji) existingEmoji->DestroyNow();
  const SceneObject* const moldkit = EmojiManagerMinigames::Instance()->GetEmojiMoldkit(emojiID);
  // An unknown key leaves the display empty, as the former emoji is gone by now.
  existingEmoji = moldkit ? SceneObject::Copy(moldkit, object()) : nullptr;
}

}  // namespace KVQ::Minigames
