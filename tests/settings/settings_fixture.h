#pragma once

#include "tests/app/player_fixture.h"
#include "tests/app/test_device.h"

// The game on a test's device, which opens no browser and falls asleep after a while.
class SettingsFixture : public PlayerFixture {
protected:
    void SetUp() override {
        PlayerFixture::SetUp();
        fallsAsleep = true;
        Service<Device>::Use(std::make_unique<TestDevice>());
        device = static_cast<TestDevice*>(&Service<Device>::Get());
    }
    void TearDown() override {
        PlayerFixture::TearDown();
        Service<Device>::Use(nullptr);
    }

    TestDevice* device = nullptr;
};
