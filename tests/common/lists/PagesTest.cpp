/*
 * Turns the pages of a pager and the months of a calendar, and reads the results back as short
 * strings with one character for each page, dot or day. The pager tests build everything under an
 * inactive object, and Load hands over the pages and switches it on. The calendar fixture extends
 * the pager's and fixes the clock, because what counts as past, present or future depends on
 * today. Its cells are read by which background is active.
 */
#include "common/lists/PanelryCalendarDayDisplay.h"
#include "common/lists/PanelryCalendarDisplay.h"
#include "common/lists/PanelryPageDisplay.h"
#include "engine/data/Clock.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "tests/support/GameTest.h"

class PagesTest : public GameTest {
 protected:
  void SetUp() override {
    SceneObject* object = SceneObject::Make("Pages");
    // Stays inactive until Load, so the fields below are set before the pager comes to life.
    object->SetActive(false);
    pager_ = object->Add<PanelryPageDisplay>();
    pager_->pageDotMoldkit = SceneObject::MakeTemplate("Dot");
    pager_->pageDotMoldkit->Add<Button>();
    pager_->dotGridTransform = SceneObject::Make("Dots", object);
    pager_->button_left = SceneObject::Make("Left", object)->Add<Button>();
    pager_->button_right = SceneObject::Make("Right", object)->Add<Button>();
    pager_->PageIndexChanged.Add(pager_, [this](int page) { turned_ += ToText(page); });
  }
  void Load(int pages) {
    std::vector<SceneObject*> made;
    for (int i = 0; i < pages; ++i) made.push_back(SceneObject::Make("Page", pager_->object()));
    pager_->Load(made);
    pager_->object()->SetActive(true);
    // Forgets page changes reported while loading, so that turned_ holds only the turns a test
    // makes.
    turned_.clear();
  }
  // "-x--": the second of four is there, or answers.
  std::string Shown() const {
    std::string shown;
    for (const auto& page : pager_->pages) shown += page->active() ? 'x' : '-';
    return shown;
  }
  std::string Dots() const {
    std::string dots;
    // The dot of the current page is the one that can't be pressed, hence the x. Inactive dots are
    // skipped: after four pages and then two, the result is "x-", whatever became of the other
    // dots.
    for (const SceneObject* dot : pager_->dotGridTransform->children())
      if (dot->active()) dots += dot->Get<Button>()->interactable() ? '-' : 'x';
    return dots;
  }

  PanelryPageDisplay* pager_ = nullptr;
  std::string turned_;
};

TEST_F(PagesTest, DotsAndArrowsTurnPages) {
  Load(4);
  EXPECT_EQ(Shown(), "x---");
  EXPECT_EQ(Dots(), "x---");
  EXPECT_FALSE(pager_->button_left->interactable());

  pager_->button_right->clicked();
  EXPECT_EQ(Shown(), "-x--");
  pager_->dotGridTransform->child(3)->Get<Button>()->clicked();
  EXPECT_EQ(Dots(), "---x");
  EXPECT_FALSE(pager_->button_right->interactable());
  // Already on the last page, so nothing turns and nothing is reported.
  pager_->PageRight();
  EXPECT_EQ(turned_, "13");
  // Page 99 is held to the last one, 3, and reported although it is already showing; -3 is held to
  // 0. That adds "30" to the "13" from before.
  pager_->SetToPage(99, true);
  pager_->SetToPage(-3);
  EXPECT_EQ(turned_, "1330");

  Load(2);
  EXPECT_EQ(Dots(), "x-");
}

TEST_F(PagesTest, ManyPagesShowANumber) {
  Load(5);
  // As long as no number label is set, even five pages get dots.
  EXPECT_EQ(Dots(), "x----");
  auto* number = SceneObject::Make("Number", pager_->object())->Add<Label>();
  pager_->pageNumbering = number;
  // The label was set after loading, so the current page is set once more to have it written.
  // Numbers count from 1 and have two digits: page 0 of 5 reads "01/05".
  pager_->SetToPage(0, true);
  EXPECT_EQ(number->text(), "01/05");
  EXPECT_FALSE(pager_->dotGridTransform->active());

  // Also when the owner paints all pages himself.
  pager_->Load({});
  // With no page objects the count comes from here alone, and index 2 of 12 reads "03/12".
  pager_->SetNumPages(12);
  pager_->SetToPage(2);
  EXPECT_EQ(number->text(), "03/12");
}

TEST_F(PagesTest, OnePageNeedsNoControls) {
  // Controls vanish only while there is a single page; loading two brings dots and arrows back.
  pager_->hideControls = true;
  Load(1);
  EXPECT_EQ(Dots(), "");
  EXPECT_FALSE(pager_->button_left->object()->active());
  Load(2);
  EXPECT_EQ(Dots(), "x-");
  EXPECT_TRUE(pager_->button_left->object()->active());
}

class CalendarTest : public PagesTest {
 protected:
  void SetUp() override {
    PagesTest::SetUp();
    // Time zone and device time are both set, so that today is 12 May 2021 on whatever machine the
    // test runs.
    Clock::SetTimeZone({});
    Clock::SetDeviceNow(DateTime(2021, 5, 12, 15));  // May 2021 begins on a Saturday

    SceneObject* cell = SceneObject::MakeTemplate("Day");
    auto* day = cell->Add<PanelryCalendarDayDisplay>();
    day->dayText = SceneObject::Make("Text", cell)->Add<Label>();
    day->bg_past = SceneObject::Make("Past", cell);
    day->bg_present = SceneObject::Make("Present", cell);
    day->bg_future = SceneObject::Make("Future", cell);

    SceneObject* object = SceneObject::Make("Calendar");
    // The calendar paints its month when it is switched on, so the cell template, grid and label
    // must be in place first.
    object->SetActive(false);
    calendar_ = object->Add<PanelryCalendarDisplay>();
    calendar_->dayMoldkit = cell;
    calendar_->dayGrid = SceneObject::Make("Grid", object);
    calendar_->monthText = SceneObject::Make("Month", object)->Add<Label>();
    object->SetActive(true);
  }
  PanelryCalendarDayDisplay* Cell(int index) const {
    return calendar_->dayGrid->child(index)->Get<PanelryCalendarDayDisplay>();
  }
  // One letter for each cell: past, present, future, empty (.), or not there at all (-).
  std::string Look() const {
    std::string look;
    for (int i = 0; i < calendar_->DaysInGrid(); ++i) {
      // The cell itself is asked first, since its backgrounds mean nothing when it is not there.
      // An active cell with no background is a blank before the first of the month.
      const PanelryCalendarDayDisplay& day = *Cell(i);
      look += !day.object()->active()    ? '-'
              : day.bg_past->active()    ? 'p'
              : day.bg_present->active() ? 'P'
              : day.bg_future->active()  ? 'f'
                                         : '.';
    }
    return look;
  }

  PanelryCalendarDisplay* calendar_ = nullptr;
};

TEST_F(CalendarTest, OpensAtTodayAndLetsADayBeChosen) {
  EXPECT_EQ(calendar_->monthText->text(), "MAY 2021");
  // Weeks begin on Sunday, so a month that starts on Saturday has 6 blanks. Then come 31 days and
  // 5 unused cells, 42 in all. Day 12 is at 6 + 11 = 17.
  EXPECT_EQ(Look(), "......pppppppppppPfffffffffffffffffff-----");
  EXPECT_EQ(Cell(17)->dayText->text(), "12");

  // Cell 20 is day 15. It takes over the present look, and the real today at 17 turns to the
  // future look.
  Cell(20)->OnButtonClick();
  EXPECT_EQ(Look(), "......pppppppppppfffPffffffffffffffff-----");
  Cell(2)->OnButtonClick();  // an empty place
  EXPECT_EQ(Look(), "......pppppppppppfffPffffffffffffffff-----");
}

TEST_F(CalendarTest, TurnsOverTheYear) {
  for (int i = 0; i < 5; ++i) calendar_->PrevMonth();
  EXPECT_EQ(calendar_->monthText->text(), "DECEMBER 2020");
  calendar_->NextMonth();
  EXPECT_EQ(calendar_->monthText->text(), "JANUARY 2021");
  // January 2021 starts on a Friday: 5 blanks, 31 days and 6 unused cells. The whole month lies
  // before today, so each day is past.
  EXPECT_EQ(Look(), ".....ppppppppppppppppppppppppppppppp------");
}
