/*
 * Presents the result of a night, reports it to the server and sells two coin bonuses. Show stores
 * the values, then starts the animation and the request side by side. Either may finish first, so
 * both end in ShowCoins, which celebrates only once rewarded_ and stampShown_ are both set. Draw
 * derives the coins and the locks on the bonuses from these flags. The routine that opened the
 * report waits in Dismissed until the player leaves.
 */
#include "modes/night/night_report_screen.h"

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
#include "modes/night/night_skills.h"
#include "modes/night/night_texts.h"
#include "session/net/request.h"
#include "store/families/goods.h"
#include "store/families/night.h"
#include "store/families/player.h"
#include "ui/kit/widgets/button_sound.h"
#include "ui/plan/cost_button.h"

REGISTER_COMPONENT(NightReportScreen)

using namespace DataHandler;
using LocalizationText::GetText;

namespace {

constexpr float CountSeconds = 0.9f, StampSeconds = 0.22f, CoinSeconds = 0.3f;

}  // namespace

void NightReportScreen::Bind(Binder& bind) {
    PlanScreen::Bind(bind);
    const std::string paper = "sheet/paper/", reward = "sheet/reward/";
    bind.Part(paper + "face", playerIcon_);
    bind.Part(paper + "nameText", name_);
    bind.Part(paper + "operation", mapName_);
    bind.Part(paper + "kills", killCount_);
    bind.Part(paper + "stamp", stamp_);
    bind.Part(paper + "stamp/grade", grade_);
    bind.Part(paper + "record", newBestMark_);
    for (size_t slot = 0; slot < NightSkills::Count; ++slot) {
        // Part fills the pointer that was just appended, so the icon on the next line can be built
        // from it. Each call of Bind appends, so a second one would double the slots.
        bind.Part(paper + NightSkills::WidgetName(slot), skillSlots_.emplace_back());
        skillIcons_.emplace_back(*skillSlots_.back());
    }
    bind.Part(reward + "coin", coin_);
    bind.Part(reward + "coins", coins_);
    for (size_t n = 0; n < buyButtons_.size(); ++n) {
        const std::string row = reward + "bonus" + std::to_string(n) + "/";
        bind.Part(row + "value", bonusCoins_[n]);
        bind.Part(row + "buy", buyButtons_[n]);
        bind.Part(row + "tick", boughtMarks_[n]);
    }
    bind.Part(reward + "send", send_);
    bind.On("Buy", this, &NightReportScreen::Buy);
    bind.On("Send", [this](const HandlerValue&) { LeaveOrRetry(); });
}

void NightReportScreen::Show(int kills, int mapNumber) {
    kills_ = kills;
    mapNumber_ = mapNumber;
    // Must be read before the report is sent: the answer updates the night's state, perhaps while
    // the kills are still counting, and the old record is needed for the comparison after that.
    earlierBestKills_ = night.state.bestKillCnt;
    // The same screen object serves every night, so flags left from the last one would show its
    // coins or let the report close at once.
    rewarded_ = retried_ = dismissed_ = stampShown_ = false;
    bonuses_ = {};
    Open();
    DrawSkills();
    PlayAnimation();
    SendReport();
}

// Grades count from 1, but the lookup takes one less: grade 3 asks for entry 2. Only the first
// reward counts. An empty list gives 0, which locks both bonuses.
int NightReportScreen::RewardCoins() const {
    const auto& rewards = GetNightReward(GetHordeNightRewardGrade(kills_) - 1).rewards;
    return rewards.empty() ? 0 : int(rewards.front().rewardCount.ToInt64());
}

// Called once from Show and not from Draw, because the skills come from the current battle and
// don't change while the report is open.
void NightReportScreen::DrawSkills() {
    for (size_t slot = 0; slot < skillIcons_.size(); ++slot) {
        const int skill = NightSkills::SkillIdIn(slot);
        skillIcons_[slot].Show(NightSkills::GoodsTypeOf(slot), skill);
        skillSlots_[slot]->SetActive(skill > 0);
    }
}

void NightReportScreen::PlayAnimation() {
    const auto count = [this](float progress) {
        // Rounds down: with 57 kills, the label shows 28 at half progress.
        killCount_->SetText(FormatString::TextInt(int(float(kills_) * progress)));
    };
    // Replaces the number from an earlier night before the tween takes its first step.
    count(0);
    stamp_->SetActive(false);
    newBestMark_->SetActive(false);
    countTween_ = Tween::Run(killCount_->object, CountSeconds, count).UseRealTime().OnDone([this] {
        stampShown_ = true;
        Sounds::PlayInterface(SoundName::None, SoundName::Door);  // The coins use the first channel.
        stamp_->SetActive(true);
        // The stamp starts at 2.6 times its size and shrinks to normal, as if pressed onto the
        // paper.
        stamp_->SetScale(2.6f);
        Tween::Scale(stamp_, {1, 1}, StampSeconds).SetEase(Ease::InQuad).UseRealTime();
        // Equalling the record isn't enough: with a best of 120, the mark needs 121 kills.
        newBestMark_->SetActive(kills_ > earlierBestKills_);
        ShowCoins();
    });
}

void NightReportScreen::ShowCoins() {
    // Comes before the check, because a reward that arrives during the count must already unlock
    // the bonuses, though the coins stay hidden until the stamp.
    Refresh();
    if (!rewarded_ || !stampShown_) return;
    Sounds::PlayInterface(SoundName::GetGoods);
    for (Object* part : {coin_, coins_->object}) {
        part->SetScale(0.3f);
        Tween::Scale(part, {1, 1}, CoinSeconds).SetEase(Ease::OutBack).UseRealTime();
    }
}

void NightReportScreen::Draw() {
    playerIcon_->SetSprite(Assets::GetPlayerIcon(PlayData->playerIcon));
    name_->SetText(PlayData->playerName);
    mapName_->SetText(Text::Format(GetText("all_labeled"), GetText("HordeNight_report_oper"),
                                   NightTexts::MapName(mapNumber_)));
    // With more kills than the table's last row has, the grade is one more than there are rows.
    grade_->SetText(
        NightTexts::GradeName(std::min(GetHordeNightRewardGrade(kills_), int(night.rewards.size()))));
    coins_->SetText(rewarded_ && stampShown_ ? "+" + FormatString::TextInt(RewardCoins()) : "");
    coin_->SetActive(rewarded_ && stampShown_);
    DrawBonuses();
    send_->SetPrice();
}

// The first bonus is half of the reward, rounded down, and the second is all of it: a reward of 75
// offers +37 and +75.
void NightReportScreen::DrawBonuses() {
    const int prices[] = {Const->HordeNightRewardPrice1, Const->HordeNightRewardPrice2};
    for (size_t index = 0; index < buyButtons_.size(); ++index) {
        bonusCoins_[index]->SetText("+" +
                                    FormatString::TextInt(index == 0 ? RewardCoins() / 2 : RewardCoins()));
        const bool bought = bonuses_[index] == Bonus::Bought;
        boughtMarks_[index]->SetActive(bought);
        buyButtons_[index]->object->SetActive(!bought);
        buyButtons_[index]->SetPrice({GoodsType::Currency, Currency::Gems, prices[index]});
        // The first reason that applies wins, so a missing report hides the other two.
        if (!rewarded_)
            buyButtons_[index]->SetLockReason(GetText("HordeNight_report_first"));
        else if (RewardCoins() == 0)
            buyButtons_[index]->SetLockReason(GetText("HordeNight_report_none"));
        else if (bonuses_[index] == Bonus::Unavailable)
            buyButtons_[index]->SetLockReason(GetText("HordeNight_report_gone"));
    }
}

Routine NightReportScreen::SendReport() {
    Request request(*this, {.mustArrive = true});
    const auto answer = co_await request.Send(Api::ReportNight, {.totalPreset = night.state.useTotalPreset,
                                                                 .killCnt = kills_,
                                                                 .rank = GetHordeNightRewardGrade(kills_)});
    if (request.Error().status >= 500) retried_ = true;  // It has been sent again for minutes.
    // Leaves rewarded_ false, which is how LeaveOrRetry recognizes a failed report.
    if (!answer || !answer->playHordeNight) co_return;
    SetHordeNightState(*answer->playHordeNight);
    rewarded_ = true;
    ShowCoins();
}

// If the report failed, the first press sends it again, unless the server has already failed for minutes. If
// that succeeds, the screen stays open and shows the reward.
Routine NightReportScreen::LeaveOrRetry() {
    if (IsBusy()) co_return;
    ButtonSound::Play();
    if (!rewarded_ && !retried_) {
        // Set before the wait, so there is one retry by hand. If that fails too, the routine goes
        // on below and lets the player leave without the reward.
        retried_ = true;
        co_await SendReport();
        if (rewarded_) co_return;
    }
    // Closes nothing itself. It makes ConfirmClose agree and ends the wait in Dismissed.
    dismissed_ = true;
}

// The index must be 0 or 1, since it selects the entry in bonuses_ and is also sent as the bonus
// type. After a failure without an error code from the server, the bonus stays Offered and can be
// tried again.
Routine NightReportScreen::Buy(int index) {
    if (IsBusy()) co_return;
    ButtonSound::Play();
    Request request(*this);
    // In this request the rank is one more than the grade, unlike in the report.
    const auto answer = co_await request.Send(
        Api::BuyNightBonus,
        {.killCnt = kills_, .rank = GetHordeNightRewardGrade(kills_) + 1, .bonusType = index});
    if (answer)
        bonuses_[index] = Bonus::Bought;
    else if (request.Error().code > eErrorCode::NONE)  // The server itself has refused.
        bonuses_[index] = Bonus::Unavailable;
    if (answer && answer->playHordeNight) SetHordeNightState(*answer->playHordeNight);
    Refresh();
}

Routine NightReportScreen::Dismissed() {
    // Also ends when the screen is closed in another way, or the waiting routine would never
    // continue.
    const auto dismissed = [this] { return dismissed_ || !IsOpen(); };
    co_await Until(dismissed);
}

void NightReportScreen::Closed() {
    // Otherwise the count could run on and stamp the grade, with its sound, after the screen has
    // closed.
    countTween_.Kill();
}
