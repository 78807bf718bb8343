/*
 * Checks what World::Step does in one frame and in which order: physics, frames, routines, tweens,
 * late frames, posted calls, web requests and the change of scenes. Most tests record events in
 * the list of SceneFixture and compare it after a step. Some replace shared parts such as the
 * log's sink, the clock or the HTTP client, and must put them back, because World::Reset is all
 * that the fixture does for them.
 */
#include "engine/scene/world.h"

#include <filesystem>
#include <thread>

#include "engine/background_tasks.h"
#include "engine/base/clock.h"
#include "engine/base/files.h"
#include "engine/base/http.h"
#include "engine/scene/tween.h"
#include "engine/ui/screen_file.h"
#include "tests/engine/scene/scene_fixture.h"

namespace {

using WorldTest = SceneFixture;

TEST_F(WorldTest, AFrameRunsItsStepsInOrder) {
    struct Worker : SteppingRecorder {
        using SteppingRecorder::SteppingRecorder;
        Routine Work() {
            co_await NextFrame();
            Record("routine");
            co_await EndOfFrame();
            Record("end of frame");
        }
        Routine Fall() {
            for (int i = 0; i < 3; ++i) {
                co_await NextPhysicsStep();
                Record("fell");
            }
        }
    };
    Object* object = World::SceneRoot()->AddChild("object");
    Worker* worker = object->Add<Worker>("a");
    object->Add<SteppingRecorder>("b");
    // Gets the start of both components out of the way, so the list below holds only a normal
    // frame.
    World::Step(0);
    TakeEvents();
    worker->Work();
    worker->Fall();
    Tween::Run(object, 0.02f, [](float) { EventRecorder::events.push_back("tween"); });
    // 0.04 s hold two physics steps of 0.02 s, so Fall records "fell" twice and is still waiting
    // for its third step when the frame ends.
    World::Step(0.04);
    EXPECT_EQ(TakeEvents(),
              (Events{"a physics", "b physics", "a fell", "a physics", "b physics", "a fell", "a frame",
                      "b frame", "a routine", "tween", "a late", "b late", "a end of frame"}));
}

TEST_F(WorldTest, ComponentsStepInTheOrderInWhichTheyBecameActive) {
    Object* a = World::SceneRoot()->AddChild("a");
    Object* c = World::SceneRoot()->AddChild("c");
    // The frame of a shows c, and the frame of c hides it again, so c comes and goes while the
    // components are being stepped.
    a->Add<SteppingRecorder>("a", "frame", [c] { c->SetActive(true); });
    World::SceneRoot()->AddChild("b")->Add<SteppingRecorder>("b");
    // Hidden before it gets its component, so c isn't created until a shows it.
    c->SetActive(false);
    c->Add<SteppingRecorder>("c", "frame", [c] { c->SetActive(false); });
    World::Step(0.001);
    // A component that appears while others run Frame() starts in this frame, but its own Frame() is first
    // called in the next one.
    EXPECT_EQ(TakeEvents(),
              (Events{"a created", "a shown", "b created", "b shown", "a started", "b started", "a frame",
                      "c created", "c shown", "b frame", "c started", "a late", "b late", "c late"}));
    World::Step(0.001);
    // c hides itself in its Frame(), so it gets no LateFrame() in this step.
    EXPECT_EQ(TakeEvents(), (Events{"a frame", "b frame", "c frame", "c hidden", "a late", "b late"}));
    // Switching a off and on puts it behind b. In the next step, a shows c after b has had its
    // turn. c has started before, so it is only shown, and it gets its LateFrame() in the same
    // step.
    a->SetActive(false);
    a->SetActive(true);
    TakeEvents();
    World::Step(0.001);
    EXPECT_EQ(TakeEvents(), (Events{"b frame", "a frame", "c shown", "b late", "a late", "c late"}));
}

TEST_F(WorldTest, GameTimeStopsWhileAnythingFreezesIt) {
    Time::SetScale(2);
    World::Step(0.5);
    EXPECT_FLOAT_EQ(Time::Delta(), 1);
    EXPECT_FLOAT_EQ(Time::RealDelta(), 0.5);
    {
        // Time stands still as long as at least one hold is left. Releasing popup twice must not
        // count for menu as well, and moving a hold hands it on without a gap.
        Hold popup = Time::Freeze(), menu = Time::Freeze();
        popup.Release();
        popup.Release();  // Releasing a hold again does nothing.
        Hold moved = std::move(menu);
        EXPECT_EQ(Time::Scale(), 0);
        World::Step(0.5);
        EXPECT_EQ(Time::Delta(), 0);
        menu = std::move(moved);
        EXPECT_TRUE(menu);
    }
    // The end of the block destroyed menu, the last hold, and the scale set before the freeze is
    // back.
    EXPECT_EQ(Time::Scale(), 2);
    // Game time got 0.5 * 2 from the first step and nothing from the frozen one, while real time
    // got 0.5 from both.
    EXPECT_DOUBLE_EQ(Time::GameSeconds(), 1);
    EXPECT_DOUBLE_EQ(Time::RealSeconds(), 1);
}

TEST_F(WorldTest, PhysicsKeepsUpWithTimeExceptAfterAHitch) {
    World::SceneRoot()->Add<SteppingRecorder>("a");
    auto countSteps = [](double seconds, int frames) {
        TakeEvents();
        for (int i = 0; i < frames; ++i) World::Step(seconds);
        return std::ranges::count(TakeEvents(), "a physics");
    };
    // 600 frames are 10 s, and 10 / 0.02 = 500. Frames shorter than a physics step add up as well:
    // 100 of 0.001 s make 5 steps.
    EXPECT_EQ(countSteps(1 / 60., 600), 500);
    EXPECT_EQ(countSteps(0.001, 100), 5);
    // 30 s would need 1500 steps.
    EXPECT_EQ(countSteps(30, 1), 50);  // The most steps that one frame makes.
    EXPECT_EQ(countSteps(0.02, 1), 1) << "the steps that the long frame skipped are never made up for";
}

TEST_F(WorldTest, PathsMayOmitTheirBeginningIfOnlyOneObjectMatches) {
    for (const char* popup : {"popupMail", "popupShop"}) {
        Object* buttons = World::SceneRoot()->AddChild("canvas")->AddChild(popup)->AddChild("buttons");
        buttons->AddChild("yes");
        // Inactive objects are found, too.
        buttons->SetActive(false);
    }
    World::PersistentRoot()->AddChild("sound");
    EXPECT_EQ(World::Find("popupShop/buttons/yes")->Path(), "canvas/popupShop/buttons/yes");
    EXPECT_EQ(World::Find("sound")->Parent(), World::PersistentRoot());
    // Only the beginning of a path may be left out, not a part in its middle.
    EXPECT_EQ(World::Find("popupMail/yes"), nullptr);
    // Sends the log into the list of events, to check the message about the ambiguous path. The
    // sink is shared, so it is removed right after the search.
    Log::SetSink([](LogLevel, std::string_view line) { EventRecorder::events.emplace_back(line); });
    EXPECT_EQ(World::Find("buttons/yes"), nullptr);
    Log::SetSink({});
    EXPECT_EQ(TakeEvents(), Events{"\"buttons/yes\" could mean canvas/popupMail/buttons/yes or "
                                   "canvas/popupShop/buttons/yes"});
    EXPECT_EQ(World::FindAll("yes").size(), 2u);
}

TEST_F(WorldTest, PostedCallsRunInTheNextFrame) {
    std::vector<std::thread> threads;
    int sum = 0;
    for (int i = 1; i <= 4; ++i)
        threads.emplace_back([&sum, i] {
            for (int n = 0; n < 100; ++n) World::Post([&sum, i] { sum += i; });
        });
    for (auto& thread : threads) thread.join();
    // The threads have only queued their calls. These run later in World::Step on this thread, so
    // sum needs no lock.
    EXPECT_EQ(sum, 0);
    // The inner call is posted while posted calls are running, so it waits for the frame after.
    // The first step therefore leaves 100 * (1 + 2 + 3 + 4) = 1000, and the second sets 0.
    World::Post([&sum] { World::Post([&sum] { sum = 0; }); });
    World::Step(0.01);
    EXPECT_EQ(sum, 1000);
    World::Step(0.01);
    EXPECT_EQ(sum, 0);
}

TEST_F(WorldTest, BackgroundTasksCallBackEvenIfTheWorldIsReset) {
    int worked = 0, finished = 0;
    // A std::function, because the task's second callback has to call it again by name.
    std::function<void()> runTask = [&] {
        BackgroundTasks::Run(
            [&] {
                // Keeps the first task busy, so that others are still waiting when the reset
                // comes.
                std::this_thread::sleep_for(std::chrono::milliseconds(20));
                ++worked;
            },
            [&] {
                // The third callback starts one more task during the reset. The reset has to
                // finish that one as well, which makes four.
                if (++finished == 3) runTask();
            });
    };
    for (int i = 0; i < 3; ++i) runTask();
    World::Reset();
    EXPECT_EQ(finished, 4);
    // The reset skips the work of waiting tasks. Only the first task and the one that is started during the
    // reset may have begun.
    EXPECT_LE(worked, 2);
}

// In virtual time a frame waits for its requests, and the server sees the time at which they were sent.
TEST_F(WorldTest, VirtualTimeWaitsForAnswers) {
    struct Client : HttpClient {
        int Send(HttpRequest, AnswerHandler) override { return 1; }
        void Cancel(int) override {}
        void CancelAll() override {}
        void Poll(bool wait) override {
            // Notes whether the frame waits, and the time that a request would see.
            EventRecorder::events.push_back((wait ? "waits at " : "looks at ") + Clock::UtcNow().ToString());
        }
    };
    UseHttp(std::make_unique<Client>());
    Clock::UseVirtual(DateTime(2025, 1, 6, 9, 0, 0));
    World::Step(1);
    World::Step(1);
    // The clock moves on only after the poll, so the first frame still sees the start time, and
    // after two steps of 1 s the clock shows 09:00:02.
    EXPECT_EQ(TakeEvents(), (Events{"waits at 2025-01-06 09:00:00", "waits at 2025-01-06 09:00:01"}));
    EXPECT_EQ(Clock::UtcNow(), DateTime(2025, 1, 6, 9, 0, 2));
    Clock::UseDeviceClock();
    World::Step(1);
    EXPECT_TRUE(TakeEvents().front().starts_with("looks"));
    // The client is shared by the whole program, so later tests need the usual one back.
    UseHttp(MakeHttpClient());
}

class SceneChangeTest : public SceneFixture {
protected:
    std::string folder = testing::TempDir() + "scene_change_test";
    void SetUp() override {
        SceneFixture::SetUp();
        Files::MakeFolder(folder + "/scenes");
        // The scene names the component "Next", which is registered below as a recorder, so its
        // events show when the new scene appears.
        Files::Write(folder + "/scenes/next.xml",
                     R"(<scene><object name="field" component="Next"/></scene>)");
        // The file breaks off inside a tag, so it can be read but not parsed.
        Files::Write(folder + "/scenes/damaged.xml", "<scene><object");
        ScreenFile::SetFolder(folder);
        ScreenFile::Register("Next", [](Object* object) { return object->Add<EventRecorder>("next"); });
        // Keeps the messages of the failing loads out of the test's output.
        Log::SetSink([](LogLevel, std::string_view) {});
    }
    void TearDown() override {
        Log::SetSink({});
        SceneFixture::TearDown();
        ScreenFile::SetFolder("content");
        std::filesystem::remove_all(folder);
    }
};

TEST_F(SceneChangeTest, ASceneTakesOverWhenItIsAllowedTo) {
    Object* kept = World::SceneRoot()->AddChild("sound");
    kept->Add<EventRecorder>("kept");
    // Moves the object out of the scene, so the change of scenes doesn't destroy it.
    World::MakePersistent(kept);
    World::SceneRoot()->AddChild("field")->Add<EventRecorder>("old");
    TakeEvents();
    auto loading = World::LoadScene("next");
    // Must be set before the next step, which could otherwise change the scene already.
    loading->switchAllowed = false;
    float last = 0;
    for (int i = 0; i < 5; ++i) {
        EXPECT_GE(loading->progress, last);
        last = loading->progress;
        World::Step(0.01);
    }
    EXPECT_FLOAT_EQ(last, 0.9f);  // Only the change of scenes is left.
    EXPECT_FALSE(loading->done);
    // The new scene has recorded nothing yet: its objects are created only when the change is
    // allowed.
    EXPECT_EQ(TakeEvents(), (Events{"kept started", "old started"}));
    loading->switchAllowed = true;
    World::Step(0.01);
    EXPECT_TRUE(loading->done);
    EXPECT_EQ(TakeEvents(),
              (Events{"old hidden", "old destroyed", "next created", "next shown", "next started"}));
    EXPECT_EQ(World::FindFirst<EventRecorder>(), kept->Get<EventRecorder>());
    EXPECT_EQ(World::FindAll("field").size(), 1u);
}

TEST_F(SceneChangeTest, AfterAFailureTheOldSceneStays) {
    Object* old = World::SceneRoot()->AddChild("field");
    auto replaced = World::LoadScene("next");  // The next call of LoadScene ends this one.
    for (const char* name : {"damaged", "absent"}) {
        auto loading = World::LoadScene(name);
        World::Step(0.01);
        EXPECT_TRUE(loading->done);
        EXPECT_NE(loading->error, "") << name;
        // The same object must still be there, not merely one of the same name.
        EXPECT_EQ(World::Find("field"), old);
    }
    // A load that is replaced also ends, with an error, so code that waits for done doesn't wait
    // forever.
    EXPECT_TRUE(replaced->done);
    EXPECT_NE(replaced->error, "");
}

}  // namespace
