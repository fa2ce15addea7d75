/*
 * Turns a list of options into rows on the screen and carries the user's input back to them. Show
 * discards the old rows, makes new ones from templates and ends in Refresh, which updates the
 * texts and then has Arrange place everything. Clicks, switches and finished entries run through
 * listeners that press or write the option and hand the outcome to `used`. A heading is made
 * wherever the category changes, so options must arrive grouped by category or headings repeat.
 */
#include "debug/panel/DebugList.h"

#include "engine/data/Text.h"
#include "engine/scene/Resources.h"
#include "engine/scene/Type.h"
#include "engine/ui/FadeGroup.h"
#include "engine/ui/controls/TextField.h"
#include "engine/ui/controls/Toggle.h"
#include "engine/ui/graphics/Label.h"

#include <algorithm>

using Kind = DebugOption::Kind;

// Templates differ in the parts they have, hence the null checks on most of these. Refresh uses
// `fade` unchecked, so every template for an option needs one.
DESCRIBE(DebugRowView, Component) {
  REQUIRED(label);
  FIELDS(value, button, less, more, toggle, field, fade);
}
DESCRIBE(DebugList, Component) {}

static constexpr float kGap = 10;
static constexpr float kPadding = 24;  // of a text from the edge of its row, as in the templates

// ---- one row ----

void DebugRowView::Refresh() {
  if (isHeading()) return;
  fade->SetAlpha(option.Obstacle().empty() ? 1 : 0.4f);
  const std::string text = option.Read();
  if (value) value->SetText(text);
  // Set quietly so that showing the state does not count as a change by the user and write it
  // back.
  if (toggle) toggle->SetOnQuietly(text == ToText(true));
  // A field being typed in keeps its unfinished text.
  if (field && !field->focused()) field->SetText(text);
}

// A button is as wide as its label plus padding: a label of 100 gives 148, one of 50 gives the
// least width, 120. Rows with a value take the full width.
Vec2 DebugRowView::SizeIn(float width) {
  constexpr float kLine = 80, kNarrowest = 120, kLabels = 300;
  if (button)
    return {std::min(std::max(label->wantedSize().x + 2 * kPadding, kNarrowest), width), kLine};
  if (!value) return {width, object()->height()};

  // The value has what the label leaves of the line, and as many lines as it needs.
  const float labelWidth =
      label->text().empty() ? 0 : std::max(label->wantedSize().x + kPadding, kLabels);
  // The label gets at most half the width. At a width of 600, a label of 200 is given 300, so the
  // value starts at 324 and has 252 left.
  const float left = kPadding + std::min(labelWidth, width / 2);
  label->object()->Stretch(kPadding, 0, width - left, 0);
  value->object()->Stretch(left, 0, kPadding, 0);
  return {width, std::max(kLine - 16, value->wantedSize(width - left - kPadding).y + kPadding)};
}

// ---- the list ----

void DebugList::Show(const std::vector<DebugOption>& options, bool withPins) {
  // The member is emptied before the first Destroy, so it never holds a destroyed row.
  for (const auto& row : std::exchange(rows_, {})) row->object()->Destroy();
  std::string category;
  for (const DebugOption& option : options) {
    // Options with an empty category at the start get no heading. Whether a heading has a pin
    // depends on its first option alone.
    if (option.category != category)
      AddHeading(option.category, withPins && option.member != "Back");
    category = option.category;
    AddOption(option);
  }
  Refresh();
}

DebugRowView* DebugList::Make(std::string_view kind, std::string_view name) {
  auto* const row = Resources::Make<DebugRowView>(Concat("debug/panel/", kind), object());
  row->object()->SetName(name);
  // Anchored at the top left but placed by its centre, which is why Arrange adds half of each
  // size.
  row->object()->SetAnchor({0, 1});
  row->object()->SetPivot({0.5f, 0.5f});
  return rows_.emplace_back(row);
}

void DebugList::AddHeading(const std::string& category, bool withPin) {
  const bool isTitle = category.starts_with("<SIZE");
  DebugRowView* const row = Make(isTitle ? "title" : "heading", "Heading");
  // Keeps the category with its tags, since MarkPinned compares it with the options' own.
  row->option.category = category;
  row->label->SetText(Replace(Replace(category, "<SIZE=25>", ""), "</SIZE>", ""));
  if (!row->toggle) return;
  row->toggle->object()->SetActive(withPin);
  row->toggle->changed.Add(this, [this, category](bool) { pinToggled(category); });
}

static std::string_view TemplateOf(Kind kind) {
  constexpr std::string_view kNames[] = {"button", "readOut", "switch", "numberBox", "textBox"};
  return kNames[static_cast<int>(kind)];
}

// The listeners keep copies of the option: it may end its own row.
void DebugList::AddOption(const DebugOption& option) {
  DebugRowView* const row = Make(TemplateOf(option.kind), option.member);
  row->option = option;
  row->label->SetText(Replace(option.label, "←", "‹"));  // the font has no arrows
  if (row->button) row->button->clicked.Add(this, [this, option] { used(option.Press()); });
  if (row->toggle)
    row->toggle->changed.Add(this, [this, option](bool on) { used(option.Write(ToText(on))); });
  if (row->field)
    row->field->ended.Add(this, [this, option](const std::string& text) {
      if (text != option.Read()) used(option.Write(text));
    });
  for (const auto& [button, by] : {std::pair(row->less, -option.step), {row->more, option.step}}) {
    if (!button) continue;
    // `by` is copied into the listener, which outlives this loop. The number is read again on each
    // click: at 7 with a step of 5, the buttons write 2 or 12.
    button->clicked.Add(this, [this, option, by = by] {
      int64_t number = 0;
      FromText(option.Read(), number);
      used(option.Write(ToText(number + by)));
    });
  }
}

void DebugList::MarkPinned(const std::vector<DebugOption>& pinned) {
  // A pin is on if at least one pinned option has the heading's category.
  for (DebugRowView* const row : rows_)
    if (row->isHeading() && row->toggle)
      row->toggle->SetOnQuietly(
          std::ranges::count(pinned, row->option.category, &DebugOption::category));
}

void DebugList::Refresh() {
  // The texts must be set before arranging, because SizeIn measures them.
  for (DebugRowView* const row : rows_) row->Refresh();
  Arrange();
}

void DebugList::Arrange() {
  const float width = object()->width();
  float x = 0, top = 0, bottom = 0;  // downwards
  for (DebugRowView* const row : rows_) {
    const Vec2 size = row->SizeIn(width);
    // At a width of 600, three buttons of 200 start at 0, 210 and 420; the third would end at 620
    // and so moves to the next line, 90 down. A row that is already first on its line never moves,
    // however wide.
    if (x > 0 && x + size.x > width) {
      x = 0;
      top = bottom + kGap;
    }
    row->object()->SetSize(size);
    row->object()->SetAnchored({x + size.x / 2, -top - size.y / 2});
    x += size.x + kGap;
    bottom = top + size.y;
  }
  object()->SetSizeDelta({object()->sizeDelta().x, bottom});
}
