// Turns the notes of a recipe into samples, all equally loud, and writes them as a WAV file.
#pragma once

#include <string>
#include <vector>

class Recipe;

using Samples = std::vector<float>;  // -1 to 1, one channel

Samples Render(const Recipe& recipe, size_t sound = 0);

// How loud the loudest tenth of a second is, from 0 to 1. What small speakers cannot play counts
// little.
double LoudnessOf(const Samples& samples, int rate);

// Returns false when the file cannot be written.
bool WriteWav(const std::string& path, const Samples& samples, int rate);
