/*
 * Tests the helpers and widgets for buying levels, filling preset sets, rerolling abilities and
 * comparing armor. The fixture enters a new player, opens a screen and hides what its sheet holds;
 * a test that needs a widget builds it there from a template, taps or holds it and lets time run
 * before it checks. Where requests are sent, they get canned answers, so the outcome of a roll or
 * purchase comes from the callbacks that the test passes in. RerollTest shares `slots`, `rarities`
 * and `masks` between those callbacks and its checks.
 */
#include <deque>

#include "data/records/answers/char_stats.h"
#include "data/records/answers/weapons.h"
#include "data/records/api.h"
#include "data/records/armor.h"
#include "data/records/char_stats.h"
#include "data/records/currency.h"
#include "engine/ui/screen_file.h"
#include "growth/kit/compare_card.h"
#include "growth/kit/level_up_batcher.h"
#include "growth/kit/preset_editor.h"
#include "growth/kit/reroll_panel.h"
#include "growth/kit/reroller.h"
#include "server/goods.h"
#include "store/families/goods.h"
#include "store/families/player.h"
#include "store/families/weapons.h"
#include "tests/app/player_fixture.h"
#include "ui/kit/widgets/recycling_view.h"
#include "ui/plan/cost_button.h"
#include "ui/plan/plan_screen.h"
#include "ui/screens/screens.h"

using namespace DataHandler;

namespace {

using Editor = PresetEditor;

// Puts the widgets under test on the holdings screen, which is the simplest one.
class GrowthKitTest : public PlayerFixture {
protected:
    // The options must be set before EnterNew, and the screen must be open before `screen` and
    // `sheet` are looked up. RerollTest runs this first, since its panel is built on `sheet`.
    void SetUp() override {
        PlayerFixture::SetUp();
        options.headStart = {.rich = true, .edit = ReachLimits};
        EnterNew();
        ASSERT_TRUE(Screens::Open("Holdings"));
        Run(0.3);
        screen = static_cast<PlanScreen*>(Screens::Find("Holdings"));
        sheet = screen->object->Child("sheet");
        for (int n = 0; n < sheet->ChildCount(); ++n) sheet->Child(n)->SetActive(false);
    }
    // Makes the names of three stats longer, since they say that the hero can't use more of them.
    static void ReachLimits(Player& player) {
        using enum eEffectType;
        // Effect values count 10'000 as 1 %, so each of these extras gives 100 %. One test reads
        // the result as "(at max)" behind the name of the critical chance.
        player.play.playUser->armorPresets[0][0] =
            GrantArmor(player, {.type = GoodsType::ArmorCap,
                                .rarity = 1,
                                .grade = 1,
                                .lv = 1,
                                .extras = {{CrtRate, 1'000'000}, {Pierce, 1'000'000}, {Spd, 1'000'000}}})
                .id;
    }
    // Answers every request to that path with this body.
    void SetAnswer(const std::string& path, std::string body) {
        SetFault({.path = path, .status = 200, .body = std::move(body)});
    }

    PlanScreen* screen = nullptr;
    Object* sheet = nullptr;
};

// Reads the editor's own draft, with -1 for an empty slot, so that a test can compare it with the
// sets in PlayData.
std::vector<int> ShownIds(const Editor& editor, int slots) {
    std::vector<int> ids;
    for (int slot = 0; slot < slots; ++slot) ids.push_back(editor.IdAt(slot));
    return ids;
}

// The cap and the money are tested apart: the first hold ends at level 5 although more could be
// paid, and the second buys levels that are taken back when the callback turns the answer down.
TEST_F(GrowthKitTest, AHeldPurchaseStopsAtItsCapAndIsUndoneIfItsAnswerIsIncomplete) {
    LevelUpBatcher batcher(*screen);
    int level = 1, answers = 0;
    bool accepts = true;
    Object* object = ScreenFile::MakeFromTemplate("CostButton", sheet);
    // The batcher keeps the purchase of the first repeat, so the cap stays where it was then.
    object->Get<Button>()->onRepeat = [&] {
        // Built anew on each repeat from the current level. `level` is copied into the purchase,
        // while setLevel writes to the test's variable, which is how the batcher's levels become
        // visible here.
        const LevelUp::Purchase purchase{.id = 7,
                                         .level = level,
                                         .maxLevel = level + 4,
                                         .currencyId = Currency::Pudding,
                                         .price = [](int from) { return from * 10; },
                                         .setLevel = [&](int to) { level = to; }};
        // The callback gets one answer for a whole batch. If it returns false, the batcher takes
        // back both the levels and their price.
        batcher.OnRepeat(object, Api::EnhanceByGold, LevelUp::ForCurrency(purchase),
                         [&](const auto&, const nIdEnhance& batch) {
                             EXPECT_EQ(batch.tryCount, batch.aftLv - batch.befLv);
                             ++answers;
                             return accepts;
                         });
    };
    SetAnswer("char/enhance/gold", R"({"playCurrency":null})");
    SetCurrency(Currency::Pudding, 220);
    Do("hold CostButton 0.75");
    Run(0.2);
    // From level 1 the cap is 1 + 4 = 5. The four levels cost 10 + 20 + 30 + 40 = 100, and the 120
    // left would pay for the next one at 50, so it is the cap that ends the hold. All four went
    // out in one request.
    EXPECT_EQ(level, 5);
    EXPECT_EQ(Goods->pudding, 220 - 10 - 20 - 30 - 40);
    EXPECT_EQ(answers, 1);

    accepts = false;
    Do("hold CostButton 0.55");  // Two more levels can be paid.
    Run(0.2);
    // The levels from 5 and 6 cost 50 + 60 = 110, and the 10 left can't pay the 70 for another.
    // One more answer came, and after the refusal level and money are back at 5 and 120.
    EXPECT_EQ(answers, 2);
    EXPECT_EQ(level, 5);
    EXPECT_EQ(Goods->pudding, 120);
    EXPECT_FALSE(screen->IsBusy());
}

TEST_F(GrowthKitTest, SkillsArePlacedMovedAndSwappedWithinTheirKind) {
    // Slots for four active skills, then for two passive ones, which have ids of their own.
    PlayData->skillPresets[2] = {3, -1, 7, -1, 2, -1};
    Editor editor(Editor::Kind::Skills);
    editor.Open();
    editor.ShowSet(2);
    // Showing a skill set only opens it for editing; the set in use stays the same. Pet sets
    // behave differently, as the next test shows.
    EXPECT_EQ(PlayData->usePreset, 0);
    // Skill 3 is already in active slot 0, so it gets no second one. As a passive skill, 3 is
    // another skill and may take slot 5.
    EXPECT_EQ(editor.EquipInFreeSlot(3, Editor::ActiveSkills), Editor::NoSlot);
    EXPECT_EQ(editor.EquipInFreeSlot(5, Editor::ActiveSkills), 1);
    EXPECT_EQ(editor.EquipInFreeSlot(3, Editor::PassiveSkills), 5);
    // The draft is {3, 5, 7, -1, 2, 3} here. Equipping 7 in slot 3 moves it and empties slot 2;
    // equipping 3 in slot 1 swaps it with 5, which gives {5, 3, -1, 7, 2, 3}.
    EXPECT_TRUE(editor.Equip(7, 3, Editor::ActiveSkills));
    EXPECT_TRUE(editor.Equip(3, 1, Editor::ActiveSkills));
    // False means that nothing changed: first because 3 is in that slot already, then because slot
    // 4 is for passive skills.
    EXPECT_FALSE(editor.Equip(3, 1, Editor::ActiveSkills));
    EXPECT_FALSE(editor.Equip(9, 4, Editor::ActiveSkills));
    EXPECT_TRUE(editor.Unequip(4));
    EXPECT_EQ(ShownIds(editor, 6), (std::vector<int>{5, 3, -1, 7, -1, 3}));
    // The stored set keeps its old first skill until Close writes the draft.
    EXPECT_EQ(PlayData->skillPresets[2][0], 3);
    editor.Close();
    EXPECT_EQ(PlayData->skillPresets[2], (std::array<int, 6>{5, 3, -1, 7, -1, 3}));
    EXPECT_NE(Toast(), "");
}

TEST_F(GrowthKitTest, AShownPetSetIsUsedAtOnceAndKeepsChangesMadeElsewhere) {
    PlayData->petPresets[3] = {1, 2, -1};
    Editor editor(Editor::Kind::Pets);
    editor.Open();
    // Closing without a change saves nothing and therefore shows no toast.
    editor.Close();
    EXPECT_EQ(Toast(), "");
    editor.ShowSet(3);
    EXPECT_EQ(PlayData->usePetPreset, 3);
    EXPECT_EQ(PlayData->selectedPreset, -1) << "no loadout is selected after the choice of a single set";
    editor.EquipInFreeSlot(4, Editor::Pets);
    // Stands for a change made elsewhere while the draft is open. Apply writes only the slot that
    // the editor changed, so pet 4 lands in slot 2 and the emptied slot 0 isn't filled with pet 1
    // again.
    PlayData->petPresets[3][0] = -1;
    EXPECT_TRUE(editor.Apply());
    EXPECT_EQ(PlayData->petPresets[3], (std::array<int, 3>{-1, 2, 4}));
    EXPECT_TRUE(editor.IsInAnySet(4, Editor::Pets));
    EXPECT_FALSE(editor.IsInAnySet(1, Editor::Pets));
    EXPECT_FALSE(editor.Apply());
}

// There are three ability slots, the last one locked. Each answer fills the rerolled slots with an ability of
// the next rarity in `rarities`, or of rarity 1 if none is left.
class RerollTest : public GrowthKitTest {
protected:
    // The callbacks work on this fixture's own `slots`, so the reroller needs no real gear. The
    // request must be set before the panel is attached and drawn, as the panel shows what the
    // reroller holds.
    void SetUp() override {
        GrowthKitTest::SetUp();
        slots = {{GetExtraAbilityByType(1, eEffectType::Pierce)}, {Ability(2)}, {.lockReason = "Later"}};
        reroller.emplace(
            Reroller::Callbacks{.getSlots = [this] { return slots; },
                                .setKept = [this](int n, bool kept) { slots.at(size_t(n)).kept = kept; },
                                .getPrice = [] { return 10; }});
        const auto body = [this](int mask, int kept) {
            // Recorded while the request is built, before any answer. A refused request is
            // therefore counted, too, and the answer callback can read its own mask with back().
            masks.push_back(mask);
            return nIdSlot{.slot = mask, .cnt = kept};
        };
        reroller->SetRequest(Api::RerollWeapon, body, [this](const auto&) {
            AddCurrency(Currency::Dice, -reroller->Price());
            // Bit n of the mask stands for slot n. With mask 2, only slot 1 gets a new ability;
            // the locked third slot has no bit in any mask that the tests expect.
            for (size_t n = 0; n < slots.size(); ++n)
                if (masks.back() >> n & 1)
                    slots[n].ability = Ability(rarities.empty() ? 1 : rarities.front());
            if (!rarities.empty()) rarities.pop_front();
            return true;
        });
        SetAnswer("gear/extra/weapon", R"({"playCurrency":null})");
        SetCurrency(Currency::Dice, 1000);
        panel = ScreenFile::MakeFromTemplate("RerollPanes", sheet)->GetAll<RerollPanel>().front();
        panel->Attach(*reroller);
        panel->Draw();
    }
    // The panel goes first, because it is attached to the reroller and must not outlive it. The
    // base fixture comes last, since the panel lives on its screen.
    void TearDown() override {
        panel->object->Destroy();
        reroller.reset();
        GrowthKitTest::TearDown();
    }
    static const dExtraAbility* Ability(int rarity) {
        return GetExtraAbilityByType(rarity, Reroller::RollableEffects().front());
    }
    void Start() {
        Tap("auto");
        Tap("buttons/startButton");
    }

    std::vector<Reroller::Slot> slots;
    std::deque<int> rarities;
    // For each request, the slots that it rerolls: 1 the first, 2 the second, 3 both.
    std::vector<int> masks;
    std::optional<Reroller> reroller;
    RerollPanel* panel = nullptr;
};

TEST_F(RerollTest, KeptAbilitiesStayAndRaiseThePrice) {
    rarities = {6};
    Tap("abilities/content/cell0");
    // The base price is 10, and the one kept ability adds another 10.
    EXPECT_EQ(Says("rerollButton/price/label"), "20");
    Tap("rerollButton");
    Run(0.3);
    EXPECT_EQ(masks, std::vector{2});
    Tap("rerollButton");  // Asks before a rare one is lost.
    Run(0.3);
    // The first roll gave slot 1 an ability of rarity 6, so this tap only opens the question. A
    // request goes out after "yes".
    EXPECT_EQ(masks.size(), 1u);
    Tap("questionPopup/yes");
    Run(0.3);
    EXPECT_EQ(masks.size(), 2u);
    Tap("abilities/content/cell1");
    Tap("rerollButton");
    Run(0.3);
    EXPECT_EQ(masks.size(), 2u) << "both abilities are kept now";
    ExpectViewFits("reroll", [this] { panel->Draw(); });
}

TEST_F(RerollTest, AnAutomaticRerollAsksAboutARareAbilityAndGoesOnAfterYes) {
    slots[0].ability = Ability(Reroller::ValuableRarity);
    rarities = {2, 3, 7};
    Tap("auto");
    // After "no" the wishes stay open with this choice, so the second start needs neither "auto"
    // nor the tab again.
    Tap("tabRarest");  // Only rarity 7 ends the reroll.
    Tap("buttons/startButton");
    Run(1);
    EXPECT_TRUE(masks.empty());
    Tap("questionPopup/no");
    Run(1);
    EXPECT_TRUE(masks.empty());
    Tap("buttons/startButton");
    Run(0.3);
    Tap("questionPopup/yes");
    Run(0.3);
    EXPECT_TRUE(Seen("buttons/stop"));
    Run(5);
    // Rarities 2 and 3 don't fulfil the wish and 7 does, so the third roll is the last. The
    // question came only once, before the first of them.
    EXPECT_EQ(masks.size(), 3u);
    EXPECT_TRUE(Seen("buttons/rerollButton")) << "the pane for the wishes has closed";
}

TEST_F(RerollTest, AnAutomaticRerollEndsAtTheFirstWishedAbility) {
    rarities = {3, 6, 7, 1};
    Tap("auto");
    const auto scrollToCriticalChance = [this] {
        panel->Draw();
        World::Find("RerollPanes/wishes/switches")->Get<RecyclingView>()->JumpTo(8);
        Run(0.1);
    };
    ExpectViewFits("reroll_wishes", scrollToCriticalChance);
    scrollToCriticalChance();
    // The list recycles its cells, so it has to be scrolled to entry 8 before the label of that
    // cell can be read.
    EXPECT_EQ(Says("switches/content/cell8/label"), "Critical chance (at\u00A0max)");
    Tap("tabRarest");  // Only rarity 7 ends the reroll.
    Tap("buttons/startButton");
    Run(5);
    // Rarity 6 would end the reroll by default, but not with this tab. The 1 behind the 7 stays
    // unused, and each mask is 3 because nothing is kept.
    EXPECT_EQ(masks, (std::vector{3, 3, 3}));
    EXPECT_FALSE(panel->IsAutoRerollOpen());
    Start();  // The wished ability is there already.
    Run(1);
    EXPECT_EQ(masks.size(), 3u);
}

TEST_F(RerollTest, AnAutomaticRerollEndsByItsButtonAtAFailureOrWhenDiceAreMissing) {
    rarities = {7};
    Tap("auto");
    Tap("switches/content/cell0");  // Deselects the only kind that appears.
    Tap("buttons/startButton");
    Run(0.8);  // Long enough for two rolls.
    Tap("stop");
    Run(2);
    EXPECT_EQ(masks.size(), 2u);

    SetCurrency(Currency::Dice, 35);
    Start();
    Run(5);
    // Three rolls at 10 take 30 of the 35 dice, and the 5 left can't pay a fourth.
    EXPECT_EQ(Goods->changeStone, 5);  // The dice that three rerolls leave.
    EXPECT_FALSE(reroller->IsAutoRerolling());

    SetCurrency(Currency::Dice, 1000);
    panel->Draw();
    // Replaces the canned answer for this path with a refusal. One recorded mask then shows that
    // the request was sent once and not tried again.
    SetFault({.path = "gear/extra/weapon", .code = RefusalCode});
    masks.clear();
    Start();
    Run(5);
    EXPECT_EQ(masks.size(), 1u);
    EXPECT_FALSE(reroller->IsRolling());
}

TEST_F(RerollTest, AnAutomaticRerollKeepsTheGameAwakeAndEndsBehindAnotherScreen) {
    Preferences::Set(Switch::AutoSleep, true);
    SetCurrency(Currency::Dice, 100'000);
    Start();
    ExpectViewFits("reroll_running");
    Run(320);  // Without a touch, the game otherwise sleeps after 300 s.
    EXPECT_FALSE(Screens::IsOpen("Sleep"));
    // With `rarities` empty, each roll gives rarity 1, which ends nothing, and 100'000 dice pay
    // for 10'000 rolls at 10. Only the other screen can stop this reroll.
    EXPECT_GT(masks.size(), 500u);
    ASSERT_TRUE(Screens::Open("Presets"));
    Run(0.3);
    const size_t seen = masks.size();
    Run(2);
    EXPECT_EQ(masks.size(), seen);
    EXPECT_FALSE(panel->IsAutoRerollOpen());
}

TEST_F(GrowthKitTest, ArmorIsComparedWithWhatIsWorn) {
    const cArmor worn{.type = GoodsType::ArmorVest, .rarity = 4, .grade = 1, .lv = 13};
    using enum eEffectType;
    const cArmor piece{
        .type = GoodsType::ArmorVest,
        .rarity = 7,
        .grade = 2,
        .lv = 26,
        .extras = {{GoldDropRate, 60'000}, {AtkBuff, 45'000}, {CrtRate, 20'000}, {Spd, 8'000}}};
    auto* pane = ScreenFile::MakeFromTemplate("ComparePane", sheet)->Get<CompareCard>();
    auto* card = ScreenFile::MakeFromTemplate("CompareCard", sheet)->Get<CompareCard>();
    card->object->SetAnchoredPosition({-300, 0});
    ExpectViewFits("compare", [&] {
        // The two cards compare the same pieces in opposite directions, so the better new piece
        // shows a rise on one and the worn piece a fall on the other.
        pane->Show(piece, &worn);
        card->Show(worn, &piece);
        card->SetMark("supply_recommended");
    });
    EXPECT_TRUE(Says("WideCompareLine/change").starts_with("▲"));
    EXPECT_TRUE(Says("CompareLine/change").starts_with("▼"));

    cArmor rich = worn;
    // The same effect may occur twice on a piece and is added up: 300'000 + 255'600 = 555'600, or
    // 55.56 %. Minus the 4.5 % of the new piece, that is a loss of 51.06 %.
    rich.extras = {{AtkBuff, 300'000}, {AtkBuff, 255'600}, {HpBuff, 440'900}, {ExpDropRate, 175'000}};
    ExpectViewFits("compare_losses", [&] {
        pane->Show(piece, &rich);
        card->Show(piece, &rich);
    });
    // The worn piece gives 55.56 % of attack, the new one 4.5 %.
    for (const char* shown : {"ComparePane/lines/content/AbilityCompareLine/change",
                              "CompareCard/lines/content/ValueLine/valueText"})
        EXPECT_EQ(Says(shown), "▼51.06%") << shown;

    // A piece compared with itself has no changes to list. As it has no extras either, the heading
    // for bonus abilities is followed by a single "None".
    pane->Show(worn, &worn);
    Run(0.1);
    for (const char* gone : {"before", "lines/content/WideCompareLine"})
        EXPECT_FALSE(Seen(std::string("ComparePane/") + gone)) << gone;
    EXPECT_EQ(Says("ComparePane/lines/content/HeadingLine/label"), "Bonus abilities");
    EXPECT_EQ(std::ranges::count(pane->object->GetAll<Label>(false), "None", &Label::Text), 1);
}

}  // namespace
