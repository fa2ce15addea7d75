/*
 * Checks text in two ways: by the numbers a layout gives for letters, lines and carets, and by the
 * pixels that appear when it is drawn. Set does the whole layout from text, style and box; Draw
 * puts the result into a list as often as wanted. Both fixtures keep one style and one layout, so
 * within a test a changed style stays for the cases that follow. The fonts are read from the
 * system's folder and have to be installed there, and sizes written as numbers belong to these
 * fonts.
 */
#include "engine/data/Files.h"
#include "engine/data/Log.h"
#include "engine/draw/Atlas.h"
#include "engine/draw/RightToLeft.h"
#include "engine/draw/TextLayout.h"
#include "tests/engine/draw/Screen.h"

#include <numeric>

namespace {

FontRef Load(const std::string& name) {
  return Font::Load("/usr/share/fonts/truetype/" + name + ".ttf");
}

FontRef Quicksand() {
  return Load("quicksand/Quicksand-Bold");
}

struct TextLayoutTest : testing::Test {
  // The letters of each line, as the places tell.
  std::vector<int> LineLengths() const {
    std::vector<int> lengths;
    float y = 0;
    for (int i = 0; i < layout.letterCount(); ++i) {
      // Letters of one line share exactly the same y, so a change of it starts a new line. A line
      // break counts as a letter of the line it ends, so an empty line has length 1.
      if (i == 0 || layout.letter(i).y != y) lengths.push_back(0);
      y = layout.letter(i).y;
      ++lengths.back();
    }
    return lengths;
  }
  TextStyle style{.font = Quicksand(), .size = 40};
  TextLayout layout;
};

TEST_F(TextLayoutTest, CountsLettersNotBytesOrTags) {
  // A line break and a whole emoji sequence count as one letter. A tag that is unknown, has a bad
  // value or is not closed stays as text with all its signs: "<u>a</u>" gives 3 + 1 + 4.
  const std::pair<const char*, int> cases[] = {
      {"", 0},
      {"Level 24", 8},
      {"déjà", 4},
      {"de\xcc\x81ja\xcc\x80", 4},  // accents typed after their letters
      {"👨‍👩‍👧❤️🇫🇷", 3},
      {"<b>a</b><size=50>b</size><color=#ff0000>c</color><br>d", 5},
      {"<size=50%>a</size>\nb", 3},
      {"<i>a</i>", 1},
      {"<u>a</u>", 8},
      {"1 < 2 > 0", 9},
      {"<color=red><size=x></b", 22},
      {"<sprite none>", 13},
  };
  for (const auto& [text, count] : cases) {
    layout.Set(text, style, {});
    EXPECT_EQ(layout.letterCount(), count) << text;
  }
  // Without rich text even known tags are plain letters.
  style.rich = false;
  layout.Set("<b>a</b>", style, {});
  EXPECT_EQ(layout.letterCount(), 8);
}

TEST_F(TextLayoutTest, BreaksLines) {
  struct Case {
    const char* text;
    float width;
    std::vector<int> lines;
  };
  layout.Set("wide-word", style, {});
  // Just enough for two words with a hyphen between them. A second hyphen at the end finds no
  // room, so "wide-word-wide" breaks after the first, while a blank there is free.
  const float two = layout.size().x + 1;
  // Width 0 means no limit. Blanks at a break belong to the line before, which makes 10 of "wide
  // word ".
  const Case cases[] = {
      {"wide word", 0, {9}},
      {"wide word", two, {9}},
      {"wide word wide", two, {10, 4}},
      {"wide word     wide", two, {14, 4}},  // blanks at the end need no room
      {"wide\nword", two, {5, 4}},
      {"wide<br><br>word", two, {5, 1, 4}},
      {"wide-word-wide", two, {5, 9}},
  };
  for (const Case& c : cases) {
    layout.Set(c.text, style, {0, 0, c.width, 0});
    EXPECT_EQ(LineLengths(), c.lines) << c.text;
  }
  // A single word wider than the box has to be broken inside.
  layout.Set("Donaudampfschifffahrt", style, {0, 0, 150, 0});
  EXPECT_GT(layout.lineCount(), 2);
  EXPECT_LE(layout.size().x, 150);
  style.wrap = false;
  layout.Set("wide word wide", style, {0, 0, two, 0});
  EXPECT_EQ(layout.lineCount(), 1);
}

TEST_F(TextLayoutTest, LeavesNoWordAloneOnTheLastLine) {
  layout.Set("four four four", style, {});
  // Room for three words. Filling the first line would leave one word below, so the break moves to
  // give two and two.
  const Rect box{0, 0, layout.size().x + 10, 0};
  layout.Set("four four four four", style, box);
  EXPECT_EQ(LineLengths(), (std::vector{10, 9}));
}

TEST_F(TextLayoutTest, StandsWhereTheStyleSays) {
  const Rect box{100, 200, 500, 300};
  struct Case {
    TextAlign align;
    TextAnchor anchor;
    float x, y;  // part of the free room that lies left and below
  };
  const Case cases[] = {{TextAlign::Left, TextAnchor::Top, 0, 1},
                        {TextAlign::Center, TextAnchor::Middle, 0.5f, 0.5f},
                        {TextAlign::Right, TextAnchor::Bottom, 1, 0}};
  for (const Case& c : cases) {
    style.align = c.align, style.anchor = c.anchor;
    layout.Set("one<br>three", style, box);
    const Rect& bounds = layout.bounds();
    // The free room is the box less the text: at the top right all of it lies below or to the
    // left, in the middle half of it.
    EXPECT_NEAR(bounds.x, box.x + c.x * (box.w - bounds.w), 0.01);
    EXPECT_NEAR(bounds.y, box.y + c.y * (box.h - bounds.h), 0.01);
    // Three letters and the break come before "three", so letter 4 is its first. This line is as
    // wide as the bounds and therefore touches their left edge however it is aligned.
    EXPECT_NEAR(layout.letter(4).x, bounds.x, 0.01);  // the longer line starts at the edge
  }
}

TEST_F(TextLayoutTest, FitsBetweenTwoSizes) {
  style.size = 80, style.minSize = 30;
  const char* text = "Ein ziemlich langer Hinweis";
  layout.Set(text, style, {0, 0, 2000, 200});
  // It fits at once, so the largest size stays.
  EXPECT_EQ(layout.fontSize(), 80);

  const Rect box{0, 0, 400, 150};
  layout.Set(text, style, box);
  const float size = layout.fontSize();
  EXPECT_GT(size, 30);
  EXPECT_LT(size, 80);
  EXPECT_LE(layout.size().x, box.w);
  EXPECT_LE(layout.size().y, box.h);
  // A minSize of 0 turns the fitting off. One size more is already too high, so the size found
  // above was the largest possible.
  style.minSize = 0, style.size = size + 1;  // the next step would not fit
  layout.Set(text, style, box);
  EXPECT_GT(layout.size().y, box.h);

  style.size = 80, style.minSize = 30;
  layout.Set(text, style, {0, 0, 40, 20});
  // When even the smallest size does not fit, it is used all the same and the text sticks out.
  EXPECT_EQ(layout.fontSize(), 30);
}

TEST_F(TextLayoutTest, ShortensWithAnEllipsis) {
  style.overflow = TextOverflow::Ellipsis;
  const char* text = "A long line that has no end in sight";
  layout.Set(text, style, {0, 0, 300, 60});
  EXPECT_TRUE(layout.shortened());
  EXPECT_EQ(layout.lineCount(), 1);
  EXPECT_LE(layout.size().x, 300);
  // At size 40 a height of 60 holds one line, and 120 holds two.
  layout.Set(text, style, {0, 0, 300, 120});
  EXPECT_EQ(layout.lineCount(), 2);
  layout.Set(text, style, {0, 0, 2000, 60});
  EXPECT_FALSE(layout.shortened());
  layout.Set("", style, {0, 0, 5, 5});
  EXPECT_FALSE(layout.shortened());
  layout.Set("Word", style, {0, 0, 5, 5});  // room for nothing
  EXPECT_EQ(layout.letterCount(), 1);
}

TEST_F(TextLayoutTest, FindsCaretsBothWays) {
  style.align = TextAlign::Left;
  layout.Set("one\ntwo\n", style, {0, 0, 500, 300});
  // There is one caret more than letters, the one behind the last.
  for (int i = 0; i <= layout.letterCount(); ++i) {
    const Rect caret = layout.Caret(i);
    EXPECT_EQ(layout.CaretAt(caret.centre()), i);
  }
  // Caret 8 follows the last break and stands on an empty third line; y counts up, so it is lower.
  EXPECT_LT(layout.Caret(8).y, layout.Caret(4).y);
  // Right of the first line the caret goes before its break, not behind it, where the next line
  // starts.
  EXPECT_EQ(layout.CaretAt({499, 299}), 3);
  layout.Set("", style, {0, 0, 500, 300});
  // An empty text field still needs a caret of full height.
  EXPECT_GT(layout.Caret(0).h, 30);
}

TEST_F(TextLayoutTest, ArabicLettersJoin) {
  // Every letter gives one sign back, so letter numbers stay valid: where Lam takes in the Alef,
  // the Alef turns into the invisible U+200C. Hebrew letters do not change.
  const std::pair<std::u32string, std::u32string> words[] = {
      {U"محمد", U"\uFEE3\uFEA4\uFEE4\uFEAA"},
      {U"دار", U"\uFEA9\uFE8D\uFEAD"},         // none of these joins the next
      {U"سلام", U"\uFEB3\uFEFC\u200C\uFEE1"},  // Lam and Alef are one sign
      {U"پگاه", U"\uFB58\uFB95\uFE8E\uFEE9"},  // Persian
      {U"שלום", U"שלום"},
  };
  for (const auto& [word, shapes] : words) {
    std::u32string shown;
    // The neighbours go in as typed, not as shaped, and 0 stands for none.
    for (size_t i = 0; i < word.size(); ++i)
      shown += static_cast<char32_t>(
          RightToLeft::Shape(i > 0 ? static_cast<int>(word[i - 1]) : 0, static_cast<int>(word[i]),
                             i + 1 < word.size() ? static_cast<int>(word[i + 1]) : 0));
    EXPECT_EQ(shown, shapes);
  }
}

TEST_F(TextLayoutTest, RunsFromRightToLeftWhereTheScriptDoes) {
  style.font->AddFallback(Load("dejavu/DejaVuSans"));
  // The numbers are places in the text, read from left to right on the screen. A blank between
  // Arabic letters turns with them, but the "!" before Latin text does not. The first letter sets
  // the direction of the line: in the last case even the "!" and the blank go to the left.
  const std::pair<const char*, std::vector<int>> cases[] = {
      {"Ali", {0, 1, 2}},
      {"علي", {2, 1, 0}},
      {"A, عل ي! B", {0, 1, 2, 6, 5, 4, 3, 7, 8, 9}},
      {"A لي!", {0, 1, 3, 2, 4}},
      {"لي! ", {3, 2, 1, 0}},
  };
  for (const auto& [text, fromLeft] : cases) {
    layout.Set(text, style, {});
    std::vector<int> order(static_cast<size_t>(layout.letterCount()));
    std::iota(order.begin(), order.end(), 0);
    // Sorts the letter numbers by where each letter stands.
    std::ranges::sort(order, {}, [&](int i) { return layout.letter(i).x; });
    EXPECT_EQ(order, fromLeft) << text;
  }
  layout.Set("لا", style, {});
  // The joined sign belongs to the first letter, and the second keeps a place without width. The
  // caret before the text stands at its right.
  EXPECT_EQ(layout.letter(1).w, 0);
  EXPECT_EQ(layout.Caret(0).x, layout.letter(0).right());

  style.align = TextAlign::Right;
  float caret = 0;
  // Without a box, text aligned to the right ends at x = 0. Typing from right to left must keep
  // the start there and push the end further left with every letter, also with a blank at the end.
  for (const char* typed : {"ل", "لي", "لي ", "لي ل", "لي لي"}) {
    layout.Set(typed, style, {});
    EXPECT_NEAR(layout.Caret(0).x, 0, 0.001);
    const float next = layout.Caret(layout.letterCount()).x;
    EXPECT_LT(next, caret) << typed;
    caret = next;
  }
}

TEST_F(TextLayoutTest, KernsPairs) {
  layout.Set("AV", style, {});
  const float together = layout.size().x;
  layout.Set("A", style, {});
  const float a = layout.size().x;
  layout.Set("V", style, {});
  // The pair has to be more than 2 units narrower than its letters apart.
  EXPECT_LT(together, a + layout.size().x - 2);
}

TEST(Font, ALetterThatStandsAloneIsNoAlphabet) {
  const FontRef font = Quicksand(), greek = Load("dejavu/DejaVuSans");
  const FontRef chinese = Load("droid/DroidSansFallbackFull"),
                korean = Load("nanum/NanumSquareRoundB");
  for (const FontRef& other : {greek, chinese, korean}) font->AddFallback(other);
  // Equal advances serve as the sign that the letter was taken from that fallback. The Korean
  // letter must come from the Korean font, though the Chinese one was added before it.
  EXPECT_EQ(font->Advance(U'π'), greek->Advance(U'π'));
  EXPECT_EQ(font->Advance(U'가'), korean->Advance(U'가'));
}

TEST(Font, RefusesWhatIsNone) {
  LogCapture log;
  EXPECT_FALSE(Font::Load("/work/none.ttf"));
  EXPECT_TRUE(log.Has("none.ttf"));
}

class TextOnScreen : public Screen {
 protected:
  void Write(std::string_view text, const TextStyle& style, const Rect& box,
             const Matrix& at = {}) {
    layout.Set(text, style, box);
    layout.Draw(list, at);
  }
  // What differs from the black background.
  Rect Ink() const {
    // Starts inside out, so the first bright pixel sets all four sides. If nothing was drawn the
    // width and height come out negative. Show has to run before.
    int left = picture.width(), right = 0, bottom = picture.height(), top = 0;
    for (int y = 0; y < picture.height(); ++y) {
      for (int x = 0; x < picture.width(); ++x) {
        const Rgba c = At(float(x), float(y));
        // Leaves out the faintest edge pixels, which would make the ink wider than the letter
        // looks.
        if (c.r + c.g + c.b < 60) continue;
        left = std::min(left, x), right = std::max(right, x + 1);
        bottom = std::min(bottom, y), top = std::max(top, y + 1);
      }
    }
    return {float(left), float(bottom), float(right - left), float(top - bottom)};
  }
  TextStyle style{
      .font = Quicksand(), .size = 100, .align = TextAlign::Left, .anchor = TextAnchor::Bottom};
  TextLayout layout;
};

TEST_F(TextOnScreen, StandsOnTheBaseLineAtItsTrueSize) {
  // A Quicksand "H" is 0.7 high, starts at 0.075 and is 0.57 wide; the base line lies at 0.25.
  for (const float size : {20.f, 28.f, 50.f, 100.f, 130.f, 500.f}) {
    style.size = size;
    list.Begin(renderer->fit());
    Write("H", style, {100, 200, 0, 0});
    Show();
    const Rect ink = Ink();
    const float edge = size > 300 ? 2 : 1;  // the largest are stretched
    // For size 100 the ink starts at 107.5, is 57 wide, stands on 225 and is 70 high.
    EXPECT_NEAR(ink.x, 100 + 0.075f * size, edge) << size;
    EXPECT_NEAR(ink.w, 0.57f * size, 1.6f * edge) << size;
    EXPECT_NEAR(ink.y, 200 + 0.25f * size, edge) << size;
    EXPECT_NEAR(ink.h, 0.7f * size, 1.6f * edge) << size;
  }
}

TEST_F(TextOnScreen, StaysSharpBetweenPixels) {
  // The bar of a "T" starts and ends within one pixel, wherever the label stands.
  for (const float shift : {0.f, 0.3f, 0.5f, 0.8f}) {
    list.Begin(renderer->fit());
    Write("T", style, {100, 200, 0, 0}, {1, 0, 0, 1, shift, shift});
    Show();
    const float middle = Ink().centre().x;
    int grey = 0;
    // This column runs down the stem of the "T", so it may have one grey pixel at the top of the
    // bar and one at the foot of the stem. More would mean blurred edges.
    for (float y = 200; y < 330; ++y) grey += At(middle, y).r > 30 && At(middle, y).r < 225;
    EXPECT_LE(grey, 2) << shift;
  }
}

TEST_F(TextOnScreen, OtherScriptsAreAsBoldInEverySize) {
  for (const char* const name :
       {"dejavu/DejaVuSans", "droid/DroidSansFallbackFull", "nanum/NanumSquareRoundB"})
    style.font->AddFallback(Load(name));
  for (const char* const bar : {"-", "Г", "一", "ㅡ"})
    for (const float size : {28.f, 34.f, 40.f, 60.f, 90.f}) {
      style.size = size;
      list.Begin(renderer->fit());
      Write(bar, style, {100, 200, 0, 0});
      Show();
      const float middle = Ink().centre().x;
      float thickness = 0;
      // Adding up the light of one column gives the thickness of the bar in pixels, soft edges
      // included. At size 40 about 4.5 is expected.
      for (float y = 200; y < 320; ++y) thickness += At(middle, y).r / 255.f;
      EXPECT_NEAR(thickness / size, 0.112f, 0.015f) << bar << " of " << size;
    }
}

TEST_F(TextOnScreen, ColoursOutlinesAndShadows) {
  style.color = {1, 0, 0, 1};
  style.outline = 6, style.outlineColor = {0, 1, 0, 1};
  style.shadowOffset = {60, 0}, style.shadowBlur = 10, style.shadowColor = {0, 0, 1, 1};
  // The tag is never closed and holds to the end of the text; it wins over the colour of the
  // style.
  Write("I<color=#ffff00>I", style, {100, 200, 0, 0});
  Show();
  const float first = layout.letter(0).centre().x, second = layout.letter(1).centre().x;
  EXPECT_COLOR(At(first, 260), 255, 0, 0);
  EXPECT_COLOR(At(second, 260), 255, 255, 0);
  // The letter's foot is on the base line at 225, so 3 below it lies within the outline of 6.
  EXPECT_COLOR(At(first, 200 + 25 - 3), 0, 255, 0);
  EXPECT_COLOR(At(second + 60, 260), 0, 0, 255);
  // 6 below the foot of the shadow's letter, where the blur must leave neither full blue nor
  // nothing.
  const Rgba edge = At(second + 60, 200 + 25 - 6);  // soft
  EXPECT_GT(edge.b, 40);
  EXPECT_LT(edge.b, 220);
}

TEST_F(TextOnScreen, EmojiKeepTheirColours) {
  style.font->AddFallback(Load("noto/NotoColorEmoji"));
  // Blue, so that a tinted heart could not pass as red.
  style.color = {0, 0, 1, 1};
  Write("❤️", style, {100, 200, 0, 0});
  Show();
  const Rgba middle = At(Ink().centre().x, Ink().centre().y);
  EXPECT_GT(middle.r, 180);
  EXPECT_LT(middle.b, 120);
  EXPECT_NEAR(Ink().h, 100, 25);
}

TEST_F(TextOnScreen, ShowsIconsAndSingleLetters) {
  ASSERT_TRUE(Picture(20, 10, {0, 255, 0, 255}).SavePng(testing::TempDir() + "draw-icon-test.png"));
  ASSERT_TRUE(Files::Write(testing::TempDir() + "draw-icon-test.atlas",
                           "page draw-icon-test.png 20 10 1\nsprite coin 0 0 20 10 0 0 0 0\n"));
  Atlas atlas;
  ASSERT_TRUE(atlas.Load(testing::TempDir() + "draw-icon-test.atlas"));
  // The style keeps a bare pointer, so the atlas has to live as long as the style is used with it.
  style.icons = &atlas;
  Write("I<sprite coin>I", style, {100, 200, 0, 0});
  Show();
  // The icon counts as a letter and has a place like one.
  ASSERT_EQ(layout.letterCount(), 3);
  EXPECT_COLOR(At(layout.letter(1).centre().x, 260), 0, 255, 0);

  // Only the last of the three letters is left, without a new Set, so the others keep their places
  // but are not drawn.
  layout.ShowOnly(2, 3);
  list.Begin(renderer->fit());
  layout.Draw(list, {});
  Show();
  EXPECT_GE(Ink().x, layout.letter(2).x);
  Files::Remove(testing::TempDir() + "draw-icon-test.png");
  Files::Remove(testing::TempDir() + "draw-icon-test.atlas");
}

TEST_F(TextOnScreen, ManyLettersOutgrowThePagesAndStillShow) {
  TextLayout first;
  first.Set("H", style, {100, 200, 0, 0});
  first.Draw(list, {});
  // The generation changes when the pages of letters had to be made anew. The first layout was set
  // before that and must still draw properly afterwards.
  const unsigned generation = style.font->generation();
  TextStyle large = style;
  // Each size needs new images of the whole alphabet, which fills the pages step by step. The
  // limit inside ends the loop with a failure if the generation never changes.
  for (large.size = 200; style.font->generation() == generation; ++large.size) {
    ASSERT_LT(large.size, 1000);
    layout.Set("ABCDEFGHIJKLMNOPQRSTUVWXYZ", large, {});
    layout.Draw(list, {});
  }
  // Drops what the loop has drawn, so that only the "H" is measured: 0.7 of size 100.
  list.Begin(renderer->fit());
  first.Draw(list, {});
  Show();
  EXPECT_NEAR(Ink().h, 70, 2);
}

}  // namespace
