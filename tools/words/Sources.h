// Where the words of each language come from: the dictionaries of the system, and the lists that
// were sorted by hand.
#pragma once

#include "tools/words/Lexicon.h"

#include <string>

constexpr const char* kLanguages[] = {"en", "es", "fr", "de"};

// Throws std::runtime_error, with the path, for a file that cannot be read.
std::string TextOf(const std::string& path);

// `dictionaries` is /usr/share, `lists` content/words. Throws as TextOf does.
Lexicon LoadLexicon(const std::string& language, const std::string& dictionaries,
                    const std::string& lists, size_t longest = Lexicon::kLongest);
