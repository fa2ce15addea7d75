/*
 * Reads a recipe, a text of one statement a line, and turns it into notes with a start, a length
 * and a pitch. Read hands each line to ReadLine, which fills the tables of voices, chords, phrases
 * and sections; parts and chords go to the section named last. Voices, chords and phrases are
 * copied when used, so they must be defined above that line, while the form is looked up when
 * Notes or length is called. Notes then walks the form, Play lays out each part, and PitchOf finds
 * the pitches. Errors are exceptions that carry the name and line of the recipe.
 */
#include "tools/sounds/Recipe.h"

#include "tools/sounds/Wave.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <sstream>

namespace {

[[noreturn]] void Fail(const std::string& what) {
  throw std::runtime_error(what);
}

// The number must fill the whole text: "3x", "+3" and an empty text are refused.
double Number(std::string_view text) {
  double value = 0;
  auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
  if (error != std::errc() || end != text.data() + text.size()) {
    Fail("a number is expected, not \"" + std::string(text) + "\"");
  }
  return value;
}

// Zero is refused too, because tempo and steps are divided by.
double Duration(std::string_view text) {
  double value = Number(text);
  if (value <= 0) Fail("a length above 0 is expected, not \"" + std::string(text) + "\"");
  return value;
}

// Reads "2" or "2..5".
Range ReadRange(std::string_view text, auto read) {
  // A single value is read twice and gives a range that does not move. PitchOf passes its own
  // reader, which is how "C4..E4" becomes a slide.
  size_t dots = text.find("..");
  if (dots == text.npos) return {read(text), read(text)};
  return {read(text.substr(0, dots)), read(text.substr(dots + 2))};
}

// A separator at the end adds no empty part, one in the middle does. A text that is not empty
// gives at least one part, and Play divides by that count.
std::vector<std::string> Split(const std::string& text, char separator) {
  std::vector<std::string> parts;
  std::istringstream stream(text);
  for (std::string part; std::getline(stream, part, separator);) parts.push_back(part);
  return parts;
}

// Partials are written ratio:level:fade. In "1,2:0.5" the first keeps the default level and both
// keep the default fade.
std::vector<Partial> ReadPartials(const std::string& text) {
  std::vector<Partial> partials;
  for (const std::string& one : Split(text, ',')) {
    std::vector<std::string> numbers = Split(one, ':');
    Partial& partial = partials.emplace_back();
    partial.ratio = Number(numbers.at(0));
    if (numbers.size() > 1) partial.level = Number(numbers[1]);
    if (numbers.size() > 2) partial.fade = Number(numbers[2]);
  }
  return partials;
}

// No partials at all mean noise; a sine is a single one with the default values.
std::vector<Partial> WaveNamed(const std::string& name) {
  if (name == "noise") return {};
  if (name == "sine") return {{}};
  std::vector<Partial> partials;
  for (int n = 1; n <= 24; ++n) {
    if (name == "saw") {
      partials.push_back({double(n), 1.0 / n});
    } else if (name == "square") {
      if (n % 2) partials.push_back({double(n), 1.0 / n});
    } else if (name == "triangle") {
      // Odd partials fall with the square and change sign in turn: 1, -1/9, 1/25.
      if (n % 2) partials.push_back({double(n), (n % 4 == 1 ? 1.0 : -1.0) / (n * n)});
    } else {
      Fail("there is no wave \"" + name + "\"");
    }
  }
  return partials;
}

// Ties a word of the recipe to a field of Voice, so another plain number needs just one more row
// in kTraits.
struct Trait {
  std::string_view name;
  double Voice::*value;
};
constexpr Trait kTraits[] = {
    {"attack", &Voice::attack},   {"fade", &Voice::fade},     {"release", &Voice::release},
    {"vibrato", &Voice::vibrato}, {"spread", &Voice::spread}, {"volume", &Voice::volume},
    {"loose", &Voice::loose},     {"strum", &Voice::strum},
};

// Serves both a voice line and the settings of a part, which change that part's own copy.
void SetTrait(Voice& voice, const std::string& name, const std::string& value) {
  if (name == "wave") {
    voice.partials = WaveNamed(value);
  } else if (name == "partials") {
    voice.partials = ReadPartials(value);
  } else if (name == "low") {
    voice.low = ReadRange(value, Number);
  } else if (name == "high") {
    voice.high = ReadRange(value, Number);
  } else {
    for (const Trait& trait : kTraits) {
      if (trait.name == name) {
        voice.*trait.value = Number(value);
        return;
      }
    }
    Fail("a voice has no \"" + name + "\"");
  }
}

}  // namespace

double FrequencyOf(std::string_view note) {
  // The place of a letter is its distance from C in semitones: C 0, E 4, F 5, A 9, B 11. The
  // blanks stand for the black keys, so a blank as a note is refused first.
  constexpr std::string_view kNames = "C D EF G A B";
  size_t tone = note.empty() || note[0] == ' ' ? kNames.npos : kNames.find(note[0]);
  if (tone == kNames.npos) Fail("there is no note \"" + std::string(note) + "\"");
  std::string_view rest = note.substr(1);
  double semitone = tone;
  if (rest.starts_with('#')) ++semitone;
  if (rest.starts_with('b')) --semitone;
  if (rest.starts_with('#') || rest.starts_with('b')) rest.remove_prefix(1);
  // Counts from A4, semitone 9 of octave 4, which gives 440. C5 is 1 - 9/12 = 0.25 octaves above
  // it, about 523. A note without an octave fails in Number.
  return 440 * PowerOfTwo(Number(rest) - 4 + (semitone - 9) / 12);
}

// Nothing is cleared first, so a second text adds to what the first one defined.
void Recipe::Read(std::string_view name, std::string_view text) {
  std::istringstream lines{std::string(text)};
  std::string line;
  for (int number = 1; std::getline(lines, line); ++number) {
    Words words;
    std::istringstream stream(line);
    // A note such as F# may hold the sign; a comment begins with it.
    for (std::string word; stream >> word && word[0] != '#';) words.push_back(word);
    if (words.empty()) continue;
    // Kept in a member because ReadPart stores it with the part; a mistake found when playing can
    // then still name its line.
    where_ = std::string(name) + ":" + std::to_string(number) + ": ";
    try {
      ReadLine(words);
    } catch (const std::exception& error) {
      Fail(where_ + error.what());
    }
  }
}

void Recipe::ReadLine(const Words& words) {
  const std::string& what = words[0];
  auto word = [&](size_t i) -> const std::string& {
    if (i >= words.size()) Fail("\"" + what + "\" needs more than that");
    return words[i];
  };
  auto notesFrom = [&](size_t first) {
    Chord notes;
    for (size_t i = first; i < words.size(); ++i) notes.push_back(FrequencyOf(words[i]));
    return notes;
  };

  // A ":" must stand alone between blanks. It marks chords, a phrase or a part, and a part begins
  // with the name of its voice.
  if (std::find(words.begin(), words.end(), ":") != words.end()) {
    if (what == "chords") {
      ReadChords(words);
    } else if (what == "phrase") {
      if (word(2) != ":") Fail("a phrase has one name");
      phrases_[word(1)] = NotesFrom(words, 3);
    } else {
      sections_[section_].parts.push_back(ReadPart(words));
    }
  } else if (what == "voice") {
    // Starts again from the defaults, even for a known name. Parts read before keep the old voice.
    Voice& voice = voices_[word(1)] = Voice();
    // A trait without a value fails in word(i + 1).
    for (size_t i = 2; i < words.size(); i += 2) SetTrait(voice, words[i], word(i + 1));
  } else if (what == "tempo") {
    // Seconds for a beat: a tempo of 120 gives 0.5.
    beat_ = 60 / Duration(word(1));
  } else if (what == "swing") {
    swing_ = Number(word(1));
    if (swing_ <= 0 || swing_ >= 1) Fail("a share of a beat is expected");
  } else if (what == "takes") {
    takes = static_cast<int>(Duration(word(1)));
  } else if (what == "rate") {
    rate = static_cast<int>(Duration(word(1)));
  } else if (what == "level") {
    level = Number(word(1));
  } else if (what == "echo") {
    echoTime = Duration(word(1));
    echoLevel = std::min(Number(word(2)), 0.9);
  } else if (what == "room") {
    room = Number(word(1));
  } else if (what == "loop") {
    loop = true;
  } else if (what == "series") {
    series_ = notesFrom(1);
  } else if (what == "chord") {
    chords_[word(1)] = notesFrom(2);
  } else if (what == "section") {
    section_ = word(1);
  } else if (what == "with") {
    // Takes over the parts these sections have so far, but not their chords; the parts then follow
    // the chords of this section.
    std::vector<Part>& parts = sections_[section_].parts;
    for (size_t i = 1; i < words.size(); ++i) {
      // A copy, since a section may name itself, and inserting a list into itself would break the
      // iterators.
      const std::vector<Part> others = SectionNamed(words[i]).parts;
      parts.insert(parts.end(), others.begin(), others.end());
    }
  } else if (what == "form") {
    form_.assign(words.begin() + 1, words.end());
  } else {
    Fail("\"" + what + "\" is not known");
  }
}

void Recipe::ReadChords(const Words& words) {
  Section& section = sections_[section_];
  size_t i = 1;
  // Words[1] exists, as ReadLine found a ":" behind the first word.
  if (words[i] == "step") {
    section.step = Duration(words.at(i + 1));
    i += 2;
  }
  // Steps over the ":" first. Chords are appended, so several lines can build one row, and the
  // step holds for the whole section.
  for (++i; i < words.size(); ++i) {
    if (words[i] == "|") continue;
    auto chord = chords_.find(words[i]);
    if (chord == chords_.end()) Fail("there is no chord \"" + words[i] + "\"");
    section.chords.push_back(chord->second);
  }
}

Recipe::Part Recipe::ReadPart(const Words& words) const {
  auto voice = voices_.find(words[0]);
  if (voice == voices_.end()) Fail("there is no voice \"" + words[0] + "\"");
  Part part{where_, voice->second};
  size_t i = 1;
  // Goes by pairs of name and value up to the ":". If a value is missing, the ":" is taken for it
  // and refused by whatever reads the value.
  for (; words[i] != ":"; i += 2) {
    const std::string& value = words.at(i + 1);
    if (words[i] == "at") {
      part.at = Number(value);
    } else if (words[i] == "step") {
      part.step = Duration(value);
    } else if (words[i] == "octave") {
      part.octave = Number(value);
    } else if (words[i] == "volume") {
      part.volume = ReadRange(value, Number);
    } else {
      SetTrait(part.voice, words[i], value);
    }
  }
  part.notes = NotesFrom(words, i + 1);
  // Tested after the settings, because the part may have changed the fade or the release of its
  // voice.
  if (part.voice.fade <= 0 && part.voice.release <= 0) Fail("this voice would never end");
  return part;
}

// A phrase is known by its name.
Recipe::Words Recipe::NotesFrom(const Words& words, size_t first) const {
  // Phrases are unfolded here, and a stored phrase is already unfolded, so one may be built from
  // earlier ones. A "|" is a bar line for the eye. Play needs at least one note, as it repeats
  // them by remainder.
  Words notes;
  for (size_t i = first; i < words.size(); ++i) {
    const auto phrase = phrases_.find(words[i]);
    if (phrase != phrases_.end()) {
      notes.insert(notes.end(), phrase->second.begin(), phrase->second.end());
    } else if (words[i] != "|") {
      notes.push_back(words[i]);
    }
  }
  if (notes.empty()) Fail("no notes follow the \":\"");
  return notes;
}

// Looks up with find, since the [] used while reading would add an empty section for a misspelt
// name.
const Recipe::Section& Recipe::SectionNamed(const std::string& name) const {
  auto section = sections_.find(name);
  if (section == sections_.end()) Fail("there is no section \"" + name + "\"");
  return section->second;
}

// Counts the sections of the form, so without a form it is 0.
double Recipe::length() const {
  double beats = 0;
  for (const std::string& name : form_) beats += SectionNamed(name).beats();
  return beats * beat_;
}

// Swing is the share of the beat that its first half takes. At 0.5 nothing moves; at 2/3 the
// middle of a beat comes at 0.667. Whole beats stay in place, and 1e-6 lets 2.9999999 count as
// beat 3.
double Recipe::SecondsAt(double beats) const {
  const double whole = std::floor(beats + 1e-6), part = beats - whole;
  const double swung = part < 0.5 ? part * 2 * swing_ : 1 - (1 - part) * 2 * (1 - swing_);
  return (whole + swung) * beat_;
}

std::vector<Note> Recipe::Notes(size_t sound, int take) const {
  // In a section without chords, "1" means this one note of the series. A sound beyond the series
  // has none, and a note told by its place then fails.
  Chord fixed;
  if (sound < series_.size()) fixed = {series_[sound]};
  std::vector<Note> notes;
  double start = 0;
  for (const std::string& name : form_.empty() ? Words{""} : form_) {
    const Section& section = SectionNamed(name);
    for (const Part& part : section.parts) {
      try {
        Play(part, section, start, fixed, static_cast<uint32_t>(take), notes);
      } catch (const std::exception& error) {
        Fail(part.where + error.what());
      }
    }
    start += section.beats();
  }
  // Takes differ slightly in pitch. Take 0 is left as written, and after five takes the tunings
  // repeat.
  constexpr double kTunings[] = {1, 0.988, 1.011, 0.994, 1.005};
  const double tuning = kTunings[static_cast<size_t>(take) % std::size(kTunings)];
  for (Note& note : notes) note.pitch = {note.pitch.from * tuning, note.pitch.to * tuning};
  return notes;
}

// A part shorter than its section starts again until the section is full.
void Recipe::Play(const Part& part, const Section& section, double start, const Chord& fixed,
                  uint32_t seed, std::vector<Note>& notes) const {
  // Without chords the part plays once and ends with its last note; with chords it runs to the end
  // of the section.
  const double end =
      section.chords.empty() ? part.at + part.step * part.notes.size() : section.beats();
  // The seed mixes the notes made so far with the take, so parts and takes vary while the same
  // recipe gives the same result.
  Noise hand(static_cast<uint32_t>(notes.size() + 1) + seed * 65537);
  // Adding 0.5 rounds to the nearest count. Eight beats in steps of 0.5 are 16 steps, in which
  // four notes play four times.
  const size_t steps = static_cast<size_t>((end - part.at) / part.step + 0.5);
  if (part.notes.size() > steps) Fail("a part has more notes than its section has room for");

  size_t first = notes.size();  // of those that a "." makes longer
  const auto play = [&](const std::string& word, double at, double step) {
    // The length is the difference of two moments, so that swing changes it as well.
    const double seconds = SecondsAt(start + at), length = SecondsAt(start + at + step) - seconds;
    if (word == ".") {
      // Lengthens the whole last chord. After a rest `first` is the end of the list, so the rest
      // just goes on, and notes of other parts are not touched.
      for (size_t n = first; n < notes.size(); ++n) notes[n].length += length;
      return;
    }
    first = notes.size();
    if (word == "-") return;
    const Chord& chord = section.chords.empty()
                             ? fixed
                             : section.chords[static_cast<size_t>(at / section.step + 1e-6)];
    // Moves the volume from the first to the second value of its range over the course of the
    // part.
    const double share = at / end;
    double late = 0;
    for (const std::string& one : Split(word, '+')) {
      Note& note = notes.emplace_back();
      note.voice = part.voice;
      note.voice.volume *= part.volume.from + (part.volume.to - part.volume.from) * share;
      note.voice.volume *= 1 + part.voice.loose * hand.Next();
      note.start = seconds + late + part.voice.loose * 0.03 * (hand.Next() + 1);
      note.length = length;
      note.pitch = PitchOf(one, chord);
      const double octaves = PowerOfTwo(part.octave);
      note.pitch = {note.pitch.from * octaves, note.pitch.to * octaves};
      // The tones of one word start one after another: with a strum of 0.02 the third comes 0.04
      // seconds late.
      late += part.voice.strum;
    }
  };
  for (size_t i = 0; i < steps; ++i) {
    // Notes joined by commas share one step: "C4,E4" in a step of 1 gives each half a beat.
    const Words shared = Split(part.notes[i % part.notes.size()], ',');
    const double step = part.step / shared.size();
    for (size_t n = 0; n < shared.size(); ++n)
      play(shared[n], part.at + i * part.step + n * step, step);
  }
}

// A note by name or by its place in the chord ("1" is the lowest); "^" lifts it by an octave.
// "x" is for noise, which has no pitch.
Range Recipe::PitchOf(const std::string& word, const Chord& chord) const {
  return ReadRange(word, [&](std::string_view name) {
    double octaves = 1;
    // Each "^" doubles the pitch, so "1^" over a lowest note of 220 is 440.
    for (; name.ends_with('^'); name.remove_suffix(1)) octaves *= 2;
    if (name == "x") return 440.0;
    if (name.empty() || name[0] < '0' || name[0] > '9') return octaves * FrequencyOf(name);
    // Places count from 1, and the test keeps the index below inside the chord.
    size_t place = static_cast<size_t>(Number(name));
    if (place < 1 || place > chord.size()) Fail("the chord has no note " + std::string(name));
    return octaves * chord[place - 1];
  });
}
