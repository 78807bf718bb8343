#pragma once

#include "tests/app/player_fixture.h"
#include "tests/app/test_device.h"

// The game on a TestDevice, which opens no browser. Unlike in most tests, the game goes to sleep after five
// minutes without a touch.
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
