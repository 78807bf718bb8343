#pragma once

#include <functional>
#include <string>
#include <vector>

#include "data/records/goods.h"
#include "session/net/request.h"
#include "session/save_service.h"
#include "store/families/goods.h"
#include "store/families/supply.h"
#include "ui/popups/toast.h"

// Shows received goods in a popup, and adds up equal ones.
void ShowReceivedGoods(const std::vector<nGoods>& goods, std::string title = {});

// If the server keeps no ledger, adds goods that the answer doesn't list, because they follow from the
// tables.
template <class Answer>
void AddUnlistedGoods(const std::vector<nGoods>& goods, const Answer& answer) {
    if (DataHandler::inventory.ledger) return;
    DataHandler::AddGoodsWithoutLedger(goods);
    // Crates and blueprints are already included in this record.
    if constexpr (requires { answer.playSupply; }) DataHandler::SetSupplyState(answer.playSupply);
}

template <class Answer>
using ClaimHandler = std::function<std::vector<nGoods>(const Answer& answer)>;

// Claims a reward, from the tap to the popup:
//
//     Claim(screen_, Api::ClaimDailyQuest, nIdCnt(quest), [quest](const QuestDailyReturn& answer) {
//         if (!answer.playQuestDaily) return std::vector<nGoods>();  // An incomplete answer shows no popup.
//         DataHandler::SetDailyQuestState(*answer.playQuestDaily);
//         return nGoods::ParseReward(DataHandler::GetDailyQuest(quest).rewards);
//     });
//
// If the server needs the latest save (Turn::OneAtATime) and lacks something, the game saves first, and sends
// no request if that fails. The goods are in the store when the answer is there, as with every request.
// `onAnswer` stores the new state of what was claimed and returns the goods that the popup shows. Then the
// screen is refreshed. If the server refuses, its message is shown, and `refusalKey` names a text for a toast
// beside it.
template <Record Body, Record Answer>
Routine Claim(GameScreen& screen, Endpoint<Body, Answer> endpoint, std::type_identity_t<Body> body,
              std::type_identity_t<ClaimHandler<Answer>> onAnswer, std::string title = {},
              const char* refusalKey = nullptr) {
    if (screen.IsBusy()) co_return;
    Request request(screen);
    if (endpoint.turn == Turn::OneAtATime && SaveService::IsServerBehind()) {
        const bool saved = co_await SaveService::SaveNow(AfterSave::Claim);
        if (!saved) co_return;
    }
    const auto answer = co_await request.Send(endpoint, body);
    if (!answer) {
        if (refusalKey) Toast::OpenByKey(refusalKey);
        co_return screen.RequestRefused(request.Error());
    }
    const std::vector<nGoods> goods = onAnswer(*answer);
    if constexpr (!requires { answer->result; }) AddUnlistedGoods(goods, *answer);
    ShowReceivedGoods(goods, std::move(title));
    request.Finish();
    screen.Refresh();
}
