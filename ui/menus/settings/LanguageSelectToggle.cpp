/*
 * Fills one language entry: it shows one of two groups, depending on whether the language is the
 * only one, and puts the name and the flag on the labels and images it holds.
 */
#include "ui/menus/settings/LanguageSelectToggle.h"

#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "engine/ui/controls/Toggle.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"

DESCRIBE(LanguageSelectToggle, Component) {
  REQUIRED(toggle, english_only_group, selectable_group);
  FIELDS(language_texts, image_flags);
}

void LanguageSelectToggle::Setup(std::string_view locLanguage, bool isSolo, const SpriteRef& flag) {
  english_only_group->SetActive(isSolo);
  selectable_group->SetActive(!isSolo);
  for (const Ref<Label>& text : language_texts) text->SetText(locLanguage);
  if (!flag) return;
  for (const Ref<Image>& image : image_flags) image->SetSprite(flag);
}
