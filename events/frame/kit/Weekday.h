#pragma once
// How a text says when something ends: by day and hour.

#include "engine/data/DateTime.h"

std::string Weekday(DateTime day);  // its name, in the player's language
// In local time, to the minute: the server's times may be a second off, and that is another day.
DateTime LocalDeadline(DateTime end);
