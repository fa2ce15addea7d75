#pragma once
// What a template looks like on its own, for people who write one: `--show`.

#include <string>

// Of the whole screen when its root fills that, else of just what there is to see. The program must
// be open. False, with a log line, when there is no such template or the file cannot be written.
bool SaveTemplatePicture(const std::string& path, const std::string& file);
