#pragma once

#include <gtest/gtest.h>

#include "data/records/save_files.h"
#include "engine/base/clock.h"
#include "store/changes.h"
#include "store/families/goods.h"
#include "store/families/player.h"
#include "store/upkeep/loading.h"

// An empty store at noon of a Tuesday, with files that live in memory.
class StoreFixture : public testing::Test {
protected:
    StoreFixture() {
        Clock::UseVirtual(Noon);
        UseSaves(std::make_unique<SaveStore>(""));
        SaveFiles::SetServer(1);
        DataHandler::ResetAll();
    }
    ~StoreFixture() override { Clock::UseDeviceClock(); }

    inline static const DateTime Noon{2024, 3, 5, 12, 0, 0};
};
