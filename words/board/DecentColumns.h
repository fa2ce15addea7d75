#pragma once
// For boards that show their answers in columns: what stands below each other by chance may read as
// something ugly.

#include <string>
#include <vector>

// The answers in capitals, short ones first, perhaps with a star before them; `rows` make a column.
// Those of one length change places until nothing ugly is left, also for who has found only some of
// them. The order is the same each time.
void KeepDecent(std::vector<std::string>& answers, int rows);
