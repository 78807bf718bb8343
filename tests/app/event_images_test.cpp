/*
 * Puts a picture into the local server's downloads folder, then counts how often a request for it
 * calls back as the server's file stays, fails or changes.
 */
#include "session/net/event_images.h"
#include "engine/art/picture.h"
#include "tests/app/game_fixture.h"

namespace {

class EventImagesTest : public GameFixture {};

TEST_F(EventImagesTest, ImagesAreDownloadedOnceAndAgainAfterAChange) {
    options.downloadsFolder = folder / "downloads";
    std::filesystem::create_directories(folder / "downloads/event");
    // Follows the link to the running test program and goes two folders up: build/bin/test gives
    // build/content.
    const auto builtContent =
        std::filesystem::canonical("/proc/self/exe").parent_path().parent_path() / "content";
    for (const char* text : {"Localization.xml", "BanWord.xml"})
        std::filesystem::copy(builtContent / text, folder / "downloads" / text);
    const std::string picture = folder / "downloads/event/summer.png";
    ASSERT_TRUE(SavePng(Picture(1, 1), picture));
    Open();
    ReachTerms();

    // Lives outside the lambda because callbacks keep a reference to it and may come after the
    // lambda has returned.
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
    // Still one pixel wide, so the size check holds for both the old and the new picture.
    ASSERT_TRUE(SavePng(PlaceholderPicture(1, 1), picture));
    EXPECT_EQ(countShownImages("summer.png"), 2);  // The device's copy at once, then the new one.
    // A name that leads out of the folder brings no callback.
    EXPECT_EQ(countShownImages("../saves/default.save"), 0);
    EXPECT_EQ(countShownImages("winter.png"), 0);
}

}  // namespace
