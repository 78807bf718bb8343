/*
 * Checks two scene helpers: the lookup of a singleton component and the scale that keeps children
 * of a mirrored parent unmirrored. Every test builds its objects under a fresh persistent root,
 * and the world and the log sink are reset afterwards.
 */
#include "assets/scene_utils.h"

#include <gtest/gtest.h>

namespace {

class SceneUtils : public testing::Test {
protected:
    void SetUp() override {
        World::Reset();
        root = World::Persistent()->AddChild("scene");
    }
    void TearDown() override {
        World::Reset();
        Log::SetSink({});
    }
    Object* root = nullptr;
};

}  // namespace

class Lantern : public Singleton<Lantern> {};

TEST_F(SceneUtils, SingletonIsFoundWhenItIsThere) {
    // Static, so that the lambda can use it without a capture; it is therefore cleared first.
    static std::string lines;
    lines.clear();
    Log::SetSink([](LogLevel, std::string_view text) { lines.append(text) += '\n'; });
    EXPECT_TRUE(Lantern::IsNull());
    EXPECT_EQ(Lantern::Instance(), nullptr);
    EXPECT_EQ(Lantern::Instance(), nullptr);
    EXPECT_EQ(lines, "null instance : Lantern\nnull instance : Lantern\n");

    auto* first = root->AddChild("a")->Add<Lantern>();
    root->AddChild("b")->Add<Lantern>();
    EXPECT_EQ(Lantern::Instance(), first);
    // Both lanterns are still in the scene, so one can be found even after the instance is
    // dropped.
    Lantern::RemoveInstance();
    EXPECT_FALSE(Lantern::IsNull());
    first->object->Destroy();
    World::Step(0.1);
    EXPECT_EQ(Lantern::Instance()->object->Name(), "b");
}

TEST_F(SceneUtils, ChildrenOfMirroredObjectsStayUnmirrored) {
    // The child takes the sign of its parent's scale, so -2 and -1 multiply to a positive width. A
    // parent scale of 0 counts as negative.
    const std::pair<float, float> cases[] = {{2, 1}, {-2, -1}, {0, -1}};
    for (auto& [parentScale, scale] : cases) {
        auto* parent = root->AddChild("parent");
        parent->SetScale(Vec2{parentScale, 1});
        auto* child = parent->AddChild("child");
        child->Add<NotLinkedLocalScale>();
        EXPECT_EQ(child->Scale(), (Vec2{scale, 1}));

        // The parent is flipped while the child is inactive, so the child must correct its scale
        // when it is activated.
        child->SetActive(false);
        parent->SetScale(Vec2{-parentScale, 1});
        child->SetActive(true);
        EXPECT_EQ(child->Scale().x, parentScale < 0 ? 1 : -1);
    }
}
