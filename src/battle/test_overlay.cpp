#include "battle/test_overlay.h"

#include "core/format_string.h"
#include "engine/scene/object.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"

bool TestOverlay::On() const {
    return shown_ && shown_->ActiveSelf();
}

void TestOverlay::SSetTestFunc(bool on) {
    if (on && !shown_) {
        shown_ = ScreenFile::Make("TestOverlay", &layer_);
        txtFps = shown_->Child("txtFps")->Get<Label>();
        txtTotalTime = shown_->Child("txtTotalTime")->Get<Label>();
        txtNormalAttackDpsDam = shown_->Child("txtNormalAttackDpsDam")->Get<Label>();
    }
    if (shown_) shown_->SetActive(on);
}

void TestOverlay::UpdateDpsOneSec() {
    ++dpsTimeSec;
    ++totalTime;
    if (testMgr) testMgr->SetTime(dpsTimeSec);
    if (On()) txtTotalTime->SetText(FormatString::TextTime(totalTime));
}

void TestOverlay::SSetTotalDamage(const BigInt& dam, int id) {
    if (On() && testMgr) testMgr->AddDamage(id, dam, dpsTimeSec);
}

void TestOverlay::SSetNormalDamage(const BigInt& dam) {
    if (!On()) return;
    TestNormalAttackDps += dam;
    if (dpsTimeSec > 0)
        txtNormalAttackDpsDam->SetText(FormatString::BigIntString1(TestNormalAttackDps / dpsTimeSec));
}

void TestOverlay::SResetSkillAnalytics() {
    if (testMgr) testMgr->ResetData();
    dpsTimeSec = 0;
    TestNormalAttackDps = 0;
}

void TestOverlay::Step(float realDt) {
    if (On() && realDt > 0)
        txtFps->SetText(FormatString::StringFormat("{0:N1} FPS ({1:N1}ms)", 1 / realDt, realDt * 1000));
}
