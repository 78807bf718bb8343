#include <algorithm>
#include <cstdlib>
#include <map>
#include <string>
#include <vector>

#include "battle/battle_manager.h"
#include "engine/base/random.h"
#include "engine/input/input.h"
#include "engine/ui/widgets.h"
#include "tests/app/restart_fixture.h"

namespace {

constexpr int ExitQuestion = 99;

// They lead out of the game for good.
constexpr std::string_view Exits[] = {"signOut", "deleteHero", "deleteAccount"};

std::vector<std::string> complaints;

// A request that the server refuses was offered by a button that should have been gray, but for those whose
// words only the server can judge.
void NoteComplaint(LogLevel level, std::string_view line) {
    const bool refused = line.find("was refused") != line.npos;
    const bool ofWords = line.starts_with("\"chat/say\"") || line.starts_with("\"coupon/use\"");
    if (level == LogLevel::Error || (refused && !ofWords)) complaints.emplace_back(line);
}

// A rich player who presses whatever his fingers can reach. TAPS_SEED lets him take another way.
class EveryButton : public RestartFixture, public testing::WithParamInterface<int> {
protected:
    void TearDown() override {
        Log::SetSink(nullptr);
        RestartFixture::TearDown();
    }

    // Tiles and rows of a list count as one.
    int& Presses(const Object* target) {
        std::string path = target->Path();
        std::erase_if(path, [](char letter) { return letter >= '0' && letter <= '9'; });
        return presses_[path];
    }
    // What has been pressed least of all that a finger reaches now; null if there is nothing.
    const Object* Target() {
        std::vector<std::pair<int, const Object*>> targets;
        const auto add = [&](const auto& widgets) {
            for (const auto* widget : widgets)
                if (CanBeSeen(widget->object) && !std::ranges::count(Exits, widget->object->Name()))
                    targets.emplace_back(1000 * Presses(widget->object) + dice.Int(0, 1000), widget->object);
        };
        add(World::SceneRoot()->GetAll<Button>());
        add(World::SceneRoot()->GetAll<Toggle>());
        add(World::SceneRoot()->GetAll<Slider>());
        add(World::SceneRoot()->GetAll<TextField>());
        std::ranges::stable_sort(targets, {}, &std::pair<int, const Object*>::first);
        for (const auto& [order, target] : targets)
            if (Obstacle(target).empty()) {
                ++Presses(target);
                return target;
            }
        return nullptr;
    }
    // One to three fingers come down and leave in any order, some after a drag.
    void Press() {
        std::vector<int> down;
        for (int finger = 0, count = dice.Int(0, 3) ? 1 : dice.Int(2, 4); finger < count; ++finger) {
            const Object* target = Target();
            if (!target) break;
            Input::PressTouch(PlaceOnScreen(target), finger);
            down.push_back(finger);
            if (dice.Int(0, 2)) Run(0.04);
        }
        Run(dice.Int(0, 8) ? 0.04 : 0.9);
        while (!down.empty()) {
            const int finger = dice.Pick(down);
            if (dice.Int(0, 10) == 0)
                for (const Vec2 way{dice.Float(-60, 60), dice.Float(-60, 60)}; dice.Int(0, 6);) {
                    Input::MoveTouch(Input::TouchPosition(finger) + way, finger);
                    Run(0.02);
                }
            Input::ReleaseTouch(false, finger);
            std::erase(down, finger);
            if (dice.Int(0, 2)) Run(0.04);
        }
        Run(dice.Float(0.02f, 0.4f));
    }
    void Act() {
        if (TextField::IsAnyFocused()) {
            Input::Type("Hero" + std::to_string(dice.Int(0, 100)));
            Run(0.1);
        }
        if (Views::TopCode() != 0 && dice.Int(0, 20) == 0)
            Input::PressBack();
        else
            Press();
        for (Run(0.02); Views::TopCode() == ExitQuestion; Run(0.05)) Views::Back();
    }
    // Presses on the screen and on what it opens; comes back when a button has led elsewhere.
    void Roam(ScreenId screen, int presses) {
        for (int n = 0; n < presses; ++n) {
            if (!Screens::IsOpen(screen)) {
                ASSERT_NO_FATAL_FAILURE(ComeHome());
                Screens::Open(screen);
                Run(0.3);
            }
            Act();
            ASSERT_FALSE(World::IsQuitting());
        }
    }
    // Closes all; what doesn't let itself be closed wants an answer, or a moment.
    void Settle() {
        for (int tries = 0; tries < 300; ++tries) {
            Screens::ForceClose("Sleep");
            Screens::ForceClose("Presets");  // both ask before they drop their changes
            Screens::ForceClose("BattlePresets");
            Views::CloseAll();
            if (Views::TopCode() == 0 && !InputCover::IsOn()) return;
            Act();
            ASSERT_FALSE(World::IsQuitting());
        }
        FAIL() << "stuck in view " << Views::TopCode();
    }
    // A fight that was begun comes to its end, or is left after a while.
    void ComeHome() {
        for (const double end = Time::RealSeconds() + 100; BattleManager::Type() != eBattleType::Stage;) {
            if (Time::RealSeconds() > end && !BattleManager::IsChanging()) BattleManager::GoToStage(1, 1);
            Run(2);
            Act();
        }
        Settle();
    }

    std::map<std::string, int> presses_;
    Random dice;
};

// The others show what a fight or another screen gives them.
bool OpensByItself(const ScreenRow& row) {
    return row.entry.area != ScreenEntry::None || row.jumps.Has(row.jumps.first) || row.name == "Menu" ||
           row.name == "PlayerInfo" || row.name == "Stages";
}

constexpr int Groups = 8;  // of every eighth screen of the table

}  // namespace

TEST_P(EveryButton, IsAnsweredAndWhatItBroughtIsKept) {
    const char* given = std::getenv("TAPS_SEED");
    dice = Random(given ? unsigned(std::atoi(given)) : 1);
    EnterAs({.rich = true});
    complaints.clear();
    Log::SetMinLevel(LogLevel::Info);
    Log::SetSink(NoteComplaint);

    const StorePicture before = PictureOfStore();
    for (size_t row = size_t(GetParam()); row < ScreenTable.size(); row += Groups) {
        if (!OpensByItself(ScreenTable[row])) continue;
        SCOPED_TRACE(ScreenTable[row].name);
        ASSERT_NO_FATAL_FAILURE(Roam(ScreenTable[row], 100));
        EXPECT_EQ(std::exchange(complaints, {}), std::vector<std::string>());
    }
    ASSERT_NO_FATAL_FAILURE(ComeHome());

    SaveService::SaveBeforeClosing();  // a second may pass in it
    StorePicture held = PictureOfStore();
    EXPECT_NE(Differences(before, held), "");
    client.Close();
    StorePicture after = StartAgain();
    for (StorePicture* picture : {&held, &after})
        // Mail is fetched, and the shop puts sold offers last.
        std::erase_if(*picture, [](const auto& member) {
            return member.first.starts_with("mail.") || member.first == "shop.2";
        });
    EXPECT_EQ(Differences(held, after), "");
    EXPECT_EQ(complaints, std::vector<std::string>());
}

INSTANTIATE_TEST_SUITE_P(Group, EveryButton, testing::Range(0, Groups));
