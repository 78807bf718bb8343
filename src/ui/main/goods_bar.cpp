/*
 * Shows the player's amounts on the main layer and in two panels, driven by one table of rows.
 * Bind finds the widgets a row names; a change in the store reaches Refresh, which reads the
 * affected rows and hands them to Set, and Set writes the number wherever that counter has a
 * label. Rows without a reader get their amount through Set from outside. The last value is kept
 * beside the widgets, so Set can tell a gain from a loss and Roll knows where to start.
 */
#include "ui/main/goods_bar.h"

#include <algorithm>
#include <string>

#include "assets/assets.h"
#include "core/format_string.h"
#include "data/store/dungeons.h"
#include "data/store/goods.h"
#include "data/store/night.h"
#include "data/store/player.h"
#include "engine/scene/tween.h"
#include "engine/ui/binder.h"
#include "engine/ui/canvas.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"
#include "ui/goods/item_button.h"

REGISTER_COMPONENT(GoodsBar)

namespace {

// Separate bits, so a row can join its places with | and Bind can test each one with &.
enum Place { Up = 1, Left = 2, Main = 4 };

// The field is a template argument, so each use is a plain function without captures and fits the
// pointer in Row::value.
template <int cGoodsData::*field>
BigInt Count() {
    return *(&*DataHandler::Goods).*field;
}
template <eBattleType type>
BigInt Tickets() {
    // A dungeon without a play record counts as 0 tickets.
    auto* info = DataHandler::GetDungeonPlay(static_cast<int>(type));
    return info ? info->ticket : 0;
}

}  // namespace

// What a panel calls its entry, where it has one, and what it shows. Without a value in the store its screen
// tells it.
struct GoodsBar::Row {
    Counter counter;
    const char* name;
    int places;
    // Rows left at 0 match no single currency and are read again when everything is refreshed, as
    // after a supply change.
    int currency = 0;  // its id among the store's changes
    BigInt (*value)() = nullptr;
    std::string (*format)(const BigInt&) = [](const BigInt& value) { return FormatString::TextInt(value); };
};

// Set finds its row here by counter and uses it unchecked, so a new counter needs a row before
// anyone sets it.
const std::vector<GoodsBar::Row> GoodsBar::rows = {
    {Counter::Gold, "goodsgold", Up | Left | Main, cGoods::CGold, [] { return DataHandler::Goods->gold; },
     FormatString::TextBigNumber},
    {Counter::Gems, "goodsdia", Up | Left | Main, cGoods::CDia,
     [] { return BigInt(DataHandler::GetGems()); }},
    {Counter::LevelPoints, "goodslvpoint", Up | Left, cGoods::CLvPoint, Count<&cGoodsData::point>},
    {Counter::EnhanceStones, "goodsrein", Up | Left, cGoods::CEnhanceStoneGear,
     Count<&cGoodsData::gearReinStone>},
    {Counter::SkillStones, "goodsskill", Up | Left, cGoods::CEnhanceStoneSkill,
     Count<&cGoodsData::skillReinStone>},
    {Counter::AwakenStones, "goodsawaken", Up | Left, cGoods::CAwakenStoneGear,
     Count<&cGoodsData::gearAwakenStone>},
    {Counter::AwakenSkillStones, "goodsawakenskill", Up | Left, cGoods::CAwakenStoneSkill,
     Count<&cGoodsData::skillAwakenStone>},
    {Counter::Blueprints, "goodsblueprint", Left, 0,
     [] { return BigInt(DataHandler::PlaySupply->blueprint); }},
    {Counter::ChangeStones, "goodschange", Left, cGoods::CChangeStone, Count<&cGoodsData::changeStone>},
    {Counter::Pudding, "goodspudding", Left, cGoods::CPudding, Count<&cGoodsData::pudding>},
    {Counter::Bolts, "goodsbolt", Left, cGoods::CBolt, Count<&cGoodsData::bolt>},
    {Counter::Wrenches, "goodsawrench", Left, cGoods::CAWrench, Count<&cGoodsData::aWrench>},
    {Counter::MaskMaterial, "goodsmaskenhance", Left, cGoods::CCondMight, Count<&cGoodsData::condMight>},
    {Counter::GoldTickets, "goodsgolddgticket", Left, 0, Tickets<eBattleType::GoldDungeon>},
    {Counter::EnhanceTickets, "goodsenhancedgticket", Left, 0, Tickets<eBattleType::EnhanceStoneDungeon>},
    {Counter::PetTickets, "goodspetdgticket", Left, 0, Tickets<eBattleType::PetDungeon>},
    {Counter::AwakenTickets, "goodsawakendgticket", Left, 0, Tickets<eBattleType::AwakenStoneDungeon>},
    {Counter::RelicTickets, "goodsrelicdgticket", Left, 0, Tickets<eBattleType::RelicDungeon>},
    {Counter::GuildCoins, "goodsguild", Up, cGoods::CGuildCoin, Count<&cGoodsData::guildCoin>},
    {Counter::ArcadeCoins, "goodsarcade", Up, cGoods::CArcadeCoin, Count<&cGoodsData::arcadeCoin>},
    {Counter::Mileage, "goodsmileage", Up, cGoods::CMileage, Count<&cGoodsData::mileage>},
    {Counter::NightCoins, "goodshncoin", Up, 0, [] { return BigInt(DataHandler::night.play.grd); }},
    {Counter::SummonTokens, "goodsgacha", Up},
    {Counter::PvpTickets, "goodspvp", Up},
    {Counter::Mail, "btnMail", Up},
};

void GoodsBar::Bind(Binder& bind) {
    bind.Part("canvasUpUI", canvasUpUI);
    bind.Part("canvasUpUI/RT/upGoods", groupUpGood);
    bind.Part("canvasUpUI/C/leftGoods", groupLeftGood);
    bind.Part("canvasUpUI/RT/upGoods/goodsgacha/icon", imgUpGachaTicket);
    bind.Part("canvasUpUI/RT/upGoods/goodsgacha/btnGachaGoods", btnGachaGoods);
    for (const Row& row : rows) {
        Shown& shown = shown_[static_cast<size_t>(row.counter)];
        auto entry = [&](int place, const std::string& panel, Object*& object, Label*& text) {
            if (!(row.places & place)) return;
            bind.Part(panel + row.name, object);
            // Mail has an entry to switch on and off but no number; its labels stay null and Set
            // passes over them.
            if (row.counter != Counter::Mail) bind.Part(panel + row.name + "/txtGoods", text);
        };
        // The object on the main layer is looked up but not kept, since opening a panel switches
        // panel entries and leaves the main amounts alone.
        Object* main = nullptr;
        entry(Up, "canvasUpUI/RT/upGoods/", shown.up, shown.txtUp);
        entry(Left, "canvasUpUI/C/leftGoods/", shown.left, shown.txtLeft);
        entry(Main, "canvasRight/RT/", main, shown.main);
    }
}

void GoodsBar::Created() {
    currency_ = Changes::Listen(Change::Currency, [this](int currency) { Refresh(currency); });
    // Supply changes carry no currency id that the rows could match, so all readable rows are read
    // again.
    supply_ = Changes::Listen(Change::Supply, [this](int) { Refresh(0); });
}

void GoodsBar::Refresh(int currency) {
    // Both kinds of gems are shown as one sum under CDia; without this mapping a change of either
    // would match no row.
    if (currency == cGoods::CDiaP || currency == cGoods::CDiaF) currency = cGoods::CDia;
    for (const Row& row : rows)
        if (row.value && (!currency || row.currency == currency)) Set(row.counter, row.value());
}

void GoodsBar::SetGoods() {
    Refresh(0);
}

void GoodsBar::Set(Counter counter, const BigInt& value) {
    auto row = std::ranges::find(rows, counter, &Row::counter);
    Shown& shown = shown_[static_cast<size_t>(counter)];
    std::string text = row->format(value);
    // A label is null where the row does not list that place. Hidden panels are written too.
    for (Label* label : {shown.txtUp, shown.txtLeft})
        if (label) label->SetText(text);
    if (shown.main) {
        // An empty label has not been filled yet, so the first amount is written at once instead
        // of rolling up from zero.
        bool gained = shown.value < value && !shown.main->Text().empty();
        // A running roll would write over the new number, so it is stopped first. If the value is
        // the same, the roll goes on: after 100 to 150, a second 150 touches nothing, while 120
        // stops it and is written directly.
        if (shown.value != value) Tween::KillAll(shown.main->object);
        if (gained)
            Roll(shown, *row, value);
        else if (shown.value != value || shown.main->Text().empty())
            shown.main->SetText(text);
    }
    // Must come last: the comparisons above and Roll still need the old value.
    shown.value = value;
}

// A gain is seen to arrive: the number runs up to it and its icon jumps.
void GoodsBar::Roll(Shown& shown, const Row& row, const BigInt& to) {
    Label* label = shown.main;
    // Whole-number steps of a thousandth, multiplied before dividing so small gains are not lost.
    // From 100 to 150, progress 0.5 gives 100 + 50 * 500 / 1000 = 125, and progress 1 gives
    // exactly 150. The start and gain are copied because Set replaces the stored value right
    // after.
    auto step = [label, from = shown.value, gain = to - shown.value, format = row.format](float progress) {
        label->SetText(format(from + gain * static_cast<int>(progress * 1000) / 1000));
    };
    // Tied to the label's object, which is the one Set clears when the next change comes.
    Tween::Run(label->object, 0.45f, std::move(step)).OnRealTime();
    if (Object* icon = label->object->Parent()->Child("icon")) {
        // Gains in quick succession would otherwise leave several jumps pulling at the same icon.
        Tween::KillAll(icon);
        Tween::Scale(icon, {1, 1}, 0.3f).From(1.3f).OnRealTime();
    }
}

void GoodsBar::SetGachaTokenType(int icode) {
    imgUpGachaTicket->SetSprite(Assets::GetGoodsIcon(icode));
    btnGachaGoods->SetItem(cGoods::TCurrency, icode);
}

void GoodsBar::OpenUpPanel(Counters shown, bool isUp, float addy) {
    // The offset counts just for the raised position: addy 30 puts the panel at 10, while with
    // isUp false it sits at -44 whatever addy is.
    groupUpGood->SetAnchored({-120, isUp ? addy - 20 : -44});
    for (const Row& row : rows)
        if (Object* entry = shown_[static_cast<size_t>(row.counter)].up)
            entry->SetActive(shown.Has(row.counter));
    OpenPanel(groupUpGood, groupLeftGood);
}

void GoodsBar::OpenLeftPanel(Counters shown) {
    // Reads the whole store first, so the entries are current when they appear.
    SetGoods();
    for (const Row& row : rows)
        if (Object* entry = shown_[static_cast<size_t>(row.counter)].left)
            entry->SetActive(shown.Has(row.counter));
    OpenPanel(groupLeftGood, groupUpGood);
}

// Both panels share one canvas, so the other has to be switched off or the two would show
// together.
void GoodsBar::OpenPanel(Object* opened, Object* other) {
    other->SetActive(false);
    opened->SetActive(true);
    canvasUpUI->SetEnabled(true);
}

void GoodsBar::ClosePanel() {
    // The groups keep their state under the disabled canvas; the next opening sets both anew.
    canvasUpUI->SetEnabled(false);
}
