#pragma once
// What counts as an e-mail address, wherever a player types one.

#include <string_view>

// Runs of letters, digits and the usual marks, joined by single dots; "@"; and two or more labels
// that neither begin nor end with a hyphen. At most 254 characters.
bool IsEmailAddress(std::string_view text);
