// Turns the notes of a recipe into samples, all equally loud to the ear, and writes them as a WAV
// file.
#pragma once

#include <string>
#include <vector>

class Recipe;

using Samples = std::vector<float>;  // -1 to 1, one channel

Samples Render(const Recipe& recipe, size_t sound = 0, int take = 0);

// How loud the loudest tenth of a second is, or all on average, from 0 to 1.
double LoudnessOf(const Samples& samples, int rate, bool average);

// Returns false when the file cannot be written.
bool WriteWav(const std::string& path, const Samples& samples, int rate);
