// The debug panel for scripts, which need not scroll to a row. See debug/README.md.

#include "debug/panel/BrannochDebugOptionsController.h"
#include "debug/panel/DebugPage.h"
#include "debug/panel/DebugPanel.h"
#include "debug/panel/DebugText.h"
#include "engine/data/Json.h"
#include "engine/play/Driver.h"

#include <algorithm>

namespace {

// Splits at the first blank only, so a value may contain blanks: "set Row a b" gives "set" and
// "Row a b", and Set splits that again into "Row" and "a b". Without a blank the whole line is the
// first word and the rest is empty.
std::pair<std::string, std::string> FirstWordAndRest(const std::string& line) {
  const size_t blank = line.find(' ');
  return {line.substr(0, blank), blank == line.npos ? "" : line.substr(blank + 1)};
}

DriverAnswer PagesShown() {
  std::vector<std::string_view> names;
  for (const DebugPage* page : DebugPanel::Pages()) names.push_back(page->name());
  return DriverAnswer::Ok(Join(names, " "));
}

DriverAnswer Pages(const std::string&) {
  DriverAnswer answer;
  for (const std::string& name : DebugPage::Names()) {
    answer.Add(Json().Set("page", name).Set("absent", JsonList(DebugPage::Find(name)->Absent())));
  }
  return answer;
}

// An empty name means the game's home page. An unknown one returns before Show, so it neither
// changes the pages nor brings up a hidden panel.
DriverAnswer Open(const std::string& page) {
  if (page.empty())
    BrannochDebugOptionsController::OpenGameSpecificOptionsController();
  else if (DebugPage::Exists(page))
    DebugPanel::Open(page);
  else
    return DriverAnswer::Error(Concat("this game has no page ", page));
  DebugPanel::Show();
  return PagesShown();
}

DriverAnswer Close(const std::string&) {
  DebugPanel::Hide();
  return DriverAnswer::Ok();
}

DriverAnswer Rows(const std::string&) {
  // Indexed by the row's kind, so the order must follow that of DebugOption::Kind, as must the
  // templates' names in DebugList.cpp.
  constexpr const char* kKinds[] = {"button", "readout", "toggle", "number", "text"};
  DriverAnswer answer = PagesShown();
  for (const DebugOption& row : DebugPanel::Options()) {
    Json line = Json().Set("row", row.member).Set("category", row.category).Set("label", row.label);
    line.Set("kind", kKinds[static_cast<int>(row.kind)]);
    if (row.read) line.Set("value", row.Read());
    if (const std::string why = row.Obstacle(); !why.empty()) line.Set("cannot", why);
    answer.Add(line);
  }
  return answer;
}

DriverAnswer WithRow(const std::string& member, auto use) {
  // The rows are held in a local copy, so the row handed to `use` stays valid even if the press
  // replaces the page it came from. If several rows share a member name, the first one is used.
  const std::vector<DebugOption> rows = DebugPanel::Options();
  const auto row = std::ranges::find(rows, member, &DebugOption::member);
  return row == rows.end() ? DriverAnswer::Error(Concat("this page has no row ", member))
                           : use(*row);
}

DriverAnswer Get(const std::string& member) {
  return WithRow(member, [](const DebugOption& row) {
    // Line breaks become blanks to keep the answer on one line.
    return row.read ? DriverAnswer::Ok(Replace(row.Read(), "\n", " "))
                    : DriverAnswer::Error("it has no value");
  });
}

DriverAnswer Press(const std::string& member) {
  return WithRow(member, [](const DebugOption& row) {
    const std::string refusal = row.Press();
    // An empty refusal means success. The answer then lists the pages, since the press may have
    // opened another.
    return refusal.empty() ? PagesShown() : DriverAnswer::Error(refusal);
  });
}

DriverAnswer Set(const std::string& line) {
  const auto words = FirstWordAndRest(line);
  return WithRow(words.first, [&](const DebugOption& row) {
    const std::string refusal = row.Write(words.second);
    // Answers with the value read back after the write, not with the one that was sent.
    return refusal.empty() ? DriverAnswer::Ok(row.Read()) : DriverAnswer::Error(refusal);
  });
}

// Without a name every text is produced; with one, only the text of exactly that name is run.
DriverAnswer Texts(const std::string& only) {
  DriverAnswer answer;
  for (const std::string& name : DebugText::Names())
    if (only.empty() || name == only)
      answer.Add(Json().Set("source", name).Set("text", DebugText::Find(name)()));
  return answer.lines.empty() ? DriverAnswer::Error(Concat("there is no text ", only)) : answer;
}

constexpr std::pair<std::string_view, DriverAnswer (*)(const std::string&)> kVerbs[] = {
    {"pages", Pages}, {"open", Open},   {"close", Close}, {"rows", Rows},
    {"get", Get},     {"press", Press}, {"set", Set},     {"texts", Texts}};

DriverAnswer Debug(Driver& driver, const std::string& line) {
  // Checked before the verb is looked at, so without a panel even a mistyped verb gets this
  // answer.
  if (!DebugPanel::Instance()) return DriverAnswer::Error("only a test device has the debug panel");
  const auto [verb, rest] = FirstWordAndRest(line);
  for (const auto& [name, run] : kVerbs) {
    if (name != verb) continue;
    // The answer is complete before the frame runs, so values in it date from before that frame.
    // The frame follows a refused command too.
    const DriverAnswer answer = run(rest);
    driver.host().Frame();
    return answer;
  }
  // Reached by an unknown verb and by an empty line alike.
  return DriverAnswer::Error(
      "pages, open [PAGE], close, rows, get ROW, press ROW, set ROW VALUE or texts");
}

const DriverCommand command("debug", "VERB ...",
                            "the debug panel: pages, open, close, rows, get, press, set, texts",
                            Debug);

}  // namespace
