// Commands against a small screen: what a script can find and touch, and what it cannot.

#include "engine/data/Clock.h"
#include "engine/data/Files.h"
#include "engine/data/Json.h"
#include "engine/data/Log.h"
#include "engine/draw/Renderer.h"
#include "engine/net/Http.h"
#include "engine/play/Driver.h"
#include "engine/play/Sight.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/World.h"
#include "engine/ui/FadeGroup.h"
#include "engine/ui/Fonts.h"
#include "engine/ui/Screen.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/Slider.h"
#include "engine/ui/controls/TextField.h"
#include "engine/ui/controls/Toggle.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "engine/ui/touch/Input.h"

#include <gtest/gtest.h>

namespace {

// Notes where a finger went.
class Board : public Component, public DragHandler {
 public:
  // Both callbacks append here in the order they arrive, so one string shows whether a drag began
  // once and ended, and at which x, rounded to a whole number.
  std::string seen;
  void OnDragBegin(const Pointer&) override { seen += "begin "; }
  void OnDragEnd(const Pointer& p) override { seen += Concat("end ", std::lround(p.position.x)); }
};

// The fixture is the host of its own driver: a command that takes time calls Frame() here, so Do()
// returns only after the frames it needed have run and the test can check the result at once.
class DriverTest : public testing::Test, public DriverHost {
 protected:
  // The world is cleared before anything is made in it. Fonts stay loaded from one test to the
  // next, so only the first test loads them. The tests place objects in units of 1080 by 1920,
  // four to each pixel of this 270 by 480 window.
  DriverTest() {
    World::Reset();
    renderer_ = Renderer::Open({.width = 270, .height = 480, .hidden = true});
    if (!Fonts::standard()) Fonts::Load("/usr/share/fonts/truetype/quicksand");
    Screen::Start();
    Frame();
  }
  // Clock and Http hold static state that some tests change, so it is put back for the next one.
  // This body runs before the members are destroyed, so the world goes while renderer_ and
  // clicked_, which button listeners write to, still exist.
  ~DriverTest() override {
    World::Reset();
    Clock::Reset();
    Http::Reset();
  }

  // Reads frameTime_ on each call, so a test can change the step between two commands.
  void Frame() override { World::Frame(frameTime_); }
  double frameTime() const override { return frameTime_; }
  // Only sets a flag, so the test process lives on and can check that the command arrived.
  void Quit() override { ended_ = true; }
  bool ended() const override { return ended_; }

  // The place is in world coordinates even for a child, because the position is set as a world
  // position after the parent is known. A label can therefore take the very rectangle of its
  // button.
  static SceneObject* Make(std::string_view name, Rect place, SceneObject* parent = nullptr) {
    SceneObject* made = SceneObject::Make(name, parent);
    made->SetSize(place.size());
    made->SetWorldPosition(place.centre());
    return made;
  }
  // Writes its path down when clicked.
  SceneObject* MakeButton(std::string_view name, Rect place, SceneObject* parent = nullptr,
                          std::string_view text = {}) {
    SceneObject* button = Make(name, place, parent);
    button->Add<Image>();
    // The path is built at the moment of the click and carries no index, so two buttons named Help
    // under one menu both write Menu/Help. The button owns the listener.
    button->Add<Button>()->clicked.Add(button, [this, button] { clicked_ = button->Path(); });
    if (!text.empty()) Make("Label", place, button)->Add<Label>()->SetText(text);
    return button;
  }

  std::unique_ptr<Renderer> renderer_;
  Driver driver_{*this};
  std::string clicked_;
  bool ended_ = false;
  // Seconds by which each Frame() moves the world on.
  double frameTime_ = 1.0 / 60;
};

}  // namespace

TEST_F(DriverTest, TapsOnlyWhatAPlayerCould) {
  SceneObject* menu = Make("Menu", {0, 0, 1080, 1000});
  MakeButton("Play", {100, 100, 200, 100}, menu, "<b>PLAY</b>");
  MakeButton("Help", {100, 300, 200, 100}, menu, "?");
  MakeButton("Help", {400, 300, 200, 100}, menu, "?");
  // Off can be seen but its button refuses. Gone, Faint and Outside are not found at all, each for
  // its own reason: inactive, wholly transparent, or starting at x 2000 beyond the right edge.
  MakeButton("Off", {700, 300, 200, 100}, menu)->Get<Button>()->SetInteractable(false);
  MakeButton("Gone", {100, 500, 200, 100}, menu)->SetActive(false);
  MakeButton("Faint", {400, 500, 200, 100}, menu)->Add<FadeGroup>()->SetAlpha(0);
  MakeButton("Outside", {2000, 500, 200, 100}, menu);
  Make("Picture", {700, 500, 100, 100}, menu)->Add<Image>();
  MakeButton("Behind", {100, 700, 200, 100}, menu);
  MakeButton("Half", {400, 700, 200, 100}, menu);
  // Spans x 0 to 520 and y 650 to 850. Behind, at x 100 to 300, lies wholly under it. Half runs
  // from 400 to 600, so its centre at 500 is covered and only the strip from 520 on can be
  // touched.
  SceneObject* window = Make("Window", {0, 650, 520, 200});
  window->Add<Image>();
  MakeButton("Play", {900, 900, 100, 100}, window);  // in front of the other of that name

  // The answer is the whole reply, line end included. An empty clicked means that no button may
  // have heard anything.
  struct Case {
    const char *line, *answer, *clicked;
  };
  // A bare word is looked up by name, a quoted one by the text a label shows, without its markup:
  // "PLAY" finds <b>PLAY</b>. The answer then names the label, while the click reaches the button
  // above it. An index in brackets counts from 1 among equal matches.
  const Case cases[] = {
      {"tap Menu/Play", "ok Menu/Play\n", "Menu/Play"},
      {"tap \"PLAY\"", "ok Menu/Play/Label\n", "Menu/Play"},
      {"tap Play", "ok Window/Play\n", "Window/Play"},
      {"tap Help", "ok Menu/Help\n", "Menu/Help"},
      {"tap Help[2]", "ok Menu/Help[2]\n", "Menu/Help"},
      {"tap \"?\"[2]", "ok Menu/Help[2]/Label\n", "Menu/Help"},
      {"tap 150,150", "ok 150,150\n", "Menu/Play"},
      {"tap Half", "ok Menu/Half\n", "Menu/Half"},  // where it is free
      {"tap Behind", "error Menu/Behind: covered by Window\n", ""},
      {"tap Off", "error Menu/Off: Menu/Off is switched off\n", ""},
      {"tap Picture", "error Menu/Picture: nothing there answers a touch\n", ""},
      {"tap Gone", "error no Gone in sight\n", ""},
      {"tap Faint", "error no Faint in sight\n", ""},
      {"tap Outside", "error no Outside in sight\n", ""},
      {"tap Help[3]", "error no Help[3] in sight\n", ""},
      {"tap \"", "error no \" in sight\n", ""},
      {"tap", "error no  in sight\n", ""},
      {"jump Play", "error no such command; try help\n", ""},
      {"# a remark", "", ""},
  };
  for (const Case& c : cases) {
    // Without this, a refused tap would still show the click of the case before it.
    clicked_.clear();
    EXPECT_EQ(driver_.Do(c.line), c.answer);
    EXPECT_EQ(clicked_, c.clicked) << c.line;
  }
  // The last line run was a remark with no answer, so the failure has to be remembered from
  // earlier lines.
  EXPECT_TRUE(driver_.failed());

  // Help was tapped without trouble above, so the refusal can come only from this switch.
  Input::SwitchOff(window);
  EXPECT_EQ(driver_.Do("tap Help"), "error Menu/Help: input is switched off\n");
}

TEST_F(DriverTest, KnowsWhatLiesInFrontThoughItAnswersNoTouch) {
  Make("Ground", {0, 0, 1080, 1920})->Add<Image>();
  // The board has no image of its own. Its two cells cover x 130 to 190 and 800 to 860, so a point
  // such as its centre, 500 by 1400, shows the Ground behind it. That must not count as being
  // covered.
  SceneObject* board = Make("Board", {100, 1000, 800, 800});  // with a gap wherever a finger tries
  for (const float x : {130.f, 800.f}) Make("Cell", {x, 1100, 60, 60}, board)->Add<Image>();
  Make("Hidden", {100, 200, 200, 100})->Add<Image>();
  Make("Window", {50, 150, 400, 400})->Add<Image>();

  const Sight sight;
  // An empty string means that nothing lies in front. Window spans x 50 to 450 and y 150 to 550,
  // which encloses all of Hidden, and it was made later.
  EXPECT_EQ(sight.Cover(sight.Find("Window")->object), "");
  EXPECT_EQ(sight.Cover(sight.Find("Board")->object), "");
  EXPECT_EQ(sight.Cover(sight.Find("Hidden")->object), "covered by Window");
}

TEST_F(DriverTest, DragsAndTypes) {
  SceneObject* board = Make("Board", {0, 0, 1000, 500});
  board->Add<Image>();
  auto* notes = board->Add<Board>();
  // The letters begin at x 0, 300 and 600, so their centres are at 50, 350 and 650. They handle no
  // drags themselves; their parent does.
  for (int i = 0; i < 3; ++i) Make("Letter", {float(i) * 300, 100, 100, 100}, board)->Add<Label>();
  Make("Far", {0, 900, 10, 10})->Add<Image>();
  EXPECT_EQ(driver_.Do("drag Letter Letter[2] Letter[3]"), "ok\n");
  // Three stops make one drag: a single begin, and an end at 650, the centre of the third letter.
  // The second letter is only passed.
  EXPECT_EQ(notes->seen, "begin end 650");
  EXPECT_EQ(driver_.Do("drag Far Letter"), "error Far: nothing there answers a touch\n");
  EXPECT_EQ(driver_.Do("drag Letter"), "error from where to where?\n");

  SceneObject* name = Make("Name", {0, 1000, 500, 100});
  name->Add<Image>();
  auto* field = name->Add<TextField>();
  field->label = Make("Text", {0, 1000, 500, 100}, name)->Add<Label>();
  // The field has to be tapped first, since type and key name no target.
  driver_.Do("tap Name");
  // The text is all that follows the command and one space, so the double space and the two bytes
  // of ë arrive unchanged. Backspace then takes away the B alone.
  EXPECT_EQ(driver_.Do("type Zoë  B"), "ok\n");
  EXPECT_EQ(field->text(), "Zoë  B");
  driver_.Do("key Backspace");
  EXPECT_EQ(field->text(), "Zoë  ");
}

TEST_F(DriverTest, ALongFrameSeesAWholeTap) {
  MakeButton("Play", {100, 100, 200, 100});
  // Counts the frames that one tap runs, and checks each time that the click arrived.
  const auto framesOfATap = [&] {
    const int64_t before = Time::frame();
    clicked_.clear();
    driver_.Do("tap Play");
    EXPECT_EQ(clicked_, "Play");
    return Time::frame() - before;
  };
  // At a sixtieth of a second the tap is spread over two frames. At 0.2 seconds one frame has to
  // hold both the press and the release.
  EXPECT_EQ(framesOfATap(), 2);
  frameTime_ = 0.2;
  EXPECT_EQ(framesOfATap(), 1);
}

TEST_F(DriverTest, WaitsInGameTime) {
  const double start = Time::realNow();
  // The wait is measured by realNow, which moves on at scale 0; otherwise the command would never
  // end in a paused game. The tolerance of 0.02 leaves room for one frame of about 0.017.
  Time::SetScale(0);  // a paused game
  EXPECT_EQ(driver_.Do("wait 20"), "ok\n");
  EXPECT_NEAR(Time::realNow() - start, 20, 0.02);
  // The timer below counts scaled time and would never fire at 0.
  Time::SetScale(1);

  SceneObject* late = Make("Late", {0, 0, 100, 100});
  late->Add<Image>();
  late->SetActive(false);
  // The timer runs although its object is inactive, which is what lets the object bring itself
  // back. It fires at about 20 + 12 = 32 seconds after the start.
  late->Add<Image>()->After(12, "", [late] { late->SetActive(true); });
  EXPECT_EQ(driver_.Do("until Late"), "ok Late\n");
  EXPECT_NEAR(Time::realNow() - start, 32, 0.1);
  // Late never goes, so the command gives up after 30 seconds: 32 + 30 = 62. Only the first word
  // of the answer is compared.
  EXPECT_EQ(driver_.Do("gone Late").substr(0, 5), "error");
  EXPECT_NEAR(Time::realNow() - start, 62, 0.1) << "however fast the game runs";
  EXPECT_EQ(driver_.Do("wait long"), "error how many seconds?\n");
}

TEST_F(DriverTest, ShowsWhatIsInSight) {
  MakeButton("Play", {100, 100, 200, 100}, nullptr, "PLAY");
  const std::string tree = driver_.Do("tree");
  // The place given is the centre: 100 + 200 / 2 = 200 and 100 + 100 / 2 = 150. Each object has a
  // line of JSON, and the closing ok has its own.
  EXPECT_EQ(tree,
            "{\"path\":\"Play\",\"at\":[200,150],\"size\":[200,100],\"touch\":true}\n"
            "{\"path\":\"Play/Label\",\"at\":[200,150],\"size\":[200,100],\"text\":\"PLAY\","
            "\"touch\":false}\nok\n");

  const std::string file = testing::TempDir() + "driver-shot.png";
  // The size is that of the picture in pixels, not in the units of the layout.
  EXPECT_EQ(driver_.Do("shot " + file), "ok 270 x 480\n");
  EXPECT_TRUE(Picture::Load(file));
  Files::Remove(file);
  EXPECT_TRUE(driver_.Do("shot /nowhere/a.png").starts_with("error"));
  EXPECT_TRUE(driver_.Do("shot plain").starts_with("error"));
}

TEST_F(DriverTest, ChangesTheWorldAround) {
  // With the clock stopped, the differences measured below come from the commands alone.
  Clock::Stop();
  const DateTime start = Clock::utcNow();
  const double running = Clock::realSeconds();
  struct Case {
    const char* span;
    double hours, passed;  // since the start, on the device and in truth
  };
  // The steps add up: 24, then 24 + 2.5 = 26.5, then 26.5 - 1.5 = 25. Setting the clock back moves
  // only utcNow; realSeconds stays at 26.5 hours, as time that has passed cannot be taken back.
  for (const Case& c : {Case{"+1d", 24, 24}, Case{"+2h30m", 26.5, 26.5}, Case{"-1.5h", 25, 26.5}}) {
    EXPECT_TRUE(driver_.Do(Concat("clock ", c.span)).starts_with("ok ")) << c.span;
    EXPECT_NEAR((Clock::utcNow() - start).totalHours(), c.hours, 0.001);
    EXPECT_NEAR((Clock::realSeconds() - running) / 3600, c.passed, 0.001);
  }
  // A span needs a sign, a number and a known unit; each of these lacks at least one.
  for (const char* wrong : {"clock 5", "clock 1d", "clock +", "clock +d", "clock +1", "clock +1x"})
    EXPECT_TRUE(driver_.Do(wrong).starts_with("error")) << wrong;

  EXPECT_EQ(driver_.Do("offline on"), "ok\n");
  EXPECT_TRUE(Http::offline());
  EXPECT_EQ(driver_.Do("offline off"), "ok\n");
  EXPECT_FALSE(Http::offline());
  EXPECT_EQ(driver_.Do("offline"), "error on or off?\n");
  driver_.Do("quit");
  EXPECT_TRUE(ended_);
}

TEST_F(DriverTest, AFingerStaysDownBetweenCommands) {
  SceneObject* board = Make("Board", {0, 0, 1000, 500});
  board->Add<Image>();
  const auto* notes = board->Add<Board>();
  // Neither command may press a finger down by itself.
  EXPECT_EQ(driver_.Do("move 1,1") + driver_.Do("release"),
            "error no finger is down\nerror no finger is down\n");
  EXPECT_EQ(driver_.Do("press Board"), "ok Board\n");
  // A second press is refused while the first finger is still down.
  EXPECT_FALSE(driver_.Run("press Board").ok);
  // Moving begins the drag, and a whole second of frames must not end it. The end then reports
  // 900, where the finger was moved, not the 500 where it was pressed.
  driver_.Do("move 900,100");
  driver_.Do("wait 1");
  EXPECT_EQ(notes->seen, "begin ");
  driver_.Do("release");
  EXPECT_EQ(notes->seen, "begin end 900");

  board->Add<Image>()->After(5, "", [board] { board->SetActive(false); });
  EXPECT_EQ(driver_.Do("gone Board"), "ok\n");
  EXPECT_FALSE(board->active());
}

TEST_F(DriverTest, TellsTheValuesOfTogglesSlidersAndFills) {
  // All four images share one rectangle, yet the tree still lists each of them.
  const auto image = [](const char* name) { return Make(name, {0, 0, 99, 99})->Add<Image>(); };
  image("Toggle")->object()->Add<Toggle>()->SetOn(true);
  image("Slider")->object()->Add<Slider>()->SetValue(0.5f);
  Image* const bar = image("Bar");
  bar->SetKind(ImageKind::Filled);
  bar->SetFill(0.25f);
  image("Plain");
  std::string values;
  // The lines come in the order the images were made. Plain has no value, which reads as null.
  for (const Json& line : driver_.Run("tree").records()) values += line["value"].Write() + " ";
  EXPECT_EQ(values, "true 0.5 0.25 null ");
}

TEST_F(DriverTest, TellsEachErrorOnce) {
  const LogCapture unprinted;
  Log::Warning("harmless");
  Log::Error("broken");
  // The warning is left out, and asking empties the list, so the second answer has no errors.
  EXPECT_EQ(driver_.Do("errors"), "{\"error\":\"broken\"}\nok\n");
  EXPECT_EQ(driver_.Do("errors"), "ok\n");
}

TEST_F(DriverTest, SolvesTheGameInFront) {
  // Nothing hands these solvers to driver_; constructing them is enough for it to know them. Being
  // static they outlast the test, so each has a condition that tells whether its game is there.
  static const DriverSolver level({"level", [] { return Scenes::FindObject("Level") != nullptr; },
                                   [](Driver& driver, int moves) {
                                     // Nine moves stand for a level that vanishes in the middle.
                                     // Run() must not return into the solver then: control leaves
                                     // it from inside that call, and solve answers with an error.
                                     if (moves == 9) {
                                       Scenes::FindObject("Level")->Destroy();
                                       driver.Run("wait 0.1");
                                       ADD_FAILURE() << "it plays on though the level has gone";
                                     }
                                     return DriverAnswer::Ok(Concat("level ", moves));
                                   }});
  // Level still exists when Above is made, so both conditions hold and this solver has to be
  // chosen.
  static const DriverSolver above({"above", [] { return Scenes::FindObject("Above") != nullptr; },
                                   [](Driver&, int) { return DriverAnswer::Ok("above"); }, 1});
  EXPECT_EQ(driver_.Do("solve"), "error there is nothing to solve\n");
  SceneObject::Make("Level");
  EXPECT_EQ(driver_.Do("solve 2"), "ok level 2\n");
  EXPECT_EQ(driver_.Do("solve some"), "error how many moves?\n");
  SceneObject::Make("Above");
  EXPECT_EQ(driver_.Do("solve"), "ok above\n");
  Scenes::FindObject("Above")->Destroy();
  EXPECT_EQ(driver_.Do("solve 9"), "error level is being left or has gone\n");
}
