#pragma once

#include "engine/base/log.h"
#include "engine/input/input.h"
#include "engine/ui/screen_file.h"
#include "engine/ui/widgets.h"
#include "tests/engine/empty_game_fixture.h"
#include "ui/kit/input_cover.h"

// The game's own templates on an empty canvas, played in virtual time through the real input.
class UiFixture : public EmptyGameFixture {
protected:
    void SetUp() override {
        EmptyGameFixture::SetUp();
        canvas = World::SceneRoot()->AddChild("canvas");
        canvas->Add<Canvas>();
        canvas->SetPlacement({.anchorMin = {0, 0}, .anchorMax = {1, 1}});
        errors_ = Log::ErrorCount();
    }
    void TearDown() override {
        EXPECT_EQ(Log::ErrorCount(), errors_);
        InputCover::Reset();
        EmptyGameFixture::TearDown();
    }

    template <class T>
    T& Make(std::string_view name) {
        Object* made = ScreenFile::MakeFromTemplate(name, canvas);
        T* component = made ? made->Get<T>() : nullptr;
        if (!component) throw std::runtime_error("no template " + std::string(name));
        return *component;
    }
    // Taps the middle of an object. Returns false if something else gets the touch.
    static bool Tap(const Object* object) {
        const Vec2 position = object->WorldRect().Center();
        const Object* touched = Touches::FindObjectAt(position);
        Input::PressTouch(position);
        Step();
        Input::ReleaseTouch();
        Step();
        while (touched && touched != object) touched = touched->Parent();
        return touched;
    }

    Object* canvas = nullptr;
    int errors_ = 0;  // The number of errors that the log may have at the end.
};
