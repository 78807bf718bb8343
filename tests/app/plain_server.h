#pragma once

#include <algorithm>
#include <memory>
#include <string>

#include <gtest/gtest.h>

#include "data/records/answers/pets.h"
#include "data/records/api.h"
#include "data/records/play_data.h"
#include "data/rules/gold_stat_levels.h"
#include "engine/base/http.h"
#include "engine/base/json.h"

// Makes the local server look like a plain one, which keeps no ledger: it carries out repeated requests
// again, and only lists what it grants or leaves that to the tables.
//
//     UseHttp(std::make_unique<PlainServer>());
class PlainServer : public HttpClient {
public:
    int Send(HttpRequest request, AnswerHandler onAnswer) override {
        const auto isId = [](const auto& header) { return header.first == "Request-ID"; };
        if (std::erase_if(request.headers, isId) > 0) {
            EXPECT_TRUE(request.sendOnce) << request.url;
        }
        const auto edit = [url = request.url, onAnswer = std::move(onAnswer)](HttpAnswer answer) {
            if (answer.IsOk()) answer.body = WithoutAdditions(url, std::move(answer.body));
            onAnswer(answer);
        };
        return http_->Send(std::move(request), edit);
    }
    void Cancel(int id) override { http_->Cancel(id); }
    void CancelAll() override { http_->CancelAll(); }
    void Poll(bool wait) override { http_->Poll(wait); }

private:
    static std::string WithoutAdditions(const std::string& url, std::string body) {
        if (url.ends_with(Api::PlayData.Path())) {
            auto play = Json::Read<nPlayData>(body).value();
            play.playLedger.reset();
            play.origin.reset();
            play.playCharEnhanceGold = GoldStatLevels::FromStored(*play.playCharEnhanceGold);
            return Json::Write(play);
        }
        if (url.ends_with(Api::CompleteExpedition.Path())) {
            auto answer = Json::Read<nSearchReturn>(body).value();
            std::erase_if(answer.rewards, [](const nGoods& goods) {
                return goods.propertyType == GoodsType::Exp || goods.propertyType == GoodsType::Currency;
            });
            return Json::Write(answer);
        }
        // The additions to other answers come first and in this order.
        for (const std::string name : {"playLedger", "granted", "grantedArmor"})
            if (body.starts_with("{\"" + name + "\":")) RemoveFirstField(body);
        return body;
    }
    // Removes the first field, whose value is a record or a list.
    static void RemoveFirstField(std::string& json) {
        size_t end = json.find_first_of("[{", 1);
        for (int depth = 1; depth > 0;) {
            end = json.find_first_of("[]{}", end + 1);
            depth += json[end] == '[' || json[end] == '{' ? 1 : -1;
        }
        json.erase(1, json[end + 1] == ',' ? end + 1 : end);
    }

    std::unique_ptr<HttpClient> http_ = MakeHttpClient();
};
