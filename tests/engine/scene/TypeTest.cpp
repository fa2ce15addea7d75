/*
 * Tests the descriptions that let classes be handled by name: fields read and written as text,
 * functions called, bases looked up, and objects copied with their references. The descriptions at
 * the top are made while the program starts, before the tests run, and the tests share them. A
 * test takes a Type, finds a Field in it and uses that on the record of an object.
 */
#include "engine/data/Log.h"
#include "tests/engine/scene/TemplateParts.h"

static const auto knob = Describe<Knob, Component>("Knob")
                             .Field("clicked", &Knob::clicked)
                             .Field("turned", &Knob::turned)
                             .Field("label", &Knob::label)
                             .Mark("saved", "knobLabel");
// Described before its base, as may happen with two files.
DESCRIBE(NeedyPanel, Panel) {
  // Adds one field to the 17 that Panel lists below, which makes the 18 that a later test counts.
  REQUIRED(close);
}
DESCRIBE(Panel, Component) {
  FIELDS(count, wide, side, text, place, area, color, price, until, ease, curve, steps, corners,
         title, knob, knobs, row);
  FUNCTIONS(Close, Save);
}

class TypeTest : public FreshResources {
 protected:
  static std::string Read(Panel& panel, std::string_view field, std::string_view text) {
    void* record = &panel;
    // The field has to exist, since found is used unchecked. Reading the text back shows the form
    // a value is written in: "1, 2.5,3" comes back as "1, 2.5, 3".
    const Field* found = Type::Of<Panel>()->FindField(field, record);
    return found->SetText(record, text) ? found->Text(record) : "refused";
  }
};

TEST_F(TypeTest, ReadsAndWritesEveryKindOfValue) {
  Panel panel;
  const struct {
    const char *field, *text, *written;
  } cases[] = {
      {"count", " -12 ", "-12"},
      {"count", "12.5", "refused"},
      {"wide", "true", "True"},
      {"side", "Right", "Right"},
      {"side", "Up", "refused"},
      {"text", "a, b", "a, b"},
      {"place", "3 -4.5", "3 -4.5"},
      {"place", "3", "refused"},
      {"place", "3 4 5", "refused"},
      {"place", "3 nan", "refused"},
      {"area", "1 2 3 4", "1 2 3 4"},
      {"color", "#ff8000", "#ff8000"},
      {"color", "#FF800080", "#ff800080"},
      {"color", "ff8000", "refused"},
      {"color", "#ff80", "refused"},
      {"price", "1.10", "1.10"},
      {"until", "2024-05-06T07:08:09Z", "2024-05-06T07:08:09Z"},
      {"ease", "OutBack", "OutBack"},
      {"curve", "0 0, 0.5 1.2, 1 1", "0 0, 0.5 1.2, 1 1"},
      {"curve", "0 0, 0.5 1, 0.4 1", "refused"},
      {"steps", "1, 2.5,3", "1, 2.5, 3"},
      {"steps", "", ""},
      {"steps", "1, two", "refused"},
      {"corners", "0 0, 10 20", "0 0, 10 20"},
      {"knob", "Knob", "refused"},
  };
  for (const auto& c : cases) EXPECT_EQ(Read(panel, c.field, c.text), c.written) << c.field;
  // The last accepted colour was #FF800080: ff8000 with an alpha of 0x80, which is 128 of 255. The
  // two refused after it must leave no trace.
  EXPECT_EQ(panel.color, Color::Hex(0xff8000, 128 / 255.f)) << "a refused text changes nothing";
}

TEST_F(TypeTest, KnowsItsBaseWhicheverCameFirst) {
  const Type& needy = *Type::Find("NeedyPanel");
  EXPECT_EQ(needy.base(), Type::Of<Panel>());
  EXPECT_TRUE(needy.Is(*Type::Of<Panel>()));
  EXPECT_FALSE(Type::Of<Panel>()->Is(needy));

  std::vector<std::string> names;
  NeedyPanel panel;
  needy.ForEachField(needy.RecordOf(&panel),
                     [&](const Field& field, void*) { names.push_back(field.name()); });
  EXPECT_EQ(names.size(), 18u);
  // Fields of the base come first, although NeedyPanel was described before it.
  EXPECT_EQ(names.front(), "count");
  EXPECT_EQ(names.back(), "close");

  EXPECT_TRUE(needy.Call(&panel, "Close"));
  EXPECT_TRUE(needy.Call(&panel, "Save"));
  EXPECT_FALSE(needy.Call(&panel, "Open"));
  EXPECT_EQ(panel.calls, "Close Save ");
}

TEST_F(TypeTest, AClassWithoutDescriptionHasThatOfItsBase) {
  FineKnob knob;
  const Type& bare = Type::OfComponent(knob);
  EXPECT_EQ(bare.name(), "FineKnob");
  EXPECT_EQ(bare.base(), Type::Of<Knob>());
  void* record = bare.RecordOf(&knob);
  const Field* label = bare.FindField("label", record);
  ASSERT_TRUE(label);
  label->SetText(record, "volume");
  EXPECT_EQ(knob.label, "volume");
  EXPECT_EQ(*label->Mark("saved"), "knobLabel");
  EXPECT_EQ(label->Mark("sent"), nullptr);
  EXPECT_EQ(Type::Find("FineKnob"), nullptr) << "no name of its own";
}

TEST_F(TypeTest, ReportsBrokenDescriptions) {
  struct Plain {};
  struct One {};
  struct Other {};
  struct Child : Plain {};
  // Checked first, so that the two faults below can come from this test alone: a name used twice,
  // and a base, Plain, that was not described.
  EXPECT_EQ(Type::Faults(), std::vector<std::string>());
  Describe<One>("TypeTest.Same");
  Describe<Other>("TypeTest.Same");
  Describe<Child, Plain>("TypeTest.Child");
  const std::vector<std::string> faults = Type::Faults();
  ASSERT_EQ(faults.size(), 2u);
  EXPECT_EQ(faults[0], "Two classes are called TypeTest.Same");
  EXPECT_TRUE(Contains(faults[1], "TypeTest.Child builds on"));
}

TEST_F(TypeTest, CopiesTurnReferencesAndKeepNamedListeners) {
  SceneObject* menu = SceneObject::Make("Menu");
  SceneObject* outside = SceneObject::Make("Outside");
  auto* panel = menu->Add<Panel>();
  SceneObject* child = SceneObject::Make("Knob", menu);
  child->Add<Knob>();
  // The panel refers to the second of two knobs on one object; a copy that went by the kind alone
  // would end up at the first.
  auto* second = child->Add<Knob>();
  panel->title = outside;
  panel->knob = second;
  panel->knobs = {second, nullptr};
  int byCode = 0;
  second->turned.Add(panel, [&](int, const std::string&) { ++byCode; });
  // This listener is known by the name of its function, so the copy can call Close on its own
  // panel. The lambda above has no such name.
  ValueTypeOf<decltype(Knob::turned)>().listen(&second->turned, panel, "Close");

  SceneObject* copy = SceneObject::Copy(menu);
  auto* twin = copy->Get<Panel>();
  Knob* twinKnob = copy->child(0)->GetAll<Knob>()[1];
  EXPECT_EQ(twin->title, outside);
  EXPECT_EQ(twin->knob, twinKnob) << "the same one of two";
  ASSERT_EQ(twin->knobs.size(), 2u);
  EXPECT_EQ(twin->knobs[0], twinKnob);
  EXPECT_FALSE(twin->knobs[1]);

  twinKnob->turned(1, "");
  EXPECT_EQ(twin->calls, "Close ");
  EXPECT_EQ(panel->calls, "");
  EXPECT_EQ(byCode, 0) << "listeners added by code are not copied";

  // The original's listeners are gone before it is copied again, so the new copy's knob must not
  // reach panel.
  second->turned.Clear();
  SceneObject::Copy(menu)->child(0)->GetAll<Knob>()[1]->turned(1, "");
  EXPECT_EQ(panel->calls, "") << "what does not listen any more is not copied";
}
