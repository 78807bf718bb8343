#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/world.h"
#include "engine/ui/binder.h"
#include "engine/ui/canvas.h"
#include "ui/screens/screens.h"

// An empty screen that does as a test says. It takes the place of the real one of its name.
class SampleScreen : public GameScreen {
public:
    static SampleScreen& Add(std::string_view name) {
        Object* object = World::SceneRoot()->AddChild(std::string(name));
        object->Add<Canvas>();
        auto* screen = object->Add<SampleScreen>();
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
    std::string LockReason(const ScreenArguments&) const override { return lock; }
    void Opened(const ScreenArguments& opening) override { openings.push_back(opening.jump); }
    bool ConfirmClose() override { return mayClose; }
    int InnerViewCode() const override { return inner; }
    void CloseInnerView() override { inner = 0; }
    void EverySecond() override { ++seconds; }
    void NewDay() override { ++days; }
    void EveryIdleSecond() override {
        if (Row().name == "Sleep" && !IsOpen()) Open();
    }
};
