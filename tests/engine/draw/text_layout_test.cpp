/*
 * Checks how markup becomes styled characters, how a layout breaks and shrinks a text to fit its
 * area, and how its glyphs reach the painter through the atlas. Most checks reduce a layout to its
 * lines as plain strings, so a broken rule shows as a different list. The font book and the atlas
 * are shared objects reached through Get, and what one test sets there is still set in the next.
 * Therefore Lines chooses the language before each layout, and the atlas tests clear the atlas
 * before they count.
 */
#include "engine/draw/text_layout.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <array>
#include <set>

#include "engine/base/text.h"
#include "engine/draw/batch_painter.h"
#include "engine/draw/font_book.h"
#include "engine/draw/glyph_atlas.h"
#include "engine/draw/markup.h"

namespace {

// Leaves out the styles, so that a tag shows in the result only if it was kept as text.
std::string PlainText(const std::vector<StyledCharacter>& characters) {
    std::string text;
    for (const StyledCharacter& one : characters) Text::Append(text, one.character);
    return text;
}

std::vector<StyledCharacter> Read(std::string_view text) {
    std::vector<StyledCharacter> characters;
    ReadMarkup(text, true, characters);
    return characters;
}

// Every text has size 20, and the widths in the tests fit only that size. The language stays set
// in the font book after the call.
std::vector<std::string> Lines(std::string_view language, const std::string& text, float width,
                               AlignX align = AlignX::Center) {
    FontBook::Get().SetLanguage(language);
    TextStyle style;
    style.size = 20;
    style.alignX = align;
    TextLayout layout;
    layout.Set(text, style, {width, 0});
    std::vector<std::string> lines;
    for (int i = 0; i < layout.LineCount(); ++i) lines.push_back(layout.LineText(i));
    return lines;
}

}  // namespace

// A tag with a bad value stays, and so does the closing tag that belongs to it. An opening tag
// that is never closed still vanishes. In the damaged text, 0xff gives one replacement character
// and the cut-off sequence 0xe3 0x81 gives a second one.
TEST(Markup, ValidTagsVanishAndOthersStay) {
    const struct {
        const char *text, *shown;
    } cases[] = {
        {"<color=#ff0000>a</color>b", "ab"},
        {"<color=yellow><i>a</i></color>", "a"},
        {"<size=12>a</size><b>b</b>", "ab"},
        {"a < b > c", "a < b > c"},
        {"<color=#12>a</color>", "<color=#12>a</color>"},
        {"<x>a</x></i>", "<x>a</x></i>"},
        {"<color=#ff0000>open", "open"},
        {"<", "<"},
        {"\xff\xe3\x81", "\uFFFD\uFFFD"},  // Damaged UTF-8.
        {"\u1112\u1161\u11ab", "한"},      // The three letters of a Korean syllable.
    };
    for (const auto& [text, shown] : cases) EXPECT_EQ(PlainText(Read(text)), shown) << text;
}

TEST(Markup, TagsNestAndMayCloseInAnotherOrder) {
    const auto text = Read("a<color=#ff000080>b<i>c</color>d</i>e");
    // The checks below read up to index 4, so a wrong count has to end the test here.
    ASSERT_EQ(text.size(), 5u);
    EXPECT_FALSE(text[0].hasColor);
    EXPECT_TRUE(text[1].hasColor && !text[1].italic);
    // The last two digits of the color are its opacity: 0x80 is 128, and 128 / 255 is 0.502.
    EXPECT_NEAR(text[1].color.a, 0.5f, 0.01f);
    EXPECT_TRUE(text[2].hasColor && text[2].italic);
    // Closing the color ends only the color, although the italic tag was opened inside it and is
    // still open.
    EXPECT_TRUE(!text[3].hasColor && text[3].italic);
    EXPECT_FALSE(text[4].italic);
}

TEST(TextLayout, BreaksLinesByTheRulesOfEachLanguage) {
    using Expected = std::vector<std::string>;
    // The space at a break belongs to neither line. A zero-width space is different: it stays at
    // the end of its line, as the Japanese cases below show.
    EXPECT_EQ(Lines("en", "The hero fights on", 100), (Expected{"The hero", "fights on"}));
    EXPECT_EQ(Lines("ko", "영웅은 계속 싸웠어요", 120), (Expected{"영웅은 계속", "싸웠어요"}));
    // A break between sentences is better than lines of equal length.
    EXPECT_EQ(Lines("en", "Leave? All of it is saved.", 200), (Expected{"Leave?", "All of it is saved."}));
    EXPECT_EQ(Lines("ja", "登りましょう。同じ階はひとつもありません。", 320),
              (Expected{"登りましょう。", "同じ階はひとつもありません。"}));
    EXPECT_EQ(Lines("ja", "合計戦力が足りるように送る", 170), (Expected{"合計戦力が", "足りるように送る"}));
    EXPECT_EQ(Lines("ja", "稲妻が4回落ち、それぞれ250%のダメージ。", 225),
              (Expected{"稲妻が4回落ち、", "それぞれ250%の", "ダメージ。"}));
    // A number stays with its unit, and a zero-width space marks where a long word may break.
    EXPECT_EQ(Lines("en", "Opens a rift for 9 s: 143% damage every 0.75 s.", 225),
              (Expected{"Opens a rift for", "9 s: 143% damage", "every 0.75 s."}));
    EXPECT_EQ(Lines("tw", "箭雨每 0.25 秒落下", 112), (Expected{"箭雨每", "0.25 秒落下"}));
    EXPECT_EQ(Lines("ja", "パッシブ\u200Bスキルレベル", 150), (Expected{"パッシブ\u200B", "スキルレベル"}));
    // Lines break where a reader pauses, rather than within a word or at the space beside a number.
    EXPECT_EQ(Lines("tw", "旋轉 3 秒，每 0.5 秒造成 60% 傷害。", 280),
              (Expected{"旋轉 3 秒，", "每 0.5 秒造成 60% 傷害。"}));
    EXPECT_EQ(Lines("ja", "サーバーが混み合っています。", 240),
              (Expected{"サーバーが", "混み合っています。"}));
    EXPECT_EQ(Lines("ja", "先に登るのはブリキ\u200Bボットだ。", 200, AlignX::Left),
              (Expected{"先に登るのは", "ブリキ\u200Bボットだ。"}));
    EXPECT_EQ(Lines("ja", "とても小さく「痛い」と言う。", 220),
              (Expected{"とても小さく", "「痛い」と言う。"}));
    // An additional line is better than a split word.
    EXPECT_EQ(Lines("ja", "召喚獣が1体増える。召喚獣のダメージ+15%。", 205),
              (Expected{"召喚獣が1体増える。", "召喚獣の", "ダメージ+15%。"}));
    EXPECT_EQ(Lines("tw", "現在離開，這次的成績將不計算。要離開嗎？", 280, AlignX::Left),
              (Expected{"現在離開，", "這次的成績將不計算。", "要離開嗎？"}));
    // Small kana, prolonged sound marks and closing punctuation never begin a line; opening brackets never
    // end one.
    for (float width = 64; width < 260; width += 7) {
        for (const auto& [language, text] : {std::pair{"ja", "「ヒーロー」は、ずっと（戦って）いました。"},
                                             std::pair{"tw", "《英雄》，仍在「奮戰」。"}}) {
            std::string joined;
            for (const std::string& line : Lines(language, text, width)) {
                // The first and last character are read below, which an empty line doesn't have.
                ASSERT_FALSE(line.empty());
                const std::u32string characters = Text::Characters(line);
                EXPECT_EQ(std::u32string(U"」、。，）》ーっ").find(characters.front()), std::u32string::npos)
                    << line;
                EXPECT_EQ(std::u32string(U"「（《").find(characters.back()), std::u32string::npos) << line;
                joined += line;
            }
            // Neither text has spaces that a break could swallow, so the joined lines must give
            // exactly the text.
            EXPECT_EQ(joined, text);
        }
    }
}

TEST(TextLayout, SplitsAKatakanaWordOnlyIfNothingElseFits) {
    const std::string text = "敵が3体以上ならスキルダメージ上昇、クールタイム短縮";
    for (float width = 142; width < 400; width += 3) {
        for (const AlignX align : {AlignX::Left, AlignX::Center}) {
            std::string shown;
            // The slash after each line makes a split visible: a word broken in two has a slash
            // inside it and is no longer found.
            for (const std::string& line : Lines("ja", text, width, align)) shown += line + '/';
            // The number with its counter has to stay whole, just like the two katakana words. At
            // 142, the smallest width, each of them must still fit on one line.
            for (const char* word : {"3体", "スキルダメージ", "クールタイム"})
                EXPECT_NE(shown.find(word), std::string::npos) << shown;
        }
    }
    // Here the word doesn't fit, so it is split, and between its two parts rather than after as
    // many letters as the line holds.
    EXPECT_EQ(Lines("ja", "レベルアップ", 70), (std::vector<std::string>{"レベル", "アップ"}));
}

TEST(TextLayout, ASplitWordLeavesNoSingleLetterOnItsLastLine) {
    for (float width = 60; width < 130; width += 2) {
        const std::vector<std::string> lines = Lines("en", "Übermorgen", width);
        std::string joined;
        for (const std::string& line : lines) joined += line;
        EXPECT_EQ(joined, "Übermorgen");
        // The size is in bytes, but only the first letter takes more than one. A last line after a
        // split has plain letters only, so bytes and letters are the same there. An unsplit word
        // passes as well.
        EXPECT_GT(lines.back().size(), 1u) << width;
    }
}

TEST(TextLayout, ShrinksUntilItFitsAndSaysWhenItCannot) {
    TextStyle style;
    style.size = 40;
    style.minSize = 12;
    TextLayout layout;
    layout.Set("Adventurer's notebook", style, {160, 30});
    EXPECT_FALSE(layout.IsOverflowing());
    EXPECT_LT(layout.FontSize(), 40);
    // Half a unit is allowed for rounding.
    EXPECT_LE(layout.Size().x, 160.5f);
    layout.Set("Adventurer's notebook", style, {30, 10});
    EXPECT_TRUE(layout.IsOverflowing());
    // The text stops shrinking at minSize and is then reported as overflowing, rather than made
    // unreadably small.
    EXPECT_EQ(layout.FontSize(), 12);
    // The same layout is used again, so this shows that Set starts from the style's size and not
    // from the 12 reached before.
    layout.Set("OK", style, {160, 60});
    EXPECT_EQ(layout.FontSize(), 40);
}

TEST(TextLayout, AWordWiderThanItsAreaIsBrokenNotLost) {
    const auto lines = Lines("en", "Incomprehensibilities", 60);
    EXPECT_GT(lines.size(), 1u);
    std::string joined;
    for (const std::string& line : lines) joined += line;
    // No hyphen or other character is added at a break, so the lines join to the original word.
    EXPECT_EQ(joined, "Incomprehensibilities");
}

TEST(TextLayout, OnlyItsOwnLineBreaksSplitATextThatDoesntWrap) {
    const std::string text = "The first line\nand the second";
    EXPECT_EQ(Lines("en", text, 0).size(), 2u) << "a text wraps only in an area that has a width";
    TextLayout layout;
    // The width of 60 is too small for either line, but without wrapping it adds no breaks. The
    // layout keeps its two lines and reports the overflow.
    layout.Set(text, {.size = 20, .wrap = false}, {60, 0});
    EXPECT_EQ(layout.LineCount(), 2);
    EXPECT_TRUE(layout.IsOverflowing());
}

TEST(TextLayout, TheFontsHaveTheGlyphsOfEveryLanguage) {
    // A white square stands in for a missing character. There are two such squares, because letters and
    // ideographs are searched in different fonts first.
    const auto isMissing = [](char32_t character) {
        const FontGlyph glyph = FontBook::Get().FindGlyph(character);
        return std::ranges::any_of(std::array<char32_t, 2>{0x378, 0x2FFFF}, [&](char32_t unassigned) {
            const FontGlyph square = FontBook::Get().FindGlyph(unassigned);
            // An index has a meaning only within its face, so both must match before a glyph
            // counts as the square.
            return glyph.face == square.face && glyph.index == square.index;
        });
    };
    for (const char* language : {"en", "ko", "ja", "tw"}) {
        FontBook::Get().SetLanguage(language);
        // The whole string is checked in every language, so Hangul, for example, has to be found
        // in English and in Japanese too.
        for (char32_t c : std::u32string(U"Aжéłşőě가힣꿻あアー漢鬱骨▲▼▶→・＄￦￥€％「」…\u3000\u2003"))
            EXPECT_FALSE(isMissing(c)) << language << " U+" << std::hex << uint32_t(c);
    }
    // The same character is written differently in Japan and in Taiwan.
    FontBook::Get().SetLanguage("ja");
    const FontGlyph japanese = FontBook::Get().FindGlyph(U'骨');
    // The language changes what the next FindGlyph returns, so it must be set between the two
    // searches.
    FontBook::Get().SetLanguage("tw");
    const FontGlyph chinese = FontBook::Get().FindGlyph(U'骨');
    EXPECT_NE(japanese.index, chinese.index);
}

TEST(TextLayout, AQuickFrameLeavesSomeNewTextsToTheNextFrame) {
    // Each character drawn gives four vertices, so the count tells how many were drawn, and zero
    // means that the text was left out. Every call makes a new layout and painter, so only the
    // atlas remembers letters, and the fixed size of 33 lets it find them again.
    const auto countVertices = [](const char* text) {
        TextLayout layout;
        layout.Set(text, {.size = 33}, {});
        BatchPainter painter;
        painter.Begin(2000, 100);
        painter.SetSpace({1, 0, 0, -1, 0, 100}, 1);
        layout.Draw(painter, {}, {0, 0, 2000, 100}, {});
        painter.Finish();
        return painter.Vertices().size();
    };
    constexpr const char *alphabet = "abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ",
                         *digits = "0123456789";
    GlyphAtlas& atlas = GlyphAtlas::Get();
    // Letters left from earlier tests would not count as new and would spoil the numbers below.
    atlas.Clear();
    atlas.BeginFrame(true);
    EXPECT_EQ(countVertices(alphabet), 4u * 52)
        << "a text is drawn whole, even if it has more new letters than the frame allows";
    // The alphabet has used up what a quick frame allows, so the digits are left out as a whole
    // and not drawn in part.
    EXPECT_EQ(countVertices(digits), 0u);
    EXPECT_EQ(countVertices("Known"), 4u * 5) << "its letters have already been drawn";
    // A new frame has a new allowance, so the digits left out before now appear, all ten of them.
    atlas.BeginFrame(true);
    EXPECT_EQ(countVertices(digits), 4u * 10);
    // After clearing, both texts are new again, and this time they have to appear in the same
    // frame.
    atlas.Clear();
    atlas.BeginFrame(false);
    for (const char* text : {alphabet, digits})
        EXPECT_GT(countVertices(text), 0u) << "only quick frames leave out texts";
}

TEST(TextLayout, NoTextFillsTheGraphicsMemory) {
    GlyphAtlas& atlas = GlyphAtlas::Get();
    std::set<const DeviceTexture*> pages;
    const auto drawInManySizes = [&](int first) {
        // Sizes go up by a quarter of a pixel, from 25 to 524.75, so one letter becomes 2000
        // different glyphs.
        for (int size = first; size < first + 2000; ++size) {
            const GlyphStyle style{.fontPixels = float(size) / 4};
            // The set counts a page once, however many glyphs are on it.
            pages.insert(atlas.FindOrDraw(FontBook::Get().FindGlyph(U'W'), style)->page);
        }
    };
    atlas.Clear();
    atlas.BeginFrame(false);
    drawInManySizes(100);
    EXPECT_LE(pages.size(), 130u);
    atlas.BeginFrame(false);
    // After a frame that asked for so much, the next one must still find room for a large glyph.
    EXPECT_NE(atlas.FindOrDraw(FontBook::Get().FindGlyph(U'W'), {.fontPixels = 500})->page, nullptr);
    // The atlas is shared, so the many large glyphs are removed before other tests use it.
    atlas.Clear();
}
