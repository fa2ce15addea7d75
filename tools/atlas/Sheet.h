#pragma once
// A contact sheet: many drawings in one picture, each with its name and size, for people to look
// at.

#include <filesystem>
#include <vector>

struct Drawing;

void WriteSheet(const std::vector<Drawing>& drawings, const std::filesystem::path& png);
