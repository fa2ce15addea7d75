/*
 * Reports the classes and functions that headers offer and nothing uses, and those wrongly said to
 * be unused. Each code file is cut into pieces and read by a CodeReader, which notes offers and
 * uses; the templates come after, since paths named in code help to decide which of them count.
 * All fill one Findings, whose uses are kept by bare name, so functions of one name in different
 * classes share an entry. Offers and uses are compared only when everything has been read, so a
 * use may stand before its declaration. Findings holds views into the files' texts, which must
 * outlive it.
 */
#include "tests/program/UnusedCode.h"

#include <algorithm>
#include <cstring>
#include <string_view>
#include <unordered_map>
#include <unordered_set>
#include <utility>

namespace {

using std::string_view;

// Flags start as false and are only ever set, so files may add to an entry in any order.
// `described` alone makes no user: it counts only together with `inText`.
struct Uses {
  bool called = false, described = false, inText = false;  // of functions
  bool named = false;                                      // of classes
};

struct Offer {
  string_view name, owner;
  std::string place;
  bool isClass, isOverride, saysSo;
};

struct Findings {
  std::vector<Offer> offers;
  std::unordered_map<string_view, Uses> uses;
  std::unordered_set<string_view> paths;  // that stand in any text: "ui/card"
};

bool IsOfName(char c) {
  return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || (c >= '0' && c <= '9') || c == '_';
}

bool HasCapital(string_view text) {
  return std::ranges::any_of(text, [](char c) { return c >= 'A' && c <= 'Z'; });
}

// "ui/Card.h" gives Card. Without a slash, rfind yields npos, and npos + 1 is 0, so the whole path
// is taken.
string_view FileOf(string_view path) {
  const string_view name = path.substr(path.rfind('/') + 1);
  return name.substr(0, name.find('.'));
}

// "ui/Card" names a template, and name="Card" an object, but neither the class `Card`. `owner` and
// `function`: where it stands.
void ReadText(Findings& found, string_view text, string_view owner, string_view function = {}) {
  // Each turn takes the longest run of name characters and slashes, and the loop's own step passes
  // the sign behind it. "A.F" gives A and F, while </Card> becomes /Card, which lands among the
  // paths and names no class.
  for (const char *at = text.data(), *const end = at + text.size(); at < end; ++at) {
    const char* const start = at;
    while (at < end && (IsOfName(*at) || *at == '/')) ++at;
    string_view name(start, at - start);
    while (name.ends_with('/')) name.remove_suffix(1);  // <Card/>
    if (name.find('/') != name.npos) {
      found.paths.insert(name);
    } else if (!name.empty() && name != owner && name != function &&
               !string_view(text.data(), start - text.data()).ends_with("name=\"")) {
      // A text does not show whether a word means a class or a function, so it counts for both.
      Uses& uses = found.uses[name];
      uses.inText = uses.named = true;
    }
  }
}

// A sign is one character, so :: and >> are two pieces each; the readers of heads rely on that.
struct Piece {
  enum Kind { kName, kText, kSign } kind;
  string_view text;
  int line;

  bool Is(char sign) const { return kind == kSign && text[0] == sign; }
};

// Without comments and directives.
std::vector<Piece> PiecesOf(string_view code) {
  std::vector<Piece> pieces;
  pieces.reserve(code.size() / 5);
  const char *at = code.data(), *const end = at + code.size();
  for (int line = 1; at < end;) {
    const char* const start = at;
    const char c = *at++;
    const int firstLine = line;
    Piece::Kind kind = Piece::kSign;
    if (c == '\n') ++line;
    if (c == ' ' || c == '\n') continue;
    // R"x(...)x" ends only at )x", so the word before the parenthesis is cut out to build that
    // end. This stands before the test for names, as R is a letter too.
    if (c == 'R' && *at == '"') {
      kind = Piece::kText;
      const string_view rest(at, end - at);
      const std::string close = ")" + std::string(rest.substr(1, rest.find('(') - 1)) + "\"";
      at += rest.find(close) + close.size();
      line += static_cast<int>(std::count(start, at, '\n'));
    } else if (IsOfName(c)) {
      kind = Piece::kName;
      while (IsOfName(*at) || (c <= '9' && *at == '\'')) ++at;
    } else if (c == '"' || c == '\'') {
      kind = Piece::kText;
      while (*at != c) at += *at == '\\' ? 2 : 1;
      ++at;
    } else if (c == '#' && *at == 'd') {  // #define: a block of code
      while (*at != '\n' || at[-1] == '\\') line += *at++ == '\n';
      // A macro may hold unequal braces, which would upset the scopes, so its own are dropped and
      // one pair is put round it. Lines inside count from 1 again; only declarations are asked for
      // their line, and this block is read as code.
      pieces.push_back({Piece::kSign, "{", firstLine});
      // Starts behind the #, or the call would meet the same #define again without end.
      for (const Piece& piece : PiecesOf({start + 1, at + 1}))
        if (!piece.Is('{') && !piece.Is('}')) pieces.push_back(piece);
      pieces.push_back({Piece::kSign, "}", line});
      continue;
    } else if (c == '#' || (c == '/' && *at == '/')) {
      at = static_cast<const char*>(std::memchr(at, '\n', end - at));
      continue;
    }
    pieces.push_back({kind, string_view(start, at - start), firstLine});
  }
  return pieces;
}

// Whether a line says that something is unused; `what` is "this" or "these".
bool SaysSo(string_view line, string_view what) {
  if (what == "this" && line.find("// For tests") != line.npos) return true;
  const size_t start = line.find("// Nothing ");
  if (start == line.npos) return false;
  // Only the sentence up to its dot counts, so a " yet" in a later one does not. Without a dot the
  // rest of the line is taken.
  line = line.substr(start, line.find('.', start) - start);
  const size_t at = line.find(what);
  return at != line.npos && line.find(" yet", at) != line.npos;
}

// The lines of code that are said to be unused. Line 0: the class after which the file is named.
std::unordered_set<int> LinesThatSaySo(string_view code) {
  std::unordered_set<int> lines;
  // `these` lasts until an empty line. `next` is used up by the first line after the comment, even
  // an empty one, so a "this" above an empty line says nothing of what stands below.
  bool these = false, next = false, inComment = false;
  for (int line = 1; !code.empty(); ++line) {
    const string_view text = code.substr(0, code.find('\n'));
    code.remove_prefix(std::min(code.size(), text.size() + 1));
    const size_t start = text.find_first_not_of(' ');
    const bool isComment = start != text.npos && text.substr(start, 2) == "//";
    if (start == text.npos) these = false;
    if (isComment && !inComment) {
      these |= SaysSo(text, "these");
      next = SaysSo(text, "this");
      if (line == 2 && next) lines.insert(0);
    } else if (!isComment && (std::exchange(next, false) || these || SaysSo(text, "this"))) {
      lines.insert(line);
    }
    inComment = isComment && text.find("----") == text.npos;  // a heading stands for itself
  }
  return lines;
}

// Follows the braces of one file: outside of functions stand declarations, inside are the users.
class CodeReader {
 public:
  CodeReader(Findings& found, const CodeFile& file)
      : found_(found),
        file_(file),
        isHeader_(file.path.ends_with(".h")),
        pieces_(PiecesOf(file.text)) {
    if (file.offers) saySo_ = LinesThatSaySo(file.text);
  }

  // Pieces gather in head_ until a brace or semicolon outside of parentheses; ReadHead then
  // decides what was declared and which scope the brace opens. In `void F() { G(); }` the head is
  // `void F()`, and G is handed to Use inside the code scope, which the closing brace drops.
  void Read() {
    for (at_ = 0; at_ < pieces_.size(); ++at_) {
      const Piece& piece = pieces_[at_];
      Scope& scope = scopes_.back();
      if (piece.Is('}')) {
        // struct Place {...} place;
        if (scope.kind == Scope::kClass && at_ + 1 < pieces_.size() && !pieces_[at_ + 1].Is(';'))
          found_.uses[scope.owner].named = true;
        // Braces within a head, as in `void F(A a = {});`, must keep the pieces before them, for
        // the declaration goes on.
        if (!scope.insideHead) head_.clear();
        scopes_.pop_back();
      } else if (scope.kind == Scope::kCode || scope.kind == Scope::kValues) {
        if (piece.Is('{'))
          OpenInside(scope);
        else if (scope.kind == Scope::kCode)
          Use(at_, scope);
      } else if (piece.Is('{') && parens_ > 0) {
        OpenInside(scope);
      } else if (piece.Is('{') || (piece.Is(';') && parens_ == 0)) {
        const Scope inside = ReadHead(piece.Is('{'));
        if (piece.Is('{')) scopes_.push_back(inside);
        head_.clear();
      } else if (piece.Is(':') && head_.size() == 1 && IsAccess(Head(0))) {
        scope.isPublic = Head(0) == "public";
        head_.clear();
      } else {
        parens_ += piece.Is('(') ? 1 : piece.Is(')') ? -1 : 0;
        head_.push_back(at_);
        if (Head(0) == "ENUM_NAMES" && piece.Is(')')) head_.clear();
      }
    }
  }

 private:
  struct Scope {
    enum Kind { kNamespace, kClass, kCode, kValues } kind = kNamespace;
    string_view owner, function;  // whose class and whose code it is
    bool isPublic = true;
    bool saysSo = false;      // the class around it is said to be unused
    bool insideHead = false;  // a declaration goes on behind it
  };

  static bool IsAccess(string_view word) {
    return word == "public" || word == "protected" || word == "private";
  }

  // The copy keeps owner and function, so recursion in a nested block is still recognised. Values
  // stay values: nothing in an enum is declared or used.
  void OpenInside(Scope scope) {
    if (scope.kind != Scope::kValues) scope.kind = Scope::kCode;
    scope.insideHead = true;
    scopes_.push_back(scope);
  }

  // Gives a blank beyond the end, also for an index that wrapped round below zero, so callers may
  // look ahead and back freely. The blank also marks the end of the head.
  string_view Head(size_t i) const { return i < head_.size() ? pieces_[head_[i]].text : " "; }
  bool IsQualified(size_t i) const { return i >= 3 && Head(i - 1) == ":" && Head(i - 2) == ":"; }

  // What is declared or defined, up to its brace or semicolon.
  Scope ReadHead(bool opens) {
    size_t at = 0;
    while (Head(at) == "template") {
      int depth = 0;
      do {
        ++at;
        depth += Head(at) == "<" ? 1 : Head(at) == ">" ? -1 : 0;
      } while (depth > 0 && at < head_.size());
      ++at;
    }
    while (Head(at) == "static" || Head(at) == "inline" || Head(at) == "const") ++at;

    const string_view first = Head(at);
    Scope inside = scopes_.back();
    inside.kind = Scope::kCode;
    // In `const auto b = Describe<B, C>("B");` B becomes the owner, so that being described does
    // not make it used, while C counts as named.
    for (size_t i = at; i < head_.size(); ++i)
      if (Head(i) == "Describe" && Head(i + 1) == "<") inside.owner = Head(i + 2);
    if (first == "namespace" || first == "extern") {
      inside.kind = Scope::kNamespace;
    } else if (first == "enum") {
      inside.kind = Scope::kValues;
    } else if (first.starts_with("DESCRIBE")) {
      // In DESCRIBE(A, Component) the class is two pieces on; DESCRIBE_AS has one argument before
      // it, and a comma.
      inside.owner = Head(first == "DESCRIBE_AS" ? at + 4 : at + 2);
      inside.function = "DESCRIBE";
      UseHead(inside);
    } else if ((first == "class" || first == "struct" || first == "union") &&
               std::ranges::none_of(head_, [&](size_t i) { return pieces_[i].Is('('); })) {
      if (opens) return ReadClass(at + 1, first != "class");
      if (head_.size() > at + 2) UseHead(inside);  // class Name; uses nothing
    } else if (first != "friend") {
      ReadFunctionOrValue(at, opens, inside);
    }
    return inside;
  }

  // Bases in the head count as named, the class itself as owner does not. Of `struct A::B` B is
  // offered; nameless classes and specialisations are read, but not offered.
  Scope ReadClass(size_t name, bool isPublic) {
    while (Head(name + 1) == ":" && Head(name + 2) == ":") name += 3;
    Scope inside{Scope::kClass, Head(name), {}, isPublic, scopes_.back().saysSo};
    UseHead(inside);
    if (name < head_.size() && Head(name) != ":" && Head(name + 1) != "<")
      inside.saysSo |= AddOffer(name, true);
    return inside;
  }

  void ReadFunctionOrValue(size_t at, bool opens, Scope& inside) {
    size_t name = at;
    // The name is the first word outside of angles that stands before `=`, `(` or the end: in
    // `std::vector<int> Take(int n)` it is Take. With `(*` behind it, the word is the type of a
    // function pointer.
    for (int angles = 0; name < head_.size() && Head(name) != "operator"; ++name) {
      angles += Head(name) == "<" ? 1 : Head(name) == ">" ? -1 : 0;
      const string_view next = Head(name + 1);
      if (angles == 0 && pieces_[head_[name]].kind == Piece::kName &&
          (next == "=" || next == " " || (next == "(" && Head(name + 2) != "*")))
        break;
    }
    if (name >= head_.size() || Head(name) == "operator") return UseHead(inside);
    // Goes on to the leftmost qualifier: for `void A::B::F()` the owner is first B, then A.
    for (size_t i = name; IsQualified(i); i -= 3) inside.owner = Head(i - 3);

    // A copy, since an owner taken from the file's name holds for the head only: in the body,
    // naming that class is a use.
    Scope head = inside;
    // In a .cpp file, `Name(...);` without a body is taken for a call or a variable, so the name
    // counts as called.
    if (Head(name + 1) == "(" && (isHeader_ || opens)) {
      head.function = inside.function = Head(name);
      if (head.owner.empty()) head.owner = FileOf(file_.path);  // most often a help for that class
      if (isHeader_ && scopes_.back().isPublic && Head(name) != inside.owner &&
          Head(name - 1) != "~" && pieces_[head_[0]].kind == Piece::kName)
        AddOffer(name, false);
    }
    UseHead(head);
  }

  // Returns whether it says that it is unused.
  bool AddOffer(size_t name, bool isClass) {
    // Members of a class that says so are not offered at all, so none of them is reported by
    // itself.
    if (!file_.offers || scopes_.back().saysSo) return scopes_.back().saysSo;
    bool saysSo = isClass && Head(name) == FileOf(file_.path) && saySo_.contains(0);
    for (int line = pieces_[head_[0]].line; line <= pieces_[at_].line; ++line)
      saysSo |= saySo_.contains(line);
    const bool isOverride =
        std::ranges::any_of(head_, [&](size_t i) { return pieces_[i].text == "override"; });
    found_.offers.push_back({Head(name), scopes_.back().owner,
                             file_.path + ":" + std::to_string(pieces_[head_[name]].line), isClass,
                             isOverride, saysSo});
    return saysSo;
  }

  void UseHead(const Scope& scope) {
    for (const size_t i : head_) Use(i, scope);
  }

  void Use(size_t at, const Scope& scope) {
    const Piece& piece = pieces_[at];
    if (piece.kind == Piece::kText && piece.text.find(' ') == string_view::npos)
      ReadText(found_, piece.text, scope.owner, scope.function);
    // Letters and _ sort above '9', so this drops numbers. Skipping the function's own name keeps
    // recursion, and A::F() within B::F, from counting as a call of F.
    if (piece.kind != Piece::kName || piece.text[0] <= '9' || piece.text == scope.function) return;
    Uses& uses = found_.uses[piece.text];
    if (scope.function == "DESCRIBE" && IsDescribed(at))
      uses.described = true;
    else
      uses.called |= IsCall(at);
    uses.named |= piece.text != scope.owner;
  }

  // Name(...), Name<...>, Class::Name, or handed over. Names of variables begin small.
  bool IsCall(size_t at) const {
    // In Every(1, F) the neighbours of F are a comma and a parenthesis, so it is handed over; in
    // `int F;` the piece before begins with i, so it is not. F<int> has its angle right behind the
    // name, unlike a < b.
    const char before = at > 0 ? pieces_[at - 1].text[0] : ' ';
    const char next = at + 1 < pieces_.size() ? pieces_[at + 1].text[0] : ' ';
    const string_view name = pieces_[at].text;
    return next == '(' || (next == '<' && name.end() == pieces_[at + 1].text.begin()) ||
           (before == ':' && pieces_[at - 2].Is(':')) ||
           (name[0] <= 'Z' && std::strchr("(,{=?:n", before) && std::strchr("),};:", next));
  }

  // Goes back to the nearest opening parenthesis, so in FUNCTIONS(F, G) both are found.
  bool IsDescribed(size_t at) const {
    while (at > 0 && !pieces_[at].Is('(')) --at;
    return at > 0 && pieces_[at - 1].text == "FUNCTIONS";
  }

  Findings& found_;
  const CodeFile& file_;
  const bool isHeader_;
  const std::vector<Piece> pieces_;
  std::unordered_set<int> saySo_;
  size_t at_ = 0;
  std::vector<size_t> head_;  // the pieces since the last declaration
  int parens_ = 0;
  std::vector<Scope> scopes_{{}};
};

// Their paths first, as one names the other. Those in a folder with a capital are found by name.
void ReadTemplates(Findings& found, const std::vector<const CodeFile*>& templates) {
  std::vector<std::pair<const CodeFile*, Findings>> read;
  for (const CodeFile* file : templates) {
    read.push_back({file, {}});
    ReadText(read.back().second, file->text, {});
    // Paths are shared at once, while names wait until it is known whether their template counts.
    // A path counts even if the template that names it does not.
    found.paths.merge(read.back().second.paths);
  }
  for (auto& [file, own] : read) {
    const string_view path = string_view(file->path).substr(0, file->path.find('.'));
    const string_view folder = path.substr(0, path.rfind('/'));
    const bool isNamed = found.paths.contains(path) || found.paths.contains(folder);
    if (!HasCapital(folder) && !isNamed) continue;
    for (const auto& [name, uses] : own.uses) {
      if (name == FileOf(path) && !isNamed) continue;  // its own name brings nobody to it
      found.uses[name].named = true;
      found.uses[name].inText = true;
    }
  }
}

}  // namespace

std::vector<std::string> UnusedCode(const std::vector<CodeFile>& files) {
  Findings found;
  std::vector<const CodeFile*> templates;
  for (const CodeFile& file : files)
    if (file.path.ends_with(".xml"))
      templates.push_back(&file);
    else
      CodeReader(found, file).Read();
  ReadTemplates(found, templates);

  // Libraries call what they declare, and the language what a routine is made of.
  std::unordered_map<string_view, std::unordered_set<string_view>> own;  // by name, whose
  // A name that only overrides bear is taken for a library's, which calls it unseen.
  for (const Offer& offer : found.offers)
    if (!offer.isOverride) own[offer.name].insert(offer.owner);
  std::vector<std::string> faults;
  for (const Offer& offer : found.offers) {
    const Uses& uses = found.uses[offer.name];
    const bool byOthers = (offer.isOverride && !own.contains(offer.name)) ||
                          offer.owner == "promise_type" || offer.name.starts_with("await_");
    const bool used =
        offer.isClass ? uses.named : uses.called || (uses.described && uses.inText) || byOthers;
    const bool isPerhapsAnothers = used && offer.saysSo && own[offer.name].size() > 1;
    // Equal means wrong: used and said to be unused, or unused and silent.
    if (used == offer.saysSo && !isPerhapsAnothers)
      faults.push_back(
          offer.place + ": " + std::string(offer.name) +
          (used ? " is used, but is said not to be" : " is used by nothing, and does not say so"));
  }
  return faults;
}
