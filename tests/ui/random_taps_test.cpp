#include <cstdlib>
#include <iostream>
#include <random>

#include "battle/hud/virtual_pad.h"
#include "data/records/boxes.h"
#include "data/records/currency.h"
#include "data/records/goods.h"
#include "engine/base/random.h"
#include "engine/draw/camera.h"
#include "engine/draw/screen.h"
#include "engine/input/input.h"
#include "engine/ui/canvas.h"
#include "tests/app/game_fixture.h"
#include "ui/kit/effects/fade.h"
#include "ui/popups/goods_info_popup.h"
#include "ui/popups/goods_popup.h"
#include "ui/popups/help_popup.h"
#include "ui/popups/input_popup.h"
#include "ui/popups/item_buy_popup.h"
#include "ui/popups/message_popup.h"
#include "ui/popups/question_popup.h"
#include "ui/popups/toast.h"
#include "ui/screens/screens.h"
#include "ui/screens/views.h"

namespace {

constexpr int ExitQuestionCode = 99;  // The view code of the question whether to quit.
constexpr int QuestionGroup = 350;
constexpr int Fingers = 3;

class RandomTapsTest : public GameFixture {
protected:
    // Closes the question whether to quit if the taps have opened it.
    static void DeclineToQuit() {
        while (Views::TopCode() == ExitQuestionCode) {
            Views::Back();
            Run(0.05);  // A request may still cover the screen.
        }
    }
    Vec2 RandomPosition() { return {random.Float(0, Screen::Size().x), random.Float(0, Screen::Size().y)}; }
    // Taps or drags somewhere. Further fingers come and go meanwhile, and may stay longer.
    void TapOrDrag() {
        Vec2 position = RandomPosition();
        Input::PressTouch(position);
        if (random.Int(0, 60) == 0) OpenSomething();
        MoveOtherFinger();
        Run(random.Float(0.02f, 0.3f));
        if (random.Int(0, 4) == 0)
            for (int moves = 0; moves < 5; ++moves) {
                Input::MoveTouch(position += RandomStep());
                MoveOtherFinger();
                Run(0.03);
            }
        Release(0);
        MoveOtherFinger();
    }
    void MoveOtherFinger() {
        const int finger = random.Int(1, Fingers);
        if (!Input::IsFingerDown(finger))
            Input::PressTouch(RandomPosition(), finger);
        else if (random.Int(0, 3) == 0)
            Input::MoveTouch(Input::TouchPosition(finger) + RandomStep(), finger);
        else
            Release(finger);
    }
    // Lifts the finger. One touch in twenty is canceled, so that it presses nothing.
    void Release(int finger) {
        const bool canceled = random.Int(0, 20) == 0;
        Input::ReleaseTouch(canceled, finger);
    }
    Vec2 RandomStep() { return {random.Float(-60.f, 60.f), random.Float(-60.f, 60.f)}; }
    // Opens or closes something as screens, the server and battles do, also under a finger that is down.
    void OpenSomething() {
        const nGoods gold(GoodsType::Currency, Currency::Gold, 5);
        switch (random.Int(0, 10)) {
            case 0: return MessagePopup::Open({.message = "!"}, {.closeAfterSeconds = 2});
            case 1: return QuestionPopup::Open({.no = [this] { OpenSomething(); }}, QuestionGroup);
            case 2: return InputPopup::Open({}, {});
            case 3: return GoodsPopup::Open(std::vector<nGoods>(30, gold), {});
            case 4:
                return ItemBuyPopup::Open(
                    {.goods = {gold}, .price = gold, .countRange = CountRange{1, 9, 3}});
            case 5: return GoodsInfoPopup::Open(GoodsType::Currency, Currency::Gold);
            case 6: return Toast::Open("…", 1, Toast::Position(random.Int(0, 3)));
            case 7: return QuestionPopup::DeclineGroup(QuestionGroup);
            case 8: return Fade::In(0.4f);
            default: return HelpPopup::Open("?");
        }
    }

    Random random;
};

}  // namespace

// Ten minutes of taps, drags and back keys in any order. TAPS_SEED plays a run again. Developers look for new
// faults with every run; the build server plays the same one each time, so that it judges the change alone.
TEST_F(RandomTapsTest, LeaveNothingHeldStuckOrFrozen) {
    const char* given = std::getenv("TAPS_SEED");
    const unsigned seed = given ? unsigned(std::atoi(given)) : std::getenv("CI") ? 1 : std::random_device()();
    // Flushes the output, so that a run that crashes has printed the seed, too.
    std::cout << "TAPS_SEED=" << seed << std::endl;
    SCOPED_TRACE("TAPS_SEED=" + std::to_string(seed));
    random = Random(seed);
    EnterNew();

    for (const double end = Time::RealSeconds() + 600; Time::RealSeconds() < end;) {
        DeclineToQuit();
        if (random.Int(0, 8) == 0)
            Input::PressBack();
        else
            TapOrDrag();
        if (random.Int(0, 40) == 0) OpenSomething();
        Run(random.Float(0.02f, 0.6f));
        ASSERT_FALSE(World::IsQuitting());
    }
    constexpr bool canceled = true;
    for (int finger = 0; finger < Fingers; ++finger) Input::ReleaseTouch(canceled, finger);
    Run(0.1);
    DeclineToQuit();
    EXPECT_TRUE(Until([] { return !InputCover::IsOn(); }, 10));
    // CloseAll can't close these screens: "Sleep" ends only by its slider, and "Presets" asks first if the
    // player has changed something.
    Screens::ForceClose("Sleep");
    Screens::ForceClose("Presets");
    const auto allClosed = [] {
        Views::CloseAll();  // This stops where a question opens another.
        return Views::TopCode() == 0;
    };
    EXPECT_TRUE(Until(allClosed, 10)) << Views::TopCode();
    EXPECT_FALSE(VirtualPad::IsHeld());
    const double before = Time::GameSeconds();
    Run(5);
    EXPECT_NEAR(Time::GameSeconds() - before, 5, 0.1);
    EXPECT_FALSE(World::Find("popups")->Get<Canvas>()->IsEnabled());
}
