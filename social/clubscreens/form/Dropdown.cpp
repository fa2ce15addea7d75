/*
 * Builds a button for each option from a template and keeps index, caption and highlighted line in
 * step. A tap goes through Choose, which closes the list and raises the event only for a different
 * index. SetValue raises none, so a form can fill itself without setting off its own handlers.
 */
#include "social/clubscreens/form/Dropdown.h"

#include "engine/data/Text.h"
#include "engine/scene/Type.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "engine/ui/graphics/Shape.h"
#include "social/clubscreens/ScreenHelpers.h"

namespace KVQ::Social::Leagues {

DESCRIBE(Dropdown, Component) {
  REQUIRED(caption, list, items, item);
  FUNCTIONS(Hide);
}

void Dropdown::OnCreated() {
  Get<Button>()->clicked.Add(this, [this] { list->SetActive(true); });
}

void Dropdown::OnDisabled() {
  SetShown(list, false);
}

// The old lines must go first, because SetValue finds an option by its position below items.
void Dropdown::SetOptions(const std::vector<std::string>& options) {
  while (SceneObject* const old = items->child(0)) old->Destroy();
  for (int i = 0; i < std::ssize(options); ++i) {
    SceneObject* const line = SceneObject::Copy(item, items);
    line->SetName(Concat("Option_", i));
    line->GetBelow<Label>()->SetText(options[i]);
    line->Get<Button>()->clicked.Add(this, [this, i] { Choose(i); });
  }
  SetValue(0);
}

void Dropdown::SetValue(int value) {
  const SceneObject* const chosen = items->child(value);
  // An index without a line leaves value, caption and highlight as they were.
  if (!chosen) return;
  value_ = value;
  caption->SetText(chosen->GetBelow<Label>()->text());
  for (const SceneObject* line : items->children())
    line->Get<Shape>()->SetAlpha(line == chosen ? 1 : 0);
}

void Dropdown::Choose(int value) {
  Hide();
  if (value == value_) return;
  SetValue(value);
  changed(value);
}

}  // namespace KVQ::Social::Leagues
