/*
 * Writes values through one SaveStore and reads them back through another on the same folder, so
 * that the checks see what reached the disk and not what the first store has in memory. Stores
 * often live in a block of their own or as temporaries, because their end writes pending changes,
 * as Flush does. The fixture removes the folder before a test and keeps the last logged text in
 * lastError. Two tests fork a child that writes and then ends without cleaning up, while the
 * parent reads the same folder.
 */
#include "engine/base/save_store.h"

#include <sys/wait.h>
#include <unistd.h>

#include <csignal>
#include <cstdlib>
#include <filesystem>

#include <gtest/gtest.h>

#include "engine/base/clock.h"
#include "engine/base/files.h"
#include "engine/base/log.h"

namespace {

struct Goods {
    int id = 0;
    BigInt count;
    FIELDS(id, count)
};

struct Player {
    BigInt gold;
    DateTime lastTime;
    float rate = 0;
    std::vector<std::vector<int>> presets;
    OrderedMap<int, BigInt> boxes;
    std::vector<Goods> local;
    std::string name;
    // Although local carries the mark SaveOnly, the first test expects it back from the store like
    // the other fields.
    FIELDS(gold, lastTime, rate, presets, boxes, (local, SaveOnly), name)
};

// Plays a later form of Player: a saved Player is loaded as this type. The record has no title and
// no icons, so both must keep their initial values, 3 and {1}.
struct GrownPlayer : Player {
    int title = 3;
    std::vector<int> icons = {1};
    FIELDS_AFTER(Player, title, icons)
};

// Holds only the latest text, whatever its level, since the sink ignores the level.
std::string lastError;

class SaveStoreTest : public testing::Test {
protected:
    void SetUp() override {
        // Files of an earlier test would be loaded as saved values. remove_all also accepts a
        // folder that doesn't exist.
        std::filesystem::remove_all(folder);
        lastError.clear();
        Log::SetSink([](LogLevel, std::string_view text) { lastError = text; });
    }
    void TearDown() override {
        // The clock and the log's sink belong to the process, so the next test would inherit them.
        Clock::UseDeviceClock();
        Log::SetSink(nullptr);
    }

    // Runs the function in another process, which ends without writing anything more.
    template <class Function>
    pid_t Start(Function function) {
        // fork returns 0 in the child, so only the child gets past the next line.
        const pid_t child = fork();
        if (child != 0) return child;
        // The store is never deleted and _exit runs no destructors, so changes still pending are
        // lost. What the parent finds was written while the function ran.
        function(*new SaveStore(folder));
        _exit(0);
    }

    const std::string folder = testing::TempDir() + "save_store_test";
};

TEST_F(SaveStoreTest, EveryKindOfValueComesBackExactly) {
    const DateTime date(638'000'000'000'000'001);  // A full second and one tick of 100 ns.
    Player player;
    ASSERT_TRUE(BigInt::Parse("-123456789012345678901234567890", player.gold));
    player.lastTime = date;
    player.rate = 0.1f;
    player.presets = {{1, 2}, {}, {-1}};
    player.boxes = {{5, 50}, {3, 30}};
    player.local = {{7, BigInt::PowerOfTen(40)}};
    player.name = "tab\tline\nback\\slash \"가\"";
    {
        SaveStore store(folder);
        store.Save("int", -5);
        // This needs more than 32 bits, so it would come back wrong if it passed through an int.
        store.Save("long", int64_t{1} << 40);
        store.Save("float", 0.1f, "sv1");
        store.Save("bool", true, "sv1");
        store.Save("text", player.name, "sv1");
        store.Save("key\tof\nlines", "", "sv1");
        store.Save("date", date, "sv1");
        store.Save("player", player, "sv1");
    }
    const SaveStore store(folder);
    EXPECT_EQ(store.Load("int", 0), -5);
    EXPECT_EQ(store.Load("long", int64_t{0}), int64_t{1} << 40);
    // Compared without tolerance: the saved form must lead back to the very same float, although
    // 0.1 has no exact binary form.
    EXPECT_EQ(store.Load("float", 0.f, "sv1"), 0.1f);
    EXPECT_TRUE(store.Load("bool", false, "sv1"));
    EXPECT_EQ(store.Load("text", "", "sv1"), player.name);
    EXPECT_TRUE(store.HasKey("key\tof\nlines", "sv1"));
    EXPECT_EQ(store.Load("date", DateTime(), "sv1"), date);
    // The record has got more fields since.
    const auto loaded = store.LoadRecord<GrownPlayer>("player", "sv1");
    ASSERT_TRUE(loaded);
    EXPECT_EQ(loaded->gold, player.gold);
    EXPECT_EQ(loaded->lastTime, date);
    EXPECT_EQ(loaded->rate, 0.1f);
    EXPECT_EQ(loaded->presets, player.presets);
    ASSERT_EQ(loaded->boxes.Size(), 2);
    // The keys were given as 5 and 3. A map that sorts them would have 3 here.
    EXPECT_EQ(loaded->boxes.At(0).first, 5);
    EXPECT_EQ(loaded->boxes.At(1).second, 30);
    ASSERT_EQ(loaded->local.size(), 1u);
    EXPECT_EQ(loaded->local[0].count, BigInt::PowerOfTen(40));
    EXPECT_EQ(loaded->name, player.name);
    EXPECT_EQ(loaded->title, 3);
    EXPECT_EQ(loaded->icons, std::vector<int>{1});
    EXPECT_EQ(lastError, "");
}

TEST_F(SaveStoreTest, MissingValuesAndOtherTypesLoadAsTheDefault) {
    SaveStore store(folder);
    store.Save("text", "5");
    store.Save("large", int64_t{1} << 40);
    EXPECT_EQ(store.Load("text", 7), 7);
    // 2^40 is beyond the range of int, and its low 32 bits are zero. A plain cast would give 0,
    // but the default is wanted.
    EXPECT_EQ(store.Load("large", 7), 7);
    EXPECT_EQ(store.Load("none", "x"), "x");
    EXPECT_TRUE(store.Load("text", true));
    EXPECT_FALSE(store.LoadRecord<Player>("text"));
    // Keys belong to their file, and "text" was saved in the default one.
    EXPECT_FALSE(store.HasKey("text", "sv1"));
}

TEST_F(SaveStoreTest, DeletesFiles) {
    {
        SaveStore store(folder);
        // The empty name stands for the default file, which is default.save in the folder.
        for (const char* file : {"pd1", "pd2", ""}) store.Save("a", 1, file);
        store.Flush();
        store.DeleteFile("pd2");
        store.DeleteFile("none");
    }
    // The store has ended by now, and its last write mustn't have brought pd2 back.
    EXPECT_EQ(Files::List(folder), (std::vector<std::string>{"default.save", "pd1.save"}));
    SaveStore store(folder);
    EXPECT_TRUE(store.HasKey("a", "pd1"));
    EXPECT_FALSE(store.HasKey("a", "pd2"));
}

TEST_F(SaveStoreTest, ADamagedFileIsSetAside) {
    const std::string path = folder + "/sv1.save";
    std::string whole;
    {
        SaveStore store(folder);
        store.Save("a", "some text", "sv1");
        store.Save("b", 12, "sv1");
    }
    ASSERT_TRUE(Files::Read(path, whole));
    std::string changed = whole;
    // The result is still a readable number, so the store must notice that the content isn't what
    // was written.
    changed[whole.size() - 2] = '3';  // The value 12 becomes 13.
    for (const std::string& damaged :
         {whole.substr(0, whole.size() - 1), whole.substr(0, 10), std::string(), changed}) {
        ASSERT_TRUE(Files::Write(path, damaged));
        const int errors = Log::ErrorCount();
        SaveStore store(folder);
        EXPECT_EQ(store.Load("b", 0, "sv1"), 0);
        EXPECT_FALSE(store.HasKey("a", "sv1"));
        // Load and HasKey both met the damaged file, but it is reported once. The count goes on
        // through the rounds, hence the comparison with its earlier value.
        EXPECT_EQ(Log::ErrorCount(), errors + 1);
        EXPECT_NE(lastError.find(path), std::string::npos) << lastError;
        std::string kept;
        EXPECT_TRUE(Files::Read(folder + "/sv1.damaged", kept));
        EXPECT_EQ(kept, damaged);
        store.Save("b", 13, "sv1");
        store.Flush();
        EXPECT_EQ(SaveStore(folder).Load("b", 0, "sv1"), 13);
    }
}

TEST_F(SaveStoreTest, AFileThatCantBeOpenedIsLeftAloneUntilItCan) {
    SaveStore(folder).Save("a", 1, "sv1");
    const std::string path = folder + "/sv1.save", backup = folder + "/away";
    std::filesystem::rename(path, backup);
    std::filesystem::create_directory(path);  // Even the administrator can't read a folder as a file.
    SaveStore store(folder);
    EXPECT_FALSE(store.ReadAll());
    // The store can't know yet that the file has an "a". Writing "b" alone would lose it, so this
    // change has to wait.
    store.Save("b", 2, "sv1");
    store.Flush();
    EXPECT_FALSE(Files::Exists(folder + "/sv1.damaged"));

    std::filesystem::remove(path);
    std::filesystem::rename(backup, path);
    // With the file back in its place, the waiting "b" must join the "a" that is already there.
    store.Flush();
    EXPECT_TRUE(store.ReadAll());
    EXPECT_EQ(SaveStore(folder).Load("a", 0, "sv1"), 1);
    EXPECT_EQ(SaveStore(folder).Load("b", 0, "sv1"), 2);
}

TEST_F(SaveStoreTest, AChangeIsWrittenWithinASecond) {
    const pid_t child = Start([](SaveStore& store) {
        Clock::UseVirtual(DateTime(2024, 1, 1));
        store.Save("a", 1);
        // Sixty frames make up the second after which 1 must be in the file. The 2 gets a single
        // frame before the process ends, so it must be missing.
        for (int frame = 0; frame < 60; frame++) store.Advance(1 / 60.0);
        store.Save("a", 2);
        store.Advance(1 / 60.0);
    });
    waitpid(child, nullptr, 0);
    EXPECT_EQ(SaveStore(folder).Load("a", 0), 1);

    // With the device's clock, a thread writes the file while the frames go on.
    SaveStore store(folder);
    store.Save("a", 3);
    store.Advance(1);
    // Waits a little over a second at most. A new store is made for each try, because the one
    // above would answer 3 from its memory.
    for (int tries = 0; SaveStore(folder).Load("a", 0) != 3 && tries < 1000; tries++) usleep(1000);
    EXPECT_EQ(SaveStore(folder).Load("a", 0), 3);
}

TEST_F(SaveStoreTest, AKilledProcessLeavesTheOldOrTheNewFile) {
    // The power failed while the temporary file was being written.
    SaveStore(folder).Save("a", 1);
    ASSERT_TRUE(Files::Write(folder + "/default.save.new", "save 1 half of"));
    EXPECT_EQ(SaveStore(folder).Load("a", 0), 1);

    for (int round = 0, last = 1; round < 20; round++) {
        const pid_t child = Start([last](SaveStore& store) {
            const std::string filling(20000, 'x');
            for (int n = last + 1;; n++) {
                store.Save("a", n);
                // Both values carry the same n, which shows later whether they come from the same
                // write. The length makes a write take longer, so that the kill is likelier to hit
                // one.
                store.Save("filling", filling + std::to_string(n));
                store.Flush();
            }
        });
        ASSERT_GT(child, 0);
        for (int tries = 0; SaveStore(folder).Load("a", 0) == last && tries < 10000; tries++) usleep(100);
        // The kill comes 0.1 ms later in each round, from 0 to 1.9 ms, to hit different moments of
        // a write.
        usleep(100 * static_cast<useconds_t>(round));
        kill(child, SIGKILL);
        waitpid(child, nullptr, 0);
        const SaveStore store(folder);
        const int now = store.Load("a", 0);
        EXPECT_GT(now, last);
        // The "x" matters: with 12 in "a", a filling that ends in "x112" would pass a check for
        // "12" alone.
        EXPECT_TRUE(store.Load("filling", "").ends_with("x" + std::to_string(now)));
        last = now;
    }
    // This covers the parent's reads only, as a forked child changes its own copy of lastError.
    EXPECT_EQ(lastError, "");
}

TEST_F(SaveStoreTest, AFileThatCantBeWrittenIsTriedAgain) {
    // A file has the name of the folder that the store needs.
    ASSERT_TRUE(Files::Write(testing::TempDir() + "blocked", ""));
    SaveStore store(testing::TempDir() + "blocked");
    store.Save("a", 1);
    store.Flush();
    EXPECT_NE(lastError.find("can't be written"), std::string::npos);
    EXPECT_EQ(store.Load("a", 0), 1);
    EXPECT_FALSE(store.CanWrite());
    std::filesystem::remove(testing::TempDir() + "blocked");
    // The failed change is still pending, so another Flush writes it without another Save.
    store.Flush();
    EXPECT_TRUE(store.CanWrite());
    EXPECT_EQ(SaveStore(testing::TempDir() + "blocked").Load("a", 0), 1);
    std::filesystem::remove_all(testing::TempDir() + "blocked");
}

TEST_F(SaveStoreTest, WithoutAFolderNothingIsWritten) {
    UseSaves(std::make_unique<SaveStore>(""));
    Saves().Save("a", 1);
    Saves().Flush();
    Saves().Advance(5);
    EXPECT_EQ(Saves().Load("a", 0), 1);
    Saves().DeleteFile("");
    EXPECT_EQ(Saves().Load("a", 0), 0);
    // An empty folder name put before "/default.save" would lead to the root of the file system.
    EXPECT_FALSE(Files::Exists("/default.save"));
}

}  // namespace
