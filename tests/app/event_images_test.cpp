#include "session/net/event_images.h"
#include "engine/base/files.h"
#include "tests/app/game_fixture.h"

namespace {

// Returns a BMP file with one gray pixel. The game recognizes it by its content, whatever its name is.
const std::string Picture(char shade) {
    std::string file = "BM";
    const auto number = [&file](uint32_t value, int bytes = 4) {
        for (int i = 0; i < bytes; ++i) file += char(value >> (8 * i));
    };
    for (uint32_t value : {58u, 0u, 54u, 40u, 1u, 1u}) number(value);
    number(1, 2);
    number(24, 2);
    for (uint32_t value : {0u, 4u, 0u, 0u, 0u, 0u}) number(value);
    return file + std::string(3, shade) + '\0';
}

class EventImagesTest : public GameFixture {};

TEST_F(EventImagesTest, ImagesAreDownloadedOnceAndAgainAfterAChange) {
    options.downloadsFolder = folder / "downloads";
    std::filesystem::create_directories(folder / "downloads/event");
    const auto builtContent =
        std::filesystem::canonical("/proc/self/exe").parent_path().parent_path() / "content";
    for (const char* text : {"Localization.xml", "BanWord.xml"})
        std::filesystem::copy(builtContent / text, folder / "downloads" / text);
    const std::string picture = folder / "downloads/event/summer.png";
    ASSERT_TRUE(Files::Write(picture, Picture('a')));
    Open();
    ReachTerms();

    int shown = 0;
    const auto countShownImages = [&shown](const std::string& name) {
        shown = 0;
        constexpr bool force = false;
        EventImages::Instance().Update(force);
        Run(0.2);
        EventImages::Instance().RequestImage(name, [&shown](const SpriteRef& sprite) {
            EXPECT_EQ(sprite->size.x, 1);
            ++shown;
        });
        Run(1);
        return shown;
    };
    EXPECT_EQ(countShownImages("summer.png"), 1);
    SetFault({.path = "event/summer.png", .status = 404, .body = "x"});
    EXPECT_EQ(countShownImages("summer.png"), 1);  // From the device's copy.
    client.Server().SetFaults({});
    ASSERT_TRUE(Files::Write(picture, Picture('b')));
    EXPECT_EQ(countShownImages("summer.png"), 2);  // The device's copy at once, then the new one.
    EXPECT_EQ(countShownImages("../saves/default.save"), 0);
    EXPECT_EQ(countShownImages("winter.png"), 0);
}

}  // namespace
