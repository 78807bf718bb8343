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

constexpr int QuitPopupCode = 99;

// These buttons lead back to the title.
constexpr std::string_view Exits[] = {"signOut", "deleteHero", "deleteAccount"};

std::vector<std::string> errors;

// Notes errors, and requests that the server refuses: their buttons should have been gray. Requests with
// a typed text are left out, because only the server can judge the text.
void NoteError(LogLevel level, std::string_view line) {
    const bool refused = line.find("was refused") != line.npos;
    const bool sendsText = line.starts_with("\"chat/say\"") || line.starts_with("\"coupon/use\"");
    if (level == LogLevel::Error || (refused && !sendsText)) errors.emplace_back(line);
}

// A rich player presses the buttons that his fingers can reach, first those that he has pressed least.
// TAPS_SEED changes their order.
class EveryButtonTest : public RestartFixture, public testing::WithParamInterface<int> {
protected:
    void TearDown() override {
        Log::SetSink(nullptr);
        RestartFixture::TearDown();
    }

    // Returns the counter of a button's presses. All tiles or rows of a list share one.
    int& PressCount(const Object* target) {
        std::string path = target->Path();
        std::erase_if(path, [](char letter) { return letter >= '0' && letter <= '9'; });
        return presses_[path];
    }
    // Returns the button that was pressed least of those that a finger can reach now, or null. Counts it as
    // pressed.
    const Object* LeastPressedButton() {
        std::vector<std::pair<int, const Object*>> targets;
        const auto add = [&](const auto& widgets) {
            for (const auto* widget : widgets)
                if (CanBeSeen(widget->object) && !std::ranges::count(Exits, widget->object->Name()))
                    targets.emplace_back(1000 * PressCount(widget->object) + random.Int(0, 1000),
                                         widget->object);
        };
        add(World::SceneRoot()->GetAll<Button>());
        add(World::SceneRoot()->GetAll<Toggle>());
        add(World::SceneRoot()->GetAll<Slider>());
        add(World::SceneRoot()->GetAll<TextField>());
        std::ranges::stable_sort(targets, {}, &std::pair<int, const Object*>::first);
        for (const auto& [order, target] : targets)
            if (Obstacle(target).empty()) {
                ++PressCount(target);
                return target;
            }
        return nullptr;
    }
    // Puts one to three fingers on buttons and lifts them in any order, some after a drag.
    void Press() {
        std::vector<int> down;
        for (int finger = 0, count = random.Int(0, 3) ? 1 : random.Int(2, 4); finger < count; ++finger) {
            const Object* target = LeastPressedButton();
            if (!target) break;
            Input::PressTouch(ScreenPosition(target), finger);
            down.push_back(finger);
            if (random.Int(0, 2)) Run(0.04);
        }
        Run(random.Int(0, 8) ? 0.04 : 0.9);  // Some buttons repeat during a long press.
        while (!down.empty()) {
            const int finger = random.Pick(down);
            if (random.Int(0, 10) == 0)
                for (const Vec2 step{random.Float(-60, 60), random.Float(-60, 60)}; random.Int(0, 6);) {
                    Input::MoveTouch(Input::TouchPosition(finger) + step, finger);
                    Run(0.02);
                }
            Input::ReleaseTouch(false, finger);
            std::erase(down, finger);
            if (random.Int(0, 2)) Run(0.04);
        }
        Run(random.Float(0.02f, 0.4f));
    }
    void TouchSomething() {
        if (TextField::IsAnyFocused()) {
            Input::Type("Hero" + std::to_string(random.Int(0, 100)));
            Run(0.1);
        }
        if (Views::TopCode() != 0 && random.Int(0, 20) == 0)
            Input::PressBack();
        else
            Press();
        for (Run(0.02); Views::TopCode() == QuitPopupCode; Run(0.05)) Views::Back();
    }
    // Presses buttons on the screen and on what it opens, and comes back when one has led elsewhere.
    void PressButtons(ScreenId screen, int presses) {
        for (int n = 0; n < presses; ++n) {
            if (!Screens::IsOpen(screen)) {
                ASSERT_NO_FATAL_FAILURE(ReturnToStages());
                Screens::Open(screen);
                Run(0.3);
            }
            TouchSomething();
            ASSERT_FALSE(World::IsQuitting());
        }
    }
    // Closes all views. Those that stay open need a press on one of their buttons, or some time.
    void CloseAllViews() {
        for (int tries = 0; tries < 300; ++tries) {
            // CloseAll would stop at these screens: the first closes only when the player wakes the game, and
            // the others ask before they drop changes.
            Screens::ForceClose("Sleep");
            Screens::ForceClose("Presets");
            Screens::ForceClose("BattlePresets");
            Views::CloseAll();
            if (Views::TopCode() == 0 && !InputCover::IsOn()) return;
            TouchSomething();
            ASSERT_FALSE(World::IsQuitting());
        }
        FAIL() << "stuck in view " << Views::TopCode();
    }
    // Returns to the stages: waits for the end of another battle, and leaves it after a while.
    void ReturnToStages() {
        for (const double end = Time::RealSeconds() + 100; BattleManager::Type() != eBattleType::Stage;) {
            if (Time::RealSeconds() > end && !BattleManager::IsChanging()) BattleManager::GoToStage(1, 1);
            Run(2);
            TouchSomething();
        }
        CloseAllViews();
    }

    std::map<std::string, int> presses_;
    Random random;
};

// Returns whether a screen can be opened alone. The others need what a fight or another screen gives them.
bool CanOpenAlone(const ScreenRow& row) {
    const bool hasJumps = row.jumps.first <= row.jumps.last;
    return row.button.place != MainLayerButton::None || hasJumps || row.name == "Menu" ||
           row.name == "PlayerInfo" || row.name == "Stages";
}

constexpr int Groups = 8;  // Each has every eighth screen of the table.

}  // namespace

TEST_P(EveryButtonTest, PressesCauseNoErrorsAndTheirResultsAreSaved) {
    const char* given = std::getenv("TAPS_SEED");
    random = Random(given ? unsigned(std::atoi(given)) : 1);
    EnterAs({.rich = true});
    errors.clear();
    Log::SetMinLevel(LogLevel::Info);
    Log::SetSink(NoteError);

    const StoreSnapshot before = TakeStoreSnapshot();
    for (size_t row = size_t(GetParam()); row < ScreenTable.size(); row += Groups) {
        if (!CanOpenAlone(ScreenTable[row])) continue;
        SCOPED_TRACE(ScreenTable[row].name);
        ASSERT_NO_FATAL_FAILURE(PressButtons(ScreenTable[row], 100));
        EXPECT_EQ(std::exchange(errors, {}), std::vector<std::string>());
    }
    ASSERT_NO_FATAL_FAILURE(ReturnToStages());

    // Close does this too, but time goes on meanwhile and would change the store after the snapshot.
    SaveService::SaveBeforeClosing();
    StoreSnapshot atClose = TakeStoreSnapshot();
    EXPECT_NE(Differences(before, atClose), "");
    client.Close();
    StoreSnapshot after = StartAgain();
    for (StoreSnapshot* snapshot : {&atClose, &after})
        // Skips the mail, which is only fetched when its screen opens, and the order of the shop's offers,
        // because a start moves those that are sold out to the end.
        std::erase_if(*snapshot, [](const auto& member) {
            return member.first.starts_with("mail.") || member.first == "shop.2";
        });
    EXPECT_EQ(Differences(atClose, after), "");
    EXPECT_EQ(errors, std::vector<std::string>());
}

INSTANTIATE_TEST_SUITE_P(Group, EveryButtonTest, testing::Range(0, Groups));
