// Screens, other battles, sleep and lost networks interrupt the fight. Afterwards it goes on as it was.

#include <map>

#include "combat/fighters/hero.h"
#include "engine/draw/batch_painter.h"
#include "engine/draw/renderer.h"
#include "engine/draw/screen.h"
#include "engine/skeleton/skeleton_view.h"
#include "engine/ui/widgets.h"
#include "main_layer/event_banner.h"
#include "session/language.h"
#include "social/chat/chat_preview.h"
#include "tests/app/player_fixture.h"
#include "tests/battle/samples.h"

namespace {

// These return whether the frame has more triangles with the drawable or canvas than without it.
bool IsDrawn(Drawable& drawable) {
    // No time passes between the two frames, so a difference can come from the drawable alone. One
    // that was idle from the start gives equal counts and is reported as not drawn.
    const size_t with = Renderer::BuildFrame().Vertices().size();
    const bool wasIdle = std::exchange(drawable.idle, true);
    const size_t without = Renderer::BuildFrame().Vertices().size();
    drawable.idle = wasIdle;
    return with > without;
}
bool IsDrawn(Canvas& canvas) {
    const size_t with = Renderer::BuildFrame().Vertices().size();
    const bool enabled = canvas.IsEnabled();
    canvas.SetEnabled(false);
    const size_t without = Renderer::BuildFrame().Vertices().size();
    // Restores the state found above instead of simply enabling the canvas, so that asking about a
    // hidden canvas doesn't show it.
    canvas.SetEnabled(enabled);
    return with > without;
}

// Takes a picture of the main layer once, before the first interruption, and compares the state
// after each interruption with it. Differences therefore can't add up unnoticed from one
// interruption to the next.
class InterruptionTest : public PlayerFixture {
protected:
    // The positions of the main layer's buttons by their paths. The banners are left out, because they slide
    // by themselves, and so is the chat's newest line, which can disappear after a while.
    using Layer = std::map<std::string, std::pair<int, int>>;
    static Layer MainLayer() {
        Layer layer;
        for (const char* layerName : {"hudLeft", "hudRight"}) {
            Canvas* canvas = World::Find(layerName)->Get<Canvas>();
            // A canvas that draws nothing contributes no buttons. If an interruption leaves it
            // hidden, its paths are missing from the result and the comparison reports them.
            if (!IsDrawn(*canvas)) continue;
            for (const Button* button : canvas->object->GetAll<Button>(false))
                if (CanBeSeen(button->object) && !button->object->GetInParents<EventBanner>() &&
                    !button->object->GetInParents<ChatPreview>()) {
                    const Vec2 position = ScreenPosition(button->object);
                    layer[button->object->Path()] = {int(position.x), int(position.y)};
                }
        }
        return layer;
    }
    // The type matters, because a dungeon or duel that is still running fights too, but it isn't
    // the fight that was interrupted.
    static bool Fighting() {
        return BattleManager::Type() == eBattleType::Stage &&
               BattleManager::CurrentBattle().flow.IsFighting();
    }

    // The ASSERTs leave just this function, not the calling test, so the test's loops go on with
    // the next interruption after a failure.
    void ExpectTheFightAsBefore() {
        ASSERT_TRUE(Until([] { return Fighting() && !InputCover::IsOn(); }, 20));
        Run(1.2);  // By then the hero has arrived.
        // The fight can stop again during the wait above, for example between two stages, so it is
        // awaited once more.
        ASSERT_TRUE(Until(Fighting, 20));
        SkeletonView& hero = BattleManager::CurrentBattle().hero.Skeleton();
        EXPECT_TRUE(IsDrawn(hero)) << "the hero is invisible";
        EXPECT_TRUE((Rect{0, 0, Screen::Size().x, Screen::Size().y}.Contains(ScreenPosition(hero.object))));
        EXPECT_TRUE(IsDrawn(*World::Find("battle/background")->Get<SpriteView>()));
        EXPECT_FALSE(Seen("overField/blackScreen"));
        EXPECT_EQ(Views::TopCode(), 0);
        EXPECT_EQ(Time::Scale(), 1);
        // The first loop finds buttons that are gone or have moved, the second one finds buttons
        // that weren't there before. Neither would notice both kinds.
        const Layer present = MainLayer();
        for (const auto& [path, position] : before_)
            EXPECT_TRUE(present.contains(path) && present.at(path) == position)
                << path << " is gone or has moved";
        for (const auto& [path, position] : present) EXPECT_TRUE(before_.contains(path)) << path << " is new";
    }

    Layer before_;
};

TEST_F(InterruptionTest, TheFightIsTheSameAfterEveryInterruption) {
    EnterAs({.rich = true});
    ASSERT_TRUE(Until(Fighting));
    Run(1.2);
    before_ = MainLayer();
    // With an empty picture the loop over the old buttons would check nothing and pass.
    ASSERT_GT(before_.size(), 10u);
    // Nothing has interrupted the fight yet. A failure here means that the comparison itself is
    // unstable.
    ExpectTheFightAsBefore();

    // Opens the sleep screen, checks that it hides the hero, and wakes the game by dragging the
    // handle. The waits give the screen time to appear and to go.
    const auto sleep = [this] {
        Screens::Open("Sleep");
        Run(2);
        EXPECT_FALSE(IsDrawn(BattleManager::CurrentBattle().hero.Skeleton()));
        Do("drag wake/track/handle 700 0");
        Run(2);
    };
    const auto closeAll = [] {
        for (GameScreen* screen : Screens::All()) screen->ForceClose();
        Views::CloseAll();
    };
    for (GameScreen* screen : Screens::All()) {
        SCOPED_TRACE(screen->Row().name);
        // Sleep ends with a drag instead of closeAll, so it has its own entries in the table
        // below.
        if (screen->Row().name == "Sleep") continue;
        screen->Open();
        Run(0.6);
        closeAll();
        ExpectTheFightAsBefore();
    }
    for (const eBattleType kind : Samples::Kinds) {
        SCOPED_TRACE(int(kind));
        // The run has to stay alive until Leave, which brings the hero back to his stage.
        const auto run = Samples::Begin(kind);
        ASSERT_TRUE(Until([] { return BattleManager::CurrentBattle().flow.IsFighting(); }, 10));
        Run(1);
        run->Leave();
        ExpectTheFightAsBefore();
    }

    const struct {
        const char* name;
        std::function<void()> interrupt;
    } interruptions[] = {
        {"sleep", sleep},
        {"sleep over a question that stops time",
         [&] {
             const auto run = Samples::Begin(eBattleType::GoldDungeon);
             ASSERT_TRUE(Until([] { return BattleManager::CurrentBattle().flow.IsFighting(); }, 10));
             // Going back in a dungeon asks a question, and time stands still while it is open.
             // That is the state in which sleep begins here.
             Do("back");
             Run(0.3);
             EXPECT_EQ(Time::Scale(), 0);
             sleep();
             EXPECT_EQ(Time::Scale(), 1) << "a question that sleep hides must be declined";
             run->Leave();
         }},
        {"sleep over a screen",
         [&] {
             Screens::Open("Bag");
             Run(0.5);
             sleep();
             closeAll();
         }},
        {"another language",
         [] {
             Language::Apply(eLanguage::Korean);
             Run(1);
             Language::Apply(eLanguage::English);
         }},
        {"another shape of the window",
         [] {
             Screen::Resize(960, 720);
             Run(1);
             // Positions are compared in pixels, so the window needs this size again before the
             // check.
             Screen::Resize(1560, 720);
         }},
        {"a lost network", [&] {
             std::string error;
             client.Server().Stop();
             // The save starts while the server is down, so its request can't be answered until
             // the server is started again below.
             SaveService::StartSave();
             Run(30);
             ASSERT_TRUE(client.StartServer(error)) << error;
             Run(5);
             // Either popup may be open after the failure, or none, so each is tapped just if it
             // can be seen.
             for (const char* popup : {"messagePopup/yes", "networkPopup/yes"})
                 if (Seen(popup)) Tap(popup);
         }}};
    for (const auto& interruption : interruptions) {
        SCOPED_TRACE(interruption.name);
        interruption.interrupt();
        ExpectTheFightAsBefore();
    }
}

}  // namespace
