/*
 * Feeds touches, keys, texts and mouse events into Input, directly or as SDL events through
 * DeviceInput, and checks what the game then reads. Events are collected until Input::BeginFrame,
 * which turns them into the state of one frame, so a check is only meaningful after that call.
 * Input and Screen are static, which is why the tests begin with Clear and set the screen size
 * they count on.
 */
#include "engine/input/input.h"

#include <SDL.h>
#include <gtest/gtest.h>

#include "engine/draw/screen.h"
#include "engine/input/device_input.h"

namespace {

constexpr Vec2 WindowSize{780, 360};  // Half of the screen's 1560 x 720 points.

TEST(InputTest, ATapIsNeverTooShortToBeSeen) {
    Input::Clear();
    Input::PressTouch({1, 1});
    Input::PressTouch({9, 9});  // Ignored, as the finger is down already.
    Input::MoveTouch({2, 2});
    Input::MoveTouch({3, 3});
    Input::ReleaseTouch();
    Input::PressTouch({5, 5});
    Input::ReleaseTouch(true);  // The system cancels the touch.
    Input::ReleaseTouch();      // Ignored, as the finger is up already.
    std::vector<std::pair<TouchPhase, float>> seen;
    // The two moves fall into one frame, which shows only the last position, 3. Began, Ended and
    // Canceled get a frame of their own, though the events all came before the first BeginFrame.
    // The two extra frames show that the last position, 5, remains after the touch.
    for (int i = 0; i < 7; ++i) {
        Input::BeginFrame();
        seen.emplace_back(Input::Touch(), Input::TouchPosition().x);
    }
    using enum TouchPhase;
    EXPECT_EQ(seen,
              (decltype(seen){
                  {Began, 1}, {Moved, 3}, {Ended, 3}, {Began, 5}, {Canceled, 5}, {None, 5}, {None, 5}}));
}

TEST(InputTest, EveryFingerIsReportedOnceAndOnlyOneIsTheFirst) {
    Input::Clear();
    Screen::Resize(1560, 720);
    DeviceInput device;
    const auto finger = [&](Uint32 type, SDL_FingerID id, float x) {
        SDL_Event event;
        // SDL gives fingers as fractions of the window, counted from the top, while the game
        // counts y from the bottom: 0.25 becomes 720 * (1 - 0.25) = 540.
        event.tfinger = {.type = type, .touchId = 7, .fingerId = id, .x = x, .y = 0.25f, .windowID = 1};
        device.HandleEvent(event, WindowSize);
        Input::BeginFrame();
    };
    const auto pressMouse = [&](Uint32 mouseId) {
        SDL_Event event;
        // A mouse comes in window points instead, so x is 10 * 2 = 20, and y = 360, the lower edge
        // of the window, becomes 0.
        event.button = {
            .type = SDL_MOUSEBUTTONDOWN, .which = mouseId, .button = SDL_BUTTON_LEFT, .x = 10, .y = 360};
        device.HandleEvent(event, WindowSize);
        Input::BeginFrame();
    };
    finger(SDL_FINGERDOWN, 900, 0.5f);
    EXPECT_TRUE(Input::HasTouchBegun());
    EXPECT_EQ(Input::TouchPosition(), (Vec2{780, 540}));
    pressMouse(SDL_TOUCH_MOUSEID);  // The system reports the same finger as a mouse, too.
    EXPECT_FALSE(Input::IsFingerDown(1));
    finger(SDL_FINGERDOWN, 31, 1);
    EXPECT_EQ(Input::Touch(1), TouchPhase::Began);
    EXPECT_FALSE(Input::HasTouchBegun());
    finger(SDL_FINGERUP, 900, 0.5f);
    EXPECT_EQ(Input::Touch(), TouchPhase::Ended);
    // The mouse takes number 0, which finger 900 has left. Calls without a number follow the
    // finger that has been down longest, now 31, so they don't report the mouse's press as a new
    // touch.
    pressMouse(0);  // A real mouse.
    EXPECT_EQ(Input::TouchPosition(0), (Vec2{20, 0}));
    EXPECT_FALSE(Input::HasTouchBegun()) << "the finger that stayed is the first now";
    finger(SDL_FINGERMOTION, 31, 0.25f);
    EXPECT_EQ(Input::TouchPosition().x, 390);
}

// Returns the keystrokes that a text field gets, in one line: texts, and keys as <code>, or as <code!> while
// Control is held. Backspace has the code 8, Return 13 and V 118.
std::string Strokes() {
    std::string strokes;
    // A stroke whose key is 0 adds only its text.
    for (const Input::Keystroke& stroke : Input::Keystrokes())
        strokes += stroke.text +
                   (stroke.key ? '<' + std::to_string(stroke.key) + (stroke.command ? "!>" : ">") : "");
    return strokes;
}

TEST(InputTest, KeysAndTextsKeepTheirOrder) {
    Input::Clear();
    DeviceInput device;
    const auto key = [&](SDL_Keycode code, bool down = true, Uint8 repeat = 0, Uint16 mod = 0) {
        SDL_Event event;
        event.key = {.type = Uint32(down ? SDL_KEYDOWN : SDL_KEYUP), .repeat = repeat};
        event.key.keysym = {.sym = code, .mod = mod};
        device.HandleEvent(event, WindowSize);
    };
    const auto text = [&](const char* entered) {
        SDL_Event event;
        event.text.type = SDL_TEXTINPUT;
        // The event holds the text in an array of fixed size, so a longer text would be cut off.
        SDL_strlcpy(event.text.text, entered, sizeof event.text.text);
        device.HandleEvent(event, WindowSize);
    };
    key(SDLK_BACKSPACE);
    key(SDLK_BACKSPACE, true, 1);
    text("가b");
    // V is not released before the end of the test. It therefore still counts as down in the next
    // frames, until Clear forgets it.
    key(SDLK_v, true, 0, KMOD_LCTRL);
    // The Enter key of the number pad arrives as Return, 13.
    key(SDLK_KP_ENTER);
    key(SDLK_LSHIFT);  // It types nothing by itself.
    // Escape sets IsBackPressed but gives the text field no keystroke.
    key(SDLK_ESCAPE);
    Input::BeginFrame();
    EXPECT_EQ(Strokes(), "<8><8>가b<118!><13>");
    EXPECT_TRUE(Input::IsBackPressed() && Input::HasPlayerInput());
    EXPECT_TRUE(Input::IsKeyPressed(Input::Backspace) && Input::IsKeyDown(Input::Backspace));

    // A repeat types once more, but it is not a new press, so IsKeyPressed stays false below.
    key(SDLK_BACKSPACE, true, 1);
    key(SDLK_BACKSPACE, false);
    Input::BeginFrame();
    EXPECT_EQ(Strokes(), "<8>");
    EXPECT_FALSE(Input::IsBackPressed() || Input::IsKeyPressed(Input::Backspace) ||
                 Input::IsKeyDown(Input::Backspace));
    EXPECT_TRUE(Input::IsKeyReleased(Input::Backspace) && Input::IsKeyDown('v'));
    Input::BeginFrame();
    EXPECT_FALSE(Input::IsKeyReleased(Input::Backspace) || Input::HasPlayerInput());

    // While a composition is open, Backspace edits the unfinished text and must not also delete a
    // finished character.
    Input::SetComposition("ㄱ");
    key(SDLK_BACKSPACE);  // The input method gets this key.
    Input::BeginFrame();
    EXPECT_EQ(Strokes(), "");
    Input::Clear();
    EXPECT_FALSE(Input::IsKeyDown('v'));
}

TEST(InputTest, TheMouseReportsItsPositionAndItsWheel) {
    Input::Clear();
    Screen::Resize(1560, 720);
    DeviceInput device;
    SDL_Event event;
    event.motion = {.type = SDL_MOUSEMOTION, .x = 195, .y = 90};
    device.HandleEvent(event, WindowSize);
    event.wheel = {.type = SDL_MOUSEWHEEL, .preciseX = 0, .preciseY = -0.5f};
    device.HandleEvent(event, WindowSize);
    // Wheel movements within one frame add up: twice -0.5 gives -1. The next BeginFrame sets the
    // sum back to zero.
    device.HandleEvent(event, WindowSize);
    Input::BeginFrame();
    EXPECT_EQ(Input::MousePosition(), (Vec2{390, 540}));
    EXPECT_EQ(Input::Wheel(), (Vec2{0, -1}));
    EXPECT_EQ(Input::Touch(), TouchPhase::None);
    Input::BeginFrame();
    EXPECT_EQ(Input::Wheel(), Vec2{});
}

}  // namespace
