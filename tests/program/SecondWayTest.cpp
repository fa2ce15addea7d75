// What is won is kept with the Winnings, and what the server must hear is one of the Orders. Who
// has a note or a queue of his own must give or send it somewhere. What follows the knobs stands in
// a table of FeatureKnobs, and who follows them by himself must fetch them. Who can't pay is led to
// the store by WGStoreProxy::Charge or Affords, and whatever the player gains comes by
// Rewards::Give. That is what these look for in the sources.

#include "engine/data/Files.h"
#include "engine/data/Text.h"

#include <algorithm>
#include <filesystem>
#include <gmock/gmock.h>
#include <map>
#include <regex>
#include <set>
#include <sstream>

namespace fs = std::filesystem;

struct SourceFunction {
  std::string file, head, text;
  std::string name() const {
    static const std::regex kName(R"((\w+)\()");
    return Find(kName);
  }
  // As other classes call it: "Class::Name(".
  std::string fullName() const {
    static const std::regex kFullName(R"((\w+::\w+\())");
    return Find(kFullName);
  }

 private:
  std::string Find(const std::regex& part) const {
    std::smatch found;
    return std::regex_search(head, found, part) ? found[1].str() : "";
  }
};

// All that begins at the start of a line, with what it holds.
static std::vector<SourceFunction> FunctionsOfTheGame() {
  std::vector<SourceFunction> functions;
  for (const char* floor : {"common", "device", "economy", "events", "features", "games",
                            "minigames", "net", "social", "ui", "words"})
    for (const fs::path& path : fs::recursive_directory_iterator(floor)) {
      if (path.extension() != ".cpp") continue;
      std::istringstream file(Files::Read(path.string()).value_or(""));
      for (std::string line; std::getline(file, line);) {
        const bool begins = !line.empty() && line[0] != ' ' && line[0] != '}';
        if (begins) functions.push_back({path.string(), line, ""});
        if (!begins && !functions.empty()) functions.back().text += line + "\n";
      }
    }
  return functions;
}

static bool HoldsOneOf(const std::string& text, const std::vector<std::string>& parts) {
  return std::ranges::any_of(parts, [&](const std::string& part) { return Contains(text, part); });
}

// A setting goes, or becomes false or 0, also by a function that does no more than that.
static std::regex TakesBack(const std::vector<SourceFunction>& functions) {
  std::set<std::string> setters = {"SetInt", "SetBool", "SetLong"};
  for (const SourceFunction& function : functions)
    if (std::ranges::count(function.text, '\n') <= 3 && !function.name().empty() &&
        HoldsOneOf(function.text, {"Prefs::Set", "CKeystash::Set"}))
      setters.insert(function.name());
  return std::regex(
      Concat(R"(DeleteKey\(|\b()", Join(setters, "|"), R"()\(([^();]*, )?(false|0)\))"));
}

TEST(SecondWayTest, NobodyNotesByHimselfWhatThePlayerHasWon) {
  constexpr int kStillNoted = 1;  // only ever lower it
  const std::vector<std::string> kGives = {"AddCredits(",    "AddGems(",   "AddPetsFood(",
                                           "AwardSpins(",    "AwardStar(", "CreditBalance(",
                                           "Rewards::Give(", "AddAwards("};
  const std::vector<SourceFunction> functions = FunctionsOfTheGame();
  std::map<std::string, std::vector<std::string>> givers;  // by file
  std::vector<std::string> deleters;                       // of any class
  for (const SourceFunction& function : functions) {
    if (HoldsOneOf(function.text, kGives) && !function.name().empty())
      givers[function.file].push_back(function.name() + "(");
    if (Contains(function.text, "DeleteKey(") && !function.fullName().empty())
      deleters.push_back(function.fullName());
  }

  const std::regex takesBack = TakesBack(functions);
  std::string found;
  int count = 0;
  for (const auto& [file, head, text] : functions)
    if ((HoldsOneOf(text, kGives) || HoldsOneOf(text, givers[file])) &&
        (HoldsOneOf(text, deleters) || std::regex_search(text, takesBack)))
      found += Concat(++count, ". ", file, ": ", head, "\n");
  EXPECT_LE(count, kStillNoted) << "This is for Winnings::Keep and Give:\n" << found;
}

TEST(SecondWayTest, NoEventSaysByItselfThatItIsOverOrThatItsPrizeIsPaid) {
  static const std::regex kAsksClock(
      R"(UtcNow\(\) [<>]=? [^;]*time(End|Expire)\b|time(End|Expire) [<>]=? [^;]*UtcNow\(\))");
  std::string found;
  for (const auto& [file, head, text] : FunctionsOfTheGame()) {
    const bool tellsOfPrize =
        Contains(text, R"(Set("rewarded")") && HoldsOneOf(text, {"PutUpdate(", "Report("});
    if (!file.starts_with("events/frame/") && (tellsOfPrize || std::regex_search(text, kAsksClock)))
      found += Concat(file, ": ", head, "\n");
  }
  EXPECT_EQ(found, "") << "This is for WGEventHandler::IsEventExpired and ReportRewarded";
}

// Those that are left keep their progress in settings of many kinds, or only note that something
// has happened in that run.
TEST(SecondWayTest, NoEventAsksByItselfWhoseRunItsProgressIs) {
  constexpr int kStillAsking = 12;  // only ever lower it
  static const std::regex kCompares(
      R"([!=]=\s+(ToText\()?\w+->(id|serverTimestamp)\b|->(id|serverTimestamp) [!=]=)");
  std::string found;
  int count = 0;
  for (const auto& [file, head, text] : FunctionsOfTheGame())
    if (Contains(head, "Event") && !file.starts_with("events/frame/") &&
        std::regex_search(text, kCompares))
      found += Concat(++count, ". ", file, ": ", head, "\n");
  EXPECT_LE(count, kStillAsking) << "This is for EventProgression::LoadFor:\n" << found;
}

TEST(SecondWayTest, NobodySendsAgainByHimselfWhatHeKeepsInTheSettings) {
  std::string found;
  int count = 0;
  for (const auto& [file, head, text] : FunctionsOfTheGame())
    if (HoldsOneOf(text, {"DoPost(", "DoPut(", "PutUpdate(", "PostCustomData("}) &&
        HoldsOneOf(text, {"Prefs::Get", "Prefs::HasKey(", "CKeystash::Get", "CKeystash::HasKey("}))
      found += Concat(++count, ". ", file, ": ", head, "\n");
  EXPECT_EQ(count, 0) << "This is for Orders::Place:\n" << found;
}

// It finds who opens it, also by another function of his file, where somebody pays or counts what
// he has.
TEST(SecondWayTest, NobodyOpensTheStoreByHimselfForWhoCannotPay) {
  const std::vector<std::string> kOpens = {"WGStoreProxy::Open(", "->ShowStore("};
  const std::vector<std::string> kPays = {".Charge()", ".CanPay()", ".Buy("};
  const std::vector<SourceFunction> functions = FunctionsOfTheGame();
  std::map<std::string, std::vector<std::string>> openers;  // by file
  std::vector<std::string> payments = {"credits() <", "gems() <", "Balance() <", "> Balance()"};
  payments.insert(payments.end(), kPays.begin(), kPays.end());
  for (const SourceFunction& function : functions) {
    if (function.name().empty()) continue;
    if (HoldsOneOf(function.text, kOpens)) openers[function.file].push_back(function.name() + "(");
    if (HoldsOneOf(function.text, kPays)) payments.push_back(function.name() + "(");
  }

  std::string found;
  for (const auto& [file, head, text] : functions)
    if (!file.starts_with("economy/store/") &&
        (HoldsOneOf(text, kOpens) || HoldsOneOf(text, openers[file])) && HoldsOneOf(text, payments))
      found += Concat(file, ": ", head, "\n");
  EXPECT_EQ(found, "") << "This is for WGStoreProxy::Charge or Affords";
}

// But for those that a kind of reward itself calls, and what is spent.
TEST(SecondWayTest, NobodyAddsToABalanceByHimself) {
  static const std::regex kAdds(
      R"((AddCredits|AddGems|AddPetsFood)\((?!-)|->CreditBalance\(|"Gems", (ToText|Concat)\(|)"
      R"(\b(AwardSpins|GiveSpins|AwardStar)\()");
  const std::vector<std::string> kOwners = {"economy/golden/", "games/restaurant/model/",
                                            "games/trivia/round/QZRStarsManager.cpp"};
  std::string found;
  for (const auto& [file, head, text] : FunctionsOfTheGame())
    if (!HoldsOneOf(file, kOwners) && !Contains(head, "Rewards::Kind") &&
        std::regex_search(text, kAdds))
      found += Concat(file, ": ", head, "\n");
  EXPECT_EQ(found, "") << "This is for Rewards::Give";
}

// A game's own economy is handed them by its base.
TEST(SecondWayTest, NobodyFetchesByHimselfTheKnobsThatHisValuesFollow) {
  std::string found;
  for (const auto& [file, head, text] : FunctionsOfTheGame()) {
    const bool fetches = HoldsOneOf(text, {"GetGameplayKnobs(", "knobsConfigjs"}) ||
                         (Contains(text, "FollowKnobs(") && Contains(text, "KnobsModel::"));
    if (fetches && !Contains(head, "Econ::")) found += Concat(file, ": ", head, "\n");
  }
  EXPECT_EQ(found, "") << "This is for FeatureKnobs";
}

TEST(SecondWayTest, TheServerKnowsTheNameOfEachKnobInATable) {
  static const std::regex kRow(R"re((?:\{|span\(|Knob\()"([\w .*]+)",\s)re");
  const std::string schema = Files::Read("server/data/knobs.schema.json").value_or("");
  const std::string known = schema.substr(schema.find(R"("name": {)"));
  std::string missing;
  for (const auto& [file, head, text] : FunctionsOfTheGame())
    for (std::sregex_iterator row(text.begin(), text.end(), kRow), end;
         row != end && HoldsOneOf(head + text, {"KnobTable", "FollowKnobs("}); ++row)
      for (const std::string& name : Split((*row)[1].str(), "."))
        if (!Contains(known, Concat('"', Split(name, "*")[0], '"'))) missing += name + ", ";
  EXPECT_EQ(missing, "") << "Without it, the server asks whether that knob is mistyped";
}

// Also where one function reads the setting, and another one of the file sends.
TEST(SecondWayTest, NobodyHasAQueueOfHisOwn) {
  constexpr int kLongestWay = 3;
  const std::vector<SourceFunction> functions = FunctionsOfTheGame();
  std::map<std::string, std::vector<std::string>> senders;  // by file
  for (int way = 0; way < kLongestWay; ++way)
    for (const SourceFunction& function : functions)
      if (!function.name().empty() && (HoldsOneOf(function.text, {"DoPost(", "DoPut(", "->Do("}) ||
                                       HoldsOneOf(function.text, senders[function.file])))
        senders[function.file].push_back(function.name() + "(");

  std::string found;
  for (const auto& [file, head, text] : functions)
    if (HoldsOneOf(text, {"Prefs::Get", "CKeystash::Get"}) && HoldsOneOf(text, senders[file]))
      found += Concat(file, ": ", head, "\n");
  EXPECT_EQ(found, "") << "This is for Orders::Place";
}
