/*
 * Checks which icon the asset catalog gives for goods, tickets and tiers, and how the sound player
 * picks music and handles loops. The icon test has to call Assets::Init and let time pass before
 * it finds anything. The sound tests need a Sounds component in the scene, which the static
 * functions then work through. Both rely on the data tables that the fixture fills before each
 * test and empties afterwards.
 */
#include "assets/assets.h"
#include "assets/sounds.h"
#include "core/global.h"
#include "core/localization_text.h"
#include "data/records/currency.h"
#include "data/records/goods.h"
#include "engine/audio/audio.h"
#include "store/families/goods.h"
#include "store/families/stages.h"
#include "store/families/weapons.h"
#include "store/upkeep/loading.h"
#include "tests/engine/empty_game_fixture.h"

namespace {

class CatalogTest : public EmptyGameFixture {
protected:
    void SetUp() override {
        EmptyGameFixture::SetUp();
        DataHandler::FillMissingFromBuiltIn();
    }
    void TearDown() override {
        Assets::Close();
        EmptyGameFixture::TearDown();
        DataHandler::ResetAll();
    }
};

TEST_F(CatalogTest, FindsIconsOnceTheyAreLoaded) {
    EXPECT_EQ(Assets::GetGoodsIcon(Currency::Gold), nullptr);
    Assets::Init(Global::CatalogServer);
    EXPECT_GT(Assets::LoadingCount(), 0);
    Step(0.2);
    EXPECT_LE(Assets::LoadingCount(), 0);

    // The built-in tables give way to two weapons with known rarities, 3 and 7.
    DataHandler::ResetAll();
    DataHandler::LoadWeaponTable({{.id = 1, .rarity = 3}, {.id = 2, .rarity = 7}});
    // The icon for a whole type of goods is named by the type plus 1000000.
    const struct {
        // An id of 0 or -1 can ask for the type as a whole, as with Box, whose type 600 gives
        // "1000600". Weapon 1 gets "wp3" from its rarity, but weapon 2 gets "wp2" from its id.
        int type, id;
        const char* icon;
    } cases[] = {{GoodsType::Currency, Currency::Gold, "11"},
                 {GoodsType::Exp, 0, "1000101"},
                 {GoodsType::Weapon, 0, "wp0"},
                 {GoodsType::Weapon, 1, "wp3"},
                 {GoodsType::Weapon, 2, "wp2"},  // Weapons of the highest rarity have icons of their own.
                 {GoodsType::ArmorBoot, 0, "b0"},
                 {GoodsType::Treasure, 4, "trs4"},
                 {GoodsType::PetSpirit, -1, "1000242"},
                 {GoodsType::PassiveSkill, 2, "1002"},  // The id plus 1000.
                 {GoodsType::WeaponSkin, 5, "w5"},
                 {GoodsType::Box, -1, "1000600"}};
    for (const auto& c : cases) {
        const SpriteRef icon = Assets::GetIcon(c.type, c.id);
        ASSERT_TRUE(icon) << c.icon;
        EXPECT_EQ(icon->name, c.icon);
    }
    EXPECT_EQ(Assets::GetIcon(GoodsType::Weapon, 2, 7)->name, "wp7");  // The icon of rarity 7, for any id.
    EXPECT_EQ(Assets::GetLockIcon(true)->name, "-101");
    EXPECT_EQ(Assets::GetTicketIcon(eBattleType::Pvp)->name, "1000350");
    EXPECT_EQ(Assets::GetTicketIcon(eBattleType::Tower), nullptr);
    // Three tiers share an emblem, and have the numerals n0 to n2.
    EXPECT_EQ(Assets::GetDungeonTier(4)->name, "2");
    // Tiers count from 1, so tiers 1 to 3 share the first emblem. Tier 4 is the first of the next
    // three: (4 - 1) / 3 = 1 leads to emblem 2, and the remainder 0 to the numeral n0.
    EXPECT_EQ(Assets::GetDungeonTierNumeral(4)->name, "n0");
}

TEST_F(CatalogTest, SelectsMusicUnlessItIsLocked) {
    DataHandler::LoadTrackTable(dBgm::BuiltInBgm());
    EXPECT_FALSE(Sounds::PlayMusic(BGM::intro));  // There is no music player yet.
    World::SceneRoot()->AddChild("sound")->Add<Sounds>();
    // The second player removes itself, so that a scene can bring one along without doubling the
    // sounds.
    World::SceneRoot()->AddChild("another")->Add<Sounds>();
    Step(0.1);
    EXPECT_EQ(World::Find("another"), nullptr) << "one object plays the sounds of all scenes";

    EXPECT_TRUE(Sounds::PlayMusic(BGM::stage));
    EXPECT_EQ(Sounds::current->SelectedTrack(), int(BGM::relic))
        << "the stages play the default track until the player chooses another one";
    // The result is false because this track is already selected. Below it is false because of the
    // lock.
    EXPECT_FALSE(Sounds::PlayMusic(BGM::relic));
    Sounds::LockMusic(true);
    EXPECT_FALSE(Sounds::PlayMusic(BGM::petDg));
    Sounds::LockMusic(false);
    // After the intro comes the track "stage", which plays the default one again.
    for (BGM next : {BGM::pvp, BGM::arcade, BGM::intro, BGM::relic}) {
        EXPECT_TRUE(Sounds::NextMusic());
        EXPECT_EQ(Sounds::current->SelectedTrack(), int(next));
    }
    // This fifth step moves on from the default track to pvp, which thereby becomes the player's
    // choice for the stages. PlayMusic with petDg doesn't change that choice.
    EXPECT_TRUE(Sounds::NextMusic());
    EXPECT_TRUE(Sounds::PlayMusic(BGM::petDg));
    EXPECT_TRUE(Sounds::PlayMusic(BGM::stage));
    EXPECT_EQ(Sounds::current->SelectedTrack(), int(BGM::pvp))
        << "the stages play the track that the player chose";
    Sounds::SetMusicOn(false);
    // With the music off, the selection is still accepted and remembered, and it is there when the
    // music is switched on again.
    EXPECT_TRUE(Sounds::PlayMusic(BGM::petDg));
    Sounds::SetMusicOn(true);
    EXPECT_EQ(Sounds::current->SelectedTrack(), int(BGM::petDg));
    Sounds::PlayInterface(SoundName::ButtonPress, SoundName::GetGoods);
}

TEST_F(CatalogTest, ALoopedSoundLastsUntilItIsStopped) {
    Object* speaker = World::SceneRoot()->AddChild("sound");
    speaker->Add<Sounds>();
    Step(0.1);
    // Lists the loop flag of each source that is playing, in the order of the components, so one
    // comparison covers both the number and the kind of sounds.
    const auto playing = [&] {
        std::vector<bool> loops;
        for (const AudioSource* source : speaker->GetAll<AudioSource>())
            if (source->IsPlaying()) loops.push_back(source->loop);
        return loops;
    };
    Sounds::PlayLoop(SoundName::HelicopterIdle);
    Sounds::PlayLoop(SoundName::HelicopterMove);  // It replaces the first loop.
    Sounds::PlayEffect(SoundName::RopeDown, SoundName::Door, SoundName::Siren);
    // Three effects play once each, and the single true is the second loop. Two would mean that
    // the first loop hadn't been replaced.
    EXPECT_EQ(playing(), (std::vector{false, false, false, true}));
    // Thirty seconds outlast the three effects, so just the loop is left.
    Step(30);
    EXPECT_EQ(playing(), std::vector{true});
    Sounds::StopLoop();
    EXPECT_EQ(playing(), std::vector<bool>{});
}

}  // namespace
