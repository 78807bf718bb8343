/*
 * Lets a handler return either its answer or a Refusal through one type. The caller tests the
 * Reply first, then reads the answer with * or ->, or asks Why for the reason.
 */
#pragma once

#include <optional>
#include <string>
#include <utility>

// Why the server refuses a request; the client shows each in its own way.
enum class Refusal {
    // What Why returns when there is an answer. A handler shouldn't return it as a refusal: the
    // Reply would be false, yet give no reason.
    None = 0,
    NotEnoughCurrency = 100,
    UnablePurchase = 101,
    UnableReward = 102,
    CouponInvalid = 103,
    UnableGear = 120,
    UnableDungeonLevel = 121,
    NotMatchedUserData = 200,
    InvalidData = 201,
    NotMatchedArea = 202,
    NotMatchedCondition = 203,
    NoPermission = 204,
    NotMatchedQuest = 205,
    DuplicatedName = 301,
    ForbiddenName = 302,
    DefaultName = 303,
    AlreadyHave = 400,
    CrossServer = 401,
    NoSuchPath = 404,
    BadRequest = 40000,
    NotMatchedStage = 40022,
    NotMatchedSpec = 40030,
    NotEnoughDungeonTickets = 40090,
    UnauthorizedToken = 40101,
    ExpiredToken = 40102,
    ForbiddenVersion = 40312,
    Maintenance = 40313,
    BannedUser = 40331,
    MultiConnection = 40333,
    NotAllowed = 40399,
    EmptyData = 40401,
    GuildNameUsed = 40501,
    GuildNameInvalid = 40502,
    GuildAlreadyJoined = 40503,
    GuildFull = 40505,
    GuildRejoinTime = 40506,
    GuildNoAuthority = 40510,
    GuildNoUser = 40511,
    GuildNotJoined = 40512,
    GuildNone = 40513,
    GuildNoMission = 40518,
    GuildFacilityMax = 40519,
    GuildNoRaid = 40520,
    GuildNoFacilityCount = 40521,
    ArmorNoItem = 40551,
    NotEnoughSupply = 40552,
    SupplyNoSelection = 40553,
    SupplyMaxLevel = 40554,
    SupplyNoUpgrade = 40555,
    SupplyNoAds = 40556,
    InternalError = 50099
};

// What a handler gives back: its answer, or why there is none.
template <class T>
class Reply {
public:
    // This constructor and the next are implicit, so that a handler can simply write `return
    // answer;` or `return Refusal::InvalidData;`.
    Reply(T answer) : answer_(std::move(answer)) {}
    Reply(Refusal refusal) : refusal_(refusal) {}

    explicit operator bool() const { return answer_.has_value(); }
    // This and the two accessors below need a Reply that tested true; without an answer, reading
    // the empty optional is undefined behaviour.
    const T& operator*() const { return *answer_; }
    T& operator*() { return *answer_; }
    T* operator->() { return &*answer_; }
    Refusal Why() const { return refusal_; }

private:
    std::optional<T> answer_;
    Refusal refusal_ = Refusal::None;
};
