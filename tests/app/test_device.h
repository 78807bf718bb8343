/*
 * Lets a test play the part of the device. The fixture registers a fresh TestDevice as the Device
 * service for each test, and the test then changes its fields and reads back the pages and the
 * clipboard that the game left there.
 */
#pragma once

#include <string>
#include <vector>

#include "platform/device.h"
#include "tests/app/game_fixture.h"

// A device whose network, battery and language a test can change.
class TestDevice : public Device {
public:
    bool online = true;
    std::string id = "test";
    std::string language = "en_GB";
    std::optional<float> battery;
    std::string clipboard;
    std::vector<std::string> pages;  // The web pages that were opened.

    std::string InstallationId() override { return id; }
    std::string Model() override { return "Test"; }
    std::string OperatingSystem() override { return "1"; }
    std::optional<float> BatteryLevel() override { return battery; }
    std::string Language() override { return language; }
    bool IsOnline(bool) override { return online; }
    void OpenWebPage(std::string_view address) override { pages.emplace_back(address); }
    void CopyToClipboard(std::string_view text) override { clipboard = text; }
};

class DeviceFixture : public GameFixture {
protected:
    void SetUp() override {
        GameFixture::SetUp();
        auto testDevice = std::make_unique<TestDevice>();
        device = testDevice.get();
        // The service takes ownership, so the raw pointer is taken before the move. It may be used
        // until TearDown replaces the service.
        Service<Device>::Use(std::move(testDevice));
    }
    void TearDown() override {
        GameFixture::TearDown();
        Service<Device>::Use(nullptr);
    }

    TestDevice* device = nullptr;
};
