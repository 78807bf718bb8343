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

    // What names mean in one place; the last one of a name counts.
    using Scope = std::vector<std::pair<std::string, double>>;

    void AddFunction(const std::string& name, Function function) { functions_[name] = std::move(function); }
    // A name that holds for one field only ("condType"), or everywhere.
    void AddName(const std::string& field, const std::string& name, double value) {
        names_[field][name] = value;
    }

    // The values of a list "a, b, c". `error` says what is wrong; the list is empty then.
    std::vector<double> Evaluate(std::string_view text, const Scope& scope, std::string_view field,
                                 std::string& error) const;

private:
    friend class FormulaReader;
    const double* Name(std::string_view field, const std::string& name) const;

    std::map<std::string, Function> functions_;
    std::map<std::string, std::map<std::string, double>, std::less<>> names_;
};
