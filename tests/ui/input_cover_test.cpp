/*
 * Checks when the input cover blocks touches and for how long. Each Show returns a hold, and the
 * cover stays until the last hold is released or a reset ends them all. Whether it blocks is
 * judged by looking up the object at the centre of a button that lies beneath it.
 */
#include "ui/kit/input_cover.h"

#include "tests/ui/ui_fixture.h"

namespace {

class InputCoverTest : public UiFixture {
protected:
    void SetUp() override {
        UiFixture::SetUp();
        InputCover::Init();
        Object* button = canvas->AddChild("button");
        button->SetSize({100, 100});
        // Without this, the lookup would miss the button even when nothing covers it.
        button->Add<Image>()->takesTouches = true;
        button_ = button;
        Step();
    }
    bool Covered() { return Touches::FindObjectAt(button_->WorldRect().Center()) != button_; }
    Object* button_ = nullptr;
};

TEST_F(InputCoverTest, StaysUntilTheLastHoldIsReleased) {
    EXPECT_FALSE(Covered());
    Hold first = InputCover::Show(), second = InputCover::Show();
    EXPECT_TRUE(Covered());
    first.Release();
    EXPECT_TRUE(Covered() && InputCover::IsOn());
    second.Release();
    EXPECT_FALSE(Covered() || InputCover::IsOn());
    second.Release();  // Releasing twice changes nothing.
    first = InputCover::Show();
    EXPECT_TRUE(Covered());
}

TEST_F(InputCoverTest, AMovedHoldIsReleasedOnce) {
    auto first = InputCover::Show();
    {
        auto second = InputCover::Show();
        auto moved = std::move(second);
        // The hold now belongs to "moved", so releasing the emptied variable must not uncover the
        // button.
        second.Release();
        EXPECT_TRUE(Covered());
        first.Release();
        // If a second release counted, it would use up the share of "moved" and end the cover
        // early.
        first.Release();
        EXPECT_TRUE(Covered());
    }
    // The end of the block destroyed "moved", and that released the last hold.
    EXPECT_FALSE(Covered());
}

TEST_F(InputCoverTest, AResetEndsAllEarlierHolds) {
    auto old = InputCover::Show();
    InputCover::KeepUntilReset();
    InputCover::Reset();
    EXPECT_FALSE(Covered() || InputCover::IsOn());
    auto fresh = InputCover::Show();
    old.Release();  // This mustn't release the new hold.
    EXPECT_TRUE(Covered());
}

TEST_F(InputCoverTest, APauseHidesTheSpinnerAlsoDuringARequest) {
    const auto isSpinnerShown = [] { return World::Find("InputCover/wait")->Get<Group>()->alpha > 0; };
    // Both holds are kept in variables, because a hold releases its share when it is destroyed.
    const auto request = InputCover::Show();
    Step(1);
    EXPECT_TRUE(isSpinnerShown());
    const auto pause = InputCover::ShowForPause(2);
    Step();
    EXPECT_FALSE(isSpinnerShown());
    Step(2);  // The pause is over, and the spinner's usual delay begins.
    EXPECT_FALSE(isSpinnerShown());
    Step(1);
    EXPECT_TRUE(isSpinnerShown());
}

TEST_F(InputCoverTest, StaysOnWhenItIsCreatedAgain) {
    // The wish to cover must outlast World::Reset, so that Init alone brings the cover back
    // without another Show.
    InputCover::KeepUntilReset();
    World::Reset();
    InputCover::Init();
    EXPECT_NE(Touches::FindObjectAt({100, 100}), nullptr);
}

}  // namespace
