/*
 * Writes, reads and lists real files in a temporary folder, and checks which names may be used
 * below a folder. Failed calls must report false and leave the caller's text as it was.
 */
#include "engine/base/files.h"

#include <filesystem>

#include <gtest/gtest.h>

namespace {

TEST(Files, WritesWholeFilesAndListsThem) {
    const std::string folder = testing::TempDir() + "files_test/하나";
    // Files left by an earlier run would spoil the count of the listing below.
    std::filesystem::remove_all(folder);
    ASSERT_TRUE(Files::MakeFolder(folder));
    // The length is given because the text has a zero byte in it: 5 + 1 + 3 = 9.
    const std::string content("line\n\0end", 9);
    EXPECT_TRUE(Files::Write(folder + "/b.txt", content));
    EXPECT_TRUE(Files::Write(folder + "/b.txt", content));
    EXPECT_TRUE(Files::Write(folder + "/a.txt", ""));
    EXPECT_TRUE(Files::Write(folder + "/c.png", ""));
    // The old text must be replaced, not appended to.
    std::string read = "old";
    EXPECT_TRUE(Files::Read(folder + "/b.txt", read));
    EXPECT_EQ(read, content);
    // The names come sorted and without their folder, although b.txt was written first.
    EXPECT_EQ(Files::List(folder, ".txt"), (std::vector<std::string>{"a.txt", "b.txt"}));
    EXPECT_EQ(Files::List(folder).size(), 3u);  // No temporary file is left.

    EXPECT_FALSE(Files::Read(folder + "/none", read));
    EXPECT_FALSE(Files::Read(folder, read));
    EXPECT_EQ(read, content);
    EXPECT_FALSE(Files::Write(folder + "/none/a.txt", "x"));
    EXPECT_FALSE(Files::Exists(folder + "/none"));
    EXPECT_TRUE(Files::List(folder + "/none").empty());
}

TEST(Files, NamesStayInTheirFolder) {
    // Two dots matter only as a whole part of the path, so "a..b" is a valid name.
    for (const char* name : {"forest", "bg/forest.png", "a..b", "한글"})
        EXPECT_TRUE(Files::IsSafeName(name)) << name;
    for (const char* name : {"", "/etc", "../a", "a/../../b", "a/..", "a//b", "./a", "a/", "a\\b", "c:a"})
        EXPECT_FALSE(Files::IsSafeName(name)) << name;
    EXPECT_FALSE(Files::IsSafeName(std::string_view("a\0b", 3)));
}

}  // namespace
