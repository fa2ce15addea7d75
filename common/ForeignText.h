#pragma once
// Names, mottoes and messages that other people wrote, made fit to stand in any rich label.

#include <string>
#include <string_view>

// One line of at most 200 letters, in which tags show as they were typed.
std::string ForeignText(std::string_view text);
