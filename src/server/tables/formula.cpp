#include "server/tables/formula.h"

#include <fmt/format.h>

#include <algorithm>
#include <charconv>
#include <cmath>

namespace {

constexpr int MaxNesting = 60;  // Limits how deeply brackets and functions are nested.
constexpr size_t MaxTextLength = 2000;

// Rounds to two leading digits: 1234 becomes 1200.
double RoundToTwoDigits(double value) {
    if (std::abs(value) < 100) return std::round(value);
    const double unit = std::pow(10, std::floor(std::log10(std::abs(value))) - 1);
    return std::round(value / unit) * unit;
}

struct BuiltIn {
    const char* name;
    size_t minArguments, maxArguments;
    double (*apply)(const std::vector<double>& x);
};
constexpr size_t UnlimitedArguments = 1000;
const BuiltIn BuiltIns[] = {
    {"round", 1, 1, [](auto& x) { return std::round(x[0]); }},
    {"floor", 1, 1, [](auto& x) { return std::floor(x[0]); }},
    {"ceil", 1, 1, [](auto& x) { return std::ceil(x[0]); }},
    {"abs", 1, 1, [](auto& x) { return std::abs(x[0]); }},
    {"sqrt", 1, 1, [](auto& x) { return std::sqrt(x[0]); }},
    {"nice", 1, 1, [](auto& x) { return RoundToTwoDigits(x[0]); }},
    {"min", 1, UnlimitedArguments, [](auto& x) { return *std::min_element(x.begin(), x.end()); }},
    {"max", 1, UnlimitedArguments, [](auto& x) { return *std::max_element(x.begin(), x.end()); }},
    {"clamp", 3, 3, [](auto& x) { return std::max(x[1], std::min(x[0], x[2])); }},
    {"pick", 2, UnlimitedArguments,
     [](auto& x) {
         if (!std::isfinite(x[0])) return x[0];
         const auto count = double(x.size() - 1);
         const double index = std::fmod(std::floor(x[0]) - 1, count);
         return x[1 + size_t(index < 0 ? index + count : index)];
     }},
};

}  // namespace

// Calculates a formula while reading it, from the weakest operator down to single values.
class FormulaReader {
public:
    FormulaReader(const Formulas& formulas, std::string_view text, const Formulas::Scope& scope,
                  std::string_view field, int depth, std::string& error)
        : formulas_(formulas), text_(text), scope_(scope), field_(field), depth_(depth), error_(error) {
        SkipBlanks();
    }

    std::vector<double> ReadList() {
        std::vector<double> values;
        do values.push_back(ReadChoice());
        while (Accept(','));
        if (index_ < text_.size()) ReportError(fmt::format("\"{}\" is left over", text_.substr(index_)));
        if (!error_.empty()) values.clear();
        return values;
    }

private:
    // Calculates both choices, so an error in the one that isn't chosen is reported, too.
    double ReadChoice() {
        const double condition = ReadComparison();
        if (!Accept('?')) return condition;
        const double yes = ReadChoice();
        if (!Accept(':')) return ReportError("\":\" is missing");
        const double no = ReadChoice();
        return condition != 0 ? yes : no;
    }

    double ReadComparison() {
        const double left = ReadSum();
        if (index_ == text_.size()) return left;  // Most cells of a table end here.
        if (Accept("<=")) return left <= ReadSum();
        if (Accept(">=")) return left >= ReadSum();
        if (Accept("==")) return left == ReadSum();
        if (Accept("!=")) return left != ReadSum();
        if (Accept('<')) return left < ReadSum();
        if (Accept('>')) return left > ReadSum();
        return left;
    }

    double ReadSum() {
        double value = ReadProduct();
        while (true) {
            if (Accept('+'))
                value += ReadProduct();
            else if (Accept('-'))
                value -= ReadProduct();
            else
                return value;
        }
    }

    double ReadProduct() {
        double value = ReadSigned();
        while (true) {
            const char operation = Accept('*') ? '*' : Accept('/') ? '/' : Accept('%') ? '%' : 0;
            if (operation == 0) return value;
            const double right = ReadSigned();
            if (operation != '*' && right == 0) return ReportError("a division by zero");
            value = operation == '*'   ? value * right
                    : operation == '/' ? value / right
                                       : std::fmod(value, right);
        }
    }

    double ReadSigned() { return Accept('-') ? -ReadSigned() : ReadPower(); }

    double ReadPower() {
        const double base = ReadValue();
        return Accept('^') ? std::pow(base, ReadSigned()) : base;
    }

    double ReadValue() {
        if (depth_ > MaxNesting) return ReportError("it is nested too deeply");
        if (Accept('(')) {
            depth_++;
            const double value = ReadChoice();
            depth_--;
            return Accept(')') ? value : ReportError("\")\" is missing");
        }
        if (index_ < text_.size() &&
            (std::isdigit(static_cast<unsigned char>(text_[index_])) || text_[index_] == '.')) {
            double number = 0;
            const auto read = std::from_chars(text_.data() + index_, text_.data() + text_.size(), number);
            if (read.ec == std::errc()) {
                index_ = size_t(read.ptr - text_.data());
                SkipBlanks();
                return number;
            }
        }
        const size_t start = index_;
        while (index_ < text_.size() &&
               (std::isalnum(static_cast<unsigned char>(text_[index_])) || text_[index_] == '_'))
            index_++;
        const std::string name(text_.substr(start, index_ - start));
        SkipBlanks();
        if (name.empty()) return ReportError("a value is missing");
        if (Accept('(')) return ReadCall(name);
        for (auto variable = scope_.rbegin(); variable != scope_.rend(); ++variable)
            if (variable->first == name) return variable->second;
        if (const double* value = formulas_.FindName(field_, name)) return *value;
        return ReportError(fmt::format("nothing is called \"{}\"", name));
    }

    double ReadCall(const std::string& name) {
        std::vector<double> values;
        depth_++;
        do values.push_back(ReadChoice());
        while (Accept(','));
        depth_--;
        if (!Accept(')')) return ReportError("\")\" is missing");
        if (!error_.empty()) return 0;
        for (const BuiltIn& builtIn : BuiltIns)
            if (name == builtIn.name)
                return values.size() >= builtIn.minArguments && values.size() <= builtIn.maxArguments
                           ? builtIn.apply(values)
                           : ReportError(fmt::format("the number of values for {}() is wrong", name));
        const auto added = formulas_.functions_.find(name);
        if (added == formulas_.functions_.end())
            return ReportError(fmt::format("there is no function {}()", name));
        const auto& [parameters, text] = added->second;
        if (values.size() != parameters.size())
            return ReportError(fmt::format("the number of values for {}() is wrong", name));
        Formulas::Scope scope;
        for (size_t i = 0; i < values.size(); i++) scope.emplace_back(parameters[i], values[i]);
        const auto result = FormulaReader(formulas_, text, scope, field_, depth_ + 1, error_).ReadList();
        return result.empty() ? 0 : result[0];
    }

    bool Accept(char symbol) {
        if (index_ == text_.size() || text_[index_] != symbol) return false;
        index_++;
        SkipBlanks();
        return true;
    }
    bool Accept(std::string_view symbol) {
        if (!text_.substr(index_).starts_with(symbol)) return false;
        index_ += symbol.size();
        SkipBlanks();
        return true;
    }

    // Called after each value and symbol, so that `index_` is that of the next one.
    void SkipBlanks() {
        while (index_ < text_.size() &&
               (text_[index_] == ' ' || text_[index_] == '\t' || text_[index_] == '\n'))
            index_++;
    }

    // Keeps the first error only, and skips the rest of the text.
    double ReportError(std::string_view cause) {
        if (error_.empty()) error_ = fmt::format("{} in \"{}\"", cause, text_);
        index_ = text_.size();
        return 0;
    }

    const Formulas& formulas_;
    const std::string_view text_;
    const Formulas::Scope& scope_;
    const std::string_view field_;
    int depth_;
    std::string& error_;
    size_t index_ = 0;
};

const double* Formulas::FindName(std::string_view field, const std::string& name) const {
    // The names of "abilityType" are also valid in "abilityType2".
    while (!field.empty() && std::isdigit(static_cast<unsigned char>(field.back()))) field.remove_suffix(1);
    for (const std::string_view owner : {field, std::string_view()})
        if (const auto names = names_.find(owner); names != names_.end())
            if (const auto found = names->second.find(name); found != names->second.end())
                return &found->second;
    return nullptr;
}

std::vector<double> Formulas::Evaluate(std::string_view text, const Scope& scope, std::string_view field,
                                       std::string& error) const {
    error.clear();
    if (text.size() > MaxTextLength) {
        error = "the formula is too long";
        return {};
    }
    auto values = FormulaReader(*this, text, scope, field, 0, error).ReadList();
    if (std::any_of(values.begin(), values.end(), [](double value) { return !std::isfinite(value); })) {
        error = fmt::format("no number comes out of \"{}\"", text);
        values.clear();
    }
    return values;
}
