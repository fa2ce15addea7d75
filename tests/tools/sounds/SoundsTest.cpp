/*
 * Checks the recipes that sounds are rendered from, and the reader and synthesiser behind them.
 * One parameterised test runs over the .sound files under content/sounds: Load reads the shared
 * voices and then the recipe, Render makes the samples of each number in it, and these are
 * measured. The other tests feed short recipes as text and check the notes, or a sum over the
 * samples. The path is relative, so the tests must run from the folder that holds content.
 */
#include "tools/sounds/Recipe.h"
#include "tools/sounds/Synth.h"
#include "tools/sounds/Wave.h"

#include <algorithm>
#include <cmath>
#include <filesystem>
#include <fstream>
#include <gtest/gtest.h>
#include <iterator>

namespace {

const std::filesystem::path kFolder = "content/sounds";

std::string TextOf(const std::filesystem::path& path) {
  std::ifstream file(path, std::ios::binary);
  return {std::istreambuf_iterator<char>(file), {}};
}

// Both texts go into one recipe, the shared voices first, so that the recipe's own lines can name
// them. Read puts the file name before its error messages.
Recipe Load(const std::filesystem::path& path) {
  Recipe recipe;
  recipe.Read("voices.txt", TextOf(kFolder / "voices.txt"));
  recipe.Read(path.filename().string(), TextOf(path));
  return recipe;
}

std::vector<std::filesystem::path> AllRecipes() {
  std::vector<std::filesystem::path> paths;
  for (const auto& entry : std::filesystem::recursive_directory_iterator(kFolder)) {
    if (entry.path().extension() == ".sound") paths.push_back(entry.path());
  }
  std::sort(paths.begin(), paths.end());
  return paths;
}

double Decibels(double level) {
  return 20 * std::log10(level);
}

float GreatestStep(const Samples& samples) {
  float greatest = 0;
  for (size_t i = 1; i < samples.size(); ++i) {
    greatest = std::max(greatest, std::abs(samples[i] - samples[i - 1]));
  }
  return greatest;
}

// A sine rises through zero once in each period, so the count divided by the seconds is its
// frequency.
int CrossingsUpwards(const Samples& samples) {
  int crossings = 0;
  for (size_t i = 1; i < samples.size(); ++i) crossings += samples[i - 1] < 0 && samples[i] >= 0;
  return crossings;
}

// As the loudspeaker of a phone plays it.
Samples WithoutBass(const Samples& samples, int rate) {
  Filter first, second;
  Samples heard;
  for (float value : samples) {
    heard.push_back(static_cast<float>(second.High(first.High(value, 500, rate), 500, rate)));
  }
  return heard;
}

// The end is left out, so a note that starts exactly halfway through a loop belongs to the second
// half only.
std::vector<double> PitchesOf(const Recipe& recipe, double from, double to) {
  std::vector<double> pitches;
  for (const Note& note : recipe.Notes()) {
    if (note.start >= from && note.start < to) pitches.push_back(note.pitch.from);
  }
  return pitches;
}

class EverySound : public testing::TestWithParam<std::filesystem::path> {};

TEST_P(EverySound, IsCleanHeardOnPhonesAndAsLoudAsItSays) {
  Recipe recipe = Load(GetParam());
  for (size_t i = 0; i < recipe.count(); ++i) {
    SCOPED_TRACE("number " + std::to_string(i + 1));
    Samples samples = Render(recipe, i);
    ASSERT_FALSE(samples.empty());
    float peak = 0;
    for (float value : samples) peak = std::max(peak, std::abs(value));
    EXPECT_LE(peak, 0.61f) << "leaves no room for others";
    const double loudness = Decibels(LoudnessOf(samples, recipe.rate, recipe.loop));
    // With a level of 0 a single sound must lie between -19.5 and -16.5 decibels, a loop between
    // -34 and -31; the recipe's level shifts that range.
    EXPECT_NEAR(loudness, (recipe.loop ? -32.5 : -18) + recipe.level, 1.5);
    const Samples phone = WithoutBass(samples, recipe.rate);
    EXPECT_GE(Decibels(LoudnessOf(phone, recipe.rate, recipe.loop)), loudness - 10);

    if (recipe.loop) {
      // The end runs on into the beginning, so the jump between them may be no greater than one
      // within the sound.
      EXPECT_LE(std::abs(samples.front() - samples.back()), GreatestStep(samples));
      EXPECT_GE(recipe.length(), 60);
      EXPECT_LE(recipe.length(), 120);  // in memory while it plays
      const double half = recipe.length() / 2;
      EXPECT_NE(PitchesOf(recipe, 0, half), PitchesOf(recipe, half, 2 * half)) << "repeats itself";
    } else {
      EXPECT_LT(std::abs(samples.front()), 0.001f) << "clicks at its beginning";
      EXPECT_LT(std::abs(samples.back()), 0.001f) << "clicks at its end";
      EXPECT_LT(samples.size(), 3u * recipe.rate);
    }
  }
}

INSTANTIATE_TEST_SUITE_P(Content, EverySound, testing::ValuesIn(AllRecipes()),
                         [](const auto& info) {
                           // Test names may hold only letters, digits and underscores and must be
                           // unique, so another sign in a file name, or the same name in two
                           // folders, stops the run at its start.
                           std::string name = info.param.stem().string();
                           std::erase(name, ' ');
                           return name;
                         });

TEST(Recipe, NamesGiveTheirPitch) {
  EXPECT_NEAR(FrequencyOf("A4"), 440, 1e-9);
  EXPECT_NEAR(FrequencyOf("C4"), 261.6256, 1e-3);
  EXPECT_NEAR(FrequencyOf("F#5"), 739.9888, 1e-3);
  EXPECT_NEAR(FrequencyOf("Bb3"), 233.0819, 1e-3);
}

TEST(Recipe, ASeriesPlaysEachOfItsNotes) {
  Recipe recipe;
  recipe.Read("test", "voice plain wave sine release 0.1\nseries A4 A5\nplain step 1 : 1");
  ASSERT_EQ(recipe.count(), 2u);
  // The note lasts 1 second and its release 0.1, so 440 periods a second give 484 crossings.
  EXPECT_NEAR(CrossingsUpwards(Render(recipe, 0)), 440 * 1.1, 12);
  EXPECT_NEAR(CrossingsUpwards(Render(recipe, 1)), 880 * 1.1, 24);
}

TEST(Recipe, PartsFollowTheChordsUntilTheSectionIsFull) {
  Recipe recipe;
  recipe.Read("test",
              "voice plain wave sine release 0.1\n"
              "tempo 120\nform one one\n"
              "chord low A2 E3\nchord high A3 E4\n"
              "section one\nchords step 2 : low high\n"
              "plain step 1 : 1 2^\n"
              "plain step 1 : - A5 . .\n");
  // At tempo 120 a beat is 0.5 seconds. The chords fill 4 beats, so a section lasts 2 seconds and
  // its two turns 4. The pattern of two notes is repeated to four, and the last line adds one,
  // which makes 5 for each section.
  EXPECT_DOUBLE_EQ(recipe.length(), 4);
  std::vector<Note> notes = recipe.Notes();
  ASSERT_EQ(notes.size(), 10u);
  EXPECT_NEAR(notes[0].pitch.from, 110, 1e-6);
  EXPECT_NEAR(notes[1].pitch.from, 2 * FrequencyOf("E3"), 1e-6);
  EXPECT_NEAR(notes[2].pitch.from, 220, 1e-6);
  // A5 follows a beat of rest, and each dot holds it for one more: 3 * 0.5 = 1.5.
  EXPECT_DOUBLE_EQ(notes[4].start, 0.5);
  EXPECT_DOUBLE_EQ(notes[4].length, 1.5);
  EXPECT_DOUBLE_EQ(notes[5].start, 2);
}

TEST(Recipe, ATuneIsWrittenInPhrases) {
  Recipe recipe;
  recipe.Read("test",
              "voice plain wave sine release 0.1\n"
              "tempo 60\nswing 0.6\nform verse\nchord home A2 A3 E4\n"
              "phrase call : A4,B4 .,C5\n"
              "section band\nplain step 2 volume 0.5 strum 0.1 : 2+3\n"
              "section verse\nwith band\nchords step 4 : home\n"
              "plain octave 1 volume 1..0 : call call\n");
  const std::vector<Note> notes = recipe.Notes();
  ASSERT_EQ(notes.size(), 4u + 6u);
  EXPECT_NEAR(notes[0].pitch.from, 220, 1e-6);
  EXPECT_DOUBLE_EQ(notes[1].start, 0.1);
  EXPECT_DOUBLE_EQ(notes[3].voice.volume, 0.5);

  EXPECT_NEAR(notes[4].pitch.from, 880, 1e-6);
  // Swing gives the first half of a beat 0.6 and the second 0.4. B4 starts at 0.6 and is held
  // through the first half of the next beat, 0.4 + 0.6 = 1.
  EXPECT_DOUBLE_EQ(notes[4].length, 0.6);
  EXPECT_DOUBLE_EQ(notes[5].start, 0.6);
  EXPECT_DOUBLE_EQ(notes[5].length, 1);  // its half beat, and the next
  EXPECT_DOUBLE_EQ(notes[6].start, 1.6);
  EXPECT_DOUBLE_EQ(notes[7].start, 2);
  // The volume falls from 1 to 0 over 4 beats, and this note starts after 2.
  EXPECT_DOUBLE_EQ(notes[7].voice.volume, 0.5);
}

TEST(Recipe, TakesDifferALittle) {
  Recipe recipe;
  recipe.Read("test", "voice plain wave sine release 0.1\nplain : A4\ntakes 3");
  EXPECT_EQ(recipe.takes, 3);
  for (int take : {1, 2}) {
    EXPECT_NE(recipe.Notes(0, take)[0].pitch, recipe.Notes()[0].pitch);
    EXPECT_NEAR(recipe.Notes(0, take)[0].pitch.from, 440, 440 * 0.015);
  }
}

TEST(Recipe, AMistakeIsNamedWithItsLine) {
  const char* mistakes[] = {
      "flute : A4",
      "plain : H4",
      "plain : A4 1",
      "plain loud 3 : A4",
      "plain :",
      "tempo fast",
      "plain step 0 : A4",
      "whistle",
      "voice other wave wobble",
      "voice endless wave sine\nendless : A4",
      "swing 1.5",
      "with nobody",
  };
  for (const char* mistake : mistakes) {
    SCOPED_TRACE(mistake);
    Recipe recipe;
    try {
      recipe.Read("test", std::string("voice plain wave sine fade 1\n") + mistake);
      // Some mistakes may show only when the notes are made; either step must throw an error that
      // begins with the name given to Read.
      recipe.Notes();
      ADD_FAILURE() << "was accepted";
    } catch (const std::runtime_error& error) {
      EXPECT_EQ(std::string(error.what()).rfind("test:", 0), 0u) << error.what();
    }
  }
}

// The number stands for all samples of a sound that uses everything. It changes when the
// synthesiser is changed on purpose; it must not change with the machine or the compiler.
TEST(Synth, MakesTheSameSoundEverywhere) {
  Recipe recipe;
  recipe.Read("test",
              "voice string wave saw attack 0.01 fade 0.4 spread 0.1 vibrato 0.2 low 900..3000\n"
              "voice hiss wave noise release 0.1 high 500\n"
              "string step 0.1 loose 0.3 : A4 C5..E5\nhiss step 0.2 : x\n"
              "echo 0.1 0.3\nroom 0.3");
  uint32_t sum = 2166136261u;
  for (float value : Render(recipe)) {
    // Rounding to 16 bits hides tiny differences between floats. A negative sample and the product
    // both wrap round as unsigned numbers, which is well defined.
    sum = (sum ^ static_cast<uint32_t>(std::lround(value * 32767))) * 16777619u;
  }
  EXPECT_EQ(sum, 3837520419u);
}

}  // namespace
