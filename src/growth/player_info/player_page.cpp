/*
 * Draws what the player's own page and another player's page have in common, from one
 * PlayerPageData. Bind collects the parts of the template, after which derived pages call
 * DrawPlayer for the card and equipment and DrawTable for the lines. Tiles and data are matched by
 * position alone, so the order of slots in the template has to agree with the order of the lists.
 */
#include "growth/player_info/player_page.h"

#include <span>

#include "assets/assets.h"
#include "core/format_string.h"
#include "core/localization_text.h"
#include "data/records/constants.h"
#include "data/records/goods.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "growth/player_info/player_page_data.h"
#include "store/derived/texts.h"
#include "store/rows.h"
#include "ui/goods/goods_item.h"
#include "ui/plan/info_lines.h"

namespace {

// Hides the tile of an empty slot. Returns `filled`.
bool ShowTile(GoodsItem& tile, bool filled) {
    tile.object->SetActive(filled);
    return filled;
}

// Both a null item and an id below 1 count as an empty slot. The check comes first, since the
// later lines dereference the item.
void DrawItem(GoodsItem& tile, int type, const nIdLvInfo* item) {
    if (!ShowTile(tile, item && item->sid > 0)) return;
    tile.SetGoods(type, item->sid, -1);
    tile.SetLevel(item->lv);
}

void DrawArmor(GoodsItem& tile, int part, const cArmor* piece) {
    if (!ShowTile(tile, piece && piece->id > 0)) return;
    // An armor's type is its part, and its look also depends on rarity and grade, so it can't go
    // through DrawItem.
    tile.SetGoodsRarity(part, piece->id, piece->rarity, piece->grade);
    tile.SetLevel(piece->lv);
}

void DrawSkill(GoodsItem& tile, int type, const cSkill* skill) {
    if (!ShowTile(tile, skill && skill->sid > 0)) return;
    tile.SetGoods(type, skill->sid, -1);
    tile.SetLevel(skill->level);
    tile.SetMarks({.awakening = skill->awakenLevel});
}

}  // namespace

void PlayerPage::Bind(Binder& bind) {
    PlanScreen::Bind(bind);
    bind.Part("stage/card/icon", icon_);
    bind.Part("stage/card/nameText", name_);
    bind.Part("stage/card/titleText", title_);
    bind.Part("stage/card/guild", guild_);
    bind.Parts("sheet/page/carried/gear/slots", gear_);
    bind.Parts("sheet/page/carried/skills/slots", skills_);
    bind.Parts("sheet/page/carried/pets/slots", pets_);
    bind.Part("sheet/page/table/lines", table_);
}

void PlayerPage::DrawPlayer(const PlayerPageData& data) {
    // Requires data with a playUser; there is no check for a missing one.
    const cPlayData& player = *data.info.playUser;
    const std::string& guild = data.info.guildName;
    icon_->SetSprite(Assets::GetPlayerIcon(player.playerIcon));
    name_->SetText(FormatString::TextLevelName(player.playerLv, player.playerName));
    title_->SetText(FormatString::GetGoodsName(GoodsType::Title, player.playerTitle));
    guild_->SetText(guild.empty() ? LocalizationText::GetText("guild_no") : guild);
    DrawEquipment(data);
}

void PlayerPage::DrawEquipment(const PlayerPageData& data) {
    const nPlayerInfo& info = data.info;
    // With no gear tiles at all, at() throws before subspan(1) could reach outside the list.
    DrawItem(*gear_.at(0), GoodsType::Weapon, info.playWeapon ? &*info.playWeapon : nullptr);
    // Tile 0 is the weapon, so tile 1 shows armor 0 of type ArmorCap, tile 2 armor 1 of the type
    // after it, and so on.
    for (int n = 0; GoodsItem * tile : std::span(gear_).subspan(1)) {
        DrawArmor(*tile, GoodsType::ArmorCap + n, RowAt(info.playArmor, n));
        ++n;
    }
    // The template needs at least PresetSkillActiveLen skill tiles, or first() and subspan() have
    // undefined behavior. The tiles after them are for passive skills, and their index starts at 0
    // again.
    const std::span skills(skills_);
    for (int n = 0; GoodsItem * tile : skills.first(dConst::PresetSkillActiveLen))
        DrawSkill(*tile, GoodsType::ActiveSkill, RowAt(info.playSkill, n++));
    // Other players' passive skills aren't known. Their slots, the parents of the tiles, are hidden.
    for (int n = 0; GoodsItem * tile : skills.subspan(dConst::PresetSkillActiveLen)) {
        // Set in both cases, so that a slot hidden by an earlier drawing comes back.
        tile->object->Parent()->SetActive(data.passives.has_value());
        if (data.passives) DrawSkill(*tile, GoodsType::PassiveSkill, RowAt(*data.passives, n++));
    }
    for (int n = 0; GoodsItem * tile : pets_) DrawItem(*tile, GoodsType::Pet, RowAt(info.playPet, n++));
}

void PlayerPage::DrawTable(const std::vector<StatLine>& table) {
    // Without this, each refresh would append the table once more.
    table_->Clear();
    // Rows alternate, starting with the pale one: rows 0 and 2 are pale, row 1 isn't.
    for (int n = 0; const StatLine& line : table)
        line.AddTo(*table_, n++ % 2 ? "TableLine" : "PaleTableLine");
}
