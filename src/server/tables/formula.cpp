#include "server/tables/formula.h"

#include <fmt/format.h>

#include <algorithm>
#include <charconv>
#include <cmath>

namespace {

constexpr int DeepestNesting = 60;  // Limits brackets and functions within functions.
constexpr size_t LongestText = 2000;

// Rounds to two leading digits: 1234 becomes 1200.
double Nice(double value) {
    if (std::abs(value) < 100) return std::round(value);
    const double unit = std::pow(10, std::floor(std::log10(std::abs(value))) - 1);
    return std::round(value / unit) * unit;
}

struct BuiltIn {
    const char* name;
    size_t least, most;
    double (*apply)(const std::vector<double>& x);
};
constexpr size_t Many = 1000;
const BuiltIn BuiltIns[] = {
    {"round", 1, 1, [](auto& x) { return std::round(x[0]); }},
    {"floor", 1, 1, [](auto& x) { return std::floor(x[0]); }},
    {"ceil", 1, 1, [](auto& x) { return std::ceil(x[0]); }},
    {"abs", 1, 1, [](auto& x) { return std::abs(x[0]); }},
    {"sqrt", 1, 1, [](auto& x) { return std::sqrt(x[0]); }},
    {"nice", 1, 1, [](auto& x) { return Nice(x[0]); }},
    {"min", 1, Many, [](auto& x) { return *std::min_element(x.begin(), x.end()); }},
    {"max", 1, Many, [](auto& x) { return *std::max_element(x.begin(), x.end()); }},
    {"clamp", 3, 3, [](auto& x) { return std::max(x[1], std::min(x[0], x[2])); }},
    {"pick", 2, Many,
     [](auto& x) {
         if (!std::isfinite(x[0])) return x[0];
         const auto count = double(x.size() - 1);
         const double index = std::fmod(std::floor(x[0]) - 1, count);
         return x[1 + size_t(index < 0 ? index + count : index)];
     }},
};

}  // namespace

// Parses and calculates at once, from the weakest operator down to single values.
class FormulaReader {
public:
    FormulaReader(const Formulas& formulas, std::string_view text, const Formulas::Scope& scope,
                  std::string_view field, int depth, std::string& error)
        : formulas_(formulas), text_(text), scope_(scope), field_(field), depth_(depth), error_(error) {
        SkipBlanks();
    }

    std::vector<double> List() {
        std::vector<double> values;
        do values.push_back(Choice());
        while (Take(','));
        if (at_ < text_.size()) Fail(fmt::format("\"{}\" is left over", text_.substr(at_)));
        if (!error_.empty()) values.clear();
        return values;
    }

private:
    double Choice() {
        const double condition = Comparison();
        if (!Take('?')) return condition;
        const double yes = Choice();
        if (!Take(':')) return Fail("\":\" is missing");
        const double no = Choice();
        return condition != 0 ? yes : no;
    }

    double Comparison() {
        const double left = Sum();
        if (at_ == text_.size()) return left;  // Most cells of a table end here.
        if (Take("<=")) return left <= Sum();
        if (Take(">=")) return left >= Sum();
        if (Take("==")) return left == Sum();
        if (Take("!=")) return left != Sum();
        if (Take('<')) return left < Sum();
        if (Take('>')) return left > Sum();
        return left;
    }

    double Sum() {
        double value = Product();
        while (true) {
            if (Take('+'))
                value += Product();
            else if (Take('-'))
                value -= Product();
            else
                return value;
        }
    }

    double Product() {
        double value = Signed();
        while (true) {
            const char sign = Take('*') ? '*' : Take('/') ? '/' : Take('%') ? '%' : 0;
            if (sign == 0) return value;
            const double right = Signed();
            if (sign != '*' && right == 0) return Fail("a division by zero");
            value = sign == '*' ? value * right : sign == '/' ? value / right : std::fmod(value, right);
        }
    }

    double Signed() { return Take('-') ? -Signed() : Power(); }

    double Power() {
        const double base = Value();
        return Take('^') ? std::pow(base, Signed()) : base;
    }

    double Value() {
        if (depth_ > DeepestNesting) return Fail("it is nested too deeply");
        if (Take('(')) {
            depth_++;
            const double value = Choice();
            depth_--;
            return Take(')') ? value : Fail("\")\" is missing");
        }
        if (at_ < text_.size() &&
            (std::isdigit(static_cast<unsigned char>(text_[at_])) || text_[at_] == '.')) {
            double number = 0;
            const auto read = std::from_chars(text_.data() + at_, text_.data() + text_.size(), number);
            if (read.ec == std::errc()) {
                at_ = size_t(read.ptr - text_.data());
                SkipBlanks();
                return number;
            }
        }
        const size_t start = at_;
        while (at_ < text_.size() &&
               (std::isalnum(static_cast<unsigned char>(text_[at_])) || text_[at_] == '_'))
            at_++;
        const std::string name(text_.substr(start, at_ - start));
        SkipBlanks();
        if (name.empty()) return Fail("a value is missing");
        if (Take('(')) return Call(name);
        for (auto known = scope_.rbegin(); known != scope_.rend(); ++known)
            if (known->first == name) return known->second;
        if (const double* value = formulas_.Name(field_, name)) return *value;
        return Fail(fmt::format("nothing is called \"{}\"", name));
    }

    double Call(const std::string& name) {
        std::vector<double> values;
        depth_++;
        do values.push_back(Choice());
        while (Take(','));
        depth_--;
        if (!Take(')')) return Fail("\")\" is missing");
        if (!error_.empty()) return 0;
        for (const BuiltIn& known : BuiltIns)
            if (name == known.name)
                return values.size() >= known.least && values.size() <= known.most
                           ? known.apply(values)
                           : Fail(fmt::format("{}() takes another number of values", name));
        const auto added = formulas_.functions_.find(name);
        if (added == formulas_.functions_.end()) return Fail(fmt::format("there is no function {}()", name));
        const auto& [parameters, text] = added->second;
        if (values.size() != parameters.size())
            return Fail(fmt::format("{}() takes another number of values", name));
        Formulas::Scope scope;
        for (size_t i = 0; i < values.size(); i++) scope.emplace_back(parameters[i], values[i]);
        const auto result = FormulaReader(formulas_, text, scope, field_, depth_ + 1, error_).List();
        return result.empty() ? 0 : result[0];
    }

    bool Take(char sign) {
        if (at_ == text_.size() || text_[at_] != sign) return false;
        at_++;
        SkipBlanks();
        return true;
    }
    bool Take(std::string_view sign) {
        if (!text_.substr(at_).starts_with(sign)) return false;
        at_ += sign.size();
        SkipBlanks();
        return true;
    }

    // Called after each value and sign, so that `index_` is that of the next one.
    void SkipBlanks() {
        while (at_ < text_.size() && (text_[at_] == ' ' || text_[at_] == '\t' || text_[at_] == '\n')) at_++;
    }

    // Keeps the first error only, and skips the rest of the text.
    double Fail(std::string_view cause) {
        if (error_.empty()) error_ = fmt::format("{} in \"{}\"", cause, text_);
        at_ = text_.size();
        return 0;
    }

    const Formulas& formulas_;
    const std::string_view text_;
    const Formulas::Scope& scope_;
    const std::string_view field_;
    int depth_;
    std::string& error_;
    size_t at_ = 0;
};

const double* Formulas::Name(std::string_view field, const std::string& name) const {
    // "abilityType2" knows the names of "abilityType".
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
    if (text.size() > LongestText) {
        error = "the formula is too long";
        return {};
    }
    auto values = FormulaReader(*this, text, scope, field, 0, error).List();
    if (std::any_of(values.begin(), values.end(), [](double value) { return !std::isfinite(value); })) {
        error = fmt::format("no number comes out of \"{}\"", text);
        values.clear();
    }
    return values;
}
