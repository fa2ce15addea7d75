#pragma once
// What a template looks like on its own, for people who write one: `--show`.

#include <string>

enum class TemplateState {
  kAlive,      // with all its components at work
  kAsWritten,  // only with those that draw and arrange
};

// Of the whole screen when its root fills that, else of just what there is to see. The program must
// be open; a game that is loading gets time to start, and goes on unseen. False when there is no
// such template, it closes itself, or the file cannot be written.
bool SaveTemplatePicture(const std::string& path, const std::string& file, TemplateState state);
