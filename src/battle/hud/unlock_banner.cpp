/*
 * Keeps a queue of indexes into a table that links stages to what they open. Announce looks up the
 * cleared stage and adds its row after a delay. Frame then decides in each frame whether the
 * banner is visible and fills it when it appears. Close and Go remove the first entry, and Frame
 * brings up the next.
 */
#include "battle/hud/unlock_banner.h"

#include <algorithm>
#include <iterator>

#include "assets/sounds.h"
#include "battle/battle_manager.h"
#include "battle/hud/hud_parts.h"
#include "battle/hud/virtual_pad.h"
#include "engine/scene/world.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"
#include "store/families/dungeons.h"
#include "store/families/player.h"
#include "ui/kit/widgets/button_sound.h"
#include "ui/screens/router.h"

REGISTER_COMPONENT(UnlockBanner)

namespace {

constexpr float AnnounceDelay = 3;  // Seconds. The player sees the stage's reward first.

// One row of the table: where its stage is found, what the banner shows and where its button
// leads. Either dungeon or openStage names the source of the stage.
struct Unlock {
    eBattleType dungeon;      // None: the stage is one of the constants.
    int dConst::* openStage;  // Null for a dungeon, whose own row has its stage.
    const char *title, *text, *picture;
    eMoveType jump;

    // Reads the stage when it is asked for. The table is constant and holds only a pointer to the
    // member, while the value comes from the loaded data. A dungeon without a row gives 0.
    int Stage() const {
        if (openStage) return (*DataHandler::Const).*openStage;
        const dDungeonInfo* info = DataHandler::GetDungeonRow(dungeon);
        return info ? info->openStage : 0;
    }
};
using B = eBattleType;
using M = eMoveType;
// If a stage unlocks two things, only the first row is shown.
// clang-format off
constexpr Unlock Unlocks[] = {
    {B::GoldDungeon,          nullptr,                        "unlock_gold_dg",         "unlock_gold_explain",         "atlasDungeonPanel/GoldDungeon",         M::DgGold},
    {B::None,                 &dConst::bookOpenStage,         "unlock_book",            "unlock_book_explain",         "ui/book",                               M::Book},
    {B::EnhanceStoneDungeon,  nullptr,                        "unlock_enhancestone_dg", "unlock_enhancestone_explain", "atlasDungeonPanel/EnhanceStoneDungeon", M::DgStone},
    {B::AwakenDungeon,        nullptr,                        "unlock_awaken_dg",       "unlock_awaken_explain",       "atlasDungeonPanel/AwakenDungeon",       M::Awaken},
    {B::RelicDungeon,         nullptr,                        "unlock_relic_dg",        "unlock_relic_explain",        "atlasDungeonPanel/RelicDungeon",        M::DgRelic},
    {B::AwakenStoneDungeon,   nullptr,                        "unlock_awakenstone_dg",  "unlock_awakenstone_explain",  "atlasDungeonPanel/AwakenStoneDungeon",  M::DgAwaken},
    {B::PetDungeon,           nullptr,                        "unlock_pet_dg",          "unlock_pet_explain",          "atlasDungeonPanel/PetDungeon",          M::DgPet},
    {B::None,                 &dConst::arcadeOpenStage,       "unlock_arcade",          "unlock_arcade_explain",       "ui/trophy",                             M::Arcade},
    {B::None,                 &dConst::guildOpenStage,        "unlock_sos",             "unlock_sos_explain",          "ui/guild",                              M::Guild},
    {B::None,                 &dConst::gearTreasureOpenStage, "unlock_treasure",        "unlock_treasure_explain",     "ui/crown",                              M::Treasure},
    {B::None,                 &dConst::hordeNightOpenStage,   "unlock_hordenight",      "unlock_hordenight_explain",   "ui/moon",                               M::HordeNight},
    {B::None,                 &dConst::pvpOpenStage,          "unlock_pvp",             "unlock_pvp_explain",          "ui/sword",                              M::Pvp},
    {B::None,                 &dConst::towerOpenStage,        "unlock_tower",           "unlock_tower_explain",        "ui/dungeon",                            M::Tower}};
// clang-format on

}  // namespace

void UnlockBanner::Bind(Binder& bind) {
    bind.Part("banner", banner_);
    bind.Part("banner/picture", picture_);
    bind.Part("banner/title", title_);
    bind.Part("banner/explanation", text_);
    bind.On("Close", this, &UnlockBanner::Close);
    bind.On("Go", this, &UnlockBanner::Go);
}

void UnlockBanner::Announce(int clearedStage) {
    // Compares for equality, so a stage that lies beyond an opening stage announces nothing.
    const auto opened = std::ranges::find_if(
        Unlocks, [clearedStage](const Unlock& unlock) { return unlock.Stage() == clearedStage; });
    UnlockBanner* self = Current();
    if (!self || opened == std::end(Unlocks)) return;
    // The index is queued only after the delay, so Frame can't show the banner earlier.
    self->Delay(AnnounceDelay, [self, index = size_t(opened - Unlocks)] { self->queue_.push_back(index); });
}

void UnlockBanner::CloseAll() {
    if (!Current()) return;
    // The queue must be emptied too, or Frame would show the banner again in a stage.
    Current()->queue_.clear();
    Current()->banner_->SetActive(false);
}

// Needs a queue that isn't empty. Frame checks this before the call.
void UnlockBanner::ShowFirst() {
    const Unlock& unlock = Unlocks[queue_.front()];
    picture_->SetSprite(unlock.picture);
    title_->SetKey(unlock.title);
    text_->SetKey(unlock.text);
    HudParts::PopIn(banner_);
    Sounds::PlayInterface(SoundName::UnlockThing);
}

void UnlockBanner::Frame() {
    // While the player steers, touches go through the banner to the field.
    if (VirtualPad::IsHeld()) steeredAt_ = Time::RealSeconds();
    // The banner takes touches again more than a second after the last steering: if the pad was
    // released at 10.0, it does so after 11.0. This keeps a thumb that briefly leaves the pad from
    // pressing a button.
    object->Get<Canvas>()->touchable = Time::RealSeconds() > steeredAt_ + 1;

    const eBattleType battle = BattleManager::Type();
    // Being in a dungeon removes its entry, wherever it is in the queue. The shown entry can go
    // this way as well, but the banner is hidden outside the stages and is filled anew on its
    // return.
    std::erase_if(queue_, [battle](size_t index) { return Unlocks[index].dungeon == battle; });
    const bool shows = !queue_.empty() && battle == eBattleType::Stage;
    // Must come before the banner is activated below, since a hidden banner is the sign that its
    // contents have to be set. While it stays visible, they aren't set again and the sound isn't
    // repeated.
    if (shows && !banner_->IsActiveSelf()) ShowFirst();
    banner_->SetActive(shows);
}

// Expects a shown banner, because pop_front needs an entry.
void UnlockBanner::Close() {
    ButtonSound::Play();
    queue_.pop_front();
    // Hiding it also makes Frame fill it with the next entry.
    banner_->SetActive(false);  // The next one appears in the next frame.
}

void UnlockBanner::Go() {
    // Close removes the entry, so the target must be read first.
    const eMoveType jump = Unlocks[queue_.front()].jump;
    Close();
    Router::Jump(jump);
}
