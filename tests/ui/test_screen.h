/*
 * Lets a test play the part of a screen. Add builds it below the world's root, and from then on
 * the overrides answer from fields that the test sets or record calls in fields that it reads. Add
 * binds the screen itself and drops any problems that the binder reports.
 */
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/world.h"
#include "engine/ui/binder.h"
#include "engine/ui/canvas.h"
#include "ui/screens/screens.h"

// An empty screen that does as a test says. It takes the place of the real one of its name.
class TestScreen : public GameScreen {
public:
    static TestScreen& Add(std::string_view name) {
        Object* object = World::Root()->AddChild(std::string(name));
        object->Add<Canvas>();
        auto* screen = object->Add<TestScreen>();
        std::vector<std::string> problems;
        Binder binder(screen, problems);
        screen->Bind(binder);
        return *screen;
    }

    Hold work;  // keeps it busy
    bool badge = false, mayClose = true;
    std::string lock;
    int inner = 0;
    std::vector<eMoveType> openings;
    int seconds = 0, days = 0;

    bool Badge() const override { return badge; }
    std::string LockedText(const Opening&) const override { return lock; }
    // One entry for each call, so the size tells how often the screen was opened.
    void Opened(const Opening& opening) override { openings.push_back(opening.jump); }
    bool ConfirmClose() override { return mayClose; }
    int InnerView() const override { return inner; }
    void CloseInnerView() override { inner = 0; }
    void EverySecond() override { ++seconds; }
    void NewDay() override { ++days; }
    void LeftAlone() override {
        // Without the check for being open, it would open again each time it is left alone.
        if (Row().name == "Sleep" && !IsOpen()) Open();
    }
};
