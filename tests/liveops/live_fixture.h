#pragma once

#include "engine/base/save_store.h"
#include "tests/growth/screen_text_fixture.h"

// Helpers for screens on which players buy and claim.
class LiveFixture : public ScreenTextFixture {
protected:
    // Kills the game and starts it again.
    void KillAndStartAgain() {
        namespace fs = std::filesystem;
        // Keeps the files as they are now, because Close saves once more, which a killed game can't.
        Saves().Flush();
        fs::remove_all(folder / "atKill");
        fs::copy(folder / "device/saves", folder / "atKill");
        client.Server().Stop();
        client.Close();
        fs::remove_all(folder / "device/saves");
        fs::rename(folder / "atKill", folder / "device/saves");
        EnterAgain();
        Views::CloseAll();
    }
    // Lets the device sleep until a few seconds before that time, and then plays on beyond it.
    static void PlayPast(DateTime time) {
        Clock::Advance((time - Clock::SteadyNow()).TotalSeconds() - 3);
        GameLoop::StepVirtual(15, 0.1f);
    }
};
