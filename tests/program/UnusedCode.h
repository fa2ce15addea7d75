#pragma once
// Finds the classes and functions that headers offer and nothing uses. Code is read word by word,
// without types, so a function counts as called when one of that name is:
//
//   - A function is called by all code but that of functions of its own name: an override that only
//     goes on to its base calls nothing. To hand it over is to call it: Every(1, "tick", Tick).
//   - One that its class describes (engine/scene/Type.h) is called by each text with its name, in
//     code or in a template.
//   - A class is used by all that names it, except itself, the functions beside it and its own
//     template. The path of a template names that and no class; one that nothing names uses
//     nothing.
//
// Both must say so above them or behind them, in the first words: "Nothing calls this yet.",
// "Nothing opens this window yet.", or "For tests." Above several functions it is "Nothing calls
// these yet.", up to the next empty line. A class that says so speaks for its functions. Of several
// classes with a function of one name, each is believed.

#include <string>
#include <vector>

struct CodeFile {
  std::string path, text;  // of a template, the path that others know it by
  bool offers = false;     // a header: what it declares must have a user
};

// What is unused and does not say so, or says so and is used; each with its place.
std::vector<std::string> UnusedCode(const std::vector<CodeFile>& files);
