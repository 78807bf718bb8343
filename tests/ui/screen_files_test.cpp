#include <filesystem>
#include <set>

#include "engine/base/files.h"
#include "store/upkeep/loading.h"
#include "tests/ui/ui_fixture.h"
#include "ui/kit/part_of.h"

namespace {

using ScreenFilesTest = UiFixture;

// Reports widgets that are too small to be tapped easily.
template <class Widget>
void ExpectRoomForAFinger(const Object* screen) {
    constexpr float minSide = 44;  // Points.
    for (const Widget* widget : screen->GetAll<Widget>()) {
        const Rect rect = widget->object->LocalRect();
        if (widget->AcceptsTouch() && (rect.width < minSide || rect.height < minSide))
            ADD_FAILURE() << widget->object->Path() << " is too small to be tapped: " << rect.width << " x "
                          << rect.height;
    }
}

}  // namespace

// Every scene and layer loads, its components find all objects that they name, and a finger can tap its
// widgets. The game itself loads the files in `screens/`, and tests/app/enter_game_test.cpp expects no error
// from them.
TEST_F(ScreenFilesTest, ScenesAndLayersAreWholeAndTheirWidgetsCanBeTapped) {
    DataHandler::FillMissingFromBuiltIn();
    std::set<std::string> files, includedFiles;
    for (const auto& entry : std::filesystem::directory_iterator(SOURCE_FOLDER "/content/scenes")) {
        if (entry.path().extension() != ".xml") continue;
        files.insert(entry.path().stem());
        std::string text;
        ASSERT_TRUE(Files::Read(entry.path(), text));
        const std::string include = "<include file=\"";
        for (size_t at = text.find(include); at != text.npos; at = text.find(include, at)) {
            at += include.size();
            includedFiles.insert(text.substr(at, text.find('"', at) - at));
        }
    }
    for (const std::string& file : files) {
        if (includedFiles.count(file)) continue;
        Object* loaded = ScreenFile::Load(file, World::SceneRoot());
        EXPECT_TRUE(loaded) << file;
        if (!loaded) continue;
        ExpectRoomForAFinger<Button>(loaded);
        ExpectRoomForAFinger<Toggle>(loaded);
        ExpectRoomForAFinger<Slider>(loaded);
        ExpectRoomForAFinger<TextField>(loaded);
        loaded->Destroy();
        Step();
    }
    for (const std::string& problem : ScreenFile::Problems()) ADD_FAILURE() << problem;
    DataHandler::ResetAll();
}

// A row whose template lacks a part is shown without it, and the log reports that once.
TEST_F(ScreenFilesTest, PartsThatAreMissingHaveAStandIn) {
    static int reports;
    reports = 0;
    Log::SetSink(
        [](LogLevel, std::string_view text) { reports += text.ends_with("canvas/nameText: no such child"); });
    PartOf<Label>(*canvas, "nameText").SetText("a");
    Label& standIn = PartOf<Label>(*canvas, "nameText");
    Log::SetSink(nullptr);
    EXPECT_EQ(standIn.Text(), "a");
    EXPECT_FALSE(standIn.object->IsActive());
    EXPECT_EQ(reports, 1);
    errors_ = Log::ErrorCount();  // This error was expected.
}
