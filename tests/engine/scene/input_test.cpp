#include "engine/input/input.h"

#include <SDL.h>
#include <gtest/gtest.h>

#include "engine/draw/screen.h"
#include "engine/input/device_input.h"

namespace {

TEST(InputTest, ATapIsNeverTooShortToBeSeen) {
    Input::Clear();
    Input::PressTouch({1, 1});
    Input::PressTouch({9, 9});  // it is down already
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

TEST(InputTest, AWindowHearsEveryFingerOnceAndOnlyOneIsTheFirst) {
    Input::Clear();
    Screen::Resize(1560, 720);
    DeviceInput device;
    const auto finger = [&](Uint32 type, SDL_FingerID number, float x) {
        SDL_Event event;
        event.tfinger = {.type = type, .touchId = 7, .fingerId = number, .x = x, .y = 0.25f, .windowID = 1};
        device.Handle(event, {780, 360});
        Input::BeginFrame();
    };
    const auto click = [&](Uint32 mouse) {
        SDL_Event event;
        event.button = {
            .type = SDL_MOUSEBUTTONDOWN, .which = mouse, .button = SDL_BUTTON_LEFT, .x = 10, .y = 360};
        device.Handle(event, {780, 360});
        Input::BeginFrame();
    };
    finger(SDL_FINGERDOWN, 900, 0.5f);
    EXPECT_TRUE(Input::TouchBegan());
    EXPECT_EQ(Input::TouchPosition(), (Vec2{780, 540}));
    click(SDL_TOUCH_MOUSEID);  // the same finger, posing as a mouse
    EXPECT_FALSE(Input::Down(1));
    finger(SDL_FINGERDOWN, 31, 1);
    EXPECT_EQ(Input::Touch(1), TouchPhase::Began);
    EXPECT_FALSE(Input::TouchBegan());
    finger(SDL_FINGERUP, 900, 0.5f);
    EXPECT_EQ(Input::Touch(), TouchPhase::Ended);
    click(0);
    EXPECT_EQ(Input::TouchPosition(0), (Vec2{20, 0}));
    EXPECT_FALSE(Input::TouchBegan()) << "the finger that stayed is the first now";
    finger(SDL_FINGERMOTION, 31, 0.25f);
    EXPECT_EQ(Input::TouchPosition().x, 390);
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
