/*
 * Checks the life of objects in the scene tree: the order of their callbacks, changes of the tree
 * during callbacks, destruction, routines and delayed calls, placement, and searching. Recorders
 * attached to the objects write their events into one shared list, and TakeEvents returns and
 * empties it, so a comparison covers just what happened since the previous one. World::Step starts
 * new components and frees destroyed objects, so pointers to these must not be used after it.
 */
#include "engine/scene/object.h"

#include "engine/draw/screen.h"
#include "tests/engine/scene/scene_fixture.h"

namespace {

class ObjectTest : public SceneFixture {
protected:
    Object* root = nullptr;
    void SetUp() override {
        // The world is reset first, so that root belongs to the tree that the test uses.
        SceneFixture::SetUp();
        root = World::SceneRoot()->AddChild("root");
    }
};

TEST_F(ObjectTest, AllActiveObjectsAreCreatedBeforeTheFirstIsShown) {
    root->SetActive(false);
    root->Add<EventRecorder>("a");
    Object* child = root->AddChild("child");
    child->Add<EventRecorder>("b");
    // Disabled components are created with the others, but they are neither shown nor started.
    child->Add<SteppingRecorder>("c")->SetEnabled(false);
    Object* hidden = root->AddChild("hidden");
    hidden->Add<EventRecorder>("d");
    hidden->SetActive(false);
    EXPECT_EQ(TakeEvents(), Events{});

    root->SetActive(true);
    EXPECT_EQ(TakeEvents(), (Events{"a created", "b created", "c created", "a shown", "b shown"}));
    World::Step(0.01);
    EXPECT_EQ(TakeEvents(), (Events{"a started", "b started"}));
    // Only now is d active together with its parents, so only now is it created. It is hidden
    // again before a step, so its start has to wait until the tree is shown once more, while a and
    // b don't start a second time.
    hidden->SetActive(true);
    root->SetActive(false);
    EXPECT_EQ(TakeEvents(), (Events{"d created", "d shown", "a hidden", "b hidden", "d hidden"}));
    root->SetActive(true);
    World::Step(0.01);
    EXPECT_EQ(TakeEvents(), (Events{"a shown", "b shown", "d shown", "d started"}));
}

TEST_F(ObjectTest, AnObjectThatWasNeverActiveIsDestroyedWithoutEvents) {
    Object* child = root->AddChild("child");
    child->SetActive(false);
    child->Add<EventRecorder>("a");
    root->Destroy();
    EXPECT_EQ(TakeEvents(), Events{});
}

// In each case, the component a changes the tree in one of its callbacks, while the tree is being shown.
TEST_F(ObjectTest, CallbacksMayChangeTheTree) {
    struct Case {
        const char* what;
        std::string event;                 // The callback of a that calls `act`.
        std::function<void(Object*)> act;  // Gets the object of a, which is the parent of b.
        Events expected;
    };
    // Showing the tree first creates the components and then shows them, and checks again before a
    // callback whether it is still due. In "hide all", b is therefore not even created. In
    // "destroy the next", b was created but not shown, so it is destroyed without being hidden. In
    // "hide and show", b had not been shown yet when a hid it, so it is shown only once.
    const Case cases[] = {
        {"hide all", "created", [](Object* o) { o->SetActive(false); }, {"a created"}},
        {"destroy all", "created", [](Object* o) { o->Destroy(); }, {"a created", "a destroyed"}},
        {"destroy the next",
         "shown",
         [](Object* o) { o->Child("b")->Destroy(); },
         {"a created", "b created", "a shown", "b destroyed"}},
        {"destroy all when shown",
         "shown",
         [](Object* o) { o->Destroy(); },
         {"a created", "b created", "a shown", "a hidden", "a destroyed", "b destroyed"}},
        {"add one",
         "created",
         [](Object* o) { o->AddChild("c")->Add<EventRecorder>("c"); },
         {"a created", "c created", "c shown", "b created", "a shown", "b shown"}},
        {"hide and show",
         "shown",
         [](Object* o) {
             o->Child("b")->SetActive(false);
             o->Child("b")->SetActive(true);
         },
         {"a created", "b created", "a shown", "b shown"}},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        Object* parent = root->AddChild("parent");
        parent->SetActive(false);
        // The parent is inactive here, so the callback can't run before SetActive(true) below. It
        // refers to c and parent, which live until the end of this round.
        parent->Add<EventRecorder>("a", c.event, [&] { c.act(parent); });
        parent->AddChild("b")->Add<EventRecorder>("b");
        parent->SetActive(true);
        EXPECT_EQ(TakeEvents(), c.expected);
        World::Step(0.01);
        // Some cases destroy the parent, and the step has then freed it, so the pointer may only
        // be used if root still has this child.
        if (!root->Child("parent")) continue;
        parent->Destroy();
        // Drops the events of the destruction, which would otherwise show up in the next case.
        TakeEvents();
    }
}

TEST_F(ObjectTest, DestroyedObjectsAreUnreachableAtOnceButExistUntilTheFrameEnds) {
    Object* child = root->AddChild("child");
    // A Ref reads as empty as soon as its object is destroyed, while the plain pointer can still
    // be used until the frame ends.
    Ref<Object> object = child;
    bool wasGoneButReadable = false;
    Ref<EventRecorder> recorder;
    // The callback reads recorder, which is assigned only when Add returns. That is early enough,
    // because the callback waits for the first Frame().
    recorder = child->Add<SteppingRecorder>("a", "frame", [&] {
        child->Destroy();
        wasGoneButReadable = child->Name() == "child" && !object && !recorder && !root->Child("child");
    });
    child->AddChild("below")->Add<SteppingRecorder>("b");
    World::Step(0.01);
    EXPECT_TRUE(wasGoneButReadable);
    // There is no "b frame", because a destroyed the tree before b had its turn.
    EXPECT_EQ(TakeEvents(), (Events{"a created", "a shown", "b created", "b shown", "a started", "b started",
                                    "a frame", "a hidden", "b hidden", "a destroyed", "b destroyed"}));
    child = nullptr;  // The object has been freed.
    World::Step(0.01);
    EXPECT_EQ(TakeEvents(), Events{});
}

TEST_F(ObjectTest, HidingEndsRoutinesButNotDelayedCalls) {
    struct Worker : Component {
        int steps = 0, calls = 0;
        Routine Work() {
            while (true) {
                ++steps;
                co_await NextFrame();
            }
        }
    };
    Object* child = root->AddChild("child");
    Worker* worker = child->Add<Worker>();
    // The routine runs up to its first co_await during this call, so steps is 1 at once and 2
    // after the first World::Step.
    worker->Work();
    worker->Repeat(0.1, 0.1, [worker] { ++worker->calls; });
    worker->SetEnabled(false);
    World::Step(0.1);
    EXPECT_EQ(worker->steps, 2) << "disabling the component doesn't end its routines";
    // Hiding the object, even for a moment, ends the routine for good, so steps stays at 2.
    root->SetActive(false);
    root->SetActive(true);
    World::Step(0.1);
    // The repeated call goes on while the object is hidden: three steps of 0.1 s make three calls.
    root->SetActive(false);
    World::Step(0.1);
    EXPECT_EQ(worker->steps, 2);
    EXPECT_EQ(worker->calls, 3);
    int calls = 0;
    worker->Delay(0.05, [&calls] { ++calls; });
    child->Destroy();
    World::Step(0.1);
    EXPECT_EQ(calls, 0) << "destroying the object ends its delayed calls";
}

TEST_F(ObjectTest, AnchorsFollowTheParentsRectangle) {
    Screen::Resize(1560, 720);
    root->SetPlacement({{0, 0}, {1, 1}, {0.5f, 0.5f}, {}, {}});
    EXPECT_EQ(root->WorldRect(), (Rect{0, 0, 1560, 720}));
    struct Case {
        const char* what;
        Placement placement;         // The two anchors, the pivot, the position and the size.
        Rect expected, afterResize;  // At first, and on a narrower screen.
    };
    // The anchors span an area of the parent, the size is added to it, and the pivot is placed at
    // the position. For "stretched", the anchors span 1560 x 360 points, and -60 leaves a width of
    // 1500, centered from x = 30. For "right edge", the left side is at 1560 - 5 - 100 = 1455, and
    // at 1280 - 5 - 100 = 1175 after the change.
    const Case cases[] = {
        {"center",
         {{0.5f, 0.5f}, {0.5f, 0.5f}, {0.5f, 0.5f}, {10, 20}, {100, 40}},
         {740, 360, 100, 40},
         {600, 360, 100, 40}},
        {"right edge", {{1, 0}, {1, 0}, {1, 0}, {-5, 5}, {100, 40}}, {1455, 5, 100, 40}, {1175, 5, 100, 40}},
        {"stretched",
         {{0, 0.5f}, {1, 1}, {0.5f, 1}, {0, 0}, {-60, 0}},
         {30, 360, 1500, 360},
         {30, 360, 1220, 360}},
    };
    std::vector<Object*> children;
    for (const Case& c : cases) {
        Object* child = root->AddChild(c.what);
        child->SetPlacement(c.placement);
        EXPECT_EQ(child->WorldRect(), c.expected) << c.what;
        children.push_back(child);
    }
    Screen::Resize(1280, 720);
    World::Step(0.01);
    for (size_t i = 0; i < children.size(); ++i)
        EXPECT_EQ(children[i]->WorldRect(), cases[i].afterResize) << cases[i].what;

    // The local position is the distance from the parent's pivot. Setting it also changes the anchored one.
    Object* edge = children[1];
    edge->SetPosition(Vec2{0, 0});
    // The parent's pivot is at (640, 360) and the anchor at the lower right corner, (1280, 0), so
    // the difference is (-640, 360).
    EXPECT_EQ(edge->AnchoredPosition(), (Vec2{-640, 360}));
    EXPECT_EQ(edge->WorldPosition(), (Vec3{640, 360}));
    root->SetScale(2);
    EXPECT_EQ(edge->WorldRect().Size(), (Vec2{200, 80}));
    // The size of the screen is shared, so it is put back for the tests that follow.
    Screen::Resize(1560, 720);
}

TEST_F(ObjectTest, NothingCanLieBelowItself) {
    Object* moved = root->AddChild("moved");
    // The call is refused, as moved would otherwise become its own grandparent and lose its link
    // to the root.
    moved->SetParent(moved->AddChild("below"));
    EXPECT_EQ(moved->Parent(), root);
}

TEST_F(ObjectTest, ChildrenAreFoundAndOrdered) {
    for (const char* name : {"a", "b", "c", "b"}) root->AddChild(name)->AddChild("x")->AddChild(name);
    EXPECT_EQ(root->Child("b")->Index(), 1);
    // Negative numbers count from the end: -1 is the last of the four children, and -5 is none.
    EXPECT_EQ(root->Child(-1)->Index(), 3);
    EXPECT_EQ(root->Child(-5), nullptr);
    EXPECT_EQ(root->Find("c/x/c")->Path(), "root/c/x/c");
    // Find doesn't skip levels, so the x between the two must be named. FindDeep searches at any
    // depth and returns the first match in tree order.
    EXPECT_EQ(root->Find("c/c"), nullptr);
    EXPECT_EQ(root->FindDeep("x")->Parent()->Name(), "a");
    // From "abcb", moving a to 2 gives "bcab", and moving the last b to 0 gives "bbca".
    root->Child(0)->SetIndex(2);
    root->Child(-1)->SetIndex(0);
    std::string order;
    for (int i = 0; i < root->ChildCount(); ++i) order += root->Child(i)->Name();
    EXPECT_EQ(order, "bbca");
}

}  // namespace
