/*
 * Gives scene tests an empty world and components that log their callbacks. The recorders share
 * one static list, so the order of events between different objects can be compared as well. A
 * test acts on the tree, perhaps calls World::Step, and then compares the result of TakeEvents.
 */
#pragma once

#include <gtest/gtest.h>

#include <functional>
#include <string>
#include <vector>

#include "engine/base/log.h"
#include "engine/scene/object.h"
#include "engine/scene/world.h"

// Records its own events as "name event", and may run a callback at one of them.
class EventRecorder : public Component {
public:
    static inline std::vector<std::string> events;

    explicit EventRecorder(std::string name, std::string event = {}, std::function<void()> callback = {})
        : name_(std::move(name)), event_(std::move(event)), callback_(std::move(callback)) {}

    void Created() override { Record("created"); }
    void Shown() override { Record("shown"); }
    void Started() override { Record("started"); }
    void Hidden() override { Record("hidden"); }
    void Destroyed() override { Record("destroyed"); }

protected:
    void Record(const std::string& event) {
        events.push_back(name_ + " " + event);
        // The event is written before the callback runs, so what the callback causes is listed
        // after it.
        if (event == event_ && callback_) callback_();
    }

private:
    std::string name_, event_;
    std::function<void()> callback_;
};

// Records the steps of each frame, too.
class SteppingRecorder : public EventRecorder {
public:
    using EventRecorder::EventRecorder;
    void Frame() override { Record("frame"); }
    void PhysicsStep() override { Record("physics"); }
    void LateFrame() override { Record("late"); }
};

class SceneFixture : public testing::Test {
protected:
    void SetUp() override {
        World::Reset();
        // Clearing comes after the reset, as components that the reset destroys may still record
        // events.
        EventRecorder::events.clear();
    }
    void TearDown() override { World::Reset(); }
    // Empties the list too, so the next call returns only newer events.
    static std::vector<std::string> TakeEvents() { return std::exchange(EventRecorder::events, {}); }
    using Events = std::vector<std::string>;
};
