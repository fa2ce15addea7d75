/*
 * Checks how templates are read from XML, how their faults are told, and how pieces are used
 * within one another. Most tests hand a text to Faults, which keeps the tree in read_ and returns
 * the faults as text, so an empty string means that everything fitted. Pieces named by a <use>
 * element come from files that must be written with File beforehand. Tests that call events do so
 * on a copy, since the template is to stay as it was read.
 */
#include "engine/data/Log.h"
#include "tests/engine/scene/TemplateParts.h"

class TemplatesTest : public FreshResources {
 protected:
  void TearDown() override {
    // Trees read directly from text are collected by Faults and destroyed here, before the world
    // is reset.
    for (SceneObject* read : all_) read->Destroy();
    FreshResources::TearDown();
  }
  // Reads a template and gives its faults as "line: what", one a line.
  std::string Faults(std::string_view text) {
    std::vector<TemplateFault> faults;
    // Faults do not rule out a tree: one wrong attribute leaves the rest usable. Null comes back
    // where nothing can be built, so tests check read_ before they use it.
    read_ = Templates::Read(text, "test.xml", &faults);
    if (read_) all_.push_back(read_);
    std::string all;
    for (const TemplateFault& fault : faults) all += Concat(fault.line, ": ", fault.what, "\n");
    return all;
  }
  SceneObject* read_ = nullptr;  // the last one
  std::vector<SceneObject*> all_;
};

TEST_F(TemplatesTest, BuildsTheTree) {
  EXPECT_EQ(Faults(R"(<object name="Menu" size="900 1200" anchor="0.5 0" pivot="0.5 1" at="0 -40"
                              tag="menu" layer="3" rotation="45" scale="2">
    <Panel count="5" title="Card/Title" knobs="Left, Right" enabled="false"/>
    <object name="Card"><object name="Title" scale="1 2"/></object>
    <object name="Left" active="false"><Knob/></object>
    <object name="Right" anchor="0 0 1 0.5" size="0 10"><Knob/></object>
    <object name="Row" stretch="40 10 30 20"/>
  </object>)"),
            "");
  ASSERT_TRUE(read_);
  EXPECT_EQ(read_->name(), "Menu");
  EXPECT_EQ(read_->size(), Vec2(900, 1200));
  EXPECT_EQ(read_->anchorMin(), Vec2(0.5f, 0));
  EXPECT_EQ(read_->pivot(), Vec2(0.5f, 1));
  EXPECT_EQ(read_->anchored(), Vec2(0, -40));
  EXPECT_EQ(read_->tag(), "menu");
  EXPECT_EQ(read_->layer(), 3);
  EXPECT_EQ(read_->rotation(), 45);
  // A single number counts for both directions.
  EXPECT_EQ(read_->scale(), Vec2(2, 2));
  // Margins again: 900 - 40 - 30 = 830 and 1200 - 10 - 20 = 1170.
  EXPECT_EQ(read_->Find("Row")->size(), Vec2(830, 1170));
  // The anchors span the full width and half the height, and the size is added to that: 900 + 0
  // and 600 + 10.
  EXPECT_EQ(read_->Find("Right")->size(), Vec2(900, 610));
  EXPECT_FALSE(read_->Find("Left")->active());
  const auto* panel = read_->Get<Panel>();
  EXPECT_EQ(panel->count, 5);
  EXPECT_FALSE(panel->enabled());
  EXPECT_EQ(panel->title, read_->Find("Card/Title"));
  // The names are split at the comma and keep their order, and each leads to the Knob on the
  // object of that name.
  EXPECT_EQ(panel->knobs[1], read_->Find("Right")->Get<Knob>());
}

TEST_F(TemplatesTest, NamesWhatDoesNotFit) {
  const struct {
    const char *text, *faults;
  } cases[] = {
      {"<object>\n<Pannel/></object>", "2: there is no component Pannel\n"},
      {"<object>\n<Panel\n  cuont=\"3\"/></object>", "3: Panel has no cuont\n"},
      {"<object><Panel count=\"x\"/></object>", "1: count cannot be \"x\"\n"},
      {"<object><Panel knobs=\"A\"/></object>", "1: knobs: there is no \"A\"\n"},
      {"<object name=\"A\"><Panel knob=\"A\"/></object>", "1: knob: \"A\" has no such component\n"},
      {"<object>\n<NeedyPanel/></object>", "2: NeedyPanel needs close\n"},
      {"<object><NeedyPanel close=\"X\"/></object>", "1: close: there is no \"X\"\n"},
      {"<object name=\"A\"><Knob clicked=\"A.Open\"/></object>",
       "1: clicked: nothing on \"A\" has a function \"Open\"\n"},
      {"<object><Knob clicked=\"Open\"/></object>", "1: clicked: there is no \"Open\"\n"},
      {"<object><Panel><Knob/></Panel></object>", "1: nothing can stand inside Panel\n"},
      {"<object>text</object>", "1: text between the elements\n"},
      {"<object colour=\"red\" size=\"3\"/>",
       "1: size cannot be \"3\"\n1: <object> has no colour\n"},
      {"<object><at path=\"A\"/></object>", "1: <at> belongs into <use>\n"},
      {"<object><Panel title=\"A\"/><object><object name=\"A\"/></object>"
       "<object><object name=\"A\"/></object></object>",
       "1: title: several objects are called \"A\"\n"},
      {"<menu/>", "1: must begin with <object> or <use>\n"},
      {"", "1: cannot be read: No document element found\n"},
  };
  for (const auto& c : cases) EXPECT_EQ(Faults(c.text), c.faults) << c.text;
  Faults("<object><Panel count=\"x\" wide=\"true\"/></object>");
  EXPECT_TRUE(read_->Get<Panel>()->wide) << "the rest still works";
}

TEST_F(TemplatesTest, UsesPiecesAndChangesThem) {
  File("ui/button.xml", R"(<object name="Button" size="100 50">
    <Knob label="plain" clicked="Frame.Close"/>
    <object name="Frame"><Panel/><object name="Icon"/></object></object>)");
  const char* text = R"(<object name="Menu"><Panel title="Icon"/>
    <object name="Icon"/>
    <use template="ui/button" name="Close" at="3 4">
      <Knob clicked="Menu.Save"/>
      <Panel title="Icon"/>
      <at path="Icon" tag="x"><Panel count="1"/></at>
      <object name="More"/>
    </use>
    <use template="ui/button" name="Other"/></object>)";
  // What stands inside <use> changes the piece: the Knob is merged into the one it has, <at>
  // reaches an object deeper inside, and <object> adds a child. Names are looked up in the piece
  // first and then around it, so "Icon" is the piece's own and "Menu.Save" is found outside.
  EXPECT_EQ(Faults(text), "");
  SceneObject* menu = SceneObject::Copy(read_);
  SceneObject* close = menu->Find("Close");
  EXPECT_EQ(close->size(), Vec2(100, 50));
  EXPECT_EQ(close->anchored(), Vec2(3, 4));
  EXPECT_EQ(close->Find("Frame/Icon")->tag(), "x");
  EXPECT_EQ(close->Find("Frame/Icon")->Get<Panel>()->count, 1);
  EXPECT_TRUE(close->Find("More"));
  EXPECT_EQ(menu->Get<Panel>()->title, menu->Find("Icon"));
  EXPECT_EQ(close->Get<Panel>()->title, close->Find("Frame/Icon")) << "its own piece first";

  EXPECT_EQ(close->GetAll<Knob>().size(), 1u) << "the piece's own, changed";
  EXPECT_EQ(close->Get<Knob>()->label, "plain");
  // One click runs both listeners, the piece's own Frame.Close and the added Menu.Save. They must
  // reach the panels of this copy, not those of "Other" or of the template.
  close->Get<Knob>()->clicked();
  EXPECT_EQ(menu->Get<Panel>()->calls, "Save ");
  EXPECT_EQ(close->Find("Frame")->Get<Panel>()->calls, "Close ");
  EXPECT_EQ(menu->Find("Other/Frame")->Get<Panel>()->calls, "");
  EXPECT_EQ(read_->Get<Panel>()->calls, "") << "the template stays as it is";
}

TEST_F(TemplatesTest, MayBeAPieceWithChangesItself) {
  File("ui/button.xml", R"(<object name="Button" size="100 50"><Knob label="plain"/>
    <object name="Icon"/></object>)");
  // Here <use> is the root, so its name, anchor and place go to the piece's root, while the size
  // and the label come from the file.
  EXPECT_EQ(Faults(R"(<use template="ui/button" name="Close" anchor="1 1" at="-60 -30">
    <Knob clicked="Icon.Close"/><at path="Icon"><Panel/></at></use>)"),
            "");
  ASSERT_TRUE(read_);
  EXPECT_FALSE(read_->parent());
  const SceneObject* close = SceneObject::Copy(read_);
  EXPECT_EQ(close->name(), "Close");
  EXPECT_EQ(close->anchored(), Vec2(-60, -30));
  EXPECT_EQ(close->size(), Vec2(100, 50));
  EXPECT_EQ(close->Get<Knob>()->label, "plain");
  close->Get<Knob>()->clicked();
  EXPECT_EQ(close->Find("Icon")->Get<Panel>()->calls, "Close ");

  EXPECT_EQ(Faults("<use template=\"ui/none\"/>"), "1: there is no template \"ui/none\"\n");
  // With no piece to build from there is no tree at all.
  EXPECT_FALSE(read_);
}

TEST_F(TemplatesTest, FindsTheNearestOfAName) {
  // In Row1 the label lies one level deeper than in Row2, and each panel must still take the one
  // below its own row. For "Box/Knob" the first Box has no Knob, so the whole path has to be tried
  // on the second.
  EXPECT_EQ(Faults(R"(<object name="List">
    <object name="Row1"><Panel title="Label"/><object><object name="Label"/></object></object>
    <object name="Row2"><Panel title="Label" knob="Box/Knob"/><object name="Label"/></object>
    <object><object name="Box"/><object name="Box"><object name="Knob"><Knob/></object></object>
    </object></object>)"),
            "");
  for (const char* row : {"Row1", "Row2"}) {
    const SceneObject* object = read_->Find(row);
    EXPECT_EQ(object->Get<Panel>()->title, object->FindBelow("Label")) << row;
  }
  EXPECT_TRUE(read_->Find("Row2")->Get<Panel>()->knob);
}

TEST_F(TemplatesTest, ARowIsGivenByItsPath) {
  File("row.xml", "<object name=\"Row\"/>");
  EXPECT_EQ(Faults("<object><Panel row=\"row\"/></object>"), "");
  EXPECT_EQ(read_->Get<Panel>()->row, Resources::Template("row"));
  // The row is a template in its own right and not part of the tree, so a copy refers to the same
  // one and does not get its own.
  EXPECT_EQ(SceneObject::Copy(read_)->Get<Panel>()->row, Resources::Template("row"));
  const LogCapture log;
  EXPECT_EQ(Faults("<object><Panel row=\"none\"/></object>"), "1: row cannot be \"none\"\n");
}

TEST_F(TemplatesTest, ChecksAllFiles) {
  File("good.xml", "<object/>");
  File("ui/bad.xml", "<object>\n\n<Panel a=\"\"/></object>");
  // Together with b.xml this makes a circle, which is told once as the way round, "a > b > a".
  File("a.xml", "<object>\n<use template=\"b\"/></object>");
  File("b.xml", "<object><use template=\"a\"/></object>");
  File("broken.xml", "<menu/>");
  // The fault of a piece is also told where the piece is used, with the line of the <use>.
  File("ab.xml", "<object><use template=\"broken\"/></object>");
  File("none.xml", "<object>\n\n\n<use template=\"missing\"/></object>");
  const LogCapture log;
  std::string all;
  // A fault without a file is passed over: substr would throw on a name shorter than the folder's.
  // Cutting the folder off leaves "/ui/bad.xml:3: ..." to compare with.
  for (const TemplateFault& fault : Templates::CheckAll())
    if (!fault.file.empty())
      all += Concat(fault.file.substr(folder_.size()), ":", fault.line, ": ", fault.what, "\n");
  EXPECT_TRUE(Contains(all, "/ui/bad.xml:3: Panel has no a\n")) << all;
  EXPECT_TRUE(Contains(all, "/none.xml:4: there is no template \"missing\"\n")) << all;
  EXPECT_TRUE(Contains(all, "/b.xml:1: templates use one another in a circle: a > b > a\n")) << all;
  EXPECT_TRUE(Contains(all, "/ab.xml:1: template \"broken\" is broken\n")) << all;
  EXPECT_FALSE(Contains(all, "good"));
}

TEST_F(TemplatesTest, HostileTextsGiveFaults) {
  const auto repeat = [](std::string_view part, int times) {
    std::string text;
    for (int i = 0; i < times; ++i) text += part;
    return text;
  };
  // Texts too deep, too long, too many or not text at all must end in a fault, not in a crash or a
  // long wait. The list of 9,000 names over 9,000 objects of the same name would take 81 million
  // comparisons if each name were looked up by going through all of them.
  const struct {
    std::string text;
    const char* fault;
  } cases[] = {
      {repeat("<object>", 100'000), "cannot be read"},
      {repeat("<object>", 100'000) + repeat("</object>", 100'000), "too many objects, or too deep"},
      {"<object>" + repeat("<object/>", 100'000) + "</object>", "too many objects, or too deep"},
      {"<object name=\"\xff\xfe\"/>", "is no text"},
      {std::string("\0\0\0", 3), "cannot be read"},
      {repeat(" ", 5 << 20), "is no text"},
      {"<object><Panel knobs=\"" + repeat("a,", 9'000) + "\"/>" +
           repeat("<object name=\"a\"/>", 9'000) + "</object>",
       "several objects are called"},
      {"<!DOCTYPE a [<!ENTITY b \"b\">]><object name=\"&b;/\"/>", "name cannot be"},
  };
  // Looks for the fault within the result, since such a text may give others besides.
  for (const auto& c : cases) EXPECT_TRUE(Contains(Faults(c.text), c.fault)) << c.fault;
}

TEST_F(TemplatesTest, PiecesInPiecesStopGrowing) {
  std::string objects = "<object/>";
  // Each file uses the one before it 60 times, so x5 would unfold to 60 to the power of 6, about
  // 47 billion objects, although each file is short. The limit must therefore count what pieces
  // bring in, not only what stands in one file.
  for (int level = 0; level < 6; ++level) {
    std::string text = "<object>";
    for (int i = 0; i < 60; ++i) text += objects;
    File(Concat("x", level, ".xml"), text + "</object>");
    objects = Concat("<use template=\"x", level, "\"/>");
  }
  const LogCapture log;
  // Reaching the limit is logged as a fault but still leaves a template to use.
  ASSERT_TRUE(Resources::Template("x5"));
  EXPECT_TRUE(log.Has("too many objects, or too deep"));
}
