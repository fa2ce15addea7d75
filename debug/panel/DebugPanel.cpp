/*
 * Runs the overlay: it fills the list from the open pages or the system facts, reads the values
 * again every half second or so, and keeps the pinned rows. Show and Hide change the window, the
 * key handler and the pin strip together, so the window must not be switched on its own. Pages,
 * tab and pins can change while the window is closed; Show then fills the list from them.
 */
#include "debug/panel/DebugPanel.h"

#include "app/support/DebugHooks.h"
#include "debug/panel/DebugList.h"
#include "debug/panel/DebugPage.h"
#include "engine/scene/Resources.h"
#include "engine/scene/World.h"
#include "engine/ui/controls/ScrollView.h"
#include "engine/ui/graphics/Label.h"
#include "engine/ui/touch/Input.h"

#include <algorithm>

DESCRIBE(DebugPanel, Component) {
  REQUIRED(window, systemTools, optionsMark, systemMark, pinStrip, list, pinnedList, view, note);
  FUNCTIONS(ShowOptions, ShowSystem, Close);
}

static const Step hide(kAllGames, DebugHooks::Get().hidePanel, 0, DebugPanel::Hide);

void DebugPanel::Init() {
  if (!Instance()) Resources::Make("debug/panel/QaPanel", nullptr);
}

void DebugPanel::InitKestrelSingleton() {
  object()->Survive();
  for (DebugList* const rows : {list.get(), pinnedList.get()}) {
    rows->pinToggled.Add(this, &DebugPanel::TogglePin);
    // An empty reason is written too, which clears the note of an earlier refusal. The refresh
    // follows at once because one row's press can change what others read.
    rows->used.Add(this, [this](const std::string& refusal) {
      note->SetText(refusal);
      Refresh();
    });
  }
}

// ---- showing ----

bool DebugPanel::IsVisible() {
  return Instance() && Instance()->window->active();
}

void DebugPanel::Show() {
  DebugPanel* const panel = Instance();
  if (!panel || IsVisible()) return;
  // The window must be active first: Fill returns early without it, and FillPins looks at it to
  // put the strip away.
  panel->window->SetActive(true);
  Input::TakeKeys(panel, {panel, &DebugPanel::TakeKey});
  panel->Fill();
  panel->FillPins();
}

void DebugPanel::Hide() {
  if (!IsVisible()) return;
  Instance()->window->SetActive(false);
  Input::LeaveKeys(Instance());
  Instance()->FillPins();
}

// The game beneath hears none of them.
bool DebugPanel::TakeKey(const KeyPress& press) {
  if (press.key == "Back") Hide();
  // False for "F1" and other longer names that begin with F, true for the plain letter "F" and the
  // rest.
  return !press.key.starts_with('F') || press.key.size() == 1;
}

void DebugPanel::OnUpdate() {
  if (Input::KeyPressed(kKey)) IsVisible() ? Hide() : Show();
  // A refreshAt_ of 0, as a page's PropertyChanged sets it, makes the refresh due at the next
  // update. Several changes in one frame thus cost one refresh.
  if (Time::realNow() >= refreshAt_) Refresh();
}

void DebugPanel::ShowOptions() {
  showsSystem_ = false;
  Fill();
  view->SetOffset({});
}

void DebugPanel::ShowSystem() {
  showsSystem_ = true;
  Fill();
  view->SetOffset({});
}

void DebugPanel::Fill() {
  if (!window->active()) return;
  optionsMark->SetActive(!showsSystem_);
  systemMark->SetActive(showsSystem_);
  systemTools->SetActive(showsSystem_);
  note->SetText("");
  list->Show(showsSystem_ ? system_ : Options(), !showsSystem_);
  list->MarkPinned(pinned_);
}

void DebugPanel::Refresh() {
  constexpr double kEvery = 0.5;
  refreshAt_ = Time::realNow() + kEvery;
  if (window->active()) list->Refresh();
  if (pinStrip->active()) pinnedList->Refresh();
}

// ---- pages ----

void DebugPanel::Open(std::string_view page) {
  DebugPanel* const panel = Instance();
  // An unknown name is turned down before anything is cleared, so the present pages stay.
  if (!panel || !DebugPage::Exists(page)) return;
  // Emptying pages_ lets the same page be opened again, since AddOptionContainer ignores one that
  // is already there. Removing the handlers keeps a reopened page from having two.
  for (DebugPage* const old : std::exchange(panel->pages_, {})) old->PropertyChanged.Remove(panel);
  AddOptionContainer(DebugPage::Find(page));
}

void DebugPanel::AddOptionContainer(DebugPage* page) {
  DebugPanel* const panel = Instance();
  if (!panel || std::ranges::count(panel->pages_, page)) return;
  panel->pages_.push_back(page);
  page->PropertyChanged.Add(panel,
                            [panel](DebugPage*, std::string_view) { panel->refreshAt_ = 0; });
  panel->ShowOptions();
}

std::vector<DebugPage*> DebugPanel::Pages() {
  return Instance() ? Instance()->pages_ : std::vector<DebugPage*>();
}

std::vector<DebugOption> DebugPanel::Options() {
  std::vector<DebugOption> all;
  for (DebugPage* const page : Pages()) {
    for (DebugOption& row : page->Options()) {
      // A row joins its heading behind those with a sort no higher than its own: where 1 and 3 are
      // present, a 2 goes between them and another 3 goes last. A new heading is appended at the
      // end.
      auto place = std::ranges::find(all, row.category, &DebugOption::category);
      while (place != all.end() && place->category == row.category && place->sort <= row.sort)
        ++place;
      all.insert(place, std::move(row));
    }
  }
  return all;
}

// ---- pins ----

void DebugPanel::PinAllOptions(std::string_view category) {
  DebugPanel* const panel = Instance();
  if (!panel) return;
  // Old pins of the category go first, so pinning twice makes no duplicates. The pins are copies
  // and stay when another page is opened.
  std::erase_if(panel->pinned_, [&](const DebugOption& row) { return row.category == category; });
  for (const DebugOption& row : Options())
    if (row.category == category) panel->pinned_.push_back(row);
  panel->FillPins();
}

void DebugPanel::ClearPinnedOptions() {
  if (!Instance()) return;
  Instance()->pinned_.clear();
  Instance()->FillPins();
}

void DebugPanel::TogglePin(const std::string& category) {
  // The number of rows erased tells whether the category was pinned; zero means that it must be
  // pinned now.
  if (std::erase_if(pinned_, [&](const DebugOption& row) { return row.category == category; }))
    FillPins();
  else
    PinAllOptions(category);
}

void DebugPanel::FillPins() {
  list->MarkPinned(pinned_);
  pinStrip->SetActive(!pinned_.empty() && !window->active());
  if (!pinStrip->active()) return;
  pinnedList->Show(pinned_, true);
  pinnedList->MarkPinned(pinned_);
}

void DebugPanel::AddSystemInfo(std::string_view category, std::string_view name,
                               std::function<std::string()> value) {
  if (!Instance()) return;
  DebugRows rows;
  rows.In(category);
  // The row is copied out, as `rows` ends here. `value` is called again at refreshes, so what it
  // captures must stay alive.
  Instance()->system_.push_back(rows.Shows(name, name, 0, std::move(value)));
}
