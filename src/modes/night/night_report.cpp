#include "modes/night/night_report.h"

#include <algorithm>

#include "battle/battle.h"
#include "battle/battle_manager.h"
#include "combat/fighters/hero.h"
#include "core/format_string.h"
#include "core/localization_text.h"
#include "data/records/api.h"
#include "data/records/night_grades.h"
#include "data/store/night.h"
#include "data/store/player.h"
#include "engine/scene/tween.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"
#include "session/net/request.h"
#include "ui/goods/goods_item.h"
#include "ui/kit/widgets/button_sound.h"
#include "ui/plan/cost_button.h"

REGISTER_COMPONENT(NightReport)

using namespace DataHandler;

namespace {

constexpr float CountSeconds = 0.8f, StampSeconds = 0.25f;

int CoinsFor(int kills) {
    const auto& rewards = GetHordeNightReward(GetHordeNightRewardGrade(kills) - 1).rewards;
    return rewards.empty() ? 0 : static_cast<int>(rewards.front().rewardCount.ToInt64());
}

}  // namespace

void NightReport::Bind(Binder& bind) {
    PlanScreen::Bind(bind);
    const std::string paper = "sheet/paper/", reward = "sheet/reward/";
    bind.Part(paper + "nameText", name_);
    bind.Part(paper + "kills", count_);
    bind.Part(paper + "grade", grade_);
    bind.Part(paper + "record", record_);
    bind.Parts(paper + "skills", skills_);
    bind.Part(reward + "coins", coins_);
    for (size_t n = 0; n < bonuses_.size(); ++n) {
        const std::string row = reward + "bonus" + std::to_string(n) + "/";
        bind.Part(row + "value", gains_[n]);
        bind.Part(row + "buy", bonuses_[n]);
    }
    bind.Part(reward + "send", send_);
    bind.On("Buy", this, &NightReport::Buy);
    bind.On("Send", [this](const HandlerValue&) { Send(); });
}

void NightReport::Show(int kills) {
    kills_ = kills;
    best_ = night.play.bestKillCnt;
    paid_ = tried_ = sent_ = false;
    bought_ = {};
    Open();
    const SkillSlots& picked = BattleManager::Field().combat.skills.Night();
    const PassiveSlots& passives = BattleManager::Field().hero.passives;
    for (size_t n = 0; n < skills_.size(); ++n) {
        const bool active = n < Skills::NightSlots;
        const Passive* passive = active ? nullptr : passives.In(n - Skills::NightSlots);
        const int id = active ? picked[n].id : passive ? passive->Skill().id : -1;
        skills_[n]->object->SetActive(id > 0);
        if (id > 0) skills_[n]->SetGoods(active ? GoodsType::ActiveSkill : GoodsType::PassiveSkill, id, -1);
    }
    Tween::Run(count_->object, CountSeconds, [this](float progress) {
        count_->SetText(FormatString::TextInt(static_cast<int>(static_cast<float>(kills_) * progress)));
    }).OnRealTime();
    grade_->object->SetScale({3, 3});
    Tween::Scale(grade_->object, {1, 1}, StampSeconds).With(Ease::InQuad).After(CountSeconds).OnRealTime();
    Report();
}

void NightReport::Draw() {
    name_->SetText(PlayData->playerName);
    const int grade = std::min(GetHordeNightRewardGrade(kills_), static_cast<int>(night.rewards.size()));
    const char* letters = NightGradeText(grade);
    grade_->SetText(letters ? letters : "");
    record_->SetActive(kills_ > best_);
    const int coins = CoinsFor(kills_);
    coins_->SetText(paid_ ? "+" + FormatString::TextInt(coins) : "");
    const int prices[] = {Const->HordeNightRewardPrice1, Const->HordeNightRewardPrice2};
    for (size_t n = 0; n < bonuses_.size(); ++n) {
        gains_[n]->SetText("+" + FormatString::TextInt(n == 0 ? coins / 2 : coins));
        bonuses_[n]->Offer({GoodsType::Currency, Currency::Gems, prices[n]});
        if (!paid_ || bought_[n])
            bonuses_[n]->Refuse(
                LocalizationText::GetText(bought_[n] ? "all_comp" : "HordeNight_report_send"));
    }
    send_->Offer();
}

Routine NightReport::Report() {
    Request request(*this);
    const auto answer = co_await request.Send(Api::ReportNight, {.totalPreset = night.play.useTotalPreset,
                                                                 .killCnt = kills_,
                                                                 .rank = GetHordeNightRewardGrade(kills_)});
    if (answer && answer->playHordeNight) {
        SetPlayHordeNight(*answer->playHordeNight);
        paid_ = true;
    }
    Refresh();
}

// A report that was refused is sent once more.
Routine NightReport::Send() {
    if (Busy()) co_return;
    ButtonSound::Play();
    if (!paid_ && !std::exchange(tried_, true)) {
        co_await Report();
        if (paid_) co_return;  // its coins and bonuses are worth a look
    }
    sent_ = true;
    Shut();
}

Routine NightReport::Buy(int bonus) {
    if (Busy()) co_return;
    ButtonSound::Play();
    Request request(*this);
    const auto answer = co_await request.Send(
        Api::BuyNightBonus,
        {.killCnt = kills_, .rank = GetHordeNightRewardGrade(kills_) + 1, .bonusType = bonus});
    bought_[static_cast<size_t>(bonus)] = true;
    if (answer && answer->playHordeNight) SetPlayHordeNight(*answer->playHordeNight);
    Refresh();
}

Routine NightReport::Sent() {
    const auto sent = [this] { return sent_ || !IsOpen(); };
    co_await Until(sent);
}
