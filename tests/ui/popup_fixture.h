#pragma once

#include "tests/ui/ui_fixture.h"
#include "ui/popups/popup_layer.h"

// The game's popups on an empty screen. Paths begin below their layer: "messagePopup/yes".
class PopupFixture : public UiFixture {
protected:
    void SetUp() override {
        UiFixture::SetUp();
        layer = ScreenFile::Load("main_popups", World::SceneRoot());
        Step();
    }
    Object& Part(std::string_view path) const {
        Object* found = layer->Find(path);
        if (!found) throw std::runtime_error("no " + std::string(path));
        return *found;
    }
    // Taps the object, as a finger does.
    void Press(std::string_view path) {
        Step(0.6);  // Right after another tap, DoubleTapFilter could ignore this one.
        EXPECT_TRUE(Tap(&Part(path))) << path;
    }
    std::string Text(std::string_view path) const { return Part(path).Get<Label>()->Text(); }
    bool Shown(std::string_view path) const { return Part(path).IsActive(); }
    bool Drawn() const { return layer->Get<Canvas>()->IsEnabled(); }

    Action LogText(const char* what) {
        return [this, what] { log += what; };
    }
    PopupText LogAnswers() { return {.yes = LogText("yes "), .no = LogText("no ")}; }
    std::function<void(int)> LogNumber() {
        return [this](int number) { log += std::to_string(number) + " "; };
    }

    Object* layer = nullptr;
    std::string log;
};
