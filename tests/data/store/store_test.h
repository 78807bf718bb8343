#pragma once

#include <gtest/gtest.h>

#include "data/records/save_files.h"
#include "data/store/changes.h"
#include "data/store/goods.h"
#include "data/store/loading.h"
#include "data/store/player.h"
#include "engine/base/clock.h"

// An empty store at noon of a Tuesday, with files that live in memory.
class StoreTest : public testing::Test {
protected:
    StoreTest() {
        Clock::UseVirtual(Noon);
        UseSaves(std::make_unique<SaveStore>(""));
        SaveFiles::SetServer(1);
        DataHandler::ResetAll();
    }
    ~StoreTest() override { Clock::UseDevice(); }

    inline static const DateTime Noon{2024, 3, 5, 12, 0, 0};
};
