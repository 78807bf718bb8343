/*
 * Checks how formulas are parsed and computed, which names a field knows, and how errors are
 * reported. The tests share the names and functions of MakeFormulas. Evaluate returns one value
 * for each part between commas, or no values and an error text.
 */
#include <gtest/gtest.h>

#include "server/tables/formula.h"

namespace {

Formulas MakeFormulas() {
    Formulas formulas;
    // A name of the empty field is known in all fields.
    formulas.AddName("", "M", 1000000);
    formulas.AddName("kind", "Gold", 11);
    formulas.AddFunction("twice", {{"x"}, "x * 2"});
    // Calls itself without end, to check that this becomes an error and not a crash.
    formulas.AddFunction("forever", {{"x"}, "forever(x)"});
    return formulas;
}

TEST(Formula, Computes) {
    struct Case {
        const char* text;
        double value;
    };
    // Powers group from the right, so 2 ^ 3 ^ 2 is 2 ^ 9, and they bind tighter than a minus sign.
    // `pick` counts from one and starts over after its last value, so 4 among three values gives
    // the first, 5.
    const Case cases[] = {
        {"1 + 2 * 3", 7},
        {"(1 + 2) * 3", 9},
        {"10 - 4 - 3", 3},
        {"2 ^ 3 ^ 2", 512},
        {"-2 ^ 2", -4},
        {"7 % 4", 3},
        {"1.5e3 / 2", 750},
        {"n > 3 ? 10 : 20", 10},
        {"n <= 3 ? 10 : n == 4 ? 30 : 40", 40},
        {"round(2.5) + floor(2.9) + ceil(2.1)", 8},
        {"min(4, 2, 9) + max(1, n)", 7},
        {"clamp(12, 0, 10)", 10},
        {"nice(1234567)", 1200000},
        {"nice(42.4)", 42},
        {"pick(2, 5, 6, 7)", 6},
        {"pick(4, 5, 6, 7)", 5},
        {"twice(n) + n", 15},
        {"3 * M", 3000000},
    };
    const Formulas formulas = MakeFormulas();
    for (auto& [text, value] : cases) {
        std::string error;
        // The last value of a name counts.
        const auto values = formulas.Evaluate(text, {{"n", 1}, {"n", 5}}, "", error);
        ASSERT_EQ(values.size(), 1u) << text << ": " << error;
        EXPECT_DOUBLE_EQ(values[0], value) << text;
    }
}

// A name that belongs to a field has its value only there. Digits at the end of a field's name are ignored,
// so "kind2" knows the names of "kind".
TEST(Formula, NamesBelongToTheirField) {
    std::string error;
    EXPECT_EQ(MakeFormulas().Evaluate("Gold, 1", {}, "kind2", error), (std::vector<double>{11, 1}));
    EXPECT_TRUE(MakeFormulas().Evaluate("Gold", {}, "other", error).empty());
    EXPECT_NE(error.find("Gold"), std::string::npos) << error;
}

TEST(Formula, TellsWhatIsWrong) {
    const Formulas formulas = MakeFormulas();
    // The brackets match, so only their depth is wrong.
    const std::string deep = std::string(500, '(').append("1").append(500, ')');
    // 10 ^ 999 exceeds the range of a double, so it is an error even where it only selects a
    // value.
    for (const std::string text :
         {"", "1 +", "(1", "1 2", "nobody", "nothing(1)", "clamp(1)", "twice(1, 2)", "1 / 0", "1 ? 2",
          "forever(1)", "10 ^ 999", "pick(10 ^ 999, 1, 2)", "$", deep.c_str()}) {
        std::string error;
        EXPECT_TRUE(formulas.Evaluate(text, {}, "", error).empty()) << text;
        EXPECT_FALSE(error.empty()) << text;
    }
}

}  // namespace
