// A recipe is a text that a person writes to describe a sound or a piece of music. This reads it
// and works out the notes to play; content/sounds/README.md describes the form.
#pragma once

#include <compare>
#include <cstdint>
#include <map>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

// A value that may move from one end to the other while a note sounds.
struct Range {
  double from = 0;
  double to = 0;
  auto operator<=>(const Range&) const = default;
};

struct Partial {
  double ratio = 1;  // of the note's frequency
  double level = 1;
  double fade = 1;  // share of the voice's own fade
  auto operator<=>(const Partial&) const = default;
};

struct Voice {
  std::vector<Partial> partials;  // none: noise
  double attack = 0.003;          // seconds
  double fade = 0;                // seconds until it is a thousandth as loud; 0: it holds
  double release = 0;             // seconds after the note's end; 0: it rings on until silent
  double vibrato = 0;             // semitones
  double spread = 0;              // semitones between its two halves
  double strum = 0;               // seconds from one note of a chord to the next
  double volume = 1;
  double loose = 0;  // how far time and volume stray, as a hand does
  Range low, high;   // hertz: let pass what lies below, above; 0: everything
  auto operator<=>(const Voice&) const = default;
};

struct Note {
  Voice voice;
  double start = 0;   // seconds
  double length = 0;  // seconds
  Range pitch;        // hertz
  auto operator<=>(const Note&) const = default;
};

class Recipe {
 public:
  // Reads further lines; several texts may share one recipe, such as the voices and a sound.
  // Throws std::runtime_error, with the name and the line, for what it does not understand.
  void Read(std::string_view name, std::string_view text);

  // How many sounds it makes: one, or one for each note of its series.
  size_t count() const { return series_.empty() ? 1 : series_.size(); }
  // Each take but the first is a little out of tune, and played by another hand.
  std::vector<Note> Notes(size_t sound = 0, int take = 0) const;
  // Seconds that the composed sections last; 0 for a sound that ends when it is silent.
  double length() const;

  int rate = 44100;
  bool loop = false;
  int takes = 1;
  double level = 0;  // decibels above or below the usual loudness
  double echoTime = 0, echoLevel = 0;
  double room = 0;

 private:
  using Words = std::vector<std::string>;
  using Chord = std::vector<double>;

  struct Part {
    std::string where;  // name and line, for complaints
    Voice voice;
    double at = 0;    // beats
    double step = 1;  // beats
    double octave = 0;
    Range volume = {1, 1};  // at the beginning and the end of its section
    Words notes;
  };
  struct Section {
    std::vector<Part> parts;
    std::vector<Chord> chords;
    double step = 4;  // beats a chord
    double beats() const { return step * chords.size(); }
  };

  void ReadLine(const Words& words);
  void ReadChords(const Words& words);
  Part ReadPart(const Words& words) const;
  Words NotesFrom(const Words& words, size_t first) const;
  const Section& SectionNamed(const std::string& name) const;
  void Play(const Part& part, const Section& section, double start, const Chord& fixed,
            uint32_t seed, std::vector<Note>& notes) const;
  Range PitchOf(const std::string& word, const Chord& chord) const;
  double SecondsAt(double beats) const;

  std::string where_;   // the line being read
  double beat_ = 1;     // seconds
  double swing_ = 0.5;  // where in a beat its second half begins
  std::map<std::string, Voice> voices_;
  std::map<std::string, Chord> chords_;
  std::map<std::string, Words> phrases_;
  std::map<std::string, Section> sections_;
  std::string section_;  // the one that lines are added to
  Words form_;
  Chord series_;
};

// The frequency of a note by its name, such as "F#4"; A4 is 440.
double FrequencyOf(std::string_view note);
