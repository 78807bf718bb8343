/*
 * Feeds command lines to ReadOptions and compares its exit code and the stored values: none if the
 * program goes on, 2 after an error, 0 after help.
 */
#include "engine/base/program_options.h"

#include <gtest/gtest.h>

TEST(ProgramOptions, StoresValidOptionsAndReturnsAnExitCodeAfterErrorsAndHelp) {
    // Port 1, empty data and quick = false are the starting values, so they show what was not
    // stored. Words are handled from left to right: "--quick" still counts before a faulty
    // "--data", but is no longer reached after "--help".
    struct {
        std::vector<std::string> words;
        std::optional<int> exitCode;  // Empty if the program goes on.
        int port;
        std::string data;
        bool quick;
    } const cases[] = {
        {{}, {}, 1, "", false},
        {{"--data", "a b", "--quick", "--port", "80"}, {}, 80, "a b", true},
        {{"--port", "-3"}, 2, 1, "", false},
        {{"--port", "80x"}, 2, 1, "", false},
        {{"--quick", "--data"}, 2, 1, "", true},
        {{"data"}, 2, 1, "", false},
        {{"--port", "2", "--help", "--quick"}, 0, 2, "", false},
    };
    for (const auto& c : cases) {
        int port = 1;
        std::string data;
        bool quick = false;
        // The arguments point into these strings and must be writable, so the constant words are
        // copied. The copies have to outlive the call.
        std::vector<std::string> words = c.words;
        std::vector<char*> arguments{nullptr};  // The first one, the program's path, is ignored.
        for (std::string& word : words) arguments.push_back(word.data());
        const auto exitCode =
            ReadOptions(int(arguments.size()), arguments.data(), "program",
                        {{"--port", "N", "", ProgramOption::StoreNumber(port)},
                         {"--data", "FOLDER", "", ProgramOption::StoreText(data)},
                         {"--quick", "", "", [&quick](const std::string&) { return quick = true; }}});
        SCOPED_TRACE(testing::PrintToString(c.words));
        EXPECT_EQ(exitCode, c.exitCode);
        EXPECT_EQ(port, c.port);
        EXPECT_EQ(data, c.data);
        EXPECT_EQ(quick, c.quick);
    }
}
