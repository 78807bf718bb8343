#pragma once

#include "tests/ui/ui_fixture.h"
#include "ui/popups/popup_layer.h"

// The game's popups over nothing. Parts are named from their layer on: "messagePopup/yes".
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
    // Presses what is seen there, as a finger does.
    void Press(std::string_view path) {
        Step(0.6);  // a popup comes, and hasty fingers are ignored
        EXPECT_TRUE(Tap(&Part(path))) << path;
    }
    std::string Text(std::string_view path) const { return Part(path).Get<Label>()->Text(); }
    bool Shown(std::string_view path) const { return Part(path).IsActive(); }
    bool Drawn() const { return layer->Get<Canvas>()->IsEnabled(); }

    Action Note(const char* what) {
        return [this, what] { log += what; };
    }
    PopupText Answers() { return {.yes = Note("yes "), .no = Note("no ")}; }
    std::function<void(int)> NoteNumber() {
        return [this](int number) { log += std::to_string(number) + " "; };
    }

    Object* layer = nullptr;
    std::string log;
};
