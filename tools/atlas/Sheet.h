#pragma once
// A contact sheet: many drawings in one picture, each with its name and size, for people to look
// at.

#include <filesystem>
#include <vector>

class Cache;
struct Drawing;

void WriteSheet(const std::vector<Drawing>& drawings, const Cache& cache,
                const std::filesystem::path& png);
