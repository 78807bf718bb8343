/*
 * Checks that the cover keeps touches from a button as long as at least one hold is open. Holds
 * are counted in state shared by static calls, so the fixture sets the cover up before each test.
 * Take wraps a hold in a movable handle, which gives it back on Release or at the end of its
 * scope.
 */
#include "ui/cover_camera.h"

#include "tests/ui/ui_fixture.h"

namespace {

class CoverTest : public UiFixture {
protected:
    void SetUp() override {
        UiFixture::SetUp();
        CoverCamera::Init();
        Object* button = canvas->AddChild("button");
        button->SetSize({100, 100});
        button->Add<Image>()->takesTouches = true;
        button_ = button;
        Step();
    }
    // Also true when nothing lies under the centre, since null differs from the button.
    bool Covered() { return Touches::Under(button_->WorldRect().Center()) != button_; }
    Object* button_ = nullptr;
};

TEST_F(CoverTest, GoesWithTheLastHold) {
    EXPECT_FALSE(Covered());
    CoverCamera::Hold();
    CoverCamera::Hold();
    EXPECT_TRUE(Covered());
    CoverCamera::Release();
    EXPECT_TRUE(Covered() && CoverCamera::IsOn());
    CoverCamera::Release();
    EXPECT_FALSE(Covered() || CoverCamera::IsOn());
    CoverCamera::Release();  // one too many owes nothing
    CoverCamera::Hold();
    EXPECT_TRUE(Covered());
}

TEST_F(CoverTest, AHoldIsGivenBackOnce) {
    auto first = CoverCamera::Take();
    {
        auto second = CoverCamera::Take();
        auto moved = std::move(second);
        // The moved-from handle owns nothing, so both holds stay open.
        second.Release();
        EXPECT_TRUE(Covered());
        first.Release();
        first.Release();
        EXPECT_TRUE(Covered());
    }
    EXPECT_FALSE(Covered());
}

TEST_F(CoverTest, AResetVoidsTheHoldsBeforeIt) {
    auto old = CoverCamera::Take();
    CoverCamera::Hold();
    CoverCamera::Reset();
    EXPECT_FALSE(Covered() || CoverCamera::IsOn());
    auto fresh = CoverCamera::Take();
    old.Release();  // mustn't take the new one's place
    EXPECT_TRUE(Covered());
}

TEST_F(CoverTest, SurvivesAChangeOfSceneAndMayBeHeldBeforeItIsThere) {
    CoverCamera::Hold();
    World::Reset();
    CoverCamera::Init();
    EXPECT_NE(Touches::Under({100, 100}), nullptr);
}

}  // namespace
