/*
 * One touch holds the pad to the left while a tap opens the menu. The camera must keep moving
 * left, and lifting the touch hides the stick.
 */
#include "engine/draw/camera.h"
#include "tests/app/game_fixture.h"

namespace {

using TwoThumbsTest = GameFixture;

TEST_F(TwoThumbsTest, OneThumbSteersWhileTheOtherOpensTheMenu) {
    EnterNew();
    Do("press 1 VirtualPad");
    Do("move 1 -120 0");
    Do("tap openMenu");
    Run(0.5);
    EXPECT_TRUE(Seen("menu"));
    const float before = Camera::Main()->object->WorldPosition().x;
    Run(1);
    EXPECT_LT(Camera::Main()->object->WorldPosition().x, before - 1);
    Do("lift 1");
    EXPECT_FALSE(Seen("VirtualPad/stick"));
}

}  // namespace
