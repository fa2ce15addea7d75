// Notices go by name, so a misspelt one would simply reach nobody. This reads the whole source and
// compares the names that are observed, described (FUNCTIONS, Function) and posted. Where one side
// is missing on purpose, the line before says "Nothing posts this yet" or "Nobody hears this yet".

#include "engine/data/Text.h"

#include <filesystem>
#include <fstream>
#include <gtest/gtest.h>
#include <map>
#include <set>
#include <unordered_map>

namespace {

// Cannot be confused with code: comments are skipped whole, and a single slash becomes a token of
// its own.
constexpr const char* kOneSided = "//";  // the token for such a line

// Names together with their classes (A::B), texts with their quotes, all else sign by sign.
std::vector<std::string> TokensOf(const std::filesystem::path& path) {
  std::ifstream file(path);
  std::string text;
  std::getline(file, text, '\0');
  // At the end of the text the index meets the null character, which is no part of a word, so the
  // loops that use this stop there.
  const auto isWord = [&](size_t i) { return std::isalnum(text[i]) || text[i] == '_'; };
  std::vector<std::string> tokens;
  for (size_t i = 0, end; i < text.size(); i = end) {
    end = i + 1;
    // Other comments leave nothing behind, so a notice that is merely mentioned in one does not
    // count. An address inside quotes is not taken for a comment, because the branch for texts
    // swallows it in one go.
    if (text.compare(i, 2, "//") == 0) {
      end = std::min(text.find('\n', i), text.size());
      const std::string comment = text.substr(i, end - i);
      if (Contains(comment, "Nothing posts this yet") || Contains(comment, "Nobody hears this yet"))
        tokens.emplace_back(kOneSided);
      continue;
    }
    // This character would otherwise open a text and turn the code after it inside out, up to the
    // next quote.
    if (text.compare(i, 3, "'\"'") == 0) {
      end = i + 3;
    } else if (text[i] == '"') {
      while (end < text.size() && text[end] != '"') end += text[end] == '\\' ? 2 : 1;
      ++end;
    } else if (isWord(i)) {
      // Keeps A::B in one token, as Said needs the class to find the right constant. A single
      // colon ends the word.
      while (isWord(end) || (text.compare(end, 2, "::") == 0 && isWord(end + 2)))
        end += text[end] == ':' ? 2 : 1;
    }
    if (!std::isspace(text[i])) tokens.push_back(text.substr(i, end - i));
  }
  return tokens;
}

class NoticesTest : public testing::Test {
 protected:
  using Names = std::set<std::string>;
  struct Source {
    std::filesystem::path path;
    std::vector<std::string> tokens;
  };

  NoticesTest() {
    std::vector<Source> sources;
    for (const char* folder : {"app", "common", "debug", "device", "economy", "events", "features",
                               "games", "minigames", "net", "social", "ui", "words"})
      for (const auto& entry : std::filesystem::recursive_directory_iterator(folder))
        if (entry.path().extension() == ".h" || entry.path().extension() == ".cpp")
          sources.push_back({entry.path(), TokensOf(entry.path())});
    // Has to be finished for every source before the first Read, since a file may name constants
    // of one that comes later. With kDone = "Done" in Shop.h, constants_["kDone"]["Shop"] is
    // "Done"; a header and its source share the entry, as the extension is dropped.
    for (const auto& [path, tokens] : sources)
      for (size_t i = 2; i < tokens.size(); ++i)
        if (tokens[i - 1] == "=" && tokens[i][0] == '"')
          constants_[tokens[i - 2]][path.stem()] = TextIn(tokens[i]);
    for (const Source& source : sources)
      if (source.path.stem() != "NotificationCenter") Read(source);
  }

  // By name, the files; a header describes for all who use it.
  std::map<std::string, std::set<std::filesystem::path>> observed, described, postedAsText,
      oneSided;
  // Whatever is named elsewhere: many go through a function of their poster.
  Names posted;

  bool Describes(const std::filesystem::path& observer, const std::string& name) {
    return std::ranges::any_of(described[name], [&](const std::filesystem::path& file) {
      return file == observer || file.extension() == ".h";
    });
  }

 private:
  static std::string TextIn(const std::string& token) { return token.substr(1, token.size() - 2); }

  // What a text or a constant says; nothing for other names.
  Names Said(const Source& source, const std::string& token) const {
    if (token[0] == '"') return {TextIn(token)};
    // Looks for the owner in the name before the last "::", or else in the file at hand. For
    // Shop::kDone that is the entry of Shop. If the owner has no such constant, the values from
    // all files are returned, so a check may pass too easily but does not fail for an inherited
    // name.
    const size_t colons = token.rfind("::");
    const auto found = constants_.find(colons == token.npos ? token : token.substr(colons + 2));
    if (found == constants_.end()) return {};
    std::string owner = source.path.stem();
    if (colons != token.npos) owner = Split(token, "::").end()[-2];
    if (found->second.contains(owner)) return {found->second.at(owner)};
    Names inherited;  // from one of these
    for (const auto& [file, text] : found->second) inherited.insert(text);
    return inherited;
  }

  void Read(const Source& source) {
    const std::vector<std::string>& tokens = source.tokens;
    // Gives the index of the bracket that closes the call at i, with inner calls counted in and
    // out. For a call that never closes it is the number of tokens.
    const auto endOfCall = [&](size_t i) {
      for (int depth = 0; i < tokens.size(); ++i) {
        if (tokens[i] == "(") ++depth;
        if (tokens[i] == ")" && --depth == 0) break;
      }
      return i;
    };
    // A mark holds up to the next semicolon, so it covers a statement of several lines but not the
    // one after it.
    bool isOneSided = false;
    for (size_t i = 0; i + 2 < tokens.size(); ++i) {
      const std::string& token = tokens[i];
      if (token == kOneSided) isOneSided = true;
      if (token == ";") isOneSided = false;
      const bool isCall = tokens[i + 1] == "(";
      if (isCall && (token == "AddObserver" || token == "RemoveObserver")) {
        auto& names = isOneSided ? oneSided : observed;
        // Moves the outer i along, so the arguments are not visited again by the last branch.
        // There the observed name would count as posted, and the test could no longer miss a
        // poster.
        for (const size_t end = endOfCall(i); i < end; ++i)
          for (const std::string& name : Said(source, tokens[i])) names[name].insert(source.path);
      } else if (isCall && token == "FUNCTIONS") {
        // The functions bear the names of the notices, so the bare tokens are what is needed.
        // Brackets and commas get in too, but no notice is called that.
        for (const size_t end = endOfCall(i); i < end; ++i)
          described[tokens[i]].insert(source.path);
      } else if (isCall && token == "Function") {
        // Skips the opening bracket to the first argument, which may be a text or a constant.
        for (const std::string& name : Said(source, tokens[i += 2]))
          described[name].insert(source.path);
      } else if (isCall && token == "ENUM_NAMES") {
        for (const size_t end = endOfCall(i); i < end; ++i) posted.insert(tokens[i]);
      } else if (isCall && token == "PostNotification") {
        while (i + 1 < tokens.size() && tokens[i] != "," && tokens[i] != ";") ++i;
        // Here i stands on the comma, so this is the second argument. A text is noted with its
        // file, to be checked for listeners. The loop then goes on from the comma and the last
        // branch adds the same text to posted.
        if (tokens[i + 1][0] == '"')
          (isOneSided ? oneSided : postedAsText)[TextIn(tokens[i + 1])].insert(source.path);
      } else if (token.size() > 1 && tokens[i + 1] != "=" && (i == 0 || tokens[i - 1] != "=")) {
        // A name or text beside "=" is left out, because defining a constant posts nothing. Any
        // other mention counts as posting, since the name may be handed to a function that does
        // it.
        posted.merge(Said(source, token));
      }
    }
  }

  // By name and file.
  std::unordered_map<std::string, std::map<std::string, std::string>> constants_;
};

TEST_F(NoticesTest, EachIsPostedAndHeardUnderOneName) {
  // If the reading of tokens broke and found no observers, the loop below would have nothing to
  // complain about.
  EXPECT_GT(observed.size(), 50u);
  for (const auto& [name, files] : observed)
    for (const auto& file : files) {
      EXPECT_TRUE(Describes(file, name)) << file << " describes no function " << name;
      EXPECT_TRUE(posted.contains(name)) << file << ": nothing posts " << name;
    }
  // Covers notices posted as plain texts. Those posted through a constant or a helper land in
  // posted alone and are not checked for a listener.
  for (const auto& [name, files] : postedAsText)
    EXPECT_FALSE(described[name].empty()) << *files.begin() << ": nobody hears " << name;
  for (const auto& [name, files] : oneSided)
    EXPECT_TRUE(described[name].empty() || !posted.contains(name))
        << *files.begin() << ": " << name << " is posted and heard by now";
}

}  // namespace
