// Code that nothing reaches looks like code that works: it is kept, tested and copied from. So what
// is unused says so, and no longer once it has found a user. Tests are no users.

#include "tests/program/UnusedCode.h"

#include <filesystem>
#include <fstream>
#include <gmock/gmock.h>

TEST(UnusedCodeTest, KnowsWhatIsUsed) {
  // Each case is a header A.h that offers, a B.cpp that only uses, and the template ui/a.xml,
  // which names A. That template counts only if the code names "ui/a", as its folder has no
  // capital. Many cases hold a mere `A a;`, so that the class is used and just its functions are
  // in question.
  const struct {
    const char *what, *header, *code, *faults;
  } cases[] = {
      {"called", "struct A { void F(); };", "void G(A& a) { a.F(); }", ""},
      {"not called", "struct A { void F(); };", "void G(A& a) { int F; }", "F"},
      {"handed over", "struct A { static void F(); };", "A a; void G() { Every(1, F); }", ""},
      {"only by its override", "struct A { virtual void F(); };", "void B::F() { A::F(); }", "F"},
      {"of a library", "struct A : Lib { void F() override; };", "A a;", ""},
      {"by name", "struct A { void F(); };",
       "DESCRIBE(A, Component) { FUNCTIONS(F); }\nA* a; const char* event = \"A.F\";", ""},
      {"described only", "struct A { void F(); };", "A* a; DESCRIBE(A, B) { FUNCTIONS(F); }", "F"},
      {"says so", "struct A {\n  void F();  // Nothing calls this yet.\n};", "A a;", ""},
      {"says so wrongly", "struct A {\n  void F();  // For tests.\n};", "void G(A a) { a.F(); }",
       "F"},
      {"says so, and another's is called",
       "struct A {\n  void F();  // Nothing calls this yet.\n};\nstruct C { void F(); };",
       "A a; void G(C c) { c.F(); }", ""},
      {"some of them",
       "struct A {\n  // Nothing calls these yet.\n  void F();\n  void G();\n\n  void H();\n};",
       "A a;", "H"},
      {"a class", "struct A { void F(); };", "class A;\nvoid A::F() { A a; a.G(); }", "A F"},
      {"a class that says so", "\n// Nothing uses this yet.\nstruct A { void F(); };", "", ""},
      {"by a template", "struct A {};", "Make(\"ui/a\");", ""},
      {"by a template that nothing names", "struct A {};", "Make(\"ui/b\");", "A"},
      {"of a path's name", "struct B {};", "Make(\"ui/B\");", "B"},
      {"described by hand", "struct B {};", "const auto b = Describe<B, C>(\"B\");", "B"},
  };
  for (const auto& c : cases) {
    std::string faults;
    // From "A.h:1: F is used by nothing" one letter is cut behind the first ": ", so names in the
    // cases have one letter. The faults own their text, as the files given here may be gone once
    // the loop runs.
    for (const std::string& fault : UnusedCode(
             {{"A.h", c.header, true}, {"B.cpp", c.code}, {"ui/a.xml", "<object><A/></object>"}}))
      faults += (faults.empty() ? "" : " ") + fault.substr(fault.find(": ") + 2, 1);
    EXPECT_EQ(faults, c.faults) << c.what;
  }
}

// Folders are relative, so the test must run where they lie; the iterator throws if one is
// missing.
static void AddFiles(std::vector<CodeFile>& files, const std::string& folder, bool offers) {
  for (const auto& entry : std::filesystem::recursive_directory_iterator(folder)) {
    const std::string ending = entry.path().extension();
    if (ending != ".h" && ending != ".cpp" && ending != ".xml") continue;
    CodeFile file{entry.path(), {}, offers && ending == ".h"};
    // Others name a template by its path below the folder: content/resources/ui/a.xml must become
    // ui/a.xml to match "ui/a".
    if (ending == ".xml") file.path = entry.path().lexically_relative(folder);
    std::ifstream stream(entry.path());
    // Text holds no zero character, so this reads the whole file at once.
    std::getline(stream, file.text, '\0');
    files.push_back(std::move(file));
  }
}

// The headers of the first folders must have users; those of the second only count as users.
TEST(UnusedCodeTest, WhatNothingUsesSaysSo) {
  std::vector<CodeFile> files;
  for (const char* folder :
       {"engine", "platform", "app", "common", "net", "ui", "economy", "device", "words", "events",
        "features", "social", "games", "minigames", "debug"})
    AddFiles(files, folder, true);
  for (const char* folder : {"program", "server", "tools", "content/resources"})
    AddFiles(files, folder, false);
  // Keeps the test from passing because it found hardly anything to read.
  EXPECT_GT(files.size(), 1000u);
  for (const std::string& fault : UnusedCode(files)) ADD_FAILURE() << fault;
}
