/*
 * Fills in the form for founding a guild, first with texts that it must refuse and then with valid
 * ones. Write enters the texts and Shown reads which sprites the preview has, so the choice can be
 * compared with the Emblem tables before the guild exists. The last checks read the guild that the
 * client has joined.
 */
#include "social/guild/emblem.h"
#include "core/localization_text.h"
#include "data/rules/guild_rules.h"
#include "engine/base/text.h"
#include "engine/ui/graphics.h"
#include "tests/social/guild_screen_fixture.h"

using DataHandler::guild;

namespace {

class EmblemTest : public GuildScreenFixture {
protected:
    void Write(const std::string& field, const std::string& text) {
        // Typing appends, so the field is emptied first. An empty text leaves it that way.
        World::Find("found/form/texts/" + field)->Get<TextField>()->SetText({});
        if (!text.empty()) Do("type found/form/texts/" + field + " " + text);
    }
    static std::string Shown(const std::string& part) {
        return World::Find("stage/emblem/emblem/" + part)->Get<Image>()->GetSprite()->name;
    }
};

TEST_F(EmblemTest, TheFormRefusesInvalidTextsAndFoundsAGuildWithTheEnteredValues) {
    EnterWithGuildsUnlocked();
    OpenScreen("Guild");
    Tap("tabFound");
    // In the last row the name is valid, so the refusal can come only from the notice.
    const struct {
        const char *name, *notice, *refusal;
    } refused[] = {
        {"", "", "guild_name_desc"},
        {"M", "", "setname_short"},
        {"Moon.paw", "", "guild_name_invalid"},
        {"bitch", "", "guild_name_invalid"},
        {"Moonpaw", "Shitheads out", "guild_notice_invalid"},
    };
    for (const auto& [name, notice, refusal] : refused) {
        Write("name", name);
        Write("notice", notice);
        Tap("found/form/texts/buttons/found");
        EXPECT_EQ(Toast(), Text::Format(LocalizationText::GetText(refusal), GuildRules::MinNameLength));
        // Without the question the player can't confirm, so no guild is founded.
        EXPECT_FALSE(Seen("questionPopup"));
    }

    // All blanks are removed from the name, but only the outer ones from the notice.
    Write("name", "Moon paw");
    Write("notice", " All welcome! ");
    // Cells count from 0, but symbols and backgrounds from 1.
    Tap("parts/content/cell2");
    Tap("tabBackground");
    Tap("parts/content/cell6");
    Tap("tabFree");
    // The third cell, cell2, gives symbol 3, and cell6 gives background 7. The guild must later
    // carry the same two numbers.
    EXPECT_EQ(Shown("symbol"), Emblem::Symbol(3)->name);
    EXPECT_EQ(Shown("background"), Emblem::Background(7)->name);
    Tap("found/form/texts/buttons/found");
    Tap("questionPopup/yes");
    ASSERT_TRUE(Until([] { return Seen("stage/square"); }, 10));
    EXPECT_EQ(guild.joined->name, "Moonpaw");
    EXPECT_EQ(guild.joined->notice, "All welcome!");
    EXPECT_EQ(guild.joined->icon, 3);
    EXPECT_EQ(guild.joined->color, 7);
    EXPECT_EQ(guild.joined->joinType, eJoinType::Free);
}

}  // namespace
