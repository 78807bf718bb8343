#include <cstdlib>
#include <string>
#include <vector>

#include "battle/battle_manager.h"
#include "data/store/stat_totals.h"
#include "engine/base/random.h"
#include "engine/input/input.h"
#include "engine/ui/widgets.h"
#include "tests/app/screen_fixture.h"

namespace {

constexpr int ExitQuestion = 99;

std::vector<std::string> complaints;

// A request that the server refuses was offered by a button that should have been grey.
void NoteComplaint(LogLevel level, std::string_view line) {
    if (level == LogLevel::Error || line.find("was refused") != line.npos) complaints.emplace_back(line);
}

// A rich player who presses whatever a finger can reach. TAPS_SEED lets him take another way.
class EveryButton : public ScreenFixture {
protected:
    void TearDown() override {
        Log::SetSink(nullptr);
        ScreenFixture::TearDown();
    }

    void PressOne() {
        std::vector<Button*> buttons = World::Root()->All<Button>();
        std::erase_if(buttons, [](const Button* button) { return !CanBeSeen(button->object); });
        for (int tries = 0; tries < 40 && !buttons.empty(); ++tries) {
            const Object* button = buttons[dice.Int(0, static_cast<int>(buttons.size()))]->object;
            if (!Obstacle(button).empty()) continue;
            Input::PressTouch(PlaceOnScreen(button));
            Run(dice.Int(0, 8) == 0 ? 0.9 : 0.04);
            Input::ReleaseTouch();
            break;
        }
        Run(dice.Float(0.02f, 0.4f));
    }
    // Presses on the screen and on what it opens; comes back when a button has led elsewhere.
    void Roam(ScreenId screen, int presses) {
        for (int n = 0; n < presses; ++n) {
            if (!Screens::IsOpen(screen)) {
                Settle();
                if (!Screens::Open(screen)) return;
                Run(0.3);
            }
            PressOne();
            while (Views::Top() == ExitQuestion) {
                Views::Back();
                Run(0.05);
            }
            ASSERT_FALSE(World::Quitting());
        }
    }
    void Settle() {
        const auto closed = [] {
            Screens::Shut("Presets");  // both ask before they drop their changes
            Screens::Shut("BattlePresets");
            Views::CloseAll();
            return Views::Top() == 0 && !InputCover::IsOn();
        };
        ASSERT_TRUE(Until(closed, 20)) << "stuck in view " << Views::Top();
    }

    Random dice;
};

}  // namespace

TEST_F(EveryButton, IsAnsweredAndWhatItBroughtIsKept) {
    const char* given = std::getenv("TAPS_SEED");
    dice = Random(given ? static_cast<unsigned>(std::atoi(given)) : 1);
    EnterAs({.rich = true});
    complaints.clear();
    Log::SetLevel(LogLevel::Info);
    Log::SetSink(NoteComplaint);
    const BigInt before = StatTotals::Instance.BattlePower();

    const ScreenId screens[] = {"Summon",   "Enhance",    "Bag",    "Supply",     "Skills",
                                "Pets",     "Growth",     "Book",   "Presets",    "Wardrobe",
                                "Holdings", "PlayerInfo", "Stages", "BattleMenu", "Mail"};
    for (const ScreenId screen : screens) {
        SCOPED_TRACE(screen.Row().name);
        ASSERT_NO_FATAL_FAILURE(Roam(screen, 50));
        EXPECT_EQ(std::exchange(complaints, {}), std::vector<std::string>());
    }
    Run(90);                                            // a dungeon that was begun comes to its end …
    if (BattleManager::Type() != eBattleType::Stage) {  // … or goes on to further levels, with borrowed sets
        ASSERT_TRUE(Until([] { return !BattleManager::Changing(); }));
        BattleManager::GoToStage(1, 1);
        Run(10);
    }
    Settle();

    const BigInt power = StatTotals::Instance.BattlePower();
    EXPECT_GT(power, before);
    ComeBack();
    EXPECT_EQ(StatTotals::Instance.BattlePower().ToString(), power.ToString());
}
