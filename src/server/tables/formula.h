#pragma once

#include <map>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

// The arithmetic of table files: numbers, names, + - * / % ^, comparisons, `a ? b : c`, brackets, and the
// functions round, floor, ceil, abs, sqrt, min, max, clamp, nice (two leading digits, for prices), pick (the
// n-th of what follows, starting over after the last) and those that the files add.
class Formulas {
public:
    struct Function {
        std::vector<std::string> parameters;
        std::string text;
    };

    // The values of names. If a name comes twice, the last one counts.
    using Scope = std::vector<std::pair<std::string, double>>;

    void AddFunction(const std::string& name, Function function) { functions_[name] = std::move(function); }
    // Adds a constant for one field such as "condType", or for all fields if `field` is empty.
    void AddName(const std::string& field, const std::string& name, double value) {
        names_[field][name] = value;
    }

    // Returns the values of a list "a, b, c". On failure it is empty, and `error` gives the reason.
    std::vector<double> Evaluate(std::string_view text, const Scope& scope, std::string_view field,
                                 std::string& error) const;

private:
    friend class FormulaReader;
    const double* FindName(std::string_view field, const std::string& name) const;

    std::map<std::string, Function> functions_;
    std::map<std::string, std::map<std::string, double>, std::less<>> names_;
};
