/*
 * Builds the table's rows, above all those that lead to another page or put a text in the HUD. A
 * row whose target is not found is marked absent, and DebugPage::Options leaves it out. The
 * builders return a reference into the deque, which stays valid while more rows are appended.
 */
#include "debug/panel/DebugRows.h"

#include "debug/panel/BrannochDebugOptionsController.h"
#include "debug/panel/DebugPage.h"
#include "debug/panel/DebugPanel.h"
#include "debug/panel/DebugText.h"
#include "ui/windows/KVQHUDWindow.h"

DebugOption& DebugRows::Add(Name member, Name label, int sort) {
  DebugOption& row = rows_.emplace_back();
  row.member = member;
  row.category = category_;
  row.label = label;
  row.sort = sort;
  return row;
}

// ---- back ----

static constexpr std::string_view kBackLabel = "← Back To Main";

static std::string Title(std::string_view title) {
  return Concat("<SIZE=25>", title, "</SIZE>");
}

DebugOption& DebugRows::AddBack(Name category, Name label, std::function<void()> leave) {
  // DebugPage::Options looks for the name "Back" to put this heading first, and the sort of -1
  // puts the row before those from 0 up. The category set by In stays as it is for later rows.
  DebugOption& row = Add("Back", label, -1);
  row.category = category;
  row.press = [leave] {
    DebugPanel::ClearPinnedOptions();
    leave();
  };
  return row;
}

DebugOption& DebugRows::Back(Name title) {
  return AddBack(Title(title), kBackLabel,
                 BrannochDebugOptionsController::OpenGameSpecificOptionsController);
}

DebugOption& DebugRows::BackToMain(Name title) {
  return AddBack(Title(title), kBackLabel, [] { DebugPanel::Open(kMain); });
}

DebugOption& DebugRows::BackToParent(Name page) {
  // The lambda keeps its own string, because `page` is only a view and the press comes later.
  return AddBack("General", "<Back", [page = std::string(page)] { DebugPanel::Open(page); });
}

// ---- by name ----

DebugOption& DebugRows::Opens(Name member, Name label, int sort, Name page) {
  DebugOption& row = Add(member, label, sort);
  row.press = [page = std::string(page)] { DebugPanel::Open(page); };
  if (!DebugPage::Exists(page)) row.absent = page;
  return row;
}

DebugOption& DebugRows::Hud(Name member, Name label, int sort, Name title, Name source) {
  DebugOption& row = Add(member, label, sort);
  const DebugText::Source text = DebugText::Find(source);
  row.press = [title = std::string(title), text] { KVQHUDWindow::SetupHUD(title, text); };
  if (!text) row.absent = source;
  return row.Needs(KVQHUDWindow::Instance, "This scene has no HUD.");
}

DebugOption& DebugRows::AsOnMain(Name member, int sort) {
  DebugOption& row = Add(member, member, sort);
  // Absent until a match is found; the copy then brings the original's empty `absent` along with
  // its conditions. The main page must not call this in its own `List`, which would run without
  // end.
  row.absent = member;
  for (const DebugOption& original : DebugPage::Find(kMain)->Options()) {
    if (original.member != member) continue;
    row = original;
    row.category = category_;
    row.sort = sort;
  }
  return row;
}
