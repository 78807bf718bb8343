/*
 * Presents the result of a night: it counts up the kills, stamps the grade, reports the kills to
 * the server and sells two bonuses on the reward. Show starts the count and the report side by
 * side, and the coins appear only when both are done, whichever is last. Refresh brings the labels
 * and buttons in line with the flags that these steps set. The caller awaits Sent after Show to
 * learn that the player has finished.
 */
#include "modes/night/night_report.h"

#include <algorithm>

#include "assets/assets.h"
#include "assets/sounds.h"
#include "battle/battle.h"
#include "battle/battle_manager.h"
#include "core/format_string.h"
#include "core/localization_text.h"
#include "data/records/answers/night_survival.h"
#include "data/records/api.h"
#include "data/records/currency.h"
#include "engine/base/text.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"
#include "modes/night/night_texts.h"
#include "modes/night/picked_skills.h"
#include "session/net/request.h"
#include "store/families/goods.h"
#include "store/families/night.h"
#include "store/families/player.h"
#include "ui/kit/widgets/button_sound.h"
#include "ui/plan/cost_button.h"

REGISTER_COMPONENT(NightReport)

using namespace DataHandler;
using LocalizationText::GetText;

namespace {

constexpr float CountSeconds = 0.9f, StampSeconds = 0.22f, CoinSeconds = 0.3f;

}  // namespace

void NightReport::Bind(Binder& bind) {
    PlanScreen::Bind(bind);
    const std::string paper = "sheet/paper/", reward = "sheet/reward/";
    bind.Part(paper + "face", face_);
    bind.Part(paper + "nameText", name_);
    bind.Part(paper + "operation", operation_);
    bind.Part(paper + "kills", count_);
    bind.Part(paper + "stamp", stamp_);
    bind.Part(paper + "stamp/grade", grade_);
    bind.Part(paper + "record", record_);
    for (size_t slot = 0; slot < PickedSkills::Count; ++slot) {
        bind.Part(paper + PickedSkills::PartOf(slot), slots_.emplace_back());
        // Each skill view wraps the slot that was bound just before it, so both lists share one
        // index.
        skills_.emplace_back(*slots_.back());
    }
    bind.Part(reward + "coin", coin_);
    bind.Part(reward + "coins", coins_);
    for (size_t n = 0; n < buy_.size(); ++n) {
        const std::string row = reward + "bonus" + std::to_string(n) + "/";
        bind.Part(row + "value", gains_[n]);
        bind.Part(row + "buy", buy_[n]);
        bind.Part(row + "tick", ticks_[n]);
    }
    bind.Part(reward + "send", send_);
    bind.On("Buy", this, &NightReport::Buy);
    bind.On("Send", [this](const HandlerValue&) { Send(); });
}

void NightReport::Show(int kills, int mapNumber) {
    kills_ = kills;
    map_ = mapNumber;
    // Taken before the report goes out, because its answer replaces the stored night data and
    // could already contain this result as the best.
    best_ = night.play.bestKillCnt;
    paid_ = triedAgain_ = sent_ = counted_ = false;
    bonuses_ = {};
    Open();
    DrawSkills();
    Play();
    Report();
}

int NightReport::Coins() const {
    // Grades start at 1 and the reward table at 0. A grade without rewards counts as 0 coins,
    // which also blocks the bonuses.
    const auto& rewards = GetHordeNightReward(GetHordeNightRewardGrade(kills_) - 1).rewards;
    return rewards.empty() ? 0 : int(rewards.front().rewardCount.ToInt64());
}

void NightReport::DrawSkills() {
    for (size_t slot = 0; slot < skills_.size(); ++slot) {
        const int skill = PickedSkills::In(slot);
        skills_[slot].Show(PickedSkills::TypeOf(slot), skill);
        // A slot without a picked skill is hidden.
        slots_[slot]->SetActive(skill > 0);
    }
}

void NightReport::Play() {
    const auto count = [this](float progress) {
        count_->SetText(FormatString::TextInt(int(float(kills_) * progress)));
    };
    // Replaces the number of an earlier report before the first step of the animation. The count
    // rounds down: 57 kills show 28 at half time and reach 57 only at the end.
    count(0);
    stamp_->SetActive(false);
    record_->SetActive(false);
    counting_ = Tween::Run(count_->object, CountSeconds, count).OnRealTime().OnDone([this] {
        counted_ = true;
        Sounds::PlayInterface(SoundName::Door);
        stamp_->SetActive(true);
        stamp_->SetScale(2.6f);
        Tween::Scale(stamp_, {1, 1}, StampSeconds).With(Ease::InQuad).OnRealTime();
        // Equalling the old best isn't a record.
        record_->SetActive(kills_ > best_);
        ShowCoins();
    });
}

void NightReport::ShowCoins() {
    // Comes before the check, since a paid report must unlock the bonus buttons even while the
    // kills are still counting.
    Refresh();
    // Called at the end of the count and again after a paid report. The first of the two calls
    // stops here, the second plays the sound and the animation.
    if (!paid_ || !counted_) return;
    Sounds::PlayInterface(SoundName::GetGoods);
    for (Object* part : {coin_, coins_->object}) {
        part->SetScale(0.3f);
        Tween::Scale(part, {1, 1}, CoinSeconds).With(Ease::OutBack).OnRealTime();
    }
}

void NightReport::Draw() {
    face_->SetSprite(Assets::GetPlayerIcon(PlayData->playerIcon));
    name_->SetText(PlayData->playerName);
    operation_->SetText(
        Text::Format(GetText("all_labeled"), GetText("HordeNight_report_oper"), NightTexts::Map(map_)));
    // Limits the grade to the last one in the table: with 8 rewards, a 9 would show as grade 8.
    grade_->SetText(NightTexts::Grade(std::min(GetHordeNightRewardGrade(kills_), int(night.rewards.size()))));
    coins_->SetText(paid_ && counted_ ? "+" + FormatString::TextInt(Coins()) : "");
    coin_->SetActive(paid_ && counted_);
    DrawBonuses();
    send_->Offer();
}

void NightReport::DrawBonuses() {
    const int prices[] = {Const->HordeNightRewardPrice1, Const->HordeNightRewardPrice2};
    for (size_t index = 0; index < buy_.size(); ++index) {
        // The first bonus adds half the coins, rounded down, and the second adds all of them
        // again: for 25 coins they are 12 and 25.
        gains_[index]->SetText("+" + FormatString::TextInt(index == 0 ? Coins() / 2 : Coins()));
        const bool bought = bonuses_[index] == Bonus::Bought;
        ticks_[index]->SetActive(bought);
        buy_[index]->object->SetActive(!bought);
        buy_[index]->Offer({GoodsType::Currency, Currency::Gems, prices[index]});
        // The reasons exclude each other, and the order matters: before the report is paid, the
        // player is told so, even if the grade brings no coins.
        if (!paid_)
            buy_[index]->Refuse(GetText("HordeNight_report_first"));
        else if (Coins() == 0)
            buy_[index]->Refuse(GetText("HordeNight_report_none"));
        else if (bonuses_[index] == Bonus::Refused)
            buy_[index]->Refuse(GetText("HordeNight_report_gone"));
    }
}

Routine NightReport::Report() {
    Request request(*this);
    const auto answer = co_await request.Send(Api::ReportNight, {.totalPreset = night.play.useTotalPreset,
                                                                 .killCnt = kills_,
                                                                 .rank = GetHordeNightRewardGrade(kills_)});
    // Leaves paid_ false, which lets Send try once more.
    if (!answer || !answer->playHordeNight) co_return;
    SetPlayHordeNight(*answer->playHordeNight);
    paid_ = true;
    ShowCoins();
}

// If the report failed, the first press sends it again and shows the reward instead of closing the screen.
Routine NightReport::Send() {
    if (Busy()) co_return;
    ButtonSound::Play();
    if (!paid_ && !triedAgain_) {
        triedAgain_ = true;
        co_await Report();
        // Only a paid retry keeps the screen open, so that the player sees the coins. If the retry
        // fails too, this same press goes on and finishes the report, so a lost connection can't
        // hold the player here.
        if (paid_) co_return;
    }
    sent_ = true;
}

Routine NightReport::Buy(int index) {
    if (Busy()) co_return;
    ButtonSound::Play();
    Request request(*this);
    const auto answer = co_await request.Send(
        Api::BuyNightBonus,
        {.killCnt = kills_, .rank = GetHordeNightRewardGrade(kills_) + 1, .bonusType = index});
    // A missing answer marks the bonus as refused, and DrawBonuses then blocks its button with a
    // reason. Show resets both bonuses for the next night.
    bonuses_[index] = answer ? Bonus::Bought : Bonus::Refused;
    if (answer && answer->playHordeNight) SetPlayHordeNight(*answer->playHordeNight);
    Refresh();
}

Routine NightReport::Sent() {
    // Also ends when the screen closes in another way, or the caller would wait forever. For the
    // same reason it must follow Show: before that, the screen isn't open and the wait would end
    // at once.
    const auto sent = [this] { return sent_ || !IsOpen(); };
    co_await Until(sent);
}

void NightReport::Closed() {
    // Otherwise the count would run on and end with the stamp's sound on a closed screen.
    counting_.Kill();
}
