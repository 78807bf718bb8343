/*
 * Claims and wears icons and titles through requests, then reads the stored player to see what the
 * server kept. Owned ids are in two lists, and the worn ones are fields of playUser.
 */
#include "data/records/answers/profile.h"
#include "data/records/profile.h"

#include "tests/server/handler_fixture.h"

namespace {

class ProfileHandlersTest : public HandlerFixture {};

TEST_F(ProfileHandlersTest, WhatIsWornMustBeOwnedAndClaimingTwiceIsHarmless) {
    // This is a copy, because the requests below change the worn icon and title, which are
    // compared with the lists later.
    const cPlayData start = *Stored().play.playUser;
    EXPECT_EQ(Refusal(Api::WearIcon, {.sid = 5}), eErrorCode::INVALID_DATA);
    EXPECT_EQ(Refusal(Api::WearTitle, {.sid = 5}), eErrorCode::INVALID_DATA);
    for (const int unknown : {0, -1, 999}) {
        EXPECT_EQ(Refusal(Api::ClaimIcon, {.sid = unknown}), eErrorCode::INVALID_DATA) << unknown;
        EXPECT_EQ(Refusal(Api::ClaimTitle, {.sid = unknown}), eErrorCode::INVALID_DATA) << unknown;
    }
    // The second round claims what is already owned. It must neither be refused nor add another 5
    // to the lists.
    for (int times = 0; times < 2; times++) {
        Ask(Api::ClaimIcon, {.sid = 5});
        Ask(Api::ClaimTitle, {.sid = 5});
    }
    EXPECT_EQ(*Stored().play.playProfileIcon, (std::vector{start.playerIcon, 5}));
    EXPECT_EQ(*Stored().play.playProfileTitle, (std::vector{start.playerTitle, 5}));
    Ask(Api::WearIcon, {.sid = 5});
    Ask(Api::WearTitle, {.sid = 5});
    EXPECT_EQ(Stored().play.playUser->playerIcon, 5);
    EXPECT_EQ(Stored().play.playUser->playerTitle, 5);
    Ask(Api::WearTitle, {.sid = -1});  // Takes the title off. An icon can't be taken off.
    EXPECT_EQ(Stored().play.playUser->playerTitle, -1);
    EXPECT_EQ(Refusal(Api::WearIcon, {.sid = -1}), eErrorCode::INVALID_DATA);
}

}  // namespace
