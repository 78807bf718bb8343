#pragma once

#include <algorithm>
#include <cstdlib>
#include <string>

#include "assets/sounds.h"
#include "engine/audio/audio.h"
#include "engine/input/input.h"
#include "session/save_service.h"
#include "tests/app/game_fixture.h"
#include "tests/ui/view_check.h"
#include "ui/screens/screens.h"
#include "ui/screens/views.h"

// A player with given holdings and progress in the real game, for the tests of its screens.
//
//     EnterAs({.stage = 210, .goods = "Currency, FreeGems, 100"});
//     OpenScreen("Bag");
//     Tap("tabArmor");
//     ExpectViewFits("bag_armor");
class PlayerFixture : public GameFixture {
protected:
    void SetUp() override {
        GameFixture::SetUp();
        options.game.pictures = std::getenv("PICTURES") != nullptr;
    }

    void EnterAs(HeadStart player) {
        options.headStart = std::move(player);
        EnterNew();
        Views::CloseAll();
    }
    // Opens a screen by its button, which may lie in the menu, or directly if it has none.
    void OpenScreen(ScreenId id) {
        const ScreenRow& row = id.Row();
        if (row.button.place == MainLayerButton::Menu) Tap("openMenu");
        if (row.button.place == MainLayerButton::None)
            Screens::Open(id);
        else
            Tap("open" + std::string(row.name));
        ASSERT_TRUE(Until([id] { return Screens::IsOpen(id) && !InputCover::IsOn(); }, 10)) << row.name;
        Run(0.3);
    }
    // Taps a button, and waits until what it opens or closes has moved.
    void Press(const std::string& path) {
        Tap(path);
        Run(0.35);
    }
    void Back() {
        Do("back");
        Run(0.35);
    }
    // Taps twice at the same point, like an impatient player. The second tap hits whatever is there by then.
    void TapTwice(const std::string& path, double gap = 0.15) {
        Do("wait " + path + " 10");
        const Vec2 position = ScreenPosition(World::Find(path));
        for (int tap = 0; tap < 2; ++tap) {
            Input::PressTouch(position);
            Run(0.05);
            Input::ReleaseTouch();
            Run(gap);
        }
    }
    static bool Heard(const std::string& sound) {
        const auto clip = Audio::Load("sfx/" + sound);
        return std::ranges::any_of(
            Sounds::current->object->GetAll<AudioSource>(),
            [&](const AudioSource* source) { return source->IsPlaying() && source->Clip() == clip; });
    }
    // Saves, closes the game and enters it again.
    void ComeBack() {
        SaveService::StartSave();
        Run(1);
        EnterAgain();
        Views::CloseAll();
    }
};
