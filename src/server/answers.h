#pragma once

#include <vector>

#include "data/records/answers/player.h"
#include "server/goods.h"
#include "server/player.h"

// Makes an answer and copies the player's usual records into it, if it has fields for them. Handlers call Pay
// and Grant first, so that the records are up to date:
//
//     auto answer = MakeAnswer<nPetReturn>(call.player());
//     answer.playPet = pet;
template <class Answer>
Answer MakeAnswer(const Player& player) {
    const nPlayData& play = player.play;
    Answer answer;
    if constexpr (requires { answer.playUser = play.playUser; }) answer.playUser = play.playUser;
    if constexpr (requires { answer.playCurrency = play.playCurrency; })
        answer.playCurrency = play.playCurrency;
    if constexpr (requires { answer.playCurrencyUsed = play.playCurrencyUsed; })
        answer.playCurrencyUsed = play.playCurrencyUsed;
    if constexpr (requires { answer.playSupply = play.playSupply; }) answer.playSupply = play.playSupply;
    if constexpr (requires { answer.playRecordTotal = play.playRecordTotal; })
        answer.playRecordTotal = play.playRecordTotal;
    return answer;
}

// Grants the goods and answers with them: `return GrantAndAnswer(call.player(), coupon.rewards);`
template <class Answer = nGoodsGet>
Answer GrantAndAnswer(Player& player, std::vector<nGoods> goods) {
    Grant(player, goods);
    auto answer = MakeAnswer<Answer>(player);
    answer.result = std::move(goods);
    return answer;
}

template <class Answer = nGoodsGet>
Answer GrantAndAnswer(Player& player, const std::vector<nReward>& rewards) {
    return GrantAndAnswer<Answer>(player, nGoods::ParseReward(rewards));
}
