#pragma once
// The club's own lines in chat and log, such as "Ann joined the club". The server writes them once
// for all members, in English.

#include <string>
#include <string_view>

// A line that is none of the known ones stays as it is. Names in it are not escaped.
std::string ClubNewsInPlayersLanguage(std::string_view line);
