/*
 * Opens the developers' scenes for figures, weapons, angles and sprites, and checks what they
 * show. Each test loads its scene with Open, lets time pass with Step and presses buttons through
 * script lines. Two figures are compared again and again, one in the world and one on the screen,
 * since both must end up with the same look. Any error logged between opening and the end of a
 * test makes it fail.
 */
#include <sstream>

#include "assets/looks/avatar.h"
#include "devtools/figures/angle_probe.h"
#include "engine/base/log.h"
#include "tests/devtools/color_counter.h"
#include "tests/engine/empty_game_fixture.h"
#include "tools/drive/script.h"

namespace {

// It lives outside the tests because the log sink that fills it captures nothing.
std::vector<std::string> logLines;

// The scenes in which developers try out figures, pictures and angles.
class FigureScenesTest : public EmptyGameFixture {
protected:
    // The errors are counted before the scene loads, so that errors during loading are noticed by
    // TearDown as well.
    void Open(const std::string& scene) {
        errors_ = Log::ErrorCount();
        LoadScene("devtools/" + scene);
        Step(0.1);
    }
    void TearDown() override {
        EXPECT_EQ(Log::ErrorCount(), errors_);
        EmptyGameFixture::TearDown();
    }
    // A failed ASSERT leaves only this function, so the test itself goes on after a line that
    // didn't work.
    void Do(const std::string& line) { ASSERT_TRUE(script_.Do(line)) << script_.Error(); }
    // Returns the figure in the world and the one on the screen.
    static std::array<SkeletonView*, 2> Figures() {
        return {World::SceneRoot()->FindDeep("figure")->Get<SkeletonView>(),
                &World::Find("panel/avatar")->Get<Avatar>()->Figure()};
    }
    // An empty slot gives an empty name. That is why "/" below means that neither figure holds a
    // weapon.
    static std::string SpriteIn(const SkeletonView& figure, const char* slot) {
        const SpriteRef sprite = figure.SlotSprite(figure.Data()->FindSlot(slot));
        return sprite ? sprite->name : "";
    }

private:
    // Has to be declared before the script, which is constructed with it.
    std::ostringstream out_;
    Script script_{out_};
    int errors_ = 0;
};

TEST_F(FigureScenesTest, ButtonsGoThroughColorsAndOutfits) {
    // content/scenes/devtools/tint.xml lists the colors, and three outfits for each figure.
    Open("tint");
    const auto worn = [] {
        std::vector<SkeletonRef> outfits;
        for (const SkeletonView* figure : Figures()) outfits.push_back(figure->Outfit());
        return outfits;
    };
    const auto first = worn();
    EXPECT_EQ(first[0], SkeletonData::Load("test/pale"));
    // The first tap leads to the second outfit. Two more taps go through the third and back to the
    // first.
    Do("tap outfit");
    EXPECT_EQ(worn(), (std::vector{SkeletonData::Load("outfit/4"), SkeletonData::Load("outfit/9")}));
    Do("tap outfit");
    Do("tap outfit");
    EXPECT_EQ(worn(), first);
    Step(1);  // By then the eyes are open.
    // The scarf consists of three parts, which all get its color.
    for (const auto& [button, color, parts] :
         {std::tuple{"plume", 0xff5a4fu, 1}, {"scarf", 0x7fe04cu, 3}, {"eyes", 0x5fe6c8u, 1}}) {
        Do(std::string("tap ") + button);
        for (SkeletonView* figure : Figures()) EXPECT_EQ(ColorCounter::In(*figure, color), parts) << button;
    }
}

TEST_F(FigureScenesTest, BothFiguresGetTheWeaponOneFrameApart) {
    Open("weapon");
    const auto held = [] {
        return SpriteIn(*Figures()[0], "weapon") + "/" + SpriteIn(*Figures()[1], "weapon");
    };
    // Together with the 0.1 seconds in Open this makes 2.9, just short of the change.
    Step(2.8);  // The figures get the weapon after three seconds.
    EXPECT_EQ(held(), "/");
    while (held() == "/") Step();
    EXPECT_EQ(held(), "w9/");
    Step();
    EXPECT_EQ(held(), "w9/w9");
}

TEST_F(FigureScenesTest, TheProbeLogsTheAngleToItsTargetEachSecond) {
    Open("angle");
    Object* arrow = World::Find("arrow");
    const auto* probe = arrow->Get<AngleProbe>();
    World::Find("star")->SetPosition(Vec3(3, 3));  // Seen from the arrow, it lies at 45 degrees.
    // The angle has no sign and is at most 180: turned to 90, the arrow is 45 past the star, and
    // at -135 it points exactly away from it.
    for (const auto& [rotation, angle] : {std::pair{0.f, 45.f}, {45.f, 0.f}, {90.f, 45.f}, {-135.f, 180.f}}) {
        arrow->SetRotation(rotation);
        EXPECT_NEAR(probe->AngleToTarget(), angle, 0.1) << rotation;
    }
    logLines.clear();
    Log::SetSink([](LogLevel, std::string_view line) { logLines.emplace_back(line); });
    Step(3.2);
    // The sink is removed before the checks, because a failed ASSERT would leave the test with the
    // sink still in place.
    Log::SetSink(nullptr);
    ASSERT_EQ(logLines.size(), 3u);
    EXPECT_TRUE(logLines[0].ends_with(" degrees")) << logLines[0];
}

TEST_F(FigureScenesTest, TheSceneForSpritesFindsAllItsPictures) {
    Open("sprites");
    Step(0.5);
    for (const SpriteView* view : World::SceneRoot()->GetAll<SpriteView>())
        EXPECT_TRUE(view->sprite) << view->object->Path();
}

}  // namespace
