/*
 * Gives UI tests a canvas that is loaded from a file, and a finger that works through Input. A
 * test calls Show() first, since the other helpers look elements up in the screen that it loads.
 * Touches take effect when World::Step runs, so the helpers step a frame after each change.
 */
#pragma once

#include <gtest/gtest.h>

#include <filesystem>
#include <string>

#include "engine/base/files.h"
#include "engine/base/log.h"
#include "engine/draw/screen.h"
#include "engine/input/input.h"
#include "engine/scene/world.h"
#include "engine/ui/canvas.h"
#include "engine/ui/screen_file.h"

// Shows small screens and touches them as a finger does: through the input, frame by frame.
class CanvasFixture : public ::testing::Test {
protected:
    // Starts from a clean state whatever ran before, so a test may also call it again between its
    // cases.
    void SetUp() override {
        World::Reset();
        Input::Clear();
        Canvas::visibleLayers = ~0u;
        Screen::Resize(1560, 720);
        Screen::SetSafeMargin({});
        Screen::SetKeyboardHeight(0);
        Log::SetSink([](LogLevel, std::string_view) {});
        const auto* test = ::testing::UnitTest::GetInstance()->current_test_info();
        // The test's name gives each test its own folder.
        folder_ = std::filesystem::temp_directory_path() / (std::string("screens_") + test->name());
        std::filesystem::remove_all(folder_);
        std::filesystem::create_directories(folder_ / "scenes");
        std::filesystem::create_directories(folder_ / "templates");
        ScreenFile::SetFolder(folder_.string());
    }
    void TearDown() override {
        World::Reset();
        // Runs one more frame after the reset, while the folder and the silent log are still in
        // place.
        Step();
        std::filesystem::remove_all(folder_);
        Log::SetSink(nullptr);
    }

    void Write(const std::string& file, const std::string& text) {
        ASSERT_TRUE(Files::Write((folder_ / file).string(), text));
    }
    // Shows the elements on a canvas named "test".
    Object* Show(const std::string& elements) {
        Write("scenes/test.xml", "<canvas>\n" + elements + "\n</canvas>\n");
        screen = ScreenFile::Load("test", World::SceneRoot());
        Step();
        return screen;
    }
    // Throws if the element or component is missing, so a wrong path fails the test instead of
    // crashing it.
    template <class T>
    T& Get(std::string_view path) {
        Object* object = screen->Find(path);
        T* component = object ? object->Get<T>() : nullptr;
        if (!component) throw std::runtime_error("no " + std::string(path));
        return *component;
    }

    static void Step(int frames = 1) {
        for (int i = 0; i < frames; ++i) World::Step(1 / 60.);
    }
    Vec2 Middle(std::string_view path) { return screen->Find(path)->WorldRect().Center(); }
    void Press(Vec2 position) {
        Input::PressTouch(position);
        Step();
        finger = position;
    }
    void Press(std::string_view path) { Press(Middle(path)); }
    void Move(Vec2 offset, int frames = 5) {
        for (int i = 0; i < frames; ++i) {
            // Spreads the offset evenly over the frames. `finger` keeps the position, so
            // successive moves add up.
            finger += offset / float(frames);
            Input::MoveTouch(finger);
            Step();
        }
    }
    static void Release() {
        Input::ReleaseTouch();
        Step();
    }
    void Tap(std::string_view path) {
        Press(path);
        Release();
    }

    Object* screen = nullptr;
    // The last position of the default finger, set by Press() and changed by Move().
    Vec2 finger;

private:
    std::filesystem::path folder_;
};
