#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/world.h"
#include "engine/ui/binder.h"
#include "engine/ui/canvas.h"
#include "ui/screens/screens.h"

// An empty screen whose state a test sets. It replaces the real one of that name.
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

    Hold work;  // Keeps the screen busy.
    bool badge = false, canClose = true;
    std::string lock;
    int innerView = 0;
    std::vector<eMoveType> openings;
    int seconds = 0, days = 0;

    bool HasBadge() const override { return badge; }
    std::string LockReason(const ScreenArguments&) const override { return lock; }
    void Opened(const ScreenArguments& arguments) override { openings.push_back(arguments.jump); }
    bool ConfirmClose() override { return canClose; }
    int InnerViewCode() const override { return innerView; }
    void CloseInnerView() override { innerView = 0; }
    void EverySecond() override { ++seconds; }
    void NewDay() override { ++days; }
    // The sample of the sleep screen opens by itself, as the real one does.
    void EveryIdleSecond() override {
        if (Row().name == "Sleep" && !IsOpen()) Open();
    }
};
