/*
 * Writes small art folders to a temporary place, lets ArtFolder turn their descriptions and SVG
 * shapes into atlases or pictures, and checks single pixels, sizes and messages. Most tests go
 * through Load, which writes the atlas description, draws it and keeps the drawing errors for the
 * test to inspect. Two kinds of failure are told apart: a faulty description makes loading fail
 * with `error`, while a shape that can't be drawn leaves the load successful and adds an entry to
 * Errors(). The last tests check the page packer alone and then the game's own art.
 */
#include "engine/art/art_folder.h"

#include <fmt/format.h>
#include <gtest/gtest.h>
#include <unistd.h>

#include <algorithm>
#include <array>
#include <filesystem>

#include "engine/art/atlas_data.h"
#include "engine/art/page_packer.h"
#include "engine/art/picture.h"
#include "engine/base/files.h"

namespace fs = std::filesystem;

namespace {

// An 8 by 8 square that takes the palette's "main" colour, or blue if no palette gives one.
constexpr const char* Square =
    R"x(<svg xmlns="http://www.w3.org/2000/svg" width="8" height="8">
         <path d="M0 0h8v8h-8z" fill="var(--main, #0000ff)"/></svg>)x";

// Each test has an art folder of its own.
class ArtFolderTest : public testing::Test {
protected:
    // The process id keeps test programs that run at the same time out of each other's folders.
    // Removing the folder first clears what an aborted run with the same id may have left.
    void SetUp() override {
        folder = (fs::temp_directory_path() / ("art_test_" + std::to_string(getpid()))).string();
        fs::remove_all(folder);
        WriteFile("palettes.xml",
                  R"(<palettes><palette name="red1" main="#ff0000"/><palette name="red2" main="#800000"/>
                               </palettes>)");
        WriteFile("shapes/square.svg", Square);
    }
    void TearDown() override { fs::remove_all(folder); }

    // The name is relative to `folder` and may contain "..", which some tests use to put files
    // beside or above the art folder.
    void WriteFile(const std::string& name, std::string_view text) {
        fs::create_directories(fs::path(folder + "/" + name).parent_path());
        ASSERT_TRUE(Files::Write(folder + "/" + name, text));
    }

    // Builds a new ArtFolder on each call, so nothing held in memory carries over from one load to
    // the next. Only files do, including those in `cache` once a test has set it.
    AtlasData Load(std::string_view atlas, float scale = 1) {
        WriteFile("atlases/test.xml", atlas);
        AtlasData data;
        ArtFolder art(folder, cache);
        EXPECT_TRUE(art.LoadAtlas("test", scale, data, error)) << error;
        // Copied because `art` ends with this function.
        artErrors = art.Errors();
        return data;
    }

    // Reads a pixel counted from the sprite's upper left corner on its page, so -1 or the sprite's
    // width reaches into the padding around it. An unknown name gives -1 in all four channels,
    // which equals no real colour and makes the comparison fail.
    static std::array<int, 4> Pixel(const AtlasData& data, std::string_view name, int x = 0, int y = 0) {
        const auto entry = std::ranges::find(data.entries, name, &AtlasEntry::name);
        if (entry == data.entries.end()) return {-1, -1, -1, -1};
        const Picture page = data.pages[size_t(entry->page)].Unpacked();
        const uint8_t* pixel = page.At(entry->x + x, entry->y + y);
        return {pixel[0], pixel[1], pixel[2], pixel[3]};
    }

    std::string folder, cache, error;
    std::vector<std::string> artErrors;
};

using Rgba = std::array<int, 4>;

TEST_F(ArtFolderTest, DrawsInThePalettesColorOrTheDefaultOne) {
    // The number goes into both the name and the palette, so "s1" is drawn with "red1" and "s2"
    // with "red2". "to" is included in the range, and nothing follows it.
    const AtlasData data = Load(R"(<atlas><sprite name="plain" shape="square"/>
                                   <series name="s{}" from="1" to="2" shape="square" palette="red{}"/></atlas>)");
    EXPECT_EQ(Pixel(data, "plain"), (Rgba{0, 0, 255, 255}));
    EXPECT_EQ(Pixel(data, "s1"), (Rgba{255, 0, 0, 255}));
    EXPECT_EQ(Pixel(data, "s2"), (Rgba{128, 0, 0, 255}));
    EXPECT_EQ(std::ranges::count(data.entries, "s3", &AtlasEntry::name), 0);
}

TEST_F(ArtFolderTest, AUseElementMayReplaceThePalettesColors) {
    WriteFile("shapes/two.svg", R"x(
        <svg width="16" height="8">
          <defs><path id="a" d="M0 0h8v8h-8z" fill="var(--main, #fff)"/></defs>
          <use href="#a"/><use href="#a" x="8" style="--main: #00ff00"/>
        </svg>)x");
    const AtlasData data = Load(R"(<atlas><sprite name="a" shape="two" palette="red1"/></atlas>)");
    // Both halves use the same path. The left one keeps the palette's red, while the style of the
    // second "use" sets its own green from x = 8 on.
    EXPECT_EQ(Pixel(data, "a", 3, 3), (Rgba{255, 0, 0, 255}));
    EXPECT_EQ(Pixel(data, "a", 12, 3), (Rgba{0, 255, 0, 255}));
}

TEST_F(ArtFolderTest, UsesDrawingsBesideTheArtFolderButNoneFartherOut) {
    const std::string outer = folder;
    folder = outer + "/content/art";
    // From content/art/shapes, "../../parts.svg" leads to content/parts.svg, which is allowed, and
    // "../../../far.svg" leads one folder higher, which isn't.
    WriteFile("shapes/one.svg", R"x(
        <svg width="16" height="8">
          <defs><linearGradient id="a"><stop stop-color="#ff0000"/><stop offset="1" stop-color="#ff0000"/></linearGradient></defs>
          <path d="M0 0h8v8h-8z" fill="url(#a)"/>
          <use href="../../parts.svg#a" x="8" y="0" width="8" height="8" style="--main: #00ff00"/>
        </svg>)x");
    WriteFile("shapes/far.svg", R"(<svg width="8" height="8"><use href="../../../far.svg#a"/></svg>)");
    // This drawing exists, but it lies outside of "content", the folder around the art folder.
    WriteFile("../../far.svg",
              R"(<svg><symbol id="a" viewBox="0 0 1 1"><path d="M0 0h1v1h-1z"/></symbol></svg>)");
    // The id "a" is used for a gradient in one.svg and for both a gradient and a symbol here. Each
    // reference must find the right kind in its own file: the left half comes out red and the
    // right half green.
    WriteFile("../parts.svg", R"x(
        <svg>
          <defs><linearGradient id="a"><stop stop-color="var(--main)"/><stop offset="1" stop-color="var(--main)"/></linearGradient></defs>
          <symbol id="a" viewBox="-1 -1 2 2"><path d="M-1-1h2v2h-2z" fill="url(#a)"/></symbol>
        </svg>)x");
    const AtlasData data =
        Load(R"(<atlas><sprite name="a" shape="one"/><sprite name="far" shape="far"/></atlas>)");
    EXPECT_EQ(Pixel(data, "a", 3, 3), (Rgba{255, 0, 0, 255}));
    EXPECT_EQ(Pixel(data, "a", 12, 4), (Rgba{0, 255, 0, 255}));
    ASSERT_EQ(artErrors.size(), 1u);
    EXPECT_NE(artErrors[0].find("far.svg: can't be read"), std::string::npos) << artErrors[0];
    // TearDown removes `folder`, so it has to name the outermost one again.
    folder = outer;
}

TEST_F(ArtFolderTest, NamesTheSpritesOfASeries) {
    // "{Value}" is replaced by the word alone. Its number, here 4, doesn't appear in the name.
    const AtlasData data = Load(R"(<atlas><series name="{+500}" values="square square" shape="{value}"/>
                                   <series name="big{Value}" values="square" from="4" shape="square"/></atlas>)");
    for (const char* name : {"501", "502", "bigSquare"})
        EXPECT_EQ(std::ranges::count(data.entries, name, &AtlasEntry::name), 1) << name;
}

TEST_F(ArtFolderTest, KeepsThePivotAndTheSizeAndBorderInPoints) {
    const AtlasData data = Load(
        R"(<atlas><sprite name="a" shape="square" size="20 10" pivot="0 1" border="1 2 3 4"/></atlas>)", 2);
    const AtlasEntry& entry = data.entries.at(0);
    // At scale 2 the 20 by 10 points become 40 by 20 pixels. The size in points and the border
    // aren't scaled.
    EXPECT_EQ(std::pair(entry.width, entry.height), std::pair(40, 20));
    EXPECT_EQ(std::pair(entry.pointsWide, entry.pointsHigh), std::pair(20.f, 10.f));
    EXPECT_EQ(std::pair(entry.pivotX, entry.pivotY), std::pair(0.f, 1.f));
    EXPECT_EQ(entry.border, (std::array<float, 4>{1, 2, 3, 4}));
}

TEST_F(ArtFolderTest, DrawsLayersOverEachOtherAndTheEdgeIntoThePadding) {
    WriteFile("shapes/half.svg",
              R"(<svg width="16" height="8"><path d="M0 0h8v8h-8z" fill="#00ff00"/></svg>)");
    const AtlasData data = Load(R"(<atlas><sprite name="a" shape="square" size="16 16">
                                   <layer shape="square" palette="red1" rect="8 8 8 8"/></sprite>
                                   <sprite name="mirrored" size="16 8"><layer shape="half" mirrored="true"/></sprite></atlas>)");
    // The blue square fills all 16 by 16 points, and the red layer covers the lower right quarter
    // from 8, 8 on. The pixels at -1 and 16 lie outside the sprite and repeat the colour of the
    // nearest corner.
    EXPECT_EQ(Pixel(data, "a", 7, 7), (Rgba{0, 0, 255, 255}));
    EXPECT_EQ(Pixel(data, "a", 8, 8), (Rgba{255, 0, 0, 255}));
    EXPECT_EQ(Pixel(data, "a", -1, -1), (Rgba{0, 0, 255, 255}));
    EXPECT_EQ(Pixel(data, "a", 16, 16), (Rgba{255, 0, 0, 255}));
    // The shape is filled on its left half only, so after mirroring x = 3 is clear and x = 12 is
    // green.
    EXPECT_EQ(Pixel(data, "mirrored", 3, 3)[3], 0);
    EXPECT_EQ(Pixel(data, "mirrored", 12, 3), (Rgba{0, 255, 0, 255}));
}

TEST_F(ArtFolderTest, PicturesThatAreDrawnTogetherShareAPage) {
    // The doubled braces come out of fmt::format as "{}", which the series then replaces by its
    // number. The single pair takes the attribute.
    const auto pages = [this](const char* attribute) {
        return Load(fmt::format(
                        R"(<atlas{}><series name="{{}}" from="1" to="50" shape="square" size="100 100"/>
                                   </atlas>)",
                        attribute))
            .pages.size();
    };
    EXPECT_EQ(pages(""), 4u);  // An ordinary page has space for 16 of the 50 pictures.
    // "together" lets a page grow beyond the ordinary size, so that all 50 pictures fit on it.
    EXPECT_EQ(pages(R"( together="true")"), 1u);
}

TEST_F(ArtFolderTest, ShowsACheckerboardForWhatCannotBeDrawn) {
    WriteFile("shapes/torn.svg", "<svg width=\"8\"\nheight=\"8\"><path d=");
    const AtlasData data = Load(R"(<atlas>
        <sprite name="missing" shape="nothing"/>
        <sprite name="torn" shape="torn"/>
        <sprite name="outside" shape="../../secret"/>
        <sprite name="good" shape="square"/></atlas>)");
    // The pixel at 0, 0 belongs to a magenta field of the checkerboard. A sprite that can't be
    // drawn doesn't keep the others in the atlas from being drawn.
    for (const char* name : {"missing", "torn", "outside"}) {
        EXPECT_EQ(Pixel(data, name), (Rgba{255, 0, 255, 255})) << name;
    }
    EXPECT_EQ(Pixel(data, "good"), (Rgba{0, 0, 255, 255}));
    ASSERT_EQ(artErrors.size(), 3u);
    EXPECT_NE(artErrors[0].find("test.xml, line 2: shape \"nothing\""), std::string::npos) << artErrors[0];
}

// These mistakes are in the description itself, so LoadAtlas returns false, and the message names
// the file and in most cases the line.
TEST_F(ArtFolderTest, TellsWhereADescriptionIsWrong) {
    const struct {
        const char *text, *expected;
    } cases[] = {
        {"<atlas>\n<sprite name=\"a\" shape=\"square\"></atlas>", "line 2"},
        {"<atlas>\n\n<sprite name=\"a\" shape=\"square\" size=\"12\"/></atlas>", "line 3: size=\"12\""},
        {"<atlas><sprite name=\"a\" shape=\"square\" sise=\"1 2\"/></atlas>",
         "line 1: unknown attribute sise"},
        {"<atlas><sprite name=\"a\"/></atlas>", "\"a\" has no shape"},
        {"<atlas><sprite name=\"a\" shape=\"b\"/>\n<sprite name=\"a\" shape=\"b\"/></atlas>",
         "line 2: \"a\" is there twice"},
        {"<atlas><series name=\"a{}\" from=\"3\" shape=\"b\"/></atlas>", "a series needs"},
    };
    for (const auto& wrong : cases) {
        WriteFile("atlases/test.xml", wrong.text);
        AtlasData data;
        // Otherwise the message of the previous case could satisfy the checks of this one.
        error.clear();
        EXPECT_FALSE(ArtFolder(folder).LoadAtlas("test", 1, data, error)) << wrong.text;
        EXPECT_NE(error.find("atlases/test.xml"), std::string::npos) << error;
        EXPECT_NE(error.find(wrong.expected), std::string::npos) << error;
    }
}

TEST_F(ArtFolderTest, NamesCannotLeaveTheFolder) {
    // This file exists just outside "pictures", so "../secret" is refused for where it leads and
    // not because nothing is there. Likewise "inside/" fails although "inside" is found.
    WriteFile("secret.svg", Square);
    WriteFile("pictures/inside.svg", Square);
    ArtFolder art(folder);
    AtlasData picture;
    AtlasData data;
    EXPECT_TRUE(art.Has("inside"));
    for (const char* name : {"../secret", "/etc/passwd", "", "a/../../secret", "inside/"}) {
        EXPECT_FALSE(art.Has(name)) << name;
        EXPECT_FALSE(art.LoadPicture(name, 1, picture, error)) << name;
        EXPECT_FALSE(art.LoadAtlas(name, 1, data, error)) << name;
    }
}

TEST_F(ArtFolderTest, APictureThatIsShownSmallerGetsFewerPixels) {
    WriteFile("pictures/field.xml", R"(<sprite size="100 40" detail="0.5" shape="square"/>)");
    AtlasData data;
    ASSERT_TRUE(ArtFolder(folder).LoadPicture("field", 3, data, error)) << error;
    EXPECT_EQ(data.pages.at(0).width, 150);  // 100 points, with 3 pixels each, shown at half the size.
    // "detail" lowers the number of pixels only. The picture keeps its size in points, so its
    // layout doesn't change.
    EXPECT_EQ(data.entries.at(0).pointsWide, 100);
}

TEST_F(ArtFolderTest, UsesCachedPagesUntilAnInputChangesOrTheirFileIsDamaged) {
    cache = folder + "/cache";
    const char* atlas = R"(<atlas><sprite name="a" shape="square" border="1 2 3 4" size="30 20"/></atlas>)";
    const AtlasData drawn = Load(atlas);
    const std::string file = cache + "/" + Files::List(cache).at(0);
    // An unchanged time of writing shows that the second Load left the file as it was.
    const auto written = fs::last_write_time(file);
    const AtlasData read = Load(atlas);
    EXPECT_EQ(fs::last_write_time(file), written) << "the second time the atlas comes from the cache";
    ASSERT_EQ(read.pages.size(), 1u);
    EXPECT_EQ(read.pages[0].Unpacked().rgba, drawn.pages[0].Unpacked().rgba);
    // Borders and names have to survive in the file too, not just the pixels.
    EXPECT_EQ(read.entries.at(0).border, drawn.entries.at(0).border);
    EXPECT_EQ(read.entries.at(0).name, "a");

    WriteFile("shapes/square.svg",
              R"(<svg width="8" height="8"><path d="M0 0h8v8h-8z" fill="#00ff00"/></svg>)");
    // The atlas description is the same as before, so it is the changed shape file alone that must
    // make the cached page outdated.
    EXPECT_EQ(Pixel(Load(atlas), "a", 15, 10), (Rgba{0, 255, 0, 255}));

    std::string bytes;
    ASSERT_TRUE(Files::Read(file, bytes));
    // The cuts take off the last byte, leave 40 or 3 bytes, or leave nothing. Each one starts from
    // the whole content in `bytes`, and each time the sprite must come out right all the same.
    for (const size_t size : {bytes.size() - 1, size_t(40), size_t(3), size_t(0)}) {
        ASSERT_TRUE(Files::Write(file, bytes.substr(0, size)));
        EXPECT_EQ(Pixel(Load(atlas), "a", 15, 10), (Rgba{0, 255, 0, 255}))
            << "cache file cut after " << size << " bytes";
    }
}

TEST_F(ArtFolderTest, PlacesShapesByTheirFootAndWrapsThemAtTheEdge) {
    // The foot is the middle of the shape's lower edge. At twice its size the first square spans x
    // from -8 to 8 and y from 4 to 20, and the second spans x from 42 to 58. What lies left of 0
    // wraps to 92 to 100.
    WriteFile("pictures/field.xml", R"(<sprite size="100 40" finest="2">
        <layer shape="square" foot="0 20" every="50" scale="2"/></sprite>)");
    // The squares are 16 points wide and stand at 0 and 50. The left half of the first one appears at the
    // right edge.
    ArtFolder art(folder);
    for (const float scale : {1.f, 3.f}) {
        AtlasData data;
        ASSERT_TRUE(art.LoadPicture("field", scale, data, error)) << error;
        const Picture picture = data.pages.at(0).Unpacked();
        // "finest" caps the scale, so asking for 3 pixels per point gives 2 and a width of 200.
        const float drawnScale = std::min(scale, 2.f);
        EXPECT_EQ(picture.width, 100 * drawnScale);
        // Takes points and converts them to pixels, so the same places can be checked at either
        // scale.
        const auto filled = [&](float x, float y) {
            return picture.At(int(x * drawnScale), int(y * drawnScale))[3] == 255;
        };
        for (const float x : {1.f, 43.f, 57.f, 93.f, 99.f}) EXPECT_TRUE(filled(x, 19) && filled(x, 5)) << x;
        EXPECT_FALSE(filled(1, 21) || filled(1, 3) || filled(10, 10) || filled(60, 10) || filled(90, 10));
    }
}

TEST_F(ArtFolderTest, ShowsFiguresAsTheyStand) {
    const std::string outer = folder;
    // Skeletons are looked up beside the art folder, so the art folder moves one level down to
    // keep them inside this test's own folder.
    folder = outer + "/art";
    WriteFile("../skeletons/parts/blocks.svg", R"x(
        <svg><symbol id="block" viewBox="-10 -10 20 20"><path d="M-10-10h20v20h-20z" fill="var(--main,#0000ff)"/></symbol></svg>)x");
    WriteFile("../skeletons/body/tower.xml", R"(
        <skeleton parts="blocks">
          <bone name="root" at="30 0"><bone name="top" at="0 20"/></bone>
          <slot name="root" drawing="block"/><slot name="top" drawing="block"/>
        </skeleton>)");
    // Takes over bones and slots from body/tower, then moves "top" to the right and sets the
    // colour. With the base's position the blocks would stand in one column. Bones count y
    // upwards, so "top" ends up in the upper part of the picture.
    WriteFile("../skeletons/mon/1.xml", R"(
        <skeleton base="body/tower">
          <colours main="#00ff00"/><bone name="top" at="20 20"/><slot name="more" bone="top" drawing=""/>
        </skeleton>)");
    const AtlasData data = Load(R"(<atlas><sprite name="a" shape="figure/mon/1" size="92 92"/>
                                          <sprite name="b" shape="figure/mon/2"/></atlas>)");
    // One block is at the lower left and one at the upper right, with a margin around both.
    EXPECT_EQ(Pixel(data, "a", 10, 80), (Rgba{0, 255, 0, 255}));
    EXPECT_EQ(Pixel(data, "a", 80, 10), (Rgba{0, 255, 0, 255}));
    EXPECT_EQ(Pixel(data, "a", 10, 10)[3], 0);
    EXPECT_EQ(Pixel(data, "a", 1, 90)[3], 0);
    // "mon/2" has no file, which is reported once while "mon/1" is still drawn.
    ASSERT_EQ(artErrors.size(), 1u);
    EXPECT_NE(artErrors[0].find("mon/2.xml: can't be read"), std::string::npos) << artErrors[0];
    folder = outer;
}

TEST_F(ArtFolderTest, ScattersShapesWithoutOverlapAndAlikeForTheSameSeed) {
    // Writes the description with the given seed and draws it with a new ArtFolder, so equal
    // pictures can't come from one that was kept in memory.
    const auto draw = [&](int seed) {
        WriteFile("pictures/field.xml",
                  R"(<sprite size="400 400"><scatter shape="square" count="16" seed=")" +
                      std::to_string(seed) + R"(" rect="0 208 400 192"/></sprite>)");
        AtlasData data;
        EXPECT_TRUE(ArtFolder(folder).LoadPicture("field", 1, data, error)) << error;
        return data.pages.at(0).Unpacked();
    };
    const Picture picture = draw(1);
    EXPECT_EQ(picture.rgba, draw(1).rgba);
    EXPECT_NE(picture.rgba, draw(2).rgba);
    // The squares are 8 points high and stand on points of the rectangle, so none begins above y = 200.
    int filled = 0, above = 0;
    for (int y = 0; y < 400; ++y)
        for (int x = 0; x < 400; ++x)
            if (picture.At(x, y)[3] > 0) ++(y < 200 ? above : filled);
    EXPECT_EQ(above, 0);
    // An overlap would leave fewer than 16 * 64 = 1024 filled pixels.
    EXPECT_EQ(filled, 16 * 8 * 8);  // No square covers another.
}

TEST(PagePacker, PlacesEverythingWithoutOverlap) {
    std::vector<PackedRect> rects;
    // Gives widths from 5 to 94 and heights from 5 to 124 in a mixed but fixed order.
    for (int i = 0; i < 300; ++i) rects.push_back({5 + i * 37 % 90, 5 + i * 53 % 120});
    rects.push_back({700, 20});  // It is longer than a page.
    // PackPages writes the page and position into each rectangle and returns the page sizes. 512
    // is no strict limit: the rectangle of 700 must still get a page that holds it.
    const std::vector<PageSize> pages = PackPages(rects, 512);
    std::vector<std::vector<bool>> usedPixels;
    for (const PageSize& page : pages) usedPixels.emplace_back(size_t(page.width * page.height));
    for (const PackedRect& rect : rects) {
        const PageSize page = pages.at(size_t(rect.page));
        ASSERT_TRUE(rect.x + rect.width <= page.width && rect.y + rect.height <= page.height);
        for (int y = rect.y; y < rect.y + rect.height; ++y) {
            for (int x = rect.x; x < rect.x + rect.width; ++x) {
                // An element of vector<bool> is returned as a proxy, so setting this `auto`
                // variable marks the pixel in `usedPixels` itself.
                auto pixel = usedPixels[size_t(rect.page)][size_t(y * page.width + x)];
                ASSERT_FALSE(pixel);
                pixel = true;
            }
        }
    }
}

// The game's own art: every atlas and picture loads, and nothing that they name is missing.
TEST(GameArt, IsComplete) {
    const std::string folder = std::string(SOURCE_FOLDER) + "/content/art";
    ArtFolder art(folder);
    std::string error;
    for (const std::string& file : Files::List(folder + "/atlases", ".xml")) {
        AtlasData data;
        // The low scale means fewer pixels to draw, which is enough to find missing names.
        EXPECT_TRUE(art.LoadAtlas(fs::path(file).stem().string(), 0.5f, data, error)) << error;
        EXPECT_FALSE(data.entries.empty()) << file;
    }
    for (const auto& entry : fs::recursive_directory_iterator(folder + "/pictures")) {
        if (!entry.is_regular_file()) continue;
        AtlasData picture;
        // The key is the path below "pictures" without its extension, so subfolders stay part of
        // it, as in "bg/" below.
        const std::string key = fs::relative(entry.path(), folder + "/pictures").replace_extension().string();
        // Stops the test on failure, because pages[0] is read next.
        ASSERT_TRUE(art.LoadPicture(key, 0.125f, picture, error)) << error;
        EXPECT_TRUE(picture.pages[0].opaque || !key.starts_with("bg/"))
            << key << " fills the screen, so it should be opaque";
    }
    // Shapes that couldn't be drawn don't make a load fail, so they are reported here, one failure
    // for each.
    for (const std::string& artError : art.Errors()) ADD_FAILURE() << artError;
}

}  // namespace
