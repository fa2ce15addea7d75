#pragma once
// Brings the folder of atlases up to date: one for each art folder, and one for each picture of the
// set that the project names as "pictures/NAME". It runs in every build, so it costs next to
// nothing while nothing has changed.

#include <filesystem>
#include <string>
#include <vector>

class Cache;
class DrawingReader;

// False when some art cannot be used, which is then named on standard error; the rest is made.
// `leftOut` are features such as events/piggy: of their art only what others name is drawn.
bool UpdateAtlases(DrawingReader& reader, const Cache& cache, const std::filesystem::path& project,
                   const std::filesystem::path& out, const std::vector<std::string>& leftOut);
