#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/base/date_time.h"
#include "engine/base/fields.h"
#include "server/tables/formula.h"

namespace pugi {
class xml_node;
}

// Fills records from the designers' files. An attribute is a field, its text a formula;
// content/tables/README.md describes the language.
class TableReader {
public:
    explicit TableReader(DateTime now);

    // Reads the constants and functions that formulas can use. Must be called for all files before
    // ReadTables, because a formula may use those of another file.
    void ReadNames(const pugi::xml_node& root);
    struct Target {
        const FieldTable& fields;
        void* record;
    };
    // Reads a file's tables. Each fills the target that has a field with its name. `file` is the name that
    // errors show.
    void ReadTables(const std::string& file, const pugi::xml_node& root, const std::vector<Target>& targets);

    const std::vector<std::string>& Errors() const { return errors_; }

private:
    using Scope = Formulas::Scope;
    using Groups = std::vector<pugi::xml_node>;  // The <each> elements around a row, outermost first.

    void FillField(const Field& field, void* record, const pugi::xml_node& node, const Scope& scope);
    void FillRows(const FieldType& list, void* value, const pugi::xml_node& parent, Groups& groups,
                  const Scope& scope);
    void FillRecord(const FieldTable& fields, void* record, const pugi::xml_node& node, const Groups& groups,
                    Scope scope);
    static void AddToScope(const Field& field, const void* value, Scope& scope);
    void DefineNames(std::string_view text, Scope& scope);
    void Set(const FieldType& type, void* value, std::string_view text, std::string_view field,
             const Scope& scope);
    void SetRecord(const FieldTable& fields, void* record, std::string_view text, const Scope& scope);
    double Number(std::string_view text, std::string_view field, const Scope& scope);
    int64_t Integer(std::string_view text, std::string_view field, const Scope& scope, int64_t max);
    std::string Text(std::string_view text, std::string_view field, const Scope& scope);
    DateTime Date(std::string_view text, const Scope& scope);
    void ReportError(std::string_view cause);

    const DateTime now_;
    Formulas formulas_;
    std::vector<std::string> location_;  // What is being read, for errors: file, table, row…
    std::vector<std::string> errors_;
    std::string lastCause_;  // The last error without its location.
};
