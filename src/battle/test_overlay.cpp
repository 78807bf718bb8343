/*
 * Gathers test figures from the battle and writes them on a screen that Line loads on first use.
 * UpdateDpsOneSec has to run once a second, as its count divides the damage. ResetSkillAnalytics
 * restarts that count and the sums, but the total time runs on.
 */
#include "battle/test_overlay.h"

#include "app/preferences.h"
#include "core/format_string.h"
#include "engine/scene/object.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"

Label* TestOverlay::Line(const char* name) {
    if (!lines_) lines_ = ScreenFile::Make("TestOverlay", &layer_);
    return lines_->Child(name)->Get<Label>();
}

void TestOverlay::SetTestFunc(bool on) {
    on_ = on;
    // Switching off before any line exists must not load the screen only to hide it.
    if (on || lines_) Line("txtFps")->object->Parent()->SetActive(on);
}

void TestOverlay::UpdateDpsOneSec() {
    ++dpsTimeSec;
    ++totalTime;
    if (testMgr) testMgr->SetTime(dpsTimeSec);
    if (on_) Line("txtTotalTime")->SetText(FormatString::TextTime(totalTime));
}

void TestOverlay::SetTotalDamage(const BigInt& dam, int id) {
    if (testMgr && Preferences::GetTest()) testMgr->AddDamage(id, dam, dpsTimeSec);
}

void TestOverlay::SetNormalDamage(const BigInt& dam) {
    if (!on_) return;
    TestNormalAttackDps += dam;
    // Until a second has been counted there is nothing to divide by. Later, 900 damage in 3
    // seconds shows 300.
    if (dpsTimeSec > 0)
        Line("txtNormalAttackDpsDam")->SetText(FormatString::TextBigNumber(TestNormalAttackDps / dpsTimeSec));
}

void TestOverlay::ResetSkillAnalytics() {
    if (testMgr) testMgr->ResetData();
    dpsTimeSec = 0;
    TestNormalAttackDps = 0;
}

void TestOverlay::Step(float realDt) {
    if (on_ && realDt > 0)
        Line("txtFps")->SetText(
            FormatString::StringFormat("{0:N1} FPS ({1:N1}ms)", 1 / realDt, realDt * 1000));
}
