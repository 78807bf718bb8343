/*
 * Gives scene tests a component that notes its callbacks in one static list, and a fixture that
 * starts and ends with an empty world. Because the list is shared, it also shows the order of
 * events between objects. Heard returns the lines since its last call and empties the list.
 */
#pragma once

#include <gtest/gtest.h>

#include <functional>
#include <string>
#include <vector>

#include "engine/base/log.h"
#include "engine/scene/object.h"
#include "engine/scene/world.h"

// Writes down what it hears, as "name event", and may do something at one of the events.
class Witness : public Component {
public:
    static inline std::vector<std::string> heard;

    explicit Witness(std::string name, std::string event = {}, std::function<void()> act = {})
        : name_(std::move(name)), event_(std::move(event)), act_(std::move(act)) {}

    void Created() override { Hear("created"); }
    void Shown() override { Hear("shown"); }
    void Started() override { Hear("started"); }
    void Hidden() override { Hear("hidden"); }
    void Destroyed() override { Hear("destroyed"); }

protected:
    void Hear(const std::string& event) {
        heard.push_back(name_ + " " + event);
        // The line is written before act_ runs, so events that act_ causes come after it.
        if (event == event_ && act_) act_();
    }

private:
    std::string name_, event_;
    std::function<void()> act_;
};

class SteppingWitness : public Witness {
public:
    using Witness::Witness;
    void Frame() override { Hear("frame"); }
    void PhysicsStep() override { Hear("physics"); }
    void LateFrame() override { Hear("late"); }
};

class SceneTest : public testing::Test {
protected:
    void SetUp() override {
        World::Reset();
        // This follows the reset, since components destroyed by it may still add lines.
        Witness::heard.clear();
    }
    void TearDown() override { World::Reset(); }
    static std::vector<std::string> Heard() { return std::exchange(Witness::heard, {}); }
    using Lines = std::vector<std::string>;
};
