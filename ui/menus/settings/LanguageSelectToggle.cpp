#include "ui/menus/settings/LanguageSelectToggle.h"

#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "engine/ui/controls/Toggle.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"

static const auto described =
    Describe<LanguageSelectToggle, Component>("LanguageSelectToggle")
        .Required("toggle", &LanguageSelectToggle::toggle)
        .Required("english_only_group", &LanguageSelectToggle::english_only_group)
        .Required("selectable_group", &LanguageSelectToggle::selectable_group)
        .Field("language_texts", &LanguageSelectToggle::language_texts)
        .Field("image_flags", &LanguageSelectToggle::image_flags);

void LanguageSelectToggle::Setup(std::string_view locLanguage, bool isSolo, const SpriteRef& flag) {
  english_only_group->SetActive(isSolo);
  selectable_group->SetActive(!isSolo);
  for (const Ref<Label>& text : language_texts) text->SetText(locLanguage);
  if (!flag) return;
  for (const Ref<Image>& image : image_flags) image->SetSprite(flag);
}
