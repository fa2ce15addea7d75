/*
 * Checks the tree of scene objects: order and search among children, destruction, placing by
 * anchors, change of parent, the counter of visible changes, and copying. Most tests build a small
 * tree with SceneObject::Make and read its state back directly. Where callbacks matter, Probe
 * components write them down; Probe::Take is called first to drop those of the set-up, and
 * World::Frame then carries out what was put off. Places are compared with a little slack, since
 * they go through rotation and scale.
 */
#include "engine/data/Log.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Type.h"
#include "tests/engine/scene/Probe.h"

class SceneObjectTest : public FreshWorld {
 protected:
  static std::string Names(const std::vector<SceneObject*>& objects) {
    std::string names;
    for (const SceneObject* object : objects) names += object->name();
    return names;
  }
  static void ExpectNear(Vec2 a, Vec2 b, float slack = 0.001f) {
    EXPECT_NEAR(a.x, b.x, slack);
    EXPECT_NEAR(a.y, b.y, slack);
  }
};

TEST_F(SceneObjectTest, KeepsItsChildrenInOrder) {
  SceneObject* parent = SceneObject::Make("Parent");
  for (const char* name : {"A", "B", "C"}) SceneObject::Make(name, parent);
  SceneObject* a = parent->child(0);
  // The front is the end of the list: ABC becomes BCA, and SetIndex(1) then gives BAC.
  a->MoveToFront();
  EXPECT_EQ(Names(parent->children()), "BCA");
  a->SetIndex(1);
  EXPECT_EQ(Names(parent->children()), "BAC");
  EXPECT_EQ(a->index(), 1u);
  a->MoveToBack();
  EXPECT_EQ(Names(parent->children()), "ABC");
  EXPECT_EQ(parent->child(3), nullptr);

  const LogCapture log;
  // Would make a circle, so the call is refused, logged, and the parent stays a root.
  parent->SetParent(a);
  EXPECT_EQ(parent->parent(), nullptr);
  EXPECT_TRUE(log.Has("below itself"));
}

TEST_F(SceneObjectTest, FindsByPathAndByName) {
  SceneObject* root = SceneObject::Make("Root");
  SceneObject* first = SceneObject::Make("Card", root);
  SceneObject* second = SceneObject::Make("Card", root);
  SceneObject* deep = SceneObject::Make("Title", SceneObject::Make("Row", first));
  SceneObject* title = SceneObject::Make("Title", second);
  title->SetActive(false);
  EXPECT_EQ(title->Path(), "Root/Card/Title");
  EXPECT_EQ(root->Find("Card"), first);
  // The first card has a Title only below its Row, so the search must go on to the second card
  // instead of giving up at the first match of "Card".
  EXPECT_EQ(root->Find("Card/Title"), title) << "in the second of two cards, and inactive";
  EXPECT_EQ(root->Find("Title"), nullptr);
  // Two levels down, against three for the one in Row, although that one's branch comes first.
  EXPECT_EQ(root->FindBelow("Title"), title) << "the nearest";
  EXPECT_EQ(first->FindBelow("Title"), deep);
}

TEST_F(SceneObjectTest, DestroyedItIsGoneAtOnceButCanFinish) {
  SceneObject* parent = SceneObject::Make("Parent");
  SceneObject* a = MakeProbe("A", parent);
  SceneObject* below = MakeProbe("Below", a);
  const Ref<SceneObject> ref = a;
  const Ref<Probe> probe = below->Get<Probe>();
  Probe* const raw = probe.get();
  Probe::Take();

  // From here references read as empty and searches find nothing, but the callbacks wait for the
  // next frame. The second call adds no second round of them.
  a->Destroy();
  a->Destroy();
  EXPECT_TRUE(!ref && !probe && parent->children().empty());
  EXPECT_EQ(Scenes::FindFirst<Probe>(true), nullptr);
  EXPECT_EQ(Probe::Take(), "");
  // The memory is still there until that frame, and the object even knows its old path.
  EXPECT_EQ(raw->object()->Path(), "Parent/A/Below");
  MakeProbe("Late", a);  // never lives

  World::Frame(0.1);
  EXPECT_EQ(Probe::Take(), "A.disabled Below.disabled A.destroyed Below.destroyed");
}

TEST_F(SceneObjectTest, DestroysNowLaterOrOneComponentOnly) {
  SceneObject* now = MakeProbe("Now");
  SceneObject* later = MakeProbe("Later");
  SceneObject* part = MakeProbe("Part");
  Probe* second = part->Add<Probe>();
  // Lets the probes start, so that Take drops those calls too.
  World::Frame(0);
  Probe::Take();

  // Destroys the object again from within its own destruction; each callback must still come just
  // once.
  Probe::reactions["Now.disabled"] = [](Probe& p) { p.object()->DestroyNow(); };
  now->DestroyNow();
  EXPECT_EQ(Probe::Take(), "Now.disabled Now.destroyed");
  later->DestroyAfter(0.5f);
  // Only the first of two probes goes. Get skips it at once, before its callbacks have run.
  SceneObject::Destroy(part->Get<Probe>());
  SceneObject::Destroy(static_cast<Component*>(nullptr));
  EXPECT_EQ(part->Get<Probe>(), second);
  World::Frame(0.3);
  EXPECT_EQ(Probe::Take(), "Part.disabled Part.destroyed");
  // Together with the frame above 0.6 s have passed, more than the 0.5 s asked for.
  World::Frame(0.3);
  EXPECT_EQ(Probe::Take(), "Later.disabled Later.destroyed");
}

TEST_F(SceneObjectTest, PlacesItselfBetweenItsAnchors) {
  SceneObject* parent = SceneObject::Make("Parent");
  parent->SetSize({400, 200});
  parent->SetPosition({500, 600});
  SceneObject* child = SceneObject::Make("Child", parent);
  ExpectNear(child->worldPosition(), {500, 600});

  child->SetAnchor({1, 1});
  child->SetPivot({1, 0});
  child->SetAnchored({-10, -20});
  // The anchor is the parent's corner, (200, 100) from its middle; adding (-10, -20) gives (190,
  // 80).
  ExpectNear(child->position(), {190, 80});
  // With the pivot at (1, 0) the 100 by 100 object reaches from -100 to 0 across and from 0 to 100
  // upwards. In the world that begins at 500 + 190 - 100 = 590 and 600 + 80 = 680.
  EXPECT_EQ(child->rect(), (Rect{-100, 0, 100, 100}));
  EXPECT_EQ(child->worldRect(), (Rect{590, 680, 100, 100}));

  // Margins to the parent's edges: 400 - 10 - 30 = 360 wide and 200 - 20 - 40 = 140 high. The
  // parent begins at (300, 500), so the child begins at (310, 520).
  child->Stretch(10, 20, 30, 40);
  ExpectNear(child->size(), {360, 140});
  EXPECT_EQ(child->worldRect(), (Rect{310, 520, 360, 140}));
  parent->SetSize({500, 200});
  ExpectNear(child->size(), {460, 140});
  child->SetSize({100, 100});
  // The size less the span between the anchors: 100 - 500 and 100 - 200.
  ExpectNear(child->sizeDelta(), {-400, -100});

  parent->SetRotation(90);
  parent->SetScale(2);
  child->SetAnchor({0.5f, 0.5f});
  child->SetPosition({10, 0});
  // Scaled by 2 and turned by 90 degrees, (10, 0) becomes (0, 20) from the parent's middle.
  ExpectNear(child->worldPosition(), {500, 620});
  ExpectNear(child->FromWorld(child->ToWorld({3, 4})), {3, 4});
  child->SetWorldPosition({0, 0});
  ExpectNear(child->worldPosition(), {0, 0});
}

TEST_F(SceneObjectTest, KeepsItsPlaceUnderAnotherParent) {
  SceneObject* from = SceneObject::Make("From");
  from->SetPosition({100, 200});
  SceneObject* to = SceneObject::Make("To");
  to->SetPosition({-50, 70});
  to->SetRotation(30);
  to->SetScale({2, 3});
  SceneObject* child = SceneObject::Make("Child", from);
  child->SetPosition({5, 6});
  child->SetRotation(30);
  const Rect before = child->worldRect();

  child->SetParent(to);
  // The place in the world stays 100 + 5 and 200 + 6. The rotation of 30 was the child's own and
  // is now the new parent's, which leaves 0.
  ExpectNear(child->worldPosition(), {105, 206});
  EXPECT_NEAR(child->rotation(), 0, 0.001);
  child->SetParent(from);
  ExpectNear(child->worldRect().size(), before.size());
  // A scale of zero cannot be undone by dividing, yet the place must survive the next change of
  // parent.
  child->SetScale(0);
  child->SetParent(nullptr);
  ExpectNear(child->worldPosition(), {105, 206});
  child->SetPosition({1, 2});
  // With false the numbers relative to the parent are kept, not the place in the world.
  child->SetParent(to, false);
  ExpectNear(child->position(), {1, 2});
}

TEST_F(SceneObjectTest, TellsWhetherWhatIsSeenChanged) {
  SceneObject* root = SceneObject::Make("Root");
  SceneObject* a = SceneObject::Make("A", root);
  SceneObject* other = SceneObject::Make("Other", root);
  struct Case {
    const char* what;
    std::function<void()> change;
    bool seen;
  };
  // Run in this order on one tree, and each case builds on those before it: "moved there again"
  // expects no change only because the first case has set the same place.
  const Case cases[] = {
      {"moved",
       [&] {
         a->SetPosition({1, 2});
       },
       true},
      {"moved there again",
       [&] {
         a->SetPosition({1, 2});
       },
       false},
      {"resized",
       [&] {
         a->SetSize({1, 2});
       },
       true},
      {"turned", [&] { root->SetRotation(2); }, true},
      {"switched off", [&] { a->SetActive(false); }, true},
      {"switched on", [&] { a->SetActive(true); }, true},
      {"put in front", [&] { a->MoveToFront(); }, true},
      {"renamed", [&] { a->SetName("B"); }, false},
      {"moved to another parent", [&] { a->SetParent(other); }, true},
  };
  for (const Case& c : cases) {
    SCOPED_TRACE(c.what);
    const unsigned before = SceneObject::changes();
    c.change();
    EXPECT_EQ(SceneObject::changes() != before, c.seen);
  }
}

namespace {
class Card : public Component {
 public:
  int number = 0;
  Ref<Card> next;
  Ref<SceneObject> title, outside;
  Event<> clicked;
  // Stays at -1 until OnCreated runs, which tells a template from a living object.
  int seenWhenCreated = -1;
  bool hadTitle = false;

  void OnCreated() override {
    seenWhenCreated = number;
    hadTitle = title;
  }
};

// Lists what a copy must bring along. The event is not among it, so listeners stay with the
// original.
DESCRIBE_AS("SceneObjectTest.Card", Card, Component) {
  FIELDS(number, next, title, outside);
}

// A card with two others below it, which know one another.
void FillCards(SceneObject* root, SceneObject* outside) {
  Card* card = root->Add<Card>();
  card->number = 5;
  card->title = SceneObject::Make("Title", root);
  card->title->SetTag("title");
  card->title->SetActive(false);
  card->title->Add<Probe>()->SetEnabled(false);
  card->next = SceneObject::Make("Next", root)->Add<Card>();
  card->next->next = card;
  card->outside = outside;
  root->SetSize({30, 40});
}
}  // namespace

TEST_F(SceneObjectTest, CopiesTemplatesAndLiveObjects) {
  SceneObject* outside = SceneObject::Make("Outside");
  SceneObject* original = SceneObject::MakeTemplate("Card");
  FillCards(original, outside);
  EXPECT_FALSE(original->activeInTree());
  EXPECT_EQ(original->Get<Card>()->seenWhenCreated, -1) << "templates do not live";
  int clicks = 0;
  original->Get<Card>()->clicked.Add([&] { ++clicks; });

  // The first round copies the template; then the template is destroyed and its copy, now a living
  // object, is copied in the second. Both times references within the tree must lead to the copy's
  // own objects, while the one to "Outside" still leads to the same object.
  for (const bool live : {false, true}) {
    SCOPED_TRACE(live ? "live" : "template");
    SceneObject* copy = SceneObject::Copy(original, SceneObject::Make("Parent"));
    Card* card = copy->Get<Card>();
    EXPECT_EQ(copy->Path(), "Parent/Card");
    EXPECT_EQ(copy->size(), (Vec2{30, 40}));
    // The fields are filled in before OnCreated runs, so it sees 5 and not 0.
    EXPECT_EQ(card->seenWhenCreated, 5);
    EXPECT_TRUE(card->hadTitle);
    EXPECT_EQ(card->title, copy->child(0));
    EXPECT_EQ(card->title->tag(), "title");
    EXPECT_FALSE(card->title->active() || card->title->Get<Probe>()->enabled());
    EXPECT_EQ(card->next, copy->child(1)->Get<Card>());
    EXPECT_EQ(card->next->next, card);
    EXPECT_EQ(card->outside, outside);
    card->clicked();
    EXPECT_EQ(clicks, 0);
    if (live) break;
    original->DestroyNow();
    original = copy;
  }
  EXPECT_EQ(SceneObject::Copy(nullptr), nullptr);
}
