#include "battle/hud/unlock_banner.h"

#include <algorithm>
#include <iterator>

#include "assets/sounds.h"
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

template <eBattleType dungeon>
int DungeonStage() {
    const dDungeonInfo* info = DataHandler::GetDungeonRow(dungeon);
    return info ? info->openStage : 0;
}
template <int dConst::* stage>
int ConstantStage() {
    return (*DataHandler::Const).*stage;
}

struct Unlock {
    int (*stage)();
    const char *title, *text, *picture;
    eMoveType jump;
};
using B = eBattleType;
using M = eMoveType;
// If a stage unlocks two things, only the first row is shown.
// clang-format off
constexpr Unlock Unlocks[] = {
    {DungeonStage<B::GoldDungeon>,                  "unlock_gold_dg",         "unlock_gold_explain",         "atlasDungeonPanel/GoldDungeon",         M::DgGold},
    {ConstantStage<&dConst::bookOpenStage>,         "unlock_book",            "unlock_book_explain",         "ui/book",                               M::Book},
    {DungeonStage<B::EnhanceStoneDungeon>,          "unlock_enhancestone_dg", "unlock_enhancestone_explain", "atlasDungeonPanel/EnhanceStoneDungeon", M::DgStone},
    {DungeonStage<B::AwakenDungeon>,                "unlock_awaken_dg",       "unlock_awaken_explain",       "atlasDungeonPanel/AwakenDungeon",       M::Awaken},
    {DungeonStage<B::RelicDungeon>,                 "unlock_relic_dg",        "unlock_relic_explain",        "atlasDungeonPanel/RelicDungeon",        M::DgRelic},
    {DungeonStage<B::AwakenStoneDungeon>,           "unlock_awakenstone_dg",  "unlock_awakenstone_explain",  "atlasDungeonPanel/AwakenStoneDungeon",  M::DgAwaken},
    {DungeonStage<B::PetDungeon>,                   "unlock_pet_dg",          "unlock_pet_explain",          "atlasDungeonPanel/PetDungeon",          M::DgPet},
    {ConstantStage<&dConst::arcadeOpenStage>,       "unlock_arcade",          "unlock_arcade_explain",       "ui/trophy",                             M::Arcade},
    {ConstantStage<&dConst::guildOpenStage>,        "unlock_sos",             "unlock_sos_explain",          "ui/guild",                              M::Guild},
    {ConstantStage<&dConst::gearTreasureOpenStage>, "unlock_treasure",        "unlock_treasure_explain",     "ui/crown",                              M::Treasure},
    {ConstantStage<&dConst::hordeNightOpenStage>,   "unlock_hordenight",      "unlock_hordenight_explain",   "ui/moon",                               M::HordeNight},
    {ConstantStage<&dConst::pvpOpenStage>,          "unlock_pvp",             "unlock_pvp_explain",          "ui/sword",                              M::Pvp},
    {ConstantStage<&dConst::towerOpenStage>,        "unlock_tower",           "unlock_tower_explain",        "ui/dungeon",                            M::Tower}};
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
    const auto opened = std::ranges::find_if(
        Unlocks, [clearedStage](const Unlock& unlock) { return unlock.stage() == clearedStage; });
    UnlockBanner* self = Current();
    if (!self || opened == std::end(Unlocks)) return;
    self->Delay(AnnounceDelay, [self, index = size_t(opened - Unlocks)] {
        self->queue_.push_back(index);
        if (self->queue_.size() == 1) self->ShowFirst();
    });
}

void UnlockBanner::CloseAll() {
    if (!Current()) return;
    Current()->queue_.clear();
    Current()->banner_->SetActive(false);
}

void UnlockBanner::ShowFirst() {
    const Unlock& unlock = Unlocks[queue_.front()];
    picture_->SetSprite(unlock.picture);
    title_->SetKey(unlock.title);
    text_->SetKey(unlock.text);
    HudParts::PopIn(banner_);
    Sounds::PlayInterface(SoundName::UnlockThing);
}

// While the player steers, touches go through the banner to the field.
void UnlockBanner::Frame() {
    if (VirtualPad::IsHeld()) steeredAt_ = Time::RealSeconds();
    object->Get<Canvas>()->touchable = Time::RealSeconds() > steeredAt_ + 1;
}

void UnlockBanner::Close() {
    ButtonSound::Play();
    queue_.pop_front();
    if (queue_.empty()) return banner_->SetActive(false);
    ShowFirst();
}

void UnlockBanner::Go() {
    const eMoveType jump = Unlocks[queue_.front()].jump;
    Close();
    Router::Jump(jump);
}
