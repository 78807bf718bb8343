#include "engine/input/input.h"

#include <gtest/gtest.h>

namespace {

TEST(InputTest, ATapIsNeverTooShortToBeSeen) {
    Input::Clear();
    Input::PressTouch({1, 1});
    Input::PressTouch({9, 9});  // a second finger
    Input::MoveTouch({2, 2});
    Input::MoveTouch({3, 3});
    Input::ReleaseTouch();
    Input::PressTouch({5, 5});
    Input::ReleaseTouch(true);
    Input::ReleaseTouch();
    std::vector<std::pair<TouchPhase, float>> seen;
    for (int i = 0; i < 7; ++i) {
        Input::BeginFrame();
        seen.emplace_back(Input::Touch(), Input::TouchPosition().x);
    }
    using enum TouchPhase;
    EXPECT_EQ(seen,
              (decltype(seen){
                  {Began, 1}, {Moved, 3}, {Ended, 3}, {Began, 5}, {Cancelled, 5}, {None, 5}, {None, 5}}));
}

TEST(InputTest, KeysAndTextLastOneFrame) {
    Input::Clear();
    Input::Type("가");
    Input::Type("b");
    Input::PressKey(Input::Return);
    Input::PressBack();
    Input::BeginFrame();
    EXPECT_EQ(Input::Typed(), "가b");
    EXPECT_TRUE(Input::KeyPressed(Input::Return));
    EXPECT_FALSE(Input::KeyPressed(Input::Backspace));
    EXPECT_TRUE(Input::BackPressed());
    Input::BeginFrame();
    EXPECT_EQ(Input::Typed(), "");
    EXPECT_FALSE(Input::KeyPressed(Input::Return));
    EXPECT_FALSE(Input::BackPressed());
}

}  // namespace
