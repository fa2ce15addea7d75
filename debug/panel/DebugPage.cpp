/*
 * Gathers a page's own rows and those that other features add to it, and sorts them for display.
 * The rows are built anew at each call, so a change in what `List` describes shows at the next
 * one.
 */
#include "debug/panel/DebugPage.h"

#include "engine/scene/World.h"

#include <algorithm>
#include <map>

namespace {

struct Addition {
  std::string page;
  void (*list)(DebugRows&);
};

Lasting<Plugs<Addition>> Additions;

std::vector<void (*)()> forgetters;

const ResetWith resetDebugPage([] {
  // The list is emptied before the calls, so the loop runs over a vector that nothing can add to.
  for (const auto forget : std::exchange(forgetters, {})) forget();
});

}  // namespace

DebugPage::More::More(Games games, std::string_view page, void (*list)(DebugRows&),
                      std::source_location from) {
  Additions().Add({games, 0, {}, from}, {std::string(page), list});
}

void DebugPage::ForgetAtReset(void (*forget)()) {
  forgetters.push_back(forget);
}

std::vector<std::string> DebugPage::Names() {
  std::vector<std::string> names;
  Pages().ForEach([&](auto, const Plug& plug) { names.push_back(plug.key); });
  return names;
}

DebugPage* DebugPage::Find(std::string_view name) {
  const auto* const instance = Pages().Find(name);
  return instance ? (*instance)() : nullptr;
}

DebugRows DebugPage::AllRows() {
  DebugRows rows;
  List(rows);
  for (const Addition& addition : Additions().All()) {
    if (addition.page != name()) continue;
    // An addition starts with an empty heading instead of inheriting the last one set before it.
    rows.In({});
    addition.list(rows);
  }
  return rows;
}

std::vector<DebugOption> DebugPage::Options() {
  std::vector<DebugOption> options;
  std::map<std::string, std::pair<int, size_t>> headings;  // lowest sort, first mention
  for (const DebugRows rows = AllRows(); const DebugOption& row : rows.all()) {
    if (!row.absent.empty()) continue;
    // Rows sort by their heading's lowest sort, then its first mention, then their own sort. With
    // A holding 5 and 2, and B holding 3, the order is A2, A5, B3.
    int& lowest = headings.try_emplace(row.category, row.sort, headings.size()).first->second.first;
    lowest = row.member == "Back" ? INT_MIN : std::min(lowest, row.sort);
    options.push_back(row);
  }
  std::ranges::stable_sort(options, {}, [&](const DebugOption& row) {
    return std::pair(headings[row.category], row.sort);
  });
  return options;
}

std::vector<std::string> DebugPage::Absent() {
  std::vector<std::string> absent;
  for (const DebugRows rows = AllRows(); const DebugOption& row : rows.all())
    if (!row.absent.empty()) absent.push_back(row.absent);
  return absent;
}
