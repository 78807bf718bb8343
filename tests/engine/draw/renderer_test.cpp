/*
 * Checks what becomes of a scene on its way through the renderer. RendererTest works without a
 * window: its tests step the World and look at the vertices of BuildFrame, at loaded pictures and
 * at the gathered errors. PixelTest adds a hidden window, in which Draw takes a screenshot and At
 * reads its pixels. The world, the pictures, the light, the log's sink and the clock are shared by
 * the whole process, so the fixtures set them up anew for a test and take them down in the
 * opposite direction.
 */
#include "engine/draw/renderer.h"

#include <SDL.h>
#include <SDL_image.h>
#include <gtest/gtest.h>
#include <sys/resource.h>

#include <charconv>

#ifdef __SANITIZE_ADDRESS__
#include <sanitizer/lsan_interface.h>
#endif

#include "engine/art/picture.h"
#include "engine/base/clock.h"
#include "engine/base/files.h"
#include "engine/base/log.h"
#include "engine/draw/banded_texture.h"
#include "engine/draw/batch_painter.h"
#include "engine/draw/camera.h"
#include "engine/draw/drawable.h"
#include "engine/draw/particles.h"
#include "engine/draw/screen.h"
#include "engine/draw/text_layout.h"
#include "engine/scene/world.h"
#include "engine/ui/graphics.h"
#include "engine/ui/popup_animation.h"
#include "tests/engine/scene/allocations.h"

namespace {

// Gets warnings as well as errors, in the order in which they were logged, so tests can check
// their number too.
std::vector<std::string> errors;

// The picture is plain white, so in full light the sprite appears in exactly the given color. The
// view belongs to its object in the scene, so callers only borrow the pointer.
SpriteView* AddSprite(const char* name, Vec3 position, const Color& color) {
    auto* view = World::SceneRoot()->AddChild(name)->Add<SpriteView>();
    view->object->SetPosition(position);
    view->sprite = Pictures::WhiteSprite();
    view->object->SetScale(50);  // The sprite is two units wide.
    view->color = color;
    return view;
}

class RendererTest : public testing::Test {
protected:
    void SetUp() override {
        // Virtual time makes the tests independent of how long the machine takes for a frame.
        Clock::UseVirtual(Clock::UtcNow());
        World::Reset();
        Light::Reset();
        errors.clear();
        Log::SetSink([](LogLevel level, std::string_view text) {
            if (level >= LogLevel::Warning) errors.emplace_back(text);
        });
        Screen::Resize(400, 200);
        Pictures::Open("content/art", "");
        Particles::SetFolder("content/effects");
        camera = World::SceneRoot()->AddChild("camera")->Add<Camera>();
        // Ten units fill the height of 200 pixels, so a unit has 20 pixels and 20 units fit
        // across.
        camera->halfHeight = 5;
    }
    void TearDown() override {
        // The objects go first, as their views hold sprites of the pictures that are closed next.
        World::Reset();
        Pictures::Close();
        Log::SetSink(nullptr);
        Clock::UseDeviceClock();
    }
    Camera* camera = nullptr;
};

// Graphics drivers leave memory behind when they are unloaded; that is no leak of ours.
#ifdef __SANITIZE_ADDRESS__
using DriverLeaks = __lsan::ScopedDisabler;
#else
// Without the sanitizer there is nothing to switch off, but the fixture's member still needs a
// type.
struct DriverLeaks {};
#endif

// Really draws, into a picture off the screen.
class PixelTest : public RendererTest {
protected:
    void SetUp() override {
        // SDL chooses its driver while the video system starts, so the hint must come before that.
        SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
        ASSERT_EQ(SDL_InitSubSystem(SDL_INIT_VIDEO), 0) << SDL_GetError();
        window = SDL_CreateWindow("test", 0, 0, 400, 200, SDL_WINDOW_HIDDEN);
        std::string error;
        // The renderer is open before the base class opens the pictures and builds the scene.
        // TearDown closes it only after both are gone, and then destroys the window it draws into.
        ASSERT_TRUE(Renderer::Open(window, error)) << error;
        RendererTest::SetUp();
    }
    void TearDown() override {
        if (picture) SDL_FreeSurface(picture);
        RendererTest::TearDown();
        Renderer::Close();
        // GoogleTest runs TearDown even after a fatal failure in SetUp, so there may be no window.
        if (window) SDL_DestroyWindow(window);
        SDL_QuitSubSystem(SDL_INIT_VIDEO);
    }
    // Takes the way through a PNG file, which keeps colors exactly, and converts the result to
    // three bytes for each pixel, as At expects. The picture stays until the next call replaces
    // it.
    void Draw() {
        const std::string file = testing::TempDir() + "pixels.png";
        ASSERT_TRUE(Renderer::SaveScreenshot(file));
        SDL_Surface* read = IMG_Load(file.c_str());
        ASSERT_NE(read, nullptr);
        // SDL accepts null here, which is what the first call passes.
        SDL_FreeSurface(picture);
        picture = SDL_ConvertSurfaceFormat(read, SDL_PIXELFORMAT_RGB24, 0);
        SDL_FreeSurface(read);
    }
    // Needs an earlier Draw. Rows are pitch bytes apart, which can be more than three times the
    // width. Red ends up in the highest byte, so results compare directly with colors written as
    // 0xff0000. y counts from the top.
    uint32_t At(int x, int y) const {
        const auto* pixel = static_cast<const uint8_t*>(picture->pixels) + y * picture->pitch + x * 3;
        return uint32_t(pixel[0] << 16 | pixel[1] << 8 | pixel[2]);
    }
    // As a member it lives from before SetUp until after TearDown, so it also covers what the
    // driver allocates while the renderer opens and closes.
    DriverLeaks driverLeaks;
    SDL_Window* window = nullptr;
    SDL_Surface* picture = nullptr;
};

}  // namespace

TEST_F(PixelTest, AScreenshotHasTheFormatOfItsFileName) {
    camera->background = Color::Hex(0x204060);
    World::Step(0);
    // SDL_image's functions look at the content of the file, not at its name.
    for (const auto& [ending, isKind] : {std::pair(".png", &IMG_isPNG), std::pair(".jpg", &IMG_isJPG)}) {
        const std::string path = testing::TempDir() + "picture" + ending;
        ASSERT_TRUE(Renderer::SaveScreenshot(path));
        SDL_RWops* file = SDL_RWFromFile(path.c_str(), "rb");
        ASSERT_NE(file, nullptr);
        EXPECT_TRUE(isKind(file)) << path;
        SDL_RWclose(file);
    }
}

TEST_F(PixelTest, SpritesAreDrawnByOrderAndDepthInTheirLight) {
    camera->background = Color::Hex(0x204060);
    // Sprites are 40 pixels wide: "front" covers x from 180 to 220, "behind" from 200 to 240 and
    // "above" from 160 to 200. So the pixel at 210 shows which of the first two wins, and the one
    // at 190 decides between "front" and "above".
    AddSprite("front", {0, 0, 0}, Color::Hex(0xff0000));
    AddSprite("behind", {1, 0, 5}, Color::Hex(0x00ff00));
    // It has the greatest depth of the three, but a higher order counts more than depth.
    AddSprite("above", {-1, 0, 9}, Color::Hex(0x0000ff))->order = 1;
    auto* dim = AddSprite("dim", {5, 3, 0}, Color::White());
    dim->object->layer = LayerIndex("Character");
    AddSprite("unseen", {5, -3, 0}, Color::White())->object->layer = LayerIndex("Hidden");
    Light::Set("Character", {0.5f, 0.5f, 0.5f, 1});
    camera->layerMask = ~LayerMask("Hidden");
    World::Step(0);
    Draw();
    // A unit has 20 pixels, and the world's origin is at the pixel 200, 100.
    EXPECT_EQ(At(10, 10), 0x204060u);
    EXPECT_EQ(At(210, 100), 0xff0000u);
    EXPECT_EQ(At(235, 100), 0x00ff00u);
    EXPECT_EQ(At(190, 100), 0x0000ffu);
    // "dim" is at 200 + 5 * 20 = 300 and 100 - 3 * 20 = 40. White in half light is 0x80 in each
    // channel.
    EXPECT_EQ(At(300, 40), 0x808080u);
    EXPECT_EQ(At(300, 160), 0x204060u);
}

TEST_F(PixelTest, APictureTakesGraphicsMemoryOnlyIfItWasDrawnLately) {
    // Held through the whole test, so the atlas stays loaded. Its bytes mustn't appear in the
    // counts below, because nothing draws it.
    const AtlasRef neverDrawn = Pictures::LoadAtlas("atlasBanner");
    SpriteView* view = AddSprite("red", {}, Color::Hex(0xff0000));
    Draw();
    EXPECT_EQ(DeviceTexture::BytesOnDevice(), 4u * 4 * 4);  // The white sprite has 4 x 4 pixels.
    view->SetEnabled(false);
    // Thirty seconds without being drawn, after which the picture must have left the graphics
    // memory.
    for (int i = 0; i < 300; ++i) World::Step(0.1);
    Draw();
    EXPECT_EQ(DeviceTexture::BytesOnDevice(), 0u);
    view->SetEnabled(true);
    // The picture has to return within this very frame, since the next check reads its color.
    Draw();
    EXPECT_EQ(At(200, 100), 0xff0000u);
}

namespace {

SpriteRef SpriteOf(std::shared_ptr<Texture> texture) {
    auto sprite = std::make_shared<Sprite>();
    // The size is read before the texture is moved away, as the pointer is null afterwards.
    sprite->size = {float(texture->width), float(texture->height)};
    sprite->texture = std::move(texture);
    return sprite;
}

}  // namespace

TEST_F(PixelTest, ALargePictureLooksAsIfItWereInOnePieceAndOnlyItsSeenPartTakesGraphicsMemory) {
    constexpr int wide = 700, high = 1500;
    Picture picture(wide, high);
    // Red repeats after 256 rows, but blue has moved on by then: row 256 has blue 256 * 97 / 16 =
    // 1552, which is 16 in a byte, while row 0 has 0. A band in the wrong place is therefore
    // noticed.
    for (int y = 0; y < high; ++y)
        for (int x = 0; x < wide; ++x)
            std::ranges::copy(std::array<uint8_t, 4>{uint8_t(y), uint8_t(x), uint8_t(y * 97 / 16), 255},
                              picture.At(x, y));
    const PackedPicture packed = PackedPicture::Of(picture);
    const SpriteRef inOne = SpriteOf(std::make_shared<DeviceTexture>(packed, false));
    const SpriteRef inBands = SpriteOf(BandedTexture::Make(packed));
    int frames = 1;
    // A frame uploads only part of the bands, so the loop draws until the last one has arrived.
    // Otherwise the comparison below could meet an unfinished picture.
    for (; !BandedTexture::ContinueUpload(*inBands->texture); ++frames) Draw();
    EXPECT_GT(frames, 3);

    // With an alpha below 1, rows that two neighboring bands both draw would show as a line.
    SpriteView* view = AddSprite("place", {}, {1, 0.8f, 1, 0.9f});
    // Returns a copy of the bytes, because the next Draw frees the surface they come from.
    const auto pixelsOf = [&](const SpriteRef& sprite) {
        view->sprite = sprite;
        Draw();
        const auto* first = static_cast<const uint8_t*>(this->picture->pixels);
        return std::vector<uint8_t>(first, first + this->picture->pitch * this->picture->h);
    };
    struct Transform {
        float scale, rotation, y;
        Vec2 tiled;
    };
    // The picture is shrunk, enlarged and moved, rotated, and at last repeated over an area.
    for (const auto& [scale, rotation, y, tiled] :
         {Transform{0.6f, 0, 0, {}}, Transform{3.3f, 0, 12.3f, {}}, Transform{1, 33, 0, {}},
          Transform{0.4f, 0, 1, {40, 40}}}) {
        view->object->SetScale(scale);
        view->object->SetRotation(rotation);
        view->object->SetPosition(Vec3{0, y, 0});
        view->tiledSize = tiled;
        const std::vector<uint8_t> expected = pixelsOf(inOne), seen = pixelsOf(inBands);
        int worst = 0;
        for (size_t i = 0; i < expected.size(); ++i) worst = std::max(worst, std::abs(expected[i] - seen[i]));
        // Rounding may differ a little between one texture and several, but by no more than 2 of
        // 255 in a channel.
        EXPECT_LE(worst, 2) << "at scale " << scale;
    }

    view->tiledSize = {};
    // Enlarged like this, the picture reaches far beyond the screen. After 30 seconds only the
    // bands in view may take memory again, less than half of the 4,200,000 bytes of the whole.
    view->object->SetScale(3.3f);
    view->sprite = inBands;
    for (int i = 0; i < 300; ++i) World::Step(0.1);
    Draw();
    EXPECT_GT(DeviceTexture::BytesOnDevice(), 0u);
    EXPECT_LT(DeviceTexture::BytesOnDevice(), size_t(wide * high * 4 / 2));
}

TEST_F(PixelTest, APopupAppearsWithItsFrame) {
    Object* popup = World::SceneRoot()->AddChild("popup");
    // The popup stays inactive while it is built, so that its activation is what starts the
    // upload.
    popup->SetActive(false);
    popup->Add<PopupAnimation>();
    const auto texture = std::make_shared<DeviceTexture>(PackedPicture::Of(Picture(700, 1500)));
    popup->AddChild("frame")->Add<Image>()->SetSprite(SpriteOf(texture));
    EXPECT_FALSE(texture->IsUploaded());
    // There is no step and no Draw before the next check: the upload must be complete when
    // SetActive returns.
    popup->SetActive(true);
    EXPECT_TRUE(texture->IsUploaded());
}

TEST_F(PixelTest, UnseenPicturesMakeRoomAndComeBackWhileAllThatIsSeenStays) {
    constexpr int side = 400, count = 12;
    // Only blue is used, from 10 to 230, so the number is both the byte in the picture and the
    // color that At returns.
    const auto color = [](int n) { return uint32_t(20 * n + 10); };
    std::vector<SpriteView*> views;
    for (int n = 0; n < count; ++n) {
        Picture picture(side, side);
        for (size_t i = 0; i < picture.rgba.size(); i += 4)
            picture.rgba[i + 2] = uint8_t(color(n)), picture.rgba[i + 3] = 255;
        // The sprites are 1.5 units or 30 pixels apart, and the first is at 200 - 9 * 20 = 20. The
        // check below looks at these places.
        views.push_back(AddSprite("page", {-9.f + 1.5f * float(n), 0, 0}, Color::White()));
        views[size_t(n)]->object->SetScale(0.2f);
        views[size_t(n)]->sprite = SpriteOf(std::make_shared<DeviceTexture>(PackedPicture::Of(picture)));
    }
    const auto show = [&](int first, int last) {
        // Picture 0 is seen all the time. It was uploaded first, but must not be the one that
        // makes room.
        for (int n = 0; n < count; ++n) views[size_t(n)]->SetEnabled(n == 0 || (n >= first && n <= last));
        for (int frame = 0; frame < 2; ++frame) {
            World::Step(1 / 60.);
            Draw();
            for (int n = 0; n < count; ++n)
                if (views[size_t(n)]->IsRunning()) {
                    // This holds in the first of the two frames as well, so a picture that returns
                    // may not be late by a frame.
                    EXPECT_EQ(At(20 + 30 * n, 100), color(n));
                }
        }
    };
    // The budget of graphics memory is eight pictures of the screen's size.
    const size_t pictureBytes = size_t(side * side * 4), budget = size_t(400 * 200 * 4 * 8);
    // In the second round the pictures return that had to make room in the first.
    for (int round = 0; round < 2; ++round)
        for (int n = 1; n < count; ++n) {
            show(n, n);
            EXPECT_LE(DeviceTexture::BytesOnDevice(), budget);
        }
    // More than three pictures must still be there, as room is made only when it is needed.
    EXPECT_GT(DeviceTexture::BytesOnDevice(), budget - pictureBytes)
        << "unseen pictures were released too early";
    show(1, count - 1);  // These need more than the budget.
    // What is seen may exceed the budget: twelve pictures take 7,680,000 bytes.
    EXPECT_GE(DeviceTexture::BytesOnDevice(), pictureBytes * count);
}

TEST_F(PixelTest, AfterAResizeAllPicturesChangeTheirResolutionTogether) {
    // The width in pixels of the sprite's part of its texture. It grows when the picture is
    // redrawn at a higher resolution, while the sprite keeps its place in the scene.
    const auto pixels = [](const SpriteRef& sprite) {
        return (sprite->u1 - sprite->u0) * float(sprite->texture->width);
    };
    SpriteView* view = AddSprite("place", {}, Color::White());
    view->object->SetScale(1);
    const SpriteRef background = view->sprite = Pictures::LoadPicture("bg/arena");
    const AtlasRef icons = Pictures::LoadAtlas("effects");
    // The test keeps these sprites and doesn't fetch them again, so the new resolution must appear
    // in the same objects.
    const SpriteRef icon = icons->Get("star");
    SpriteRef late;  // It is requested before the change and arrives after it.
    Pictures::LoadPictureAsync("bg/forest", [&](const SpriteRef& drawn) { late = drawn; });
    Draw();
    const uint32_t middle = At(200, 100);
    const float backgroundBefore = pixels(background), iconBefore = pixels(icon);

    // Ten units now fill 1080 pixels instead of 200, so the pictures have to be redrawn larger.
    SDL_SetWindowSize(window, 2160, 1080);
    // Without a display, only the lower left corner of the larger window is drawn, as large as the old
    // window. The picture moves to the middle of that corner. A unit has 108 pixels now.
    view->object->SetPosition(Vec3{(200 - 1080) / 108.f, (540 - 980) / 108.f, 0});
    Draw();
    EXPECT_EQ(pixels(background), backgroundBefore)
        << "the frame mustn't wait until the pictures are redrawn";
    // Goes on until the late picture has arrived at the new resolution, for 200 frames at most.
    // Until then every frame must show the same color in the middle.
    for (int frames = 0; frames < 200 && (!late || pixels(late) < pixels(background)); ++frames) {
        EXPECT_EQ(At(200, 980), middle);
        // Either both have grown or neither has: the icons may not change in another frame than
        // the background.
        EXPECT_EQ(pixels(background) > backgroundBefore, pixels(icon) > iconBefore);
        World::Step(1 / 60.);
        Draw();
    }
    EXPECT_GT(pixels(icon), iconBefore);
    ASSERT_TRUE(late);
    EXPECT_EQ(pixels(late), pixels(background));
}

TEST_F(PixelTest, PagesOfIconsAreUploadedOneByOneButAllAtOnceForAScreenshot) {
    const PackedPicture page = PackedPicture::Of(Picture(1024, 1024));
    for (const bool quick : {true, false}) {  // The frame of a screenshot isn't quick.
        const DeviceTexture first(page), second(page);
        std::vector<int> drawn;  // How many of the two could be drawn in each frame.
        // Ends when both pages can be drawn, or after 20 frames if that doesn't happen.
        while (drawn.size() < 20 && (drawn.empty() || drawn.back() < 2)) {
            DeviceTexture::BeginFrame(quick);
            drawn.push_back((first.PrepareForDrawing(true) != nullptr) +
                            (second.PrepareForDrawing(true) != nullptr));
        }
        if (quick) {
            // A quick frame doesn't wait, so neither page is there at first. Later, some frame
            // must have just one of them, which shows that they don't arrive together.
            EXPECT_EQ(drawn.front(), 0);
            EXPECT_GT(std::ranges::count(drawn, 1), 0);
        }
        // The loop runs at least once, so less than 2 means that a frame that isn't quick has both
        // pages ready at once.
        EXPECT_LT(drawn.size(), quick ? 10u : 2u);
    }
}

TEST_F(PixelTest, APictureThatLoadsInTheBackgroundArrivesWhole) {
    SpriteRef background;
    Pictures::LoadPictureAsync("bg/arena", [&](const SpriteRef& drawn) { background = drawn; });
    int frames = 0;
    for (; !background && frames < 100; ++frames) World::Step(1 / 60.);
    // The load is spread over several frames, which keeps each of them short.
    EXPECT_GT(frames, 3);
    // Nothing may be left to upload when the callback gets the picture.
    EXPECT_TRUE(BandedTexture::ContinueUpload(*background->texture));
    EXPECT_EQ(Pictures::LoadingCount(), 0);
}

TEST_F(PixelTest, AnOpaquePictureStillFadesAndAddsLight) {
    camera->background = Color::Hex(0x0000ff);
    SpriteView* view = AddSprite("red", {}, {1, 0, 0, 0.2f});
    Draw();
    // Red has 0.2 * 255 = 51 or 0x33, and 0.8 of the blue background remains, 204 or 0xcc.
    EXPECT_EQ(At(200, 100), 0x3300ccu);
    view->color.a = 1;
    view->blend = Blend::Add;
    Draw();
    // Added light leaves the blue below as it is, although the sprite is opaque now.
    EXPECT_EQ(At(200, 100), 0xff00ffu);
    EXPECT_EQ(Renderer::BuildFrame().Vertices().size(), 4u)
        << "only the sprite should have vertices, not the background";
}

namespace {

// A number that changes in every frame.
class Counter : public Drawable {
public:
    void Draw(Painter& painter) override {
        char text[16];
        // The factor changes several digits at a time, so the layout has new work in each frame.
        // to_chars allocates nothing and writes no final zero, hence the length from its end
        // pointer. An int needs 11 characters at most.
        const auto end = std::to_chars(text, std::end(text), ++number_ * 7919).ptr;
        layout_.Set({text, size_t(end - text)}, {}, {200, 40});
        layout_.Draw(painter, object->WorldMatrix(), {0, 0, 200, 40}, color);
    }

private:
    TextLayout layout_;
    int number_ = 0;
};

}  // namespace

TEST_F(RendererTest, ASteadyFrameAllocatesNoMemory) {
    for (int i = 0; i < 50; ++i) AddSprite("sprite", {float(i % 7), float(i % 3), float(i)}, Color::White());
    World::SceneRoot()->AddChild("number")->Add<Counter>();
    auto* fire = World::SceneRoot()->AddChild("fire")->Add<Particles>();
    fire->SetEffect("flame");
    fire->Play();
    // Returns how many allocations the steps and frames have made. Tests of drawing alone would
    // miss what the particles and the scene allocate in World::Step.
    const auto allocationsDuring = [](int frames) {
        const size_t before = Allocations();
        for (int i = 0; i < frames; ++i) {
            World::Step(1 / 60.0);
            Renderer::BuildFrame();
        }
        return Allocations() - before;
    };
    allocationsDuring(300);  // Buffers may grow in the first frames.
    EXPECT_EQ(allocationsDuring(300), 0u);
    // The 50 sprites give 200 vertices. More than 204 means that the number and the flames were
    // drawn too, so the count of zero covers them.
    EXPECT_GT(Renderer::BuildFrame().Vertices().size(), 51u * 4)
        << "hardly anything was drawn besides the 50 sprites";
}

TEST_F(RendererTest, CamerasConvertBetweenWorldAndScreen) {
    camera->object->SetPosition(Vec3{3, -2, 0});
    // A camera looks at its own position, so this point lies in the middle of the screen.
    EXPECT_EQ(camera->ToScreen({3, -2}), Screen::Size() / 2);
    const Vec2 world = camera->ToWorld(camera->ToScreen({4.5f, 1}));
    EXPECT_NEAR(world.x, 4.5f, 1e-4f);
    EXPECT_NEAR(world.y, 1, 1e-4f);
    // halfHeight is 5, and the visible area reaches that far both up and down.
    EXPECT_NEAR(camera->VisibleArea().height, 10, 1e-4f);
}

TEST_F(RendererTest, AMissingPictureShowsAPlaceholderAndIsReportedOnce) {
    for (int i = 0; i < 3; ++i) {
        EXPECT_EQ(Pictures::FindSprite("ui/noSuchSprite"), Pictures::Placeholder());
        EXPECT_EQ(Pictures::FindSprite("bg/noSuchPicture"), Pictures::Placeholder());
    }
    // Six requests for two missing names: the repeated ones aren't logged again.
    EXPECT_EQ(errors.size(), 2u);
}

// A server sends pictures that Decode takes.
TEST_F(RendererTest, ATinyFileCantTakeGigabytesOrEndTheGame) {
    const auto peakMegabytes = [] {
        rusage usage{};
        getrusage(RUSAGE_SELF, &usage);
        // Linux gives the peak in kilobytes. It never falls, so the growth since the start of the
        // test shows even memory that was freed again.
        return usage.ru_maxrss / 1024;
    };
    const long before = peakMegabytes();
    // The length is given because the bytes contain zeros, at which a C string would end.
    const std::string size("\0\0\x3e\x80\0\0\x3e\x80", 8);  // 16000 x 16000 pixels.
    const std::string png("\x89PNG\r\n\x1a\n\0\0\0\rIHDR", 16);
    for (const std::string& file :
         {std::string(R"(<svg width="16000" height="16000"/>)"),
          "qoif" + size + std::string("\4\0\0\0\0\0\0\0\0\1", 10),
          png + size + std::string("\x8\x6\0\0\0\x41\x7e\xdf\xde\0\0\x10\0IDAT", 17)})
        EXPECT_EQ(Pictures::Decode(file), nullptr) << file;
    // Four bytes for each of the 256 million pixels would be about a gigabyte, far above this
    // limit. Each file must be refused before its pixels get memory.
    EXPECT_LT(peakMegabytes() - before, 100);
}

TEST_F(RendererTest, ADownloadedPictureThatWasCutOffIsRefused) {
    const std::string path = testing::TempDir() + "whole.png";
    ASSERT_TRUE(SavePng(PlaceholderPicture(64, 32), path));
    std::string whole;
    ASSERT_TRUE(Files::Read(path, whole));
    // The whole file must be accepted first, or the refusals below would prove nothing.
    const SpriteRef sprite = Pictures::Decode(whole);
    ASSERT_NE(sprite, nullptr);
    EXPECT_EQ(sprite->size, (Vec2{64, 32}));

    // In a PNG file, the four bytes before a chunk's name hold its length, so pixels - 4 is where
    // this chunk begins.
    const size_t pixels = whole.find("IDAT");
    // This chunk promises nine bytes of text, but the file ends after three.
    const std::string comment("\0\0\0\x9tEXtTit", 11);
    std::string greedy = whole;
    greedy[pixels - 4] = 0x7f;  // The pixels claim to have two gigabytes.
    for (const std::string& file :
         {whole.substr(0, pixels + 20), whole.substr(0, pixels - 4) + comment, greedy})
        EXPECT_EQ(Pictures::Decode(file), nullptr);
}

TEST_F(RendererTest, ALoadAlwaysCompletesAfterItsCallHasReturned) {
    std::vector<bool> found;
    Pictures::LoadAtlasAsync("ui", [&](AtlasRef atlas) { found.push_back(atlas != nullptr); });
    Pictures::LoadAtlasAsync("nothing", [&](AtlasRef atlas) { found.push_back(atlas != nullptr); });
    Pictures::LoadPictureAsync("../escape", [&](SpriteRef sprite) { found.push_back(sprite != nullptr); });
    // Even the loads that can't succeed may not call back from within the call that requested
    // them.
    EXPECT_TRUE(found.empty());
    EXPECT_EQ(Pictures::LoadingCount(), 3);
    // One step completes all three, in the order of the requests, and failures arrive as null.
    World::Step(0);
    EXPECT_EQ(found, (std::vector<bool>{true, false, false}));
    EXPECT_TRUE(BandedTexture::ContinueUpload(*BandedTexture::Make(PackedPicture::Of(Picture(1024, 1024)))))
        << "without a device, a large picture mustn't wait for its upload";
    EXPECT_EQ(Pictures::LoadingCount(), 0);
}

TEST_F(RendererTest, AnAtlasIsSharedWhileSomebodyHoldsIt) {
    AtlasRef first = Pictures::LoadAtlas("ui");
    EXPECT_EQ(Pictures::LoadAtlas("ui"), first);
    // A weak pointer doesn't keep the atlas alive. It expires with first, so the pictures may hold
    // no strong reference of their own.
    const std::weak_ptr<const Atlas> watched = first;
    first = nullptr;
    EXPECT_TRUE(watched.expired());
}

TEST_F(RendererTest, EveryEffectPlaysToItsEnd) {
    // The tests take what the folder contains, so a new effect is checked without a change here.
    for (const std::string& file : Files::List("content/effects", ".xml")) {
        auto* particles = World::SceneRoot()->AddChild(file)->Add<Particles>();
        // Cuts off ".xml", since effects are named without their ending.
        particles->SetEffect(file.substr(0, file.size() - 4));
        EXPECT_FALSE(particles->IsPlaying());
        particles->Play();
        EXPECT_TRUE(particles->IsPlaying()) << file;
        size_t maxVertices = 0;  // Some effects begin late, and some end early.
        for (int step = 0; step < 6; ++step) {
            World::Step(0.05);
            maxVertices = std::max(maxVertices, Renderer::BuildFrame().Vertices().size());
        }
        EXPECT_GT(maxVertices, 0u) << file;
        // A duration of 0 marks an effect that loops.
        if (particles->Duration() == 0) particles->Stop();  // A looping effect ends only then.
        World::Step(particles->Duration() + 12);            // No particle lives longer than 12 s.
        EXPECT_FALSE(particles->IsPlaying()) << file;
        particles->object->Destroy();
        World::Step(0);
    }
    // The text after << is evaluated only if the check fails, so front() isn't called on an empty
    // list.
    EXPECT_TRUE(errors.empty()) << errors.front();
}

TEST_F(RendererTest, ADamagedEffectIsAnErrorAndNothingPlays) {
    const std::string folder = testing::TempDir();
    // The emitter stands on the second line of the file, which the message must name along with
    // the attribute and its value.
    Files::Write(folder + "bad.xml", "<effect>\n  <emitter sprite='effects/spark' count='many'/>\n</effect>");
    Particles::SetFolder(folder);
    auto* particles = World::SceneRoot()->AddChild("bad")->Add<Particles>();
    particles->SetEffect("bad");
    particles->Play();
    EXPECT_FALSE(particles->IsPlaying());
    // SetEffect and Play together may log the damage only once.
    ASSERT_EQ(errors.size(), 1u);
    EXPECT_NE(errors[0].find("bad.xml, line 2: count=\"many\" can't be read"), std::string::npos)
        << errors[0];
}
